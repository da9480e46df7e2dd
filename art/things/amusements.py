"""What weddings, night shifts and long waits are made bearable with."""
from kit.craft import *
from kit.materials import *
from kit.model import Material, Mesh
from kit.thing import Thing
from toys import BLUE, DARK, GILT, INK, RED, STEELS, TEAL, WHITE, YELLOW

SOAP = Material('soap', colour=(0.72, 0.86, 0.95), roughness=0.03, alpha=0.13)


def bubble_gun():
    """A whale that has swallowed soap. A bubble hangs at `marker.muzzle`, before the ring in its mouth."""
    it = Thing('BubbleGun')
    body = [(0, 0), (0.026, 0.002), (0.041, 0.026), (0.050, 0.070), (0.047, 0.115), (0.032, 0.160), (0.016, 0.192), (0, 0.200)]
    it.add(laid(lathe(body, 0.004, 30), (0, 0.105, 0.030), -Y).scaled(0.86, 1, 1), *BLUE)
    belly = [(0, 0), (0.021, 0.001), (0.036, 0.026), (0.044, 0.070), (0.040, 0.112), (0.020, 0.150), (0, 0.156)]
    it.add(laid(lathe(belly, 0.004, 28), (0, 0.103, 0.021), -Y).scaled(0.86, 1, 1), *WHITE)
    fluke = slab([(-0.002, -0.012), (0.030, 0.002), (0.052, 0.034), (0.022, 0.026), (-0.012, 0.014)], 0.010, 0.004, 0.006).at(yaw=90).at(pitch=-90)
    it.add(mirrored(fluke.at(yaw=28).at(0.006, -0.088, 0.036)), *BLUE)
    it.add(mirrored(slab([(0.030, -0.012), (0.002, -0.050), (-0.018, -0.056), (-0.006, -0.010)], 0.008, 0.003, 0.008).at(roll=38).at(0.038, 0.018, 0.020)), *BLUE)
    it.add(laid(lathe([(0.025, 0), (0.036, 0), (0.038, 0.006), (0.034, 0.013), (0.025, 0.013), (0.025, 0)], 0.002, 30), (0, 0.098, 0.030), Y), *YELLOW)
    it.add(mirrored(ball(0.0095, 16).at(0.0365, 0.066, 0.047)), *WHITE)
    it.add(mirrored(ball(0.0058, 14).at(0.0425, 0.0695, 0.048)), *INK)
    it.add(slab([(-0.055, -0.012), (-0.046, -0.092), (-0.008, -0.092), (-0.002, -0.012)], 0.032, 0.006, 0.010), *TEAL)
    it.add(laid(lathe([(0, 0), (0.017, 0), (0.019, 0.004), (0.019, 0.046), (0.012, 0.056), (0, 0.056)], 0.002, 22), (0, 0.036, -0.072), Z), POLISHED,
           (0.85, 0.20, 0.42))
    it.add(hoop(0.017, 0.004, 20).at(roll=90).at(0, 0.008, -0.030), *YELLOW)
    it.marker('muzzle', (0, 0.170, 0.030))
    it.solid((-0.042, -0.09, -0.012), (0.042, 0.110, 0.078))
    it.solid((-0.016, -0.055, -0.092), (0.016, 0.0, 0.0))
    it.grip((0, -0.028, -0.050))
    it.portrait(-58, 6)
    it.save(wear=0.3)


def soap_bubble():
    """Nothing, round about. What shines on it is the sky, twice."""
    it = Thing('SoapBubble')
    radius = 0.050
    it.add(ball(radius, 30), SOAP)
    for turn, high, wide, paint in ((35, 48, 0.016, (1.0, 0.98, 0.95)), (215, -38, 0.010, (0.95, 0.70, 0.95)), (150, 30, 0.007, (0.60, 0.95, 1.0))):
        a, b = math.radians(turn), math.radians(high)
        way = (math.cos(b) * math.cos(a), math.cos(b) * math.sin(a), math.sin(b))
        spot = lathe([(wide, 0), (wide * 0.6, wide * wide * 0.32 / radius), (0, wide * wide * 0.5 / radius)], 0, 16)
        it.add(laid(spot, tuple(v * (radius - wide * wide * 0.42 / radius) for v in way), way),
               Material('shine', colour=paint, roughness=0.1, alpha=0.55, emission=0.35))
    it.ball((0, 0, 0), radius)
    it.save()


