"""Small things that are held before the eye: no hard edge anywhere, letters, and paint that is worn on edges and dark in corners.

Everything lies along y (forward) or stands along z; plates stand in the y–z plane, their thickness along x.
"""
import math
from dataclasses import replace
from functools import lru_cache

import bpy
import numpy as np
from mathutils.bvhtree import BVHTree
from mathutils.geometry import tessellate_polygon

from .shapes import Patch, Shape, lofted
from .thing import frame

X, Y, Z = np.eye(3)
BEBAS, LOBSTER = '/usr/share/fonts/opentype/bebas-neue/BebasNeue-Bold.otf', '/usr/share/fonts/opentype/lobster/lobster.otf'


def unit(v):
    return v / np.maximum(np.linalg.norm(v, axis=-1, keepdims=True), 1e-9)


def spline(points, steps=4, closed=False):
    """A soft line through all points, of any number of figures each: a path and its widths bend together."""
    p = np.array(points, float)
    ring = np.concatenate((p[-1:], p, p[:2])) if closed else np.concatenate((2 * p[:1] - p[1:2], p, 2 * p[-1:] - p[-2:-1]))
    out = []
    for a, b, c, d in zip(ring, ring[1:], ring[2:], ring[3:]):
        for t in np.linspace(0, 1, steps, endpoint=False):
            out.append(0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t ** 2 + (3 * b - a - 3 * c + d) * t ** 3))
    return np.array(out if closed else out + [p[-1]])


def softened(line, radius, closed, steps=2, curved=False):
    """Rounds every corner. Gives points, the line's direction there, and how much of an edge each is.
    `curved`: gentle bends belong to one curve and get no edge at all."""
    line = np.array(line, float)
    n, points, ways, edges = len(line), [], [], []
    for i in range(n):
        if not closed and i in (0, n - 1):
            points.append(line[i])
            ways.append(unit(line[1] - line[0] if i == 0 else line[-1] - line[-2]))
            edges.append(0.0)
            continue
        before, after = line[i] - line[i - 1], line[(i + 1) % n] - line[i]
        reach = min(radius, np.linalg.norm(before) * 0.45, np.linalg.norm(after) * 0.45)
        before, after = unit(before), unit(after)
        bend = math.acos(np.clip(before @ after, -1, 1))
        convex = before[0] * after[1] - before[1] * after[0] > 0
        count = steps if bend > 0.6 else 1 if bend > 0.2 else 0
        if curved and count == 1:
            reach = 0.45 * min(np.linalg.norm(line[i] - line[i - 1]), np.linalg.norm(line[(i + 1) % n] - line[i]))
        for k in range(count + 1):
            t = k / count if count else 0.5
            a, b = line[i] - before * reach, line[i] + after * reach
            points.append(a * (1 - t) ** 2 + line[i] * 2 * t * (1 - t) + b * t ** 2 if count else line[i])
            ways.append(unit(before * (1 - t) + after * t))
            edges.append(1.0 if convex and 0 < t < 1 and bend > 0.6 else 0.0)
    return np.array(points), np.array(ways), np.array(edges)


def grid(rings, normals, edges=None):
    """A skin over rows of points; each row closes upon itself."""
    rows, n, _ = rings.shape
    join = lambda a: np.concatenate((a, a[:, :1]), 1)
    m = n + 1
    faces = [(r * m + i, r * m + i + 1, (r + 1) * m + i + 1, (r + 1) * m + i) for r in range(rows - 1) for i in range(n)]
    p, q = join(rings), join(normals)
    u = np.concatenate((np.zeros((rows, 1)), np.cumsum(np.linalg.norm(np.diff(p, axis=1), axis=2), 1)), 1)
    v = np.concatenate((np.zeros((1, m)), np.cumsum(np.linalg.norm(np.diff(p, axis=0), axis=2), 0)), 0)
    return outward(Patch(p.reshape(-1, 3), q.reshape(-1, 3), np.stack((v, u), 2).reshape(-1, 2), faces,
                         edge=None if edges is None else join(edges).reshape(-1)))


def outward(patch):
    """Turns faces to the side their normals point to; leaves out those without area."""
    faces = []
    for f in patch.faces:
        f = tuple(k for i, k in enumerate(f) if np.linalg.norm(patch.points[k] - patch.points[f[i - 1]]) > 1e-7)
        if len(f) > 2:
            a, b, c = patch.points[list(f[:3])]
            faces.append(f if np.cross(b - a, c - a) @ patch.normals[list(f)].sum(0) >= 0 else f[::-1])
    patch.faces = faces
    return patch


