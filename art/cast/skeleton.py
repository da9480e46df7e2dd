"""One skeleton for everybody: the same joints with the same rest directions, only the lengths differ. Also what each joint carries."""
import numpy as np

from body import (ANKLE_HEIGHT, ARM_ALONG, ARM_AXES, ARM_OUT, HIP_HEIGHT, HIP_WIDTH, KNEE_HEIGHT, SHOULDER_DEPTH, SHOULDER_HEIGHT,
                  UPPER_ARM, WRIST)
from fields import cone, step, v
from glb import Joint
from landmarks import EYE

FINGERS = ('Index', 'Middle', 'Ring', 'Pinky', 'Thumb')
PELVIS_HEIGHT = .95


def joints(body):
    """In the order of the files: parents first."""
    out = []

    def bone(name, parent, head, tail, hinge=(1, 0, 0)):
        along = (tail - head) / np.linalg.norm(tail - head)
        out_ = np.cross(hinge, along)
        out_ /= np.linalg.norm(out_)
        out.append(Joint(name, parent, head, np.stack((np.cross(along, out_), along, out_), 1)))

    def upright(name, parent, low, high, depth=0):
        bone(name, parent, v(0, depth, low), v(0, depth, high))

    upright('root', None, 0, .15)
    upright('pelvis', 'root', PELVIS_HEIGHT, 1.07)
    upright('waist', 'pelvis', 1.07, 1.20)
    upright('torso', 'waist', 1.20, 1.46)
    upright('neck', 'torso', 1.46, 1.565, SHOULDER_DEPTH)
    upright('head', 'neck', 1.565, 1.80, SHOULDER_DEPTH)
    for side, letter in ((1, 'l'), (-1, 'r')):
        eye = body.from_head(EYE) * (side, 1, 1)
        bone(letter + 'Eye', 'head', eye, eye + v(0, -.03, 0))
    for side, letter in ((1, 'l'), (-1, 'r')):
        flip = v(side, 1, 1)
        shoulder, hinge = body.shoulder, ARM_OUT * flip * side
        elbow, wrist = shoulder + ARM_ALONG * UPPER_ARM, shoulder + ARM_ALONG * WRIST
        bone(letter + 'Shoulder', 'torso', v(.03, SHOULDER_DEPTH, SHOULDER_HEIGHT) * flip, shoulder * flip, (0, 1, 0))
        bone(letter + 'UpperArm', letter + 'Shoulder', shoulder * flip, elbow * flip, hinge)
        bone(letter + 'LowerArm', letter + 'UpperArm', elbow * flip, wrist * flip, hinge)
        bone(letter + 'Hand', letter + 'LowerArm', wrist * flip, (wrist + ARM_ALONG * .09) * flip, hinge)
        for name, (a, b, c, d, radius) in zip(FINGERS, body.fingers()):
            tip = d + (d - c) / np.linalg.norm(d - c) * radius * .8
            places = [(wrist + (q * body.hand_size) @ ARM_AXES) * flip for q in (a, b, c, tip)]
            for i in range(3):
                across = np.cross(places[i + 1] - places[i], ARM_OUT * flip) * side
                bone(f'{letter}{name}{i + 1}', f'{letter}{name}{i}' if i else letter + 'Hand', places[i], places[i + 1],
                     across / np.linalg.norm(across))
        x = HIP_WIDTH * side
        bone(letter + 'UpperLeg', 'pelvis', v(x, 0, HIP_HEIGHT), v(x, 0, KNEE_HEIGHT))
        bone(letter + 'LowerLeg', letter + 'UpperLeg', v(x, 0, KNEE_HEIGHT), v(x, 0, ANKLE_HEIGHT))
        bone(letter + 'Foot', letter + 'LowerLeg', v(x, 0, ANKLE_HEIGHT), v(x, -.13, ANKLE_HEIGHT))
        bone(letter + 'Toe', letter + 'Foot', v(x, -.13, .03), v(x, -.20, .03))
    return out


