"""Trousers, shorts, skirts and shoes."""
import numpy as np

from body import HIP_WIDTH
from colour import colour, line, mix, noise
from fabric import flat, sewn, weave
from fields import Profile, bump, cone, ellipsoid, normals, overlap, step, union
from mesh import cut, hemmed, surface, thinned, uncovered
from part import Part
from skin import bare_legs, skin_paint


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
            parts += bare_legs(self.body, self.ends + .03, lambda p, facing: skin_paint(self.body, p, facing))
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
        return [skirt, *bare_legs(self.body, .80, lambda p, facing: tights * (.8 + .4 * noise(p, .01))[:, None])]

    def paint(self, p, facing):
        person = self.person
        out = weave(person.bottom_weave, colour(person.bottom_colour), colour(person.bottom_accent), p, *flat(self.body, p, facing))
        return np.clip(sewn(out, self.edge(p), p, self.body, .02), 0, 1)


def shoes(body):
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
