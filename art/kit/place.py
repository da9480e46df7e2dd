"""A place of the game: its scenery with baked light, what moves in it, what is solid, and the markers the game reads."""
import time
from dataclasses import replace
from pathlib import Path

import numpy as np
from shapely.geometry import Polygon
from shapely.ops import unary_union

from . import bake, glb, light, prints
from .materials import PAINT
from .model import Mesh, Node
from .shapes import Patch, Shape, rotation

ASSETS = Path(__file__).resolve().parents[2] / 'assets' / 'places'


MOST_GROUPS = 4  # channels of a picture
BRIGHTNESS = np.array((0.3, 0.5, 0.2))  # how bright red, green and blue look
BODY = 0.28  # metres from the middle of a person to the nearest wall
STANDING = tuple(f'marker.{kind}' for kind in ('spot.', 'player.', 'enemySpawn', 'nearTheDoor', 'outTheBar', 'crawl.', 'outside'))


class Place:
    """`air` is the room in which people can be, from corner to corner: there the light for them is measured, at
    `probes` points along x, y and z. The light map is `texels` wide."""

    def __init__(self, name, air, probes, sky=(0.004, 0.006, 0.012), texels=2048):
        self.name, self.air, self.probes, self.sky, self.texels = name, air, probes, sky, texels
        self.scenery, self.backdrop = Mesh(), Mesh()  # the backdrop throws no shadow and takes no light
        self.distant = []  # pieces of the scenery that make a mesh of their own: it is only drawn while somebody looks that way
        self.root = Node('place')
        self.lamps = []
        self.groups = {}  # of lamps that can be switched: name -> (colour, lamps)

    def group(self, name, colour):
        """Lamps that the game switches together: `lamp(…, group=name)`. Each group keeps its own light, all in one colour."""
        assert len(self.groups) < MOST_GROUPS, f'{self.name}: no room for the lamps of {name}, a place has {MOST_GROUPS} groups'
        self.groups[name] = (colour, [])

    def add(self, shape, material, tint=(1, 1, 1), detail=1.0):
        self.scenery.add(shape, material, tint, detail)

    def part(self, name, mesh, at, yaw=0.0, size=None):
        """Something that moves by itself: not baked, lit like the people."""
        return self.root.add(Node(f'part.{name}', mesh, at, rotation(yaw), size))

    def solid(self, name, low, high):
        self.root.solid(name, low, high)

    def ground(self, name, points, faces):
        """Walkable floor. Corners run counterclockwise, seen from above: who falls on the other side doesn't get up again."""
        a, b, c = (np.array(points[i], float) for i in faces[0][:3])
        assert np.cross(b - a, c - a)[2] > 0, f'{self.name}: the ground {name} lies on its face, turn the order of its corners round'
        self.root.add(Node(f'col.mesh.ground{name}', _plain_mesh(points, faces)))

    def marker(self, kind, /, x, y, z=0.0, yaw=0.0, **more):
        return self.root.marker(kind, x, y, z, yaw, **more)

    def lamp(self, at, power, colour, kind='POINT', aim=None, size=0.08, spread=None, glow=None, group=None):
        """Light for the bake. With `glow` (metres) the game draws a halo there and shines on people from it."""
        lamps = self.groups[group][1] if group else self.lamps
        lamps.append((kind, at, power, colour, aim, size, spread))
        if glow:
            switched = dict(group=group) if group else {}
            self.marker('lamp.', *at, color=list(colour), radius=glow * glb.SCALE, kind='bulb', **switched)

    def neon(self, at, width, power, colour, yaw, height=0.3, reach=0.12, name=''):
        """Light of a sign `width` long that faces along `yaw`; it also washes over the wall behind. One that the game
        puts out has a `name` for its halo, and no power: what is baked burns for ever."""
        forward = rotation(yaw) @ (0, 1, 0)
        front, back = np.array(at) + forward * reach, np.array(at) + forward * reach * 0.9
        if power:
            self.lamps.append(('AREA', tuple(front), power * 0.6, colour, tuple(front + forward), (width, height), 170))
            self.lamps.append(('AREA', tuple(back), power * 0.4, colour, tuple(back - forward), (width, height), 170))
        self.root.marker(f'lamp.{name}', *at, yaw=yaw, size=(width, 0.05, height), color=list(colour), radius=max(width, height) * 0.8 * glb.SCALE, kind='neon')

    def corner(self, x, y, z=0.0, yaw=0.0):
        return Corner(self, x, y, z, yaw)

    def check_ways(self):
        """Nobody may be asked to stand in a wall."""
        boxes = [(node.name, np.array(node.at) - np.array(node.size) / 2, np.array(node.at) + np.array(node.size) / 2)
                 for node in self.root.children if node.name.startswith('col.box.') and not node.name.startswith('col.box.ground')]
        for node in self.root.children:
            if node.name.startswith(STANDING):
                for name, low, high in boxes:
                    gap = np.linalg.norm(np.maximum(np.maximum(low[:2] - node.at[:2], np.array(node.at[:2]) - high[:2]), 0))
                    if gap < BODY and low[2] < node.at[2] + 1.7 and high[2] > node.at[2] + 0.2:
                        raise SystemExit(f'{self.name}: {node.name} has only {gap:.2f} m to {name}, a body needs {BODY}')

    def build(self, rough=False, bake_light=True, folder=ASSETS):
        """A rough light map is half as fine and takes a quarter of the time."""
        started, texels = time.time(), self.texels // 2 if rough else self.texels
        self.check_ways()
        meshes = (self.scenery, self.backdrop, *(node.mesh for node in self.root.children if node.mesh))
        prints.gather([piece for mesh in meshes for piece in mesh.pieces], f'prints.{self.name}.jpg')
        if self.groups:
            self.marker('layers', 0, 0, names=list(self.groups), colors=[list(colour) for colour, _ in self.groups.values()])
        pieces = self.scenery.pieces
        _part_doubles(pieces)
        density = light.lay_out(pieces + self.backdrop.pieces, texels)
        distant = {id(piece) for piece in self.distant}
        for name in ('scenery', 'distant'):
            if chosen := [piece for piece in pieces if (id(piece) in distant) == (name == 'distant')]:
                self.root.add(Node(name, Mesh(pieces=chosen)))
        if self.backdrop.pieces:
            self.root.add(Node('backdrop', self.backdrop))
        print(f'{self.name}: {self.scenery.triangles} triangles, {len(self.scenery.by_material())} materials, '
              f'{density:.0f} texels a metre')
        model = folder / f'{self.name}.glb'
        if bake_light:
            self.bake(folder, pieces, texels, rough)
        elif folder == ASSETS and not glb.has_light_of(model, pieces + self.backdrop.pieces):
            raise SystemExit(f'{self.name}: what is drawn has changed, so its light would fall elsewhere. Build it without --keep-light.')
        glb.save(model, self.root.children)  # last: it fits only the light just baked
        print(f'{self.name}: {time.time() - started:.0f} s')

    def bake(self, folder, pieces, texels, rough):
        axes = [np.linspace(low, high, count) for low, high, count in zip(*self.air, self.probes)]
        grid = np.stack(np.meshgrid(*axes, indexing='ij'), -1).reshape(-1, 3)
        scene = bake.Scene(pieces, texels, grid)
        on_walls, in_air = scene.lit(self.lamps, self.sky, rough)
        light.save_light_map(folder / f'{self.name}.light.jpg', on_walls)
        light.save_probes(folder / f'{self.name}.probes.bin', in_air.reshape(*self.probes, 6, 3), *self.air)
        if not self.groups:
            return
        layers = np.zeros((texels, texels, MOST_GROUPS), np.float32)
        for channel, (name, (colour, lamps)) in enumerate(self.groups.items()):
            on_walls, in_air = scene.lit(lamps, (0, 0, 0), rough)
            layers[..., channel] = on_walls @ BRIGHTNESS / (BRIGHTNESS @ colour)
            light.save_probes(folder / f'{self.name}.{name}.probes.bin', in_air.reshape(*self.probes, 6, 3), *self.air)
        light.save_layers(folder / f'{self.name}.layers.png', layers)