def lathe(profile, edge=0.002, sides=20, wave=None):
    """Turned about z: (radius, height) from bottom to top outside. `wave(angle, height)` multiplies the radius: flutes, knobs, dents.
    A band that neither begins nor ends on the axis is closed on its inside."""
    if profile[0][0] > 0 and profile[-1][0] > 0 and tuple(profile[0]) != tuple(profile[-1]):
        profile = [*profile, profile[0]]
    line, ways, edges = softened(profile, edge, closed=False, curved=True)
    angles = np.linspace(0, 2 * math.pi, sides, endpoint=False)
    c, s = np.cos(angles), np.sin(angles)
    push = np.ones((len(line), sides)) if wave is None else np.array([[wave(a, z) for a in angles] for _, z in line])
    r = line[:, :1] * push
    rings = np.stack((r * c, r * s, np.broadcast_to(line[:, 1:], r.shape)), 2)
    normals = np.stack((ways[:, 1:] * c, ways[:, 1:] * s, np.broadcast_to(-ways[:, :1], r.shape)), 2)
    if wave is not None:
        normals = bent_normals(rings, normals)
    worn = np.broadcast_to(edges[:, None], r.shape) if wave is None else np.clip((push - push.mean()) / max(np.ptp(push), 1e-9) * 2, 0, 1)
    return Shape([grid(rings, normals, worn)])


def bent_normals(rings, like):
    around, along = np.roll(rings, -1, 1) - np.roll(rings, 1, 1), np.gradient(rings, axis=0)
    normals = np.cross(around, along)
    flat = np.linalg.norm(normals, axis=2) < 1e-10
    normals = unit(normals)
    normals *= np.sign((normals * like).sum())
    normals[flat] = like[flat]
    return normals


def slab(outline, thick, edge=0.003, corner=0.006, steps=2):
    """A plate with an outline of (y, z) points, counter-clockwise seen from +x, and soft edges; its middle lies on x = 0."""
    line, ways, _ = softened(outline, corner, closed=True)
    if np.sum(line[:, 0] * np.roll(line[:, 1], -1) - line[:, 1] * np.roll(line[:, 0], -1)) < 0:
        line, ways = line[::-1], -ways[::-1]
    out = np.column_stack((ways[:, 1], -ways[:, 0]))
    half, edge = thick / 2, min(edge, thick / 2)
    turn = np.linspace(0, math.pi / 2, steps + 1)
    section = [(edge * (1 - math.sin(a)), half - edge * (1 - math.cos(a)), a) for a in turn]
    section = section + [(inset, -x, math.pi - a) for inset, x, a in section[::-1]]
    rings, normals, worn = [], [], []
    for inset, x, a in section:
        at = line - out * inset
        rings.append(np.column_stack((np.full(len(line), x), at)))
        normals.append(np.column_stack((np.full(len(line), math.cos(a)), out * math.sin(a))))
        worn.append(np.full(len(line), 1.0 if abs(math.sin(2 * a)) > 0.5 else 0.0))
    shape = Shape([grid(np.array(rings), np.array(normals), np.array(worn))])
    for ring, sign in ((rings[0], 1.0), (rings[-1], -1.0)):
        triangles = [tuple(t) for t in tessellate_polygon([[(y, z, 0) for _, y, z in ring]])]
        shape.append(outward(Patch(ring.copy(), np.tile((sign, 0, 0), (len(ring), 1)), ring[:, 1:].copy(), triangles)))
    return shape


