"""Meshes from distance fields, and what tailors do with them: cut, hem, thin out, sweep strips along edges."""
from dataclasses import dataclass, field as default

import bpy
import numpy as np

from fields import by_parts, normals, onto

HIDDEN = .030  # how far cloth and skin go on under what covers them
BLOCK = 6  # cells; the field is looked at block by block before it is measured at every point


@dataclass
class Mesh:
    """`faces` are tuples of any length; those in `sharp` keep their own flat normal."""
    points: np.ndarray
    faces: list
    sharp: set = default(default_factory=set)

    def __post_init__(self):
        self.points = np.asarray(self.points, float)

    @property
    def triangles(self):
        return sum(len(face) - 2 for face in self.faces)

    def keep(self, wanted):
        """Only the faces for which `wanted` (one flag each) holds, and their points."""
        kept = [i for i, good in enumerate(wanted) if good]
        points, faces = _compact(self.points, [self.faces[i] for i in kept])
        return Mesh(points, faces, {new for new, old in enumerate(kept) if old in self.sharp})

    def of_points(self, values, how=np.max):
        """One value for each face, from one for each point."""
        return np.array([how(values[list(face)]) for face in self.faces])

    def mirrored(self):
        return Mesh(self.points * (-1, 1, 1), self.faces, self.sharp).reversed()

    def reversed(self):
        return Mesh(self.points, [face[::-1] for face in self.faces], set(self.sharp))

    def looking(self, face, way):
        """A sheet whose face number `face` is seen from the side that `way` points to."""
        corners = self.points[list(self.faces[face])]
        return self if np.cross(corners[1] - corners[0], corners[2] - corners[0]) @ np.asarray(way) > 0 else self.reversed()

    def turned_out(self):
        """A closed strip with its faces looking outwards, whichever way it was wound."""
        volume = sum(self.points[f[0]] @ np.cross(self.points[f[i]], self.points[f[i + 1]]) for f in self.faces for i in range(1, len(f) - 1))
        return self if volume > 0 else self.reversed()

    def smooth_normals(self):
        total = np.zeros_like(self.points)
        for face in self.faces:
            corners = self.points[list(face)]
            total[list(face)] += np.cross(corners, np.roll(corners, -1, 0)).sum(0)
        return total / np.maximum(np.linalg.norm(total, axis=1, keepdims=True), 1e-12)

    def evened(self, values, rounds):
        """Values of the points, each drawn towards its neighbours'. Those on the border stay."""
        edges = np.array([edge for face in self.faces for edge in zip(face, face[1:] + face[:1])])
        edges = np.concatenate((edges, edges[:, ::-1]))
        number = np.bincount(edges[:, 0], minlength=len(self.points))[:, None]
        border = sorted({point for edge in _border(self.faces) for point in edge})
        for _ in range(rounds):
            around = np.zeros_like(values)
            np.add.at(around, edges[:, 0], values[edges[:, 1]])
            evened = (values + around / number) / 2
            evened[border] = values[border]
            values = evened
        return values


def _compact(points, faces):
    used = np.unique(np.concatenate([np.array(face) for face in faces])) if faces else np.array([], int)
    new = np.zeros(len(points), int)
    new[used] = np.arange(len(used))
    return points[used], [tuple(int(new[i]) for i in face) for face in faces]


