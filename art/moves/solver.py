"""From a pose to the joints.

A pose is a dictionary of what one would tell an actor: where the pelvis is, how the spine bends, where hands and feet go.
Lengths are metres of somebody 1.80 m tall, angles degrees; whatever is missing keeps its usual value.

    root, turn                where the figure stands and how far it is turned left
    pelvis, hips              offset from standing; (bend forwards, roll left, turn left)
    spine, head, gaze         the same three angles; `gaze` holds the head in the world as far as `gaze_weight` says
    lying                     1: the trunk rests on the floor whatever the pelvis' height says

and for each side, with l_ or r_ in front:

    hand, elbow               where the wrist is and which way the elbow points, from the root; `on_torso` and `on_head` tie both to the body
    wrist                     twist, bend, sideways; or `aimed` 1 with `fingers_to` and `palm_to` as directions
    fist, thumb               0 open to 1 closed; `fingers` (index to little) and `spread` for each finger; `holds` 1 lays the thumb around a thing
    shoulder                  up, forwards
    foot, foot_turn           the sole's place from the root; toes down, toes out, roll. `foot_world` stays when the root moves
    knee                      how far it points outwards, or a direction
    kneels                    1: the knee is on the floor at `knee_at`, the shin lies along `shin_to`

The solver keeps soles, knees, palms and the trunk above the floor, raises heels and lowers the pelvis when a leg is too short.
"""
import math

import numpy as np

from turns import X, Y, Z, about, axes, between, cross, lean, quaternion, unit, v

BALL, HEEL = v(0, -.13, -.055), v(0, .062, -.085)  # of the foot, from the ankle
ANKLE = v(0, 0, .085)
CURL = (106, 140, 40)                               # a closed finger's three joints
THUMB = ((.88, 0, -.47), (.60, .80, -.05), (0, .98, .15))  # a closed thumb's: along the hand, to the little finger, out of the back
AROUND = ((.14, -.14, -.98), (.42, .12, -.90), (.90, .12, -.42))     # the same around something as thick as a bottle
STRAIGHT = .997                                    # a leg is never quite stretched


class Solver:
    def __init__(self, bones, skin):
        """`bones`: name -> (parent, place, rest axes; y runs along the bone). `skin`: name -> points that this bone mostly carries."""
        self.names = list(bones)
        self.parent = {name: bone[0] for name, bone in bones.items()}
        self.head = {name: bone[1] for name, bone in bones.items()}
        self.rest = {name: bone[2] for name, bone in bones.items()}
        self.trunk = [(name, _some(skin[name] - self.head[name], 160)) for name in ('pelvis', 'waist', 'torso', 'head')]
        self.soles = {side: skin[side + 'Foot'][::2] - self.head[side + 'Foot'] for side in 'lr'}
        self.toes = {side: skin[side + 'Toe'][::2] - self.head[side + 'Toe'] for side in 'lr'}
        self.palm = np.array([(along, across, thick) for along in (.03, .09, .15, .20) for across in (-.04, .04) for thick in (-.022, .022)])
        self.curl_axis = {}
        for side, sign in (('l', 1), ('r', -1)):
            along = self._arm_direction(side)
            back = unit(cross(along, Y)) * sign
            for finger in ('Index', 'Middle', 'Ring', 'Pinky'):
                for joint in '123':
                    name = side + finger + joint
                    axis = self.rest[name][:, 0]
                    self.curl_axis[name] = axis if axis @ cross(self.rest[name][:, 1], -back) > 0 else -axis

    def solve(self, pose):
        """How every joint is turned from its rest, and where it is."""
        return _Figure(self, pose).solved()

    def _arm_direction(self, side):
        return unit(self.head[side + 'LowerArm'] - self.head[side + 'UpperArm'])

    def length(self, a, b):
        return np.linalg.norm(self.head[b] - self.head[a])

    def below(self, side, foot, pitch):
        """The shoe's lowest point against the ankle."""
        lowest = (self.soles[side] @ foot[2]).min()
        toe = foot @ about(X, toe_bend(pitch))
        ball = foot @ (self.head[side + 'Toe'] - self.head[side + 'Foot'])
        return float(min(lowest, ball[2] + (self.toes[side] @ toe[2]).min()))


def _some(points, count):
    return points if len(points) <= count else points[np.linspace(0, len(points) - 1, count).astype(int)]


def toe_bend(pitch):
    """Toes stay on the ground while the heel rises."""
    return -min(max(pitch, 0) * .95, 66) * min(1, max(0, (130 - pitch) / 40))


