"""What one sees through the glass: the morning, and the plane that everybody wants to be on."""
import numpy as np

from kit.materials import *
from kit.model import Mesh
from kit.prints import WHOLE, printed
from kit.shapes import block, cut_out, draped, rod, sheet, swept, turned

from .paint import DAWN_SKY
from .plan import *

LOW = -0.9                                       # the apron lies lower than the hall
HULL, KEEL, TAIL = (0.74, 0.77, 0.80), (0.05, 0.16, 0.36), (0.80, 0.42, 0.02)


def apron(place):
    place.add(block((EAST + 0.1, -26, LOW - 0.1), (62, 30, LOW), without='-z+x-x+y-y', grain='y'), ASPHALT, (0.95, 0.95, 1.05), 0.12)
    for y in (-17.0, 6.5):
        place.add(block((EAST + 3, y - 0.1, LOW), (40, y + 0.1, LOW + 0.01), without='-z'), PAINT, STRIPE, 0.05)
    place.add(block((40.0, -26, LOW), (40.5, 30, LOW + 0.01), without='-z'), PAINT, (0.7, 0.7, 0.7), 0.05)
    parked = place.corner(27.5, 8.5, yaw=-104)   # its nose looks in
    airliner(lambda shape, material, tint=(1, 1, 1): parked.add(shape.at(0, 0, 1.95 + LOW), material, tint, 0.14))
    tug(place, 17.5, -5.2)
    tower(place, 44, -15)
    leaving = Mesh()
    airliner(lambda shape, material, tint=(1, 1, 1): leaving.add(shape.scaled(0.7, 0.7, 0.7), material, tint))
    place.part('plane', leaving, (50, 24, LOW + 1.6), yaw=180)
    sky(place)


def airliner(add):
    """Nose along +y, its belly 1 m below the middle: short, thick, and sure of itself."""
    hull = ((0.0, 8.6), (0.55, 8.3), (1.05, 7.6), (1.42, 6.5), (1.55, 5.2), (1.55, -4.2), (1.3, -6.2), (0.75, -8.0), (0.3, -9.0), (0, -9.1))
    add(turned([(r, z) for r, z in hull[::-1]], 22).at(pitch=-90), POLISHED, HULL)
    add(turned(((1.565, -4.2), (1.565, 5.2)), 22).at(pitch=-90).scaled(1, 1, 0.55).at(0, 0, -0.71), POLISHED, KEEL)
    for side in (-1, 1):
        wing = [(side * 1.2, 2.4), (side * 9.4, -2.6), (side * 9.4, -3.6), (side * 1.2, -1.2)]
        add(cut_out(wing[::side], 0.22).at(pitch=-90).at(0, 0, -0.55), POLISHED, HULL)
        add(cut_out([(0, 0), (0.9, 0), (0.25, 1.5), (-0.2, 1.5)], 0.12).at(yaw=-90).at(side * 9.35, -3.1, -0.5), POLISHED, TAIL)
        engine = ((0, -1.3), (0.42, -1.25), (0.66, -0.2), (0.70, 0.9), (0.62, 1.15), (0.55, 1.0), (0.5, 0.4), (0, 0.4))
        add(turned(engine, 16).at(pitch=-90).at(side * 3.9, 1.4, -1.15), POLISHED, TAIL)
        fin = [(side * 0.3, -6.6), (side * 3.2, -8.2), (side * 3.2, -8.8), (side * 0.3, -8.4)]
        add(cut_out(fin[::side], 0.12).at(pitch=-90).at(0, 0, 0.35), POLISHED, HULL)
        for y in np.arange(-4.4, 5.3, 0.62):
            add(block((side * 1.50, y, 0.28), (side * 1.565, y + 0.3, 0.68), 0.03), POLISHED, (0.03, 0.045, 0.07))
        add(block((side * 0.18, 7.35, 0.52), (side * 0.85, 7.60, 0.92), 0.03), POLISHED, (0.03, 0.045, 0.07))
        add(sheet(5.4, 0.81, WHOLE).at(yaw=side * 90).at(side * -1.585, 0.6, 0.80), printed('airTail'))
        for y in (0.2, 6.0) if side > 0 else (0.2,):
            add(turned(((0.34, -0.14), (0.34, 0.14), (0, 0.15)), 12).at(yaw=90, pitch=90).at(side * 1.1 if y < 1 else 0, y, -1.62), PAINT, (0.02, 0.02, 0.025))
            add(swept(((side * 1.0 if y < 1 else 0, y, -1.6), (side * 1.0 if y < 1 else 0, y, -0.9)), 0.08, 6), BRASS, STEEL)
    add(cut_out([(-8.9, 0.4), (-5.6, 0.9), (-7.6, 4.2), (-8.9, 4.2)], 0.16).at(yaw=-90).at(0.08, 0, 0), POLISHED, TAIL)


