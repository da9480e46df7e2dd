"""Everything that is printed, painted or framed: posters, house rules, the dart board, bottle labels, lit windows.

A place adds its own to PRINTS: whatever hangs there ends up on one sheet, and nothing else does.
"""
import math
from dataclasses import replace

import numpy as np
from PIL import Image, ImageDraw, ImageFont

from .model import Material
from .textures import FOLDER, TEXTURES, noise, painted, save

FONTS = '/usr/share/fonts/opentype'
POSTER, SCRIPT, PLAIN = f'{FONTS}/bebas-neue/BebasNeue-Bold.otf', f'{FONTS}/lobster/lobster.otf', f'{FONTS}/league-spartan/LeagueSpartan-Bold.otf'
CREAM, INK, RED, GOLD, TEAL, NAVY, GREEN = '#ead9b5', '#1d1714', '#b0301f', '#d09a34', '#1f5a5c', '#1c2c4a', '#28452f'
FINE = 2  # drawn twice as large, then made smaller


class Print:
    def __init__(self, width, height, ground):
        self.width, self.height = width, height
        self.image = Image.new('RGB', (width * FINE, height * FINE), ground)
        self.pen = ImageDraw.Draw(self.image)

    def text(self, line, y, size, colour, font=POSTER, x=None, fit=None):
        """Centred on x; with `fit` as large as that width allows."""
        face = ImageFont.truetype(font, int(size * FINE))
        if fit:
            face = ImageFont.truetype(font, int(size * FINE * min(1, fit * FINE / face.getlength(line))))
        self.pen.text(((self.width / 2 if x is None else x) * FINE, y * FINE), line, colour, face, anchor='mm')

    def box(self, x0, y0, x1, y1, fill=None, line=None, width=2, round=0):
        self.pen.rounded_rectangle([v * FINE for v in (x0, y0, x1, y1)], round * FINE, fill, line, width * FINE)

    def disc(self, x, y, r, fill=None, line=None, width=2, squash=1.0):
        self.pen.ellipse([v * FINE for v in (x - r, y - r * squash, x + r, y + r * squash)], fill, line, width * FINE)

    def shape(self, points, fill):
        self.pen.polygon([(x * FINE, y * FINE) for x, y in points], fill)

    def finished(self, worn=0.25, seed=0, shrunk=1.0):
        self.width, self.height = (round(v * shrunk) for v in (self.width, self.height))
        picture = np.asarray(self.image.resize((self.width, self.height), Image.LANCZOS)).astype(float) / 255
        size = max(self.width, self.height)
        stain = noise(size, 3, 3, 5, seed)[:self.height, :self.width, None]
        return picture * (1 - worn * stain) + np.array((0.32, 0.22, 0.12)) * worn * 0.5 * stain


# --- posters ---------------------------------------------------------------------------------------------------------------

def fight_night():
    p = Print(320, 480, CREAM)
    p.box(0, 0, 320, 92, RED)
    p.text('FRIDAY NIGHT', 48, 74, CREAM, fit=290)
    for x, way in ((92, 1), (228, -1)):
        glove(p, x, 190, 58, way, RED if way > 0 else NAVY)
    p.text('VS', 190, 52, INK)
    p.text('OTIS', 292, 70, RED, x=85, fit=130)
    p.text('HANK', 292, 70, NAVY, x=235, fit=130)
    p.box(18, 335, 302, 339, INK)
    p.text('LAST MAN STANDING', 366, 44, INK, fit=284)
    p.text('PAYS FOR THE CHAIRS', 404, 34, INK, fit=284)
    p.text('DOORS OPEN. DOORS BREAK.', 450, 24, RED, fit=250)
    return p.finished(0.3, 1)


def glove(p, x, y, r, way, colour):
    p.disc(x, y - r * 0.15, r * 0.72, colour)
    p.box(x - r * 0.6, y - r * 0.2, x + r * 0.6, y + r * 0.72, colour, round=int(r * 0.25))
    p.disc(x + way * r * 0.52, y + r * 0.05, r * 0.3, colour, CREAM, 2)
    p.box(x - r * 0.56, y + r * 0.74, x + r * 0.56, y + r * 1.08, INK, round=5)


