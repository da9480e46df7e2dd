"""How people spend an evening: half a minute each, and several things in it. Nobody does one thing all night."""
import math

from bar import (AT_COUNTER, BACK_TO_COUNTER, CROSSED, DANCING, EASY, SEATED, arms_crossed, asleep, cheering, drinking, hands_up, holding, late_for_something,
                 laughing, leaning, leaning_back, minding_his_cards, minding_his_hair, nodding_along, on_a_chair, on_a_stool, patting_his_belly,
                 polishing, reading_the_phone,
                 scolding, side_steps, talking, thumping_his_palm, wiping)
from clips import WHOLE, both, evening, looped, pulse, ramp, waves
from stances import ON_BACK
from turns import v


# ---- small things between the large ones. Those that end in _left leave the right hand to its glass.

def glass_low(pose, frame, phase):
    """The glass waits before the belly."""
    s = waves(phase)
    pose.update(holding('r', 25))
    pose.update(r_hand=(-.20 + .008 * s(2), -.33 + .006 * s(3), 1.09 + .008 * s(2, 1)), r_elbow=(-.8, .35, -1), r_on_torso=1, r_on_head=0)


def toasting(pose, frame, phase):
    """Up with it, to somebody over there."""
    up = pulse(frame, 10, 24, 50, 66)
    pose.update(holding('r', 10))
    pose.update(r_hand=v(-.20, -.33, 1.09) * (1 - up) + v(-.24, -.56, 1.50) * up, r_elbow=v(-.8, .35, -1) * (1 - up) + v(-1, .1, -.5) * up,
                r_shoulder=(2 + 10 * up, 14 * up), gaze=(-3 * up + 10 * pulse(frame, 34, 39, 42, 47), 0, -14 * up), spine=(-3 * up, 0, 8 * up))


def swirling(pose, frame, phase):
    """What is left in it?"""
    s, looks = waves(phase), pulse(frame, 6, 18, 66, 80)
    glass_low(pose, frame, phase)
    pose.update(r_hand=(-.17 + .03 * s(6) * looks, -.34 + .02 * s(6, 1.6) * looks, 1.12 + .04 * looks), gaze=(4 + 26 * looks, 4 * looks, -12 * looks),
                spine=(2 + 5 * looks, 0, 0))


def looking_round(pose, frame, phase):
    """To the door, and to the other end of the room."""
    left, right = pulse(frame, 8, 22, 52, 66), pulse(frame, 60, 76, 104, 120)
    pose.update(gaze=(2 - 3 * right, 4 * left, 48 * left - 52 * right), spine=(2, 0, 18 * left - 20 * right),
                hips=(0, 3 * left - 3 * right, 6 * left - 7 * right),
                pelvis=(.03 * left - .03 * right, 0, -.012))


def wiping_his_mouth_left(pose, frame, phase):
    up, along = pulse(frame, 8, 20, 34, 48), ramp(frame, 20, 34)
    pose.update(l_on_head=up, l_hand=v(.27, -.05, .86) * (1 - up) + v(.06 + .10 * along, -.17, 1.60) * up,
                l_elbow=v(.35, 1, -.3) * (1 - up) + v(1, .2, -.6) * up,
                l_aimed=up, l_fingers_to=(-1, -.1, .2), l_palm_to=(0, .2, -1), l_shoulder=(-4 + 12 * up, 8 * up), gaze=(2 * up, 0, -8 * up))


def scratching_his_head_left(pose, frame, phase):
    """The hand goes up before the face: past the own shoulder the arm would flip over."""
    raised, up, rubs = pulse(frame, 4, 16, 66, 80), pulse(frame, 14, 26, 56, 68), math.sin(frame * .9)
    low = v(.27, -.05, .86) * (1 - raised) + v(.16, -.40, 1.36) * raised
    pose.update(l_on_head=up, l_on_torso=1 - up, l_hand=low * (1 - up) + v(.10 + .012 * rubs, -.14, 1.80 + .01 * rubs) * up,
                l_elbow=v(.35, 1, -.3) * (1 - raised) + v(1, -.4, -.2) * raised, l_aimed=up,
                l_fingers_to=(-.3, .7, .6) if up else (-.25, -.5, -1), l_palm_to=(-.2, .3, -1) if up else (-1, .3, 0),  # from a pocket the wrist would flip
                l_fist=.28 + .2 * up,
                l_shoulder=(-4 + 18 * up, 8 * up), gaze=(10 * up, 8 * up, -14 * up), spine=(3 * up, 0, -4 * up))


