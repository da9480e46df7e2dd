"""Paints what the mirror behind the bar shows: the room, from where the mirror hangs, a little blind with age.

art/kit/preview SP_SaloonBar room.jpg --eye=1.2,4.9,-9 --yaw=0 --fov=56 --size=1024x596, then: python3 mirror.py room.jpg
"""
import sys
from pathlib import Path

import numpy as np
from PIL import Image, ImageFilter, ImageOps

TINT = 0.25  # of the mirror's material


def tone(light):
    return np.sqrt(light * (2.51 * light + 0.03) / (light * (2.43 * light + 0.59) + 0.14))


seen = np.asarray(ImageOps.mirror(Image.open(sys.argv[1]).convert('RGB')).resize((512, 298), Image.LANCZOS).filter(ImageFilter.GaussianBlur(0.8)), float) / 255
y, x = np.mgrid[0:298, 0:512] / 298
edge = np.minimum.reduce((x, 512 / 298 - x, y, 1 - y))
random = np.random.default_rng(4)
spots = np.asarray(Image.fromarray((random.random((60, 103)) ** 6 * 255).astype(np.uint8)).resize((512, 298), Image.BICUBIC), float) / 255
blind = np.clip(np.exp(-edge / 0.05) * 0.6 + spots * np.exp(-edge / 0.12) * 1.2, 0, 0.8)[..., None]
wanted = seen * 0.86 * (1 - blind) + np.array((0.23, 0.19, 0.14)) * blind + 0.03
levels = np.linspace(0, 4, 4000)
light = np.interp(wanted, tone(levels), levels) / (4 * TINT)   # as the game will undo it
Image.fromarray((np.clip(light, 0, 1) ** (1 / 2.2) * 255).astype(np.uint8)).save(Path(__file__).parent / 'mirror.jpg', quality=90)
