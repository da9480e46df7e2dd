"""Solids made of numpy arrays: soft-edged boxes, turned, swept and cut-out shapes.

Lengths are human metres, z is up, y is forward. A shape is a list of patches, and each patch
unrolls flat without folding: textures and baked light lie on the same unrolled sheet.
"""
import math
from contextlib import contextmanager
from dataclasses import dataclass, replace

import numpy as np
from mathutils.geometry import tessellate_polygon

AXES = np.eye(3)
SHARP = math.cos(math.radians(40))  # profile corners that bend more than this stay hard edges


@dataclass
class Patch:
    points: np.ndarray   # n × 3
    normals: np.ndarray  # n × 3
    flat: np.ndarray     # n × 2, metres on the unrolled sheet
    faces: list          # tuples of 3 or 4 indices, counter-clockwise seen from outside
    uv: np.ndarray = None  # n × 2, where a picture is shown once instead of a tiling texture
    edge: np.ndarray = None  # n, how much of an edge each corner is, from 0 to 1: there paint wears off

    def triangles(self):
        return np.array([(f[0], f[i], f[i + 1]) for f in self.faces for i in range(1, len(f) - 1)], np.uint32)


class Shape(list):
    def moved(self, matrix, offset):
        matrix = np.asarray(matrix, float)
        upright = np.linalg.inv(matrix).T
        mirrored = np.linalg.det(matrix) < 0

        def patch(p):
            normals = p.normals @ upright.T
            normals /= np.maximum(np.linalg.norm(normals, axis=1, keepdims=True), 1e-9)
            faces = [f[::-1] for f in p.faces] if mirrored else p.faces
            return replace(p, points=p.points @ matrix.T + offset, normals=normals, faces=faces)
        return Shape(patch(p) for p in self)

    def at(self, x=0.0, y=0.0, z=0.0, yaw=0.0, pitch=0.0, roll=0.0):
        """Turned (degrees; yaw is clockwise seen from above, as in the game), then moved."""
        return self.moved(rotation(yaw, pitch, roll), (x, y, z))

    def scaled(self, x, y, z):
        return self.moved(np.diag((x, y, z)), (0, 0, 0))

    def inside_out(self):
        return Shape(replace(p, normals=-p.normals, faces=[f[::-1] for f in p.faces]) for p in self)

    def __add__(self, other):
        return Shape([*self, *other])


def rotation(yaw=0.0, pitch=0.0, roll=0.0):
    """Pitch lifts the front, roll leans to the right; yaw comes last."""
    a, b, c = (math.radians(v) for v in (-yaw, pitch, roll))
    about_z = np.array(((math.cos(a), -math.sin(a), 0), (math.sin(a), math.cos(a), 0), (0, 0, 1)))
    about_x = np.array(((1, 0, 0), (0, math.cos(b), -math.sin(b)), (0, math.sin(b), math.cos(b))))
    about_y = np.array(((math.cos(c), 0, math.sin(c)), (0, 1, 0), (-math.sin(c), 0, math.cos(c))))
    return about_z @ about_x @ about_y


_far = False


@contextmanager
def from_afar():
    """What is built meanwhile has hard edges, no backs, half as many sides and few bends: nobody comes near it."""
    global _far
    _far = True
    try:
        yield
    finally:
        _far = False


def block(low, high, edge=0.0, grain=None, without=''):
    """A box between two corners. `edge` softens its edges, `grain` is the axis the wood runs along
    (default: the longest), `without` leaves out sides that nobody can see, as in '-z+y'."""
    low, high = np.minimum(low, high).astype(float), np.maximum(low, high).astype(float)
    size = high - low
    edge = 0 if _far else min(edge, size.min() * 0.45)
    grain = int(np.argmax(size)) if grain is None else 'xyz'.index(grain)
    hidden = {(sign + axis) for sign, axis in zip(without[::2], without[1::2])} | ({'+y'} if _far else set())
    shape = Shape()
    for axis in (2, 1, 0):
        for sign in (1, -1):
            if ('+' if sign > 0 else '-') + 'xyz'[axis] not in hidden:
                shape.append(_side(low, high, edge, axis, sign, grain, hidden))
    return shape


def box(width, depth, height, edge=0.0, grain=None, without=''):
    """A box that stands on the origin."""
    return block((-width / 2, -depth / 2, 0), (width / 2, depth / 2, height), edge, grain, without)


