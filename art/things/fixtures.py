"""What is built into places, and can be used all the same."""
import math

import numpy as np

from kit.craft import *
from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, cut_out, lofted, swept, turned
from kit.thing import Thing

NICKEL, DARK = (STEELY, (0.40, 0.42, 0.46)), (RUBBER, (0.012, 0.010, 0.009))
LED = glowing('led', (1.0, 0.05, 0.03), 3.0)
DEEP, WIDE, HIGH = 0.50, 0.34, 0.13


def drawer(name, front, inside, handle, sign):
    """Its front looks along −y and hides the mouth of a desk (y = 0), into which the tray reaches; `part.mouth` stays there."""
    it, mouth = Thing(name), Mesh()
    low, thin = -HIGH / 2, 0.012
    it.add(block((-0.200, -0.048, -0.095), (0.200, -0.026, 0.095), 0.006), *front)
    it.add(block((-0.170, -0.051, -0.070), (0.170, -0.046, 0.070), 0.004), *front)
    it.add(block((-WIDE / 2, -0.028, low), (WIDE / 2, DEEP, low + thin), 0.002), *inside)
    it.add(block((-WIDE / 2, DEEP - thin, low), (WIDE / 2, DEEP, -low), 0.002), *inside)
    for s in (-1, 1):
        it.add(block((s * WIDE / 2 - thin / 2, -0.028, low), (s * WIDE / 2 + thin / 2, DEEP, -low), 0.002), *inside)
        it.add(bar([(s * 0.062, -0.050, 0.004), (s * 0.062, -0.072, 0.004), (s * 0.050, -0.084, 0.004)], 0.0075, 10), *handle)
    it.add(bar([(-0.056, -0.084, 0.004), (0, -0.088, 0.004), (0.056, -0.084, 0.004)], (0.010, 0.0085), 12), *handle)
    it.add(block((-0.052, -0.0535, 0.030), (0.052, -0.050, 0.058), 0.001), *handle)
    it.add(letters(sign, 0.016).at(0, -0.0542, 0.036), *DARK)
    mouth.add(block((-0.185, -0.025, -0.082), (0.185, 0, 0.082)), *DARK)
    it.part('part.mouth', mouth)
    it.marker('inside', (0, DEEP / 2, low + thin))
    it.solid((-0.200, -0.048, -0.095), (0.200, -0.026, 0.095))
    it.solid((-WIDE / 2, -0.026, low), (WIDE / 2, DEEP, low + thin))
    it.solid((-WIDE / 2, DEEP - thin, low), (WIDE / 2, DEEP, -low))
    for s in (-1, 1):
        it.solid((s * WIDE / 2 - thin / 2, -0.026, low), (s * WIDE / 2 + thin / 2, DEEP, -low))
    it.grip((0, -0.086, 0.004), thumb=(1, 0, 0), hands=('Left',))
    it.grip((0, -0.086, 0.004), thumb=(-1, 0, 0), hands=('Right',))
    it.portrait(35, 25)
    it.save(wear=0.5)


def desk_drawer():
    drawer('DeskDrawer', (WOOD, (0.52, 0.33, 0.17)), (WOOD, (0.62, 0.46, 0.30)), (STEELY, (0.62, 0.42, 0.16)), 'EVIDENCE')


def till_drawer():
    drawer('TillDrawer', (POLISHED, (0.16, 0.17, 0.18)), (PAINT, (0.10, 0.11, 0.12)), NICKEL, 'NO CHANGE')


