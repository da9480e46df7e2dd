"""Clips: functions from a frame to a pose, most of them made from tables of a few key poses."""
import math
from dataclasses import dataclass

import numpy as np

from turns import v

WHOLE = 2 * math.pi
POINTS = ('hand', 'elbow', 'foot', 'foot_world', 'knee_at', 'shin_to', 'fingers_to', 'palm_to')  # mirrored by their x


@dataclass
class Clip:
    """Thirty poses a second. Lengths in metres of a person 1.80 m tall, like the poses."""
    name: str
    at: object                 # frame -> pose
    frames: int
    loop: bool = False
    speed: float = None        # what an in-place gait is made for, metres a second
    impact: int = None         # the frame in which a blow lands
    tip: str = None            # the joint that strikes
    glass: str = None          # the hand that holds one
    seat: str = None           # what one sits on in it: stool or chair
    guards: bool = False       # the arms are before the face
    upper: bool = False        # made to be played above the hips only
    calm: float = None         # no joint gets faster, metres a second: where one would, everything takes longer
    fingers: bool = False      # a hand's shape: nothing but the fingers counts
    beside: str = None         # furniture for the contact sheet: see preview.py


CLIPS = {}


def add(name, at, frames, **notes):
    if name in CLIPS:
        raise ValueError(f'two clips are called {name!r}')
    CLIPS[name] = Clip(name, at, frames, **notes)


# ---- poses

def both(**sides):
    """The same for the left and, mirrored, for the right."""
    pose = {}
    for name, value in sides.items():
        left = np.array(value, float)
        right = left.copy()
        if name in POINTS or (name == 'knee' and left.ndim):
            right[0] = -right[0]
        pose['l_' + name], pose['r_' + name] = left, right
    return pose


def one_side(pose, side, **parts):
    """Sets parts of a pose for the left or the right only."""
    pose.update({f'{side}_{name}': value for name, value in parts.items()})


def mirrored(pose):
    """Left and right exchanged."""
    out = {}
    for name, value in pose.items():
        value = np.array(value, float)
        sided = name[:2] in ('l_', 'r_')
        part = name[2:] if sided else name
        if part in POINTS or part in ('root', 'pelvis') or (part == 'knee' and value.ndim):
            value[0] = -value[0]
        elif part in ('hips', 'spine', 'gaze', 'head'):
            value[1:] = -value[1:]
        elif part == 'turn':
            value = -value
        out[('r_' if name[0] == 'l' else 'l_') + part if sided else name] = value
    return out


def blend(a, b, share):
    return {name: np.asarray(a.get(name, b.get(name)), float) * (1 - share) + np.asarray(b.get(name, a.get(name)), float) * share
            for name in {*a, *b}}


def moved(pose, forwards, left=0):
    """A pose on the floor, elsewhere. Forwards is -y."""
    places = ('pelvis', 'l_hand', 'r_hand', 'l_foot', 'r_foot', 'l_knee_at', 'r_knee_at')
    return {name: v(*value) + v(left, -forwards, 0) if name in places else value for name, value in pose.items()}


# ---- time

def ease(t):
    """0 to 1, starting and ending gently."""
    t = min(1, max(0, t))
    return t * t * (3 - 2 * t)


def ramp(frame, start, end):
    return ease((frame - start) / (end - start))


def pulse(frame, rises, high, falls, low):
    return ramp(frame, rises, high) * (1 - ramp(frame, falls, low))


def waves(phase):
    """sin(times · phase + shift): whole numbers of `times` close a loop."""
    return lambda times=1, shift=0.0: math.sin(times * phase + shift)


def curve(frames, values, loop=False):
    """Through all values without ever going past one: what is planted stays planted."""
    frames, values = np.array(frames, float), np.array(values, float)
    slopes, steps = np.zeros_like(values), (values[1:] - values[:-1]) / (frames[1:] - frames[:-1])[:, None]

    def gentle(a, b):
        return np.where(a * b > 0, 2 * a * b / (a + b + 1e-12), 0)

    for i in range(1, len(frames) - 1):
        slopes[i] = gentle(steps[i - 1], steps[i])
    if loop and len(frames) > 2:
        slopes[0] = slopes[-1] = gentle(steps[-1], steps[0])

    def at(frame):
        frame = min(max(frame, frames[0]), frames[-1])
        i = int(np.clip(np.searchsorted(frames, frame, 'right') - 1, 0, len(frames) - 2))
        length = frames[i + 1] - frames[i]
        t = (frame - frames[i]) / length
        return ((1 + 2 * t) * (1 - t) ** 2 * values[i] + t * (1 - t) ** 2 * length * slopes[i]
                + t * t * (3 - 2 * t) * values[i + 1] + t * t * (t - 1) * length * slopes[i + 1])

    return at


