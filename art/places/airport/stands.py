"""Desks, drinks, seats: what stands along the walls and waits with everybody else."""
import numpy as np

from kit.brands import SIZES, ware
from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, cut_out, swept, turned

from fittings import bottles, picture, slate
from fronts import lettered
from props import plant

from .apron import airliner
from .plan import *
from .signs import hung, lit

LOW_LIGHT = glowing('ledge', SIGNAL, 1.6)
PALE = (0.58, 0.63, 0.69)
GIFTS = [
    *((f'{ware(name)}.', SIZES[name][0]) for name in ('Sorry', 'Sorry', 'Old News', 'NO COMMENT', 'SOFT LANDING', 'OUCH', 'Uncle Red')),
    ('WineBottle.', 0.09), ('RumBottle.', 0.09)]


def check_in(place):
    """Three desks, and nobody behind them."""
    wall = place.corner((CHECK_IN[0] + CHECK_IN[1]) / 2, NORTH)
    half, front = (CHECK_IN[1] - CHECK_IN[0]) / 2, DESK - NORTH
    wall.add(block((-half, -0.9, 0), (half, 0, 0.16), without='-z+y'), LEATHER, (0.03, 0.033, 0.038), 0.5)
    for x in np.linspace(-half + 0.75, half - 0.75, 3):
        wall.lamp((x - 0.1, -1.3, 3.4), 85, DAYLIGHT, 'SPOT', aim=(x - 0.1, -1.2, 0), size=0.15, spread=100)
        wall.add(block((x - 0.62, front, 0), (x + 0.30, front + 0.5, 1.08), 0.03, without='-z'), POLISHED, PALE, 0.8)
        wall.add(block((x - 0.66, front - 0.04, 1.08), (x + 0.34, front + 0.54, 1.13), 0.012), POLISHED, SLATE, 0.8)
        wall.add(block((x - 0.63, front - 0.012, 0.30), (x + 0.31, front, 0.36)), LOW_LIGHT, detail=0.05)
        wall.add(block((x + 0.34, front + 0.02, 0), (x + 0.82, front + 0.9, 0.22), 0.012, without='-z'), BRASS, np.array(STEEL) * 0.4,
                 0.5)  # scales that are never wrong
        wall.add(block((x - 0.40, front + 0.28, 1.13), (x - 0.02, front + 0.32, 1.44), 0.008), PAINT, SLATE, 0.4)
        wall.solid('desk', (x - 0.64, front, 0), (x + 0.32, front + 0.54, 1.13))
        wall.solid('scales', (x + 0.34, front + 0.02, 0), (x + 0.82, front + 0.9, 0.22))
        lit(wall, x - 0.1, 2.42, 0.72, 'airDesk')
    lit(wall.deeper(-0.05), 0, 2.91, 1.35, 'airCheckIn')
    picture(wall, -1.85, 1.55, 0.62, 'airFar', STEEL)
    slate(wall, 1.05, 1.55, 1.3, 0.8)


