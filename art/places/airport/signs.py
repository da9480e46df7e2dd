"""What hangs over people's heads, lit from behind so that nobody can say he hadn't seen it."""
from kit.materials import *
from kit.prints import WHOLE, printed, shape
from kit.shapes import block, sheet, swept

from .plan import *


def lit(wall, x, z, width, name, bright=0.21):
    """A print that shines, in a thin dark box with its middle at (x, z)."""
    high = width * shape(name)
    wall.add(block((x - width / 2 - 0.02, -0.05, z - high / 2 - 0.02), (x + width / 2 + 0.02, 0, z + high / 2 + 0.02), 0.008), PAINT, SLATE, 0.4)
    wall.add(sheet(width, high, WHOLE).at(x, -0.056, z - high / 2), printed(name, shines=True), (bright,) * 3, 0.1)


def hung(place, x, z, width, name, back=None):
    """Across the hall, on two thin ropes; whoever looks back may read something else."""
    lit(place.corner(x, 0, yaw=90), 0, z, width, name)
    if back:
        lit(place.corner(x, 0, yaw=-90), 0, z, width, back)
    for side in (-width * 0.4, width * 0.4):
        place.add(swept(((x, side, z), (x, side, CEILING)), 0.01, 5), BRASS, STEEL, 0.1)
