"""Walls, ceiling, doors, stairs and gallery."""
import numpy as np

from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, cut_out, draped, swept, turned

from fittings import casing, newel, oil_lamp, panelling, picture, pierced, railing, stairs, window

from .outside import veranda
from .paint import DAMASK, FLOORBOARDS, SIDING
from .plan import *

PROUD = 0.012  # by which a door frame covers the ends of its wall: in one plane both would show in shreds


def shell(place):
    place.add(block((WEST, SOUTH, -0.1), (EAST, NORTH, 0), without='-z+x-x+y-y', grain='x'), FLOORBOARDS)
    place.ground('.boards', [(WEST - 0.3, SOUTH, 0), (EAST, SOUTH, 0), (EAST, NORTH, 0), (WEST - 0.3, NORTH, 0)], [(0, 1, 2, 3)])
    middle, half = (WEST + EAST) / 2, (EAST - WEST) / 2
    for name, x, y, yaw, w, doors in (('north', middle, NORTH, 0, half, []), ('back', EAST, 0, 90, 5.0, [KITCHEN]), ('south', middle, SOUTH, 180, half, [])):
        wall = place.corner(x, y, yaw=yaw)
        pierced(wall, -w, w, CEILING, 0.2, doors, DAMASK, PAPER, 0.8, without='+y-z+z', solid=f'wall.{name}')
        wall.add(block((-w, -0.09, CEILING - 0.16), (w, 0, CEILING), 0.03, without='+y+z'), WOOD, CHESTNUT, 0.4)
    kitchen(place.corner(EAST, 0, yaw=90))
    place.solid('ceiling', (WEST, SOUTH, CEILING), (EAST, NORTH, CEILING + 0.3))
    place.add(block((WEST, SOUTH, CEILING), (EAST, NORTH, CEILING + 0.1), without='+z+x-x+y-y', grain='y'), SIDING, (0.40, 0.27, 0.18), 0.35)
    roof = block((WEST - 0.2, SOUTH - 0.2, CEILING + 0.1), (EAST + 0.2, NORTH + 0.2, CEILING + 0.2), without='-z')
    place.add(roof, WOOD, WALNUT, 0.03)  # keeps the sun out of the seams
    for x in (-3.4, -1.2, 1.0, 3.2, 5.4):
        place.add(block((x - 0.1, SOUTH, CEILING - 0.24), (x + 0.1, NORTH, CEILING), 0.012, without='+z'), WOOD, WALNUT, 0.4)
    north, back, south = place.corner(0, NORTH), place.corner(EAST, 0, yaw=90), place.corner(0, SOUTH, yaw=180)
    for wall, x0, x1 in ((north, WEST, FOOT), (back, -BANISTER, KITCHEN[0] - 0.1), (back, KITCHEN[1] + 0.1, 5.0),
                         (south, -EAST, -BAR_MIDDLE - BAR_HALF), (south, -BAR_MIDDLE + BAR_HALF, -WEST)):
        panelling(wall, x0, x1, field=CHESTNUT)