def head_lamp():
    """A miner's: the lamp looks where its wearer does, from `marker.light`."""
    it = Thing('HeadLamp')
    strap = [(0.110 * math.cos(t), 0.134 * math.sin(t), 0) for t in np.linspace(0, 2 * math.pi, 41)[:-1]]
    it.add(bar(strap, (0.004, 0.024), 10, 3, smooth=1, closed=True), *DARK)
    it.add(bar([(x * 1.012, y * 1.012, 0) for x, y, _ in strap], (0.003, 0.006), 8, 3, smooth=1, closed=True), *RED)
    it.add(bar([(0, 0.132, 0.006), (0, 0.100, 0.064), (0, 0, 0.094), (0, -0.100, 0.064), (0, -0.132, 0.006)], (0.022, 0.004), 10, 3), *DARK)
    it.add(slab([(0.128, -0.026), (0.146, -0.026), (0.146, 0.028), (0.128, 0.028)], 0.064, 0.004, 0.008), *RED)
    it.add(laid(lathe([(0, 0), (0.030, 0), (0.034, 0.010), (0.036, 0.030), (0.030, 0.032), (0.026, 0.018), (0, 0.016)], 0.002, 30), (0, 0.142, 0.004), Y), *STEELS)
    it.add(laid(lathe([(0, 0.017), (0.027, 0.019), (0.027, 0.022), (0, 0.026)], 0.001, 26), (0, 0.142, 0.004), Y), glowing('lens', (1.0, 0.93, 0.75), 1.6))
    it.add(slab([(-0.164, -0.018), (-0.132, -0.018), (-0.132, 0.022), (-0.164, 0.022)], 0.060, 0.005, 0.006), *YELLOW)
    it.add(letters('NIGHT SHIFT', 0.0105).at(yaw=180).at(0, -0.1646, -0.002), *INK)
    it.marker('wear', (0, -0.004, 0.012))
    it.marker('light', (0, 0.178, 0.004), (0, 1, -0.05))
    it.solid((-0.105, -0.158, -0.026), (0.105, 0.168, 0.030))
    it.grip((0, -0.150, 0), thumb=(-1, 0, 0), hands=('Right',))
    it.grip((0, -0.150, 0), thumb=(1, 0, 0), hands=('Left',))
    it.portrait(152, 12)
    it.save(wear=0.5, dirt=0.6)


def wash_tub():
    """Saturday's, for everybody. Stands on the floor; `marker.water` is the middle of its surface."""
    it = Thing('WashTub')
    low, wide, high, wall, water = 0.37, 0.43, 0.40, 0.022, 0.315
    out = lambda z: low + (wide - low) * z / high
    random = np.random.default_rng(5)
    staves = 22
    for i in range(staves):
        half = math.pi / staves * 0.985
        tall = high + random.uniform(-0.004, 0.004)
        foot, top = out(0) - wall / 2, out(tall) - wall / 2
        stave = slab([(foot - wall / 2, 0), (foot + wall / 2, 0), (top + wall / 2, tall), (top - wall / 2, tall)], out(0.2) * 2 * math.sin(half), 0.003, 0.002)
        it.add(stave.at(yaw=-90).at(yaw=i * 360 / staves), GRAIN, tuple(np.array((0.62, 0.36, 0.17)) * random.uniform(0.82, 1.12)))
    for z in (0.075, 0.300):
        r = out(z) + 0.004
        it.add(lathe([(r - 0.004, z - 0.016), (r + 0.003, z - 0.016), (r + 0.005, z + 0.016), (r - 0.002, z + 0.016), (r - 0.004, z - 0.016)], 0.001, 44), *STEELS)
    it.add(lathe([(0, 0.012), (out(0) - 0.01, 0.012), (out(0) - 0.01, 0.03), (0, 0.03)], 0, 24), GRAIN, (0.45, 0.26, 0.12))
    inside = out(water) - wall - 0.002
    it.add(lathe([(0, water - 0.02), (inside, water - 0.02), (inside, water), (0, water)], 0, 44),
           Material('bath', colour=(0.10, 0.36, 0.46), roughness=0.05, alpha=0.86))
    heaps = [(random.uniform(0, 7), random.uniform(0.72, 0.88)) for _ in range(9)]
    for i in range(96):
        a, r = heaps[i % len(heaps)]
        size = random.uniform(0.011, 0.036)
        a, r = a + random.normal(0, 0.16), min(inside * (r + random.normal(0, 0.06)), inside - size * 0.7)
        it.add(ball(size, 8, 0.7).at(r * math.cos(a), r * math.sin(a), water + size * 0.12), FOAM, (0.93, 0.95, 0.97))
    for s in (-1, 1):
        it.add(bar([(s * (out(0.34) - 0.004), -0.06, 0.335), (s * (out(0.34) + 0.040), -0.045, 0.345), (s * (out(0.34) + 0.040), 0.045, 0.345),
                    (s * (out(0.34) - 0.004), 0.06, 0.335)], 0.009, 8, smooth=3), *STEELS)
    for i in range(10):
        a = i * math.pi / 5
        r = out(high / 2) - wall / 2
        turn = np.array(((math.cos(a), -math.sin(a), 0), (math.sin(a), math.cos(a), 0), (0, 0, 1)))
        it._solid('box', (r * math.cos(a), r * math.sin(a), high / 2), turn, (wall * 1.6, r * 2 * math.tan(math.pi / 10) + 0.01, high))
    it.solid((-0.30, -0.30, 0), (0.30, 0.30, 0.05))
    it.marker('water', (0, 0, water), (0, 0, 1))
    it.portrait(20, 22)
    it.save(wear=0.7, dirt=0.9)


