"""What people do at a bar: each function moves a still pose in whole periods. evenings.py strings them together.

The counter is 1.05 m high, a stool .76 m.
"""
import math

from clips import both, looped, one_side, pulse, ramp, waves
from stances import IDLE
from turns import X, Y, Z, about, v

EASY = dict(IDLE, **both(on_torso=1, aimed=0, on_head=0))


def holding(side, turned=0, tipped=0):
    """A hand around a glass: `turned` brings the fingers to the own middle, `tipped` pours towards the face."""
    sign = 1 if side == 'l' else -1
    turn = about(X, -tipped) @ about(Z, -sign * turned)
    return {side + '_fingers_to': -turn @ Y, side + '_palm_to': -sign * turn @ X, side + '_aimed': 1, side + '_fist': .45,
            side + '_thumb': 1, side + '_holds': 1}


# ---- with a glass, with friends

def drinking(pose, frame, phase):
    s, raised, tipped = waves(phase), pulse(frame, 40, 62, 92, 112), pulse(frame, 58, 70, 86, 96)
    pose.update(holding('r', 25 + 40 * raised, 52 * tipped))
    pose.update(r_hand=v(-.20, -.34, 1.10) * (1 - raised) + v(-.145, -.235, 1.555 - .01 * tipped) * raised,
                r_elbow=(-.8, .35 - .3 * raised, -1 + .4 * raised), r_on_head=raised,
                gaze=v(2 - 16 * tipped, 0, 14 * s() * (1 - raised)), spine=v(-4 * tipped, 0, 3 * s()), pelvis=(.02 * s(), 0, -.010),
                hips=(0, 2.5 * s(), 4 * s()), l_hand=(.27, -.06, .87))


def talking(pose, frame, phase):
    s, left, right = waves(phase), pulse(frame, 4, 14, 44, 56), pulse(frame, 60, 70, 100, 112)
    pose.update(l_hand=v(.26, -.06, .88) * (1 - left) + v(.32 + .08 * s(6), -.36 + .05 * s(6, 1), 1.19 + .08 * s(6, 2)) * left, l_aimed=left,
                l_fingers_to=(-.35, -1, .25), l_palm_to=(-.35, .1, 1),
                r_hand=v(-.24, -.12, .92) * (1 - right) + v(-.30 - .09 * s(8), -.39, 1.20 + .08 * s(8, 1)) * right, r_aimed=right,
                r_fingers_to=(.3, -1, .3), r_palm_to=(.5, .1, 1),
                l_fist=.28 - .12 * left, r_fist=.28 - .12 * right, l_elbow=(.5, .7, -.6), r_elbow=(-.5, .7, -.6),
                l_shoulder=(-3 + 7 * left, 4 * left), r_shoulder=(-3 + 7 * right, 4 * right),
                gaze=(2 + 4 * s(6, .5) * max(left, right), 5 * s(2), 6 * s()), spine=(3 + 4 * left, -3 * s(), -8 * left + 9 * right),
                pelvis=(.022 * s(), 0, -.010), hips=(0, 3 * s(), 4 * s()))


def laughing(pose, frame, phase):
    """Bends back, slaps his belly."""
    s, much = waves(phase), pulse(frame, 4, 16, 66, 84)
    pose.update(l_on_torso=1, l_aimed=much, l_hand=v(.27, -.05, .86) * (1 - much) + v(.05, -.235, 1.12) * much, l_fingers_to=(-1, .1, -.05),
                l_palm_to=(0, 1, 0), l_elbow=(.9, .5, -.5),
                r_hand=(-.26, -.05 - .25 * much, .87 + .05 * much), l_shoulder=(3 * s(15) * much, 0), r_shoulder=(3 * s(15) * much, 0),
                pelvis=(0, .05 * much, -.012 - .03 * much),
                spine=(2 + (16 + 9 * s(2, -1) + 2.5 * s(15)) * much, 0, 4 * much), gaze=(2 + (-14 * s(2, -.4) + 3 * s(15)) * much, 6 * much, 0))


