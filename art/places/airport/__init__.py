"""Last call for Otis. And for everybody else you have met."""
import grey
from plan import Plan

PLAN = Plan(
    floor=(-11.6, -7.6, 13, 7.6),
    rooms=[(-11.2, -3, -8, 3), (-8, -7, 12, 7)],
    fight=(1.2, -.6, 9.4, 7.4),
    spots=[('Ray', 8.6, 4.4, -135, 'stares at the weather'), ('June', 3.2, 5.5, 180, 'smiles at the desk'), ('Otis', -4.4, 3.3, 60, 'queues'),
           ('Lou', 7, -4, 20, 'waits for his bag'), ('Dolores', -5.9, 4.4, 120, 'scolds the queue'), ('Vince', 9.6, -.6, 90, 'on the phone'),
           ('Slim', -2.8, -5.4, 0, 'asleep on a bench'), ('Frank', 2, -5.6, 0, 'in duty-free'), ('Hugo', 5.4, -5.2, 30, 'wears two hats'),
           ('Novak', -6.6, -2.6, 60, 'reads a paper with holes'), ('Pam', -3, 4.5, 20, 'flies in her robe'),
           ('Nick', 10.6, 2.6, -90, 'heads north')],
    player=(-10.4, 0, 90), spawn=(-9.4, 2.2, 90), door=(-7, 0, 90), out=(-9.4, -2.2, 1.6, 1.2), exit=(-11, 0, .3, 5),
    solids=[('check-in, drawers', (.4, 4.6, 7.4, 5.1)), ('duty-free', (.6, -7, 4.4, -6.2)), ('benches', (-4.6, -6.6, -1.4, -6)),
            ('scanner', (-3.3, 1.5, -2.1, 2.4))],
    pieces=[('carousel (turntable)', 7.9, -2.8, 1.4), ('escalator doors', -8, 0, .8), ('ribbons snap back', -4.4, 2.4, .4),
            ('suitcase stack spills', 5.2, 2.9, .5), ('defibrillator 25', -1.2, 6.7, .3), ('gate: the plane leaves', 11.8, 0, .6)],
    areas=[('belt', (.4, 5.7, 7.4, 6.5)), ('moving walkway', (-1.6, -4.6, 4.6, -3.6))],
    crawl=[(-7.4, -1.4, 0), (-7.4, 1.4, 0)],
    knockout=[(-1, 0, 90), (4, 1, -90), (1, -3, 0), (5, 2, -120)],
    engagement=(-5.2, 0, 1, 2.4), egg=(8.2, -2.9, .8))


def build(**quality):
    grey.build('SP_Airport', PLAN, quality, wall=(.66, .72, .78), floor=(.95, 1.0, 1.0), lamp=(.80, .90, 1.0), power=190,
               tall=5.0, sky=(.09, .11, .15))
