"""Off the floor: over whoever lies in the way, and head over heels."""
import math

from clips import add, ease, pulse, ramp
from stances import GUARD, RISEN
from turns import v

STANDING = .95  # metres from the soles to the pelvis


def turned(way, degrees):
    """Pitched forwards with the body: up goes to the front, which is -y."""
    s, c = math.sin(math.radians(degrees)), math.cos(math.radians(degrees))
    return v(way[0], way[1] * c - way[2] * s, way[1] * s + way[2] * c)


def somersault(frame, leaves=9, lands=25, far=2.1):
    """He runs up two steps in his mind, rolls up in the air and is as surprised as everybody that he stands."""
    t = ramp(frame, leaves - 1, lands + 1)
    turn, air = 360 * t, min(1, max(0, (frame - leaves) / (lands - leaves)))
    tuck = math.sin(math.pi * air) ** .6
    bent = pulse(frame, 0, 6, 7, 11) + 1.2 * pulse(frame, 23, 27, 29, 38)
    height = -.075 - .2 * bent + .62 * 4 * air * (1 - air)
    pose = dict(RISEN, pelvis=(0, 0, height), hips=(turn + 14 * bent, 0, -24 * (1 - tuck)), spine=(16 + 44 * tuck + 10 * bent, 0, -6 * (1 - tuck)),
                gaze_weight=1 - tuck, head=(30 * tuck, 0, 0), root=v(0, -far, 0) * ease(air))
    middle = v(0, 0, STANDING + height)
    for side, sign in (('l', 1), ('r', -1)):
        stood, folded = v(*RISEN[side + '_foot']), middle + turned((.12 * sign, -.2, -.36), turn)
        pose[side + '_foot'] = stood + tuck * (folded - stood) + v(0, 0, .1 * tuck * (1 - tuck))
        toes, out = GUARD[side + '_foot_turn']
        pose[side + '_foot_turn'] = (toes + turn + 20 * tuck, out * (1 - tuck))
        pose[side + '_knee'] = tuple(turned((.12 * sign, -1, .1), turn))
        guard, shin = v(*GUARD[side + '_hand']), middle + turned((.2 * sign, -.42, -.1), turn)
        up = v(.3 * sign, -.1, 1.75 - .1 * bent)  # arms swing him off the floor
        swing = pulse(frame, 3, 8, 9, 13)
        pose[side + '_hand'] = guard + swing * (up - guard) + tuck * (shin - guard - swing * (up - guard))
        pose[side + '_elbow'] = tuple(turned((sign, .3, -.3), turn))
    return pose


def hurdle(frame, frames=18):
    """From a run and into one: the first leg over it, the other one after."""
    t = frame / frames
    up = math.sin(math.pi * t)
    first, second = math.sin(math.pi * min(1, t * 1.35)), math.sin(math.pi * max(0, (t - .26) / .74))
    pose = dict(RISEN, pelvis=(0, 0, -.06 + .34 * up), hips=(14, 0, 0), spine=(14 + 12 * up, 0, 10 * math.cos(math.pi * t)), gaze=(14 * up, 0, 0))
    pose.update(r_foot=(-.12, -.1 - .62 * first + .5 * t, .5 * first + .1 * up), l_foot=(.14, .42 - .62 * t, .16 * (1 - t) + .52 * second),
                r_foot_turn=(-14 * first, 4), l_foot_turn=(60 * (1 - t), 6), r_knee=(-.1, -1, .4), l_knee=(.5, -1, .1),
                l_hand=(.24, -.5 * up - .1, 1.25 + .15 * up), r_hand=(-.36, .16 * up - .1, 1.15 + .12 * up))
    return pose


add('Somersault', somersault, 40)
add('Hurdle', hurdle, 18)
