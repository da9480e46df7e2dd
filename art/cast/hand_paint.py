"""The colours of a player's own hands: folds over the joints, red knuckles, veins, nails, and what somebody wears at the wrist.

Places and normals are those of the hand as it was first made, with its fingers stretched and apart.
"""
import numpy as np

import wristband
from body import ARM_AXES, WRIST
from colour import colour, line, mix, noise
from fields import cone, step, v
from hands import NAIL
from skeleton import FINGERS
from skin import JOIN, skin_paint

RED, PALE = np.array((1, .60, .52)), np.array((1.05, .97, .90))
NAILS = dict(Index=(.0070, .0064), Middle=(.0072, .0067), Ring=(.0070, .0063), Pinky=(.0058, .0053), Thumb=(.0084, .0080))  # half length and width


def paint(hand, q, facing, border=0):
    """`q` and `facing` as the surface was first made: fingers stretched and apart. `border`: see wristband.paint."""
    body, rig, frames, places = hand.body, hand.rig, hand.drawn_frames, hand.drawn_places
    person, tint = body.person, colour(body.person.skin)
    p = q * body.hand_size + (WRIST, 0, 0)                       # metres along the arm
    back = step(-.25, .45, facing[:, 2])
    out = tint * (.95 + .06 * noise(q, .022, person.seed) + .05 * noise(q, .006, person.seed + 1))[:, None]
    out *= mix((1, 1, 1), (1.0, .90, .86), noise(q, .030, person.seed + 2) * .8)
    on_hand = step(-.012, .020, q[:, 0])
    out *= mix((1, 1, 1), (1.10, .93, .86), on_hand * (1 - back))                     # palms
    out *= mix((1, 1, 1), (1, .90, .86), on_hand * back * .6)

    # The hand's back: veins, pale over the tendons, red over the knuckles.
    for way in (((-.010, .012), (.020, .006), (.048, .012), (.070, .002)), ((.020, .006), (.046, -.010), (.070, -.022)),
                ((-.010, .020), (.030, .026), (.064, .024)), ((-.075, -.004), (-.045, .010), (-.010, .012))):
        gap = np.min([_to_line(q[:, :2], np.array(a), np.array(b)) for a, b in zip(way, way[1:])], 0)
        out *= mix((1, 1, 1), (.72, .84, .92), (.36 + .2 * person.age) * step(.0032, .0006, gap) * back)
    for x, y in ((.086, -.034), (.087, -.0112), (.084, .0116), (.076, .0335)):
        near, back = np.hypot((q[:, 0] - x) / .011, (q[:, 1] - y) / .0095), step(.15, .65, facing[:, 2])
        out *= mix((1, 1, 1), RED, .62 * step(1.45, .2, near) * back)
        for shift in (-.0045, -.0012, .0026):                                              # fine folds of the skin there
            out *= mix((1, 1, 1), (.70, .50, .44), .55 * line(q[:, 0] - x - shift + 9 * (q[:, 1] - y) ** 2,
                                                              .00042) * step(.0085, .004, np.abs(q[:, 1] - y)) * back)

    # The palm's three lines.
    if (palm_ := (facing[:, 2] < .1) & (q[:, 0] > .005)).any():
        for way in (((.078, -.036), (.058, -.026), (.036, -.010), (.010, -.006)), ((.074, -.036), (.060, -.010), (.050, .012), (.046, .026)),
                    ((.080, -.014), (.068, .004), (.064, .022), (.063, .040))):
            gap = np.min([_to_line(q[:, :2], np.array(a), np.array(b)) for a, b in zip(way, way[1:])], 0)
            out *= mix((1, 1, 1), (.70, .46, .40), .62 * line(gap, .0006) * palm_)
            out *= mix((1, 1, 1), (.88, .74, .70), .5 * step(.0045, .001, gap) * palm_)

    distances = []
    for name in FINGERS:
        ends = [places[f'{name}{i}'] for i in (1, 2, 3)]
        ends.append(ends[2] + frames[name + '3'] @ rig.frame[name + '3'].T @ (rig.tip[name] - rig.place[name + '3']))
        distances.append(np.min([cone(q, a, b, 0, 0) for a, b in zip(ends, ends[1:])], 0))
    nearest = np.argmin(distances, 0)
    for i, name in enumerate(FINGERS):
        mine = (nearest == i) & (distances[i] < rig.radius[name] * 1.9)
        if mine.any():
            out[mine] = _finger_paint(hand, name, out[mine], q[mine], facing[mine])

    if not person.woman:
        hair = step(.62, .78, noise(p * (.30, 1, 1), .0011, 5)) * step(-.4, .3, facing[:, 2] + .4 * facing[:, 1]) * step(WRIST - .01, WRIST - .09, p[:, 0])
        out *= mix((1, 1, 1), (.72, .64, .58), .26 * hair)
    if person.age > .75:
        out *= mix((1, 1, 1), (.80, .64, .50), .45 * step(.72, .90, noise(q, .0060, 11)) * back * on_hand)
    if person.freckles:
        spots = step(.72, .80, noise(p, .0027, 3)) * (.4 + .6 * noise(p, .03, 4)) * (.25 + .75 * back) * (1 - on_hand * .5)
        out *= mix((1, 1, 1), (.80, .56, .40), .75 * spots)
    out = tint * np.clip(out / tint, 0, 2) ** hand.depth
    # Towards the elbow it becomes what the body's own skin looks like: there they meet.
    arm = p[:, 0] < JOIN + .07
    if arm.any():
        own = skin_paint(body, p[arm] @ ARM_AXES + body.shoulder, facing[arm] @ ARM_AXES)
        out[arm] = mix(out[arm], own, step(JOIN + .065, JOIN - .030, p[arm, 0]))
    out = wristband.paint(body, out, p, border)
    if person.tattoos:
        out = mix(out, np.array((.030, .045, .055)) + out * .10, .86 * _tattoo(q, p, back, person.player))
    return np.clip(out, 0, 1)


