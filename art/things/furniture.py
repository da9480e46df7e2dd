"""What people sit on, lean on, play with and hit each other with."""
import numpy as np

from kit.materials import *
from kit.shapes import block, cut_out, lofted, sheet, swept, turned
from kit.thing import Thing

RAW_WOOD = (WOOD, (0.95, 0.80, 0.58))  # the pale inside of a broken leg


def chair():
    it = Thing('Chair')
    seat, back, half, deep = 0.46, 0.90, 0.19, 0.19
    for x in (-half, half):
        it.add(swept(((x * 1.06, deep * 1.08, 0), (x, deep, seat - 0.03)), (0.014, 0.019), 8), WOOD, WALNUT)
        it.add(swept(((x * 1.08, -deep * 1.25, 0), (x, -deep, seat - 0.02), (x * 0.98, -deep * 1.12, 0.68), (x * 0.94, -deep * 1.42, back)),
                     (0.015, 0.020, 0.018, 0.014), 8), WOOD, WALNUT)
        it.add(swept(((x * 1.03, deep * 1.04, 0.2), (x * 1.05, -deep * 1.14, 0.2)), 0.010, 6), WOOD, WALNUT)
    it.add(swept(((-half, 0, 0.2), (half, 0, 0.2)), 0.010, 6), WOOD, WALNUT)
    outline = rounded_rectangle(half + 0.035, deep + 0.03, 0.07)
    it.add(cut_out(outline, 0.03, smooth=True).at(0, 0, seat - 0.03, pitch=90), WOOD, WALNUT)
    it.add(cushion(half + 0.018, deep + 0.014, 0.045).at(0, 0, seat - 0.002), LEATHER, OXBLOOD)
    curve = lambda z, bow, y: [(x, y - bow * (1 - (x / half) ** 2), z) for x in np.linspace(-half * 0.95, half * 0.95, 7)]
    for z, y, thick in ((0.86, -deep * 1.36, 0.028), (0.72, -deep * 1.17, 0.018), (0.60, -deep * 1.05, 0.014)):
        rail = [[(x, yy - 0.007, z - thick), (x, yy + 0.007, z - thick), (x, yy + 0.007, z + thick), (x, yy - 0.007, z + thick)]
                for x, yy, _ in curve(z, 0.022, y)]
        it.add(lofted(rail, smooth=False), WOOD, WALNUT)
    it.breaks(16, inside=RAW_WOOD, seed=6)
    it.solid((-half - 0.02, -deep - 0.02, seat - 0.06), (half + 0.02, deep + 0.02, seat + 0.04))
    it.solid((-half - 0.02, -deep * 1.42 - 0.02, seat), (half + 0.02, -deep * 1.02, back))
    for x in (-half, half):
        it.capsule((x * 1.05, deep * 1.06, 0), (x, deep, seat), 0.02)
        it.capsule((x * 1.07, -deep * 1.2, 0), (x, -deep, seat), 0.02)
    it.grip((0, -deep * 1.38, back - 0.03), thumb=(1, 0, 0), forearm=(0, 1, 0), hands=('Left',))
    it.grip((0, -deep * 1.38, back - 0.03), thumb=(-1, 0, 0), forearm=(0, 1, 0), hands=('Right',))
    it.grip((half * 1.03, deep * 1.03, 0.25), name='Leg')
    it.grip((-half, -deep * 1.1, 0.62), name='Post')
    it.save()


def rounded_rectangle(half_width, half_depth, radius, steps=5):
    corners = ((1, 1, 0), (-1, 1, 90), (-1, -1, 180), (1, -1, 270))
    return [(sx * (half_width - radius) + radius * np.cos(a), sy * (half_depth - radius) + radius * np.sin(a))
            for sx, sy, start in corners for a in np.radians(np.linspace(start, start + 90, steps))]


def cushion(half_width, half_depth, height):
    """A padded seat: soft towards its rim."""
    rings = []
    for shrink, z in ((0.985, 0), (1.0, 0.35), (0.97, 0.72), (0.85, 0.95), (0.6, 1.0)):
        outline = rounded_rectangle(half_width * shrink, half_depth * shrink, 0.065 * shrink)
        rings.append([(x, y, z * height) for x, y in outline])
    return lofted(rings)