def bar(path, sizes, sides=12, square=2.0, smooth=4, ends=0.6, part=(0, 1), closed=False):
    """Something long that bends: a handle, a horn, a board. `sizes` = half width (across, along x) and half height, for all or at every point.
    `square` 2 is round, 4 a soft box; `ends` is how far they bulge (0.01: flat, but with corners enough to be bent); `part` keeps a stretch of it, for stripes."""
    sizes = [sizes] * len(path) if isinstance(sizes, (tuple, float)) else sizes
    path, sizes = np.array(path, float), np.array([s if np.ndim(s) else (s, s) for s in sizes], float)
    line = spline(np.column_stack((path, sizes)), smooth, closed) if smooth > 1 else np.column_stack((path, sizes))
    centre, size = line[:, :3], np.maximum(line[:, 3:], 1e-5)
    along = np.roll(centre, -1, 0) - np.roll(centre, 1, 0) if closed else np.gradient(centre, axis=0)
    along = unit(along)
    side = X if np.abs(along @ X).max() < 0.9 else Z if np.abs(along @ Z).max() < 0.95 else Y
    over = unit(np.cross(along, side))
    side = unit(np.cross(over, along))
    angles = np.linspace(0, 2 * math.pi, sides, endpoint=False) + (math.pi / sides if square > 2 else 0)
    c, s = np.cos(angles), np.sin(angles)
    power = 2 / square
    fx, fz = np.sign(c) * np.abs(c) ** power, np.sign(s) * np.abs(s) ** power
    nx, nz = np.sign(c) * np.abs(c) ** (2 - power), np.sign(s) * np.abs(s) ** (2 - power)
    ring = lambda at, w, h, a, b: at + a * (fx * w)[:, None] + b * (fz * h)[:, None]
    rings = np.array([ring(centre[i], *size[i], side[i], over[i]) for i in range(len(line))])
    normals = np.array([unit(side[i] * (nx / size[i, 0])[:, None] + over[i] * (nz / size[i, 1])[:, None]) for i in range(len(line))])
    first, last = round(part[0] * (len(line) - 1)), round(part[1] * (len(line) - 1))
    if closed:
        rings, normals = np.concatenate((rings, rings[:1])), np.concatenate((normals, normals[:1]))
        first, last = round(part[0] * len(line)), round(part[1] * len(line))
    shape = Shape([grid(rings[first:last + 1], normals[first:last + 1])])
    if closed and part == (0, 1):
        return shape
    for i, sign in ((first, -1), (last, 1)):
        i %= len(line)
        bulge = ends * size[i].max() * sign
        angles = np.linspace(0, math.pi / 2, 7 if 0 < abs(ends) < 0.1 else 2 if abs(ends) < 0.3 else 4 if abs(bulge) < 0.03 else 7)
        cap = np.array([ring(centre[i] + along[i] * bulge * math.sin(t), *(size[i] * max(math.cos(t), 1e-4)), side[i], over[i]) for t in angles])
        rim = normals[i]
        facing = np.array([unit(rim * math.cos(t) * abs(ends) + along[i] * sign * (math.sin(t) + (0 if abs(ends) > 0.3 else 1))) for t in angles])
        shape.append(grid(cap, facing))
    return shape


def leaning(ahead):
    """For a grip: the upper end leans forward by so many degrees (below 0: the lower end does). Keeps long things in view and out of the way."""
    a = math.radians(ahead)
    return dict(thumb=(0, -math.sin(a), math.cos(a)), forearm=(0, math.cos(a), math.sin(a)))


