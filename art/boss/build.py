"""Builds the machine: blender -b -P build.py

One skin of everybody's 54 joints. Each part in each stage is a mesh of its own ("Boss_head.0"): the game shows one of the three with
View.Hide and View.Show, and all of it is one draw call. What comes off is a thing of its own ("loose.head"), in the place where it sat,
with its hull and its grips.
"""
import sys
import time
from pathlib import Path

import numpy as np
from mathutils import Vector
from mathutils.bvhtree import BVHTree

HERE = Path(__file__).resolve().parent
sys.path[:0] = [str(HERE), str(HERE.parent), str(HERE.parent / 'cast')]

import glb
import paint
from rig import SIZE, TURN, joints, places
from shell import Machine

TARGET = HERE.parents[1] / 'assets/cast/Boss.glb'
TILE = .55       # metres of one repeat of the enamel
SHADE = .28      # metres within which something darkens a corner
MATERIALS = dict(  # picture, roughness, metal, glow
    enamel=('enamel', .32, 0, None), chest=('chest', .32, 0, None), prints=('prints', .6, 0, None), steel=(None, .28, .45, None),
    rubber=(None, .8, 0, None), polish=(None, .15, 0, None), screen=('face.Regular', .1, 0, (1.6, 1.6, 1.6)), lamp=(None, .3, 0, (4, .15, .1)),
    **{'siren.blue': (None, .1, 0, (.05, .16, 1.2)), 'siren.red': (None, .1, 0, (1.2, .05, .03))})

# What comes off: part, stage, bones (all, if none are named), and where it is held: from its middle, in shares of its half size.
LOOSE = dict(
    cap=('cap', 0, None, (.9, 0, -.3)), claw=('claw', 0, None, (0, 0, .8)),
    head=('head', 1, None, (1, 0, 0)), body=('body', 1, None, None), camera=('camera', 1, None, (0, 0, -.6)),
    sirenL=('siren', 1, ('lShoulder',), (0, 0, 0)), sirenR=('siren', 1, ('rShoulder',), (0, 0, 0)),
    rightArm=('rightArm', 1, ('rLowerArm', 'rHand'), (0, 0, .9)), rightShoulder=('rightArm', 1, ('rShoulder', 'rUpperArm'), None),
    leftArm=('leftArm', 1, ('lLowerArm',), (0, 0, .9)), leftShoulder=('leftArm', 1, ('lShoulder', 'lUpperArm'), None),
    bootL=('legs', 1, ('lFoot',), (0, -.4, 1)), bootR=('legs', 1, ('rFoot',), (0, -.4, 1)),
    shinL=('legs', 1, ('lLowerLeg',), None), shinR=('legs', 1, ('rLowerLeg',), None),
    thighL=('legs', 1, ('lUpperLeg',), None), thighR=('legs', 1, ('rUpperLeg',), None),
    # The last that is seen of him.
    keg=('frame', 0, ('torso',), None), sign=('head', 2, None, (0, 0, -.5)), glove=('rightArm', 2, None, (0, 0, .8)),
    sockL=('legs', 2, ('lFoot', 'lLowerLeg'), (0, 0, .8)), sockR=('legs', 2, ('rFoot', 'rLowerLeg'), (0, 0, .8)))


def occlusion(machine):
    """Soft shadows in corners, keyed by the patch. What lies under the shell is seen only when that has gone: it is shaded by itself."""
    out = {}
    bare = lambda part, stage: part == 'frame' or stage == 2
    for inside in (False, True):
        whole = [entry[1] for key, entries in machine.parts.items() if (bare(*key) if inside else key[1] == 0) for entry in entries]
        shaded = [entry[1] for key, entries in machine.parts.items() if bare(*key) == inside for entry in entries]
        _shade(whole, shaded, out)
    return out


