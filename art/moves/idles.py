"""Standing about, and standing ready."""
import math

from clips import WHOLE, add, blend, both, looped, waves
from stances import GUARD, IDLE


def at_ease(frame, frames=90):
    """Two breaths and one shift of weight."""
    s = waves(WHOLE * frame / frames)
    breath = s(2)
    return dict(IDLE, pelvis=(.016 * s(), 0, -.007 - .003 * breath), hips=(0, 1.6 * s(), 1.5 * s()), spine=(1.2 * breath, -2.4 * s(), -2 * s()),
                gaze=(1 + .8 * breath, 0, 5 * s(1, .8)),
                l_shoulder=(-4 + 2.2 * breath, 0), r_shoulder=(-4 + 2.2 * breath, 0), l_hand=(.27, -.05 - .012 * s(1, .5), .86 + .004 * breath),
                r_hand=(-.27, -.05 + .012 * s(1, .5), .86 + .004 * breath))


def on_one_leg(frame, frames=120):
    s = waves(WHOLE * frame / frames)
    lazy = dict(pelvis=(.035, 0, -.03), hips=(0, -4, 6), spine=(2 + 1.2 * s(2), 6, -3), l_foot=(.12, .02, 0), r_foot=(-.17, -.10, 0),
                r_foot_turn=(0, 28), gaze=(2, 0, 18 * s()), r_hand=(-.29, -.06, .87))
    return blend(at_ease(frame * 90 / frames), lazy, .85)


def on_guard(frame, frames=48):
    """Two soft bounces; the weight goes forward and back, the hands circle against each other."""
    phase = WHOLE * frame / frames
    s, bounce, sway = waves(phase), math.sin(2 * phase), math.sin(phase)
    return dict(GUARD, pelvis=(.012 * math.cos(phase), -.02 * sway, -.082 - .016 * bounce), spine=(17 - 2 * bounce, 2 * sway, -6 + 3 * sway),
                hips=(0, 1.5 * sway, -24 + 3 * sway), gaze=(4, 2 * sway, 0),
                l_hand=(.13 + .015 * math.cos(2 * phase), -.43 - .02 * sway, 1.415 - .018 * s(2, -.7)),
                r_hand=(-.12 + .012 * math.cos(2 * phase + 1), -.30 + .015 * sway, 1.395 - .018 * s(2, -.4)),
                r_foot_turn=(15 + 6 * max(0, bounce), 45), l_foot_turn=(3 * max(0, bounce), 5))


def out_of_breath(pose, frame, phase):
    s = waves(phase)
    pose.update(both(on_torso=0, aimed=1, fingers_to=(-.35, -.75, -.55), palm_to=(0, .55, -.8), fist=.25, elbow=(1, .2, .1)))
    pose.update(l_hand=(.19, -.17, .61), r_hand=(-.19, -.10, .61), pelvis=(0, .17, -.16 - .008 * s(2)), hips=(30, 0, 0), spine=(38 - 6 * s(2), 0, 0),
                gaze=(20 - 6 * s(2, .5), 0, 6 * s()),
                l_foot=(.19, -.10, 0), r_foot=(-.19, 0, 0))


add('Idle', at_ease, 90, loop=True)
add('Stand_Idle_01', on_one_leg, 120, loop=True)
add('IdleDefense', on_guard, 48, loop=True)
looped('IdleTired', 60, IDLE, out_of_breath)
add('TPose', lambda frame: dict(both(hand=(.80, 0, 1.43), on_torso=0, elbow=(0, 1, 0), fist=0, thumb=0, aimed=1, fingers_to=(1, 0, 0),
                                     palm_to=(0, 0, -1), foot=(.095, 0, 0), foot_turn=(0, 0)), gaze=(0, 0, 0)), 1)
