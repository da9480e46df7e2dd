"""What a town puts where it doesn't look."""
import numpy as np

from kit.craft import ball, spline
from kit.materials import *
from kit.model import Mesh
from kit.prints import WHOLE, printed
from kit.shapes import block, box, cut_out, lofted, sheet, swept, turned

from fittings import picture
from fronts import lettered

from .paint import sprayed
from .plan import *


def lamps(place):
    """Sodium pools to run between, and something teal in the corners."""
    for x, side in ((-1.5, 1), (-9.6, -1), (-18.2, 1), (-26.6, -1)):
        y = side * (SIDE - 0.05)
        place.add(swept(((x, y, 4.0), (x, y - side * 0.3, 4.25), (x, y - side * 0.75, 4.2)), 0.03, 6), PAINT, IRON, 0.2)
        place.add(turned(((0.2, 0), (0.19, 0.03), (0.07, 0.14), (0, 0.15)), 12).at(x, y - side * 0.8, 4.08), PAINT, (0.05, 0.12, 0.12), 0.3)
        place.add(turned(((0, -0.03), (0.11, 0), (0, 0.05)), 10).at(x, y - side * 0.8, 4.08), glowing('sodium', SODIUM, 4.0), detail=0.1)
        place.lamp((x, y - side * 0.8, 3.98), 1050, SODIUM, 'SPOT', aim=(x, 0, 0), size=0.12, spread=135, glow=0.7)
    for x, y in ((-5.6, -1.9), (-13.6, -1.9), (-22.8, 1.9), (-11.0, 4.4), (-21.2, -4.3)):
        place.lamp((x, y, 2.9), 130, TEALISH, size=0.25, glow=0.3)
        place.add(box(0.34, 0.1, 0.14, 0.02).at(x, y + np.sign(y) * 0.2, 2.9), glowing('tealish', TEALISH, 2.2), detail=0.1)


def signs(place):
    north, south = place.corner(0, SIDE), place.corner(0, -SIDE, yaw=180)
    lettered(north, 'NOODLES', (-4.6, -0.14, 2.75), 0.42, 'green', 45, radius=0.02)
    lettered(south, 'Tattoo', (11.4, -0.14, 2.6), 0.5, 'blue', 60, face='scripts', radius=0.02)
    lettered(north, 'LIVE', (-21.0, -0.14, 2.7), 0.4, 'pink', 45, radius=0.02)
    for wall, x, z, wide, name, house, row in ((north, -0.9, 1.8, 2.4, 'tagMick', (YARD[1], MOUTH), 0),
                                               (south, 4.0, 1.8, 2.5, 'tagWrong', (-MOUTH, -COURT[1]), 2),
                                               (south, 16.4, 1.7, 1.5, 'tagFace', (-MOUTH, -COURT[1]), 2),
                                               (north, -27.1, 1.9, 2.4, 'tagRun', (END, YARD[0]), 1),
                                               (south, 27.75, 1.5, 1.2, 'tagCat', (-COURT[0], -END), 3)):
        picture(wall, x, z, wide, sprayed(name, x - sum(house) / 2, z, wide, BRICKS[row]), None, depth=0.001)
    for wall, x, z, wide, name in ((south, 7.9, 1.7, 0.7, 'noticeExit'), (north, -20.4, 1.5, 0.7, 'noticeBins')):
        picture(wall, x, z, wide, name, None, depth=0.004)


