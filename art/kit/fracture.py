"""Breaks a model into closed fragments: every solid is cut along the borders between random points."""
import bmesh
import numpy as np
from mathutils import Vector

from .model import Mesh
from .shapes import SHARP, Patch, Shape


def shatter(mesh, count, inside=None, seed=1, stretch=(1, 1, 1)):
    """Up to `count` fragments as (centre, mesh). `inside` = material and tint of the broken faces (default: as outside);
    a `stretch` above 1 makes shards short in that direction, below 1 long."""
    solids = [_solid(pieces) for pieces in _solids(mesh)]
    points = np.concatenate([np.array([v.co for v in solid.verts]) for solid, _ in solids])
    stretch = np.array(stretch, float)
    seeds = _spread(points * stretch, count, seed) / stretch
    fragments = []
    for i in range(len(seeds)):
        patches = []
        for solid, pieces in solids:
            cut = _cell(solid, seeds, i, stretch)
            if cut is not None:
                patches += _patches(cut, pieces, inside)
                cut.free()
        if patches:
            fragments.append(_centred(patches))
    for solid, _ in solids:
        solid.free()
    return fragments


def _solids(mesh):
    """Pieces in groups that were added together; each closes a volume."""
    groups = {}
    for piece in mesh.pieces:
        groups.setdefault(piece.solid, []).append(piece)
    return groups.values()


def _solid(pieces):
    out = bmesh.new()
    flat, print_, owner = out.loops.layers.uv.new('flat'), out.loops.layers.uv.new('print'), out.faces.layers.int.new('owner')
    for i, piece in enumerate(pieces):
        corners = [out.verts.new(p) for p in piece.patch.points]
        for face in piece.patch.faces:
            try:
                new = out.faces.new([corners[k] for k in face])
            except ValueError:  # a flat sliver that another face already covers
                continue
            new[owner] = i
            for loop, k in zip(new.loops, face):
                loop[flat].uv = piece.patch.flat[k]
                if piece.patch.uv is not None:
                    loop[print_].uv = piece.patch.uv[k]
    bmesh.ops.remove_doubles(out, verts=out.verts, dist=1e-5)
    bmesh.ops.dissolve_degenerate(out, edges=out.edges, dist=1e-6)
    return out, pieces


def _spread(points, count, seed):
    """Points that keep away from each other: each new one is the farthest of a handful."""
    random = np.random.default_rng(seed)
    low, high = points.min(0), points.max(0)
    near = lambda: (points[random.integers(len(points), size=12)] * 0.75 + random.uniform(low, high, (12, 3)) * 0.25)
    seeds = [near()[0]]
    while len(seeds) < count:
        tries = near()
        distance = np.linalg.norm(tries[:, None] - np.array(seeds)[None], axis=2).min(1)
        seeds.append(tries[np.argmax(distance)])
    return np.array(seeds)


def _cell(solid, seeds, i, stretch):
    cut = solid.copy()
    for other in np.delete(seeds, i, 0):
        normal = (other - seeds[i]) * stretch ** 2
        halves = bmesh.ops.bisect_plane(cut, geom=cut.verts[:] + cut.edges[:] + cut.faces[:], dist=1e-6,
                                        plane_co=Vector((other + seeds[i]) / 2), plane_no=Vector(normal), clear_outer=True)
        rim = [e for e in halves['geom_cut'] if isinstance(e, bmesh.types.BMEdge) and e.is_boundary]
        if rim:
            cap = bmesh.ops.triangle_fill(cut, edges=rim, use_beauty=True, normal=Vector(normal).normalized())
            owner = cut.faces.layers.int['owner']
            for face in cap['geom']:
                if isinstance(face, bmesh.types.BMFace):
                    face[owner] = -1
                    if face.normal.dot(Vector(normal)) < 0:
                        face.normal_flip()
        if not cut.faces:
            cut.free()
            return None
    return cut


def _patches(cut, pieces, inside):
    """Back to patches, one for each piece that took part; broken faces are flat, the others keep their roundness."""
    sheets, owner = (cut.loops.layers.uv['flat'], cut.loops.layers.uv['print']), cut.faces.layers.int['owner']
    cut.normal_update()
    groups = {}
    for face in cut.faces:
        if face.calc_area() > 1e-9:
            groups.setdefault(face[owner], []).append(face)
    out = []
    for which, faces in groups.items():
        points, normals, unrolled, polygons, known = [], [], [], [], {}
        for face in faces:
            index = []
            for loop in face.loops:
                round_ = [f.normal for f in loop.vert.link_faces if which >= 0 and f[owner] == which and f.normal.dot(face.normal) > SHARP]
                normal = sum(round_, Vector()).normalized() if round_ else face.normal
                place = tuple(round(c, 4) for sheet in sheets for c in loop[sheet].uv)
                key = (loop.vert.index, *(round(c, 2) for c in normal), *place)
                if key not in known:
                    known[key] = len(points)
                    points.append(tuple(loop.vert.co))
                    normals.append(tuple(normal))
                    unrolled.append(place)
                index.append(known[key])
            polygons.append(tuple(index))
        like = pieces[max(which, 0)]
        material, tint = inside if which < 0 and inside else (like.material, like.tint)
        unrolled = np.array(unrolled)
        patch = Patch(np.array(points), np.array(normals), unrolled[:, :2], polygons, unrolled[:, 2:] if like.patch.uv is not None else None)
        out.append((patch, material, tint, like.shift))
    return out


def _centred(patches):
    points = np.concatenate([patch.points for patch, *_ in patches])
    centre = (points.min(0) + points.max(0)) / 2
    mesh = Mesh()
    for patch, material, tint, shift in patches:
        mesh.add(Shape([patch]).at(*-centre), material, tint, shift=shift)
    return tuple(centre), mesh