def turned_leg(height):
    return turned(((0, 0), (0.013, 0), (0.015, 0.03), (0.012, 0.05), (0.019, height * 0.3), (0.021, height * 0.52), (0.014, height * 0.56),
                   (0.020, height * 0.60), (0.020, height * 0.97), (0.012, height), (0, height)), 10)


def bar_stool():
    it = Thing('BarStool')
    height, spread, top = 0.74, 0.20, 0.13
    lean = np.degrees(np.arctan((spread - top) / height))
    for angle in (45, 135, 225, 315):
        leg = turned_leg((height - 0.03) / np.cos(np.radians(lean)))
        it.add(leg.at(pitch=-lean).at(0, -spread, 0).at(yaw=angle), WOOD, WALNUT)
    for z, tint in ((0.24, GOLD), (0.5, GOLD)):
        reach = spread + (top - spread) * z / height
        ring = [(reach * np.cos(a), reach * np.sin(a), z) for a in np.linspace(0, 2 * np.pi, 25)[:-1]]
        it.add(swept(ring, 0.009, 6, closed=True), BRASS, tint)
    it.add(turned(((0, height - 0.035), (0.165, height - 0.035), (0.17, height - 0.03), (0.17, height - 0.005), (0, height - 0.005)), 22), WOOD, WALNUT)
    it.add(turned(((0, height - 0.006), (0.172, height - 0.006), (0.182, height + 0.012), (0.176, height + 0.038), (0.14, height + 0.055),
                   (0, height + 0.060)), 22), LEATHER, OXBLOOD)
    it.breaks(14, inside=RAW_WOOD, seed=9)
    it.capsule((0, 0, 0.0), (0, 0, height), 0.12)
    it.solid((-0.16, -0.16, height - 0.035), (0.16, 0.16, height + 0.055))
    it.grip((0, -0.165, height - 0.01), thumb=(1, 0, 0), forearm=(0, 1, 0), hands=('Left',))
    it.grip((0, -0.165, height - 0.01), thumb=(-1, 0, 0), forearm=(0, 1, 0), hands=('Right',))
    at = spread + (top - spread) * 0.5
    it.grip((at * 0.7071, at * 0.7071, height * 0.45), name='Leg')
    it.save()


def stool_leg():
    it = Thing('StoolLeg')
    it.add(turned_leg(0.71), WOOD, WALNUT)
    it.breaks(6, inside=RAW_WOOD, seed=2, stretch=(0.3, 0.3, 1))
    it.capsule((0, 0, 0), (0, 0, 0.71), 0.02)
    it.grip((0, 0, 0.12))
    it.save()


def round_table():
    it = Thing('RoundTable')
    height, radius = 0.74, 0.38
    it.add(turned(((0, height - 0.035), (radius - 0.03, height - 0.035), (radius, height - 0.025), (radius, height - 0.006), (radius - 0.01, height),
                   (0, height)), 32), WOOD, MAHOGANY)
    it.add(turned(((0, 0.03), (0.05, 0.03), (0.035, 0.09), (0.032, 0.3), (0.045, 0.36), (0.032, 0.42), (0.032, 0.62), (0.09, height - 0.034),
                   (0, height - 0.034)), 14), PAINT, IRON)
    for angle in range(0, 360, 90):
        foot = [[(-w, y, z), (w, y, z), (w, y, z + t), (-w, y, z + t)] for y, z, w,
                t in ((0.0, 0.05, 0.028, 0.07), (0.14, 0.03, 0.024, 0.05), (0.27, 0.0, 0.028, 0.028), (0.31, 0.0, 0.02, 0.018))]
        it.add(lofted(foot, smooth=False).at(yaw=angle + 45), PAINT, IRON)
    it.breaks(14, inside=RAW_WOOD, seed=8, stretch=(1, 1, 0.5))
    it.solid((-radius * 0.76, -radius * 0.76, height - 0.04), (radius * 0.76, radius * 0.76, height))
    it.solid((-radius, -radius * 0.4, height - 0.04), (radius, radius * 0.4, height))
    it.solid((-radius * 0.4, -radius, height - 0.04), (radius * 0.4, radius, height))
    it.capsule((0, 0, 0), (0, 0, height), 0.05)
    it.solid((-0.2, -0.2, 0), (0.2, 0.2, 0.05))
    it.grip((0, -radius + 0.01, height - 0.018), thumb=(1, 0, 0), hands=('Left',))
    it.grip((0, -radius + 0.01, height - 0.018), thumb=(-1, 0, 0), hands=('Right',))
    it.grip((0, 0, 0.5), name='Post')
    it.save()


