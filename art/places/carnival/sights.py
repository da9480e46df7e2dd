"""What is at the fair beside the games: a wheel to be tied to, a pit of balls, a hill of prizes, beer, sugar, and the gate."""
import numpy as np

from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, cut_out, draped, rod, swept, turned

import fronts
import street
from main_menu import seen
from props import FAR_CREAM, FAR_RED, big_wheel

from .plan import *
from .square import EDGE, FESTOON



def wheel_of_death(fair):
    """He is tied to it, it turns, knives fly. The disc is the game's."""
    at, radius, middle = fair.corner(*WHEEL, yaw=WEST), 1.12, 1.45
    disc = Mesh()
    for i, (outer, inner) in enumerate(((1.12, 0.90), (0.90, 0.62), (0.62, 0.34), (0.34, 0.0))):
        for k in range(12):
            ring = turned(((outer, 0.0), (outer, 0.05), (inner, 0.05)), 3, turn=30).at(yaw=k * 30)
            disc.add(ring.at(pitch=90), WOOD, RED if (i + k) % 2 else CREAM)
    disc.add(turned(((1.12, -0.01), (1.17, 0.0), (1.17, 0.05), (1.12, 0.065)), 40).at(pitch=90), BRASS, GOLD)
    for sx, sz in ((-0.68, 0.60), (0.68, 0.60), (-0.36, -0.88), (0.36, -0.88)):
        strap = [(sx + 0.09 * np.cos(a), -0.05 - 0.05 * np.sin(a) ** 2, sz + 0.03 * np.sin(a)) for a in np.linspace(0, 2 * np.pi, 11)[:-1]]
        disc.add(swept(strap, 0.014, 5, closed=True), LEATHER, (0.16, 0.07, 0.03))
    at.part('wheel', disc, (0, 0.42, middle))
    at.marker('wheel', 0, 0.36, middle, 180)
    at.add(block((-1.5, 0.05, 0), (1.5, 1.1, 0.12), 0.015, without='-z'), WOOD, OX, 0.7)
    at.add(block((-0.16, 0.55, 0), (0.16, 0.75, middle + 0.1), 0.02, without='-z'), WOOD, WALNUT, 0.5)
    at.solid('stage', (-1.3, 0.3, 0), (1.3, 1.4, 3))
    for i in range(14):  # a curtain behind it, pulled aside at the ends
        a, b = (-1.5 + 3.0 * (i + k) / 14 for k in (0, 1))
        fold = [(a, 1.05 + 0.07 * (i % 2)), (b, 1.05 + 0.07 * ((i + 1) % 2))]
        cloth = draped(fold, 0.1, 3.15)
        at.add(cloth + cloth.inside_out(), LEATHER, PLUM if i % 2 else (0.32, 0.05, 0.22), 0.6)
    for side in (-1, 1):
        at.add(rod(0.06, 3.2, 10).at(side * 1.5, 0.1, 0), BRASS, GOLD, 0.5)
        at.solid('post', (side * 1.5 - 0.06, 0.04, 0), (side * 1.5 + 0.06, 0.16, 3))
        at.marker('wheel.bulb.', side * 1.5, 0.1, 3.28)
    at.add(block((-1.6, 0.04, 2.95), (1.6, 0.12, 3.45), 0.02), WOOD, OX, 0.8)
    fronts.lettered(at.deeper(0.02), 'TRUST ME', (0, 0, 3.06), 0.25, 'red', 26, radius=0.013)
    for x in (-1.2, 1.2):
        at.lamp((x, -0.5, 3.3), 150, (1.0, 0.30, 0.34), 'SPOT', aim=(0, 0.6, 1.3), size=0.15, spread=70, glow=0.3)


