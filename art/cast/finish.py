"""What the tailor adds: seams, buttons, zips, pockets, prints and ties, painted onto the cloth."""
import numpy as np

from colour import colour, line, mix
from fabric import printed, sewn
from fields import step


def paint(garment, out, p, facing):
    """`out` is the plain cloth at points of the garment."""
    body, layer, kind = garment.body, garment.layer, garment.shape.kind
    out = sewn(out, garment.edge(p), p, body)
    x, z, front = p[:, 0], p[:, 2], facing[:, 1] < -.15
    if garment.shape.sleeves > .05:
        armhole = line(body.on_arm(p)[:, 0] - .018, .0012) * (z > 1.30) * (np.abs(x) > .10)
        out = mix(out, out * .62, .8 * armhole)
    if garment.shape.collar == 'folded':
        out = buttoned(out, x, z, front, colour(layer.accent))
    if kind == 'hoodie':
        out = pouch_and_cord(out, x, z, front)
    if kind in ('suit', 'waistcoat'):
        out = done_up(out, x, z, front, colour(layer.accent), (1.135, 1.06, .985) if kind == 'waistcoat' else (1.13, 1.03))
    if kind in ('jacket', 'vest'):
        out = zipped(out, x, z, front, garment.opening(z))
    for text, ink, place, size, behind in layer.prints:
        out = printed(out, text, colour(ink), p, facing, place, size, behind)
    if layer.tie:
        out = tied(out, x, z, front, colour(layer.tie))
    return np.clip(out, 0, 1)


def disc(distance, radius):
    return np.clip((radius - distance) / .001, 0, 1)


def buttoned(out, x, z, front, buttons):
    """A shirt's placket with its buttons, and a pocket on the chest."""
    placket = front & (z < 1.47)
    out = mix(out, out * .72, .8 * placket * (line(np.abs(x) - .0150, .0011) + .5 * line(np.abs(x) - .0120, .0008)))
    away = np.hypot(x, (z - .02) % .078 - .039)
    out = mix(out, mix(np.tile(buttons, (len(x), 1)), (.02, .02, .02), line(away, .0016)), placket * disc(away, .0062))
    pocket = np.maximum(np.abs(x - .082) - .036, np.abs(z - 1.262) - .042)
    return mix(out, out * .66, .8 * front * line(pocket, .0011))


def pouch_and_cord(out, x, z, front):
    pouch = np.maximum(np.abs(x) - .115 + .5 * np.maximum(z - .99, 0), np.abs(z - .985) - .065)
    out = mix(out, out * .55, .9 * front * line(pouch, .0017))
    cord = line(np.abs(x) - .030 - .006 * np.sin(z * 60), .0028) * (z < 1.455) * (z > 1.33)
    return mix(out, (.75, .73, .68), front * cord)


def done_up(out, x, z, front, buttons, heights):
    """A waistcoat's or suit's buttons and pocket flaps."""
    for height in heights:
        out = mix(out, buttons, front * disc(np.hypot(x - .016, z - height), .0075))
    flap = np.maximum(np.abs(np.abs(x) - .105) - .042, np.abs(z - .965) - .010)
    return mix(out, out * .5, .9 * front * line(flap, .0013))


def zipped(out, x, z, front, opening):
    """Teeth along both edges, and slanting pockets."""
    teeth = line(opening + .010 - np.abs(x), .0024) * (np.sin(z * 1500) > -.2) * (z < 1.40)
    out = mix(out, (.42, .41, .38), .9 * front * teeth)
    slit = line((np.abs(x) - .115) * .9 + (z - 1.02) * .5, .0020) * (np.abs(z - 1.02) < .055)
    return mix(out, (.34, .33, .30), front * slit)


def tied(out, x, z, front, silk):
    half = .0125 + .014 * step(1.42, 1.12, z) * step(1.05, 1.10, z) + .007 * step(1.436, 1.442, z)  # wide below, and again at the knot
    striped = silk * (.8 + .5 * (np.sin((x + z) * 420) > .2))[:, None]
    out = mix(out, striped, 1.0 * (front & (np.abs(x) < half) & (z > 1.05)))
    return mix(out, out * .4, .8 * front * (line(np.abs(x) - half, .0010) + line(z - 1.438, .0012) * (np.abs(x) < half)))
