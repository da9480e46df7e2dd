"""Clothes are surfaces of their own: the body with room for cloth, folds, and edges cut where the tailor wants them.

What lies under another layer is not built. `edge` fields are negative where there is cloth and give the distance to the nearest hem.
"""
from dataclasses import dataclass

import numpy as np

from body import ARM_AXES, HIP_WIDTH, UPPER_ARM, WRIST
from colour import colour, line, mix, noise
from fabric import flat, printed, sewn, weave
from fields import Profile, bump, cone, ellipsoid, mirrored, normals, onto, overlap, step, union, v
from mesh import cut, grid, hemmed, surface, sweep, thinned
from part import Part

HIDDEN = .030  # how far cloth and skin go on under what covers them


@dataclass(frozen=True)
class Top:
    """`sleeves`: where they end along the arm; `hem`: the height of the lower border; `room`: how loosely it sits;
    `neck`: half the width of the opening, and how high it lies in front and behind."""
    kind: str
    sleeves: float
    hem: float
    room: float
    neck: tuple = (.080, 1.452, 1.498)
    open: bool = False                 # worn open in front
    collar: str = ''                   # band, folded, lapels or hood
    cell: float = .0345


TOPS = dict(
    tee=Top('tee', .165, .885, .011, collar='band'),
    tank=Top('tank', .03, .90, .010, (.098, 1.375, 1.452), collar='band'),
    shirt=Top('shirt', WRIST - .015, .87, .012, (.075, 1.462, 1.505), collar='folded', cell=.037),
    rolled=Top('rolled', .315, .87, .013, (.075, 1.462, 1.505), collar='folded', cell=.037),
    hawaii=Top('hawaii', .205, .86, .018, (.078, 1.452, 1.503), collar='folded', cell=.038),
    hoodie=Top('hoodie', WRIST - .02, .86, .024, (.086, 1.450, 1.520), collar='hood', cell=.038),
    jacket=Top('jacket', WRIST - .012, .90, .027, (.080, 1.440, 1.502), True, 'lapels', .041),
    suit=Top('suit', WRIST - .022, .82, .022, (.080, 1.440, 1.502), True, 'lapels', .041),
    waistcoat=Top('waistcoat', .0, .89, .020, (.098, 1.440, 1.482), True, '', .041),
    vest=Top('vest', .0, .91, .024, (.100, 1.440, 1.482), True, '', .041))


def dress(body):
    """Everything below the chin: clothes from the outside in, then the skin that still shows."""
    bottom = Skirt(body) if body.person.bottom == 'skirt' else Trousers(body)
    parts, outer = [], []
    for depth, layer in reversed(list(enumerate(body.person.wears))):
        garment = Garment(body, layer, TOPS[layer.cut], bottom.field, depth)
        parts += garment.parts(outer)
        outer.append(garment.edge)
    return parts + bottom.parts(outer) + _skin(body, outer) + _shoes(body)


def uncovered(mesh, edges):
    """Without the faces that other layers hide."""
    for edge in edges:
        mesh = mesh.keep(mesh.of_points(edge(mesh.points)) > -HIDDEN)
    return mesh


