"""Attacks: a table for the body, and a lunge under it that carries the whole figure to the other.

Hips lead, the spine follows, the fist comes last. Keep a hand's path away from its own shoulder, or the arm flips over.
"""
import math

from clips import add, curve, ramp, table
from hits import other_side
from stances import GUARD
from turns import v


SEEN = 19  # frames from the first twitch to the impact: less, and nobody can answer


def blow(name, frames, impact, lunge, tip, keys, leading=None, following=None, leap=0, feet=None, player=None, threat=None):
    """`lunge`: how far he jumps forward. For the first fifth he stands where he is.

    The leading foot lands one frame before the impact. `leading` and `following`: when each foot is in the air.
    `player`: the name under which the player has the same blow, without the pause and without `threat`, the arm that is raised
    for everybody to see.
    """
    start = math.ceil(.2 * frames)
    drawn_back = keys[0][0]
    plain, _ = table([(0, GUARD), *keys, (frames, GUARD)])
    body, _ = table([(0, GUARD), (drawn_back, dict(keys[0][1], **(threat or {}))), *keys[1:], (frames, GUARD)])
    leading = leading or (start - 1, impact - 1)
    following = following or ((impact - 4, impact + 6) if lunge >= .5 else (impact + 3, impact + 11))
    share = curve([0, start, impact, impact + 5, following[1] + 2, frames], [[0], [0], [.74], [.93], [1], [1]])

    def at(frame, body=body):
        pose = dict(body(frame))
        pose['root'] = v(0, -lunge, 0) * share(frame)[0]
        for side, (lifts, lands) in (('l', leading), ('r', following)):
            t = min(1, max(0, (frame - lifts) / (lands - lifts)))
            up, toes = math.sin(math.pi * t), pose[side + '_foot_turn']
            pose[side + '_foot_world'] = v(*GUARD[side + '_foot_world']) + v(0, -lunge * t * t * (3 - 2 * t), (.05 + .05 * lunge + leap) * up)
            if 0 < t < 1:
                pose[side + '_foot_turn'] = v(toes[0] * (1 - up) + (30 * (1 - t) - 16 * t) * up, toes[1])
        pose['pelvis'] = pose['pelvis'] + v(0, 0, leap * math.sin(math.pi * min(1, max(0, (frame - start) / (impact - start + 1)))))
        if feet:
            feet(frame, pose)
        return pose

    if player:
        add(player, lambda frame: at(frame, plain), frames, impact=impact, tip=tip)
    announced(name, at, frames, impact, tip, drawn_back)


def announced(name, at, frames, impact, tip, drawn_back):
    """Draws back quickly and waits there for a moment: whoever watches can see it coming, and duck."""
    pause = max(round(.8 * drawn_back), SEEN - impact)

    def slower(frame):
        t = frame / (drawn_back + pause)
        return at(drawn_back * (1 - (1 - t) ** 1.8)) if t < 1 else at(frame - pause)

    add(name, slower, frames + pause, impact=impact + pause, tip=tip)


_kick_path = curve([7, 12, 16, 18, 22, 30], [(-.16, .20, 0), (-.11, -.10, .52), (-.03, -.94, .98), (-.03, -.88, .95), (-.10, -.26, .52),
                                             (-.16, .20, 0)])
_kick_toes = curve([7, 12, 16, 19, 23, 30], [[30], [10], [-62], [-50], [10], [14]])


def kick(frame, pose):
    """The kicking foot flies with the body."""
    if frame > 7:
        pose['r_foot_world'] = pose['root'] + _kick_path(frame)
        pose['r_foot_turn'] = (float(_kick_toes(frame)[0]), 45 - 35 * ramp(frame, 8, 13) + 35 * ramp(frame, 22, 30))


