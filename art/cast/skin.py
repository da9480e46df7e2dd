"""The skin below the chin: as much of it as the clothes leave."""
import numpy as np

from body import ARM_AXES, ARM_OUT, UPPER_ARM, WRIST
from colour import colour, line, mix, noise
from fields import bump, normals, step, union
from garment import TOPS
from mesh import HIDDEN, cut, surface, thinned
from part import Part

JOIN = .36  # along the arm: where the finer skin of forearm and hand takes over
NECK = 1.53  # above this height nothing is covered
RED = np.array((1, .62, .55))


def skin_parts(body, tops):
    """`tops`: the edge fields of everything worn above the belt."""
    hand = _hand(body)
    return [_chest(body, tops), hand, hand.mirrored()]


def _chest(body, tops):
    """Neck, shoulders and upper arms in one piece."""
    def covered(p):
        return np.where(p[:, 2] > NECK, -1, -np.min([edge(p) for edge in tops], 0))

    mesh = surface(body.skin, (-.62, -.28, 1.02), (.62, .22, 1.70), .013, 2)
    q = body.on_arm(mesh.points)
    shown = mesh.of_points(covered(mesh.points), np.min) < HIDDEN
    before_join = mesh.of_points(np.where(q[:, 2] > -.12, q[:, 0], 0)) < JOIN + .014
    mesh = mesh.keep(shown & before_join & (mesh.of_points(mesh.points[:, 2], np.min) > 1.05))
    sleeveless = (np.abs(mesh.points[:, 0]) > .25).any()
    mesh = thinned(mesh, 900 if sleeveless else 480)

    def solid(p):
        """Sunk well below the cloth where there is any."""
        below_chest = (p[:, 2] < 1.1) & (np.abs(p[:, 0]) < .30)
        return body.skin(p) + .06 * (step(0, .02, covered(p)) + below_chest)

    return Part('skin', mesh, 'body', lambda p, facing: skin_paint(body, p, facing), normals=normals(body.skin, mesh.points, .002), solid=solid)


def _hand(body):
    """The left hand, with as much of the arm as the sleeve shows. A player's own fill the screen."""
    player = body.person.player
    start = max(JOIN, *(TOPS[layer.cut].sleeves for layer in body.person.wears)) - .045
    fine = .0026 if player else .0034

    def field(p):
        return union(body.arm(p), body.hand(p), .012)

    def along_arm(q):
        return np.maximum(field(q @ ARM_AXES + body.shoulder), start - q[:, 0])

    mesh = surface(along_arm, (start - .01, -.12, -.075), (WRIST + .24, .085, .075), (fine * 1.15, fine, fine), 2)
    mesh = cut(thinned(mesh, 1900 if player else 640), lambda q: start + .003 - q[:, 0])  # open where the arm goes on
    mesh.points = mesh.points @ ARM_AXES + body.shoulder
    return Part('hand', mesh, 'body', lambda p, facing: skin_paint(body, p, facing), normals=normals(field, mesh.points, .0010),
                detail=3.2 if player else 1.4)


def bare_legs(body, top, paint):
    mesh = surface(body.leg, (.01, -.11, .03), (.22, .13, top + .06), (.026, .026, .055), 2)
    heights = mesh.points[:, 2]
    mesh = mesh.keep((mesh.of_points(heights, np.min) > .06) & (mesh.of_points(heights) < top))
    left = Part('leg', mesh, 'body', paint, normals=normals(body.leg, mesh.points), solid=lambda p: np.maximum(body.leg(p), p[:, 2] - top))
    return [left, left.mirrored()]


# ---- colours

