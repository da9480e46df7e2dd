"""Streets at night, as they are seen from doors and windows."""
import numpy as np

from kit.materials import *
from kit.shapes import block, draped, swept, turned

from fronts import house
from shops import ground_floor


def across(corner, half=15.0, near=3.4, tint=(1, 1, 1), seed=0, lit=0.55, lamps=(-7.5, 5.5)):
    """The town before a place whose street isn't walked on: `near` metres ahead lies the kerb, then the road and a row of houses. At both ends
    the street meets another one: nobody looks past its houses into nothing."""
    far, front = near + 6.0, near + 8.0
    at = lambda x, y, turn=0: corner.place.corner(*corner.point(x, y)[:2], yaw=corner.yaw + turn)
    carriageway(corner, half, near, far, front, tint)
    random = np.random.default_rng(seed)
    edges = np.linspace(-half, half, max(2, round(half / 3.1)) + 1)
    edges[1:-1] += random.uniform(-0.8, 0.8, len(edges) - 2)
    for i, (a, b) in enumerate(zip(edges, edges[1:])):
        wall, shade = ((BRICK, (0.72, 0.62, 0.60)), (PLASTER, (0.40, 0.40, 0.41)))[random.random() < 0.4]
        house(at((a + b) / 2, front), b - a, random.uniform(6.4, 9.4), wall, np.array(shade) * random.uniform(0.8, 1.15) * tint, floors=(3.9,),
              lit=lit, seed=seed + i, detail=0.16)
        ground_floor(at((a + b) / 2, front), b - a, seed + i, 0.16)
    for side in (-1, 1):
        house(at(side * half, front / 2, side * 90), front, 7.6, BRICK, np.array((0.6, 0.56, 0.58)) * tint, floors=(1.0, 3.7), lit=lit,
              seed=seed + 60 + side, detail=0.12)
    for x in lamps:
        street_lamp(corner.place, *corner.point(x, far + 0.35)[:2], yaw=corner.yaw)
    for start, end, power, wide in (((0, near + 2), (0, front), 420, half * 1.6),
                                    *(((side * half / 2, front / 2), (side * half, front / 2), 130, 6.0) for side in (-1, 1))):
        corner.place.lamps.append(('AREA', corner.point(*start, 5.0), power, (0.62, 0.58, 0.95), corner.point(*end, 4.5), (wide, 2.0),
                                   170))  # a town is never dark


def carriageway(corner, half, near, far, front, tint):
    """Pavement up to a kerb, asphalt with a broken line, pavement on the other side and at both ends."""
    for (x0, y0, z0), (x1, y1, z1), material, detail in (
            ((-half, 0, -0.12), (half, near - 0.1, 0), PAVING, 0.35), ((-half, near - 0.1, -0.14), (half, near, 0.012), PLASTER, 0.3),
            ((-half, near, -0.3), (half, far, -0.12), ASPHALT, 0.25), ((-half, far, -0.12), (half, front, 0), PAVING, 0.15),
            *(((side * half, near, -0.12), (side * (half - 1.8), far, 0), PAVING, 0.12) for side in (-1, 1))):
        corner.add(block((x0, y0, z0), (x1, y1, z1), without='-z', grain='x'), material, tint, detail)
    for x in np.arange(-half + 2.5, half - 3.5, 3.0):
        corner.add(block((x, (near + far) / 2 - 0.06, -0.12), (x + 1.5, (near + far) / 2 + 0.06, -0.116), without='-z-x+x-y+y'), PAINT, (0.5, 0.48, 0.42), 0.15)


def street_lamp(place, x, y, reach=-0.7, yaw=90.0):
    """Its arm reaches ahead, as `yaw` looks; below 0 back."""
    ahead = lambda out: (x + out * np.sin(np.radians(yaw)), y + out * np.cos(np.radians(yaw)))
    place.add(turned(((0.11, 0), (0.1, 0.3), (0.05, 0.4), (0.04, 3.9)), 10).at(x, y, 0), PAINT, IRON, 0.3)
    place.add(swept(((x, y, 3.85), (x, y, 4.1), (*ahead(reach * 0.36), 4.3), (*ahead(reach), 4.3)), 0.03, 6), PAINT, IRON, 0.3)
    place.add(turned(((0.12, 0), (0.13, 0.03), (0.05, 0.12)), 10).at(*ahead(reach), 4.18), BULB, detail=0.1)
    place.lamp((*ahead(reach), 4.1), 1300, (1.0, 0.66, 0.36), 'SPOT', aim=(*ahead(reach), 0), size=0.12, spread=150, glow=0.7)
    place.solid('lampPost', (x - 0.1, y - 0.1, 0), (x + 0.1, y + 0.1, 4))


def sky(place, centre, radius):
    """A painted horizon all round, beyond the roofs."""
    sides, low, high = 24, -1.0, radius * 0.85
    angles = np.linspace(0, 2 * np.pi, sides + 1)
    ring = np.column_stack((np.cos(angles), np.sin(angles)))
    horizon = draped(ring * radius + centre, low, high)
    horizon[0].uv = np.column_stack((np.tile(np.linspace(0, 2, sides + 1), 2), np.repeat((1.0, 0.02), sides + 1)))
    top = turned(((radius, 0), (0, radius * 0.15)), sides).inside_out().at(*centre, high)
    top[0].uv = np.tile((0.3, 0.01), (len(top[0].points), 1))
    place.backdrop.add(horizon + top, SKY, (0.3, 0.3, 0.3))
