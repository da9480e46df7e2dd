"""A contact sheet of movements, put together from the finished files as the game does it, and what is measurably wrong with them.

art/moves/preview [part of a name…] [--who Otis] [--frames 10:20] [--pictures 9] [--zoom 1.5] [--out sheet.png]
"""
import argparse
import sys
from functools import lru_cache
from multiprocessing import Pool
from pathlib import Path

import numpy as np

HERE = Path(__file__).resolve().parent
sys.path[:0] = [str(HERE), str(HERE.parent / 'cast'), str(HERE.parent / 'preview')]

from PIL import Image, ImageDraw

from figure import Moves, Person
from glb import TO_GLTF
from raster import View

WIDE, HIGH = 150, 170   # the last column is seen from the front
FLOOR = .018                         # what is nearer to the ground than this stands on it; game units

# Boxes of furniture in metres: middle, size, colour. z up, the figure looks along -y.
COUNTER = (((0, -.56, .51), (1.5, .44, 1.02), (.10, .04, .015)), ((0, -.50, 1.035), (1.6, .60, .035), (.20, .09, .03)))
SCENERY = {
    'counter': COUNTER,
    'counter further': tuple(((x, y - .08, z), size, colour) for (x, y, z), size, colour in COUNTER),
    'counter behind': (((0, .48, .53), (1.5, .50, 1.06), (.10, .04, .015)), ((0, .46, 1.075), (1.6, .60, .035), (.20, .09, .03))),
    'stool': (((0, .06, .36), (.08, .08, .72), (.15, .15, .16)), ((0, .06, .735), (.36, .36, .05), (.40, .05, .03))),
    'chair': (((0, .10, .22), (.38, .38, .44), (.16, .07, .02)), ((0, .28, .68), (.38, .03, .50), (.20, .09, .03)))}


@lru_cache
def files(who):
    return Moves(), Person(who)


