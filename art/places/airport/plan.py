"""Where things are in the hall: x runs from the kerb to the planes, y from the arrivals to the bar. The belt is its middle line."""
WEST, EAST, SOUTH, NORTH, CEILING = -8.0, 12.0, -7.0, 7.0, 5.0
KERB = -11.4                                     # where the bus has dropped everybody
LOBBY = 2.5                                      # half as wide as the space between the two doors
ENTRANCE, DOOR_HEIGHT = 1.3, 2.5                 # half its width
DETECTOR = (-4.3, 0.0)
SCANNER = (-5.2, -3.4, 1.25, 2.15)               # from x to x, from y to y
TABLE = (-4.95, -3.55, -1.85, -1.15)             # from x to x, from y to y: what had to stay here
BELT = (-1.4, 15.4, 0.8)                         # from x to x, and half its width
GATE, GATE_HEIGHT = 0.98, 2.3                    # half the hole in the glass that the belt runs through
JETTY = 15.8                                     # where the way to the plane bends, and nobody looks
ARRIVALS, ARRIVALS_HALF = 3.4, 1.0
BACKSTAGE = (0.6, 6.4, -9.2)                     # behind them: from x to x, and how far
CAROUSEL, RADIUS, RIM = (8.3, -3.9), 1.55, 0.30
CHECK_IN, DESK = (-7.2, -1.9), 5.35              # from x to x; its front
BAR, BAR_FRONT, BAR_BACK, BAR_TOP = (1.4, 8.4), 5.2, 5.8, 1.08
BENCHES = (-6.6, -1.2)
EXHIBIT, CART = (-0.65, 4.35), (-2.1, -4.75)       # what stands on the open floor, on both sides of the belt
LINE = (3.35, -6.55)                             # how high suitcases pass over the arrivals, and how far from the middle

SUN = (-1.0, 0.30, -0.31)                        # the way its light goes
DAWN, DAYLIGHT, SIGNAL = (1.0, 0.47, 0.19), (0.70, 0.86, 1.0), (1.0, 0.66, 0.03)
WALL, STONE, STRIPE, SLATE = (0.66, 0.80, 0.94), (0.80, 0.84, 0.88), (0.86, 0.52, 0.015), (0.045, 0.055, 0.07)
SEAT = (0.05, 0.12, 0.22)