class Garment:
    def __init__(self, body, layer, shape, below, depth):
        """`depth` counts the layers between this one and the skin."""
        self.body, self.layer, self.shape, self.below = body, layer, shape, below
        self.room = shape.room + (.006 * depth if shape.room < .02 else 0)
        loose, arm = (0 if shape.kind in ('tank', 'vest', 'waistcoat') else .010), body.arm_radius
        self.sleeve = Profile((-.06, arm(-.06)), (0, arm(0) + .2 * loose), (.08, arm(.08) + .4 * loose), (.17, arm(.17) + 1.1 * loose),
                              (UPPER_ARM, arm(UPPER_ARM) + 1.2 * loose),
                              (.40, arm(.40) + .9 * loose), (.50, .036 + loose), (.60, .036 + loose))

    def field(self, p):
        body, shape = self.body, self.shape
        trunk = body.torso(p, self.room) - .006 * step(1.12, .95, p[:, 2])
        if body.person.tucked and shape.kind != 'suit' and not shape.open:
            trunk = body.torso(p, self.room - .007 * step(1.10, 1.0, p[:, 2]))
        if shape.hem < .86:  # a long coat hangs straight from the hips instead of following the legs
            trunk = union(trunk, body.torso(np.column_stack((p[:, :2], np.maximum(p[:, 2], .93))), self.room + .008), .02)
        along = body.on_arm(p)[:, 0]
        creased = .5 * step(.25, .02, np.abs(along - UPPER_ARM)) + .7 * step(1.25, 1.0, p[:, 2]) + .25
        out = union(trunk, body.arm(p, self.room, self.sleeve), .055) + body.folds(p, .0055 if shape.room > .02 else .0045) * creased
        if shape.collar == 'hood':
            hood = union(ellipsoid(p, (0, .115, 1.475), (.125, .062, .060)), ellipsoid(mirrored(p), (.085, .03, 1.485), (.040, .075, .034)), .03)
            out = union(out, hood, .03)
        if not body.person.tucked or shape.open:
            out = union(out, np.maximum(self.below(p) - .007, p[:, 2] - 1.03), .02)
        return out

    def edge(self, p):
        """Negative where there is cloth."""
        shape, body = self.shape, self.body
        q = body.on_arm(p)
        if shape.sleeves < .05:  # sleeveless: a round armhole
            hole = -ellipsoid(mirrored(p), (body.shoulder[0] + (.075 if shape.kind == 'tank' else .085), .01, 1.40), (.105, .16, .145))
            out = np.maximum(np.where(p[:, 2] > 1.2, hole, -1), np.where(q[:, 2] > -.10, q[:, 0] - .09, -1))
        else:
            out = np.where((q[:, 0] > .01) & (q[:, 2] > -.13), q[:, 0] - shape.sleeves, -1)
        hem = shape.hem if not body.person.tucked or shape.open else .965
        out = np.maximum(out, hem - p[:, 2])
        out = np.maximum(out, self.neckline(p))
        if shape.open:
            out = np.maximum(out, np.where((p[:, 1] < 0) & (p[:, 2] < 1.55), self.opening(p[:, 2]) - np.abs(p[:, 0]), -1))
        return out

    def neckline(self, p):
        """Positive in the opening for the neck: a U in front and a flatter one behind."""
        width, front, behind = self.shape.neck
        top = 1.508
        deep = np.maximum(top - front + (front - behind) * step(-.05, .06, p[:, 1]), .012)
        return (1 - np.hypot(p[:, 0] / width, np.maximum(top - p[:, 2], 0) / deep)) * np.minimum(width, deep)

    def opening(self, z):
        """Half the width of the gap in front, by height."""
        kind = self.shape.kind
        if kind in ('suit', 'waistcoat'):  # buttoned below the chest
            return np.where(z > 1.16, .004 + .235 * np.maximum(z - 1.16, 0), .004 + .12 * np.maximum(1.02 - z, 0)) - .002
        return .032 + .17 * np.maximum(z - 1.10, 0) + .03 * self.body.person.girth

    def parts(self, outer):
        shape, cell = self.shape, self.shape.cell
        mesh = surface(self.field, (-.72, -.40, .74), (.72, .30, 1.62), (cell, cell, cell * 1.15))
        mesh = uncovered(hemmed(cut(mesh, self.edge), self.field, .016 if shape.open else .013), outer)
        out = [Part(shape.kind, mesh, 'body', self.paint, normals=normals(self.field, mesh.points, .004), cloth=True, solid=self.solid)]
        if shape.collar and not outer or shape.collar == 'folded':
            out += dict(band=self._band, folded=self._folded_collar, lapels=self._lapels, hood=lambda: [])[shape.collar]()
        return out

    def solid(self, p):
        return np.maximum(self.field(p), self.edge(p))

    # ---- colours

    def paint(self, p, facing):
        body, layer = self.body, self.layer
        ground, accent = colour(layer.colour), colour(layer.accent)
        out = weave(layer.weave, ground, accent, p, *flat(body, p, facing))
        edge = self.edge(p)
        out = sewn(out, edge, p, body)
        x, z, front = p[:, 0], p[:, 2], facing[:, 1] < -.15
        seam = np.abs(body.on_arm(p)[:, 0] - .018) + 9 * ~((z > 1.30) & (np.abs(x) > .10))
        if self.shape.sleeves > .05:
            out = mix(out, out * .62, .8 * line(seam, .0012))
        if self.shape.collar == 'folded':
            placket = front & (z < 1.47)
            out = mix(out, out * .72, .8 * placket * (line(np.abs(x) - .0150, .0011) + .5 * line(np.abs(x) - .0120, .0008)))
            rows = (z - .02) % .078 - .039
            out = mix(out, mix(np.tile(accent, (len(p), 1)), (.02, .02, .02), line(np.hypot(x, rows), .0016)),
                      placket * np.clip((.0062 - np.hypot(x, rows)) / .001, 0, 1))
            pocket = np.maximum(np.abs(x - .082) - .036, np.abs(z - 1.262) - .042)
            out = mix(out, out * .66, .8 * front * line(pocket, .0011))
        if self.shape.kind == 'hoodie':
            pouch = np.maximum(np.abs(x) - .115 + .5 * np.maximum(z - .99, 0), np.abs(z - .985) - .065)
            out = mix(out, out * .55, .9 * front * line(pouch, .0017))
            cord = np.abs(np.abs(x) - .030 - .006 * np.sin(z * 60)) + 9 * ~((z < 1.455) & (z > 1.33))
            out = mix(out, (.75, .73, .68), front * line(cord, .0028))
        if self.shape.kind in ('suit', 'waistcoat'):
            for height in (1.135, 1.06, .985) if self.shape.kind == 'waistcoat' else (1.13, 1.03):
                out = mix(out, accent, front * np.clip((.0075 - np.hypot(x - .016, z - height)) / .001, 0, 1))
            flap = np.maximum(np.abs(np.abs(x) - .105) - .042, np.abs(z - .965) - .010)
            out = mix(out, out * .5, .9 * front * line(flap, .0013))
        if self.shape.kind in ('jacket', 'vest'):
            zip_ = self.opening(z) + .010 - np.abs(x)
            out = mix(out, (.42, .41, .38), .9 * front * line(zip_, .0024) * (np.sin(z * 1500) > -.2) * (z < 1.40))
            slit = np.abs((np.abs(x) - .115) * .9 + (z - 1.02) * .5) + 9 * (np.abs(z - 1.02) > .055)
            out = mix(out, (.34, .33, .30), front * line(slit, .0020))
        for text, ink, place, size, behind in layer.prints:
            out = printed(out, text, colour(ink), p, facing, place, size, behind)
        if layer.tie:
            half = .0125 + .014 * step(1.42, 1.12, z) * step(1.05, 1.10, z) + .007 * step(1.436, 1.442, z)
            tie = front & (np.abs(x) < half) & (z > 1.05)
            silk = colour(layer.tie) * (.8 + .5 * (np.sin((x + z) * 420) > .2))[:, None]
            out = mix(out, silk, 1.0 * tie)
            out = mix(out, out * .4, .8 * front * (line(np.abs(x) - half, .0010) + line(z - 1.438, .0012) * (np.abs(x) < half)))
        return np.clip(out, 0, 1)

    # ---- collars

    def _ring(self, angles):
        """Points of the neckline at these angles around the neck; 0 is in front."""
        ways = np.column_stack((np.sin(angles), -np.cos(angles), 0 * angles))
        low, high = np.full(len(angles), 1.30), np.full(len(angles), 1.56)

        def on_cloth(z):
            lift, r = np.column_stack((0 * z, 0 * z + .006, z)), np.full(len(z), .17)
            for _ in range(40):
                r = np.clip(r - self.field(lift + ways * r[:, None]) * .6, .03, .2)
            return lift + ways * r[:, None]

        for _ in range(14):
            middle = (low + high) / 2
            above = self.neckline(on_cloth(middle)) > 0
            low, high = np.where(above, low, middle), np.where(above, middle, high)
        return on_cloth((low + high) / 2)

    def _band(self):
        """The ribbed band of a T-shirt."""
        ring = self._ring(np.arange(18) / 18 * 2 * np.pi)
        up = normals(self.field, ring, .004)
        along = np.roll(ring, -1, 0) - np.roll(ring, 1, 0)
        across = np.cross(up, along / np.linalg.norm(along, axis=1)[:, None])
        tall = .0095 if self.shape.kind == 'tee' else .007
        sections = [[n * np.cos(a) * .0050 + t * np.sin(a) * tall for a in np.arange(4) / 4 * 2 * np.pi] for n, t in zip(up, across)]
        tint = colour(self.layer.trim or self.layer.colour) * (1 if self.layer.trim else .82)
        return [Part('band', sweep(ring, np.array(sections), closed=True), 'body', colours=tint, cloth=True)]

    def _fall(self, ring, wide, stand):
        """A collar as rows of points: up from the neckline, over, and down onto the cloth."""
        away, up = (ring - ring.mean(0)) * (1, 1, 0), v(0, 0, 1)
        away /= np.linalg.norm(away, axis=1)[:, None]
        border = onto(self.field, ring + (away - up * .45) * wide, 8, .02)
        out = normals(self.field, border, .004)
        middle = (ring + up * stand + border) / 2 + (away * .6 + out * .4) * .012
        return (ring - away * .004 - up * .010, ring - away * .006 + up * stand * .9, ring + up * stand, middle, border + out * .011,
                border + out * .002)

    def _folded_collar(self):
        """Stands up at the neck and falls outwards, with points in front."""
        angles = np.linspace(.16, 2 * np.pi - .16, 25)
        ring = self._ring(angles)
        rows = self._fall(ring, (.030 + .026 * bump(np.pi - np.abs(angles - np.pi), .2, .35))[:, None], .024)
        collar = [Part('collar', _collar_of(rows), 'body', self._plain, cloth=True)]
        if self.layer.bow:
            knot = v(0, ring[0][1] - .030, ring[0][2] - .010)
            wings = [sweep(knot + v((0, 0, 0), (side * .022, .002, 0), (side * .046, .010, 0)),
                           np.array([[v(0, np.cos(a) * .006, np.sin(a) * tall) for a in np.arange(6) / 6 * 2 * np.pi]
                                     for tall in (.007, .013, .019)])) for side in (1, -1)]
            collar += [Part('bow', wing, 'body', colours=colour(self.layer.bow), bone='torso') for wing in wings]
        return collar

    def _lapels(self):
        """A collar around the neck that runs down the opening as two folded strips."""
        shape, body = self.shape, self.body
        lowest = 1.17 if shape.kind == 'suit' else 1.13
        heights = np.linspace(lowest, 1.43, 9)
        out = []
        for side in (1, -1):
            rows = []
            for lift, reach in ((.003, .0), (.0105, .02), (.0115, .55), (.009, 1.0), (.002, .98)):
                wide = .050 * step(lowest - .005, lowest + .13, heights) + .016 * bump(heights, 1.375, .018)
                x = self.opening(heights) + .003 + wide * reach
                y = np.full(len(heights), -.45)
                for _ in range(70):
                    y = y + self.field(np.column_stack((x, y, heights))) * .7
                p = np.column_stack((x, y, heights))
                rows.append((p + normals(self.field, p, .004) * lift) * (side, 1, 1))
            out.append(Part('lapel', grid(rows).looking(10, (0, -1, 0)), 'body', self._plain, cloth=True))
        angles = np.linspace(.95, 2 * np.pi - .95, 19)
        ring = self._ring(angles)
        wide = (.040 + .012 * bump(np.pi - np.abs(angles - np.pi), 1.0, .4))[:, None]
        rows = self._fall(ring, wide, .036 if body.person.collar_up else .020)
        return out + [Part('collar', _collar_of(rows), 'body', self._plain, cloth=True)]

    def _plain(self, p, facing):
        ground = weave(self.layer.weave, colour(self.layer.colour), colour(self.layer.accent), p, *flat(self.body, p, facing))
        return np.clip(ground * (.80 + .30 * step(.2, .9, facing[:, 2]))[:, None], 0, 1)


