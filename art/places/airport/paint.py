"""Polished stone, a sky that has been up all night, and signs that tell the truth."""
import math

import numpy as np

from kit.model import Material
from kit.prints import INK, POSTER, PRINTS, Print
from kit.textures import TEXTURES, blend, grid, noise

YELLOW, BLACK, WHITE = '#f5b400', '#111418', '#f4f5f2'
SUN_AT = 0.62  # from north to south, where the light comes from


def terrazzo(size=1024):
    """Chips of marble in cement, a joint every two metres, and the grey tracks of a million wheels."""
    x, y = grid(size)
    random = np.random.default_rng(601)
    ground, worn = noise(size, 5, 5, 5, 602), noise(size, 2, 14, 4, 603)
    colour = blend((0.60, 0.64, 0.68), (0.70, 0.73, 0.76), ground)
    for tint, count, low, high in (((0.36, 0.42, 0.50), 1500, 1.2, 3.6), ((0.92, 0.93, 0.92), 1100, 1.2, 4.0), ((0.78, 0.62, 0.42), 260, 1.2, 3.0)):
        for _ in range(count):
            cx, cy, r, bend = random.integers(size), random.integers(size), random.uniform(low, high), random.uniform(0, np.pi)
            n = int(r * 1.6) + 2
            ys, xs = np.mgrid[-n:n + 1, -n:n + 1]
            u, v = xs * np.cos(bend) + ys * np.sin(bend), ys * np.cos(bend) - xs * np.sin(bend)
            chip = np.abs(u) + np.abs(v) * 1.5 < r * 1.3
            colour[(cy + ys[chip]) % size, (cx + xs[chip]) % size] = np.array(tint) * random.uniform(0.85, 1.1)
    colour *= (1 - 0.14 * worn)[..., None]
    joint = np.minimum(np.minimum(x, 1 - x), np.minimum(y, 1 - y)) * size
    return np.where((joint < 1.6)[..., None], np.array((0.42, 0.40, 0.34)), colour)


def dawn(width=2048, height=512):
    """From the north-east to the south-east: a band of fire under grey wool, and hills that sleep on."""
    x, y = np.meshgrid((np.arange(width) + 0.5) / width, (np.arange(height) + 0.5) / height)
    up = 1 - y
    wool = np.tile(noise(512, 2, 9, 6, 611), (1, 4))[:height]
    near = np.exp(-(((x - SUN_AT) / 0.20) ** 2))
    low = blend((0.92, 0.50, 0.36), (1.0, 0.74, 0.36), near)
    colour = low * np.exp(-up * 3.6)[..., None] + np.array((0.33, 0.46, 0.66)) * (1 - np.exp(-up * 3.6))[..., None]
    streak = np.clip((wool - 0.50) * 3.2, 0, 1) * np.clip(up * 5 - 0.5, 0, 1)
    lit = blend((0.52, 0.47, 0.58), (1.0, 0.62, 0.46), np.clip(near * 1.1 - up * 0.9, 0, 1))
    colour = colour * (1 - streak * 0.75)[..., None] + lit * (streak * 0.75)[..., None]
    disc = np.hypot((x - SUN_AT) * 3.1, up - 0.30)
    colour += np.exp(-disc * 8)[..., None] * np.array((0.75, 0.50, 0.24))
    colour = np.where((disc < 0.032)[..., None], np.array((1.0, 0.95, 0.78)), colour)
    for tone, rise, seed in (((0.46, 0.38, 0.46), 0.075, 613), ((0.22, 0.24, 0.32), 0.045, 614)):
        line = rise * (0.45 + np.tile(noise(512, 5, 5, 5, seed)[0], 4))
        colour = np.where((up < line)[..., None], np.array(tone), colour)
    return colour


def board(text, line, size=(420, 110), ground=YELLOW, ink=BLACK, icon=None, font=POSTER):
    """What hangs over people's heads: one word, and what it means here."""
    def draw():
        wide, high = size
        p = Print(wide, high, ground)
        left = 0
        if icon:
            left = high * 0.86
            p.box(high * 0.1, high * 0.12, high * 0.86, high * 0.88, ink, round=int(high * 0.1))
            icon(p, high * 0.48, high * 0.5, high * 0.3, ground)
        middle, fit = (wide + left) / 2, (wide - left) * 0.9
        p.text(text, high * (0.42 if line else 0.54), high * (0.64 if line else 0.78), ink, font, x=middle, fit=fit)
        if line:
            p.text(line, high * 0.82, high * 0.21, ink, POSTER, x=middle, fit=fit)
        return p.finished(0.06, len(text) + 600)
    return draw


def plane(p, x, y, r, tint, lean=0.0):
    """The little white one from every sign in the world."""
    outline = ((0, -1), (0.13, -0.8), (0.14, -0.32), (1.0, 0.22), (1.0, 0.42), (0.14, 0.12), (0.11, 0.62), (0.38, 0.84), (0.38, 0.98), (0, 0.86))
    a, b = math.cos(lean), math.sin(lean)
    p.shape([(x + r * (u * a - v * b), y + r * (u * b + v * a)) for u, v in (*outline, *((-u, v) for u, v in outline[::-1]))], tint)


