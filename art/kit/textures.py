"""Paints the tiling textures. Colours are as the eye sees them (sRGB); every texture repeats without a seam."""
from pathlib import Path

import numpy as np
from PIL import Image

FOLDER = Path(__file__).resolve().parent.parent / 'out' / 'textures'


def noise(size, across=4, up=4, octaves=5, seed=0, fade=0.55):
    """Soft clouds from 0 to 1; different counts across and up stretch them into grain."""
    random, out, strength = np.random.default_rng(seed), np.zeros((size, size)), 1.0
    for octave in range(octaves):
        nx, ny = min(size, across * 2 ** octave), min(size, up * 2 ** octave)
        grid = random.random((ny, nx))
        x, y = np.arange(size) * nx / size, np.arange(size) * ny / size
        x0, y0 = x.astype(int), y.astype(int)
        tx, ty = (t * t * (3 - 2 * t) for t in (x - x0, (y - y0)[:, None]))
        row = lambda j: grid[j % ny][:, x0 % nx] * (1 - tx) + grid[j % ny][:, (x0 + 1) % nx] * tx
        out += strength * (row(y0) * (1 - ty) + row(y0 + 1) * ty)
        strength *= fade
    return (out - out.min()) / np.ptp(out)


def blend(a, b, t):
    return np.array(a) * (1 - t[..., None]) + np.array(b) * t[..., None]


def relief(height, strength):
    """Light falling from the upper left on a surface of that height."""
    slope = (np.roll(height, 1, 0) - np.roll(height, -1, 0)) + 0.5 * (np.roll(height, 1, 1) - np.roll(height, -1, 1))
    return np.clip(1 - slope * strength, 0.45, 1.7)[..., None]


def shadowed(height, reach=6, strength=1.0):
    """Darkens what lies lower than its surroundings."""
    around = height.copy()
    for step in (1, 2, reach):
        around = (around + sum(np.roll(around, s, a) for a in (0, 1) for s in (step, -step))) / 5
    return np.clip(1 - (around - height) * strength, 0.35, 1.1)[..., None]


def save(name, colour):
    FOLDER.mkdir(parents=True, exist_ok=True)
    pixels = (np.clip(colour, 0, 1) * 255 + 0.5).astype(np.uint8)
    Image.fromarray(pixels).save(FOLDER / name, quality=86, subsampling=0)


def grid(size):
    y, x = np.mgrid[0:size, 0:size] / size
    return x, y


def planks(size=1024, boards=14):
    x, y = grid(size)
    random = np.random.default_rng(5)
    board = (y * boards).astype(int)
    joint = random.random(boards)[board]
    across = (y * boards) % 1
    half = ((x + joint) % 1 < 0.5).astype(int)  # two lengths in every row
    along = (x + joint) % 0.5
    tone = random.random((boards, 2))[board, half]
    grain = np.zeros((size, size))
    streaks = [noise(size, 3, 90, 4, seed) for seed in range(4)]
    for i, streak in enumerate(streaks):
        grain = np.where((board * 2 + half) % 4 == i, streak, grain)
    figure = noise(size, 2, 24, 4, 11)
    gap = np.minimum(np.minimum(across, 1 - across) / boards * size / 2.2, np.minimum(along, 0.5 - along) * size / 1.6).clip(0, 1)
    worn = noise(size, 3, 3, 4, 9)
    colour = blend((0.23, 0.135, 0.08), (0.53, 0.35, 0.215), grain * 0.55 + figure * 0.25 + tone * 0.24)
    colour *= 0.80 + 0.26 * tone[..., None]
    colour = blend(colour, colour.mean(2, keepdims=True) * (1.12, 1.0, 0.86), worn * 0.35)
    return colour * (0.25 + 0.75 * gap[..., None]) * relief(gap * 2 + grain * 0.6, 0.10)


def wood(size=1024):
    """Even, light wood: the tint of each piece of furniture makes it oak, walnut or mahogany."""
    bend = noise(size, 2, 3, 3, 21)
    x, y = grid(size)
    rings = 0.5 + 0.5 * np.sin((y * 9 + bend * 2.2) * 2 * np.pi)
    fibre = noise(size, 4, 128, 4, 22)
    pores = noise(size, 16, 256, 2, 23) > 0.72
    colour = blend((0.60, 0.43, 0.30), (0.90, 0.72, 0.53), rings * 0.35 + fibre * 0.65)
    return colour * np.where(pores, 0.86, 1)[..., None]


