"""The machine's movements into assets/moves/boss.*: poses as in art/moves, solved on its own long arms and short legs.

moves.py                   bakes (5 s)
moves.py sheet.png [part]  draws a contact sheet, of all or of those with this part in their names
"""
import json
import sys
from functools import lru_cache
from pathlib import Path

import numpy as np

HERE = Path(__file__).resolve().parent
ART = HERE.parent
sys.path[:0] = [str(ART / 'moves'), str(ART / 'preview'), str(ART / 'cast')]

import build                       # art/moves/build.py
import library                     # noqa: F401  the common clips: some are solved again for this body
from clips import CLIPS, Clip, both, ease, keyed, looped, one_side, waves
from figure import File, Skeleton
from gaits import gait
from glb import SCALE, TO_GLTF, Joint, save_clips
from solver import Solver
from stances import ON_ALL_FOURS
from turns import v

SIZE = 1.05
COMMON = set(CLIPS)


@lru_cache
def solver():
    file = File(ART.parent / 'assets/cast/Boss.glb')
    skeleton = Skeleton(file)
    frames, places = skeleton.world(skeleton.rotations, skeleton.offsets)
    places, frames = places @ TO_GLTF / SCALE / SIZE, TO_GLTF.T @ frames
    bones = {name: (skeleton.names[p] if p >= 0 else None, places[i], frames[i]) for i, (name, p) in enumerate(zip(skeleton.names, skeleton.parents))}
    carried = {name: [np.zeros((0, 3))] for name in skeleton.names}
    for mesh in file.json['meshes']:
        if not mesh['name'].startswith('Boss_') or mesh['name'].endswith(('.1', '.2')):
            continue
        for primitive in mesh['primitives']:
            rows = {name: file.rows(i) for name, i in primitive['attributes'].items() if name != 'COLOR_0'}
            strongest = rows['JOINTS_0'][np.arange(len(rows['JOINTS_0'])), rows['WEIGHTS_0'].argmax(1)].astype(int)
            for i in np.unique(strongest):
                carried[skeleton.names[i]].append(rows['POSITION'][strongest == i] @ TO_GLTF / SCALE / SIZE)
    skin = {name: np.concatenate(points) for name, points in carried.items()}
    for side in 'lr':   # the boot is stiff: its tip counts as the toe
        skin[side + 'Toe'] = skin[side + 'Foot'][skin[side + 'Foot'][:, 1] < -.19]
    return Solver(bones, skin)


# ---- still poses

STAND = dict(both(hand=(.60, -.08, .98), on_torso=1, fist=1, wrist=(0, 0, 0), elbow=(1, .7, -.2), foot=(.22, 0, 0), foot_turn=(0, 16),
                  shoulder=(0, 0), knee=(.3, -1, 0)),
             pelvis=(0, 0, -.03), hips=(0, 0, 0), spine=(2, 0, 0), gaze=(2, 0, 0), root=(0, 0, 0))
READY = dict(l_hand=(.50, -.50, 1.24), r_hand=(-.62, -.20, 1.22), l_on_torso=0, r_on_torso=0, l_fist=1, r_fist=1, l_wrist=(-20, 0, 0), r_wrist=(-20, 0, 0),
             l_elbow=(1, .3, -.5), r_elbow=(-1, .5, -.3), l_foot_world=(.24, -.18, 0), r_foot_world=(-.26, .20, 0), l_foot_turn=(0, 12), r_foot_turn=(0, 34),
             pelvis=(0, 0, -.10), hips=(3, 0, -14), spine=(10, 0, -2), gaze=(6, 0, 0), l_shoulder=(4, 6), r_shoulder=(4, 0), root=(0, 0, 0),
             gaze_weight=1, turn=0)


def stepped(t, stops, hold=.7):
    """Servos don't glide: from stop to stop with a rest in between."""
    t = t % 1 * len(stops)
    i, part = int(t), t % 1
    a, b = stops[i], stops[(i + 1) % len(stops)]
    return a + (b - a) * ease(max(0, (part - hold) / (1 - hold)))


