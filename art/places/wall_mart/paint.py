"""Vinyl that was white once, a ceiling of panels, and the prints that make one buy two."""
import numpy as np

from kit.model import Material
from kit.prints import INK, POSTER, PRINTS, SCRIPT, Print
from kit.textures import TEXTURES, blend, grid, noise, relief


def vinyl(size=1024, tiles=4):
    """Checks, worn grey where trolleys go."""
    x, y = grid(size)
    odd = ((x * tiles).astype(int) + (y * tiles).astype(int)) % 2
    specks, worn = noise(size, 90, 90, 2, 401), noise(size, 3, 3, 5, 402)
    colour = blend((0.80, 0.83, 0.78), (0.42, 0.60, 0.54), odd.astype(float))
    colour = blend(colour, np.array((0.52, 0.53, 0.50)), np.clip((specks - 0.66) * 4, 0, 1) * 0.4 + worn * 0.22)
    seam = np.minimum(np.minimum((x * tiles) % 1, 1 - (x * tiles) % 1), np.minimum((y * tiles) % 1, 1 - (y * tiles) % 1))
    return colour * (0.72 + 0.28 * np.clip(seam * size / tiles / 2.5, 0, 1))[..., None]


def panels(size=512):
    x, y = grid(size)
    holes = noise(size, 70, 70, 2, 411)
    seam = np.minimum(np.minimum(x, 1 - x), np.minimum(y, 1 - y)) * size
    colour = np.ones((size, size, 3)) * (0.80, 0.80, 0.76) * (1 - 0.35 * np.clip((holes - 0.68) * 6, 0, 1))[..., None]
    return colour * (0.55 + 0.45 * np.clip(seam / 7, 0, 1))[..., None] * relief(holes, 0.1)


def offer(word, line, ground, ink, price=None):
    def draw():
        p = Print(300, 190, ground)
        p.box(6, 6, 294, 184, None, ink, 4, 8)
        p.text(word, 62, 78, ink, fit=260)
        if price:
            p.disc(150, 132, 74, ink, squash=0.48)
            p.text(price, 134, 56, ground, fit=120)
        p.text(line, 175 if price else 130, 15 if price else 34, ink, POSTER, fit=250)
        return p.finished(0.15, len(word) + 400)
    return draw


def banner(text, ground, ink, font=POSTER):
    def draw():
        p = Print(420, 70, ground)
        p.text(text, 37, 56, ink, font, fit=390)
        return p.finished(0.12, len(text) + 430)
    return draw


def aisle(number, word, line, ground, ink):
    """Hangs at the end of a low shelf, as tall as that."""
    def draw():
        p = Print(190, 290, ground)
        p.box(7, 7, 183, 283, None, ink, 4, 8)
        p.disc(95, 92, 62, ink)
        p.text(number, 96, 118, ground)
        p.text(word, 194, 56, ink, fit=160)
        p.text(line, 242, 22, ink, fit=156)
        return p.finished(0.12, len(word) + 470)
    return draw


def floor_sign():
    p = Print(120, 248, '#f2c61a')
    p.text('CAUTION', 48, 60, INK, fit=104)
    p.shape([(60, 74), (104, 152), (16, 152)], INK)
    p.text('!', 126, 60, '#f2c61a')
    p.text('FLOOR', 186, 70, INK, fit=104)
    p.text('IT IS RIGHT THERE', 226, 17, INK, fit=100)
    return p.finished(0.2, 447)


NOTICES = (                                      # two lines, how far from the left and the top, paper, ink
    ('LOST: ONE TOOTH', 'REWARD: THE OTHER ONE', 16, 18, '#f4e9a0', INK), ('YOGA MONDAYS', 'FIGHTS TUESDAYS', 152, 12, '#f3f1ea', '#7a3c98'),
    ('QUIET FLATMATE', 'WANTED, ANY CONDITION', 286, 20, '#bfe0ee', '#17406a'), ('FOUND: YOUR HAT', 'COME AND GET IT', 20, 108, '#f3f1ea', '#b3141c'),
    ('CHAIR FOR SALE', 'THREE LEGS. ONE OWNER', 156, 104, '#f7c9c0', INK), ('PIANO LESSONS', 'BRING A PIANO', 290, 112, '#d9efc8', '#17633a'))


def notice_board():
    p = Print(420, 200, '#b98a56')
    for i, (word, line, x, y, paper, ink) in enumerate(NOTICES):
        p.box(x + 2, y + 3, x + 116, y + 75, '#8d6437')
        p.box(x, y, x + 114, y + 72, paper)
        p.text(word, y + 30, 24, ink, x=x + 57, fit=102)
        p.text(line, y + 53, 13, INK, x=x + 57, fit=100)
        p.disc(x + 57, y + 7, 4, ('#c9201f', '#1478b8', '#f2b41c')[i % 3])
    return p.finished(0.1, 451, shrunk=1.4)


AISLES = 'aisleBreaks', 'aisleFlies', 'aisleAfter'

TEXTURES |= dict(vinyl=vinyl, panels=panels)
PRINTS |= dict(
    offerTwo=offer('TWO FOR TWO', 'NO FURTHER QUESTIONS', '#f2cf1d', '#b3141c', '2.00'), offerFresh=offer('FRESH', 'SINCE TUESDAY', '#2d8a4a', '#f4f1dc'),
    offerSale=offer('SALE', 'EVERYTHING MUST FLY', '#c9201f', '#fff4d0', '-3%'), offerStaff=offer('STAFF OF THE MONTH', 'STILL NOBODY', '#e9e6d8', INK),
    aisleBreaks=aisle('1', 'IT BREAKS', 'SO DO YOU', '#f4efe0', '#17633a'), aisleFlies=aisle('2', 'IT FLIES', 'ONE WAY', '#f4efe0', '#b3141c'),
    aisleAfter=aisle('3', 'FOR AFTER', 'PLASTERS, REGRETS', '#f4efe0', '#17406a'),
    signCold=banner('COLD THINGS', '#1478b8', '#ffffff'), signTools=banner('BLUNT THINGS', '#e07a12', '#ffffff'),
    signPets=banner('HEAVY THINGS', '#7a3c98', '#ffffff'),
    signToys=banner('LOUD THINGS', '#d8286c', '#ffffff'), signStaff=banner('STAFF ONLY. THEY ARE COMING.', '#e8e8e0', '#b3141c'),
    signTill=banner('UNEXPECTED ITEMS ONLY', '#1b5e3c', '#f2e46a'), signFire=banner('IN CASE OF BORING EVENING BREAK GLASS', '#c01818', '#ffffff'),
    signFloor=floor_sign, noticeBoard=notice_board, signMart=banner('Wall Mart', '#0f6a44', '#ffe25a', SCRIPT))

VINYL = Material('vinyl', texture='vinyl.jpg', tile=2.4, roughness=0.18, scattered=False)
PANELS = Material('panels', texture='panels.jpg', tile=0.6, roughness=0.9, scattered=False)
