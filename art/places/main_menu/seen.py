"""The street as it is seen from the places round it: the same fronts in the same order, each at its distance. It is wider than the one that is
walked on, because they have more room inside than outside.

Measures are those of somebody who looks up the street at the first bar: x to the right, y ahead, and it ends at y = 0.
"""
import numpy as np

from kit.materials import *
from kit.shapes import Shape, block, from_afar, rotation

from fronts import house
from props import IRONWORK
from saloon.paint import DAMASK
from saloon.plan import PAPER
from shops import ground_floor
from street import sky, street_lamp

from . import festoon
from .bars import alley_bar, modern_bar, rooftop_bar, saloon_bar
from .town import airport_bus, carnival, corner_store, police_station

HALF, END, BEYOND = 7.2, -18.7, -28.0      # to the houses on both sides, to the bus, to where one sees no farther
LANE = (0.1, 3.9)
DOOR, OWN = -6.4, 10.6                     # where one looks out, and how wide the bar is to whom that door belongs
MOUTH, GAP, GATE = -10.1, 5.0, 1.2         # where one looks out of the alley, how wide that is with its walls, and where one leaves the fair
WEST = ((saloon_bar, 6.5), (alley_bar, 3.0))
EAST = ((corner_store, 7.0), (police_station, 6.0))

PLAINER = {DAMASK: (PLASTER, PAPER), PLANKS: (WOOD, OAK), IRONWORK: (PAINT, (0.09, 0.012, 0.03))}  # a mesh has no room for every surface of the town


def town(place, front, side, walk, deck=0.0, below=0.0):
    """All that lies before a bar whose wall towards the street is at x = `front`; it stands at the street's east (`side` 1) or west (-1). One may walk so
    far into the street; a `deck` of the bar's own lies on its pavement, which is so much lower then."""
    street = place.corner(front - HALF, -side * DOOR, -below, yaw=90 - 90 * side)
    sights(street, corner_store if side == 1 else saloon_bar)
    place.lamps.append(('SUN', (0, 0, 9), 0.9, MOON, (3.2, -1.6, 6.4), 0.02, None))
    sky(place, street.point(0, -9)[:2], 28.0)
    place.distant = [piece for piece in place.distant if piece.patch.points[:, 0].max() <= front]  # what reaches indoors would always be in sight
    limits(place, front, walk, deck)


def sights(street, home, paving=PAVING):
    """All houses but the one out of which one looks."""
    place = street.place
    before, pieces = len(place.root.children), len(place.scenery.pieces)
    with from_afar():
        ground(street, END if home is carnival else BEYOND, paving)
        row(street, -1, WEST, home)
        row(street, 1, EAST, home)
        plain(street.corner(-HALF + 1.95, 0), 3.9, 23)
        first_bar(street.corner(-0.1, 0))
        rooftop_bar(street.corner(5.15, 0))
        if home is carnival:
            airport_bus(street.corner(2.2 - HALF, END + 3.3, -90))  # before the gate it would hide the town
            for side in (-1, 1):  # over the fence one sees that the houses have another side
                house(street.corner(side * (HALF + 2.6), END), 5.2, 6.4, BRICK, (0.75, 0.68, 0.66), floors=(1.0, 3.9), lit=0.45, seed=28 + side, detail=0.4)
        else:
            airport_bus(street.corner(-2.65, END, 180))
            carnival(street.corner(4.75, END, 180))
            for x, yaw, seed in ((-HALF, -90, 24), (HALF, 90, 25)):
                plain(street.corner(x, END - 3.0, yaw), 6.0, seed)
    built = place.root.children[before:]
    place.root.children[before:] = [node for node in built if node.name.startswith(('marker.lamp.', 'marker.glimpse.', 'part.bigWheel', 'part.sign.Modern'))]
    for door in built:
        if door.name.startswith('part.door.') and not (home is corner_store and 'police' in door.name):  # from next door one doesn't look into the station
            place.scenery.pieces += still(door)
    for piece in place.scenery.pieces[pieces:]:
        piece.detail *= 0.4  # nobody comes near
        piece.material, piece.tint = PLAINER.get(piece.material, (piece.material, piece.tint))
    with from_afar():
        for y in (-2.4, -10.6, -16.0):
            street_lamp(place, *street.point(4.3, y)[:2], yaw=street.yaw)
        festoon(street, HALF, ((-14.0, -12.2), (-4.2, -3.0)))
    place.scenery.pieces[pieces:] = place.distant = [piece for piece in place.scenery.pieces[pieces:] if shows(piece)]


