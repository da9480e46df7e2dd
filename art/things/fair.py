"""What one plays with at the fair, what one plays at, and what one takes home."""
import numpy as np

from kit.craft import letters
from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, box, cut_out, rod, swept, turned
from kit.thing import Thing

RED_PAINT, IVORY, SUN, SEA = (0.50, 0.02, 0.015), (0.74, 0.62, 0.44), (0.90, 0.50, 0.03), (0.015, 0.23, 0.24)


def profile(r, squash=1.0, n=9):
    return [(r * np.sin(a), -r * squash * np.cos(a)) for a in np.linspace(0, np.pi, n)]


def ball(radius, squash=1.0, sides=None):
    """Small ones need fewer sides: prizes lie about by the dozen."""
    sides = sides or (14 if radius > 0.06 else 9)
    return turned(profile(radius, squash, sides // 2 + 2), sides)


def ahead(shape):
    """Something turned about z, laid along y."""
    return shape.at(pitch=-90)


def balloons():
    for name, tint in (('Red', (0.75, 0.03, 0.025)), ('Blue', (0.03, 0.20, 0.62)), ('Yellow', (0.92, 0.52, 0.02)), ('Green', (0.05, 0.42, 0.10))):
        it = Thing(f'FairBalloon{name}')
        it.add(turned([(0.0, -0.150), (0.012, -0.146), (0.045, -0.118), (0.090, -0.062), (0.116, 0.0), (0.116, 0.040), (0.092, 0.088), (0.05, 0.116),
                       (0, 0.124)], 18), POLISHED, tint)
        it.add(turned([(0.016, -0.168), (0.005, -0.150), (0.010, -0.142)], 8), POLISHED, tuple(c * 0.6 for c in tint))
        it.add(turned(profile(0.017, 1.5, 6), 8).at(-0.052, -0.078, 0.052), glowing('shine', (1, 0.95, 0.9), 0.8))
        it.ball((0, 0, -0.005), 0.118)
        it.save()


def basketball():
    it = Thing('FairBasketball')
    r = 0.115
    it.add(turned(profile(r, 1, 15), 22), LEATHER, (0.80, 0.23, 0.03))
    ring = lambda path: it.add(swept(path, 0.0035, 5, closed=True), PAINT, (0.02, 0.012, 0.01))
    turn = np.linspace(0, 2 * np.pi, 29)[:-1]
    ring([(r * np.cos(a), r * np.sin(a), 0) for a in turn])
    ring([(0, r * np.cos(a), r * np.sin(a)) for a in turn])
    for side in (-1, 1):
        ring([(side * (0.072 - 0.028 * np.cos(2 * a)) * 1.0,
               *(np.sqrt(r * r - (0.072 - 0.028 * np.cos(2 * a)) ** 2) * np.array((np.cos(a), np.sin(a))))) for a in turn])
    it.ball((0, 0, 0), r)
    it.grip((0, -0.06, 0))
    it.save()


def soft_ball():
    """Three of them for a coin."""
    it = Thing('FairBall')
    for i in range(8):
        it.add(turned(profile(0.062, 1, 19), 5, turn=45).at(yaw=i * 45), LEATHER, RED_PAINT if i % 2 else IVORY)
    it.ball((0, 0, 0), 0.062)
    it.grip((0, -0.03, 0))
    it.save()


def pit_balls():
    """Large, light, and never clean."""
    for name, tint in (('Red', (0.72, 0.03, 0.03)), ('Blue', (0.02, 0.22, 0.66)), ('Yellow', (0.95, 0.56, 0.02))):
        it = Thing(f'PitBall{name}')
        it.add(turned(profile(0.115, 1, 17), 28), POLISHED, tint)
        it.ball((0, 0, 0), 0.115)
        it.grip((0, -0.06, 0))
        it.save()


def hoop():
    """Ring, net and board; hangs with its ring round the origin. A little wider than it should be, so that people come back."""
    it = Thing('FairHoop')
    r, back = 0.215, 0.30
    it.add(swept([(r * np.cos(a), r * np.sin(a), 0) for a in np.linspace(0, 2 * np.pi, 25)[:-1]], 0.012, 8, closed=True), POLISHED, (0.95, 0.20, 0.02))
    it.add(block((-0.05, r, -0.03), (0.05, back, 0.015), 0.006), POLISHED, (0.95, 0.20, 0.02))
    it.add(block((-0.47, back, -0.12), (0.47, back + 0.03, 0.56), 0.012), PAINT, (0.80, 0.72, 0.58))
    for a, b in (((-0.47, -0.12), (0.47, -0.08)), ((-0.47, 0.52), (0.47, 0.56)), ((-0.47, -0.12), (-0.43, 0.56)), ((0.43, -0.12), (0.47, 0.56)),
                 ((-0.17, 0.06), (0.17, 0.085)), ((-0.17, 0.30), (0.17, 0.325)), ((-0.17, 0.06), (-0.145, 0.325)), ((0.145, 0.06), (0.17, 0.325))):
        it.add(block((a[0], back - 0.004, a[1]), (b[0], back + 0.001, b[1]), 0.002), PAINT, RED_PAINT)
    for i in range(12):  # the net
        for way in (-1, 1):
            turn = [2 * np.pi * (i / 12 + way * k / 24 / 2) for k in range(5)]
            it.add(swept([((r - 0.008 - 0.022 * k) * np.cos(a), (r - 0.008 - 0.022 * k) * np.sin(a), -0.085 * k) for k, a in enumerate(turn)], 0.0045,
                         4), PAINT, (0.85, 0.80, 0.70))
    for i in range(14):
        a = 2 * np.pi * i / 14
        it.ball((r * np.cos(a), r * np.sin(a), 0), 0.016)
    it.solid((-0.47, back, -0.12), (0.47, back + 0.03, 0.56))
    it.save()


def striker():
    pad = Thing('StrikerPad')
    pad.add(turned([(0, 0), (0.19, 0), (0.20, 0.02), (0.20, 0.07), (0.18, 0.10), (0.10, 0.115), (0, 0.12)], 26), LEATHER, RED_PAINT)
    pad.add(turned([(0.201, 0.03), (0.208, 0.035), (0.208, 0.055), (0.201, 0.06)], 26), BRASS, GOLD)
    for i in range(5):
        a = 2 * np.pi * i / 5
        ray = [(0.03 * np.cos(a - 0.6), 0.03 * np.sin(a - 0.6)), (0.10 * np.cos(a), 0.10 * np.sin(a)), (0.03 * np.cos(a + 0.6), 0.03 * np.sin(a + 0.6))]
        pad.add(cut_out([(x, y) for x, y in ray][::-1], 0.006).at(pitch=-90).at(0, 0, 0.119), PAINT, SUN)
    pad.solid((-0.19, -0.19, 0), (0.19, 0.19, 0.12))
    pad.save()
    puck = Thing('StrikerPuck')
    puck.add(box(0.16, 0.05, 0.10, 0.015), POLISHED, SUN)
    puck.add(block((-0.10, -0.035, 0.04), (0.10, -0.022, 0.06), 0.004), BRASS, RED_PAINT)
    puck.add(turned(profile(0.028), 12).at(0, -0.03, 0.05), glowing('puck', (1.0, 0.75, 0.25), 5.0))
    puck.solid((-0.08, -0.025, 0), (0.08, 0.025, 0.10))
    puck.save()


def rifle():
    """Shoots corks."""
    it = Thing('CorkRifle')
    it.add(ahead(turned([(0, 0), (0.016, 0), (0.016, 0.42), (0.021, 0.425), (0.021, 0.46), (0.012, 0.46), (0.011, 0.44), (0, 0.44)], 14)).at(0, 0.06,
        0.10), BRASS, (0.16, 0.17, 0.20))
    it.add(ahead(turned([(0, 0), (0.013, 0), (0.010, 0.035), (0, 0.036)], 10)).at(0, 0.51, 0.10), LEATHER, (0.62, 0.38, 0.18))
    it.add(block((-0.022, -0.10, 0.055), (0.022, 0.34, 0.10), 0.012), WOOD, (0.50, 0.20, 0.08))
    it.add(swept([(0, -0.06, 0.078), (0, -0.098, 0.066), (0, -0.125, 0.036), (0, -0.142, -0.012)], (0.024, 0.023, 0.022, 0.027), 10), WOOD, (0.50, 0.20, 0.08))
    it.add(swept([(0, -0.139, -0.006), (0, -0.144, -0.018)], (0.029, 0.029), 10), BRASS, GOLD)  # sawn off: a stock would be in the forearm's way
    it.add(swept([(0, 0.03, 0.056), (0, 0.02, 0.018), (0, -0.03, 0.014), (0, -0.05, 0.05)], 0.005, 6), BRASS, GOLD)
    it.add(block((-0.0235, 0.0, 0.062), (0.0235, 0.11, 0.095), 0.004), BRASS, GOLD)
    it.add(block((-0.003, 0.50, 0.118), (0.003, 0.512, 0.14), 0.001), POLISHED, RED_PAINT)
    it.marker('muzzle', (0, 0.56, 0.10))
    it.solid((-0.022, -0.15, 0.0), (0.022, 0.52, 0.11))
    it.grip((0, -0.118, 0.045))
    it.portrait(-74, 0, 0)
    it.save()


def duck():
    """Tin, and knows it. Looks along x."""
    it = Thing('TinDuck')
    body = [(-0.155, 0.10), (-0.185, 0.165), (-0.11, 0.145), (-0.03, 0.135), (0.015, 0.16), (0.02, 0.20), (0.045, 0.245), (0.09, 0.255),
            (0.125, 0.225), (0.125, 0.19), (0.10, 0.16), (0.115, 0.11), (0.085, 0.05), (0.02, 0.02), (-0.07, 0.02), (-0.13, 0.05)]
    it.add(cut_out(body, 0.022).at(0, 0, 0), POLISHED, (0.94, 0.55, 0.03))
    it.add(cut_out([(0.122, 0.215), (0.18, 0.20), (0.18, 0.185), (0.122, 0.185)], 0.018), POLISHED, (0.85, 0.10, 0.02))
    for side in (-1, 1):
        it.add(cut_out([(-0.10, 0.115), (0.03, 0.105), (0.02, 0.065), (-0.05, 0.055)], 0.006).at(0, side * 0.014, 0), POLISHED, (0.72, 0.30, 0.02))
        it.add(ahead(turned([(0.014, -0.002), (0.014, 0.002), (0, 0.002)], 10)).at(0.085, side * 0.013, 0.215), POLISHED, (0.9, 0.88, 0.8))
        it.add(ahead(turned([(0.007, -0.004), (0.007, 0.004), (0, 0.004)], 8)).at(0.088, side * 0.013, 0.215), POLISHED, (0.01, 0.01, 0.01))
    it.solid((-0.16, -0.03, 0.02), (0.14, 0.03, 0.25))
    it.save()


def pistol():
    it = Thing('WaterPistol')
    shell, tank = (0.02, 0.36, 0.42), (0.95, 0.42, 0.03)
    it.add(block((-0.022, -0.07, 0.06), (0.022, 0.14, 0.115), 0.014), POLISHED, shell)
    it.add(ahead(turned([(0.024, 0), (0.026, 0.02), (0.016, 0.05), (0.012, 0.055), (0.007, 0.06), (0, 0.05)], 14)).at(0, 0.13, 0.09), POLISHED, tank)
    it.add(turned([(0, 0), (0.036, 0.008), (0.042, 0.035), (0.036, 0.075), (0.016, 0.088), (0, 0.09)], 16).at(0, -0.01, 0.108), POLISHED, tank)
    it.add(swept([(0, -0.045, 0.07), (0, -0.055, 0.03), (0, -0.07, -0.035)], (0.021, 0.020, 0.024), 10), POLISHED, shell)
    it.add(swept([(0, 0.035, 0.062), (0, 0.03, 0.02), (0, -0.02, 0.012), (0, -0.045, 0.03)], 0.006, 6), POLISHED, shell)
    it.marker('muzzle', (0, 0.20, 0.09))
    it.solid((-0.024, -0.07, 0.055), (0.024, 0.18, 0.13))
    it.capsule((0, -0.075, -0.045), (0, -0.045, 0.07), 0.02)
    it.grip((0, -0.058, 0.025))
    it.portrait(-66)
    it.save()


def clown():
    """Mouth open, waiting. Faces backwards, at whoever plays."""
    it = Thing('ThirstyClown')
    it.add(turned(profile(0.17, 1.12, 12), 22).at(0, 0, 0), POLISHED, (0.80, 0.66, 0.54))
    it.add(ahead(turned([(0.075, 0), (0.082, 0.012), (0.066, 0.03), (0.055, 0.012)], 20)).at(0, -0.172, -0.06), POLISHED, (0.75, 0.03, 0.03))
    it.add(ahead(turned([(0.06, 0), (0, 0.0)], 18)).at(0, -0.171, -0.06), PAINT, (0.02, 0.004, 0.004))
    it.add(turned(profile(0.042), 14).at(0, -0.185, 0.035), POLISHED, (0.85, 0.04, 0.02))
    for side in (-1, 1):
        it.add(turned(profile(0.032, 1.5), 12).at(side * 0.062, -0.135, 0.085), POLISHED, (0.04, 0.25, 0.5))
        it.add(turned(profile(0.020, 1.3), 10).at(side * 0.060, -0.156, 0.085), POLISHED, (0.9, 0.88, 0.84))
        it.add(turned(profile(0.010), 8).at(side * 0.056, -0.173, 0.088), POLISHED, (0.01, 0.01, 0.01))
        for k, (dx, dz) in enumerate(((0.17, 0.02), (0.185, 0.08), (0.155, 0.13), (0.165, -0.04))):
            it.add(turned(profile(0.060), 10).at(side * dx, 0.03, dz), LEATHER, (0.92, 0.22, 0.02))
    it.add(turned([(0.075, 0), (0.06, 0.02), (0.045, 0.12), (0.03, 0.125), (0, 0.125)], 14).at(0, 0, 0.17), POLISHED, SEA)
    it.add(turned([(0.12, 0), (0.22, -0.025), (0.20, -0.04), (0.10, -0.02)], 18).at(0, 0, -0.17), LEATHER, IVORY)
    it.add(turned([(0.10, 0), (0.16, -0.02), (0.18, -0.16), (0, -0.16)], 16).at(0, 0.01, -0.19), LEATHER, SEA)
    it.ball((0, 0, 0), 0.18)
    it.save()


def jaw():
    """The lower half of a grin. Its upper edge bites at the origin; faces backwards."""
    it = Thing('BigJaw')
    for i in range(6):
        x = (i - 2.5) * 0.125
        it.add(box(0.112, 0.07, 0.17, 0.022).at(x, 0.0, -0.085 - 0.014 * (abs(i - 2.5) - 0.5)), POLISHED, SUN if i == 1 else (0.82, 0.76, 0.62))
    it.add(swept([(x, -0.01, -0.19 - 0.09 * (1 - (x / 0.46) ** 2)) for x in np.linspace(-0.46, 0.46, 13)],
                 [0.035 + 0.04 * (1 - (x / 0.46) ** 2) for x in np.linspace(-0.46, 0.46, 13)], 10), POLISHED, (0.70, 0.03, 0.03))
    it.add(block((-0.40, 0.0, -0.30), (0.40, 0.06, -0.13), 0.03), POLISHED, (0.55, 0.08, 0.08))
    it.solid((-0.42, -0.035, -0.32), (0.42, 0.05, 0.0))
    it.save()


def butt():
    """A round of straw on three legs; its middle is the origin, it faces backwards."""
    it = Thing('ArcheryButt')
    it.add(ahead(turned([(0, 0), (0.42, 0), (0.44, 0.03), (0.44, 0.09), (0.42, 0.12), (0, 0.12)], 30)), LEATHER, (0.60, 0.40, 0.16))
    for k, (r, tint) in enumerate(((0.40, IVORY), (0.31, (0.02, 0.02, 0.025)), (0.22, (0.03, 0.18, 0.50)), (0.14, (0.70, 0.03, 0.02)),
                                   (0.065, (0.95, 0.60, 0.04)))):
        it.add(ahead(turned([(0, 0), (r, 0), (r, 0.003 + 0.002 * k), (0, 0.003 + 0.002 * k)], 30)).at(0, -0.004 - 0.004 * k, 0), PAINT, tint)
    for x, y in ((-0.30, 0.06), (0.30, 0.06), (0, 0.5)):
        it.add(swept([(x * 0.4, 0.14, 0.30), (x * 1.25, y + 0.1, -1.15)], 0.022, 6), WOOD, WALNUT)
    it.solid((-0.40, 0, -0.40), (0.40, 0.12, 0.40))
    it.save()


def mallet():
    it = Thing('Mallet')
    it.add(rod(0.017, 0.62, 10), WOOD, OAK)
    it.add(turned(((0, -0.11), (0.062, -0.11), (0.07, -0.10), (0.07, 0.10), (0.062, 0.11), (0, 0.11)), 18).at(roll=90).at(0, 0, 0.66), PAINT,
           (0.45, 0.03, 0.02))
    for x in (-0.075, 0.075):
        it.add(turned(((0.072, -0.012), (0.074, 0), (0.072, 0.012)), 18).at(roll=90).at(x, 0, 0.66), BRASS, GOLD)
    it.breaks(6, inside=(WOOD, (0.95, 0.80, 0.58)), seed=5)
    it.capsule((0, 0, 0), (0, 0, 0.62), 0.02)
    it.solid((-0.11, -0.07, 0.59), (0.11, 0.07, 0.73))
    it.grip((0, 0, 0.10))
    it.save()


def plush(name, fur, pale, ears, times=1):
    """A prize that sits. It has seen things."""
    it = Thing(name)
    it.add(ball(0.15, 1.15).at(0, 0, 0.18), LEATHER, fur)
    it.add(ball(0.105, 1.1).at(0, 0.06, 0.18), LEATHER, pale)
    it.add(ball(0.125, 0.95).at(0, 0.01, 0.44), LEATHER, fur)
    it.add(ball(0.055, 0.8).at(0, 0.115, 0.41), LEATHER, pale)
    it.add(ball(0.018).at(0, 0.168, 0.428), POLISHED, EBONY)
    for x in (-1, 1):
        ears(it, x, fur, pale)
        it.add(ball(0.017).at(x * 0.045, 0.113, 0.475), POLISHED, EBONY)
        it.add(ball(0.055, 1.7).at(roll=x * 35).at(x * 0.155, 0.03, 0.26), LEATHER, fur)
        it.add(ball(0.062, 1.0).at(x * 0.09, 0.13, 0.062), LEATHER, fur)
        it.add(ball(0.045, 1.0).at(x * 0.09, 0.158, 0.062), LEATHER, pale)
    it.add(ball(0.034, 1.0).at(0.045, 0.098, 0.475), POLISHED, (0.16, 0.03, 0.12))  # a black eye
    it.add(ball(0.104, 0.62).at(0, 0.005, 0.338), LEATHER, fur)  # a neck, or the head would hang in the air
    it.add(swept([(0.112 * np.cos(a), 0.112 * np.sin(a) + 0.005, 0.335) for a in np.linspace(0, 2 * np.pi, 15)[:-1]], 0.018, 6, closed=True), LEATHER,
           (0.55, 0.03, 0.04))
    it.capsule((0, 0, 0.02), (0, 0, 0.55), 0.13)
    it.grip((0, -0.1, 0.25))
    if times != 1:
        it.grown(times)
    it.portrait(180)
    it.save()


def prizes():
    def round_ears(it, x, fur, pale):
        it.add(ball(0.045).at(x * 0.095, 0, 0.54), LEATHER, fur)

    def long_ears(it, x, fur, pale):
        it.add(ball(0.034, 3.2).at(roll=x * 14).at(x * 0.072, -0.01, 0.62), LEATHER, fur)
        it.add(ball(0.020, 4.2).at(roll=x * 14).at(x * 0.074, 0.020, 0.62), LEATHER, pale)

    plush('PrizeBear', (0.36, 0.17, 0.08), (0.72, 0.50, 0.30), round_ears)
    plush('PrizeRabbit', (0.80, 0.22, 0.36), (0.86, 0.66, 0.60), long_ears)


def grand_bear():
    """As tall as a man."""
    plush('GrandBear', (0.36, 0.17, 0.08), (0.72, 0.50, 0.30), lambda it, x, fur, pale: it.add(ball(0.045).at(x * 0.095, 0, 0.54), LEATHER, fur), times=3.1)


def dunk_seat():
    """Who sits here says what he likes, as long as nobody hits the disc. Seat and disc hang from their hinges; one stands before it and looks along y."""
    it = Thing('DunkSeat')
    wide, high, seat = 1.13, 2.62, 1.26
    for side in (-1, 1):
        for i in range(9):  # a sugar cane
            it.add(turned([(0.05, 0), (0.05, (high + 0.1) / 9)], 10).at(side * wide, 0.2, i * (high + 0.1) / 9), POLISHED, IVORY if i % 2 else RED_PAINT)
        it.add(turned([(0, 0), (0.15, 0), (0.15, 0.03), (0.06, 0.09)], 16).at(side * wide, 0.2, 0), BRASS, GOLD)
        it.add(turned(profile(0.085), 14).at(side * wide, 0.2, high + 0.16), BRASS, GOLD)
        it.solid((side * wide - 0.05, 0.15, 0), (side * wide + 0.05, 0.25, high))
    it.add(swept([(-wide, 0.2, seat - 0.06), (wide, 0.2, seat - 0.06)], 0.028, 8), BRASS, GOLD)
    it.add(block((-wide - 0.02, 0.17, high - 0.22), (wide + 0.02, 0.22, high + 0.14), 0.015), WOOD, SEA)
    it.solid((-wide, 0.17, seat - 0.09), (wide, 0.23, seat - 0.03))
    it.solid((-wide - 0.02, 0.17, high - 0.22), (wide + 0.02, 0.22, high + 0.14))
    it.add(letters('SINK THE LOUDMOUTH', 0.21).at(0, 0.165, high - 0.145), PAINT, SUN)

    board = Mesh()
    for i in range(4):
        board.add(block((-0.34, -0.46 + i * 0.115, -0.02), (0.34, -0.355 + i * 0.115, 0.02), 0.008), WOOD, RED_PAINT if i % 2 else SUN)
    for x in (-0.24, 0.24):
        board.add(block((x - 0.03, -0.46, -0.045), (x + 0.03, 0.02, -0.02), 0.004), BRASS, (0.16, 0.17, 0.20))
    it.part('part.seat', board, (0, 0.2, seat - 0.02))
    it.marker('sit', (0, 0.0, seat), (0, -1, 0))

    x, low = -wide - 0.42, 1.30
    it.add(swept([(-wide, 0.2, low), (x, 0.2, low)], 0.022, 8), BRASS, GOLD)
    disc = Mesh()
    disc.add(swept([(0, 0, 0), (0, 0, 0.22)], 0.018, 8), BRASS, (0.16, 0.17, 0.20))
    for i, (r, tint) in enumerate(((0.24, RED_PAINT), (0.17, IVORY), (0.10, RED_PAINT), (0.04, SUN))):
        disc.add(ahead(turned([(0, -0.012), (r, -0.012), (r, 0.012 + 0.004 * i), (0, 0.012 + 0.004 * i)], 24)).at(yaw=180).at(0, 0, 0.42), POLISHED, tint)
    it.part('part.disc', disc, (x, 0.2, low))
    it.save()


def popcorn():
    """One grain."""
    it = Thing('Popcorn')
    for at, r, tint in (((0, 0, 0), 0.010, (0.90, 0.62, 0.16)), ((0.009, 0.002, 0.006), 0.010, (0.95, 0.88, 0.66)),
                        ((-0.008, 0.005, 0.005), 0.009, (0.97, 0.91, 0.72)), ((0.000, -0.009, 0.006), 0.009, (0.96, 0.90, 0.70))):
        it.add(ball(r, 0.85, 7).at(*at), PAINT, tint)
    it.ball((0, 0, 0.003), 0.014)
    it.save()


def popcorn_machine():
    """A glass case on two wheels. What pops leaves by the pot on its roof."""
    it = Thing('PopcornMachine')
    it.add(block((-0.34, -0.25, 0.14), (0.34, 0.25, 0.64), 0.02), PAINT, RED_PAINT)
    for z in (0.17, 0.58):
        it.add(block((-0.35, -0.26, z), (0.35, 0.26, z + 0.035), 0.008), BRASS, GOLD)
    for side in (-1, 1):
        it.add(ahead(turned([(0, -0.02), (0.15, -0.02), (0.15, 0.02), (0, 0.02)], 22)).at(yaw=90).at(side * 0.375, 0.06, 0.15), WOOD, IVORY)
        it.add(ahead(turned([(0, -0.03), (0.04, -0.03), (0.04, 0.03), (0, 0.03)], 12)).at(yaw=90).at(side * 0.375, 0.06, 0.15), BRASS, GOLD)
        it.add(block((side * 0.28 - 0.02, -0.23, 0), (side * 0.28 + 0.02, -0.19, 0.16), 0.005), PAINT, RED_PAINT)
        for y in (-0.22, 0.22):
            it.add(block((side * 0.31 - 0.018, y - 0.018, 0.62), (side * 0.31 + 0.018, y + 0.018, 1.16), 0.005), BRASS, GOLD)
    random = np.random.default_rng(5)
    for i in range(70):  # a heap behind the glass
        x, y = random.uniform(-0.27, 0.27), random.uniform(-0.18, 0.18)
        it.add(ball(random.uniform(0.026, 0.036), 0.85, 7).at(x, y, 0.66 + 0.16 * (1 - abs(x) / 0.3) * random.uniform(0.5, 1)), PAINT,
               (0.95, 0.86, 0.60) if i % 4 else (0.92, 0.66, 0.20))
    it.add(block((-0.36, -0.27, 1.15), (0.36, 0.27, 1.21), 0.015), PAINT, RED_PAINT)
    it.add(turned([(0, 1.20), (0.10, 1.20), (0.15, 1.33), (0.135, 1.33), (0.09, 1.23), (0, 1.23)], 22), BRASS, GOLD)
    for i, letter in enumerate('POPCORN'):
        it.add(letters(letter, 0.13).at((i - 3) * 0.088, -0.252, 0.32), PAINT, IVORY)
    it.add(block((-0.305, -0.215, 0.64), (0.305, 0.215, 1.15), 0), Material('case', colour=(0.80, 0.92, 0.95), roughness=0.05, alpha=0.16))
    it.marker('muzzle', (0, 0, 1.34), (0, 0, 1))
    it.solid((-0.36, -0.27, 0), (0.36, 0.27, 1.22))
    it.grip((-0.2, -0.28, 0.66), thumb=(0, 0, 1), hands=('Left',))
    it.grip((0.2, -0.28, 0.66), thumb=(0, 0, 1), hands=('Right',))
    it.portrait(yaw=-25)
    it.save(wear=0.5)


ALL = (popcorn, popcorn_machine, balloons, basketball, pit_balls, hoop, striker, rifle, duck, pistol, clown, jaw, soft_ball, butt, mallet, prizes,
       grand_bear, dunk_seat)
