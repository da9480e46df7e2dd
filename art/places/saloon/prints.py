"""What hangs in the saloon."""
import numpy as np
from PIL import Image, ImageDraw

from kit.prints import INK, POSTER, PRINTS, SCRIPT, Print, portrait
from kit.textures import blend, noise

PAPER = '#d9c08f'


def wanted(seed, name, crime, reward):
    def draw():
        p = Print(200, 290, PAPER)
        p.box(7, 7, 193, 283, None, INK, 2)
        p.text('WANTED', 34, 58, INK, fit=168)
        p.text(crime, 63, 20, INK, fit=160)
        p.text(name, 226, 34, INK, fit=160)
        p.text(reward, 260, 34, '#7a1d12', fit=160)
        paper = p.finished(0.55, 200 + seed)
        face = portrait(seed)[40:240:2, 40:200:2]
        h, w, _ = face.shape
        paper[82:82 + h, 100 - w // 2:100 - w // 2 + w] = face * (1.08, 1.0, 0.86)
        return paper
    return draw


def prairie():
    """An oil painting: a bison who has never paid for a drink."""
    p = Print(480, 250, '#8a5a34')
    y = np.linspace(0, 1, 500)[:, None] * np.ones((1, 960))
    cloud = noise(960, 3, 10, 5, 301)[:500]
    sky = blend((0.36, 0.44, 0.50), (0.95, 0.70, 0.40), np.clip(y * 1.9 + (cloud - 0.5) * 0.5, 0, 1))
    land = blend((0.50, 0.36, 0.16), (0.20, 0.15, 0.07), np.clip((y - 0.6) * 2.4 + (cloud - 0.5) * 0.6, 0, 1))
    p.image = Image.fromarray((np.where((y > 0.62)[..., None], land, sky) * 255).astype(np.uint8))
    p.pen = ImageDraw.Draw(p.image)
    for x, w, h, tone in ((60, 70, 46, '#8d6a5c'), (170, 46, 32, '#9a7766'), (400, 90, 52, '#84604f')):
        p.shape([(x - w, 156), (x - w * 0.8, 156 - h * 0.8), (x - w * 0.55, 156 - h), (x + w * 0.5, 156 - h), (x + w * 0.75, 156 - h * 0.7), (x + w, 156)], tone)
    fur, dark = '#2e1c10', '#1a100a'
    for x0, y0, x1, y1 in ((196, 178, 206, 222), (214, 182, 223, 222), (268, 186, 277, 222), (284, 184, 292, 222)):
        p.box(x0, y0, x1, y1, dark, round=3)
    p.shape([(180, 190), (176, 160), (190, 124), (212, 108), (236, 118), (262, 138), (290, 148), (300, 170), (294, 196), (250, 200), (212, 204)], fur)
    p.disc(178, 172, 24, dark, squash=1.15)
    p.shape([(162, 186), (166, 212), (182, 206), (190, 186)], dark)
    for way in (-1, 1):
        p.shape([(176 + way * 14, 158), (176 + way * 24, 146), (176 + way * 20, 162)], '#cbb98e')
    p.disc(170, 170, 2.4, '#d8a860')
    painted = p.finished(0.25, 302)
    return painted * (0.9 + 0.2 * noise(1024, 60, 160, 2, 303)[:painted.shape[0], :painted.shape[1], None])


def blanket():
    """Woven by somebody's aunt: steps, diamonds and fringes."""
    wide, high, knot = 300, 440, 5
    x, y = np.meshgrid(np.arange(wide) // knot, np.arange(high) // knot)
    columns, rows = wide // knot, high // knot
    from_middle, tints = np.abs(x - (columns - 1) / 2), np.array(((0.62, 0.13, 0.08), (0.86, 0.76, 0.55), (0.10, 0.20, 0.26), (0.80, 0.44, 0.10), (0.13, 0.34, 0.30)))
    band = np.abs(y - (rows - 1) / 2)
    diamond = (from_middle + np.abs((band % 22) - 11) * 1.6).astype(int) // 4 % 5
    stripe = np.where(band > 36, (band - 36).astype(int) // 2 % 5, -1)
    kind = np.where(stripe >= 0, stripe, np.where(from_middle > 26, 2, diamond))
    weave = 0.86 + 0.14 * ((np.arange(wide)[None] + np.arange(high)[:, None]) % 4 < 2)
    fringe = (np.arange(high) < 12) | (np.arange(high) > high - 13)
    colour = tints[kind] * weave[..., None] * (0.86 + 0.28 * noise(512, 5, 5, 4, 305)[:high, :wide, None])
    return np.where(fringe[:, None, None] & (np.arange(wide) // 3 % 2 == 0)[None, :, None], colour * 0.35, colour)


def notes():
    p = Print(150, 110, '#e6d7ae')
    p.box(74, 0, 76, 110, '#b9a678')
    random = np.random.default_rng(7)
    for page in (8, 82):
        for row in range(4):
            for line in range(5):
                p.box(page, 14 + row * 24 + line * 3, page + 60, 14.6 + row * 24 + line * 3, '#6b5a3c')
            for i in range(8):
                x, y = page + 4 + i * 7, 14 + row * 24 + random.integers(0, 12)
                p.disc(x, y, 1.7, INK)
                p.box(x + 1.2, y - 8, x + 1.8, y, INK)
    return p.finished(0.2, 310)


def board(name, ground, ink, line='', font=POSTER, size=(380, 84)):
    def draw():
        p = Print(*size, ground)
        p.box(5, 5, size[0] - 5, size[1] - 5, None, ink, 3, 3)
        p.text(name, size[1] * (0.42 if line else 0.52), size[1] * (0.66 if line else 0.82), ink, font, fit=size[0] - 40)
        if line:
            p.text(line, size[1] * 0.80, size[1] * 0.19, ink)
        return p.finished(0.6, len(name) + 320)
    return draw


PRINTS |= dict(
    wanted0=wanted(0, 'DOC SUNDAY', 'FOR CHEATING AT SNAP', '$ 200'), wanted1=wanted(1, 'TINY MAE', 'FOR ONE PIANO', '$ 500'),
    wanted2=wanted(2, 'SLOW JIM', 'FOR LATE PAYMENT', '$ 3.50'), wanted3=wanted(3, 'NOBODY', 'NICE POSTER THOUGH', '$ 0'),
    prairie=prairie, notes=notes, blanket=blanket,
    saloonSign=board('Last Orders', '#4a1712', '#e6be6a', font=SCRIPT, size=(480, 110)),
    westRules=board('PLEASE DO NOT SHOOT THE PIANIST', '#caa978', INK, 'HE HITS BACK', size=(400, 84)))
