"""Walking and running as functions of the phase. While a foot is down it moves back exactly as fast as the ground: it never slides."""
import math

from clips import WHOLE, add, ease, one_side
from stances import GUARD, IDLE


def gait(name, speed, frames, down=.6, lift=.055, heel=-20, toes=42, width=.085, ahead=.47, bob=.018, low=-.035, lean=(4, 2), twist=(7, 13), out=7,
         flight=0.0, arms=None, more=None, backwards=False, travels=False):
    """`speed` in metres a second; `down`: the part of a step that a foot stands; `heel`, `toes`: the foot's pitch as it lands and leaves;
    `lean`: spine and hips; `twist`: hips against spine; `flight`: how high running feet are thrown; `travels`: the root moves along."""
    stride = speed * frames / 30 * down

    def foot(part):
        part %= 1
        if part < down:
            t = part / down
            return stride * (t - ahead), 0, heel * (1 - min(t / .16, 1)) + toes * ease((t - .62) / .38)
        t, pace = (part - down) / (1 - down), stride / down * (1 - down) * .8  # swings with the ground's speed at both ends: lands without a jerk
        place = stride * ((1 + 2 * t) * (1 - t) ** 2 * (1 - ahead) - t * t * (3 - 2 * t) * ahead) + pace * (t * (1 - t) ** 2 + t * t * (t - 1))
        height = lift * math.sin(math.pi * t) ** .8 + flight * math.sin(math.pi * min(1, t * 1.25)) ** 2
        return place, height, toes * (1 - ease(t / .55)) + heel * ease((t - .5) / .5)

    def at(frame):
        turn, pose = frame / frames * (-1 if backwards else 1), dict(IDLE)

        def sin(times=1, shift=0.0):
            return math.sin(WHOLE * (times * turn + shift))

        def cos(times=1, shift=0.0):
            return math.cos(WHOLE * (times * turn + shift))

        for side, sign, late in (('l', 1, 0), ('r', -1, .5)):
            place, height, pitch = foot(turn + late)
            pose[side + '_foot'], pose[side + '_foot_turn'] = (width * sign, place, height), (pitch, out)
            (arms or swinging)(pose, side, sign, cos(1, late), turn)
        pose.update(pelvis=(.018 * sin(1, .07), 0, low - bob * cos(2, .10 if flight else -.06)), hips=(lean[1], 3 * sin(1, .05), -twist[0] * cos()),
                    spine=(lean[0], -4 * sin(1, .05), twist[1] * cos()), gaze=(2 + cos(2), 0, 0))
        if more:
            more(pose, sin, cos)
        if travels:
            pose['root'] = (0, speed * frame / 30 * (1 if backwards else -1), 0)
        return pose

    add(name, at, frames, loop=True, speed=None if travels else speed)


# ---- what the arms do; `swing` goes from 1 (back) to -1 (in front), against the leg of the same side

def swinging(pose, side, sign, swing, turn):
    one_side(pose, side, hand=(.25 * sign, -.08 + .17 * swing, .885 + .05 * max(0, -swing)), elbow=(.3 * sign, 1, -.2), fist=.4)


def running(pose, side, sign, swing, turn):
    forwards = max(0, -swing)
    one_side(pose, side, hand=(.20 * sign - .06 * sign * forwards, -.14 + .19 * swing, 1.12 + .14 * forwards - .04 * swing),
             elbow=(.5 * sign, 1, -.35), fist=.85, wrist=(-10, 0, 0), shoulder=(0, -6 * swing))


def spoiling_for_a_fight(pose, side, sign, swing, turn):
    """Fists low and wide, shoulders up."""
    one_side(pose, side, hand=(.34 * sign, -.16 + .13 * swing, .98 + .03 * max(0, -swing)), elbow=(sign, .7, 0), fist=1, wrist=(-25, 0, 0),
             shoulder=(6, 4))


def guarded(pose, side, sign, swing, turn):
    x, y, z = GUARD[side + '_hand']
    pose.update({name: GUARD[name] for name in (side + part for part in ('_elbow', '_wrist', '_shoulder', '_on_torso', '_fist'))})
    one_side(pose, side, hand=(x * 1.15, y + .05 * swing, z - .03 + .02 * swing))


def panicking(pose, side, sign, swing, turn):
    wave = WHOLE * 2 * turn
    one_side(pose, side, hand=(.30 * sign + .10 * math.sin(wave + sign), -.18 + .10 * swing, 1.80 + .10 * math.sin(wave + 1.5 * sign)),
             elbow=(sign, .2, -.3), fist=.05, shoulder=(22, 0), on_torso=0)


def groping(pose, side, sign, swing, turn):
    wave = WHOLE * turn
    one_side(pose, side, hand=(.34 * sign + .04 * math.sin(wave + 1), -.10 + .10 * swing, .92 + .06 * math.sin(wave + sign)),
             elbow=(.8 * sign, 1, -.2), fist=.25)


# ---- the gaits

def swagger(pose, sin, cos):
    pose.update(gaze=(8, 0, -6 * cos()), pelvis=(.040 * sin(1, .07), 0, -.055 - .024 * cos(2, -.06)), hips=(3, 6 * sin(1, .05), -11 * cos()),
                spine=(5, -11 * sin(1, .05), 20 * cos()))


def staring(pose, sin, cos):
    pose.update(gaze=(6, 0, 0))


def looking_around(pose, sin, cos):
    pose.update(gaze=(-8, 0, 30 * sin()))


def reeling(pose, sin, cos):
    pose.update(pelvis=(.075 * sin(1, .07), .03 * cos(), -.075 - .02 * cos(2)), hips=(4, 8 * sin(1, .03), 8 * sin()),
                spine=(9 + 5 * cos(), -17 * sin(), 8 * cos()),
                gaze=(16 + 8 * cos(1, .2), 14 * sin(1, .15), 10 * sin()))


gait('Walk', 1.67, 28, down=.58, low=-.042, bob=.020, lean=(5, 3), twist=(8, 14))
gait('WalkF', 1.2, 31, low=-.04, travels=True)
gait('WalkB', .8, 32, low=-.045, heel=-8, toes=34, lean=(2, 0), backwards=True, travels=True)
gait('walk_aggressive0', 1.67, 28, low=-.05, width=.12, out=14, arms=spoiling_for_a_fight, more=swagger)
gait('walk_aggressive1', 1.67, 25, low=-.075, width=.12, out=12, heel=-8, toes=30, lean=(14, 4), twist=(6, 6), arms=guarded, more=staring)
gait('WalkDrunk', .75, 42, down=.62, low=-.07, width=.13, heel=-8, toes=30, out=18, lean=(8, 4), arms=groping, more=reeling)

RUN = dict(down=.36, lift=.06, flight=.16, heel=-10, toes=50, width=.06, ahead=.42, bob=-.030, low=-.075, twist=(9, 17), out=3)
gait('Run', 2.33, 21, lean=(9, 7), arms=running, **RUN)
gait('RunF', 2.9, 20, lean=(11, 9), arms=running, travels=True, **RUN)
gait('RunPanic', 2.33, 18, lean=(4, 4), arms=panicking, more=looking_around, **RUN)