def security_camera():
    """Hangs on a wall and looks along +y. `part.head` turns on its arm and carries `part.light`."""
    it, head, light = Thing('SecurityCamera'), Mesh(), Mesh()
    shell, black, lens = (POLISHED, (0.62, 0.61, 0.55)), (RUBBER, (0.02, 0.02, 0.024)), (POLISHED, (0.012, 0.018, 0.045))
    it.add(laid(lathe([(0, 0), (0.062, 0), (0.066, 0.006), (0.060, 0.020), (0.034, 0.028), (0, 0.028)], 0.003, 24), (0, 0, 0)), *shell)
    for a in range(3):
        it.add(laid(lathe([(0, 0), (0.008, 0), (0.007, 0.005), (0, 0.006)], 0.001, 10),
                    (0.046 * math.cos(a * 2.094 + 0.5), 0.018, 0.046 * math.sin(a * 2.094 + 0.5))), *NICKEL)
    it.add(bar([(0, 0.015, 0), (0, 0.080, -0.002), (0, 0.115, 0.022), (0, 0.122, 0.060)], 0.0135, 12), *NICKEL)
    it.add(lathe([(0, 0.054), (0.026, 0.054), (0.028, 0.060), (0.028, 0.078), (0, 0.078)], 0.003, 18).at(0, 0.122, 0), *black)
    side = [(-0.085, -0.046), (0.145, -0.046), (0.145, 0.040), (0.130, 0.046), (-0.070, 0.046), (-0.085, 0.034)]
    head.add(slab(side, 0.098, 0.010, 0.012, 3), *shell)
    head.add(block((-0.060, -0.095, 0.047), (0.060, 0.190, 0.056), 0.004), *shell)
    head.add(laid(lathe([(0, 0), (0.040, 0), (0.043, 0.006), (0.043, 0.040), (0.036, 0.046), (0.033, 0.020), (0, 0.016)], 0.002, 26), (0, 0.140, -0.002)), *black)
    head.add(laid(ball(0.031, 18, 0.45), (0, 0.160, -0.002)), *lens)
    head.add(laid(hoop(0.033, 0.0025, 24, 6), (0, 0.168, -0.002)), *NICKEL)
    head.add(both_sides(letters('SMILE', 0.036), 0.0495, 0.020, -0.016), POLISHED, (0.52, 0.02, 0.02))
    head.add(bar([(0, -0.085, -0.020), (0, -0.110, -0.022), (0.010, -0.122, -0.050), (0.006, -0.112, -0.085)], 0.006, 8), *black)
    light.add(laid(ball(0.0095, 10), (0.030, 0.147, 0.030)), LED)
    it.part('part.head', head, (0, 0.122, 0.125))
    it.part('part.light', light, (0, 0.122, 0.125))
    it.hang('part.head', 'part.light')
    it.marker('lens', (0, 0.340, 0.120))
    it.solid((-0.050, 0.035, 0.079), (0.050, 0.310, 0.182))
    it.solid((-0.060, 0, -0.060), (0.060, 0.030, 0.060))
    it.solid((-0.016, 0.030, -0.016), (0.016, 0.140, 0.080))
    it.grip((0, 0.100, 0.010), thumb=(0, 0, 1))
    it.grown(1.35)
    it.portrait(150, 8)
    it.falls_apart(7)
    it.save(wear=0.4)


def security_monitor():
    """A tube in a box; its glass (`marker.screen`) looks along −y."""
    it = Thing('SecurityMonitor')
    shell, black, dark = (POLISHED, (0.50, 0.48, 0.40)), (POLISHED, (0.010, 0.012, 0.012)), (RUBBER, (0.03, 0.03, 0.035))
    it.add(block((-0.230, -0.190, 0.012), (0.230, 0.010, 0.372), 0.016), *shell)
    it.add(faceted([[(-w, y, low), (w, y, low), (w, y, high), (-w, y, high)] for w, y, low,
                    high in ((0.210, 0.005, 0.025, 0.355), (0.205, 0.060, 0.030, 0.350), (0.120, 0.215, 0.060, 0.270), (0.110, 0.230, 0.070, 0.260))]), *shell)
    it.add(block((-0.205, -0.197, 0.075), (0.205, -0.186, 0.352), 0.006), *dark)
    it.add(block((-0.186, -0.202, 0.092), (0.186, -0.192, 0.336), 0.008), *black)
    for i, x in enumerate((-0.150, -0.110, 0.165)):
        it.add(laid(lathe([(0, 0), (0.013, 0), (0.012, 0.012), (0, 0.013)], 0.002, 14), (x, -0.189, 0.045), (0, -1, 0)),
               *(NICKEL if i < 2 else (PAINT, (0.05, 0.55, 0.10))))
    it.add(letters('CHANNEL YOU', 0.020).at(0.010, -0.1905, 0.036), *dark)
    for x in (-0.18, 0.18):
        it.add(block((x - 0.020, -0.170, 0), (x + 0.020, 0.020, 0.014), 0.003), *dark)
    for i in range(7):
        it.add(block((-0.090, 0.060 + i * 0.018, 0.2), (0.090, 0.066 + i * 0.018, 0.348 - i * 0.0095), 0.001), *dark)
    it.marker('screen', (0, -0.2035, 0.214))
    it.breaks(14, seed=4)
    it.solid((-0.230, -0.200, 0), (0.230, 0.010, 0.372))
    it.solid((-0.170, 0.010, 0.040), (0.170, 0.230, 0.320))
    it.grip((0.225, -0.080, 0.180), thumb=(0, 0, 1), hands=('Right',))
    it.grip((-0.225, -0.080, 0.180), thumb=(0, 0, 1), hands=('Left',))
    it.portrait(20, 8)
    it.save(wear=0.5)