def singing_trout():
    """On its board, looking right. `part.head` turns out of the picture with `part.jaw` in it, `part.tail` beats the wood; `marker.eye` sees who comes."""
    it = Thing('SingingTrout')
    it.add(laid(lathe([(0, 0), (0.218, 0), (0.222, 0.004), (0.218, 0.012), (0.203, 0.019), (0.199, 0.016), (0, 0.016)], 0.002, 48), (0, 0.022, 0),
                -Y).scaled(1, 1, 0.48), GRAIN, (0.30, 0.13, 0.055))
    it.add(slab([(-0.0015, -0.011), (0.0015, -0.011), (0.0015, 0.011), (-0.0015, 0.011)], 0.128, 0.0006, 0.002).at(0, 0.0045, -0.078), *GILT)
    it.add(letters('CAUGHT IN THE ACT', 0.0105).at(0, 0.0026, -0.0825), *INK)
    olive, side, pale, pink, deep = (POLISHED, (0.07, 0.13, 0.045)), (POLISHED, (0.42, 0.36, 0.12)), (POLISHED, (0.78, 0.72, 0.58)), (POLISHED,
        (0.80, 0.16, 0.13)), -0.026
    high = lambda x: float(np.interp(x, [-0.165, -0.12, -0.06, 0, 0.06, 0.10, 0.14, 0.172, 0.190],
                                     [0.010, 0.017, 0.032, 0.042, 0.043, 0.039, 0.031, 0.020, 0.010]))
    thick = lambda x: high(x) * 0.50 + 0.004

    def body(low, to, steps, ends, hinge=0.0):
        """A stretch of the fish: back, side, belly. Sizes are half heights and half depths."""
        xs = np.linspace(low, to, steps)
        layer = lambda up, tall, fat: bar([(x - hinge, 0, high(x) * up) for x in xs], [(high(x) * tall, thick(x) * fat) for x in xs], 20, 2, smooth=1,
                                          ends=ends)
        return (layer(0.10, 0.90, 0.96), olive), (layer(-0.10, 0.72, 1.05), side), (layer(-0.36, 0.62, 0.99), pale)
    for shape, paint in body(-0.085, 0.085, 10, 0.05):
        it.add(shape.at(0, deep, 0), *paint)
    random = np.random.default_rng(4)

    for i in range(34):
        x, z = random.uniform(-0.078, 0.078), random.uniform(-0.05, 0.78)
        at = (x, deep - thick(x) * 0.99 * math.sqrt(1 - z * z), high(x) * (z * 0.9 + 0.08))
        it.add(ball(0.0046 if i % 4 == 0 else 0.0032, 8).at(*at), *(pink if i % 4 == 0 else INK))
    it.add(bar([(-0.045, deep, high(-0.045) * 0.9), (-0.012, deep, high(0) + 0.010), (0.022, deep, high(0.02) + 0.018),
                (0.036, deep, high(0.03) * 0.92)], [(0.010, 0.003), (0.016, 0.002), (0.014, 0.002), (0.004, 0.002)], 10, 2), *pink)
    it.add(bar([(0.046, deep - 0.022, -0.014), (0.018, deep - 0.032, -0.036), (-0.002, deep - 0.032, -0.050)],
               [(0.006, 0.003), (0.011, 0.0025), (0.004, 0.0015)], 8, 2), *pink)
    hinge = 0.085
    head = Mesh()
    for shape, paint in body(hinge, 0.190, 9, 0.5, hinge):
        head.add(shape, *paint)
    for s in (-1, 1):
        head.add(ball(0.0125, 18).at(0.056, s * 0.0165, 0.013), *WHITE)
        head.add(ball(0.0072, 16).at(0.059, s * 0.0245, 0.013), *INK)
    head.add(bar([(0.022, -0.0255, 0.022), (0.012, -0.0285, 0.0), (0.022, -0.0255, -0.022)], (0.003, 0.004), 8, 2), *pink)
    it.part('part.head', head, (hinge, deep, 0))
    jaw = Mesh().add(bar([(-0.004, 0, 0), (0.026, 0, -0.002), (0.048, 0, 0.003)], [(0.009, 0.0175), (0.0075, 0.0145), (0.004, 0.006)], 14, 2, ends=0.5), *pale)
    jaw.add(bar([(0.004, 0, 0.006), (0.038, 0, 0.0065)], [(0.003, 0.0125), (0.0025, 0.008)], 10, 2, ends=0.5), *RED)
    it.part('part.jaw', jaw, (0.140, deep, -0.023))
    it.hang('part.head', 'part.jaw')
    tail = Mesh()
    for shape, paint in body(-0.165, -0.083, 7, 0.1, -hinge):
        tail.add(shape, *paint)
    for s in (-1, 1):
        tail.add(bar([(-0.076, 0, s * 0.003), (-0.100, 0, s * 0.022), (-0.120, 0, s * 0.042)], [(0.008, 0.004), (0.016, 0.0028), (0.006, 0.0015)], 10, 2, ends=0.3), *pink)
    it.part('part.tail', tail, (-hinge, deep, 0))
    it.solid((-0.205, 0.002, -0.095), (0.205, 0.022, 0.095))
    it.solid((-0.19, -0.052, -0.045), (0.19, 0.004, 0.050))
    it.marker('eye', (0, -0.06, 0), (0, -1, 0))
    it.grip((-0.185, 0.012, 0), thumb=(1, 0, 0), forearm=(0, 1, 0))
    it.portrait(0, 0)
    it.save(wear=0.4, dirt=0.6)


