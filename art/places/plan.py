"""A place on paper, before its walls stand: who is where, what is in the way, what moves. x and y in metres, yaw clockwise from +y."""
from dataclasses import dataclass, field, replace
from math import cos, radians, sin


@dataclass
class Plan:
    floor: tuple                    # x from, y from, x to, y to of what can be seen
    rooms: list                     # boxes one can walk in
    fight: tuple                    # x, y, width along x, width along y
    spots: list                     # name, x, y, yaw, habit; a patron's number is his place here
    player: tuple                   # x, y, yaw
    spawn: tuple                    # where newcomers appear
    door: tuple                     # the beaten crawl there
    out: tuple                      # x, y, width, depth: the beaten are gone
    exit: tuple                     # the player leaves
    solids: list = field(default_factory=list)      # label, box: in the way
    pieces: list = field(default_factory=list)      # label, x, y, radius: does something
    areas: list = field(default_factory=list)       # label, box: flat, moves or drops people
    crawl: list = field(default_factory=list)
    engagement: tuple = ()
    egg: tuple = ()
    car: tuple = ()
    points: dict = field(default_factory=dict)      # name -> x, y, yaw: what only this place has
    boxes: dict = field(default_factory=dict)       # name -> x, y, width along x, width along y: the same, for who comes in


def turned(plan):
    """The other way round."""
    box = lambda b: (-b[2], -b[3], -b[0], -b[1])
    point = lambda p: (-p[0], -p[1], (p[2] + 180) % 360)
    area = lambda a: (-a[0], -a[1], *a[2:]) if a else a
    boxes = lambda labelled: [(label, box(b)) for label, b in labelled]
    return replace(
        plan, floor=box(plan.floor), rooms=[box(b) for b in plan.rooms], solids=boxes(plan.solids), areas=boxes(plan.areas),
        spots=[(who, *point(at), habit) for who, *at, habit in plan.spots], pieces=[(label, -x, -y, size) for label, x, y, size in plan.pieces],
        fight=area(plan.fight), out=area(plan.out), exit=area(plan.exit), engagement=area(plan.engagement), egg=area(plan.egg), car=area(plan.car),
        player=point(plan.player), spawn=point(plan.spawn), door=point(plan.door), crawl=[point(p) for p in plan.crawl],
        points={name: point(p) for name, p in plan.points.items()},
        boxes={name: area(b) for name, b in plan.boxes.items()})


def markers(place, plan):
    """All points that the game needs of a bar. A finished room keeps this call as long as its plan holds."""
    for _, x, y, yaw, _ in plan.spots:
        place.marker('spot.', x, y, 0, yaw)
    x, y, yaw = plan.player
    for aside in (0, .8, -.8, 1.6):
        place.marker('player.', x + aside * cos(radians(yaw)), y - aside * sin(radians(yaw)), 0, yaw)
    place.marker('outside', x, y, 0, yaw)
    for kind, (x, y, yaw) in dict(enemySpawn=plan.spawn, nearTheDoor=plan.door, **plan.points).items():
        place.marker(kind, x, y, 0, yaw)
    for x, y, yaw in plan.crawl:
        place.marker('crawl.', x, y, 0, yaw)
    inwards = round(plan.player[2] / 90) * 90 % 360
    for kind, (x, y, wide, deep) in dict(outTheBar=plan.out, exit=plan.exit, engagement=plan.engagement, fightArea=plan.fight).items():
        place.marker(kind, x, y, 1, inwards, size=(wide, deep, 2) if inwards % 180 == 0 else (deep, wide, 2))
    for kind, (x, y, wide, deep) in plan.boxes.items():
        place.marker(kind, x, y, 1, 0, size=(wide, deep, 2))
    place.marker('egg', *plan.egg)