def cold_beer():
    p = Print(320, 480, TEAL)
    for angle in range(0, 360, 20):
        a, b = math.radians(angle), math.radians(angle + 10)
        p.shape([(160, 235)] + [(160 + 420 * math.cos(t), 235 + 420 * math.sin(t)) for t in (a, b)], '#276c6c')
    p.text('Ice cold', 62, 74, CREAM, SCRIPT, fit=280)
    p.box(94, 160, 206, 345, '#d98a1e', CREAM, 6, 12)
    p.box(196, 200, 250, 300, None, CREAM, 12, 24)
    for x in (118, 150, 182):
        p.box(x - 7, 205, x + 7, 325, '#eeb04a', round=7)
    for x, y, r in ((104, 160, 24), (136, 146, 28), (170, 150, 26), (198, 164, 20), (150, 166, 30)):
        p.disc(x, y, r, '#f6ead0')
    p.text('BEER', 405, 92, CREAM, fit=280)
    p.text('IT WORKS ON BLACK EYES TOO', 458, 25, GOLD, fit=280)
    return p.finished(0.25, 2)


def the_band():
    p = Print(320, 480, INK)
    p.disc(160, 205, 128, '#2a2320')
    for r in range(122, 52, -7):
        p.disc(160, 205, r, None, '#3b322d', 1)
    p.disc(160, 205, 48, RED)
    p.disc(160, 205, 6, INK)
    p.text('LIVE EVERY FRIDAY', 38, 40, GOLD, fit=280)
    p.text('The Black Eyes', 372, 66, CREAM, SCRIPT, fit=292)
    p.text('LOUDER THAN THE FURNITURE', 424, 30, GOLD, fit=280)
    p.text('FREE ENTRY. EXIT AS AGREED.', 455, 22, CREAM, fit=250)
    return p.finished(0.2, 3)


def house_rules():
    p = Print(320, 480, '#3a2416')
    p.box(10, 10, 310, 470, None, GOLD, 3, 8)
    p.text('HOUSE RULES', 55, 62, GOLD, fit=270)
    p.box(40, 88, 280, 91, GOLD)
    for i, line in enumerate(('1. NO FIGHTING', '2. NO FIGHTING INSIDE', '3. NOT WITH THE PLATES', '4. NOT WITH THE CHAIRS', '5. OH, SUIT YOURSELF')):
        p.text(line, 135 + i * 62, 38, CREAM, fit=262)
    p.text('the management', 438, 32, GOLD, SCRIPT)
    return p.finished(0.25, 4)


def chalk_menu():
    p = Print(320, 480, '#1c2320')
    p.text('Today', 50, 66, '#f1eee2', SCRIPT)
    for i, (line, price) in enumerate((('KNUCKLE SANDWICH', '6'), ('BLOODY MARY', '8'), ('BLOODIER MARY', '9'), ('HARD CIDER', '5'),
                                       ('SOFT LANDING', '12'), ('ICE FOR YOUR EYE', 'FREE'))):
        y = 122 + i * 52
        face = ImageFont.truetype(POSTER, 34 * FINE)
        p.pen.text((26 * FINE, y * FINE), line, '#ded9c8', face, anchor='lm')
        p.pen.text((296 * FINE, y * FINE), price, '#e8c25a', face, anchor='rm')
    p.text('no tabs. no refunds.', 448, 30, '#e59a9a', SCRIPT)
    return p.finished(0.12, 5)


def ale_mirror():
    p = Print(480, 320, '#161b1c')
    p.disc(240, 160, 222, None, GOLD, 5, 0.62)
    p.disc(240, 160, 206, GREEN, GOLD, 2, 0.60)
    p.text('Last Orders', 145, 92, '#e8c878', SCRIPT, fit=360)
    p.text('PALE ALE  ·  BREWED OUT BACK', 212, 28, CREAM, fit=250)
    p.text('EST. 1974', 84, 26, GOLD)
    return p.finished(0.15, 6)


def portrait(seed):
    """A brown photograph of somebody who was good at this."""
    random = np.random.default_rng(seed)
    p = Print(240, 320, '#8d7455')
    p.disc(120, 150, 150, '#a88d68')
    body, skin = ('#2f2219', '#40301f', '#241a14')[seed % 3], ('#d0b087', '#6b4a31', '#b89268')[seed % 3]
    p.disc(120, 300, 92, body, squash=0.85)
    p.box(102, 165, 138, 230, skin, round=12)
    p.disc(120, 135, 42, skin, squash=1.22)
    p.disc(120, 104, 44, body, squash=0.55)
    if seed % 2:
        p.box(70, 96, 170, 104, body, round=4)
        p.box(86, 60, 154, 100, body, round=10)
    for x in (104, 136):
        p.disc(x, 136, 4.5, '#20160f')
    p.box(100, 126, 112, 129, '#2a1d14')
    p.box(128, 125, 142, 128, '#2a1d14')
    p.box(104, 160, 136, 168, body if seed % 3 == 1 else '#5a3a28', round=4)
    for x in (52, 188):
        glove(p, x, 238 + random.integers(-8, 8), 36, 1 if x < 100 else -1, '#4a1f16')
    grey = p.finished(0.35, seed + 10)
    grey = grey.mean(2, keepdims=True) * (1.05, 0.88, 0.66)
    return grey


