"""What other things, and people, come to hang on or to sit in."""
from kit.craft import ball
from kit.materials import *
from kit.shapes import block, swept, turned
from kit.thing import Thing

FLY = (0.03, 0.03, 0.035)


def coat_hook():
    """For coats, and for whoever is in one. Its back is on the wall, and it looks into the room."""
    it = Thing('CoatHook')
    it.add(block((-0.21, -0.028, -0.055), (0.21, 0, 0.055), 0.008), GRAIN, MAHOGANY)
    for x in (-0.185, 0.185):
        it.add(turned(((0.011, 0), (0.009, 0.005), (0, 0.006)), 10).at(pitch=90).at(x, -0.028, 0), BRASS, GOLD)
    it.add(turned(((0.042, 0), (0.042, 0.008), (0.03, 0.014), (0, 0.016)), 18).at(pitch=90).at(0, -0.028, 0), BRASS, GOLD)
    it.add(swept(((0, -0.035, 0), (0, -0.10, -0.035), (0, -0.165, -0.03), (0, -0.20, 0.02), (0, -0.205, 0.075)), 0.014, 10), BRASS, GOLD)
    it.add(ball(0.024, 14).at(0, -0.205, 0.09), BRASS, GOLD)
    it.add(swept(((0, -0.035, 0.01), (0, -0.085, 0.06), (0, -0.105, 0.12)), 0.010, 8), BRASS, GOLD)
    it.add(ball(0.017, 12).at(0, -0.107, 0.128), BRASS, GOLD)
    it.marker('hook', (0, -0.175, 0.0), (0, -1, 0))
    it.solid((-0.21, -0.03, -0.055), (0.21, 0, 0.055))
    it.portrait(yaw=-28)
    it.save(wear=0.5)


def fly_paper():
    """It hangs from the ceiling, is older than the ceiling, and lets nothing go."""
    it = Thing('FlyPaper')
    it.add(turned(((0, 0), (0.024, 0), (0.024, 0.052), (0, 0.052)), 14), PAINT, (0.72, 0.10, 0.06))
    it.add(turned(((0.0245, 0.012), (0.0250, 0.012), (0.0250, 0.040), (0.0245, 0.040)), 14), PAINT, CREAM)
    for i in range(14):  # a strip that turns about itself
        low, high = -0.62 + i * 0.0445, -0.62 + (i + 1) * 0.0445
        it.add(block((-0.034, -0.0016, low), (0.034, 0.0016, high + 0.002), 0).at(yaw=i * 13), POLISHED, (0.86, 0.58, 0.10))
    for i, (x, z) in enumerate(((0.012, -0.1), (-0.018, -0.19), (0.02, -0.27), (-0.004, -0.36), (0.016, -0.44), (-0.02, -0.52))):
        it.add(ball(0.006, 6).at(x, -0.006 if i % 2 else 0.006, z), PAINT, FLY)
    it.marker('tip', (0, 0, -0.32), (0, 0, -1))
    it.solid((-0.03, -0.012, -0.62), (0.03, 0.012, 0.05))
    it.grip((0, 0, 0.026), thumb=(0, 0, 1))
    it.portrait(yaw=20)
    it.save(wear=0.3)


