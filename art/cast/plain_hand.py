"""The hands that others see of somebody: a simple shape, painted as finely as those that a player sees of himself (hands.py)."""
from dataclasses import replace

import numpy as np

import wristband
from body import ARM_AXES, WRIST
from fields import normals, union
from hand_paint import paint
from hands import Rig
from mesh import Mesh, cut, surface, thinned
from part import Part
from skin import bare_from

TRIANGLES = 640
BORDER = .2  # of a wristband's width: its colours end below the ring


class Plain:
    """What `paint` asks of a hand: this one was made as it rests."""

    def __init__(self, body):
        self.body, self.rig = body, Rig(body)
        self.drawn_frames, self.drawn_places, self.depth = self.rig.frame, self.rig.place, 1.05


def hand_parts(body):
    """Both hands, with as much of the arms as the sleeves show."""
    left = [_hand(body)] + (wristband.rings(body) if body.person.wrist else [])
    return [part for one in left for part in (one, one.mirrored())]


def _hand(body):
    start, fine, size = bare_from(body), .0034, body.hand_size

    def field(p):
        return union(body.arm(p), body.hand(p), .012)

    def along_arm(q):
        return np.maximum(field(q @ ARM_AXES + body.shoulder), start - q[:, 0])

    low, high = (start - .01, min(-.104 * size, -.08), -.075), (WRIST + .184 * size, max(.062 * size, .07), .075)
    mesh = surface(along_arm, low, high, (fine * 1.15, fine, fine), 2)
    mesh = cut(thinned(mesh, TRIANGLES), lambda q: start + .003 - q[:, 0])  # open where the arm goes on
    mesh.points = mesh.points @ ARM_AXES + body.shoulder
    hand = Plain(body)
    return Part('hand', mesh, 'hands' if body.person.player else 'body',
                lambda p, facing: paint(hand, body.on_hand(p), facing @ ARM_AXES.T, BORDER), normals=normals(field, mesh.points, .0010))


def unfolded(body, hand):
    """For its picture, in which the forearm gets less room."""
    slim = body.on_hand(hand.mesh.points)
    return replace(hand, mesh=Mesh(slim * np.where(slim[:, :1] < -.02, (.8, .5, .5), 1), hand.mesh.faces), places=hand.mesh.points)
