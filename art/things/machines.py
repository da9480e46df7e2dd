"""Boxes with something inside: napkins, money, music, policemen. And a pane of glass."""
import numpy as np

from kit import neon
from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, box, cut_out, lofted, swept, turned
from kit.thing import Thing


def napkin_box():
    it = Thing('NapkinBox')
    chrome = (STEELY, (0.30, 0.32, 0.36))
    it.add(box(0.11, 0.085, 0.13, 0.012), *chrome)
    for side in (-1, 1):
        it.add(block((-0.041, side * 0.040, 0.020), (0.041, side * 0.0432, 0.112), 0.004), PAINT, (0.035, 0.03, 0.035))
        it.add(block((-0.036, side * 0.040, 0.024), (0.036, side * 0.0445, 0.108), 0.003), PAINT, (0.80, 0.76, 0.68))
        for i, (lean, wide) in enumerate(((28, 0.030), (46, 0.034))):  # the next one sticks out
            it.add(block((-wide, -0.0008, 0), (wide, 0.0008, 0.050), 0.0006).at(pitch=-side * lean).at(0, side * 0.043, 0.040 - i * 0.006), PAINT,
                   (0.88, 0.84, 0.76))
        it.add(block((-0.052, side * 0.0415, 0.098), (0.052, side * 0.0470, 0.113), 0.002), *chrome)
    it.breaks(8, inside=(PAINT, (0.80, 0.78, 0.74)), seed=3)
    it.solid((-0.055, -0.0425, 0), (0.055, 0.0425, 0.13))
    it.grip((0, -0.03, 0.07))
    it.save()


def cash_register():
    """The old kind, with a bell."""
    it = Thing('CashRegister')
    it.add(box(0.42, 0.40, 0.12, 0.012), WOOD, WALNUT)
    it.add(block((-0.19, 0.195, 0.02), (0.19, 0.21, 0.10), 0.008), BRASS, GOLD)
    profile = ((-0.19, 0.12), (0.19, 0.12), (0.19, 0.17), (0.09, 0.25), (0.03, 0.40), (-0.12, 0.40), (-0.19, 0.34))
    it.add(cut_out(profile, 0.38).at(0.19, 0, 0, yaw=-90), POLISHED, OXBLOOD)
    for row in range(4):
        for column in range(6):
            y, z = 0.165 - row * 0.027, 0.195 + row * 0.022
            tint = CREAM if column < 4 else GOLD
            it.add(turned(((0.004, 0), (0.004, 0.018), (0.0105, 0.019), (0.0105, 0.025), (0, 0.027)), 10).at((column - 2.5) * 0.055, y, z, pitch=-38),
                   POLISHED, tint)
    it.add(box(0.34, 0.12, 0.12, 0.02).at(0, -0.05, 0.395), BRASS, GOLD)
    it.add(block((-0.14, 0.008, 0.415), (0.14, 0.013, 0.49), 0.002), BULB, (1, 1, 1))
    it.add(swept(((0.19, 0.0, 0.22), (0.235, 0.0, 0.22), (0.235, 0.08, 0.30)), 0.009, 8), BRASS, STEEL)
    it.add(turned(((0, 0), (0.016, 0.004), (0.018, 0.02), (0, 0.032)), 10).at(0.235, 0.08, 0.30), POLISHED, EBONY)
    it.breaks(16, inside=(BRASS, IRON), seed=7)
    it.solid((-0.21, -0.20, 0), (0.21, 0.20, 0.17))
    it.solid((-0.19, -0.19, 0.17), (0.19, 0.08, 0.51))
    it.grip((-0.2, 0, 0.06), thumb=(0, 0, 1), hands=('Left',))
    it.grip((0.2, 0, 0.06), thumb=(0, 0, 1), hands=('Right',))
    it.portrait(180)
    it.save()


def arch(half, height, steps=20):
    """The outline of a jukebox: straight sides, half a circle on top."""
    angles = np.linspace(0, np.pi, steps)
    top = np.column_stack((half * np.cos(angles), height - half + half * np.sin(angles)))
    return [(-half, 0.0), (half, 0.0), *map(tuple, top)]


