"""Solves all movements and packs them: assets/moves/moves.glb for the skeleton, moves.json for what the game must know of each."""
import json
import sys
from dataclasses import replace
from multiprocessing import Pool
from pathlib import Path

import numpy as np

HERE = Path(__file__).resolve().parent
sys.path[:0] = [str(HERE), str(HERE.parent / 'cast'), str(HERE.parent / 'preview')]

import glb
from library import CLIPS
from model import solver
from turns import quaternion

ASSETS = HERE.parents[1] / 'assets/moves'
FINGERS = ('Thumb', 'Index', 'Middle', 'Ring', 'Pinky')
HAND = .075  # from the wrist to the knuckles, and from the ankle to the ball: how much further a blow reaches


def calmed(clip, rig):
    """The same way through the poses, but slower wherever a joint would be too fast."""
    large = [joint for joint in rig.names if not any(part in joint for part in FINGERS)]
    places = np.array([[at[joint] for joint in large] for _, at in (rig.solve(clip.at(frame)) for frame in range(clip.frames + 1))])
    longer = np.maximum(1, np.linalg.norm(np.diff(places, axis=0), axis=2).max(1) * glb.FRAMES_PER_SECOND / clip.calm)
    around = np.pad(longer, 4, mode='edge')
    highest = np.array([around[i + 1:i + 8].max() for i in range(len(longer))])
    eased = np.convolve(np.pad(highest, 2, mode='edge'), np.ones(5) / 5, 'valid')
    passed = np.concatenate([[0], np.cumsum(eased)])
    frames = round(passed[-1])
    return replace(clip, frames=frames, at=lambda frame: clip.at(float(np.interp(frame * passed[-1] / frames, passed, np.arange(clip.frames + 1)))))


def bake(name):
    """The clip's channels, and what moves.json says about it."""
    clip, rig = CLIPS[name], solver()
    if clip.calm:
        clip = calmed(clip, rig)
    turns, places, roots, busy = {joint: [] for joint in rig.names}, {'root': [], 'pelvis': []}, [], []
    for frame in range(clip.frames + 1):
        pose = clip.at(frame)
        busy.append(max(float(pose.get(part, 0)) for part in ('l_on_head', 'r_on_head', 'keeps_head')) > .1)
        frames, at = rig.solve(pose)
        roots.append(at['root'])
        for joint in rig.names:
            parent = rig.parent[joint]
            here = frames[joint] @ rig.rest[joint]
            turn = quaternion((frames[parent] @ rig.rest[parent]).T @ here if parent else glb.TO_GLTF @ here)
            if turns[joint] and turns[joint][-1] @ turn < 0:
                turn = -turn
            turns[joint].append(turn)
        places['root'].append(glb.TO_GLTF @ at['root'] * glb.SCALE)
        places['pelvis'].append((frames['root'] @ rig.rest['root']).T @ (at['pelvis'] - at['root']) * glb.SCALE)
        if frame == clip.impact and clip.tip:
            reach = -float(at[clip.tip][1]) + HAND

    channels = []
    for i, joint in enumerate(rig.names):
        finger = any(part in joint for part in FINGERS)
        if clip.fingers and not finger:
            continue
        tolerance = 1.0 if finger else .25 if any(part in joint for part in ('Arm', 'Hand', 'Shoulder', 'head', 'neck')) else .08
        channels.append(_channel(i, 'rotation', np.array(turns[joint]), tolerance))
        if joint in places and not clip.fingers:
            channels.append(_channel(i, 'translation', np.array(places[joint]), .0015))

    notes = dict(frames=clip.frames, loop=clip.loop)
    way = (roots[-1] - roots[0]) * glb.SCALE
    if clip.speed:
        notes['speed'] = round(clip.speed * glb.SCALE, 2)
    if np.abs(way).max() > 1e-4:
        notes['root'] = [round(float(way[0]), 2) + 0.0, round(float(-way[1]), 2) + 0.0]
    if clip.loop and any(busy):
        ends = [frame for frame in range(1, len(busy)) if busy[frame] != busy[frame - 1]]
        notes['busy'] = [0] * busy[0] + ends + [clip.frames] * busy[-1]
    if clip.impact:
        notes['impact'] = clip.impact
    if clip.tip:
        notes |= dict(tip=clip.tip, reach=round(reach * glb.SCALE, 2))
    notes |= {note: value for note, value in (('glass', clip.glass), ('seat', clip.seat), ('guards', clip.guards), ('upper', clip.upper),
                                              ('hand', clip.fingers)) if value}
    return name, channels, notes


def _channel(joint, path, values, tolerance):
    """Only the keys that straight lines between them can't do without. Tolerance in degrees or game units."""
    def off(start, end):
        t = np.linspace(0, 1, end - start + 1)[1:-1, None]
        between = values[start] * (1 - t) + values[end] * t
        if path == 'translation':
            return np.linalg.norm(between - values[start + 1:end], axis=1)
        between /= np.linalg.norm(between, axis=1, keepdims=True)
        return 2 * np.degrees(np.arccos(np.clip(np.abs((between * values[start + 1:end]).sum(1)), 0, 1)))

    def needed(start, end):
        if end - start < 2:
            return []
        errors = off(start, end)
        worst = start + 1 + int(errors.argmax())
        return [*needed(start, worst), worst, *needed(worst, end)] if errors.max() > tolerance else []

    last = len(values) - 1
    keys = [0, *needed(0, last), last]
    if len(keys) == 2 and np.abs(values[0] - values[-1]).max() < 1e-5:
        keys = [0]
    return joint, path, keys, values[keys]


def main():
    with Pool(3) as pool:
        baked = pool.map(bake, CLIPS, chunksize=1)
    rig = solver()
    joints = [glb.Joint(name, rig.parent[name], rig.head[name], rig.rest[name]) for name in rig.names]
    glb.save_clips(ASSETS / 'moves.glb', joints, {name: channels for name, channels, _ in baked})
    head = f'{{\n  "framesPerSecond": {glb.FRAMES_PER_SECOND},\n  "hipHeight": {rig.head["pelvis"][2] * glb.SCALE:.4g},\n  "clips": {{\n'
    (ASSETS / 'moves.json').write_text(head + ',\n'.join(f'    {json.dumps(name)}: {json.dumps(notes)}' for name, _, notes in baked) + '\n  }\n}\n')
    print(f'{len(baked)} movements, {(ASSETS / "moves.glb").stat().st_size // 1024} KB')


if __name__ == '__main__':
    main()