def ball(radius, sides=14, squash=1.0):
    up, round_ = np.linspace(-math.pi / 2, math.pi / 2, sides // 2 + 1), np.linspace(0, 2 * math.pi, sides, endpoint=False)
    way = np.stack(np.broadcast_arrays(np.cos(up)[:, None] * np.cos(round_), np.cos(up)[:, None] * np.sin(round_), np.sin(up)[:, None]), 2)
    return Shape([grid(way * radius * (1, 1, squash), unit(way / (1, 1, squash)))])


def hoop(radius, thick, sides=20, around=8):
    """A ring that lies flat on z = 0."""
    angles = np.linspace(0, 2 * math.pi, sides, endpoint=False)
    return bar([(radius * math.cos(a), radius * math.sin(a), 0) for a in angles], thick, around, smooth=1, closed=True)


def faceted(rings):
    """Rings of points joined by flat faces: blades, gems."""
    return lofted(rings, smooth=False)


def bent(shape, move):
    """Every point moved by a function of all points; the light follows."""
    out = Shape()
    for p in shape:
        step = 1e-4
        a = np.where(np.abs(p.normals[:, :1]) < 0.8, X, Y)
        a = unit(np.cross(p.normals, a))
        b = np.cross(p.normals, a)
        at = move(p.points)
        normals = unit(np.cross(move(p.points + a * step) - at, move(p.points + b * step) - at))
        out.append(replace(p, points=at, normals=normals))
    return out


def wrapped(shape, radius):
    """Flat letters round a post, on its front."""
    def move(p):
        angle = p[:, 0] / radius
        out = radius - p[:, 1]
        return np.column_stack((out * np.sin(angle), -out * np.cos(angle), p[:, 2]))
    return bent(Shape(patch for patch in shape), move)


def laid(shape, at, towards=Y, up=Z):
    """What stands on the origin, laid so that it points from `at` towards a direction."""
    return shape.moved(frame(towards, up), at)


def mirrored(shape):
    return shape + shape.scaled(-1, 1, 1)


@lru_cache
def _letters(text, font):
    curve = bpy.data.curves.new('text', 'FONT')
    curve.body, curve.font, curve.align_x, curve.resolution_u = text, bpy.data.fonts.load(font, check_existing=True), 'CENTER', 2
    thing = bpy.data.objects.new('text', curve)
    mesh = thing.to_mesh()
    points = np.array([v.co for v in mesh.vertices])
    return points, [tuple(p.vertices) for p in mesh.polygons]


def letters(text, height, font=BEBAS):
    """Flat letters without a picture, sharp at any distance. They stand on z = 0, centred, and are read looking along +y."""
    points, faces = _letters(text, font)
    scale = height / np.ptp(points[:, 1])
    points = (points - (0, points[:, 1].min(), 0)) * scale
    placed = np.column_stack((points[:, 0], np.zeros(len(points)), points[:, 1]))
    return Shape([outward(Patch(placed, np.tile((0.0, -1.0, 0.0), (len(points), 1)), placed[:, (0, 2)], faces))])


def sign(outline, thick=0.0006):
    """A flat emblem, read like letters."""
    return slab(outline, thick, edge=0, corner=0).moved(((0, 1, 0), (-1, 0, 0), (0, 0, 1)), (0, 0, 0))


def both_sides(shape, x, y, z):
    """The same letters on the right and the left of something that points forward."""
    return shape.at(x, y, z, yaw=-90) + shape.at(-x, y, z, yaw=90)


HEART = [(0.5 * math.sin(t) ** 3, (13 * math.cos(t) - 5 * math.cos(2 * t) - 2 * math.cos(3 * t) - math.cos(4 * t)) / 32) for t in np.linspace(0, 2 * math.pi, 24, endpoint=False)]
BOLT = [(0.12, 0.5), (-0.28, -0.06), (-0.02, -0.06), (-0.12, -0.5), (0.28, 0.10), (0.02, 0.10)]


def star(points=5, inner=0.45):
    return [((1 if i % 2 == 0 else inner) * 0.5 * math.sin(i * math.pi / points), (1 if i % 2 == 0 else inner) * 0.5 * math.cos(i * math.pi / points)) for i in range(points * 2)]


# --- paint ------------------------------------------------------------------------------------------------------------------

RAYS = 20


def aged(meshes, wear=0.5, dirt=0.9):
    """Paints what light and hands leave on a thing: dark, warm corners, pale edges, darker below. `meshes` = (mesh, where it hangs)."""
    points, faces = [], []
    for mesh, at in meshes:
        for piece in mesh.pieces:
            if piece.material.alpha < 1:
                continue
            start = sum(map(len, points))
            points.append(piece.patch.points + at)
            faces += [tuple(int(k) + start for k in f) for f in piece.patch.faces]
    everything = np.concatenate(points)
    tree = BVHTree.FromPolygons([tuple(p) for p in everything], faces)
    low, high = everything.min(0), everything.max(0)
    reach = np.linalg.norm(high - low) * 0.16
    random = np.random.default_rng(3)
    rays = unit(random.normal(size=(RAYS, 3)))
    for mesh, at in meshes:
        for piece in mesh.pieces:
            if piece.material.emission:
                continue
            patch = piece.patch
            open_ = np.empty(len(patch.points))
            for i, (p, n) in enumerate(zip(patch.points + at, patch.normals)):
                from_ = p + n * 0.0006
                blocked = 0.0
                for ray in rays:
                    hit = tree.ray_cast(from_, unit(ray + n * 1.02), reach)[3]
                    if hit is not None:
                        blocked += 1 - 0.6 * hit / reach
                open_[i] = 1 - blocked / RAYS
            height = (patch.points[:, 2] + at[2] - low[2]) / max(high[2] - low[2], 1e-6)
            shade = np.maximum(1 - dirt * (1 - open_), 0.2) * (0.80 + 0.25 * height)
            edge = np.zeros(len(shade)) if patch.edge is None else patch.edge * np.clip(open_ * 1.6 - 0.6, 0, 1)
            tint = np.broadcast_to(piece.tint, (len(shade), 3))
            tint = tint * shade[:, None] ** (0.85, 1.05, 1.15)
            pale = tint * 1.5 + 0.05
            piece.tint = tint + (pale - tint) * (edge * wear)[:, None]
