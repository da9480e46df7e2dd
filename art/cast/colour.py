"""Colours as people name them, and patterns of many points at once. All arithmetic is in linear light."""
import numpy as np


def colour(code):
    """'#d4a388' as linear rgb."""
    c = np.array([int(code[i:i + 2], 16) for i in (1, 3, 5)]) / 255
    return np.where(c > .04045, ((c + .055) / 1.055) ** 2.4, c / 12.92)


def mix(a, b, amount):
    amount = np.clip(amount, 0, 1)[:, None]
    return np.asarray(a) * (1 - amount) + np.asarray(b) * amount


def line(distance, width):
    """1 on a line, 0 off it; the edge is as soft as a texel of the picture."""
    return np.clip((width - np.abs(distance)) / .0012 + .5, 0, 1)


def noise(p, size, seed=0):
    """Soft clouds of about `size`, from 0 to 1."""
    cell = p / size + seed * 7.31
    base = np.floor(cell)
    x, y, z = np.ascontiguousarray((cell - base).T, np.float32)
    x, y, z = (t * t * (3 - 2 * t) for t in (x, y, z))
    i, j, k = np.ascontiguousarray(base.T).astype(np.int64).astype(np.uint32)
    i, j, k = i * np.uint32(73856093), j * np.uint32(19349663), k * np.uint32(83492791)

    def along(b, c):
        """Between two corners of the cell: chance for each, and a mix."""
        low, high = (_chance(a ^ b ^ c) for a in (i, i + np.uint32(73856093)))
        return low + (high - low) * x

    def across(c):
        low, high = along(j, c), along(j + np.uint32(19349663), c)
        return low + (high - low) * y

    low, high = across(k), across(k + np.uint32(83492791))
    return (low + (high - low) * z).astype(float)


def _chance(number):
    """From 0 to 1, another one for every whole number."""
    number = (number ^ (number >> np.uint32(15))) * np.uint32(2246822519)
    number = (number ^ (number >> np.uint32(13))) * np.uint32(3266489917)
    return (number >> np.uint32(8)).astype(np.float32) * np.float32(2 ** -24)