def overhead(place):
    """Washing, wires and somebody's stairs."""
    for x, seed in ((-3.4, 1), (-11.2, 2), (-20.9, 3)):
        y0, y1 = -SIDE, SIDE
        line = [(x + 0.05 * t, y0 + (y1 - y0) * t, 4.85 - 0.6 * t * (1 - t)) for t in np.linspace(0, 1, 9)]
        place.add(swept(line, 0.008, 3), PAINT, (0.3, 0.3, 0.3), 0.05)
        random = np.random.default_rng(seed)
        for i, t in enumerate(np.arange(0.12, 0.9, 0.17)):
            wide, long = random.uniform(0.36, 0.6), random.uniform(0.5, 0.95)
            y, z = y0 + (y1 - y0) * t, 4.84 - 0.6 * t * (1 - t)
            tint = ((0.72, 0.70, 0.66), (0.10, 0.28, 0.38), (0.62, 0.14, 0.12), (0.68, 0.52, 0.14), (0.20, 0.42, 0.32))[(i + seed) % 5]
            if random.random() > 0.6:
                pale = np.array(tint) * 0.4 + (0.30, 0.27, 0.22)
                stripes = (0, 0.62, 0.70, 0.78, 0.86, 1)
                for j, (top, low) in enumerate(zip(stripes, stripes[1:])):
                    place.add(hung(((top * long, wide / 2), (low * long, wide / 2)), y).at(x, y, z), PAINT, pale if j % 2 else tint, 0.4)
            else:
                shirt = ((0, wide * 0.72), (0.26, wide * 0.82), (0.27, wide * 0.52), (long / 2, wide * 0.5), (long, wide * 0.53))
                place.add(hung(shirt, y).at(x, y, z), PAINT, tint, 0.4)
    for i, x in enumerate((-7.2, -15.5, -25.0)):
        place.add(swept([(x + 1.4 * t, -SIDE + 2 * SIDE * t, 5.9 - 0.9 * t * (1 - t)) for t in np.linspace(0, 1, 7)], 0.012, 3), PAINT,
                  (0.01, 0.01, 0.012), 0.05)
    stairs_outside(place.corner(-5.4, -SIDE, yaw=180))
    stairs_outside(place.corner(-18.9, SIDE))
    for x, y, z in ((-8.6, -SIDE + 0.3, 3.0), (-16.6, -SIDE + 0.3, 2.7), (-24.2, SIDE - 0.3, 3.0)):
        place.add(box(0.85, 0.5, 0.6, 0.03).at(x, y, z), PAINT, (0.40, 0.44, 0.44), 0.4)
        place.add(turned(((0.22, 0), (0.22, 0.02), (0, 0.02)), 14).at(pitch=90 if y > 0 else -90).at(x - 0.1, y - np.sign(y) * 0.25, z + 0.3), PAINT,
                  (0.03, 0.035, 0.04), 0.3)


def hung(rows, seed):
    """Cloth on a line along y: between its two pegs it sags, and its folds grow downwards. Its rows are (how far down, half as wide)."""
    across, rings = np.linspace(-1, 1, 13), []
    for down, half in rows:
        folds = (0.02 + 0.05 * down) * np.sin(6 * across + seed) + 0.05 * down * across
        front = np.column_stack((folds, half * across, -down - 0.07 * (1 - across ** 2)))
        rings.append(np.concatenate((front, front[::-1] + (0.008, 0, 0))))
    return lofted(rings, closed_ends=False)


def stairs_outside(wall):
    """The last flight is always missing."""
    for z in (3.4, 6.0):
        for a in np.arange(-1.3, 1.31, 0.13):
            wall.add(block((a - 0.02, -0.95, z), (a + 0.02, 0, z + 0.03)), BRASS, (0.06, 0.08, 0.08), 0.1)
        for y in (-0.95, -0.02):
            wall.add(block((-1.35, y - 0.025, z - 0.04), (1.35, y + 0.025, z + 0.04)), BRASS, (0.06, 0.08, 0.08), 0.2)
        for h in (0.5, 0.95):
            wall.add(swept(((-1.35, 0, z + h), (-1.35, -0.95, z + h), (1.35, -0.95, z + h), (1.35, 0, z + h)), 0.018, 5), BRASS, (0.06, 0.08, 0.08), 0.1)
        for a in (-1.35, -0.45, 0.45, 1.35):
            wall.add(swept(((a, -0.95, z), (a, -0.95, z + 0.95)), 0.018, 4), BRASS, (0.06, 0.08, 0.08), 0.1)
    for side in (-0.25, 0.25):
        wall.add(swept(((0.4 + side, -0.8, 1.9), (0.4 + side, -0.8, 3.4)), 0.018, 4), BRASS, (0.06, 0.08, 0.08), 0.1)
    for z in np.arange(2.0, 3.4, 0.26):
        wall.add(swept(((0.15, -0.8, z), (0.65, -0.8, z)), 0.013, 4), BRASS, (0.06, 0.08, 0.08), 0.1)


def standing(place):
    """Big things that nobody will ever collect."""
    skip(place, -20.4, -4.2)
    sofa(place, -9.4, 4.3)
    drum(place)
    for x, y, tint in ((-2.6, -1.85, (0.04, 0.16, 0.12)), (-12.9, -1.85, (0.10, 0.12, 0.22)), (-25.9, 1.85, (0.04, 0.16, 0.12))):
        dumpster(place, x, y, tint)
    for x, y, z, yaw in ((-2.3, -1.75, 1.22, 20), (-25.7, 1.8, 1.22, 200), (-19.9, -4.2, 1.24, 80), (-8.9, 4.35, 0.92, 150), (-27.0, 1.95, 0, 220)):
        cat(place, x, y, z, yaw)
    for x, y in ((-7.9, -1.9), (-8.45, -1.92), (-28.9, -1.8)):
        crate(place, x, y)


