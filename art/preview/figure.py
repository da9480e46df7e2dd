"""Reads people and movements from the finished files and puts them together as the game does."""
import io
import json
import struct
from functools import lru_cache
from pathlib import Path

import numpy as np
from PIL import Image

ASSETS = Path(__file__).resolve().parents[2] / 'assets'
KINDS = {5126: np.float32, 5121: np.uint8, 5123: np.uint16, 5125: np.uint32}
WIDTHS = dict(SCALAR=1, VEC2=2, VEC3=3, VEC4=4, MAT4=16)


class File:
    def __init__(self, path):
        data = Path(path).read_bytes()
        length = struct.unpack_from('<I', data, 12)[0]
        self.json, self.binary = json.loads(data[20:20 + length]), data[28 + length:]

    def view(self, index):
        view = self.json['bufferViews'][index]
        return self.binary[view['byteOffset']:view['byteOffset'] + view['byteLength']]

    def rows(self, index):
        accessor = self.json['accessors'][index]
        rows = np.frombuffer(self.view(accessor['bufferView']), KINDS[accessor['componentType']]).reshape(accessor['count'], -1)
        return rows / np.float32(255) if accessor.get('normalized') else rows


def rotations(q):
    """Matrices of many quaternions x, y, z, w."""
    x, y, z, w = np.moveaxis(q / np.linalg.norm(q, axis=-1, keepdims=True), -1, 0)
    rows = (1 - 2 * (y * y + z * z), 2 * (x * y - z * w), 2 * (x * z + y * w), 2 * (x * y + z * w), 1 - 2 * (x * x + z * z), 2 * (y * z - x * w),
            2 * (x * z - y * w), 2 * (y * z + x * w), 1 - 2 * (x * x + y * y))
    return np.stack(rows, -1).reshape(*q.shape[:-1], 3, 3)


class Skeleton:
    def __init__(self, file):
        nodes = file.json['nodes']
        self.nodes = [i for i, node in enumerate(nodes) if 'rotation' in node]
        self.names = [nodes[i]['name'] for i in self.nodes]
        self.place = {name: i for i, name in enumerate(self.names)}
        parents = {child: i for i, node in enumerate(nodes) for child in node.get('children', ())}
        self.parents = [self.nodes.index(parents[i]) if parents.get(i) in self.nodes else -1 for i in self.nodes]
        self.rotations = np.array([nodes[i]['rotation'] for i in self.nodes])
        self.offsets = np.array([nodes[i]['translation'] for i in self.nodes])

    @property
    def hip_height(self):
        return self.offsets[self.place['pelvis'], 1]

    def world(self, rotations_, offsets):
        """Frames and places of all joints."""
        local, frames, places = rotations(rotations_), np.empty((len(self.names), 3, 3)), np.empty((len(self.names), 3))
        for i, parent in enumerate(self.parents):
            frames[i] = local[i] if parent < 0 else frames[parent] @ local[i]
            places[i] = offsets[i] if parent < 0 else places[parent] + frames[parent] @ offsets[i]
        return frames, places


class Moves:
    def __init__(self):
        self.file = File(ASSETS / 'moves/moves.glb')
        self.skeleton = Skeleton(self.file)
        notes = json.loads((ASSETS / 'moves/moves.json').read_text())
        self.info, self.hip_height, self.rate = notes['clips'], notes['hipHeight'], notes['framesPerSecond']
        self.clips = {clip['name']: clip for clip in self.file.json['animations']}

    @lru_cache(maxsize=16)
    def channels(self, name):
        clip = self.clips[name]
        samplers = [(self.file.rows(s['input'])[:, 0] * self.rate, self.file.rows(s['output'])) for s in clip['samplers']]
        return [(self.skeleton.nodes.index(c['target']['node']), c['target']['path'], *samplers[c['sampler']]) for c in clip['channels']]

    def pose(self, name, frame, skeleton):
        """Rotations and offsets of a clip on somebody's skeleton."""
        turns, offsets = skeleton.rotations.copy(), skeleton.offsets.copy()
        for joint, path, frames, values in self.channels(name):
            i = int(np.clip(np.searchsorted(frames, frame, 'right') - 1, 0, max(len(frames) - 2, 0)))
            value = values[i]
            if len(frames) > 1:
                part = np.clip((frame - frames[i]) / (frames[i + 1] - frames[i]), 0, 1)
                after = values[i + 1] * (-1 if path == 'rotation' and values[i] @ values[i + 1] < 0 else 1)
                value = values[i] * (1 - part) + after * part
            if path == 'rotation':
                turns[joint] = value
            elif self.skeleton.names[joint] in ('root', 'pelvis'):
                offsets[joint] = value * skeleton.hip_height / self.hip_height
        return turns, offsets