def _shade(whole, shaded, out):
    points, polygons = [(-3, -3, 0), (3, -3, 0), (3, 3, 0), (-3, 3, 0)], [(0, 1, 2, 3)]     # he stands on a floor
    for patch in whole:
        polygons += [tuple(len(points) + i for i in face) for face in patch.faces]
        points += patch.points.tolist()
    tree, random = BVHTree.FromPolygons(points, polygons), np.random.default_rng(1)
    rays = random.normal(size=(24, 3))
    rays /= np.linalg.norm(rays, axis=1, keepdims=True)
    for patch in shaded:
        ways = patch.normals[:, None] + rays[None] * .98
        ways /= np.linalg.norm(ways, axis=2, keepdims=True)
        dark = np.zeros(len(patch.points))
        for i, (point, normal) in enumerate(zip(patch.points, patch.normals)):
            for way in ways[i]:
                hit = tree.ray_cast(Vector(point + normal * .007), Vector(way), SHADE)[3]
                if hit is not None:
                    dark[i] += (1 - hit / SHADE) ** .7
        out[id(patch)] = np.clip((1 - dark / len(rays)) * 1.12, .12, 1) ** 1.25


def carried(bone, points, bones):
    """Each point's joints and weights. Hoses at waist and neck ("waist:") bend from one joint into the next."""
    names = [b.name for b in bones]
    if not bone.endswith(':'):
        return np.tile((names.index(bone), 0, 0, 0), (len(points), 1)), np.tile((1.0, 0, 0, 0), (len(points), 1))
    chain, borders = dict(waist=(('pelvis', 'waist', 'torso'), (1.05, 1.19)), neck=(('torso', 'neck', 'head'), (1.62, 1.73)))[bone[:-1]]
    low, high = (np.clip((points[:, 2] - border) / .10 + .5, 0, 1) for border in borders)
    weights = np.column_stack((1 - low, low * (1 - high), low * high, 0 * low))
    return np.tile([*(names.index(name) for name in chain), 0], (len(points), 1)), weights


