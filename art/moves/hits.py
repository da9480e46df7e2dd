"""Being hit: from guard to guard. The head goes first, then the trunk, the hands come late, a step catches the fall."""
import numpy as np

from clips import CLIPS, add, keyed, mirrored
from stances import GUARD

keyed('GetHit08', late=1, upper=True, keys=[
    (0, GUARD),
    (3, dict(gaze=(-26, 8, 34), spine=(-4, 8, 14), hips=(-4, 2, -14), pelvis=(.02, .04, -.08), l_hand=(.34, -.30, 1.50), r_hand=(-.34, -.16, 1.46),
        l_fist=.5, r_fist=.5, l_shoulder=(14, -2), r_shoulder=(12, -4))),
    (6, dict(gaze=(-12, 14, 40), spine=(-14, 10, 14), hips=(-9, 4, -9), pelvis=(.03, .09, -.10), l_hand=(.46, -.22, 1.40), r_hand=(-.46, -.04, 1.34),
        l_fist=.35, r_fist=.4, l_elbow=(1, .4, -.4), r_elbow=(-1, .6, -.4), root=(0, .06, 0))),
    (10, dict(gaze=(12, 8, 18), spine=(6, 6, 4), hips=(4, 4, -16), pelvis=(.02, .06, -.14), l_hand=(.30, -.34, 1.28), r_hand=(-.30, -.18, 1.26),
        root=(0, .18, 0), r_foot_world=(-.18, .46, 0))),
    (15, dict(gaze=(14, -2, 0), spine=(22, -2, -5), hips=(6, -1, -22), pelvis=(0, 0, -.11), l_hand=(.17, -.42, 1.36), r_hand=(-.16, -.28, 1.34),
        l_fist=.9, r_fist=.9, root=(0, .26, 0), l_foot_world=(.14, .06, 0))),
    (20, dict(GUARD, root=(0, .26, 0), l_foot_world=(.14, .06, 0), r_foot_world=(-.16, .46, 0))),
])

keyed('GetHitBody', late=1, upper=True, keys=[
    (0, GUARD),
    (4, dict(gaze=(20, 0, 0), spine=(46, 0, 4), pelvis=(0, .12, -.12), hips=(14, 0, -20), l_hand=(.12, -.3, 1.06), r_hand=(-.1, -.26, 1.04),
        l_fist=.5, r_fist=.5, l_shoulder=(6, 14), r_shoulder=(6, 14), l_elbow=(1, .2, -.3), r_elbow=(-1, .2, -.3))),
    (12, dict(gaze=(34, 4, 4), spine=(52, 4, 2), pelvis=(0, .1, -.2), root=(0, .12, 0), l_hand=(.07, -.24, 1.0), r_hand=(-.08, -.22, .98),
        r_foot_world=(-.17, .38, 0))),
    (22, dict(gaze=(24, 0, 0), spine=(42, 0, 0), root=(0, .16, 0), l_foot_world=(.14, -.04, 0), pelvis=(0, .06, -.16))),
    (34, dict(GUARD, root=(0, .16, 0), l_foot_world=(.14, -.04, 0), r_foot_world=(-.16, .36, 0))),
])

keyed('GetHitHeadL', late=2, upper=True, keys=[
    (0, GUARD),
    (3, dict(gaze=(4, -24, -52), spine=(10, -14, -24), pelvis=(-.05, .02, -.09), l_hand=(.2, -.4, 1.36), r_hand=(-.24, -.28, 1.26),
             hips=(0, -5, -34))),
    (8, dict(gaze=(16, -22, -46), spine=(18, -18, -26), pelvis=(-.11, .03, -.14), root=(-.1, .03, 0), l_hand=(.26, -.34, 1.16),
        r_hand=(-.4, -.22, 1.1), l_fist=.5, r_fist=.5, r_foot_world=(-.4, .26, 0))),
    (16, dict(gaze=(14, -4, -10), spine=(24, -6, -12), root=(-.2, .05, 0), pelvis=(-.02, 0, -.11), l_foot_world=(-.06, -.15, 0))),
    (26, dict(GUARD, root=(-.2, .05, 0), l_foot_world=(-.06, -.15, 0), r_foot_world=(-.36, .25, 0))),
])

keyed('Block', impact=6, keys=[
    (0, GUARD),
    (4, dict(l_hand=(.1, -.3, 1.6), r_hand=(-.09, -.27, 1.58), l_elbow=(.25, -.3, -1), r_elbow=(-.25, -.3, -1), l_shoulder=(12, 14),
        r_shoulder=(12, 14), pelvis=(0, .03, -.12), spine=(24, 0, -2), hips=(4, 0, -16), gaze=(14, 0, 0))),
    (12, dict(pelvis=(0, .05, -.13))),
    (20, GUARD),
])

