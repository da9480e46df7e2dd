"""Something that can be taken, thrown and mostly broken."""
from collections import Counter
from pathlib import Path

import numpy as np

from . import glb
from .fracture import shatter
from .model import Mesh, Node
from .shapes import Shape, rotation

ASSETS = Path(__file__).resolve().parents[2] / 'assets' / 'things'
UP, FORWARD = (0, 0, 1), (0, 1, 0)


class Thing:
    """Stands on the origin. Everything added before `breaks` breaks."""

    def __init__(self, name):
        self.name = name
        self.comes_apart, self.hung = 0, []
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

    def marker(self, name, at, towards=FORWARD, **extras):
        """`towards` is the way a shot, a jet or a blade leaves there."""
        ahead = np.array(towards, float) / np.linalg.norm(towards)
        up = np.array(UP if abs(ahead[2]) < 0.95 else (0, -ahead[2], 0), float)
        self.nodes.append(Node(f'marker.{name}', at=tuple(at), turn=frame(up - ahead * (up @ ahead), ahead), extras=extras or None))

    def portrait(self, yaw=0.0, pitch=0.0, roll=0.0):
        """How it is turned where it is shown alone: its best side towards the viewer, who looks along +y."""
        self.nodes.append(Node('marker.portrait', turn=rotation(yaw, pitch, roll)))

    def part(self, name, mesh, at=(0, 0, 0)):
        self.nodes.append(Node(name, mesh, tuple(at)))
        return self.nodes[-1]

    def hang(self, on, *names):
        """Parts that go where another part goes: fingers on a claw. Done while saving, so that they are painted together."""
        self.hung += [(on, name) for name in names]

    def liquid(self, shape, material, tint, bottom):
        """Drawn inside the glass; the game empties it by scaling it down to `bottom`."""
        self.part('liquid', Mesh().add(shape.at(0, 0, -bottom), material, tint), (0, 0, bottom))

    def grown(self, times):
        """Everything that was added so far, so much larger."""
        for node in self.nodes:
            node.at = tuple(np.array(node.at) * times)
            if node.size is not None:
                node.size = tuple(np.array(node.size) * times)
            for piece in node.mesh.pieces if node.mesh else ():
                piece.patch.points = piece.patch.points * times

    def breaks(self, count, part=None, **how):
        """Into splinters: the whole thing, or only one part of it, which then has fragments of its own."""
        group = Node('fragments')
        for i, (centre, mesh) in enumerate(shatter(part.mesh if part else self.whole, count, **how)):
            group.add(Node(f'{"shard" if part else "piece"}.{i:02}', mesh, centre))
        (part.children if part else self.nodes).append(group)

    def falls_apart(self, most=8):
        """Into what it was made of: the largest solids, each with the small ones beside it. Call it last, before `save`."""
        self.comes_apart = most

    def _apart(self, most):
        solids = {}
        for node in self.nodes:
            if node.mesh and not node.name.startswith('phase.') and node.name != 'liquid':
                for piece in node.mesh.pieces:
                    solids.setdefault((node.name, piece.solid), []).append((piece, np.array(node.at)))
        boxes = []
        for pieces in solids.values():
            points = np.concatenate([piece.patch.points + at for piece, at in pieces])
            size = np.linalg.norm(np.ptp(points, axis=0)) if _closed([piece.patch for piece, _ in pieces]) else 0  # letters never fall alone
            boxes.append(((points.min(0) + points.max(0)) / 2, size, pieces))
        boxes.sort(key=lambda box: -box[1])
        groups = [[box] for box in boxes[:most]]
        for box in boxes[most:]:
            min(groups, key=lambda group: np.linalg.norm(group[0][0] - box[0]) - group[0][1] * 0.3).append(box)
        out = Node('fragments')
        for i, group in enumerate(groups):
            centre, mesh = group[0][0], Mesh()
            for _, _, pieces in group:
                for piece, at in pieces:
                    mesh.add(Shape([piece.patch]).at(*(at - centre)), piece.material, shift=piece.shift)
                    mesh.pieces[-1].tint = piece.tint
            out.add(Node(f'piece.{i:02}', mesh, tuple(centre)))
        self.nodes.append(out)

    def save(self, **paint):
        """With `wear` or `dirt`, the finish of things that are held before the eye."""
        if paint:
            from .craft import aged
            drawn = [node for node in self.nodes if node.mesh and node.name != 'liquid']
            phases = [node for node in drawn if node.name.startswith('phase.')]  # never seen together
            for group in [[node for node in drawn if node not in phases], *([node] for node in phases)]:
                aged([(node.mesh, np.array(node.at)) for node in group], **paint)
        if self.comes_apart:
            self._apart(self.comes_apart)
        named = {node.name: node for node in self.nodes}
        for on, name in self.hung:
            named[name].at = tuple(np.array(named[name].at) - named[on].at)
            named[on].add(named[name])
            self.nodes.remove(named[name])
        glb.save(ASSETS / f'{self.name}.glb', self.nodes)
        pieces = sum(len(node.children) for node in self.nodes if node.name == 'fragments')
        print(f'  {self.name}: {self.whole.triangles} triangles, {pieces} fragments')


def _closed(patches):
    edges = Counter()
    for patch in patches:
        corners = [tuple(p) for p in np.round(patch.points, 5) + 0.0]
        for f in patch.faces:
            around = [corners[i] for i in f]
            edges.update(frozenset(pair) for pair in zip(around, around[1:] + around[:1]) if pair[0] != pair[1])
    return sum(count % 2 for count in edges.values()) <= len(edges) * 0.02


def frame(up, forward=FORWARD):
    """Turns the z axis towards `up` and the y axis as near to `forward` as that allows."""
    up, forward = np.array(up, float), np.array(forward, float)
    up /= np.linalg.norm(up)
    if abs(up @ forward) > 0.99 * np.linalg.norm(forward):
        forward = np.array((0, 0, 1.0)) if abs(up[2]) < 0.9 else np.array((0, 1.0, 0))
    right = np.cross(forward, up)
    right /= np.linalg.norm(right)
    return np.column_stack((right, np.cross(up, right), up))