def telling_left(pose, frame, phase):
    """A story for one hand."""
    s, up = waves(phase), pulse(frame, 6, 18, 84, 100)
    pose.update(l_hand=v(.26, -.06, .88) * (1 - up) + v(.31 + .09 * s(5), -.38 + .05 * s(5, 1), 1.22 + .09 * s(5, 2)) * up, l_aimed=up,
                l_fingers_to=(-.35, -1, .25),
                l_palm_to=(-.35, .1, 1), l_fist=.28 - .14 * up, l_elbow=(.5, .7, -.6), l_shoulder=(-4 + 9 * up, 5 * up),
                gaze=(2 + 5 * s(5, .5) * up, 6 * s(2), 18 * up + 6 * s()), spine=(3 * up, -3 * s(), 10 * up))


def stretching(pose, frame, phase):
    """Both fists to the ceiling, and a yawn."""
    up = pulse(frame, 8, 34, 54, 80)
    for side, sign in (('l', 1), ('r', -1)):
        pose[side + '_on_torso'] = 1 - up
        pose[side + '_hand'] = v(.27 * sign, -.05, .86) * (1 - up) + v(.30 * sign, .02, 2.02) * up
        pose[side + '_elbow'] = v(.35 * sign, 1, -.3) * (1 - up) + v(sign, .4, .1) * up
        pose[side + '_fist'] = .28 + .6 * up
        pose[side + '_shoulder'] = (-4 + 28 * up, -6 * up)
    pose.update(spine=(-14 * up, 0, 6 * up), gaze=(-24 * up, 6 * up, 0), pelvis=(0, -.02 * up, -.012), l_foot_turn=(14 * up, 14), r_foot_turn=(14 * up, 14))


def rolling_his_neck(pose, frame, phase):
    around = pulse(frame, 4, 16, 70, 84)
    pose.update(gaze=(16 * math.cos(2 * phase) * around, 22 * math.sin(2 * phase) * around, 10 * math.sin(2 * phase) * around),
                l_shoulder=(4 * around, 6 * around),
                r_shoulder=(4 * around, 6 * around), l_fist=.28 + .6 * around, r_fist=.28 + .6 * around)


def thinking(pose, frame, phase):
    """One hand holds the chin, the other the elbow."""
    s, up = waves(phase), pulse(frame, 4, 20, 104, 120)
    pose.update(l_hand=(-.085, -.265, 1.20), l_elbow=(1, .1, -.75), l_aimed=1, l_fingers_to=(-1, .35, .12), l_palm_to=(.25, 1, -.1), l_on_torso=1, l_fist=.3,
                r_on_torso=1 - up, r_on_head=up, r_hand=v(.075, -.215, 1.175) * (1 - up) + v(-.035, -.215, 1.44) * up,
                r_elbow=v(-1, .1, -.75) * (1 - up) + v(-.5, -.3, -1) * up,
                r_aimed=1, r_fingers_to=v(1, .25, .30) * (1 - up) + v(.2, .1, 1) * up, r_palm_to=v(-.2, 1, 0) * (1 - up) + v(.3, 1, 0) * up, r_fist=.42,
                gaze=(10 * up, 5 * up, 12 * s()), spine=(3 * up, 0, 0), l_foot=(.12, 0, 0), r_foot=(-.16, -.08, 0), r_foot_turn=(0, 26))


