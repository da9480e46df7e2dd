"""Where things are in the store: x runs from the street into the room, y from the dog food to the fridges."""
WEST, EAST, SOUTH, NORTH, CEILING = -6.0, 9.0, -5.0, 5.0, 3.2
FRONT = WEST - 0.25                              # the street's side of the wall
DOORWAY, DOOR_HEIGHT = 0.95, 2.35                # half its width
WINDOWS = ((-4.2, -1.8), (1.8, 4.2))             # along the street wall
SILL, LINTEL = 0.82, 2.42
STAFF = (-4.5, -3.5, 0, 2.15)                    # its doorway in the back wall, as that is seen
TILLS = ((0.9, 2.6), (-2.6, -0.9))               # from y to y
TILL_X = (-4.3, -3.75)
FRIDGES = (-1.0, 6.6)
ISLANDS = ((0.0, 1.0), (0.0, -1.7), (4.3, -0.35))  # the left lower corners of the low shelves in the middle
ISLAND = (2.3, 0.7, 1.12)
CAGE = (7.0, -4.95, 8.9, -3.45)
TUBES = [(x, y) for x in (-0.9, 2.4, 5.7, 7.9) for y in (-3.2, 0.0, 3.2)]  # none over the tills: there it is warm
BROKEN = (2.4, 0.0)                              # nobody has ever changed it
ALARM = (-5.0 + 3.15, 1.5)                       # on the back wall, as that is seen

TUBE, COLDER = (0.80, 1.0, 0.86), (0.62, 0.90, 1.0)  # the tubes, and what they leave in the corners
WALL, DADO, RIM = (0.66, 0.72, 0.66), (0.05, 0.30, 0.22), (0.85, 0.87, 0.84)
PLASTICS = ((0.82, 0.06, 0.05), (0.95, 0.62, 0.03), (0.02, 0.35, 0.72), (0.05, 0.52, 0.22), (0.85, 0.12, 0.42), (0.90, 0.88, 0.82), (0.35, 0.10, 0.52),
            (0.02, 0.55, 0.58), (0.95, 0.32, 0.02))
