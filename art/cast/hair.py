"""Hair and beards: a layer over the head whose thickness depends on the direction. Where it is thinner than nothing it hides under the skin."""
from dataclasses import dataclass

import numpy as np

from colour import colour, noise
from fields import Profile, bump, cone, ellipsoid, mirrored, normals, overlap, step, union
from landmarks import MouthSpace
from mesh import Mesh, surface, thinned
from moods import MOODS, moved_skin
from part import Part

# Azimuth from the nose -> elevation above which hair grows, in degrees.
MAN = Profile((0, 50), (25, 48), (45, 43), (60, 30), (72, 2), (80, -8), (88, 8), (104, 12), (114, -18), (130, -36), (180, -42))
WOMAN = Profile((0, 50), (30, 47), (55, 32), (70, 6), (80, 2), (90, 8), (104, 10), (114, -18), (130, -36), (180, -42))


@dataclass(frozen=True)
class Style:
    depth: float            # metres on the crown
    triangles: int = 760
    lowest: float = -.10
    combed: str = 'down'    # which way the strands run: down, back or curly


STYLES = dict(side=Style(.017), quiff=Style(.014, combed='back'), slick=Style(.009, combed='back'), buzz=Style(.0045, 460), crop=Style(.011),
              curly=Style(.030, 960, combed='curly'), afro=Style(.058, 700, combed='curly'), long=Style(.017, 960, -.19), bob=Style(.019, 860, -.12),
              bun=Style(.011),
              beehive=Style(.016, 820, combed='back'), pony=Style(.011, 860, -.19, 'back'), fringe=Style(.008, 500),
              mohawk=Style(.002, 700, combed='back'))


def hair_parts(body):
    face, out = body.person, []
    if face.hair != 'bald':
        out.append(_hair(body, STYLES[face.hair]))
    if face.beard in ('moustache', 'full', 'long'):
        out.append(_beard(body))
    return out


def _directions(p):
    """Azimuth from the nose (left positive) and elevation, in degrees, seen from the middle of the skull."""
    q = p - (0, .012, .015)
    return np.degrees(np.arctan2(q[:, 0], -q[:, 1])), np.degrees(np.arcsin(q[:, 2] / (np.linalg.norm(q, axis=1) + 1e-9))), q


def _thickness(body, style, p):
    face, kind, seed = body.person, body.person.hair, body.person.seed
    azimuth, height, q = _directions(p)
    around = np.abs(azimuth)
    above = height - (WOMAN if face.woman else MAN)(around)
    if kind == 'fringe':  # only the sides are left
        above = np.where(around < 60, -20, np.minimum(above, 38 - height))
    if kind == 'mohawk':
        above = np.where(around < 100, np.minimum(above, height - 12), above)
    inside = step(3, 14, above)
    thick = style.depth * step(-2, 14, above) * (1 + .25 * step(20, 70, height))
    x, y, z = q.T
    if kind == 'side':
        thick = thick * (1 + .25 * np.sin(np.radians(azimuth - 50)))
        thick += .011 * np.exp(-((azimuth + 10) / 50) ** 2 - ((height - 58) / 16) ** 2)
        thick -= .010 * bump(x, .036, .005) * (z > .04) * (y < .05)  # the parting
        thick += inside * .0036 * np.sin(x * 150 + y * 70 + z * 70 + np.sin(y * 40))
    elif kind == 'quiff':
        thick += .040 * np.exp(-(azimuth / 40) ** 2 - ((height - 60) / 15) ** 2) + inside * .0026 * np.sin(x * 190 + np.sin(z * 40))
    elif kind == 'slick':
        thick += inside * .0016 * np.sin(x * 230) + .006 * bump(height, 60, 25) * bump(azimuth, 0, 60)
    elif kind == 'crop':
        thick += inside * .0030 * np.sin(x * 170 + 2 * np.sin(y * 70)) * np.sin(y * 120 + seed)
    elif kind == 'curly':
        thick += step(0, 14, above) * .0085 * np.sin(x * 92 + seed) * np.sin(y * 92 + 1) * np.sin(z * 92)
    elif kind == 'afro':
        thick = style.depth * step(-2, 20, above) ** .6 * (.82 + .18 * step(10, 60, height))
        thick += step(0, 14, above) * .005 * np.sin(x * 105 + seed) * np.sin(y * 105 + 1) * np.sin(z * 105)
    elif kind in ('long', 'bob', 'bun', 'pony', 'beehive'):
        waves = azimuth * .30 * step(100, 40, height) + x * 170 * step(30, 70, height) + np.sin(y * 30)
        thick += inside * .0032 * np.sin(waves)
        if kind in ('long', 'bob'):
            thick -= .007 * bump(x, .022, .006) * (z > .05) * (y < .04)
        if kind == 'beehive':
            thick += .050 * step(35, 80, height) * step(-.07, .01, y + .035)
    elif kind == 'mohawk':
        crest = np.sin(np.arctan2(y, z) * 15)
        thick += .052 * bump(x, 0, .017) * step(-2, 14, above) * (1 + .16 * crest)
    if face.hat:
        band = p[:, 2] - .12 * p[:, 1]
        thick = np.where(band > .040, np.minimum(thick, .002), thick)
    return thick - .006 * (1 - step(-6, 3, above))