def old_board(name, long, wide, thick, count, tint, seed):
    """Lies along x, flat, its middle on the origin, with nails at its ends and a split that somebody should have seen to."""
    it, inside = Thing(name), (WOOD, (0.78, 0.62, 0.42))
    random = np.random.default_rng(seed)
    edge = lambda y: [(x, y + random.uniform(-0.006, 0.006)) for x in np.linspace(-long / 2, long / 2, 7)]
    it.add(cut_out(edge(-wide / 2) + edge(wide / 2)[::-1], thick).at(0, 0, -thick / 2, pitch=90), WOOD, tint)
    for x in (-long / 2 + 0.05, long / 2 - 0.05):
        for y in (-wide / 4, wide / 4):
            it.add(block((x - 0.006, y - 0.006, thick / 2), (x + 0.006, y + 0.006, thick / 2 + 0.003)), *DARK)
    it.breaks(count, inside=inside, seed=seed)
    it.solid((-long / 2, -wide / 2, -thick / 2), (long / 2, wide / 2, thick / 2))
    it.save()


def shack_board():
    old_board('ShackBoard', 2.25, 0.22, 0.028, 7, (0.42, 0.47, 0.44), 3)


def shack_plank():
    old_board('ShackPlank', 1.70, 0.22, 0.028, 6, (0.50, 0.42, 0.33), 5)


def shack_post():
    old_board('ShackPost', 2.06, 0.08, 0.08, 6, (0.36, 0.30, 0.25), 8)


LONG, DEEP_TANK, LOW, TOP = 1.05, 0.30, 0.74, 1.52  # half its length, half its depth, and where the water is


def fish_tank():
    """Stands with its back (−y) to a wall. Glass, water and fish are the game's: `marker.water` is their middle, as large as its size."""
    it = Thing('FishTank')
    teal, door, dark = (WOOD, (0.07, 0.15, 0.17)), (WOOD, (0.10, 0.22, 0.24)), (POLISHED, (0.02, 0.16, 0.22))
    it.add(block((-LONG, -DEEP_TANK, 0), (LONG, DEEP_TANK, LOW), 0.012), *teal)
    for i in range(3):
        a = -LONG + 0.06 + i * (LONG * 2 - 0.06) / 3
        it.add(block((a, DEEP_TANK, 0.10), (a + (LONG * 2 - 0.06) / 3 - 0.06, DEEP_TANK + 0.018, LOW - 0.09), 0.008), *door)
        it.add(ball(0.016, 10).at(a + 0.06, DEEP_TANK + 0.030, LOW - 0.22), BRASS, GOLD)
    it.add(block((-LONG + 0.02, -DEEP_TANK + 0.02, LOW), (LONG - 0.02, DEEP_TANK - 0.02, LOW + 0.05), 0.01), PLASTER, (0.75, 0.62, 0.42))
    it.add(block((-LONG, -DEEP_TANK, LOW), (LONG, -DEEP_TANK + 0.012, TOP)), *dark)
    for x in (-LONG, LONG):
        it.add(block((x - 0.006, -DEEP_TANK, LOW), (x + 0.006, DEEP_TANK, TOP)), *dark)
        for y in (-DEEP_TANK, DEEP_TANK):
            it.add(block((x - 0.02, y - 0.02, LOW), (x + 0.02, y + 0.02, TOP), 0.006), BRASS, GOLD)
    it.add(block((-LONG - 0.03, -DEEP_TANK, TOP), (LONG + 0.03, DEEP_TANK + 0.03, TOP + 0.10), 0.015), *teal)
    it.add(block((-LONG + 0.08, -DEEP_TANK + 0.08, TOP - 0.012), (LONG - 0.08, DEEP_TANK - 0.10, TOP)), glowing('tank', (0.35, 1.0, 0.95), 2.6))
    random = np.random.default_rng(4)
    for i in range(9):
        x, y = random.uniform(-0.85, 0.85), random.uniform(-0.18, 0.12)
        if i % 3:
            for _ in range(4):
                bend, tall = random.uniform(-0.07, 0.07, 2), random.uniform(0.25, 0.55)
                it.add(swept([(x + bend[0] * t + 0.02 * math.sin(t * 5), y + bend[1] * t * t, LOW + 0.04 + tall * t) for t in np.linspace(0, 1, 6)],
                             (0.012, 0.014, 0.012, 0.010, 0.007, 0.002), 4), PAINT, (0.03, 0.30, 0.10))
        else:
            it.add(turned(((0, 0), (0.12, 0), (0.10, 0.08), (0.05, 0.13), (0, 0.14)), 8).at(x, y, LOW + 0.03), PLASTER, (0.35, 0.33, 0.36))
    it.add(letters('DO NOT TAP', 0.072).at(0, DEEP_TANK + 0.0305, TOP + 0.014, yaw=180), PAINT, (0.95, 0.90, 0.72))
    it.marker('water', (0, 0, (LOW + TOP) / 2 + 0.02))
    it.solid((-LONG, -DEEP_TANK, 0), (LONG, DEEP_TANK + 0.02, LOW))
    it.solid((-LONG, -DEEP_TANK, TOP), (LONG, DEEP_TANK + 0.03, TOP + 0.10))
    it.solid((-LONG, -DEEP_TANK, LOW), (LONG, -DEEP_TANK + 0.05, TOP))
    it.portrait(160, 5)
    it.save()


