"""Terrace tiles after a wedding, houses that nobody sleeps in, and the night over them."""
import numpy as np

from kit.model import Material
from kit.prints import INK, POSTER, PRINTS, SCRIPT, Print
from kit.textures import TEXTURES, blend, grid, noise, relief


def terrace(size=1024, tiles=4):
    """Pale slabs, confetti and what the wind has left of the flowers."""
    x, y = grid(size)
    rough, worn = noise(size, 50, 50, 3, 501), noise(size, 3, 3, 5, 502)
    tone = np.random.default_rng(50).random((tiles, tiles))[(y * tiles).astype(int), (x * tiles).astype(int)]
    colour = blend((0.42, 0.43, 0.50), (0.62, 0.62, 0.68), tone * 0.5 + rough * 0.3 + worn * 0.2)
    seam = np.minimum(np.minimum((x * tiles) % 1, 1 - (x * tiles) % 1), np.minimum((y * tiles) % 1, 1 - (y * tiles) % 1)) * size / tiles
    colour = colour * (0.45 + 0.55 * np.clip(seam / 4, 0, 1))[..., None] * relief(rough, 0.12)
    random = np.random.default_rng(51)
    for _ in range(420):
        cx, cy, angle = random.integers(size), random.integers(size), random.random() * np.pi
        half, tint = random.uniform(2, 4.5), ((0.95, 0.2, 0.5), (0.1, 0.75, 0.85), (1.0, 0.8, 0.25), (0.96, 0.95, 0.97))[random.integers(4)]
        ys, xs = np.mgrid[-6:7, -6:7]
        u, v = xs * np.cos(angle) + ys * np.sin(angle), ys * np.cos(angle) - xs * np.sin(angle)
        inside = (np.abs(u) < half) & (np.abs(v) < half * 0.55)
        colour[(cy + ys[inside]) % size, (cx + xs[inside]) % size] = tint
    return colour


def towers(size=512, across=11, up=10):
    """Windows of offices and flats: most dark, some warm, one or two watching television."""
    x, y = grid(size)
    random = np.random.default_rng(52)
    column, row = (x * across).astype(int), (y * up).astype(int)
    u, v = (x * across) % 1, (y * up) % 1
    pane = (u > 0.24) & (u < 0.76) & (v > 0.2) & (v < 0.78)
    lit = random.random((up, across))
    warm = np.where(lit[..., None] > 0.93, (0.45, 0.62, 1.0), np.where(lit[..., None] > 0.45, (1.0, 0.70, 0.36), (0.05, 0.065, 0.12)))
    strength = np.where(lit > 0.45, random.uniform(0.35, 1.0, (up, across)), 1.0)
    curtain = 1 - 0.35 * ((u + random.random((up, across))[row, column]) % 0.5 > 0.3)
    glass = warm[row, column] * (strength[row, column] * curtain)[..., None]
    wall = blend((0.07, 0.06, 0.13), (0.12, 0.09, 0.19), noise(size, 4, 4, 4, 53))
    wall = wall * (1 - 0.3 * (v > 0.94))[..., None]
    return np.where(pane[..., None], glass, wall)


def night(width=2048, height=512):
    """A whole turn of horizon: the town's violet glow, a big moon, towers behind towers."""
    x, y = np.meshgrid((np.arange(width) + 0.5) / width, (np.arange(height) + 0.5) / height)
    up, random = 1 - y, np.random.default_rng(54)
    cloud = np.tile(noise(512, 3, 14, 6, 55), (1, 4))[:height]
    colour = blend((0.48, 0.20, 0.42), (0.10, 0.08, 0.30), np.clip(up * 1.5, 0, 1) ** 0.7)
    colour += (np.clip(cloud - 0.45, 0, 1) * np.exp(-(((up - 0.38) / 0.25) ** 2)) * 0.5)[..., None] * (0.85, 0.42, 0.72)
    stars = random.random((height, width)) > 0.9991
    colour += (stars * np.clip(up * 2 - 0.6, 0, 1) * random.random((height, width)))[..., None]
    moon = np.hypot((x - 0.295) * 6.3, y - 0.17)
    colour += (np.exp(-moon * 11) * 0.5)[..., None] * (0.75, 0.78, 1.0)
    craters = 0.90 + 0.10 * np.tile(noise(512, 22, 22, 2, 56), (1, 4))[:height]
    disc = np.clip((0.056 - moon) / 0.0035, 0, 1)                # as wide as a pixel: its edge is round
    colour = blend(colour, np.array((0.97, 0.95, 0.88)) * craters[..., None], disc)
    for tone, low, high, seed in ((0.55, 0.16, 0.40, 1), (0.25, 0.08, 0.30, 2)):
        left = 0
        while left < width:
            wide, roof = random.integers(26, 90), random.uniform(low, high)
            top = int(height * (1 - roof))
            colour[top:, left:left + wide] = np.array((0.20, 0.10, 0.26)) * tone + (0.02, 0.02, 0.05)
            for wy in range(top + 6, height, 9):
                for wx in range(left + 4, min(left + wide, width) - 5, 7):
                    if random.random() < 0.22:
                        colour[wy:wy + 4, wx:wx + 3] = np.array(((1.0, 0.70, 0.36), (0.95, 0.6, 0.5),
                                                                 (0.5, 0.7, 1.0))[random.integers(3)]) * random.uniform(0.3, 0.8)
            left += wide
    return colour