def clapping(pose, frame, phase):
    """To the music, or to whoever deserves it."""
    much, shut = pulse(frame, 6, 16, 70, 84), abs(math.sin(5 * phase))
    for side, sign in (('l', 1), ('r', -1)):
        pose[side + '_hand'] = v(.27 * sign, -.05, .86) * (1 - much) + v((.035 + .12 * shut) * sign, -.36, 1.28) * much
        pose[side + '_aimed'], pose[side + '_fist'] = much, .28 - .24 * much
        pose[side + '_fingers_to'], pose[side + '_palm_to'] = (.1 * sign, -1, .5), (-sign, 0, 0)
        pose[side + '_elbow'] = v(.35 * sign, 1, -.3) * (1 - much) + v(sign, .4, -.6) * much
    pose.update(gaze=(-2, 3 * math.sin(2 * phase), 10 * much), spine=(2, 3 * math.sin(2 * phase), 6 * much))


def tugging_his_shirt(pose, frame, phase):
    """Collar, cuffs, and a breath: he is somebody."""
    up, pull = pulse(frame, 6, 20, 52, 68), math.sin(frame * .35) * .5 + .5
    pose.update(l_hand=v(.27, -.05, .86) * (1 - up) + v(.07, -.20, 1.40 + .02 * pull) * up,
                r_hand=v(-.27, -.05, .86) * (1 - up) + v(-.07, -.20, 1.40 + .02 * pull) * up,
                l_elbow=v(.35, 1, -.3) * (1 - up) + v(1, 0, -.5) * up, r_elbow=v(-.35, 1, -.3) * (1 - up) + v(-1, 0, -.5) * up, l_aimed=up, r_aimed=up,
                l_fingers_to=(-.8, .2, .3), r_fingers_to=(.8, .2, .3), l_palm_to=(0, 1, 0), r_palm_to=(0, 1, 0), l_fist=.28 + .3 * up, r_fist=.28 + .3 * up,
                gaze=(-6 * up, 6 * math.sin(phase) * up, 14 * math.sin(phase) * up), spine=(-6 * up, 0, 0))


def phone_up(pose, frame, phase):
    """Look at me: the phone at arm's length, and a head on one side."""
    up = pulse(frame, 8, 26, 76, 94)
    reading_the_phone(pose, 0, 0)
    pose.update(r_hand=v(-.13, -.315, 1.19) * (1 - up) + v(-.20, -.56, 1.62) * up, r_elbow=v(-.7, .4, -1) * (1 - up) + v(-1, .1, -.4) * up,
                r_shoulder=(-4 + 16 * up, 14 * up),
                gaze=(30 - 40 * up, 14 * up, 8 - 22 * up), spine=(6 - 10 * up, 8 * up, -10 * up), l_hand=v(.25, -.04, .88) * (1 - up) + v(.225, .01, 1.01) * up)


def laughing_at_it(pose, frame, phase):
    """At the phone, or into the glass: only shoulders and head."""
    s, much = waves(phase), pulse(frame, 6, 14, 56, 70)
    pose.update(gaze=v(*pose['gaze']) + v((-16 + 5 * s(9)) * much, 0, 10 * much), spine=v(*pose['spine']) + v((-6 + 3 * s(9)) * much, 0, 0),
                l_shoulder=(2 + 5 * s(9) * much, 0), r_shoulder=(2 + 5 * s(9) * much, 0))


def starting_up(pose, frame, phase):
    """Wide awake: where am I? And down again."""
    up = pulse(frame, 4, 8, 44, 70)
    asleep(pose, frame, phase)
    pose.update(hips=(30 - 22 * up, 0, 0), spine=(46 - 38 * up, 0, 14 * up * math.sin(frame * .12)),
                gaze=(62 - 64 * up, 24 * (1 - up), 20 - 20 * up + 40 * up * math.sin(frame * .12)))


def turning_on_the_stool(pose, frame, phase):
    """To the room, and back to the glass."""
    on_a_stool(pose, 0, phase)
    there = pulse(frame, 8, 28, 84, 104)
    pose.update(gaze=(0, 0, 55 * there), spine=(6, 0, 30 * there), hips=(-4, 0, 10 * there))


