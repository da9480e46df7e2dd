"""The first bar: brick and brass, a long counter on the left, booths on the right, a stage and a pool table at the back."""
from kit.place import Place

from fittings import haze, score_board

from .corners import booths, middle, pool_corner, stage
from .counter import back_bar, counter
from .markers import markers
from .outside import outside
from .plan import *
from .room import ceiling, shell, street_wall
from .walls import facade, walls


def build(**quality):
    bar = Place('SP_ModernBar', air=((-10.0, SOUTH + 0.15, 0.12), (EAST - 0.15, NORTH - 0.15, 2.9)), probes=(20, 12, 6))
    shell(bar)
    street_wall(bar)
    ceiling(bar)
    haze(bar, (WEST + EAST) / 2, 0, 0, CEILING - 0.3, 9, 7.5)
    counter(bar)
    back_bar(bar)
    booths(bar)
    stage(bar)
    pool_corner(bar)
    middle(bar)
    walls(bar)
    score_board(bar, (1.45, -0.35, 1.95), 90)  # before the lamps
    facade(bar)
    outside(bar)
    markers(bar)
    bar.build(**quality)
