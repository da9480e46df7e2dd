"""What was hired for the happiest day of somebody's life."""
import numpy as np

from kit.craft import ball
from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, box, cut_out, lofted, rod, rotation, swept, turned
from kit.thing import Thing

IVORY, ROSE, LEAF, ICING = (0.78, 0.75, 0.78), (0.85, 0.16, 0.36), (0.05, 0.19, 0.09), (0.88, 0.82, 0.82)
HIGH, WIDE, DEEP, STROKE = 1.7, 1.22, 0.26, 0.3
CANDID = glowing('bulb.love', (1.0, 0.74, 0.48), 2.3)  # there are ninety of them
LETTERS = dict(  # strokes from (x, z) to (x, z), in shares of width and height
    L=(((0.12, 0), (0.12, 1)), ((0, 0.09), (1, 0.09))),
    E=(((0.12, 0), (0.12, 1)), ((0, 0.09), (1, 0.09)), ((0.2, 0.5), (0.85, 0.5)), ((0, 0.91), (1, 0.91))),
    V=(((0.13, 1), (0.5, 0.03)), ((0.87, 1), (0.5, 0.03))))


def marquee(letter, strokes):
    """As tall as a child, full of bulbs, and not as heavy as it looks."""
    it = Thing(f'Letter{letter}')
    for k, (start, end) in enumerate(strokes):
        (x0, z0), (x1, z1) = (((x - 0.5) * WIDE, z * HIGH) for x, z in (start, end))
        long, lean = np.hypot(x1 - x0, z1 - z0), np.degrees(np.arctan2(x1 - x0, z1 - z0))
        half = STROKE / 2
        along = lambda shape: shape.at(roll=lean).at(x0, k * 0.004, z0)
        it.add(along(block((-half, -DEEP / 2, 0), (half, DEEP / 2, long), 0.012)), PAINT, IVORY)
        it.add(along(block((-half + 0.03, -DEEP / 2 - 0.006, 0.03), (half - 0.03, -DEEP / 2 + 0.002, long - 0.03), 0.002)), POLISHED, ROSE)
        for i in range(max(2, round(long / 0.16))):
            z = (i + 0.5) * long / max(2, round(long / 0.16))
            it.add(along(bulb().at(pitch=90).at(0, -DEEP / 2 - 0.006, z)), CANDID)
    finish(it)


def letter_o():
    it = Thing('LetterO')
    count = 12
    for i in range(count):
        a, b = (2 * np.pi * (i + k) / count for k in (0, 1))
        ring = lambda r, t: (np.sin(t) * (WIDE / 2 * r), HIGH / 2 + np.cos(t) * (HIGH / 2 * r))
        inner = 1 - STROKE * 2 / (WIDE + HIGH) * 2
        outline = [ring(1, a), ring(inner, a), ring(inner, b), ring(1, b)]
        it.add(cut_out(outline, DEEP).at(0, -DEEP / 2), PAINT, IVORY)
        face = [ring(0.95, a + 0.01), ring(inner + 0.05, a + 0.01), ring(inner + 0.05, b - 0.01), ring(0.95, b - 0.01)]
        it.add(cut_out(face, 0.01).at(0, -DEEP / 2 - 0.007), POLISHED, ROSE)
        for t in (a * 0.75 + b * 0.25, a * 0.25 + b * 0.75):
            x, z = ring((1 + inner) / 2, t)
            it.add(bulb().at(pitch=90).at(x, -DEEP / 2 - 0.007, z), CANDID)
    finish(it)


def bulb():
    return turned(((0.034, 0), (0.03, 0.022), (0, 0.036)), 8)


def finish(it):
    it.solid((-WIDE / 2, -DEEP / 2, 0), (WIDE / 2, DEEP / 2, HIGH))
    it.marker('lamp.0', (0, -0.3, HIGH / 2), color=[0.5, 0.31, 0.21], radius=2.4, kind='bulb')
    it.falls_apart(6)
    it.save()


def letter_l():
    marquee('L', LETTERS['L'])


def letter_v():
    marquee('V', LETTERS['V'])


def letter_e():
    marquee('E', LETTERS['E'])


