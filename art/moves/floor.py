"""Lying, getting up, crawling. One contact is lifted at a time."""
import math

from clips import WHOLE, add, both, keyed, looped, moved
from stances import IDLE, KNEELING, ON_ALL_FOURS, ON_BACK, ON_FRONT, RISEN, SITTING

UNHURRIED = 1.95  # metres a second: he has just been knocked down

keyed('Knockdown01GetUp', calm=UNHURRIED, way=(50, 88, (0, -.46, 0)), keys=[
    (0, ON_BACK),
    (8, dict(head=(22, 0, 0), l_foot=(.17, -.8, .03), r_foot=(-.16, -.7, .05), l_foot_turn=(-30, 18), r_foot_turn=(-20, 18),
        **both(hand=(.42, .22, .04), aimed=1, fingers_to=(.5, .7, 0), palm_to=(0, 0, -1)))),
    (18, dict(SITTING, hips=(-50, 0, 0), spine=(30, 0, 0), l_hand=(.34, .26, .035), r_hand=(-.34, .26, .035), l_foot=(.16, -.62, 0),
        r_foot=(-.15, -.52, 0))),
    (25, dict(SITTING, r_foot=(-.15, -.5, 0), l_foot=(.18, -.6, .02))),
    (34, dict(SITTING, l_kneels=.0, pelvis=(.04, -.08, -.74), hips=(4, 6, 18), spine=(34, -4, -6), l_hand=(.38, .1, .035), r_hand=(-.18, -.42, .5),
        r_aimed=0, r_elbow=(-1, .3, .2), r_foot=(-.15, -.5, 0), l_foot=(.2, -.42, .05), l_foot_turn=(30, 10), lying=0, gaze_weight=1)),
    # The left leg folds under: the knee goes down and outwards, the foot back beneath the body.
    (41, dict(pelvis=(.05, -.10, -.66), hips=(12, 8, 14), l_foot=(.19, -.22, .04), l_foot_turn=(25, 25), l_knee=(1, -.9, .45))),
    (48, dict(pelvis=(.05, -.12, -.48), hips=(20, 6, 8), l_foot=(.13, .06, .06), l_foot_turn=(50, 15), l_knee=(.8, -1, -.25), l_hand=(.38, -.02, .035))),
    (56, dict(moved(KNEELING, .1), l_hand=(.36, -.12, .035), l_fingers_to=(.6, -.6, 0), pelvis=(.02, -.12, -.425), r_foot=(-.15, -.5, 0),
        hips=(26, 4, 4))),
    (62, dict(l_aimed=0, l_hand=(.1, -.5, .62), l_fist=.4, l_elbow=(1, .3, .1), pelvis=(0, -.2, -.4), hips=(34, 0, 0), spine=(26, 0, 0))),
    (70, dict(l_kneels=0, l_foot=(.14, -.34, .06), l_foot_turn=(30, 5), l_knee=(.1, -1, 0), pelvis=(0, -.34, -.22), hips=(30, 0, -4),
        spine=(26, 0, 0), l_hand=(.16, -.66, .95), r_hand=(-.17, -.58, .8))),
    (77, dict(l_foot=(.14, -.66, .0), l_foot_turn=(0, 5), pelvis=(0, -.44, -.12), hips=(12, 0, -14), spine=(22, 0, -4), l_hand=(.14, -.84, 1.28),
        r_hand=(-.16, -.68, 1.2), l_fist=.9, r_fist=.9)),
    (82, dict(r_foot=(-.16, -.36, .04), r_foot_turn=(20, 30))),
    (88, moved(RISEN, .46)),
])

