"""What a model is made of: materials, meshes put together from shapes, and the tree of nodes they hang on."""
import math
from dataclasses import dataclass, field

import numpy as np

from .shapes import Shape, rotation


@dataclass(frozen=True)
class Material:
    """`tile` is how many metres one repeat of the texture covers; `scattered` gives every shape its own piece of it."""
    name: str
    colour: tuple = (1.0, 1.0, 1.0)
    roughness: float = 0.8
    metal: float = 0.0
    texture: str = None
    tile: float = 1.0
    scattered: bool = True
    emission: float = 0.0
    alpha: float = 1.0
    shows_itself: bool = False  # skies and lit windows: as bright as painted (times the tint and `light.BRIGHTEST`), whatever falls on them


@dataclass
class Piece:
    """A patch as it was added to a mesh. `light` is its corner on the light map, set by the packing."""
    patch: object
    material: Material
    tint: tuple
    detail: float
    shift: tuple
    solid: int   # pieces of the same number were added together and close a volume
    light: np.ndarray = None


class Mesh:
    def __init__(self, seed=7, pieces=()):
        self.pieces = list(pieces)
        self._random = np.random.default_rng(seed)
        self._solids = 0

    def add(self, shape: Shape, material: Material, tint=(1.0, 1.0, 1.0), detail=1.0, shift=None):
        """`tint` multiplies the material's colour, `detail` is how finely its light is baked (1 = like the floor)."""
        shift = shift or (tuple(self._random.random(2)) if material.scattered else (0.0, 0.0))
        self._solids += 1
        self.pieces += [Piece(patch, material, tuple(tint), detail, shift, self._solids) for patch in shape]
        return self

    @property
    def triangles(self):
        return sum(len(f) - 2 for piece in self.pieces for f in piece.patch.faces)

    def by_material(self):
        groups = {}
        for piece in self.pieces:
            groups.setdefault(piece.material, []).append(piece)
        return groups


def texture_coordinates(piece):
    """v runs up, in repeats of the texture."""
    if piece.patch.uv is not None:
        return piece.patch.uv * (1, -1) + (0, 1)
    return piece.patch.flat / piece.material.tile + piece.shift


@dataclass
class Node:
    """A thing in the model's tree. Place and turning are relative to its parent, in metres and degrees."""
    name: str
    mesh: Mesh = None
    at: tuple = (0.0, 0.0, 0.0)
    turn: np.ndarray = field(default_factory=lambda: np.eye(3))
    size: tuple = None   # metres, for boxes and other volumes
    extras: dict = None
    children: list = field(default_factory=list)

    def add(self, node):
        self.children.append(node)
        return node

    def marker(self, kind, /, x, y, z=0.0, yaw=0.0, size=None, pitch=0.0, **extras):
        """An empty node; yaw 0 looks forward (+y), 90 to the right. Numbered kinds end in a full stop and count themselves."""
        name = f'marker.{kind}'
        if kind.endswith('.'):
            name += str(sum(child.name.startswith(name) for child in self.children))
        return self.add(Node(name, at=(x, y, z), turn=rotation(yaw, pitch), size=size, extras=extras or None))

    def solid(self, name, low, high, yaw=0.0):
        """A collision box between two corners."""
        low, high = np.minimum(low, high), np.maximum(low, high)
        return self.add(Node(f'col.box.{name}', at=tuple((low + high) / 2), turn=rotation(yaw), size=tuple(high - low)))


def facing(dx, dy):
    """The yaw that looks along a direction on the floor."""
    return math.degrees(math.atan2(dx, dy))
