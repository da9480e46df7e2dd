"""The street from which one came, as it is seen from the bar: the same fronts in the same order. It is wider on the saloon's side, because the bar has
more room inside than outside."""
from kit.materials import *
from kit.shapes import block

from fronts import house
from main_menu import festoon
from main_menu.bars import alley_bar, saloon_bar
from main_menu.town import airport_bus, carnival, corner_store, police_station
from shops import ground_floor
from street import sky, street_lamp

from .plan import *

HALF, END, BEYOND, KERB = 7.2, -15.8, -25.0, -4.8  # to the houses on both sides, to the bus, to where one sees no farther, and where one may walk
LANE = (0.1, 3.9)                                  # the road leads towards the bar and ends before it


def outside(bar):
    """Measures are those of somebody who stands in the street and looks at the bar's door: x to the right, y towards it."""
    street = bar.corner(WEST - 0.25, 0, yaw=90)
    ground(street)
    sights(bar, street)
    for side in (-1, 1):
        wide = HALF - NORTH - 0.25
        wall, tint = (BRICK, (0.72, 0.66, 0.66)) if side < 0 else (PLASTER, (0.42, 0.46, 0.55))
        house(street.corner(side * (HALF - wide / 2), 0), wide, 6.9, wall, tint, floors=(1.0, 3.8), lit=0.4, seed=32 + side, detail=0.35)
        street.solid('bound.pavement', (side * 6.2, KERB, 0), (side * 6.5, 0, 3))
    street.solid('bound.road', (-16, KERB - 0.3, 0), (16, KERB, 3))
    for y in (-6.1, -12.8):
        street_lamp(bar, *street.point(4.3, y)[:2], yaw=0)
    festoon(street, HALF, ((-13.1, -11.3), (-9.1, -10.3), (-6.2, -5.3)))
    bar.lamps.append(('SUN', (0, 0, 9), 0.35, MOON, (3.2, -1.6, 6.4), 0.02, None))
    sky(bar, street.point(0, -4)[:2], 26.0)


def ground(street):
    street.add(block((-HALF, BEYOND, -0.1), (HALF, 0, 0), without='-z-x+x-y+y', grain='y'), PAVING, detail=0.7)
    street.add(block((LANE[0], BEYOND, -0.1), (LANE[1], -2.6, 0.004), without='-z-x+x-y+y', grain='y'), ASPHALT, detail=0.6)
    for x in LANE:
        street.add(block((x - 0.07, BEYOND, -0.1), (x + 0.07, -2.6, 0.012), without='-z-y'), PLASTER, (0.38, 0.37, 0.38), 0.5)
    street.add(block((LANE[0] - 0.07, -2.67, -0.1), (LANE[1] + 0.07, -2.53, 0.012), without='-z'), PLASTER, (0.38, 0.37, 0.38), 0.5)
    corners = [street.point(*at) for at in ((-16, KERB), (16, KERB), (16, 0), (-16, 0))]
    street.place.ground('.street', corners, [(0, 1, 2, 3)])


def sights(bar, street):
    """What is only looked at from here has no way in, and nothing to run into."""
    before, pieces = len(bar.root.children), len(bar.scenery.pieces)
    saloon_bar(street.corner(-HALF, -3.25, -90))
    alley_bar(street.corner(-HALF, -8.0, -90))
    corner_store(street.corner(HALF, -3.5, 90))
    police_station(street.corner(HALF, -10.0, 90))
    airport_bus(street.corner(-2.65, END, 180))
    carnival(street.corner(4.75, END, 180))
    for x, y, yaw, width, seed in ((-HALF, -12.5, -90, 6.0, 21), (HALF, -14.4, 90, 2.8, 22), (-HALF, -18.5, -90, 6.0, 24), (HALF, -18.7, 90, 5.8, 25)):
        front = street.corner(x, y, yaw)
        house(front, width, 6.4, BRICK, (0.75, 0.68, 0.66), floors=(3.9,), lit=0.45, seed=seed, detail=0.2)
        ground_floor(front, width, seed, 0.2)
    for piece in bar.scenery.pieces[pieces:]:
        piece.detail *= 0.5  # nobody comes near
    built = bar.root.children[before:]
    bar.root.children[before:] = [node for node in built if node.name.startswith(('marker.lamp.', 'marker.glimpse.', 'part.')) and 'boards' not in node.name]