# Within reach.
blow('PunchJabL', frames=30, impact=10, lunge=.45, tip='lHand', player='fp_off_punch_l_jab',
     threat=dict(l_hand=(.34, -.02, 1.52), l_elbow=(1, .5, .1), l_shoulder=(6, -12), spine=(8, 2, 18), hips=(0, 0, 6)), keys=[
    (5, dict(hips=(0, 0, -18), spine=(14, 0, 2), l_hand=(.17, -.34, 1.38), pelvis=(0, .03, -.09), l_shoulder=(3, -2))),
    (10, dict(hips=(4, 2, -38), spine=(18, 2, -22), l_hand=(.02, -.86, 1.53), l_wrist=(-85, 0, 0), l_elbow=(1, 0, -.5), l_shoulder=(8, 26),
        pelvis=(.02, -.06, -.1), r_hand=(-.1, -.24, 1.45))),
    (13, dict(l_hand=(.04, -.74, 1.5))),
    (18, dict(l_hand=(.13, -.44, 1.42), hips=(2, 0, -28), spine=(16, 0, -8), l_wrist=(-20, 0, 0), l_elbow=(.45, .2, -1), l_shoulder=(3, 8))),
])

blow('PunchCrossR', frames=34, impact=12, lunge=.55, tip='rHand', player='fp_off_punch_r_jab',
     threat=dict(r_hand=(-.34, .06, 1.50), r_elbow=(-1, .5, .1), r_shoulder=(6, -14), spine=(8, -2, -26), hips=(0, 0, -46)), keys=[
    (7, dict(hips=(0, 0, -40), spine=(12, 2, -16), r_hand=(-.24, -.1, 1.36), r_shoulder=(2, -8), pelvis=(-.02, .05, -.1), l_hand=(.12, -.46, 1.46))),
    (12, dict(hips=(4, -2, 24), spine=(20, -4, 24), r_hand=(.02, -.92, 1.52), r_wrist=(-85, 0, 0), r_elbow=(-1, 0, -.4), r_shoulder=(8, 26),
        pelvis=(.02, -.08, -.12), l_hand=(.16, -.24, 1.44), r_foot_turn=(40, 25))),
    (15, dict(r_hand=(.06, -.82, 1.47), hips=(4, -2, 28), spine=(22, -4, 26))),
    (22, dict(r_hand=(-.08, -.4, 1.38), hips=(2, 0, -8), spine=(18, 0, 2), r_wrist=(-20, 0, 0), r_elbow=(-.5, .2, -1), r_foot_turn=(20, 40))),
])

blow('1a_off_punch_l_hook', frames=36, impact=13, lunge=.55, tip='lHand', player='fp_off_punch_l_hook', keys=[
    (7, dict(hips=(0, 0, 8), spine=(12, 4, 22), l_hand=(.46, -.14, 1.34), l_elbow=(1, .5, 0), l_shoulder=(2, -10), pelvis=(.05, .03, -.12),
        r_hand=(-.12, -.28, 1.46))),
    (10, dict(l_hand=(.58, -.4, 1.42), hips=(2, 0, -8), spine=(12, 2, 8), l_elbow=(1, .3, .3))),
    (13, dict(l_hand=(.16, -.68, 1.52), l_wrist=(-45, 0, 0), l_elbow=(1, .1, .35), hips=(4, 3, -46), spine=(14, 6, -26), l_shoulder=(6, 22),
        pelvis=(-.02, -.05, -.12))),
    (16, dict(l_hand=(-.2, -.52, 1.44), hips=(4, 3, -58), spine=(16, 8, -34), l_elbow=(1, -.2, .25))),
    (22, dict(l_hand=(-.04, -.42, 1.36), hips=(2, 0, -40), spine=(18, 2, -16), l_elbow=(1, .2, -.4), l_wrist=(-20, 0, 0))),
])

blow('PunchHookR', frames=36, impact=13, lunge=.6, tip='rHand', player='fp_off_punch_r_hook', keys=[
    (7, dict(pelvis=(-.03, .05, -.1), hips=(0, 0, -42), spine=(12, 6, -26), r_hand=(-.42, .02, 1.33), r_elbow=(-1, .6, -.1), l_hand=(.14, -.4, 1.47),
        r_shoulder=(0, -8))),
    (10, dict(hips=(0, 0, -24), r_hand=(-.58, -.24, 1.4), r_elbow=(-1, .3, .2))),
    (13, dict(pelvis=(.02, -.05, -.13), hips=(4, -3, 22), spine=(14, -6, 26), r_hand=(-.18, -.7, 1.52), r_elbow=(-1, .1, .35), r_wrist=(-50, 0, 0),
        r_shoulder=(6, 22), r_foot_turn=(38, 30), l_hand=(.17, -.26, 1.42))),
    (16, dict(hips=(4, -4, 36), spine=(16, -8, 34), r_hand=(.2, -.54, 1.43), r_elbow=(-1, -.2, .25))),
    (22, dict(hips=(3, -2, 14), spine=(18, -4, 16), r_hand=(.08, -.42, 1.36), r_elbow=(-1, .2, -.4), r_wrist=(-20, 0, 0), r_foot_turn=(25, 40))),
])

