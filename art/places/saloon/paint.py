"""Paint for the old West: siding, wallpaper and floorboards."""
from pathlib import Path

import numpy as np
from PIL import Image

from kit.model import Material
from kit.textures import TEXTURES, blend, grid, noise, relief


def siding(size=512, boards=6):
    """Lapped boards under old paint; the tint is the paint."""
    x, y = grid(size)
    board, across = (y * boards).astype(int), (y * boards) % 1
    tone = np.random.default_rng(3).random(boards)[board]
    fibre, flakes = noise(size, 3, 60, 4, 101), noise(size, 6, 40, 5, 102)
    bare = np.clip((flakes - 0.66) * 6, 0, 1)
    colour = blend((0.86, 0.84, 0.80), (0.70, 0.67, 0.62), fibre * 0.6 + tone * 0.4)
    colour = blend(colour, np.array((0.50, 0.42, 0.34)), bare * 0.35)
    lap = np.clip((across - 0.9) / 0.08, 0, 1) - np.clip((0.06 - across) / 0.06, 0, 1) * 0.5
    return colour * (1 - 0.62 * np.clip(lap, 0, 1))[..., None] * (1 + 0.16 * (lap < 0))[..., None] * relief(fibre, 0.2)


def damask(size=512):
    """Half-drop ornament between pointed arches, a shade lighter than the paper; the tint is the paper."""
    x, y = grid(size)

    def flower(cx, cy):
        u, v = (x - cx + 0.5) % 1 - 0.5, (y - cy + 0.5) % 1 - 0.5
        r, a = np.hypot(u * 1.25, v), np.arctan2(u * 1.25, -v)
        petals = 0.125 + 0.05 * np.cos(6 * a) + 0.02 * np.cos(12 * a)
        heart = np.clip((petals - r) * 60, 0, 1) - np.clip((0.045 - r) * 60, 0, 1)
        ring = np.exp(-(((r - 0.2 - 0.02 * np.cos(8 * a)) / 0.012) ** 2))
        return np.maximum(heart, ring * 0.8)

    arch = 0.25 + 0.215 * np.cos(2 * np.pi * y)
    line = np.minimum(np.abs((x - arch / 2 - 0.0) % 1 - 0.0), np.abs((x + arch / 2) % 1 - 1.0))
    line = np.minimum(line, np.minimum(np.abs(x - arch / 2), np.abs(1 - x - arch / 2)))
    ribs = np.exp(-((line / 0.014) ** 2))
    figure = np.clip(np.maximum(np.maximum(flower(0.5, 0.5), flower(0, 0)), ribs), 0, 1)
    worn = noise(size, 4, 4, 5, 111)
    paper = blend((0.60, 0.60, 0.58), (0.72, 0.71, 0.68), worn)
    return blend(paper, np.array((1.0, 0.93, 0.74)), figure * (0.22 + 0.35 * worn)) * relief(figure, 0.10)


def floorboards(size=1024, boards=9):
    """Wide, grey with dust, polished where boots go; nails at every joint."""
    x, y = grid(size)
    random = np.random.default_rng(15)
    board, across = (y * boards).astype(int), (y * boards) % 1
    joint = random.random(boards)[board]
    along, half = (x + joint) % 0.5, ((x + joint) % 1 < 0.5).astype(int)
    tone = random.random((boards, 2))[board, half]
    fibre = np.where((board * 2 + half) % 2 == 0, noise(size, 3, 70, 5, 151), noise(size, 4, 60, 5, 152))
    knots, worn = noise(size, 9, 26, 3, 153), noise(size, 3, 3, 5, 154)
    colour = blend((0.40, 0.285, 0.19), (0.70, 0.545, 0.385), fibre * 0.5 + tone * 0.5)
    colour = blend(colour, np.array((0.27, 0.17, 0.105)), np.clip((knots - 0.80) * 9, 0, 1) * 0.7)
    colour = blend(colour, colour.mean(2, keepdims=True) * (1.08, 1.0, 0.90), 0.25 + worn * 0.45)
    gap = np.minimum(np.minimum(across, 1 - across) / boards * size / 3.0, np.minimum(along, 0.5 - along) * size / 2.5).clip(0, 1)
    nail = np.hypot((np.minimum(along, 0.5 - along) - 0.014) * size, (np.minimum(np.abs(across - 0.2), np.abs(across - 0.8))) / boards * size)
    colour *= (1 - 0.6 * np.exp(-((nail / 2.6) ** 2)))[..., None]
    return colour * (0.22 + 0.78 * gap[..., None]) * relief(gap * 2 + fibre * 0.7, 0.10)


def saloon_mirror():
    """What mirror.py has made of the finished room."""
    return np.asarray(Image.open(Path(__file__).parent / 'mirror.jpg'), float) / 255


TEXTURES |= dict(saloonMirror=saloon_mirror, siding=siding, floorboards=floorboards, damask=damask)

SIDING = Material('siding', texture='siding.jpg', tile=1.15, roughness=0.85, scattered=False)
DAMASK = Material('damask', texture='damask.jpg', tile=0.62, roughness=0.8, scattered=False)
FLOORBOARDS = Material('floorboards', texture='floorboards.jpg', tile=1.9, roughness=0.5, scattered=False)
MIRROR = Material('mirror', texture='saloonMirror.jpg', roughness=0.05, shows_itself=True)
