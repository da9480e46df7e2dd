"""Where things are on a head of natural size, with its middle at the origin."""
import numpy as np

from fields import Profile, v

EYE, EYE_RADIUS = v(.0325, -.0690, .008), .0186  # the left one
MOUTH, MIDDLE = v(0, -.0925, -.0545), v(0, -.005, -.022)

# Azimuth from the nose -> elevation above which hair grows, in degrees.
MAN = Profile((0, 50), (25, 48), (45, 43), (60, 30), (72, 2), (80, -8), (88, 8), (104, 12), (114, -18), (130, -36), (180, -42))
WOMAN = Profile((0, 43), (30, 40), (55, 26), (70, 4), (80, 2), (90, 8), (104, 10), (114, -18), (130, -36), (180, -42))


class MouthSpace:
    """Directions from the middle of the head as ellipses around the mouth: ring 0 is the slit between the lips."""
    SLIT = .285  # half the mouth, in radians
    forward = (MOUTH - MIDDLE) / np.linalg.norm(MOUTH - MIDDLE)
    side = v(1, 0, 0)
    up = np.cross(forward, side)

    @classmethod
    def direction(cls, ring, angle):
        across, above = cls.SLIT * np.cosh(ring) * np.cos(angle), cls.SLIT * np.sinh(ring) * np.sin(angle)
        turn = np.hypot(across, above)
        scale = np.where(turn > 1e-6, np.sin(turn) / np.maximum(turn, 1e-6), 1)
        return np.cos(turn)[:, None] * cls.forward + (scale * across)[:, None] * cls.side + (scale * above)[:, None] * cls.up

    @classmethod
    def place(cls, p):
        """Ring and angle of points."""
        d = p - MIDDLE
        d = d / np.linalg.norm(d, axis=1, keepdims=True)
        turn, x, y = np.arccos(np.clip(d @ cls.forward, -1, 1)), d @ cls.side, d @ cls.up
        r = np.hypot(x, y) + 1e-9
        w = np.arccosh((turn * x / r + 1j * turn * y / r) / cls.SLIT)
        return np.abs(w.real), np.where(w.real < 0, -w.imag, w.imag)


def directions(p):
    """Azimuth from the nose (left positive) and elevation, in degrees, seen from the middle of the skull."""
    q = p - (0, .012, .015)
    return np.degrees(np.arctan2(q[:, 0], -q[:, 1])), np.degrees(np.arcsin(q[:, 2] / (np.linalg.norm(q, axis=1) + 1e-9))), q
