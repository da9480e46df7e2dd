"""How each kind of fighter stands there with his fists up: known from across the room, before he has struck once."""
import math

from clips import WHOLE, add, both, waves
from stances import GUARD
from steps import steps


def guard(accent, frames, still, sway):
    """A guard that `sway(pose, s, phase)` keeps alive, and the steps that belong to it.

    The game plays `IdleDefense.Boxer` for a boxer where others would play `IdleDefense`.
    """
    stance = dict(GUARD, **still)

    def at(frame):
        phase = WHOLE * frame / frames
        pose = dict(stance)
        sway(pose, waves(phase), phase)
        return pose

    add('IdleDefense.' + accent, at, frames, loop=True)
    steps(stance, '.' + accent)


def shifted(pose, part, x=0.0, y=0.0, z=0.0):
    """Moves a part of the pose by so much."""
    a, b, c = pose[part]
    pose[part] = (a + x, b + y, c + z)


def bounce(pose, s, phase):
    """On his toes, in and out."""
    up = abs(math.sin(2 * phase))
    shifted(pose, 'pelvis', .012 * s(2), -.025 * s(), .022 * up)
    shifted(pose, 'l_hand', .01 * s(2), -.035 * s(2, 1), .02 * up)
    shifted(pose, 'r_hand', 0, .015 * s(2), .02 * up)
    pose.update(r_foot_turn=(16 + 14 * up, 45), l_foot_turn=(10 * up, 5))


def heave(pose, s, phase):
    """Breathes like an ox and cannot wait."""
    shifted(pose, 'pelvis', .03 * s(), -.01 * s(2), -.012 * s(2))
    shifted(pose, 'spine', 3 * s(2), 4 * s(), 0)
    for side, sign in (('l', 1), ('r', -1)):
        shifted(pose, side + '_hand', .015 * s(), .03 * s(2, sign), .03 * s(2, sign))


def crane(pose, s, phase):
    """As in the films: the hands draw slow circles before them."""
    shifted(pose, 'pelvis', .015 * s(), 0, -.01 * s(2))
    pose.update(l_hand=(.10 + .10 * s(), -.58 + .05 * s(1, 1.6), 1.40 + .12 * s(1, 1.6)), r_hand=(-.16 - .10 * s(1, 2), -.30, 1.52 + .12 * s(1, .4)))


def scold(pose, s, phase):
    """A hand that has already been raised."""
    shifted(pose, 'pelvis', .02 * s(), 0, 0)
    pose.update(r_hand=(-.30 + .02 * s(2), -.16, 1.60 + .03 * s(4)))
    shifted(pose, 'gaze', 0, 5 * s(2), 0)


def prowl(pose, s, phase):
    """Low and wide, looking for a hold."""
    shifted(pose, 'pelvis', .05 * s(), -.02 * s(2), -.01 * s(2))
    shifted(pose, 'l_hand', .03 * s(), -.05 * s(2), .06 * s(2, 1))
    shifted(pose, 'r_hand', .03 * s(), -.05 * s(2, 2), -.06 * s(2, 1))


def hop(pose, s, phase):
    """Side on, the front foot light."""
    up = abs(math.sin(2 * phase))
    shifted(pose, 'pelvis', 0, .02 * s(), .02 * up)
    pose.update(l_foot_turn=(22 * up, 5))
    shifted(pose, 'l_hand', 0, 0, .03 * s(2))


def weave(pose, s, phase):
    """Never where he just was."""
    shifted(pose, 'pelvis', .07 * s(), 0, -.04 * abs(math.sin(phase)))
    shifted(pose, 'spine', 0, 16 * s(), 0)
    shifted(pose, 'gaze', 0, 8 * s(), 0)
    for side in 'lr':
        shifted(pose, side + '_hand', .11 * s(), 0, -.04 * abs(math.sin(phase)))


def reel(pose, s, phase):
    """Upright, on the whole."""
    shifted(pose, 'pelvis', .06 * s(), .03 * s(2, 1), 0)
    shifted(pose, 'spine', 6 * s(2), 12 * s(1, 2), 0)
    shifted(pose, 'gaze', 0, 10 * s(1, 1), 8 * s())
    shifted(pose, 'l_hand', .05 * s(1, 1), 0, .07 * s(2))
    shifted(pose, 'r_hand', .05 * s(), 0, .07 * s(2, 2))


