"""Property of the force."""
import math

from kit.craft import *
from kit.materials import *
from kit.model import Mesh
from kit.shapes import Shape, block
from kit.thing import Thing

NAVY, WHITE, YELLOW, BLACK = (POLISHED, (0.022, 0.042, 0.155)), (POLISHED, (0.80, 0.79, 0.74)), (PAINT, (0.74, 0.46, 0.03)), (RUBBER, (0.02, 0.02, 0.024))
STEEL, DARK, RED = (STEELY, (0.30, 0.32, 0.36)), (STEELY, (0.10, 0.11, 0.13)), (PAINT, (0.52, 0.03, 0.02))


def riot_helmet():
    """`part.visor` is clear; `part.cracks` comes in sight with the last blow that it can take."""
    it, visor, cracks = Thing('RiotHelmet'), Mesh(), Mesh()
    deep = lambda shape: shape.scaled(1, 1.20, 1)
    shell = [(0.138, 0.000), (0.141, 0.006), (0.136, 0.040), (0.116, 0.090), (0.078, 0.122), (0.036, 0.134), (0, 0.136)]
    it.add(deep(lathe(shell, 0.003, 34)), *NAVY)
    it.add(deep(lathe([(0.134, 0.001), (0.128, 0.020), (0.104, 0.080), (0, 0.118)], 0.002, 24)).inside_out(), *BLACK)

    def sheet(r, low, high, a0, a1, thick=0.0035, steps=18):
        """Stands upright round the head, from one angle to the other; 0 is its front."""
        out, up = (1, 0), (0, 1)
        section = [((1, low), out), ((1, high), out), ((1, high), up), ((-1, high), up),
                   ((-1, high), (-1, 0)), ((-1, low), (-1, 0)), ((-1, low), (0, -1)), ((1, low), (0, -1))]
        way = lambda a: np.array((math.sin(a), 1.20 * math.cos(a), 0))
        row = lambda a: np.array([way(a) * (r + side * thick) + Z * z for (side, z), _ in section])
        angles = np.linspace(a0, a1, steps)
        shape = Shape([grid(np.array([row(a) for a in angles]), np.array([[unit(way(a)) * n[0] + Z * n[1] for _, n in section] for a in angles]))])
        for a, sign in ((a0, -1), (a1, 1)):
            end, ahead = row(a), sign * unit(way(a + 0.01) - way(a - 0.01))
            shape.append(grid(np.array([end, np.broadcast_to(end.mean(0), end.shape)]), np.broadcast_to(ahead, (2, *end.shape))))
        return shape
    ears = 1.30
    it.add(sheet(0.1375, -0.085, 0.006, ears, 2 * math.pi - ears, steps=26), *NAVY) # before the face it is open
    it.add(sheet(0.1415, -0.050, -0.022, ears + 0.1, 2 * math.pi - ears - 0.1, 0.001, 26), *WHITE)
    for i in range(18):
        a = i * math.pi / 9
        if i % 2 and ears + 0.2 < a < 2 * math.pi - ears - 0.2:
            it.add(slab([(-0.012, -0.006), (0.012, -0.006), (0.012, 0.006), (-0.012, 0.006)], 0.002, 0.0005,
                        0.001).at(pitch=90).at(0, 0.1428, 0).at(yaw=math.degrees(a)).scaled(1, 1.20, 1).at(0, 0, -0.036), *BLACK)
    for s in (-1, 1):
        it.add(laid(lathe([(0, -0.006), (0.026, -0.006), (0.026, 0.008), (0.012, 0.012), (0, 0.012)], 0.003, 18), (s * 0.139, 0.012, -0.012), (s, 0, 0)), *DARK)
        it.add(bar([(s * 0.125, 0.00, -0.080), (s * 0.096, 0.030, -0.160), (s * 0.030, 0.052, -0.196), (0, 0.056, -0.200)], (0.009, 0.0022), 8, 3), *BLACK)

    visor.add(sheet(0.150, -0.160, 0.000, -1.25, 1.25), CLEAR_GLASS, (0.55, 0.80, 0.95))
    it.add(sheet(0.151, 0.000, 0.014, -1.27, 1.27, 0.005), *DARK)
    it.add(letters('POLICE', 0.030).at(0, 0.1705, 0.034, yaw=180, pitch=-12), *WHITE)
    # A star beside the view, whose rays end before its middle: who wears it still has to see who strikes.
    random, star = np.random.default_rng(9), np.array((0.051, -0.053))
    for i in range(13):
        a, path = i * 0.483 + random.uniform(-0.12, 0.12), [star]
        for _ in range(4):
            a += random.uniform(-0.55, 0.55)
            ahead = path[-1] + np.array((math.cos(a), math.sin(a))) * random.uniform(0.007, 0.017)
            if ahead[0] < 0.026 and ahead[1] < -0.035:
                break
            path.append(ahead)
        path = [p for p in path if abs(p[0]) < 0.125 and -0.145 < p[1] < -0.005]
        if len(path) > 1:
            cracks.add(bar([(p[0], 1.20 * math.sqrt(0.1545 ** 2 - p[0] ** 2), p[1]) for p in path],
                           [0.00032 - 0.00026 * k / (len(path) - 1) for k in range(len(path))], 4, smooth=1), *WHITE)
    it.part('part.visor', visor)
    it.part('part.cracks', cracks)
    it.marker('wear', (0, 0, 0.030))
    it.capsule((0, 0, -0.04), (0, 0, 0.130), 0.135)
    it.solid((-0.13, 0.02, -0.15), (0.13, 0.18, -0.02))
    it.grip((0, -0.165, -0.060), thumb=(1, 0, 0), hands=('Left',))
    it.grip((0, -0.165, -0.060), thumb=(-1, 0, 0), hands=('Right',))
    it.portrait(152, -4)
    it.save(wear=0.7, dirt=0.7)