def rubbish(place):
    """Along the walls where nothing else stands. It has been here longer than the houses."""
    random = np.random.default_rng(21)
    for x, side in ((1.2, -1), (0.75, -1), (-7.0, 1), (-12.1, -1), (-16.3, -1), (-22.6, 1), (-24.6, 1), (-28.9, 1)):
        for k in range(2):
            bag(place, x - 0.42 * k + random.uniform(-0.05, 0.05), side * (SIDE - 0.3 - 0.08 * k), random.uniform(0.24, 0.33), random)
    for x, y, yaw in ((1.9, 1.92, 4), (-6.3, -1.95, -6), (-14.9, -1.95, 3), (-21.6, 1.96, 0)):
        pallet(place, x, y, yaw)
    for x, y, size, yaw in ((0.9, 1.86, 0.46, 12), (0.42, 1.9, 0.34, -20), (0.86, 1.88, 0.3, 40), (-6.0, 1.88, 0.42, 8), (-15.9, -1.86, 0.4, -14),
                            (-25.1, -4.4, 0.45, 10)):
        z = 0.46 * 0.78 if size == 0.3 else 0
        carton(place.corner(x, y, z, yaw), size)
        place.solid('carton', (x - size * 0.5, y - size * 0.45, z), (x + size * 0.5, y + size * 0.45, z + size * 0.78))
    for _ in range(46):                              # yesterday's news, and what it was wrapped round
        x, y = random.uniform(END + 1, MOUTH - 0.3), random.choice((-1, 1)) * SIDE * (1 - random.random() ** 2 * 0.8)
        w, h = random.uniform(0.08, 0.26), random.uniform(0.08, 0.2)
        scrap = block((-w / 2, -h / 2, 0), (w / 2, h / 2, 0.004), without='-z-x+x-y+y')
        place.add(scrap.at(x, np.clip(y, -SIDE + 0.15, SIDE - 0.15), 0.003, yaw=random.uniform(0, 180)), PAINT,
                  ((0.50, 0.48, 0.42), (0.34, 0.30, 0.22), (0.40, 0.06, 0.05), (0.10, 0.26, 0.24))[random.integers(4)], 0.1)


def bag(place, x, y, r, random):
    """Tied at the top, by somebody who didn't want to know."""
    sack = turned(((0, 0), (r * 0.8, 0.02), (r, r * 0.5), (r * 0.86, r), (r * 0.4, r * 1.4), (r * 0.1, r * 1.6), (r * 0.2, r * 1.82), (0, r * 1.8)), 9)
    for patch in sack:
        dents = random.uniform(0.86, 1.12, len(patch.points))
        dents[9::10] = dents[::10]                   # the seam stays shut
        patch.points[:, :2] *= dents[:, None]
    place.add(sack.at(x, y), POLISHED, (0.018, 0.020, 0.024) if random.random() < 0.7 else (0.03, 0.07, 0.10), 0.3)
    place.solid('bag', (x - r * 0.8, y - r * 0.8, 0), (x + r * 0.8, y + r * 0.8, r * 1.3))  # nobody lies with his head in it


def pallet(place, x, y, yaw):
    """Leans on the wall: someone will build something of it."""
    wall = place.corner(x, np.sign(y) * SIDE, yaw=0 if y > 0 else 180)
    for z in np.linspace(0.06, 1.0, 6):
        wall.add(block((-0.5, -0.02, z - 0.05), (0.5, 0, z + 0.05)).at(roll=yaw).at(0, -0.30 + 0.2 * z, 0), WOOD, (0.42, 0.33, 0.24), 0.25)
    for a in (-0.42, 0, 0.42):
        wall.add(block((a - 0.04, 0, 0), (a + 0.04, 0.08, 1.05)).at(pitch=-11).at(roll=yaw).at(0, -0.30, 0), WOOD, (0.34, 0.26, 0.19), 0.25)
    near, far = sorted((np.sign(y) * (SIDE - 0.3), np.sign(y) * SIDE))
    place.solid('pallet', (x - 0.5, near, 0), (x + 0.5, far, 1.05))