guard('Boxer', 40, dict(l_hand=(.11, -.40, 1.44), r_hand=(-.08, -.27, 1.44), l_elbow=(.3, .1, -1), r_elbow=(-.3, .1, -1), spine=(18, 0, -10),
                             hips=(0, 0, -30), gaze=(10, 0, 0)), bounce)
guard('Brawler', 60, dict(l_hand=(.34, -.36, 1.12), r_hand=(-.34, -.30, 1.10), l_elbow=(1, .5, -.2), r_elbow=(-1, .5, -.2), spine=(26, 0, 0),
                               hips=(6, 0, -4), pelvis=(0, .04, -.10), gaze=(2, 0, 0), l_foot_world=(.22, -.10, 0), r_foot_world=(-.22, .10, 0),
                               r_foot_turn=(8, 25), l_shoulder=(8, 8), r_shoulder=(8, 8)), heave)
guard('Show', 80, dict(**both(fist=.02, thumb=.1, aimed=1), l_fingers_to=(-.2, -.5, 1), l_palm_to=(-1, -.1, 0), r_fingers_to=(.2, -.9, .3),
                            r_palm_to=(0, -.3, -1), l_elbow=(.6, .2, -1), r_elbow=(-1, .5, .1), spine=(2, 0, -16), hips=(0, 0, -42), pelvis=(0, .06, -.14),
                            gaze=(0, 0, 0), l_foot_world=(.06, -.34, 0), r_foot_world=(-.10, .26, 0), r_foot_turn=(4, 70)), crane)
guard('Slapper', 60, dict(l_hand=(.225, .01, 1.01), l_aimed=1, l_fingers_to=(-.45, -.85, -.25), l_palm_to=(-1, .35, 0), l_elbow=(1, .5, 0), l_fist=.5,
                               l_on_torso=1, r_aimed=1, r_fingers_to=(.1, -.2, 1), r_palm_to=(.5, -1, 0), r_elbow=(-1, .4, -.5), r_fist=0, r_thumb=.1,
                               spine=(6, 0, -6), hips=(0, -3, -14), pelvis=(.02, 0, -.03), gaze=(6, 0, 0), l_foot_world=(.13, -.12, 0),
                               r_foot_world=(-.15, .12, 0)), scold)
guard('Wrestler', 70, dict(**both(fist=.25, thumb=.1, aimed=1), l_hand=(.40, -.50, 1.18), r_hand=(-.40, -.48, 1.18), l_fingers_to=(-.15, -1, .25),
                                r_fingers_to=(.15, -1, .25), l_palm_to=(-1, -.2, -.5), r_palm_to=(1, -.2, -.5), l_elbow=(1, .4, -.3), r_elbow=(-1, .4, -.3),
                                spine=(34, 0, 0), hips=(12, 0, -4), pelvis=(0, .10, -.20), gaze=(-6, 0, 0), l_foot_world=(.28, -.08, 0),
                                r_foot_world=(-.28, .08, 0), r_foot_turn=(0, 30), l_foot_turn=(0, 20)), prowl)
guard('Kicker', 44, dict(l_hand=(.12, -.50, 1.24), r_hand=(-.20, -.10, 1.30), l_elbow=(.4, .2, -1), r_elbow=(-.7, .5, -.8), spine=(2, 0, -22),
                              hips=(-4, 0, -50), pelvis=(0, .08, -.06), gaze=(2, 0, 0), l_foot_world=(.04, -.26, 0), r_foot_world=(-.06, .24, 0),
                              r_foot_turn=(6, 75)), hop)
guard('Scrapper', 56, dict(l_hand=(.12, -.49, 1.21), r_hand=(-.10, -.43, 1.19), l_elbow=(.3, -.1, -1), r_elbow=(-.3, -.1, -1), spine=(34, 0, -4),
                                hips=(12, 0, -16), pelvis=(0, .06, -.26), gaze=(-4, 0, 0)), weave)
guard('Drunk', 90, dict(l_hand=(.24, -.34, 1.34), r_hand=(-.26, -.14, 1.06), l_elbow=(1, .3, -.7), r_elbow=(-.8, .7, -.6), spine=(-2, 0, 0), hips=(-4, 0, -8),
                             pelvis=(0, 0, -.04), gaze=(-8, 0, 0), l_fist=.7, r_fist=.6, l_foot_world=(.20, -.06, 0), r_foot_world=(-.20, .08, 0),
                             r_foot_turn=(0, 30), l_foot_turn=(0, 20)), reel)
