"""Tiles that can be hosed down, a floor for flat feet, and the paper of which police work is made."""
import numpy as np
from PIL import Image, ImageDraw, ImageFilter

from kit.model import Material
from kit.prints import INK, PLAIN, POSTER, PRINTS, SCRIPT, Print
from kit.textures import TEXTURES, blend, grid, noise, relief


def precinct(size=1024):
    """Cream with chips, in squares between strips of metal."""
    x, y = grid(size)
    chips, fine, worn = noise(size, 130, 130, 2, 701), noise(size, 170, 170, 1, 702), noise(size, 3, 3, 5, 703)
    colour = blend((0.62, 0.58, 0.48), (0.76, 0.72, 0.60), worn)
    colour = blend(colour, np.array((0.20, 0.30, 0.26)), (chips > 0.74) * 0.7)
    colour = blend(colour, np.array((0.50, 0.24, 0.16)), (fine > 0.86) * 0.6)
    edge = np.minimum(np.minimum(x, 1 - x), np.minimum(y, 1 - y))
    return blend(colour, np.array((0.30, 0.25, 0.16)), np.clip((0.010 - edge) * 300, 0, 1) * 0.9)


def glazed(size=512, rows=6):
    """Tiles that shine, none quite as green as the next."""
    x, y = grid(size)
    row = (y * rows).astype(int)
    u, v = (x * rows / 2 + (row % 2) * 0.5) % 1, (y * rows) % 1
    column = ((x * rows / 2 + (row % 2) * 0.5).astype(int)) % (rows // 2)
    tone = np.random.default_rng(71).random((rows, rows))[row, column]
    edge = np.clip(np.minimum(np.minimum(u, 1 - u) * 2, np.minimum(v, 1 - v)) / 0.09, 0, 1)
    colour = blend((0.72, 0.82, 0.76), (0.98, 1.0, 0.95), tone) * relief(edge * 2.2, 0.2)
    return colour * (0.35 + 0.65 * edge)[..., None]


def notice(lines, ground, ink, size=(300, 200), font=POSTER):
    def draw():
        p = Print(*size, ground)
        p.box(6, 6, size[0] - 6, size[1] - 6, None, ink, 4, 5)
        for i, line in enumerate(lines):
            p.text(line, size[1] * (i + 0.8) / (len(lines) + 0.6), size[1] / (len(lines) + 0.8), ink, font, fit=size[0] - 36)
        return p.finished(0.25, len(lines[0]) + 710)
    return draw


def suspect(name, crime, seed, hair):
    """A face that was drawn by somebody who had heard of it."""
    def draw():
        p = Print(200, 270, '#dccfa6')
        p.text('WANTED', 30, 52, '#8e1d16', fit=170)
        p.box(28, 58, 172, 196, '#a9b6a4')
        for k in range(5):
            p.box(28, 74 + k * 26, 172, 75 + k * 26, '#7d8a7a')
        p.disc(100, 205, 56, '#2b3440', squash=0.5)
        p.box(28, 196, 172, 240, '#dccfa6')
        p.disc(100, 128, 36, ('#d8a878', '#8a5a3c', '#e6bd98')[seed % 3], INK, 2, 1.2)
        p.disc(100, 94, 38, hair, squash=0.5)
        for x in (86, 114):
            p.disc(x, 126, 5, '#ffffff', INK, 2)
            p.disc(x + 1, 127, 2, INK)
        p.box(84, 146 + seed % 2 * 3, 116, 149 + seed % 2 * 3, INK)
        p.text(name, 216, 32, INK, fit=176)
        p.text(crime, 246, 19, INK, fit=176)
        return p.finished(0.35, 720 + seed)
    return draw


def heights():
    """The wall before which everybody looks guilty."""
    p = Print(520, 400, '#d9d6c2')
    for i in range(9):
        y = 385 - i * 45
        p.box(0, y - (3 if i % 2 == 0 else 1), 520, y, INK)
        for x in (24, 496):
            p.text(str(120 + i * 10), y - 14, 24, INK, x=x)
    return p.finished(0.2, 730)


def theory():
    """Everything is connected, and it leads to doughnuts."""
    p, random = Print(520, 300, '#a77a45'), np.random.default_rng(74)
    spots = [(70, 70), (190, 60), (330, 80), (455, 60), (90, 210), (230, 190), (370, 215), (460, 190)]
    for i, (x, y) in enumerate(spots):
        p.box(x - 40, y - 30, x + 40, y + 34, ('#efe9d4', '#d7e2e6', '#f0e29a')[i % 3])
        if i % 2:
            p.disc(x, y, 17, '#b98550', INK, 2)
            p.disc(x, y, 6, '#efe9d4', INK, 2)
        else:
            p.disc(x, y - 4, 12, '#5a4334')
            p.disc(x, y + 22, 20, '#35404c', squash=0.6)
    for _ in range(14):
        (x0, y0), (x1, y1) = (spots[k] for k in random.choice(8, 2, replace=False))
        p.pen.line([(x0 * 2, y0 * 2 - 50), (x1 * 2, y1 * 2 - 50)], '#c21f1a', 4)
    p.text('THE BUTLER?', 275, 36, '#c21f1a', SCRIPT)
    return p.finished(0.15, 731)


def star():
    p = Print(600, 600, '#17313a')
    p.disc(300, 300, 290, '#c79a3c')
    p.disc(300, 300, 276, '#17313a')
    points = [(300 + r * np.sin(a), 300 - r * np.cos(a)) for a, r in ((k * np.pi / 7, 236 if k % 2 == 0 else 128) for k in range(14))]
    p.shape(points, '#c79a3c')
    p.disc(300, 300, 112, '#17313a')
    p.text('TO PROTECT', 262, 54, '#e9d9a8', fit=180)
    p.text('AND SERVE', 310, 54, '#e9d9a8', fit=180)
    p.text('drinks', 356, 46, '#d8553a', SCRIPT)
    return p.finished(0.3, 732)


def form(title, lines, seed):
    """Typed with two fingers."""
    def draw():
        p, random = Print(150, 212, '#e6e0cb'), np.random.default_rng(seed)
        p.text(title, 22, 22, INK, fit=126)
        p.box(14, 36, 136, 37, INK)
        for i, line in enumerate(lines):
            p.text(line, 54 + i * 17, 13, '#3a3632', PLAIN, fit=122)
        for y in range(58 + len(lines) * 17, 176, 9):
            p.box(14, y, random.integers(70, 136), y + 2, '#9a9483')
        p.disc(112, 188, 15, None, '#b3201a', 2)
        p.text('NO', 188, 15, '#b3201a', x=112)
        return p.finished(0.12, seed)
    return draw


def poster(head, lines, ground, ink, seed, size=(220, 300)):
    def draw():
        p, (wide, high) = Print(*size, ground), size
        p.box(7, 7, wide - 7, high - 7, None, ink, 3, 3)
        p.text(head, high * 0.27, high * 0.34, ink, fit=wide - 34)
        for i, line in enumerate(lines):
            p.text(line, high * (0.55 + 0.35 * (i + 0.5) / len(lines)), high * 0.36 / len(lines), ink, fit=wide - 40)
        p.box(24, high * 0.49, wide - 24, high * 0.49 + 3, ink)
        return p.finished(0.35, seed)
    return draw


def frosted():
    """The door's two panes from inside: the town behind them is only colours, and the word is for those outside."""
    p = Print(240, 228, '#16243c')
    for x, y, r, colour in ((40, 60, 46, '#2c4c86'), (92, 120, 34, '#8a5a2c'), (170, 50, 40, '#33508c'), (205, 150, 52, '#24427c'),
                            (60, 190, 50, '#1b2c50'), (150, 190, 30, '#7a4a28')):
        p.disc(x, y, r, colour)
    p.image = p.image.filter(ImageFilter.GaussianBlur(34))
    p.pen = ImageDraw.Draw(p.image)
    p.text('POLICE', 96, 74, '#c8d4e6', fit=216)
    p.text('PLEASE PULL YOURSELF TOGETHER', 150, 20, '#9fb0c8', fit=200)
    p.image = p.image.transpose(Image.FLIP_LEFT_RIGHT)
    return p.finished(0.1, 733)


TEXTURES |= dict(precinct=precinct, glazed=glazed)
PRINTS |= dict(
    heights=heights, theory=theory, star=star, suspectYou=suspect('YOU', 'YES, YOU', 1, '#3a2a1c'), suspectKevin=suspect('KEVIN', 'IS A CAT', 2, '#15151a'),
    suspectCook=suspect('MO', 'FOR THE KEBAB', 0, '#1c1410'), noticeNumber=notice(('TAKE A NUMBER', 'NOW SERVING: 3'), '#b3201a', '#fff2d2', (420, 150)),
    noticeSilent=notice(('YOU HAVE THE RIGHT', 'TO REMAIN SEATED'), '#16304f', '#eee6cc', (420, 130)),
    noticeCell=notice(('GUESTS: KNOCK', 'BEFORE LEAVING'), '#e2c23a', INK),
    noticeRecruit=notice(('CAUTION', 'NEW RECRUIT', 'STILL LEARNING'), '#e2b21f', INK, (300, 230)),
    noticeChief=notice(('CHIEF', 'NOT NOW'), '#2b2118', '#d9b564', (300, 120)),
    noticeEvidence=notice(('EVIDENCE', 'DO NOT EAT'), '#e9e4d2', '#b3201a', (300, 130)),
    tally=notice(('IIII IIII IIII', 'II', 'lost count'), '#8b9a88', '#2b332e'),
    frosted=frosted, room1=notice(('SINGLE ROOM', 'BREAKFAST: NO'), '#2f4a3f', '#e9e2c4', (260, 92)),
    room2=notice(('WITH A VIEW', 'OF ROOM 1'), '#2f4a3f', '#e9e2c4', (260, 92)),
    room3=notice(('HONEYMOON SUITE', 'KNOCK TWICE'), '#2f4a3f', '#e9e2c4', (260, 92)),
    noticeLamp=notice(('SCREWED DOWN', 'LIKE EVERYBODY HERE'), '#d9b564', INK, (260, 84)),
    report=form('REPORT', ('He started it.', 'So did the other one.', 'The stool is at large.'), 741),
    statement=form('STATEMENT', ('I saw nothing.', 'I saw it twice.'), 742),
    posterTruncheon=poster('LOST', ('ONE TRUNCHEON', 'LAST SEEN', 'COMING DOWN'), '#e3d7b4', '#8e1d16', 743),
    posterDays=poster('0', ('DAYS SINCE', 'THE LAST PUNCH'), '#1f5a3c', '#f1e8c6', 744, (280, 220)),
    posterMonth=poster('ALIBI', ('OF THE MONTH:', '"I WAS ASLEEP"'), '#dccb93', '#16304f', 745),
    posterCoffee=poster('COFFEE', ('WITH MILK 1.00', 'WITH LAWYER 90.00'), '#e9e4d2', '#4a2a16', 746))

TERRAZZO = Material('precinct', texture='precinct.jpg', tile=1.5, roughness=0.22, scattered=False)
GLAZED = Material('glazed', texture='glazed.jpg', tile=0.9, roughness=0.12, scattered=False)
