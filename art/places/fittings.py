"""What every house has. A wall is built as it is seen, on a corner of its own: x to the right, y into the wall, the room at y < 0."""
import numpy as np

from kit.materials import *
from kit.model import Mesh
from kit.prints import WHOLE, printed, shape
from kit.shapes import baluster, block, cut_out, sheet, swept, turned

GLASSWARE = ((0.05, 0.22, 0.07), (0.42, 0.17, 0.025), (0.65, 0.63, 0.55), (0.50, 0.30, 0.05), (0.10, 0.26, 0.42), (0.35, 0.02, 0.03))
BOTTLES = (  # radius, height, neck radius, where the shoulder begins and ends
    (0.037, 0.30, 0.014, 0.58, 0.72), (0.040, 0.27, 0.015, 0.66, 0.76), (0.044, 0.24, 0.016, 0.68, 0.80), (0.034, 0.32, 0.013, 0.62, 0.80))


# --- walls ------------------------------------------------------------------------------------------------------------------

def pierced(wall, x0, x1, high, thick, openings, material, tint=(1, 1, 1), detail=1.0, without='', solid=None):
    """A wall with rectangular openings (x from, x to, z from, z to)."""
    cuts = sorted({x0, x1, *(x for o in openings for x in o[:2])})
    for a, b in zip(cuts, cuts[1:]):
        z = 0
        for z0, z1 in (*sorted(o[2:] for o in openings if o[0] < (a + b) / 2 < o[1]), (high, high)):
            if z0 > z + 0.01:
                is_whole = z == 0 and z0 == high  # beside an opening its ends show
                hidden = without if is_whole else without + '-x+x'
                wall.add(block((a, 0, z), (b, thick, z0), grain='x', without=hidden), material, tint, detail)
                if solid:
                    wall.solid(solid, (a, 0, z), (b, thick, z0))
            z = z1


def panelling(wall, x0, x1, height=1.08, tint=WALNUT, field=None, detail=0.8):
    """Raised panels between posts, a skirting and a rail."""
    def strip(a, b, low, high, depth, edge=0.0, colour=tint):
        wall.add(block((a, -depth, low), (b, 0, high), edge), WOOD, colour, detail)
    strip(x0, x1, 0, height, 0.02)
    strip(x0, x1, 0, 0.14, 0.045, 0.006)
    strip(x0, x1, height, height + 0.045, 0.07, 0.012)
    count = max(1, round((x1 - x0) / 0.62))
    for i in range(count):
        a, b = (x0 + (i + k) * (x1 - x0) / count for k in (0.11, 0.89))
        strip(a, b, 0.22, height - 0.08, 0.036, 0.012, field or tint)


def window(wall, low, high, sill, lintel, thick, tint=MAHOGANY, panes=True, bars=0):
    """A frame in an opening. With `panes` people can be thrown through it: those are things, 1.1 wide and 1.5 high."""
    y0, y1, middle = thick * 0.36, thick * 0.68, (low + high) / 2
    wall.add(block((low - 0.04, -0.16, sill), (high + 0.04, thick + 0.05, sill + 0.045), 0.012), WOOD, tint)
    for x in (low + 0.035, middle, high - 0.035) if panes else (low + 0.03, high - 0.03):
        wall.add(block((x - 0.045, y0, sill), (x + 0.045, y1, lintel), 0.008), WOOD, tint)
    for z in (sill + 0.06, lintel - 0.03):
        wall.add(block((low, y0, z - 0.03), (high, y1, z + 0.03), 0.008), WOOD, tint)
    for i in range(bars):
        z = sill + (i + 1) * (lintel - sill) / (bars + 1)
        wall.add(block((low, y0 + 0.02, z - 0.014), (high, y1 - 0.02, z + 0.014)), WOOD, tint, 0.4)
        wall.add(block((middle - 0.014, y0 + 0.02, sill), (middle + 0.014, y1 - 0.02, lintel)), WOOD, tint, 0.4)
    if panes:
        wall.solid('sill', (low, 0, 0), (high, thick, sill + 0.045))
        wall.solid('mullion', (middle - 0.045, y0, sill), (middle + 0.045, y1, lintel))
        for x in ((low + middle) / 2, (middle + high) / 2):
            wall.marker('pane.', x, (y0 + y1) / 2, sill + 0.05)


