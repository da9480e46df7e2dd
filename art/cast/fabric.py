"""What clothes look like: weaves and prints on a flat map of the body, seams and hems, shading in the folds."""
from functools import lru_cache
from pathlib import Path

import numpy as np
from PIL import Image, ImageDraw, ImageFont

from colour import line, mix, noise
from fields import step

DISPLAY = Path(__file__).resolve().parents[2] / 'assets/type/Display.ttf'
CORNER = (.125, .075)  # where the front of the trunk turns into its side


def on_sleeve(body, p):
    q = body.on_arm(p)
    return (q[:, 0] > .03) & (q[:, 2] > -.11) & (np.abs(p[:, 0]) > body.shoulder[0] * .9)


def flat(body, p, facing):
    """Places on the cloth as if it lay on a table: across and along, in metres."""
    q, side = body.on_arm(p), np.sign(p[:, 0])
    x, y = np.abs(p[:, 0]), p[:, 1]
    beside = CORNER[0] + CORNER[1] + y
    behind = 2 * CORNER[0] + 2 * CORNER[1] - x
    turned = np.abs(facing[:, 0]) > np.abs(facing[:, 1])
    across = np.where(turned, beside, np.where(facing[:, 1] < 0, x, behind)) * side
    sleeve = on_sleeve(body, p)
    return np.where(sleeve, np.arctan2(q[:, 1], q[:, 2]) * .055, across), np.where(sleeve, q[:, 0] * 1.0, p[:, 2])


def weave(kind, ground, accent, p, across, along):
    """The cloth itself. `accent` is the second colour of patterns."""
    out = np.broadcast_to(ground, p.shape).copy()
    if kind == 'plaid':
        dark = ground * .22
        for t in (across, along):
            out = mix(out, dark, .55 * (np.abs((t / .085) % 1 - .5) < .22))
        for t in (across, along):
            out = mix(out, accent, .55 * line((t / .085) % 1 * .085 - .0765, .0022))
    elif kind == 'stripes':
        out = mix(out, accent, np.clip((np.abs((along / .075) % 1 - .5) - .25) * 30 + .5, 0, 1))
    elif kind == 'pinstripes':
        out = mix(out, accent, .35 * line((across / .022) % 1 * .022 - .011, .0007))
    elif kind == 'flowers':
        out = _flowers(out, accent, across, along)
    elif kind == 'denim':
        out = out * (.86 + .22 * noise(np.column_stack((across / .0016, along / .012, 0 * along)), 1) + .10 * noise(p, .05, 2))[:, None]
    elif kind == 'leather':
        out = out * (.75 + .5 * noise(p, .005, 3) + .5 * step(.5, 1, noise(p, .05, 4)))[:, None]
    elif kind == 'knit':
        out = out * (.80 + .30 * np.abs(np.sin(across * 520)) * (.8 + .2 * np.sin(along * 700)))[:, None]
    return out * (.97 + .06 * noise(p, .011, 8))[:, None]


def _flowers(out, accent, across, along):
    """Five petals and a leaf in every other square of a slanting grid."""
    size = .085
    for shift, tint, petals in ((0, accent, 5), (.5, accent * (.55, .9, .5), 2)):
        x, y = across / size + shift, along / size + shift * 1.0
        y = y + .5 * (np.floor(x) % 2)
        cell = np.floor(x) * 12.9 + np.floor(y) * 78.2
        x, y = x % 1 - .5, y % 1 - .5
        angle, radius = np.arctan2(y, x) + cell, np.hypot(x, y)
        reach = .30 * (.55 + .45 * np.abs(np.cos(angle * petals / 2)))
        out = mix(out, tint, np.clip((reach - radius) * 40, 0, 1))
        if petals == 5:
            out = mix(out, (.75, .50, .05), np.clip((.07 - radius) * 40, 0, 1))
    return out


def sewn(out, edge, p, body, depth=.016, stitches=None):
    """Hems with a line of stitches, and shade in the folds. `edge`: distance to the nearest border, negative inside."""
    stitches = np.array((.6, .6, .6)) if stitches is None else stitches
    out = out * (1 - .14 * (np.abs(edge) < depth))[:, None]
    dashes = (np.sin((p[:, 0] + p[:, 1] * .7 + p[:, 2] * .9) * 900) > -.3)
    out = mix(out, out * stitches, .8 * line(edge + depth, .0011) * dashes)
    crease = body.folds(p, .0045) / .0045
    return out * (1 + .13 * np.clip(crease, -1, 1))[:, None]


@lru_cache
def _emblem(text):
    """White on black, upright."""
    picture = Image.new('L', (512, 512))
    pen = ImageDraw.Draw(picture)
    if text == 'mug':
        pen.rounded_rectangle((300, 170, 430, 380), 60, outline=255, width=34)
        pen.rounded_rectangle((110, 150, 340, 440), 26, fill=255)
        for x in (170, 225, 280):
            pen.line((x, 235, x, 395), fill=0, width=16)
        for x, y, r in ((130, 150, 50), (200, 120, 62), (275, 135, 55), (330, 160, 40)):
            pen.ellipse((x - r, y - r, x + r, y + r), fill=255)
        pen.line((110, 205, 340, 205), fill=0, width=10)
    elif text == 'bolt':
        pen.polygon([(300, 30), (130, 290), (245, 290), (200, 480), (390, 200), (270, 200)], fill=255)
    else:
        lines = text.split('|')
        size = 512
        while max(ImageFont.truetype(str(DISPLAY), size).getlength(row) for row in lines) > 500 or size * len(lines) * .86 > 512:
            size -= 6
        font = ImageFont.truetype(str(DISPLAY), size)
        for i, row in enumerate(lines):
            pen.text((256, 256 + (i - (len(lines) - 1) / 2) * size * .84), row, 255, font, anchor='mm')
    return np.asarray(picture, float) / 255


def printed(out, text, ink, p, facing, centre, size, back=False):
    """A print on the chest (or the back) around `centre` (x, z)."""
    picture = _emblem(text)
    x, z = (p[:, 0] - centre[0]) / size * (-1 if back else 1), (p[:, 2] - centre[1]) / size
    shown = (np.abs(x) < .5) & (np.abs(z) < .5) & ((facing[:, 1] > .3) if back else (facing[:, 1] < -.3))
    column, row = np.clip((x + .5) * 511, 0, 511).astype(int), np.clip((.5 - z) * 511, 0, 511).astype(int)
    worn = .82 + .18 * (noise(p, .004, 12) > .25)
    return mix(out, ink, picture[row, column] * shown * worn)