def lounge(place):
    """The only place here that opens on time."""
    wall, half = place.corner((BAR[0] + BAR[1]) / 2, NORTH), (BAR[1] - BAR[0]) / 2
    front, back = BAR_FRONT - NORTH, BAR_BACK - NORTH
    wall.add(block((-half, front + 0.06, 0), (half, back, BAR_TOP - 0.05), without='-z'), PLASTER, (0.05, 0.12, 0.20), 0.8)
    wall.add(block((-half - 0.06, front - 0.06, BAR_TOP - 0.05), (half + 0.06, back + 0.02, BAR_TOP), 0.016), POLISHED, SLATE, 1.2)
    for x in np.arange(-half + 0.03, half, 0.20):  # the flank of something that flies
        wall.add(block((x, front + 0.03, 0.14), (x + 0.15, front + 0.06, BAR_TOP - 0.16), 0.012, without='+y'), BRASS, np.array(STEEL) * 0.75, 0.4)
    wall.add(block((-half, front + 0.02, BAR_TOP - 0.10), (half, front + 0.05, BAR_TOP - 0.06)), LOW_LIGHT, detail=0.05)
    wall.lamp((0, front - 0.1, BAR_TOP - 0.14), 60, SIGNAL, 'AREA', aim=(0, front - 0.5, 0), size=(2 * half, 0.05), spread=170)
    wall.add(swept(((-half + 0.1, front - 0.1, 0.2), (half - 0.1, front - 0.1, 0.2)), 0.022, 8), BRASS, STEEL, 0.4)
    wall.solid('counter', (-half, front - 0.03, 0), (half, back, BAR_TOP))
    wall.add(block((-half, -0.34, 0), (half, 0, 0.95), without='-z+y'), PLASTER, (0.05, 0.12, 0.20), 0.6)
    wall.solid('backBar', (-half, -0.36, 0), (half, 0, 1.0))
    wall.add(block((-half + 0.05, -0.02, 1.0), (half - 0.05, 0, 2.62), without='+y'), glowing('backlight', (1.0, 0.55, 0.12), 0.42))
    wall.place.lamps.append(('AREA', wall.point(0, -0.3, 1.7), 110, DAWN, wall.point(0, -2, 1.3), (2 * half, 1.0), 170))
    random = np.random.default_rng(62)
    for z in (0.95, 1.48, 2.0):
        wall.add(block((-half, -0.28, z), (half, 0, z + 0.04), 0.006), BRASS, np.array(STEEL) * 0.5, 0.5)
    for a, b in ((-half + 0.15, -0.25), (0.25, half - 0.15)):
        for z in (1.48, 2.0):
            bottles(wall, random, a, b, -0.15, z + 0.04)
        for x in np.linspace(a + 0.4, b - 0.4, 3):           # whoever comes round the counter can help himself
            wall.marker('bottle.', x, -0.18, 1.0)
        cabinet(wall, a - 0.1, b + 0.1)
    for x in (-half, 0, half):
        wall.add(block((x - 0.05, -0.3, 0.95), (x + 0.05, 0, 2.65), 0.01), BRASS, np.array(STEEL) * 0.5, 0.4)
    lit(wall.deeper(-0.05), 0, 2.92, 1.95, 'airBar')
    wall.add(block((-1.95, -0.08, 3.26), (1.95, 0, 4.34), 0.02, without='+y'), PAINT, SLATE, 0.6)
    lettered(wall, 'Last Call', (0, -0.16, 3.42), 0.66, 'amber', 45, face='scripts', radius=0.026)
    for x in np.linspace(-half + 0.6, half - 0.6, 4):  # engines that never made it
        lamp(wall, x, (front + back) / 2, 2.35)


def cabinet(wall, x0, x1, low=1.45, high=2.56, doors=4):
    """Glass before the better bottles, and locks that have seen people wait."""
    frame = np.array(STEEL) * 0.6
    edges = np.linspace(x0, x1, doors + 1)
    for z in (low, high):
        wall.add(block((x0, -0.325, z), (x1, -0.295, z + 0.045), without='+y'), BRASS, frame, 0.3)
    for x in edges:
        wall.add(block((x - 0.022, -0.325, low), (x + 0.022, -0.295, high + 0.04), without='+y-z+z'), BRASS, frame, 0.3)
    for x in edges[1:-1:2]:
        for side in (-0.05, 0.05):
            wall.add(block((x + side - 0.012, -0.34, 1.9), (x + side + 0.012, -0.32, 2.06), without='+y'), BRASS, GOLD, 0.2)
    wall.add(block((x0, -0.312, low), (x1, -0.308, high), without='+y-z+z-x+x'), GLASS, (0.3, 0.26, 0.2), 0.2)
    wall.solid('cabinet', (x0, -0.33, low), (x1, 0, high + 0.05))


def lamp(wall, x, y, z):
    wall.add(turned(((0.17, 0), (0.20, 0.08), (0.19, 0.22), (0.12, 0.34), (0.05, 0.38), (0, 0.38)), 18).at(x, y, z), POLISHED, PALE, 0.4)
    wall.add(turned(((0.05, 0.02), (0.16, 0.0)), 18).inside_out().at(x, y, z + 0.04), LAMPSHADE, detail=0.1)
    for i in range(9):
        wall.add(block((-0.008, 0.03, 0.03), (0.008, 0.165, 0.045)).at(yaw=i * 40).at(x, y, z), BRASS, STEEL, 0.1)
    wall.add(swept(((x, y, z + 0.38), (x, y, CEILING)), 0.008, 4), BRASS, IRON, 0.1)
    wall.lamp((x, y, z - 0.03), 70, WARM, 'SPOT', aim=(x, y, 0), size=0.1, spread=140, glow=0.5)