def _side(low, high, edge, axis, sign, grain, hidden):
    """One side of a box with the bevels it owns: top and bottom own all theirs, front and back the upright ones."""
    points, normals, faces, known = [], [], [], {}

    def vertex(corner, face):
        key = (corner, face)
        if key not in known:
            place = np.where(np.array(corner) > 0, high, low)
            inset = -np.array(corner) * edge
            inset[face] = 0
            known[key] = len(points)
            points.append(place + inset)
            normals.append(AXES[face] * corner[face])
        return known[key]

    def face(*keys):
        index = [vertex(*key) for key in keys]
        a, b, c = (points[i] for i in index[:3])
        outward = sum(normals[i] for i in index)
        faces.append(tuple(index if np.dot(np.cross(b - a, c - a), outward) > 0 else index[::-1]))

    def corner(values):
        return tuple(values[i] for i in range(3))

    u, v = [i for i in range(3) if i != axis]
    ring = [corner({axis: sign, u: a, v: b}) for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
    face(*((c, axis) for c in ring))
    if edge:
        for i, (a, b) in enumerate(zip(ring, ring[1:] + ring[:1])):
            other = v if i % 2 == 0 else u
            name = ('+' if a[other] > 0 else '-') + 'xyz'[other]
            if other < axis or name in hidden:
                face((a, axis), (b, axis), (b, other), (a, other))
        if axis == 2:
            for c in ring:
                face((c, 0), (c, 1), (c, 2))
    points = np.array(points)
    along, across = (u, v) if grain != v else (v, u)
    return Patch(points, np.array(normals, float), points[:, (along, across)], faces)


def turned(profile, sides=16, turn=360.0):
    """A profile of (radius, height) points turned about the upright axis, from bottom to top outside."""
    sides = max(3, sides // 2) if _far else sides
    profile = np.array(profile, float)
    steps = np.diff(profile, axis=0)
    steps /= np.maximum(np.linalg.norm(steps, axis=1, keepdims=True), 1e-9)
    cuts = [0] + [i + 1 for i in range(len(steps) - 1) if steps[i] @ steps[i + 1] < SHARP] + [len(steps)]
    shape = Shape()
    angles = np.radians(np.linspace(0, turn, sides + 1))
    circle = np.stack((np.cos(angles), np.sin(angles)), 1)
    for first, last in zip(cuts, cuts[1:]):
        run = profile[first:last + 1]
        direction = np.array([np.mean(steps[max(i - 1, first):min(i, last - 1) + 1], axis=0) for i in range(first, last + 1)])
        direction /= np.linalg.norm(direction, axis=1, keepdims=True)
        points, normals, flat = [], [], []
        length = np.concatenate(([0], np.cumsum(np.linalg.norm(np.diff(run, axis=0), axis=1))))
        level = np.ptp(run[:, 1]) < 1e-6
        reach = run[:, 0].mean()
        for (radius, height), (dr, dz), way in zip(run, direction, length):
            for angle, (c, s) in zip(angles, circle):
                points.append((radius * c, radius * s, height))
                normals.append((dz * c, dz * s, -dr))
                flat.append((radius * c, radius * s) if level else (angle * reach, way))
        n = sides + 1
        faces = []
        for row in range(len(run) - 1):
            for i in range(sides):
                quad = [row * n + i, row * n + i + 1, (row + 1) * n + i + 1, (row + 1) * n + i]
                if run[row, 0] < 1e-6:
                    quad.pop(1)
                elif run[row + 1, 0] < 1e-6:
                    quad.pop(2)
                faces.append(tuple(quad))
        shape.append(Patch(np.array(points), np.array(normals), np.array(flat), faces))
    return shape


def rod(radius, height, sides=12, top=None):
    """A round post that stands on the origin; `top` is its upper radius."""
    top = radius if top is None else top
    return turned(((0, 0), (radius, 0), (top, height), (0, height)), sides)


def swept(path, radius, sides=6, closed=False):
    """A tube along a line of points. `radius` may be one figure or one for each point."""
    sides = max(3, sides // 2) if _far else sides
    path = np.array(path, float)
    if _far and np.ndim(radius) == 0:
        path = path[_bends(path, radius)]
    n = len(path)
    radii = np.broadcast_to(np.asarray(radius, float), n)
    ahead = np.roll(path, -1, 0) - path
    behind = path - np.roll(path, 1, 0)
    if not closed:
        ahead[-1], behind[0] = behind[-1], ahead[0]
    unit = lambda v: v / np.maximum(np.linalg.norm(v, axis=-1, keepdims=True), 1e-9)
    along = unit(unit(ahead) + unit(behind))
    side = np.cross(along[0], AXES[int(np.argmin(np.abs(along[0])))])
    rings = list(range(n)) + ([0] if closed else [])
    points, normals, flat, way = [], [], [], 0.0
    angles = np.linspace(0, 2 * math.pi, sides + 1)
    for k, i in enumerate(rings):
        side = unit(side - along[i] * (side @ along[i]))
        over = np.cross(along[i], side)
        if k:
            way += np.linalg.norm(path[i] - path[rings[k - 1]])
        for angle in angles:
            normal = side * math.cos(angle) + over * math.sin(angle)
            points.append(path[i] + normal * radii[i])
            normals.append(normal)
            flat.append((way, angle * radii.mean()))
    m = sides + 1
    faces = [(r * m + i, r * m + i + 1, (r + 1) * m + i + 1, (r + 1) * m + i) for r in range(len(rings) - 1) for i in range(sides)]
    shape = Shape([Patch(np.array(points), np.array(normals), np.array(flat), faces)])
    if not closed:
        for end, sign in ((0, -1), (len(rings) - 1, 1)):
            ring = np.array(points[end * m:end * m + sides])
            order = tuple(range(sides)) if sign > 0 else tuple(range(sides))[::-1]
            shape.append(Patch(ring, np.tile(along[rings[end]] * sign, (sides, 1)), flat_on(ring, along[rings[end]]), [order]))
    return shape


def _bends(path, slack):
    """Which points of a line are needed, if it may pass the others so near."""
    kept = [0]
    for i in range(1, len(path) - 1):
        start, way = path[kept[-1]], path[i + 1] - path[kept[-1]]
        if np.linalg.norm(np.cross(path[i] - start, way)) > slack * max(np.linalg.norm(way), 1e-9):
            kept.append(i)
    return [*kept, len(path) - 1]


def flat_on(points, normal):
    """Where points lie on a plane, in metres."""
    axis = int(np.argmax(np.abs(normal)))
    return points[:, [i for i in range(3) if i != axis]]


def cut_out(outline, thickness, smooth=False):
    """A plate with any outline ((x, z), counter-clockwise seen from the front), standing up, its front at y = 0 facing −y."""
    outline = np.array(outline, float)
    n = len(outline)
    triangles = [tuple(t) for t in tessellate_polygon([[(x, z, 0) for x, z in outline]])]
    shape = Shape()
    for y, facing in ((0.0, -1.0), (thickness, 1.0)):
        points = np.column_stack((outline[:, 0], np.full(n, y), outline[:, 1]))
        faces = []
        for t in triangles:
            a, b, c = points[list(t)]
            faces.append(t if np.cross(b - a, c - a)[1] * facing > 0 else t[::-1])
        shape.append(Patch(points, np.tile((0, facing, 0), (n, 1)).astype(float), outline.copy(), faces))
    points, normals, flat, faces, way = [], [], [], [], 0.0
    edges = np.roll(outline, -1, 0) - outline
    lengths = np.linalg.norm(edges, axis=1)
    outward = np.column_stack((edges[:, 1], -edges[:, 0])) / np.maximum(lengths, 1e-9)[:, None]
    for i in range(n):
        j = (i + 1) % n
        ends = (outward[i - 1] + outward[i], outward[i] + outward[j]) if smooth else (outward[i], outward[i])
        base = len(points)
        for (x, z), (nx, nz), far in ((outline[i], ends[0], way), (outline[j], ends[1], way + lengths[i])):
            size = max(math.hypot(nx, nz), 1e-9)
            for y in (0.0, thickness):
                points.append((x, y, z))
                normals.append((nx / size, 0, nz / size))
                flat.append((far, y))
        faces.append((base, base + 2, base + 3, base + 1))
        way += lengths[i]
    shape.append(Patch(np.array(points), np.array(normals), np.array(flat), faces))
    return _outward(shape)


def lofted(sections, closed_ends=True, smooth=True):
    """A skin over rings of points (each ring the same number, all turning the same way)."""
    rings = np.array(sections, float)
    rows, n, _ = rings.shape
    points = np.concatenate((rings, rings[:, :1]), 1)
    around = np.roll(rings, -1, 1) - np.roll(rings, 1, 1)
    along = np.gradient(rings, axis=0)
    normals = np.cross(around, along)
    normals /= np.maximum(np.linalg.norm(normals, axis=2, keepdims=True), 1e-9)
    normals = np.concatenate((normals, normals[:, :1]), 1)
    u = np.concatenate((np.zeros((rows, 1)), np.cumsum(np.linalg.norm(np.diff(points, axis=1), axis=2), 1)), 1)
    v = np.concatenate((np.zeros((1, n + 1)), np.cumsum(np.linalg.norm(np.diff(points, axis=0), axis=2), 0)), 0)
    m = n + 1
    faces = [(r * m + i, r * m + i + 1, (r + 1) * m + i + 1, (r + 1) * m + i) for r in range(rows - 1) for i in range(n)]
    skin = Patch(points.reshape(-1, 3), normals.reshape(-1, 3), np.stack((u, v), 2).reshape(-1, 2), faces)
    shape = Shape([skin] if smooth else _faceted(skin))
    if closed_ends:
        for ring, sign in ((rings[0], -1), (rings[-1], 1)):
            a, b = ring[n // 3] - ring[0], ring[2 * n // 3] - ring[0]
            normal = np.cross(a, b) * sign
            normal /= max(np.linalg.norm(normal), 1e-9)
            order = tuple(range(n)) if sign > 0 else tuple(range(n))[::-1]
            shape.append(Patch(ring.copy(), np.tile(normal, (n, 1)), flat_on(ring, normal), [order]))
    return _outward(shape, agree=True)


def draped(line, low, high):
    """Cloth that hangs along a line on the floor, seen from the line's left."""
    line = np.array(line, float)
    across = np.gradient(line, axis=0)
    normals = np.column_stack((-across[:, 1], across[:, 0], np.zeros(len(line))))
    normals /= np.linalg.norm(normals, axis=1, keepdims=True)
    way = np.concatenate(([0], np.cumsum(np.linalg.norm(np.diff(line, axis=0), axis=1))))
    points = np.concatenate([np.column_stack((line, np.full(len(line), z))) for z in (low, high)])
    flat = np.concatenate([np.column_stack((way, np.full(len(line), z))) for z in (low, high)])
    n = len(line)
    return Shape([Patch(points, np.tile(normals, (2, 1)), flat, [(i + 1, i, i + n, i + n + 1) for i in range(n - 1)])])


def board(corners, thickness=0.008):
    """A thin plate through four points."""
    points = np.array(corners, float)
    normal = np.cross(points[1] - points[0], points[3] - points[0])
    normal /= np.linalg.norm(normal)
    return Shape(Patch(points + side * thickness / 2, np.tile(side, (4, 1)), flat_on(points, normal), [face])
                 for side, face in ((normal, (0, 1, 2, 3)), (-normal, (3, 2, 1, 0))))


def sheet(width, height, uv=None):
    """An upright rectangle standing on the origin, seen from −y. `uv` = (left, top, right, bottom) of a picture."""
    w = width / 2
    points = np.array(((-w, 0, 0), (w, 0, 0), (w, 0, height), (-w, 0, height)), float)
    patch = Patch(points, np.tile((0.0, -1.0, 0.0), (4, 1)), points[:, (0, 2)], [(0, 1, 2, 3)])
    if uv is not None:
        left, top, right, bottom = uv
        patch.uv = np.array(((left, bottom), (right, bottom), (right, top), (left, top)), float)
    return Shape([patch])


def seal(radius, uv, sides=40):
    """A round picture, cut out: upright, its middle on the origin, seen from −y."""
    turns = np.linspace(0, 2 * np.pi, sides, endpoint=False)
    ring = np.column_stack((np.cos(turns), np.zeros(sides), np.sin(turns)))
    points = np.vstack((np.zeros(3), ring)) * radius
    patch = Patch(points, np.tile((0.0, -1.0, 0.0), (sides + 1, 1)), points[:, (0, 2)], [(0, i + 1, (i + 1) % sides + 1) for i in range(sides)])
    left, top, right, bottom = uv
    across, up = points[:, 0] / radius / 2 + 0.5, points[:, 2] / radius / 2 + 0.5
    patch.uv = np.column_stack((left + (right - left) * across, bottom + (top - bottom) * up))
    return Shape([patch])


def baluster(height, radius=0.022):
    """A turned post of a railing."""
    r = radius
    profile = ((0.6, 0), (0.6, 0.12), (1.25, 0.30), (0.55, 0.62), (0.8, 0.80), (0.8, 1))
    return turned([(r * wide, height * up) for wide, up in profile], 6)


def _faceted(patch):
    """Every face with its own corners and its own flat normal."""
    points, normals, flat, faces = [], [], [], []
    for f in patch.faces:
        corners = patch.points[list(f)]
        normal = np.cross(corners[2] - corners[0], corners[-1] - corners[1])
        normal /= max(np.linalg.norm(normal), 1e-9)
        faces.append(tuple(range(len(points), len(points) + len(f))))
        points.extend(corners)
        normals.extend([normal] * len(f))
        flat.extend(patch.flat[list(f)])
    return [Patch(np.array(points), np.array(normals), np.array(flat), faces)]


def _outward(shape, agree=False):
    """Turns faces to the side their normals point to; with `agree`, first the normals away from the middle."""
    centre = np.mean([p.points.mean(0) for p in shape], axis=0)
    for p in shape:
        if agree and np.sum((p.points - centre) * p.normals) < 0:
            p.normals = -p.normals
        faces = []
        for f in p.faces:
            a, b, c = p.points[list(f[:3])]
            faces.append(f if np.cross(b - a, c - a) @ p.normals[list(f)].sum(0) >= 0 else f[::-1])
        p.faces = faces
    return shape