def dart_board():
    p = Print(480, 480, INK)
    p.disc(240, 240, 236, '#15110f')
    scores = (20, 1, 18, 4, 13, 6, 10, 15, 2, 17, 3, 19, 7, 16, 8, 11, 14, 9, 12, 5)
    for i, score in enumerate(scores):
        start, end = math.radians(i * 18 - 99), math.radians(i * 18 - 81)
        wedge = lambda r: [(240 + r * math.cos(start + (end - start) * t), 240 + r * math.sin(start + (end - start) * t)) for t in np.linspace(0, 1, 5)]
        for radius, even, odd in ((184, '#a83226', '#27683c'), (172, '#191412', '#dcc79c'), (112, '#a83226', '#27683c'), (100, '#191412', '#dcc79c')):
            p.shape([(240, 240), *wedge(radius)], odd if i % 2 else even)
        middle = (start + end) / 2
        p.text(str(score), 240 + 209 * math.sin(middle), 34, CREAM, x=240 + 209 * math.cos(middle))
    p.disc(240, 240, 17, '#27683c')
    p.disc(240, 240, 7, '#a83226')
    return p.finished(0.15, 8, shrunk=0.9)


def closed_sign():
    p = Print(480, 240, '#d8c9a4')
    p.box(8, 8, 472, 232, None, RED, 6, 4)
    p.text('CLOSED', 92, 150, RED, fit=430)
    p.text('BACK WHEN THE GLAZIER IS DONE', 185, 44, INK, fit=430)
    return p.finished(0.4, 9)


def shop_sign(name, ground, ink, font=POSTER, line=''):
    p = Print(400, 110, ground)
    p.box(6, 6, 394, 104, None, ink, 3, 6)
    p.text(name, 50 if line else 57, 92 if font == POSTER else 78, ink, font, fit=350)
    if line:
        p.text(line, 91, 17, ink)
    return p.finished(0.45, len(name) + 60)


def window(seed):
    """A lit room seen from the street, or a dark one."""
    random = np.random.default_rng(seed)
    warm = ((255, 190, 105), (255, 214, 150), (235, 160, 80), (150, 190, 235))[seed % 4]
    p = Print(160, 220, tuple(int(c * 0.72) for c in warm))
    image = np.asarray(p.image).astype(float)
    y, x = np.mgrid[0:image.shape[0], 0:image.shape[1]] / image.shape[0]
    lamp = np.exp(-(((x - random.uniform(0.2, 0.5)) / 0.3) ** 2 + ((y - random.uniform(0.25, 0.5)) / 0.35) ** 2))
    p.image = Image.fromarray(np.clip(image * (0.55 + 0.75 * lamp[..., None]), 0, 255).astype(np.uint8))
    p.pen = ImageDraw.Draw(p.image)
    shade = random.uniform(0.35, 0.6)
    cloth = tuple(int(c * shade) for c in warm)
    kind = seed % 3
    if kind == 0:
        for x0, x1 in ((0, random.integers(24, 52)), (160 - random.integers(24, 52), 160)):
            p.box(x0, 0, x1, 240, cloth)
    elif kind == 1:
        p.box(0, 0, 160, random.integers(60, 130), cloth)
        p.box(30, 188, 60, 240, (38, 24, 16))
        for angle in range(-60, 61, 24):
            p.shape([(45, 190), (45 + 44 * math.sin(math.radians(angle)), 190 - 52 * math.cos(math.radians(angle))), (50, 190)], (26, 34, 18))
    else:
        p.disc(95, 128, 19, (30, 20, 15), squash=1.2)
        p.box(62, 152, 128, 240, (30, 20, 15), round=20)
    return sashes(p).finished(0.1, seed + 30)


def dark_window(seed):
    p = Print(160, 220, ('#11161f', '#171a24')[seed])
    p.shape([(20, 0), (70, 0), (0, 130), (0, 60)], '#1d2430')
    if seed:
        p.box(0, 0, 160, 70, '#2a2622')
    return sashes(p).finished(0.1, seed + 50)


def sashes(p):
    """The frame before the panes."""
    for x0, y0, x1, y1 in ((0, 0, 9, 220), (151, 0, 160, 220), (0, 0, 160, 8), (0, 210, 160, 220), (0, 106, 160, 114), (77, 0, 83, 220)):
        p.box(x0, y0, x1, y1, '#2b211b')
    return p


# --- labels ------------------------------------------------------------------------------------------------------------------