WIDE, HIGH, THICK = 1.90, 2.72, 0.07


def cell_door():
    """Stands in a doorway 1.9 m wide and 3.4 m high and looks into the room (y). `part.sign` hangs above it and outlasts it."""
    it, over = Thing('CellDoor'), Mesh()
    half = WIDE / 2
    it.add(block((-half + 0.02, -THICK / 2, 0.02), (half - 0.02, THICK / 2, HIGH - 0.02), 0.012), PAINT, (0.115, 0.150, 0.165))
    for x in (-half + 0.09, 0, half - 0.09):
        it.add(block((x - 0.045, THICK / 2, 0.06), (x + 0.045, THICK / 2 + 0.022, HIGH - 0.06), 0.005), *DARK)
    for z in (0.10, 0.95, 1.80, HIGH - 0.10):
        it.add(block((-half + 0.05, THICK / 2, z - 0.045), (half - 0.05, THICK / 2 + 0.026, z + 0.045), 0.005), *DARK)
        for x in np.linspace(-half + 0.09, half - 0.09, 9):
            it.add(laid(lathe([(0.014, 0), (0.012, 0.008), (0, 0.011)], 0.002, 9), (x, THICK / 2 + 0.026, z)), *STEEL)
    it.add(block((-0.40, THICK / 2, 1.98), (0.40, THICK / 2 + 0.012, 2.30), 0.004), *BLACK)
    for x in np.linspace(-0.34, 0.34, 8):
        it.add(bar([(x, THICK / 2 + 0.020, 1.97), (x, THICK / 2 + 0.020, 2.31)], 0.011, 8), *STEEL)
    stripes = 12
    for i in range(stripes):
        x = -half + 0.06 + i * (WIDE - 0.12) / stripes
        it.add(block((x, THICK / 2 + 0.003, 0.19), (x + (WIDE - 0.12) / stripes, THICK / 2 + 0.009, 0.37)), *(YELLOW, BLACK)[i % 2])
    it.add(block((-0.56, THICK / 2 + 0.004, 1.16), (0.56, THICK / 2 + 0.030, 1.62), 0.004), *WHITE)
    it.add(letters('NEW RECRUIT', 0.150).at(0, THICK / 2 + 0.0315, 1.42, yaw=180), *RED)
    it.add(letters('DO NOT FEED AFTER LAST ORDERS', 0.058).at(0, THICK / 2 + 0.0315, 1.25, yaw=180), *DARK)
    # Something has tried it from inside.
    for x, z, r in ((-0.46, 0.66, 0.17), (0.52, 1.04, 0.13), (0.38, 0.58, 0.15)):
        dent = lathe([(0, 0.055), (r * 0.35, 0.048), (r * 0.75, 0.016), (r, 0)], 0.01, 16, lambda a, z_: 1 + 0.06 * math.sin(a * 3 + x * 9))
        it.add(laid(dent, (x, THICK / 2 - 0.002, z)), PAINT, (0.15, 0.185, 0.195))
    it.solid((-half, -THICK / 2, 0), (half, THICK / 2, HIGH))
    it.breaks(13, inside=STEEL, stretch=(1, 0.2, 1))

    over.add(block((-half, -0.09, 0), (half, 0.09, 3.4 - HIGH), 0.01), PAINT, (0.10, 0.13, 0.145))
    over.add(block((-0.62, 0.09, 0.16), (0.62, 0.13, 0.50), 0.008), *BLACK)
    over.add(letters('EVIDENCE', 0.21).at(0, 0.132, 0.225, yaw=180), glowing('sign.red', (1.0, 0.07, 0.03), 1.6))
    it.part('part.sign', over, (0, 0, HIGH))
    it.save(wear=0.8, dirt=0.9)