def pit(fair):
    """A tub of balls. Its front is a step: whoever has fallen in also finds the way out."""
    x, y, wide, deep = PIT
    step, rim, thick = 0.15, 0.45, 0.1
    blue, orange, red = (0.02, 0.30, 0.62), (0.90, 0.48, 0.02), (0.80, 0.05, 0.05)
    for i, (x0, y0, x1, y1, high, tint) in enumerate((
            (-wide - thick, -deep - thick, wide + thick, -deep, rim, blue), (-wide - thick, deep, wide + thick, deep + thick, rim, red),
            (wide, -deep, wide + thick, deep, rim, orange), (-wide - thick, -deep, -wide, deep, step, orange))):
        fair.add(block((x + x0, y + y0, 0), (x + x1, y + y1, high), 0.03, without='-z'), POLISHED, tint, 0.7)
        fair.solid('pit' if high > step else 'ground.pit', (x + x0, y + y0, 0), (x + x1, y + y1, high))
    fair.add(block((x - wide, y - deep, 0), (x + wide, y + deep, 0.10), without='-z-x+x-y+y'), PAINT, (0.30, 0.05, 0.12), 0.5)
    fair.solid('ground.pit', (x - wide, y - deep, 0), (x + wide, y + deep, 0.10))
    fair.marker('pit', x, y, 0.45, 0, size=(wide * 2, deep * 2, 0.7))
    for i, px in enumerate(np.linspace(-wide + 0.12, wide - 0.12, 6)):
        for j, py in enumerate(np.linspace(-deep + 0.12, deep - 0.12, 7)):
            fair.marker('pit.ball.', x + px, y + py, 0.14 + 0.04 * ((i * 3 + j * 5) % 4))
    back = fair.corner(SIDE, y, yaw=EAST)
    back.add(block((-deep - 0.3, 0.1, 0), (deep + 0.3, 0.16, 2.2), 0.01, without='-z'), WOOD, NAVY, 0.7)
    fronts.lettered(back.deeper(0.08), 'THE DEEP END', (0, 0, 1.6), 0.19, 'blue', 30, radius=0.012)
    for i in range(5):  # waves
        wave = [(-deep - 0.2 + (deep * 2 + 0.4) * t, 0.075, 0.75 + 0.14 * i + 0.04 * np.sin(t * 20 + i)) for t in np.linspace(0, 1, 21)]
        back.add(swept(wave, 0.02, 4), PAINT, (0.03, 0.22 + 0.05 * i, 0.42), 0.2)


def prizes(fair):
    """A cake of two tiers, and on it all that one can win. It holds until somebody touches it."""
    x, y = PILE
    for r, low, high, tint in ((0.78, 0, 0.30, RED), (0.50, 0.30, 0.62, CREAM)):
        fair.add(turned(((r, low), (r, high - 0.05), (r + 0.04, high - 0.04), (r + 0.04, high), (0, high)), 28).at(x, y, 0), WOOD, tint, 1.2)
        for i in range(round(r * 26)):
            a = 2 * np.pi * i / round(r * 26)
            fair.add(turned(((0, -0.022), (0.022, 0), (0, 0.022)), 6).at(x + (r + 0.03) * np.cos(a), y + (r + 0.03) * np.sin(a), high - 0.09),
                     FESTOON, detail=0.05)
        s = r * 0.72
        fair.solid('prizes', (x - s, y - s, low), (x + s, y + s, high))
        fair.solid('prizes', (x - r, y - r * 0.4, low), (x + r, y + r * 0.4, high))
        fair.solid('prizes', (x - r * 0.4, y - r, low), (x + r * 0.4, y + r, high))
    for ring, (count, r, z) in enumerate(((9, 0.64, 0.30), (5, 0.33, 0.62), (1, 0.0, 1.05))):
        for i in range(count):
            a = 360 * i / count + ring * 20
            fair.marker('prize.', x + r * np.sin(np.radians(a)), y + r * np.cos(np.radians(a)), z, a if count > 1 else 180)
    fair.marker('pile', x, y, 0.75, 0, size=(1.75, 1.75, 1.5))
    fair.lamp((x, y - 0.2, 3.3), 240, WARM_BULB, 'SPOT', aim=(x, y, 0.5), size=0.15, spread=50)


