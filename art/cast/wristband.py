"""What players wear at the wrist: a sweatband, straps or a cuff. Their own hands have it as a part of the arm; others see rings around it."""
import numpy as np

from body import ARM_AXES, WRIST
from colour import colour, mix, noise
from fields import march, step, union
from mesh import grid
from part import Part

BANDS = dict(band=((.030, .078, .0042),), straps=((.028, .035, .0020), (.040, .045, .0016), (.051, .060, .0020)),
             cuff=((-.016, .062, .0110),))  # metres above the wrist, and how thick
ROWS = dict(band=(0, .02, .26, .27, .40, .41, .59, .60, .73, .74, .98, 1), cuff=(0, .04, .12, .13, .87, .88, .96, 1))  # shares of the width
AROUND = 12


def worn(body, along, soft):
    """Its thickness, and 0 to 1 across its width (−1 beside it)."""
    thick, across = np.zeros_like(along), np.full_like(along, -1)
    for near, far, height in BANDS[body.person.wrist]:
        a, b = WRIST - far, WRIST - near
        thick += height * step(a - soft, a + soft, along) * step(b + soft, b - soft, along)
        across = np.where((along > a - soft) & (along < b + soft), (along - a) / (b - a), across)
    return thick, across


def paint(body, out, p, border=0):
    """Over the skin's colours, at places along the arm. Below a ring the `border`, a share of its width, is left out, or it stains the skin."""
    person = body.person
    if not person.wrist:
        return out
    _, across = worn(body, p[:, 0], .0010)
    there = (np.abs(across - .5) < (.5 - border if border else 1)) & (np.hypot(p[:, 1], p[:, 2]) < .08)  # legs lie as far along
    return np.where(there[:, None], _cloth(person, p, across), out)


def _cloth(person, p, across):
    base, around = colour(person.wrist_colour), np.arctan2(p[:, 1], p[:, 2])
    if person.wrist == 'band':
        cloth = base * (.72 + .5 * noise(p, .0016, 7))[:, None]
        return mix(cloth, np.array((.80, .77, .70)) * (.78 + .4 * noise(p, .0016, 8))[:, None], step(.07, .05, np.abs(np.abs(across - .5) - .17)))
    if person.wrist == 'cuff':
        cloth = base * (.74 + .26 * np.sin(around * 34) + .12 * noise(p, .002, 7))[:, None]
        return cloth * (1 - .45 * step(.40, .5, np.abs(across - .5)))[:, None]
    cloth = base * (.8 + .4 * noise(p, .004, 7))[:, None] * (1 - .5 * step(.36, .5, np.abs(across - .5)))[:, None]
    return mix(cloth, (.75, .52, .20), (np.abs(across - .5) < .22) & (np.abs((around * 4 / np.pi) % 1 - .5) < .12))


def rings(body):
    """Around the left wrist, as others see it."""
    person, turn, out = body.person, np.arange(AROUND) / AROUND * 2 * np.pi, []
    ways = np.column_stack((0 * turn, np.cos(turn), np.sin(turn)))

    def arm(q):
        at = q @ ARM_AXES + body.shoulder
        return union(body.arm(at), body.hand(at), .012)

    for near, far, height in BANDS[person.wrist]:
        shares = np.array(ROWS.get(person.wrist, (0, .15, .85, 1)))
        rows, tints = [], []
        for share in shares:
            middle = np.array((WRIST - far + (far - near) * share, 0, 0))
            ends = share in (0, 1)
            rows.append(march(arm, middle, ways, .08) + ways * (-.003 if ends else height + .0012))
            tints.append(_cloth(person, rows[-1], np.full(AROUND, share)).mean(0) * (.6 if ends else 1))
        mesh = grid(rows, closed=True)
        mesh.points = mesh.points @ ARM_AXES + body.shoulder
        out.append(Part('wristband', mesh.turned_out(), 'hands', colours=np.repeat(tints, AROUND, 0), cloth=True))
    return out