def leaning_over(pose, frame, phase):
    """To the neighbour, as what he says is nobody else's business."""
    leaning(pose, frame, phase)
    there = pulse(frame, 6, 24, 84, 104)
    pose.update(spine=(30, 14 * there, 26 * there), gaze=(6, 8 * there, 50 * there))


def pointing_out(pose, frame, phase):
    """Over there, look! From the chair."""
    s, up = waves(phase), pulse(frame, 8, 22, 60, 78)
    on_a_chair(pose, frame, phase)
    pose.update(l_hand=v(.16, -.27, .66) * (1 - up) + v(.40, -.52, 1.10 + .02 * s(6)) * up, l_elbow=v(.8, .6, -.3), l_palm_to=(0, 0, -1),
                l_fingers_to=(.3 * up - .25, -1, .2 * up - .1),
                gaze=(0, 0, 34 * up), spine=(6 - 6 * up, 0, 14 * up))


def sitting(pose, frame, phase):
    """On a chair, whatever hands and head are doing."""
    s = waves(phase)
    pose.update(pelvis=(0, .10, -.39), hips=(-8, 0, 3 * s()), l_foot=(.17, -.36, 0), r_foot=(-.15, -.26, 0), l_foot_turn=(0, 14), r_foot_turn=(0, 14))


def slumped(pose, frame, phase):
    """Fast asleep on a chair: legs out, hands folded, chin on the chest. His belly goes up and down with every snore."""
    s = waves(phase)
    snore = s(6)
    pose.update(both(on_torso=1, on_head=0, aimed=1, fist=.35, shoulder=(-6 + 3 * snore, 4)))
    pose.update(pelvis=(0, .04, -.42), hips=(-24, 0, 2 * s()), spine=(6 - 3 * snore, 5, 3 * s()), gaze=(44 - 5 * snore, 17 + 2 * s(), 12),
                l_hand=(.045, -.235, 1.075), r_hand=(-.045, -.25, 1.05), l_fingers_to=(-1, -.15, -.1), r_fingers_to=(1, -.15, -.1),
                l_palm_to=(0, 1, 0), r_palm_to=(0, 1, 0),
                l_elbow=(1, .5, -.6), r_elbow=(-1, .5, -.6), l_foot=(.20, -.66, 0), r_foot=(-.14, -.74, 0), l_foot_turn=(0, 26), r_foot_turn=(0, 22))
    pose['keeps_head'] = 1


def losing_his_chin(pose, frame, phase):
    """It slips, wakes him for a moment, and finds its place again."""
    slumped(pose, 0, phase)
    up = pulse(frame, 4, 9, 30, 62)
    pose.update(gaze=(44 - 50 * up, 17 - 17 * up, 12 + 22 * up * math.sin(frame * .16)), spine=(6 - 6 * up, 5, 0))


def slung_over(pose, frame, phase):
    """Asleep astride something, .78 m high: cheek on its neck, arms down both its sides."""
    s = waves(phase)
    snore = s(6)
    pose.update(both(on_torso=0, on_head=0, aimed=0, fist=.25, elbow=(1, .3, 0), shoulder=(14 + 2 * snore, 16)))
    pose.update(pelvis=(0, .06, -.06), hips=(34, 0, 0), spine=(44 - 2 * snore, 0, 0), gaze=(66, 0, 52), l_hand=(.37, -.50 + .02 * s(2), .47),
                r_hand=(-.37, -.42 + .02 * s(2, 2), .45),
                l_foot=(.36, .02 + .03 * s(3), .20), r_foot=(-.36, .05 - .03 * s(3, 1), .20), l_foot_turn=(30, 22), r_foot_turn=(30, 22), l_knee=40, r_knee=40)
    pose['keeps_head'] = 1


