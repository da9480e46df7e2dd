"""A plan as bare boxes in its own light: playable on its first day. Its room replaces them one by one."""
import numpy as np

from kit.materials import *
from kit.place import Place
from kit.shapes import block, turned

from plan import markers

WALL, DOOR, COUNTER = .2, 1.9, 1.06
FULL_HEIGHT = 'wall', 'bars', 'chief'


def build(name, plan, quality, wall, floor, lamp, power, tall, sky):
    """`tall` walls; below a metre they are a parapet."""
    a, b, c, d = plan.floor
    place = Place(name, air=((a + .4, b + .4, .12), (c - .4, d - .4, 3.0)), probes=(int((c - a) * .9), int((d - b) * .9), 4), sky=sky, texels=512)
    for i, (x0, y0, x1, y1) in enumerate(plan.rooms):
        place.add(block((x0, y0, -.1), (x1, y1, 0), grain='x', without='-z-x+x-y+y'), PAINT, floor, .6)
        place.ground(f'.{i}', [(x0, y0, 0), (x1, y0, 0), (x1, y1, 0), (x0, y1, 0)], [(0, 1, 2, 3)])
    for x0, y0, x1, y1 in walls(plan.rooms):
        place.add(block((x0, y0, 0), (x1, y1, tall)), PAINT, wall, .5)
        place.solid('wall', (x0, y0, 0), (x1, y1, max(tall, 3) if tall > 1 else tall))
    for label, (x0, y0, x1, y1) in plan.solids:
        is_counter = min(x1 - x0, y1 - y0) < 1.3
        high = 2.6 if label in FULL_HEIGHT else COUNTER if is_counter else 1.5
        place.add(block((x0, y0, 0), (x1, y1, high), .02), PAINT, np.array(wall) * .55, .6)
        place.solid(label or 'box', (x0, y0, 0), (x1, y1, high))
        for x in np.arange(x0 + .15, x1 - .1, .55) if high == COUNTER else ():
            place.marker('bottle.', x, (y0 + y1) / 2, high)
    for _, x, y, r in plan.pieces:  # a ring on the floor for what is still to come
        place.add(turned(((r, 0), (r, .006), (r * .86, .006), (r * .86, 0)), 24).at(x, y, 0), PAINT, (.8, .15, .25), .3)
    for _, x, y, yaw, _ in plan.spots[2::3]:
        place.marker('chair.', x + .75 * np.cos(np.radians(yaw)), y - .75 * np.sin(np.radians(yaw)), 0, yaw)
    for x in np.arange(a + 2.4, c - 1, 4.2):
        for y in np.arange(b + 2.2, d - 1, 4.0):
            if any(r[0] < x < r[2] and r[1] < y < r[3] for r in plan.rooms):
                place.lamp((x, y, 2.9), power, lamp, size=.15, glow=.3)
    markers(place, plan)
    room = plan.rooms[-1] if len(plan.rooms) < 3 else plan.rooms[0]
    place.marker('jukebox', room[2] - .5, room[3] - .5, 0, 180)
    place.marker('streetSide', (a + c) / 2, (b + d) / 2, 1, 0, size=(c - a, d - b, 2))
    place.marker('thirdPersonCamera', *plan.door[:2], 2.4, plan.player[2], pitch=-18)
    place.build(**quality)


def walls(rooms):
    """Around every room, with a doorway where two rooms touch and none where they overlap."""
    out = []
    for room in rooms:
        x0, y0, x1, y1 = room
        for along, low, high, at, way in ((0, x0, x1, y0, -1), (0, x0, x1, y1, 1), (1, y0, y1, x0, -1), (1, y0, y1, x1, 1)):
            stretches = [(low, high)]
            for other in rooms:
                if other is room:
                    continue
                left, right, near, far = other[along], other[along + 2], other[1 - along], other[3 - along]
                if near + .25 < at < far - .25:
                    gap = left, right
                elif min(abs(near - at), abs(far - at)) < .25 and min(high, right) - max(low, left) > DOOR / 2:
                    middle = (max(low, left) + min(high, right)) / 2
                    gap = middle - DOOR / 2, middle + DOOR / 2
                else:
                    continue
                stretches = [part for a, b in stretches for part in ((a, min(b, gap[0])), (max(a, gap[1]), b)) if part[1] - part[0] > .02]
            for a, b in stretches:
                p, q = sorted((at, at + way * WALL))
                out.append((a, p, b, q) if along == 0 else (p, a, q, b))
    return out
