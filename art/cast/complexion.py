"""The colours of a face, at points in head space: skin, lips, beard shadow, lines of age, bruises."""
import numpy as np

from colour import colour, line, mix, noise
from fields import bump, mirrored, spot, step
from landmarks import EYE, MouthSpace

RED = np.array((1.0, .60, .52))


def skin_colour(body):
    return colour(body.person.skin)


def face_paint(body, p):
    face = body.person
    ring, angle = MouthSpace.place(p)
    skin = skin_colour(body) * (.955 + .09 * noise(p, .022, face.seed))[:, None]
    skin *= _blood(face, p) * _hollows(face, p)
    if face.freckles:
        skin *= _freckles(p)
    if face.age > .45:
        skin *= _wrinkles(face, p)
    skin = _lips(body, skin, ring)
    if face.lipstick:
        shadow = .6 * spot(mirrored(p), EYE + (.002, -.014, .011), .012)
        skin = mix(skin, colour(face.lipstick) * .45 + skin * .25, shadow)
    if face.beard:
        skin = _stubble(face, skin, p, ring, angle)
    if face.hair in ('buzz', 'mohawk'):  # shaved sides
        scalp = step(.018, .05, p[:, 2] + .35 * p[:, 1]) * (.7 + .3 * (noise(p, .002, 6) > .5))
        skin = mix(skin, skin * .6 + colour(face.hair_colour) * .4, .7 * scalp)
    if face.scar:
        cut = line(p[:, 0] - .041 - .28 * p[:, 2], .0013) * step(-.045, -.035, p[:, 2]) * step(.052, .044, p[:, 2]) * (p[:, 1] < -.03)
        skin = mix(skin, skin_colour(body) * (1.05, .62, .58), .9 * cut)
    return np.clip(skin, 0, 1)


def _blood(face, p):
    """Red at the nose, the cheeks and the ears; more so on the stout."""
    half = mirrored(p)
    blush = .50 * spot(p, (0, -.118, -.014), .017) + .38 * spot(half, (.046, -.066, -.020), .022) + .55 * spot(half, (.086, .008, 0), .022)
    return mix((1, 1, 1), RED, blush * (1 + .7 * (face.girth > .7)))


def _hollows(face, p):
    """Shadows that the surface is too coarse for: under the eyes, in the nostrils, above the lips."""
    half, (x, _, z) = mirrored(p), p.T
    eyes = .30 * spot(half, (.033, -.083, -.006), .015) + .25 * spot(half, (.033, -.085, .012), .022)
    nostril = spot(half, (.0075 * face.nose_width, -.1005 - .007 * face.nose, -.0275 - .003 * face.nose), .0052)
    groove = bump(x, 0, .0035) * step(-.049, -.044, z) * step(-.030, -.036, z)
    return mix((1, 1, 1), (.72, .58, .56), eyes) * mix((1, 1, 1), (.30, .15, .13), 1.1 * nostril) * mix((1, 1, 1), (.86, .74, .70), .7 * groove)


def _freckles(p):
    dots = step(.66, .80, noise(p, .0036, 3)) * step(.045, .025, np.abs(p[:, 2] + .016)) * (np.abs(p[:, 0]) < .06) * (p[:, 1] < -.05)
    return mix((1, 1, 1), (.70, .48, .36), .6 * dots)


def _wrinkles(face, p):
    """Folds beside the mouth, lines on the forehead, crow's feet."""
    x, y, z = mirrored(p).T
    fold = line(x - .0235 - .30 * (-.024 - z) - .002 * np.sin(z * 120), .0011) * step(-.062, -.052, z) * step(-.020, -.027, z)
    brow = sum(line(z - height - .0016 * np.cos(x * 95 + height * 300), .0008) for height in (.052, .0605, .069)) * step(.042, .030, x)
    corner = sum(line(z - .008 - slope * (x - .055), .0007) for slope in (-.55, 0, .5)) * step(.056, .058, x) * step(.070, .064, x)
    depth = .88 * (face.age - .3) * (y < -.02)
    return mix((1, 1, 1), (.62, .44, .40), depth * np.clip(fold + .75 * brow + .8 * corner, 0, 1))


def _lips(body, skin, ring):
    face, plain = body.person, skin_colour(body)
    red = colour(face.lipstick) if face.lipstick else plain * (.80, .45, .42)
    skin = mix(skin, red, (1 - step(.16 + .05 * face.lips, .27 + .06 * face.lips, ring)) * (.80 if face.woman else .70))
    return mix(skin, plain * (.20, .09, .08), .9 * bump(ring, 0, .055))


def _stubble(face, skin, p, ring, angle):
    x, y, z = mirrored(p).T
    jaw = (1 - step(-.046, -.030, z + .012 * np.sin(x * 30))) * step(.14, .30, ring) * (1 - step(.02, .05, y))
    moustache = bump(ring, .42, .22) * step(.2, .6, np.sin(angle))
    shade = np.maximum(jaw, moustache) * (.80 + .20 * noise(p, .0024, 5))
    return mix(skin, skin * (.45, .46, .52) + colour(face.hair_colour) * .12, .75 * shade)


def features(body, p, out):
    """Eyes and brows painted on, for a head seen from far away."""
    face, front = body.person, (p[:, 1] < -.045) & (p[:, 2] > -.02) & (p[:, 2] < .06)
    if not front.any():
        return out
    out, (x, _, z) = out.copy(), mirrored(p).T
    eye = np.hypot((x - EYE[0]) / (.0165 * face.eyes), (z - EYE[2]) / (.0095 * face.eyes)) < 1
    iris = np.hypot(x - EYE[0], z - EYE[2]) < .0075 * face.eyes
    out[front & eye] = (.80, .78, .74)
    out[front & eye & iris] = colour(face.eye_colour) * .35
    along = np.clip((x - .0115) / .043, 0, 1)
    arch = .0335 + .0065 * np.sin(along * 2.3) - .006 * along ** 2 - .0055 * face.stern * (1 - along)
    brow = (np.abs(z - arch) < .0052 * (1 - .5 * face.woman)) & (x > .010) & (x < .056)
    out[front & brow] = colour(face.brow_colour or face.hair_colour) * .85
    return out


def bruises(body, p):
    """How beaten up a face is at points of the body, at the first and the second stage."""
    p = body.to_head(p)
    eye = spot(p, (.036, -.078, -.006), .024) + .9 * spot(p, (.036, -.072, .022), .018)
    first = eye + .9 * spot(p, (-.022, -.085, -.060), .014)
    other_eye = spot(p, (-.036, -.078, -.004), .026) + spot(p, (-.034, -.073, .024), .020)
    jaw, nose, forehead = spot(p, (.047, -.060, -.045), .024), spot(p, (0, -.113, -.010), .017), spot(p, (.012, -.085, .055), .018)
    second = 1.2 * first + other_eye + jaw + .9 * nose + .9 * forehead
    return np.clip(np.column_stack((first, second, 0 * first)), 0, 1)
