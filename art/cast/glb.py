"""Binary glTF: a container that takes numpy arrays, and the form in which the game wants its people.

Everything is drawn in metres, z up, facing -y. What is written here is in the game's units, y up, facing +z.
"""
import json
import struct
from dataclasses import dataclass, field
from pathlib import Path

import numpy as np

SCALE = 3.0  # the game's people, rooms and things are three times human size
TO_GLTF = np.array(((1, 0, 0), (0, 0, 1), (0, -1, 0)), float)
FRAMES_PER_SECOND = 30
COMPONENTS = {'f4': 5126, 'u1': 5121, 'u2': 5123, 'u4': 5125}


@dataclass
class Joint:
    """`frame` holds the rest axes as columns: x the hinge, y along the bone."""
    name: str
    parent: str
    head: np.ndarray
    frame: np.ndarray


@dataclass
class SkinnedMesh:
    name: str
    points: np.ndarray
    normals: np.ndarray
    triangles: np.ndarray
    joints: np.ndarray    # four a vertex, as indices into the skeleton
    weights: np.ndarray
    colours: np.ndarray   # linear; multiplies the picture
    uv: np.ndarray
    bruises: np.ndarray = None
    shapes: dict = field(default_factory=dict)  # name -> displacement of every point


class Glb:
    def __init__(self):
        self.binary = bytearray()
        self.json = dict(asset=dict(version='2.0', generator='Last Orders workshop'), scene=0)

    def add(self, kind, **entry):
        """Appends an entry to one of the file's lists and returns its index."""
        entries = self.json.setdefault(kind, [])
        entries.append({k: v for k, v in entry.items() if v is not None})
        return len(entries) - 1

    def view(self, data, target=None):
        self.binary += b'\0' * (-len(self.binary) % 4)
        self.binary += data
        return self.add('bufferViews', buffer=0, byteOffset=len(self.binary) - len(data), byteLength=len(data), target=target)

    def accessor(self, rows, dtype='f4', shape=None, normalized=None, bounds=False, target=None):
        rows = np.ascontiguousarray(rows, '<' + dtype)
        width = 1 if rows.ndim == 1 else rows.shape[1]
        limits = dict(min=np.atleast_1d(rows.min(0)).tolist(), max=np.atleast_1d(rows.max(0)).tolist()) if bounds else {}
        return self.add('accessors', bufferView=self.view(rows.tobytes(), target), componentType=COMPONENTS[dtype], count=len(rows),
                        type=shape or ('SCALAR', 'VEC2', 'VEC3', 'VEC4')[width - 1], normalized=normalized, **limits)

    def save(self, path, roots):
        self.json['scenes'] = [dict(nodes=roots)]
        self.json['buffers'] = [dict(byteLength=len(self.binary) + -len(self.binary) % 4)]
        text = json.dumps(self.json, separators=(',', ':')).encode()
        chunks = ((b'JSON', text + b' ' * (-len(text) % 4)), (b'BIN\0', bytes(self.binary) + b'\0' * (-len(self.binary) % 4)))
        path = Path(path)
        path.parent.mkdir(parents=True, exist_ok=True)
        with open(path, 'wb') as file:
            file.write(struct.pack('<4sII', b'glTF', 2, 12 + sum(8 + len(data) for _, data in chunks)))
            for kind, data in chunks:
                file.write(struct.pack('<I4s', len(data), kind) + data)


def quaternion(m):
    """x, y, z, w of a rotation matrix."""
    trace = np.trace(m)
    if trace > 0:
        s = np.sqrt(trace + 1) * 2
        q = ((m[2, 1] - m[1, 2]) / s, (m[0, 2] - m[2, 0]) / s, (m[1, 0] - m[0, 1]) / s, s / 4)
    else:
        i = int(np.argmax(np.diag(m)))
        j, k = (i + 1) % 3, (i + 2) % 3
        s = np.sqrt(max(1 + m[i, i] - m[j, j] - m[k, k], 1e-12)) * 2
        q = np.empty(4)
        q[i], q[j], q[k], q[3] = s / 4, (m[j, i] + m[i, j]) / s, (m[k, i] + m[i, k]) / s, (m[k, j] - m[j, k]) / s
    return np.array(q) / np.linalg.norm(q)


