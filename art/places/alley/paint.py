"""Wet ground, and what people write on walls when nobody pays them for it."""

import numpy as np
from PIL import Image

from kit.model import Material
from kit.prints import INK, POSTER, PRINTS, SCRIPT, Print
from kit.textures import TEXTURES, blend, brick, grid, noise, relief


def wet(size=1024):
    """Setts that have seen rain, and worse: the puddles are smooth and dark."""
    x, y = grid(size)
    rows, across = 16, 10
    row = (y * rows).astype(int)
    u, v = (x * across + (row % 2) * 0.5) % 1, (y * rows) % 1
    column = ((x * across + (row % 2) * 0.5).astype(int)) % across
    tone = np.random.default_rng(60).random((rows, across))[row, column]
    rough, pool = noise(size, 40, 40, 3, 601), noise(size, 3, 3, 4, 602)
    edge = np.minimum(np.minimum(u, 1 - u) * 1.6, np.minimum(v, 1 - v))
    stone = np.clip(edge / 0.12, 0, 1)
    colour = blend((0.30, 0.34, 0.36), (0.52, 0.55, 0.56), tone * 0.6 + rough * 0.4) * (0.35 + 0.65 * stone[..., None]) * relief(stone * 2 + rough * 0.5, 0.16)
    under = np.clip((pool - 0.57) * 5, 0, 1)                # darker still: there the game mirrors the alley
    return blend(colour, colour * (0.22, 0.25, 0.27), under)


def soot(size=1024):
    """Bricks that have breathed a hundred years of kitchens: cold, and darker where water runs."""
    clay, runs, grime = brick(size), noise(size, 26, 2, 4, 604), noise(size, 3, 3, 5, 605)
    grey = clay.mean(2, keepdims=True)
    cold = grey * (0.86, 1.06, 1.14) * 1.5
    colour = blend(cold, clay * 1.25, np.clip(grime * 0.55, 0, 1))
    return colour * (1 - 0.22 * np.clip((runs - 0.6) * 3, 0, 1))[..., None]


def sprayed(name, x, z, wide, tint):
    """A print of a tag with the very bricks that it covers: x and z are its middle in the wall's own measures, the tint is the wall's."""
    def draw():
        black, white = (TAGS[name](ground) for ground in ('#000000', '#ffffff'))
        high, across = black.shape[:2]
        paint = 1 - (white - black).mean(2, keepdims=True)
        fine = round(SOOT.tile * across / wide)      # pixels to a repeat of the bricks
        bricks = Image.fromarray((np.clip(soot(), 0, 1) * 255).astype(np.uint8)).resize((fine, fine), Image.LANCZOS)
        tall = wide * high / across
        column = ((x - wide / 2 + wide * np.arange(across) / across) / SOOT.tile % 1 * fine).astype(int) % fine
        row = ((-z - tall / 2 + tall * np.arange(high) / high) / SOOT.tile % 1 * fine).astype(int) % fine
        wall = (np.asarray(bricks)[row[:, None], column] / 255) ** 2.2 * tint
        relief = wall.mean(2, keepdims=True) / wall.mean()
        ink = (black / np.maximum(paint, 1e-3)) ** 2.2 * np.clip(0.62 + 0.38 * relief, 0.3, 1.4)
        return (wall * (1 - 0.94 * paint) + ink * 0.94 * paint).clip(0, 1) ** (1 / 2.2)
    PRINTS[name] = draw
    return name


def scrawl(words, ink, seed, size=(740, 340), second=None):
    """By somebody in a hurry: it runs."""
    def draw(ground):
        p, random = Print(*size, ground), np.random.default_rng(seed)
        for k in range(3):
            p.text(words, size[1] * 0.44 + 2 * k, size[1] * 0.74, '#11161a' if k == 0 else ink, SCRIPT, fit=size[0] - 50)
        if second:
            p.text(second, size[1] * 0.86, size[1] * 0.2, ink, POSTER, fit=size[0] - 90)
        for _ in range(9):
            x, y, long = random.uniform(70, size[0] - 70), size[1] * random.uniform(0.45, 0.58), random.uniform(25, 85)
            p.box(x, y, x + 4, y + long, ink, round=2)
        return p.finished(0, seed)
    return draw


def face(ground):
    """Somebody with a crown. He has no idea how good he is."""
    p = Print(260, 300, ground)
    p.disc(130, 170, 88, '#e8c02c', INK, 7, 1.1)
    for x in (100, 160):
        p.disc(x, 150, 19, '#f4f0e2', INK, 5)
        p.disc(x + 4, 154, 7, INK)
    p.shape([(84, 205), (130, 236), (176, 205), (130, 218)], '#b21f30')
    p.shape([(62, 92), (74, 28), (104, 66), (130, 16), (156, 66), (188, 28), (198, 92)], '#d8306c')
    return p.finished(0, 640)


def notice(lines, ground, ink, size=(260, 180)):
    def draw():
        p = Print(*size, ground)
        p.box(6, 6, size[0] - 6, size[1] - 6, None, ink, 4, 6)
        for i, line in enumerate(lines):
            p.text(line, size[1] * (i + 0.75) / (len(lines) + 0.5), size[1] / (len(lines) + 0.7), ink, POSTER, fit=size[0] - 40)
        return p.finished(0.4, len(lines[0]) + 650)
    return draw


TEXTURES |= dict(wet=wet, soot=soot)
TAGS = dict(
    tagWrong=scrawl('wrong way', '#e23a7a', 610), tagMick=scrawl('MICK WAS HERE', '#3fd0c0', 611, second='MICK IS STILL HERE'),
    tagCat=scrawl('meow', '#f0d43a', 612, (460, 230)),
    tagRun=scrawl('walk. don\'t run.', '#f07a2a', 613, second='RUN'), tagFace=face)
PRINTS |= dict(
    listMembers=notice(('MEMBERS ONLY', 'MEMBERS: 3', 'STOOLS: 3'), '#7a1414', '#f4e6c8'),
    noticeBins=notice(('BINS ARE FOR BINS', 'NOT FOR KEVIN'), '#c9b64a', INK, (300, 150)),
    noticeExit=notice(('NO EXIT', 'NO ENTRANCE EITHER'), '#d8d2c4', '#a01c1c', (300, 150)),
    tape=notice(('DO NOT CROSS   SERIOUSLY   DO NOT CROSS   SERIOUSLY',), '#e8c31e', INK, (1400, 54)),
    kebab=notice(("MO'S", 'IT IS MEAT'), '#ffdf5a', '#5a0a06', (420, 120)))

WET = Material('wet', texture='wet.jpg', tile=2.9, roughness=0.12, scattered=False)
SOOT = Material('soot', texture='soot.jpg', tile=2.25, roughness=0.55, scattered=False)