# Arms before the face, chin down, for as long as it takes: fists end on the forearms.
COVER = dict(l_hand=(.055, -.40, 1.50), r_hand=(-.055, -.36, 1.48), l_elbow=(.12, -.1, -1), r_elbow=(-.12, -.1, -1), l_shoulder=(8, 20),
             r_shoulder=(8, 20), l_wrist=(30, 0, 0), r_wrist=(30, 0, 0), pelvis=(0, .03, -.13), spine=(16, 0, -4), hips=(4, 0, -14), gaze=(14, 0, 0))
# The same while he still reels.
keyed('CoverUp', guards=True, upper=True, keys=[(0, GUARD), (3, COVER), (24, dict(spine=(19, 0, -4))), (45, COVER)])
keyed('Cover', guards=True, keys=[
    (0, GUARD),
    (4, dict(COVER, root=(0, .10, 0), r_foot_world=(-.16, .42, 0))),
    (9, dict(root=(0, .22, 0), l_foot_world=(.14, .02, 0))),
    (16, dict(pelvis=(.02, .04, -.15), hips=(6, 2, -18), spine=(20, 3, -6))),
    (25, dict(pelvis=(-.02, .03, -.13), hips=(4, -2, -10), spine=(16, -3, -2))),
    (33, dict(COVER, root=(0, .22, 0))),
    (38, dict(GUARD, root=(0, .22, 0), l_foot_world=(.14, .02, 0), r_foot_world=(-.16, .42, 0))),
])

# What is left of his will when he falls: knees and hips give, hands go out, the chin to the chest; then nothing holds him any more.
keyed('Sink', keys=[
    (0, dict(GUARD, sinks=0)),
    (5, dict(pelvis=(0, .06, -.34), hips=(14, 0, -10), spine=(26, 0, 0), gaze=(30, 0, 0), l_hand=(.40, -.34, 1.02), r_hand=(-.40, -.26, 1.00),
             l_fist=.1, r_fist=.1, l_elbow=(1, .4, -.5), r_elbow=(-1, .4, -.5))),
    (12, dict(pelvis=(0, .10, -.52), hips=(24, 0, -6), spine=(34, 0, 0), gaze=(46, 0, 0), l_hand=(.46, -.26, .80), r_hand=(-.46, -.20, .80))),
    (24, dict(pelvis=(0, .04, -.20), hips=(6, 0, -6), spine=(14, 0, 4), gaze=(10, 4, 10), l_hand=(.44, -.16, 1.0), r_hand=(-.40, -.20, .96),
              l_foot_world=(.24, -.12, 0), r_foot_world=(-.20, .10, 0))),
    (30, dict(l_fist=.2)),
])

keyed('Duck', keys=[
    (0, GUARD),
    (6, dict(pelvis=(0, .04, -.36), hips=(14, 0, -22), spine=(34, 0, -4), gaze=(-4, 0, 0), l_hand=(.13, -.36, 1.2), r_hand=(-.12, -.26, 1.18))),
    (11, dict(pelvis=(.05, .02, -.34))),
    (20, GUARD),
])


def other_side(name, new, feet=True, **notes):
    """The same on the other side. What differs from the guard is mirrored, so the stance stays."""
    clip = CLIPS[name]

    def at(frame):
        pose = clip.at(frame)
        changed = mirrored({part: np.asarray(pose[part], float) - np.asarray(GUARD[part], float) for part in GUARD
                            if np.shape(pose.get(part)) == np.shape(GUARD[part])})
        out = {part: np.asarray(value, float) + changed.get(part, 0) for part, value in GUARD.items()}
        for part in ('hips', 'spine'):  # the guard is already turned right: less is enough
            out[part] = np.asarray(GUARD[part], float) + changed[part] * (1, 1, .55 if changed[part][2] < 0 else 1)
        if not feet:
            out.update({part: pose[part] for part in ('root', 'l_foot_world', 'r_foot_world', 'l_foot_turn', 'r_foot_turn')})
        return out

    tip = clip.tip and dict(l='r', r='l').get(clip.tip[0], clip.tip[0]) + clip.tip[1:]
    add(new, at, clip.frames, **{'impact': clip.impact, 'tip': tip, 'upper': clip.upper, **notes})


other_side('GetHitHeadL', 'GetHitHeadR')
