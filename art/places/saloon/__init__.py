"""The piano stops when you come in. Then it goes on."""
import grey
from plan import Plan

PLAN = Plan(
    floor=(-11, -6.4, 7.4, 6.4),
    rooms=[(-10.6, -6, -6, 6), (-6, -5, 7, 5)],
    fight=(.3, -.6, 9.6, 6.4),
    spots=[('Clem', -2.6, 2.6, 0, 'drinks'), ('Ruby', 5.5, 1.2, -90, 'sings'), ('Doc', -3.95, -2.9, 60, 'deals cards'),
           ('Dale', -5.3, 1.9, 110, 'leans by the door'), ('Mabel', 0, 4, 180, 'wipes'), ('Zeke', 6.2, 3.8, -135, 'asleep by the stove'),
           ('Slim', 1.4, 2.6, 0, 'back to the counter'), ('Bo', 1.2, -4.1, 0, 'arm-wrestles a barrel'), ('Lil', -2, -4.1, -20, 'plays cards'),
           ('Ned', 5.5, -2.1, 90, 'plays the piano'), ('Chester', -1.75, -2.2, -120, 'cheats at cards'),
           ('Buck', 3.4, -3.4, -30, 'flexes by the bull')],
    player=(-9.6, 0, 90), spawn=(6.3, -4.3, -60), door=(-5, 0, 90), out=(-7.2, -5.2, 1.9, 1.4), exit=(-10.5, 0, .5, 11),
    solids=[('counter', (-3.6, 3.1, 3.4, 3.7)), ('shelves, mirror', (-3.6, 4.55, 3.4, 5)), ('poker', (-3.4, -3.7, -2.2, -2.6)),
            ('piano', (6.3, -2.6, 6.9, -1.2)), ('stove', (6.3, 4.2, 6.8, 4.7)), ('', (.85, -4.95, 1.5, -4.55))],
    pieces=[('chandelier on a rope', .3, -.5, 1.1), ('rope', -.9, 2.4, .15), ('mechanical bull (turntable)', 3.1, -1.4, .85),
            ('skeleton: the oldest guest', -5.4, -4.3, .35), ('gallery railing falls', 2.2, 4.2, .3), ('dartboard 1', -5.8, 3.9, .25)],
    areas=[('stage', (4.7, -2.7, 7, 2.6))],
    crawl=[(-7, -1.2, 180), (-7, -2.6, 180), (-7, -4, 180)],
    knockout=[(-2.5, -1, 60), (2.5, 1.4, -120), (-3, 1.5, 120), (2, -2, -40)],
    engagement=(-4.6, 0, 1.4, 2.2), egg=(-5.3, -4.4, 1.5), car=(-12.7, -22))


def build(**quality):
    grey.build('SP_SaloonBar', PLAN, quality, wall=(.62, .42, .26), floor=(1.0, .74, .50), lamp=(1.0, .66, .34), power=170,
               tall=3.6, sky=(.006, .008, .016))