def watch(pose, frame, phase):
    t, s = frame / 150, waves(phase)
    pose.update(gaze=(stepped(t, (2, 2, 8, 0, 2)), stepped(t, (0, 0, 10, 0, -6)), stepped(t, (0, 38, 38, -34, -34))),
                pelvis=(.008 * s(), 0, -.03 - .006 * s(3)),
                spine=(2 + s(3), 0, stepped(t + .04, (0, 10, 10, -9, -9))), l_shoulder=(1.5 * s(3), 0), r_shoulder=(1.5 * s(3), 0))


looped('BossIdle', 150, STAND, watch, breaths=3)


def sway(pose, frame, phase):
    s = waves(phase)
    pose.update(pelvis=(.035 * s(), -.015 * s(2), -.11 - .02 * s(2, .5)), hips=(3, 3 * s(), -14 + 4 * s()), spine=(11 + 1.5 * s(2), -5 * s(), -2 + 5 * s()),
                l_hand=v(.50, -.50, 1.24) + v(.03 * s(1, 1), .02 * s(2), .04 * s(2, 1)), r_hand=v(-.62, -.20, 1.22) + v(0, .03 * s(2), .05 * s(2, 2)))


looped('BossStand', 56, READY, sway)


def lumbering(pose, side, sign, swing, turn):
    one_side(pose, side, hand=(.62 * sign, -.12 + .24 * swing, 1.02 + .06 * max(0, -swing)), elbow=(sign, .6, -.1), fist=1, wrist=(0, 0, 0),
             shoulder=(3, -8 * swing),
             on_torso=1)


def stamping(pose, sin, cos):
    pose.update(gaze=(6, 0, 0), pelvis=(.065 * sin(1, .07), 0, -.075 - .035 * cos(2, -.10)), hips=(3, 7 * sin(1, .05), -10 * cos()),
                spine=(8, -9 * sin(1, .05), 16 * cos()))


gait('BossWalk', 1.25, 32, down=.60, lift=.12, heel=-14, toes=26, width=.21, low=-.07, bob=.03, out=14, arms=lumbering, more=stamping)


# ---- blows: the wind-up is a clip of its own, so that the fight can stretch it