def tug(place, x, y):
    """Somebody's suitcase is always the last one."""
    for i, tint in enumerate((STRIPE, (0.12, 0.30, 0.45), (0.45, 0.10, 0.07), (0.10, 0.32, 0.20))):
        a = x + i * 2.1
        place.add(block((a - 0.8, y - 0.55, LOW + 0.25), (a + 0.8, y + 0.55, LOW + (1.0 if i == 0 else 0.45))), PAINT,
                  STRIPE if i == 0 else (0.3, 0.32, 0.36), 0.12)
        for k in range(0 if i == 0 else 4):
            place.add(block((a - 0.7 + 0.34 * k, y - 0.4, LOW + 0.45), (a - 0.42 + 0.34 * k, y + 0.35, LOW + 0.9 + 0.17 * (k * i % 3))), PAINT,
                      np.array(tint) * (0.7 + 0.2 * k), 0.1)
        for wheel in (-0.5, 0.5):
            place.add(turned(((0.22, -0.6), (0.22, 0.6), (0, 0.6)), 10).at(pitch=90).at(a + wheel, y, LOW + 0.22), PAINT, (0.02, 0.02, 0.022), 0.05)


def tower(place, x, y):
    place.add(turned(((1.3, LOW), (0.9, 6.5), (1.0, 6.6), (2.1, 8.0), (2.0, 9.6), (2.3, 9.7), (0, 10.3)), 12).at(x, y, 0), PLASTER, WALL, 0.05)
    place.add(turned(((2.12, 8.1), (2.04, 9.5)), 12).at(x, y, 0), POLISHED, (0.03, 0.05, 0.08), 0.05)
    place.add(turned(((0, -0.2), (0.2, 0), (0, 0.2)), 6).at(x + 1.2, y, 10.4), NEON['red'], detail=0.01)
    radar = Mesh().add(rod(0.12, 0.7, 8), PAINT, IRON)
    for i in np.linspace(-1.5, 1.5, 9):              # bars, bent like a sail
        radar.add(block((i - 0.05, 0.16 * i * i - 0.05, 0.7), (i + 0.05, 0.16 * i * i + 0.05, 1.7)), PAINT, STRIPE)
    for z in (0.7, 1.2, 1.7):
        radar.add(swept([(i, 0.16 * i * i, z) for i in np.linspace(-1.6, 1.6, 9)], 0.07, 5), PAINT, STRIPE)
    place.part('radar', radar, (x, y, 10.2))


def sky(place):
    """The morning in the east; behind the town the same sky again, without its sun."""
    radius, steps, low = 66.0, 28, -3.0
    for start, end, high, across in ((78, -78, 36.0, np.linspace(0, 1, steps + 1)), (282, 78, 90.0, 0.3 * (1 - np.abs(np.linspace(-1, 1, steps + 1))))):
        angles = np.radians(np.linspace(start, end, steps + 1))
        ring = np.column_stack((np.cos(angles), np.sin(angles))) * radius
        horizon = draped(ring, low, high)
        horizon[0].uv = np.column_stack((np.tile(across, 2), np.repeat((1.0, 0.0), steps + 1)))
        place.backdrop.add(horizon + horizon.inside_out(), DAWN_SKY, (0.42, 0.40, 0.38))
