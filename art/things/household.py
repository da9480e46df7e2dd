"""What blows, turns and buzzes by itself, and what drinks are carried on."""
from kit.craft import *
from kit.materials import *
from kit.model import Mesh
from kit.thing import Thing, frame

MINT, IVORY, RED, DARK = (POLISHED, (0.16, 0.50, 0.38)), (POLISHED, (0.78, 0.70, 0.54)), (POLISHED, (0.62, 0.02, 0.015)), (RUBBER, (0.03, 0.03, 0.035))
CHROME, SILVER, BLUE = (STEELY, (0.36, 0.38, 0.42)), (STEELY, (0.50, 0.50, 0.52)), (POLISHED, (0.03, 0.16, 0.42))
towards = lambda shape, y, z=0.0, x=0.0: laid(shape, (x, y, z))


def table_fan():
    """It blows along y. `part.blade` turns about its own upright axis, which lies along y; `part.button` is pressed down."""
    it = Thing('TableFan')
    middle = 0.285
    it.add(lathe([(0, 0), (0.086, 0), (0.090, 0.008), (0.080, 0.026), (0.030, 0.040), (0, 0.041)], 0.003, 28), *MINT)
    it.add(bar([(0, -0.012, 0.034), (0, -0.026, 0.110), (0, -0.042, 0.200), (0, -0.040, middle - 0.02)],
               [(0.016, 0.013), (0.012, 0.011), (0.012, 0.011), (0.020, 0.020)], 14), *MINT)
    it.add(towards(lathe([(0, -0.085), (0.030, -0.080), (0.046, -0.055), (0.046, -0.012), (0.034, 0), (0, 0.001)], 0.004, 22), 0, middle), *MINT)
    it.add(towards(lathe([(0.047, -0.040), (0.0485, -0.040), (0.0485, -0.030), (0.047, -0.030)], 0.0004, 22), 0, middle), *CHROME)
    for radius, y in ((0.130, 0.030), (0.118, 0.010), (0.118, 0.052), (0.082, 0.060), (0.044, 0.063)):
        it.add(towards(hoop(radius, 0.0030 if radius > 0.12 else 0.0016, 36, 6), y, middle), *CHROME)
    for i in range(12):
        a = i * math.tau / 12
        spoke = [(0.040 * math.cos(a), 0.063, 0.040 * math.sin(a)), (0.100 * math.cos(a), 0.057, 0.100 * math.sin(a)), (0.130 * math.cos(a), 0.030,
            0.130 * math.sin(a)), (0.112 * math.cos(a), 0.004, 0.112 * math.sin(a)), (0.040 * math.cos(a), 0.000, 0.040 * math.sin(a))]
        it.add(bar(spoke, 0.0014, 5, smooth=2).at(0, 0, middle), *CHROME)
    it.add(towards(lathe([(0, 0.060), (0.022, 0.060), (0.020, 0.067), (0, 0.069)], 0.001, 18), 0, middle), *RED)
    blade = Mesh().add(lathe([(0, -0.012), (0.020, -0.012), (0.020, 0.008), (0.012, 0.016), (0, 0.017)], 0.002, 18), *CHROME)
    for i in range(4):
        leaf = bar([(0.016, 0, 0), (0.050, 0.006, 0.002), (0.085, 0.010, 0.004), (0.106, 0.004, 0.004)],
                   [(0.010, 0.0012), (0.030, 0.0012), (0.034, 0.0012), (0.016, 0.0010)], 10, square=3)
        blade.add(leaf.at(pitch=0, roll=0).at(yaw=i * 90), *IVORY)
    it.part('part.blade', blade, (0, 0.026, middle)).turn = frame((0, 1, 0), (0, 0, 1))
    it.part('part.button', Mesh().add(lathe([(0, 0), (0.012, 0), (0.0125, 0.008), (0.009, 0.012), (0, 0.0125)], 0.001, 16), *RED), (0, 0.058, 0.033))
    it.marker('muzzle', (0, 0.075, middle))
    it.solid((-0.085, -0.085, 0), (0.085, 0.085, 0.035))
    it.solid((-0.02, -0.05, 0.035), (0.02, 0, 0.18))
    it.solid((-0.125, -0.07, middle - 0.125), (0.125, 0.065, middle + 0.125))
    it.grip((0, -0.030, 0.110))
    it.falls_apart(8)
    it.portrait(-28, 6)
    it.save(wear=0.4)