def casing(wall, low, high, sill, lintel, tint=MAHOGANY):
    """Boards round an opening, towards the room."""
    for x0, x1 in ((low - 0.09, low), (high, high + 0.09)):
        wall.add(block((x0, -0.03, sill - 0.06), (x1, 0.01, lintel + 0.1), 0.01, without='+y'), WOOD, tint, 0.7)
    wall.add(block((low - 0.12, -0.05, lintel), (high + 0.12, 0.01, lintel + 0.12), 0.012, without='+y'), WOOD, tint, 0.7)


def glazed_leaf(side, width, height):
    """Half of a double door, hung at its own origin; it points along `side` × y."""
    leaf = Mesh()
    at = lambda y0, y1, z0, z1, t, edge=0.008: block((-t, side * y0, z0), (t, side * y1, z1), edge)
    for y in (0.0, width - 0.13):
        leaf.add(at(y, y + 0.13, 0, height, 0.028), WOOD, MAHOGANY)
    for z0, z1 in ((0, 0.24), (0.86, 1.0), (height - 0.14, height)):
        leaf.add(at(0.13, width - 0.13, z0, z1, 0.028), WOOD, MAHOGANY)
    leaf.add(at(0.13, width - 0.13, 0.24, 0.86, 0.016), WOOD, MAHOGANY)
    leaf.add(at(0.2, width - 0.2, 0.31, 0.79, 0.024, 0.012), WOOD, MAHOGANY)
    leaf.add(at(0.13, width - 0.13, 1.0, height - 0.14, 0.004, 0), GLASS)
    for face in (-0.05, 0.05):
        y = side * (width - 0.065)
        leaf.add(swept(((face * 0.5, y, 0.95), (face * 1.6, y, 1.0), (face * 1.6, y, 1.4), (face * 0.5, y, 1.45)), 0.012, 8), BRASS, GOLD)
    return leaf


# --- what hangs there ---------------------------------------------------------------------------------------------------------

def picture(wall, x, z, width, name, frame=EBONY, border=0.03, depth=0.03, lean=0.0):
    """A print of kit.prints with its middle at (x, z); without a `frame` it is only pinned up."""
    height = width * shape(name)
    w, h = width / 2 + border, height / 2 + border
    if frame is not None:
        wall.add(block((x - w, -depth, z - h), (x + w, 0, z + h), 0.008, without='+y'), WOOD, frame, 0.7)
    wall.add(sheet(width, height, WHOLE).at(0, 0, -height / 2).at(roll=lean).at(x, -depth - 0.003, z), printed(name), detail=1.3)


def slate(wall, x, z, wide=1.15, high=0.72, cords=0.0):
    """A black board for the game's messages; with `cords` metres long it hangs from the ceiling."""
    w, h = wide / 2, high / 2
    wall.add(block((x - w, -0.025, z - h), (x + w, 0, z + h)), PAINT, (0.020, 0.026, 0.024), 1.2)
    for z0 in (-h - 0.02, h - 0.02):
        wall.add(block((x - w - 0.03, -0.04, z + z0), (x + w + 0.03, 0.012, z + z0 + 0.045), 0.008), WOOD, OAK, 0.7)
    for x0 in (-w - 0.03, w - 0.015):
        wall.add(block((x + x0, -0.04, z - h), (x + x0 + 0.045, 0.012, z + h), 0.008), WOOD, OAK, 0.7)
    for side in (-w * 0.8, w * 0.8) if cords else ():
        wall.add(swept(((x + side, -0.01, z + h), (x + side, -0.01, z + h + cords)), 0.008, 5), BRASS, IRON, 0.2)
    wall.marker('chalkText.', x, -0.03, z, size=(wide - 0.1, 0.02, high - 0.08))


