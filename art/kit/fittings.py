"""Decoration for small things: letters round barrels, emblems, blots, marbling, flames."""
import math

import bmesh
from mathutils.geometry import tessellate_polygon

from kit.craft import *
from kit.materials import *
from kit.model import Mesh
from kit.shapes import Patch, Shape


def sliced(flat, places, axis=Z):
    """Flat letters with more corners, so that they can be bent."""
    out = Shape()
    for p in flat:
        mesh = bmesh.new()
        corners = [mesh.verts.new(c) for c in p.points]
        for f in p.faces:
            mesh.faces.new([corners[i] for i in f])
        for at in places:
            bmesh.ops.bisect_plane(mesh, geom=mesh.verts[:] + mesh.edges[:] + mesh.faces[:], plane_co=tuple(axis * at), plane_no=tuple(axis))
        mesh.verts.index_update()
        points = np.array([v.co for v in mesh.verts])
        out.append(outward(Patch(points, np.tile((0.0, -1.0, 0.0), (len(points), 1)), points[:, (0, 2)],
                                 [tuple(v.index for v in f.verts) for f in mesh.faces])))
        mesh.free()
    return out


def decal(outline):
    """A flat emblem without thickness, read like letters."""
    points = np.array([(x, 0, z) for x, z in outline], float)
    return Shape([outward(Patch(points, np.tile((0.0, -1.0, 0.0), (len(points), 1)), points[:, (0, 2)],
                                [tuple(t) for t in tessellate_polygon([[(x, z, 0) for x, _, z in points]])]))])


def flanks(flat, radius, z):
    """Letters or an emblem on the right and the left of something round that stands."""
    wide = max(np.abs(p.points[:, 0]).max() for p in flat)
    round_ = wrapped(sliced(flat, np.arange(-wide, wide, radius * 0.16)[1:], X), radius)
    return round_.at(0, 0, z, yaw=90) + round_.at(0, 0, z, yaw=-90)


def word(text, high, radius, font=BEBAS):
    """As high as asked, but never so long that its ends go out of sight round the corner."""
    long = max(np.ptp(p.points[:, 0]) for p in letters(text, 1, font))
    return letters(text, min(high, 1.9 * radius / long), font)


def round_letters(text, height, radius, y, z, font=BEBAS):
    """Letters bent round a barrel that lies along y: on its right and its left side."""
    flat = sliced(letters(text, height, font), np.linspace(0, height, 6)[1:-1])

    def on(side):
        def move(p):
            a, r = (p[:, 2] - height / 2) / radius, radius - p[:, 1]
            return np.column_stack((side * r * np.cos(a), y + side * p[:, 0], z + r * np.sin(a)))
        return bent(flat, move)
    return on(1) + on(-1)


def splat(seed, size):
    """A blot, as an outline."""
    random = np.random.default_rng(seed)
    turns = np.linspace(0, math.tau, 60, endpoint=False)
    lobes = [(i * math.tau / 8 + random.uniform(-0.25, 0.25), random.uniform(0.10, 0.26), random.uniform(0.10, 0.16)) for i in range(8)]
    reach = [0.25 + sum(long * math.exp(-(math.remainder(t - at, math.tau) / wide) ** 2) for at, long, wide in lobes) for t in turns]
    return [(size * r * math.cos(t), size * r * math.sin(t)) for t, r in zip(turns, reach)]


def marbled(mesh, colours, swirl=2.0, octaves=3, seed=1):
    """Paints the last solid in veins of several colours; it needs many corners."""
    random = np.random.default_rng(seed)
    waves = [(random.normal(size=3) * swirl * 2 ** k, random.uniform(0, 6), 0.5 ** k) for k in range(octaves) for _ in range(3)]
    for piece in mesh.pieces:
        if piece.solid != mesh.pieces[-1].solid:
            continue
        p = unit(piece.patch.points)
        value = sum(np.sin(p @ way + shift) * share for way, shift, share in waves)
        step = np.clip((np.sin(value * 2.2) * 0.5 + 0.5), 0, 1) * (len(colours) - 1)
        low = np.minimum(step.astype(int), len(colours) - 2)
        part = np.clip((step - low - 0.5) * 2 + 0.5, 0, 1)[:, None]
        table = np.array(colours)
        piece.tint = table[low] * (1 - part) + table[low + 1] * part


