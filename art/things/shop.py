"""What hangs on a shop's walls."""
import math

import numpy as np

from kit import glb, prints
from kit.brands import BRANDS, SIZES, labelled, tint, ware
from kit.craft import *
from kit.materials import *
from kit.model import Node
from kit.shapes import sheet, turned
from kit.thing import ASSETS, UP, Thing

NICKEL = (STEELY, (0.40, 0.42, 0.46))
FACING = 16  # who looks at a thing alone stands a little aside: a word that goes round it would end behind its edge


def store_phone():
    """On a wall, looking along +y. What hangs at `marker.handset` hangs by its cord from `marker.cord`."""
    it = Thing('StorePhone')
    red, cream, dark = (POLISHED, (0.70, 0.020, 0.030)), (POLISHED, (0.78, 0.72, 0.58)), (RUBBER, (0.03, 0.03, 0.035))
    front = lambda shape: shape.moved(((0, 1, 0), (1, 0, 0), (0, 0, 1)), (0, 0, 0))
    box = lambda x0, z0, x1, z1: [(x0, z0), (x1, z0), (x1, z1), (x0, z1)]
    it.add(front(slab(box(-0.175, 0, 0.175, 0.56), 0.022, 0.006, 0.035)).at(0, 0.011, 0), *cream)
    it.add(front(slab(box(-0.155, 0.02, 0.155, 0.44), 0.095, 0.020, 0.040, 4)).at(0, 0.065, 0), *red)
    it.add(letters('SAY IT', 0.062).at(0, 0.0226, 0.467, yaw=180), *red)
    it.add(front(slab(box(-0.030, 0.055, 0.135, 0.285), 0.006, 0.002, 0.014)).at(0, 0.113, 0), *dark)
    for row in range(4):
        for column in range(3):
            at = (0.052 - (column - 1) * 0.049, 0.117, 0.256 - row * 0.055)
            it.add(front(slab(box(-0.018, -0.019, 0.018, 0.019), 0.014, 0.005, 0.007)).at(*at), *cream)
            it.add(letters('123456789*0#'[row * 3 + column], 0.021).at(at[0], at[1] + 0.0074, at[2] - 0.0105, yaw=180), *dark)
    it.add(front(slab(box(-0.030, 0.315, 0.135, 0.410), 0.006, 0.002, 0.008)).at(0, 0.113, 0), *cream)
    for i, line in enumerate(('PICK UP', 'SPEAK UP', 'GIVE UP')):
        it.add(letters(line, 0.021).at(0.0525, 0.1165, 0.381 - i * 0.028, yaw=180), *dark)
    for z in (0.100, 0.345):  # two forks for the handset
        for side in (-0.030, 0.030):
            it.add(bar([(-0.090 + side, 0.105, z), (-0.090 + side, 0.150, z), (-0.090 + side * 1.15, 0.170, z + 0.012)], 0.0085, 10), *NICKEL)
    it.add(lathe([(0, -0.012), (0.011, -0.012), (0.013, 0), (0, 0)], 0.002, 14).at(-0.090, 0.065, 0.020), *dark)
    it.marker('handset', (-0.090, 0.152, 0.2225))
    it.marker('cord', (-0.090, 0.065, 0.008), towards=(0, 0, -1))
    it.solid((-0.175, 0, 0), (0.175, 0.112, 0.56))
    it.portrait(158)
    it.save(wear=0.4)


def store_phone_handset():
    """It stands; ear above, mouth below, both towards −y. The cord comes out of its foot."""
    it = Thing('StorePhoneHandset')
    red, dark = (POLISHED, (0.70, 0.020, 0.030)), (RUBBER, (0.03, 0.03, 0.035))
    it.add(bar([(0, 0.004, -0.155), (0, 0.030, -0.115), (0, 0.036, 0), (0, 0.030, 0.115), (0, 0.004, 0.155)],
               [(0.032, 0.024), (0.027, 0.020), (0.022, 0.017), (0.027, 0.020), (0.032, 0.024)], 16, 2.6, 5), *red)
    for z in (-0.135, 0.135):
        cup = lathe([(0, 0), (0.038, 0), (0.045, 0.006), (0.042, 0.030), (0.030, 0.042), (0, 0.042)], 0.004, 22)
        it.add(laid(cup, (0, -0.024, z)), *red)
        it.add(laid(lathe([(0, 0), (0.036, 0), (0.036, 0.004), (0, 0.004)], 0.001, 22), (0, -0.0265, z)), *dark)
        for a in range(7):
            x, y = (0, 0) if a == 6 else (0.018 * math.cos(a * math.tau / 6), 0.018 * math.sin(a * math.tau / 6))
            it.add(laid(ball(0.0032, 6), (x, -0.0265, z + y)), *NICKEL)
    it.add(lathe([(0, -0.176), (0.008, -0.176), (0.010, -0.160), (0, -0.156)], 0.002, 12), *dark)
    it.marker('cord', (0, 0, -0.176), towards=(0, 0, -1))
    it.capsule((0, 0.030, -0.120), (0, 0.030, 0.120), 0.024)
    it.ball((0, -0.004, 0.135), 0.040)
    it.ball((0, -0.004, -0.135), 0.040)
    it.grip((0, 0.036, 0))
    it.portrait(60, 10)
    it.save(wear=0.5)


