"""The bus to the airport: it waits in the street, and stands at the kerb when one has arrived."""
import numpy as np

from kit.materials import *
from kit.shapes import block, swept, turned

from fronts import lettered

DOOR = (1.15, 2.05)  # from x to x


def bus(front, rear=-2.6):
    """As it is seen from the pavement: its door stands open, and it ends at `rear`."""
    half, deep, floor, sill, top, door = 2.6, 2.2, 0.38, 1.25, 2.85, DOOR
    white, blue = (0.72, 0.74, 0.74), (0.05, 0.16, 0.36)
    for x0, x1 in ((rear, door[0]), (door[1], half)):
        front.add(block((x0, 0, floor - 0.05), (x1, 0.05, sill), 0.012), POLISHED, white)
        front.add(block((x0, -0.008, 0.72), (x1, 0.0, 0.92), without='+y'), POLISHED, blue, 0.5)
    front.add(block((rear, 0, 2.2), (half, 0.05, top), 0.012), POLISHED, white, 0.8)
    front.add(block((rear, 0, top - 0.02), (half, deep, top + 0.1), 0.06), POLISHED, white, 0.4)
    front.add(block((rear, 0.05, floor - 0.1), (half, deep, floor), without='-z'), PAINT, (0.16, 0.17, 0.18), 0.5)
    front.add(block((rear, deep - 0.05, floor), (half, deep, top)), PLASTER, (0.45, 0.50, 0.52), 0.5)
    for x in (rear, half - 0.06):
        front.add(block((x, 0, floor - 0.05), (x + 0.06, deep, top), 0.015), POLISHED, white, 0.5)
    for x in (rear + 0.03, *np.arange(-1.35, rear + 0.5, -1.25), -0.1, door[0] - 0.03, door[1] + 0.03, half - 0.03):
        front.add(block((x - 0.035, -0.004, sill), (x + 0.035, 0.05, 2.2), 0.006), PAINT, IRON, 0.4)
    for x0, x1 in ((rear, door[0]), (door[1], half)):
        front.add(block((x0, 0.02, sill), (x1, 0.025, 2.2), without='+y-z+z-x+x'), GLASS, detail=0.2)
    for x in np.arange(rear + 0.45, door[0] - 0.2, 0.78):
        front.add(block((x - 0.2, 0.35, floor + 0.42), (x + 0.22, 1.9, floor + 0.5), 0.03), LEATHER, (0.08, 0.20, 0.42), 0.4)
        front.add(block((x - 0.26, 0.35, floor + 0.45), (x - 0.18, 1.9, floor + 1.15), 0.03), LEATHER, (0.08, 0.20, 0.42), 0.5)
    front.add(swept(((door[0] + 0.05, 0.3, floor), (door[0] + 0.05, 0.3, 2.75)), 0.017, 6), BRASS, AMBER, 0.2)
    front.add(block((door[0], 0.0, 0.18), (door[1], 0.5, 0.22), 0.006), BRASS, STEEL, 0.4)
    for x in (rear + 0.9, 0.55):
        front.add(turned(((0.43, -0.2), (0.43, 0.03), (0.40, 0.05), (0.22, 0.05), (0.2, 0), (0, 0)), 18).at(pitch=90).at(x, -0.02, 0.43), PAINT,
                  (0.03, 0.03, 0.035), 0.4)
        front.add(turned(((0.21, -0.02), (0.2, 0.02), (0.17, 0), (0.07, 0), (0.06, 0.03), (0, 0.03)), 14).at(pitch=90).at(x, -0.06, 0.43), BRASS, STEEL, 0.3)
    front.add(block((door[0] - 1.95, -0.03, 2.3), (door[0] - 0.15, 0.0, 2.72), 0.008), PAINT, (0.012, 0.012, 0.014), 0.5)
    lettered(front, 'AIRPORT', (door[0] - 1.05, -0.045, 2.4), 0.22, 'amber', 18, radius=0.012)
    for x in (*np.arange(-1.2, rear, -1.5), 0.3, 1.6):
        front.lamp((x, 1.0, top - 0.2), 60, (0.75, 0.88, 1.0), size=0.2)