def skin_paint(body, p, facing):
    """Arms, hands, chest and legs."""
    person, tint = body.person, colour(body.person.skin)
    q = body.on_arm(p)
    out = tint * (.955 + .09 * noise(p, .03, person.seed))[:, None]
    out *= mix((1, 1, 1), (1, .86, .81), step(.10, .32, q[:, 0]) * (q[:, 2] > -.12))
    out *= mix((1, 1, 1), RED, .35 * bump(q[:, 0], UPPER_ARM, .03) * (q[:, 1] > 0))
    hand = q[:, 0] > WRIST - .03
    if hand.any():
        out[hand] = _hand_paint(body, out[hand], body.on_hand(p[hand]), facing[hand] * np.sign(p[hand, :1]) ** (1, 0, 0) @ ARM_OUT)
    if person.tattoos:
        out = mix(out, np.array((.035, .05, .06)) + out * .12, .85 * _tattoo(q))
    return np.clip(out, 0, 1)


def _hand_paint(body, out, q, up):
    """Red knuckles, creases, a lighter palm and nails. `q` lies in the hand's space, `up` says how much a point faces its back."""
    back, polish = step(-.2, .4, up), body.person.nails
    out = out * mix((1, 1, 1), (1.08, .98, .94), step(.1, -.5, up))
    nails = colour(polish) if polish else np.minimum(colour(body.person.skin) * (1.12, 1.0, .98) + .03, 1)
    for i, (knuckle, joint, last, tip, radius) in enumerate(body.fingers()):
        thumb = i == 4
        if not thumb:
            out = out * mix((1, 1, 1), RED, .55 * np.exp(-((q - knuckle) ** 2).sum(1) / .011 ** 2) * back)
        out = out * mix((1, 1, 1), (.88, .70, .66), .6 * np.exp(-((q - joint) ** 2).sum(1) / .0075 ** 2) * back)
        along = (tip - last) / np.linalg.norm(tip - last)
        above = np.array((-.25, -.35, .9) if thumb else (0, 0, 1.0))
        above -= (above @ along) * along
        above /= np.linalg.norm(above)
        out = _between_fingers(out, q, knuckle, tip, above, radius, (joint, last))
        off = q - tip
        length, height, width = np.abs(off @ along - .0015), off @ above, np.abs(off @ np.cross(along, above))
        rim = (height > radius * .20) & (length < .0076) & (width < radius * .80)
        nail = (height > radius * .28) & (length < .0062) & (width < radius * .62)
        out = np.where(nail[:, None], nails, np.where(rim[:, None], out * (.80, .60, .56), out))
    return out


def _between_fingers(out, q, knuckle, tip, above, radius, joints):
    """Darker where a fist's fingers touch, and in the creases over the joints: soft shadows are only measured on the open hand."""
    along = (tip - knuckle) / np.linalg.norm(tip - knuckle)
    off = q - knuckle
    length, height, width = off @ along, off @ above, np.abs(off @ np.cross(along, above))
    finger = step(.002, .016, length) * step(1.7, 1.3, np.hypot(height, width) / radius) * (length < np.linalg.norm(tip - knuckle) + radius)
    out = out * mix((1, 1, 1), (.66, .46, .42), .8 * finger * step(.55, 1.0, width / radius) * step(1.0, .3, np.abs(height) / radius))
    creases = sum(line(length - (joint - knuckle) @ along - shift, .0009) for joint in joints for shift in (-.0022, .0022))
    return out * mix((1, 1, 1), (.72, .50, .46), .6 * finger * creases)


def _tattoo(q):
    """Bands with a row of points around the upper arm, a ribbon wound around the forearm."""
    around, along = np.arctan2(q[:, 1], q[:, 2]), q[:, 0]
    bands = line(along - .135, .008) + line(along - .156, .0022)
    teeth = (along > .163) & (along < .163 + .028 * np.abs(np.sin(around * 4)))
    turn = (around / np.pi + along / .062) % 1
    ribbon = (turn < .42) & (along > .335) & (along < WRIST - .035) & ~((turn > .17) & (turn < .25))
    return np.clip(bands + teeth + ribbon, 0, 1) * (q[:, 2] > -.11) * (along > .05)