def seats(place):
    """Nobody has ever slept well on them; everybody tries."""
    wall = place.corner((BENCHES[0] + BENCHES[1]) / 2, SOUTH, yaw=180)
    half = (BENCHES[1] - BENCHES[0]) / 2
    wall.add(block((-half, -0.62, 0.30), (half, -0.52, 0.37), 0.01), BRASS, np.array(STEEL) * 0.5, 0.5)
    for x in np.linspace(-half + 0.3, half - 0.3, 4):
        wall.add(swept(((x, -0.86, 0.02), (x, -0.57, 0.32), (x, -0.28, 0.02)), 0.025, 6), BRASS, np.array(STEEL) * 0.5, 0.3)
    count = 8
    for i in range(count):
        x = -half + (i + 0.5) * 2 * half / count
        if i in (2, 5):  # a little table, and what one finds on it
            wall.add(block((x - 0.27, -0.80, 0.40), (x + 0.27, -0.34, 0.44), 0.012), POLISHED, PALE, 0.5)
            continue
        wall.add(block((x - 0.27, -0.84, 0.38), (x + 0.27, -0.36, 0.46), 0.035), LEATHER, SEAT, 0.7)
        wall.add(block((x - 0.27, -0.05, 0), (x + 0.27, 0.05, 0.52), 0.035).at(pitch=12).at(0, -0.34, 0.46), LEATHER, SEAT, 0.7)
        for side in (-0.29, 0.29):
            wall.add(swept(((x + side, -0.40, 0.42), (x + side, -0.40, 0.64), (x + side, -0.76, 0.64)), 0.014, 5), BRASS, STEEL, 0.2)
    wall.solid('seats', (-half, -0.84, 0), (half, -0.1, 0.46))
    wall.solid('seats', (-half, -0.36, 0.46), (half, -0.05, 1.0))
    lit(wall.deeper(-0.05), 0, 2.91, 1.25, 'airQuiet')
    for x in (-1.6, 0, 1.6):
        wall.lamp((x, -1.0, 2.6), 34, DAYLIGHT, 'SPOT', aim=(x, -0.4, 1.0), size=0.12, spread=120)
    picture(wall, -1.6, 1.72, 0.66, 'airLost', STEEL)
    picture(wall, 1.6, 1.72, 0.66, 'airFar', STEEL)
    slate(wall, 0, 1.72, 1.3, 0.8)


def duty_free(place):
    """Between the seats and the arrivals: what one buys because there is nothing else to do."""
    wall, half, random = place.corner(0.55, SOUTH, yaw=180), 1.35, np.random.default_rng(63)
    wall.add(block((-half, -0.06, 0), (half, 0, 2.3), 0.01, without='-z+y'), PAINT, SLATE, 0.6)
    wall.add(block((-half + 0.08, -0.068, 0.5), (half - 0.08, -0.06, 2.2), without='+y'), glowing('perfume', (0.95, 0.12, 0.42), 0.55), detail=0.05)
    wall.add(block((-half, -0.48, 0), (half, 0, 0.46), 0.015, without='-z+y'), POLISHED, PALE, 0.7)
    for z in (0.94, 1.42, 1.86):
        wall.add(block((-half + 0.04, -0.34, z - 0.03), (half - 0.04, -0.06, z), 0.006), GLASS, (1.2, 1.2, 1.3), 0.3)
        wall.solid('dutyFree.board', (-half, -0.34, z - 0.03), (half, 0, z))
    for z in (0.46, 0.94, 1.42, 1.86):
        x = -half + 0.14
        while x < half - 0.16:                   # all of it can be taken
            gift, wide = GIFTS[random.integers(len(GIFTS))]
            for _ in range(random.integers(1, 4)):
                if x + wide < half - 0.08:
                    wall.marker(gift, x + wide / 2, -0.25, z + 0.001, random.uniform(-5, 5))
                x += wide + 0.03
            x += random.choice((0.03, 0.14))
    wall.solid('dutyFree', (-half, -0.48, 0), (half, 0, 0.46))
    wall.solid('dutyFree', (-half, -0.06, 0), (half, 0, 2.3))
    wall.lamp((0, -0.5, 1.5), 70, (1.0, 0.30, 0.52), 'AREA', aim=(0, -2, 0.8), size=(2 * half, 1.2), spread=170)
    wall.add(block((-half, -0.10, 2.3), (half, 0, 2.70), 0.01, without='+y'), PAINT, SLATE, 0.5)
    lettered(wall, 'DUTY FREE', (0, -0.15, 2.38), 0.25, 'pink', 24, radius=0.014)
    for x, y, high in ((-7.6, -6.55, 1.7), (11.55, -6.5, 1.8), (0.1, 6.5, 1.9), (-0.75, 6.55, 1.5), (9.4, 6.55, 1.8)):
        plant(place, x, y, high)


