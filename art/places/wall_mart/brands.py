"""What the store sells under its own names. Each label goes on a box, a tin or a bottle of its colours."""
import numpy as np

from kit.prints import INK, POSTER, PRINTS, SCRIPT, Print, printed

BOX, BOTTLE, TIN = range(3)
BRANDS = {                                       # name: what it comes in, the line below it, ground, ink, the blob behind the name, and its font
    'Corn Punch': (BOX, 'HITS YOU AT EIGHT', '#d8261c', '#fff3cf', '#f4b21a', SCRIPT),
    'SOFT LANDING': (BOX, '9 ROLLS, 1 FALL', '#bfdcec', '#17406a', '#ffffff', POSTER),
    'OOPS': (BOTTLE, 'TAKES OUT WITNESSES', '#1c63b5', '#ffffff', '#f04a2a', POSTER),
    'beige': (TIN, 'IT IS SOUP', '#cdb892', '#5a4326', '#e6d8b8', SCRIPT),
    'PERHAPS': (TIN, 'MAY CONTAIN BEANS', '#1f7a46', '#f7ecc0', '#0e4a2a', POSTER),
    'Sorry': (BOX, 'CHOCOLATES FOR AFTERWARDS', '#5c2140', '#f3d08a', '#7d3158', SCRIPT),
    'LEFT SOCKS': (BOX, 'PACK OF SEVEN', '#e9e4d6', '#222a3a', '#f08a1e', POSTER),
    'FOR KEVIN': (TIN, 'HE KNOWS WHY', '#f0b41c', '#1d1714', '#ffffff', POSTER),
    'Mop Juice': (BOTTLE, 'NOT JUICE', '#f2df3a', '#17633a', '#ffffff', SCRIPT),
    'OUCH': (BOX, 'PLASTERS, USED ONCE', '#f4f1ea', '#c61d1d', '#f6c9c0', POSTER),
    'EYE PEAS': (BOX, 'FROZEN. 20 MINUTES A SIDE', '#2f9a55', '#ffffff', '#1b6b38', POSTER),
    'Old News': (BOX, 'CRACKERS, STILL LOUD', '#e67a17', '#2a1509', '#f8d27a', SCRIPT),
    'WET': (BOTTLE, 'WATER, IMPROVED', '#2a9fb8', '#ffffff', '#146a80', POSTER),
    'Uncle Red': (BOTTLE, 'SAUCE. PROBABLY', '#b3141c', '#ffe9b0', '#7c0c12', SCRIPT),
    'NO COMMENT': (BOX, 'CHEWING GUM', '#2b2f3a', '#8fe0d0', '#4a5060', POSTER),
    'PLAN C': (BOX, 'GLUE, TAPE, A SANDWICH', '#7a3c98', '#ffe25a', '#5a2a74', POSTER)}
SOLD = {kind: [name for name, brand in BRANDS.items() if brand[0] == kind] for kind in (BOX, BOTTLE, TIN)}


def label(name, kind, line, ground, ink, blob, font):
    def draw():
        wide, high = (96, 120) if kind == BOX else (120, 72)
        p, middle = Print(wide, high, ground), high * (0.42 if kind == BOX else 0.45)
        p.disc(wide / 2, middle, wide * 0.46, blob, squash=0.62 if kind == BOX else 0.5)
        words = name.split(' ') if kind == BOX and len(name) > 6 else [name]
        for i, word in enumerate(words):
            p.text(word, middle + (i - (len(words) - 1) / 2) * 25, 34 if len(words) > 1 else 44, ink, font, fit=wide * 0.86)
        p.box(0, high * 0.80, wide, high * 0.94, ink)
        p.text(line, high * 0.872, high * 0.10, ground, POSTER, fit=wide * 0.92)
        return p.finished(0.08, len(name) + len(line) + 440)
    return draw


def tint(name):
    """The colour of the paper, as light sees it."""
    paper = BRANDS[name][2]
    return (np.array([int(paper[i:i + 2], 16) for i in (1, 3, 5)]) / 255) ** 2.2


def labelled(name):
    return printed(f'brand.{name}')


PRINTS |= {f'brand.{name}': label(name, *brand) for name, brand in BRANDS.items()}