def adrift(pose, frame, phase):
    """On his back, asleep: one hand behind his head, the other in the water, and a belly that goes up and down."""
    s = waves(phase)
    snore = s(6)
    pose.update(spine=(-4 + 3 * snore, 2 * s(), 0), head=(14, 8, 16 + 3 * s(2)), pelvis=v(*pose['pelvis']) + v(0, 0, .012 * s(3)),
                l_on_torso=1, l_aimed=0, l_hand=(.10, .13, 1.64), l_elbow=(1, .1, .5), l_fist=.3, r_hand=(-.62, .16 + .05 * s(2), .05),
                r_elbow=(-.4, 1, .3), r_aimed=0, r_fist=.25,
                l_foot=(.14, -.92, .02), r_foot=(-.06, -.86, .12), l_foot_turn=(-40, 30), r_foot_turn=(-30, 24))


def dangling(pose, frame, phase):
    """From a seat that is too high for his feet."""
    s = waves(phase)
    pose.update(l_foot=(.15, -.34 + .11 * s(4), .04 + .03 * s(4, 1)), r_foot=(-.15, -.33 - .11 * s(4), .04 - .03 * s(4, 1)),
                l_foot_turn=(24 + 10 * s(4), 10), r_foot_turn=(24 - 10 * s(4), 10),
                flat_heels=0)


def thumbing_his_nose(pose, frame, phase):
    """Both hands, one behind the other, and all ten fingers."""
    up, wiggles = pulse(frame, 6, 16, 74, 90), .5 + .5 * math.sin(frame * 1.1)
    on_a_chair(pose, 0, phase)
    pose.update(r_on_head=up, r_hand=v(-.16, -.27, .66) * (1 - up) + v(-.005, -.20, 1.62) * up, r_fingers_to=v(.25, -1, -.1) * (1 - up) + v(-.1, -.35, 1) * up,
                r_palm_to=v(0, 0, -1) * (1 - up) + v(1, 0, 0) * up, r_elbow=(-1, .1, -.5), r_fist=.28 - .1 * up + .2 * wiggles * up,
                l_on_head=up, l_hand=v(.16, -.27, .66) * (1 - up) + v(.01, -.36, 1.64) * up, l_fingers_to=v(-.25, -1, -.1) * (1 - up) + v(.1, -.35, 1) * up,
                l_palm_to=v(0, 0, -1) * (1 - up) + v(-1, 0, 0) * up, l_elbow=(1, .1, -.5), l_fist=.28 - .1 * up + .2 * (1 - wiggles) * up,
                gaze=(6 * up, 7 * up * math.sin(frame * .3), 0), spine=(6 + 6 * up, 0, 0))


def hand_on_knee_left(pose, frame, phase):
    pose.update(l_on_torso=0, l_on_head=0, l_aimed=1, l_fingers_to=(-.25, -1, -.1), l_palm_to=(0, 0, -1), l_elbow=(.8, .6, -.3),
                l_hand=(.16, -.27, .66), l_fist=.28)


def hand_on_knee_right(pose, frame, phase):
    """While it has nothing to do."""
    low = 1 - pulse(frame, 6, 30, 56, 80)
    pose.update(r_on_torso=1 - low, r_aimed=1, r_hand=v(*pose['r_hand']) * (1 - low) + v(-.16, -.27, .66) * low, r_elbow=(-.9, .5, -.4),
                r_fingers_to=v(.8, -.3, .2) * (1 - low) + v(.25, -1, -.1) * low, r_palm_to=v(.3, .8, -.2) * (1 - low) + v(0, 0, -1) * low)


# ---- beside a brawl

def not_me(pose, frame, phase):
    """Open hands before the chest, and the weight on the far foot: leave me out of it."""
    s = waves(phase)
    pose.update(both(on_torso=1, aimed=1, fist=.1, thumb=.1, elbow=(.8, .4, -.9), shoulder=(10, 4), fingers_to=(.12, -.25, 1), palm_to=(0, -1, -.2)))
    pose.update(l_hand=(.24 + .02 * s(3), -.36 - .03 * s(4), 1.30 + .03 * s(4, 1)), r_hand=(-.24 + .02 * s(3, 1), -.36 - .03 * s(4, 2), 1.30 + .03 * s(4, 3)),
                pelvis=(.03 * s(), .05, -.03), hips=(-5, 3 * s(), 4 * s(2)), spine=(-9 + 2 * s(4), 0, 5 * s()), gaze=(4, 4 * s(2), 12 * s(3)))