def _hanging(body, p, out):
    """What hair does beyond the skull: buns, tails, falling lengths."""
    kind, half = body.person.hair, mirrored(p)
    if kind == 'bun':
        out = union(out, ellipsoid(p, (0, .105, .085), (.038, .034, .036)) + .0016 * np.sin(p[:, 2] * 190), .012)
    elif kind == 'pony':
        tail = union(cone(p, (0, .11, .07), (0, .150, .02), .022, .032), cone(p, (0, .150, .02), (0, .135, -.12), .032, .009), .02)
        out = union(out, tail + .0022 * np.sin(np.arctan2(p[:, 0], p[:, 1] - .10) * 9), .012)
    elif kind in ('long', 'bob'):
        drop = -.135 if kind == 'long' else -.060
        sides = cone(half, (.070, .020, .02), (.078, .022, drop + .02), .027, .023)
        back = cone(half, (.035, .085, .03), (.047, .075, drop), .038, .031)
        fall = union(union(sides, back, .04), ellipsoid(p, (0, .085, -.06), (.06, .035, .10 if kind == 'long' else .06)), .03)
        fall = fall + .0036 * np.sin(np.arctan2(p[:, 0], p[:, 1] + .02) * 17 + p[:, 2] * 14)
        out = union(out, overlap(fall, -(body.head(p) + .002), .004), .018)
    return out


def _hair(body, style):
    def shape(p):
        return _hanging(body, p, body.head(p) - _thickness(body, style, p))

    mesh = surface(shape, (-.17, -.17, style.lowest), (.17, .21, .23), .0065, 1)
    mesh = thinned(mesh.keep(mesh.of_points(body.head(mesh.points)) > -.0015), style.triangles)
    facing = normals(shape, mesh.points, .0025)
    tint = colour(body.person.hair_colour)

    def paint(p, n):
        p = body.to_head(p)
        azimuth, height, _ = _directions(p)
        if style.combed == 'curly':
            strands = noise(p, .0075, 1) * .6 + noise(p, .0034, 2) * .4
        elif style.combed == 'back':
            strands = noise(np.column_stack((p[:, 0] / .0035, p[:, 1] / .05, p[:, 2] / .05)), 1,
                            1) * .6 + noise(np.column_stack((p[:, 0] / .0016, p[:, 1] / .04, p[:, 2] / .04)), 1, 2) * .4
        else:
            strands = noise(np.column_stack((azimuth / 2.4, height / 45, 0 * height)), 1,
                            1) * .6 + noise(np.column_stack((azimuth / 1.1, height / 30, 0 * height)), 1, 2) * .4
        return np.clip(tint * (.48 + 1.0 * strands)[:, None] + .012 * (strands > .72)[:, None], 0, 1)

    def solid(p):
        return shape(body.to_head(p)) * body.person.head

    return Part('hair', Mesh(body.from_head(mesh.points), mesh.faces), 'hair', paint, normals=facing, bone='head', detail=1.0, solid=solid)


def _beard(body):
    kind = body.person.beard

    def shape(p):
        ring, angle = MouthSpace.place(p)
        side, height = np.abs(p[:, 0]), p[:, 2]
        thick = np.maximum(-.006, .0100 * bump(ring, .42, .20) * step(.05, .5, np.sin(angle)) - .001)
        if kind != 'moustache':
            top = -.056 + .050 * step(.022, .066, side)
            low = step(.34, .62, ring) * (1 - step(-.008, .008, height - top)) * (1 - step(0, .016, p[:, 1]))
            long = (2.6 if kind == 'long' else 1.3) * bump(p[:, 0], 0, .03) * step(-.07, -.11, height)
            thick = np.maximum(thick, .012 * low * (1 - .55 * step(.03, .062, side)) * (1 + long) * (1 + .15 * np.sin(p[:, 0] * 330)) - .002)
        out = body.head(p) - thick
        if kind == 'long':
            out = union(out, cone(p, (0, -.072, -.10), (0, -.066, -.185), .034, .010) + .002 * np.sin(p[:, 0] * 300 + p[:, 2] * 40), .016)
        return out

    mesh = surface(shape, (-.10, -.20, -.21), (.10, .03, -.01), .0045, 1)
    mesh = thinned(mesh.keep(mesh.of_points(body.head(mesh.points)) > -.0003), 180 if kind == 'moustache' else 500)
    ring, angle = MouthSpace.place(mesh.points)
    shapes = {name: moved_skin(mesh.points, ring, angle, mood) * body.person.head for name, mood in MOODS.items()}
    tint = colour(body.person.beard_colour or body.person.hair_colour)

    def paint(p, n):
        p = body.to_head(p)
        strands = noise(np.column_stack((p[:, 0] / .0022, p[:, 1] / .03, p[:, 2] / .03)), 1, 4)
        return np.clip(tint * (.55 + .9 * strands)[:, None], 0, 1)

    return Part('beard', Mesh(body.from_head(mesh.points), mesh.faces), 'face', paint, normals=normals(shape, mesh.points, .002), bone='head',
                shapes=shapes)