def pool_cue():
    it = Thing('PoolCue')
    long = 1.45
    it.add(turned(((0, 0), (0.013, 0), (0.0145, 0.006), (0.0145, 0.04), (0.0138, 0.32), (0, 0.32)), 10), POLISHED, EBONY)
    it.add(turned(((0, 0.32), (0.0138, 0.32), (0.0125, 0.62), (0.0125, 0.63), (0, 0.63)), 10), WOOD, MAHOGANY)
    it.add(turned(((0, 0.63), (0.0122, 0.63), (0.0065, long - 0.03), (0, long - 0.03)), 10), WOOD, (0.95, 0.78, 0.52))
    it.add(turned(((0, long - 0.03), (0.0068, long - 0.03), (0.0066, long - 0.008), (0, long - 0.008)), 8), POLISHED, CREAM)
    it.add(turned(((0, long - 0.008), (0.0062, long - 0.008), (0.005, long), (0, long)), 8), PAINT, (0.06, 0.16, 0.34))
    it.breaks(7, inside=RAW_WOOD, seed=3, stretch=(0.2, 0.2, 1))
    it.capsule((0, 0, 0), (0, 0, long), 0.014)
    it.grip((0, 0, 0.2))
    it.grip((0, 0, 0.45), name='Middle')  # farther up, its end would be in his face when he swings it
    it.marker('tip', (0, 0, long), towards=(0, 0, 1))
    it.save()


def pool_ball():
    """White: its place paints it."""
    it = Thing('PoolBall')
    angles = np.linspace(-np.pi / 2, np.pi / 2, 17)
    it.add(turned(np.column_stack((np.cos(angles) * 0.036, np.sin(angles) * 0.036)), 24), POLISHED, (0.9, 0.88, 0.8))
    it.ball((0, 0, 0), 0.036)
    it.grip((0, -0.012, 0))
    it.save()


def sleeve(profile, sides):
    """Something thin round a shaft, closed on its inside."""
    return turned((*profile, profile[0]), sides)


def closed_sign():
    """Hangs across the door of a bar that has had enough; whoever wants in again breaks it."""
    it = Thing('ClosedSign')
    wide, high = 1.5, 0.75
    it.add(block((-wide / 2, -0.02, 0), (wide / 2, 0.02, high), 0.006), WOOD, OAK)
    for y, yaw in ((-0.0215, 0), (0.0215, 180)):
        it.add(sheet(wide - 0.06, high - 0.06, (0, 0, 1, 1)).at(0, y, 0.03, yaw), LABEL['ClosedSign'])
    for x in (-wide * 0.4, wide * 0.4):
        it.add(swept(((x, 0, high - 0.01), (x, 0, high + 0.6)), 0.008, 6), BRASS, IRON)
    it.breaks(14, inside=RAW_WOOD, seed=15, stretch=(1, 0.2, 1))
    it.solid((-wide / 2, -0.02, 0), (wide / 2, 0.02, high))
    it.save()


def baseball_bat():
    it = Thing('BaseballBat')
    it.add(turned(((0, 0), (0.020, 0.0), (0.0245, 0.006), (0.022, 0.016), (0.0135, 0.026), (0.0125, 0.10), (0.0135, 0.28), (0.019, 0.42),
                   (0.0285, 0.56), (0.0330, 0.68), (0.0330, 0.80), (0.0295, 0.83), (0.020, 0.845), (0, 0.847)), 14), WOOD, (0.88, 0.62, 0.36))
    it.add(sleeve(((0.0130, 0.03), (0.0146, 0.031), (0.0140, 0.10), (0.0150, 0.25), (0.0135, 0.251)), 12), LEATHER, (0.09, 0.07, 0.06))
    it.add(sleeve(((0.0334, 0.70), (0.0337, 0.701), (0.0337, 0.76), (0.0334, 0.761)), 14), PAINT, OXBLOOD)
    it.breaks(8, inside=RAW_WOOD, seed=5, stretch=(0.5, 0.5, 1))
    it.capsule((0, 0, 0), (0, 0, 0.56), 0.018)
    it.capsule((0, 0, 0.48), (0, 0, 0.847), 0.034)
    it.grip((0, 0, 0.09))
    it.save()


ALL = (chair, bar_stool, stool_leg, round_table, pool_cue, pool_ball, baseball_bat, closed_sign)