def jukebox():
    it = Thing('Jukebox')
    half, height, deep = 0.42, 1.5, 0.5
    front = 0.25
    slab = lambda h, top, y0, y1, low=0.0: cut_out([(x, max(z, low)) for x, z in arch(h, top)], y1 - y0, smooth=False).at(0, y1, 0, yaw=180)
    it.add(slab(half, height, front - deep, front), WOOD, MAHOGANY)
    it.add(slab(half - 0.10, height - 0.10, front, front + 0.012, 0.08), POLISHED, (0.05, 0.02, 0.015))
    for inset, colour, radius in ((0.030, 'amber', 0.022), (0.074, 'pink', 0.015)):
        line = arch(half - inset, height - inset)[2:]
        line = [(half - inset, 0.10), *line, (-half + inset, 0.10)]
        it.add(swept([(x, front + 0.012, z) for x, z in line], radius, 8), NEON[colour])
    line = arch(half - 0.052, height - 0.052)[2:]
    it.add(swept([(x, front + 0.014, z) for x, z in [(half - 0.052, 0.09), *line, (-half + 0.052, 0.09)]], 0.007, 6), BRASS, GOLD)
    # the window with the record, the title strips, the grille
    angles = np.linspace(0, np.pi, 14)
    dome = [(-0.22, 1.135), (0.22, 1.135), *[(0.22 * np.cos(a), 1.19 + 0.22 * np.sin(a)) for a in angles]]
    it.add(cut_out(dome, 0.006).at(0, front + 0.018, 0, yaw=180), LAMPLIT)
    for radius, z, tint in ((0.12, 0.0, EBONY), (0.045, 0.003, OXBLOOD), (0.008, 0.006, STEEL)):
        it.add(turned(((radius, 0), (radius, 0.004), (0, 0.0045)), 26).at(0, front + 0.02 + z, 1.265, pitch=-90), POLISHED, tint)
    it.add(swept(((0.17, front + 0.03, 1.36), (0.145, front + 0.035, 1.25), (0.07, front + 0.035, 1.215)), 0.007, 6), BRASS, STEEL)
    # two columns of names, a button beside each; below them one for whoever can't decide, and the volume
    it.add(block((-0.33, front, 0.678), (0.33, front + 0.03, 1.118), 0.012), BRASS, STEEL)
    for column in (-1, 1):
        it.add(block((column * 0.19 - 0.118, front + 0.025, 0.763), (column * 0.19 + 0.118, front + 0.034, 1.103), 0.002), PAINT, CREAM)
        it.marker(f"names.{'left' if column > 0 else 'right'}", (column * 0.19, front + 0.038, 0.902), towards=(0, -1, 0))
        for row in range(6):
            key = Mesh().add(turned(((0.017, 0), (0.017, 0.014), (0.012, 0.019), (0, 0.02)), 12).at(pitch=-90), POLISHED, RED if row % 2 else EBONY)
            it.part(f'part.button.{row + (6 if column < 0 else 0)}', key, (column * 0.042, front + 0.03, 1.075 - row * 0.0567))
    it.add(block((-0.05, front + 0.025, 0.693), (0.27, front + 0.034, 0.748), 0.002), PAINT, (0.03, 0.025, 0.02))
    it.marker('station', (0.11, front + 0.038, 0.7205), towards=(0, -1, 0))
    it.part('part.button.play', Mesh().add(turned(((0.024, 0), (0.024, 0.016), (0.017, 0.022), (0, 0.023)), 14).at(pitch=-90), POLISHED, RED),
            (-0.105, front + 0.03, 0.7205))
    knob = turned(((0.04, 0), (0.04, 0.018), (0.034, 0.026), (0, 0.027)), 18).at(pitch=-90)
    it.part('part.dial', Mesh().add(knob, BRASS, GOLD).add(block((-0.004, 0.026, 0.008), (0.004, 0.031, 0.034)), PAINT, OXBLOOD), (-0.21, front + 0.03, 0.7205))
    it.add(block((-0.29, front + 0.005, 0.14), (0.29, front + 0.015, 0.65)), PAINT, (0.20, 0.03, 0.02))
    for i in range(9):
        x = (i - 4) * 0.066
        it.add(swept(((x, front + 0.02, 0.14), (x, front + 0.04, 0.40), (x, front + 0.02, 0.65)), 0.009, 6), BRASS, GOLD)
    it.add(block((-half - 0.015, front - deep - 0.01, 0), (half + 0.015, front + 0.035, 0.085), 0.012), BRASS, STEEL)
    it.breaks(18, inside=RAW, seed=11)
    it.solid((-half, front - deep, 0), (half, front + 0.025, height - 0.2))
    it.solid((-half * 0.7, front - deep, height - 0.2), (half * 0.7, front + 0.02, height))
    it.marker('lamp.0', (0, front + 0.45, 1.3), color=list(AMBER), radius=2.2, kind='bulb')
    it.portrait(180)
    it.save()