def case(p, x, y, r, tint):
    p.box(x - r * 0.85, y - r * 0.45, x + r * 0.85, y + r * 0.8, tint, round=int(r * 0.2))
    p.box(x - r * 0.35, y - r * 0.8, x + r * 0.35, y - r * 0.3, None, tint, max(2, int(r * 0.13)), int(r * 0.1))


def glass(p, x, y, r, tint):
    p.shape([(x - r * 0.85, y - r * 0.8), (x + r * 0.85, y - r * 0.8), (x, y + r * 0.1)], tint)
    p.box(x - r * 0.07, y, x + r * 0.07, y + r * 0.8, tint)
    p.box(x - r * 0.5, y + r * 0.72, x + r * 0.5, y + r * 0.86, tint)


def far_away():
    p = Print(320, 480, '#2b6f8f')
    p.disc(160, 190, 96, '#ffd05a')
    p.shape([(0, 300), (320, 260), (320, 480), (0, 480)], '#e9cf96')
    p.shape([(0, 268), (320, 236), (320, 292), (0, 318)], '#1d9aa0')
    p.shape([(96, 330), (112, 330), (150, 170), (138, 168)], '#4a2a1a')
    for a in range(0, 360, 52):
        u, v = math.cos(math.radians(a)), math.sin(math.radians(a)) * 0.7
        p.shape([(144, 168), (144 + 84 * u - 14 * v, 168 + 60 * v + 14), (144 + 50 * u + 12 * v, 162 + 40 * v - 16)], '#1c5a38')
    p.text('ANYWHERE', 58, 84, WHITE, fit=292)
    p.text('BUT HERE', 408, 78, '#2b3b52', fit=270)
    p.text('DAILY, WITHOUT RETURN', 456, 28, '#8a2f1c', fit=250)
    return p.finished(0.14, 621)


def lost():
    p = Print(320, 480, WHITE)
    p.box(0, 0, 320, 100, '#b0301f')
    p.text('LOST TEETH', 52, 80, WHITE, fit=290)
    for i in range(5):
        for k in range(4):
            x, y, r = 50 + i * 55, 150 + k * 58, 15
            p.disc(x, y, r, '#ddd6bc', '#8c8468', 2)
            p.shape([(x - r, y), (x - r * 0.2, y + r * 1.6), (x, y + r * 0.5), (x + r * 0.2, y + r * 1.6), (x + r, y)], '#ddd6bc')
    p.text('DESCRIBE YOURS', 408, 46, INK, fit=270)
    p.text('ONE PIECE OF HAND BAGGAGE IS FREE', 452, 24, INK, fit=270)
    return p.finished(0.14, 622)


def tail():
    """What the company is called."""
    p = Print(640, 96, '#e8ecef')
    p.text('LAST ORDERS AIR', 50, 84, '#123a6b', fit=600)
    return p.finished(0.03, 623)


TEXTURES |= dict(terrazzo=terrazzo, dawn=dawn)
PRINTS |= dict(
    airGate=board('GATE 1', 'NOW BOARDING: EVERYBODY YOU HAVE MET', icon=plane), airLying=board('LYING PASSENGERS ONLY', 'YOU ARE STILL STANDING',
        (420, 130), '#8e1b14', WHITE), airBulky=board('BULKY BAGGAGE', 'PLEASE LIE STILL', (420, 84), BLACK, YELLOW, case),
    airArrivals=board('ARRIVALS', 'THEY HEARD ABOUT YOU', icon=lambda p, x, y, r, t: plane(p, x, y, r, t, math.radians(150))),
    airCheckIn=board('CHECK-IN', 'THE FUN ENDS HERE'), airSecurity=board('SECURITY', 'REMOVE SHOES, BELTS AND TEETH', (420, 96)),
    airClaim=board('2', None, (96, 96)), airBar=board('DEPARTURE LOUNGE', 'ONE FOR THE ROAD, ONE FOR THE RUNWAY', (420, 80), BLACK, YELLOW, glass),
    airQuiet=board('QUIET ZONE', 'UNTIL YOU CAME IN', (300, 84), '#1b4f8c', WHITE), airDesk=board('CLOSED', 'TRY THE NEXT ONE', (160, 56), BLACK, YELLOW),
    airBack=board('WRONG WAY', 'IT ONLY GOES OUT', (420, 84), BLACK, YELLOW), airHome=board('WELCOME HOME', 'NOTHING HAS CHANGED', (420, 130), BLACK, WHITE),
    airDrop=board('DROP-OFF', 'HEAD FIRST', (200, 110), '#1b4f8c', WHITE), airParking=board('LONG STAY', 'SOME ARE STILL HERE', (420, 84), BLACK, YELLOW, case),
    airLeft=board('LEFT BEHIND', 'PLEASE DO NOT HELP YOURSELF', (210, 150)), airFar=far_away, airLost=lost, airTail=tail)

TERRAZZO = Material('terrazzo', texture='terrazzo.jpg', tile=2.0, roughness=0.18, scattered=False)
DAWN_SKY = Material('dawn', texture='dawn.jpg', roughness=1.0, shows_itself=True)