def kitchen(wall, deep=1.5):
    """As much of it as newcomers need to come out of, and a curtain that hides the rest."""
    x0, x1, _, high = KITCHEN
    for low, top in (((x0 - 0.3, 0.2, -0.1), (x1 + 0.3, deep, 0)), ((x0 - 0.3, 0.2, high + 0.2), (x1 + 0.3, deep, high + 0.3)),
                     ((x0 - 0.4, 0.2, 0), (x0 - 0.3, deep, high + 0.3)), ((x1 + 0.3, 0.2, 0), (x1 + 0.4, deep, high + 0.3)),
                     ((x0 - 0.3, deep, 0), (x1 + 0.3, deep + 0.1, high + 0.3))):
        wall.add(block(low, top), SIDING, (0.45, 0.33, 0.22), 0.3)
    wall.solid('kitchen', (x0 - 0.5, deep, 0), (x1 + 0.5, deep + 0.3, 3))
    for x in (x0 - 0.3, x1 + 0.5):
        wall.solid('kitchen', (x - 0.2, 0.2, 0), (x, deep, 3))
    wall.place.ground('.tiles.kitchen', [wall.point(x, y) for x, y in ((x0, deep), (x0, 0), (x1, 0), (x1, deep))], [(0, 1, 2, 3)])
    for x in (x0 - 0.09 + PROUD, x1 - PROUD):
        wall.add(block((x, -0.04, 0), (x + 0.09, 0.2, high), 0.01, without='-z'), WOOD, CHESTNUT, 0.7)
    wall.add(block((x0 - 0.13, -0.05, high - PROUD), (x1 + 0.13, 0.2, high + 0.12 - PROUD), 0.012), WOOD, CHESTNUT, 0.7)
    for side, a, b in ((1, x0, x0 + 0.22), (-1, x1 - 0.22, x1)):
        folds = [(x, 0.16 + 0.03 * np.sin(i * 1.9)) for i, x in enumerate(np.linspace(a, b, 9))]
        wall.add(draped(folds, 0.1, high - 0.05), LEATHER, (0.36, 0.07, 0.05), 0.4)
    wall.lamp(((x0 + x1) / 2, deep - 0.3, high - 0.1), 30, WARM, size=0.1)


def street_wall(place):
    """Wallpaper inside, boards outside, the same openings."""
    inside = place.corner(WEST, 0, yaw=-90)
    openings = [(-DOORWAY, DOORWAY, 0, DOOR_HEIGHT), *((a, b, SILL, LINTEL) for a, b in WINDOWS),
                *((a, b, UPPER_SILL, UPPER_LINTEL) for a, b in UPSTAIRS)]
    pierced(inside, SOUTH, NORTH, CEILING, 0.1, openings, DAMASK, PAPER, 0.8, without='+y', solid='wall.street')
    pierced(inside.deeper(0.1), SOUTH - 0.15, NORTH + 0.15, CEILING, 0.15, openings, SIDING, PAINTED, 0.6, without='-y')
    for a, b in WINDOWS:
        window(inside, a, b, SILL, LINTEL, 0.25, CHESTNUT)
        casing(inside, a, b, SILL, LINTEL, CHESTNUT)
    for a, b in UPSTAIRS:
        window(inside, a, b, UPPER_SILL, UPPER_LINTEL, 0.25, CHESTNUT, panes=False, bars=2)
        casing(inside, a, b, UPPER_SILL, UPPER_LINTEL, CHESTNUT)
    for x0, x1 in ((SOUTH, -DOORWAY - 0.1), (DOORWAY + 0.1, NORTH)):
        panelling(inside, x0, x1, SILL - 0.05, field=CHESTNUT)
    for side in (-1, 1):
        inside.add(block((side * (DOORWAY - PROUD), -0.04, 0), (side * (DOORWAY + 0.11 - PROUD), 0.3, DOOR_HEIGHT), 0.012, without='-z'), WOOD, CHESTNUT)
    inside.add(block((-DOORWAY - 0.13, -0.05, DOOR_HEIGHT - PROUD), (DOORWAY + 0.13, 0.31, DOOR_HEIGHT + 0.13 - PROUD), 0.014), WOOD, CHESTNUT)
    place.add(block((FRONT, -DOORWAY, -0.1), (WEST, DOORWAY, 0.003), without='-z'), WOOD, WALNUT)
    for side, name in ((1, 'left'), (-1, 'right')):
        door = place.part(f'door.{name}', batwing(side), (WEST - 0.12, side * (DOORWAY - 0.01), 0), yaw=180)
        door.solid('leaf', (-0.025, side * 0.02, 0.42), (0.025, side * (DOORWAY - 0.03), 1.55))