class File(glb.Glb):
    def materials(self, faces):
        pictures = dict(enamel=paint.enamel(), chest=paint.chest(), prints=paint.prints(), **{f'face.{name}': face for name, face in faces.items()})
        textures = {}
        for name, picture in pictures.items():
            data = paint.jpeg(picture, 82 if 'face' in name else 80)
            textures[name] = self.add('textures', source=self.add('images', name='boss.' + name, mimeType='image/jpeg', bufferView=self.view(data)))
        made = {}
        for name, (picture, roughness, metal, glow) in {**MATERIALS, **{f'face.{face}': (f'face.{face}', .1, 0, None) for face in faces}}.items():
            surface, strength = dict(metallicFactor=metal, roughnessFactor=roughness), max(glow or (0,))
            if picture:
                surface['baseColorTexture'] = dict(index=textures[picture])
            elif glow:
                surface['baseColorFactor'] = [*(min(1, g) * .5 for g in glow), 1]
            made[name] = self.add(
                'materials', name=name, pbrMetallicRoughness=surface, emissiveFactor=[g / strength for g in glow] if glow else None,
                emissiveTexture=dict(index=textures[picture]) if glow and picture else None,
                extensions=dict(KHR_materials_emissive_strength=dict(emissiveStrength=strength)) if strength > 1 else None)
        return made

    def mesh(self, name, entries, shades, materials, bones=None, centre=np.zeros(3)):
        """One primitive a material. Returns the mesh and its triangles."""
        groups, primitives, count = {}, [], 0
        for entry in entries:
            groups.setdefault(entry[2], []).append(entry)
        for material, group in groups.items():
            rows, triangles, start = [], [], 0
            for bone, patch, _, tint in group:
                shade = shades[id(patch)][:, None] ** (.25 if material == 'screen' else 1)
                rows.append((game(patch.points - centre) * SIZE * glb.SCALE, game(patch.normals), patch.uv if patch.uv is not None else patch.flat / TILE,
                             np.broadcast_to(np.array(tint, float), patch.points.shape) * shade, *(carried(bone, patch.points, bones) if bones else ())))
                triangles.append(patch.triangles() + start)
                start += len(patch.points)
            points, normals, uv, colours, *skin = (np.concatenate(column) for column in zip(*rows))
            colours = np.round(np.clip(np.column_stack((colours, np.ones(start))), 0, 1) * 65535)   # in bytes his navy would show steps
            attributes = dict(
                POSITION=self.accessor(np.round(points * 4096) / 4096, bounds=True, target=34962), NORMAL=self.fractions(normals, 'i1'),
                TEXCOORD_0=self.fractions(uv, 'u2') if uv.min() >= 0 and uv.max() <= 1 else self.accessor(np.round(uv * 4096) / 4096, target=34962),
                COLOR_0=self.accessor(colours, 'u2', normalized=True, target=34962))
            if skin:
                weights = np.round(skin[1] * 255)
                weights[:, 0] += 255 - weights.sum(1)
                attributes |= dict(JOINTS_0=self.accessor(skin[0], 'u1', target=34962), WEIGHTS_0=self.accessor(weights, 'u1', normalized=True, target=34962))
            triangles = np.concatenate(triangles)
            count += len(triangles)
            primitives.append(dict(attributes=attributes, indices=self.accessor(triangles.reshape(-1), 'u2', target=34963), material=materials[material]))
        return self.add('meshes', name=name, primitives=primitives), count

    def loose(self, name, entries, grip, shades, materials):
        """A thing: its mesh about its own middle, a hull, and the places where either hand takes it."""
        points = np.concatenate([entry[1].points for entry in entries])
        low, high = points.min(0), points.max(0)
        centre, half = (low + high) / 2, (high - low) / 2
        size = np.abs(game(half)) * SIZE * glb.SCALE
        children = [self.add('nodes', name='col.box.0', scale=(size * 1.9).round(4).tolist())]
        if grip:
            at = (game(half * grip) * SIZE * glb.SCALE).round(4).tolist()
            children += [self.add('nodes', name=f'Grab Point {hand}', translation=at) for hand in ('Left', 'Right')]
        mesh, _ = self.mesh('loose.' + name, entries, shades, materials, centre=centre)
        return self.add('nodes', name='loose.' + name, mesh=mesh, translation=(game(centre) * SIZE * glb.SCALE).round(5).tolist(), children=children)

    def pictures_of(self, faces, materials):
        """The faces, for whoever changes them: one small triangle each."""
        shape = dict(POSITION=self.accessor(np.eye(3) * .001, bounds=True), NORMAL=self.accessor(np.eye(3)), TEXCOORD_0=self.accessor(np.zeros((3, 2))))
        index = self.accessor(np.arange(3), 'u2')
        mesh = self.add('meshes', name='faces', primitives=[dict(attributes=shape, indices=index, material=materials[f'face.{name}']) for name in faces])
        return self.add('nodes', name='faces', mesh=mesh)


def game(rows):
    """From our axes into the game's."""
    return rows @ TURN.T @ glb.TO_GLTF.T


def main():
    started = time.time()
    bones = joints()
    machine = Machine(places(bones))
    shades = occlusion(machine)
    for bone in bones:
        bone.head = bone.head * SIZE
    file, faces = File(), paint.faces()
    file.json['extensionsUsed'] = ['KHR_materials_emissive_strength']
    materials = file.materials(faces)
    nodes = glb.add_skeleton(file, bones)
    skin = file.add('skins', joints=nodes, skeleton=nodes[0], inverseBindMatrices=file.accessor(glb._inverse_binds(bones), shape='MAT4'))
    children, shown = [nodes[0]], 0
    for (part, stage), entries in sorted(machine.parts.items()):
        name = f'Boss_{part}' + ('' if part == 'frame' else f'.{stage}')
        mesh, count = file.mesh(name, entries, shades, materials, bones)
        shown += count * (stage == 0)
        children.append(file.add('nodes', name=name, mesh=mesh, skin=skin))
    for name, (part, stage, which, grip) in LOOSE.items():
        entries = [entry for entry in machine.parts[part, stage] if which is None or entry[0] in which]
        children.append(file.loose(name, entries, grip, shades, materials))
    children.append(file.pictures_of(faces, materials))
    file.save(TARGET, [file.add('nodes', name='Boss', children=children)])
    print(f'Boss: {shown} triangles whole, {TARGET.stat().st_size // 1024} KB, {time.time() - started:.1f} s')


if __name__ == '__main__':
    main()