def attack(name, drawn, frames, impact, tip, keys, wind=26, hold=14):
    """`drawn`: keys up to the drawn-back pose, which trembles for `hold` frames. `keys` go on from there."""
    last = dict(READY)
    for _, pose in drawn:
        last.update(pose)
    shaken = dict(last, spine=v(*last['spine']) + v(-1.5, 0, -2))
    keyed(name + 'WindUp', [(0, READY), *drawn, *((wind + i, (shaken, last)[i // 3 % 2]) for i in range(3, hold + 1, 3))])
    keyed(name, [(0, last), *keys], impact=impact, tip=tip)


def recovered(root, **feet):
    y = -root
    return dict(READY, root=(0, y, 0), l_foot_world=(.24, -.18 + y, 0), r_foot_world=(-.26, .20 + y, 0), **feet)


# The fist that says STOP: straight at the face. Guard, or be somewhere else.
attack('BossStop', impact=8, tip='rHand', frames=44, drawn=[
    (11, dict(pelvis=(.02, .04, -.14), hips=(2, 0, -34), spine=(4, 4, -22), r_hand=(-.72, .14, 1.42), r_elbow=(-1, .6, 0), l_hand=(.34, -.74, 1.46))),
    (26, dict(pelvis=(.04, .13, -.17), hips=(-7, 3, -54), spine=(-4, 8, -30), r_hand=(-.66, .40, 1.58), r_elbow=(-1, .5, .2), r_shoulder=(6, -14), l_hand=(.20, -.86, 1.50),
        l_elbow=(1, 0, -.4), l_foot_turn=(-6, 10), gaze=(2, 0, 0)))],
    keys=[
    (4, dict(root=(0, -.30, 0), l_foot_world=(.24, -.70, .07), r_hand=(-.66, .05, 1.56), hips=(4, 0, -20), spine=(10, 4, -12), pelvis=(0, 0, -.12))),
    (8, dict(root=(0, -.74, 0), l_foot_world=(.22, -1.16, 0), r_foot_world=(-.26, .20, 0), r_foot_turn=(44, 20), r_hand=(-.05, -.98, 1.50),
             r_elbow=(-1, 0, .1), r_wrist=(-80, 0, 0),
        r_shoulder=(8, 28), hips=(10, -3, 30), spine=(18, -4, 30), pelvis=(.02, -.10, -.17), l_hand=(.62, -.10, 1.20), l_foot_turn=(0, 8))),
    (13, dict(root=(0, -.82, 0), r_hand=(.06, -.92, 1.42), hips=(12, -3, 36), spine=(22, -4, 32), pelvis=(.02, -.12, -.20))),
    (24, dict(root=(0, -.86, 0), r_hand=(-.34, -.60, 1.20), hips=(8, 0, 8), spine=(18, 0, 6), r_foot_world=(-.26, -.40, .05), r_foot_turn=(14, 30),
              r_wrist=(-20, 0, 0), r_shoulder=(4, 4),
        pelvis=(0, -.04, -.16))),
    (44, recovered(.86))])

# The claw round about at the height of a head: duck.
attack('BossSweep', impact=10, tip='lHand', frames=46, drawn=[
    (12, dict(hips=(0, 0, 16), spine=(8, 0, 20), l_hand=(.86, -.14, 1.40), l_elbow=(.6, 1, .2), pelvis=(-.03, .02, -.12))),
    (26, dict(hips=(-2, -3, 34), spine=(2, -6, 38), l_hand=(.86, .34, 1.52), l_elbow=(.5, 1, .3), l_shoulder=(8, -16), pelvis=(-.06, .06, -.16),
              r_hand=(-.46, -.58, 1.30), gaze=(4, 0, 0)))],
    keys=[
    (5, dict(root=(0, -.24, 0), l_foot_world=(.26, -.50, .05), l_hand=(.98, -.40, 1.50), l_elbow=(.8, .6, .3), hips=(4, 0, 8), spine=(10, 0, 20), pelvis=(0, 0, -.14))),
    (10, dict(root=(0, -.52, 0), l_foot_world=(.24, -.86, 0), l_hand=(.22, -1.02, 1.50), l_elbow=(1, 0, .35), l_shoulder=(8, 26), hips=(8, 4, -36),
              spine=(14, 6, -26), pelvis=(0, -.06, -.18),
        r_hand=(-.74, .10, 1.20))),
    (15, dict(l_hand=(-.52, -.80, 1.42), l_elbow=(1, -.4, .3), hips=(8, 4, -56), spine=(14, 8, -42))),
    (26, dict(root=(0, -.56, 0), l_hand=(.10, -.74, 1.26), hips=(6, 0, -30), spine=(16, 0, -16), r_foot_world=(-.26, -.10, .05), l_elbow=(1, .1, -.4), l_shoulder=(4, 6))),
    (46, recovered(.56))])

# Both arms from above: step back, the floor takes it.
attack('BossSlam', impact=10, tip='rHand', frames=56, drawn=[
    (12, dict(pelvis=(0, .04, -.06), spine=(-4, 0, 0), hips=(-4, 0, -6), l_hand=(.62, -.36, 1.80), r_hand=(-.62, -.30, 1.80), l_elbow=(1, .2, 0), r_elbow=(-1, .2, 0))),
    (26, dict(pelvis=(0, .08, -.03), hips=(-9, 0, 0), spine=(-16, 0, 0), l_hand=(.34, .05, 2.14), r_hand=(-.34, .05, 2.14), l_elbow=(1, -.2, .2),
              r_elbow=(-1, -.2, .2), l_shoulder=(24, 0),
        r_shoulder=(24, 0), gaze=(8, 0, 0), l_foot_turn=(8, 12)))],
    keys=[
    (5, dict(l_hand=(.34, -.42, 2.08), r_hand=(-.34, -.42, 2.08), spine=(4, 0, 0), root=(0, -.26, 0), l_foot_world=(.26, -.46, .08), pelvis=(0, 0, -.06))),
    (10, dict(root=(0, -.54, 0), l_foot_world=(.26, -.86, 0), l_hand=(.20, -.86, 1.04), r_hand=(-.20, -.86, 1.04), l_elbow=(1, 0, 0),
              r_elbow=(-1, 0, 0), l_shoulder=(0, 22), r_shoulder=(0, 22),
        hips=(22, 0, 0), spine=(40, 0, 0), pelvis=(0, -.08, -.26), gaze=(26, 0, 0))),
    (14, dict(l_hand=(.22, -.80, .50), r_hand=(-.22, -.80, .50), hips=(32, 0, 0), spine=(48, 0, 0), pelvis=(0, -.04, -.36), gaze=(34, 0, 0))),
    (30, dict(l_hand=(.26, -.82, .54), r_hand=(-.26, -.82, .54), hips=(30, 0, 0), spine=(46, 0, 0), pelvis=(0, -.03, -.34), gaze=(20, 0, 0))),
    (43, dict(root=(0, -.58, 0), l_hand=(.50, -.62, 1.06), r_hand=(-.58, -.40, 1.06), hips=(12, 0, -8), spine=(22, 0, 0), pelvis=(0, 0, -.16),
              r_foot_world=(-.26, -.14, .04), gaze=(8, 0, 0))),
    (56, recovered(.58))])

# The claw on its rope. He shows where it goes: step aside.
attack('BossHook', impact=4, tip='lHand', frames=60, wind=24, drawn=[
    (10, dict(l_hand=(.66, -.16, 1.50), l_elbow=(.8, 1, 0), hips=(0, 0, 8), spine=(4, 0, 8))),
    (24, dict(l_hand=(.30, -.92, 1.52), l_elbow=(1, 0, -.5), l_wrist=(0, 0, 0), l_shoulder=(6, 22), r_hand=(-.16, -.74, 1.30), r_elbow=(-1, .2, -.3),
              hips=(4, 0, -26), spine=(12, 0, -14),
        pelvis=(0, .04, -.16)))],
    keys=[
    (4, dict(l_hand=(.34, -.70, 1.56), spine=(4, 0, -8), pelvis=(0, .10, -.15), root=(0, .04, 0))),
    (10, dict(l_hand=(.30, -.90, 1.52), spine=(12, 0, -14), pelvis=(0, .04, -.16))),
    (34, dict(l_hand=(.32, -.88, 1.50))),
    (40, dict(l_hand=(.62, -.20, 1.36), l_elbow=(.8, 1, -.2), hips=(-4, 0, 10), spine=(0, 0, 16), pelvis=(0, .12, -.14), root=(0, .06, 0))),
    (60, READY)])

# ---- taking it

keyed('BossHurt', late=1, upper=True, keys=[
    (0, READY),
    (3, dict(gaze=(-24, 10, 30), spine=(-6, 8, 12), hips=(-4, 2, -14), l_hand=(.72, -.30, 1.46), r_hand=(-.78, -.10, 1.40))),
    (7, dict(gaze=(-8, -16, 44), spine=(-14, 8, 14), hips=(-8, 4, -9), l_hand=(.80, -.16, 1.36), r_hand=(-.82, .06, 1.28), root=(0, .10, 0))),
    (10, dict(gaze=(18, 12, -10), spine=(6, 4, 2))),
    (13, dict(gaze=(-4, -8, 16))),
    (20, dict(READY, root=(0, .10, 0), l_foot_world=(.24, -.08, 0), r_foot_world=(-.26, .30, 0)))])

keyed('BossBlock', impact=6, keys=[
    (0, READY),
    (5, dict(l_hand=(.16, -.62, 1.58), r_hand=(-.18, -.54, 1.62), l_elbow=(1, 0, -.7), r_elbow=(-1, 0, -.7), l_shoulder=(14, 18), r_shoulder=(14, 18),
             spine=(18, 0, -2), gaze=(16, 0, 0),
        pelvis=(0, .04, -.16))),
    (30, dict(spine=(20, 0, -2), pelvis=(0, .05, -.17))),
    (42, READY)])


def dangling(pose, frame, phase):
    """Somebody has pulled the plug half out."""
    s, jerk = waves(phase), 1 if frame % 37 in (3, 4, 9) else 0
    pose.update(both(on_torso=0, elbow=(.8, .8, -.2), wrist=(0, 0, 0)))
    pose.update(l_hand=(.50 + .03 * s(), -.42 - .07 * s(1, .7), .74 + .02 * s(2)),
                r_hand=(-.50 + .03 * s(), -.40 - .07 * s(1, .3), .74 + .02 * s(2, 1)), pelvis=(.03 * s(), .22, -.17),
                hips=(4, 4 * s(), 0), spine=(14 + 3 * s(2) - 10 * jerk, -6 * s(1, .4), 5 * s()),
                gaze=(40 + 6 * s(2, .6) - 20 * jerk, 14 * s(1, .8), 12 * s(1, .5) + 20 * jerk),
                l_foot=(.25, -.08, 0), r_foot=(-.26, .06, 0))


looped('BossStun', 74, STAND, dangling)


def panting(pose, frame, phase):
    """Hands on his knees, steam out of his collar."""
    s = waves(phase)
    pose.update(both(on_torso=0, elbow=(1, .3, .1), wrist=(0, 0, 0)))
    pose.update(l_hand=(.42, -.24, .72), r_hand=(-.42, -.22, .72), pelvis=(0, .26, -.20 - .012 * s(3)), hips=(16, 0, 0), spine=(18 - 7 * s(3), 0, 0),
                gaze=(16 - 8 * s(3, .5), 0, 8 * s()),
                l_foot=(.25, -.10, 0), r_foot=(-.26, .0, 0))


looped('BossOverheat', 72, STAND, panting, breaths=0)

# ---- talking with his hands

keyed('BossTaunt', impact=18, keys=[        # STOP. You, there. Out.
    (0, READY),
    (12, dict(r_hand=(-.24, -.88, 1.62), r_elbow=(-1, 0, -.4), r_wrist=(-90, -55, 0), r_shoulder=(8, 20), spine=(-2, 0, 12), hips=(0, 0, 4),
              gaze=(-4, 0, 0), pelvis=(0, .02, -.05), l_hand=(.60, -.20, 1.10))),
    (18, dict(r_hand=(-.22, -.94, 1.62))),
    (30, dict(r_hand=(-.24, -.88, 1.62))),
    (42, dict(r_hand=(-.64, -.18, 1.16), r_wrist=(-20, 0, 0), r_shoulder=(4, 0), l_hand=(.36, -.84, 1.56), l_elbow=(1, 0, -.4), l_shoulder=(6, 20),
              spine=(6, 0, -16), hips=(0, 0, -10))),
    (50, dict(l_hand=(.60, -.66, 1.60), gaze=(-6, 12, 6))),
    (57, dict(l_hand=(.20, -.76, 1.60), gaze=(-6, -12, -6))),
    (64, dict(l_hand=(.58, -.66, 1.60), gaze=(-6, 12, 6))),
    (71, dict(l_hand=(.22, -.76, 1.60), gaze=(-6, -8, -4))),
    (88, READY)])

keyed('BossDeath', [                         # The last thing that works is the salute.
    (0, READY),
    (5, dict(gaze=(-20, 20, 50), spine=(-8, 10, 14), l_hand=(.86, -.10, 1.60), r_hand=(-.80, -.30, 1.0))),
    (10, dict(gaze=(30, -20, -40), spine=(26, -10, -14), l_hand=(.50, -.60, 1.0), r_hand=(-.86, .10, 1.5))),
    (15, dict(gaze=(-16, 10, 30), spine=(-6, 0, 8), hips=(0, 0, 0))),
    (28, dict(STAND, l_on_torso=0, r_on_torso=0, l_foot_world=(.17, 0, 0), r_foot_world=(-.17, 0, 0), l_hand=(.60, .02, .98),
              r_hand=(-.56, -.20, 1.84), r_elbow=(-1, 0, .1), r_shoulder=(18, 8), spine=(-4, 0, 0),
        gaze=(-6, 0, 0), pelvis=(0, 0, -.01))),
    (58, dict(spine=(-5, 0, 0))),
    (66, dict(r_hand=(-.62, -.02, .98), gaze=(34, 0, 0), spine=(8, 0, 0), pelvis=(0, 0, -.03))),
    (80, dict(gaze=(40, 0, 0), spine=(14, 0, 0), pelvis=(0, 0, -.05)))])

# ---- without arms: head first, like something with horns

attack('BossRam', impact=12, tip='head', frames=52, drawn=[
    (10, dict(hips=(10, 0, 0), spine=(26, 0, 0), gaze=(10, 0, 0), pelvis=(0, .08, -.16), l_hand=(.62, .16, 1.0), r_hand=(-.62, .16, 1.0))),
    (18, dict(r_foot_world=(-.26, .42, .09), r_foot_turn=(40, 20), pelvis=(.03, .10, -.18))),      # scrapes the floor
    (26, dict(r_foot_world=(-.26, .20, 0), r_foot_turn=(0, 20), hips=(18, 0, 0), spine=(40, 0, 0), gaze=(24, 0, 0), pelvis=(0, .16, -.22),
              l_hand=(.66, .42, 1.1), r_hand=(-.66, .42, 1.1)))],
    keys=[
    (4, dict(root=(0, -.40, 0), l_foot_world=(.22, -.80, .08), hips=(22, 0, 0), spine=(34, 0, 0), pelvis=(0, -.04, -.16))),
    (8, dict(root=(0, -.86, 0), l_foot_world=(.22, -1.04, 0), r_foot_world=(-.22, -.80, .10), pelvis=(0, -.10, -.14))),
    (12, dict(root=(0, -1.30, 0), r_foot_world=(-.22, -1.50, 0), l_foot_world=(.22, -1.04, 0), hips=(30, 0, 0), spine=(30, 0, 0), gaze=(10, 0, 0), pelvis=(0, -.16, -.16))),
    (18, dict(root=(0, -1.46, 0), l_foot_world=(.24, -1.40, 0), spine=(44, 0, 0), gaze=(34, 0, 0), pelvis=(0, -.10, -.22))),
    (34, dict(root=(0, -1.50, 0), spine=(20, 0, 0), hips=(10, 0, 0), gaze=(-6, 0, 20), pelvis=(0, 0, -.14), l_hand=(.56, -.20, 1.0), r_hand=(-.56, -.10, 1.0))),
    (52, recovered(1.50))])

# ---- without legs: on hands and knees, and no better tempered

FOURS = dict(ON_ALL_FOURS, **both(fist=.6), shoulder=(0, 0), l_shoulder=(0, 0), r_shoulder=(0, 0), gaze=(-24, 0, 0), root=(0, 0, 0))


def lurking(pose, frame, phase):
    s = waves(phase)
    pose.update(pelvis=v(*FOURS['pelvis']) + v(.03 * s(), .02 * s(2), 0), gaze=(-24, 0, stepped(frame / 72, (0, 22, 22, -20))))


looped('BossFours', 72, FOURS, lurking)

keyed('BossLungeWindUp', [
    (0, FOURS),
    (12, dict(pelvis=v(*FOURS['pelvis']) + v(0, .10, .04), hips=v(*FOURS['hips']) + v(-14, 0, 0), gaze=(-34, 0, 0))),
    (26, dict(pelvis=v(*FOURS['pelvis']) + v(0, .16, .05), hips=v(*FOURS['hips']) + v(-20, 0, 0), gaze=(-38, 0, 0))),
    *((26 + i, dict(gaze=(-38, 0, (6, -6)[i // 3 % 2]))) for i in range(3, 15, 3)), (41, dict(gaze=(-38, 0, 0)))])
keyed('BossLunge', impact=9, tip='rHand', keys=[
    (0, dict(FOURS, pelvis=v(*FOURS['pelvis']) + v(0, .16, .05), hips=v(*FOURS['hips']) + v(-20, 0, 0), gaze=(-38, 0, 0))),
    (9, dict(root=(0, -.70, 0), pelvis=v(*FOURS['pelvis']) + v(0, -.10, .06), hips=v(*FOURS['hips']) + v(-26, 0, 0), l_aimed=0, r_aimed=0,
             l_hand=(.16, -1.02, .62), r_hand=(-.16, -1.06, .66), l_elbow=(1, 0, .2), r_elbow=(-1, 0, .2), l_fist=1, r_fist=1, gaze=(-20, 0, 0))),
    (16, dict(root=(0, -.80, 0), pelvis=v(*FOURS['pelvis']) + v(0, -.06, 0), hips=FOURS['hips'], l_hand=(.24, -.86, .10), r_hand=(-.24, -.86, .10), gaze=(10, 0, 0))),
    (30, dict(FOURS, root=(0, -.80, 0))),
    (44, dict(FOURS, root=(0, -.80, 0)))])

# Down, up and along the floor he moves as people do, with his own limbs.
for own, common in dict(BossGetUpBack='Knockdown01GetUp', BossGetUpFront='Knockdown02GetUp', BossTurnOver='downToCrawl', BossToFours='downToCrawlUp',
                        BossRise='crawlToStand', BossCrawl='Crawl').items():
    CLIPS[own] = Clip(own, CLIPS[common].at, CLIPS[common].frames, loop=CLIPS[common].loop, speed=CLIPS[common].speed)


def sheet(path, names):
    from PIL import Image, ImageDraw
    from raster import View
    file = File(ART.parent / 'assets/cast/Boss.glb')
    skeleton = Skeleton(file)
    binds = file.rows(file.json['skins'][0]['inverseBindMatrices']).reshape(-1, 4, 4).transpose(0, 2, 1)
    meshes = [p for m in file.json['meshes'] if m['name'].startswith('Boss_') and not m['name'].endswith(('.1', '.2')) for p in m['primitives']]
    rows = [({n: file.rows(i) for n, i in p['attributes'].items() if n != 'COLOR_0'}, file.rows(p['indices']).reshape(-1, 3).astype(np.int32)) for p in meshes]
    rig, wide, high = solver(), 170, 190
    picture = Image.new('RGB', (wide * 9, high * len(names)))
    for row, name in enumerate(names):
        clip = CLIPS[name]
        shown = [round(clip.frames * i / 7) for i in range(8)]
        for column, frame in enumerate([*shown, clip.impact or clip.frames // 2]):
            turns, at = rig.solve(clip.at(frame))
            frames = np.array([TO_GLTF @ turns[n] @ rig.rest[n] for n in rig.names])
            places = np.array([TO_GLTF @ at[n] * SCALE * SIZE for n in rig.names])
            middle = places[skeleton.place['pelvis']] * (1, 0, 1) + (0, 3.3, 0)
            view = View((wide, high), middle + ((0, .5, 3) if column == 8 else (-3, .5, 0)), middle, height=8.2)
            for attributes, triangles in rows:
                points, normals = np.zeros_like(attributes['POSITION']), np.zeros_like(attributes['POSITION'])
                for k in range(4):
                    j, w = attributes['JOINTS_0'][:, k], attributes['WEIGHTS_0'][:, k:k + 1]
                    m = frames[j] @ binds[j, :3, :3]
                    points = points + w * (np.einsum('nij,nj->ni', m, attributes['POSITION']) + np.einsum('nij,nj->ni', frames[j], binds[j, :3, 3]) + places[j])
                    normals = normals + w * np.einsum('nij,nj->ni', m, attributes['NORMAL'])
                view.draw(points.astype(np.float32), triangles, normals.astype(np.float32), np.full((len(points), 3), .42, np.float32), shadow=False)
            picture.paste(Image.fromarray(view.finish()), (column * wide, row * high))
            ImageDraw.Draw(picture).text((column * wide + 4, row * high + high - 14), str(frame), (255, 230, 180))
        ImageDraw.Draw(picture).text((4, row * high + 3), name, (255, 230, 180))
    picture.save(path)


def main():
    own = {name: clip for name, clip in CLIPS.items() if name not in COMMON}
    if len(sys.argv) > 1:
        sheet(sys.argv[1], [n for n in own if not sys.argv[2:] or any(part in n for part in sys.argv[2:])])
        return
    build.solver, build.CLIPS = solver, own
    baked = [build.bake(name) for name in own]
    rig = solver()
    target = ART.parent / 'assets/moves'
    save_clips(target / 'boss.glb', [Joint(name, rig.parent[name], rig.head[name], rig.rest[name]) for name in rig.names],
               {name: channels for name, channels, _ in baked})
    head = f'{{\n  "framesPerSecond": 30,\n  "hipHeight": {rig.head["pelvis"][2] * SCALE:.4g},\n  "clips": {{\n'
    (target / 'boss.json').write_text(head + ',\n'.join(f'    {json.dumps(name)}: {json.dumps(notes)}' for name, _, notes in baked) + '\n  }\n}\n')
    print(f'{len(baked)} movements, {(target / "boss.glb").stat().st_size // 1024} KB')


if __name__ == '__main__':
    main()