def batwing(side):
    """Half of the swing doors, hung at its own origin; it points along `side` × y."""
    leaf, width = Mesh(), DOORWAY - 0.025
    at = lambda y0, y1, z0, z1, t, edge=0.008: block((-t, side * y0, z0), (t, side * y1, z1), edge)
    crest = lambda y: 1.42 + 0.16 * np.cos(np.pi * y / width)  # high at the post
    foot = lambda y: 0.50 - 0.08 * np.cos(np.pi * y / width)
    for y0, y1 in ((0.02, 0.11), (width - 0.09, width)):
        leaf.add(at(y0, y1, foot(y0), crest(y0), 0.022), WOOD, OAK)
    ys = np.linspace(0.1, width - 0.08, 9)
    for low, high in ((lambda y: crest(y) - 0.11, crest), (foot, lambda y: foot(y) + 0.11)):
        outline = [(side * y, low(y)) for y in ys] + [(side * y, high(y)) for y in ys[::-1]]
        leaf.add(cut_out(outline[::side], 0.04).at(0, -0.02).at(yaw=-90), WOOD, OAK)
    leaf.add(at(0.1, width - 0.08, 0.94, 1.02, 0.02), WOOD, OAK)
    for z in np.arange(0.60, 1.40, 0.052):
        if abs(z - 0.98) > 0.06 and foot(0.4) + 0.06 < z < crest(width * 0.6) - 0.08:
            leaf.add(block((-0.02, side * 0.1, -0.005), (0.02, side * (width - 0.08), 0.005)).at(roll=38).at(0, 0, z), WOOD, (0.70, 0.53, 0.35))
    for z in (0.62, 1.3):
        leaf.add(swept(((0, side * 0.005, z - 0.05), (0, side * 0.005, z + 0.05)), 0.018, 8), BRASS, GOLD)
    return leaf


def gallery(place):
    """The floor above: over the piano, with rooms that nobody asks about. Its railing is made of things, and gives way."""
    floor = block((EDGE, SOUTH, GALLERY - 0.06), (EAST, NORTH, GALLERY), 0.01, grain='y', without='+x-y+y')
    place.add(floor, FLOORBOARDS, (0.9, 0.8, 0.7), 0.7)
    place.add(block((EDGE - 0.03, SOUTH, GALLERY - 0.34), (EDGE + 0.11, NORTH, GALLERY - 0.05), 0.012, without='-y+y'), WOOD, CHESTNUT, 0.9)
    place.add(block((EDGE - 0.05, SOUTH, GALLERY - 0.10), (EDGE, NORTH, GALLERY - 0.02), 0.012, without='-y+y'), PAINT, IVORY, 0.6)
    for y in np.arange(SOUTH + 0.5, NORTH, 1.0):
        place.add(block((EDGE + 0.1, y - 0.06, GALLERY - 0.24), (EAST, y + 0.06, GALLERY - 0.05), without='+x+z-x'), WOOD, WALNUT, 0.4)
    for y in np.arange(SOUTH + 0.5, NORTH, 0.5):
        place.add(block((EDGE - 0.045, y - 0.09, GALLERY - 0.27), (EDGE - 0.02, y + 0.09, GALLERY - 0.15), 0.01), WOOD, WALNUT, 0.3)
    place.solid('ground.gallery', (EDGE, SOUTH, GALLERY - 0.3), (EAST, NORTH, GALLERY))
    for y in (-3.25, 0.25, 3.6):
        column(place, EDGE + 0.06, y, GALLERY - 0.34)

    stairs(place, FOOT, BANISTER, NORTH, STEPS, GALLERY / STEPS, TREAD, CHESTNUT)
    railing(place, (FOOT + 0.1, BANISTER + 0.05, GALLERY / STEPS), (EDGE, BANISTER + 0.05, GALLERY), tint=CHESTNUT, pitch=0.14)
    newel(place, FOOT + 0.03, BANISTER + 0.05, 0.17, 1.12, CHESTNUT)
    for i in range(STEPS):
        x, z = FOOT + i * TREAD, (i + 1) * GALLERY / STEPS
        aside = 0.12 if z < 1.5 else 0  # no eye gets between the posts; higher up it only needs room, beside the bull
        place.solid('banister', (x, BANISTER - aside, z), (x + TREAD, BANISTER + 0.11, z + 0.95))
    for y in RAILING:
        newel(place, EDGE + 0.04, y if y > SOUTH else y + 0.06, GALLERY, 1.0, CHESTNUT)
    for a, b in zip(RAILING, RAILING[1:]):
        place.marker('Railing.', EDGE + 0.04, (a + b) / 2, GALLERY, -90)

    back = place.corner(EAST, 0, yaw=90)
    for i, x in enumerate((-2.6, 0.2, 3.0)):
        door(back, x, GALLERY)
        oil_lamp(back, x + 1.3, GALLERY + 1.75, 32)


