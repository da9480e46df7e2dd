"""The body seen from far away: everything melted into one surface of about a thousand triangles, coloured at its points."""
import numpy as np
from mathutils.kdtree import KDTree

from fields import normals, onto
from mesh import surface, thinned
from part import Part

TRIANGLES, CELL = 1180, .020



def far_part(body, parts):
    solids = [part for part in parts if part.solid]

    def whole(p):
        return np.min([part.solid(p) for part in solids], 0)

    mesh = thinned(surface(whole, (-.82, -.45, -.02), (.82, .36, 2.12), CELL, 1), TRIANGLES)
    mesh.points = onto(whole, mesh.points, 2)
    facing = normals(whole, mesh.points, .004)
    nearest = np.argmin([part.solid(mesh.points) for part in solids], 0)
    out = Part('far', mesh, 'far', colours=_colours(mesh.points, facing, solids, nearest), normals=facing)
    out.occlusion = _occlusion(mesh.points, parts)
    out.rigid = np.isin(nearest, [i for i, part in enumerate(solids) if part.bone == 'head'])
    return out


def _colours(points, facing, solids, nearest):
    """The paint around each point, averaged: a single spot might hit a button."""
    out, random = np.zeros_like(points), np.random.default_rng(1)
    for i, part in enumerate(solids):
        mine = nearest == i
        if mine.any():
            out[mine] = np.mean([part.paint(points[mine] + random.normal(0, .012, (mine.sum(), 3)), facing[mine]) for _ in range(9)], 0)
    return out


def _occlusion(points, parts):
    tree = KDTree(sum(len(part.mesh.points) for part in parts))
    values = np.concatenate([part.occlusion for part in parts])
    for i, point in enumerate(np.concatenate([part.mesh.points for part in parts])):
        tree.insert(point, i)
    tree.balance()
    return values[[tree.find(point)[1] for point in points]]
