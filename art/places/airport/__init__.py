"""The airport: a belt runs down the middle, and everybody whom you have beaten leaves on it, into the morning."""
from kit.place import Place

from fittings import haze, score_board

from .apron import apron
from .hall import backstage, hall, lobby, sliding_doors
from .kerb import kerbside
from .markers import markers
from .plan import *
from .stands import check_in, departures, duty_free, exhibit, lounge, seats, signs
from .ways import belt, carousel, detector, gate, high_line, scanner, surrendered


def build(**quality):
    place = Place('SP_Airport', air=((KERB + 0.2, SOUTH + 0.15, 0.12), (EAST + 2.4, NORTH - 0.15, 4.2)), probes=(28, 16, 6), sky=(0.24, 0.27, 0.36))
    hall(place)
    lobby(place)
    inside = len(place.scenery.pieces)
    kerbside(place)
    place.distant = place.scenery.pieces[inside:]
    sliding_doors(place.corner(WEST, 0, yaw=-90), 0, ENTRANCE, 'entrance')
    sliding_doors(place.corner(ARRIVALS, SOUTH, yaw=180), 0, ARRIVALS_HALF, 'arrivals')
    backstage(place)
    belt(place)
    gate(place)
    detector(place)
    scanner(place)
    surrendered(place)
    carousel(place)
    high_line(place)
    check_in(place)
    lounge(place)
    seats(place)
    duty_free(place)
    signs(place)
    exhibit(place)
    departures(place)
    apron(place)
    place.lamps.append(('SUN', (0, 0, 9), 19.0, DAWN, tuple(a + b for a, b in zip((0, 0, 9), SUN)), 0.015, None))
    haze(place, (WEST + EAST) / 2, 0, 0, CEILING - 0.5, 18, 12, DAYLIGHT, down=170, up=70)
    score_board(place, (4.6, 0, 1.95), 90, reach=3.0)
    markers(place)
    place.build(**quality)
