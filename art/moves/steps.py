"""Steps in guard that carry the root along: a timetable for both feet, told in the world, so that nothing slides."""
import math

import numpy as np

from clips import add, ease
from stances import GUARD
from turns import v


def stepping(name, way, frames=16, first='l', lift=.045, feet=None, travel=(.10, .85), body=None, stance=GUARD):
    """`way`: (left, back) in metres. The foot that leads goes first; `feet`: side -> when it leaves and lands, as parts of the clip."""
    way, other = v(*way, 0), 'r' if first == 'l' else 'l'
    feet = feet or {first: (.08, .50), other: (.42, .88)}
    towards = way / np.linalg.norm(way)

    def at(frame):
        part, pose, airborne = frame / frames, dict(stance), 0
        pose['root'] = way * ease((part - travel[0]) / (travel[1] - travel[0]))
        for side, (leaves, lands) in feet.items():
            t = (part - leaves) / (lands - leaves)
            up, (toes, out) = math.sin(math.pi * min(1, max(0, t))), stance[side + '_foot_turn']
            pose[side + '_foot_world'] = v(*stance[side + '_foot_world']) + way * ease(t) + v(0, 0, lift * up)
            pose[side + '_foot_turn'] = (toes * (1 - up) + 10 * up * (1 - t if 0 < t < 1 else 0), out)
            airborne += up
        into = math.sin(math.pi * min(1, part * 1.3))  # lean into the step
        pose['pelvis'] = v(*stance['pelvis']) + v(0, 0, .016 * airborne - .03 * math.sin(math.pi * part))
        pose['spine'] = v(*stance['spine']) + v(-5 * towards[1], 6 * towards[0], 0) * into
        for side in 'lr':
            pose[side + '_hand'] = v(*stance[side + '_hand']) + v(0, 0, -.02 * airborne + .02 * math.sin(math.pi * part))
        if body:
            body(part, pose)
        return pose

    add(name, at, frames, loop=name.lower().startswith('shuffle'))  # whoever shuffles goes on until he thinks of something else


def steps(stance, accent=''):
    """All steps of a fight. With an accent they are the own ones of somebody who fights like that: see guards.py."""
    def step(name, way, **more):
        stepping(name + accent, way, stance=stance, **more)

    step('ShuffleF', (0, -.45))
    step('ShuffleB', (0, .45), first='r')
    step('ShuffleL', (.42, 0))
    step('ShuffleR', (-.42, 0), first='r')
    step('loc_halfStep', (0, -.28), frames=14)
    step('loc_fullStep_back', (0, .75), frames=24, lift=.06, feet=dict(l=(.36, .86), r=(.06, .46)))


steps(GUARD)
stepping('shuffle_frontLeft', (.32, -.32))
stepping('shuffle_frontRight', (-.32, -.32))
stepping('shuffle_backLeft', (.32, .32), first='r')
stepping('shuffle_backRight', (-.32, .32), first='r')


# ---- dodges

def out_and_back(part, peak=.35):
    return ease(part / peak) * (1 - ease((part - peak) / (1 - peak)))


def leaning_back(part, pose):
    away = out_and_back(part)
    pose.update(spine=v(16 - 34 * away, 0, -6), gaze=v(4 - 6 * away, 0, 0), pelvis=pose['pelvis'] + v(0, .05, -.03) * away,
                l_hand=v(.13, -.43 + .08 * away, 1.42), r_hand=v(-.12, -.30 + .10 * away, 1.40))


def slipping(side):
    """Under the blow and past it, to the left (1) or right (-1)."""
    def body(part, pose):
        away = out_and_back(part)
        pose.update(spine=v(16 + 14 * away, 26 * side * away, -6 + 14 * side * away), gaze=v(4, 14 * side * away, 0),
                    pelvis=pose['pelvis'] + v(.05 * side, 0, -.13) * away)
    return body


stepping('DodgeBack', (0, .50), frames=20, lift=.05, feet=dict(r=(.04, .42), l=(.20, .66)), travel=(.02, .6), body=leaning_back)
stepping('DodgeLeft', (.42, 0), frames=20, lift=.04, feet=dict(l=(.04, .40), r=(.30, .78)), travel=(.05, .7), body=slipping(1))
stepping('DodgeRight', (-.42, 0), frames=20, lift=.04, feet=dict(r=(.04, .40), l=(.30, .78)), travel=(.05, .7), body=slipping(-1))
