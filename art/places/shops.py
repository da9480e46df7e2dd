"""The ground floors of a town at night: shops whose lamps burn on, and the doors beside them. Built on a house's corner, as it is seen."""
import numpy as np

from kit.materials import *
from kit.prints import CREAM, GOLD, INK, NAVY, POSTER, PRINTS, RED as BLOOD, SCRIPT, WHOLE, Print, glove, printed
from kit.shapes import block, sheet

WIDE, HIGH = 360, 290        # pixels of a shop, its name included
SHELF = 262                  # where its goods stand


def front(name, trade, ground, ink, fill, light='#e8b878', font=POSTER):
    def draw():
        p = Print(WIDE, HIGH, '#1b1512')
        p.box(0, 0, WIDE, 58, ground)
        p.text(name, 24, 40, ink, font, fit=WIDE - 40)
        p.text(trade, 48, 13, ink, fit=WIDE - 60)
        p.box(10, 68, WIDE - 10, HIGH - 10, light)
        p.box(10, 68, WIDE - 10, 96, '#f4d9a4')              # the lamps are just above
        p.box(10, SHELF, WIDE - 10, HIGH - 10, '#6a4526')
        fill(p)
        for x in (10, WIDE / 2, WIDE - 10):
            p.box(x - 4, 66, x + 4, HIGH - 8, '#1b1512')
        for y in (66, HIGH - 12):
            p.box(8, y, WIDE - 8, y + 6, '#1b1512')
        return p.finished(0.12, len(name) + 700)
    return draw


def gloves(p):
    for i, (x, y) in enumerate(((48, 130), (112, 130), (244, 130), (312, 130), (78, 214), (150, 214), (214, 214), (284, 214))):
        glove(p, x, y, 25, 1 if i % 2 else -1, (BLOOD, NAVY, '#3b2a1d')[i % 3])


def laundry(p):
    for i, x in enumerate((44, 106, 254, 316)):
        p.box(x - 28, 168, x + 28, SHELF, '#cfd6d8', round=3)
        p.disc(x, 218, 19, '#35525f', '#8d979b', 4)
        p.disc(x + 4, 224, 9, (BLOOD, '#d8d0b8', '#2f6c4a', GOLD)[i])
    p.box(140, 226, 220, 234, '#8a5a33')                     # nobody waits for long
    for x in (150, 206):
        p.box(x, 234, x + 5, SHELF, '#3b2a1d')


def barber(p):
    for x in (70, 156, 244, 320):
        p.disc(x, 130, 25, '#b9cdd0', '#7a5326', 4, 1.15)
        p.box(x - 20, 196, x + 20, 226, BLOOD, round=6)
        p.box(x - 15, 172, x + 15, 200, BLOOD, round=5)
        p.box(x - 4, 226, x + 4, SHELF, '#5a5f62')


def teeth(p):
    p.shape([(118, 120), (150, 102), (180, 114), (210, 102), (242, 120), (236, 176), (216, 232), (198, 176), (180, 168), (162, 176), (144, 232), (124, 176)], '#f3efe0')
    p.text('WALK IN, NUMB OUT', 248, 20, INK, fit=230)


def panes(p):
    for x in (34, 92, 220, 286):
        p.box(x, 112, x + 46, SHELF, '#a9c3c9', '#5f7074', 3)
        p.shape([(x + 8, 112), (x + 22, 160), (x + 14, 190), (x + 30, 150), (x + 27, 112)], '#dfeaec')
    p.box(148, 150, 208, 186, CREAM, BLOOD, 2)
    p.text('BACK SOON', 168, 18, BLOOD, x=178, fit=50)