def _to_line(p, a, b):
    t = np.clip((p - a) @ (b - a) / ((b - a) @ (b - a)), 0, 1)
    return np.linalg.norm(p - a - t[:, None] * (b - a), axis=1)


def _finger_paint(hand, name, out, q, facing):
    rig, frames, places = hand.rig, hand.drawn_frames, hand.drawn_places
    person, r, thumb = hand.body.person, rig.radius[name], name == 'Thumb'
    local = [(q - places[f'{name}{i}']) @ frames[f'{name}{i}'] for i in (1, 2, 3)]
    up = [frames[f'{name}{i}'] @ (NAIL if thumb else v(0, 0, 1)) for i in (1, 2, 3)]
    back = step(-.10, .45, facing @ up[1])
    length = [np.linalg.norm(places[f'{name}{i + 1}'] - places[f'{name}{i}']) for i in (1, 2)]
    # Between the fingers a closed hand is dark.
    if not thumb:
        side = np.abs(facing @ frames[name + '2'][:, 0])
        out = out * mix((1, 1, 1), (.80, .62, .56), .25 * step(.62, .97, side) * step(.002, .014, local[0][:, 1]))
    # Folds: above the joints a whole bundle, inside two sharp ones.
    for i, red in ((1, .42), (2, .26)):
        u = local[i]
        across = u[:, 0]
        out = out * mix((1, 1, 1), RED, red * np.exp(-(u[:, 1] / .0062) ** 2) * back)
        rows = (-.0042, -.0026, -.0009, .0009, .0027) if i == 1 else (-.0016, .0002, .0019)
        for k, shift in enumerate(rows):
            bow = (1 if shift > 0 else -1) * 26 * across ** 2
            wave = .0004 * np.sin(across * 1900 + k * 2.1)
            out = out * mix((1, 1, 1), (.62, .42, .36), (.20 if thumb else .50 if i == 1 else .36) * line(u[:, 1] - shift + bow + wave,
                .00034) * back * step(r * .98, r * .55, np.abs(across)))
        for shift in (-.0011, .0012):
            out = out * mix((1, 1, 1), (.66, .42, .36), .55 * line(u[:, 1] - shift, .0005) * (1 - back))
    # The tip is redder, the nail lies in it.
    u = local[2]
    tip = rig.frame[name + '3'].T @ (rig.tip[name] - rig.place[name + '3'])
    out = out * mix((1, 1, 1), (1, .80, .74), .5 * step(.0, tip[1], u[:, 1]))
    half_length, half_width = NAILS[name]
    high = (facing @ up[2]) > .30
    side = u[:, 0] * (NAIL[2] if thumb else 1) - u[:, 2] * (NAIL[0] if thumb else 0)
    along = u[:, 1] - (tip[1] + r * .42 - half_length)
    shape = (np.abs(along / half_length) ** 3.4 + np.abs(side / half_width) ** 3.4) ** (1 / 3.4)
    polish = person.nails
    plate = colour(polish) if polish else np.minimum(colour(person.skin) * (1.04, .94, .92) + (.035, .02, .025), 1)
    plate = np.broadcast_to(plate, out.shape)
    if not polish:
        plate = mix(plate, np.minimum(plate * 1.10 + .05, 1), step(.35, .75, -along / half_length - 1.5 * (side / half_width) ** 2 + .12))
        plate = mix(plate, plate * (1.06, 1.10, 1.08) + .05, step(.70, .80, along / half_length))
    plate = plate * (1 + .16 * np.exp(-((side + half_width * .30) / (half_width * .20)) ** 2) * step(1, .6, np.abs(along / half_length)))[:, None]
    rim = step(1.42, 1.08, shape) * high
    out = out * mix((1, 1, 1), (.66, .42, .37), .72 * rim)
    return mix(out, plate, step(1.06, .94, shape) * high)


def _tattoo(q, p, back, more):
    """A ribbon around the forearm; `more` is a sun on the hand's back and bars on the fingers: all the same seen in a mirror."""
    around, along = np.arctan2(p[:, 1], p[:, 2]), p[:, 0]
    turn_ = (around / np.pi + along / .062) % 1
    ribbon = (turn_ < .42) & (along > .335) & (along < WRIST - .050) & ~((turn_ > .17) & (turn_ < .25))
    band = line(along - WRIST + .034, .0030) + line(along - WRIST + .042, .0012)
    x, y = q[:, 0] - .046, q[:, 1] - .002
    r, angle = np.hypot(x, y), np.arctan2(y, x)
    sun = (line(r - .0092, .0011) + step(.0064, .0058, r) * step(.0020, .0026, np.abs(r - .0030))
           + step(.0006, -.0006, r - .0125 - .0065 * np.abs(np.cos(angle * 4)) ** 3) * step(.0110, .0116, r)) * back
    bars = sum(line(q[:, 0] - .1045 - 1.2 * abs(y_) + shift, .0011) * (np.abs(q[:, 1] - y_ * 1.22) < .0075)
               for y_ in (-.034, -.0112, .0116, .0335) for shift in (0, .0038)) * step(.6, .95, back)  # round the edge they would look like dirt
    return np.clip(ribbon + band + more * (sun + bars), 0, 1)
