"""Soft shadows where surfaces come close, measured by rays and kept in the points' colours."""
import numpy as np
from mathutils import Vector
from mathutils.bvhtree import BVHTree

from head import AROUND

RAYS = 48
NO_SHADOW = ('spark', 'brow', 'lid', 'mouth', 'teeth')


def darken(parts):
    """Sets every part's `occlusion`: 1 in the open, towards 0 in corners."""
    everything, under_cloth = _tree(parts), _tree([part for part in parts if part.name not in ('trousers', 'skirt')])
    i = np.arange(RAYS) + .5
    angle, rise = np.pi * (1 + 5 ** .5) * i, np.sqrt(1 - i / RAYS)
    ways = np.column_stack((np.sqrt(1 - rise ** 2) * np.cos(angle), np.sqrt(1 - rise ** 2) * np.sin(angle), rise))
    for part in parts:
        part.occlusion = np.ones(len(part.mesh.points))
        if part.name in ('eyeball', 'spark', 'teeth', 'mouth', 'brow'):
            continue
        # Cloth starts its rays further out and ignores the layer below, or its hem gets blotches.
        start, reach = (.014 if part.cloth else .004), (.12 if part.group == 'face' else .30)
        tree = under_cloth if part.cloth and part.name not in ('trousers', 'skirt') else everything
        for k, (point, normal) in enumerate(zip(part.mesh.points, part.normals)):
            helper = (0, 0, 1) if abs(normal[2]) < .9 else (1, 0, 0)
            across = np.cross(normal, helper)
            across /= np.linalg.norm(across) + 1e-9
            origin, blocked = Vector(point + normal * start), 0
            for way in ways @ np.stack((across, np.cross(normal, across), normal)):
                distance = tree.ray_cast(origin, Vector(way), reach)[3]
                if distance is not None:
                    blocked += 1 - distance / reach
            part.occlusion[k] = 1 - blocked / RAYS
        if part.cloth:
            part.occlusion = .30 + .70 * part.occlusion
        elif part.name == 'skin' and part.group == 'body':
            part.occlusion = .45 + .55 * part.occlusion
        elif part.name == 'skin':
            part.occlusion[:AROUND] = np.maximum(part.occlusion[:AROUND], .6)  # the lips touch


def _tree(parts):
    points, faces, start = [], [], 0
    for part in parts:
        if part.name not in NO_SHADOW:
            points += part.mesh.points.tolist()
            faces += [tuple(i + start for i in face) for face in part.mesh.faces]
            start += len(part.mesh.points)
    floor = [(-3, -3, 0), (3, -3, 0), (3, 3, 0), (-3, 3, 0)]
    return BVHTree.FromPolygons(points + floor, faces + [(start, start + 1, start + 2, start + 3)])


def tint(part):
    """Occlusion as a colour: skin keeps its warmth in the shade."""
    powers = (.55, .90, 1.0) if part.name in ('skin', 'hand', 'leg', 'ear', 'lid') else (1.3, 1.25, 1.2)
    return np.clip(part.occlusion, .02, 1)[:, None] ** np.array(powers)
