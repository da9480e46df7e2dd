"""Rotations as 3 × 3 matrices, angles in degrees. z is up, people face -y, their own left is +x."""
import math

import numpy as np

X, Y, Z = np.eye(3)


def v(*values):
    return np.array(values, float)


def unit(a):
    return a / max(math.sqrt(a @ a), 1e-9)


def cross(a, b):  # many times faster than numpy's for a single pair
    return np.array((a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]))


def about(axis, degrees):
    angle = math.radians(degrees)
    x, y, z = axis
    c, s = math.cos(angle), math.sin(angle)
    t = 1 - c
    return np.array(((c + x * x * t, x * y * t - z * s, x * z * t + y * s),
                     (y * x * t + z * s, c + y * y * t, y * z * t - x * s),
                     (z * x * t - y * s, z * y * t + x * s, c + z * z * t)))


def lean(angles):
    """Bend forwards, roll to the own left, then turn to the own left."""
    return about(Z, angles[2]) @ about(Y, angles[1]) @ about(X, angles[0])


def axes(along, towards):
    """Columns: `along`, its normal to `towards`, and the third. A limb's frame from its direction and its pole."""
    along = unit(along)
    normal = unit(cross(along, towards))
    return np.stack((along, normal, cross(along, normal)), 1)


def quaternion(m):
    """x, y, z, w of a rotation matrix."""
    trace = m[0, 0] + m[1, 1] + m[2, 2]
    if trace > 0:
        s = math.sqrt(trace + 1) * 2
        q = ((m[2, 1] - m[1, 2]) / s, (m[0, 2] - m[2, 0]) / s, (m[1, 0] - m[0, 1]) / s, s / 4)
    else:
        i = int(np.argmax((m[0, 0], m[1, 1], m[2, 2])))
        j, k = (i + 1) % 3, (i + 2) % 3
        s = math.sqrt(max(1 + m[i, i] - m[j, j] - m[k, k], 1e-12)) * 2
        q = [0.0] * 4
        q[i], q[j], q[k], q[3] = s / 4, (m[j, i] + m[i, j]) / s, (m[k, i] + m[i, k]) / s, (m[k, j] - m[j, k]) / s
    return unit(np.array(q))


def between(a, b, share):
    """Part of the way from one rotation to another."""
    if share <= 0:
        return a
    if share >= 1:
        return b
    x, y, z, w = quaternion(a.T @ b)
    angle = 2 * math.acos(min(1, abs(w)))
    if angle < 1e-6:
        return a
    return a @ about(unit(v(x, y, z)) * math.copysign(1, w), math.degrees(angle * share))
