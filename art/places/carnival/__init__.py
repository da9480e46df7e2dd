"""The fair at night: eight games round a square, a thousand warm bulbs, and a wheel that nobody has greased."""
from kit.place import Place

from fittings import score_board

from .games import archery, darts, ducks, hoops, striker, teeth, water, whack
from .markers import markers
from .plan import *
from .sights import beer, fortune, gate, horizon, pit, prizes, slates, sugar, wheel_of_death
from .square import festoons, ground, litter, straw
from .stall import stall


def build(**quality):
    fair = Place('SP_Carnival', air=((-8.6, GATE - 2.2, 0.12), (8.6, 5.4, 4.4)), probes=(17, 17, 5), sky=(0.060, 0.030, 0.120), texels=2048)
    ground(fair)
    darts(stall(fair, (-5.6, NORTH), 0, 'darts', 'POP', 2.7, 1.5, (ORANGE, CREAM)))
    whack(fair, -2.35, NORTH + 0.7)
    striker(fair, 0.55, NORTH + 0.7)
    ducks(stall(fair, (4.6, NORTH), 0, 'ducks', 'Sitting Ducks', 3.5, 2.7, (TEAL, CREAM), face='scripts'))
    hoops(stall(fair, (SIDE, 0.9), EAST, 'hoops', 'NO DRIBBLING', 2.9, 2.9, (NAVY, CREAM), high=3.5))
    water(stall(fair, (SIDE, -2.9), EAST, 'water', 'Thirsty Clowns', 2.9, 1.6, (PLUM, CREAM), face='scripts'))
    teeth(stall(fair, (-SIDE, 0.9), WEST, 'teeth', 'BIG TEETH', 2.7, 1.7, (RED, CREAM), high=3.05))
    archery(stall(fair, (-SIDE, -2.9), WEST, 'archery', 'Robin Who', 3.2, 5.4, (GREEN, CREAM), face='scripts', roof=1.2))
    wheel_of_death(fair)
    pit(fair)
    prizes(fair)
    beer(fair)
    slates(fair)
    sugar(fair)
    fortune(fair)
    gate(fair)
    litter(fair)
    straw(fair)
    festoons(fair)
    horizon(fair)
    score_board(fair, (0, 2.2, 2.5), 0)
    markers(fair)
    fair.build(**quality)
