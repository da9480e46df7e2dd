"""What a bar keeps for those who have won in it for a long time."""
from kit.craft import *
from kit.materials import *
from kit.model import Mesh
from kit.thing import Thing
from potions import vessel

WHITE, RED, DARK = (POLISHED, (0.62, 0.59, 0.52)), (POLISHED, (0.62, 0.025, 0.02)), (RUBBER, (0.03, 0.03, 0.035))
STEELS, GILT, TEAL = (STEELY, (0.42, 0.44, 0.48)), (STEELY, (0.85, 0.52, 0.13)), (POLISHED, (0.01, 0.26, 0.27))
PAPER, INK = (PAINT, (0.80, 0.74, 0.58)), (PAINT, (0.05, 0.03, 0.04))


def charity_box():
    """A collecting tin with a slot in its lid. Nobody asks what for."""
    it = Thing('CharityBox')
    it.add(lathe([(0, 0), (0.050, 0), (0.054, 0.003), (0.054, 0.150), (0.050, 0.154), (0, 0.154)], 0.003, 30), *TEAL)
    for low in (0.004, 0.138):
        it.add(lathe([(0.0535, low), (0.0565, low + 0.001), (0.0565, low + 0.011), (0.0535, low + 0.012), (0.0535, low)], 0.001, 30), *GILT)
    it.add(lathe([(0.0538, 0.030), (0.0546, 0.031), (0.0546, 0.124), (0.0538, 0.125), (0.0538, 0.030)], 0.0004, 30), *WHITE)
    print_ = Mesh()
    for yaw in (90, -90):
        print_.add(wrapped(sign([(x * 0.028, z * 0.028) for x, z in HEART]), 0.0566).at(0, 0, 0.096, yaw=yaw), *RED)
        print_.add(wrapped(letters('FOR ME', 0.024), 0.0549).at(0, 0, 0.046, yaw=yaw), *RED)
    it.part('part.print', print_)
    it.add(lathe([(0, 0.153), (0.040, 0.153), (0.046, 0.154), (0.046, 0.160), (0.040, 0.163), (0, 0.163)], 0.002, 30), *GILT)
    it.add(slab([(-0.024, 0.1632), (0.024, 0.1632), (0.024, 0.1640), (-0.024, 0.1640)], 0.007, 0, 0), *INK)
    it.add(bar([(0.056, 0, 0.125), (0.082, 0, 0.122), (0.088, 0, 0.080), (0.082, 0, 0.036), (0.056, 0, 0.033)], [(0.005, 0.010)] * 5, 12, 3), *GILT)
    it.marker('muzzle', (0, 0, 0.170), (0, 0, 1))
    it.capsule((0, 0, 0), (0, 0, 0.160), 0.052)
    it.grip((0, 0, 0.078))
    it.falls_apart(9)
    it.portrait(-60)
    it.save(wear=0.6)


def pee_jar():
    """Somebody couldn't wait, and wrote on it what it isn't."""
    it = Thing('PeeJar')
    outside = [(0.034, 0), (0.044, 0.003), (0.047, 0.012), (0.047, 0.098), (0.043, 0.112), (0.037, 0.119), (0.037, 0.136), (0.039, 0.138),
               (0.039, 0.142), (0.037, 0.143)]
    vessel(it, outside, (CLEAR_GLASS, (0.92, 0.98, 0.88)), 0.094, (LIQUID, (0.80, 0.52, 0.015)), 26)
    it.add(lathe([(0.0472, 0.030), (0.0479, 0.0305), (0.0479, 0.0795), (0.0472, 0.080), (0.0472, 0.030)], 0.0002, 26), *PAPER)
    it.breaks(10, seed=3)
    print_ = Mesh()
    for yaw in (90, -90):
        print_.add(wrapped(letters('NOT', 0.014), 0.0483).at(0, 0, 0.060, yaw=yaw), *INK)
        print_.add(wrapped(letters('JUICE', 0.018), 0.0483).at(0, 0, 0.037, yaw=yaw), *INK)
    it.part('part.print', print_)
    it.marker('pour', (0, 0, 0.143))
    it.capsule((0, 0, 0), (0, 0, 0.140), 0.045)
    it.grip((0, 0, 0.068))
    it.portrait(-60)
    it.save(wear=0.1, dirt=0.3)


def syringe():
    """For horses, by the look of it. Points forward, as it flies."""
    it = Thing('Syringe')
    ahead = lambda profile, y, sides=20: laid(lathe(profile, 0.0012, sides), (0, y, 0))
    it.add(ahead([(0, 0), (0.0150, 0), (0.0160, 0.002), (0.0160, 0.098), (0.0120, 0.106), (0, 0.106)], -0.045), *WHITE)
    it.add(ahead([(0.0158, 0), (0.0166, 0.001), (0.0166, 0.058), (0.0158, 0.059), (0.0158, 0)], -0.006), POLISHED, (0.10, 0.62, 0.06))
    for i in range(6):
        it.add(ahead([(0.0164, 0), (0.0172, 0.0004), (0.0172, 0.0020), (0.0164, 0.0024), (0.0164, 0)], -0.001 + i * 0.0095, 16), *INK)
    it.add(ahead([(0, 0), (0.0085, 0), (0.0060, 0.012), (0.0040, 0.016), (0, 0.016)], 0.060, 16), *RED)
    it.add(ahead([(0.0021, 0), (0.0018, 0.050), (0.0003, 0.062), (0, 0.062), (0, 0)], 0.075, 10), *STEELS)
    it.add(slab([(-0.049, -0.030), (-0.043, -0.030), (-0.043, 0.030), (-0.049, 0.030)], 0.020, 0.002, 0.002), *WHITE)
    it.add(ahead([(0, 0), (0.0060, 0), (0.0060, 0.050), (0, 0.050)], -0.098, 12), *RED)
    it.add(ahead([(0, 0), (0.0170, 0), (0.0180, 0.002), (0.0180, 0.005), (0.0170, 0.007), (0, 0.007)], -0.104), *RED)
    it.marker('tip', (0, 0.136, 0))
    it.capsule((0, -0.10, 0), (0, 0.12, 0), 0.015)
    it.grip((0, -0.088, -0.034))
    it.portrait(-62, 15, 40)
    it.save(wear=0.3)


ALL = (charity_box, pee_jar, syringe)
