"""Pictures of what was built, put together from the finished files as the game does it.

blender -b -P preview.py -- SP_ModernBar out.jpg --eye 0,5.1,0 --yaw 90 [--pitch 0] [--fov 68] [--size 1280x720]
"""
import argparse
import math
import struct
import sys
from pathlib import Path

import bpy
import numpy as np
from mathutils import Matrix, Vector
from PIL import Image

np.bool = bool  # Blender 3.4's importer still asks numpy for it
ASSETS = Path(__file__).resolve().parents[2] / 'assets'
IN_BLENDER = np.array(((-1, 0, 0), (0, 0, -1), (0, 1, 0)))  # the game's axes as Blender's glTF importer leaves them
THING_OF = dict(stool='BarStool', chair='Chair', table='RoundTable', bottle='BeerBottle', glass='BeerGlass', pint='Pint', plate='Plate', ashtray='Ashtray',
                napkins='NapkinBox', register='CashRegister', jukebox='Jukebox', pane='GlassPane', cue='PoolCue', bat='BaseballBat')
BOTTLES = ('BeerBottle', 'WineBottle', 'WhiskeyBottle', 'VodkaBottle', 'RumBottle')


class Probes:
    def __init__(self, path):
        data = path.read_bytes()
        nx, ny, nz, *box = struct.unpack('<3i6f', data[:36])
        self.low, self.step, self.count = np.array(box[:3]), np.array(box[3:]), np.array((nx, ny, nz))
        self.values = np.frombuffer(data[36:], '<f2').astype(np.float32).reshape(6, nz, ny, nx, 3)

    def at(self, points, normals):
        """Light on surfaces at points of the game's world, from the nearest corners of the grid."""
        place = ((points - self.low) / self.step).clip(0, self.count - 1.001)
        base, part = place.astype(int), place % 1
        out = np.zeros((len(points), 3))
        for corner in np.ndindex(2, 2, 2):
            weight = np.prod(np.where(corner, part, 1 - part), axis=1)
            x, y, z = np.minimum(base + corner, self.count - 1).T
            for axis in range(3):
                side = axis * 2 + (normals[:, axis] < 0)
                out += self.values[side, z, y, x] * (weight * normals[:, axis] ** 2)[:, None]
        return out


def bring(path, probes, at=None):
    before = set(bpy.data.objects)
    bpy.ops.import_scene.gltf(filepath=str(path))
    fresh = [o for o in bpy.data.objects if o not in before]
    if at is not None:
        for thing in fresh:
            if thing.parent is None:
                thing.matrix_world = at @ thing.matrix_world
        bpy.context.view_layer.update()
    for thing in fresh:
        hidden = any(o.name.startswith(('col.', 'fragments', 'marker.')) for o in ancestry(thing))
        if hidden or thing.type != 'MESH':
            thing.hide_render = True
        elif len(thing.data.uv_layers) < 2:
            light_from(probes, thing)
    return fresh


def ancestry(thing):
    while thing:
        yield thing
        thing = thing.parent


def light_from(probes, thing):
    data, world = thing.data, np.array(thing.matrix_world)
    points = np.array([v.co for v in data.vertices]) @ world[:3, :3].T + world[:3, 3]
    normals = np.array([v.normal for v in data.vertices]) @ np.linalg.inv(world[:3, :3])
    normals /= np.maximum(np.linalg.norm(normals, axis=1, keepdims=True), 1e-9)
    light = probes.at(points @ IN_BLENDER, normals @ IN_BLENDER)
    data.color_attributes.new('room', 'FLOAT_COLOR', 'POINT').data.foreach_set('color', np.column_stack((light, np.ones(len(light)))).ravel())


def shade(material, light_map):
    """The game's own sum: colour × light + glow."""
    nodes, links = material.node_tree.nodes, material.node_tree.links
    old = next(n for n in nodes if n.type == 'BSDF_PRINCIPLED')
    alpha, strength = old.inputs['Alpha'].default_value, old.inputs['Emission Strength'].default_value
    glow = old.inputs['Emission'].default_value[:3]
    source = old.inputs['Base Color'].links[0].from_socket if old.inputs['Base Color'].links else None

    def mixed(kind, a, b):
        node = nodes.new('ShaderNodeMixRGB')
        node.blend_type, node.inputs[0].default_value = kind, 1
        for socket, value in zip(node.inputs[1:3], (a, b)):
            links.new(value, socket) if hasattr(value, 'links') else setattr(socket, 'default_value', (*value, 1))
        return node.outputs[0]

    colour = source or old.inputs['Base Color'].default_value[:3]
    if light_map:
        picture, uv = nodes.new('ShaderNodeTexImage'), nodes.new('ShaderNodeUVMap')
        picture.image, uv.uv_map = light_map, 'UVMap.001'
        links.new(uv.outputs[0], picture.inputs[0])
        light = mixed('MULTIPLY', mixed('MULTIPLY', picture.outputs[0], picture.outputs[0]), (4, 4, 4))
    else:
        room = nodes.new('ShaderNodeVertexColor')
        room.layer_name = 'room'
        light = room.outputs[0]
    colour = mixed('ADD', mixed('MULTIPLY', colour, light), [g * strength for g in glow] if max(glow) > 0 and strength else (0, 0, 0))
    emission, clear, mix = nodes.new('ShaderNodeEmission'), nodes.new('ShaderNodeBsdfTransparent'), nodes.new('ShaderNodeMixShader')
    links.new(colour, emission.inputs[0])
    mix.inputs[0].default_value = alpha
    links.new(clear.outputs[0], mix.inputs[1])
    links.new(emission.outputs[0], mix.inputs[2])
    links.new(mix.outputs[0], next(n for n in nodes if n.type == 'OUTPUT_MATERIAL').inputs[0])