def paper_plane():
    """Once a boarding pass. Its nose looks along y."""
    it = Thing('PaperPlane')
    paper, fold, band = (PAINT, (0.90, 0.89, 0.84)), (PAINT, (0.78, 0.79, 0.78)), (PAINT, (0.05, 0.22, 0.42))
    it.add(slab([(0.175, 0), (-0.150, 0), (-0.150, -0.050), (0.165, -0.006)], 0.0050, 0.0012, 0.002), *fold)
    wing = slab([(0.175, 0), (-0.150, 0), (-0.150, 0.122), (-0.135, 0.124)], 0.0022, 0.0008, 0.002)
    over = slab([(0.170, 0.001), (-0.030, 0.001), (-0.030, 0.070)], 0.0022, 0.0008, 0.002).at(-0.0018)
    stripe = slab([(-0.098, 0.001), (-0.098, 0.104), (-0.126, 0.115), (-0.126, 0.001)], 0.0006, 0.0002, 0.0005).at(-0.0013)
    for shape, paint in ((wing, paper), (over, paper), (stripe, band)):
        it.add(mirrored(shape.at(roll=82)), *paint)
    it.add(letters('GATE 4', 0.020).at(pitch=-90).at(0.048, -0.086, 0.0105).at(roll=-8), *INK)
    it.solid((-0.105, -0.150, -0.010), (0.105, 0.020, 0.016))
    it.solid((-0.012, -0.150, -0.050), (0.012, 0.172, 0.004))
    it.grip((0, -0.060, -0.058))
    it.portrait(-40, 24)
    it.save(wear=0.2, dirt=0.4)


ALL = (bubble_gun, soap_bubble, head_lamp, wash_tub, singing_trout, paper_plane)
