"""What one plays at in the eight stalls. Targets, tools and bulbs are markers: the game puts them there."""
import numpy as np

from kit.materials import *
from kit.shapes import block, cut_out, rod, swept, turned

import fronts

from .plan import *
from .stall import board, sunburst, tools

HOLES = ((-0.44, -0.16), (0.0, -0.16), (0.44, -0.16), (-0.22, 0.17), (0.22, 0.17))  # all of them, and the score, in one look


def whack(fair, x, y):
    """A counter with five holes under a striped roof. What comes out of them is the game's business."""
    wide, deep, high = 0.80, 0.40, 0.92
    at = fair.corner(x, y)
    for i in range(10):
        x0 = -wide + i * wide / 5
        at.add(block((x0 + 0.004, -deep, 0.08), (x0 + wide / 5 - 0.004, -deep + 0.03, high - 0.07), 0.006), WOOD, RED if i % 2 else CREAM, 0.8)
    at.add(block((-wide, -deep + 0.02, 0), (wide, deep, high - 0.08), without='-z'), WOOD, WALNUT, 0.5)
    at.add(block((-wide - 0.03, -deep - 0.03, 0), (wide + 0.03, deep, 0.08), 0.01, without='-z'), WOOD, GOLD, 0.5)
    # the top: a plate around round holes, made of rings and of what lies between them
    at.add(block((-wide - 0.05, -deep - 0.05, high - 0.08), (wide + 0.05, deep + 0.05, high), 0.012), WOOD, (0.10, 0.24, 0.16), 1.3)
    for hx, hy in HOLES:
        at.add(turned(((0.145, 0.0), (0.185, 0.0), (0.185, 0.022), (0.15, 0.028), (0.145, 0.004)), 24).at(hx, hy, high), BRASS, GOLD, 0.5)
        at.add(turned(((0.146, 0.004), (0, 0.004)), 24).at(hx, hy, high), PAINT, (0.004, 0.003, 0.003), 0.4)
        at.marker('whack.target.', hx, hy, high, 180)
    at.solid('whack', (-wide - 0.05, -deep - 0.05, 0), (wide + 0.05, deep + 0.05, high))
    # the back, with the board for the score
    top = 2.42
    at.add(block((-wide - 0.05, deep + 0.02, 0.0), (wide + 0.05, deep + 0.07, top), 0.01, without='-z'), WOOD, (0.13, 0.02, 0.03), 0.8)
    for i in range(12):
        a = np.radians(-66 + i * 12)
        ray = [(0, 0), (0.86 * np.sin(a - 0.055), 0.86 * np.cos(a - 0.055)), (0.86 * np.sin(a + 0.055), 0.86 * np.cos(a + 0.055))]
        at.add(cut_out([(px, pz) for px, pz in ray][::-1], 0.006).at(0, deep + 0.012, 1.00), PAINT, YELLOW, 0.6)
    at.add(block((-0.55, deep - 0.03, 1.10), (0.55, deep + 0.03, 1.60), 0.015), WOOD, EBONY, 0.8)
    at.marker('whack.board', 0, deep - 0.035, 1.35, 0, size=(1.04, 0.02, 0.46))
    at.solid('whack.back', (-wide - 0.05, deep + 0.02, 0), (wide + 0.05, deep + 0.07, top))
    for side in (-1, 1):
        at.add(rod(0.028, top, 10).at(side * (wide + 0.02), -deep - 0.02, 0), BRASS, GOLD, 0.5)
        at.solid('whack.post', (side * (wide + 0.02) - 0.03, -deep - 0.05, 0), (side * (wide + 0.02) + 0.03, -deep + 0.01, top))
    for z in (0.0, 0.78):  # a little table for the mallet
        at.add(block((wide + 0.14, -0.42, z), (wide + 0.86, 0.02, z + 0.04), 0.01), WOOD, WALNUT, 0.5)
    at.add(rod(0.03, 0.78, 8).at(wide + 0.5, -0.2, 0.03), BRASS, IRON, 0.3)
    at.solid('whack.table', (wide + 0.14, -0.42, 0), (wide + 0.86, 0.02, 0.82))
    at.marker('whack.tool.', wide + 0.82, -0.2, 0.90, 90, pitch=90)
    at.marker('whack.stand', 0, -0.82, 0, 0)
    fronts.awning(at.deeper(deep + 0.05), wide * 2 + 0.3, top + 0.16, deep * 2 + 0.25, (RED, CREAM), tilt=0.20)
    # bulbs round the back wall: one by one, so that they can run
    edge = [(-wide + 0.02, 1.10 + i * 0.185) for i in range(7)] + [(-wide + 0.02 + (i + 1) * (wide - 0.02) / 4,
        2.30) for i in range(7)] + [(wide - 0.02, 2.21 - i * 0.185) for i in range(7)]
    for px, pz in edge:
        at.marker('whack.bulb.', px, deep - 0.0, pz, 0)
    for px in (-0.4, 0.4):
        at.lamp((px, -0.05, 2.30), 55, WARM_BULB, 'AREA', aim=(px, 0, 0), size=(0.7, 0.3))
        fair.marker('lamp.', x + px, y - 0.05, 2.28, color=list(WARM_BULB), radius=0.9, kind='bulb')
    fronts.lettered(at.deeper(deep - 0.02), 'Whack a Regular', (0, 0, 1.99), 0.14, 'amber', 5, face='scripts', radius=0.009)


