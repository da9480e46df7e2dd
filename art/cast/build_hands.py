"""What the players see of themselves, into assets/hands: blender -b -P build_hands.py -- [names]"""
import sys
import time
from pathlib import Path

import bpy

HERE = Path(__file__).resolve().parent
sys.path.insert(0, str(HERE))

import glb
import picture
import shade
from body import Body
from build import Size, assemble
from hand_paint import paint
from hands import Hand
from people import PLAYERS
from skeleton import joints
from sleeve import sleeve

ASSETS = HERE.parents[1] / 'assets/hands'


def build(person):
    """The right hand is the left one in a mirror, picture included: nobody can have letters on his knuckles."""
    started = time.time()
    bpy.ops.wm.read_factory_settings(use_empty=True)
    body, size = Body(person), Size(person)
    bones, pictures, meshes = joints(body), {}, []
    names = [bone.name for bone in bones]
    hand, cloth = Hand(body), sleeve(body)
    shade.darken(cloth)
    for name, left, drawn in (('hands', [hand.part(paint)], [hand.unfolded(paint)]), ('sleeves', cloth, cloth[:1])):
        if not left:
            continue
        uvs = picture.unwrap(drawn)
        pictures[f'{person.name}_{name}'] = picture.paint(drawn, uvs)
        right = [part.mirrored() for part in left]
        for part in right:
            part.shapes = {'r' + finger[1:]: moved for finger, moved in part.shapes.items()}
        coordinates = {id(part): uv for part, uv in zip(left, uvs)} | {id(part): picture.backwards(other, uv) for part, other, uv in zip(right, left, uvs)}
        meshes.append((assemble(f'{person.name}_{name}', left + right, body, names, size, coordinates, face=False), len(meshes)))
    for bone in bones:
        bone.head = size.fit(bone.head[None])[0]
    target = ASSETS / f'{person.name}.glb'
    glb.save_person(target, person.name, bones, meshes, pictures)
    triangles = sum(len(mesh.triangles) for mesh, _ in meshes)
    print(f'{person.name}: hands of {triangles} triangles, {target.stat().st_size // 1024} KB, {time.time() - started:.1f} s', flush=True)


if __name__ == '__main__':
    wanted = sys.argv[sys.argv.index('--') + 1:] if '--' in sys.argv else []
    ASSETS.mkdir(exist_ok=True)
    for person in PLAYERS:
        if not wanted or person.name in wanted:
            build(person)
