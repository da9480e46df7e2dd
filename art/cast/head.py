"""The head: skin in rings around the mouth, so that it opens; eyes with lids; brows, teeth and ears.

All figures are for a head of natural size with its middle at the origin; `body.from_head` puts it on the shoulders.
"""
import numpy as np

from colour import colour, noise
from complexion import face_paint, skin_colour
from fields import bump, ellipsoid, march, mirrored, normals, overlap, step, union, v
from landmarks import EYE, EYE_RADIUS, MIDDLE, MouthSpace
from mesh import Mesh, grid, surface, sweep, thinned
from moods import MOODS, moved_skin, resting
from part import Part

RINGS = (0, .07, .15, .25, .38, .54, .72, .88, 1.02, 1.14, 1.25, 1.36, 1.46, 1.56, 1.66, 1.76, 1.86, 1.97, 2.09, 2.24, 2.42)
AROUND = 44
SKULL = (1.74, 1.82, 1.90, 1.99, 2.08, 2.18, 2.28, 2.39, 2.50, 2.61, 2.72, 2.83, 2.94, 3.05)  # finer, where hair doesn't hide its outline
SOUND = ('bald', 'buzz', 'mohawk', 'fringe', 'tufts')


def head_parts(body):
    parts = [*_skin(body), _teeth(body)]
    if body.person.hair not in ('long', 'bob'):
        ear = _ear(body)
        parts += [ear, ear.mirrored()]
    for side in (1, -1):
        parts += [*_eyeball(body, side), _lid(body, side, True), _lid(body, side, False), _brow(body, side)]
    return parts


def _on_head(body, name, mesh, **more):
    """A part drawn in head space."""
    shapes = {mood: moved * body.head_size for mood, moved in more.pop('shapes', {}).items()}
    mesh = Mesh(body.from_head(mesh.points), mesh.faces, mesh.sharp)
    return Part(name, mesh, 'face', bone=more.pop('bone', 'head'), shapes=shapes, **more)


# ---- skin

def _skin(body):
    rings = np.array(RINGS[:15] + SKULL if body.person.hair in SOUND else RINGS)
    even = np.arange(AROUND) / AROUND * 2 * np.pi
    angles = even + .38 * np.cos(even)  # closer together above the mouth, where the nose is
    ring, angle = np.repeat(rings, AROUND), np.tile(angles, len(rings))
    points = march(body.head, MIDDLE, MouthSpace.direction(ring, angle), .21)
    facing = normals(body.head, points, .0012)
    points[:, 1] += .0050 * bump(ring, 0, .06)
    points += moved_skin(points, ring, angle, resting(body.person))
    skin = grid(points.reshape(len(rings), AROUND, 3), closed=True)
    skin = skin.reversed()
    skin.faces.append(tuple(range(len(points) - AROUND, len(points)))[::-1])
    shapes = {name: moved_skin(points, ring, angle, mood) for name, mood in MOODS.items()}

    # Behind the lips a dark bag, so that an open mouth has depth.
    lips = points[:AROUND]
    entrance = lips + np.column_stack((np.zeros(AROUND), np.full(AROUND, .007), .002 * np.sin(angles)))
    throat = np.column_stack((.020 * np.cos(angles), np.full(AROUND, -.060), -.0545 + .013 * np.sin(angles)))
    bag = grid((lips, entrance, throat), closed=True)
    bag.faces.append(tuple(range(2 * AROUND, 3 * AROUND)))
    dark, tongue = v(.05, .013, .016), v(.22, .06, .06)
    inside = np.concatenate((np.tile(v(.16, .045, .045), (AROUND, 1)), np.tile(dark, (AROUND, 1)),
                             np.where(np.sin(angles)[:, None] < -.2, tongue, dark)))
    bag_shapes = {name: np.concatenate((moved[:AROUND], moved[:AROUND] * .8, moved[:AROUND] * .8)) for name, moved in shapes.items()}

    def solid(p):
        return body.head(body.to_head(p)) * body.head_size

    return [_on_head(body, 'skin', skin, normals=facing, shapes=shapes, paint=lambda p, n: face_paint(body, body.to_head(p)), solid=solid,
                     detail=1.5),
            _on_head(body, 'mouth', bag, normals=np.tile(v(0, -1, 0), (3 * AROUND, 1)), shapes=bag_shapes, colours=inside)]