def cassette():
    """Somebody's favourite songs, in somebody's handwriting."""
    it = Thing('Cassette')
    it.add(block((-0.062, -0.007, 0), (0.062, 0.007, 0.078), 0.003), PAINT, (0.07, 0.07, 0.08))
    for side in (-1, 1):
        face = side * 0.0072
        it.add(block((-0.054, min(face, face + side * 0.0008), 0.026), (0.054, max(face, face + side * 0.0008), 0.072), 0), PAINT, (0.90, 0.84, 0.66))
        it.add(block((-0.054, min(face, face + side * 0.0012), 0.058), (0.054, max(face, face + side * 0.0012), 0.066), 0), PAINT, (0.85, 0.14, 0.28))
        it.add(block((-0.030, min(face, face + side * 0.0014), 0.030), (0.030, max(face, face + side * 0.0014), 0.050), 0), POLISHED, (0.10, 0.10, 0.12))
        for x in (-0.020, 0.020):
            it.add(turned(((0.0075, 0), (0.0075, 0.002), (0.004, 0.002), (0.004, 0)), 10).at(pitch=side * -90).at(x, face, 0.040), PAINT, CREAM)
    it.marker('tip', (0, 0, 0), (0, 0, -1))
    it.solid((-0.062, -0.009, 0), (0.062, 0.009, 0.078))
    it.grip((0, 0, 0.07), thumb=(0, 0, 1))
    it.breaks(7, inside=(PAINT, (0.2, 0.2, 0.2)), seed=2)
    it.portrait(yaw=-20)
    it.save(wear=0.4)


def horseshoe_peg():
    """A stake in a box of sand."""
    it = Thing('HorseshoePeg')
    for turn in range(4):
        it.add(block((-0.285, -0.285, 0), (0.245, -0.245, 0.072), 0.006).at(yaw=turn * 90), GRAIN, OAK)
    it.add(turned(((0, 0.064), (0.05, 0.060), (0.14, 0.047), (0.24, 0.044)), 24), PAINT, (0.86, 0.68, 0.42))
    it.add(block((-0.25, -0.25, 0), (0.25, 0.25, 0.046), 0), PAINT, (0.84, 0.66, 0.40))
    it.add(turned(((0.014, 0.03), (0.014, 0.335), (0.021, 0.340), (0.022, 0.356), (0.015, 0.366), (0, 0.368)), 16), BRASS, IRON)
    it.marker('ring', (0, 0, 0.068))
    it.solid((-0.285, -0.285, 0), (0.285, 0.285, 0.05))
    it.capsule((0, 0, 0.04), (0, 0, 0.36), 0.014)
    it.portrait(yaw=25)
    it.save(wear=0.6)


def sky_hook():
    """Hangs on nothing but its own cloud."""
    it = Thing('SkyHook')
    for x, y, z, r in ((0, 0, 0.215, 0.058), (0.058, 0.006, 0.205, 0.043), (-0.056, -0.004, 0.207, 0.046), (0.026, -0.034, 0.200, 0.040),
                       (-0.022, 0.036, 0.202, 0.042), (0.090, 0, 0.196, 0.026), (-0.090, 0.004, 0.197, 0.028)):
        it.add(ball(r, 16).at(x, y, z), PAINT, (0.82, 0.86, 0.92))
    it.add(turned(((0.024, 0), (0.030, 0.010), (0.030, 0.038), (0.022, 0.050), (0, 0.050)), 18).at(0, 0, 0.105), POLISHED, (0.85, 0.50, 0.02))
    it.add(swept(((0, 0, 0.150), (0, 0, 0.080), (0, -0.012, 0.050), (0, -0.052, 0.024), (0, -0.064, -0.020), (0, -0.036, -0.058), (0, 0.010, -0.062),
                  (0, 0.044, -0.034), (0, 0.050, 0.002)), 0.0135, 12), POLISHED, (0.30, 0.32, 0.36))
    it.add(ball(0.0145, 12).at(0, 0.050, 0.004), POLISHED, (0.30, 0.32, 0.36))
    it.marker('hook', (0, -0.005, -0.02), (0, -1, 0))
    it.solid((-0.085, -0.04, 0.165), (0.085, 0.04, 0.255))
    it.capsule((0, 0, 0.04), (0, 0, 0.16), 0.022)
    it.capsule((0, -0.03, -0.035), (0, 0.03, -0.035), 0.026)
    it.grip((0, 0, 0.118))
    it.portrait(yaw=-60)
    it.save(wear=0.4)


ALL = (coat_hook, fly_paper, cassette, horseshoe_peg, sky_hook)