def grain(size=256):
    """Fine wood for small things: the tint makes it beech or walnut."""
    bend, fibre = noise(size, 2, 3, 3, 25), noise(size, 3, 40, 3, 26)
    x, y = grid(size)
    rings = 0.5 + 0.5 * np.sin((y * 5 + bend * 1.8) * 2 * np.pi)
    return blend((0.70, 0.62, 0.56), (1.0, 0.97, 0.92), rings * 0.5 + fibre * 0.5)


def brick(size=1024, rows=30, across=9):
    x, y = grid(size)
    random = np.random.default_rng(8)
    row = (y * rows).astype(int)
    shift = (row % 2) * 0.5
    column = ((x * across + shift).astype(int)) % across
    rough = noise(size, 24, 24, 4, 31)
    edge_x = np.abs(((x * across + shift) % 1) - 0.5) * 2
    edge_y = np.abs(((y * rows) % 1) - 0.5) * 2
    gap = np.maximum((edge_x - 0.955) / 0.03, (edge_y - 0.86) / 0.09) + (rough - 0.5) * 0.9
    face = 1 - gap.clip(0, 1)
    tone, hue = random.random((rows, across))[row, column], random.random((rows, across))[row, column]
    clay = blend((0.47, 0.25, 0.18), (0.63, 0.36, 0.255), tone)  # close to each other: what stands out shows where the picture begins again
    clay = blend(clay, np.array((0.36, 0.24, 0.215)), (hue > 0.9) * 0.6)
    colour = blend(np.array((0.45, 0.40, 0.35)), clay, face)
    grime = noise(size, 3, 3, 4, 32)
    height = face * 1.6 + rough * 0.5
    return colour * (0.78 + 0.4 * rough[..., None]) * (0.85 + 0.25 * grime[..., None]) * relief(height, 0.16) * shadowed(height, 5, 0.35)


def plaster(size=512):
    """Smoothed by hand, in every direction: streaks that all lie level would look like marble on a large wall."""
    cloud, trowel, sand = noise(size, 2, 2, 4, 41), noise(size, 6, 7, 5, 42), noise(size, 120, 120, 2, 43)
    return blend((0.74, 0.70, 0.64), (0.85, 0.81, 0.75), cloud * 0.65 + trowel * 0.35) * relief(trowel, 0.26) * relief(sand, 0.055)


def pressed_tin(size=512):
    """One ceiling panel with a stamped rosette."""
    x, y = grid(size)
    u, v = np.abs(x - 0.5) * 2, np.abs(y - 0.5) * 2
    square, radius = np.maximum(u, v), np.hypot(u, v)
    angle = np.arctan2(y - 0.5, x - 0.5)
    bead = lambda d, at, width: np.exp(-((d - at) / width) ** 2)
    height = bead(square, 0.97, 0.03) * 1.4 + bead(square, 0.82, 0.03) + bead(radius, 0.62, 0.035)
    height += bead(radius, 0.36 + 0.10 * np.cos(angle * 8), 0.05) * 0.9 + bead(radius, 0.0, 0.12)
    height += bead(np.abs(u - v), 0, 0.05) * (radius > 0.72) * (square < 0.8) * 0.7
    rust = noise(size, 4, 4, 5, 51)
    return blend((0.46, 0.42, 0.37), (0.60, 0.56, 0.50), rust) * relief(height * 7, 0.13) * shadowed(height, 8, 0.25)


def leather(size=512):
    fine, broad = noise(size, 48, 48, 3, 61), noise(size, 4, 4, 4, 62)
    return blend((0.70, 0.70, 0.70), (0.95, 0.95, 0.95), broad * 0.5 + fine * 0.5) * relief(fine * 1.2, 0.35)


