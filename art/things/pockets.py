"""What patrons have in their pockets."""
from kit.craft import *
from kit.materials import *
from kit.model import Material
from kit.thing import Thing


def mobile():
    """Its screen looks at whoever holds it."""
    it = Thing('Mobile')
    half, height = 0.036, 0.074
    body = slab([(-half, -height), (half, -height), (half, height), (-half, height)], 0.011, 0.003, 0.010)
    it.add(body.at(yaw=90), POLISHED, (0.85, 0.13, 0.30))
    glass = slab([(-half + 0.004, -height + 0.010), (half - 0.004, -height + 0.010), (half - 0.004, height - 0.010), (-half + 0.004, height - 0.010)],
                 0.002, 0.0005, 0.004)
    it.add(glass.at(0, -0.0052, 0, yaw=90), Material('screen', emission=1.1, colour=(0.30, 0.52, 0.80)))
    it.add(lathe([(0, 0), (0.006, 0), (0.006, 0.0025), (0, 0.0025)], 0.0006, 14).at(0.022, 0.005, 0.058, pitch=-90), STEELY, (0.1, 0.1, 0.11))
    it.solid((-half, -0.006, -height), (half, 0.006, height))
    it.grip((0, 0.004, -0.030))
    it.portrait(10, 8)
    it.save(wear=0.2)


ALL = (mobile,)