def column(place, x, y, high):
    place.add(block((x - 0.11, y - 0.11, 0), (x + 0.11, y + 0.11, 0.3), 0.012, without='-z'), WOOD, CHESTNUT, 0.7)
    shaft = ((0.095, 0.3), (0.075, 0.36), (0.085, 0.5), (0.068, high - 0.35), (0.09, high - 0.31), (0.075, high - 0.27), (0.12, high - 0.1), (0.12, high))
    place.add(turned(shaft, 14).at(x, y), PAINT, IVORY, 0.8)
    place.solid('column', (x - 0.1, y - 0.1, 0), (x + 0.1, y + 0.1, high))


def door(wall, x, z, width=0.86, high=2.05):
    w = width / 2
    wall.add(block((x - w, -0.03, z), (x + w, 0, z + high), without='+y-z'), WOOD, WALNUT, 0.6)
    for z0, z1 in ((0.14, 0.92), (1.08, 1.92)):
        for x0 in (-w + 0.09, 0.04):
            wall.add(block((x + x0, -0.045, z + z0), (x + x0 + w - 0.13, -0.01, z + z1), 0.012, without='+y'), WOOD, CHESTNUT, 0.5)
    for x0, x1 in ((-w - 0.1, -w), (w, w + 0.1)):
        wall.add(block((x + x0, -0.06, z), (x + x1, 0, z + high + 0.1), 0.01, without='+y-z'), PAINT, IVORY, 0.5)
    wall.add(block((x - w - 0.14, -0.08, z + high), (x + w + 0.14, 0, z + high + 0.13), 0.012, without='+y'), PAINT, IVORY, 0.5)
    wall.add(turned(((0.015, 0), (0.015, 0.02), (0.03, 0.04), (0, 0.065)), 8).at(x + w - 0.08, -0.03, z + 1.0, pitch=90), BRASS, GOLD, 0.2)


def facade(place):
    """The saloon as the street sees it."""
    front = place.corner(FRONT, 0, yaw=90)
    half = NORTH + 0.15
    outline = ((-half, 0), (half, 0), (half, 0.6), (2.9, 0.6), (2.4, 1.25), (-2.4, 1.25), (-2.9, 0.6), (-half, 0.6))
    front.add(cut_out(outline, 0.2).at(0, 0, CEILING), SIDING, PAINTED, 0.5)
    for x0, x1, z in ((-half, -2.9, 0.6), (2.9, half, 0.6), (-2.4, 2.4, 1.25)):
        front.add(block((x0 - 0.06, -0.14, CEILING + z - 0.06), (x1 + 0.06, 0.24, CEILING + z + 0.06), 0.01), PAINT, TRIM, 0.4)
    front.add(block((-half, -0.1, CEILING - 0.12), (half, 0, CEILING + 0.02), 0.012), PAINT, TRIM, 0.4)
    for x in (-half, half):
        front.add(block((x - 0.11, -0.04, 0), (x + 0.11, 0.1, CEILING + 0.6), without='-z'), PAINT, TRIM, 0.4)
    picture(front, 0, CEILING + 0.52, 4.3, 'saloonSign', frame=TRIM)
    veranda(front, -half, half, 2.45, 2.95, TRIM, 0.5, posts=(-4.9, -2.9, -1.25, 1.25, 2.9, 4.9), solid=True)
    for x in (-1.25, 1.25):
        oil_lamp(front, x, 2.15, 45)