blow('PunchUppercutR', frames=36, impact=13, lunge=.5, tip='rHand', player='fp_off_punch_r_upper', keys=[
    (8, dict(pelvis=(-.04, .02, -.24), hips=(10, 0, -40), spine=(24, -8, -18), r_hand=(-.24, -.12, 1.0), r_elbow=(-.5, 1, -.3),
        l_hand=(.14, -.4, 1.4), gaze=(-6, 0, 0))),
    (13, dict(pelvis=(.02, -.08, -.03), hips=(-2, -2, 24), spine=(-2, -4, 24), r_hand=(.0, -.56, 1.68), r_wrist=(70, 0, 0), r_elbow=(-.5, -.3, -1),
        r_shoulder=(12, 16), r_foot_turn=(45, 25), l_hand=(.19, -.22, 1.34), gaze=(-8, 0, 0))),
    (16, dict(r_hand=(.05, -.42, 1.86), spine=(-8, -4, 28), pelvis=(.02, -.06, -.01))),
    (23, dict(r_hand=(-.08, -.34, 1.48), spine=(12, 0, 4), hips=(0, 0, -10), pelvis=(0, 0, -.08), r_wrist=(0, 0, 0))),
])

blow('HeadButt', frames=38, impact=15, lunge=.65, tip='head', keys=[
    (8, dict(pelvis=(0, .06, -.12), hips=(-10, 0, -8), spine=(-16, 0, 0), gaze=(-24, 0, 0), l_hand=(.26, -.56, 1.4), r_hand=(-.26, -.52, 1.4),
        l_fist=.5, r_fist=.5, l_elbow=(1, .2, -.4), r_elbow=(-1, .2, -.4))),
    (12, dict(l_hand=(.2, -.58, 1.38), r_hand=(-.2, -.56, 1.38), l_fist=1, r_fist=1, spine=(-8, 0, 0))),
    (15, dict(pelvis=(0, -.14, -.07), hips=(15, 0, -4), spine=(27, 0, 0), gaze=(48, 0, 0), l_hand=(.17, -.84, 1.26), r_hand=(-.17, -.84, 1.26),
        l_elbow=(1, 0, .1), r_elbow=(-1, 0, .1))),
    (18, dict(gaze=(54, 0, 0), spine=(34, 0, 0))),
    (27, dict(l_hand=(.16, -.46, 1.3), r_hand=(-.15, -.38, 1.28), l_elbow=(.6, .2, -.8), r_elbow=(-.6, .2, -.8), gaze=(10, 0, 0), spine=(20, 0, -4),
        hips=(4, 0, -18), pelvis=(0, 0, -.09))),
])

blow('KickFrontR', frames=42, impact=16, lunge=.45, tip='rFoot', feet=kick, leading=(9, 14), leap=.03,
     threat=dict(l_hand=(.52, -.22, 1.48), r_hand=(-.54, -.02, 1.44), l_elbow=(1, .4, -.4), r_elbow=(-1, .4, -.4), spine=(2, 0, -4), gaze=(-4, 0, 0)), keys=[
    (7, dict(pelvis=(.03, -.04, -.12), spine=(18, 0, -4))),
    (12, dict(pelvis=(.08, -.03, -.02), hips=(-6, 4, -6), spine=(16, 0, 0), l_hand=(.2, -.34, 1.4), r_hand=(-.22, -.24, 1.34))),
    (16, dict(pelvis=(.07, -.12, -.03), hips=(-30, 4, 16), spine=(24, 0, -8), l_hand=(.26, -.34, 1.36), r_hand=(-.38, -.02, 1.12),
        r_elbow=(-1, .5, -.3))),
    (22, dict(pelvis=(.07, -.02, -.03), hips=(-6, 4, 0), spine=(16, 0, 0))),
    (31, dict(pelvis=(0, 0, -.1), hips=(2, 0, -20))),
])