def station_gate():
    """Two leaves of bars before the way out, hung 1.02 m on either side of its middle; shut, they lie on y = 0 and are read from inside, looking along y.
    Open, they have changed sides for the eye: so each has a board that turns over, with the other's word on its back."""
    it = Thing('StationGate')
    wide, high = 1.01, 2.56
    for side, name, word, other in ((-1, 'left', 'LAST', 'ORDERS'), (1, 'right', 'ORDERS', 'LAST')):
        leaf = Mesh()
        along = lambda a, b: (min(-side * a, -side * b), max(-side * a, -side * b))
        for z in (0.04, 0.92, 1.46, high - 0.06):
            x0, x1 = along(0, wide)
            leaf.add(block((x0, -0.022, z - 0.03), (x1, 0.022, z + 0.03), 0.004), *DARK)
        for x in (0.03, wide - 0.03):
            x0, x1 = along(x - 0.03, x + 0.03)
            leaf.add(block((x0, -0.024, 0), (x1, 0.024, high), 0.004), *DARK)
        for x in np.linspace(0.15, wide - 0.14, 6):
            for z0, z1 in ((0.02, 0.92), (1.46, high - 0.02)):
                leaf.add(laid(lathe([(0, 0), (0.014, 0.001), (0.014, z1 - z0), (0, z1 - z0 + 0.001)], 0.001, 8), (-side * x, 0, z0), (0, 0, 1)), *STEEL)
        board, half, middle = Mesh(), wide / 2 - 0.09, side * (1.02 - wide / 2)
        board.add(block((-half, -0.007, -0.21), (half, 0.007, 0.21), 0.004), *YELLOW)
        board.add(bar([(-half - 0.03, 0, 0), (half + 0.03, 0, 0)], 0.006, 8), *STEEL)
        for text, over in ((word, 0), (other, 180)):
            board.add(letters(text, 0.20).at(0, -0.0085, -0.10).at(pitch=over), *BLACK)
        if side > 0:
            x0, x1 = along(wide - 0.16, wide + 0.02)
            leaf.add(block((x0, -0.06, 0.70), (x1, 0.05, 0.90), 0.01), *STEEL)
        it.part(f'part.{name}', leaf, (side * 1.02, 0, 0))
        it.part(f'part.board.{name}', board, (middle, -0.036, 1.19))
        it.hang(f'part.{name}', f'part.board.{name}')
        it.add(block((side * 1.06 - 0.03, -0.02, 0), (side * 1.06 + 0.03, 0.10, high + 0.04), 0.004), *DARK)
        it.solid((side * 1.06 - 0.03, -0.02, 0), (side * 1.06 + 0.03, 0.10, high))
    it.save(wear=0.7, dirt=0.9)


