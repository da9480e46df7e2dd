"""Locks of hair: strips that follow the comb over the hair below them and end in a point. They give it strands, a border that isn't cut with
a knife, and an outline that isn't a helmet's. All of a person's share the same few painted strips."""
from dataclasses import dataclass

import numpy as np

from colour import colour, noise
from fields import bump, normals, onto, step, v
from mesh import Mesh
from part import Part

ALONG = np.array((0, .24, .50, .76, 1))     # where a lock has its corners: two borders and a ridge, and one at the tip
WIDTH = np.array((.70, 1, .95, .72))
COVER = np.array((.40, 1, 1, .85, .25))     # strands begin and end one after another
HANGS = .022                                # a head's metres that tips may reach below the rest of the hair: longer ones dive into the shirt and out again
STRIPS, SHEET = 8, .30                      # different ones, in this share of the picture


@dataclass(frozen=True)
class Comb:
    """How somebody does his hair. Lengths are a natural head's."""
    way: object                  # places and the directions out of the hair -> where the comb goes
    count: int = 110
    length: float = .075
    width: float = .017
    lift: float = .0022          # how far the ridge stands up
    loose: float = .004          # how far the tips do
    curl: float = 0              # radians between two corners
    nape: float = .4             # how long it is there against the crown
    free: float = 1              # from here on along a lock it follows the comb, not the hair below
    tail: float = 9              # so far behind the face hair hangs down past what it grows on


def towards(*target):
    return lambda p, out: np.array(target) - p


def along(*way):
    return lambda p, out: np.tile(v(*way), (len(p), 1))


def from_whorl(p, out):
    """Away from the crown to all sides, as short hair grows."""
    return (p - (.012, .060, .120)) * (1, 1, .6) + (0, 0, -.02)


def parted(at):
    """To both sides of a parting, and down."""
    def way(p, out):
        aside = np.where(p[:, 0] > at, 1.0, -1.0) * step(.085, .03, np.abs(p[:, 0])) * step(.03, .09, p[:, 2])
        return np.column_stack((aside, .25 * step(.09, .04, p[:, 1]), np.full(len(p), -.9)))
    return way


def backwards(p, out):
    return np.column_stack((-.8 * p[:, 0], 1 + 0 * p[:, 0], -1.5 * step(.04, .10, p[:, 1])))


def tail(x, y, z):
    """Gathered at the band, then down."""
    def way(p, out):
        gathered = v(x, y, z) - p
        return np.where((p[:, 1] > y + .006)[:, None], v(0, -.1, -1), gathered / np.linalg.norm(gathered, axis=1)[:, None])
    return way


def any_way(p, out):
    angle = noise(p, .004, 9) * 14
    return np.column_stack((np.cos(angle), np.sin(angle), np.sin(angle * 1.7)))


def swept_up(p, out):
    """A quiff: up from the forehead, over and down behind."""
    return np.column_stack((-.5 * p[:, 0], 1 + 0 * p[:, 0], .5 - 2 * step(.02, .08, p[:, 1])))


def piled_up(p, out):
    return np.column_stack((-4 * p[:, 0], .25 + 0 * p[:, 0], .9 + 0 * p[:, 0]))


def on_end(p, out):
    return out + (0, .1, .3)


COMBS = dict(
    side=Comb(parted(.036), 120, .075, .017),
    quiff=Comb(swept_up, 120, .08, .016, .0024, .0025),
    slick=Comb(backwards, 100, .085, .014, .0012, .001),
    crop=Comb(from_whorl, 150, .036, .013, .0022, .005),
    bowl=Comb(from_whorl, 110, .070, .017),
    fringe=Comb(backwards, 70, .040, .013, .002, .005),
    mohawk=Comb(along(0, .25, 1), 60, .040, .013, .002, .010, free=.5),
    spikes=Comb(on_end, 90, .036, .016, .002, .004, free=.4),
    curly=Comb(any_way, 150, .045, .016, .004, .006, .75, nape=.8),
    afro=Comb(any_way, 150, .032, .015, .003, .006, .8, nape=.9),
    tufts=Comb(any_way, 110, .040, .016, .004, .006, .75),
    long=Comb(parted(.022), 130, .105, .019, .0024, .003, nape=1),
    bob=Comb(parted(.022), 120, .075, .019, .0024, .003, nape=1),
    mullet=Comb(backwards, 130, .080, .017, nape=1),
    pigtails=Comb(parted(0), 120, .070, .016, nape=1),
    dreads=Comb(along(0, .3, -1), 70, .06, .013, nape=1),
    pony=Comb(tail(0, .112, .070), 130, .095, .014, .0012, .001, nape=.9, tail=.132),
    bun=Comb(towards(0, .105, .085), 110, .080, .015, .0014, .001),
    beehive=Comb(piled_up, 120, .085, .017, .0022, .002))