def score_board(place, at, yaw, reach=4.0):
    """Comes down over the fight when a night is decided; the game writes on it."""
    board, wide, high = Mesh(), 2.5, 1.35
    board.add(block((-wide / 2, 0, -high / 2), (wide / 2, 0.05, high / 2), 0.01), PAINT, (0.02, 0.022, 0.025))
    for z in (-high / 2, high / 2):
        board.add(block((-wide / 2 - 0.06, -0.04, z - 0.05), (wide / 2 + 0.06, 0.08, z + 0.05), 0.015), WOOD, MAHOGANY)
    for x in (-wide / 2, wide / 2):
        board.add(block((x - 0.05, -0.04, -high / 2), (x + 0.05, 0.08, high / 2), 0.015), WOOD, MAHOGANY)
        board.add(swept(((x * 0.8, 0.03, high / 2), (x * 0.8, 0.03, high / 2 + reach)), 0.012, 6), BRASS, GOLD)
    for x in np.linspace(-wide / 2, wide / 2, 15):
        for z in (-high / 2, high / 2):
            board.add(turned(((0.02, 0), (0.02, 0.01), (0, 0.02)), 6).at(x, -0.04, z, pitch=90), BULB)
    place.part('scoreBoard', board, at, yaw=yaw)


# --- lamps --------------------------------------------------------------------------------------------------------------------

def haze(place, x, y, low, high, wide, deep, colour=WARM, down=210, up=70):
    """Smoke and pale shirts spread the lamps' light: without this the corners are black holes. About 3 W for a square metre."""
    place.lamps.append(('AREA', (x, y, high), down, colour, (x, y, low), (wide, deep), 170))
    place.lamps.append(('AREA', (x, y, low + 1.3), up, colour, (x, y, high), (wide, deep), 170))


def pendant(place, x, y, z, radius, power, ceiling, shade=BOTTLE_GREEN):
    """An enamelled shade on a cord, z = its lower edge."""
    outside = ((radius, 0), (radius * 0.97, 0.02), (radius * 0.62, 0.11), (radius * 0.3, 0.155), (0.045, 0.17), (0.04, 0.24), (0, 0.245))
    inside = ((0.03, 0.15), (radius * 0.58, 0.1), (radius * 0.96, 0.0))
    place.add(turned(outside, 20).at(x, y, z), PAINT, shade, 0.6)
    place.add(turned(inside[::-1], 20).inside_out().at(x, y, z), LAMPSHADE)
    place.add(turned(((0, -0.015), (0.05, 0.0), (0.055, 0.04), (0.03, 0.1)), 10).at(x, y, z + 0.03), BULB, detail=0.1)
    place.add(swept(((x, y, z + 0.24), (x, y, ceiling)), 0.006, 4), PAINT, IRON, 0.3)
    place.lamp((x, y, z - 0.03), power, WARM, 'SPOT', aim=(x, y, 0), size=0.07, spread=150, glow=radius * 2.2)


def ceiling_fan(place, x, y, z, ceiling, reach=0.95, tint=OAK):
    """The game turns its blades: parts called fan.0, fan.1…"""
    place.add(swept(((x, y, z + 0.1), (x, y, ceiling)), 0.016, 6), BRASS, GOLD, 0.1)
    place.add(turned(((0, -0.02), (0.08, 0.0), (0.11, 0.05), (0.10, 0.12), (0.03, 0.17)), 14).at(x, y, z), BRASS, GOLD, 0.3)
    blades = Mesh()
    for turn in range(0, 360, 90):
        blade = [(0.16, -0.035), (reach, -0.075), (reach + 0.02, 0.0), (reach, 0.075), (0.16, 0.035)]
        blades.add(cut_out(blade, 0.014).at(pitch=-90).at(roll=0, pitch=8).at(yaw=turn), WOOD, tint)
        blades.add(block((0.08, -0.02, -0.012), (0.24, 0.02, 0.006)).at(yaw=turn), BRASS, GOLD)
    count = sum(node.name.startswith('part.fan.') for node in place.root.children)
    place.part(f'fan.{count}', blades, (x, y, z + 0.03))