RAW = (WOOD, (0.95, 0.80, 0.58))
LAMPLIT = glowing('lamplit', (1.0, 0.58, 0.22), 0.9)


# --- the police ------------------------------------------------------------------------------------------------------------

BODY = (  # y, half width, underside, waist, crown: from the tail to the nose
    (-2.42, 0.76, 0.42, 0.80, 0.84), (-2.36, 0.86, 0.32, 0.90, 0.94), (-1.60, 0.92, 0.24, 0.95, 0.99), (-0.90, 0.94, 0.23, 0.95, 0.99),
    (0.80, 0.94, 0.23, 0.93, 0.97), (1.55, 0.92, 0.24, 0.88, 0.93), (2.25, 0.87, 0.30, 0.80, 0.85), (2.40, 0.78, 0.40, 0.72, 0.76))
CABIN = ((-1.72, 0.74, 0.95), (-1.02, 0.66, 1.40), (-0.85, 0.65, 1.43), (0.02, 0.65, 1.43), (0.14, 0.66, 1.41), (0.92, 0.76, 0.94))  # y, half width, height


def body_ring(y, half, low, waist, crown):
    side = [(half * 0.90, low), (half, low + (waist - low) * 0.35), (half, waist - 0.10), (half * 0.97, waist), (half * 0.86, crown), (0.0, crown + 0.015)]
    return [(x, y, z) for x, z in side] + [(-x, y, z) for x, z in side[-2::-1]]