keyed('Knockdown02GetUp', calm=UNHURRIED, way=(47, 88, (0, -.16, 0)), keys=[
    (0, ON_FRONT),
    (9, dict(head=(-20, 0, 10), l_hand=(.3, -.36, .035), r_hand=(-.3, -.36, .035), spine=(-14, 0, 0), **both(elbow=(.9, .9, .6)))),
    (20, dict(moved(ON_ALL_FOURS, -.2), pelvis=(0, .16, -.62), hips=(62, 0, 0), spine=(-12, 0, 0), l_hand=(.27, -.36, .035),
        r_hand=(-.27, -.36, .035), gaze=(40, 0, 0), l_knee_at=(.13, .36, .06), r_knee_at=(-.13, .32, .06))),
    (30, dict(moved(ON_ALL_FOURS, -.2), l_hand=(.27, -.36, .035), r_hand=(-.27, -.36, .035), pelvis=(0, .2, -.475), hips=(72, 0, 0), spine=(14, 0, 0),
        gaze=(30, 0, 0))),
    (35, dict(r_knee_at=(-.18, .04, .16), r_foot_turn=(110, 8), pelvis=(.03, .18, -.465), hips=(66, 5, 0))),
    (47, dict(r_kneels=0, r_foot=(-.17, -.1, .14), r_foot_turn=(25, 8), r_knee=(-.3, -1, .2), pelvis=(.03, .16, -.45), hips=(60, 6, 0),
        spine=(20, 0, 0))),
    (51, dict(moved(KNEELING, -.2), l_hand=(.27, -.36, .035), r_hand=(-.27, -.3, .05), r_aimed=.6, r_foot=(-.15, -.2, 0), hips=(50, 4, 0),
        pelvis=(.02, .14, -.45), spine=(26, 0, 0))),
    (59, dict(r_aimed=0, r_hand=(-.14, -.14, .6), r_elbow=(-1, .3, .2), r_fist=.3, l_hand=(.22, -.34, .12), l_aimed=.5, hips=(30, 0, 0),
        pelvis=(0, .06, -.42))),
    (70, dict(l_aimed=0, l_hand=(.16, -.36, .66), l_fist=.5, l_kneels=0, l_foot=(.14, -.02, .05), l_foot_turn=(35, 5), l_knee=(.1, -1, 0),
        pelvis=(0, -.06, -.24), hips=(32, 0, -4), spine=(26, 0, 0), r_hand=(-.17, -.32, .78))),
    (77, dict(l_foot=(.14, -.36, 0), l_foot_turn=(0, 5), pelvis=(0, -.14, -.12), hips=(12, 0, -14), spine=(22, 0, -4), l_hand=(.14, -.54, 1.28),
        r_hand=(-.16, -.38, 1.2), l_fist=.9, r_fist=.9)),
    (82, dict(r_foot=(-.16, -.06, .04), r_foot_turn=(20, 30))),
    (88, moved(RISEN, .16)),
])

keyed('downToCrawl', calm=UNHURRIED, way=(24, 70, (0, -.14, 0)), keys=[
    (0, ON_BACK),
    (8, dict(head=(22, 0, 0), l_foot=(.17, -.8, .03), r_foot=(-.16, -.7, .05), l_foot_turn=(-30, 18), r_foot_turn=(-20, 18),
        **both(hand=(.42, .22, .04), fingers_to=(.5, .7, 0)))),
    (18, dict(SITTING, hips=(-46, 0, 0), spine=(34, 0, 0), l_hand=(.34, .26, .035), r_hand=(-.34, .26, .035), l_foot=(.16, -.62, 0),
        r_foot=(-.15, -.52, 0))),
    (23, dict(r_fingers_to=(-1, -.1, 0), r_hand=(-.38, .08, .1), hips=(-23, 4, 12), spine=(37, 3, 5))),
    (28, dict(SITTING, pelvis=(.02, -.04, -.78), hips=(0, 8, 24), spine=(40, 6, 10), l_hand=(.4, -.06, .035), l_fingers_to=(.8, -.5, 0),
        r_hand=(-.32, -.14, .16), r_fingers_to=(-.6, -.7, 0), r_elbow=(-1, .2, .3), l_foot=(.24, -.5, 0), r_foot=(-.17, -.46, 0), lying=0)),
    (36, dict(r_hand=(-.10, -.42, .12), r_fingers_to=(.1, -1, 0), pelvis=(.04, -.06, -.66), hips=(14, 8, 22), l_foot=(.22, -.22, .04),
              l_foot_turn=(25, 25), l_knee=(1, -.9, .45))),
    (44, dict(pelvis=(.04, -.08, -.48), hips=(32, 7, 16), l_foot=(.15, .06, .06), l_foot_turn=(50, 15), l_knee=(.8, -1, -.25))),
    (52, dict(moved(ON_ALL_FOURS, .1), pelvis=(.02, -.1, -.425), hips=(48, 6, 10), spine=(34, 0, 6), l_hand=(.3, -.56, .035),
        r_hand=(-.14, -.58, .035), l_knee_at=(.13, -.1, .06), l_foot_turn=(62, 4), r_kneels=0, r_foot=(-.2, -.3, .03), r_foot_turn=(40, 10),
        r_knee=(-.5, -1, .3))),
    (61, dict(r_kneels=.6, r_knee_at=(-.14, -.16, .1), r_foot_turn=(90, 4), r_foot=(-.16, .1, .05))),
    (70, moved(ON_ALL_FOURS, .14)),
])

keyed('downToCrawlUp', calm=UNHURRIED, way=(16, 38, (0, .16, 0)), keys=[
    (0, ON_FRONT),
    (9, dict(head=(-20, 0, 10), l_hand=(.3, -.36, .035), r_hand=(-.3, -.36, .035), spine=(-14, 0, 0), **both(elbow=(.9, .9, .6)))),
    (22, dict(moved(ON_ALL_FOURS, -.2), pelvis=(0, .16, -.62), hips=(62, 0, 0), spine=(-12, 0, 0), l_hand=(.27, -.36, .035),
        r_hand=(-.27, -.36, .035), gaze=(40, 0, 0), l_knee_at=(.13, .36, .06), r_knee_at=(-.13, .32, .06))),
    (30, dict(l_knee_at=(.12, .24, .07), pelvis=(0, .18, -.52))),
    (38, dict(moved(ON_ALL_FOURS, -.16), l_hand=(.24, -.36, .035), r_hand=(-.24, -.36, .035))),
])

