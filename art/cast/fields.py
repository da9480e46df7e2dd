"""Shapes as distance fields: functions of many points at once, negative inside, in metres. z is up, people face -y."""
import numpy as np


def v(*values):
    return np.array(values, float)


def mirrored(p):
    """Both sides of the body at once: the points as if all lay on its left (+x)."""
    return np.column_stack((np.abs(p[:, 0]), p[:, 1:]))


def step(low, high, x):
    """0 below `low`, 1 above `high`, smooth between; also downwards."""
    t = np.minimum(np.maximum((x - low) / (high - low), 0), 1)
    return t * t * (3 - 2 * t)


def bump(x, centre, width):
    return np.exp(-((x - centre) / width) ** 2)


def spot(p, centre, radius):
    """1 at `centre`, fading out over `radius`."""
    return np.exp(-((p - np.array(centre)) ** 2).sum(1) / radius ** 2)


def union(a, b, width):
    """Melts two shapes together over `width`."""
    h = np.minimum(np.maximum(.5 + .5 * (b - a) / width, 0), 1)
    return b + (a - b) * h - width * h * (1 - h)


def overlap(a, b, width):
    return -union(-a, -b, width)


def ellipsoid(p, centre, radii):
    x, y, z = ((p[..., i] - centre[i]) / radii[i] for i in range(3))
    a, b = np.sqrt(x * x + y * y + z * z), np.sqrt((x / radii[0]) ** 2 + (y / radii[1]) ** 2 + (z / radii[2]) ** 2) + 1e-9
    return a * (a - 1) / b


def cone(p, a, b, radius_a, radius_b):
    """A limb from a to b with round ends."""
    x, y, z = (p[..., i] - a[i] for i in range(3))
    u, v, w = (b[i] - a[i] for i in range(3))
    t = np.minimum(np.maximum((x * u + y * v + z * w) / (u * u + v * v + w * w), 0), 1)
    return np.sqrt((x - t * u) ** 2 + (y - t * v) ** 2 + (z - t * w) ** 2) - (radius_a + (radius_b - radius_a) * t)


def box(p, centre, half, rounding):
    q = np.abs(p - np.array(centre)) - (np.array(half) - rounding)
    return np.linalg.norm(np.maximum(q, 0), axis=-1) + np.minimum(q.max(-1), 0) - rounding


def by_parts(function, *rows, size=12000):
    """The same as at once, in pieces that stay in a core's own memory: several times as fast."""
    return np.concatenate([function(*(part[i:i + size] for part in rows)) for i in range(0, max(len(rows[0]), 1), size)])


class Profile:
    """A smooth curve through a table of rows (position, value…); gives one array for each value column."""

    def __init__(self, *rows):
        rows = np.array(sorted(rows), float)
        at, values = rows[:, 0], rows[:, 1:]
        slopes = np.gradient(values, at, axis=0)
        self.at = np.linspace(at[0], at[-1], 200)
        i = np.clip(np.searchsorted(at, self.at) - 1, 0, len(at) - 2)
        length = at[i + 1] - at[i]
        t, length = ((self.at - at[i]) / length)[:, None], length[:, None]
        self.values = ((1 + 2 * t) * (1 - t) ** 2 * values[i] + t * (1 - t) ** 2 * length * slopes[i]
                       + t * t * (3 - 2 * t) * values[i + 1] + t * t * (t - 1) * length * slopes[i + 1]).T

    def __call__(self, x):
        columns = [np.interp(x, self.at, column) for column in self.values]
        return columns if len(columns) > 1 else columns[0]


def gradient(field, p, reach=1e-4):
    return np.stack([field(p + d) - field(p - d) for d in np.eye(3) * reach], -1) / (2 * reach)


def normals(field, p, reach=4e-4):
    """Exact normals of a surface: what makes a mesh of three-centimetre squares look smooth."""
    g = gradient(field, p, reach)
    return g / np.maximum(np.linalg.norm(g, axis=1, keepdims=True), 1e-9)


def onto(field, p, rounds=3, limit=.01):
    """Moves points onto the surface."""
    for _ in range(rounds):
        g = gradient(field, p)
        p = p - np.clip(field(p) / np.maximum((g * g).sum(-1), .05), -limit, limit)[:, None] * g
    return p


def march(field, origin, directions, start, rounds=60):
    """Where rays towards `origin` first meet the surface, coming from `start` away."""
    r = np.full(len(directions), float(start))
    for _ in range(rounds):
        r = np.maximum(r - field(origin + directions * r[:, None]) * .6, .005)
    return origin + directions * r[:, None]