class Corner:
    """Part of a place with measures of its own: seen from the front, x runs to the right and y away."""

    def __init__(self, place, x, y, z=0.0, yaw=0.0):
        self.place, self.at, self.yaw = place, np.array((x, y, z), float), yaw

    def point(self, x, y, z=0.0):
        return tuple(self.at + rotation(self.yaw) @ (x, y, z))

    def corner(self, x, y, yaw=0.0):
        """Another one, placed as this one sees it."""
        return Corner(self.place, *self.point(x, y), self.yaw + yaw)

    def deeper(self, y):
        """The same corner, moved back (or forward, below 0)."""
        return Corner(self.place, *self.point(0, y), self.yaw)

    def add(self, shape, material, tint=(1, 1, 1), detail=1.0):
        self.place.add(shape.at(*self.at, self.yaw), material, tint, detail)

    def solid(self, name, low, high):
        """Only for corners at right angles to the place."""
        self.place.solid(name, self.point(*low), self.point(*high))

    def marker(self, kind, x, y, z=0.0, yaw=0.0, **more):
        return self.place.marker(kind, *self.point(x, y, z), yaw=self.yaw + yaw, **more)

    def lamp(self, at, power, colour, kind='POINT', aim=None, **more):
        self.place.lamp(self.point(*at), power, colour, kind, aim and self.point(*aim), **more)

    def neon(self, at, width, power, colour, **more):
        """A sign that faces the front."""
        self.place.neon(self.point(*at), width, power, colour, self.yaw + 180, **more)

    def part(self, name, mesh, at, yaw=0.0):
        return self.place.part(name, mesh, self.point(*at), self.yaw + yaw)


def _part_doubles(pieces, step=0.003):
    """Two sides of one material in one plane, as where two walls meet, flicker through each other: the smaller one steps back into its wall."""
    planes = {}
    for piece in sorted(pieces, key=lambda piece: -np.prod(np.ptp(piece.patch.flat, axis=0))):
        patch, normal = piece.patch, piece.patch.normals[0]
        if np.ptp(patch.normals, axis=0).any() or np.ptp(patch.points @ normal) > step / 2 or abs(normal).max() < 0.999:
            continue  # round, with soft edges, or askew: no part of a wall
        side = unary_union([Polygon(patch.points[list(face)][:, abs(normal) < 0.5]) for face in patch.faces])
        while True:
            others = planes.setdefault((piece.material, *(normal.round(3) + 0.0), round(patch.points[0] @ normal / step)), [])
            if all(side.intersection(other).buffer(-0.05).is_empty for other in others):  # or by a strip of less than 0.1
                break
            patch = piece.patch = replace(patch, points=patch.points - normal * step)
        others.append(side)


def _plain_mesh(points, faces):
    points = np.array(points, float)
    up = np.tile((0.0, 0.0, 1.0), (len(points), 1))
    return Mesh().add(Shape([Patch(points, up, points[:, :2], faces)]), PAINT)