def tank_glass():
    """Its front; the wave comes out along +y."""
    it = Thing('TankGlass')
    it.add(block((-LONG + 0.02, -0.008, 0), (LONG - 0.02, 0.008, TOP - LOW)), CLEAR_GLASS, (0.70, 0.95, 0.95))
    it.breaks(18, seed=3, stretch=(1, 0.1, 1))
    it.solid((-LONG + 0.02, -0.012, 0), (LONG - 0.02, 0.012, TOP - LOW))
    it.save()


def tank_fish():
    """Two that share the tank with goldfish."""
    for name, back, side, fin in (('BlueFish', (0.02, 0.10, 0.50), (0.10, 0.55, 0.85), (0.95, 0.75, 0.05)),
                                  ('StripedFish', (0.03, 0.03, 0.035), (0.92, 0.80, 0.20), (0.90, 0.85, 0.70))):
        it = Thing(name)
        rows = ((-0.075, 0.006, 0.016), (-0.045, 0.012, 0.026), (-0.005, 0.021, 0.043), (0.035, 0.022, 0.042), (0.065, 0.014, 0.026), (0.082, 0.004, 0.008))
        for k, tint in ((0, back), (1, side)):
            rings = [[(w * np.cos(a) * 0.99, y, h * np.sin(a)) for a in np.linspace(0, np.pi, 7) + k * np.pi] for y, w, h in rows]
            it.add(lofted([[*ring, (0, ring[0][1], 0)] for ring in rings]), POLISHED, tint)
        for outline in (((-0.07, 0), (-0.135, 0.045), (-0.12, 0), (-0.135, -0.045)), ((0.02, 0.038), (-0.03, 0.075), (-0.05, 0.05), (-0.03, 0.03))):
            it.add(swept([(0, y, z) for y, z in outline], (0.008, 0.006, 0.012, 0.006), 4, closed=True), POLISHED, fin)
        for x in (-1, 1):
            it.add(ball(0.0065, 8).at(x * 0.0125, 0.058, 0.012), POLISHED, (0.9, 0.9, 0.85))
            it.add(ball(0.0040, 6).at(x * 0.0165, 0.060, 0.012), POLISHED, (0.01, 0.01, 0.01))
        it.capsule((0, -0.07, 0), (0, 0.08, 0), 0.025)
        it.grip((0, -0.05, 0))
        it.save()


def stilt():
    """Stands; its step, on which a foot stands, is 0.75 m above the floor."""
    it, wood, red, white = Thing('Stilt'), (WOOD, (0.62, 0.46, 0.30)), (POLISHED, (0.62, 0.03, 0.03)), (POLISHED, (0.80, 0.77, 0.68))
    for i in range(8):
        low, wide = i * 0.09, 0.020 + i * 0.0012
        it.add(lathe([(0, low), (wide, low), (wide + 0.0012, low + 0.09), (0, low + 0.09)], 0.002, 12), *(red if i % 2 else white))
    it.add(lathe([(0, -0.001), (0.026, 0), (0.028, 0.020), (0.021, 0.034), (0, 0.034)], 0.003, 12), RUBBER, (0.02, 0.02, 0.024))
    it.add(block((-0.055, -0.080, 0.715), (0.055, 0.170, 0.750), 0.008), *wood)
    it.add(bar([(0.062, 0, 0.700), (0.066, 0, 0.900), (0.062, 0, 1.080)], (0.011, 0.018), 10, 4), *wood)
    it.add(hoop(0.068, 0.010, 20, 8).at(0, 0, 1.040), LEATHERY, (0.12, 0.05, 0.02))
    it.breaks(9, inside=(WOOD, (0.95, 0.80, 0.58)), seed=7)
    it.capsule((0, 0, 0), (0, 0, 0.745), 0.030)
    it.grip((0, 0, 0.30))
    it.portrait(30, 5)
    it.save(wear=0.5)


ALL = (desk_drawer, till_drawer, security_camera, security_monitor, shack_board, shack_plank, shack_post, fish_tank, tank_glass, tank_fish, stilt)