def _collar_of(rows):
    sheet, middle = grid(rows), len(rows[0]) // 2  # the middle of the back
    return sheet.looking(-middle, (0, 1, 0))


# ---- skin below the chin

def _skin(body, tops):
    """Neck, chest and arms as far as they show, in one piece; from the forearm on a finer one with the hands."""
    join = .36

    def paint(p, facing):
        return skin_paint(body, p, facing)

    mesh = surface(body.skin, (-.62, -.28, 1.02), (.62, .22, 1.70), .013, 2)
    visible = np.where(mesh.points[:, 2] > 1.53, 1, np.min([edge(mesh.points) for edge in tops], 0))
    along = body.on_arm(mesh.points)
    good = (mesh.of_points(visible) > -HIDDEN) & (mesh.of_points(np.where(along[:, 2] > -.12, along[:, 0], 0)) < join + .014)
    good &= mesh.of_points(mesh.points[:, 2], np.min) > 1.05
    mesh = mesh.keep(good)
    bare = (np.abs(mesh.points[:, 0]) > .25).any()
    mesh = thinned(mesh, 900 if bare else 480)
    def solid(p):
        """Well below the cloth where there is any."""
        clothed = np.where(p[:, 2] > 1.53, 0, step(0, -.02, np.min([edge(p) for edge in tops], 0))) + (p[:, 2] < 1.1) * (np.abs(p[:, 0]) < .30)
        return body.skin(p) + .06 * clothed

    chest = Part('skin', mesh, 'body', paint, normals=normals(body.skin, mesh.points, .002), solid=solid)

    start = max(join, max(TOPS[layer.cut].sleeves for layer in body.person.wears)) - .045
    axes, shoulder = ARM_AXES, body.shoulder

    def limb(q):
        p = q @ axes + shoulder
        return np.maximum(union(body.arm(p), body.hand(p), .012), start - q[:, 0])

    fine = .0028 if body.person.player else .0034
    hand = surface(limb, (start - .01, -.12, -.075), (WRIST + .24, .085, .075), (fine * 1.15, fine, fine), 2)
    hand = thinned(hand, 1300 if body.person.player else 640)
    hand = hand.keep(hand.of_points(hand.points[:, 0], np.min) > start + .003)
    hand.points = hand.points @ axes + shoulder

    def skin(p):
        return union(body.arm(p), body.hand(p), .012)

    left = Part('hand', hand, 'body', paint, normals=normals(skin, hand.points, .0010), detail=2.2 if body.person.player else 1.3)
    return [chest, left, left.mirrored()]