def groceries():
    """All that stands on the store's shelves, in one file: they share the sheet with their labels."""
    wares = {name: (carton, squeezer, tin)[brand[0]](name, *SIZES[name]) for name, brand in BRANDS.items()}
    prints.gather([piece for it in wares.values() for piece in it.whole.pieces], 'prints.groceries.jpg')
    glb.save(ASSETS / 'Groceries.glb', [Node(it.name, children=it.nodes) for it in wares.values()])
    print(f'  Groceries: {", ".join(f"{name} {it.whole.triangles}" for name, it in wares.items())} triangles')


def carton(name, w, d, h):
    """Its label shows in front and behind; the sides are the label's own margin, so that its band runs all round."""
    it = Thing(ware(name))
    margin, paper = (0.005, 0, 0.03, 1), (0.01, 0.01, 0.03, 0.03)
    for yaw, wide, deep, part in ((0, w, d, (0, 0, 1, 1)), (180, w, d, (0, 0, 1, 1)), (90, d, w, margin), (-90, d, w, margin)):
        it.add(sheet(wide, h, part).at(0, -deep / 2).at(yaw=yaw), labelled(name, fine=True))
    for pitch, z in ((-90, h), (90, 0)):
        it.add(sheet(w, d, paper).at(0, 0, -d / 2).at(pitch=pitch).at(0, 0, z), labelled(name, fine=True))
    it.solid((-w / 2, -d / 2, 0), (w / 2, d / 2, h))
    it.grip((-w / 2 + 0.012, 0, h * 0.5), hands=('Left',))
    it.grip((w / 2 - 0.012, 0, h * 0.5), hands=('Right',))
    return it


def tin(name, w, _, h):
    it, r = Thing(ware(name)), w / 2
    it.add(turned(((0, 0), (r, 0), (r, h), (r * 0.9, h), (0, h - 0.004)), 8), BRASS, STEEL)
    wrapped(it, name, r + 0.0008, 0.010, h - 0.010)
    it.capsule((0, 0, 0), (0, 0, h), r)
    it.grip((0, 0, h * 0.5))
    it.portrait(FACING)
    return it


def squeezer(name, w, _, h):
    """A bottle of plastic with a cap."""
    it, r = Thing(ware(name)), w / 2
    it.add(turned(((0, 0), (r, 0), (r, h * 0.60), (r * 0.78, h * 0.74), (r * 0.36, h * 0.86)), 8), POLISHED, tint(name))
    it.add(turned(((r * 0.48, h * 0.85), (r * 0.44, h), (0, h)), 6), PAINT, (0.85, 0.87, 0.84))
    wrapped(it, name, r + 0.0008, h * 0.13, h * 0.56)
    it.capsule((0, 0, 0), (0, 0, h), r)
    it.grip((0, 0, h * 0.4))
    it.marker('pour', (0, 0, h), UP)
    it.portrait(FACING)
    return it


def wrapped(it, name, radius, low, high, sides=8):
    """The label goes round twice, so that a name always shows."""
    for yaw in (0, 180):
        label = turned(((radius, low), (radius, high)), sides // 2, turn=180).at(yaw=180 + yaw)
        label[0].uv = np.column_stack((np.tile(np.linspace(0, 1, sides // 2 + 1), 2), np.repeat((1.0, 0.0), sides // 2 + 1)))
        it.add(label, labelled(name, fine=True))


ALL = (store_phone, store_phone_handset, groceries)
