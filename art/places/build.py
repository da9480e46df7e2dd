"""Builds places: blender -b -P build.py -- [names] [--rough | --keep-light | --unlit]

--keep-light is for new markers and collision shapes: nothing that is drawn may have changed since the last bake.
"""
import sys
from pathlib import Path

sys.path[:0] = [str(Path(__file__).parent), str(Path(__file__).parents[1])]

import item_test
import main_menu
import modern_bar
import setup

OUT = Path(__file__).parents[1] / 'out' / 'places'  # models without their light must not get among the assets
PLACES = dict(ModernBar=modern_bar, MainMenu=main_menu, ItemTest=item_test, Setup=setup)
QUALITY = {'--rough': dict(rough=True), '--keep-light': dict(bake_light=False), '--unlit': dict(bake_light=False, folder=OUT)}


def main(arguments):
    quality = next((QUALITY[a] for a in arguments if a in QUALITY), {})
    for name in [a for a in arguments if a in PLACES] or PLACES:
        PLACES[name].build(**quality)


main(sys.argv[sys.argv.index('--') + 1:] if '--' in sys.argv else [])
