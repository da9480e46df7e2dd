"""Builds places: blender -b -P build.py -- [names] [--rough | --keep-light | --unlit]

--keep-light is for new markers and collision shapes: nothing that is drawn may have changed since the last bake.
"""
import sys
from pathlib import Path

sys.path[:0] = [str(Path(__file__).parent), str(Path(__file__).parents[1])]

import airport
import alley
import carnival
import item_test
import main_menu
import modern_bar
import police_station
import rooftop
import saloon
import setup
import showroom
import wall_mart

OUT = Path(__file__).parents[1] / 'out' / 'places'  # models without their light must not get among the assets
PLACES = dict(
    MainMenu=main_menu, ItemTest=item_test, Setup=setup, ModernBar=modern_bar, SaloonBar=saloon, RooftopBar=rooftop, AlleyBar=alley,
    WallMart=wall_mart, PoliceStation=police_station, Airport=airport, Carnival=carnival, Showroom=showroom)
QUALITY = {'--rough': dict(rough=True), '--keep-light': dict(bake_light=False), '--unlit': dict(bake_light=False, folder=OUT)}


def main(arguments):
    if unknown := [a for a in arguments if a not in PLACES and a not in QUALITY]:
        sys.exit(f'There is no place {", ".join(unknown)}. There are: {", ".join(PLACES)}; and {", ".join(QUALITY)}.')
    quality = next((QUALITY[a] for a in arguments if a in QUALITY), {})
    for name in [a for a in arguments if a in PLACES] or PLACES:
        PLACES[name].build(**quality)


main(sys.argv[sys.argv.index('--') + 1:] if '--' in sys.argv else [])
