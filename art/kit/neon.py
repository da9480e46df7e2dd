"""Neon lettering: single strokes, as a glass bender would lay them."""
from functools import lru_cache

import numpy as np

from .shapes import Shape, swept

FACES = '/usr/share/hershey-fonts'  # Debian's hershey-fonts-data: letters made of single strokes


@lru_cache
def _letters(face):
    """Width and strokes of every letter from the space on, in the font's units."""
    letters, lines = [], iter(open(f'{FACES}/{face}.jhf').read().splitlines())
    for line in lines:
        count = int(line[5:8])
        while len(line) < 8 + 2 * count:
            line += next(lines)
        pairs = [(ord(a) - ord('R'), ord(b) - ord('R')) for a, b in zip(line[8::2], line[9::2])]
        (left, right), strokes = pairs[0], [[]]
        for pair, text in zip(pairs[1:], zip(line[10::2], line[11::2])):
            if text == (' ', 'R'):
                strokes.append([])
            else:
                strokes[-1].append((pair[0] - left, -pair[1]))
        letters.append((right - left, [s for s in strokes if len(s) > 1]))
    return letters


def lettering(text, height, face='scripts'):
    """The strokes of a line of text as (x, z) points, centred on x, standing on z = 0; capitals are `height` tall."""
    scale, x, strokes = height / 21, 0.0, []
    for letter in text:
        width, parts = _letters(face)[ord(letter) - 32]
        strokes += [(straightened(np.array(part, float)) + (x, 9)) * scale for part in parts]
        x += width
    return [stroke - (x * scale / 2, 0) for stroke in strokes], x * scale


def straightened(stroke, slack=0.22):
    """Without the bends that nobody would see: the font's own units, of which a capital has 21."""
    if len(stroke) < 3:
        return stroke
    along = stroke[-1] - stroke[0]
    length, away = np.hypot(*along), stroke - stroke[0]
    off = np.abs(away[:, 0] * along[1] - away[:, 1] * along[0]) / length if length > 0.1 else np.hypot(*away.T)
    middle = int(np.argmax(off))
    if off[middle] < slack:
        return stroke[[0, -1]]
    return np.concatenate((straightened(stroke[:middle + 1], slack)[:-1], straightened(stroke[middle:], slack)))


def rounded(stroke, times=2):
    """Cuts corners until a bent line looks bent by hand."""
    for _ in range(times):
        if len(stroke) < 3:
            return stroke
        quarter = stroke[:-1] * 0.75 + stroke[1:] * 0.25
        third = stroke[:-1] * 0.25 + stroke[1:] * 0.75
        middle = np.stack((quarter, third), 1).reshape(-1, 2)
        stroke = np.concatenate((stroke[:1], middle[1:-1], stroke[-1:]))
    return stroke


def tubes(strokes, radius=0.011, sides=5, times=0):
    """Glass tubes along strokes, in the plane y = 0."""
    out = Shape()
    for stroke in strokes:
        stroke = rounded(np.asarray(stroke, float), times)
        out += swept(np.column_stack((stroke[:, 0], np.zeros(len(stroke)), stroke[:, 1])), radius, sides)
    return Shape(out)


def arc(x, z, radius, start, end, steps=16):
    """Part of a circle in degrees, counter-clockwise from the right."""
    angles = np.radians(np.linspace(start, end, steps))
    return np.column_stack((x + radius * np.cos(angles), z + radius * np.sin(angles)))
