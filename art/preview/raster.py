"""Draws triangles into a numpy picture. The renderer itself is raster.c, compiled on first use."""
import ctypes
import subprocess
from pathlib import Path

import numpy as np

HERE = Path(__file__).parent
SUN = np.array((-.42, 1.0, .72))  # where shadows come from


class _Canvas(ctypes.Structure):
    _fields_ = [('width', ctypes.c_int), ('height', ctypes.c_int), ('light', ctypes.c_void_p), ('depth', ctypes.c_void_p), ('floor', ctypes.c_void_p)]


def _library():
    source, built = HERE / 'raster.c', HERE / 'out/raster.so'
    if not built.exists() or built.stat().st_mtime < source.stat().st_mtime:
        built.parent.mkdir(exist_ok=True)
        subprocess.run(['gcc', '-O3', '-ffast-math', '-shared', '-fPIC', source, '-o', built, '-lm'], check=True)
    return ctypes.CDLL(str(built))


_raster = _library()


def _pointer(array):
    return array.ctypes.data_as(ctypes.c_void_p)


class View:
    """A camera and its picture. Lengths as in the files: y up, people look along +z. `size` is width, height in pixels."""

    def __init__(self, size, eye, target, height=None, fov=40, smooth=2):
        """`height` makes a parallel view that is so many units tall; without it the view has perspective."""
        self.width, self.height, self.smooth = size[0] * smooth, size[1] * smooth, smooth
        self.eye, self.parallel, self.fov = np.array(eye, float), height, np.radians(fov)
        forward = np.array(target, float) - self.eye
        self.forward = forward / np.linalg.norm(forward)
        right = np.cross(self.forward, (0, 1, 0))
        self.right = right / np.linalg.norm(right)
        self.up = np.cross(self.right, self.forward)
        self.light = np.empty((self.height, self.width, 3), np.float32)
        self.depth = np.full((self.height, self.width), 1e9, np.float32)
        self.floor = np.zeros((self.height, self.width), np.uint8)
        self._background()
        self._canvas = _Canvas(self.width, self.height, self.light.ctypes.data, self.depth.ctypes.data, self.floor.ctypes.data)

    def corners(self, points):
        away = points - self.eye
        depth = away @ self.forward
        scale = self.height / self.parallel if self.parallel else self.height / 2 / np.tan(self.fov / 2) / np.maximum(depth, 1e-3)
        closeness = np.ones(len(points)) if self.parallel else np.where(depth > .05, 1 / np.maximum(depth, 1e-3), -1)
        return np.column_stack((self.width / 2 + away @ self.right * scale, self.height / 2 - away @ self.up * scale, depth,
                                closeness)).astype(np.float32)

    def draw(self, points, triangles, normals, colours, uv=None, picture=None, shadow=True):
        triangles = np.ascontiguousarray(triangles, np.int32)
        if shadow:
            flat = points - SUN * (points[:, 1:2] / SUN[1])
            _raster.shade(ctypes.byref(self._canvas), _pointer(self.corners(flat)), _pointer(triangles), len(triangles))
        corners, normals = self.corners(points), np.ascontiguousarray(normals, np.float32)
        colours = np.ascontiguousarray(np.broadcast_to(colours, points.shape), np.float32)
        uv = np.zeros((len(points), 2), np.float32) if uv is None else np.ascontiguousarray(uv, np.float32)
        _raster.draw(ctypes.byref(self._canvas), _pointer(self.forward.astype(np.float32)), _pointer(corners), _pointer(normals), _pointer(colours),
                     _pointer(uv),
                     _pointer(triangles), len(triangles), None if picture is None else _pointer(picture), 0 if picture is None else len(picture))

    def finish(self):
        """The picture as bytes, toned as in the game."""
        light = self.light.reshape(self.height // self.smooth, self.smooth, self.width // self.smooth, self.smooth, 3)
        light = light * (2.51 * light + .03) / (light * (2.43 * light + .59) + .14)
        return (np.sqrt(np.clip(light, 0, 1)).mean((1, 3)) * 255).astype(np.uint8)

    def _background(self):
        """A tiled floor under a dark wall."""
        x, y = np.meshgrid(np.arange(self.width) + .5 - self.width / 2, self.height / 2 - np.arange(self.height) - .5)
        scale = self.parallel / self.height if self.parallel else 2 * np.tan(self.fov / 2) / self.height
        across = (x * scale)[..., None] * self.right + (y * scale)[..., None] * self.up
        start, way = (self.eye + across, self.forward) if self.parallel else (self.eye, self.forward + across)
        down = np.minimum(np.broadcast_to(way[..., 1], x.shape), -1e-4)
        distance = -(start[..., 1] / down)
        hit = (way[..., 1] < -1e-3) & (distance < 60)
        ground = start + way * distance[..., None]
        tile = (np.floor(ground[..., 0] / 1.5) + np.floor(ground[..., 2] / 1.5)) % 2
        wall = np.array((.10, .085, .09)) * (1 + .3 * np.linspace(1, 0, self.height)[:, None, None])
        self.light[:] = np.where(hit[..., None], np.array((.20, .15, .12)) * (1 - .18 * tile[..., None]), wall)
        self.floor[:] = hit