def wall_lamp(wall, x, z, power=55):
    wall.add(swept(((x, 0, z), (x, -0.14, z - 0.02), (x, -0.15, z + 0.05)), 0.01, 6), BRASS, GOLD, 0.3)
    wall.add(turned(((0.035, 0), (0.06, 0.05), (0.075, 0.13)), 12).at(x, -0.15, z + 0.04), BULB, detail=0.1)
    wall.lamp((x, -0.15, z + 0.1), power, CANDLE, size=0.07, glow=0.4)


def oil_lamp(wall, x, z, power=40, out=0.17):
    """On a bracket: brass font, glass chimney, a flame. Its light stands off the wall, or it burns a white spot there."""
    wall.add(turned(((0.05, 0), (0.05, 0.012), (0, 0.02)), 10).at(x, 0, z, pitch=90), BRASS, GOLD, 0.2)
    wall.add(swept(((x, 0, z), (x, -out * 0.6, z - 0.05), (x, -out, z + 0.02)), 0.011, 6), BRASS, GOLD, 0.3)
    wall.add(turned(((0.02, 0), (0.055, 0.02), (0.06, 0.06), (0.025, 0.09), (0.03, 0.11)), 12).at(x, -out, z + 0.02), BRASS, GOLD, 0.3)
    wall.add(turned(((0.012, 0), (0.018, 0.03), (0, 0.085)), 8).at(x, -out, z + 0.13), BULB, detail=0.1)
    wall.add(turned(((0.03, 0), (0.045, 0.06), (0.028, 0.13), (0.026, 0.23)), 12).at(x, -out, z + 0.13), GLASS, (1, 0.9, 0.7), 0.1)
    wall.lamp((x, -out - 0.14, z + 0.22), power, WARM, size=0.10, glow=0.28)


# --- the bar --------------------------------------------------------------------------------------------------------------------

def counter(corner, x0, x1, front, back, top, tint=MAHOGANY, body=WALNUT, pitch=0.66, consoles=False):
    """Panelled to the room at `front`, open to whoever serves."""
    corner.add(block((x0, front + 0.08, 0), (x1, back, top - 0.06), without='-z+z'), WOOD, body)
    corner.add(block((x0 - 0.07, front - 0.06, top - 0.06), (x1 + 0.07, back + 0.02, top), 0.02), WOOD, tint, 1.4)
    corner.add(block((x0 - 0.03, front + 0.02, top - 0.11), (x1 + 0.03, front + 0.1, top - 0.06), 0.012), WOOD, EBONY)
    corner.add(block((x0 - 0.02, front + 0.05, 0), (x1 + 0.02, front + 0.1, 0.16), 0.01), WOOD, EBONY)
    count = round((x1 - x0) / pitch)
    edges = np.linspace(x0, x1, count + 1)
    inset = 0.1 if consoles else 0.075
    for a, b in zip(edges, edges[1:]):
        corner.add(block((a + inset, front + 0.05, 0.24), (b - inset, front + 0.09, top - 0.2), 0.018), WOOD, tint)
        corner.add(block((a + inset + 0.07, front + 0.035, 0.31), (b - inset - 0.07, front + 0.06, top - 0.27), 0.012), WOOD, body)
    profile = ((0, 0.19), (0.05, 0.19), (0.03, 0.5), (0.04, top - 0.36), (0.085, top - 0.2), (0.085, top - 0.07), (0, top - 0.07))
    for x in edges if consoles else ():
        corner.add(cut_out(profile, 0.07).at(yaw=90).at(x + 0.035, front + 0.08), WOOD, tint, 0.5)
    rail = front - (0.13 if consoles else 0.09)
    corner.add(swept(((x0 + 0.1, rail, 0.2), (x1 - 0.05, rail, 0.2)), 0.022, 10), BRASS, GOLD, 0.5)
    for x in np.linspace(x0 + 0.3, x1 - 0.3, 6):
        corner.add(swept(((x, rail, 0.2), (x, front + 0.06, 0.2)), 0.012, 6), BRASS, GOLD, 0.3)
    corner.solid('counter', (x0, front - 0.04, 0), (x1, back, top))