def door(seed):
    def draw():
        tint, lit = ('#274a3d', '#5a1d18', '#22324f', '#3a2a1c')[seed], seed % 2
        p = Print(120, 260, '#2a2421')
        p.box(10, 10, 110, 48, '#f0bd72' if lit else '#1c222c')
        p.box(10, 56, 110, 260, tint)
        for x in (22, 64):
            p.box(x, 70, x + 34, 140, '#d89a52' if lit else '#202833', '#171210', 2)
            p.box(x, 156, x + 34, 236, None, '#171210', 3)
        p.disc(99, 150, 4, GOLD)
        return p.finished(0.15, seed + 720)
    return draw


SHOPS = dict(
    shopGloves=front('SECOND HAND', 'GLOVES. ALSO LEFT ONES.', '#5c1b16', '#f0dcae', gloves),
    shopLaundry=front('Clean Fight', 'LAUNDERETTE. BLOOD COSTS EXTRA.', '#1d4a52', '#eef2e6', laundry, '#a8c7c4', SCRIPT),
    shopBarber=front('CUT & RUN', 'BARBER. NO APPOINTMENTS, NO REGRETS.', '#18233f', '#e9e2cf', barber),
    shopDentist=front('TOOTH & SONS', 'BUSIEST ON SUNDAYS', '#e3dcc6', '#27403f', teeth, '#9fc3bb'),
    shopGlazier=front('Pane & Simple', 'GLAZIER TO THE STREET', '#39291a', '#e6c27a', panes, '#d3b07c', SCRIPT))
PRINTS |= SHOPS | {f'frontDoor{i}': door(i) for i in range(4)}


def ground_floor(corner, width, seed=0, detail=0.2):
    """A shop, and the door to those who live above it. Narrow houses have two doors and a bicycle in the hall."""
    random = np.random.default_rng(seed + 300)
    wide, side = min(width - 2.0, 3.5), random.choice((-1, 1))
    if wide < 1.9:
        for x in (-0.7, 0.7):
            entrance(corner, x, int(random.integers(4)), detail)
        return
    x = side * (width - wide - 0.5) / 2 if width < wide + 4.2 else side * 1.1
    shop(corner, x, wide, list(SHOPS)[seed % len(SHOPS)], detail)
    entrance(corner, x - side * (wide / 2 + 0.75), int(random.integers(4)), detail)


def shop(corner, x, wide, name, detail=0.2, sill=0.45):
    high, w = wide * HIGH / WIDE, wide / 2
    corner.add(block((x - w - 0.08, -0.12, 0), (x + w + 0.08, 0, sill), without='+y-z'), PAINT, (0.07, 0.06, 0.055), detail)
    corner.add(block((x - w - 0.14, -0.22, sill + high), (x + w + 0.14, 0, sill + high + 0.12), without='+y'), PAINT, (0.10, 0.08, 0.07), detail)
    for side in (-w - 0.08, w):
        corner.add(block((x + side, -0.14, sill), (x + side + 0.08, 0, sill + high), without='+y-z+z'), PAINT, (0.07, 0.06, 0.055), detail)
    corner.add(sheet(wide, high, WHOLE).at(x, -0.04, sill), printed(name, shines=True), (0.20, 0.20, 0.20), detail)
    corner.lamp((x, -0.35, sill + high * 0.5), 38 * wide, WARM, 'AREA', aim=(x, -2.2, 0), size=(wide, high * 0.7), spread=170)


def entrance(corner, x, which, detail=0.2, wide=1.0):
    high = wide * 260 / 120
    corner.add(block((x - wide / 2 - 0.1, -0.34, 0), (x + wide / 2 + 0.1, 0, 0.13), without='+y-z'), PLASTER, (0.42, 0.41, 0.40), detail)
    corner.add(block((x - wide / 2 - 0.12, -0.16, high + 0.13), (x + wide / 2 + 0.12, 0, high + 0.27), without='+y'), PLASTER, (0.50, 0.47, 0.45), detail)
    corner.add(sheet(wide, high, WHOLE).at(x, -0.02, 0.13), printed(f'frontDoor{which}'), (0.8, 0.8, 0.8), detail)