def skin_paint(body, p, facing):
    """Arms, hands and chest: warmer at knuckles and elbows, nails, tattoos."""
    person, tint = body.person, colour(body.person.skin)
    out = tint * (.955 + .09 * noise(p, .03, person.seed))[:, None]
    q, red = body.on_arm(p), np.array((1, .62, .55))
    out = out * mix((1, 1, 1), (1, .86, .81), step(.10, .32, q[:, 0]) * (q[:, 2] > -.12))
    out = out * mix((1, 1, 1), red, .35 * bump(q[:, 0], UPPER_ARM, .03) * (q[:, 1] > 0))
    hand = q[:, 0] > WRIST - .03
    if hand.any():
        h, skin = body.on_hand(p[hand]), out[hand]
        back, palm = step(-.2, .4, _out_of_hand(facing[hand], p[hand])), step(.1, -.5, _out_of_hand(facing[hand], p[hand]))
        skin = skin * mix((1, 1, 1), (1.08, .98, .94), palm)
        for i, (a, b, c, d, radius) in enumerate(body.fingers()):
            skin = skin * mix((1, 1, 1), red, .55 * np.exp(-((h - a) ** 2).sum(1) / .011 ** 2) * back * (i < 4))
            skin = skin * mix((1, 1, 1), (.88, .70, .66), .6 * np.exp(-((h - b) ** 2).sum(1) / .0075 ** 2) * back)
            way = (d - c) / np.linalg.norm(d - c)
            along, off = (h - d) @ way, h - d
            up = np.array((0, 0, 1.0)) if i < 4 else np.array((-.25, -.35, .9))
            up = up - (up @ way) * way
            up /= np.linalg.norm(up)
            across = np.abs(off @ np.cross(way, up))
            nail = (off @ up > radius * .28) & (np.abs(along - .0015) < .0062) & (across < radius * .62)
            rim = (off @ up > radius * .2) & (np.abs(along - .0015) < .0076) & (across < radius * .80) & ~nail
            polish = colour(person.nails) if person.nails else tint * (1.12, 1.0, .98) + .03
            skin = np.where(nail[:, None], np.minimum(polish, 1), np.where(rim[:, None], skin * (.80, .60, .56), skin))
        out[hand] = skin
    if person.tattoos:
        out = mix(out, np.array((.035, .05, .06)) + out * .12, .85 * _tattoo(body, p, q))
    return np.clip(out, 0, 1)


