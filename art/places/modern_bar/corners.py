"""Where people sit, play and make music: booths, stage, pool table."""
import numpy as np

from kit.materials import *
from kit.model import facing
from kit.prints import WHOLE, printed
from kit.shapes import Shape, block, box, draped, lofted, rod, sheet, swept, turned

from fittings import wall_lamp
from props import barrel

from . import paint  # the rug
from .plan import *


def booths(bar):
    """Two booths with padded benches and fixed tables."""
    for x, yaw in ((-2.65, 90), (-0.75, -90), (-0.17, 90), (1.73, -90)):
        bench(bar, x, SOUTH + 0.68, yaw)
    for x in (-1.7, 0.78):
        bar.add(block((x - 0.36, SOUTH + 0.06, 0.72), (x + 0.36, SOUTH + 1.28, 0.765), 0.014), WOOD, MAHOGANY, 1.3)
        bar.add(rod(0.045, 0.7, 10).at(x, SOUTH + 0.75, 0.02), BRASS, IRON, 0.4)
        bar.add(turned(((0.24, 0), (0.23, 0.02), (0.05, 0.05)), 16).at(x, SOUTH + 0.75, 0), BRASS, IRON, 0.4)
        bar.solid('booth.table', (x - 0.36, SOUTH, 0), (x + 0.36, SOUTH + 1.28, 0.765))
        wall_lamp(bar.corner(x, SOUTH, yaw=180), 0, 1.85)


def bench(bar, x, y, yaw, length=1.25):
    """A seat that looks along yaw, `length` wide."""
    def put(shape, material, tint, detail=1.0):
        bar.add(shape.at(x, y, 0, yaw), material, tint, detail)
    put(block((-length / 2, -0.28, 0), (length / 2, 0.24, 0.3), 0.01, without='-z'), WOOD, WALNUT, 0.8)
    put(block((-length / 2, -0.29, 0), (length / 2, -0.2, 1.16), 0.01, without='-z'), WOOD, WALNUT)
    put(block((-length / 2 - 0.01, -0.31, 1.16), (length / 2 + 0.01, -0.14, 1.2), 0.012), WOOD, MAHOGANY)
    for side in (-1, 1):
        put(block((side * length / 4 - 0.24, -0.305, 0.2), (side * length / 4 + 0.24, -0.28, 1.04), 0.012, without='+y'), WOOD, MAHOGANY, 0.7)
    put(block((-length / 2, -0.2, 0.3), (length / 2, 0.27, 0.46), 0.045), LEATHER, OXBLOOD)
    pads = 7
    for i in range(pads):
        a = -length / 2 + i * length / pads
        put(block((a, -0.21, 0.46), (a + length / pads, -0.10, 1.15), 0.035), LEATHER, OXBLOOD, 0.8)
    forward = np.array((1, 0)) * (1 if yaw > 0 else -1)
    back, seat = x - forward[0] * 0.31, x + forward[0] * 0.27
    bar.solid('bench', (back, y - length / 2, 0), (seat, y + length / 2, 0.46))
    bar.solid('bench.back', (back, y - length / 2, 0), (x - forward[0] * 0.1, y + length / 2, 1.2))


def stage(bar):
    x0, x1, y0, y1, top = STAGE
    bar.add(block((x0, y0, 0), (x1, y1, top - 0.03), without='-z+z+x-y'), WOOD, EBONY)
    bar.add(block((x0 - 0.02, y0, top - 0.03), (x1, y1 + 0.02, top), 0.008, grain='x', without='+x-y-z'), PLANKS)
    bar.add(block((x0 - 0.4, -3.85, 0), (x0, -3.0, top / 2), 0.008, without='-z+x'), WOOD, MAHOGANY)
    bar.ground('.boards.stage', [(x0, y0, top), (x1, y0, top), (x1, y1, top), (x0, y1, top)], [(0, 1, 2, 3)])
    bar.solid('ground.boards.stage', (x0, y0, 0), (x1, y1, top))
    bar.solid('ground.boards.step', (x0 - 0.4, -3.85, 0), (x0, -3.0, top / 2))
    curtain(bar, (x1 - 0.12, y0 + 0.1), (x1 - 0.12, y1 - 0.05), top)
    curtain(bar, (x0 + 0.15, y0 + 0.12), (x1 - 0.1, y0 + 0.12), top)
    footlights(bar, [(x0 - 0.02, y) for y in (-4.25, -3.98, -2.87, -2.66)], -1, 0)
    footlights(bar, [(x, y1 + 0.02) for x in np.arange(x0 + 0.15, x1, 0.3)], 0, 1)
    drums(bar, 4.75, -3.55, top)
    for x, y in ((3.35, -4.1), (5.2, -2.85)):
        amplifier(bar, x, y, top, facing(3.4 - x, -1.5 - y))
    microphone(bar, 3.85, -3.15, top)
    for x, colour in ((3.3, PINK), (4.2, BLUE)):
        lamp = (x, -2.0, 3.0)
        bar.add(turned(((0, 0), (0.07, 0.01), (0.08, 0.2), (0.06, 0.22)), 10).at(*lamp, yaw=20, pitch=130), PAINT, IRON, 0.3)
        aim = np.array((x + 0.9, -3.7, 0.9))
        way = (aim - lamp) / np.linalg.norm(aim - lamp)
        bar.lamp(tuple(np.array(lamp) + way * 0.3), 900, colour, 'SPOT', aim=tuple(aim), size=0.05, spread=75, glow=0.3)