def exhibit(place):
    """The only plane that ever left here on time, and a ring to sit on while one waits for the next."""
    x, y = EXHIBIT
    ring, random = Mesh(), np.random.default_rng(64)
    ring.add(turned(((0.62, 0), (0.62, 0.30), (0.92, 0.34), (0.92, 0.42), (0.60, 0.42), (0.57, 0.36), (0, 0.36)), 28), POLISHED, PALE)
    ring.add(turned(((0.56, 0.34), (0, 0.42)), 20), LEATHER, (0.05, 0.045, 0.03))
    for i in range(26):                          # what the gardener calls maintenance-free
        long, out = random.uniform(0.18, 0.36), random.uniform(0.1, 0.42)
        blade = [(0, 0), (long * 0.16, long * 0.4), (0, long), (-long * 0.16, long * 0.4)]
        ring.add(cut_out(blade, 0.005).at(pitch=-random.uniform(10, 50)).at(0, out).at(yaw=i * 137).at(0, 0, 0.37), POLISHED,
                 np.array((0.05, 0.20, 0.08)) * random.uniform(0.7, 1.6))
    ring.add(swept(((0, 0, 0.36), (0, 0, 1.5), (0.04, -0.03, 1.88)), 0.03, 8), BRASS, STEEL)
    airliner(lambda shape, material, tint=(1, 1, 1): ring.add(shape.scaled(0.14, 0.14, 0.14).at(pitch=16).at(yaw=115).at(0, 0, 2.05), material, tint))
    place.part('exhibit', ring, (x, y, 0))
    place.solid('exhibit', (x - 0.72, y - 0.72, 0), (x + 0.72, y + 0.72, 0.42))
    place.solid('exhibit', (x - 0.1, y - 0.1, 0), (x + 0.1, y + 0.1, 2.0))


def signs(place):
    south = place.corner(ARRIVALS, SOUTH, yaw=180)
    lit(south.deeper(-0.06), 0, 2.92, 1.5, 'airArrivals')
    hung(place, BELT[0] + 0.9, 2.75, 1.7, 'airBulky', back='airBack')


def departures(place):
    """The board over the way in. The game writes on it who leaves."""
    x, wide, low, high = -2.6, 4.3, 3.0, 4.42
    board = place.corner(x, 0, yaw=90)
    board.add(block((-wide / 2, -0.02, low), (wide / 2, 0.16, high), 0.02), PAINT, SLATE, 0.6)
    board.add(block((-wide / 2, -0.03, high - 0.26), (wide / 2, -0.018, high - 0.02), 0.004), glowing('heading', (1.0, 0.60, 0.02), 0.9), detail=0.05)
    rows = 6
    for i in range(rows):
        z = low + 0.06 + i * (high - low - 0.36) / rows
        board.add(block((-wide / 2 + 0.06, -0.028, z), (wide / 2 - 0.06, -0.02, z + 0.155), 0.003), PAINT, (0.012, 0.014, 0.018), 0.3)
    for side in (-1.6, 1.6):
        board.add(swept(((side, 0.07, high), (side, 0.07, CEILING)), 0.025, 6), BRASS, STEEL, 0.1)
    lit(place.corner(x + 0.17, 0, yaw=-90), 0, (low + high) / 2, 2.6, 'airHome')
    board.marker('departures', 0, -0.04, (low + high) / 2, size=(wide - 0.2, 0.02, high - low - 0.04))