FIRE = [glowing(f'flame.{i}', colour, strength) for i,
        (colour, strength) in enumerate((((1.0, 0.42, 0.03), 1.5), ((1.0, 0.16, 0.004), 1.4), ((1.0, 0.045, 0.001), 1.2)))]


def flame(r, high):
    """A yellow belly, tongues that turn red. `part.flame` is switched off, scaled and turned by whoever makes it burn."""
    mesh = Mesh()
    mesh.add(lathe([(0, 0), (r * 0.62, high * 0.02), (r * 0.98, high * 0.16), (r * 0.86, high * 0.32), (r * 0.40, high * 0.50), (0, high * 0.60)], high * 0.05, 14), FIRE[0])
    for i in range(6):
        a, long = i * 2.4, high * (1.0, 0.62, 0.80, 0.56, 0.72, 0.50)[i]
        out, turn = (0.15 if i == 0 else 0.74) * r, 0.5 + i
        path = [(out * (1 + s * 0.25) * math.cos(a + s * 0.5) + r * 0.30 * math.sin(turn + s * 4.5) * s, out * (1 + s * 0.25) * math.sin(a + s * 0.5)
                 + r * 0.30 * math.cos(turn + s * 4.5) * s, high * 0.10 + (long - high * 0.10) * s) for s in np.linspace(0, 1, 8)]
        fat = [r * (0.62 if i == 0 else 0.44) * w for w in (0.55, 0.88, 1.0, 0.92, 0.72, 0.48, 0.24, 0.03)]
        mesh.add(bar(path, fat, 8, smooth=1, part=(0, 4 / 7)), FIRE[1])
        mesh.add(bar(path, [f * 1.01 for f in fat], 8, smooth=1, part=(4 / 7, 1), ends=0.0), FIRE[2])
    return mesh


def barber(r, low, high, turns, wide):
    """Stripes that climb round a post."""
    climb, out = (high - low) / turns, Shape()
    for i in range(turns):
        z = low + i * climb
        strip = decal([(-math.pi * r, z), (math.pi * r, z + climb), (math.pi * r, z + climb + wide), (-math.pi * r, z + wide)])
        out += wrapped(sliced(strip, np.linspace(-math.pi * r, math.pi * r, 25)[1:-1], X), r)
    return Shape(out)


def pleated(flat, folds, spread, deep):
    """Folds flat emblems into a fan about the origin: `spread` degrees on either side of straight up."""
    out = Shape()
    edges = np.radians(np.linspace(-spread, spread, folds + 1))
    for i, (a, b) in enumerate(zip(edges, edges[1:])):
        middle = (a + b) / 2
        for p in flat:
            mesh = bmesh.new()
            corners = [mesh.verts.new(c) for c in p.points]
            for f in p.faces:
                mesh.faces.new([corners[k] for k in f])
            for at, side in ((a, -1), (b, 1)):
                bmesh.ops.bisect_plane(mesh, geom=mesh.verts[:] + mesh.edges[:] + mesh.faces[:], plane_co=(0, 0, 0),
                                       plane_no=(side * math.cos(at), 0, -side * math.sin(at)), clear_outer=True)
            mesh.verts.index_update()
            points = np.array([v.co for v in mesh.verts]).reshape(-1, 3)
            faces = [tuple(v.index for v in f.verts) for f in mesh.faces]
            mesh.free()
            if not faces:
                continue
            across = np.array((math.cos(middle), 0, -math.sin(middle)))
            lean = (1 if i % 2 else -1) * deep / math.tan((b - a) / 2)
            points = points + np.outer(points @ across * lean, Y)
            normal = unit(-Y + across * lean)
            out.append(outward(Patch(points, np.tile(normal, (len(points), 1)), points[:, (0, 2)], faces)))
    return out
