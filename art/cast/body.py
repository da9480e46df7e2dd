"""The human body as distance fields. Everybody is drawn 1.80 m tall with the same joints; `Person` says how he differs."""
from dataclasses import replace

import numpy as np

from fields import Profile, box, cone, ellipsoid, mirrored, overlap, step, union, v

DIAGONAL = np.sqrt(.5)
ARM_ALONG, ARM_BACK, ARM_OUT = v(DIAGONAL, 0, -DIAGONAL), v(0, 1, 0), v(DIAGONAL, 0, DIAGONAL)  # arms rest 45° down
ARM_AXES = np.stack((ARM_ALONG, ARM_BACK, ARM_OUT))
SHOULDER_HEIGHT, SHOULDER_DEPTH = 1.43, .012
UPPER_ARM, FOREARM = .285, .255
WRIST = UPPER_ARM + FOREARM
HIP_WIDTH, HIP_HEIGHT, KNEE_HEIGHT, ANKLE_HEIGHT = .095, .92, .50, .085
HEAD_CENTRE = v(0, -.022, 1.672)


class Body:
    def __init__(self, person):
        if any(layer.cut in ('suit', 'coat', 'robe') for layer in person.wears[1:]):
            person = replace(person, tucked=True)  # or a shirt's tail would show below the buttons, and cut through a coat where the hip bends
        self.person = person
        woman, girth, muscle = float(person.woman), person.girth - .25, person.muscle - .5
        self.woman, self.girth, self.muscle = woman, girth, muscle
        self.shoulder = v(.172 - .018 * woman + .008 * muscle + person.shoulders, SHOULDER_DEPTH, SHOULDER_HEIGHT)
        self.hand_size = person.hands * (1 - .1 * woman)
        self.head_size = person.head * (1 - .055 * woman)
        self.head_centre = HEAD_CENTRE + (0, 0, .007 * woman)  # on a longer neck
        self._torso, self.arm_radius, self.leg_radius = self._torso_profile(), self._arm_profile(), self._leg_profile()

    def _torso_profile(self):
        """Half width, depth to the front, depth to the back by height."""
        g, m, wide = self.girth, self.muscle, self.person.shoulders

        def mix(man, woman):
            return man + (woman - man) * self.woman

        return Profile(
            (.80, mix(.135, .145), .098, .105),
            (.87, mix(.162, .174) + .05 * g, .107 + .06 * g, mix(.112, .125) + .03 * g),
            (.95, mix(.168, .182) + .07 * g, .106 + .11 * g, mix(.113, .125) + .04 * g),
            (1.03, mix(.158, .156) + .10 * g, .106 + .18 * g, mix(.100, .095) + .05 * g),
            (1.11, mix(.155, .126) + .10 * g - .01 * m, .105 + .19 * g, mix(.092, .080) + .05 * g),
            (1.20, mix(.165, .131) + .07 * g + .014 * m + .3 * wide, .110 + .12 * g + .005 * m, mix(.100, .085) + .04 * g),
            (1.29, mix(.177, .146) + .04 * g + .030 * m + .7 * wide, mix(.122, .104) + .04 * g + .02 * m, mix(.112, .094) + .03 * g + .015 * m),
            (1.37, mix(.177, .148) + .02 * g + .032 * m + .9 * wide, mix(.112, .092) + .02 * g + .02 * m, mix(.115, .095) + .02 * g + .02 * m),
            (1.43, mix(.150, .128) + .02 * m + .8 * wide, .080 + .01 * m, mix(.100, .084) + .01 * m),
            (1.475, .098, .052, .078), (1.51, .064, .044, .062), (1.56, .05, .04, .05))

    def _arm_profile(self):
        g, m, slim = self.girth, self.muscle, 1 - .2 * self.woman
        return Profile(
            (-.06, .050 * slim + .014 * m + .008 * g), (0, .062 * slim + .019 * m + .012 * g), (.05, .060 * slim + .020 * m + .014 * g),
            (.11, .052 * slim + .018 * m + .016 * g), (.17, .050 * slim + .019 * m + .016 * g), (.23, .043 * slim + .010 * m + .014 * g),
            (UPPER_ARM, .038 * slim + .005 * m + .01 * g), (.335, .044 * slim + .013 * m + .01 * g), (.39, .042 * slim + .011 * m + .01 * g),
            (.46, .033 * slim + .005 * m + .006 * g), (WRIST, .027 * (1 - .12 * self.woman)), (.60, .026))

    def _leg_profile(self):
        """Radius, and how far the middle lies behind the joints."""
        g, m = self.girth, self.muscle
        return Profile(
            (0, .040, 0), (.09, .040, .006), (.16, .043, .008), (.26, .052 + .004 * m, .016), (.36, .060 + .008 * m + .01 * g, .016),
            (.44, .056 + .01 * g, .004), (.50, .058 + .01 * g, -.002), (.57, .062 + .015 * g, 0), (.70, .077 + .03 * g + .008 * m, 0),
            (.82, .083 + .004 * self.woman + .035 * g + .008 * m + .004 * self.woman, 0), (.95, .081 + .007 * self.woman + .035 * g, 0))

    # ---- trunk and limbs; `offset` makes room for cloth

    def torso(self, p, offset=0):
        width, front, back = self._torso(p[:, 2])
        depth, width = np.where(p[:, 1] < 0, front, back) + offset, width + offset
        q = ((np.abs(p[:, 0]) / width) ** 2.4 + (np.abs(p[:, 1]) / depth) ** 2.4) ** (1 / 2.4)
        out = np.maximum((q - 1) * np.minimum(width, depth), np.maximum(.825 - p[:, 2], p[:, 2] - 1.56))
        side = mirrored(p)
        if self.woman:
            out = union(out, ellipsoid(side, (.066, -.078, 1.285), (.058 + offset, .062 + offset, .060 + offset)), .03)
        else:
            muscle = self.person.muscle
            chest = ellipsoid(side, (.075, -.072 - .01 * muscle, 1.325), (.072 + offset, .036 + .02 * muscle + offset, .048 + offset))
            out = union(out, chest, .03)
        seat = ellipsoid(side, (.078, .055, .91), (.080 + offset, .073 + offset + .012 * self.woman, .085 + offset))
        out = union(out, seat, .04)
        if self.woman:
            out = union(out, cone(side, (.03, .028, 1.468), (self.shoulder[0] - .008, .016, 1.432), .030 + offset, .040 + offset), .04)
        else:
            out = union(out, cone(side, (.03, .03, 1.50), (self.shoulder[0], .02, 1.445), .040 + offset + .022 * self.muscle, .045 + offset), .05)
        collar_bone = cone(side, (.014, -.038, 1.443), (self.shoulder[0] - .03, -.016, 1.462), .0080 + offset, .0080 + offset)
        out = union(out, collar_bone, .014)
        if self.person.belly:
            size = self.person.belly
            radii = (.135 + .05 * size + offset, .09 + .055 * size + offset, .125 + .04 * size + offset)
            belly = ellipsoid(p, (0, -.045 - .075 * size, 1.035), radii)
            out = union(out, belly, .07)
        return out

    def on_arm(self, p):
        """Along the arm from the shoulder, towards the back, out of the back of the hand."""
        return (mirrored(p) - self.shoulder) @ ARM_AXES.T

    def arm(self, p, offset=0, radius=None):
        q = self.on_arm(p)
        flat = step(.42, .56, q[:, 0]) * .25  # the wrist is wider than thick
        out = np.hypot(q[:, 1] / (1 + flat * .6), q[:, 2] / (1 - flat)) - (radius or self.arm_radius)(q[:, 0]) - offset
        return overlap(out, np.maximum(-.07 - q[:, 0], q[:, 0] - .60), .02)

    def leg(self, p, offset=0, radius=None):
        around, behind = (radius or self.leg_radius)(p[:, 2])
        out = np.hypot(np.abs(p[:, 0]) - HIP_WIDTH, p[:, 1] - behind) - around - offset
        return np.maximum(out, np.maximum(p[:, 2] - .97, .02 - p[:, 2]))

    def neck(self, p):
        radius = .058 - .014 * self.woman + .014 * self.muscle * (1 - self.woman) + .02 * self.girth
        return cone(p, (0, .022, 1.40), (0, 0, 1.657), radius + .004, radius - .003)  # as far as into the skull: its round end would show below

    # ---- hands

    def on_hand(self, p):
        """From the wrist along the fingers, from index to little finger, out of the back; as if the hand had no extra size."""
        return (self.on_arm(p) - (WRIST, 0, 0)) / self.hand_size

    def fingers(self):
        """Index to little finger, then the thumb: four points from knuckle to tip, and the radius. In the space of `on_hand`."""
        out = []
        for x, y, length, spread, radius in ((.085, -.0340, .073, -.10, .0110), (.085, -.0112, .082, -.02, .0112),
                                             (.082, .0116, .076, .06, .0108), (.075, .0335, .060, .15, .0097)):
            base, way = v(x, y, .003), v(np.cos(spread), np.sin(spread), -.06)
            out.append((base, base + way * length * .45, base + way * length * .75, base + way * length * .97 - way * radius * .5, radius))
        base, way, tip = v(.018, -.030, -.008), v(.72, -.66, -.2), v(.86, -.46, -.2)
        out.append((base, base + way * .040, base + way * .040 + tip * .034, base + way * .040 + tip * .058, .0124))
        return out

    def hand(self, p):
        q = self.on_hand(p)
        out = cone(q, (-.03, 0, 0), (.02, 0, 0), .024, .022)
        out = union(out, box(q, (.050, -.001, .002), (.040, .0425, .0150), .013), .02)
        out = union(out, ellipsoid(q, (.030, -.026, -.006), (.032, .020, .017)), .012)       # ball of the thumb
        out = union(out, ellipsoid(q, (.036, .030, -.007), (.034, .013, .012)), .012)
        fingers = None
        for a, b, c, d, radius in self.fingers():
            finger = union(cone(q, a, b, radius * 1.06, radius * .97), cone(q, b, c, radius * 1.02, radius * .93), .002)
            finger = union(finger, cone(q, c, d, radius * .98, radius * .84), .002)
            fingers = finger if fingers is None else np.minimum(fingers, finger)
        out = union(out, fingers, .007)
        for a, b, c, d, radius in self.fingers()[:4]:
            out = union(out, ellipsoid(q, a + (.001, 0, .0045), (.011, .0085, .0085)), .007)  # knuckles
        return out * self.hand_size

    def skin(self, p):
        """Neck, chest, arms and hands in one piece."""
        trunk = union(self.torso(p), self.arm(p), .05)
        return union(union(self.neck(p), trunk, .045), self.hand(p), .012)

    # ---- head: in its own space, so that a caricature's big head needs no other figures

    def to_head(self, p):
        return (p - self.head_centre) / self.head_size

    def from_head(self, p):
        return p * self.head_size + self.head_centre

    def head(self, p):
        face, side = self.person, mirrored(p)
        jaw, nose = face.jaw * (1 - .10 * self.woman) + .05 * self.girth, face.nose * (1 - .16 * self.woman)
        brow, chin = face.brow * (1 - .55 * self.woman), face.chin
        nostril, lips = face.nose_width * (1 - .22 * self.woman), face.lips * (1 + .5 * self.woman)
        out = ellipsoid(side, (0, .020, .043), (.079, .098, .086))
        soft = self.woman  # a shorter, narrower lower face
        out = union(out, ellipsoid(side, (0, -.022, -.030), ((.069 - .008 * soft) * (.7 + .3 * jaw), .072 - .002 * soft, .088 - .015 * soft)), .04)
        corner = .043 * jaw - .007 * soft, 0, -.056 + .008 * soft
        tip = .011 * jaw - .003 * soft, -.064, -.095 - .008 * (chin - 1) + .011 * soft
        out = union(out, cone(side, corner, tip, .0215 - .0048 * soft, .0195 - .0052 * soft), .03)
        out = union(out, ellipsoid(side, (.043, -.054, -.018 + .004 * soft), (.026, .028, .022 + .012 * face.girth - .003 * soft)), .03)
        out = union(out, cone(side, (.010, -.082 - .004 * brow, .031), (.050, -.062 - .003 * brow, .033), .0095 + .003 * brow, .0080), .024)
        out = union(out, ellipsoid(side, (.034 - .002 * soft, -.046, -.030 + .003 * soft), (.030 + .006 * self.girth, .034 + .004 * soft, .036)), .03)
        socket = np.linalg.norm(side - v(.0325, -.0995, .008 + .003 * soft), axis=1)
        out = overlap(out, (.0200 - .0030 * soft) * face.eyes - socket, .018)
        out = union(out, cone(side, (0, -.083, .026), (0, -.094 - .020 * nose, -.012 - .004 * nose), .0075 * nostril, .0135 * nostril), .012)
        out = union(out, ellipsoid(side, (.0125 * nostril, -.096 - .006 * nose, -.018 - .003 * nose), (.009 * nostril, .012, .009)), .006)
        out = union(out, ellipsoid(side, (0, -.071, -.054), (.034, .024, .026)), .02)
        out = union(out, cone(side, (.004, -.0925, -.0490), (.021, -.083, -.0530), .0042 + .0022 * lips, .0022), .005)
        out = union(out, cone(side, (0, -.0915, -.0605), (.017, -.084, -.0575), .0048 + .0026 * lips, .0025), .005)
        chin = chin * (1 - .2 * self.woman)
        ball = 0, -.076 - .007 * chin, -.093 - .010 * (chin - 1) + .006 * soft
        out = union(out, ellipsoid(side, ball, (.019 * (.7 + .3 * chin), .016, .015)), .018)
        if face.girth > .7:  # a double chin
            out = union(out, ellipsoid(side, (0, -.030, -.100), (.050, .045, .026 + .012 * (face.girth - .7))), .02)
        return out

    def folds(self, p, depth):
        """Cloth is never quite even. What looks like folds is painted: see folds.py."""
        seed, depth = self.person.seed, depth * .35
        return depth * (.6 * np.sin(p[:, 2] * 52 + np.abs(p[:, 0]) * 38 + 2 * np.sin(p[:, 1] * 18 + seed))
                        + .5 * np.sin(p[:, 2] * 31 - p[:, 0] * 44 + p[:, 1] * 30 + seed))