def _out_of_hand(facing, p):
    """How much a surface faces the back of the hand."""
    return facing @ ARM_AXES[2] * 1.0 if p[0, 0] > 0 else (facing * (-1, 1, 1)) @ ARM_AXES[2]


def _tattoo(body, p, q):
    """Bands with a row of points around the upper arm, a ribbon wound around the forearm."""
    around, along = np.arctan2(q[:, 1], q[:, 2]), q[:, 0]
    bands = line(along - .135, .008) + line(along - .156, .0022)
    teeth = (along > .163) & (along < .163 + .028 * np.abs(np.sin(around * 4)))
    turn = (around / np.pi + along / .062) % 1
    ribbon = (turn < .42) & (along > .335) & (along < WRIST - .035) & ~((turn > .17) & (turn < .25))
    return np.clip(bands + teeth + ribbon, 0, 1) * (q[:, 2] > -.11) * (along > .05)


# ---- legs

class Trousers:
    """Jeans, suit trousers or shorts."""

    def __init__(self, body):
        self.body, self.person = body, body.person
        self.ends = .45 if self.person.bottom == 'shorts' else .045
        room = (.006 if body.woman else .010) + .006 * (self.person.bottom == 'suit') + .012 * (self.person.bottom == 'shorts')

        def leg(z):
            return float(body.leg_radius(z)[0])

        self.leg = Profile((0, .058 + room * .5, 0), (.10, .056 + room, .004), (.25, max(leg(.25) + .004, .056) + room * .6, .010),
                           (.36, max(leg(.36), .059) + room * .6, .010),
                           (.50, leg(.5) + room, 0), (.70, leg(.70) + room * .8, 0), (.85, leg(.85) + room * .5, 0), (.97, leg(.95) + room * .4, 0))
        self.waist = .011 * self.person.tucked  # room for the shirt

    def field(self, p):
        body, z = self.body, p[:, 2]
        creased = .8 * bump(z, .50, .07) + 1.5 * bump(z, self.ends + .055, .06) + .35 * bump(z, .80, .05) + .10
        trunk = overlap(body.torso(p, .006 + self.waist * step(.86, .98, z)), .855 - z, .07)  # a high crotch: a deep stance would let it hang
        return union(trunk, body.leg(p, 0, self.leg), .050) + body.folds(p, .0034) * creased

    def edge(self, p):
        return np.maximum(self.ends - p[:, 2], p[:, 2] - 1.0)

    def solid(self, p):
        return np.maximum(self.field(p), self.edge(p))

    def parts(self, tops):
        mesh = surface(self.field, (-.36, -.34, self.ends - .06), (.36, .28, 1.10), (.033, .033, .048))
        mesh = uncovered(hemmed(cut(mesh, self.edge), self.field, .012), tops)
        parts = [Part('trousers', mesh, 'body', self.paint, normals=normals(self.field, mesh.points, .004), cloth=True, solid=self.solid)]
        if self.person.bottom == 'shorts':
            parts += _bare_legs(self.body, self.ends + .03, lambda p, facing: skin_paint(self.body, p, facing))
        return parts

    def paint(self, p, facing):
        person, ground, x, z = self.person, colour(self.person.bottom_colour), np.abs(p[:, 0]), p[:, 2]
        front, back, denim = facing[:, 1] < -.2, facing[:, 1] > .2, person.bottom != 'suit'
        thread = np.array((.45, .24, .08)) if denim else ground * .5
        out = weave('denim' if denim else 'plain', ground, ground, p, *flat(self.body, p, facing))
        if denim:
            out = mix(out, out * 1.7 + .02, .55 * front * bump(x, HIP_WIDTH, .045) * (bump(z, .70, .12) + .8 * bump(z, .50, .05)))  # worn thighs
        out = sewn(out, self.edge(p), p, self.body, .020, thread * 2 if denim else None)
        out = mix(out, out * .55, .8 * line(p[:, 1] - .012, .0015) * (x > HIP_WIDTH))
        fly = line(p[:, 0] - .026, .0010) * front * (z > .87) * (z < .97)
        pocket = line(np.hypot(x - .165, z - .985) - .072, .0011) * front * (z < .965)
        seat = line(np.maximum(np.abs(x - .085) - .046, np.abs(z - .885 + .15 * np.abs(x - .085)) - .050), .0011) * back
        out = mix(out, thread, .75 * np.clip(fly + pocket + seat, 0, 1))
        if person.tucked:
            out = mix(out, colour(person.belt), 1.0 * ((z > .966) & (z < 1.003)))
            buckle = np.maximum(np.abs(p[:, 0]) - .030, np.abs(z - .985) - .017)
            out = mix(out, (.62, .46, .16), 1.0 * (front & (buckle < 0) & (buckle > -.008)))
        return np.clip(out, 0, 1)