def bottles(corner, random, x0, x1, y, z):
    """A row that nobody will ever reach."""
    x = x0
    while x < x1:
        r, h, neck, low, high = BOTTLES[random.integers(len(BOTTLES))]
        tint = np.array(GLASSWARE[random.integers(len(GLASSWARE))]) * random.uniform(0.8, 1.2)
        depth = random.uniform(-0.03, 0.02)
        corner.add(turned(((r, 0), (r, h * low), (neck, h * high), (neck, h), (0, h)), 7).at(x, y + depth, z), POLISHED, tint, 0.35)
        if random.random() < 0.75:
            label = turned(((r * 1.04, h * 0.14), (r * 1.04, h * 0.46)), 7)
            corner.add(label.at(x, y + depth, z), PAINT, (CREAM, OXBLOOD, (0.05, 0.05, 0.06), GOLD)[random.integers(4)], 0.35)
        x += r * 2 + random.uniform(0.012, 0.05)


# --- stairs ---------------------------------------------------------------------------------------------------------------------

def stairs(place, x, y0, y1, steps, rise, tread, tint=WALNUT, side=(0.62, 0.55, 0.42)):
    """A closed flight that climbs along x; its side shows at y0."""
    for i in range(steps):
        a, z = x + i * tread, (i + 1) * rise
        riser = block((a, y0 + 0.02, 0), (a + tread, y1, z - 0.03), grain='z', without='-z+z+y+x')
        place.add(riser, WOOD, np.array(side) * (0.92 + 0.16 * (i % 2)), 0.8)
        place.add(block((a - 0.03, y0 - 0.03, z - 0.035), (a + tread, y1, z), 0.008, grain='y', without='+y+x'), WOOD, tint, 0.9)
        place.solid('ground.stairs', (a, y0, 0), (x + steps * tread, y1, z))
    length, top = steps * tread, steps * rise
    place.add(block((x + length - 0.02, y0 + 0.02, 0), (x + length, y1, top - 0.05), grain='z', without='-z+z-x-y+y'), WOOD, side, 0.7)
    string = [(0, 0), (0.25, 0), (length, top - rise * 1.1), (length, top), (length - tread, top), (0, rise)]
    place.add(cut_out(string, 0.03).at(x, y0 - 0.012, 0), WOOD, tint, 0.8)


def newel(place, x, y, z, height, tint=MAHOGANY):
    place.add(block((x - 0.055, y - 0.055, z), (x + 0.055, y + 0.055, z + height), 0.008, without='-z'), WOOD, tint, 0.6)
    place.add(block((x - 0.075, y - 0.075, z + height), (x + 0.075, y + 0.075, z + height + 0.03), 0.008), WOOD, tint, 0.4)
    place.add(turned(((0.03, 0), (0.055, 0.04), (0.05, 0.085), (0, 0.11)), 10).at(x, y, z + height + 0.03), WOOD, tint, 0.3)


def railing(place, start, end, height=0.95, tint=MAHOGANY, spindles=(0.62, 0.54, 0.41), pitch=0.15):
    """A rail on balusters between two points, on the level or up a flight of stairs. `place` may be a mesh that moves."""
    start, end = np.array(start, float), np.array(end, float)
    count = max(1, round(np.linalg.norm((end - start)[:2]) / pitch))
    for i in range(count):
        place.add(baluster(height - 0.03).at(*(start + (end - start) * (i + 0.5) / count)), PAINT, spindles, 0.35)
    up = np.array((0, 0, height))
    place.add(swept((start + up, end + up), 0.036, 8), WOOD, tint, 0.6)
