"""The first bar: brick and brass, a long counter on the left, booths on the right, a stage and a pool table at the back."""
from kit.place import Place

import street

from .corners import booths, pool_corner, stage
from .counter import back_bar, counter
from .lamps import haze
from .markers import markers
from .plan import *
from .room import ceiling, shell, street_wall
from .walls import facade, score_board, walls


def build(**quality):
    bar = Place('SP_ModernBar', air=((-10.0, SOUTH + 0.15, 0.12), (EAST - 0.15, NORTH - 0.15, 2.9)), probes=(20, 12, 6))
    shell(bar)
    street_wall(bar)
    ceiling(bar)
    haze(bar)
    counter(bar)
    back_bar(bar)
    booths(bar)
    stage(bar)
    pool_corner(bar)
    walls(bar)
    score_board(bar)
    facade(bar)
    street.outside(bar, WEST - 0.25, fronts=((-16, SOUTH - 0.25), (NORTH + 0.25, 16)))
    markers(bar)
    bar.build(**quality)
