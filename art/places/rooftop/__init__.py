"""The wedding hired a band, a cook and a lift. Nobody hired you.

The game lets people fall off the roof towards smaller x and larger z: the plan lies accordingly.
"""
import grey
from plan import Plan, turned

PLAN = turned(Plan(
    floor=(.4, -2.2, 20.6, 13.6),
    rooms=[(1.2, .15, 18.75, 12), (8.9, 12, 11.1, 13.4), (13.6, 12, 15, 13.2)],
    fight=(10, 4.9, 12.4, 8.2),
    spots=[('Brad', 7, 8.2, 150, 'toasts'), ('Chloe', 12.2, 7.4, -150, 'films herself'), ('Frank', 4.9, 6.6, -90, 'drinks for two'),
           ('Spin', 5.6, 10.75, 160, 'dances behind his desk'), ('Enzo', 2.5, 6.4, 90, 'polishes'), ('Kevin', 12.4, 3.3, 90, 'guards the cake'),
           ('Stacy', 10.2, 4.2, 20, 'dances alone'), ('(nobody)', 16, 11.2, -135, 'no wave sends number 7'),
           ('Nana', 15.3, 4.8, -90, 'sits, sees everything'), ('Kurt', 7.9, 2, 30, 'takes pictures'), ('Barbara', 13.4, 5.6, 200, 'scolds'),
           ('Trent', 17, 5.9, -30, 'by the pool'), ('Tiny', 8.3, 11.2, 150, 'guards the lift'), ('Nigel', 4.9, 4.6, -60, 'rehearses his speech')],
    player=(14, 10.4, 190), spawn=(10, 12.8, 180), door=(10, 11.1, 0), out=(10, 12.8, 1.9, 1), exit=(14.3, 12.8, 1.3, .6),
    solids=[('bar', (3.1, 4.2, 3.7, 8.8)), ('DJ', (4.9, 9.7, 6.5, 10.3)), ('cake', (13.6, 1.9, 14.3, 2.6)), ('champagne', (5.6, 1.9, 6.4, 2.7)),
            ('vent', (1.4, 10.2, 2.6, 11.6))],
    pieces=[('updraft over the kitchen vent', 3.2, 1.7, .8), ('scaffolding topples outwards', 17.7, 1.4, .9), ('fireworks 16', 17.6, 10, .4),
            ('boombox', 12.2, 10.9, .25), ('giant balloon', 16.8, 3.6, .5)],
    areas=[('dance floor: lamp groups', (7.9, 3, 12.1, 7.2)), ('pool (buoyant)', (14.6, 6.9, 17.6, 9.4)),
           ('over the edge: 40 m of screaming', (1.2, -2, 18.75, 0)), ('edge', (18.85, .15, 20.3, 12))],
    crawl=[(9.2, 10.6, 0), (10.8, 10.6, 0)],
    knockout=[(7, 5, 90), (13, 6.6, -90), (10, 2.6, 0), (9.5, 8, 180)],
    engagement=(11.5, 8.6, 7, 1), egg=(13.95, 2.25, 1.45), car=(10.83, 11.4)))


def build(**quality):
    grey.build('SP_RooftopBar', PLAN, quality, wall=(.36, .38, .50), floor=(.42, .40, .46), lamp=(1.0, .45, .70), power=120,
               tall=.95, sky=(.020, .026, .060))
