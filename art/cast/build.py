"""Builds people: blender -b -P build.py -- [names]"""
import sys
import time
from pathlib import Path

import bpy
import numpy as np

HERE = Path(__file__).parent
sys.path.insert(0, str(HERE))

import glb
import picture
import shade
from body import HIP_HEIGHT, Body
from clothes import dress
from complexion import bruises
from extras import extra_parts, hat_frame
from far import far_parts
from hair import hair_parts
from head import head_parts
from locks import thin_out
from people import EVERYBODY
from plain_hand import unfolded
from skeleton import joints, weights

ASSETS = HERE.parents[1] / 'assets/cast'
PICTURES = dict(head=lambda part: part.group == 'face', hair=lambda part: part.group in ('hair', 'hat'), chest=lambda part: part.fine,
                body=lambda part: part.group in ('body', 'hands', 'far') and not part.fine and part.name != 'hand',
                hands=lambda part: part.name == 'hand')
MOST_TRIANGLES = 14000
HAT_LIGHT = .7
BARE = 'skin', 'hand', 'leg'  # of the body: their corners say so in the fourth number of COLOR_0, where 0 is skin


def build(person):
    started = time.time()
    bpy.ops.wm.read_factory_settings(use_empty=True)
    body = Body(person)
    parts = head_parts(body) + hair_parts(body) + dress(body) + extra_parts(body)
    thin_out(parts, sum(part.mesh.triangles for part in parts) - MOST_TRIANGLES)
    shade.darken(parts)
    hat = [part for part in parts if part.group == 'hat']
    if hat:
        _lighten(parts, hat)
    far = far_parts(body, parts)
    size = Size(person)
    bones = joints(body)
    for bone in bones:
        bone.head = size.fit(bone.head[None])[0]
    names = [bone.name for bone in bones]

    pictures, coordinates, meshes = {}, {}, []
    for name, shows in PICTURES.items():
        painted = [part for part in parts + far if shows(part) and part.paint]
        if name == 'hands':
            left, right = painted
            painted = [unfolded(body, left)]
            uvs = picture.unwrap(painted)
            coordinates |= {id(left): uvs[0], id(right): picture.backwards(left, uvs[0])}
        elif painted:
            uvs = picture.unwrap(painted)
            coordinates |= {id(part): uv for part, uv in zip(painted, uvs)}
        if painted:
            pictures[f'{person.name}_{name}'] = picture.paint(painted, uvs, 1 if name == 'hair' else 2)
    for group in ('face', 'hair', 'body', 'hands', 'far'):
        for name, shows in PICTURES.items():
            mine = [part for part in parts + far if part.group == group and shows(part)]
            if mine:
                which = [*pictures].index(f'{person.name}_{name}') if f'{person.name}_{name}' in pictures else 0  # a corner of each is white
                meshes.append((assemble(f'{person.name}_{group}', mine, body, names, size, coordinates, group == 'face'), which))
    carried = []
    if hat:
        place, frame = hat_frame(body)
        mesh = assemble(f'{person.name}_hat', hat, body, names, size, coordinates, False)
        carried.append(glb.Carried('head', mesh, [*pictures].index(f'{person.name}_hair'), size.fit(place[None])[0], frame))
    target = ASSETS / f'{person.name}.glb'
    glb.save_person(target, person.name, bones, meshes, pictures, carried)
    *near, simple = (len(mesh.triangles) for mesh, _ in meshes)
    near += [len(thing.mesh.triangles) for thing in carried]
    print(f'{person.name}: {sum(near)} triangles, from far away {simple}, {target.stat().st_size // 1024} KB, {time.time() - started:.1f} s',
          flush=True)


def _lighten(parts, hat):
    """A head may lose its hat: of that one's shadow only a part is painted on it."""
    below = [part for part in parts if part not in hat and part.group in ('face', 'hair')]
    shaded = [part.occlusion for part in below]
    shade.darken(below)
    for part, dark in zip(below, shaded):
        part.occlusion = dark + HAT_LIGHT * np.maximum(part.occlusion - dark, 0)