def cheering(pose, frame, phase):
    s, up = waves(phase), .5 - .5 * math.cos(3 * phase)
    pose.update(both(on_torso=0, shoulder=(20, 0), elbow=(1, 0, -.4), fist=1, wrist=(0, 0, 0)))
    pose.update(l_hand=(.26, -.10, 1.78 + .16 * s(3, .6)), r_hand=(-.26, -.10, 1.78 + .16 * s(3, .2)), pelvis=(0, 0, -.01 - .07 * up),
                spine=(-4 + 4 * s(3), 0, 0), gaze=(-8, 0, 0),
                l_foot_turn=(30 * (1 - up), 14), r_foot_turn=(30 * (1 - up), 14))


def reading_the_phone(pose, frame, phase):
    s, looks_up = waves(phase), pulse(frame, 90, 100, 118, 128)
    pose.update(holding('r', 35, 30))
    pose['keeps_head'] = 1 - looks_up
    pose.update(r_hand=(-.13 + .004 * s(9), -.315, 1.19), r_elbow=(-.7, .4, -1), r_fist=.42, gaze=(30 - 24 * looks_up, 0, 8 + 26 * looks_up),
                spine=(6, -2, 0), pelvis=(.03, 0, -.014), hips=(0, -4, 4),
                l_hand=(.25, -.04, .88))


def minding_his_cards(pose, frame, phase):
    """Sorts his hand, and looks up to see whether anybody saw it."""
    s, sorts, looks_up = waves(phase), pulse(frame, 8, 32, 54, 78), pulse(frame, 88, 98, 124, 136)
    pose.update(holding('l', 30, 18))
    pose.update(l_hand=(.13, -.33, 1.20 - .03 * looks_up), l_elbow=(.8, .4, -.9), l_fist=.5,
                r_hand=v(-.24, -.05, .88) * (1 - sorts) + v(.02 + .03 * s(10), -.37, 1.30 + .02 * s(10, 1)) * sorts, r_elbow=(-1, .4, -.6),
                r_aimed=sorts, r_fingers_to=(.8, -.3, .2), r_palm_to=(.3, .8, -.2), r_fist=.45, gaze=(27 - 26 * looks_up, 0, 10 - 34 * looks_up * s(2)),
                spine=(5, -2, 4 * s()), pelvis=(.025 * s(), 0, -.012), hips=(0, -3, 4 * s()))


def at_the_piano(pose, frame, phase):
    """Standing: the left hand leaps, the right one runs, and the head keeps time."""
    s, beat = waves(phase), abs(math.sin(8 * phase))
    pose.update(both(on_torso=0, aimed=1, palm_to=(0, 0, -1), fist=.32, thumb=.2))
    pose.update(l_hand=(.30 + .10 * s(8, 1.5), -.46, .93 - .035 * beat), l_fingers_to=(-.15, -1, -.15), l_elbow=(1, .5, -.2),
                r_hand=(-.20 - .13 * s(2), -.46, .93 - .035 * abs(math.sin(16 * phase))), r_fingers_to=(.15, -1, -.15), r_elbow=(-1, .5, -.2),
                pelvis=(.02 * s(2), .10, -.04), hips=(6, 0, 3 * s(2)), spine=(18 + 2 * s(8), 0, 6 * s(2)), gaze=(12 + 7 * s(8, .5), 0, 14 * s()),
                r_foot=(-.13, .02, 0), r_foot_turn=(-14 * max(0, math.sin(8 * phase)), 12))


looped('BarCards', 150, EASY, minding_his_cards, breaths=3, glass='l')
looped('BarPiano', 90, EASY, at_the_piano)


# ---- habits: one for each, so that people are known by more than their clothes

ON_HIP = dict(hand=(.225, .01, 1.01), aimed=1, fingers_to=(-.45, -.85, -.25), palm_to=(-1, .35, 0), elbow=(1, .5, 0), fist=.55)