def tone(light):
    light = light * (2.51 * light + 0.03) / (light * (2.43 * light + 0.59) + 0.14)
    return np.sqrt(np.clip(light, 0, 1))


def main():
    ask = argparse.ArgumentParser()
    ask.add_argument('scene')
    ask.add_argument('out')
    ask.add_argument('--eye', default='0,5.1,0')
    ask.add_argument('--yaw', type=float, default=90)
    ask.add_argument('--pitch', type=float, default=0)
    ask.add_argument('--fov', type=float, default=68)
    ask.add_argument('--size', default='1280x720')
    ask.add_argument('--bare', action='store_true', help='without the movable things')
    ask.add_argument('--hide', default='scoreBoard')
    ask = ask.parse_args(sys.argv[sys.argv.index('--') + 1:])

    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    probes = Probes(ASSETS / f'places/{ask.scene}.probes.bin')
    light_map = bpy.data.images.load(str(ASSETS / f'places/{ask.scene}.light.jpg'))
    light_map.colorspace_settings.name = 'Non-Color'
    nodes = bring(ASSETS / f'places/{ask.scene}.glb', probes)
    for node in nodes:
        if any(part in o.name for o in ancestry(node) for part in ask.hide.split(',') if part):
            node.hide_render = True
    if not ask.bare:
        for node in nodes:
            kind, _, number = node.name.removeprefix('marker.').partition('.')
            name = BOTTLES[int(number) % 5] if kind == 'bottle' else THING_OF.get(kind)
            model = ASSETS / f'things/{name}.glb'
            if node.name.startswith('marker.') and model.exists():
                bring(model, probes, node.matrix_world)
    lit = {m for o in nodes if o.type == 'MESH' and len(o.data.uv_layers) > 1 for m in o.data.materials}
    for material in set(lit):
        users = [o for o in bpy.data.objects if o.type == 'MESH' and material.name in o.data.materials]
        for user in users:
            if len(user.data.uv_layers) < 2:  # doors and boards share materials with the walls, but not their light
                copy = material.copy()
                for i, slot in enumerate(user.data.materials):
                    if slot == material:
                        user.data.materials[i] = copy
    for material in bpy.data.materials:
        if material.use_nodes and any(n.type == 'BSDF_PRINCIPLED' for n in material.node_tree.nodes):
            shade(material, light_map if material in lit else None)

    camera = bpy.data.objects.new('eye', bpy.data.cameras.new('eye'))
    scene.collection.objects.link(camera)
    scene.camera = camera
    width, height = map(int, ask.size.split('x'))
    camera.data.sensor_fit, camera.data.angle = 'VERTICAL', math.radians(ask.fov)
    camera.data.clip_end = 500
    yaw, pitch = math.radians(ask.yaw), math.radians(ask.pitch)
    forward = Vector(IN_BLENDER @ (math.sin(yaw) * math.cos(pitch), math.sin(pitch), math.cos(yaw) * math.cos(pitch)))
    turn = forward.to_track_quat('-Z', 'Y').to_matrix().to_4x4()
    camera.matrix_world = Matrix.Translation(IN_BLENDER @ np.array([float(v) for v in ask.eye.split(',')])) @ turn
    scene.render.engine = 'CYCLES'
    scene.cycles.samples, scene.cycles.max_bounces, scene.cycles.use_denoising = 12, 0, False
    scene.cycles.transparent_max_bounces = 16
    scene.render.resolution_x, scene.render.resolution_y = width, height
    scene.render.image_settings.file_format = 'OPEN_EXR'
    raw = Path(ask.out).resolve().with_suffix('.exr')
    scene.render.filepath = str(raw)
    bpy.ops.render.render(write_still=True)
    image = bpy.data.images.load(scene.render.filepath)
    pixels = np.empty(width * height * 4, np.float32)
    image.pixels.foreach_get(pixels)
    raw.unlink()
    picture = tone(pixels.reshape(height, width, 4)[::-1, :, :3])
    Image.fromarray((picture * 255).astype(np.uint8)).save(ask.out, quality=90)


main()