def carton(at, size):
    at.add(block((-size / 2, -size * 0.4, 0), (size / 2, size * 0.4, size * 0.78), 0.006, without='-z'), PAINT, (0.36, 0.24, 0.13), 0.4)
    at.add(block((-0.025, -size * 0.4 - 0.003, size * 0.3), (0.025, size * 0.4 + 0.003, size * 0.78 + 0.003)), PAINT, (0.50, 0.38, 0.22), 0.1)


def dumpster(place, x, y, tint):
    s = -1 if y > 0 else 1
    place.add(block((x - 0.8, y - 0.32, 0.12), (x + 0.8, y + 0.32, 1.1), 0.02), PAINT, tint, 0.6)
    place.add(block((x - 0.84, y - 0.35, 1.1), (x + 0.84, y + 0.35, 1.2), 0.015), PAINT, np.array(tint) * 0.7, 0.6)
    for i in np.arange(x - 0.6, x + 0.61, 0.4):
        place.add(block((i - 0.03, y + s * 0.3, 0.2), (i + 0.03, y + s * 0.36, 1.05)), PAINT, np.array(tint) * 0.8, 0.3)
    place.solid('dumpster', (x - 0.84, y - 0.36, 0), (x + 0.84, y + 0.36, 1.2))


def skip(place, x, y):
    place.add(cut_out([(-1.2, 0.1), (1.2, 0.1), (1.5, 1.15), (-1.5, 1.15)], 1.0).at(x, y - 0.5), BRASS, (0.62, 0.34, 0.04), 0.6)
    for i in range(14):
        random = np.random.default_rng(i)
        piece = box(random.uniform(0.2, 0.6), random.uniform(0.15, 0.4), random.uniform(0.1, 0.35), 0.01)
        place.add(piece.at(yaw=random.uniform(0, 180), roll=random.uniform(-20, 20)).at(x + random.uniform(-1.1, 1.1), y + random.uniform(-0.3, 0.3),
            1.0), WOOD, np.array((0.4, 0.32, 0.26)) * random.uniform(0.5, 1.4), 0.3)
    place.solid('skip', (x - 1.45, y - 0.55, 0), (x + 1.45, y + 0.55, 1.2))


def sofa(place, x, y):
    red = (0.30, 0.05, 0.07)
    place.add(block((x - 1.0, y - 0.4, 0.1), (x + 1.0, y + 0.35, 0.45), 0.05), LEATHER, red, 0.7)
    place.add(block((x - 1.0, y + 0.15, 0.4), (x + 1.0, y + 0.42, 0.95), 0.07), LEATHER, red, 0.7)
    for a in (x - 1.08, x + 0.9):
        place.add(block((a, y - 0.42, 0.1), (a + 0.18, y + 0.4, 0.66), 0.05), LEATHER, np.array(red) * 0.8, 0.6)
    for a in (x - 0.48, x + 0.48):
        place.add(block((a - 0.45, y - 0.4, 0.43), (a + 0.45, y + 0.18, 0.56), 0.05), LEATHER, np.array(red) * 1.2, 0.7)
    place.solid('sofa', (x - 1.08, y - 0.42, 0), (x + 1.08, y + 0.42, 0.95))


def drum(place):
    x, y = DRUM
    place.add(turned(((0.3, 0), (0.3, 0.3), (0.315, 0.31), (0.3, 0.33), (0.3, 0.6), (0.315, 0.61), (0.3, 0.63), (0.3, 0.92), (0.28, 0.92),
                      (0.27, 0.7), (0, 0.7)), 18).at(x, y), BRASS, (0.30, 0.15, 0.08), 0.6)
    for a in np.arange(0, 6.2, 0.9):
        place.add(block((-0.03, 0.285, 0.12), (0.03, 0.31, 0.2)).at(yaw=np.degrees(a)).at(x, y), glowing('embers', (1.0, 0.3, 0.04), 2.4), detail=0.1)
    place.solid('drum', (x - 0.28, y - 0.28, 0), (x + 0.28, y + 0.28, 0.92))
    place.marker('fire', x, y, 0.8)
    place.lamp((x, y, 1.4), 260, (1.0, 0.42, 0.12), size=0.3, group='fire')


def crate(place, x, y):
    for z in (0, 0.36):
        place.add(block((x - 0.25, y - 0.17, z), (x + 0.25, y + 0.17, z + 0.33), 0.01), WOOD, (0.30, 0.36, 0.28), 0.4)
    place.solid('crate', (x - 0.25, y - 0.17, 0), (x + 0.25, y + 0.17, 0.7))


