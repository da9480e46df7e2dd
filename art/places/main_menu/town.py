"""Where one gets into other trouble."""
import numpy as np

from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, board, box, cut_out, draped, swept, turned

from bus import DOOR, bus
from fittings import glazed_leaf, picture
from props import big_wheel
from fronts import awning, doorway, house, lettered, shut, vestibule, way_in

COLD = (0.80, 0.95, 1.0)


def corner_store(front):
    """Shop windows full of offers under an awning that has seen better days."""
    half, top, door = 3.2, 2.35, 0.9
    house(front, 7.0, 4.6, PLASTER, (0.60, 0.58, 0.50), opening=(-half, half, top), seed=4)
    vestibule(front, 'WallMart', half, top, 1.6, (0.62, 0.66, 0.60), floor=PAVING)
    for x in (-1.9, 0.0, 1.9):
        front.add(block((x - 0.6, 0.72, top - 0.05), (x + 0.6, 0.80, top), 0.01), BULB, detail=0.1)
        front.lamp((x, 0.76, top - 0.12), 62, COLD, 'AREA', aim=(x, 0.76, 0), size=(1.2, 0.1), spread=170)
    for x0, x1 in ((-half, -door - 0.05), (door + 0.05, half)):
        front.add(block((x0, 0.0, 0), (x1, 0.2, 0.5), 0.01, without='-z+y'), PAINT, (0.10, 0.22, 0.14), 0.7)
        front.add(block((x0, 0.08, 0.5), (x1, 0.085, top), without='+y-z+z-x+x'), GLASS, detail=0.2)
        for x in (x0 + 0.03, (x0 + x1) / 2, x1 - 0.03):
            front.add(block((x - 0.03, 0.02, 0.5), (x + 0.03, 0.14, top), 0.006), BRASS, np.array(STEEL) * 0.5, 0.4)
        for i, x in enumerate(np.arange(x0 + 0.25, x1 - 0.1, 0.33)):  # tins and boxes, piled for whoever runs into them
            tint = ((0.62, 0.10, 0.06), (0.75, 0.60, 0.12), (0.12, 0.30, 0.52), (0.70, 0.68, 0.62))[i % 4]
            for k in range(1 + i * 5 % 3):
                front.add(box(0.22, 0.16, 0.2, 0.008).at(x, 0.42, 0.5 + k * 0.205, yaw=(i * 13 + k * 7) % 11 - 5), PAINT, tint, 0.3)
        front.add(block((x0, 0.2, 0.4), (x1, 0.62, 0.5), 0.006), PLASTER, (0.7, 0.7, 0.66), 0.4)
    doorway(front, door, top - 0.1, np.array(STEEL) * 0.5, metal=True)
    shut(front, 'WallMart', -door, door, 2.2, seed=8, lean=3)
    awning(front, 6.6, 2.95, 0.85, ((0.07, 0.24, 0.12), (0.72, 0.66, 0.55)))
    picture(front, 0, 3.75, 3.0, 'signStore')
    front.add(turned(((0.5, 4.6), (0.5, 4.68), (0.44, 4.70), (0.44, 4.78), (0, 4.78)), 20).at(0, 0.18), PAINT, (0.62, 0.06, 0.04), 0.4)
    for a in np.linspace(0, 2 * np.pi, 17)[:-1]:
        front.add(turned(((0, -0.03), (0.03, 0), (0, 0.03)), 5).at(0.5 * np.cos(a), 0.18 + 0.5 * np.sin(a), 4.64), BULB, detail=0.02)
    front.marker('dancer', 0, 0.18, 4.78, 180 - 38)
    front.lamp((0, -1.0, 4.7), 90, WARM, 'SPOT', aim=(0, 0, 3.7), size=0.1, spread=100)
    way_in(front, 'WallMart', door)


def police_station(front):
    """Open day and night, for those who are brought and those who complain."""
    half, top = 0.85, 2.4
    house(front, 6.0, 6.2, BRICK, (0.62, 0.66, 0.78), opening=(-half, half, top), floors=(3.7,), lit=0.5, seed=9)
    vestibule(front, 'PoliceStation', half, top, 1.8, (0.30, 0.36, 0.28), 130, (0.85, 0.95, 0.70))
    for x in (-1.25, 0.88):
        front.add(block((x, -0.18, 0), (x + 0.37, 0.05, 2.6), 0.02, without='-z'), PLASTER, (0.55, 0.55, 0.58), 0.6)
        front.solid('pillar', (x, -0.18, 0), (x + 0.37, 0, 2.6))
    front.add(block((-1.4, -0.26, 2.6), (1.4, 0.05, 2.85), 0.02), PLASTER, (0.55, 0.55, 0.58), 0.6)
    for side, name in ((1, 'left'), (-1, 'right')):
        front.part(f'door.police.{name}', glazed_leaf(1, half - 0.02, top - 0.05), (-side * half, 0.25, 0), yaw=side * 14)
    shut(front, 'PoliceStation', -half, half, 2.35, seed=5, lean=-4)
    picture(front.deeper(-0.2), 0, 3.2, 2.1, 'signPolice')
    for x in (-1.75, 1.75):
        front.add(swept(((x, 0, 2.2), (x, -0.25, 2.25)), 0.014, 6), PAINT, IRON, 0.2)
        front.add(turned(((0, -0.13), (0.09, -0.09), (0.12, 0.0), (0.09, 0.09), (0, 0.13)), 12).at(x, -0.3, 2.2), NEON['blue'], detail=0.1)
        front.lamp((x, -0.48, 2.2), 38, BLUE, size=0.1, glow=0.5)
    way_in(front, 'PoliceStation', half)