# The hands stay close together and high: apart, they pass a small player on both sides, and lower, they meet whoever ducks.
blow('Shove', frames=34, impact=13, lunge=.6, tip='rHand', keys=[
    (8, dict(pelvis=(0, .06, -.13), hips=(0, 0, -10), spine=(10, 0, 0), l_hand=(.2, -.24, 1.3), r_hand=(-.2, -.22, 1.3), l_fist=.1, r_fist=.1,
        l_elbow=(1, .6, -.6), r_elbow=(-1, .6, -.6), l_aimed=1, r_aimed=1, l_fingers_to=(-.1, -.3, 1), r_fingers_to=(.1, -.3, 1),
        l_palm_to=(0, -1, -.2), r_palm_to=(0, -1, -.2))),
    (13, dict(pelvis=(0, -.1, -.13), hips=(12, 0, 0), spine=(26, 0, 0), l_hand=(.11, -.82, 1.42), r_hand=(-.11, -.82, 1.42), l_shoulder=(4, 22),
        r_shoulder=(4, 22), l_elbow=(1, 0, -.4), r_elbow=(-1, 0, -.4))),
    (17, dict(l_hand=(.12, -.84, 1.46), r_hand=(-.12, -.84, 1.46))),
    (25, dict(l_aimed=.2, r_aimed=.2, l_hand=(.17, -.44, 1.36), r_hand=(-.16, -.34, 1.34), l_fist=.7, r_fist=.7, hips=(2, 0, -16))),
])

blow('DoubleSmash', frames=42, impact=17, lunge=.75, tip='rHand', leap=.03, keys=[
    (10, dict(pelvis=(0, .06, -.06), hips=(-8, 0, -6), spine=(-18, 0, 0), l_hand=(.06, .02, 2.02), r_hand=(-.06, .02, 2.02), l_elbow=(1, -.4, .2),
        r_elbow=(-1, -.4, .2), l_shoulder=(22, 0), r_shoulder=(22, 0), gaze=(0, 0, 0))),
    (13, dict(l_hand=(.05, -.16, 2.08), r_hand=(-.05, -.16, 2.08))),
    (17, dict(pelvis=(0, -.08, -.2), hips=(18, 0, 0), spine=(40, 0, 0), l_hand=(.05, -.74, 1.3), r_hand=(-.05, -.74, 1.3), l_elbow=(.3, 0, -1),
        r_elbow=(-.3, 0, -1), l_shoulder=(2, 20), r_shoulder=(2, 20), gaze=(14, 0, 0))),
    (20, dict(l_hand=(.06, -.58, .92), r_hand=(-.06, -.58, .92), spine=(48, 0, 0))),
    (31, dict(l_hand=(.15, -.42, 1.26), r_hand=(-.14, -.32, 1.24), spine=(24, 0, -4), hips=(4, 0, -18), pelvis=(0, 0, -.12), gaze=(6, 0, 0))),
])

blow('BackhandR', frames=38, impact=14, lunge=.55, tip='rHand',
     threat=dict(r_hand=(.30, -.26, 1.66), r_elbow=(-.6, -1, .7), l_hand=(.34, -.10, 1.10)), keys=[
    (8, dict(hips=(0, 0, 16), spine=(14, 0, 30), r_hand=(.26, -.34, 1.44), r_elbow=(-.6, -1, .1), r_shoulder=(4, 22), pelvis=(.03, .02, -.11),
        l_hand=(.26, -.26, 1.2))),
    (14, dict(hips=(2, 0, -22), spine=(10, 0, -4), r_hand=(-.05, -.82, 1.54), r_elbow=(-1, .2, -.2), r_wrist=(30, 0, 0), r_shoulder=(4, 4),
        pelvis=(0, -.05, -.1), l_hand=(.3, -.2, 1.22))),
    (18, dict(r_hand=(-.7, -.34, 1.48), hips=(2, 0, -44), spine=(10, 0, -26))),
    (26, dict(r_hand=(-.3, -.3, 1.36), hips=(0, 0, -30), spine=(14, 0, -10), r_wrist=(0, 0, 0))),
])

other_side('PunchUppercutR', 'PunchUppercutL', feet=False)
other_side('fp_off_punch_r_upper', 'fp_off_punch_l_upper', feet=False)