keyed('crawlToStand', calm=UNHURRIED, way=(19, 60, (0, -.42, 0)), keys=[
    (0, ON_ALL_FOURS),
    (7, dict(r_knee_at=(-.18, -.14, .16), r_foot_turn=(110, 8), pelvis=(.03, -.01, -.465), hips=(68, 5, 0))),
    (20, dict(r_kneels=0, r_foot=(-.17, -.31, .14), r_foot_turn=(25, 8), r_knee=(-.3, -1, .2), pelvis=(.03, -.03, -.45), hips=(58, 6, 0),
        spine=(20, 0, 0))),
    (25, dict(KNEELING, l_hand=(.2, -.48, .035), r_hand=(-.19, -.46, .07), r_aimed=.6, r_foot=(-.15, -.4, 0), hips=(48, 4, 0),
        pelvis=(.02, -.05, -.45), spine=(26, 0, 0))),
    (33, dict(r_aimed=0, r_hand=(-.14, -.34, .6), r_elbow=(-1, .3, .2), r_fist=.3, l_hand=(.22, -.5, .14), l_aimed=.5, hips=(30, 0, 0),
        pelvis=(0, -.14, -.42))),
    (44, dict(l_aimed=0, l_hand=(.2, -.46, .66), l_fist=.4, l_kneels=0, l_foot=(.14, -.2, .05), l_foot_turn=(35, 5), l_knee=(.1, -1, 0),
        pelvis=(0, -.26, -.24), hips=(34, 0, 0), spine=(26, 0, 0), r_hand=(-.2, -.46, .74))),
    (52, dict(l_foot=(.13, -.42, 0), l_foot_turn=(0, 10), pelvis=(0, -.38, -.08), hips=(10, 0, 0), spine=(14, 0, 0), l_hand=(.27, -.46, .84),
        r_hand=(-.27, -.46, .84), **both(elbow=(.35, 1, -.3), fist=.28))),
    (60, moved(dict(IDLE, **both(hand=(.27, -.05, .86), aimed=0, kneels=0, knee=(.2, -1, 0), on_torso=0, thumb=.28), gaze_weight=1, lying=0,
                    gaze=(0, 0, 0),
            l_foot=(.13, 0, 0), r_foot=(-.13, .02, 0)), .42)),
])


def crawl(frame, frames=20, speed=1.33, down=.56):
    """On hands and knees, the opposite ones together. What is down moves back exactly as fast as the ground."""
    turn, pose, stride = frame / frames, dict(ON_ALL_FOURS), speed * frames / 30 * down

    def step(part, height):
        part %= 1
        if part < down:
            return -stride / 2 + stride * part / down, 0
        t, pace = (part - down) / (1 - down), stride / down * (1 - down)
        place = (1 + 2 * t) * (1 - t) ** 2 * stride / 2 + t * (1 - t) ** 2 * pace - t * t * (3 - 2 * t) * stride / 2 + t * t * (t - 1) * pace
        return place, height * math.sin(math.pi * t) ** .8

    def wave(times, shift=0.0):
        return math.sin(WHOLE * (times * turn + shift))

    for side, sign, late in (('l', 1, 0), ('r', -1, .5)):
        place, up = step(turn + late, .07)
        pose[side + '_knee_at'] = (.12 * sign, .02 + place, .06 + up)
        pose[side + '_shin_to'] = (-.05 * sign, 1, .02 + 1.2 * up)
        pose[side + '_foot_turn'] = (152 + 250 * up, 4)
        place, up = step(turn + late + .5, .10)
        pose[side + '_hand'] = (.19 * sign + .5 * sign * up, -.50 + place, .035 + up)
        pose[side + '_fingers_to'] = (-.12 * sign, -1, -5 * up)
        pose[side + '_palm_to'] = (0, 4 * up, -1)
    pose.update(pelvis=(.02 * wave(1, .1), 0, -.50 + .012 * wave(2, .1)), hips=(74, 5 * wave(1), 9 * wave(1, .25)), spine=(2, 0, -16 * wave(1, .25)),
                gaze=(16, 0, 5 * wave(1, .4)))
    return pose


add('Crawl', crawl, 20, loop=True, speed=1.33)


def shaking_his_head(pose, frame, phase):
    """He can't believe it."""
    awake = max(0, math.sin(phase)) ** 2
    pose['gaze'] = (46 - 6 * awake, 0, 14 * awake * math.sin(5 * phase))
    pose['hips'] = (-16, 0, 1.5 * math.sin(phase))


looped('SitBeaten', 180, dict(
    SITTING, pelvis=(0, 0, -.83), hips=(-16, 0, 0), spine=(44, 0, 0), gaze_weight=1, gaze=(46, 0, 0), lying=0, l_foot=(.17, -.5, 0), r_foot=(-.15, -.58, 0),
    **both(hand=(.17, -.44, .40), aimed=0, elbow=(1, .1, .3), fist=.12, wrist=(30, 0, 0), knee=(.3, -.4, 1))), shaking_his_head, breaths=3)
