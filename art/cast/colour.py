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
    base, part = np.floor(cell).astype(np.int64), cell % 1
    part = part * part * (3 - 2 * part)
    total = np.zeros(len(p))
    for corner in np.ndindex(2, 2, 2):
        i, j, k = (base + corner).T
        value = np.sin(i * 127.1 + j * 311.7 + k * 74.7) * 43758.5453
        total += (value - np.floor(value)) * np.prod(np.where(corner, part, 1 - part), axis=1)
    return total