def scolding(pose, frame, phase):
    """One hand on the hip, the other wags a finger."""
    s, cross = waves(phase), pulse(frame, 4, 16, 78, 92)
    pose.update(both(**ON_HIP))
    pose.update(r_hand=v(-.225, .01, 1.01) * (1 - cross) + v(-.20, -.40, 1.36) * cross, r_elbow=(-1, .5 - .2 * cross, -.8 * cross),
                r_fingers_to=v(.45, -.85, -.25) * (1 - cross) + v(.35 * s(9), -.35, 1) * cross,
                r_palm_to=v(1, .35, 0) * (1 - cross) + v(.1, -1, -.3) * cross,
                r_fingers=(.55 - .55 * cross, .55 + .45 * cross, .55 + .45 * cross, .55 + .45 * cross), r_thumb=.55 + .3 * cross,
                spine=(4 + 6 * cross, -2 * s(), 4 * cross), gaze=(4, 5 * cross * s(3), 4 * s() + 7 * cross * s(9)), pelvis=(.025 * s(), 0, -.012),
                hips=(0, -3 * s(), 3 * s()))


def thumping_his_palm(pose, frame, phase):
    """A fist into the own hand: he can hardly wait."""
    s, away = waves(phase), abs(math.sin(2 * phase)) ** .6
    pose.update(l_hand=(.055, -.32, 1.20), l_aimed=1, l_fingers_to=(-.1, -1, .35), l_palm_to=(-1, .1, 0), l_fist=.22, l_thumb=0, l_elbow=(1, .3, -.5),
                r_hand=(-.105 - .15 * away, -.36, 1.21), r_aimed=1, r_fingers_to=(1, -.15, 0), r_palm_to=(0, .2, -1), r_fist=1,
                r_elbow=(-1, .2, -.15),
                l_shoulder=(2, 8), r_shoulder=(2 + 3 * away, 8), spine=(7, 0, -5 * away), gaze=(3, -3, 22 * s()), pelvis=(.015 * s(), 0, -.020),
                hips=(0, 2 * s(), 0),
                l_foot=(.17, 0, 0), r_foot=(-.17, 0, 0))


def nodding_along(pose, frame, phase):
    """To the music: head, knees and one heel. Thumbs in the pockets."""
    s, beat = waves(phase), .5 - .5 * math.cos(4 * phase)
    pose.update(both(hand=(.215, -.075, .945), aimed=1, fingers_to=(-.25, -.5, -1), palm_to=(-1, .3, 0), elbow=(1, .6, 0), fist=.45))
    pose.update(gaze=(14 * beat - 2, 4 * s(2), 10 * s()), spine=(2 + 4 * beat, 3 * s(2), 0), pelvis=(.02 * s(2), 0, -.012 - .018 * beat),
                hips=(0, 3 * s(2), 4 * s()),
                r_foot=(-.15, -.10, 0), r_foot_turn=(-14 * (1 - beat), 24), l_foot=(.12, .02, 0))


def minding_his_hair(pose, frame, phase):
    """Fingers through it, then a look round whether anybody has seen."""
    s, raised, up, along = waves(phase), pulse(frame, 2, 14, 68, 82), pulse(frame, 12, 24, 58, 70), ramp(frame, 24, 56)
    low = v(-.27, -.05, .86) * (1 - raised) + v(-.16, -.40, 1.38) * raised
    pose.update(r_on_head=up, r_on_torso=1 - up, r_hand=low * (1 - up) + v(-.085, -.265 + .23 * along, 1.81 + .11 * math.sin(2.4 * along)) * up,
                r_elbow=v(-.35, 1, -.3) * (1 - raised) + v(-1, -.5, .2) * raised, r_aimed=up, r_fingers_to=(.25, 1, .45 - .9 * along),
                r_palm_to=(.25, .3 * along, -1),
                r_fist=.28 - .08 * up, r_thumb=.2, r_shoulder=(-4 + 18 * up, 6 * up), gaze=(-9 * up, 7 * up, 6 * up + 20 * s(2, 1) * (1 - up)),
                spine=(-3 * up, -4 * up, 3 * s()), pelvis=(.02 + .012 * s(), 0, -.014), hips=(0, -4, 5))


