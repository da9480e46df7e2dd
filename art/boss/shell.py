"""What the machine is made of. x right, y forward, z up, in metres before rig.SIZE.

`Machine.parts` is (part, stage) -> entries (bone, patch, material, tint). Stage 0 is whole, 1 dented, 2 what is left when it has come off.
Part 'frame' has one stage and never breaks.
"""
from collections import defaultdict

import numpy as np

from damage import Dents, fine
from kit import shapes
from kit.shapes import Patch, Shape, block, cut_out, swept
from paint import PRINTS
from rig import FOREARM, UPPER_ARM, limb

NAVY, BLUE, WHITE, YELLOW, BLACK = (.022, .042, .155), (.035, .085, .30), (.80, .79, .74), (.74, .46, .03), (.012, .012, .014)
STEEL, DARK, GOLD, RUBBER = (.50, .51, .54), (.10, .105, .115), (.78, .52, .16), (.028, .028, .032)
PINK, ROPE = (.85, .28, .38), (.36, .25, .12)
ONE = (1, 1, 1)
ROUND = .6            # of the corners that are written here: he is seen from two metres


# ---- shapes

def skin(points, uv=None, flat=None):
    """A surface over a grid of points (rows × columns), its normals away from its middle."""
    points = np.array(points, float)
    rows, n, _ = points.shape
    across, along = np.gradient(points, axis=1), np.gradient(points, axis=0)
    if np.allclose(points[:, 0], points[:, -1]):
        across[:, 0] = across[:, -1] = (points[:, 1] - points[:, -2]) / 2
    normals = np.cross(across, along)
    normals /= np.maximum(np.linalg.norm(normals, axis=2, keepdims=True), 1e-9)
    middle = points.reshape(-1, 3).mean(0)
    sign = 1 if ((points - middle) * normals).sum() > -1e-9 else -1
    faces = [(r * n + i, r * n + i + 1, (r + 1) * n + i + 1, (r + 1) * n + i)[::int(sign)] for r in range(rows - 1) for i in range(n - 1)]
    if flat is None:
        flat = np.stack((np.cumsum(np.linalg.norm(np.diff(points, axis=1, prepend=points[:, :1]), axis=2), 1),
                         np.cumsum(np.linalg.norm(np.diff(points, axis=0, prepend=points[:1]), axis=2), 0)), 2)
    return Patch(points.reshape(-1, 3), normals.reshape(-1, 3) * sign, flat.reshape(-1, 2), faces, None if uv is None else np.array(uv, float).reshape(-1, 2))


def ring(z, half_x, half_y, power=2.0, y=0.0, n=44, x=0.0):
    """A rounded rectangle: power 2 is an ellipse, 5 nearly a box. Begins at the back and goes over the right to the front."""
    a = np.linspace(0, 2 * np.pi, n + 1)
    s, c = np.sin(a), -np.cos(a)
    r = (np.abs(s) ** power + np.abs(c) ** power) ** (-1 / power)
    return np.column_stack((x + half_x * s * r, y + half_y * c * r, np.full(n + 1, z)))


def turned(profile, sides=16):
    return shapes.turned(profile, max(7, round(sides * ROUND)))


def barrel(rows, picture=None, ends='+-', n=44):
    """Rows of (z, half width, half depth, power, y). `picture`: (left, top, right, bottom) wrapped once round."""
    n = round(n * ROUND)
    rings = [ring(*row, n=n) for row in rows]
    uv = None
    if picture:
        u0, v0, u1, v1 = picture
        low, high = rows[0][0], rows[-1][0]
        uv = [[(u0 + (u1 - u0) * i / n, v1 + (v0 - v1) * (row[0] - low) / (high - low)) for i in range(n + 1)] for row in rows]
    shape = Shape([skin(rings, uv)])
    for end, points, facing in (('-', rings[0], -1), ('+', rings[-1], 1)):
        if end in ends:
            order = tuple(range(n)) if (facing > 0) == (_turn(points) > 0) else tuple(range(n))[::-1]
            shape.append(Patch(points[:-1], np.tile((0, 0, float(facing)), (n, 1)), points[:-1, :2].copy(), [order]))
    return shape


def _turn(points):
    x, y = points[:-1, 0], points[:-1, 1]
    return float((x * np.roll(y, -1) - np.roll(x, -1) * y).sum())


def ball(radius, low=-90, high=90, sides=20):
    a = np.radians(np.linspace(low, high, 9))
    return turned(list(zip(np.maximum(np.cos(a), 0) * radius, np.sin(a) * radius)), sides)


