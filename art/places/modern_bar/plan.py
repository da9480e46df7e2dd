"""Where things are in the first bar: x runs from the street into the room, y from the booths to the counter."""
import numpy as np

WEST, EAST, SOUTH, NORTH, CEILING = -5.0, 5.6, -4.4, 4.4, 3.3
DOORWAY, DOOR_HEIGHT = 0.95, 2.35           # half its width
WINDOWS = ((-3.9, -1.5), (1.5, 3.9))        # along the street wall
SILL, LINTEL = 0.82, 2.42
COUNTER = (-2.9, 3.0, 2.55, 3.15, 1.06)     # x from, x to, y from, y to, height
STAGE = (3.0, EAST, SOUTH, -2.55, 1 / 3)
POOL = (3.65, -0.45)
ROW = np.linspace(-2.3, 2.3, 5)             # lamps along the counter
STOOLS = (-2.55, -1.72, 0.25, 1.0, 2.5)
RACK = (0.62, 0.74, 0.86, 0.98)             # cues along the back wall
RUG, BARREL = (-1.3, -0.9), (-0.5, 1.0)
TABLES = ((-4.35, 3.65), (-4.35, -2.15))