def patting_his_belly(pose, frame, phase):
    s, pats = waves(phase), abs(math.sin(5 * phase)) * pulse(frame, 10, 20, 70, 80)
    pose.update(both(hand=(.17, -.30, 1.10), aimed=1, fingers_to=(-1, -.25, -.2), palm_to=(-.15, 1, -.1), elbow=(1, .35, -.3), fist=.15, thumb=.1))
    pose.update(l_hand=(.17 + .02 * pats, -.30 - .05 * pats, 1.10), r_hand=(-.17, -.30, 1.06 + .01 * s(2)), spine=(-7, 0, 2 * s()),
                hips=(-4, 2 * s(), 0),
                gaze=(6 - 10 * pulse(frame, 76, 84, 100, 110), 0, 16 * s()), pelvis=(.015 * s(), -.02, -.012))


def late_for_something(pose, frame, phase):
    """Looks at his watch, taps his foot."""
    s, looks, taps = waves(phase), pulse(frame, 8, 18, 46, 58), max(0, math.sin(9 * phase)) * pulse(frame, 56, 62, 108, 114)
    pose.update(l_hand=v(.27, -.05, .86) * (1 - looks) + v(.035, -.34, 1.24) * looks, l_elbow=v(.35, 1, -.3) * (1 - looks) + v(1, .1, -.35) * looks,
                l_aimed=looks,
                l_fingers_to=(-1, -.15, .05), l_palm_to=(0, .25, -1), l_fist=.3 + .5 * looks, l_shoulder=(-4 + 8 * looks, 6 * looks),
                r_hand=(-.225, .01, 1.01), r_aimed=1, r_fingers_to=(.45, -.85, -.25), r_palm_to=(1, .35, 0), r_elbow=(-1, .5, 0), r_fist=.55,
                gaze=(4 + 24 * looks, 0, 10 * looks + 24 * s(2, 2) * (1 - looks)), spine=(2 + 5 * looks, 0, 3 * s()), pelvis=(.03, 0, -.014),
                hips=(0, -4, 4),
                r_foot=(-.16, -.09, 0), r_foot_turn=(-16 * taps, 26), l_foot=(.11, .02, 0))


# ---- leaning and sitting

CROSSED = dict(IDLE, **both(on_torso=1, aimed=1, on_head=0, fist=.42, shoulder=(0, 10)), l_hand=(-.085, -.265, 1.235), r_hand=(.075, -.215, 1.175),
               l_elbow=(1, .1, -.75), r_elbow=(-1, .1, -.75),
               l_fingers_to=(-1, .35, .12), l_palm_to=(.25, 1, -.1), r_fingers_to=(1, .25, .30), r_palm_to=(-.2, 1, 0))
AT_COUNTER = dict(IDLE, **both(on_torso=0, aimed=1, on_head=0, shoulder=(10, 8)), l_hand=(.02, -.42, 1.09), r_hand=(-.13, -.50, 1.10),
                  l_elbow=(1, .3, -.2), r_elbow=(-1, .3, -.2),
                  l_fingers_to=(-1, -.25, 0), l_palm_to=(0, 0, -1), l_fist=.15, pelvis=(0, .16, -.06), hips=(14, 0, 0), spine=(26, 0, 0),
                  l_foot=(.13, .10, 0), r_foot=(-.10, .34, 0), r_foot_turn=(26, 10))
BACK_TO_COUNTER = dict(IDLE, **both(on_torso=0, aimed=1, on_head=0, hand=(.44, .14, 1.12), elbow=(.45, 1, .05), fingers_to=(.5, -.9, -.3),
                                    palm_to=(0, .2, -1), fist=.35, shoulder=(13, -10)),
                       l_foot=(.12, -.24, 0), r_foot=(-.02, -.33, 0), r_foot_turn=(0, 30))