def table(keys, loop=False):
    """Key poses as (frame, what changes) -> (frame -> pose, number of frames).

    A hand, foot or knee that is planted and has another place in the next key is lifted on the way.
    """
    frames = [frame for frame, _ in keys]
    tracks, hops = {}, []
    for name in sorted({name for _, pose in keys for name in pose}):
        value, values = next(pose[name] for _, pose in keys if name in pose), []
        for _, pose in keys:
            value = pose.get(name, value)
            values.append(np.atleast_1d(np.array(value, float)))
        tracks[name] = curve(frames, values, loop)
        on_floor = dict(hand=.06, knee_at=.075, foot=.012, foot_world=.012).get(name[2:])
        for i in range(len(keys) - 1 if on_floor else 0):
            a, b = values[i], values[i + 1]
            way = math.hypot(*(b - a)[:2])
            if way > .05 and a[2] < on_floor and b[2] < on_floor:
                hops.append((name, frames[i], frames[i + 1], min(.10, .28 * way)))

    def at(frame):
        pose = {}
        for name, track in tracks.items():
            value = track(frame)
            pose[name] = value if len(value) > 1 else float(value[0])
        for name, start, end, height in hops:
            if start < frame < end:
                pose[name] = pose[name] + v(0, 0, height * math.sin(math.pi * (frame - start) / (end - start)) ** .8)
        return pose

    return at, frames[-1]


def travelling(at, start, end, way):
    """Tables are written in the frame they start in. This hands their whole way over to the root between two frames."""
    way = v(*way)

    def moving(frame):
        pose = dict(at(frame))
        root = way * ramp(frame, start, end)
        pose['root'] = root
        for name in ('pelvis', 'l_foot', 'r_foot', 'l_knee_at', 'r_knee_at'):
            if name in pose:
                pose[name] = np.asarray(pose[name], float) - root
        for side in 'lr':
            pose[side + '_hand'] = np.asarray(pose[side + '_hand'], float) - root * (1 - pose.get(side + '_on_torso', 0))
        return pose

    return moving


def keyed(name, keys, way=None, late=0, **notes):
    """A clip from a table. `way`: (start, end, displacement) of the root; `late`: the hands follow so many frames behind."""
    steady, frames = table(keys, notes.get('loop', False))
    at = steady
    if late:
        def at(frame):
            pose, before = steady(frame), steady(frame - late * math.sin(math.pi * frame / frames))  # in step again at both ends
            pose.update({part: before[part] for part in before if part[2:] in ('hand', 'elbow', 'fist')})
            return pose
    add(name, travelling(at, *way) if way else at, frames, **notes)


def looped(name, frames, still, change, breaths=2, **notes):
    """A still pose that `change(pose, frame, phase)` moves in whole periods, and that breathes."""
    def at(frame):
        frame = frame % frames
        pose = dict(still)
        change(pose, frame, WHOLE * frame / frames)
        breath = math.sin(WHOLE * breaths * frame / frames)
        pose['spine'] = v(*pose['spine']) + v(1.2 * breath, 0, 0)
        pose['pelvis'] = v(*pose['pelvis']) - v(0, 0, .003 * breath)
        for side in 'lr':
            pose[side + '_shoulder'] = v(*pose[side + '_shoulder']) + v(2 * breath, 0)
        return pose

    add(name, at, frames, loop=True, **notes)


CHANGE = 22  # frames from one act to the next


def evening(name, still, acts, breaths=12, **notes):
    """One long idle out of several acts. Each is (frames, change, change…): they move the still pose one after the other, as in `looped`.

    A foot that stands elsewhere in the next act is lifted on the way.
    """
    starts = [0]
    for act in acts:
        starts.append(starts[-1] + act[0])
    frames = starts[-1]

    def posed(i, frame):
        length, *changes = acts[i]
        pose = dict(still)
        for change in changes:
            change(pose, frame, WHOLE * frame / length)
        return pose

    def at(frame):
        frame = frame % frames
        i = next(i for i in range(len(acts)) if frame < starts[i + 1])
        pose, left = posed(i, frame - starts[i]), starts[i + 1] - frame
        if left < CHANGE:
            share = ease(1 - left / CHANGE)
            then = posed((i + 1) % len(acts), -left)
            before, pose = pose, blend(pose, then, share)
            for side in 'lr':
                way = math.dist(before[side + '_foot'][:2], then[side + '_foot'][:2])
                if way > .02:
                    pose[side + '_foot'] = v(*pose[side + '_foot']) + v(0, 0, min(.05, .4 * way) * math.sin(math.pi * share))
        breath = math.sin(WHOLE * breaths * frame / frames)
        pose['spine'] = v(*pose['spine']) + v(1.2 * breath, 0, 0)
        for side in 'lr':
            pose[side + '_shoulder'] = v(*pose[side + '_shoulder']) + v(2 * breath, 0)
        return pose

    add(name, at, frames, loop=True, **notes)