def cat(place, x, y, z, yaw):
    """This is Kevin."""
    fur, at = (0.011, 0.012, 0.018), place.corner(x, y, z, yaw)
    body = ((0, 0, 0.01, 0.085, 0.105), (0, 0, 0.05, 0.108, 0.128), (0, 0.005, 0.11, 0.104, 0.118),
            (0, 0.018, 0.18, 0.080, 0.088), (0, 0.034, 0.24, 0.058, 0.062), (0, 0.046, 0.30, 0.046, 0.046))
    at.add(rounded(body, 20), PAINT, fur, 0.3)
    head = ((0, 0.05, 0.268, 0.020, 0.024), (0, 0.053, 0.282, 0.050, 0.050), (0, 0.055, 0.305, 0.068, 0.062),
            (0, 0.054, 0.33, 0.070, 0.062), (0, 0.050, 0.355, 0.058, 0.052), (0, 0.046, 0.374, 0.032, 0.030), (0, 0.046, 0.380, 0.004, 0.004))
    at.add(rounded(head, 18), PAINT, fur, 0.3)
    at.add(ball(0.024, 12, 0.75).at(0, 0.108, 0.302), PAINT, np.array(fur) * 2.5, 0.1)
    at.add(ball(0.0065, 8, 0.7).at(0, 0.131, 0.309), PAINT, (0.30, 0.10, 0.09), 0.05)
    for s in (-1, 1):
        ear = lambda wide, high: rounded(((0, 0, 0, wide, 0.012), (s * 0.003, 0, high * 0.5, wide * 0.56, 0.009), (s * 0.006, 0, high, 0.002, 0.002)), 10)
        at.add(ear(0.027, 0.062).at(roll=s * 12).at(s * 0.040, 0.046, 0.356), PAINT, fur, 0.1)
        at.add(ear(0.016, 0.042).at(roll=s * 12).at(s * 0.041, 0.053, 0.360), PAINT, (0.16, 0.07, 0.07), 0.05)
        at.add(ball(0.0145, 12, 0.85).at(s * 0.029, 0.098, 0.332), glowing('catEyes', (0.75, 1.0, 0.25), 1.3), detail=0.05)
        pupil = rounded(((0, 0, -0.010, 0.0008, 0.002), (0, 0, 0, 0.0030, 0.003), (0, 0, 0.010, 0.0008, 0.002)), 6)
        at.add(pupil.at(s * 0.030, 0.111, 0.332), PAINT, (0.004, 0.004, 0.004), 0.05)
        leg = ((0.036, 0.086, 0.004, 0.020, 0.030), (0.036, 0.084, 0.024, 0.020, 0.028), (0.034, 0.072, 0.06, 0.019, 0.019), (0.03, 0.055, 0.16, 0.022, 0.022))
        at.add(rounded([(s * x, *rest) for x, *rest in leg], 10), PAINT, fur, 0.1)
    tail = spline(((0, -0.09, 0.025), (0.10, -0.14, 0.02), (0.18, -0.08, 0.02), (0.20, 0.03, 0.022), (0.16, 0.10, 0.03)), 4)
    at.add(swept(tail, np.append(np.linspace(0.021, 0.014, len(tail) - 1), 0.005), 8), PAINT, fur, 0.1)


def rounded(rings, sides):
    """A smooth skin over ovals: (x, y, z of the middle, half width, half depth), from bottom to top."""
    around = np.linspace(0, 2 * np.pi, sides + 1)[:-1]
    return lofted([[(x + a * np.cos(t), y + b * np.sin(t), z) for t in around] for x, y, z, a, b in rings])


def vent(place):
    x, y = VENT
    place.add(turned(((0.55, 0.03), (0, 0.03)), 24).inside_out().at(x, y), PAINT, (0.01, 0.012, 0.014), 0.5)
    place.add(turned(((0.62, 0), (0.62, 0.035), (0.54, 0.035), (0.54, 0)), 24).at(x, y), BRASS, IRON, 0.5)
    for a in np.linspace(-0.45, 0.45, 8):
        w = (0.54 ** 2 - a ** 2) ** 0.5
        place.add(block((x - w, y + a - 0.02, 0.015), (x + w, y + a + 0.02, 0.034)), BRASS, (0.16, 0.18, 0.19), 0.3)
    place.marker('vent', x, y, 1.6, -90, size=(1.15, 1.15, 3.2))
    place.marker('steam', x, y, 0.05)