def paving(size=1024, slabs=4):
    x, y = grid(size)
    random = np.random.default_rng(9)
    row = (y * slabs).astype(int)
    shift = (row % 2) * 0.5
    column = (x * slabs + shift).astype(int) % slabs
    rough = noise(size, 40, 40, 4, 71)
    edge = np.maximum(np.abs(((x * slabs + shift) % 1) - 0.5), np.abs(((y * slabs) % 1) - 0.5)) * 2
    gap = ((edge - 0.965) / 0.02 + (rough - 0.5) * 0.5).clip(0, 1)
    tone = random.random((slabs, slabs))[row, column]
    stain = noise(size, 3, 3, 5, 72)
    colour = blend((0.30, 0.30, 0.31), (0.47, 0.46, 0.45), tone * 0.4 + rough * 0.35 + stain * 0.35)
    height = (1 - gap) * 1.5 + rough * 0.3
    return colour * (1 - 0.6 * gap[..., None]) * relief(height, 0.22)


def asphalt(size=1024):
    """After the rain. Where it is darkest it is smooth: the game mirrors the street there."""
    stones, patches, pools = noise(size, 180, 180, 2, 81), noise(size, 6, 6, 5, 82), noise(size, 2, 3, 4, 83)
    dry = blend((0.23, 0.23, 0.24), (0.37, 0.37, 0.385), stones * 0.6 + patches * 0.4) * relief(stones, 0.25)
    return blend(dry, dry * 0.32, np.clip((pools - 0.43) * 10, 0, 1))


def sky(size=1024):
    """Half a turn of horizon: the town's glow, a moon, roofs with a few late windows."""
    x, y = grid(size)
    random = np.random.default_rng(17)
    cloud = noise(size, 4, 10, 5, 91)
    up = 1 - y
    colour = blend((0.36, 0.20, 0.19), (0.035, 0.05, 0.13), np.clip(up * 1.7, 0, 1) ** 0.6)
    colour += (cloud ** 2 * np.exp(-((up - 0.35) / 0.3) ** 2) * 0.16)[..., None] * (1.0, 0.66, 0.62)
    stars = (random.random((size, size)) > 0.9994) * random.random((size, size))
    stars = sum(np.roll(stars, k, 0) * (1 - abs(k) * 0.2) for k in (-2, -1, 0, 1, 2))  # four times as wide as high up there, where one looks up at them
    colour += (stars * np.clip(up * 2 - 0.7, 0, 1) * (up < 0.93))[..., None]
    moon = np.hypot((x - 0.62) * 4.15, y - 0.2)
    colour += (np.exp(-moon * 22) * 0.5)[..., None] * (0.7, 0.8, 1.0)
    colour = np.where((moon < 0.022)[..., None], (0.95, 0.93, 0.84), colour)
    left = 0
    while left < size:
        width, roof = random.integers(40, 110), random.uniform(0.10, 0.34)
        block = np.zeros((size, size), bool)
        block[int(size * (1 - roof)):, left:left + width] = True
        shade = random.uniform(0.4, 1.0)
        colour = np.where(block[..., None], np.array((0.035, 0.035, 0.06)) * shade, colour)
        for wy in range(int(size * (1 - roof)) + 12, size, 18):
            for wx in range(left + 8, left + width - 8, 13):
                if random.random() < 0.16:
                    colour[wy:wy + 9, wx:wx + 6] = np.array((0.85, 0.62, 0.32)) * random.uniform(0.35, 0.9)
        left += width
    return colour


class Textures(dict):
    def __ior__(self, more):
        """Places add theirs. Two of one name would both look like the last."""
        taken = self.keys() & more.keys()
        assert not taken, f'another place has a texture called {", ".join(taken)} already: find another name'
        return super().__ior__(more)


TEXTURES = Textures(planks=planks, wood=wood, grain=grain, brick=brick, plaster=plaster, tin=pressed_tin, leather=leather, paving=paving,
                    asphalt=asphalt, sky=sky)


def painted(name, paint):
    """The file of a picture; it is painted again only when a script has changed since."""
    path, scripts = FOLDER / name, (__file__, paint.__code__.co_filename)
    if not path.exists() or path.stat().st_mtime < max(Path(script).stat().st_mtime for script in scripts):
        save(name, paint())
    return path