def darts(at):
    sunburst(at, 0, 1.5, 1.32, (0.62, 0.14, 0.02), 26)
    at.add(block((-1.02, at.deep - 0.05, 1.00), (1.02, at.deep, 2.02), 0.012), WOOD, (0.50, 0.30, 0.14), 1.0)
    for i in range(12):
        at.marker('darts.target.', (i % 4 - 1.5) * 0.47 + (0.0 if i // 4 % 2 else 0.0), at.deep - 0.20, 1.18 + i // 4 * 0.335, 0)
    board(at, 0, 2.27, 1.25, 0.40)
    tools(at, 6, 1.3)


def ducks(at):
    half = at.wide / 2
    sunburst(at, 0, 1.15, 1.15, (0.10, 0.20, 0.34), 24)
    for row in range(3):
        y, z = at.deep - 0.95 + row * 0.32, 1.02 + row * 0.36
        for k in range(14):  # waves
            x = -half + (k + 0.5) * at.wide / 14
            wave = [(x - at.wide / 28, z - 0.30), (x + at.wide / 28, z - 0.30)] + [(x + at.wide / 28 * np.cos(a),
                z - 0.05 + 0.10 * np.sin(a)) for a in np.linspace(0, np.pi, 9)]
            at.add(cut_out(wave, 0.02).at(0, y - 0.06, 0), POLISHED, ((0.02, 0.20, 0.34), (0.03, 0.27, 0.40), (0.04, 0.34, 0.46))[row], 0.5)
        for i in range(3):
            at.marker('ducks.target.', 0, y, z - 0.02, 0, size=(at.wide - 0.2, 0.1, 0.1))
    for side in (-1, 1):  # where they come from, and whither they go
        for k in range(4):
            x = side * (half - 0.05 - k * 0.09)
            at.add(rod(0.055, at.high - 0.95, 8).at(x, at.deep - 1.10, 0.95), LEATHER, (TEAL, CREAM)[k % 2], 0.4)
    board(at, 0, 2.24, 1.35, 0.44)
    tools(at, 2, 0.9)


def hoops(at):
    sunburst(at, 0, 2.35, 1.05, (0.45, 0.08, 0.02))
    at.marker('hoops.target.', 0, at.deep - 0.75, 2.30, 0, size=(1.3, 0.1, 0.1))
    at.add(block((-1.1, at.deep - 0.36, 2.52), (1.1, at.deep - 0.30, 2.58), 0.01), BRASS, STEEL, 0.5)
    board(at, 0, 1.42, 1.6, 0.62)
    tools(at, 5, 2.1, y=-0.05, z=1.07)


def water(at):
    sunburst(at, 0, 1.45, 1.2, (0.42, 0.10, 0.30), 22)
    for i in range(3):
        x = (i - 1) * 0.86
        at.add(rod(0.03, 0.45, 8).at(x, at.deep - 0.35, 0.75), BRASS, GOLD, 0.3)
        at.marker('water.target.', x, at.deep - 0.35, 1.42, 0)
    at.add(block((-at.wide / 2, at.deep - 0.6, 0), (at.wide / 2, at.deep, 0.95), 0.02, without='-z'), WOOD, PLUM, 0.6)
    at.solid('shelf', (-at.wide / 2, at.deep - 0.6, 0), (at.wide / 2, at.deep, 0.95))
    board(at, 0, 2.24, 1.25, 0.42)
    tools(at, 2, 0.8)


def teeth(at):
    """A face as large as the stall. The lower jaw is the game's."""
    sunburst(at, 0, 1.7, 1.32, (0.50, 0.05, 0.03), 26)
    z, y = 1.60, at.deep - 0.30
    at.add(turned([(0, 0), (0.93, 0), (0.98, 0.03), (0.93, 0.22), (0, 0.22)], 40).at(pitch=-90).at(0, y, z + 0.12), POLISHED, (0.58, 0.20, 0.12), 0.8)
    for side in (-1, 1):  # cheeks, ears, and what is left of his hair
        at.add(turned([(0, 0), (0.15, 0), (0.13, 0.03), (0, 0.045)], 18).at(pitch=90).at(side * 0.62, y + 0.002, z + 0.10), POLISHED, (0.70, 0.05, 0.05), 0.3)
        at.add(turned([(0.17 * np.sin(a), -0.17 * np.cos(a)) for a in np.linspace(0, np.pi, 9)], 14).at(side * 0.99, y + 0.12, z + 0.18), POLISHED,
               (0.58, 0.20, 0.12), 0.3)
        for k in range(3):
            at.add(turned([(0.13 * np.sin(a), -0.13 * np.cos(a)) for a in np.linspace(0, np.pi, 7)], 9).at(side * (0.92 - k * 0.13), y + 0.10,
                z + 0.46 + k * 0.17), LEATHER, (0.04, 0.20, 0.22), 0.3)
    mouth = [(0.46 * np.cos(a), 0.30 * np.sin(a) - 0.20) for a in np.linspace(0, 2 * np.pi, 29)[:-1]]
    at.add(cut_out(mouth, 0.01).at(0, y - 0.012, z), PAINT, (0.020, 0.003, 0.004), 0.4)
    at.add(swept([(0.47 * np.cos(a), y - 0.015, z + 0.31 * np.sin(a) - 0.20) for a in np.linspace(0, np.pi, 17)],
                 [0.03 + 0.025 * np.sin(a) for a in np.linspace(0, np.pi, 17)], 10), POLISHED, (0.70, 0.03, 0.03), 0.5)
    for i in range(6):
        x = (i - 2.5) * 0.125
        at.add(block((x - 0.056, y - 0.07, z + 0.005 - 0.04 * abs(i - 2.5)), (x + 0.056, y - 0.01, z + 0.13 - 0.05 * abs(i - 2.5)), 0.02), POLISHED,
               YELLOW if i == 4 else (0.82, 0.76, 0.62), 0.5)
    for side in (-1, 1):
        eye = turned([(0.17 * np.sin(a), -0.17 * np.cos(a)) for a in np.linspace(0, np.pi, 10)], 18)
        at.add(eye.at(side * 0.27, y + 0.03, z + 0.48), POLISHED, (0.84, 0.80, 0.70), 0.5)
        at.add(turned([(0, 0), (0.065, 0), (0.06, 0.012), (0, 0.016)], 16).at(pitch=90).at(side * 0.23, y - 0.137, z + 0.45), POLISHED,
               (0.01, 0.01, 0.012), 0.3)
        at.add(swept([(side * 0.08, y - 0.06, z + 0.66), (side * 0.28, y - 0.09, z + 0.74), (side * 0.48, y - 0.05, z + 0.64)], (0.03, 0.05, 0.02),
                     8), LEATHER, (0.10, 0.03, 0.02), 0.4)
    at.add(turned([(0.10 * np.sin(a), -0.10 * np.cos(a)) for a in np.linspace(0, np.pi, 9)], 14).at(0, y - 0.07, z + 0.26), POLISHED, (0.78, 0.16, 0.08), 0.4)
    at.marker('teeth.target.', 0, y - 0.10, z - 0.02, 0)
    at.solid('face', (-1.2, y, 0), (1.2, at.deep, at.high))
    board(at, 0.0, 0.67, 1.5, 0.42, y=y - 0.10)  # over the counter's edge also for small people
    tools(at, 6, 1.9, z=1.02)


def archery(at):
    sunburst(at, 0, 1.3, 1.5, (0.10, 0.30, 0.08), 24)
    for i, (x, y) in enumerate(((-0.95, 2.5), (0.95, 3.1), (0.0, 3.9))):
        at.marker('archery.target.', x, y, 1.25 + 0.12 * i, 0)
    for i in range(9):
        at.add(block((-at.wide / 2 + 0.05, 0.4 + i * 0.55, 0.002), (at.wide / 2 - 0.05, 0.92 + i * 0.55, 0.012)), PAINT,
               GREEN if i % 2 else (0.06, 0.27, 0.09), 0.3)
    at.lamp((0, 3.0, 3.4), 190, WARM_BULB, 'AREA', aim=(0, 4.4, 1.0), size=(2.4, 0.4))
    board(at, 0, 2.2, 1.5, 0.5)
    tools(at, 1, z=1.36)
    for i in range(5):
        at.marker('archery.arrow.', 0.45 + i * 0.13, -0.05, 0.97, 8 * (i - 2))


def striker(fair, x, y):
    """Strike the pad: the higher the slide, the less one has had to drink."""
    at = fair.corner(x, y)
    at.name = 'striker'
    high, foot = 4.2, 1.05
    at.add(block((-0.50, -0.80, 0), (0.50, 0.20, 0.16), 0.02, without='-z'), WOOD, RED, 0.7)
    at.add(block((-0.53, -0.83, 0), (0.53, 0.23, 0.05), 0.01, without='-z'), WOOD, GOLD, 0.5)
    at.add(block((-0.24, -0.62, 0.16), (0.24, -0.14, 0.84), 0.02, without='-z'), WOOD, OX, 0.7)
    at.solid('striker', (-0.50, -0.80, 0), (0.50, 0.20, 0.16))
    at.solid('striker.block', (-0.24, -0.62, 0.16), (0.24, -0.14, 0.84))
    at.marker('striker.target.', 0, -0.38, 0.84, 0)
    steps = 10
    for i in range(steps):
        z0, z1 = (foot + (high - foot) * (i + k) / steps for k in (0, 1))
        at.add(block((-0.30, 0.0, z0), (0.30, 0.08, z1 - 0.008), 0.008), WOOD, (CREAM, RED)[i % 2], 0.9)
        for side in (-1, 1):
            at.marker('striker.rung.', side * 0.37, -0.01, (z0 + z1) / 2, 0)
    at.add(block((-0.34, 0.02, 0.16), (0.34, 0.16, high + 0.05), 0.01), WOOD, OX, 0.5)
    for side in (-1, 1):
        at.add(block((side * 0.06 - 0.012, -0.03, foot), (side * 0.06 + 0.012, 0.0, high), 0.004), BRASS, GOLD, 0.5)
        at.add(block((side * 0.37 - 0.055, 0.0, foot - 0.05), (side * 0.37 + 0.055, 0.05, high), 0.012), WOOD, OX, 0.6)
    at.solid('striker.tower', (-0.42, 0.0, 0), (0.42, 0.16, high))
    bell = turned([(0.20, 0), (0.185, 0.03), (0.14, 0.09), (0.11, 0.17), (0.05, 0.21), (0, 0.215)], 22)
    at.add(bell.at(0, -0.04, high + 0.10), BRASS, GOLD, 0.6)
    at.add(turned([(0, -0.03), (0.03, -0.02), (0.03, 0.01), (0, 0.02)], 10).at(0, -0.04, high + 0.10), BRASS, IRON, 0.2)
    star = [((0.50 if i % 2 == 0 else 0.33) * np.sin(np.pi * i / 8), (0.50 if i % 2 == 0 else 0.33) * np.cos(np.pi * i / 8)) for i in range(16)]
    at.add(cut_out(star, 0.04).at(0, 0.10, high + 0.22), WOOD, YELLOW, 0.6)
    at.marker('striker.low', 0, -0.06, foot + 0.05, 0)
    at.marker('striker.high', 0, -0.06, high - 0.02, 0)
    at.add(block((0.56, -0.06, 0.0), (1.34, 0.02, 1.15), 0.012, without='-z'), WOOD, OX, 0.6)
    at.deep = -0.06
    board(at, 0.95, 1.48, 0.78, 0.52)
    at.add(block((0.52, -0.05, 1.15), (1.38, 0.02, 1.80), 0.012), WOOD, OX, 0.6)
    at.solid('striker.board', (0.52, -0.06, 0), (1.38, 0.02, 1.8))
    # close to the sign: whoever was knocked in between would never get out
    at.add(block((0.55, -0.42, 0.74), (1.35, -0.10, 0.78), 0.01), WOOD, WALNUT, 0.5)
    for px in (0.59, 1.27):
        at.add(block((px - 0.03, -0.38, 0), (px + 0.03, -0.14, 0.74), 0.01, without='-z'), WOOD, OX, 0.4)
    at.solid('striker.table', (0.55, -0.42, 0), (1.35, -0.10, 0.78))
    at.marker('striker.tool.', 0.61, -0.26, 0.86, -90, pitch=90)
    at.marker('striker.stand', 0, -1.65, 0, 0)
    for i in range(12):
        a = 2 * np.pi * i / 12
        at.marker('striker.bulb.', 0.44 * np.sin(a), 0.05, high + 0.22 + 0.44 * np.cos(a), 0)
    at.lamp((0, -1.5, 3.6), 130, WARM_BULB, 'SPOT', aim=(0, -0.1, 1.6), size=0.2, spread=100)