def surface(field, low, high, cell, relax=3):
    """The field's surface as even squares of the size `cell` (one number or three)."""
    cell, low, high = np.broadcast_to(np.array(cell, float), 3), np.array(low, float), np.array(high, float)
    count = np.ceil((high - low) / cell).astype(int) + 1
    measured = _measure(field, low, cell, count)
    total, hits, quads = np.zeros((*(count - 1), 3)), np.zeros(count - 1), []
    for axis in range(3):
        near, far = [slice(None)] * 3, [slice(None)] * 3
        near[axis], far[axis] = slice(0, -1), slice(1, None)
        a, b = measured[tuple(near)], measured[tuple(far)]
        crossing = (a < 0) != (b < 0)
        edges = np.argwhere(crossing)
        if not len(edges):
            continue
        a, b = a[crossing], b[crossing]
        points = low + edges * cell
        points[:, axis] += a / (a - b) * cell[axis]
        around = []
        for i, j in ((-1, -1), (0, -1), (0, 0), (-1, 0)):  # the four cells that share the edge
            one = edges.copy()
            one[:, (axis + 1) % 3] += i
            one[:, (axis + 2) % 3] += j
            around.append(one)
        inside = np.all([(one >= 0).all(1) & (one < count - 1).all(1) for one in around], 0)
        for one in around:
            np.add.at(total, tuple(one[inside].T), points[inside])
            np.add.at(hits, tuple(one[inside].T), 1)
        quad = np.stack([np.ravel_multi_index(one[inside].T, count - 1) for one in around], 1)
        inwards = (a >= 0)[inside]
        quad[inwards] = quad[inwards][:, ::-1]
        quads.append(quad)
    quads = np.concatenate(quads)
    used, index = np.unique(quads, return_inverse=True)
    quads = index.reshape(-1, 4)
    points = total.reshape(-1, 3)[used] / hits.reshape(-1)[used][:, None]
    edges = np.concatenate([quads[:, [i, (i + 1) % 4]] for i in range(4)])
    for _ in range(relax):
        neighbours, number = np.zeros_like(points), np.zeros(len(points))
        for i, j in ((0, 1), (1, 0)):
            np.add.at(neighbours, edges[:, i], points[edges[:, j]])
            np.add.at(number, edges[:, i], 1)
        points = onto(field, points * .5 + .5 * neighbours / number[:, None], 2, cell.max() * .5)
    return Mesh(points, [tuple(map(int, quad)) for quad in quads])


def _measure(field, low, cell, count):
    """The field at every grid point near the surface; elsewhere only its sign is right."""
    blocks = np.ceil(count / BLOCK).astype(int)
    corners = np.stack(np.meshgrid(*map(np.arange, blocks), indexing='ij'), -1).reshape(-1, 3) * BLOCK
    middle = by_parts(field, low + (corners + BLOCK / 2) * cell)
    near = np.abs(middle) < np.linalg.norm(cell) * BLOCK * .75 + .012  # fields overstate distances a little
    offsets = np.stack(np.meshgrid(*[np.arange(BLOCK)] * 3, indexing='ij'), -1).reshape(-1, 3)
    out = np.empty(blocks * BLOCK, np.float32)
    out[:] = np.repeat(np.repeat(np.repeat(middle.reshape(blocks), BLOCK, 0), BLOCK, 1), BLOCK, 2)
    points = (corners[near][:, None] + offsets).reshape(-1, 3)
    out[tuple(points.T)] = by_parts(field, low + points * cell)
    return out[:count[0], :count[1], :count[2]]


def cut(mesh, edge, both=False):
    """Cuts a mesh along the zero line of the field `edge` and keeps its inside; `both` keeps all and only adds the line."""
    values, points = edge(mesh.points), list(mesh.points)
    made, faces = {}, []

    def crossing(i, j):
        key = (min(i, j), max(i, j))
        if key not in made:
            a, b, at_a, at_b = points[i], points[j], values[i], values[j]
            for _ in range(6):
                middle = a + np.clip(at_a / (at_a - at_b), .02, .98) * (b - a)
                at = edge(middle[None])[0]
                if (at < 0) == (at_a < 0):
                    a, at_a = middle, at
                else:
                    b, at_b = middle, at
            points.append(middle)
            made[key] = len(points) - 1
        return made[key]

    for face in mesh.faces:
        inside = [values[i] < 0 for i in face]
        if all(inside) or (both and not any(inside)):
            faces.append(face)
            continue
        if not any(inside):
            continue
        kept, dropped = [], []
        for k, i in enumerate(face):
            after = (k + 1) % len(face)
            (kept if inside[k] else dropped).append(i)
            if inside[k] != inside[after]:
                new = crossing(i, face[after])
                kept.append(new)
                dropped.append(new)
        faces += [tuple(part) for part in ((kept, dropped) if both else (kept,)) if len(part) > 2]
    return Mesh(*_compact(np.array(points), faces))