def beer(fair):
    """Every fair has one stand that matters."""
    x, y, half = BEER
    at = fair.corner(x, y, yaw=180)
    at.add(block((-half, 0, 0), (half, 0.42, 1.0), 0.02, without='-z'), WOOD, WALNUT, 0.8)
    for i in range(9):
        a, b = (-half + half * 2 * (i + k) / 9 for k in (0.06, 0.94))
        at.add(block((a, -0.02, 0.12), (b, 0.02, 0.9), 0.01), WOOD, NAVY if i % 2 else CREAM, 0.7)
    at.add(block((-half - 0.06, -0.08, 1.0), (half + 0.06, 0.48, 1.05), 0.016), WOOD, (0.62, 0.36, 0.17), 1.2)
    at.solid('beer', (-half - 0.06, -0.08, 0), (half + 0.06, 0.7, 1.05))
    for x in (-0.14, 0.14):  # the tap
        at.add(rod(0.022, 0.36, 10).at(x, 0.38, 1.05), BRASS, GOLD, 0.4)
    at.add(block((-0.24, 0.35, 1.39), (0.24, 0.41, 1.47), 0.02), BRASS, GOLD, 0.5)
    for x in (-0.15, 0.0, 0.15):
        at.add(swept([(x, 0.35, 1.42), (x, 0.27, 1.42), (x, 0.26, 1.35)], 0.012, 6), BRASS, STEEL, 0.2)
        at.add(rod(0.014, 0.15, 8, top=0.022).at(x, 0.32, 1.46), POLISHED, RED if x else CREAM, 0.2)
    for side in (-1, 1):
        at.add(rod(0.035, 2.77, 8).at(side * half, 0.05, 0), BRASS, GOLD, 0.4)
    fronts.awning(at.deeper(0.5), half * 2 + 0.3, 2.92, 0.55, (NAVY, CREAM), tilt=0.35)
    at.add(block((-half, 0.0, 2.05), (half, 0.05, 2.42), 0.015), WOOD, OX, 0.8)
    fronts.lettered(at.deeper(-0.02), 'COLD BEER', (0, 0, 2.12), 0.22, 'green', 26, radius=0.012)
    at.lamp((0, -0.4, 2.35), 110, WARM_BULB, 'AREA', aim=(0, 0.2, 0.8), size=(2.0, 0.3), glow=0.4)
    for i in range(7):
        at.marker('bottle.' if i % 3 else 'pint.', -1.1 + i * 0.36, 0.14, 1.052)
    at.marker('egg', 1.2, 0.32, 1.052)             # between barrel and till nobody ever looks
    for px in (-0.9, 0.0, 0.9):
        at.marker('stool.', px, -0.42, 0)


def slates(fair):
    """One for the game's messages, one for what the beer costs."""
    for i, (x, y, yaw, kind) in enumerate(((-2.2, GATE + 0.35, 190, 'chalkText'), (-6.75, -9.0, -70, 'slate'))):
        at = fair.corner(x, y, yaw=yaw)
        at.add(block((-0.42, -0.02, 0.35), (0.42, 0.0, 1.45), 0.006), PAINT, (0.020, 0.026, 0.024), 1.0)
        for px in (-0.45, 0.41):
            at.add(block((px, -0.035, 0), (px + 0.04, 0.015, 1.5), 0.008, without='-z'), WOOD, OAK, 0.6)
        for pz in (0.31, 1.45):
            at.add(block((-0.45, -0.035, pz), (0.45, 0.015, pz + 0.05), 0.008), WOOD, OAK, 0.6)
        at.marker(kind, 0, -0.026, 0.92, size=(0.78, 0.02, 0.95))