def dryer():
    """A launderette has thrown it out. It looks along y; what turns, turns about `marker.drum`."""
    it = Thing('Dryer')
    wide, deep, high, middle, hole = 0.38, 0.34, 0.96, 0.52, 0.235
    for low, top in (((-wide, -deep, 0.03), (-wide + 0.02, deep, high)), ((wide - 0.02, -deep, 0.03), (wide, deep, high)),
                     ((-wide, -deep, high - 0.02), (wide, deep, high)),
                     ((-wide, -deep, 0.03), (wide, deep, 0.06)), ((-wide, -deep, 0.03), (wide, -deep + 0.02, high))):
        centre, half = (np.array(low) + top) / 2, (np.array(top) - low) / 2
        it.add(bar([tuple(centre - (0, half[1], 0)), tuple(centre + (0, half[1], 0))], (half[0], half[2]), 16, square=9, smooth=1, ends=0.01), *IVORY)
    # the front: rings from the round door out to the square rim
    corners = []
    for a in np.linspace(0, math.tau, 48, endpoint=False):
        c, s = math.cos(a), math.sin(a)
        far = min((wide - 0.002) / max(abs(c), 1e-6), ((high - 0.004 - middle) if s > 0 else (middle - 0.034)) / max(abs(s), 1e-6))
        corners.append((c, s, far))
    rows = [[(r * c, y, middle + r * s) for c, s, far in corners for r in (hole if at == 0 else far,)] for at,
            y in ((0, deep - 0.03), (0, deep), (1, deep), (1, deep - 0.03))]
    rings = np.array(rows)
    ahead, inward = np.broadcast_to((0.0, 1.0, 0.0), rings[0].shape), np.array([(-c, 0, -s) for c, s, _ in corners])
    it.add(Shape([outward(grid(rings[0:2], np.stack((inward, inward)))), outward(grid(rings[1:3], np.stack((ahead, ahead))))]), *IVORY)
    drum = [(hole - 0.006, 0.0), (hole + 0.025, -0.03), (hole + 0.025, -2 * deep + 0.09), (0.05, -2 * deep + 0.07), (0, -2 * deep + 0.07)]
    it.add(towards(lathe(drum, 0.004, 32), deep, middle).inside_out(), *SILVER)
    for i in range(3):
        a = i * math.tau / 3
        it.add(bar([(0.235 * math.cos(a), deep - 0.06, middle + 0.235 * math.sin(a)),
                    (0.235 * math.cos(a), -deep + 0.12, middle + 0.235 * math.sin(a))], 0.022, 8, smooth=1), *SILVER)
    it.add(towards(lathe([(hole, 0), (hole + 0.035, 0), (hole + 0.032, 0.016), (hole + 0.004, 0.018)], 0.003, 36), deep, middle), *CHROME)
    for side in (-1, 1):
        it.add(towards(lathe([(0, 0), (0.030, 0), (0.026, 0.022), (0, 0.024)], 0.002, 20), deep, 0.88, side * 0.26), *BLUE)
    it.add(letters('WARM & TUMBLE', 0.058).at(0, deep + 0.001, 0.858, yaw=180), *BLUE)
    for x in (-0.33, 0.33):
        for y in (-0.28, 0.28):
            it.add(lathe([(0, 0), (0.03, 0), (0.022, 0.04), (0, 0.04)], 0.002, 12).at(x, y, 0), *DARK)
    # its door hangs open
    hinge = (-hole - 0.05, deep + 0.02, middle)
    ring = lathe([(0.15, 0), (hole + 0.03, 0), (hole + 0.03, 0.022), (0.15, 0.026)], 0.004, 36)
    bowl = lathe([(0, -0.075), (0.09, -0.062), (0.155, 0), (0.155, 0.006), (0.09, -0.056), (0, -0.069)], 0.001, 28)
    swing = lambda shape: towards(shape, 0, 0, -hole - 0.03).at(yaw=-112).at(*hinge)
    it.add(swing(ring), *CHROME)
    it.add(swing(bowl), GLASS)
    it.marker('drum', (0, 0, middle))
    it.solid((-wide, -deep, 0), (wide, deep, middle - hole))
    it.solid((-wide, -deep, middle + hole), (wide, deep, high))
    it.solid((-wide, -deep, middle - hole), (-hole, deep, middle + hole))
    it.solid((hole, -deep, middle - hole), (wide, deep, middle + hole))
    it.solid((-hole, -deep, middle - hole), (hole, -deep + 0.06, middle + hole))
    it.portrait(-25, 6)
    it.save(wear=0.6, dirt=0.5)


def sock():
    """Its other half is never found. Its colour is that of the material `wool`."""
    it = Thing('Sock')
    path = [(0, -0.010, 0.150), (0, -0.010, 0.100), (0, -0.008, 0.045), (0, 0.012, 0.012), (0, 0.060, 0.006), (0, 0.105, 0.008)]
    sizes = [(0.034, 0.020), (0.034, 0.020), (0.032, 0.020), (0.034, 0.026), (0.034, 0.018), (0.024, 0.012)]
    wool, white = (LEATHERY, (0.70, 0.05, 0.06)), (LEATHERY, (0.85, 0.80, 0.70))
    for i in range(8):
        it.add(bar(path, sizes, 14, part=(i / 8, (i + 1) / 8), ends=0.5 if i == 7 else 0.05), *(white if i % 2 else wool))
    it.capsule((0, -0.01, 0.01), (0, -0.01, 0.15), 0.026)
    it.capsule((0, 0, 0.008), (0, 0.12, 0.008), 0.020)
    it.grip((0, -0.010, 0.125))
    it.portrait(-80, 0)
    it.save(wear=0.2)