def uncovered(mesh, edges):
    """Without the faces that other layers hide."""
    for edge in edges:
        mesh = mesh.keep(mesh.of_points(edge(mesh.points)) > -HIDDEN)
    return mesh


def hemmed(mesh, field, thickness, merge=.006):
    """Gives open edges the thickness of cloth, turned inwards. Slivers that a cut has left along them go first."""
    border = sorted({corner for edge in _border(mesh.faces) for corner in edge})
    stands_for = {}
    for i, corner in enumerate(border):
        near = (other for other in border[:i] if other not in stands_for and np.linalg.norm(mesh.points[corner] - mesh.points[other]) < merge)
        if (other := next(near, None)) is not None:
            stands_for[corner] = other
    faces, seen = [], set()
    for face in mesh.faces:
        face = tuple(dict.fromkeys(stands_for.get(corner, corner) for corner in face))
        if len(face) > 2 and frozenset(face) not in seen:
            seen.add(frozenset(face))
            faces.append(face)

    edges = _border(faces)
    border = sorted({corner for edge in edges for corner in edge})
    inner = {corner: len(mesh.points) + i for i, corner in enumerate(border)}
    points = np.concatenate((mesh.points, mesh.points[border] - normals(field, mesh.points[border]) * thickness))
    hem = [(b, a, inner[a], inner[b]) for a, b in edges]
    return Mesh(*_compact(points, faces + hem), set(range(len(faces), len(faces) + len(hem))))


def _border(faces):
    """Edges with a face on one side only, in its direction."""
    edges = {edge: None for face in faces for edge in zip(face, face[1:] + face[:1])}
    return [(a, b) for a, b in edges if (b, a) not in edges]


def thinned(mesh, triangles):
    """Fewer triangles, spent where the shape needs them."""
    data = bpy.data.meshes.new('thin')
    data.from_pydata(mesh.points.tolist(), [], mesh.faces)
    thing = bpy.data.objects.new('thin', data)
    bpy.context.collection.objects.link(thing)
    thing.modifiers.new('thin', 'DECIMATE').ratio = min(1, triangles / mesh.triangles)
    result = thing.evaluated_get(bpy.context.evaluated_depsgraph_get())
    shown = result.to_mesh()
    out = Mesh(np.array([p.co[:] for p in shown.vertices]), [tuple(face.vertices) for face in shown.polygons])
    result.to_mesh_clear()
    bpy.data.objects.remove(thing)
    bpy.data.meshes.remove(data)
    return out


def sweep(path, sections, closed=False):
    """A tube: `sections` holds for every point of `path` the offsets of its corners."""
    count, corners = sections.shape[:2]
    points = (path[:, None] + sections).reshape(-1, 3)
    faces = []
    for i in range(count if closed else count - 1):
        after = (i + 1) % count
        faces += [(i * corners + j, i * corners + k, after * corners + k, after * corners + j) for j, k in _ring(corners)]
    if not closed:
        faces += [tuple(range(corners))[::-1], tuple((count - 1) * corners + j for j in range(corners))]
    return Mesh(points, faces).turned_out()


def grid(rows, closed=False):
    """A sheet through rows of equally many points; `closed` joins the ends of each row."""
    count = len(rows[0])
    pairs = _ring(count) if closed else [(j, j + 1) for j in range(count - 1)]
    faces = [(i * count + j, i * count + k, (i + 1) * count + k, (i + 1) * count + j) for i in range(len(rows) - 1) for j, k in pairs]
    return Mesh(np.concatenate(rows), faces)


def _ring(count):
    return [(j, (j + 1) % count) for j in range(count)]
