"""Takes the grain out of baked light."""
import numpy as np

GUTTER = 2  # texels round each patch, filled with its own light


def owners(pieces, texels, gutter=GUTTER):
    """Which patch each texel belongs to, gutters included (0 = nobody's)."""
    out = np.zeros((texels, texels), np.int32)
    for i, piece in enumerate(pieces, 1):
        if piece.material.shows_itself or piece.material.emission:
            continue
        low = np.floor(piece.light.min(0) * texels).astype(int) - gutter
        high = np.ceil(piece.light.max(0) * texels).astype(int) + gutter
        out[max(low[1], 0):high[1], max(low[0], 0):high[0]] = i
    return out


def smoothed(light, owner, lit, steps, contrast):
    """Takes out the grain that few samples leave, never mixing the light of two patches, and fills the gutters.
    Differences well above `contrast` (in the logarithm of the light) are shadows and stay."""
    light = _without_sparks(light, owner)
    calm = light
    for step in (1, 2):
        calm = _average(calm, owner, lit, 1, step)[0]
    bell = (1, 4, 6, 4, 1)
    for step in steps:  # ever wider, but only over texels about as bright
        tone = np.log(np.maximum(calm.mean(2), 0) + 0.01)
        alike = lambda y, x: bell[y + 2] * bell[x + 2] * np.exp(-np.abs(_shifted(tone, y * step, x * step) - tone) / contrast)
        calm = light = np.where(lit[..., None], _average(light, owner, lit, 2, step, alike)[0], light)
    for _ in range(GUTTER + 1):
        spread, known = _average(light, owner, lit, 1)
        fresh = ~lit & known
        light = np.where(fresh[..., None], spread, light)
        lit = lit | fresh
    lonely = (owner > 0) & ~lit  # patches too small to hold the middle of a texel borrow from whoever is next to them
    return np.where(lonely[..., None], _average(light, np.zeros_like(owner), lit, 2)[0], light)


def _without_sparks(light, owner):
    """A texel much brighter than its surroundings takes their middle value."""
    for _ in range(2):
        grey = light.mean(2)
        around = np.stack([np.where(_shifted(owner, y, x) == owner, _shifted(grey, y, x), grey) for y in (-1, 0, 1) for x in (-1, 0, 1)])
        middle = np.median(around, 0)
        light = light * np.where((grey > 1.35 * middle) & (middle > 0), middle / np.maximum(grey, 1e-6), 1)[..., None]
    return light


def _average(light, owner, lit, reach, step=1, weigh=lambda y, x: 1.0):
    """The mean light of the lit texels round each that belong to the same patch, and where there were any."""
    total, weight = np.zeros_like(light), np.zeros(lit.shape, np.float32)
    for y in range(-reach, reach + 1):
        for x in range(-reach, reach + 1):
            counts = (_shifted(owner, y * step, x * step) == owner) & _shifted(lit, y * step, x * step)
            share = counts * weigh(y, x)
            total += _shifted(light, y * step, x * step) * share[..., None]
            weight += share
    return total / np.maximum(weight, 1e-6)[..., None], weight > 0


def _shifted(rows, y, x):
    return np.roll(rows, (y, x), (0, 1))