def two_bones(start, end, first, second, pole, floor=None, soft=False):
    """Directions of both bones, the joint between them and its pole. The joint swivels to stay above `floor`."""
    way = end - start
    distance, whole = math.sqrt(way @ way), first + second
    if soft:  # the last bit of an arm's reach comes gently, or the elbow snaps
        ease = .03 * whole
        limit = whole * .999 - ease
        if distance > limit:
            distance = limit + ease * (1 - math.exp(-(distance - limit) / ease))
    distance = max(min(distance, whole * .9995), abs(first - second) * 1.02 + .01)
    way = unit(way)
    pole = unit(pole - way * (pole @ way))
    share = np.clip((first ** 2 + distance ** 2 - second ** 2) / (2 * first * distance), -1, 1)
    radius, middle = math.sqrt(1 - share ** 2) * first, start + way * share * first
    if floor is not None and (middle + pole * radius)[2] < floor and radius > 1e-4:
        other = cross(way, pole)
        reach, angle = math.hypot(pole[2], other[2]), math.atan2(other[2], pole[2])
        away = math.acos(min(1, max(-1, (floor - middle[2]) / (radius * reach + 1e-9))))
        turn = min(((a + math.pi) % (2 * math.pi) - math.pi for a in (angle + away, angle - away)), key=abs)
        pole = pole * math.cos(turn) + other * math.sin(turn)
    joint = middle + pole * radius
    return unit(joint - start), unit(start + way * distance - joint), joint, pole


