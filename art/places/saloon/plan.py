"""Where things are in the saloon: x runs from the street into the room, y from the bar to the stairs."""
import numpy as np

WEST, EAST, SOUTH, NORTH, CEILING = -5.6, 7.4, -5.0, 5.0, 5.9
FRONT = WEST - 0.25                              # the street's side of the wall
DECK = 2.6                                       # how deep the boards before it lie
DOORWAY, DOOR_HEIGHT = 0.85, 2.55                # half its width
WINDOWS = ((-4.1, -1.7), (1.7, 4.1))             # along the street wall
SILL, LINTEL = 0.82, 2.42
UPSTAIRS = ((-3.7, -2.3), (-0.7, 0.7), (2.3, 3.7))
UPPER_SILL, UPPER_LINTEL = 3.7, 5.2
GALLERY, EDGE = 3.0, 5.1                         # its floor, and where it ends over the room
STEPS, TREAD = 17, 0.27
FOOT, BANISTER = EDGE - STEPS * TREAD, 3.75      # where the stairs begin, and their open side
RAILING = (-5.0, -3.25, -1.5, 0.25, 2.0, 3.75)   # its posts; what is between two of them gives way
KITCHEN = (3.75, 4.65, 0, 2.15)                  # its doorway in the back wall, as that is seen
BAR_MIDDLE, BAR_HALF = 0.4, 3.4
TABLES = ((-3.3, 2.5), (-0.9, 2.65), (6.1, -2.2))
BULL = (3.0, 1.95)
RING = 1.3                                       # of the bull: its radius
PEGS = (-0.62, 1.72)                             # for hats, and whatever is thrown at them: x along the north wall, height
SKELETON = (-4.75, -4.1)
CHANDELIER = (0.5, -0.3, 3.75)

IVORY, TRIM = (0.62, 0.54, 0.41), (0.56, 0.47, 0.34)
PAPER, PAINTED = (0.33, 0.55, 0.58), (0.60, 0.25, 0.17)
