"""Portraits of the finished people: front, back and face, or one face in all its moods.

art/cast/preview [names…] [--moods] [--bruised] [--out people.png]
"""
import argparse
import sys
from pathlib import Path

import numpy as np

HERE = Path(__file__).resolve().parent
sys.path[:0] = [str(HERE), str(HERE.parent / 'preview')]

from PIL import Image, ImageDraw

from figure import Person
from people import EVERYBODY
from raster import View


def portrait(person, size=(380, 480), turned=-18, **more):
    frames, places, joints = person.posed(person.skeleton.rotations, person.skeleton.offsets)
    height = joints[person.skeleton.place['head']][1]
    view = View(size, (0, height + .55, 3.3), (0, height + .33, 0), fov=32)
    person.draw(view, yaw=turned, **more)
    return view.finish()


def whole(person, turned):
    view = View((270, 480), (0, 3.4, 13), (0, 2.85, 0), fov=28)
    person.draw(view, yaw=turned)
    return view.finish()


def row(person, ask):
    if ask.moods:
        return [portrait(person, (200, 250), mood={mood: 1}) for mood in person.meshes['face'].shapes]
    if ask.bruised:
        return [portrait(person, bruise=level) for level in range(3)]
    return [whole(person, -25), whole(person, 155), portrait(person)]


def main():
    ask = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    ask.add_argument('names', nargs='*')
    ask.add_argument('--moods', action='store_true')
    ask.add_argument('--bruised', action='store_true')
    ask.add_argument('--out', default=str(HERE / 'out/people.png'))
    ask = ask.parse_args()
    rows = []
    for name in ask.names or [person.name for person in EVERYBODY]:
        picture = Image.fromarray(np.hstack(row(Person(name), ask)))
        ImageDraw.Draw(picture).text((8, 6), name, (255, 230, 180))
        rows.append(np.asarray(picture))
    columns = 1 if ask.moods else 2
    rows += [np.zeros_like(rows[0])] * (-len(rows) % columns)
    Path(ask.out).parent.mkdir(exist_ok=True)
    Image.fromarray(np.vstack([np.hstack(rows[i:i + columns]) for i in range(0, len(rows), columns)])).save(ask.out)
    print(ask.out)


if __name__ == '__main__':
    main()
