"""Writes models as binary glTF, in the game's units: the one place where human lengths become the game's."""
import json
import struct
from pathlib import Path

import numpy as np

from .model import texture_coordinates
from .prints import texture

SCALE = 3.0  # the game's people, rooms and things are three times human size

# From metres (x right, y forward, z up) to glTF; the game's importer mirrors x again, so x is right in the game too.
TO_GLTF = np.array(((-1, 0, 0), (0, 0, 1), (0, 1, 0)), float)

FLOAT, UNSIGNED_BYTE, UNSIGNED_SHORT, UNSIGNED_INT = 5126, 5121, 5123, 5125


def save(path, nodes):
    writer = _Writer()
    roots = [writer.node(node) for node in nodes]
    writer.finish(Path(path), roots)


def has_light_of(path, pieces):
    """Whether the baked light that belongs to this file falls on these pieces, too."""
    file = Path(path).read_bytes()
    return all(_rows_down(piece.light).tobytes() in file for piece in pieces)


class _Writer:
    def __init__(self):
        self.binary = bytearray()
        self.json = dict(asset=dict(version='2.0', generator='Last Orders workshop'), scene=0, scenes=[], nodes=[], meshes=[],
                         materials=[], accessors=[], bufferViews=[], images=[], textures=[], samplers=[{}], buffers=[])
        self.known_materials, self.known_images = {}, {}

    def node(self, node):
        out = dict(name=node.name)
        if any(node.at):
            out['translation'] = [round(v, 5) for v in (TO_GLTF @ node.at * SCALE).tolist()]
        turn = TO_GLTF @ node.turn @ TO_GLTF.T
        if not np.allclose(turn, np.eye(3)):
            out['rotation'] = quaternion(turn)
        if node.size is not None:
            out['scale'] = [round(v, 5) for v in (np.abs(TO_GLTF) @ node.size * SCALE).tolist()]
        if node.extras:
            out['extras'] = node.extras
        if node.mesh is not None:
            out['mesh'] = self.mesh(node.name, node.mesh)
        index = len(self.json['nodes'])
        self.json['nodes'].append(out)
        if node.children:
            out['children'] = [self.node(child) for child in node.children]
        return index

    def mesh(self, name, mesh):
        primitives = [self.primitive(material, pieces) for material, pieces in mesh.by_material().items()]
        self.json['meshes'].append(dict(name=name, primitives=primitives))
        return len(self.json['meshes']) - 1

    def primitive(self, material, pieces):
        points = np.concatenate([p.patch.points for p in pieces]) @ TO_GLTF.T * SCALE
        normals = _units(np.concatenate([p.patch.normals for p in pieces]) @ TO_GLTF.T)
        first = np.cumsum([0] + [len(p.patch.points) for p in pieces])
        indices = np.concatenate([p.patch.triangles() + start for p, start in zip(pieces, first)])
        attributes = dict(POSITION=self.accessor(points.astype('<f4'), FLOAT, bounds=True),
                          NORMAL=self.accessor(normals.astype('<f4'), FLOAT))
        if material.texture:
            uv = np.concatenate([texture_coordinates(p) for p in pieces])
            attributes['TEXCOORD_0'] = self.accessor(_rows_down(uv), FLOAT)
        if pieces[0].light is not None:
            if not material.texture:
                attributes['TEXCOORD_0'] = self.accessor(np.zeros((len(points), 2), '<f4'), FLOAT)
            attributes['TEXCOORD_1'] = self.accessor(_rows_down(np.concatenate([p.light for p in pieces])), FLOAT)
        tints = np.concatenate([np.column_stack((np.broadcast_to(p.tint, (len(p.patch.points), 3)), np.ones(len(p.patch.points)))) for p in pieces])
        if np.ptp(tints, axis=0).any() or tints[0].min() < 1:  # dark shades need more than 256 steps
            attributes['COLOR_0'] = self.accessor(np.round(np.clip(tints, 0, 1) * 65535).astype('<u2'), UNSIGNED_SHORT, normalized=True)
        width, kind = ('<u2', UNSIGNED_SHORT) if len(points) < 65535 else ('<u4', UNSIGNED_INT)
        return dict(attributes=attributes, indices=self.accessor(indices.reshape(-1, 1).astype(width), kind, index=True), material=self.material(material))

    def accessor(self, rows, kind, bounds=False, normalized=False, index=False):
        target = 34963 if index else 34962
        out = dict(bufferView=self.view(rows.tobytes(), target), componentType=kind, count=len(rows),
                   type=('SCALAR', 'VEC2', 'VEC3', 'VEC4')[rows.shape[1] - 1])
        if bounds:
            out['min'], out['max'] = rows.min(0).tolist(), rows.max(0).tolist()
        if normalized:
            out['normalized'] = True
        self.json['accessors'].append(out)
        return len(self.json['accessors']) - 1

    def view(self, data, target=None):
        self.binary += b'\0' * (-len(self.binary) % 4)
        view = dict(buffer=0, byteOffset=len(self.binary), byteLength=len(data))
        if target:
            view['target'] = target
        self.binary += data
        self.json['bufferViews'].append(view)
        return len(self.json['bufferViews']) - 1

    def material(self, material):
        if material not in self.known_materials:
            colour = (0, 0, 0) if material.emission else material.colour  # what glows shows nothing else
            surface = dict(baseColorFactor=[*colour, material.alpha], metallicFactor=material.metal, roughnessFactor=material.roughness)
            out = dict(name=material.name, pbrMetallicRoughness=surface)
            if material.texture:
                surface['baseColorTexture'] = dict(index=self.image(material.texture))
            if material.alpha < 1:
                out['alphaMode'] = 'BLEND'
            if material.emission:
                out['emissiveFactor'] = list(material.colour)
                out['extensions'] = dict(KHR_materials_emissive_strength=dict(emissiveStrength=material.emission))
                self.json['extensionsUsed'] = ['KHR_materials_emissive_strength']
                if material.texture:
                    out['emissiveTexture'] = surface['baseColorTexture']
            self.known_materials[material] = len(self.json['materials'])
            self.json['materials'].append(out)
        return self.known_materials[material]

    def image(self, name):
        if name not in self.known_images:
            data = texture(name).read_bytes()
            mime = 'image/png' if name.endswith('.png') else 'image/jpeg'
            self.json['images'].append(dict(name=name, mimeType=mime, bufferView=self.view(data)))
            self.json['textures'].append(dict(sampler=0, source=len(self.json['images']) - 1))
            self.known_images[name] = len(self.json['textures']) - 1
        return self.known_images[name]

    def finish(self, path, roots):
        self.binary += b'\0' * (-len(self.binary) % 4)
        self.json['scenes'] = [dict(nodes=roots)]
        self.json['buffers'] = [dict(byteLength=len(self.binary))]
        text = json.dumps({k: v for k, v in self.json.items() if v != []}, separators=(',', ':')).encode()
        text += b' ' * (-len(text) % 4)
        path.parent.mkdir(parents=True, exist_ok=True)
        with open(path, 'wb') as out:
            out.write(struct.pack('<4sII', b'glTF', 2, 12 + 8 + len(text) + 8 + len(self.binary)))
            out.write(struct.pack('<I4s', len(text), b'JSON') + text)
            out.write(struct.pack('<I4s', len(self.binary), b'BIN\0') + self.binary)


def _units(rows):
    """Of length 1, also where a shape has shrunk to a point."""
    length = np.linalg.norm(rows, axis=1, keepdims=True)
    return np.where(length > 1e-6, rows / np.maximum(length, 1e-6), (0, 1, 0))


def _rows_down(uv):
    return np.column_stack((uv[:, 0], 1 - uv[:, 1])).astype('<f4')


def quaternion(m):
    """x, y, z, w of a rotation matrix."""
    w = np.sqrt(max(0, 1 + m[0, 0] + m[1, 1] + m[2, 2])) / 2
    x, y, z = (np.sqrt(max(0, 1 + s @ np.diag(m))) / 2 for s in np.array(((1, -1, -1), (-1, 1, -1), (-1, -1, 1))))
    if w > 1e-4:
        signs = (m[2, 1] - m[1, 2], m[0, 2] - m[2, 0], m[1, 0] - m[0, 1])
    elif x >= max(y, z):
        signs = (1, m[1, 0], m[2, 0])
    elif y >= z:
        signs = (m[1, 0], 1, m[2, 1])
    else:
        signs = (m[2, 0], m[2, 1], 1)
    return [round(float(np.copysign(v, s)), 6) for v, s in zip((x, y, z), signs)] + [round(float(w), 6)]