class _Figure:
    """One pose being solved: trunk first, then the feet, which may move it, then arms and legs."""

    def __init__(self, rig, pose):
        self.rig, self.pose, self.frames, self.places = rig, pose, {}, {}

    def get(self, name, usual):
        return np.asarray(self.pose.get(name, usual), float)

    def number(self, name, usual=0.0):
        return float(self.pose.get(name, usual))

    def chain(self, name, turn=np.eye(3)):
        parent = self.rig.parent[name]
        self.frames[name] = self.frames[parent] @ turn
        self.places[name] = self.places[parent] + self.frames[parent] @ (self.rig.head[name] - self.rig.head[parent])

    def solved(self):
        self.root, self.facing = self.get('root', (0, 0, 0)), about(Z, self.number('turn'))
        self.frames['root'], self.places['root'] = self.facing, self.root
        self._trunk()
        lift = self._off_the_floor()
        feet, kneeling = {}, []
        for side, sign in (('l', 1), ('r', -1)):
            feet[side], lift = self._plant(side, sign, lift, kneeling)
        if kneeling:
            lift += max(kneeling)
        for name in ('pelvis', 'waist', 'torso', 'neck', 'head'):
            self.places[name] = self.places[name] + v(0, 0, lift)
        for side, sign in (('l', 1), ('r', -1)):
            self.chain(side + 'Eye')
            self._arm(side, sign)
            self._leg(side, sign, *feet[side])
        return self.frames, self.places

    # ---- trunk

    def _trunk(self):
        rig = self.rig
        self.places['pelvis'] = self.root + self.facing @ (rig.head['pelvis'] + self.get('pelvis', (0, 0, 0)))
        self.frames['pelvis'] = self.facing @ lean(self.get('hips', (0, 0, 0)))
        spine = self.get('spine', (0, 0, 0))
        self.chain('waist', lean(spine * .45))
        self.chain('torso', lean(spine * .55))
        head = self.frames['torso'] @ lean(self.get('head', (0, 0, 0)))
        held = self.number('gaze_weight', 1 if 'gaze' in self.pose else 0)
        if held > 0:
            head = between(head, self.facing @ lean(self.get('gaze', (0, 0, 0))), held)
        self.chain('neck')
        self.frames['neck'] = between(self.frames['torso'], head, .45)
        self.chain('head')
        self.frames['head'] = head

    def _off_the_floor(self):
        """How far the trunk has to rise so that none of it is under the floor; lying figures also come down to it."""
        lying = self.number('lying')
        if self.places['pelvis'][2] >= .75 and not lying:
            return 0.0
        lowest = min(float((points @ self.frames[name][2]).min() + self.places[name][2]) for name, points in self.rig.trunk)
        return -lowest if lowest < 0 else -lowest * lying

    # ---- legs

    def _plant(self, side, sign, lift, kneeling):
        """Finds the ankle. Too short a leg first raises the heel, then lowers the pelvis."""
        rig, upper = self.rig, side + 'UpperLeg'
        thigh, shin = rig.length(upper, side + 'LowerLeg'), rig.length(side + 'LowerLeg', side + 'Foot')
        hip = self.places['pelvis'] + self.frames['pelvis'] @ (rig.head[upper] - rig.head['pelvis']) + v(0, 0, lift)
        if side + '_foot_world' in self.pose:
            sole = self.facing.T @ (self.get(side + '_foot_world', None) - self.root)
        else:
            sole = self.get(side + '_foot', (.095 * sign, 0, 0))
        pitch, out, roll = (*self.get(side + '_foot_turn', (0, 6)), 0)[:3]
        heading, kneels = self.facing @ about(Z, sign * out), self.number(side + '_kneels')

        def ankle(pitch):
            foot = heading @ about(Y, sign * roll) @ about(X, pitch)
            place = self.root + self.facing @ (sole + ANKLE)
            support = BALL if pitch > 0 else HEEL if pitch < 0 else None
            if support is not None:
                place = place + heading @ support - foot @ support
            return place + v(0, 0, max(0, -(rig.below(side, foot, pitch) + place[2]))), foot

        place, foot = ankle(pitch)
        longest = (thigh + shin) * STRAIGHT
        if kneels < .5 and pitch >= 0 and not self.pose.get('flat_heels') and np.linalg.norm(place - hip) > longest:
            low, high = pitch, max(pitch, 55)
            if np.linalg.norm(ankle(high)[0] - hip) < np.linalg.norm(place - hip) - .02:  # a foot in front gains nothing by it
                for _ in range(9):
                    middle = (low + high) / 2
                    low, high = (middle, high) if np.linalg.norm(ankle(middle)[0] - hip) > longest else (low, middle)
                pitch = high
                place, foot = ankle(pitch)
        beside = math.hypot(place[0] - hip[0], place[1] - hip[1])
        if kneels < .5 and beside < longest * .96 and self.pose.get('sinks', True):
            need = place[2] + math.sqrt(longest ** 2 - beside ** 2) - hip[2]
            if need < 0 and hip[2] > place[2]:
                lift += need
        if kneels > 0:  # a knee on the floor carries the hip at the thigh's length
            knee = self._knee(side, sign)
            beside = math.hypot(knee[0] - hip[0], knee[1] - hip[1])
            up = knee[2] + math.sqrt(max(thigh ** 2 - beside ** 2, 0)) - hip[2]
            if knee[2] < .09:
                kneeling.append(up * kneels * (1 if up > 0 else self.number('kneeling')))
        return (place, foot, pitch, heading, kneels), lift

    def _knee(self, side, sign):
        return self.root + self.facing @ self.get(side + '_knee_at', (.1 * sign, 0, .06))

    def _leg(self, side, sign, ankle, foot, pitch, heading, kneels):
        rig, upper, lower = self.rig, side + 'UpperLeg', side + 'LowerLeg'
        thigh, shin = rig.length(upper, lower), rig.length(lower, side + 'Foot')
        self.chain(upper)
        hip, outwards = self.places[upper], self.get(side + '_knee', .05)
        if outwards.ndim == 0:
            pole = _swing(unit(ankle - hip)) @ heading @ v(outwards * sign, -1, 0)
        else:
            pole = self.facing @ outwards
        if kneels > 0:
            knee = hip + unit(self._knee(side, sign) - hip) * thigh
            end = knee + self.facing @ unit(self.get(side + '_shin_to', (0, 1, 0))) * shin
            end[2] = max(end[2], -rig.below(side, foot, pitch))
            ankle = ankle * (1 - kneels) + end * kneels
            pole = unit(pole) * (1 - kneels) + unit(knee - (hip + end) / 2) * kneels
        first, second, knee, pole = two_bones(hip, ankle, thigh, shin, pole, floor=.06)
        self._point(upper, lower, first, second, pole, axes(-Z, -Y))
        self.places[lower], self.places[side + 'Foot'] = knee, knee + second * shin
        self.frames[side + 'Foot'] = foot
        self.chain(side + 'Toe', about(X, self.number(side + '_toe', toe_bend(pitch))))

    def _point(self, first_name, second_name, first, second, pole, rest):
        """Turns two bones into their directions, both hinged about the same axis."""
        self.frames[first_name] = axes(first, pole) @ rest.T
        hinge = unit(cross(first, pole))
        self.frames[second_name] = np.stack((second, hinge, cross(second, hinge)), 1) @ rest.T

    # ---- arms

    def _arm(self, side, sign):
        rig, upper, lower, hand = self.rig, side + 'UpperArm', side + 'LowerArm', side + 'Hand'
        up, forwards = self.get(side + '_shoulder', (0, 0))
        self.chain(side + 'Shoulder', about(Z, -sign * forwards) @ about(Y, -sign * up))
        self.chain(upper)
        lengths, along = (rig.length(upper, lower), rig.length(lower, hand)), rig._arm_direction(side)
        target, torso, head = self.get(side + '_hand', (.26 * sign, -.04, .86)), self.number(side + '_on_torso'), self.number(side + '_on_head')
        elbow = self.get(side + '_elbow', (.35 * sign, 1, -.3))
        end = (self.root + self.facing @ target) * (1 - torso) + (self.places['torso'] + self.frames['torso'] @ (target - v(0, 0, 1.2))) * torso
        pole = (self.frames['torso'] @ elbow) * torso + (self.facing @ elbow) * (1 - torso)
        if head > 0:
            end = end * (1 - head) + (self.places['head'] + self.frames['head'] @ (target - rig.head['head'])) * head

        def reach(end, soft):
            first, second, joint, bent = two_bones(self.places[upper], end, *lengths, pole, floor=.045, soft=soft)
            self._point(upper, lower, first, second, bent, axes(along, Y))
            self.places[lower], self.places[hand] = joint, joint + second * lengths[1]

        reach(end, soft=True)
        back = unit(cross(along, Y))
        twist, bend, aside = self.get(side + '_wrist', (0, 0, 0))
        turned = self.frames[lower] @ about(along, -sign * twist) @ about(Y, sign * bend) @ about(back, aside)
        aimed = self.number(side + '_aimed')
        if aimed > 0:
            carrier = between(between(self.facing, self.frames['torso'], torso), self.frames['head'], head)
            wanted = carrier @ axes(self.get(side + '_fingers_to', (0, -1, 0)), -self.get(side + '_palm_to', (0, 0, -1)))
            turned = between(turned, wanted @ axes(along, back * sign).T, aimed)
        if self.places[hand][2] < .25:  # lift the wrist until the palm lies on the floor
            lowest = (self.palm_points(along, back) @ turned.T)[:, 2].min()
            under = self.places[hand][2] + min(float(lowest), -.02)
            if under < 0:
                reach(self.places[hand] - v(0, 0, under), soft=False)
        q = quaternion(self.frames[lower].T @ turned)
        q = q if q[3] >= 0 else -q
        twisted = (math.degrees(2 * math.atan2(q[:3] @ along, q[3])) + 180) % 360 - 180
        self.frames[hand] = turned
        self.frames[lower] = self.frames[lower] @ about(along, twisted * .5)  # the forearm takes half the twist
        self._fingers(side, sign, along, back * sign)

    def palm_points(self, along, back):
        return self.rig.palm @ np.stack((along, Y, back))

    def _fingers(self, side, sign, along, back):
        fist = self.number(side + '_fist', .25)
        fingers, spread = self.pose.get(side + '_fingers'), self.get(side + '_spread', (0, 0, 0, 0))
        for i, finger in enumerate(('Index', 'Middle', 'Ring', 'Pinky')):
            closed = float(fingers[i]) if fingers is not None else fist * (1 + .05 * i * (1 - fist))
            for joint, most in enumerate(CURL, 1):
                name = f'{side}{finger}{joint}'
                apart = about(back, -spread[i] * sign) if joint == 1 else np.eye(3)
                self.chain(name, apart @ about(self.rig.curl_axis[name], most * closed))
        closed, rest = min(1, max(-.6, self.number(side + '_thumb', fist))), np.stack((along, Y, back), 1)
        holds = self.number(side + '_holds')
        for joint, (across, around) in enumerate(zip(THUMB, AROUND), 1):
            name = f'{side}Thumb{joint}'
            straight, bent = self.rig.rest[name][:, 1], rest @ unit(v(*across) * (1 - holds) + v(*around) * holds)
            axis = cross(straight, bent)
            size = math.sqrt(axis @ axis)
            self.chain(name)
            self.frames[name] = self.frames[side + 'Hand'] @ about(axis / max(size, 1e-9), math.degrees(math.atan2(size, straight @ bent)) * closed)


def _swing(way):
    """The shortest turn from straight down to `way`: without it a knee bends backwards in a kick."""
    axis = cross(-Z, way)
    size = math.sqrt(axis @ axis)
    return about(axis / size, math.degrees(math.atan2(size, -way[2]))) if size > 1e-6 else np.eye(3)
