"""What angry people do with their hands before they use them."""
import math

from clips import add, blend, keyed, pulse
from stances import GUARD
from turns import v

UPRIGHT = dict(pelvis=(0, 0, -.03), hips=(-4, 0, -14), spine=(2, 0, 0))

keyed('1a_taunt_theFinger', impact=30, keys=[
    (0, GUARD),
    (8, dict(UPRIGHT, l_hand=(.34, -.16, 1.12), l_fist=.5, r_hand=(-.2, -.3, 1.16), r_elbow=(-1, .3, -.8))),
    (15, dict(r_hand=(-.16, -.47, 1.44), r_fist=1, r_fingers=(1, 0, 1, 1), r_aimed=1, r_fingers_to=(-.05, .1, 1), r_palm_to=(0, 1, 0),
        r_elbow=(-.7, .3, -1), hips=(-6, 3, -6), spine=(2, -4, 8), gaze=(2, 6, 0), r_shoulder=(8, 10))),
    (20, dict(r_hand=(-.16, -.5, 1.5))),
    (25, dict(r_hand=(-.16, -.47, 1.43))),
    (30, dict(r_hand=(-.16, -.51, 1.5), gaze=(-4, 8, 0))),
    (42, dict(r_hand=(-.16, -.5, 1.49))),
    (48, dict(r_aimed=.4, r_hand=(-.14, -.34, 1.38))),
    (54, dict(GUARD, r_fingers=(1, 1, 1, 1), r_aimed=0)),
])

keyed('TauntComeOn', impact=18, keys=[
    (0, dict(GUARD, r_aimed=0)),
    (9, dict(UPRIGHT, r_hand=(-.2, -.56, 1.3), r_fist=.05, r_thumb=.1, r_aimed=1, r_fingers_to=(.1, -1, .15), r_palm_to=(.1, .15, 1),
        r_elbow=(-.6, .3, -1), l_hand=(.3, -.18, 1.06), l_fist=.7, gaze=(-4, 8, 0))),
    (14, dict(r_fist=.75, r_hand=(-.2, -.5, 1.34))),
    (18, dict(r_fist=.05, r_hand=(-.2, -.56, 1.3))),
    (23, dict(r_fist=.75, r_hand=(-.2, -.5, 1.34), gaze=(-7, 8, 0))),
    (27, dict(r_fist=.05, r_hand=(-.2, -.56, 1.3))),
    (32, dict(r_fist=.75, r_hand=(-.2, -.5, 1.34))),
    (42, dict(GUARD, r_aimed=0, r_thumb=1)),
])

keyed('TauntArmsWide', impact=22, keys=[
    (0, GUARD),
    (10, dict(UPRIGHT, spine=(-8, 0, 0), hips=(-8, 0, -10), l_hand=(.66, -.28, 1.16), r_hand=(-.66, -.28, 1.16), l_fist=.1, r_fist=.1, l_thumb=.1,
        r_thumb=.1, l_aimed=1, r_aimed=1, l_fingers_to=(.6, -.8, .1), r_fingers_to=(-.6, -.8, .1), l_palm_to=(-.1, -.2, 1), r_palm_to=(.1, -.2, 1),
        l_elbow=(.3, .8, -1), r_elbow=(-.3, .8, -1), gaze=(-8, 0, 0), l_shoulder=(10, -8), r_shoulder=(10, -8))),
    (15, dict(l_hand=(.68, -.3, 1.24), r_hand=(-.68, -.3, 1.24), gaze=(-12, -8, 8))),
    (20, dict(l_hand=(.66, -.28, 1.17), r_hand=(-.66, -.28, 1.17))),
    (30, dict(l_hand=(.67, -.28, 1.2), r_hand=(-.67, -.28, 1.2), gaze=(-10, 8, -8))),
    (42, dict(GUARD, l_aimed=0, r_aimed=0, l_thumb=1, r_thumb=1)),
])


_LAUGH = dict(UPRIGHT, r_hand=(-.08, -.72, 1.42), r_fingers=(0, 1, 1, 1), r_aimed=1, r_fingers_to=(.05, -1, .02), r_palm_to=(.6, 0, -1),
              r_elbow=(-1, 0, -.6), r_shoulder=(6, 14),
    l_hand=(.08, -.26, 1.12), l_aimed=1, l_fingers_to=(-1, .05, 0), l_palm_to=(0, 1, 0), l_fist=.2, l_elbow=(1, .3, -.4), spine=(2, 0, 12),
    gaze=(-8, 6, 0))