def shows(piece, narrow=0.06):
    """Strips narrower than a few pixels are left out."""
    return piece.material.emission or len(piece.patch.faces) > 1 or np.sort(np.ptp(piece.patch.points, axis=0))[1] > narrow


def still(part):
    """As much a part of the scenery as a wall: nobody opens it."""
    for piece in part.mesh.pieces:
        piece.patch = Shape([piece.patch]).moved(part.turn, part.at)[0]
    return part.mesh.pieces


def first_bar(front, deep=1.72):
    """Without its shelves, which are behind the picture of the room, and the glass of letters that are out."""
    scenery = front.place.scenery
    before = len(scenery.pieces)
    modern_bar(front)
    into = rotation(front.yaw) @ (0, 1, 0)
    scenery.pieces[before:] = [piece for piece in scenery.pieces[before:]
                               if piece.material is not POLISHED and ((piece.patch.points - front.at) @ into).min() < deep]


def limits(place, front, walk, deck, long=16.0):
    for name, near, far in (('.boards.street', 0, deck), ('.street', deck, walk)):
        if far > near:
            place.ground(name, [(front - far, -long, 0), (front - near, -long, 0), (front - near, long, 0), (front - far, long, 0)], [(0, 1, 2, 3)])
    place.solid('bound.road', (front - walk - 0.3, -long, 0), (front - walk, long, 3))
    for y in (-6.5, 6.2):
        place.solid('bound.pavement', (front - walk, y, 0), (front, y + 0.3, 3))


def ground(street, end, paving):
    street.add(block((-HALF, end, -0.1), (HALF, 0, 0), without='-z-x+x-y+y', grain='y'), paving, detail=0.8)
    street.add(block((LANE[0], end, -0.1), (LANE[1], -2.6, 0.004), without='-z-x+x-y+y', grain='y'), ASPHALT, detail=0.8)
    for x in LANE:
        street.add(block((x - 0.07, end, -0.1), (x + 0.07, -2.6, 0.012), without='-z-y'), PLASTER, (0.38, 0.37, 0.38))
    street.add(block((LANE[0] - 0.07, -2.67, -0.1), (LANE[1] + 0.07, -2.53, 0.012), without='-z'), PLASTER, (0.38, 0.37, 0.38))


def row(street, side, fronts, home):
    """One side of the street, from its end on; where one's own place stands nothing is built."""
    is_own = any(build is home for build, _ in fronts)
    widths = [wide if build is not home else GAP if home is alley_bar else OWN for build, wide in fronts]
    y = DOOR + (OWN if is_own else widths[0]) / 2
    plain(street.corner(side * HALF, y / 2, side * 90), -y, 26)
    for (build, _), wide in zip(fronts, widths):
        if build is not home:
            build(street.corner(side * HALF, y - wide / 2, side * 90))
        y -= wide
    if y > END:
        plain(street.corner(side * HALF, (y + END) / 2, side * 90), y - END, 21 + side)


def plain(front, wide, seed):
    house(front, wide, 6.4, BRICK, (0.75, 0.68, 0.66), floors=(3.9,), lit=0.45, seed=seed, detail=0.4)
    if wide > 2.4:
        ground_floor(front, wide, seed, 0.4)
