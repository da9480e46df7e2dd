"""States that last: one loop for each thing that can happen to a patron."""
import math

from bar import EASY
from clips import add, both, looped, pulse, waves
from stances import IDLE
from turns import v


def choking(pose, frame, phase):
    s = waves(phase)
    pose.update(both(on_torso=1, aimed=1, fingers_to=(-.75, .35, .55), palm_to=(-.3, 1, 0), elbow=(1, -.1, -.7), fist=.45, shoulder=(14, 8)))
    pose.update(l_hand=(.11, -.185, 1.455 + .008 * s(5)), r_hand=(-.11, -.175, 1.44 + .008 * s(5, 1)),
                spine=(20 + 10 * s(2) + 2 * s(9), 6 * s(), 5 * s()),
                gaze=(-6 + 12 * s(2, 1) + 3 * s(9), 8 * s(1, .7), 8 * s(3)), pelvis=(.035 * s(), .04, -.10 - .025 * s(2)), hips=(6, 5 * s(), 8 * s()),
                l_foot=(.17, -.06, 0), r_foot=(-.17, .08, 0))


def blinded(pose, frame, phase):
    """One hand rubs the eyes, the other feels the way."""
    s = waves(phase)
    pose.update(l_hand=(.10 + .012 * s(7), -.245, 1.655 + .012 * s(7, 1.5)), l_on_head=1, l_on_torso=0, l_aimed=1, l_fingers_to=(-.8, .1, .55),
                l_palm_to=(-.1, 1, 0), l_elbow=(1, -.3, -.5), l_fist=.75, l_shoulder=(12, 8),
                r_hand=(-.24 + .20 * s(), -.58, 1.26 + .08 * s(2)), r_on_torso=0, r_aimed=1, r_fingers_to=(-.1 + .2 * s(), -1, .5),
                r_palm_to=(0, -.6, -1), r_fist=.08, r_thumb=.05, r_elbow=(-1, .2, -.6),
                spine=(18 + 4 * s(2), 5 * s(), 8 * s()), gaze=(18, 8 * s(1, 1), 14 * s()), pelvis=(.05 * s(), 0, -.085), hips=(4, 5 * s(), 8 * s()),
                l_foot=(.17, .02, 0), r_foot=(-.17, -.06, 0))


def electrified(pose, frame, phase):
    """Stiff, on his toes, trembling: sums of fast waves that never seem to repeat."""
    def shiver(times, shift):
        return .6 * math.sin(times * phase + shift) + .4 * math.sin((times + 8) * phase + 2 * shift)

    for i, (side, sign) in enumerate((('l', 1), ('r', -1))):
        pose[side + '_hand'] = v(.46 * sign, -.20, 1.16) + .035 * v(shiver(19, i), shiver(17, i + 1), shiver(21, i + 2))
        pose[side + '_on_torso'], pose[side + '_elbow'], pose[side + '_fist'] = 0, (sign, .5, .1), .35 + .3 * shiver(20, i)
        pose[side + '_shoulder'], pose[side + '_wrist'] = (20 + 4 * shiver(19, i), 0), (20 * shiver(17, i), -30, 0)
        pose[side + '_foot'], pose[side + '_foot_turn'], pose[side + '_knee'] = (.13 * sign, 0, 0), (24 + 6 * shiver(20, i), 4), (.15 * sign, -1, 0)
    pose.update(spine=(-10 + 3 * shiver(19, 3), 4 * shiver(18, 2), 4 * shiver(21, 1)),
                gaze=(-20 + 5 * shiver(20, 4), 6 * shiver(17, 3), 5 * shiver(19, 5)),
                pelvis=(.010 * shiver(18, 1), -.03, .006 * shiver(21, 2)), hips=(-6, 2 * shiver(19, 1), 3 * shiver(20, 2)))


