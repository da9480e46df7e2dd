"""Something that can be taken, thrown and mostly broken."""
from pathlib import Path

import numpy as np

from . import glb, textures
from .fracture import shatter
from .model import Mesh, Node

ASSETS = Path(__file__).resolve().parents[2] / 'assets' / 'things'
UP, FORWARD = (0, 0, 1), (0, 1, 0)


class Thing:
    """Stands on the origin. Everything added before `breaks` breaks."""

    def __init__(self, name):
        self.name = name
        self.whole = Mesh()
        self.nodes = [Node('whole', self.whole)]

    def add(self, shape, material, tint=(1, 1, 1)):
        self.whole.add(shape, material, tint)

    def capsule(self, low, high, radius):
        """A round-ended collision shape whose ends touch `low` and `high`."""
        low, high = np.array(low, float), np.array(high, float)
        length = np.linalg.norm(high - low)
        self._solid('capsule', (low + high) / 2, frame((high - low) / length), (radius * 2, radius * 2, length))

    def solid(self, low, high):
        low, high = np.array(low, float), np.array(high, float)
        self._solid('box', (low + high) / 2, np.eye(3), high - low)

    def ball(self, at, radius):
        self._solid('sphere', np.array(at, float), np.eye(3), (radius * 2,) * 3)

    def _solid(self, kind, at, turn, size):
        number = sum(node.name.startswith('col.') for node in self.nodes)
        self.nodes.append(Node(f'col.{kind}.{number}', at=tuple(at), turn=turn, size=tuple(size)))

    def grip(self, at, thumb=UP, forearm=FORWARD, hands=('Left', 'Right'), name=''):
        """Where a fist closes round it: the way its thumb side points, and the forearm that holds it."""
        for hand in hands:
            self.nodes.append(Node(f'Grab Point {hand}{" " + name if name else ""}', at=tuple(at), turn=frame(thumb, forearm)))

    def marker(self, name, at, **extras):
        self.nodes.append(Node(f'marker.{name}', at=tuple(at), extras=extras or None))

    def part(self, name, mesh, at=(0, 0, 0)):
        self.nodes.append(Node(name, mesh, tuple(at)))
        return self.nodes[-1]

    def liquid(self, shape, material, tint, bottom):
        """Drawn inside the glass; the game empties it by scaling it down to `bottom`."""
        self.part('liquid', Mesh().add(shape.at(0, 0, -bottom), material, tint), (0, 0, bottom))

    def breaks(self, count, **how):
        group = Node('fragments')
        for i, (centre, mesh) in enumerate(shatter(self.whole, count, **how)):
            group.add(Node(f'piece.{i:02}', mesh, centre))
        self.nodes.append(group)

    def save(self):
        glb.save(ASSETS / f'{self.name}.glb', self.nodes, textures.FOLDER)
        pieces = sum(len(node.children) for node in self.nodes if node.name == 'fragments')
        print(f'  {self.name}: {self.whole.triangles} triangles, {pieces} fragments')


def frame(up, forward=FORWARD):
    """Turns the z axis towards `up` and the y axis as near to `forward` as that allows."""
    up, forward = np.array(up, float), np.array(forward, float)
    up /= np.linalg.norm(up)
    if abs(up @ forward) > 0.99 * np.linalg.norm(forward):
        forward = np.array((0, 0, 1.0)) if abs(up[2]) < 0.9 else np.array((0, 1.0, 0))
    right = np.cross(forward, up)
    right /= np.linalg.norm(right)
    return np.column_stack((right, np.cross(up, right), up))
