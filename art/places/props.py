"""What stands about in a street and is not worth picking up."""
import numpy as np

from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, cut_out, rod, swept, turned

# Behind the houses nothing is lit by the street's lamps
IRONWORK, FAR_BULB = glowing('fair.far', (0.42, 0.05, 0.13), 0.35), glowing('fair.bulb', (1.0, 0.62, 0.38), 3.2)
FAR_RED, FAR_CREAM = glowing('fair.red', (0.50, 0.04, 0.09), 0.24), glowing('fair.cream', (0.62, 0.42, 0.42), 0.24)


def barrel(place, x, y, tint=WALNUT):
    profile = ((0, 0), (0.25, 0), (0.29, 0.2), (0.305, 0.45), (0.29, 0.7), (0.25, 0.9), (0.235, 0.9), (0.23, 0.87), (0, 0.87))
    place.add(turned(profile, 16).at(x, y), WOOD, tint, 0.7)
    for z, r in ((0.1, 0.277), (0.28, 0.303), (0.6, 0.306), (0.78, 0.279)):
        place.add(turned(((r, z), (r + 0.002, z + 0.05)), 16).at(x, y), BRASS, IRON, 0.3)
    place.solid('barrel', (x - 0.28, y - 0.28, 0), (x + 0.28, y + 0.28, 0.9))


def planter(place, x, y, seed=0):
    """A box tree in a tub: bars that want to look smart have one each side of the door."""
    place.add(turned(((0.15, 0), (0.2, 0.38), (0.22, 0.4), (0.2, 0.41), (0.18, 0.38), (0, 0.37)), 14).at(x, y), PLASTER, (0.35, 0.18, 0.11), 0.6)
    place.add(rod(0.02, 0.5, 6).at(x, y, 0.35), WOOD, WALNUT, 0.3)
    random = np.random.default_rng(seed)
    rings = np.linspace(-np.pi / 2, np.pi / 2, 9)
    bush = turned([(0.27 * np.cos(a), 1.08 + 0.29 * np.sin(a)) for a in rings], 14)
    for patch in bush:
        rough = random.uniform(0.9, 1.1, len(patch.points))
        rough[14::15] = rough[::15]  # the seam stays shut
        patch.points[:, :2] *= rough[:, None]
    place.add(bush.at(x, y), LEATHER, (0.035, 0.11, 0.03), 0.6)
    place.solid('planter', (x - 0.22, y - 0.22, 0), (x + 0.22, y + 0.22, 1.3))


def plant(place, x, y, high=1.4, tint=(0.05, 0.22, 0.08)):
    """A rubber plant that has heard everything: in a tub, against walls and glass."""
    place.add(turned(((0.15, 0), (0.20, 0.30), (0.22, 0.31), (0.22, 0.36), (0.18, 0.36), (0.17, 0.30), (0, 0.30)), 14).at(x, y), POLISHED,
              (0.42, 0.18, 0.10), 0.5)
    random = np.random.default_rng(int(abs(x * 31 + y * 7)))
    for stem in range(3):
        lean = np.array((random.uniform(-0.13, 0.13), random.uniform(-0.13, 0.13)))
        top = high * random.uniform(0.75, 1.0)
        at = lambda t: np.array((x + lean[0] * t, y + lean[1] * t, 0.3 + (top - 0.3) * t))
        place.add(swept([at(t) for t in np.linspace(0, 1, 4)], 0.012, 4), WOOD, (0.25, 0.17, 0.10), 0.1)
        for i, t in enumerate(np.linspace(0.25, 1, 9)):
            long, yaw, shade = random.uniform(0.22, 0.34), i * 137 + stem * 50, random.uniform(0.7, 1.6)
            blade = [(0, 0), (long * 0.20, long * 0.35), (long * 0.17, long * 0.75), (0, long), (-long * 0.17, long * 0.75), (-long * 0.20, long * 0.35)]
            place.add(cut_out(blade, 0.006).at(pitch=-random.uniform(35, 75)).at(yaw=yaw).at(*at(t)), POLISHED, np.array(tint) * shade, 0.12)
    place.solid('plant', (x - 0.2, y - 0.2, 0), (x + 0.2, y + 0.2, 0.9))