def sugar(fair):
    """A cart with two large wheels, for candy floss."""
    at = fair.corner(*SUGAR, yaw=180)
    pink, mint = (0.80, 0.24, 0.38), (0.30, 0.62, 0.50)
    at.add(block((-0.62, 0, 0.35), (0.62, 0.6, 0.95), 0.03), POLISHED, pink, 0.9)
    at.add(block((-0.68, -0.05, 0.95), (0.68, 0.65, 1.0), 0.015), POLISHED, CREAM, 0.8)
    at.add(turned(((0.30, 0), (0.34, 0.16), (0.31, 0.17), (0.24, 0.05), (0, 0.05)), 22).at(-0.22, 0.3, 1.0), BRASS, STEEL, 0.5)
    for side in (-1, 1):
        wheel = [(side * 0.66, 0.3 + 0.33 * np.cos(a), 0.34 + 0.33 * np.sin(a)) for a in np.linspace(0, 2 * np.pi, 21)[:-1]]
        at.add(swept(wheel, 0.022, 6, closed=True), PAINT, mint, 0.3)
        for a in np.linspace(0, np.pi, 5)[:-1]:
            at.add(swept([(side * 0.66, 0.3 + 0.32 * np.cos(a + k), 0.34 + 0.32 * np.sin(a + k)) for k in (0, np.pi)], 0.012, 4), PAINT, mint, 0.2)
        for y in (0.05, 0.55):  # up to the cloth
            at.add(rod(0.02, 1.4 - (0.62 - y) * 0.3, 6).at(side * 0.62, y, 1.0), BRASS, GOLD, 0.2)
    fronts.awning(at.deeper(0.62), 1.5, 2.4, 0.75, (pink, CREAM), tilt=0.3)
    at.solid('sugar', (-0.7, -0.05, 0), (0.7, 0.7, 1.0))
    at.lamp((0, 0.3, 2.0), 60, (1.0, 0.45, 0.55), 'AREA', aim=(0, 0.3, 1.0), size=(1.0, 0.3), glow=0.15)


def fortune(fair):
    """Her table, with a ball on it."""
    at = fair.corner(*ZORA, yaw=WEST)              # as she sits: her table is before her
    at.marker('SaloonChair.', 0, 0, 0)
    folds = [((0.42 + 0.03 * (i % 2)) * np.cos(a), 0.72 + (0.42 + 0.03 * (i % 2)) * np.sin(a)) for i, a in enumerate(np.linspace(0, 2 * np.pi, 25))]
    at.add(draped(folds[::-1], 0.04, 0.74), LEATHER, (0.30, 0.03, 0.30), 0.6)
    at.add(turned(((0.455, 0), (0.455, 0.02), (0, 0.02)), 24).at(0, 0.72, 0.735), LEATHER, (0.30, 0.03, 0.30), 0.8)
    at.solid('fortune', (-0.4, 0.34, 0), (0.4, 1.12, 0.755))
    at.marker('FortuneBall.', 0, 0.72, 0.757)
    for x in (-0.28, 0.28):
        at.add(turned(((0.02, 0), (0.02, 0.11), (0.004, 0.115), (0.008, 0.13), (0, 0.15)), 8).at(x, 0.8, 0.755), BULB, detail=0.1)
    at.lamp((0, 0.8, 1.15), 16, (0.8, 0.3, 1.0), size=0.1, glow=0.25)