def trellis():
    """White laths, climbing roses: enough to hold a rose."""
    it, half, high = Thing('Trellis'), 0.81, 1.0
    for z in (0.05, high - 0.04):
        it.add(block((-half, -0.022, z - 0.025), (half, 0.022, z + 0.025), 0.006), PAINT, IVORY)
    for x in (-half + 0.03, half - 0.03):
        it.add(block((x - 0.03, -0.028, 0), (x + 0.03, 0.028, high + 0.06), 0.008), PAINT, IVORY)
        it.add(ball(0.042, 8).at(x, 0, high + 0.09), PAINT, IVORY)
    for way in (-1, 1):
        for i in np.arange(-0.95, 0.96, 0.27):
            x0, x1 = i - way * 0.42, i + way * 0.42
            ends = [(np.clip(x, -half + 0.05, half - 0.05), 0.05 + (x - x0) / (x1 - x0) * (high - 0.1)) for x in (x0, x1)]
            ends = [(x, 0.05 + (x - x0) / (x1 - x0) * (high - 0.1)) for x, _ in ends]
            if abs(ends[0][0] - ends[1][0]) > 0.08:
                it.add(swept([(x, 0.008 * way, z) for x, z in ends], 0.011, 4), PAINT, IVORY)
    random = np.random.default_rng(4)
    for i in range(34):
        x, z, y = random.uniform(-0.74, 0.74), random.uniform(0.1, 1.04) ** 0.7, random.choice((-0.04, 0.04))
        it.add(ball(random.uniform(0.035, 0.06), 6, 0.7).at(x, y, z), PAINT, np.array(LEAF) * random.uniform(0.7, 1.7))
        if i % 2:
            rose(it, x + 0.03, y * 1.5, z + 0.03, random.uniform(0.03, 0.048), (ROSE, (0.9, 0.55, 0.62), (0.88, 0.84, 0.84))[i // 2 % 3])
    it.solid((-half, -0.05, 0), (half, 0.05, high + 0.05))
    it.falls_apart(12)
    it.save()


def rose(it, x, y, z, r, tint):
    it.add(turned(((0, -r * 0.8), (r * 0.8, -r * 0.35), (r, r * 0.3), (r * 0.72, r * 0.5), (r * 0.5, r * 0.25), (0, r * 0.6)), 6).at(x, y, z), PAINT, tint)


def wedding_cake():
    """Four floors of sugar. Nobody has told them yet what is inside."""
    it, z = Thing('WeddingCake'), 0.0
    it.add(turned(((0, 0), (0.44, 0), (0.45, 0.012), (0.43, 0.022), (0, 0.022)), 28), BRASS, GOLD)
    z = 0.022
    for floor, (r, high) in enumerate(((0.37, 0.19), (0.28, 0.18), (0.195, 0.17), (0.12, 0.14))):
        it.add(turned(((0, z), (r, z), (r, z + high - 0.03), (r * 0.97, z + high - 0.008), (r * 0.9, z + high), (0, z + high)), 28), PAINT, ICING)
        count = 10 - floor * 2
        for i in range(count):
            a0, a1 = 2 * np.pi * i / count, 2 * np.pi * (i + 1) / count
            swag = [((r + 0.012) * np.sin(a), (r + 0.012) * np.cos(a),
                     z + high - 0.035 - 0.05 * np.sin(np.pi * t)) for t in np.linspace(0, 1, 5) for a in (a0 + (a1 - a0) * t,)]
            it.add(swept(swag, 0.011, 4), PAINT, (0.88, 0.42, 0.55))
            it.add(ball(0.019, 6).at((r + 0.01) * np.sin(a0), (r + 0.01) * np.cos(a0), z + high - 0.03), PAINT, GOLD)
        for i in range(count * 2):
            a = 2 * np.pi * (i + 0.5) / count / 2
            it.add(ball(0.017, 5).at(r * np.sin(a), r * np.cos(a), z + 0.012), PAINT, (0.92, 0.88, 0.88))
        random = np.random.default_rng(floor)
        for k in range(4 - floor // 2):
            a = random.uniform(0, 7) + k * 0.32
            rose(it, r * 0.93 * np.sin(a), r * 0.93 * np.cos(a), z + high + 0.018, 0.034, ROSE if k % 2 else (0.9, 0.55, 0.62))
        z += high
    for x, suit in ((-0.035, (0.03, 0.035, 0.08)), (0.035, (0.92, 0.9, 0.92))):  # she is holding him up
        skirt = ((0, z), (0.034, z), (0.012, z + 0.08), (0.018, z + 0.1), (0, z + 0.11)) if x > 0 else ((0, z), (0.016, z), (0.014, z + 0.06),
            (0.02, z + 0.1), (0, z + 0.11))
        it.add(turned(skirt, 10).at(x, 0, 0), PAINT, suit)
        it.add(ball(0.015, 8).at(x, 0, z + 0.122), PAINT, (0.72, 0.44, 0.32))
    it.breaks(16, inside=(PAINT, (0.62, 0.34, 0.15)), seed=5, stretch=(1, 1, 1.6))
    for r, low, high in ((0.40, 0, 0.2), (0.28, 0.2, 0.39), (0.17, 0.39, 0.72)):
        it.solid((-r * 0.85, -r * 0.85, low), (r * 0.85, r * 0.85, high))
    it.grip((0, -0.42, 0.05), thumb=(1, 0, 0), hands=('Left',))
    it.grip((0, -0.42, 0.05), thumb=(-1, 0, 0), hands=('Right',))
    it.save()


def boombox():
    """Two loudspeakers, a handle, and no consideration."""
    it = Thing('Boombox')
    it.add(box(0.56, 0.15, 0.27, 0.03), POLISHED, (0.55, 0.06, 0.16))
    it.add(block((-0.26, -0.083, 0.02), (0.26, -0.07, 0.25), 0.006), PAINT, (0.03, 0.03, 0.035))
    for x in (-0.165, 0.165):
        speaker = turned(((0.088, 0), (0.088, 0.012), (0.074, 0.01), (0.03, -0.012), (0.024, 0.004), (0, 0.01)), 20)
        it.add(speaker.at(pitch=90).at(x, -0.083, 0.12), BRASS, (0.34, 0.34, 0.38))
        it.add(swept([(x + 0.062 * np.cos(a), -0.094, 0.12 + 0.062 * np.sin(a)) for a in np.linspace(0, 2 * np.pi, 17)[:-1]], 0.004, 5, closed=True),
               PAINT, GOLD)
    it.add(block((-0.062, -0.092, 0.05), (0.062, -0.08, 0.13), 0.004), POLISHED, (0.25, 0.26, 0.3))
    it.part('part.button.play', Mesh().add(block((-0.026, -0.012, -0.01), (0.026, 0, 0.01), 0.002), PAINT, (0.85, 0.12, 0.1)), (-0.034, -0.083, 0.036))
    knob = turned(((0.014, 0), (0.014, 0.012), (0, 0.014)), 14).at(pitch=90)
    it.part('part.dial', Mesh().add(knob, BRASS, GOLD).add(block((-0.002, -0.016, 0.002), (0.002, -0.013, 0.012)), PAINT, (0.1, 0.1, 0.1)),
            (0.04, -0.083, 0.036))
    for i in range(9):
        it.add(block((-0.06 + i * 0.0134, -0.094, 0.15), (-0.051 + i * 0.0134, -0.083, 0.16 + 0.012 * (i * 7 % 5)), 0.001),
               NEON['green'] if i < 6 else NEON['red'])
    it.add(block((-0.2, -0.092, 0.225), (0.2, -0.083, 0.24), 0.002), PAINT, GOLD)
    it.add(swept(((-0.22, 0, 0.25), (-0.22, 0, 0.33), (0.22, 0, 0.33), (0.22, 0, 0.25)), 0.013, 8), BRASS, STEEL)
    it.add(swept(((0.2, 0.05, 0.27), (0.44, 0.06, 0.62)), 0.004, 5), BRASS, STEEL)
    it.breaks(13, inside=(PAINT, (0.09, 0.09, 0.1)), seed=9)
    it.solid((-0.28, -0.09, 0), (0.28, 0.075, 0.27))
    it.marker('slot', (0, -0.101, 0.050))
    it.grip((0, 0, 0.33), thumb=(1, 0, 0))
    it.portrait(yaw=-18)
    it.save()


TUBE, LENGTH, BREADTH, STOREY = 0.026, 1.5, 0.8, 1.5


def storey(name, planks):
    """Tubes, couplers, boards. Whoever put it up was paid by the hour."""
    it = Thing(name)
    a, b = LENGTH / 2, BREADTH / 2
    for x in (-a, a):
        for y in (-b, b):
            it.add(rod(TUBE, STOREY - 0.02, 8).at(x, y), STEELY, (0.36, 0.36, 0.40))
            it.add(block((x - 0.05, y - 0.05, 0), (x + 0.05, y + 0.05, 0.015), 0.003), STEELY, (0.8, 0.42, 0.05))
        for z in (0.16, 0.75, STOREY - 0.12):
            it.add(swept(((x, -b, z), (x, b, z)), TUBE * 0.8, 7), STEELY, (0.8, 0.42, 0.05))
    for y in (-b, b):
        for z in (0.16, STOREY - 0.12):
            it.add(swept(((-a, y, z), (a, y, z)), TUBE * 0.8, 7), STEELY, (0.8, 0.42, 0.05))
        it.add(swept(((-a, y, 0.2), (a, y, STOREY - 0.16)), TUBE * 0.6, 6), STEELY, (0.36, 0.36, 0.40))
    for i in range(3):
        y = -b + 0.14 + i * 0.26
        it.add(block((-a - 0.08, y - 0.12, STOREY - 0.09), (a + 0.08, y + 0.11, STOREY - 0.045), 0.005), GRAIN, (0.62, 0.50, 0.36))
    if planks:
        for i, x in enumerate((-0.5, 0.0, 0.5)):
            can = turned(((0, 0), (0.11, 0), (0.12, 0.05), (0.12, 0.26), (0.1, 0.3)), 14)
            it.add(can.at(pitch=125).at(x, -b + 0.06, STOREY + 0.16), PAINT, (0.03, 0.03, 0.035))
            lens = turned(((0.095, 0), (0.06, 0.025), (0, 0.03)), 12)
            it.add(lens.at(pitch=125).at(x, -b - 0.2, STOREY - 0.01), (NEON['pink'], BULB, NEON['blue'])[i])
    for y in (-b, b):
        it.solid((-a, y - 0.04, 0), (a, y + 0.04, STOREY))
    it.solid((-a - 0.08, -b, STOREY - 0.1), (a + 0.08, b, STOREY - 0.02))
    it.falls_apart(12)
    it.save()


def scaffold_foot():
    storey('ScaffoldFoot', planks=False)


def scaffold_top():
    storey('ScaffoldTop', planks=True)


HULL = (  # y, half width, underside, top: from the tail's root to the nose
    (-1.9, 0.16, 1.25, 1.62), (-1.3, 0.52, 0.80, 1.95), (-0.5, 0.80, 0.46, 2.10), (0.5, 0.84, 0.40, 2.08), (1.3, 0.72, 0.46, 1.72),
    (1.9, 0.46, 0.60, 1.22), (2.15, 0.14, 0.78, 0.98))


def helicopter():
    """The police, where no car can go."""
    it, dark, white = Thing('Helicopter'), (0.012, 0.016, 0.035), (0.72, 0.73, 0.76)
    hull = [[(half * np.sin(a) * (1 if abs(np.cos(a)) < 0.9 else 0.9), y,
              (low + high) / 2 + (high - low) / 2 * np.cos(a)) for a in np.linspace(0, 2 * np.pi, 15)[:-1]] for y, half, low, high in HULL]
    it.add(lofted(hull), POLISHED, dark)
    glass = [[(half * 1.012 * np.sin(a), y + 0.02, (low + high) / 2 + 0.1
               + (high - low) / 2 * 0.93 * np.cos(a)) for a in np.linspace(-1.35, 1.35, 9)] for y, half, low, high in HULL[3:6]]
    it.add(lofted(glass, closed_ends=False), POLISHED, (0.05, 0.09, 0.13))
    it.add(swept(((0, -1.7, 1.48), (0, -3.2, 1.62), (0, -5.2, 1.78)), (0.22, 0.14, 0.08), 10), POLISHED, white)
    it.add(cut_out([(-0.45, 0), (0.1, 0), (0.45, 0.95), (0.1, 0.95)], 0.06).at(yaw=90).at(0.03, -5.2, 1.6), POLISHED, white)
    it.add(block((-0.55, -4.7, 1.68), (0.55, -4.4, 1.72), 0.01), POLISHED, white)
    for side in (-1, 1):
        it.add(swept(((side * 0.86, -1.3, 0.06), (side * 0.86, 1.5, 0.06), (side * 0.84, 1.85, 0.22)), 0.04, 7), BRASS, STEEL)
        for y in (-0.7, 0.9):
            it.add(swept(((side * 0.86, y, 0.06), (side * 0.55, y, 0.6)), 0.032, 6), BRASS, STEEL)
        it.add(block((side * 0.79, -0.75, 0.8), (side * 0.855, 0.75, 1.06), 0.02), POLISHED, white)
    it.add(rod(0.09, 0.5, 10).at(0, -0.1, 2.0), BRASS, IRON)
    rotor = Mesh()
    rotor.add(turned(((0, 0), (0.16, 0), (0.14, 0.09), (0, 0.12)), 12), BRASS, IRON)
    for yaw in (0, 90, 180, 270):
        rotor.add(block((-0.09, 0.1, 0.03), (0.09, 4.1, 0.05), 0.006).at(yaw=yaw), PAINT, (0.03, 0.03, 0.035))
        rotor.add(block((-0.09, 3.8, 0.028), (0.09, 4.1, 0.052), 0.006).at(yaw=yaw), PAINT, (0.8, 0.6, 0.05))
    it.part('part.rotor', rotor, (0, -0.1, 2.5))
    tail = Mesh().add(block((-0.05, -0.55, -0.01), (0.05, 0.55, 0.01), 0.004), PAINT, (0.6, 0.6, 0.62))
    it.part('part.tail', tail, (0.12, -5.1, 2.05)).turn = rotation(roll=90)
    for name, x, colour in (('blue', -0.3, (0.05, 0.18, 1.0)), ('red', 0.3, (1.0, 0.04, 0.03))):
        it.part(f'part.siren.{name}', Mesh().add(box(0.26, 0.2, 0.12, 0.03), glowing(f'siren.{name}', colour, 4.0)), (x, 0.4, 0.30))
    it.add(turned(((0.16, 0), (0.2, 0.12), (0.1, 0.2), (0, 0.2)), 14).at(0, 1.3, 0.28), BRASS, IRON)
    it.marker('searchlight', (0, 1.3, 0.25), towards=(0, 1.4, -1))
    it.solid((-0.8, -1.4, 0.1), (0.8, 2, 2.0))
    it.save()


def air_mattress():
    """Floats; whoever lies on it has his head at the pillow, along y."""
    it = Thing('AirMattress')
    for i in range(5):
        x = (i - 2) * 0.145
        it.add(swept([(x, -0.98, 0.075), (x, -0.93, 0.075), (x, 0.88, 0.075), (x, 0.94, 0.075)], (0.045, 0.075, 0.075, 0.045), 10), POLISHED,
               ROSE if i % 2 else IVORY)
    it.add(swept([(-0.36, 0.74, 0.15), (-0.30, 0.74, 0.15), (0.30, 0.74, 0.15), (0.36, 0.74, 0.15)], (0.05, 0.085, 0.085, 0.05), 10), POLISHED, ROSE)
    it.add(rod(0.016, 0.05, 8).at(0.29, -0.90, 0.13), PAINT, ICING)
    it.solid((-0.36, -1.0, 0), (0.36, 0.95, 0.15))
    it.save()


ALL = (air_mattress, letter_l, letter_o, letter_v, letter_e, trellis, wedding_cake, boombox, scaffold_foot, scaffold_top, helicopter)