class Skirt:
    def __init__(self, body):
        self.body, self.person, stout = body, body.person, max(0, body.girth)
        self.size = Profile((.38, .215 + .05 * stout, .190 + .05 * stout), (.55, .214 + .05 * stout, .186 + .05 * stout),
                            (.70, .207 + .05 * stout, .178 + .06 * stout),
                            (.86, .193 + .06 * stout, .160 + .07 * stout), (.95, .186 + .06 * stout, .145 + .10 * stout),
                            (1.04, .160 + .08 * stout, .118 + .10 * stout))

    def field(self, p):
        width, depth = self.size(p[:, 2])
        pleats = 1 + .030 * np.sin(np.arctan2(p[:, 1], p[:, 0]) * 13) * step(.98, .55, p[:, 2])
        return np.minimum((np.hypot(p[:, 0] / width, p[:, 1] / depth) - pleats) * np.minimum(width, depth), self.body.torso(p, .008))

    def edge(self, p):
        return np.maximum(.44 - p[:, 2], p[:, 2] - 1.0)

    def solid(self, p):
        return np.maximum(self.field(p), self.edge(p))

    def parts(self, tops):
        mesh = surface(self.field, (-.34, -.34, .38), (.34, .34, 1.10), (.034, .034, .060), 1)
        mesh = uncovered(hemmed(cut(mesh, self.edge), self.field, .008), tops)
        skirt = Part('skirt', mesh, 'body', self.paint, normals=normals(self.field, mesh.points, .004), skirt=True, cloth=True, solid=self.solid)
        # Tights of the skirt's own colour: in a wide stance a knee may come through, and nobody sees it.
        tights = colour(self.person.bottom_colour) * .6
        return [skirt, *_bare_legs(self.body, .80, lambda p, facing: tights * (.8 + .4 * noise(p, .01))[:, None])]

    def paint(self, p, facing):
        person = self.person
        out = weave(person.bottom_weave, colour(person.bottom_colour), colour(person.bottom_accent), p, *flat(self.body, p, facing))
        return np.clip(sewn(out, self.edge(p), p, self.body, .02), 0, 1)