def backing_off(pose, frame, phase):
    """The same, when it comes nearer: hands up to the face, head drawn in."""
    near = pulse(frame, 8, 20, 76, 100)
    not_me(pose, frame, phase)
    pose.update(l_hand=v(*pose['l_hand']) + v(-.05, .04, .20) * near, r_hand=v(*pose['r_hand']) + v(.05, .04, .20) * near,
                l_shoulder=(10 + 12 * near, 4), r_shoulder=(10 + 12 * near, 4),
                spine=(-9 - 9 * near, 0, 16 * near), gaze=(4 + 8 * near, 0, -10 * near), pelvis=(0, .05 + .05 * near, -.03 - .05 * near))


def filming(pose, frame, phase):
    """The phone before the eyes, and it follows whoever falls."""
    s = waves(phase)
    pose.update(holding('r', 25))
    pose.update(r_on_torso=1, r_hand=(-.07 + .02 * s(2), -.44, 1.64 + .02 * s(3)), r_elbow=(-.9, .3, -.7), r_fist=.42, r_shoulder=(10, 10),
                l_on_torso=1, l_aimed=1, l_hand=(.07 + .02 * s(2), -.38, 1.56 + .02 * s(3)), l_fingers_to=(-.7, -.5, .5), l_palm_to=(-.6, .2, .7),
                l_elbow=(.9, .3, -.7), l_fist=.35,
                spine=(4, 0, 12 * s(2)), gaze=(-2, 5 * s(), 4 * s(2)), pelvis=(.03 * s(2), .02, -.03), hips=(0, 3 * s(2), 6 * s(2)))
    pose['keeps_head'] = 1


def saving_his_drink(pose, frame, phase):
    """Held to the chest, a hand over it, and his back half turned: nobody spills this one."""
    s = waves(phase)
    pose.update(holding('r', 40))
    pose.update(r_on_torso=1, r_hand=(-.09, -.25, 1.20 + .01 * s(3)), r_elbow=(-1, .3, -.6), r_shoulder=(10, 14),
                l_on_torso=1, l_aimed=1, l_hand=(.03, -.29, 1.37 + .01 * s(3)), l_fingers_to=(-1, -.1, -.1), l_palm_to=(0, 0, -1), l_fist=.2,
                l_elbow=(1, .2, -.1), l_shoulder=(12, 12),
                hips=(2, 0, -30), spine=(12 + 2 * s(2), 0, -16), gaze=(-6, 4 * s(), 44 + 8 * s(3)), pelvis=(.02 * s(), .03, -.045))


def urging_on(pose, frame, phase):
    """One fist shows how he would do it."""
    s, up = waves(phase), pulse(frame, 4, 20, 90, 108)
    strikes = (.5 - .5 * math.cos((frame - 18) * WHOLE / 18)) * pulse(frame, 18, 19, 89, 90)  # four of them: faster, the elbow would jump
    pose.update(r_on_torso=1, r_fist=.28 + .7 * up, r_hand=v(-.24, -.10, .90) * (1 - up)
                + v(-.20 + .10 * strikes, -.26 - .26 * strikes, 1.34 + .06 * strikes) * up, r_elbow=(-.9, .5, -.6),
                l_on_torso=1, l_fist=.28 + .6 * up, l_hand=v(.26, -.06, .88) * (1 - up) + v(.20, -.26, 1.30) * up, l_elbow=(.9, .5, -.6),
                spine=(6 * up, 0, 16 * strikes - 6 * up), gaze=(-2, 0, -10 * strikes), pelvis=(.02 * s(2), 0, -.02 - .03 * strikes), hips=(0, 0, 8 * strikes))


