"""Who is where in the police station: x runs from the street into the room, behind its end wall somebody waits."""
from plan import Plan

PLAN = Plan(
    floor=(-9.6, -6.6, 14.2, 6.6),
    rooms=[(-9.2, -6.2, -6, 6.2), (-6, -6, 9, 6), (9, -2.6, 13.8, 3)],
    fight=(2.2, -1, 8, 7.4),
    spots=[('Murphy', -2.1, -.2, -90, 'behind the desk'), ('Barnes', 7.6, -4.6, -60, 'in his office'), ('Novak', 3.6, 1.9, 160, 'at the pin board'),
           ('Diaz', -.2, -3.8, 20, 'on the phone'), ('Wendell', -2, 2.1, 90, 'fast asleep, his back to the desk'), ('Pip', -5.2, 2.6, 110, 'guards the door'),
           ('Nails', 1, 4.9, 180, 'cell 1, open'), ('Sly', 4, 4.9, 180, 'cell 2, picks the lock'), ('Sylvia', -4.6, -4.9, 45, 'waits, objects'),
           ('Brick', 8.3, 1.6, -90, 'by the armoury'), ('Ines', 4.6, -5, 0, 'dusts a doughnut'),
           ('Lucius', 7.2, 4.9, 180, 'cell 3: "a misunderstanding"')],
    player=(-7.35, 0, 90), spawn=(-7.6, 5.2, 180), door=(-5, 0, 90), out=(-7.6, -5.2, 1.9, 1.4), exit=(-9.05, 0, .4, 11),
    solids=[('front desk', (-3.4, -1.8, -2.7, 3.2)), ('desk, drawers', (-.9, -3.2, .7, -2.5)), ('desk, drawers', (3.8, -4.4, 5.4, -3.7)),
            ('doughnuts', (-.8, -5.9, .6, -5.3)), ('bars', (-.5, 3.45, 1.1, 3.55)), ('bars', (2.4, 3.45, 4, 3.55)),
            ('bars', (5.4, 3.45, 7.5, 3.55)), ('wall', (-.55, 3.5, -.45, 6)), ('wall', (2.35, 3.5, 2.45, 6)), ('wall', (5.35, 3.5, 5.45, 6)),
            ('chief', (6, -6, 6.1, -4))],
    pieces=[('camera', -5.7, 5.7, .25), ('camera', 8.7, -2.9, .25),
            ('monitor', -3, 3, .25), ('gun locker 26 34', 8.6, 2.7, .3), ('wanted: you', -5.8, -2.6, .25)],
    areas=[('garage', (9.2, -2.6, 13.8, 3))],
    crawl=[(-7, -1.2, 180), (-7, -2.6, 180), (-7, -4, 180)],
    engagement=(-4.6, .4, 1.2, 2), egg=(6.2, -5.6, .6),
    points=dict(bossDoor=(9.1, .2, -90), bossSpawnPos=(11.6, .2, -90), bossInitialWalkPos=(5.4, .2, -90), helmet=(8.3, -1.5, -60)),
    boxes=dict(bossTrigger=(7.9, .2, 1.6, 2.4)))

CEILING, DOOR_HIGH, GATE_HIGH = 4.2, 2.5, 3.4
GATE = 0.2                                       # the middle of the recruit's doorway along y
OAKEN, TILE, CREAMY, BARS = (0.42, 0.26, 0.13), (0.10, 0.30, 0.24), (0.46, 0.50, 0.43), (0.07, 0.12, 0.11)
GLOBE, BEACON, ALARM, PHOSPHOR = (1.0, 0.74, 0.42), (0.08, 0.26, 1.0), (1.0, 0.06, 0.03), (0.45, 1.0, 0.62)