def strip(job):
    name, ask = job
    moves, person = files(ask.who)
    info = moves.info[name]
    wide, high = round(WIDE * ask.zoom), round(HIGH * ask.zoom)
    first, last = map(int, ask.frames.split(':')) if ask.frames else (0, info['frames'])
    count = ask.pictures
    shown = [round(first + (last - first) * i / (count - (0 if info['loop'] else 1))) for i in range(count)]
    if 'impact' in info and not ask.frames:
        shown[min(range(count), key=lambda i: abs(shown[i] - info['impact']))] = info['impact']
    picture = Image.new('RGB', (wide * (count + 1), high))
    for i, frame in enumerate([*shown, info.get('impact', shown[count // 2])]):
        pose = moves.pose(name, frame, person.skeleton)
        pelvis = person.posed(*pose)[2][person.skeleton.place['pelvis']]
        middle, way = np.array((pelvis[0], 2.75, pelvis[2])), (0, .5, 3) if i == count else (-3, .5, 0)
        view = View((wide, high), middle + way, middle, height=6.2)
        person.draw(view, *pose)
        for box in SCENERY.get(scenery(name), ()):
            draw_box(view, *box)
        picture.paste(Image.fromarray(view.finish()), (i * wide, 0))
        ImageDraw.Draw(picture).text((i * wide + 5, high - 14), str(frame), (255, 230, 180))
    ImageDraw.Draw(picture).text((5, 3), name, (255, 230, 180))
    return picture, measured(name, moves, person)


def scenery(name):
    from library import CLIPS
    return CLIPS[name].beside if name in CLIPS else None


def draw_box(view, middle, size, colour):
    corners = np.array([(x, y, z) for x in (-.5, .5) for y in (-.5, .5) for z in (-.5, .5)]) * size + middle
    faces = ((0, 1, 3, 2), (4, 6, 7, 5), (0, 4, 5, 1), (2, 3, 7, 6), (0, 2, 6, 4), (1, 5, 7, 3))
    points, normals, triangles = [], [], []
    for i, face in enumerate(faces):
        p = corners[list(face)] @ TO_GLTF.T * 3
        normal = np.cross(p[1] - p[0], p[2] - p[0])
        outwards = np.sign(normal @ (p.mean(0) - np.array(middle) @ TO_GLTF.T * 3))
        points += list(p)
        normals += [normal * outwards / np.linalg.norm(normal)] * 4
        a, b, c, d = (4 * i, 4 * i + 1, 4 * i + 2, 4 * i + 3) if outwards > 0 else (4 * i + 3, 4 * i + 2, 4 * i + 1, 4 * i)
        triangles += [(a, b, c), (a, c, d)]
    view.draw(np.array(points), triangles, np.array(normals), colour)


def measured(name, moves, person):
    """Lowest point, worst slip of a standing foot, worst jerk of a joint, gap of a loop. Game units and degrees."""
    info, mesh, skeleton = moves.info[name], person.meshes['far'], person.skeleton
    feet = {side: np.isin(mesh.joints[np.arange(len(mesh.points)), mesh.weights.argmax(1)],
                          [skeleton.place[side + 'Foot'], skeleton.place[side + 'Toe']]) for side in 'lr'}
    points, joints = [], []
    for frame in range(info['frames'] + 1):
        frames, places, _ = person.posed(*moves.pose(name, frame, skeleton))
        points.append(mesh.skinned(frames, places)[0])
        joints.append(frames)
    points, joints = np.array(points), np.array(joints)
    ground = np.array((0, 0, -info.get('speed', 0) / moves.rate))
    slip = 0
    for mask in feet.values():
        for a, b in zip(points[:, mask], points[1:, mask]):
            standing = (a[:, 1] < FLOOR) & (b[:, 1] < FLOOR)
            if standing.sum() > 2:
                slip = max(slip, float(np.median(np.linalg.norm((b - a - ground)[standing][:, (0, 2)], axis=1))))
    big = [skeleton.place[joint] for joint in ('pelvis', 'torso', 'head', 'lUpperArm', 'rUpperArm', 'lLowerArm', 'rLowerArm', 'lHand', 'rHand',
                                               'lUpperLeg', 'rUpperLeg', 'lLowerLeg', 'rLowerLeg')]
    turned = np.einsum('fbij,fbij->fb', joints[1:, big], joints[:-1, big])
    jerks = np.degrees(np.arccos(np.clip((turned - 1) / 2, -1, 1)))
    worst = np.unravel_index(jerks.argmax(), jerks.shape)
    out = f'{name:26} lowest {points[:, :, 1].min():6.3f}   slip {slip:5.3f}   jerk {jerks.max():4.0f}° {skeleton.names[big[worst[1]]]} at {worst[0]}'
    if info['loop']:
        travelled = points[-1] - points[0] - (points[-1] - points[0]).mean(0)
        out += f'   gap {np.abs(travelled).max():5.3f}'
    return out


def main():
    ask = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    ask.add_argument('names', nargs='*')
    ask.add_argument('--who', default='Todd')
    ask.add_argument('--frames')
    ask.add_argument('--pictures', type=int, default=9)
    ask.add_argument('--zoom', type=float, default=1)
    ask.add_argument('--columns', type=int, default=1)
    ask.add_argument('--out', default=str(HERE / 'out/sheet.png'))
    ask = ask.parse_args()
    info = Moves().info
    names = [name for name in info if not info[name].get('hand') and (not ask.names or any(part.lower() in name.lower() for part in ask.names))]
    with Pool(3) as pool:
        strips = pool.map(strip, [(name, ask) for name in names], chunksize=1)
    rows = -(-len(strips) // ask.columns)
    width, height = strips[0][0].size
    sheet = Image.new('RGB', ((width + 6) * ask.columns, (height + 2) * rows), 'white')
    for i, (picture, text) in enumerate(strips):
        sheet.paste(picture, (i // rows * (width + 6), i % rows * (height + 2)))
        print(text)
    Path(ask.out).parent.mkdir(exist_ok=True)
    sheet.save(ask.out)
    print(ask.out)


if __name__ == '__main__':
    main()