def police_car():
    it = Thing('PoliceCar')
    it.add(lofted([body_ring(*row) for row in BODY]), POLISHED, (0.012, 0.013, 0.016))
    glass = []
    for y, half, top in CABIN:
        glass.append([(0.80, y, 0.90), (half, y, top), (0, y, top + 0.012), (-half, y, top), (-0.80, y, 0.90)])
    it.add(lofted(glass), POLISHED, (0.02, 0.028, 0.035))
    roof = [[(half + 0.012, y, top - 0.04), (half - 0.01, y, top + 0.012), (0, y, top + 0.03), (-half + 0.01, y, top + 0.012), (-half - 0.012, y, top - 0.04)]
            for y, half, top in CABIN[1:5]]
    it.add(lofted(roof), POLISHED, WHITE)
    for side in (-1, 1):
        for (y0, z0), (y1, z1) in (((-1.72, 0.95), (-1.0, 1.40)), ((0.92, 0.93), (0.12, 1.40)), ((-0.42, 0.95), (-0.42, 1.41))):
            at = lambda y, z: (side * (0.80 - (z - 0.90) * 0.30), y, z)
            it.add(swept((at(y0, z0), at(y1, z1)), 0.032, 6), POLISHED, WHITE)
        it.add(block((side * 0.90, -1.12, 0.30), (side * 0.955, 0.72, 0.93), 0.025), POLISHED, WHITE)
        it.add(block((side * 0.95, -0.208, 0.32), (side * 0.9575, -0.20, 0.92)), PAINT, (0.05, 0.05, 0.05))
        strokes, _ = neon.lettering('POLICE', 0.19, 'futuram')
        it.add(neon.tubes(strokes, 0.010, 4, 0).at(side * 0.957, -0.20, 0.55, yaw=-90 * side), PAINT, (0.01, 0.015, 0.05))
        for y in (-0.95, 0.0):
            it.add(block((side * 0.95, y, 0.83), (side * 0.975, y + 0.14, 0.86), 0.006), BRASS, STEEL)
        it.add(box(0.18, 0.10, 0.12, 0.03).at(side * 1.0, 0.72, 0.94), POLISHED, (0.012, 0.013, 0.016))
        for y in (-1.48, 1.52):
            disc = turned(((0.40, 0), (0.40, 0.03), (0, 0.03)), 26)
            it.add(disc.at(side * 0.905, y, 0.36, yaw=90 * side, pitch=-90), PAINT, (0.006, 0.006, 0.007))
            wheel = turned(((0, 0), (0.30, 0), (0.335, 0.03), (0.335, 0.17), (0.30, 0.20), (0.215, 0.20), (0.20, 0.185)), 26)
            hub = turned(((0.205, 0.18), (0.20, 0.195), (0.12, 0.19), (0.10, 0.205), (0.06, 0.215), (0, 0.215)), 26)
            for shape, material, tint in ((wheel, PAINT, (0.022, 0.022, 0.024)), (hub, BRASS, STEEL)):
                it.add(shape.at(side * 0.752, y, 0.335, yaw=90 * side, pitch=-90), material, tint)
        it.add(block((side * 0.50, 2.30, 0.56), (side * 0.76, 2.425, 0.70), 0.02), HEADLIGHT)
        it.add(block((side * 0.50, -2.36, 0.62), (side * 0.80, -2.44, 0.76), 0.015), TAILLIGHT)
    for y, z in ((2.42, 0.42), (-2.46, 0.46)):
        it.add(block((-0.88, y - 0.06, z - 0.07), (0.88, y + 0.06, z + 0.07), 0.04), BRASS, STEEL)
    for i in range(7):
        it.add(block((-0.42, 2.36, 0.55 + i * 0.024), (0.42, 2.425, 0.562 + i * 0.024), 0.004), BRASS, STEEL)
    for x in (-0.36, 0.36):
        it.add(swept(((x, 2.46, 0.34), (x, 2.56, 0.42), (x, 2.54, 0.72)), 0.03, 8), PAINT, IRON)
    it.add(box(1.16, 0.26, 0.05, 0.012).at(0, -0.42, 1.455), BRASS, STEEL)
    for side, name, colour in ((-1, 'blue', SIREN_BLUE), (1, 'red', SIREN_RED)):
        dome = Mesh().add(box(0.50, 0.22, 0.12, 0.03), colour)
        it.part(f'part.siren.{name}', dome, (side * 0.29, -0.42, 1.50))
        it.marker(f'siren.{name}', (side * 0.29, -0.42, 1.58))
    it.solid((-0.94, -2.45, 0.2), (0.94, 2.5, 0.97))
    it.solid((-0.74, -1.45, 0.97), (0.74, 0.6, 1.44))
    it.save()


WHITE = (0.72, 0.73, 0.74)
HEADLIGHT, TAILLIGHT = glowing('headlight', (1.0, 0.93, 0.78), 5.0), glowing('taillight', (1.0, 0.05, 0.02), 1.4)
SIREN_BLUE, SIREN_RED = glowing('siren.blue', (0.05, 0.18, 1.0), 4.0), glowing('siren.red', (1.0, 0.04, 0.03), 4.0)


def glass_pane():
    it = Thing('GlassPane')
    it.add(block((-0.55, -0.004, 0), (0.55, 0.004, 1.5)), CLEAR_GLASS, (0.75, 0.88, 0.90))
    it.breaks(20, seed=13, stretch=(1, 0.1, 1))
    it.solid((-0.55, -0.01, 0), (0.55, 0.01, 1.5))
    it.save()


ALL = (napkin_box, cash_register, jukebox, police_car, glass_pane)