def stall(place):
    """Mo's kitchen. It was built in an evening, and that shows when somebody falls into it."""
    x, y = STALL
    pieces = {}
    wide, deep, high = 1.9, 1.1, 2.25
    for i, (a, b) in enumerate(((-1, -1), (1, -1), (-1, 1), (1, 1))):
        pieces[f'post{i}'] = (block((-0.035, -0.035, 0), (0.035, 0.035, high - (0.12 if b > 0 else 0)), 0.006), (0.42, 0.30, 0.20),
                              (a * wide / 2, b * deep / 2, 0))
    for i in range(5):
        pieces[f'roof{i}'] = (block((-0.2, -deep / 2 - 0.3, 0), (0.2, deep / 2 + 0.12, 0.035), 0.005).at(pitch=-6),
                              ((0.62, 0.10, 0.07), (0.72, 0.66, 0.52))[i % 2], ((i - 2) * 0.41, 0, high - 0.02))
    pieces['counter'] = (block((-wide / 2, -0.2, 0), (wide / 2, 0.2, 0.06), 0.008), (0.50, 0.36, 0.24), (0, -deep / 2 + 0.1, 0.98))
    for i in range(4):
        pieces[f'front{i}'] = (block((-wide / 2 + 0.04, -0.018, 0), (wide / 2 - 0.04, 0.018, 0.22), 0.005),
                               np.array((0.10, 0.32, 0.30)) * (0.8 + 0.15 * i), (0, -deep / 2, 0.04 + i * 0.235))
    pieces['back'] = (block((-wide / 2 + 0.04, -0.02, 0), (wide / 2 - 0.04, 0.02, 0.7), 0.005), (0.36, 0.26, 0.18), (0, deep / 2, 1.2))
    for name, (shape, tint, at) in pieces.items():
        part = place.part(f'stall.{name}', Mesh().add(shape, WOOD, tint), (x + at[0], y + at[1], at[2]))
        points = np.concatenate([patch.points for patch in shape])
        part.solid('board', points.min(0), points.max(0))
    board = Mesh().add(block((-0.8, -0.03, 0), (0.8, 0, 0.46), 0.008), WOOD, (0.3, 0.2, 0.12))
    picture(board, 0, 0.23, 1.5, 'kebab', None, depth=0.03)
    place.part('stall.sign', board, (x, y - deep / 2 - 0.28, high + 0.02)).solid('board', (-0.8, -0.03, 0), (0.8, 0, 0.46))
    spit = Mesh().add(turned(((0.02, 0), (0.10, 0.05), (0.17, 0.42), (0.13, 0.5), (0.02, 0.52)), 12), PAINT, (0.42, 0.17, 0.07))
    place.part('stall.spit', spit, (x + 0.5, y - 0.15, 1.04)).solid('meat', (-0.12, -0.12, 0), (0.12, 0.12, 0.5))
    place.lamp((x, y, high - 0.25), 120, WARM, size=0.15)
    place.solid('stall', (x - wide / 2, y + deep / 2 - 0.06, 0),
                (x + wide / 2, y + deep / 2 + 0.2, 0.3))  # for those who look for a way: it stays when all else falls


def tape(place):
    """From wall to wall; hung at one end, so that it snaps back there."""
    strip = Mesh().add(sheet(2 * SIDE, 0.17, WHOLE).at(SIDE, 0, 0), printed('tape')).add(sheet(2 * SIDE, 0.17, WHOLE).at(yaw=180).at(SIDE, 0, 0),
        printed('tape'))
    place.part('tape', strip, (TAPE, SIDE, 1.0), yaw=90)


def beacon(place):
    """A barrier round nothing, and a lamp that takes it seriously."""
    x, y = -27.3, -1.6
    for z in (0.45, 0.8):
        for i in range(6):
            place.add(block((x - 0.5 + i / 6, y - 0.02, z), (x - 0.5 + (i + 1) / 6, y + 0.02, z + 0.16)), PAINT,
                      (0.75, 0.72, 0.68) if i % 2 else (0.70, 0.07, 0.04), 0.4)
    for a in (-0.4, 0.4):
        for b in (-0.2, 0.2):
            place.add(swept(((x + a, y, 1.0), (x + a, y + b, 0)), 0.018, 5), PAINT, IRON, 0.2)
    place.solid('barrier', (x - 0.5, y - 0.12, 0), (x + 0.5, y + 0.12, 0.98))
    lamp = Mesh().add(turned(((0.07, 0), (0.075, 0.02), (0.07, 0.11), (0, 0.14)), 12), glowing('beacon', (1.0, 0.42, 0.04), 3.0))
    place.part('beacon', lamp, (x, y, 1.0))
