"""Where things are on a head of natural size, with its middle at the origin."""
import numpy as np

from fields import v

EYE, EYE_RADIUS = v(.0325, -.0690, .008), .0186  # the left one
MOUTH, MIDDLE = v(0, -.0925, -.0545), v(0, -.005, -.022)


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