def handcuffs():
    """For serious arrests and for hen nights. They lie flat; the fist has the chain, and a cuff gapes on either side of it, each with its `marker.lock` and a jaw hung at the far end."""
    it = Thing('Handcuffs')
    nickel, pink, r, high = (STEELY, (0.36, 0.38, 0.42)), (PAINT, (0.85, 0.10, 0.34)), 0.050, 0.017
    arc = lambda a, b, n: [(0, r * math.cos(t), r * math.sin(t)) for t in np.linspace(a, b, n)]
    plush = lambda a, b: bar(arc(a, b, 26), [0.0140 + 0.0028 * math.sin(i * 2.4) + 0.0015 * math.sin(i * 5.1) for i in range(26)], 12, smooth=1, ends=0.7)
    for number, side in ((1, 1), (2, -1)):
        flat = lambda shape: shape.scaled(1, 1, side).at(roll=90)
        at = np.array((side * 0.134, 0.030, high))
        cuff, jaw = Mesh(), Mesh()
        cuff.add(flat(bar(arc(-0.5 * math.pi, -1.52 * math.pi, 22), (0.0095, 0.0050), 10, 4, smooth=1)), *nickel)
        cuff.add(flat(plush(-0.76 * math.pi, -1.40 * math.pi)), *pink)
        cuff.add(flat(slab([(-0.012, -0.020), (0.012, -0.020), (0.014, 0.016), (-0.014, 0.016)], 0.025, 0.004, 0.005).at(0, 0, -r - 0.005)), *nickel)
        cuff.add(flat(laid(lathe([(0.0042, 0), (0.0042, 0.0006), (0, 0.0006)], 0, 10), (-0.0128, -0.004, -r - 0.005), (-1, 0, 0))), *BLACK)
        cuff.add(flat(laid(lathe([(0, -0.014), (0.0068, -0.014), (0.0068, 0.014), (0, 0.014)], 0.002, 14), (0, 0, r), (1, 0, 0))), *nickel)
        jaw.add(flat(bar(arc(0.5 * math.pi, -0.46 * math.pi, 22), (0.0075, 0.0040), 10, 4, smooth=1).at(0, 0, -r)), *nickel)
        jaw.add(flat(plush(0.38 * math.pi, -0.28 * math.pi).at(0, 0, -r)), *pink)
        it.part(f'part.cuff.{number}', cuff, tuple(at))
        it.part(f'part.jaw.{number}', jaw, tuple(at + (side * r, 0, 0)))
        it.marker(f'lock.{number}', tuple(at))
    chain = spline([(-0.075, 0.026, high), (-0.045, 0.008, high), (0, 0, high), (0.045, 0.008, high), (0.075, 0.026, high)], 3)
    for i, (a, b) in enumerate(zip(chain, chain[1:])):
        along, reach = b - a, np.linalg.norm(b - a) * 0.5 + 0.0042
        link = bar([(0.0080 * math.sin(t), 0, reach * math.cos(t)) for t in np.linspace(0, math.tau, 12, endpoint=False)], 0.0028, 8, smooth=1, closed=True)
        it.add(laid(link.at(yaw=90 * (i % 2)), tuple((a + b) / 2), tuple(along)), *DARK)
    it.solid((-0.195, -0.030, 0), (0.195, 0.095, 2 * high))
    it.grip((0, 0, high), thumb=(1, 0, 0))
    it.portrait(0, 60, 20)
    it.save(wear=0.5, dirt=0.7)


ALL = (riot_helmet, cell_door, station_gate, handcuffs)