_BENT = dict(spine=(14, 0, 12), gaze=(4, 6, 0), r_hand=(-.08, -.74, 1.36), l_shoulder=(8, 6))
_BACK = dict(spine=(4, 0, 12), gaze=(-10, 6, 0), r_hand=(-.08, -.74, 1.42), l_shoulder=(2, 6))
_OPEN = dict(GUARD, l_aimed=0, r_aimed=0, r_fingers=(1, 1, 1, 1))
keyed('TauntPointLaugh', impact=23, keys=[(0, _OPEN), (9, _LAUGH), (13, _BENT), (18, _BACK), (23, _BENT), (28, _BACK), (33, _BENT), (38, _BACK),
                                          (50, _OPEN)])


def drumming(frame):
    """Fists on the chest, one after the other."""
    share = pulse(frame, 0, 9, 40, 50)
    pose = blend(GUARD, dict(UPRIGHT, spine=(-6, 0, 0), hips=(-8, 0, -4), gaze=(-12, 0, 0)), share)
    for side, sign, late in (('l', 1, 0), ('r', -1, .5)):
        away = abs(math.sin(math.pi * (frame / 9 + late)))
        fist = v((.05 + .22 * away) * sign, -.215 - .14 * away, 1.29 + .05 * away)
        pose[side + '_hand'] = v(*GUARD[side + '_hand']) * (1 - share) + fist * share
        pose[side + '_elbow'] = v(*GUARD[side + '_elbow']) * (1 - share) + v(sign, 0, -.1) * share
        pose[side + '_on_torso'] = pose[side + '_aimed'] = share
        pose[side + '_fist'], pose[side + '_fingers_to'], pose[side + '_palm_to'] = 1, (-sign, 0, .15), (0, 1, 0)
    return pose


add('TauntChest', drumming, 50, impact=25)


_PRESENTS = dict(UPRIGHT, l_hand=(.58, -.24, 1.3), r_hand=(-.58, -.24, 1.3), l_fist=.1, r_fist=.1, l_thumb=.1, r_thumb=.1, l_elbow=(.5, .6, -1),
                 r_elbow=(-.5, .6, -1),
                 gaze=(-8, 0, 0), l_on_torso=0, r_on_torso=0)
_BOWS = dict(pelvis=(0, .12, -.04), hips=(44, 0, -14), spine=(26, 0, 4), gaze=(58, 0, 0), r_hand=(.04, -.27, 1.12), r_on_torso=1,
             r_elbow=(-1, .2, -.3), r_fist=.3,
             l_hand=(.5, .3, 1.3), l_on_torso=1, l_elbow=(1, .5, -.3))
_ENDS = dict(GUARD, l_thumb=1, r_thumb=1, l_shoulder=(3, 6), r_shoulder=(3, 4))

# For whoever has just floored somebody: thank you, thank you; and what was that?
keyed('WinBow', impact=26, keys=[
    (0, GUARD), (12, _PRESENTS), (26, _BOWS), (40, dict(_BOWS, gaze=(50, 0, 12))), (54, _PRESENTS), (64, dict(_PRESENTS, gaze=(-10, 0, 20))), (78, _ENDS)])
_SHRUGS = dict(UPRIGHT, l_hand=(.42, -.36, 1.2), r_hand=(-.42, -.36, 1.2), l_aimed=1, r_aimed=1, l_fingers_to=(.6, -.8, .1),
               r_fingers_to=(-.6, -.8, .1), l_palm_to=(-.1, -.2, 1),
               r_palm_to=(.1, -.2, 1), l_fist=.1, r_fist=.1, l_thumb=.1, r_thumb=.1, l_elbow=(.5, .5, -1), r_elbow=(-.5, .5, -1), l_shoulder=(4, 0),
               r_shoulder=(4, 0), gaze=(0, 0, 0))
_UP = dict(l_shoulder=(30, 4), r_shoulder=(30, 4), l_hand=(.46, -.38, 1.3), r_hand=(-.46, -.38, 1.3), gaze=(4, 16, 8))
keyed('WinShrug', impact=18, keys=[
    (0, GUARD), (10, _SHRUGS), (17, _UP), (32, dict(_UP, gaze=(4, 16, -14))), (40, dict(_SHRUGS, gaze=(6, 0, -10))),
    (47, dict(_UP, gaze=(4, -14, 4))), (60, _UP),
    (74, dict(_ENDS, l_aimed=0, r_aimed=0))])