class Mesh:
    def __init__(self, file, node):
        mesh = file.json['meshes'][node['mesh']]
        primitive = mesh['primitives'][0]
        rows = {name: file.rows(i) for name, i in primitive['attributes'].items()}
        self.name, self.points, self.normals, self.uv = mesh['name'], rows['POSITION'], rows['NORMAL'], rows['TEXCOORD_0']
        self.colours, self.bruises = rows['COLOR_0'][:, :3], rows.get('COLOR_1')
        self.joints, self.weights = rows['JOINTS_0'], rows['WEIGHTS_0']
        self.triangles = file.rows(primitive['indices']).reshape(-1, 3).astype(np.int32)
        names = mesh.get('extras', {}).get('targetNames', ())
        self.shapes = {name: file.rows(target['POSITION']) for name, target in zip(names, primitive.get('targets', ()))}
        self.picture = _picture(file, file.json['materials'][primitive['material']])

    def skinned(self, frames, places, mood=None):
        points = self.points.copy()
        for name, amount in (mood or {}).items():
            if name in self.shapes:
                points += self.shapes[name] * amount
        out, normals = np.zeros_like(points), np.zeros_like(points)
        for k in range(4):
            frame, weight = frames[self.joints[:, k]], self.weights[:, k:k + 1]
            out += weight * (np.einsum('nij,nj->ni', frame, points) + places[self.joints[:, k]])
            normals += weight * np.einsum('nij,nj->ni', frame, self.normals)
        return out.astype(np.float32), normals.astype(np.float32)


def _picture(file, material):
    texture = material['pbrMetallicRoughness'].get('baseColorTexture')
    if texture is None:
        return None
    image = file.json['images'][file.json['textures'][texture['index']]['source']]
    pixels = np.asarray(Image.open(io.BytesIO(file.view(image['bufferView']))).convert('RGB'), np.float32) / 255
    return np.ascontiguousarray(np.where(pixels > .04045, ((pixels + .055) / 1.055) ** 2.4, pixels / 12.92), np.float32)


class Person:
    def __init__(self, name):
        file = File(ASSETS / f'cast/{name}.glb')
        self.name, self.skeleton = name, Skeleton(file)
        binds = file.rows(file.json['skins'][0]['inverseBindMatrices']).reshape(-1, 4, 4).transpose(0, 2, 1)
        self.bind_frames, self.bind_places = binds[:, :3, :3], binds[:, :3, 3]
        self.meshes = {node['name'].removeprefix(name + '_'): Mesh(file, node) for node in file.json['nodes'] if 'mesh' in node}

    def posed(self, turns, offsets):
        """Skinning frames and places, and where the joints are."""
        frames, places = self.skeleton.world(turns, offsets)
        return frames @ self.bind_frames, places + np.einsum('nij,nj->ni', frames, self.bind_places), places

    def draw(self, view, turns=None, offsets=None, at=(0, 0, 0), yaw=0, mood=None, bruise=0, parts=('face', 'hair', 'body')):
        frames, places, _ = self.posed(self.skeleton.rotations if turns is None else turns, self.skeleton.offsets if offsets is None else offsets)
        c, s = np.cos(np.radians(yaw)), np.sin(np.radians(yaw))
        turn = np.array(((c, 0, s), (0, 1, 0), (-s, 0, c)))
        for part in parts:
            if part in self.meshes:
                mesh = self.meshes[part]
                points, normals = mesh.skinned(frames, places, mood)
                colours = mesh.colours
                if bruise and mesh.bruises is not None:
                    colours = colours * (1 + (np.array((.42, .20, .30)) - 1) * mesh.bruises[:, bruise - 1:bruise])
                view.draw(points @ turn.T + at, mesh.triangles, normals @ turn.T, colours, mesh.uv, mesh.picture)