def bellows(low, high, radius, folds, ripple=.16):
    z = np.linspace(low, high, folds * 4 + 1)
    return barrel([(h, radius * (1 + ripple * np.cos(i * np.pi / 2)), radius * (1 + ripple * np.cos(i * np.pi / 2)) * .9, 2.2) for i,
                   h in enumerate(z)], ends='', n=16)


def plate(width, height, name, bulge=0.0, steps=1):
    """A print that stands on the origin and is seen from in front (+y)."""
    x0, y0, x1, y1 = (c / 512 for c in PRINTS[name])
    u = np.linspace(0, 1, steps + 1)
    points = [[(width / 2 - a * width, bulge * (1 - (2 * a - 1) ** 2), height * b) for a in u] for b in u]
    uv = [[(x0 + (x1 - x0) * a, y1 + (y0 - y1) * b) for a in u] for b in u]
    return Shape([facing(skin(points, uv), (0, 1, 0))])


def facing(patch, way):
    if (patch.normals @ np.array(way, float)).sum() < 0:
        patch.normals, patch.faces = -patch.normals, [f[::-1] for f in patch.faces]
    return patch


def star(radius, thickness, points=6):
    a = np.arange(points * 2) * np.pi / points + np.pi / 2
    r = np.where(np.arange(points * 2) % 2, radius * .58, radius)
    return cut_out(np.column_stack((r * np.cos(a), r * np.sin(a))), thickness).at(yaw=180)


# ---- the machine

