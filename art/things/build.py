"""Builds things: blender -b -P build.py -- [names]. Every family beside this file lists its makers in ALL."""
import sys
import time
from importlib import import_module
from pathlib import Path

HERE = Path(__file__).parent
sys.path[:0] = [str(HERE), str(HERE.parent)]


def main(wanted):
    started = time.time()
    makers = {maker.__name__: maker for family in sorted(HERE.glob('*.py')) if family != HERE / 'build.py' for maker in import_module(family.stem).ALL}
    if unknown := [name for name in wanted if name not in makers]:
        sys.exit(f'Nobody makes {", ".join(unknown)}. There are: {", ".join(makers)}.')
    for name in wanted or makers:
        makers[name]()
    print(f'things: {time.time() - started:.0f} s')


main(sys.argv[sys.argv.index('--') + 1:] if '--' in sys.argv else [])
