"""The end of a long sleeve as its wearer sees it: folds pushed up behind a stitched cuff. It lies over the body's own, coarser one."""
import numpy as np

from body import ARM_AXES, WRIST
from colour import line, mix, noise
from fields import bump, normals, step
from garment import TOPS, Garment
from mesh import cut, hemmed, surface, thinned
from part import Part

BEGINS = .330            # along the arm, a little below the elbow
CUFF, THICK = .046, .0042
THREAD = np.array((.52, .27, .07))


def sleeve(body):
    """The left one, and its lining. Nothing for bare arms."""
    layer, shape = next(((layer, TOPS[layer.cut]) for layer in reversed(body.person.wears) if TOPS[layer.cut].sleeves > WRIST - .06), (None, None))
    if layer is None:
        return []
    garment, end = Garment(body, layer, shape, lambda p: np.ones(len(p)), len(body.person.wears) - 1), shape.sleeves

    def field(p):
        q = body.on_arm(p)
        over = .0035 - .012 * step(BEGINS + .05, BEGINS, q[:, 0])    # it rises out of the coarse one
        cuff = THICK * step(end - CUFF - .002, end - CUFF + .002, q[:, 0])
        return garment.field(p) - over - cuff - .0105 * _folds(q, end)

    def in_arm(q):
        return np.maximum(field(q @ ARM_AXES + body.shoulder), np.maximum(BEGINS - q[:, 0], q[:, 0] - end - .02))

    mesh = surface(in_arm, (BEGINS - .01, -.13, -.13), (end + .03, .13, .13), (.0065, .0055, .0055), 2)
    mesh.points = mesh.points @ ARM_AXES + body.shoulder
    mesh = cut(mesh, lambda p: np.maximum(body.on_arm(p)[:, 0] - end, BEGINS + .004 - body.on_arm(p)[:, 0]))
    mesh = hemmed(thinned(mesh, 2400), field, .009, merge=.002)

    def paint(p, facing):
        q = body.on_arm(p)
        out, along, around = garment.paint(p, facing), q[:, 0], np.arctan2(q[:, 1], q[:, 2])
        worn = np.clip(_folds(q, end), -1, 1)
        out = out * (1 + .60 * worn)[:, None] * (.90 + .20 * noise(p, .012, 3))[:, None]                 # pale on the ridges, dark between them
        out = mix(out, np.minimum(out * 1.7 + .05, 1), .7 * bump(along, end, .0035) + .4 * bump(along, end - CUFF, .0022))  # rubbed edges
        for seam in (end - .0065, end - CUFF + .005, end - CUFF - .0045):
            out = mix(out, THREAD, .85 * line(along - seam, .0007) * (np.sin(around * 95) > -.35))
        out = mix(out, out * .45, .8 * line(along - end + CUFF, .0011))
        slit = np.abs(around - .55) * .05
        out = mix(out, out * .42, .85 * line(slit, .0011) * (along > end - CUFF))                          # where the cuff opens
        away = np.hypot(along - end + CUFF / 2, (around - .30) * .052)
        out = mix(out, np.array((.50, .27, .10)) * (1.25 - .5 * (away > .0042))[:, None], np.clip((.0068 - away) / .0008, 0, 1))
        return np.clip(out, 0, 1)

    cloth = Part('sleeve', mesh, 'hands', paint, normals=normals(field, mesh.points, .0012), cloth=True)
    return [cloth, cloth.lining(body.on_arm(mesh.points)[:, 0] > end - .09)]


def _folds(q, end):
    """−1 to 1: rings that lie close behind the cuff and run out up the arm, deeper on the inside of the elbow."""
    along, around = q[:, 0], np.arctan2(q[:, 1], q[:, 2])
    behind = end - CUFF - along
    slanted = behind + .010 * np.sin(around + .6) + .004 * np.sin(around * 3 + along * 60)
    rings = np.sin(slanted * (190 - 380 * np.clip(behind, 0, .2)))
    return rings * step(0, .012, behind) * step(.17, .02, behind) * (.62 + .38 * np.sin(around * 2 + 1.1))
