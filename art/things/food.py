"""What is eaten, or should not be. Every bite shows the next `phase`."""
import math

from kit.craft import *
from kit.cut import eaten, panel
from kit.materials import *
from kit.model import Mesh
from kit.shapes import Shape
from kit.thing import Thing

BUN, CRUMB, SAUSAGE, MEAT = (PAINT, (0.66, 0.30, 0.07)), (PAINT, (0.90, 0.66, 0.34)), (POLISHED, (0.50, 0.07, 0.025)), (PAINT, (0.66, 0.26, 0.16))
MUSTARD, WHITE, RED, DARK = (POLISHED, (0.95, 0.52, 0.01)), (PAINT, (0.80, 0.76, 0.68)), (POLISHED, (0.55, 0.022, 0.018)), (PAINT, (0.02, 0.018, 0.022))
DOUGH, ICING = (PAINT, (0.62, 0.28, 0.07)), (POLISHED, (0.85, 0.14, 0.30))
SPRINKLES = [(POLISHED, c) for c in ((0.95, 0.72, 0.05), (0.04, 0.40, 0.62), (0.85, 0.84, 0.80), (0.10, 0.50, 0.12))]
flat = lambda shape: shape.moved(((0, 1, 0), (0, 0, 1), (1, 0, 0)), (0, 0, 0))   # a slab that lies: its outline is (x, y)