def avenue(size=512):
    """The street, from so high up that nobody can be heard."""
    x, y = grid(size)
    lamps = np.exp(-((np.minimum(np.abs(x - 0.16), np.abs(x - 0.84)) / 0.13) ** 2)) * np.exp(-((((y * 2) % 1) - 0.5) / 0.26) ** 2)
    road = (x > 0.2) & (x < 0.8)
    colour = np.where(road[..., None], (0.035, 0.035, 0.05), np.array((0.085, 0.075, 0.09)))
    line = (np.abs(x - 0.5) < 0.006) & ((y * 8) % 1 < 0.5)
    colour = np.where(line[..., None], np.array((0.4, 0.4, 0.42)), colour)
    return colour + lamps[..., None] * np.array((0.62, 0.34, 0.12))


def water(size=256):
    """Nets of light on something wet."""
    x, y = grid(size)
    a, b = noise(size, 5, 5, 2, 561), noise(size, 6, 6, 2, 562)
    net = np.exp(-(((a - 0.5) / 0.05) ** 2)) + np.exp(-(((b - 0.5) / 0.045) ** 2))
    return blend((0.25, 0.62, 0.68), (0.92, 1.0, 1.0), np.clip(net, 0, 1))


def sign(text, ground, ink, font=SCRIPT, size=(420, 110), line=''):
    def draw():
        p = Print(*size, ground)
        p.text(text, size[1] * (0.42 if line else 0.52), size[1] * (0.62 if line else 0.8), ink, font, fit=size[0] - 40)
        if line:
            p.text(line, size[1] * 0.82, size[1] * 0.18, ink, POSTER, fit=size[0] - 60)
        return p.finished(0.1, len(text) + 520)
    return draw


def plan_of_tables():
    p = Print(240, 320, '#f3e9e4')
    p.box(8, 8, 232, 312, None, '#c9a24a', 2, 6)
    p.text('Seating', 40, 46, '#b3325e', SCRIPT)
    for i, line in enumerate(('HER SIDE', 'HIS SIDE', 'NO SIDE', 'UNCLE FRANK', 'NOT NEXT TO FRANK', 'YOU: NOWHERE')):
        p.text(f'{i + 1}', 92 + i * 36, 26, '#c9a24a', POSTER, x=34)
        p.text(line, 92 + i * 36, 24, INK, POSTER, x=136, fit=160)
    return p.finished(0.1, 530)


TEXTURES |= dict(terrace=terrace, towers=towers, night=night, avenue=avenue, water=water)
PRINTS |= dict(
    roofWedding=sign('Just Married', '#f4ebe6', '#c23a68', line='THE REST OF YOU CAN STILL RUN'), roofMenu=plan_of_tables,
    roofAd=sign('GRAVITY', '#1c2350', '#ffd36a', POSTER, (360, 200), 'IT NEVER CLOSES'),
    roofLift=sign('MAX. 8 PERSONS OR 3 UNCLES', '#2a2140', '#f0d9a0', POSTER, (420, 60)),
    roofPool=sign('NO DIVING. NO FRANK.', '#f0f4f4', '#176a80', POSTER, (420, 80)))

TERRACE = Material('terrace', texture='terrace.jpg', tile=2.6, roughness=0.35, scattered=False)
TOWERS = Material('towers', texture='towers.jpg', tile=15.0, roughness=1.0, shows_itself=True)
NIGHT = Material('night', texture='night.jpg', roughness=1.0, shows_itself=True)
AVENUE = Material('avenue', texture='avenue.jpg', tile=16.0, roughness=1.0, shows_itself=True)
WATER = Material('water', colour=(0.10, 0.75, 0.85), texture='water.jpg', tile=1.6, roughness=0.08, emission=0.55, alpha=0.78, scattered=False)