def label(name, line, ground, ink, accent, font=SCRIPT):
    """Goes twice round a bottle, so that a front always shows."""
    p = Print(256, 200, ground)
    p.box(0, 6, 256, 12, accent)
    p.box(0, 188, 256, 194, accent)
    p.disc(128, 100, 78, None, accent, 2, 0.98)
    p.box(24, 62, 232, 126, ground)
    p.text(name, 92, 62, ink, font, fit=196)
    p.text(line, 146, 22, ink, fit=120)
    p.text('★', 44, 20, accent, '/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf')
    return p.finished(0.08, len(name), shrunk=1.5)


LABELS = dict(
    ClosedSign=closed_sign,
    BeerBottle=lambda: label('Left Hook', 'LAGER  5.2 %', '#8f2419', CREAM, GOLD),
    WineBottle=lambda: label('Château Noir', 'GRAND CRU DE LA BAGARRE', CREAM, INK, '#7a1d22'),
    WhiskeyBottle=lambda: label('KNOCKOUT', 'KENTUCKY STRAIGHT RIGHT', '#15110f', '#e6d2a2', GOLD, POSTER),
    VodkaBottle=lambda: label('SOUTHPAW', 'VODKA  40 %', '#e9ecec', NAVY, '#b0301f', POSTER),
    RumBottle=lambda: label('Uppercut', 'DARK CARIBBEAN RUM', '#c98a2a', '#2a1509', '#7a2a12'))

PRINTS = dict(fightNight=fight_night, coldBeer=cold_beer, band=the_band, rules=house_rules, menu=chalk_menu, mirror=ale_mirror, darts=dart_board,
              closed=closed_sign,
              signSaloon=lambda: shop_sign('Saloon', '#5a2a17', '#e3c07c', SCRIPT),
              signRooftop=lambda: shop_sign('ROOFTOP', '#20313f', '#d8c48e', line='TAKE THE LIFT'),
              signAlley=lambda: shop_sign('THE ALLEY', '#2c2c2e', '#d9b23a', line='ROUND THE BACK'),
              signPolice=lambda: shop_sign('POLICE', '#1b2f57', '#e8e6da'),
              signStore=lambda: shop_sign('CORNER STORE', '#2f5a3a', '#f0e6c8', line='OPEN 24 HOURS. SOME DAYS LONGER.'),
              **{f'portrait{i}': (lambda i=i: portrait(i)) for i in range(4)}, **{f'window{i}': (lambda i=i: window(i)) for i in range(8)},
              **{f'dark{i}': (lambda i=i: dark_window(i)) for i in range(2)})

WHOLE = (0, 0, 1, 1)  # for shapes.sheet


def printed(name, shines=False):
    """The surface that shows a print. A place gathers all it uses on one sheet of its own."""
    return Material(f'print.{name}', texture=f'print.{name}', roughness=0.1 if shines else 0.7, shows_itself=shines)


def shape(name):
    """Height of a print for each metre of its width."""
    width, height = Image.open(painted(f'print.{name}.png', PRINTS[name])).size
    return height / width


def texture(name):
    """The file behind a material's texture."""
    stem = name.removesuffix('.jpg')
    paint = LABELS.get(stem.removeprefix('label.')) if stem.startswith('label.') else TEXTURES.get(stem)
    return painted(name, paint) if paint else FOLDER / name


def gather(pieces, file):
    """Puts the prints that these pieces show on one sheet, and leads the pieces there."""
    pieces = [piece for piece in pieces if (piece.material.texture or '').startswith('print.')]
    pictures = {piece.material.texture: None for piece in pieces}
    for name in pictures:
        pictures[name] = np.asarray(Image.open(painted(f'{name}.png', PRINTS[name.removeprefix('print.')])).convert('RGB'))
    if not pictures:
        return
    width = 2048 if sum(p.shape[0] * p.shape[1] for p in pictures.values()) > 900_000 else 1024
    places, x, y, row = {}, 0, 0, 0
    for name, picture in sorted(pictures.items(), key=lambda item: -item[1].shape[0]):
        high, wide, _ = picture.shape
        if x + wide > width:
            x, y, row = 0, y + row, 0
        places[name] = (x, y, wide, high)
        x, row = x + wide, max(row, high)
    sheet = np.zeros((-(-(y + row) // 64) * 64, width, 3), np.uint8)
    for name, (x, y, wide, high) in places.items():
        sheet[y:y + high, x:x + wide] = pictures[name]
    save(file, sheet / 255)
    for piece in pieces:
        x, y, wide, high = places[piece.material.texture]
        inset = 0.5 + piece.patch.uv * (wide - 1, high - 1)  # half a pixel, or the neighbour shows at the edges
        piece.patch = replace(piece.patch, uv=((x, y) + inset) / (width, len(sheet)))
        name = 'shining' if piece.material.shows_itself else 'prints'
        piece.material = replace(piece.material, name=name, texture=file)