def donut():
    """Every bite shows the next `phase`."""
    it = Thing('Donut')
    big, thick = 0.062, 0.031
    for phase, left in enumerate((360, 290, 200, 110)):
        mesh, start = Mesh(), 60
        closed = phase == 0
        ring = lambda t, lift=0.0: (big * math.cos(t), big * math.sin(t), thick + lift)
        wobble = lambda t: 0.0255 + 0.0022 * math.sin(5 * t) + 0.0012 * math.sin(11 * t)
        for over, lift, size, paint in ((3.5, 0.0, lambda t: (thick * 0.86, thick), DOUGH), (0.0, 0.0100, lambda t: (0.0235, wobble(t) * 1.20), ICING)):
            turns = np.radians(np.linspace(start - over, start + left + over, left // 9 + 1))[:-1 if closed else None]
            body = bar([ring(t, lift) for t in turns], [size(t) for t in turns], 16, smooth=1, closed=closed, ends=0.01)
            if not closed:
                body = bent(body, lambda p: bitten(p, big, thick, math.radians(start), math.radians(left)))
            mesh.add(Shape(body[:1]), *paint)
            if not closed:
                mesh.add(Shape(body[1:]), *(CRUMB if over else ICING))
        random = np.random.default_rng(4)
        for i in range(64):
            t, a, spin = random.uniform(0, 2 * math.pi), random.uniform(0.35, 2.75), random.uniform(0, 360)
            inside = (math.degrees(t) - start) % 360
            if phase and not 27 < inside < left - 27:
                continue
            r, h = big + (wobble(t) * 1.20 + 0.0004) * math.cos(a), thick + 0.0100 + 0.0240 * math.sin(a)
            grain = bar([(0, -0.006, 0), (0, 0.006, 0)], 0.0026, 5, smooth=1, ends=0.2).at(yaw=spin)
            mesh.add(laid(grain, (r * math.cos(t), r * math.sin(t), h), (math.cos(a) * math.cos(t), math.cos(a) * math.sin(t), math.sin(a))), *SPRINKLES[i % 4])
        if phase:
            it.part(f'phase.{phase}', mesh)
        else:
            it.whole = it.nodes[0].mesh = mesh
    it.breaks(8, inside=CRUMB, seed=3)
    it.marker('mouth', (0.062, 0, thick))
    it.portrait(20, 38)
    it.solid((-0.09, -0.09, 0), (0.09, 0.09, 0.058))
    it.grip((0, -0.075, thick))
    it.save(wear=0.3, dirt=0.5)


def bitten(points, big, thick, start, left):
    """Draws the ends of an arc back where teeth were: deepest in the middle, in scallops."""
    turn = (np.arctan2(points[:, 1], points[:, 0]) - start + 0.3) % (2 * math.pi) - 0.3
    out = np.hypot(points[:, 0], points[:, 1])
    aside = np.clip((out - big) / thick, -1, 1)
    gone = 0.34 * (1 - aside ** 2) + 0.035 * np.cos(aside * 9)
    turn = start + gone + turn * (1 - 2 * gone / left)
    return np.column_stack((out * np.cos(turn), out * np.sin(turn), points[:, 2]))


def hot_dog():
    it = Thing('HotDog')
    rise = lambda y: 0.040 + 1.1 * y * y
    layers = []
    for s in (-1, 1):
        layers.append((bar([(s * 0.0265, y, 0.031 + 0.3 * y * y) for y in (-0.095, -0.05, 0, 0.05, 0.095)],
                           [(0.013, 0.022), (0.0165, 0.027), (0.0175, 0.028), (0.0165, 0.027), (0.013, 0.022)], 14, smooth=3, ends=0.9), BUN, CRUMB))
    layers.append((bar([(0, y, 0.0135) for y in (-0.092, 0, 0.092)], [(0.026, 0.010), (0.030, 0.0125), (0.026, 0.010)], 14, smooth=3, ends=0.5), BUN, CRUMB))
    layers.append((bar([(0, y, rise(y)) for y in (-0.122, -0.06, 0, 0.06, 0.122)], [0.0165, 0.0185, 0.019, 0.0185, 0.0165], 16, ends=1.0), SAUSAGE, MEAT))
    wave = [(0.0125 * math.sin(t), y, rise(y) + math.sqrt(0.0195 ** 2 - (0.0125 * math.sin(t)) ** 2)) for t,
            y in zip(np.linspace(0, 34, 90), np.linspace(-0.098, 0.100, 90))]
    layers.append((bar(wave, 0.0046, 7, smooth=1), MUSTARD, MUSTARD))
    for i in range(9):  # striped paper round the half one holds
        a, b = -1.72 + i * 0.382, -1.72 + (i + 1) * 0.382
        strip = panel(lambda u, v: (0.0475 * np.sin(u) * (1 + 0.6 * np.maximum(v + 0.03, 0)), v + 0 * u, 0.0365 - 0.0380 * np.cos(u) + 0.3 * v * v),
                      np.linspace(b, a, 4), np.linspace(-0.112, 0.004 + 0.006 * (i % 2), 5), 0.0014)
        layers.append((strip, RED if i % 2 else WHITE, WHITE))
    eaten(it, layers, [((0, 0.132, 0.04), 0.055), ((0, 0.088, 0.04), 0.055), ((0, 0.040, 0.04), 0.056)])
    it.marker('mouth', (0, 0.125, 0.045))
    it.capsule((0, -0.12, 0.035), (0, 0.12, 0.035), 0.034)
    it.grip((0, -0.055, 0.034))
    it.falls_apart(8)
    it.portrait(128, -10, -8)
    it.save(wear=0.3, dirt=0.6)


def pizza():
    """A slice that droops. One bites it from the tip."""
    it = Thing('PizzaSlice')
    cheese, olive, salami = (POLISHED, (0.95, 0.58, 0.10)), (POLISHED, (0.03, 0.035, 0.03)), (POLISHED, (0.58, 0.05, 0.03))
    droop = lambda shape: bent(shape, lambda p: p + np.column_stack((0 * p[:, 0], 0 * p[:, 0],
        -1.3 * np.maximum(p[:, 1], -0.1) ** 2 * (p[:, 1] > 0) + 1.2 * p[:, 0] ** 2)))
    wide = lambda y: 0.078 * (0.135 - y) / 0.235 + 0.004
    ys = np.linspace(-0.10, 0.130, 12)
    layers = [(droop(bar([(0, y, 0.006) for y in ys], [(wide(y), 0.0055) for y in ys], 16, 6, smooth=1, ends=0.01)), BUN, CRUMB)]
    layers.append((droop(bar([(0, y, 0.0125) for y in ys[:-1]], [(wide(y) * 0.93 + 0.0035 * math.sin(i * 2.3), 0.0042) for i,
        y in enumerate(ys[:-1])], 16, 5, smooth=2, ends=0.3)), cheese, cheese))
    layers.append((bar([(x, -0.108 - 0.9 * x * x + 0.006, 0.016) for x in np.linspace(-0.080, 0.080, 9)],
                       [0.0165 + 0.0025 * math.sin(i * 2.2) for i in range(9)], 12, smooth=2, ends=0.7), BUN, CRUMB))
    for x, y, r in ((-0.030, -0.058, 0.021), (0.036, -0.042, 0.0205), (-0.006, -0.006, 0.021), (0.008, 0.062, 0.016)):
        disc = lathe([(0, 0), (r, 0), (r, 0.0035), (r * 0.86, 0.0050), (r * 0.8, 0.0036), (0, 0.0032)], 0.001, 18,
                     lambda a, z: 1 + 0.05 * math.sin(a * 3 + x * 90))
        layers.append((droop(disc.at(x, y, 0.0145)), salami, MEAT))
    for x, y in ((0.004, -0.070), (0.022, 0.014), (-0.022, 0.036), (0.050, -0.078)):
        layers.append((droop(hoop(0.0065, 0.0028, 12, 6).at(x, y, 0.0185)), olive, olive))
    leaf = [(0, -0.5), (0.30, -0.2), (0.32, 0.15), (0, 0.55), (-0.32, 0.15), (-0.30, -0.2)]
    for x, y, turn in ((-0.052, -0.074, 30), (0.034, -0.006, 110), (-0.004, 0.034, -40)):
        layers.append((droop(bent(flat(slab([(a * 0.026, b * 0.026) for a, b in leaf], 0.0016, 0.0005, 0.004)).at(yaw=turn),
                                  lambda p: p + np.column_stack((0 * p[:, 0], 0 * p[:, 0], 0.0030 + 18 * p[:, 0] ** 2))).at(x, y, 0.0170)),
                                  (POLISHED, (0.05, 0.26, 0.03)), (POLISHED, (0.05, 0.26, 0.03))))
    for x, y, long in ((0.060, -0.030, 0.030), (-0.067, -0.052, 0.018)):  # cheese runs over the edge
        layers.append((droop(bar([(x * 0.90, y, 0.013), (x * 1.02, y, 0.010), (x * 1.04, y, -long * 0.5), (x * 1.03, y, -long)],
                                 [0.005, 0.0055, 0.0035, 0.0048], 8)), cheese, cheese))
    eaten(it, layers, [((0, 0.125, 0), 0.045), ((0, 0.075, 0), 0.060), ((0, 0.015, 0), 0.075)])
    it.marker('mouth', (0, 0.130, -0.012))
    it.solid((-0.085, -0.12, 0), (0.085, -0.02, 0.022))
    it.solid((-0.045, -0.02, -0.006), (0.045, 0.12, 0.018))
    it.grip((0, -0.100, 0.014))
    it.falls_apart(9)
    it.portrait(158, -48)
    it.save(wear=0.2, dirt=0.5)


def old_food():
    """Was a burger once. Somebody had a bite and thought better of it."""
    it = Thing('OldFood')
    bread, fur, blue, sick = (PAINT, (0.38, 0.40, 0.20)), (RUBBER, (0.34, 0.52, 0.30)), (RUBBER, (0.12, 0.38, 0.42)), (PAINT, (0.45, 0.42, 0.28))
    dome = [(0, 0.044), (0.050, 0.044), (0.060, 0.050), (0.058, 0.064), (0.044, 0.082), (0.022, 0.090), (0, 0.092)]
    layers = [(lathe([(0, 0), (0.050, 0.0), (0.059, 0.008), (0.058, 0.020), (0, 0.021)], 0.005, 26, lambda a, z: 1 + 0.02 * math.sin(a * 5)), bread, sick)]
    layers.append((lathe([(0, 0.020), (0.058, 0.020), (0.064, 0.029), (0.060, 0.037), (0, 0.038)], 0.004, 30,
                         lambda a, z: 1 + 0.05 * math.sin(a * 9) + 0.03 * math.sin(a * 4)), (PAINT, (0.13, 0.07, 0.055)), (PAINT, (0.30, 0.10, 0.10))))
    layers.append((bent(lathe([(0, 0.0375), (0.066, 0.0375), (0.072, 0.040), (0.066, 0.0425), (0, 0.0425)], 0.001, 48,
                              lambda a, z: 1 + 0.05 * math.sin(a * 11)), lambda p: p
                              + np.column_stack((0 * p[:, 0], 0 * p[:, 0], np.sin(np.arctan2(p[:, 1],
                                  p[:, 0]) * 9) * 0.0060 * np.clip(np.hypot(p[:, 0], p[:, 1]) / 0.07 - 0.5, 0, 1) * 2
                                  - 0.012 * np.clip(np.hypot(p[:, 0], p[:, 1]) / 0.065 - 0.85, 0, 1) * 4))), (POLISHED, (0.16, 0.17, 0.03)),
                                  (POLISHED, (0.16, 0.17, 0.03))))
    layers.append((lathe(dome, 0.004, 30, lambda a, z: 1 + 0.025 * math.sin(a * 3 + 1) + 0.02 * math.sin(a * 7)), bread, sick))
    random = np.random.default_rng(8)
    for i, (a, h, r) in enumerate(((0.3, 0.072, 0.019), (1.3, 0.060, 0.014), (2.6, 0.078, 0.022), (3.7, 0.056, 0.015), (4.4, 0.080, 0.016),
                                   (5.4, 0.064, 0.021), (2.0, 0.088, 0.013), (3.2, 0.012, 0.013), (5.0, 0.010, 0.012), (0.8, 0.012, 0.012))):
        out = np.interp(h, [0, 0.044, 0.050, 0.064, 0.082, 0.090, 0.092], [0.058, 0.058, 0.060, 0.058, 0.044, 0.022, 0.01]) - 0.002
        way = unit(np.array((math.cos(a), math.sin(a), 0.05 if h < 0.05 else (h - 0.050) / 0.028)))
        clump = lathe([(0, -0.003), (r, -0.003), (r * 0.92, 0.003), (r * 0.45, 0.006), (0, 0.0068)], 0, 18,
                      lambda b, z: 1 + 0.14 * math.sin(b * 7 + i) + 0.07 * math.sin(b * 3))
        layers.append((laid(clump, (out * math.cos(a), out * math.sin(a), h), tuple(way)), blue if i % 3 == 2 else fur, fur))
        for k in range(3):
            spot = np.array((out * math.cos(a), out * math.sin(a), h)) + way * 0.0055 + np.cross(way, random.normal(size=3)) * r * 0.35
            layers.append((ball(0.0026, 5).at(*spot), WHITE, WHITE))
    eaten(it, layers, [((0, 0.064, 0.045), 0.036), ((0.006, 0.062, 0.045), 0.064), ((-0.004, 0.054, 0.045), 0.074)])
    fly = Mesh().add(ball(0.0060, 10, 1.0).scaled(1, 1.5, 1).at(0, -0.005, 0.007), POLISHED,
                     (0.015, 0.03, 0.035)).add(mirrored(ball(0.0040, 8).at(0.0032, 0.0055, 0.0088)), POLISHED, (0.60, 0.03, 0.02))
    fly.add(mirrored(flat(slab([(0, 0), (0.006, -0.004), (0.009, -0.016), (0.004, -0.019), (0, -0.012)], 0.0007, 0.0002, 0.002)).at(0.002, -0.001,
        0.0125, roll=-14)), PAINT, (0.62, 0.70, 0.74))
    for y in (-0.006, 0, 0.005):
        fly.add(mirrored(bar([(0.003, y, 0.006), (0.009, y * 1.6, 0.008), (0.011, y * 2, 0.0)], 0.0007, 4, smooth=1)), *DARK)
    it.part('part.fly', fly, (0.010, -0.020, 0.0905))
    crease = lambda p: p + np.column_stack((0 * p[:, 0], 0 * p[:, 0], 0.0035 * np.sin(p[:, 0] * 95) * np.sin(p[:, 1] * 80 + 1)
                                            + 2.2 * np.maximum(np.hypot(p[:, 0], p[:, 1]) - 0.060, 0) ** 1.5))
    sheet = panel(lambda u, v: (u, v, 0 * u * v), np.linspace(-0.085, 0.085, 18), np.linspace(-0.080, 0.080, 18), 0.0010)
    paper = Mesh().add(bent(sheet, crease), PAINT, (0.74, 0.66, 0.46))
    for x, y, r in ((0.010, 0.012, 0.030), (-0.035, -0.020, 0.015), (0.040, -0.035, 0.011)):
        paper.add(bent(lathe([(0, 0.0009), (r, 0.0009), (r, 0.0012), (0, 0.0012)], 0, 18, lambda a, z: 1 + 0.12 * math.sin(a * 5)).at(x, y, 0),
                       crease), POLISHED, (0.42, 0.30, 0.10))
    it.part('part.paper', paper, (0, 0, 0.0004))
    it.marker('mouth', (0, 0.066, 0.045))
    it.solid((-0.055, -0.055, 0), (0.055, 0.055, 0.090))
    it.grip((0, -0.045, 0.045))
    it.falls_apart(8)
    it.portrait(160, -30)
    it.save(wear=0.1, dirt=0.6)



def squeezer(name, word, paint, cap):
    """Points up as it stands; the fist holds it like a torch."""
    it = Thing(name)
    it.add(lathe([(0, 0), (0.034, 0), (0.038, 0.004), (0.038, 0.030), (0.0355, 0.070), (0.038, 0.112), (0.034, 0.130), (0.020, 0.140), (0, 0.140)], 0.005, 28), *paint)
    it.add(lathe([(0, 0.136), (0.022, 0.136), (0.022, 0.152), (0.017, 0.158), (0, 0.158)], 0.002, 26,
                 lambda a, z: 1 + 0.03 * math.sin(a * 18) * (z < 0.153)), *cap)
    it.add(lathe([(0, 0.156), (0.012, 0.156), (0.0045, 0.196), (0, 0.196)], 0.0012, 16), *cap)
    it.add(Shape(p for yaw in (0, 180) for p in wrapped(letters(word, 0.018), 0.0385).at(0, 0, 0.016, yaw=yaw)), *WHITE)
    it.marker('muzzle', (0, 0, 0.197), towards=(0, 0, 1))
    it.capsule((0, 0, 0), (0, 0, 0.14), 0.038)
    it.capsule((0, 0, 0.13), (0, 0, 0.196), 0.012)
    it.grip((0, 0.054, 0.014), thumb=(0, -1, 0), forearm=(0, 0, 1))
    it.portrait(0, 0, 6)
    it.save(wear=0.4, dirt=0.6)


def ketchup():
    squeezer('Ketchup', 'KETCHUP', RED, WHITE)


def mustard():
    squeezer('Mustard', 'MUSTARD', MUSTARD, RED)


def meat_spit():
    """Goes round before its heater all night; `part.meat` turns."""
    it = Thing('MeatSpit')
    steel, glow = (STEELY, (0.34, 0.34, 0.36)), glowing('heater', (1.0, 0.20, 0.04), 4.0)
    it.add(lathe([(0, 0), (0.19, 0), (0.20, 0.022), (0.188, 0.022), (0.18, 0.010), (0, 0.010)], 0.002, 32), *steel)
    it.add(slab([(-0.13, 0.01), (0.13, 0.01), (0.13, 0.60), (-0.13, 0.60)], 0.03, 0.004, 0.012).at(yaw=90).at(0, 0.215, 0), *steel)
    for i in range(5):
        it.add(bar([(-0.10, 0.196, 0.11 + i * 0.095), (0.10, 0.196, 0.11 + i * 0.095)], 0.008, 8, smooth=1), glow)
    it.add(bar([(0, 0.215, 0.59), (0, 0.20, 0.655), (0, 0, 0.655)], 0.009, 8), *steel)

    meat, random, layers = Mesh(), np.random.default_rng(7), 17
    meat.add(lathe([(0, 0.01), (0.011, 0.01), (0.011, 0.65), (0, 0.65)], 0.001, 10), *steel)
    for i in range(layers):
        share = i / (layers - 1)
        low, high = 0.045 + i * 0.029, 0.045 + i * 0.029 + 0.034
        radius = 0.085 + 0.075 * share - 0.05 * max(0, share - 0.86) / 0.14 + random.uniform(-0.005, 0.005)
        phase, waves = random.uniform(0, 6.28), int(random.integers(3, 7))
        wave = lambda a, z, p=phase, n=waves: 1 + 0.035 * math.sin(n * a + p) + 0.02 * math.sin((2 * n + 1) * a - p)
        crisp = random.uniform(0, 1)
        tint = np.array((0.20, 0.060, 0.022)) * (1 - crisp) + np.array((0.40, 0.150, 0.060)) * crisp
        meat.add(lathe([(0, low), (radius * 0.93, low), (radius, (low + high) / 2), (radius * 0.93, high), (0, high)], 0.006, 28, wave), POLISHED, tuple(tint))
    meat.add(ball(0.05, 14, 0.8).at(0, 0, 0.575), POLISHED, (0.62, 0.03, 0.02))  # a tomato on top: it is healthy
    it.part('part.meat', meat)
    it.portrait(30, 10)
    it.save(wear=0.3, dirt=0.4)


ALL = (donut, hot_dog, pizza, old_food, ketchup, mustard, meat_spit)
