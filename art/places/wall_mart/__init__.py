"""The corner store: cold light out of the fridges, a warm till, plastic colours, and every shelf an armoury."""
from kit.materials import *
from kit.model import Mesh
from kit.place import Place
from kit.prints import WHOLE, printed, shape
from kit.shapes import block, sheet, swept, turned

from fittings import haze, pendant, picture, score_board, slate
from main_menu.seen import town

from .markers import markers
from .plan import *
from .room import shell, street_wall, tubes
from .shelves import cage, fridges, island, spilled, sports, till, wall_shelves


def build(**quality):
    place = Place('SP_WallMart', air=((FRONT - 4.6, SOUTH + 0.15, 0.12), (EAST - 0.15, NORTH - 0.15, 2.9)), probes=(24, 12, 6))
    shell(place)
    street_wall(place)
    tubes(place)
    haze(place, (WEST + EAST) / 2, 0, 0, CEILING - 0.3, 13, 8.5, COLDER, down=6, up=8)
    fridges(place)
    for i, (x, y) in enumerate(ISLANDS):
        island(place, x, y, i + 3)
    for y0, y1 in TILLS:
        till(place, y0, y1)
        for y in (y0 + 0.35, y1 - 0.35):
            pendant(place, sum(TILL_X) / 2, y, 2.18, 0.2, 240, CEILING, PLASTICS[0])
    for x, y in ((WEST + 1.15, SOUTH + 0.75), (WEST + 0.5, NORTH - 0.8)):  # for the corners beside the windows
        pendant(place, x, y, 2.18, 0.2, 120, CEILING, PLASTICS[0])
    cage(place)
    for x, y, name in ((1.15, 1.35, 'offerSale'), (1.15, -1.35, 'offerTwo'), (5.45, 0.0, 'offerSale')):
        bargain(place, x, y, name)
    south, back, north = place.corner(0, SOUTH, yaw=180), place.corner(EAST, 0, yaw=90), place.corner(0, NORTH)
    wall_shelves(south, -6.0, 0.5, 'signPets', 11)
    wall_shelves(back, -3.2, 1.2, 'signTools', 12)
    wall_shelves(north, -5.0, -2.6, None, 13)
    sports(south, 1.17)
    spilled(place)
    alarm(back, 2.3, 1.5)
    for x, name in ((-3.8, 'offerTwo'),):
        picture(north, x, 2.3, 0.8, name, RIM)
    picture(south, 3.72, 1.85, 0.8, 'offerFresh', RIM)
    picture(south, 5.05, 1.62, 1.3, 'noticeBoard', OAK, 0.035)
    picture(north, 7.6, 1.8, 0.8, 'offerStaff', RIM)
    slate(south, 2.4, 1.85)
    score_board(place, (1.45, -0.35, 1.95), 90)
    town(place, FRONT, side=1, walk=4.8)
    markers(place)
    place.build(**quality)


def bargain(place, x, y, name, wide=0.7):
    """Hangs over a shelf and turns, so that nobody can say he hadn't seen it."""
    high, board = wide * shape(name), Mesh()
    board.add(block((-wide / 2 - 0.02, -0.012, -high - 0.02), (wide / 2 + 0.02, 0.012, 0.02), 0.006), PAINT, RIM)
    for yaw in (0, 180):
        board.add(sheet(wide, high, WHOLE).at(0, -0.015, -high).at(yaw=yaw), printed(name))
    for side in (-0.3, 0.3):
        board.add(swept(((side * wide, 0, 0), (0, 0, 0.22)), 0.005, 3), PAINT, IRON)
    count = sum(node.name.startswith('part.bargain.') for node in place.root.children)
    place.part(f'bargain.{count}', board, (x, y, CEILING - 0.42))
    place.add(swept(((x, y, CEILING - 0.2), (x, y, CEILING)), 0.005, 3), PAINT, IRON, 0.1)


def alarm(wall, x, z):
    """A red box with a button that everybody wants to press."""
    wall.add(block((x - 0.17, -0.07, z - 0.2), (x + 0.17, 0, z + 0.2), 0.01, without='+y'), PAINT, (0.75, 0.03, 0.02), 0.8)
    wall.add(turned(((0.06, 0), (0.06, 0.02), (0, 0.03)), 14).at(x, -0.07, z, pitch=90), PAINT, (0.95, 0.9, 0.85), 0.5)
    picture(wall, x, z + 0.32, 0.62, 'signFire', None, depth=0.01)
    pane = Mesh().add(block((-0.15, -0.008, -0.18), (0.15, 0.008, 0.18)), GLASS, (1.2, 1.3, 1.3))
    wall.part('alarm', pane, (x, -0.13, z)).solid('glass', (-0.15, -0.02, -0.18), (0.15, 0.02, 0.18))