def footlights(bar, places, dx, dy):
    """Bulbs along its edge: they also find whoever hides behind the last booth."""
    for i, (x, y) in enumerate(places):
        bar.add(turned(((0.028, 0), (0.03, 0.014), (0.012, 0.016)), 8).at(pitch=-90).at(yaw=facing(dx, dy)).at(x, y, 0.2), BRASS, GOLD, 0.1)
        bar.add(turned(((0, -0.024), (0.024, 0), (0, 0.024)), 8).at(x + dx * 0.035, y + dy * 0.035, 0.2), BULB, detail=0.05)
        if i % 4 == 1:
            bar.lamp((x + dx * 0.3, y + dy * 0.3, 0.3), 16, WARM, size=0.15)


def curtain(bar, start, end, floor):
    """Heavy folds from the ceiling to the floor, seen from the left of its line."""
    start, end = np.array(start), np.array(end)
    length = np.linalg.norm(end - start)
    along = (end - start) / length
    left = np.array((-along[1], along[0]))
    folds = int(length / 0.15) * 8
    line = [start + along * length * i / folds + left * 0.045 * np.sin(i * np.pi / 4) for i in range(folds + 1)]
    bar.add(draped(line, floor, CEILING - 0.05), LEATHER, (0.30, 0.02, 0.035), 0.8)


def drums(bar, x, y, z):
    red = (0.42, 0.03, 0.03)
    def drum(dx, dy, dz, radius, depth, pitch=0.0, yaw=0.0):
        shell = turned(((0, 0), (radius, 0), (radius, depth), (0, depth)), 18)
        for i, patch in enumerate(shell.at(x + dx, y + dy, z + dz, yaw, pitch)):
            bar.add(Shape([patch]), POLISHED, red if i == 1 else CREAM, 0.5)
        for end in (0.0, depth - 0.02):
            hoop = turned(((radius, 0), (radius + 0.012, 0), (radius + 0.012, 0.02), (radius, 0.02)), 18)
            bar.add(hoop.at(0, 0, end).at(x + dx, y + dy, z + dz, yaw, pitch), BRASS, STEEL, 0.3)
    drum(-0.42, 0.42, 0.29, 0.27, 0.4, pitch=90, yaw=135)
    drum(-0.1, 0.5, 0.62, 0.15, 0.2, pitch=12, yaw=-45)
    drum(-0.5, 0.1, 0.62, 0.15, 0.2, pitch=12, yaw=-45)
    drum(0.25, 0.45, 0.18, 0.2, 0.38)
    drum(-0.45, -0.35, 0.52, 0.17, 0.14)
    for dx, dy, dz in ((0.1, 0.75, 1.15), (-0.8, -0.2, 1.1), (-0.65, -0.6, 0.85)):
        bar.add(turned(((0, 0.0), (0.21, -0.02), (0.05, 0.008), (0.03, 0.03), (0, 0.03)), 18).at(x + dx, y + dy, z + dz, yaw=-45, pitch=10), BRASS, GOLD, 0.4)
        bar.add(swept(((x + dx, y + dy, z), (x + dx, y + dy, z + dz)), 0.01, 6), BRASS, STEEL, 0.2)
    bar.solid('drums', (x - 0.85, y - 0.6, z), (EAST, y + 0.75, z + 0.9))  # up to the wall: nobody would get out from behind them


def amplifier(bar, x, y, z, yaw):
    bar.add(box(0.55, 0.3, 0.62, 0.02).at(x, y, z, yaw), PAINT, IRON, 0.6)
    bar.add(box(0.47, 0.02, 0.4, 0.004).at(0, 0.155, 0.05).at(x, y, z, yaw), PAINT, (0.20, 0.16, 0.11), 0.6)
    bar.add(box(0.47, 0.02, 0.08, 0.004).at(0, 0.155, 0.49).at(x, y, z, yaw), BRASS, GOLD, 0.4)
    bar.solid('amplifier', (x - 0.25, y - 0.25, z), (x + 0.25, y + 0.25, z + 0.62))


def microphone(bar, x, y, z):
    bar.add(turned(((0.15, 0), (0.15, 0.015), (0.02, 0.035)), 16).at(x, y, z), PAINT, IRON, 0.4)
    bar.add(rod(0.009, 1.45, 6).at(x, y, z), BRASS, STEEL, 0.2)
    bar.add(turned(((0.012, 0), (0.02, 0.1), (0.032, 0.12), (0.03, 0.17), (0, 0.185)), 10).at(x, y, z + 1.43, yaw=facing(-1, 1), pitch=-55), BRASS, STEEL, 0.3)