class Machine:
    def __init__(self, joints):
        self.at, self.parts = joints, defaultdict(list)
        self.frame()
        self.head()
        self.body()
        self.camera()
        self.siren()
        self.right_arm()
        self.left_arm()
        self.legs()

    def add(self, part, stage, bone, shape, material='enamel', tint=ONE, longest=.065):
        """`longest` edge of what will be dented; whole sheet metal needs far fewer."""
        for s in stage if isinstance(stage, tuple) else (stage,):
            for patch in fine(shape, longest * (1.7 if s == 1 else 4.5)):
                self.parts[part, s].append((bone, patch, material, tint))

    def dent(self, part, *dents, crumple=.004):
        """Stage 1 was drawn like stage 0; now it gets its blows."""
        dents = Dents(*dents, crumple=crumple, seed=len(part))
        entries = self.parts[part, 1]
        for i, (bone, patch, material, tint) in enumerate(entries):
            bare = dents.bare(patch.points)[:, None] if material in ('enamel', 'chest') else 0
            tint = np.broadcast_to(np.array(tint, float), patch.points.shape)
            if material == 'enamel':
                tint = tint * (1 - bare * .75) + np.array((.34, .33, .32)) * bare * .75
            elif material == 'chest':
                tint = tint * (1 - bare * .35)
            entries[i] = (bone, dents(patch), material, tint)

    def along(self, shape, start, end):
        return shape.moved(*limb(self.at[start], self.at[end]))

    # ---- what never breaks: hoses, rods, and the keg that he runs on

    def frame(self):
        at = self.at
        add = lambda bone, shape, material='steel', tint=STEEL, longest=.15: self.add('frame', 0, bone, shape, material, tint, longest)
        add('pelvis', barrel([(.84, .10, .09, 3), (.88, .17, .13, 3), (.98, .19, .14, 3), (1.01, .16, .12, 3)]), 'enamel', NAVY)
        add('pelvis', barrel([(.955, .198, .148, 3), (.96, .204, .154, 3), (.995, .204, .154, 3), (1.0, .198, .148, 3)]), 'rubber', RUBBER)
        add('pelvis', block((-.035, .15, .95), (.035, .166, 1.005), .006), 'steel', GOLD)
        add('pelvis', block((.13, .09, .86), (.21, .15, .965), .012), 'rubber', (.05, .035, .025))
        add('pelvis', swept([(-.19, .06, .95), (-.235, .07, .90), (-.25, .05, .70), (-.25, .03, .55)], (.010, .016, .018, .017), 8), 'rubber',
            BLACK)  # truncheon
        add('waist:', bellows(.98, 1.20, .14, 4), 'rubber', RUBBER, .2)
        add('torso', barrel([(1.17, .15, .14), (1.185, .20, .185), (1.22, .205, .19), (1.225, .215, .20), (1.245, .215, .20), (1.25, .205, .19),
                             (1.33, .212, .197)], ends='-'), longest=.1)
        add('torso', barrel([(1.33, .213, .198), (1.44, .213, .198)], (0, 424 / 512, 1, 510 / 512), ends=''), 'prints', ONE, .1)
        add('torso', barrel([(1.44, .212, .197), (1.49, .205, .19), (1.495, .215, .20), (1.515, .215, .20), (1.52, .205, .19), (1.56, .18, .165),
                             (1.575, .13, .12)], ends='+'), longest=.1)
        add('torso', block((-.36, -.05, 1.52), (.36, .05, 1.58), .015), tint=DARK)
        add('neck:', bellows(1.57, 1.77, .062, 4), 'rubber', RUBBER, .2)
        for side, x in (('l', -1), ('r', 1)):
            p = lambda joint: at[side + joint]
            add(side + 'UpperArm', ball(.085).at(*p('UpperArm')), tint=DARK)
            add(side + 'Shoulder', turned(((.013, .05), (.013, .15)), 8).at(*p('UpperArm')))    # carries the siren
            arm = lambda shape, a=side + 'UpperArm', b=side + 'LowerArm': self.along(shape, a, b)
            add(side + 'UpperArm', arm(bellows(.04, UPPER_ARM - .03, .055, 5)), 'rubber', RUBBER, .2)
            add(side + 'LowerArm', ball(.066).at(*p('LowerArm')), tint=STEEL)
            for y in (-.026, .026):
                add(side + 'LowerArm', self.along(turned(((.021, 0), (.021, FOREARM)), 10).at(0, y, 0), side + 'LowerArm', side + 'Hand'))
            add(side + 'UpperLeg', ball(.078).at(*p('UpperLeg')), tint=DARK)
            add(side + 'UpperLeg', bellows(.53, .90, .062, 6).at(p('UpperLeg')[0], 0, 0), 'rubber', RUBBER, .2)
            add(side + 'LowerLeg', ball(.06).at(*p('LowerLeg')))
            for y in (-.03, .03):
                add(side + 'LowerLeg', turned(((.022, .08), (.022, .48)), 10).at(p('Foot')[0], y, 0))

    # ---- the seven parts

    def head(self):
        add = lambda stage, shape, *look, **more: self.add('head', stage, 'head', shape, *look, **more)
        z, both = 1.955, (0, 1)
        tube = [(-.235, .09, .075, 4), (-.225, .11, .09, 4), (-.12, .15, .125, 4), (-.09, .215, .175, 5), (.12, .235, .19, 6), (.145, .228, .183, 6)]
        add(both, barrel(tube, n=40).at(0, 0, z, pitch=-90), 'enamel', WHITE, longest=.045)
        for x, w, low, high in ((0, .21, .128, .172), (0, .21, -.165, -.118)):
            add(both, block((x - w, .13, z + low), (x + w, .172, z + high), .012), 'enamel', NAVY)
        for x in (-.196, .196):
            add(both, block((x - .024, .13, z - .165), (x + .024, .172, z + .172), .012), 'enamel', NAVY)
        add(both, block((-.20, .135, z - .140), (.20, .1465, z + .150)), 'rubber', BLACK, longest=.2)
        u = np.linspace(0, 1, 11)
        glass = [[(.176 - .352 * a, .142 + .022 * (1 - (2 * a - 1) ** 2) * (1 - (2 * b - 1) ** 2), z - .122 + .252 * b) for a in u] for b in u]
        screen = Shape([facing(skin(glass, [[(a, 1 - b) for a in u] for b in u]), (0, 1, 0))])
        add(both, screen, 'screen', ONE)
        for i in range(6):
            add(both, block((-.15 + i * .022, .168, z - .153), (-.138 + i * .022, .1745, z - .130)), 'rubber', BLACK)
        for x in (.07, .13):
            add(both, turned(((.017, 0), (.015, .018), (0, .02)), 14).at(x, .170, z - .141, pitch=-90), 'steel', GOLD)
        add(both, ball(.008).at(.02, .174, z - .141), 'lamp')
        for x in (-1, 1):
            add(both, turned(((.05, 0), (.05, .02), (.035, .035), (0, .035)), 16).at(x * .225, .0, z, yaw=90 * x, pitch=-90), 'steel', STEEL)
        horn = turned(((.016, -.05), (.02, 0), (.026, .04), (.05, .085), (.072, .10), (.072, .105), (.045, .085), (0, .03)), 20)
        add(both, horn.at(-.285, .03, z + .01, pitch=-90), 'enamel', YELLOW)
        add(both, block((-.30, -.02, z - .005), (-.22, .02, z + .025), .006), 'steel', DARK)
        add(0, swept([(.12, -.12, z + .17), (.17, -.17, z + .32), (.22, -.24, z + .42)], .0045, 6) + ball(.013).at(.22, -.24, z + .42), 'steel')
        add(1, swept([(.12, -.12, z + .17), (.15, -.15, z + .26), (.24, -.10, z + .24), (.29, -.14, z + .16)], .0045, 6), 'steel')
        self.cap(z + .178)
        random = np.random.default_rng(4)
        for i in range(9):     # from where the fist went in
            angle, path = i * .7 + random.uniform(-.2, .2), [np.array((-.06, 0, .03))]
            for _ in range(4):
                angle += random.uniform(-.5, .5)
                path.append(path[-1] + np.array((np.cos(angle), 0, np.sin(angle))) * random.uniform(.02, .05))
            path = [p for p in path if abs(p[0]) < .17 and abs(p[2] - .004) < .12]
            depth = lambda p: .144 + .022 * (1 - (p[0] / .176) ** 2) * (1 - ((p[2] - .004) / .126) ** 2)
            if len(path) > 1:
                self.add('head', 1, 'head', swept([(p[0], depth(p), z + p[2]) for p in path], .0016, 4), 'steel', (.9, .95, 1))
        self.dent('head', ((.20, .06, z + .15), (-1, -.2, -.7), .055, .10), ((-.22, -.02, z - .06), (1, .1, .1), .045, .09),
                  ((-.06, .17, z + .03), (0, -1, 0), .012, .05))
        # What is left: a spring, and the notice that the works forgot to take down.
        t = np.linspace(0, 1, 90)
        spring = [(.045 * np.cos(a * 44), .045 * np.sin(a * 44) + .03 * a, 1.76 + .20 * a) for a in t]
        add(2, turned(((.085, 1.735), (.085, 1.765), (0, 1.77)), 20), 'steel', DARK)
        add(2, swept(spring, .0055, 6), 'steel', STEEL, longest=.3)
        add(2, plate(.26, .132, 'sign').at(0, .042, 1.965, roll=-8), 'prints')
        add(2, block((-.13, .028, 0), (.13, .040, .132), .002).at(0, 0, 1.965, roll=-8), 'enamel', YELLOW)
        for x, y, top in ((.05, .03, 1.90), (-.06, .0, 1.88), (.02, -.06, 1.86)):
            add(2, swept([(x * .6, y, 1.76), (x, y, 1.82), (x * 2, y * 1.5, top - .02), (x * 2.6, y * 2, top - .06)], .006, 6), 'enamel',
                (YELLOW, (.5, .03, .02), BLUE)[top < 1.89 and (1 if top > 1.87 else 2)])

    def cap(self, z):
        """Goes first."""
        add = lambda shape, *look, **more: self.add('cap', 0, 'head', shape, *look, **more)
        tip = dict(pitch=9, roll=4)
        place = lambda shape: shape.at(0, 0, 0, **tip).at(0, .0, z)
        add(place(barrel([(0, .168, .150, 2.3), (.052, .172, .154, 2.3)], (0, 0, 1, 96 / 512), ends='-')), 'prints')
        add(place(barrel([(.050, .174, .156, 2.3), (.062, .195, .176, 2.3), (.088, .236, .215, 2.3), (.104, .238, .218, 2.3), (.118, .20, .18, 2.3),
                          (.124, .0, .0, 2.3)], ends='')),
            'enamel', NAVY)
        a = np.linspace(-1.15, 1.15, 17)
        visor = [[(.168 * np.sin(b) * (1 + .10 * r), .150 * np.cos(b) + .085 * r * np.cos(b * 1.1),
                   .006 - .035 * r * np.cos(b)) for b in a] for r in np.linspace(0, 1, 5)]
        low = [[(x, y, h - .008) for x, y, h in row] for row in visor]
        add(place(Shape([facing(skin(visor), (0, 0, 1)), facing(skin(low), (0, 0, -1)), skin([visor[-1], low[-1]])])), 'polish', BLACK)
        add(place(star(.036, .012).at(0, .178, .062, pitch=8)), 'steel', GOLD)

    def body(self):
        rows = [(1.125, .20, .17, 2.6, .015), (1.135, .235, .205, 2.6, .02), (1.20, .292, .268, 2.6, .04), (1.30, .326, .296, 2.7, .05),
                (1.42, .348, .286, 2.8, .035),
                (1.52, .350, .262, 2.8, .015), (1.59, .315, .222, 2.6, .005), (1.64, .225, .17, 2.4), (1.655, .145, .125, 2.2)]
        add = lambda stage, shape, *look, **more: self.add('body', stage, 'torso', shape, *look, **more)
        both = (0, 1)
        add(both, barrel(rows, (0, 0, 1, 1), ends='+', n=56), 'chest', longest=.035)
        add(both, barrel([(1.118, .215, .185, 2.6, .018), (1.125, .245, .213, 2.6, .02), (1.155, .268, .238, 2.6, .025), (1.16, .25, .22, 2.6, .025)], ends='-'), 'steel', STEEL)
        add(both, turned(((.115, 1.65), (.125, 1.655), (.125, 1.685), (.105, 1.695), (.09, 1.67)), 28), 'steel', STEEL)
        add(both, star(.048, .016, 8).at(-.185, .262, 1.545, yaw=-16, pitch=14), 'steel', GOLD)
        add(both, block((.06, .29, 1.235), (.21, .338, 1.285), .010), 'enamel', DARK)
        add(both, plate(.085, .11, 'ticket', .012, 4).at(0, 0, -.11, pitch=-12).at(.135, .340, 1.262), 'prints')
        for x in (-1, 1):
            add(both, block((x * .20, -.262, 1.33), (x * .10, -.225, 1.49), .01), 'enamel', DARK)
            for i in range(5):
                add(both, block((x * .19, -.268, 1.345 + i * .028), (x * .11, -.262, 1.358 + i * .028)), 'rubber', BLACK)
        self.dent('body', ((.13, .30, 1.45), (0, -1, 0), .085, .115), ((-.25, .20, 1.28), (.7, -.7, 0), .07, .10),
                  ((.28, -.05, 1.52), (-1, 0, 0), .05, .10), crumple=.006)
        torn = barrel([(1.56, .205, .19, 2.6), (1.60, .25, .19, 2.6), (1.635, .20, .155, 2.4), (1.645, .135, .12, 2.2)], ends='+', n=56)
        points = torn[0].points
        points[:, 2] = np.where(points[:, 2] < 1.57, 1.575 + .02 * np.sin(np.arange(len(points)) * 2.1), points[:, 2])
        add(2, torn, 'enamel', NAVY)
        for x, tint in ((-.13, YELLOW), (.08, (.5, .03, .02)), (.15, BLUE)):
            add(2, swept([(x, .13, 1.57), (x, .21, 1.55), (x * 1.1, .225, 1.45), (x * 1.3, .21, 1.36)], .007, 6), 'enamel', tint)
        add(2, swept([(0, .18, 1.27), (0, .25, 1.27), (0, .27, 1.25), (0, .27, 1.21)], .016, 10), 'steel', GOLD)       # the tap
        add(2, block((-.013, .225, 1.275), (.013, .25, 1.37), .006), 'enamel', BLACK)

    def camera(self):
        add = lambda stage, shape, *look, **more: self.add('camera', stage, 'torso', shape, *look, **more)
        both = (0, 1)
        foot = (.23, -.20, 1.57)
        add((0, 1, 2), turned(((.04, 0), (.04, .02), (.02, .035), (0, .035)), 14).at(*foot), 'steel', DARK)
        add(0, swept([foot, (.27, -.23, 1.72), (.335, -.22, 1.88), (.345, -.15, 1.985)], .013, 8), 'rubber', RUBBER)
        add(1, swept([foot, (.27, -.25, 1.70), (.36, -.26, 1.84), (.37, -.18, 1.93)], .013, 8), 'rubber', RUBBER)
        add(2, swept([foot, (.25, -.25, 1.68), (.32, -.33, 1.66), (.35, -.36, 1.54)], .013, 8), 'rubber', RUBBER)
        eye = Shape()
        for s, (x, y, z, tilt) in enumerate(((.345, -.10, 2.02, dict(pitch=-8, yaw=-8)), (.37, -.14, 1.965, dict(pitch=-24, yaw=24, roll=22)))):
            put = lambda shape: shape.at(**tilt).at(x, y, z)
            add(s, put(block((-.042, -.12, -.036), (.042, .12, .044), .012)), 'enamel', WHITE)
            add(s, put(block((-.052, -.10, .046), (.052, .165, .058), .005)), 'enamel', NAVY)
            add(s, put(turned(((.034, 0), (.034, .03), (.028, .032), (.024, .018), (0, .016)), 18).at(0, .115, 0, pitch=-90)), 'polish', BLACK)
            add(s, put(ball(.009).at(.026, .122, .031)), 'lamp')
        self.dent('camera', ((.40, -.10, 1.99), (-1, 0, -.4), .02, .05))

    def siren(self):
        for side, x, light in (('l', -1, 'red'), ('r', 1, 'blue')):
            at = self.at[side + 'UpperArm']
            add = lambda stage, shape, *look, **more: self.add('siren', stage, side + 'Shoulder', shape.at(at[0] + x * .005, at[1], at[2] + .145),
                                                               *look, **more)
            add((0, 1, 2), turned(((.078, 0), (.078, .022), (.070, .030), (0, .030)), 24), 'steel', STEEL)
            dome = ((.064, .028), (.064, .075), (.056, .105), (.035, .125), (0, .132))
            add(0, turned(dome, 24), 'siren.' + light)
            add(1, turned(dome, 24).at(roll=9 * x), 'siren.' + light)
            for i in range(4):
                add((0, 1), swept([(.067 * np.cos(i * 1.571 + .785), .067 * np.sin(i * 1.571 + .785), .03),
                                   (.067 * np.cos(i * 1.571 + .785), .067 * np.sin(i * 1.571 + .785), .085),
                                   (.02 * np.cos(i * 1.571 + .785), .02 * np.sin(i * 1.571 + .785), .137)], .0045, 6), 'steel', STEEL)
            add(2, turned(((.016, .03), (.02, .05), (.012, .062), (0, .064)), 10), 'polish', (.2, .2, .2))
            for i in range(7):
                a = i * .9
                shard = cut_out(((-.014, 0), (.014, 0), (.004 * (i % 3), .03 + .012 * (i % 2))), .003).at(0, .062, .028).at(yaw=np.degrees(a))
                add(2, shard, 'polish', (.5, .03, .02) if x < 0 else (.03, .08, .5))
        self.dent('siren', ((.43, .05, 1.75), (-.5, -.6, -.5), .03, .05), ((-.43, .05, 1.75), (.5, -.6, -.5), .03, .05))

    def shoulder(self, part, side):
        at = self.at[side + 'UpperArm']
        cap = ((.150, -.055), (.158, -.05), (.158, -.02), (.152, .02), (.132, .085), (.095, .125), (0, .145))
        self.add(part, (0, 1), side + 'Shoulder', turned(cap, 30).at(*at), 'enamel', WHITE)
        self.add(part, (0, 1), side + 'Shoulder', turned(((.161, -.05), (.163, -.045), (.163, -.02), (.160, -.015)), 30).at(*at), 'enamel', NAVY)

    def right_arm(self):
        """A fist that says what it wants."""
        self.shoulder('rightArm', 'r')
        upper = lambda shape: self.along(shape, 'rUpperArm', 'rLowerArm')
        lower = lambda shape: self.along(shape, 'rLowerArm', 'rHand')
        both, part = (0, 1), 'rightArm'
        self.add(part, both, 'rUpperArm', upper(turned(((.08, .13), (.104, .135), (.108, .27), (.08, .275)), 24)), 'enamel', NAVY)
        self.add(part, both, 'rLowerArm', lower(turned(((.08, .02), (.10, .025), (.148, .17), (.160, .25), (.152, .275), (.10, .28)), 28)), 'enamel', NAVY)
        for low, high, tint in ((.178, .196, WHITE), (.214, .232, WHITE)):
            r = lambda t: .148 + (t - .17) * .15 + .003
            self.add(part, both, 'rLowerArm', lower(turned(((r(low) - .004, low - .001), (r(low), low), (r(high), high),
                                                            (r(high) - .004, high + .001)), 28)), 'enamel', tint)
        self.add(part, both, 'rLowerArm', lower(turned(((.08, .27), (.085, .275), (.085, .315), (.07, .32)), 20)), 'steel', STEEL)
        turn, offset = limb(self.at['rLowerArm'], self.at['rHand'])
        offset = self.at['rHand']
        hand = lambda shape: shape.scaled(1.28, 1.28, 1.22).moved(turn, offset)
        self.add(part, both, 'rHand', hand(block((-.095, -.125, .005), (.080, .125, .165), .03)), 'enamel', WHITE, longest=.04)
        for i, letter in enumerate('STOP'):
            y = (i - 1.5) * .064
            self.add(part, both, 'rHand', hand(block((-.10, y - .030, .150), (.075, y + .030, .232), .016)), 'enamel', WHITE)
            self.add(part, both, 'rHand', hand(block((.03, y - .028, .085), (.108, y + .028, .226), .014)), 'enamel', WHITE)
            x0, y0, x1, y1 = (c / 512 for c in PRINTS[letter])
            grid = [[(-.085 + .07 * b, y - .026 + .052 * a, .2335) for a in (0, 1)] for b in (0, 1)]
            uv = [[(x0 + (x1 - x0) * a, y0 + (y1 - y0) * b) for a in (0, 1)] for b in (0, 1)]
            self.add(part, both, 'rHand', hand(Shape([facing(skin(grid, uv), (0, 0, 1))])), 'prints')
        for y in (-.064, 0, .064):
            self.add(part, both, 'rHand', hand(block((-.094, y - .004, .140), (.070, y + .004, .222))), 'steel', DARK, longest=.2)
        self.add(part, both, 'rHand', hand(turned(((.012, -.128), (.012, .128)), 10).at(pitch=-90).at(.072, 0, .150)), 'steel', STEEL, longest=.3)
        self.add(part, both, 'rHand', hand(block((-.104, -.085, .03), (-.094, .085, .125), .005)), 'enamel', NAVY)
        for y, x in ((-.07, .045), (.07, .045), (-.07, .11), (.07, .11)):
            self.add(part, both, 'rHand', hand(ball(.007, sides=8).at(-.104, y, x)), 'steel', GOLD, longest=.3)
        self.add(part, both, 'rHand', hand(block((.05, .085, .03), (.125, .150, .10), .018)), 'enamel', WHITE)
        self.add(part, both, 'rHand', hand(block((.095, -.01, .075), (.140, .145, .13), .018)), 'enamel', WHITE)
        elbow, wrist = self.at['rLowerArm'], self.at['rHand']
        self.dent(part, (wrist + turn @ (-.09, .05, .1), turn @ (1, 0, 0), .03, .07),
                  ((elbow + wrist) / 2 + turn @ (-.11, 0, .05), turn @ (1, 0, 0), .045, .08),
                  (self.at['rUpperArm'] + (.06, .12, .06), (-.4, -1, -.4), .05, .09))
        # Underneath: the hand that does the washing up.
        glove = Shape()
        glove += ball(.052).scaled(.62, 1.0, 1.05).at(0, 0, .055)
        glove += turned(((.03, -.05), (.044, -.045), (.036, .0), (.03, .03)), 18)
        for i in range(4):
            y, out = (i - 1.5) * .021, (i - 1.5) * .35
            glove += swept([(0, y, .085), (.004, y + out * .02, .115), (.012, y + out * .045, .145)], (.0115, .0105, .008), 8)
        glove += swept([(.004, .03, .05), (.012, .062, .07), (.014, .078, .092)], (.013, .012, .009), 8)
        self.add(part, 2, 'rHand', hand(glove), 'polish', PINK)

    def left_arm(self):
        """A winch with a claw: for those who leave without paying."""
        self.shoulder('leftArm', 'l')
        upper = lambda shape: self.along(shape, 'lUpperArm', 'lLowerArm')
        lower = lambda shape: self.along(shape, 'lLowerArm', 'lHand')
        both, part = (0, 1), 'leftArm'
        self.add(part, both, 'lUpperArm', upper(turned(((.08, .13), (.104, .135), (.108, .27), (.08, .275)), 24)), 'enamel', NAVY)
        drum = ((.07, .02), (.142, .025), (.146, .05), (.112, .054), (.112, .062))
        self.add(part, both, 'lLowerArm', lower(turned(drum, 28)), 'enamel', YELLOW)
        for i in range(7):
            z = .068 + i * .0155
            a = np.linspace(0, 2 * np.pi, 19)[:-1]
            self.add(part, both, 'lLowerArm', lower(swept([(.114 * np.cos(t), .114 * np.sin(t), z) for t in a], 0.0092, 5, closed=True)), 'rubber', ROPE, .2)
        self.add(part, both, 'lLowerArm', lower(turned(((.11, .172), (.142, .176), (.146, .20), (.11, .204)), 28)), 'enamel', YELLOW)
        self.add(part, both, 'lLowerArm', lower(turned(((.10, .20), (.114, .204), (.096, .28), (.104, .285), (.104, .315), (.065, .318), (.05, .26)), 28)), 'enamel', NAVY)
        for i in range(8):
            a = i * np.pi / 4
            self.add(part, both, 'lLowerArm', lower(block((-.015, .099, .288), (.015, .1065, .312), .001).at(yaw=np.degrees(a))), 'enamel', YELLOW)
        self.claw()
        turn, _ = limb(self.at['lLowerArm'], self.at['lHand'])
        middle = (self.at['lLowerArm'] + self.at['lHand']) / 2
        self.dent(part, (middle + turn @ (.10, .03, .06), turn @ (-1, 0, 0), .045, .08), (self.at['lUpperArm'] + (-.06, .12, .06), (.4, -1, -.4), .05, .09),
                  )
        self.add(part, 2, 'lLowerArm', lower(turned(((.05, .26), (.055, .265), (.055, .31), (0, .312)), 18)), 'steel', DARK)
        rope = [(0, 0, .30), (.01, .01, .36), (.03, .03, .42), (.02, .06, .50), (-.01, .07, .56)]
        self.add(part, 2, 'lLowerArm', lower(swept(rope, (.012, .012, .011, .011, .018), 8)), 'rubber', ROPE)

    def claw(self, part='claw', stages=0):
        turn, _ = limb(self.at['lLowerArm'], self.at['lHand'])
        hand = lambda shape: shape.scaled(1.3, 1.3, 1.25).moved(turn, self.at['lHand'])
        self.add(part, stages, 'lHand', hand(turned(((.03, -.02), (.052, -.005), (.056, .04), (.035, .065), (0, .07)), 18)), 'steel', DARK)
        for i in range(3):
            prong = swept([(0, .035, .02), (0, .092, .055), (0, .118, .125), (0, .092, .205), (0, .030, .245)], (.020, .021, .019, .015, .004), 8)
            self.add(part, stages, 'lHand', hand(prong.at(yaw=i * 120 + 30)), 'steel', STEEL)
            self.add(part, stages, 'lHand', hand(ball(.027).at(0, .05, .028).at(yaw=i * 120 + 30)), 'enamel', YELLOW)

    def legs(self):
        both = (0, 1)
        for side, out in (('l', -1), ('r', 1)):
            x = self.at[side + 'Foot'][0]
            add = lambda stage, bone, shape, *look: self.add('legs', stage, side + bone, shape.at(x, 0, 0), *look, longest=.10)
            add(both, 'UpperLeg', barrel([(.60, .085, .09, 2.2), (.605, .104, .11, 2.2), (.79, .128, .138, 2.3), (.80, .10, .11, 2.3)], n=26), 'enamel', NAVY)
            add(both, 'UpperLeg', block((out * .112, -.022, .62), (out * .134, .022, .785), .004), 'enamel', WHITE)
            add(both, 'LowerLeg', barrel([(.17, .08, .09, 2.4), (.175, .10, .112, 2.4), (.28, .122, .136, 2.4, -.004), (.42, .114, .126, 2.4, 0),
                                          (.43, .09, .10, 2.4)], n=28), 'enamel', NAVY)
            add(both, 'LowerLeg', ball(.10, sides=16).scaled(1, .78, 1).at(0, .045, .485), 'enamel', WHITE)
            add(both, 'LowerLeg', block((-.022, .11, .20), (.022, .146, .40), .006), 'enamel', WHITE)
            # Boots of a size that the force doesn't stock.
            add(both, 'Foot', barrel([(.0, .112, .195, 3, .045), (.036, .118, .202, 3, .045)], n=26), 'rubber', (.018, .017, .016))
            add(both, 'Foot', barrel([(.036, .108, .185, 3, .04), (.08, .110, .178, 3, .033), (.13, .098, .135, 2.6, .005),
                                      (.18, .100, .112, 2.3, -.01), (.215, .112, .122, 2.3, -.01), (.222, .085, .095, 2.3, -.01)], n=26),
                'polish', (.02, .019, .02))
            toe = ball(.112, 0, 90).scaled(1.0, .95, .92)
            add(both, 'Foot', toe.at(0, .145, .036), 'steel', STEEL)
            for i in range(4):
                add(both, 'Foot', swept([(-.045, .112 - i * .014, .140 + i * .02), (.045, .112 - i * .014, .140 + i * .02)], .007, 6), 'rubber', WHITE)
            self.dent('legs', ((x + .02, .11, .30), (0, -1, .2), .05, .07), ((x + out * .09, .03, .70), (-out, 0, 0), .04, .07)) if side == 'r' else None
            # Nobody was ever meant to see these.
            for i in range(7):
                z = .09 + i * .032
                add(2, 'LowerLeg', turned(((.062, z), (.068, z + .004), (.068, z + .028), (.062, z + .032)), 18), 'rubber',
                    ((.62, .05, .04), (.75, .72, .66))[i % 2])
            add(2, 'Foot', ball(.068, sides=16).scaled(.95, 1.15, .95).at(0, -.005, .066), 'rubber', (.75, .72, .66))
            add(2, 'Foot', ball(.066, sides=16).scaled(.9, 1.9, .72).at(0, .085, .047), 'rubber', (.62, .05, .04))
            add(2, 'Foot', ball(.024, sides=12).at(out * -.022, .195, .058), 'polish', (.80, .50, .36))     # a toe
