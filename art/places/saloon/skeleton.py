"""The oldest patron. He had a good hand."""
import numpy as np

from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, swept, turned

from .plan import *

BONE, HOLLOW, CARD = (0.74, 0.66, 0.50), (0.02, 0.015, 0.01), (0.85, 0.80, 0.68)
HIPS, LAP = 0.5, 0.54  # above the floor


def skeleton(place):
    """Every bone is a part of its own, hung where it turns."""
    seat = place.corner(*SKELETON, yaw=-120)
    chair(seat)
    for name, mesh, at in ((
            'spine', trunk(), (0, 0, 0)), ('skull', skull(), (0, -0.01, 0.54)),
            *((f'arm.{side}', arm(way), (way * 0.16, 0, 0.41)) for way, side in ((-1, 'left'), (1, 'right'))),
            *((f'leg.{side}', leg(way), (way * 0.09, -0.02, 0)) for way, side in ((-1, 'left'), (1, 'right')))):
        seat.part(f'bone.{name}', mesh, (at[0], at[1], at[2] + HIPS))
    x, y = SKELETON
    place.solid('skeleton', (x - 0.2, y - 0.2, 0), (x + 0.2, y + 0.2, 1.3))
    place.solid('skeleton.lap', (x - 0.42, y - 0.42, 0), (x + 0.42, y + 0.42, LAP))
    seat.marker('egg', 0.02, -0.30, LAP, 180)


def trunk():
    it = Mesh().add(swept(((0, 0.02, 0), (0, 0.035, 0.15), (0, 0.02, 0.48)), 0.02, 6), PAINT, BONE)
    for i in range(5):
        wide, z = 0.10 + 0.022 * i - 0.003 * i * i, 0.18 + i * 0.055
        angles = np.linspace(0, 2 * np.pi, 13)[:-1]
        rib = np.column_stack((wide * np.cos(angles), 0.075 * np.sin(angles) - 0.01, z - 0.02 * np.sin(angles)))
        it.add(swept(rib, 0.009, 5, closed=True), PAINT, BONE)
    it.add(swept(((-0.15, 0, 0.42), (0, -0.03, 0.43), (0.15, 0, 0.42)), 0.012, 6), PAINT, BONE)
    return it.add(block((-0.11, -0.05, -0.04), (0.11, 0.06, 0.05), 0.03), PAINT, BONE)


def skull():
    it = Mesh().add(turned(((0, -0.05), (0.05, -0.045), (0.062, 0.0), (0.088, 0.05), (0.092, 0.10), (0.07, 0.155), (0, 0.18)), 14), PAINT, BONE)
    for side in (-1, 1):
        it.add(turned(((0.024, 0), (0.02, 0.006), (0, 0.008)), 10).at(pitch=90).at(side * 0.034, -0.080, 0.055), PAINT, HOLLOW)
    it.add(block((-0.035, -0.066, -0.035), (0.035, -0.05, -0.01), 0.004), PAINT, CARD)
    hat = ((0.20, 0.115), (0.205, 0.12), (0.10, 0.135), (0.095, 0.22), (0.06, 0.245), (0, 0.24))
    return it.add(turned(hat, 18), PAINT, (0.16, 0.10, 0.07))


def arm(side):
    it = Mesh().add(swept(((0, 0, 0), (side * 0.06, -0.10, -0.21), (side * -0.06, -0.34, -0.19)), 0.014, 6), PAINT, BONE)
    for i in range(4) if side < 0 else ():
        card = block((-0.029, 0, -0.042), (0.029, 0.0025, 0.042), 0.0008).at(roll=(i - 1.5) * 15)
        it.add(card.at(0.06 + (i - 1.5) * 0.024, -0.37, -0.13), POLISHED, CARD)
    return it


def leg(side):
    bones = ((0, 0, 0), (side * 0.03, -0.38, 0.02), (side * 0.04, -0.42, -0.42), (side * 0.05, -0.56, -0.43))
    return Mesh().add(swept(bones, 0.017, 6), PAINT, BONE)


def chair(seat):
    seat.add(block((-0.24, -0.22, 0.40), (0.24, 0.22, 0.45), 0.02), WOOD, OAK, 0.6)
    for x, y in ((-0.2, -0.18), (0.2, -0.18), (-0.2, 0.18), (0.2, 0.18)):
        seat.add(swept(((x * 1.15, y * 1.2, 0), (x, y, 0.42)), 0.018, 6), WOOD, OAK, 0.3)
    hoop = [(0.22 * np.cos(a), 0.20 + 0.06 * np.sin(a), 0.43 + 0.55 * np.sin(a) ** 0.7) for a in np.linspace(0, np.pi, 11)]
    seat.add(swept(hoop, 0.015, 6), WOOD, OAK, 0.4)
    for x in (-0.12, 0, 0.12):
        seat.add(swept(((x, 0.2, 0.44), (x, 0.26, 0.92)), 0.009, 5), WOOD, OAK, 0.3)
