"""The files of baked light: where every patch lies on the light map, and how brightness is written down."""
import math

import numpy as np
from PIL import Image

from .bake import GUTTER
from .glb import SCALE

BRIGHTEST = 4.0  # light at the top of the 8-bit scale, which is quadratic
WHITE = 8        # the map's first corner is kept fully lit, for what shows itself


# --- the room left on the map -------------------------------------------------------------------------------------------

def lay_out(pieces, texels):
    """Finds the finest scale at which all patches fit the square map, and gives each its place there."""
    for piece in pieces:
        if piece.material.shows_itself or piece.material.emission:
            piece.light = np.full((len(piece.patch.points), 2), WHITE / 2 / texels)
    pieces = [piece for piece in pieces if piece.light is None]
    low, high = 1.0, 400.0  # texels a metre
    while high / low > 1.01:
        middle = math.sqrt(low * high)
        low, high = (middle, high) if _shelves(pieces, texels, middle) else (low, middle)
    places = _shelves(pieces, texels, low)
    for piece, (x, y, turned) in zip(pieces, places):
        sheet = (piece.patch.flat - piece.patch.flat.min(0)) / np.maximum(np.ptp(piece.patch.flat, axis=0), 1e-9) * _extent(piece, low)
        sheet = sheet[:, ::-1] if turned else sheet
        piece.light = (sheet + (x + GUTTER + 0.5, y + GUTTER + 0.5)) / texels
    return low


def _extent(piece, scale):
    """Width and height in texels: even a pool ball needs one whose middle it covers."""
    return np.maximum(np.ptp(piece.patch.flat, axis=0) * scale * piece.detail, 2.2)


def _shelves(pieces, texels, scale):
    """Rows of rectangles, the tallest first; None when they run over the edge."""
    sizes = np.array([_extent(piece, scale) for piece in pieces])
    turned = sizes[:, 1] > sizes[:, 0]
    sizes[turned] = sizes[turned][:, ::-1]
    sizes = np.ceil(sizes).astype(int) + 1 + 2 * GUTTER
    places = [None] * len(pieces)
    x, y, row = WHITE, 0, WHITE
    for i in np.argsort(-sizes[:, 1], kind='stable'):
        width, height = sizes[i]
        if x + width > texels:
            x, y, row = 0, y + row, 0
        row = max(row, height)
        if width > texels or y + height > texels:
            return None
        places[i] = (x, y, turned[i])
        x += width
    return places


# --- files -----------------------------------------------------------------------------------------------------------------

def save_light_map(path, light):
    """A third of what it would be as PNG; nobody has seen the difference."""
    light[:WHITE, :WHITE] = BRIGHTEST
    Image.fromarray(_coded(light)).save(path, quality=92, subsampling=0, optimize=True)


def save_layers(path, layers):
    """Up to four groups of lamps, one a channel, half as fine as the rest: they are soft. Alpha is the fourth: whoever reads this must not multiply by it."""
    layers[:WHITE, :WHITE] = 0
    half = len(layers) // 2
    Image.fromarray(_coded(layers.reshape(half, 2, half, 2, -1).mean((1, 3))), 'RGBA').save(path, optimize=True)


def _coded(light):
    return np.round(np.sqrt(np.clip(light / BRIGHTEST, 0, 1)) * 255).astype(np.uint8)[::-1]


def save_probes(path, values, low, high):
    """From [x][y][z][side] in metres to the game's [side][z][y][x]; see drawing's loader."""
    values = filled(values)
    game = values.transpose(3, 1, 2, 0, 4)[[0, 1, 4, 5, 2, 3]]  # forward is the game's z, up its y
    _, nz, ny, nx, _ = game.shape
    low, high = (np.array(corner)[[0, 2, 1]] * SCALE for corner in (low, high))
    step = (high - low) / np.maximum(np.array((nx, ny, nz)) - 1, 1)
    with open(path, 'wb') as out:
        out.write(np.array((nx, ny, nz), '<i4').tobytes() + np.concatenate((low, step)).astype('<f4').tobytes())
        out.write(game.astype('<f2').tobytes())


def filled(values):
    """Probes that stand inside walls and furniture see nothing: they take the light of their neighbours."""
    values = values.copy()
    dark = values.sum((3, 4)) < 0.01
    for _ in range(8):
        if not dark.any():
            break
        total, weight = np.zeros_like(values), np.zeros(dark.shape)
        for axis in range(3):
            for way in (1, -1):
                other, known = np.roll(values, way, axis), np.roll(~dark, way, axis)
                edge = [slice(None)] * 3
                edge[axis] = 0 if way > 0 else -1
                known[tuple(edge)] = False
                total += other * known[..., None, None]
                weight += known
        fresh = dark & (weight > 0)
        values[fresh] = total[fresh] / weight[fresh][:, None, None]
        dark &= ~fresh
    return values
