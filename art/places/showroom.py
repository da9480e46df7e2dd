"""A photographer's corner: paper that runs from the floor up the wall, soft light from one side, an edge of light from behind."""
import math

from kit.materials import *
from kit.place import Place
from kit.shapes import cut_out

HALF, FRONT, BACK, HIGH, BEND = 8.0, -3.2, 3.4, 6.0, 1.6
PAPER = (0.060, 0.046, 0.042)


def build(**quality):
    room = Place('Showroom', air=((-1.6, -2.6, 0.1), (1.6, 1.6, 2.6)), probes=(7, 8, 6), texels=1024)
    bend = [(BACK - BEND + BEND * math.sin(a), BEND - BEND * math.cos(a)) for a in (math.radians(6 * i) for i in range(16))]
    outline = [(FRONT, 0), *bend, (BACK, HIGH), (BACK + 0.1, HIGH), (BACK + 0.1, -0.1), (FRONT, -0.1)]
    room.add(cut_out(outline[::-1], HALF * 2, smooth=True).at(yaw=-90).at(HALF), PAINT, PAPER)
    room.ground('', [(-HALF, FRONT, 0), (HALF, FRONT, 0), (HALF, BACK, 0), (-HALF, BACK, 0)], [(0, 1, 2, 3)])
    for low, high in (((-HALF, BACK - 0.7), (HALF, BACK)), ((-HALF, FRONT - 0.3), (HALF, FRONT)),
                      ((-HALF - 0.3, FRONT), (-HALF, BACK)), ((HALF, FRONT), (HALF + 0.3, BACK))):
        room.solid('wall', (*low, 0), (*high, HIGH))
    room.lamp((-2.6, -1.6, 3.4), 900, (1.0, 0.90, 0.78), 'AREA', aim=(0, 0.6, 0.9), size=(1.4, 1.4), glow=0.01)
    room.lamp((3.0, -1.2, 2.2), 60, (0.70, 0.84, 1.0), 'AREA', aim=(0, 0.6, 0.9), size=(1.8, 1.8), glow=0.01)
    room.lamp((1.6, 2.4, 3.8), 330, (1.0, 0.86, 0.70), 'AREA', aim=(0, 0.6, 0.9), size=(0.6, 0.6), glow=0.01)
    for i in range(4):
        room.marker('player.', 0.6 * i, -0.55, 0, 0)
    room.marker('outside', 0, -0.55, 0, 0)
    room.marker('thirdPersonCamera', -2.4, -2.6, 2.2, 40, pitch=-15)
    room.marker('stand', 0, 0.6, 0, 180)
    room.build(**quality)