def airport_bus(front):
    """Waits with its door open, for whoever has to leave town tonight."""
    door = DOOR
    bus(front)
    gate = Mesh()
    gate.add(swept([(door[0] + t * (door[1] - door[0]), -0.03, 1.25 - 0.5 * t * (1 - t)) for t in np.linspace(0, 1, 9)], 0.014, 5), BRASS, STEEL)
    picture(gate, (door[0] + door[1]) / 2, 1.0, 0.7, 'closed', None, depth=0.05, lean=3)
    front.part('boards.Airport', gate, (0, 0, 0))
    way_in(front.deeper(0).place.corner(*front.point((door[0] + door[1]) / 2, -0.3), yaw=front.yaw), 'Airport', 0.5)


def carnival(front):
    """A gate of bulbs, candy-striped posts, and the wheel that turns behind the houses."""
    half, spring, rise = 1.5, 2.45, 0.75
    for x in (-half, half):
        for i in range(10):
            tint = (0.66, 0.05, 0.04) if i % 2 else (0.78, 0.74, 0.64)
            front.add(turned(((0.13, 0), (0.13, spring / 10)), 12).at(x, 0.1, i * spring / 10), PAINT, tint, 0.4)
        front.add(turned(((0, 0), (0.2, 0.02), (0.2, 0.08), (0.1, 0.12), (0.13, 0.22), (0, 0.36)), 12).at(x, 0.1, spring), BRASS, GOLD, 0.4)
    arch = lambda r, n=17: [((half + r) * np.sin(a), (rise + r) * np.cos(a)) for a in np.linspace(-np.pi / 2, np.pi / 2, n)]
    front.add(cut_out(arch(0.26) + arch(-0.22)[::-1], 0.08).at(0, 0.06, spring + 0.1), PAINT, (0.30, 0.03, 0.10), 0.7)
    for r in (0.2, -0.16):
        for x, z in arch(r, 22)[1:-1]:
            front.add(turned(((0, 0), (0.03, 0.01), (0.02, 0.04), (0, 0.05)), 6).at(pitch=90).at(x, 0.05, spring + 0.1 + z), BULB, detail=0.05)
    behind = [*arch(-0.2), (half - 0.2, -0.06), (0.2 - half, -0.06)]
    front.add(cut_out(behind[::-1], 0.03).at(0, 0.08, spring + 0.1), WOOD, (0.030, 0.034, 0.085), 0.5)  # or one reads the shop behind it
    lettered(front, 'CARNIVAL', (0, 0.0, spring + 0.14), 0.33, 'amber', 60, radius=0.018)
    front.add(block((-half - 0.1, 0.05, -0.1), (half + 0.1, 2.7, 0.016), 0.006, without='-z+y', grain='x'), PLANKS, detail=0.5)
    for i in range(10):  # a tunnel of canvas leads to it
        tint = (0.62, 0.06, 0.05) if i % 2 else (0.74, 0.68, 0.56)
        (near, a), (far, b) = ((0.06 * np.sin(k * 2.2), 0.1 + k * 0.26) for k in (i, i + 1))
        for side in (-1, 1):
            wall = half + 0.06
            cloth = draped([(side * (wall + near), a), (side * (wall + far), b)], 0, 3.2)
            front.add(cloth + cloth.inside_out(), LEATHER, tint, 0.5)
            roof = [(0, a, 3.06), (side * (wall + near), a, 3.2), (side * (wall + far), b, 3.2), (0, b, 3.06)]
            front.add(board(roof), LEATHER, tint, 0.5)
    front.add(block((-half - 0.15, 2.7, 0), (half + 0.15, 2.8, 3.2), without='+y-z'), PAINT, (0.03, 0.02, 0.05), 0.3)
    front.marker('glimpse.Carnival', 0, 2.67, 1.6, size=(2 * half + 0.24, 0.02, 3.2))
    for x, colour in ((-1.0, RED), (0.0, AMBER), (1.0, BLUE)):
        front.lamp((x, 1.6, 2.5), 55, colour, size=0.15, glow=0.3)
    gate = Mesh()
    for z in (0.45, 0.95):
        gate.add(block((-half, -0.02, z - 0.06), (half, 0.02, z + 0.06), 0.006), WOOD, (0.66, 0.05, 0.04))
    for x in np.linspace(-half + 0.15, half - 0.15, 9):
        gate.add(block((x - 0.05, -0.035, 0.1), (x + 0.05, -0.02, 1.25), 0.005), WOOD, (0.74, 0.70, 0.6))
    picture(gate, 0, 0.9, 0.75, 'closed', None, depth=0.05, lean=-4)
    front.part('boards.Carnival', gate, (0, 0.1, 0))
    way_in(front, 'Carnival', half)
    big_wheel(front, 0.9, 6.2, 5.6, 3.3)
