"""Shirts, jackets and whatever else covers the upper body: how they are cut, and their collars."""
from dataclasses import dataclass

import numpy as np

import finish
from body import UPPER_ARM, WRIST
from colour import colour
from fabric import flat, weave
from fields import Profile, bump, ellipsoid, mirrored, normals, onto, step, union, v
from mesh import cut, grid, hemmed, surface, sweep, uncovered
from part import Part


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
        trunk = union(trunk, np.maximum(body.neck(p) - .5 * self.room, p[:, 2] - 1.50), .02)  # a thick neck pushes the collar out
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

    def paint(self, p, facing):
        layer = self.layer
        out = weave(layer.weave, colour(layer.colour), colour(layer.accent), p, *flat(self.body, p, facing))
        return finish.paint(self, out, p, facing)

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
