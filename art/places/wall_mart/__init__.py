"""Unexpected item in the bagging area."""
import grey
from plan import Plan

PLAN = Plan(
    floor=(-9.4, -5.8, 9.4, 5.8),
    rooms=[(-9, -5.4, -6, 5.4), (-6, -5, 9, 5)],
    fight=(1.2, -.4, 8.4, 6),
    spots=[('Gary', -2.4, 2.6, 120, 'counts trolleys'), ('Pam', 2.2, 3.3, 0, 'compares two yoghurts'),
           ('Kyle', -3.4, -1.2, -90, 'on his phone at the till'), ('Hugo', 5.8, 2.2, 60, 'stares at grills'), ('Joy', -3.4, 1.2, -90, 'beeps tins'),
           ('Nick', 6, -2.2, -60, 'ho ho'), ('Bruno', -5.2, -2.6, 60, 'watches you'), ('Fern', 3.6, -3.6, 180, 'stretches'),
           ('(nobody)', 8.4, 4.3, -135, 'no wave sends number 8'), ('Norm', 7.9, 1.2, 90, 'tries the tools'),
           ('Stan', -.2, 3.3, 10, 'reads the small print'), ('Rex', 1, -3.6, 180, 'lifts dog food')],
    player=(-8.2, 0, 90), spawn=(-7.6, 4.4, 180), door=(-4.9, 0, 90), out=(-7.6, -4.4, 1.9, 1.4), exit=(-8.85, 0, .4, 10),
    solids=[('till 1', (-4.3, .8, -3.8, 2.6)), ('till 2', (-4.3, -2.6, -3.8, -.8)), ('fridges', (-1, 4.1, 6.6, 5)), ('tools', (8.5, -.2, 9, 3.4)),
            ('shelves', (-.5, -5, 5, -4.3)), ('trolleys', (-5.8, 3.2, -4.2, 4.6))],
    pieces=[('ball cage bursts', 7.7, -3.7, .95), ('toy pile', 6.3, -4.3, .5), ('wall phone, intercom', -5.75, 2.7, .25),
            ('fire alarm: sprinklers', 8.8, 4.2, .25), ('flickering tube', 1.2, -.4, .2), ('charity box 22', -4.6, .35, .2)],
    crawl=[(-7, -1.2, 180), (-7, -2.6, 180)],
    knockout=[(0, 1.5, 120), (4, 1, -90), (0, -2, 40), (4, -2, -60)],
    engagement=(-4.6, 0, 1.2, 2), egg=(5.2, 4.3, 1.1))


def build(**quality):
    grey.build('SP_WallMart', PLAN, quality, wall=(.78, .80, .74), floor=(1.0, 1.0, .95), lamp=(.86, 1.0, .88), power=150,
               tall=3.2, sky=(.006, .008, .016))