def add_skeleton(glb, joints):
    """Returns the joints' node indices, in their own order; the first joint is the root."""
    known, nodes = {joint.name: joint for joint in joints}, {}
    for joint in joints:
        parent = known.get(joint.parent)
        frame = parent.frame.T @ joint.frame if parent else TO_GLTF @ joint.frame
        place = parent.frame.T @ (joint.head - parent.head) if parent else TO_GLTF @ joint.head
        nodes[joint.name] = glb.add('nodes', name=joint.name, rotation=quaternion(frame).round(7).tolist(),
                                    translation=(place * SCALE).round(6).tolist())
        if parent:
            glb.json['nodes'][nodes[joint.parent]].setdefault('children', []).append(nodes[joint.name])
    return list(nodes.values())


def save_person(path, name, joints, meshes, pictures):
    """`pictures`: material name -> JPEG. `meshes` come with the number of their picture."""
    glb = Glb()
    nodes = add_skeleton(glb, joints)
    skin = glb.add('skins', joints=nodes, skeleton=nodes[0], inverseBindMatrices=glb.accessor(_inverse_binds(joints), shape='MAT4'))
    materials = []
    for material, data in pictures.items():
        image = glb.add('images', name=material, mimeType='image/jpeg', bufferView=glb.view(data))
        texture = dict(index=glb.add('textures', source=image))
        surface = dict(metallicFactor=0, roughnessFactor=.8, baseColorTexture=texture)
        materials.append(glb.add('materials', name=material, pbrMetallicRoughness=surface))
    parts = [glb.add('nodes', name=mesh.name, mesh=_add_mesh(glb, mesh, materials[which]), skin=skin) for mesh, which in meshes]
    glb.save(path, [glb.add('nodes', name=name, children=[nodes[0], *parts])])


def _inverse_binds(joints):
    binds = np.tile(np.eye(4), (len(joints), 1, 1))
    for bind, joint in zip(binds, joints):
        turn = (TO_GLTF @ joint.frame).T
        bind[:3, :3], bind[:3, 3] = turn, -turn @ TO_GLTF @ joint.head * SCALE
    return binds.transpose(0, 2, 1).reshape(-1, 16)  # column by column


def _add_mesh(glb, mesh, material):
    def lengths(v):
        return np.round(v @ TO_GLTF.T * SCALE * 4096) / 4096  # short binary fractions: files pack far better

    def bytes_of(v, width):
        v = np.clip(np.nan_to_num(v), 0, 1)
        return np.round(np.column_stack((v, np.ones((len(v), width - v.shape[1])))) * 255)

    weights = np.round(mesh.weights / mesh.weights.sum(1, keepdims=True) * 255)
    weights[:, 0] += 255 - weights.sum(1)
    attributes = dict(
        POSITION=glb.accessor(lengths(mesh.points), bounds=True, target=34962),
        NORMAL=glb.accessor(np.round(mesh.normals @ TO_GLTF.T * 1024) / 1024, target=34962),
        TEXCOORD_0=glb.accessor(np.round(mesh.uv * 8192) / 8192, target=34962),
        COLOR_0=glb.accessor(bytes_of(mesh.colours, 4), 'u1', normalized=True, target=34962),
        JOINTS_0=glb.accessor(mesh.joints, 'u1', target=34962),
        WEIGHTS_0=glb.accessor(weights, 'u1', normalized=True, target=34962))
    if mesh.bruises is not None:
        attributes['COLOR_1'] = glb.accessor(bytes_of(mesh.bruises, 4), 'u1', normalized=True, target=34962)
    primitive = dict(attributes=attributes, indices=glb.accessor(mesh.triangles.reshape(-1), 'u2', target=34963), material=material)
    if mesh.shapes:
        primitive['targets'] = [dict(POSITION=glb.accessor(lengths(d), bounds=True)) for d in mesh.shapes.values()]
    return glb.add('meshes', name=mesh.name, primitives=[primitive], weights=[0] * len(mesh.shapes) or None,
                   extras=dict(targetNames=list(mesh.shapes)) if mesh.shapes else None)


def save_clips(path, joints, clips):
    """`clips`: name -> channels, each (joint index, 'rotation' or 'translation', frames, values); rotations as x, y, z, w."""
    glb, times = Glb(), {}
    nodes = add_skeleton(glb, joints)

    def seconds(frames):
        key = tuple(frames)
        if key not in times:
            times[key] = glb.accessor(np.array(frames) / FRAMES_PER_SECOND, bounds=True)
        return times[key]

    for name, channels in clips.items():
        samplers, targets = [], []
        for joint, path_, frames, values in channels:
            values = np.round(values * 16384) / 16384
            targets.append(dict(sampler=len(samplers), target=dict(node=nodes[joint], path=path_)))
            samplers.append(dict(input=seconds(frames), output=glb.accessor(values)))
        glb.add('animations', name=name, samplers=samplers, channels=targets)
    glb.save(path, [glb.add('nodes', name='moves', children=[nodes[0]])])
