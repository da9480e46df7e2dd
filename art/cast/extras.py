"""Hats, glasses, pearls, a towel: one mark that tells a person from across the room."""
import numpy as np

from colour import colour, line, mix, noise
from fabric import printed, weave
from fields import march, normals, step, v
from garment import TOPS, Garment
from landmarks import EYE
from mesh import Mesh, grid, sweep
from part import Part

HALF_WIDTH, HALF_DEPTH = .0855, .1085  # the head's outline at the hat band
TURN = 24

# Rows from the band outwards and up: size against the head, height.
HATS = dict(
    cowboy=((1.0, .036), (1.55, .030), (2.02, .052), (2.06, .056), (1.55, .036), (1.03, .044), (1.0, .058), (.97, .105), (.90, .150), (.70, .165),
            (.30, .150)),
    fedora=((1.0, .038), (1.35, .034), (1.52, .040), (1.52, .044), (1.30, .040), (1.02, .046), (1.0, .070), (.95, .110), (.84, .140), (.62, .146),
            (.28, .132)),
    beanie=((1.0, .034), (1.08, .032), (1.11, .048), (1.09, .066), (1.03, .069), (1.02, .095), (.93, .130), (.70, .156), (.34, .172)),
    cap=((1.0, .040), (1.03, .040), (1.03, .062), (1.01, .092), (.92, .128), (.70, .152), (.30, .162)),
    bandana=((1.0, .030), (1.045, .030), (1.05, .046), (1.035, .066), (1.00, .092), (.88, .122), (.62, .143), (.28, .150)))
BRIMMED = ('cowboy', 'fedora')


def extra_parts(body):
    person, out = body.person, []
    if person.hat:
        out += _hat(body)
    if person.glasses:
        out.append(_glasses(body))
    if person.pearls:
        out.append(_pearls(body))
    if person.towel:
        out.append(_towel(body))
    return out


def _on_head(body, mesh, **more):
    return Part(more.pop('name'), Mesh(body.from_head(mesh.points), mesh.faces, mesh.sharp), more.pop('group', 'hair'), bone='head', **more)


def _hat(body):
    kind, around = body.person.hat, np.arange(TURN) / TURN * 2 * np.pi
    rows = []
    for size, height in HATS[kind]:
        x, y, z = HALF_WIDTH * size * np.sin(around), -HALF_DEPTH * size * np.cos(around), np.full(TURN, height)
        if size > 1.2:  # the brim: up at the sides, down in front
            z += (.028 if kind == 'cowboy' else .006) * np.sin(around) ** 2 * (size - 1) / .9 - .012 * np.cos(around) ** 2 * (size - 1)
        if kind in BRIMMED and height > .10:
            z -= .020 * np.exp(-(x / .022) ** 2) * (size < .95)
            x = x * (1 - .18 * (np.cos(around) > .2) * np.cos(around))
        rows.append(np.column_stack((x, y + .008, z)))
    crown = grid(rows, closed=True)
    crown.faces.append(tuple(range(len(crown.points) - TURN, len(crown.points))))
    pieces = [crown.looking(-1, (0, 0, 1))]
    if kind == 'cap':
        pieces.append(_peak())
    if kind == 'bandana':
        for side in (1, -1):
            tail = v((.004 * side, .126, .050), (.018 * side, .158, .030), (.028 * side, .166, .000), (.026 * side, .174, -.034))
            widths = (.005, .010, .009, .004)
            pieces.append(sweep(tail, np.array([[v(np.cos(a) * w, np.sin(a) * .0022, 0) for a in np.arange(4) / 4 * 2 * np.pi] for w in widths])))
    tint, band = colour(body.person.hat_colour), colour(body.person.hat_band)

    def paint(p, facing):
        p = body.to_head(p)
        lean = p[:, 2] + .10 * p[:, 1]  # hats sit lower in the neck
        out = np.tile(tint, (len(p), 1)) * (.88 + .24 * noise(p, .012, 3))[:, None]
        angle = np.arctan2(p[:, 0], -p[:, 1])
        if kind == 'beanie':
            out = out * (.68 + .42 * np.abs(np.sin(angle * 28)))[:, None]
            out = mix(out, out * .6, line(lean - .070, .002))
        elif kind in BRIMMED:
            close = np.hypot(p[:, 0] / HALF_WIDTH, (p[:, 1] - .008) / HALF_DEPTH) < 1.12
            out = mix(out, band, 1.0 * (close & (lean > .040) & (lean < .062)))
        elif kind == 'cap':
            front = (p[:, 1] < -.035) & (np.abs(angle) < 1.05) & (lean > .045)
            out = mix(out, band, 1.0 * front)
            out = mix(out, out * .5, .7 * line((angle + np.pi / 6) % (np.pi / 3) * .08 - np.pi / 6 * .08, .0008) * (lean > .045))
            if body.person.hat_print:
                out = printed(out, body.person.hat_print, tint * .8, p, np.sign(p) * (0, 1, 0), (0, .083), .062)
        elif kind == 'bandana':
            spots = (np.hypot((angle * .09 / .022) % 1 - .5, (lean / .022) % 1 - .5) < .22)
            out = mix(out, band, .9 * spots)
        return np.clip(out, 0, 1)

    turn, out = -.10, []
    for piece in pieces:
        y, z = piece.points[:, 1], piece.points[:, 2] - .05
        piece.points = np.column_stack((piece.points[:, 0], y * np.cos(turn) - z * np.sin(turn), y * np.sin(turn) + z * np.cos(turn) + .05))
        out.append(_on_head(body, piece, name='hat', paint=paint))
    return out