# ---- what sits in it

def _teeth(body):
    rows = []
    for x in np.linspace(-1, 1, 9):
        y = -.0840 + .011 * x * x
        rows.append(v((x * .0195, y, -.0500), (x * .0190, y - .0004, -.0600 + .0015 * x * x), (x * .0175, y + .004, -.0595)))
    return _on_head(body, 'teeth', grid(rows), colours=v(.86, .83, .74))


def _ear(body):
    def shape(p):
        q, turn = p - v(.0775, .010, 0), .45
        q = np.column_stack((np.cos(turn) * q[:, 0] - np.sin(turn) * q[:, 1], np.sin(turn) * q[:, 0] + np.cos(turn) * q[:, 1], q[:, 2]))
        q[:, 1] -= q[:, 2] * .18
        out = union(ellipsoid(q, (.006, .008, .004), (.0065, .0205, .0325)), ellipsoid(q, (.004, 0, -.022), (.006, .011, .012)), .008)
        return overlap(out, -ellipsoid(q, (.014, .005, .006), (.0085, .0125, .0215)), .004)

    mesh = thinned(surface(shape, (.06, -.03, -.045), (.105, .05, .05), .0035, 2), 170)

    def paint(p, facing):
        return skin_colour(body) * (1, .78, .72) * np.ones((len(p), 1))

    return _on_head(body, 'ear', mesh, normals=normals(shape, mesh.points, .001), paint=paint, detail=.6)


def _eyeball(body, side):
    """A ball with crisp rings of colour, and a spark of light on it."""
    centre, radius, iris = EYE * (side, 1, 1), EYE_RADIUS * body.person.eyes, colour(body.person.eye_colour)
    white = v(.90, .88, .84)
    rings = ((9, v(.01, .01, .01)), (13, v(.01, .01, .01)), (13.6, iris * 1.6), (22, iris * 1.2), (27, iris * .42), (28.2, white), (50, white),
             (82, white * .85))
    around = np.arange(20) / 20 * 2 * np.pi
    rows = [centre + radius * np.column_stack((np.sin(a) * np.cos(around), np.full(20, -np.cos(a)), np.sin(a) * np.sin(around)))
            for a in np.radians([angle for angle, _ in rings])]
    ball = grid(rows, closed=True).reversed()
    ball.faces.append(tuple(range(20)))
    colours = np.repeat([shade for _, shade in rings], 20, 0)
    colours = colours * (1 - (.34, .40, .42) * step(.12, .62, (ball.points[:, 2:] - centre[2]) / radius))  # in the lid's shade
    bone = 'lEye' if side > 0 else 'rEye'
    eyeball = _on_head(body, 'eyeball', ball, colours=colours, normals=(ball.points - centre) / radius, bone=bone)

    way = v(-.16, -1, .22) / np.linalg.norm((-.16, -1, .22))
    across = np.cross(way, (0, 0, 1)) / np.linalg.norm(np.cross(way, (0, 0, 1)))
    around = np.arange(8)[:, None] / 8 * 2 * np.pi
    disc = centre + way * (radius + .0006) + .0034 * (across * np.cos(around) + np.cross(across, way) * np.sin(around))
    return eyeball, _on_head(body, 'spark', Mesh(disc, [tuple(range(8))]).looking(0, way), colours=v(1, 1, 1))


