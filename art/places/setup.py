"""Where the game greets a new player: a spotlit table in the dark, before the doors open."""
from kit.materials import *
from kit.place import Place
from kit.shapes import block, rod, turned

import fittings
import fronts


def build(**quality):
    room = Place('Setup', air=((-2.3, -2.3, 0.12), (2.3, 2.3, 2.6)), probes=(6, 6, 4), texels=1024)
    room.add(block((-2.6, -2.6, -0.1), (2.6, 2.6, 0), grain='x', without='-z-x+x-y+y'), PLANKS)
    room.add(block((-2.6, -2.6, 3.0), (2.6, 2.6, 3.1), grain='x', without='+z-x+x-y+y'), WOOD, EBONY, 0.4)
    for yaw in (0, 90, 180, 270):
        side = room.corner(0, 0, yaw=yaw)
        side.add(block((-2.6, 2.6, 0), (2.6, 2.8, 3.0), grain='x', without='+y-z+z-x+x'), BRICK, (0.9, 0.85, 0.85))
        side.add(block((-2.6, 2.55, 0), (2.6, 2.6, 1.05), 0.01, without='+y-z'), WOOD, WALNUT)
        side.solid('wall', (-2.6, 2.6, 0), (2.6, 3.0, 3.0))
    room.ground('.boards', [(-2.6, -2.6, 0), (2.6, -2.6, 0), (2.6, 2.6, 0), (-2.6, 2.6, 0)], [(0, 1, 2, 3)])
    back = room.corner(0, 2.6)
    fronts.lettered(back, 'Last Orders', (0, -0.1, 2.25), 0.34, 'pink', 42, face='scripts', radius=0.016)
    for x, print_ in ((-1.7, 'fightNight'), (1.7, 'rules')):
        fittings.picture(back, x, 1.75, 0.6, print_)
        back.lamp((x, -0.7, 2.85), 110, WARM, 'SPOT', aim=(x, 0, 1.6), size=0.06, spread=65)
    room.add(turned(((0, 0.72), (0.42, 0.72), (0.42, 0.75), (0, 0.76)), 28).at(0, 1.7), WOOD, MAHOGANY)
    room.add(rod(0.04, 0.72, 10).at(0, 1.7), PAINT, IRON, 0.5)
    room.lamp((0, 1.5, 2.9), 320, WARM, 'SPOT', aim=(0, 1.7, 0), size=0.08, spread=60)
    room.lamp((0, -0.5, 2.9), 220, WARM, 'SPOT', aim=(0, 0, 0), size=0.2, spread=120)
    for i in range(4):
        room.marker('player.', 0.6 * i - 0.9, -1.2, 0, 0)
    room.marker('glass.', 0.1, 1.6, 0.76)
    room.marker('page', 0, 1.2, 1.7, 0, size=(1.7, 0.02, 0.9))
    room.build(**quality)