def vomiting(pose, frame, phase):
    s, heave = waves(phase), pulse(frame, 10, 18, 34, 44) + .7 * pulse(frame, 46, 52, 60, 72)
    pose.update(both(on_torso=0, aimed=1, fingers_to=(-.35, -.75, -.55), palm_to=(0, .55, -.8), fist=.25, elbow=(1, .2, .1), shoulder=(8, 10)))
    pose.update(l_hand=(.20, -.20, .59), r_hand=(-.20, -.13, .59), pelvis=(0, .20, -.20 - .03 * heave), hips=(34 + 4 * heave, 0, 2 * s()),
                spine=(40 + 20 * heave, 2 * s(), 0),
                gaze=(52 - 34 * heave + 2 * s(11) * heave, 0, 4 * s()), l_foot=(.19, -.10, 0), r_foot=(-.19, 0, 0))


def dizzy(pose, frame, phase):
    s, c = waves(phase), math.cos(phase)
    pose.update(pelvis=(.07 * s(), .05 * c, -.05), hips=(4 * c, 7 * s(), 5 * s()), spine=(8 + 7 * c, -9 * s(1, .5), 0),
                gaze=(14 + 12 * math.cos(phase + .9), 16 * s(1, .9), 0),
                l_hand=(.30, -.10 - .05 * s(), .88), r_hand=(-.30, -.10 + .05 * s(), .88), l_foot=(.17, -.05, 0), r_foot=(-.17, .06, 0))


def paddling(pose, frame, phase):
    """Nobody has taught him: hands push the water down by turns, feet tread it, and the chin stays up."""
    s = waves(phase)
    for side, sign, late in (('l', 1, 0), ('r', -1, math.pi)):
        stroke = math.sin(phase + late)
        pose[side + '_hand'] = v(sign * (.44 + .10 * math.cos(phase + late)), -.36, 1.22 + .24 * stroke)
        pose[side + '_on_torso'], pose[side + '_aimed'], pose[side + '_elbow'] = 0, 1, (sign, .3, -.2)
        pose[side + '_fingers_to'], pose[side + '_palm_to'], pose[side + '_fist'] = (.5 * sign, -1, .2), (0, -.2, -1), .06
        pose[side + '_foot'] = v(.15 * sign, -.20 * stroke, .22 - .14 * stroke)
        pose[side + '_foot_turn'] = (30 - 14 * stroke, 12)
    pose.update(spine=(14, 0, 8 * s()), gaze=(-24, 0, 10 * s(1, 1)), hips=(10, 4 * s(), 0), pelvis=(0, 0, .05))


def startled(frame):
    """A bang behind him: shoulders to the ears, off the floor, and a look round before the hands come down."""
    up, fright = pulse(frame, 2, 7, 8, 13), pulse(frame, 1, 6, 26, 44)
    bent = pulse(frame, 0, 2, 3, 6) + .8 * pulse(frame, 11, 14, 16, 24)
    pose = dict(IDLE, pelvis=(0, 0, -.012 - .09 * bent + .15 * up), spine=(-9 * fright + 12 * bent, 0, 10 * pulse(frame, 16, 24, 32, 44)),
                gaze=(-6 * fright, 0, 34 * pulse(frame, 16, 22, 30, 42)), hips=(3 * bent, 0, 0))
    for side, sign in (('l', 1), ('r', -1)):
        rest = v(*IDLE[side + '_hand'])
        pose[side + '_hand'] = rest + fright * (v(.24 * sign, -.36, 1.34) - rest)
        pose[side + '_shoulder'] = (-4 + 26 * fright, 8 * fright)
        pose[side + '_fist'] = .28 - .24 * fright
        pose[side + '_foot'] = v(*IDLE[side + '_foot']) + v(.05 * sign * up, 0, .13 * up)
        pose[side + '_foot_turn'] = (28 * up, 14)
    return pose


add('Startled', startled, 48)
looped('Paddle', 27, EASY, paddling, breaths=1)
looped('LoopChoke', 72, EASY, choking, breaths=1)
looped('LoopBlind', 80, EASY, blinded, breaths=1)
looped('LoopShock', 60, EASY, electrified, breaths=1)
looped('LoopVomit', 84, EASY, vomiting, breaths=1)
looped('LoopDizzy', 75, EASY, dizzy, breaths=1)
