"""Paints what people wear onto flat pictures, point by point from the places the pixels have on the body."""
import io
import math

import bpy
import numpy as np
from PIL import Image

SIDE, SMOOTH = 512, 2   # the game shows people's pictures at this size
BORDER = .016           # kept free; its corner is white, for parts that bring their own colours
WHITE = (.004, .004)


def unwrap(parts):
    """Texture coordinates for the corners of all faces: one array for each part."""
    data = bpy.data.meshes.new('flat')
    points = np.concatenate([part.mesh.points * part.detail for part in parts])
    starts = np.cumsum([0] + [len(part.mesh.points) for part in parts])
    data.from_pydata(points.tolist(), [], [tuple(i + start for i in face) for part, start in zip(parts, starts) for face in part.mesh.faces])
    thing = bpy.data.objects.new('flat', data)
    bpy.context.collection.objects.link(thing)
    bpy.context.view_layer.objects.active = thing
    thing.select_set(True)
    bpy.ops.object.mode_set(mode='EDIT')
    bpy.ops.mesh.select_all(action='SELECT')
    bpy.ops.uv.smart_project(angle_limit=math.radians(68), island_margin=.005)
    bpy.ops.object.mode_set(mode='OBJECT')
    uv = np.empty(len(data.loops) * 2, np.float32)
    data.uv_layers[0].data.foreach_get('uv', uv)
    bpy.data.objects.remove(thing)
    bpy.data.meshes.remove(data)
    uv = uv.reshape(-1, 2) * (1 - BORDER) + BORDER
    corners = np.cumsum([0] + [sum(map(len, part.mesh.faces)) for part in parts])
    return [uv[a:b] for a, b in zip(corners, corners[1:])]


def paint(parts, uvs):
    """The JPEG. v runs down, as in glTF."""
    side = SIDE * SMOOTH
    canvas, covered = np.ones((side, side, 3), np.float32), np.zeros((side, side), bool)
    for part, uv in zip(parts, uvs):
        pixels, points, facing = _pixels(part, uv, side)
        canvas[pixels[:, 1], pixels[:, 0]] = part.paint(points, facing)
        covered[pixels[:, 1], pixels[:, 0]] = True
    _spread(canvas, covered)
    canvas = canvas.reshape(SIDE, SMOOTH, SIDE, SMOOTH, 3).mean((1, 3))
    canvas = np.where(canvas > .0031308, 1.055 * np.maximum(canvas, 1e-9) ** (1 / 2.4) - .055, canvas * 12.92)
    file = io.BytesIO()
    Image.fromarray((np.clip(canvas, 0, 1) * 255 + .5).astype(np.uint8)).save(file, 'JPEG', quality=94, subsampling=0)
    return file.getvalue()


def _pixels(part, uv, side):
    """Which pixels a part covers, and the point and normal that each shows."""
    places, corner = [], 0
    for face in part.mesh.faces:
        spots = uv[corner:corner + len(face)] * side
        for i in range(1, len(face) - 1):
            places.append((spots[0], spots[i], spots[i + 1], face[0], face[i], face[i + 1]))
        corner += len(face)
    pixels, shares, owners = [], [], []
    for k, (a, b, c, *_) in enumerate(places):
        low, high = np.floor(np.minimum(np.minimum(a, b), c) - .5).astype(int), np.ceil(np.maximum(np.maximum(a, b), c) + .5).astype(int)
        x, y = np.meshgrid(np.arange(low[0], high[0]), np.arange(low[1], high[1]))
        x, y = x.ravel(), y.ravel()
        area = (b[0] - a[0]) * (c[1] - a[1]) - (b[1] - a[1]) * (c[0] - a[0])
        if abs(area) < 1e-9:
            continue
        wb = ((x + .5 - a[0]) * (c[1] - a[1]) - (y + .5 - a[1]) * (c[0] - a[0])) / area
        wc = ((b[0] - a[0]) * (y + .5 - a[1]) - (b[1] - a[1]) * (x + .5 - a[0])) / area
        weights = np.column_stack((1 - wb - wc, wb, wc))
        slack = -.75 * np.sqrt(2) / max(math.sqrt(abs(area)), 1)  # pixels that the edge only touches count too
        inside = weights.min(1) > slack
        pixels.append(np.column_stack((x, y))[inside])
        shares.append(np.clip(weights[inside], 0, 1))
        owners.append(np.full(inside.sum(), k))
    pixels, shares, owners = np.clip(np.concatenate(pixels), 0, side - 1), np.concatenate(shares), np.concatenate(owners)
    corners = np.array([place[3:] for place in places])[owners]
    shares /= shares.sum(1, keepdims=True)
    points = np.einsum('nk,nkj->nj', shares, part.mesh.points[corners])
    facing = np.einsum('nk,nkj->nj', shares, part.normals[corners])
    return pixels, points, facing / np.maximum(np.linalg.norm(facing, axis=1, keepdims=True), 1e-9)


def _spread(canvas, covered, rounds=8):
    """Colours run a little over their borders, so that a picture made smaller shows no seams."""
    for _ in range(rounds):
        total, count = np.zeros_like(canvas), np.zeros(covered.shape, np.float32)
        for axis, way in ((0, 1), (0, -1), (1, 1), (1, -1)):
            near = np.roll(covered, way, axis)
            total += np.roll(canvas, way, axis) * near[..., None]
            count += near
        fresh = ~covered & (count > 0)
        canvas[fresh] = total[fresh] / count[fresh][:, None]
        covered |= fresh