def locks(kind, shape, points, seed):
    """`shape` is the hair's surface, `points` many places on it."""
    comb = COMBS.get(kind)
    if comb is None or len(points) < 40:
        return None
    roots, chance = _spread(points, min(comb.count, len(points) // 8)), np.random.default_rng(seed)  # fewer under a hat
    count = len(roots)
    length, width = (size * chance.uniform(.75, 1.2, count)[:, None] for size in (comb.length, comb.width))
    length = length * (comb.nape + (1 - comb.nape) * step(-.05, .02, roots[:, 2:]))
    loose = comb.loose * chance.uniform(0, 1, count)[:, None] ** 2 * 2
    spin = chance.choice((-1, 1), count)[:, None] * comb.curl
    sway = chance.uniform(-60, 60, count)[:, None] * comb.loose
    lowest = points[:, 2].min() - HANGS * np.linspace(0, 1, count)

    p, way, rows, facings = roots, None, [], []
    for k, at in enumerate(ALONG):
        out = normals(shape, p, .004)
        wish = comb.way(p, out) if way is None or not comb.curl else way
        wish = wish / np.maximum(np.linalg.norm(wish, axis=1, keepdims=True), 1e-9)
        if at < comb.free:
            wish = wish - (wish * out).sum(1, keepdims=True) * out
        wish = wish / np.maximum(np.linalg.norm(wish, axis=1, keepdims=True), .2)
        way = wish if way is None else .65 * wish + .35 * way
        across = np.cross(out, way)
        way = way + across * (spin if comb.curl else sway * (k == 0))
        way = way / np.maximum(np.linalg.norm(way, axis=1, keepdims=True), 1e-9)
        across = np.cross(out, way)
        across /= np.maximum(np.linalg.norm(across, axis=1, keepdims=True), 1e-9)
        raised = p + out * loose * at ** 2
        if k < len(WIDTH):
            half = width * WIDTH[k] / 2
            border = raised - out * .0014
            rows.append((border - across * half, raised + out * comb.lift * (.25 if k == 0 else 1), border + across * half))
            facings.append((out * .82 - across * .57, out, out * .82 + across * .57))
            ahead = p + way * length * (ALONG[k + 1] - at)
            down = onto(shape, ahead, 3, .02)
            below = normals(shape, down, .004)[:, 2:] < -.25
            hangs = below & ((comb.nape == 1) | (p[:, 1:2] > comb.tail)) | (ALONG[k + 1] > comb.free)  # past its ends long hair falls straight, short hair ends
            length = np.where(below & (comb.nape < 1) & (p[:, 1:2] < comb.tail), .3 * length, length)
            ahead[:, 2] = np.maximum(ahead[:, 2], np.minimum(lowest, p[:, 2]))
            p = np.where(hangs, ahead, down)
            way = np.where(hangs & (comb.free == 1), way + (0, 0, -1.5), way)
        else:
            rows.append((raised + out * .0006,))
            facings.append((out,))
    return _strips(rows, facings, chance)


def _spread(points, count):
    """So many of them, as far apart as they can be."""
    chosen, away = [0], np.full(len(points), np.inf)
    for _ in range(min(count, len(points)) - 1):
        away = np.minimum(away, ((points - points[chosen[-1]]) ** 2).sum(1))
        chosen.append(int(np.argmax(away)))
    return points[chosen]


def _strips(rows, facings, chance):
    """Mesh, normals, places on the painted strips, and how light each point is."""
    points, facing = (np.concatenate([np.stack(row, 1) for row in which], 1) for which in (rows, facings))
    count, each = points.shape[:2]
    faces = []
    for k in range(len(ALONG) - 2):
        a, b = 3 * k, 3 * k + 3
        faces += [(a, a + 1, b + 1, b), (a + 1, a + 2, b + 2, b + 1)]
    last = each - 4
    faces += [(last, last + 1, each - 1), (last + 1, last + 2, each - 1)]
    side, down = np.array([-1, 0, 1] * len(WIDTH) + [0]), np.append(np.repeat(ALONG[:-1], 3), 1)
    places = np.stack([np.column_stack((side, down, np.full(each, strip))) for strip in chance.integers(0, STRIPS, count)])
    light = np.repeat(chance.uniform(.76, 1, count), each)
    mesh = Mesh(points.reshape(-1, 3), [tuple(i * each + corner for corner in face) for i in range(count) for face in faces])
    facing = facing.reshape(-1, 3)
    return mesh, facing / np.linalg.norm(facing, axis=1, keepdims=True), places.reshape(-1, 3), light


def part_of(body, made):
    mesh, facing, places, light = made
    first = mesh.points[list(mesh.faces[0])]
    if np.cross(first[1] - first[0], first[2] - first[0]) @ facing[mesh.faces[0][1]] < 0:
        mesh = mesh.reversed()
    tint = colour(body.person.hair_colour)

    def paint(p, n):
        return strands(tint, *p.T)

    spots = np.column_stack((1 - SHEET + SHEET * (places[:, 2] + .5 + .44 * places[:, 0]) / STRIPS, .02 + .96 * places[:, 1]))
    return Part('locks', Mesh(body.from_head(mesh.points), mesh.faces), 'hair', paint, np.tile(light[:, None], 3), facing, 'head', places=places,
                spots=spots, cover=np.interp(places[:, 1], ALONG, COVER))


def thin_out(parts, surplus):
    """Whoever wears a lot has fewer locks. The last were put where the gaps were smallest."""
    for part in parts:
        if part.name == 'locks' and surplus > 0:
            dropped = -(-surplus // (4 * len(WIDTH) - 2)) * 2 * len(WIDTH)
            part.mesh.faces = part.mesh.faces[:-dropped]


def strands(tint, across, down, strip):
    """A lock from its root (0) to its tip (1): fine lines, dark borders, and light where it bends."""
    x = across + .10 * np.sin(down * 5 + strip * 2.1)
    fine = noise(np.column_stack((x * 11, down * 2.2, strip * 9)), 1, 1) * .55 + noise(np.column_stack((x * 24, down * 3.1, strip * 9)), 1, 2) * .45
    shade = (.62 + 1.05 * fine) * (1 - .45 * step(.55, 1, np.abs(across))) * (.70 + .30 * step(0, .22, down))
    gloss = .30 * bump(down, .36 + .05 * np.sin(strip * 4 + x * 3), .12) + .10 * bump(down, .72, .08)
    gloss = gloss * step(.35, .75, fine) * (1 - .7 * np.abs(across))
    return np.clip(tint * shade[:, None] * (1 + .9 * gloss[:, None]) + .60 * gloss[:, None] * (.12 + 1.1 * tint), 0, 1)
