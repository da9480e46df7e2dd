"""The body seen from far away: everything melted into one surface of about a thousand triangles."""
import numpy as np
from mathutils.kdtree import KDTree

from colour import colour
from complexion import features
from fields import normals, onto
from mesh import surface, thinned
from part import Part

TRIANGLES, CELL = 1080, .018


def far_parts(body, parts):
    """The melted body, and what is too thin to melt: the hat."""
    solids = [part for part in parts if part.solid]

    def whole(p):
        return np.min([part.solid(p) for part in solids], 0)

    mesh = thinned(surface(whole, (-.82, -.45, -.02), (.82, .36, 2.12), CELL, 1), TRIANGLES)
    mesh.points = onto(whole, mesh.points, 2)

    def paint(p, facing):
        nearest, out = np.argmin([part.solid(p) for part in solids], 0), np.zeros_like(p)
        for i, part in enumerate(solids):
            mine = nearest == i
            if mine.any():
                out[mine] = part.paint(p[mine], facing[mine])
        return features(body, body.to_head(p), out)

    far = Part('far', mesh, 'far', paint, normals=normals(whole, mesh.points, .004), detail=.62)
    nearest = np.argmin([part.solid(mesh.points) for part in solids], 0)
    far.on_head = np.isin(nearest, [i for i, part in enumerate(solids) if part.bone == 'head'])
    out = [far]
    for hat in (part for part in parts if part.name == 'hat'):
        simple = thinned(hat.mesh, 90)
        out.append(Part('hat', simple, 'far', colours=colour(body.person.hat_colour) * .9, bone='head'))
    for part in out:
        part.occlusion = _occlusion(part.mesh.points, parts)
    return out


def _occlusion(points, parts):
    """Taken over from the nearest point of the fine body."""
    tree = KDTree(sum(len(part.mesh.points) for part in parts))
    values = np.concatenate([part.occlusion for part in parts])
    for i, point in enumerate(np.concatenate([part.mesh.points for part in parts])):
        tree.insert(point, i)
    tree.balance()
    return values[[tree.find(point)[1] for point in points]]