def desk_buzzer():
    buzzer('DeskBuzzer', 'GATE')


def light_switch():
    buzzer('LightSwitch', 'LIGHTS')


def buzzer(name, word):
    """`part.button` is pressed down."""
    it = Thing(name)
    it.add(bar([(0, -0.075, 0.018), (0, 0.075, 0.018)], (0.060, 0.018), 20, square=7, smooth=1, ends=0.05), *CHROME)
    it.add(lathe([(0.036, 0.030), (0.046, 0.030), (0.044, 0.042), (0.036, 0.043)], 0.002, 24), *DARK)
    it.add(letters(word, 0.028).at(0, 0.058, 0.0365, pitch=90), *RED)
    it.part('part.button', Mesh().add(lathe([(0, 0), (0.034, 0), (0.034, 0.022), (0.026, 0.033), (0, 0.037)], 0.003, 24), *RED), (0, 0, 0.036))
    it.solid((-0.06, -0.075, 0), (0.06, 0.075, 0.036))
    it.portrait(0, -40)
    it.save(wear=0.6)


def serving_tray():
    """Room for four pints."""
    it = Thing('ServingTray')
    it.add(lathe([(0, 0), (0.185, 0), (0.200, 0.018), (0.206, 0.020), (0.202, 0.022), (0.184, 0.005), (0, 0.005)], 0.001, 40), *SILVER)
    it.add(lathe([(0.150, 0.0052), (0.156, 0.0052), (0.156, 0.0064), (0.150, 0.0064)], 0.0003, 40), *RED)
    it.solid((-0.150, -0.150, 0), (0.150, 0.150, 0.006))
    it.solid((-0.200, -0.080, 0), (0.200, 0.080, 0.006))
    it.solid((-0.080, -0.200, 0), (0.080, 0.200, 0.006))
    it.grip((0.19, 0, 0.010))
    it.portrait(0, 30)
    it.save(wear=0.7)


def frying_pan():
    """Its bottom leads when it is swung: `marker.face` is the middle of that, and looks the way it strikes."""
    it = Thing('FryingPan')
    middle, radius = 0.350, 0.115
    iron, worn = (STEELY, (0.045, 0.045, 0.052)), (STEELY, (0.20, 0.20, 0.22))
    bowl = [(0, 0.020), (radius * 0.74, 0.020), (radius * 0.80, 0.012), (radius, -0.030), (radius + 0.005, -0.034), (radius + 0.012, -0.030),
            (radius * 0.86, 0.030), (radius * 0.78, 0.034), (0, 0.034)]
    it.add(towards(lathe(bowl, 0.003, 36), 0, middle), *iron)
    for ring in (0.030, 0.053, 0.075):  # somebody has turned them into its bottom
        it.add(towards(hoop(ring, 0.0013, 32, 6), 0.0342, middle), *worn)
    it.add(bar([(0, -0.020, middle - radius + 0.004), (0, -0.022, middle - radius - 0.030), (0, -0.012, 0.165)],
               [(0.026, 0.007), (0.015, 0.008), (0.013, 0.009)], 14, square=3), *iron)
    it.add(bar([(0, -0.012, 0.175), (0, -0.004, 0.115), (0, -0.002, 0.050), (0, -0.006, -0.012)],
               [(0.015, 0.012), (0.020, 0.016), (0.019, 0.015), (0.016, 0.012)], 16, square=2.6), *RED)
    it.add(towards(hoop(0.008, 0.0026, 16, 8), -0.006, -0.018), *CHROME)
    for x in (-0.013, 0.013):
        it.add(towards(lathe([(0, 0), (0.0055, 0), (0.004, 0.004), (0, 0.005)], 0.001, 12).inside_out(), -0.034, middle - radius + 0.012, x), *CHROME)
    it.marker('face', (0, 0.034, middle))
    it.solid((-radius * 0.72, -0.032, middle - radius * 0.98), (radius * 0.72, 0.034, middle + radius * 0.98))
    it.solid((-radius * 0.98, -0.032, middle - radius * 0.72), (radius * 0.98, 0.034, middle + radius * 0.72))
    it.capsule((0, -0.004, 0), (0, -0.012, 0.225), 0.016)
    it.grip((0, -0.004, 0.075))
    it.portrait(-30, 8)
    it.save(wear=0.5)


ALL = (table_fan, dryer, sock, desk_buzzer, serving_tray, frying_pan, light_switch)