def arms_crossed(pose, frame, phase):
    s = waves(phase)
    pose.update(pelvis=(.03 + .008 * s(), 0, -.018), hips=(-2, -4 - s(), 6), spine=(-3, 5 + s(), -2),
                gaze=(3 + 3 * pulse(frame, 70, 76, 80, 86), -3, 16 * s()), l_foot=(.12, 0, 0), r_foot=(-.16, -.08, 0),
                r_foot_turn=(0, 26))


def leaning(pose, frame, phase):
    s = waves(phase)
    pose.update(holding('r', 30))
    pose.update(gaze=(8 + 4 * s(), 0, 24 * s()), pelvis=(.02 * s(), .16, -.07), hips=(16, 3 * s(), 3 * s()), spine=(30 + s(2), -2 * s(), 4 * s()))


def leaning_back(pose, frame, phase):
    s = waves(phase)
    pose.update(pelvis=(.01 * s(), .06, -.06), hips=(-10, 0, 0), spine=(-4, 0, 3 * s()), gaze=(2, 0, 30 * s()))


def asleep(pose, frame, phase):
    s = waves(phase)
    pose['keeps_head'] = 1
    pose.update(pelvis=(0, .24, -.13), hips=(30, 0, 0), spine=(46 + 1.5 * s(2), 0, 0), gaze=(62 + 1.5 * s(2), 24, 20), l_hand=(-.10, -.47, 1.085),
                r_hand=(.08, -.56, 1.085), l_fingers_to=(-1, -.3, 0),
                r_fingers_to=(1, -.3, 0), l_palm_to=(0, 0, -1), r_palm_to=(0, 0, -1), l_elbow=(1, 0, .1), r_elbow=(-1, 0, .1), r_fist=.2,
                l_foot=(.13, .16, 0), r_foot=(-.13, .26, 0))


def on_a_stool(pose, frame, phase):
    drinking(pose, frame, phase)
    s = waves(phase)
    pose.update(pelvis=(0, .05, -.065), hips=(-4, 1.5 * s(), 6 * s()), spine=(8 - 4.8 * pose['r_on_head'], 0, 4 * s()), l_foot=(.17, -.32, .26),
                r_foot=(-.15, -.34, .26), l_foot_turn=(0, 14), r_foot_turn=(0, 14),
                l_on_torso=0, l_hand=(.19, -.30, .98), l_aimed=1, l_fingers_to=(-.2, -1, -.1), l_palm_to=(0, 0, -1))


def on_a_chair(pose, frame, phase):
    s = waves(phase)
    pose.update(both(on_torso=0, aimed=1, fingers_to=(-.25, -1, -.1), palm_to=(0, 0, -1), elbow=(.8, .6, -.3), hand=(.16, -.27, .66)))
    pose.update(pelvis=(0, .10, -.39), hips=(-8, 0, 4 * s()), spine=(6, 2 * s(), 4 * s()), gaze=(4, 0, 26 * s()), l_foot=(.17, -.36, 0),
                r_foot=(-.15, -.26, 0), l_foot_turn=(0, 14), r_foot_turn=(0, 14))


SEATED = dict(EASY, sinks=0, flat_heels=1)


# ---- behind the bar

def wiping(pose, frame, phase):
    s, looks_up = waves(phase), pulse(frame, 36, 44, 58, 66)
    pose.update(both(on_torso=0, aimed=1, palm_to=(0, 0, -1)))
    pose.update(r_hand=(-.10 + .15 * s(2), -.53 + .07 * math.cos(2 * phase), 1.085), r_fingers_to=(.35 - .2 * s(2), -1, 0), r_fist=.1,
                r_elbow=(-1, .4, .1), l_hand=(.30, -.42, 1.085), l_fingers_to=(-.3, -1, 0), l_fist=.08,
                l_elbow=(.9, .7, 0), pelvis=(-.02 - .015 * s(2), .06, -.05), hips=(8, 0, 4 * s(2)), spine=(17, -2 * s(2), 7 * s(2)),
                gaze=(24 - 18 * looks_up, 0, 18 * s()), r_foot=(-.15, .14, 0), r_foot_turn=(6, 14))


