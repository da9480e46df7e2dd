"""Thirty metres to the red door. You are not on the list.

It runs towards smaller x, as guests follow the player from spot to spot by x alone.
"""
import grey
from plan import Plan, turned

PLAN = turned(Plan(
    floor=(-3.6, -5.2, 35.6, 5.2),
    rooms=[(-3.4, -2.2, 30, 2.2), (8, -4.8, 14.5, 2.2), (19, -2.2, 25.5, 4.8), (30.2, -2, 35.4, 2)],
    fight=(14.6, 0, 28.6, 4.2),
    spots=[('Mick', 3.6, 1.4, -120, 'sprays the wall'), ('Vera', 7.4, -1.5, -60, 'leans on her engine'),
           ('Skids', 9.3, 1.3, -90, 'kicks his board'), ('Rocco', 11.4, -3.2, -30, 'boxes a sack'), ('Mo', 14.2, 1.5, -110, 'grills'),
           ('Sal', 16.6, -1.5, -60, 'smokes behind his kitchen'), ('Kitty', 18.4, 1.2, -120, 'does her laces'),
           ('Fitz', 20.4, 2.9, -135, 'plays for coins'), ('(nobody)', 22.2, 4.2, 180, 'no wave sends number 8'), ('Dex', 22, 1, -90, 'dances'),
           ('Otto', 23.6, -1.5, -45, 'leans on his broom'), ('Ivan', 24.6, 3.8, -135, 'warms his hands'), ('Zed', 26.4, -1.4, -70, 'sits on a bin'),
           ('Greta', 27.4, 1.5, -110, 'feeds cats'), ('Leon', 29.2, 0, -90, 'bars the door')],
    player=(-2.6, 0, 90), spawn=(15.8, 1.5, 180), door=(12.6, -4.2, 90), out=(13.8, -4.2, .9, .9), exit=(-3.3, 0, .4, 4.4),
    solids=[('dustbins', (5, -2.2, 6.3, -1.6)), ('sofa', (8.3, -4.7, 10.3, -3.9)), ('grill', (13, 1.7, 13.75, 2.2)),
            ('skip', (19.2, 3.8, 21.4, 4.7)), ('crates', (17.2, -2.2, 18, -1.7)), ('bar', (33, -1.4, 33.5, 1.4))],
    pieces=[('shack of pallets falls apart', 12.6, -1.4, .8), ('steam vent lifts', 7.6, .1, .6), ('oil drum fire', 23.5, 3, .35),
            ('tape', 15.9, -.2, .15), ('boombox 1', 2.2, -1.8, .2), ('boombox 2', 11, 1.8, .2), ('boombox 3', 21.6, -1.8, .2),
            ('flickering sign', 29.6, 1.3, .3)],
    areas=[('SP_Alley_miniBar: three stools', (30.2, -2, 35.4, 2))],
    crawl=[(2.2, -1.7, 0), (3.35, 1.7, 0), (4.5, -1.7, 0), (5.65, 1.7, 0), (6.8, -1.7, 0), (7.95, 1.7, 0), (9.1, -1.7, 0), (10.25, 1.7, 0),
           (11.4, -1.7, 0), (12.55, 1.7, 0), (13.7, -1.7, 0), (14.85, 1.7, 0), (16, -1.7, 0), (17.15, 1.7, 0), (18.3, -1.7, 0), (19.45, 1.7, 0),
           (20.6, -1.7, 0), (21.75, 1.7, 0), (22.9, -1.7, 0), (24.05, 1.7, 0), (25.2, -1.7, 0), (26.35, 1.7, 0), (27.5, -1.7, 0), (28.65, 1.7, 0)],
    knockout=[(5, 0, 90), (11, -2, 60), (17, 0, 90), (23, 2, 120)],
    engagement=(1.5, 0, 1, 4.4), egg=(33.6, 1.6, 1.2)))


def build(**quality):
    grey.build('SP_AlleyBar', PLAN, quality, wall=(.40, .34, .33), floor=(.26, .28, .30), lamp=(1.0, .66, .36), power=170,
               tall=5.0, sky=(.006, .012, .018))