# From further away.
blow('Haymaker', frames=44, impact=17, lunge=1.0, tip='rHand', leap=.05, following=(12, 22), player='fp_off_punch_r_down', keys=[
    (9, dict(pelvis=(-.05, .1, -.16), hips=(-4, 0, -60), spine=(2, 10, -34), r_hand=(-.48, .34, 1.52), r_elbow=(-1, .6, .3), l_hand=(.18, -.6, 1.5),
        r_shoulder=(6, -14), l_fist=.5, l_elbow=(1, 0, -.5))),
    (13, dict(r_hand=(-.52, .02, 1.78), hips=(2, 0, -30), spine=(4, 8, -20), r_elbow=(-1, .2, .4), l_hand=(.46, -.4, 1.12))),
    (17, dict(r_hand=(.02, -.84, 1.46), r_wrist=(-70, 0, 0), r_elbow=(-1, 0, .5), hips=(12, -4, 26), spine=(30, -8, 32), r_shoulder=(4, 26),
        pelvis=(.02, -.08, -.18), l_hand=(.44, .12, 1.02), l_elbow=(.7, 1, -.1), l_fist=1)),
    (21, dict(r_hand=(.26, -.54, 1.02), hips=(16, -4, 38), spine=(38, -8, 34), pelvis=(.03, -.08, -.22), gaze=(12, 0, 0))),
    (30, dict(r_hand=(.02, -.4, 1.18), hips=(8, 0, 6), spine=(26, -2, 10), pelvis=(0, 0, -.14), r_elbow=(-1, .3, -.5), r_wrist=(-20, 0, 0))),
])

other_side('fp_off_punch_r_down', 'fp_off_punch_l_down', feet=False)

blow('FlyingPunchR', frames=48, impact=18, lunge=1.35, tip='rHand', leap=.16, leading=(10, 19), following=(11, 24), keys=[
    (9, dict(pelvis=(-.02, .04, -.22), hips=(10, 0, -40), spine=(22, 4, -16), r_hand=(-.28, -.02, 1.3), r_shoulder=(2, -10),
             l_hand=(.14, -.44, 1.36))),
    (14, dict(pelvis=(0, 0, .02), hips=(-4, 0, -30), spine=(6, 4, -22), r_hand=(-.34, .06, 1.56), r_elbow=(-1, .5, 0), l_hand=(.12, -.56, 1.5))),
    (18, dict(pelvis=(.02, -.08, -.02), hips=(12, -2, 26), spine=(20, -4, 28), r_hand=(.02, -.96, 1.5), r_wrist=(-85, 0, 0), r_elbow=(-1, 0, .2),
        r_shoulder=(8, 28), l_hand=(.3, -.2, 1.22))),
    (22, dict(pelvis=(.02, -.06, -.2), r_hand=(.08, -.76, 1.3), spine=(30, -4, 28), hips=(14, -2, 28))),
    (32, dict(r_hand=(-.06, -.42, 1.26), hips=(4, 0, -6), spine=(22, 0, 4), pelvis=(0, 0, -.14), r_wrist=(-20, 0, 0), r_elbow=(-.6, .2, -1))),
])

blow('ThrowR', frames=40, impact=16, lunge=.3, tip='rHand', keys=[
    (9, dict(pelvis=(-.03, .06, -.1), hips=(-4, 0, -52), spine=(0, 8, -26), r_hand=(-.44, .2, 1.66), r_elbow=(-1, .3, -.1), r_fist=.5,
        l_hand=(.14, -.62, 1.52), l_elbow=(1, 0, -.5), l_fist=.3)),
    (13, dict(r_hand=(-.4, -.1, 1.86), hips=(0, 0, -20), spine=(2, 6, -8))),
    (16, dict(r_hand=(-.1, -.66, 1.72), r_elbow=(-1, 0, .1), hips=(6, -2, 20), spine=(20, -6, 22), r_shoulder=(10, 20), l_hand=(.46, -.34, 1.04),
        r_fist=.2, pelvis=(.02, -.06, -.1))),
    (20, dict(r_hand=(.14, -.56, 1.1), r_fist=.1, spine=(32, -6, 28), hips=(8, -2, 28))),
    (29, dict(r_hand=(-.04, -.4, 1.18), spine=(20, 0, 4), hips=(2, 0, -8), r_fist=.6, l_fist=.8)),
])