def polishing(pose, frame, phase):
    s, looks_up = waves(phase), pulse(frame, 34, 40, 52, 58)
    pose.update(holding('l', 40, -12))
    pose.update(l_hand=(.17, -.31, 1.15), l_elbow=(.9, .4, -.8), r_hand=(-.035 + .025 * s(4), -.345 + .02 * math.cos(4 * phase), 1.215),
                r_elbow=(-1, .3, -.5), r_aimed=1, r_fingers_to=(.95, -.2, .1 + .2 * s(4)),
                r_palm_to=(.2, .3, -1), r_fist=.42, spine=(7, 0, 3 * s()), gaze=(20 - 14 * looks_up, 0, 10 * s()), pelvis=(.015 * s(), 0, -.012))


# ---- dancing: four beats, 112 a minute; the music sets the play rate

def side_steps(pose, frame, phase):
    """Left, close, right, close. Hips first, arms pumping."""
    s, beat = waves(phase), frame / 16 % 4

    def done(number):
        return ramp(beat, number + .05, number + .62)

    def up(number):
        return math.sin(math.pi * min(1, max(0, (beat - number - .05) / .57)))

    left = done(0) if beat < 3 else 1 - done(3)       # where each foot has got to: 0 right, 1 left
    right = done(1) if beat < 2 else 1 - done(2)
    middle, weight = .20 * (done(0) - done(2)) - .10, 2 * (done(0) - done(2)) - 1
    pose['l_foot'], pose['r_foot'] = (.07 + .20 * left, 0, .05 * (up(0) + up(3))), (-.27 + .20 * right, -.02, .05 * (up(1) + up(2)))
    pose['l_foot_turn'] = (26 * up(3) + 22 * (ramp(beat, 3.5, 3.7) if beat >= 3 else 1 - ramp(beat, 0, .3)), 14)
    pose['r_foot_turn'] = (22 * ramp(beat, 1.5, 1.7) * (1 - ramp(beat, 2, 2.3)), 14)
    for side, sign in (('l', 1), ('r', -1)):
        one_side(pose, side, hand=(middle * .7 + .30 * sign + .05 * sign * s(4), -.30 - .05 * s(4, 1.2 * sign), 1.20 + .11 * s(4, .8 * sign)),
                 elbow=(sign, .6, -.5), fist=.75, wrist=(-20, 0, 0), shoulder=(4 + 5 * s(4, sign), 4))
    pose.update(pelvis=(middle + .03 * weight, 0, -.0725 + .0175 * math.cos(4 * phase)), hips=(3, -9 * weight, 16 * weight),
                spine=(6 + 3 * s(4), 14 * weight, -22 * weight), gaze=(4 + 7 * s(4, .6), -5 * weight, 0))


def hands_up(pose, frame, phase):
    s, down = waves(phase), .5 - .5 * math.cos(4 * phase)
    for side, sign in (('l', 1), ('r', -1)):
        one_side(pose, side, hand=(.28 * sign + .12 * s(2), -.16, 1.86 + .10 * s(4, .5)), elbow=(sign, -.1, -.3), fist=.15,
                 wrist=(0, 16 * s(4), 0), shoulder=(20, 0), foot=(.17 * sign, 0, 0), foot_turn=(26 * (1 - down), 14))
    pose.update(pelvis=(.05 * s(2), 0, -.02 - .085 * down), hips=(4, -7 * s(2), 16 * s()), spine=(2 - 5 * s(4), 10 * s(2), 10 * s()),
                gaze=(-8 + 8 * s(4, .6), 6 * s(2), 0))


DANCING = dict(EASY, **both(on_torso=0))
