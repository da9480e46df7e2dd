"""Everybody is a winner. Bring your own teeth."""
import grey
from plan import Plan

PLAN = Plan(
    floor=(-13.4, -12.4, 13.4, 12.4),
    rooms=[(-13, -12, 13, 12)],
    fight=(0, -.6, 11, 9.4),
    spots=[('Bobo', -2.2, 6.2, 160, 'sells teeth'), ('Atlas', 8, 5.6, -120, 'lifts a friend'), ('Zora', -10.6, 4.2, 110, 'knew you would come'),
           ('Maestro', 0, 2.6, 180, 'announces you'), ('Tilly', 6.4, -8, -20, 'spins sugar'), ('Gus', 9.9, 1.2, -90, 'hits the striker'),
           ('Benny', -8.6, -4.2, 60, 'misses the hoop'), ('Frank', 2.6, 7.4, 190, 'asked for the wheel'), ('Skids', -5.6, -8.4, 20, 'whacks moles'),
           ('Rocco', 8.9, -4.4, -60, 'shoots ducks'), ('Lucius', -8.9, .2, 90, 'opens the fair'),
           ('Walt', -4.4, 8.2, 160, 'shut his bar to be here')],
    player=(0, -11, 0), spawn=(-11.6, -9.6, 45), door=(0, -9.4, 0), out=(11.4, -10.4, 1.8, 1.4), exit=(0, -11.85, 4, .3),
    solids=[('0 shooting range', (10.6, -6.6, 12.8, -2.6)), ('3 basketball', (-12.8, -6.4, -10.4, -3)), ('4 archery', (-12.8, 6.6, -9.2, 9.4)),
            ('5 water gun', (4.6, -11.6, 8.2, -9.6)), ('6 whack-a-mole', (-8.4, -11.2, -5, -9.6)), ('7 balloon darts', (7.6, 8.6, 11.4, 10.8)),
            ('2 big teeth', (-3.4, 7.6, -1.2, 9.2)), ('beer', (-11.4, -.9, -10.2, 1.3)), ('Zora', (-12.8, 2.8, -11.4, 5.4))],
    pieces=[('1 high striker', 11.3, 1.4, .7), ('wheel of death', 2.7, 9.4, 1.2), ('slide', 11.2, 5, .8), ('chalkboard', -6.6, 6.6, .3),
            ('bees in the sugar', 7.9, -8.4, .3), ('big wheel', 0, 11.4, .5)],
    crawl=[(1.6, -9.8, 180), (-1.6, -9.8, 180)],
    knockout=[(-3, 0, 90), (3, 0, -90), (0, -4, 0), (0, 3, 180)],
    engagement=(0, -7.8, 4, 1), egg=(-10.2, 8.2, 2.2))


def build(**quality):
    grey.build('SP_Carnival', PLAN, quality, wall=(.62, .20, .24), floor=(.36, .28, .24), lamp=(1.0, .74, .42), power=170,
               tall=2.4, sky=(.022, .012, .034))