def _bare_legs(body, top, paint):
    mesh = surface(body.leg, (.01, -.11, .03), (.22, .13, top + .06), (.026, .026, .055), 2)
    heights = mesh.points[:, 2]
    mesh = mesh.keep((mesh.of_points(heights, np.min) > .06) & (mesh.of_points(heights) < top))
    left = Part('leg', mesh, 'body', paint, normals=normals(body.leg, mesh.points), solid=lambda p: np.maximum(body.leg(p), p[:, 2] - top))
    return [left, left.mirrored()]


def _shoes(body):
    person, middle = body.person, HIP_WIDTH + .004
    size = (1 - .12 * body.woman) * person.feet

    def on_foot(p):
        q = np.column_stack((np.abs(p[:, 0]) - middle, p[:, 1], p[:, 2]))
        q[:, :2] /= size
        return q

    def field(p):
        q = on_foot(p)
        upper = union(ellipsoid(q, (0, -.115, .030), (.050, .088, .050)), ellipsoid(q, (0, .028, .045), (.040, .062, .062)), .05)
        upper = union(upper, cone(q, (0, .022, .06), (0, .026, .125), .043, .043), .03)
        wide = .047 - .010 * bump(q[:, 1], -.02, .05)
        sole = np.hypot(q[:, 0] / wide, np.maximum(np.abs(q[:, 1] + .058) - .098, 0) / .050) * .045 - .045
        sole = overlap(sole, np.abs(q[:, 2] - .013) - .0125, .004)
        return union(np.maximum(upper, .012 - q[:, 2]), sole, .003)

    mesh = thinned(surface(field, (middle - .07, -.26, -.01), (middle + .07, .12, .145), (.0075, .0085, .0065), 1), 330)
    mesh = cut(mesh, lambda p: p[:, 2] - .118)

    def paint(p, facing):
        q, leather, sole = on_foot(p), colour(person.shoes), colour(person.soles)
        out = leather * (.9 + .2 * noise(p, .02))[:, None]
        x, y, z = q.T
        if person.laced:
            tongue = (np.abs(x) < .017) & (y < -.015) & (y > -.105) & (z > .045)
            out = mix(out, out * .55, 1.0 * tongue)
            laces = tongue & (np.abs((y / .015) % 1 - .5) < .24)
            out = mix(out, (.72, .70, .64), 1.0 * laces)
            out = mix(out, sole * .9, 1.0 * ((y < -.150 + 12 * x * x) & (z < .052)))
        else:
            out = mix(out, out * .5, .8 * line(y + .125 - 6 * x * x, .0012) * (z > .02))
        out = mix(out, sole, 1.0 * (z < .0268))
        return np.clip(mix(out, out * .45, line(z - .0272, .0012)), 0, 1)

    left = Part('shoe', mesh, 'body', paint, normals=normals(field, mesh.points, .002), solid=field)
    return [left, left.mirrored()]