# ---- with a glass

evening('BarDrink', EASY, [(150, drinking), (120, glass_low, looking_round), (80, glass_low, wiping_his_mouth_left), (150, drinking), (100, toasting),
                           (110, glass_low, telling_left), (90, laughing, glass_low), (90, swirling), (90, glass_low, scratching_his_head_left)], glass='r')
evening('BarTalk', EASY, [(240, talking), (96, laughing), (120, looking_round), (120, talking), (90, scratching_his_head_left), (120, thinking),
                          (96, laughing), (120, talking)])
evening('BarLaugh', EASY, [(96, laughing), (110, glass_low, telling_left), (150, drinking), (96, laughing, glass_low), (100, toasting),
                           (120, glass_low, looking_round),
                           (110, glass_low, telling_left), (96, laughing, glass_low), (80, glass_low, wiping_his_mouth_left)], glass='r')
evening('BarPhone', EASY, [(150, reading_the_phone), (80, reading_the_phone, laughing_at_it), (110, phone_up), (300, reading_the_phone),
                           (80, reading_the_phone, laughing_at_it),
                           (150, reading_the_phone)], glass='r')

# ---- known by a habit

evening('BarScold', EASY, [(110, scolding), (120, looking_round), (110, scolding), (120, thinking), (90, tugging_his_shirt), (110, scolding),
                           (96, laughing), (120, looking_round)])
evening('BarKnuckles', EASY, [(90, thumping_his_palm), (90, rolling_his_neck), (120, looking_round), (180, thumping_his_palm), (90, stretching), (120, arms_crossed),
                              (90, thumping_his_palm), (90, rolling_his_neck)])
evening('BarNod', EASY, [(256, nodding_along), (90, clapping), (120, looking_round), (192, nodding_along), (90, scratching_his_head_left),
                         (96, laughing), (128, nodding_along)])
evening('BarComb', EASY, [(130, minding_his_hair), (90, tugging_his_shirt), (120, looking_round), (110, telling_left), (130, minding_his_hair),
                          (96, laughing), (120, thinking),
                          (90, tugging_his_shirt)])
evening('BarBelly', EASY, [(120, patting_his_belly), (90, stretching), (120, looking_round), (110, telling_left), (120, patting_his_belly), (96, laughing),
                           (90, scratching_his_head_left), (120, patting_his_belly)])
evening('BarWatch', EASY, [(120, late_for_something), (120, looking_round), (90, tugging_his_shirt), (120, late_for_something), (120, thinking), (120, arms_crossed),
                           (120, late_for_something), (90, rolling_his_neck)])
evening('BarArmsCrossed', CROSSED, [(240, arms_crossed), (120, thinking), (120, looking_round), (240, arms_crossed), (90, rolling_his_neck), (120, thinking)])
evening('Cheer', EASY, [(108, cheering), (90, clapping), (96, laughing), (162, cheering), (120, looking_round), (90, clapping), (110, telling_left),
                        (108, cheering), (90, stretching)])

# ---- beside a brawl

evening('FightNotMe', EASY, [(120, not_me), (110, backing_off), (120, not_me), (110, backing_off)])
evening('FightFilmed', EASY, [(240, filming), (80, filming, laughing_at_it), (160, filming)], glass='r')
evening('FightSavedDrink', EASY, [(150, saving_his_drink), (90, saving_his_drink, laughing_at_it), (150, saving_his_drink)], glass='r')
evening('FightCheered', EASY, [(108, cheering), (110, urging_on), (90, clapping), (110, urging_on), (96, laughing), (110, urging_on)])

# ---- leaning, sitting, sleeping

evening('BarLean', AT_COUNTER, [(150, leaning), (110, leaning_over), (300, leaning), (110, leaning_over), (80, leaning, laughing_at_it),
                                (150, leaning)], glass='r', beside='counter')
