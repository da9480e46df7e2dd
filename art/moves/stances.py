"""The still poses that clips start from and return to."""
from clips import both

# Hanging arms, and the guard in which all fights begin and end.
IDLE = dict(both(hand=(.27, -.05, .86), on_torso=1, fist=.28, wrist=(15, 0, 0), elbow=(.35, 1, -.3), foot_turn=(0, 14), shoulder=(-4, 0)),
    l_foot=(.13, 0, 0), r_foot=(-.13, .03, 0), spine=(0, 0, 0), gaze=(0, 0, 0), pelvis=(0, 0, -.012), hips=(0, 0, 0))
GUARD = dict(l_hand=(.13, -.43, 1.42), r_hand=(-.12, -.3, 1.4), l_on_torso=0, r_on_torso=0, l_fist=1.0, r_fist=1.0, l_wrist=(-10, 0, 0),
    r_wrist=(-10, 0, 0), l_elbow=(.45, .2, -1), r_elbow=(-.45, .2, -1), l_foot_world=(.14, -.2, 0), r_foot_world=(-.16, .2, 0), l_foot_turn=(0, 5),
    r_foot_turn=(14, 45), pelvis=(0, 0, -.075), hips=(0, 0, -24), spine=(16, 0, -6), gaze=(4, 0, 0), l_shoulder=(3, 6), r_shoulder=(3, 4),
    root=(0, 0, 0))

# On the floor: every contact is named, so that a clip can be a path from one pose to the next.
ON_BACK = dict(kneeling=0,
    **both(hand=(.52, .33, .05), on_torso=0, elbow=(1, .2, -.2), wrist=(0, 0, 0), fist=.08, shoulder=(2, 0), foot=(.17, -.93, 0), foot_turn=(-66, 28),
        knee=(.25, -.1, 1), kneels=0, knee_at=(.1, -.4, .06), shin_to=(0, 1, 0), aimed=1, fingers_to=(.6, .6, 0), palm_to=(0, 0, -1), thumb=-.35),
    pelvis=(0, 0, -.83), hips=(-90, 0, 0), spine=(2, 0, 0), head=(-4, 0, 12), gaze_weight=0, gaze=(0, 0, 0), lying=1, root=(0, 0, 0))
ON_FRONT = dict(kneeling=0,
    **both(hand=(.33, -.42, .035), on_torso=0, elbow=(1, .35, .15), wrist=(0, 0, 0), fist=.1, shoulder=(6, 4), foot=(.17, .9, .03),
        foot_turn=(155, 20), knee=(.05, -1, 0), kneels=1, knee_at=(.15, .46, .085), shin_to=(.06, 1, -.03), aimed=1, fingers_to=(-.2, -1, 0),
        palm_to=(0, 0, -1), thumb=-.35), pelvis=(0, 0, -.83), hips=(90, 0, 0), spine=(-4, 0, 0), head=(-14, 0, 55), gaze_weight=0, gaze=(0, 0, 0),
    lying=1, root=(0, 0, 0))
ON_ALL_FOURS = dict(both(hand=(.19, -.5, .035), on_torso=0, elbow=(1, .9, .2), wrist=(0, 0, 0), fist=.06, shoulder=(4, 4), foot=(.1, .55, .03),
                         foot_turn=(150, 4),
        knee=(.05, -1, 0), kneels=1, knee_at=(.12, .02, .06), shin_to=(0, 1, 0), aimed=1, fingers_to=(-.12, -1, 0), palm_to=(0, 0, -1), thumb=-.35),
    pelvis=(0, 0, -.475), hips=(80, 0, 0), spine=(6, 0, 0), head=(0, 0, 0), gaze_weight=1, gaze=(30, 0, 0), lying=0, kneeling=1, root=(0, 0, 0))
SITTING = dict(ON_BACK,
    **both(hand=(.3, .22, .035), aimed=1, fingers_to=(.5, .85, 0), palm_to=(0, 0, -1), elbow=(.6, 1, .2), fist=.08, foot=(.16, -.56, 0),
        foot_turn=(0, 14), knee=(.25, -.4, 1)), pelvis=(0, 0, -.83), hips=(-28, 0, 0), spine=(34, 0, 0), head=(4, 0, 0), gaze_weight=.8,
    gaze=(10, 0, 0))

# On the left knee, the right foot in front.
KNEELING = dict(ON_ALL_FOURS, kneeling=0, l_kneels=1, l_knee_at=(.11, .0, .06), l_shin_to=(-.05, 1, .05), l_foot_turn=(62, 4), r_kneels=0,
    r_foot=(-.14, -.42, 0), r_foot_turn=(0, 8), r_knee=(-.25, -1, .2), pelvis=(0, .02, -.47), hips=(22, 0, 0), spine=(26, 0, 0), gaze=(12, 0, 0),
    l_aimed=1, l_hand=(.24, -.42, .035), r_aimed=.0, r_hand=(-.13, -.36, .6), r_elbow=(-1, .3, .2), r_fist=.2, l_elbow=(1, .5, .2), lying=0)

# The guard again, told as the poses on the floor are.
RISEN = dict({name: value for name, value in GUARD.items() if not name.endswith('foot_world')}, l_foot=GUARD['l_foot_world'],
             r_foot=GUARD['r_foot_world'],
    l_aimed=0, r_aimed=0, l_kneels=0, r_kneels=0, kneeling=0, gaze_weight=1, lying=0, l_thumb=1, r_thumb=1, l_knee=(.05, -1, 0), r_knee=(-.7, -.8, 0),
    head=(0, 0, 0))