def dustbin(place, x, y, lid=8.0):
    place.add(turned(((0, 0), (0.22, 0), (0.255, 0.68), (0.265, 0.7)), 16).at(x, y), BRASS, (0.30, 0.31, 0.32), 0.6)
    place.add(turned(((0.275, 0), (0.275, 0.03), (0.2, 0.075), (0, 0.09)), 16).at(roll=lid).at(x, y, 0.70), BRASS, (0.34, 0.35, 0.36), 0.6)
    place.add(swept(((-0.06, 0, 0.085), (-0.05, 0, 0.13), (0.05, 0, 0.13), (0.06, 0, 0.085)), 0.01, 6).at(roll=lid).at(x, y, 0.70), BRASS, STEEL, 0.2)
    place.solid('dustbin', (x - 0.25, y - 0.25, 0), (x + 0.25, y + 0.25, 0.8))


def hydrant(place, x, y):
    red = (0.50, 0.05, 0.03)
    body = ((0, 0), (0.13, 0), (0.13, 0.05), (0.085, 0.06), (0.085, 0.5), (0.11, 0.51), (0.11, 0.55), (0.09, 0.6), (0.04, 0.66), (0.03, 0.7), (0, 0.7))
    place.add(turned(body, 14).at(x, y), PAINT, red, 0.6)
    for yaw in (0, 90, 180):
        place.add(turned(((0.05, 0.06), (0.05, 0.13), (0.06, 0.13), (0.06, 0.16), (0, 0.165)), 10).at(yaw=yaw, pitch=-90).at(x, y, 0.4), PAINT, red, 0.4)
    place.solid('hydrant', (x - 0.13, y - 0.13, 0), (x + 0.13, y + 0.13, 0.7))


def bench(place, x, y, yaw):
    spot = place.corner(x, y, yaw=yaw)
    for dy, z, lean in ((-0.16, 0.45, 0), (-0.04, 0.45, 0), (0.08, 0.45, 0), (0.17, 0.60, 78), (0.20, 0.74, 78), (0.23, 0.88, 78)):
        spot.add(block((-0.75, -0.05, 0), (0.75, 0.05, 0.03), 0.008).at(pitch=lean).at(0, dy, z), WOOD, OAK, 0.6)
    for side in (-0.65, 0.65):
        spot.add(swept(((side, -0.2, 0), (side, -0.2, 0.43), (side, 0.12, 0.43), (side, 0.24, 0.92)), 0.02, 6), PAINT, IRON, 0.4)
        spot.add(swept(((side, 0.2, 0), (side, 0.1, 0.43)), 0.02, 6), PAINT, IRON, 0.4)
    spot.solid('bench', (-0.75, -0.22, 0), (0.75, 0.25, 0.9))


def big_wheel(place, x, y, z, radius):
    """Turns behind everything, and is only looked at. Its cabins are drums on their sides: so they hang right all the way round."""
    wheel = Mesh()
    at = lambda r, turn: (r * np.cos(turn), 0, r * np.sin(turn))
    round_it = np.linspace(0, 2 * np.pi, 33)[:-1]
    for r in (radius, radius * 0.86):
        wheel.add(swept([at(r, a) for a in round_it], 0.06, 5, closed=True), IRONWORK)
    for i, a in enumerate(round_it[::2]):
        wheel.add(swept([(0, 0, 0), at(radius, a)], 0.035, 4), IRONWORK)
        for r in (0.25, 0.45, 0.65, 0.86):
            wheel.add(turned(((0, -0.11), (0.11, 0), (0, 0.11)), 6).at(*at(radius * r, a)).at(0, -0.1), FAR_BULB)
        cabin = turned(((0, -0.42), (0.40, -0.42), (0.46, -0.3), (0.46, 0.3), (0.40, 0.42), (0, 0.42)), 10).at(pitch=90)
        wheel.add(cabin.at(*at(radius * 1.03, a)), FAR_RED if i % 2 else FAR_CREAM)
    for a in np.linspace(0, 2 * np.pi, 49)[:-1]:
        wheel.add(turned(((0, -0.14), (0.14, 0), (0, 0.14)), 6).at(*at(radius, a)).at(0, -0.5), FAR_BULB)
    place.part('bigWheel', wheel, (x, y, z))
    for side in (-1, 1):
        place.add(swept([(x, y + 0.5, z), (x + side * radius * 0.55, y + 0.5, -0.2)], 0.14, 6), IRONWORK, detail=0.02)