evening('BarLeanBack', BACK_TO_COUNTER, [(300, leaning_back), (80, leaning_back, laughing_at_it), (300, leaning_back),
                                         (80, leaning_back, laughing_at_it), (150, leaning_back)],
        beside='counter behind')
evening('BarAsleep', AT_COUNTER, [(440, asleep), (80, starting_up), (330, asleep), (80, starting_up)], beside='counter')
evening('BarSitStool', SEATED, [(150, on_a_stool), (110, turning_on_the_stool), (150, on_a_stool), (80, on_a_stool, laughing_at_it),
                                (110, turning_on_the_stool), (300, on_a_stool)],
        glass='r', seat='stool', beside='stool')
evening('SitChair', SEATED, [(280, on_a_chair), (90, pointing_out), (80, on_a_chair, laughing_at_it), (280, on_a_chair), (90, pointing_out),
                             (140, on_a_chair)], seat='chair', beside='chair')

evening('SitDrink', SEATED, [(150, drinking, hand_on_knee_left, sitting), (120, glass_low, looking_round, hand_on_knee_left, sitting),
                             (100, toasting, hand_on_knee_left, sitting),
                             (110, glass_low, telling_left, sitting), (150, drinking, hand_on_knee_left, sitting), (90, swirling, hand_on_knee_left, sitting),
                             (80, glass_low, wiping_his_mouth_left, sitting), (90, glass_low, laughing_at_it, hand_on_knee_left, sitting)], glass='r',
                             seat='chair', beside='chair')
evening('SitPhone', SEATED, [(150, reading_the_phone, hand_on_knee_left, sitting),
                             (80, reading_the_phone, laughing_at_it, hand_on_knee_left, sitting), (110, phone_up, hand_on_knee_left, sitting),
                             (300, reading_the_phone, hand_on_knee_left, sitting), (80, reading_the_phone, laughing_at_it, hand_on_knee_left, sitting),
                             (150, reading_the_phone, hand_on_knee_left, sitting)], glass='r', seat='chair', beside='chair')
evening('SitCards', SEATED, [(150, minding_his_cards, hand_on_knee_right, sitting), (150, minding_his_cards, hand_on_knee_right, sitting),
                             (120, minding_his_cards, looking_round, hand_on_knee_right, sitting),
                             (150, minding_his_cards, hand_on_knee_right, sitting),
                             (90, minding_his_cards, laughing_at_it, hand_on_knee_right, sitting), (150, minding_his_cards, hand_on_knee_right, sitting)],
        glass='l', seat='chair', beside='chair')

evening('SitAsleep', SEATED, [(480, slumped), (80, losing_his_chin), (480, slumped)], breaths=1, seat='chair', beside='chair')

evening('SitHeckle', SEATED, [(180, on_a_chair, dangling), (90, pointing_out, dangling), (80, on_a_chair, laughing_at_it, dangling),
                              (90, thumbing_his_nose, dangling),
                              (150, on_a_chair, dangling), (90, pointing_out, dangling), (100, on_a_chair, laughing_at_it, dangling)], beside='chair')

evening('RideAsleep', SEATED, [(480, slung_over)], breaths=1)

looped('LieAsleep', 480, ON_BACK, adrift, breaths=1)

# ---- behind the bar

evening('TenderWipe', EASY, [(216, wiping), (120, looking_round), (216, wiping), (90, rolling_his_neck), (120, arms_crossed), (144, wiping)],
        beside='counter further')
evening('TenderPolish', EASY, [(320, polishing), (80, polishing, laughing_at_it), (256, polishing), (64, polishing), (80, polishing, laughing_at_it),
                               (192, polishing)], glass='l')

# ---- on the floor: four beats, 112 a minute; the music sets the play rate

evening('Dance1', DANCING, [(384, side_steps), (128, hands_up), (256, side_steps), (96, clapping), (64, hands_up)])
evening('Dance2', DANCING, [(256, hands_up), (192, side_steps), (96, clapping), (320, hands_up), (64, side_steps)])
