"""Folds in cloth: where it is pressed together or pulled tight, not anywhere. They are finer than the mesh, so they are painted: light on
the side that looks up, dark on the other."""
import numpy as np

from body import HIP_HEIGHT, HIP_WIDTH, KNEE_HEIGHT, SHOULDER_HEIGHT, UPPER_ARM
from fields import bump, step


def fold(distance, width):
    """From light above the fold's ridge to dark below it, -1 to 1."""
    t = distance / width
    return t * np.exp(.5 - t * t / 2)


def _fan(across, up, angles, width, reach, start=.015):
    """Folds that run from one point outwards, as where a seam pulls. Angles in degrees from sideways."""
    away, turn, out = np.hypot(across, up), np.arctan2(up, across), 0
    for i, angle in enumerate(np.radians(angles)):
        off = turn - angle
        line = np.where(np.abs(off) < 1.2, away * np.sin(off), 1)
        there = step(start, start * 2.5, away) * step(reach * (1 - .22 * (i % 2)), reach * .45, away)
        out = out + fold(line, width * (.6 + .7 * away / reach)) * there
    return out


def _bend(along, inside, width, reach, wobble, count=3):
    """Folds around a limb that bends: close together on the inner side, spread on the outer."""
    out, middle = 0, (count - 1) / 2
    for i in range(count):
        line = along - (i - middle) * reach / count * (1.6 - 1.1 * inside) - .006 * np.sin(wobble * 2 + i * 2.2)
        out = out + fold(line, width) * (.25 + .75 * inside) * (1 - .25 * abs(i - middle))
    return out


def above_belt(body, p, sleeves, hem):
    """For shirts and jackets; `sleeves` and `hem` say where they end."""
    q, x, y, z, seed = body.on_arm(p), np.abs(p[:, 0]), p[:, 1], p[:, 2], body.person.seed
    around = np.arctan2(q[:, 1], q[:, 2])
    sleeve = step(.03, .08, q[:, 0]) * (q[:, 2] > -.12) * (x > body.shoulder[0] * .9)
    elbow = _bend(q[:, 0] - UPPER_ARM, .5 - .5 * np.sin(around), .0085, .105, around + seed, 4) * bump(q[:, 0], UPPER_ARM, .075)
    cuff = _bend(q[:, 0] - sleeves + .055, .8 + 0 * around, .0075, .070, around * 1.5 + seed, 3)
    cuff = cuff * bump(q[:, 0], sleeves - .055, .045) * (sleeves > .4)
    pit = _fan(q[:, 0] - .015, np.abs(around) * .05 - .12, (35, 62, 90, 118), .007, .10) * step(1.2, 2.2, np.abs(around)) * .8
    front = y < 0
    armpit = _fan(body.shoulder[0] + .024 - x, z - SHOULDER_HEIGHT + .105, (-62, -30, 8, 44) if seed % 2 else (-50, -18, 20, 52), .0085, .125)
    drawn = z - 1.06 - .10 * x * np.where(front, 1, -.6) - .012 * np.sin(p[:, 0] * 22 + seed)
    waist = _bend(drawn, .55 + .45 * step(.05, .13, x), .0105, .115, p[:, 0] * 9 + seed, 3)
    waist = waist * bump(z, 1.06, .07) * step(hem - .01, hem + .08, z)
    return sleeve * (elbow + .8 * cuff + pit) + (1 - sleeve) * (armpit * .9 + .8 * waist)


def below_belt(body, p, ends):
    """For trousers: from the crotch, under the seat, at the knees and above the shoes."""
    x, y, z, seed = np.abs(p[:, 0]), p[:, 1], p[:, 2], body.person.seed
    front, around = y < 0, np.arctan2(p[:, 1], np.abs(p[:, 0]) - HIP_WIDTH)
    crotch = _fan(x - .004, z - HIP_HEIGHT + .055, (-38, -8, 18, 40), .0075, .13) * step(1.0, .93, z)
    seat = _fan(x - .02, z - HIP_HEIGHT + .10, (-24, -2, 16), .008, .11)
    knee = _bend(z - KNEE_HEIGHT - .004, .5 + .5 * np.sin(around), .0095, .12, around + seed, 4) * bump(z, KNEE_HEIGHT, .08)
    shoe = _bend(z - ends - .055, .75 + .25 * np.sin(around + 2), .0095, .085, around * 1.3 + seed, 3) * bump(z, ends + .055, .055) * (ends < .3)
    return np.where(front, crotch, seat) + .9 * knee + shoe


def hanging(body, p, hem):
    """For skirts: pleats that begin below the hips, and two pulls at the waist."""
    x, y, z, seed = np.abs(p[:, 0]), p[:, 1], p[:, 2], body.person.seed
    around = np.arctan2(p[:, 1], p[:, 0])
    pleats = np.cos(around * 13 + .25 * np.sin(z * 9 + seed)) * step(.92, max(hem, .45) + .05, z) * .75
    return pleats + .8 * _fan(x - .13, z - .985, (-118, -95, -70), .009, .13)


def shaded(out, folds, strength=.30):
    """Cloth in the light of a room, which comes from above."""
    folds = np.clip(folds, -1.3, 1.3)
    return out * (1 + strength * np.where(folds > 0, .75 * folds, folds))[:, None]