class Size:
    """From the figure that everybody is drawn on to a person's own: longer or shorter legs, then his height."""

    def __init__(self, person):
        self.legs = person.legs
        self.scale = person.height / (1.80 + HIP_HEIGHT * (person.legs - 1))

    def fit(self, p):
        height = np.where(p[:, 2] < HIP_HEIGHT, p[:, 2] * self.legs, p[:, 2] + HIP_HEIGHT * (self.legs - 1))
        return np.column_stack((p[:, :2], height)) * self.scale


def assemble(name, parts, body, bones, size, coordinates, face):
    """One mesh of many parts. Points are split where the picture has a seam or a face is to look flat."""
    columns, triangles, moods, start = [], [], {mood: [] for part in parts for mood in part.shapes}, 0
    for part in parts:
        mesh, uv = part.mesh, coordinates.get(id(part))
        carried = _carried(part, body, bones)
        own = np.broadcast_to(1 if part.colours is None else part.colours, mesh.points.shape)
        clothed = float(part.name not in BARE or part.group == 'face')
        own = np.column_stack((own * shade.tint(part), np.full(len(own), clothed) if part.cover is None else part.cover))
        hurt = bruises(body, mesh.points) if face and part.name in ('skin', 'lid') else np.zeros_like(mesh.points)
        made, corner, which, at, facing = {}, 0, [], [], []
        spots = None if uv is None else list(map(tuple, np.round(uv, 5).tolist()))
        for i, polygon in enumerate(mesh.faces):
            corners = []
            flat = _flat_normal(mesh.points[list(polygon)]) if i in mesh.sharp else None
            for j, point in enumerate(polygon):
                spot = spots[corner + j] if spots else picture.WHITE
                key = (point, spot, i if flat is not None else -1)
                if key not in made:
                    made[key] = start + len(which)
                    which.append(point)
                    at.append(spot)
                    facing.append(part.normals[point] if flat is None else flat)
                corners.append(made[key])
            corner += len(polygon)
            triangles += [(corners[0], corners[k], corners[k + 1]) for k in range(1, len(corners) - 1)]
        start += len(which)
        columns.append((size.fit(mesh.points[which]), facing, at, own[which], hurt[which], carried[which]))
        for mood in moods:
            moved = part.shapes.get(mood)
            moods[mood].append(moved[which] * size.scale if moved is not None else np.zeros((len(which), 3)))
    points, facing, at, own, hurt, carried = (np.concatenate(column) for column in zip(*columns))
    strongest = np.argsort(-carried, 1)[:, :4]
    shares = np.take_along_axis(carried, strongest, 1)
    return glb.SkinnedMesh(name, points, facing, np.array(triangles), np.where(shares > 0, strongest, 0), shares, own, at, hurt if face else None,
                           {mood: np.concatenate(moved) for mood, moved in moods.items()})


def _carried(part, body, bones):
    out = np.zeros((len(part.mesh.points), len(bones)))
    if part.carried:
        for name, share in part.carried.items():
            out[:, bones.index(name)] = share
        return out
    if part.bone:
        out[:, bones.index(part.bone)] = 1
    else:
        for name, share in weights(body, part.mesh.points, part.skirt or (part.cloth and body.person.bottom == 'skirt')).items():
            out[:, bones.index(name)] += share
        if part.on_head is not None:
            out[part.on_head] = np.eye(len(bones))[bones.index('head')]
    return part.mesh.evened(out, 4) if part.name == 'hand' else out  # or the skin between thumb and palm tears into spikes as a fist closes


def _flat_normal(corners):
    normal = np.cross(corners[1] - corners[0], corners[2] - corners[0])
    return normal / max(np.linalg.norm(normal), 1e-12)


if __name__ == '__main__':
    wanted = sys.argv[sys.argv.index('--') + 1:] if '--' in sys.argv else []
    if unknown := set(wanted) - {person.name for person in EVERYBODY}:
        sys.exit(f'Nobody is called {", ".join(unknown)}: see people.py and town.py.')
    for person in EVERYBODY:
        if not wanted or person.name in wanted:
            build(person)