def middle(bar):
    """A rug that hides what the floor has seen, a barrel to lean on, and what fell off it."""
    x, y = RUG
    bar.add(sheet(3.3, 2.2, WHOLE).at(0, 0, -1.1).at(pitch=-90).at(x, y, 0.005, yaw=86), printed('rug'), detail=0.9)
    barrel(bar, *BARREL, OAK)
    bar.add(turned(((0.37, 0.9), (0.385, 0.905), (0.385, 0.93), (0.37, 0.935), (0, 0.936)), 20).at(*BARREL), WOOD, MAHOGANY, 0.9)
    random = np.random.default_rng(14)
    for i in range(9):
        a, b = BARREL[0] + random.uniform(-1.5, 2.2), BARREL[1] + random.uniform(-1.3, 0.9)
        mat = turned(((0.048, 0), (0.048, 0.004), (0, 0.0045)), 12)
        bar.add(mat.at(a, b, 0.001), PAINT, (CREAM, OXBLOOD, BOTTLE_GREEN)[i % 3], 0.1)


def pool_corner(bar):
    x, y = POOL
    long, wide, top = 2.35, 1.3, 0.84
    felt = (0.02, 0.20, 0.10)
    bar.add(block((x - wide / 2 + 0.1, y - long / 2 + 0.1, 0.55), (x + wide / 2 - 0.1, y + long / 2 - 0.1, top - 0.04), without='+z'), WOOD, WALNUT)
    bar.add(block((x - wide / 2 + 0.08, y - long / 2 + 0.08, top - 0.05), (x + wide / 2 - 0.08, y + long / 2 - 0.08, top - 0.035), without='-z'),
            LEATHER, felt, 1.2)
    for side in (-1, 1):
        ex, ey = x + side * (wide / 2 - 0.07), y + side * (long / 2 - 0.07)
        bar.add(block((ex - 0.07, y - long / 2, top - 0.1), (ex + 0.07, y + long / 2, top), 0.018), WOOD, MAHOGANY)
        bar.add(block((x - wide / 2 + 0.12, ey - 0.07, top - 0.1), (x + wide / 2 - 0.12, ey + 0.07, top), 0.018), WOOD, MAHOGANY)
        inner = side * (wide / 2 - 0.16)
        bar.add(block((x + inner - 0.03, y - long / 2 + 0.2, top - 0.04), (x + inner + 0.03, y + long / 2 - 0.2, top - 0.004), 0.012), LEATHER, felt, 0.6)
        inner = side * (long / 2 - 0.16)
        bar.add(block((x - wide / 2 + 0.2, y + inner - 0.03, top - 0.04), (x + wide / 2 - 0.2, y + inner + 0.03, top - 0.004), 0.012), LEATHER, felt, 0.6)
        for end in (-1, 0, 1):
            hole = (x + side * (wide / 2 - (0.12 if end else 0.1)), y + end * (long / 2 - 0.12), top + 0.001)
            bar.add(turned(((0.06, 0), (0, 0.0004)), 14).at(*hole), PAINT, (0.004, 0.004, 0.004), 0.3)
        for end in (-1, 1):
            leg = turned(((0.05, 0), (0.07, 0.03), (0.05, 0.1), (0.085, 0.3), (0.06, 0.45), (0.09, 0.56)), 12)
            bar.add(leg.at(x + side * (wide / 2 - 0.2), y + end * (long / 2 - 0.25), 0), WOOD, MAHOGANY, 0.5)
    bar.solid('poolTable', (x - wide / 2, y - long / 2, 0), (x + wide / 2, y + long / 2, top - 0.035))
    for side in (-1, 1):  # balls roll on it, from cushion to cushion
        for deep, far, short in ((0, 0.14, 0), (0.14, 0.19, 0.2)):
            ends, sides = sorted((side * (long / 2 - deep), side * (long / 2 - far))), sorted((side * (wide / 2 - deep), side * (wide / 2 - far)))
            bar.solid('poolTable.rail', (x + sides[0], y - long / 2 + short, top - 0.035), (x + sides[1], y + long / 2 - short, top))
            short = short or 0.14
            bar.solid('poolTable.rail', (x - wide / 2 + short, y + ends[0], top - 0.035), (x + wide / 2 - short, y + ends[1], top))
    lamp = lofted([[(x + sx * w, y + sy * l, z) for sx, sy in ((-1, -1), (1, -1), (1, 1), (-1, 1))] for w, l,
                   z in ((0.26, 0.75, 2.05), (0.12, 0.62, 2.25))], smooth=False)
    bar.add(Shape(lamp[:1] + lamp[2:]), PAINT, BOTTLE_GREEN, 0.6)
    bar.add(block((x - 0.22, y - 0.7, 2.045), (x + 0.22, y + 0.7, 2.052)), BULB, detail=0.1)
    for end in (-0.5, 0.5):
        bar.add(swept(((x, y + end, 2.25), (x, y + end, CEILING)), 0.006, 4), BRASS, GOLD, 0.2)
        bar.lamp((x, y + end, 2.03), 260, WARM, 'SPOT', aim=(x, y + end, 0), size=0.1, spread=140, glow=0.6)
