"""What the store sells under its own names. Each label goes on a box, a tin or a bottle of its colours."""
import numpy as np

from .prints import POSTER, PRINTS, SCRIPT, Print, printed

BOX, BOTTLE, CAN = range(3)
BRANDS = {                                       # name: what it comes in, the line below it, ground, ink, the blob behind the name, and its font
    'Corn Punch': (BOX, 'HITS YOU AT EIGHT', '#d8261c', '#fff3cf', '#f4b21a', SCRIPT),
    'SOFT LANDING': (BOX, '9 ROLLS, 1 FALL', '#bfdcec', '#17406a', '#ffffff', POSTER),
    'OOPS': (BOTTLE, 'TAKES OUT WITNESSES', '#1c63b5', '#ffffff', '#f04a2a', POSTER),
    'beige': (CAN, 'IT IS SOUP', '#cdb892', '#5a4326', '#e6d8b8', SCRIPT),
    'PERHAPS': (CAN, 'MAY CONTAIN BEANS', '#1f7a46', '#f7ecc0', '#0e4a2a', POSTER),
    'Sorry': (BOX, 'CHOCOLATES FOR AFTERWARDS', '#5c2140', '#f3d08a', '#7d3158', SCRIPT),
    'LEFT SOCKS': (BOX, 'PACK OF SEVEN', '#e9e4d6', '#222a3a', '#f08a1e', POSTER),
    'FOR KEVIN': (CAN, 'HE KNOWS WHY', '#f0b41c', '#1d1714', '#ffffff', POSTER),
    'Mop Juice': (BOTTLE, 'NOT JUICE', '#f2df3a', '#17633a', '#ffffff', SCRIPT),
    'OUCH': (BOX, 'PLASTERS, USED ONCE', '#f4f1ea', '#c61d1d', '#f6c9c0', POSTER),
    'EYE PEAS': (BOX, 'FROZEN. 20 MINUTES A SIDE', '#2f9a55', '#ffffff', '#1b6b38', POSTER),
    'Old News': (BOX, 'CRACKERS, STILL LOUD', '#e67a17', '#2a1509', '#f8d27a', SCRIPT),
    'WET': (BOTTLE, 'WATER, IMPROVED', '#2a9fb8', '#ffffff', '#146a80', POSTER),
    'Uncle Red': (BOTTLE, 'SAUCE. PROBABLY', '#b3141c', '#ffe9b0', '#7c0c12', SCRIPT),
    'NO COMMENT': (BOX, 'CHEWING GUM', '#2b2f3a', '#8fe0d0', '#4a5060', POSTER),
    'PLAN C': (BOX, 'GLUE, TAPE, A SANDWICH', '#7a3c98', '#ffe25a', '#5a2a74', POSTER)}
SIZES = {                                        # width, depth, height in metres; tins are all alike, and so are bottles
    'Corn Punch': (0.180, 0.080, 0.235), 'SOFT LANDING': (0.170, 0.110, 0.200), 'Sorry': (0.165, 0.070, 0.190), 'LEFT SOCKS': (0.140, 0.070, 0.170),
    'OUCH': (0.130, 0.065, 0.150), 'EYE PEAS': (0.150, 0.070, 0.185), 'Old News': (0.150, 0.080, 0.200), 'NO COMMENT': (0.120, 0.060, 0.145),
    'PLAN C': (0.170, 0.090, 0.210), **{name: ((0.094, 0.094, 0.118) if brand[0] == CAN else (0.080, 0.080, 0.235)) for name,
                                        brand in BRANDS.items() if brand[0] != BOX}}
SOLD = {kind: [name for name, brand in BRANDS.items() if brand[0] == kind] for kind in (BOX, BOTTLE, CAN)}


def label(name, kind, line, ground, ink, blob, font, fine=1):
    def draw():
        wide, high = (96, 120) if kind == BOX else (120, 72)
        seen = 0.86 if kind == BOX else 0.56  # what goes round a tin shows only its middle
        p, middle = Print(wide, high, ground), high * (0.42 if kind == BOX else 0.45)
        p.disc(wide / 2, middle, wide * 0.46, blob, squash=0.62 if kind == BOX else 0.5)
        words = name.split(' ') if kind == BOX and len(name) > 6 else [name]
        for i, word in enumerate(words):
            p.text(word, middle + (i - (len(words) - 1) / 2) * 25, 34 if len(words) > 1 else 44, ink, font, fit=wide * seen)
        p.box(0, high * 0.80, wide, high * 0.94, ink)
        p.text(line, high * 0.872, high * 0.10, ground, POSTER, fit=wide * (seen + 0.06))
        return p.finished(0.08, len(name) + len(line) + 440, shrunk=fine)
    return draw


def tint(name):
    """The colour of the paper, as light sees it."""
    paper = BRANDS[name][2]
    return (np.array([int(paper[i:i + 2], 16) for i in (1, 3, 5)]) / 255) ** 2.2


def ware(name):
    """What the game calls it."""
    return name.title().replace(' ', '')


def labelled(name, fine=False):
    """`fine` for what is held before the eye."""
    return printed(f'{"ware" if fine else "brand"}.{name}')


PRINTS |= {f'brand.{name}': label(name, *brand) for name, brand in BRANDS.items()}
PRINTS |= {f'ware.{name}': label(name, *brand, fine=2) for name, brand in BRANDS.items()}