def _peak():
    """The visor of a cap: wide and round, curved down at the sides."""
    across, rows = np.linspace(-1, 1, 13), []
    for reach, lift in ((0, .050), (.5, .049), (.88, .043), (1.0, .0385), (.88, .0385), (.5, .0440), (0, .045)):
        angle = across * 1.12
        length = 1 + .68 * reach * np.clip(1 - across ** 4, 0, 1) ** .5
        rows.append(np.column_stack((HALF_WIDTH * np.sin(angle) * (1 + .10 * reach), -HALF_DEPTH * np.cos(angle) * length + .008,
                                     lift - .020 * across ** 2 * (.3 + .7 * reach))))
    return grid(rows).turned_out()


def _glasses(body):
    """Two rims with a bridge and temples."""
    frames, size = [], .0215 * body.person.eyes
    for side in (1, -1):
        angle = np.arange(12) / 12 * 2 * np.pi
        x, z = size * np.cos(angle) * 1.12, size * np.sin(angle) * .92
        if body.person.glasses == 'cat':
            z = z + .009 * step(.2, 1, np.cos(angle)) * (np.sin(angle) > -.2)
        rim = np.column_stack(((EYE[0] + x) * side, -.1010 + .010 * ((EYE[0] + x) / .055) ** 2, EYE[2] + z + .001))
        frames.append(sweep(rim, np.tile(_wire(.0021), (12, 1, 1)), closed=True))
        temple = v((.0570 * side, -.0900, .013), (.0800 * side, -.045, .012), (.0835 * side, .010, .010))
        frames.append(sweep(temple, np.tile(_wire(.0020), (3, 1, 1))))
    frames.append(sweep(v((-.0105, -.1040, .011), (0, -.1060, .013), (.0105, -.1040, .011)), np.tile(_wire(.0019), (3, 1, 1))))
    start, points, faces = 0, [], []
    for frame in frames:
        points.append(frame.points)
        faces += [tuple(i + start for i in face) for face in frame.faces]
        start += len(frame.points)
    return _on_head(body, Mesh(np.concatenate(points), faces), name='glasses', group='face', colours=colour(body.person.glasses_colour))


def _wire(radius):
    return np.array([v(np.cos(a), np.sin(a) * .6, np.sin(a)) * radius for a in np.arange(4) / 4 * 2 * np.pi])


def _cloth(body):
    """The surface of what is worn outermost."""
    layer = body.person.wears[-1]
    return Garment(body, layer, TOPS[layer.cut], lambda p: np.ones(len(p)), len(body.person.wears) - 1).field


def _pearls(body):
    """A string of beads around the neck."""
    angles = np.arange(36) / 36 * 2 * np.pi
    ways = np.column_stack((np.sin(angles), -np.cos(angles), 0 * angles))
    height = 1.522 - .040 * (.5 + .5 * np.cos(angles)) ** 1.5
    middle = np.column_stack((0 * height, 0 * height + .010, height))
    reach = [np.linalg.norm(march(body.skin, origin, way[None], .05)[0] - origin) for origin, way in zip(middle, ways)]
    points = middle + ways * (np.minimum(reach, .080) + .005)[:, None]  # over the shoulders they sink into the skin
    size = np.where(np.arange(36) % 2 == 0, .0090, .0035)
    beads = [[v(0, 0, 1) * np.sin(a) * s + way * np.cos(a) * s for a in np.arange(4) / 4 * 2 * np.pi] for way, s in zip(ways, size)]
    return Part('pearls', sweep(points, np.array(beads), closed=True), 'body', colours=v(.86, .82, .74))


def _towel(body):
    """A bar towel over the left shoulder."""
    cloth, rows = _cloth(body), []
    for x in np.linspace(.072, .132, 4):
        angle = np.linspace(-1.25, 1.15, 17)  # from the chest over the shoulder to the back
        ways = np.column_stack((0 * angle, np.sin(angle), np.cos(angle)))
        rows.append(march(cloth, v(x, .01, 1.30), ways, .30))
    points = np.concatenate(rows)
    sheet = grid(rows)
    sheet.points = points + normals(cloth, points, .004) * .007

    def paint(p, facing):
        out = weave('plain', v(.72, .70, .64), v(0, 0, 0), p, p[:, 0], p[:, 2])
        return mix(out, colour('#9a2f2a'), line(np.abs(p[:, 0] - .102) - .022, .0022))

    return Part('towel', sheet.looking(8, (0, 0, 1)), 'body', paint, cloth=True)