def _lid(body, side, upper):
    face, radius, centre = body.person, EYE_RADIUS * body.person.eyes, EYE * (side, 1, 1)
    across = np.radians(np.linspace(-80, 80, 13))
    # Distance from the ball and place between the lid's edge and the socket. The shell stands off far enough that the ball
    # stays covered half way through a blink, when the lid cuts the corner.
    upper_shell = (.985, 0), (1.075 + .045 * face.woman, 0), (1.095, .14), (1.08, .45), (1.03, .85)
    lower_shell = (.985, 0), (1.04, 0), (1.04, .12), (1.02, .45), (1.005, 1)

    def points(mood):
        outwards, arch = across * side / 1.4, np.cos(across * 90 / 80)
        shut = mood.lids + (mood.left_lid if side > 0 else mood.right_lid)
        top = np.radians(27 + 4 * face.woman - 8 * face.age - 6 * face.sleepy) * arch ** .7 + .08 * outwards
        bottom = -np.radians(20) * arch ** .8 + .08 * outwards
        top = top + mood.tilt * .55 * (outwards * .9 + (-.12 if mood.tilt > 0 else .05)) * arch ** .3
        top = top + (bottom + .06 - top) * shut if shut >= 0 else top - shut * .25 * arch
        top = np.maximum(top, bottom + .02)
        bottom = bottom + (top - bottom) * .55 * mood.lower_lids
        edge, socket = (top, np.radians(88)) if upper else (bottom, np.radians(-88))
        rows = []
        for distance, place in upper_shell if upper else lower_shell:
            height = edge + (socket - edge) * place
            reach = radius * distance * (1 + .05 * np.clip(shut, 0, 1) * (place < .3))
            rows.append(centre + np.column_stack((np.sin(across) * np.cos(height), -np.cos(across) * np.cos(height), np.sin(height))) * reach)
        return np.array(rows)

    rest = points(resting(face))
    mesh = grid(rest) if upper else grid(rest).reversed()
    skin = skin_colour(body)
    colours = np.tile(skin * (.97, .90, .87), (len(mesh.points), 1))
    lashes = v(.012, .007, .006) if upper else skin * (.55, .32, .28)
    colours[:13] = lashes
    if upper:
        colours[13:26] = lashes * (1 if face.woman else 2.5)
        if face.lipstick:
            colours[26:52] = colour(face.lipstick) * .05 + skin * (.66, .56, .54)
    shapes = {name: (points(mood + resting(face)) - rest).reshape(-1, 3) for name, mood in MOODS.items()}
    return _on_head(body, 'lid', mesh, colours=colours, shapes=shapes)


def _brow(body, side):
    face = body.person
    along = np.linspace(0, 1, 9)
    thick = (1 - .55 * face.woman) * face.brow ** .5
    y = np.full(9, -.2)  # where the last one lay: the next is near

    def tube(mood, rounds=10):
        nonlocal y
        height = .0335 + .002 * face.woman + .0065 * np.sin(along * 2.3) - .006 * along ** 2
        height = height + mood.brow_inside * (1 - along) ** 1.3 + mood.brow_outside * along
        x = .0115 + .043 * along
        for _ in range(rounds):
            y = y + body.head(np.column_stack((x, y, height))) * .7
        middle = np.column_stack((x, y, height))
        out = normals(body.head, middle, .003) * (side, 1, 1)
        tall = .0060 * thick * (1 - .75 * along ** 2.2) * (.75 + .25 * step(0, .15, along))
        deep = .0036 * thick * (1 - .5 * along)
        sections = [[v(0, 0, 1) * np.sin(a) * h + n * (np.cos(a) * d + .0014) for a in np.radians(range(0, 360, 60))] for h, d,
                    n in zip(tall, deep, out)]
        return sweep(middle * (side, 1, 1), np.array(sections))

    rest = tube(resting(face), 24)
    shapes = {name: tube(mood + resting(face)).points - rest.points for name, mood in MOODS.items()}

    def hairs(p, n):
        """They lean outwards, and thin out at the end."""
        x, _, z = mirrored(body.to_head(p)).T
        fine = noise(np.column_stack(((x - .8 * (z - .035)) / .0011, z / .012, 0 * x)), 1, 3)
        return np.tile((.50 + .75 * fine)[:, None].clip(0, 1), 3)

    return _on_head(body, 'brow', rest, colours=colour(face.brow_colour or face.hair_colour) * .95, shapes=shapes, paint=hairs, detail=1.5)
