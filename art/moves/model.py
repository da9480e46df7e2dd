"""The body that movements are made on: Todd, read back from the finished cast. He is 1.80 m tall with ordinary legs."""
from functools import lru_cache

import numpy as np

from figure import Person
from glb import SCALE, TO_GLTF
from solver import Solver


@lru_cache
def solver():
    person = Person('Todd')
    skeleton = person.skeleton
    frames, places = skeleton.world(skeleton.rotations, skeleton.offsets)
    places, frames = places @ TO_GLTF / SCALE, TO_GLTF.T @ frames
    bones, carried = {}, {name: [] for name in skeleton.names}
    for i, name in enumerate(skeleton.names):
        bones[name] = (skeleton.names[skeleton.parents[i]] if skeleton.parents[i] >= 0 else None, places[i], frames[i])
    for mesh in person.meshes.values():
        if mesh.name.endswith('_far'):
            continue
        strongest = mesh.joints[np.arange(len(mesh.points)), mesh.weights.argmax(1)].astype(int)
        for i, name in enumerate(skeleton.names):
            carried[name].append(mesh.points[strongest == i] @ TO_GLTF / SCALE)
    return Solver(bones, {name: np.concatenate(points) for name, points in carried.items()})