def gate(fair):
    """From inside: posts like sugar canes, an arch of bulbs, a fence, and the road home."""
    at, spring, rise, half = fair.corner(0, GATE), 2.45, 0.75, GATE_HALF
    for x in (-half, half):
        for i in range(10):
            at.add(turned(((0.13, 0), (0.13, spring / 10)), 12).at(x, 0, i * spring / 10), PAINT, RED if i % 2 else CREAM, 0.4)
        at.add(turned(((0, 0), (0.2, 0.02), (0.2, 0.08), (0.1, 0.12), (0.13, 0.22), (0, 0.36)), 12).at(x, 0, spring), BRASS, GOLD, 0.4)
        at.solid('gatepost', (x - 0.13, -0.13, 0), (x + 0.13, 0.13, 3))
    arch = lambda r, n=17: [((half + r) * np.sin(a), (rise + r) * np.cos(a)) for a in np.linspace(-np.pi / 2, np.pi / 2, n)]
    at.add(cut_out(arch(0.26) + arch(-0.22)[::-1], 0.08).at(0, -0.04, spring + 0.1), PAINT, OX, 0.7)
    for r in (0.2, -0.16):
        for x, z in arch(r, 22)[1:-1]:
            for y in (-0.05, 0.05):  # on both its sides
                at.add(turned(((0, -0.03), (0.03, 0), (0, 0.03)), 4).at(x, y, spring + 0.1 + z), FESTOON, detail=0.05)
    at.add(block((-1.12, -0.06, spring + 0.1), (1.12, -0.02, spring + 0.5), 0.01), WOOD, NIGHT, 0.5)
    fronts.lettered(fair.corner(0, GATE + 0.06, yaw=180), 'COME AGAIN', (0, 0, spring + 0.20), 0.19, 'amber', 40, radius=0.014)
    for side in (-1, 1):
        for i in range(19):
            x = side * (half + 0.3 + i * 0.4)
            at.add(block((x - 0.17, -0.02, 0), (x + 0.17, 0.02, 1.5 + 0.1 * (i % 2)), 0.008, without='-z'), WOOD, RED if i % 2 else CREAM, 0.6)
        fair.solid('fence', (side * half, GATE - 0.1, 0), (side * EDGE, GATE + 0.1, 1.6))
        fair.solid('bound.fence', (side * half, GATE - 0.1, 1.6), (side * EDGE, GATE + 0.1, 3))  # what is thrown flies over it, nobody climbs it
    seen.sights(fair.corner(seen.GATE, GATE - 0.15 + seen.END, yaw=180), seen.carnival)
    fair.ground('.street', [(-EDGE, STREET - 0.6, 0), (EDGE, STREET - 0.6, 0), (EDGE, GATE, 0), (-EDGE, GATE, 0)], [(0, 1, 2, 3)])
    for low, high in (((-EDGE, STREET - 0.9, 0), (EDGE, STREET - 0.6, 3)), ((-EDGE, STREET, 0), (-5.9, GATE, 3)), ((6.1, STREET, 0), (EDGE, GATE, 3))):
        fair.solid('bound', low, high)


def horizon(fair):
    big_wheel(fair, 1.6, 17.5, 8.0, 6.4)
    for x, y, r, h in ((-9.5, 13.5, 4.2, 5.6), (11.5, 14.0, 4.6, 6.2), (-17, 3, 4.0, 5.2), (17.5, 1, 4.2, 5.6), (-16, -8.7, 4, 5.4), (14, -6.0, 4.2, 5.8)):
        big_top(fair, x, y, r, h)
    street.sky(fair, (0, -2), 36.0)
    for piece in fair.backdrop.pieces[-2:]:
        piece.tint = (1.30, 0.50, 1.75)


def big_top(fair, x, y, r, h):
    """A tent, dark enough to be far."""
    side = [(r, 0), (r, h * 0.42), (r * 1.06, h * 0.43), (r * 0.45, h * 0.68), (r * 0.12, h * 0.92), (0, h)]
    for i in range(16):
        fair.backdrop.add(turned(side, 2, turn=22.5).at(yaw=i * 22.5).at(x, y, -0.1), FAR_RED if i % 2 else FAR_CREAM)
    for i in range(18):
        a = 2 * np.pi * i / 18
        fair.backdrop.add(turned(((0, -0.10), (0.10, 0), (0, 0.10)), 4).at(x + r * 1.05 * np.cos(a), y + r * 1.05 * np.sin(a), h * 0.43 - 0.12), FESTOON)
