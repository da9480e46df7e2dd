"""Lights a place on all cores (OMP_NUM_THREADS asks for fewer): bake.c does the work, compiled when it has changed."""
import ctypes
import math
import subprocess
import time
from pathlib import Path

import numpy as np
from PIL import Image

from ..prints import texture

HERE, GUTTER = Path(__file__).parent, 2  # texels round each patch, filled with its own light
MOST_LAMPS = 1024

TRIANGLE = np.dtype([('p', '<f4', (3, 3)), ('n', '<f4', (3, 3)), ('uv', '<f4', (3, 2)), ('albedo', '<f4', 3), ('piece', '<i4'), ('solid', '<i4')])
LAMP = np.dtype([('kind', '<i4'), ('at', '<f4', 3), ('way', '<f4', 3), ('side', '<f4', 3), ('up', '<f4', 3), ('colour', '<f4', 3),
                 ('size', '<f4'), ('cosine', '<f4'), ('smooth', '<f4'), ('tangent', '<f4'), ('spread', '<f4')])
PIECE = np.dtype([('x0', '<i4'), ('y0', '<i4'), ('x1', '<i4'), ('y1', '<i4'), ('first', '<i4'), ('count', '<i4')])
POINT, SPOT, AREA, SUN = range(4)


class _Job(ctypes.Structure):
    _fields_ = [(name, ctypes.c_void_p) for name in ('triangles', 'lamps', 'pieces', 'points', 'map', 'air')] \
        + [(name, ctypes.c_int32) for name in ('triangleCount', 'lampCount', 'crispLamps', 'pieceCount', 'pointCount',
                                               'side', 'samples', 'bounces', 'step', 'rays', 'airRays')] \
        + [('sky', ctypes.c_float * 3)]


class Scene:
    """The walls of a place, to be lit by one set of lamps after the other."""

    def __init__(self, pieces, texels, points):
        self.texels, self.points = texels, np.ascontiguousarray(points, '<f4')
        self.triangles, self.pieces = _triangles(pieces, texels)

    def lit(self, lamps, sky, rough=False):
        """The light map, its rows running upwards, and for every point in the air what arrives from six sides."""
        started = time.time()
        assert len(lamps) < MOST_LAMPS, f'{len(lamps)} lamps, and the baker takes {MOST_LAMPS}'
        is_wide = lambda lamp: lamp[0] == 'AREA' and min(np.broadcast_to(lamp[5], 2)) > 1.2  # a haze, whose shadows nobody sees
        lamps = sorted(lamps, key=is_wide)
        rows = np.array([_lamp(*lamp) for lamp in lamps], LAMP)
        light, air = np.zeros((self.texels, self.texels, 3), '<f4'), np.zeros((len(self.points), 6, 3), '<f4')
        at = lambda array: array.ctypes.data
        job = _Job(at(self.triangles), at(rows), at(self.pieces), at(self.points), at(light), at(air),
                   len(self.triangles), len(rows), sum(not is_wide(lamp) for lamp in lamps), len(self.pieces), len(self.points),
                   self.texels, 1, 3, 4 if rough else 8, 144, 256, tuple(sky))  # each texel asks once, and calming mixes it with its neighbours
        _library().bake(ctypes.byref(job))
        print(f'  {len(lamps)} lamps on {self.texels}² texels and {len(self.points)} probes: {time.time() - started:.0f} s')
        return light, air


def _library():
    sources, built = (HERE / 'bake.c', HERE / 'rays.h'), HERE.parents[1] / 'out' / 'bake.so'
    if not built.exists() or built.stat().st_mtime < max(source.stat().st_mtime for source in sources):
        built.parent.mkdir(exist_ok=True)
        subprocess.run(['gcc', '-O3', '-march=native', '-ffast-math', '-fopenmp', '-shared', '-fPIC', sources[0], '-o', built, '-lm'], check=True)
    return ctypes.CDLL(str(built))


def _triangles(pieces, texels):
    means, rows, places, first = {None: np.ones(3)}, [], [], 0
    for piece in pieces:
        material, patch = piece.material, piece.patch
        if material.emission:
            continue  # the lamp inside shines through
        faces = patch.triangles()
        block = np.zeros(len(faces), TRIANGLE)
        block['p'], block['n'], block['piece'], block['solid'] = patch.points[faces], patch.normals[faces], -1, material.alpha >= 0.5
        if not material.shows_itself:
            if material.texture not in means:
                means[material.texture] = _mean(texture(material.texture))
            block['albedo'] = np.clip(np.array(piece.tint) * material.colour * means[material.texture], 0, 0.9)
            block['uv'], block['piece'] = piece.light[faces] * texels, len(places)
            low = np.maximum(np.floor(piece.light.min(0) * texels).astype(int) - GUTTER, 0)
            high = np.minimum(np.ceil(piece.light.max(0) * texels).astype(int) + GUTTER, texels)
            places.append((*low, *high, first, len(faces)))
        rows.append(block)
        first += len(faces)
    return np.concatenate(rows), np.array(places, PIECE)


def _mean(path):
    colour = np.asarray(Image.open(path).convert('RGB').resize((64, 64), Image.BOX), float) / 255
    return (colour ** 2.2).mean((0, 1))


def _lamp(kind, at, power, colour, aim, size, spread):
    way = np.subtract(aim, at) if aim is not None else np.array((0, 0, -1.0))
    way = way / np.linalg.norm(way)
    side = np.cross(way, (0, 0, 1)) if abs(way[2]) < 0.999 else np.array((1.0, 0, 0))
    side /= np.linalg.norm(side)
    up, colour = np.cross(side, way), np.array(colour, float) * power
    if kind == 'SUN':
        return SUN, at, way, side, up, colour, math.tan(size / 2), 0, 0, 0, 0
    if kind == 'AREA':
        wide, high = size if isinstance(size, tuple) else (size, size)
        half = math.radians(spread or 170) / 2
        return AREA, at, way, side * wide, up * high, colour / (4 * math.pi), 0, 0, 0, math.tan(half), 1 / (math.tan(half) - half)
    cosine = math.cos(math.radians(spread or 120) / 2) if kind == 'SPOT' else 0
    return SPOT if kind == 'SPOT' else POINT, at, way, side, up, colour / (4 * math.pi ** 2), size, cosine, (1 - cosine) * 0.6, 0, 0