def weights(body, p, skirt=False):
    """joint name -> how much it carries of each point: smooth steps across the joints, the same for skin and every layer of cloth."""
    out, x, z, q = {}, np.abs(p[:, 0]), p[:, 2], body.on_arm(p)
    along, beyond, above = q[:, 0], x - body.shoulder[0], z - SHOULDER_HEIGHT

    # The arm begins behind two planes: one through the armpit, one across the top of the shoulder.
    arm = step(-.060, .075, beyond * .93 + above * .37) * step(-.080, .080, beyond * .87 - above * .5)
    collarbone = step(.05, .16, x) * step(1.33, 1.45, z) * (1 - arm) * .75
    trunk = 1 - arm - collarbone
    neck, head = step(1.45, 1.53, z) * (1 - step(.10, .13, x)), step(1.555, 1.62, z)
    out['head'], out['neck'] = trunk * neck * head, trunk * neck * (1 - head)
    rest = trunk * (1 - neck)
    out['torso'] = rest * step(1.14, 1.26, z)
    rest = rest * (1 - step(1.14, 1.26, z))
    out['waist'] = rest * step(1.00, 1.12, z)
    rest = rest * (1 - step(1.00, 1.12, z))
    if body.person.bottom == 'skirt' and skirt:
        leg, left = (1 - step(.60, .97, z)) * .88, step(-.13, .13, p[:, 0])
    else:
        leg, left = 1 - step(.845, .985, z), step(-.035, .035, p[:, 0])
    out['pelvis'], rest = rest * (1 - leg), rest * leg

    elbow, wrist = step(UPPER_ARM - .045, UPPER_ARM + .045, along), step(WRIST - .03, WRIST + .015, along)
    knee = 0 * z if skirt else 1 - step(KNEE_HEIGHT - .055, KNEE_HEIGHT + .055, z)
    ankle, toe = 1 - step(.065, .125, z), step(.10, .15, -p[:, 1])
    for side, letter in ((1, 'l'), (-1, 'r')):
        own = rest * (left if side > 0 else 1 - left)
        out[letter + 'UpperLeg'], out[letter + 'LowerLeg'] = own * (1 - knee), own * knee * (1 - ankle)
        out[letter + 'Foot'], out[letter + 'Toe'] = own * knee * ankle * (1 - toe), own * knee * ankle * toe
        here = p[:, 0] * side > 0
        out[letter + 'Shoulder'] = collarbone * here
        out[letter + 'UpperArm'], out[letter + 'LowerArm'] = arm * here * (1 - elbow), arm * here * elbow * (1 - wrist)
        out.update(_fingers(body, p, letter, arm * here * elbow * wrist))
    return out


def _fingers(body, p, letter, hand):
    """Shares what the hand carries with the nearest finger."""
    out, rest = {}, hand.copy()
    if not hand.any():
        return {letter + 'Hand': rest}
    q, fingers = body.on_hand(p), body.fingers()
    distances = np.stack([np.min([cone(q, a, b, 0, 0), cone(q, b, c, 0, 0), cone(q, c, d, 0, 0)], 0) for a, b, c, d, _ in fingers], 1)
    nearest = np.exp(-(distances / .0045) ** 2 / 2) + 1e-12
    nearest /= nearest.sum(1, keepdims=True)
    for i, (name, (a, b, c, d, _)) in enumerate(zip(FINGERS, fingers)):
        first, second = np.linalg.norm(b - a), np.linalg.norm(c - b)
        along = (q - a) @ (b - a) / first
        if name == 'Thumb':  # it turns at its second joint
            along = np.where(along > first * .9, first + (q - b) @ (c - b) / second, along)
        close = step(.026, .016, distances[:, i]) if name == 'Thumb' else step(.036, .020, distances[:, i])
        share = hand * nearest[:, i] * step(-.010, .008, along) * close
        middle, tip = step(first - .008, first + .008, along), step(first + second - .007, first + second + .007, along)
        for j, part in enumerate((1 - middle, middle * (1 - tip), middle * tip)):
            out[f'{letter}{name}{j + 1}'] = share * part
        rest -= share
    out[letter + 'Hand'] = rest
    return out
