"""Where things are on the roof: y runs from the lift to the edge over the street, x from the pool to the house next door.

The game lets people fall beyond x = -18.83 and above y = 0.
"""
WEST, EAST, SOUTH, NORTH = -18.6, -3.2, -11.6, -0.35
LIP_WEST, LIP_NORTH = -18.82, -0.01              # the outsides of the parapets
STREET = -24.0                                   # how deep one falls
PARAPET = 0.92
LIFT, LIFT_HALF, DOOR_HEIGHT = -10.9, 0.95, 2.25
CABIN = (-14.6, -7.2, 1.9)                       # from x to x, and how deep: wide enough to hide in
STAIRS, STAIRS_HALF = -5.0, 0.6
HOUSE = 3.2                                      # height of the lift's house
FLOOR, TILE, TILES = (-13.0, -7.7), 0.7, 6       # the dance floor's corner
OPENINGS = ((-17.7, -14.42), (-7.9, -4.62))      # in the parapet: only a trellis each 1.64 m
LETTERS = (-13.15, -11.65, -10.15, -8.65)            # L O V E, where there is no parapet either
LETTERS_GAP = (-13.95, -7.9)
POOL = (-18.35, -8.3, -16.55, -3.3)
RIM, OVERFLOW = 0.46, 0.37                       # it runs over in the west: so does whoever swims
BAR_X, BAR_Y = (-5.35, -4.7), (-9.0, -5.0)
BAR_TOP = 1.08
DESK = (-16.3, -10.0, -14.3, -9.35)
CAKE = (-6.3, -2.3)
VENT = (-15.3, -1.75)
TOWER = (-7.7, -10.1)
POLES = ((-13.9, -8.6), (-7.9, -8.6), (-13.9, -2.1), (-7.9, -2.1))
POLE = 3.7

MAGENTA, CYAN, GOLDEN = (1.0, 0.10, 0.45), (0.05, 0.75, 0.95), (1.0, 0.36, 0.05)
SHOW = dict(magenta=MAGENTA, cyan=CYAN, golden=GOLDEN)
WHITEWASH, NIGHTWALL, PETAL = (0.74, 0.73, 0.78), (0.20, 0.17, 0.34), (0.90, 0.28, 0.45)
