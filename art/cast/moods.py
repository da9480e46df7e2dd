"""What a face can do. A mood is a handful of figures, in metres of a head of natural size; lids go from 0 (as they are) to 1 (shut)."""
from dataclasses import astuple, dataclass

import numpy as np

from fields import bump, mirrored, spot, step


@dataclass(frozen=True)
class Mood:
    brow_inside: float = 0      # lift at the nose
    brow_outside: float = 0
    lids: float = 0             # negative opens them wide
    left_lid: float = 0
    right_lid: float = 0
    lower_lids: float = 0
    tilt: float = 0             # lids lower at the nose (angry) or outside (sad)
    jaw: float = 0              # open
    corners_out: float = 0
    corners_up: float = 0
    lips_forward: float = 0
    upper_lip: float = 0
    cheeks: float = 0

    def __add__(self, other):
        return Mood(*(a + b for a, b in zip(astuple(self), astuple(other))))


# The game knows the shapes by their place in this table; 5 and 6 must stay the eyelids.
MOODS = dict(
    sad=Mood(brow_inside=.008, brow_outside=-.005, lids=.28, tilt=-.25, corners_up=-.009, corners_out=-.002),
    defeated=Mood(brow_inside=.010, brow_outside=-.006, lids=.50, tilt=-.3, corners_up=-.010, jaw=.25),
    pain=Mood(brow_inside=-.004, brow_outside=-.005, lids=.62, lower_lids=.7, corners_up=-.003, corners_out=.007, jaw=.42, upper_lip=.006,
              cheeks=.006),
    angry=Mood(brow_inside=-.0115, brow_outside=.005, lids=.22, tilt=.45, lower_lids=.3, corners_up=-.007, corners_out=.001, upper_lip=.0004),
    disapprove=Mood(brow_inside=-.005, brow_outside=.002, lids=.28, lower_lids=.15, corners_up=-.007, corners_out=-.003, lips_forward=.003),
    eyelidL=Mood(left_lid=1),
    eyelidR=Mood(right_lid=1),
    smile=Mood(brow_inside=.002, brow_outside=.003, lower_lids=.35, corners_up=.011, corners_out=.008, cheeks=.006, jaw=.10, upper_lip=.002),
    interested=Mood(brow_inside=.008, brow_outside=.008, lids=-.22, corners_up=.002, jaw=.08),
    AA=Mood(jaw=1, corners_out=-.002, upper_lip=.002),
    EE=Mood(jaw=.28, corners_out=.007, upper_lip=.004),
    OO=Mood(jaw=.38, corners_out=-.011, lips_forward=.007),
    FV=Mood(jaw=.10, upper_lip=.004, lips_forward=-.002),
    angryTalk=Mood(brow_inside=-.011, brow_outside=.005, lids=.15, tilt=.45, lower_lids=.3, corners_up=-.004, corners_out=.005, jaw=.6,
                   upper_lip=.006))


def resting(person):
    """The face somebody has when he thinks of nothing."""
    return Mood(brow_inside=-.0055 * person.stern, brow_outside=.0015 * person.stern, tilt=.25 * max(person.stern, 0),
                corners_up=-.002 * person.stern)


def moved_skin(p, ring, angle, mood):
    """How far points of the skin (head space) move. `ring` and `angle` place them around the mouth: see landmarks.MouthSpace."""
    side, out = np.sign(p[:, 0]), np.zeros_like(p)
    half, below, above = mirrored(p), np.maximum(0, -np.sin(angle)), np.maximum(0, np.sin(angle))

    chin = below ** .6 * (1 - step(1.25, 2.1, ring))
    out[:, 2] -= .026 * mood.jaw * chin
    out[:, 1] += .007 * mood.jaw * chin
    out[:, 2] += (.003 * mood.jaw + mood.upper_lip) * above ** .7 * bump(ring, 0, .45)

    corner = spot(half, (.026, -.081, -.0545), .021)
    out[:, 0] += side * mood.corners_out * corner
    out[:, 1] += .35 * max(mood.corners_out, 0) * corner
    out[:, 2] += mood.corners_up * corner
    out[:, 1] -= mood.lips_forward * bump(ring, 0, .5)

    cheek = spot(half, (.044, -.062, -.016), .024)
    out[:, 2] += mood.cheeks * cheek
    out[:, 1] -= .5 * mood.cheeks * cheek

    frown = spot(half, (.014, -.09, .032), .016)
    out[:, 2] += .4 * mood.brow_inside * frown
    out[:, 1] -= .2 * max(-mood.brow_inside, 0) * frown
    out[:, 2] += .3 * mood.brow_outside * spot(half, (.046, -.07, .034), .018)
    return out
