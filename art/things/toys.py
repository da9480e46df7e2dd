"""What a joke shop sells. Each does one silly thing."""
import math

from kit.craft import *
from kit.materials import *
from kit.model import Material, Mesh
from kit.thing import Thing

STEELS, GILT = (STEELY, (0.38, 0.40, 0.44)), (STEELY, (0.85, 0.52, 0.13))
RED, YELLOW, TEAL, PINK = (POLISHED, (0.60, 0.02, 0.02)), (POLISHED, (0.95, 0.55, 0.01)), (POLISHED, (0.01, 0.24, 0.27)), (POLISHED, (0.85, 0.13, 0.30))
GREEN, BLUE, WHITE, DARK = (POLISHED, (0.05, 0.30, 0.06)), (POLISHED, (0.02, 0.09, 0.45)), (POLISHED, (0.82, 0.78, 0.70)), (RUBBER, (0.03, 0.03, 0.035))
INK, BEECH = (PAINT, (0.02, 0.018, 0.022)), (GRAIN, (0.95, 0.66, 0.36))


def rod(a, b, radius, sides=10):
    return bar([a, b], radius, sides, smooth=1, ends=0.2)


BRONZED = (STEELY, (0.42, 0.22, 0.04))


def cap_gun():
    """`part.magazine` goes up into the grip as it empties."""
    it = Thing('CapGun')
    it.add(slab([(-0.07, 0.01), (-0.05, -0.09), (-0.005, -0.09), (0.005, -0.015), (0.10, -0.015), (0.17, 0.0), (0.17, 0.05), (-0.085, 0.055)], 0.036, 0.008, 0.012), *TEAL)
    it.add(mirrored(slab([(-0.055, -0.005), (-0.042, -0.078), (-0.014, -0.078), (-0.008, -0.005)], 0.006, 0.003, 0.006).at(0.019, 0, 0)), *YELLOW)
    it.add(laid(lathe([(0, 0), (0.021, 0), (0.021, 0.03), (0.030, 0.048), (0.030, 0.058), (0.016, 0.058), (0.014, 0.04), (0, 0.04)], 0.003, 24),
                (0, 0.165, 0.027)), (POLISHED, (0.95, 0.22, 0.01))[0], (0.95, 0.22, 0.01))
    it.add(hoop(0.026, 0.005, 22).at(roll=90).at(0, 0.034, -0.038), *TEAL)
    it.add(both_sides(letters('POP!', 0.028), 0.0186, 0.07, 0.012), *WHITE)
    it.part('part.magazine', Mesh().add(slab([(-0.013, -0.03), (0.013, -0.03), (0.013, 0.05), (-0.013, 0.05)], 0.022, 0.004, 0.004), *RED), (0, -0.029, -0.085))
    it.marker('muzzle', (0, 0.225, 0.027))
    it.solid((-0.02, -0.09, -0.02), (0.02, 0.22, 0.055))
    it.solid((-0.02, -0.06, -0.10), (0.02, 0.0, 0.0))
    it.grip((0, -0.028, -0.045))
    it.portrait(-62, 0, 0)
    it.save(wear=0.5)


def foam_ball():
    """What a cap gun and others shoot."""
    it = Thing('FoamBall')
    it.add(ball(0.026, 36), *YELLOW)
    it.add(hoop(0.0245, 0.0035, 44), *RED)
    it.ball((0, 0, 0), 0.026)
    it.grip((0, -0.012, -0.070))
    it.save(wear=0.2)


def beer_crate():
    """Each `part.row.` holds three bottles, and is gone when they are. They come out at `marker.out`."""
    it = Thing('BeerCrate')
    half, deep, high, wall = 0.19, 0.14, 0.20, 0.012
    for x0, y0, x1, y1 in ((-half, -deep, half, -deep + wall), (-half, deep - wall, half, deep), (-half, -deep, -half + wall, deep),
                           (half - wall, -deep, half, deep)):
        it.add(slab([(y0, 0), (y1, 0), (y1, high), (y0, high)], x1 - x0, 0.004, 0.004).at((x0 + x1) / 2, 0, 0), *YELLOW)
    it.add(slab([(-deep, 0), (deep, 0), (deep, 0.012), (-deep, 0.012)], half * 2, 0.003, 0.003), *YELLOW)
    it.add(letters('LAST ORDERS', 0.055).at(0, -deep - 0.0006, 0.07) + letters('LAST ORDERS', 0.055).at(yaw=180).at(0, deep + 0.0006, 0.07), *RED)
    for number, x in enumerate((-0.125, -0.042, 0.042, 0.125)):
        row = Mesh()
        for y in (-0.085, 0, 0.085):
            row.add(lathe([(0, 0.015), (0.030, 0.015), (0.030, 0.15), (0.012, 0.20), (0.012, 0.222), (0, 0.222)], 0.003, 12).at(0, y, 0), POLISHED,
                    (0.14, 0.05, 0.012))
            row.add(lathe([(0, 0.222), (0.0145, 0.222), (0.0135, 0.230), (0, 0.230)], 0.001, 12).at(0, y, 0), *GILT)
        it.part(f'part.row.{number + 1}', row, (x, 0, 0))
    it.marker('out', (0, 0, 0.34))
    it.solid((-half, -deep, 0), (half, deep, 0.22))
    it.grip((0, -deep, high - 0.02), thumb=(1, 0, 0), hands=('Left',))
    it.grip((0, -deep, high - 0.02), thumb=(-1, 0, 0), hands=('Right',))
    it.save(wear=0.6)


def fortune_ball():
    """Knows everything, once it has been shaken: the window, `part.answer`, takes the colour of fate."""
    it = Thing('FortuneBall')
    it.add(ball(0.075, 34), POLISHED, (0.012, 0.010, 0.02))
    it.add(lathe([(0, 0.064), (0.036, 0.064), (0.036, 0.0705), (0.030, 0.0735), (0, 0.0735)], 0.002, 28), *GILT)
    it.add(lathe([(0, -0.0785), (0.026, -0.0785), (0.045, -0.070), (0.045, -0.058), (0, -0.058)], 0.002, 28), *GILT)
    it.part('part.answer', Mesh().add(lathe([(0, 0.0738), (0.029, 0.0738), (0.024, 0.0785), (0, 0.0795)], 0.001, 24),
                                      Material('answer', emission=0.9, colour=(0.10, 0.16, 0.9))))
    it.add(letters('?', 0.05).at(0, -0.0752, -0.022), *GILT)
    it.ball((0, 0, 0), 0.075)
    it.solid((-0.03, -0.03, -0.0785), (0.03, 0.03, -0.05))
    it.grip((0, -0.01, 0))
    it.portrait(0, 0)
    it.save(wear=0.3)


def moo_box():
    """Turn it over and it says what it is."""
    it = Thing('MooBox')
    it.add(lathe([(0, 0), (0.044, 0), (0.046, 0.003), (0.046, 0.012), (0.046, 0.044), (0.046, 0.076), (0.046, 0.085), (0.044, 0.088), (0, 0.088)], 0.002, 28), *WHITE)
    for angle, z, size in ((40, 0.03, 0.020), (100, 0.06, 0.015), (150, 0.025, 0.022), (215, 0.055, 0.018), (265, 0.022, 0.014), (320, 0.062, 0.017)):
        patch = laid(lathe([(0, 0), (size, 0), *[(size * k, 0.0008) for k in (1, 0.7, 0.35, 0)]], 0, 14,
                           lambda a, z: 1 + 0.2 * math.sin(3 * a + angle)), (0, 0, z), X)
        round_ = lambda p: np.column_stack(((p[:, 0] + 0.0461) * np.cos(p[:, 1] / 0.046), (p[:, 0] + 0.0461) * np.sin(p[:, 1] / 0.046), p[:, 2]))
        it.add(bent(patch, round_).at(yaw=angle), *INK)
    for i in range(6):
        it.add(lathe([(0, 0.0875), (0.004, 0.0875), (0.004, 0.0888), (0, 0.0888)], 0, 10).at(0.022 * math.cos(i * 1.047), 0.022 * math.sin(i * 1.047), 0), *DARK)
    it.add(lathe([(0.0458, 0.0), (0.048, 0.001), (0.048, 0.007), (0.0458, 0.008)], 0.001, 28)
           + lathe([(0.0458, 0.080), (0.048, 0.081), (0.048, 0.087), (0.0458, 0.088)], 0.001, 28), *RED)
    it.marker('mouth', (0, 0, 0.09))
    it.capsule((0, 0, 0), (0, 0, 0.088), 0.046)
    it.grip((0, 0, 0.044))
    it.save(wear=0.3)


def alarm_clock():
    """`part.hammer` beats between the bells."""
    it = Thing('AlarmClock')
    it.add(laid(lathe([(0, -0.026), (0.062, -0.026), (0.066, -0.020), (0.066, 0.020), (0.060, 0.026), (0.054, 0.026), (0.054, 0.018), (0, 0.018)],
                      0.003, 34), (0, 0, 0.078), -Y), *RED)
    it.add(laid(lathe([(0, 0), (0.0535, 0), (0.0535, 0.0012), (0, 0.0012)], 0, 30), (0, -0.0185, 0.078), -Y), *WHITE)
    for i in range(12):
        a = i * math.pi / 6
        it.add(slab([(-0.0016, 0.040), (0.0016, 0.040), (0.0016, 0.048 + 0.002 * (i % 3 == 0)), (-0.0016, 0.048)], 0.0012, 0,
                    0).at(yaw=-90).at(roll=math.degrees(a)).at(0, -0.0204, 0.078), *INK)
    it.add(rod((0, -0.0215, 0.078), (0.020, -0.0215, 0.096), 0.0024) + rod((0, -0.0225, 0.078), (-0.012, -0.0225, 0.112), 0.0018), *INK)
    for x in (-0.034, 0.034):
        it.add(laid(lathe([(0, 0.004), (0.027, -0.004), (0.030, -0.004), (0.026, 0.008), (0.012, 0.019), (0, 0.020)], 0.002, 22), (x, 0, 0.155), (x * 9, 0, 1)), *GILT)
        it.add(rod((x * 1.3, 0, 0.022), (x * 1.7, 0, 0.004), 0.006), *GILT)
    it.part('part.hammer', Mesh().add(rod((0, 0, -0.020), (0, 0, 0.012), 0.0025), *STEELS).add(ball(0.0075, 12).at(0, 0, 0.015), *STEELS), (0, 0, 0.158))
    it.solid((-0.066, -0.028, 0), (0.066, 0.028, 0.18))
    it.grip((0, 0.0, 0.08))
    it.falls_apart(8)
    it.save(wear=0.5)


def magnet():
    """Pulls what is of metal, as long as one holds it."""
    it = Thing('Magnet')
    bow = [(math.cos(a) * 0.055, 0, math.sin(a) * 0.055 + 0.06) for a in np.linspace(0, math.pi, 9)]
    path = [(0.055, 0, -0.02), (0.055, 0, 0.02), *bow, (-0.055, 0, 0.02), (-0.055, 0, -0.02)]
    it.add(bar(path, [(0.015, 0.019)] * len(path), 12, 4, smooth=2, ends=0.01), *RED)
    for x in (-0.055, 0.055):
        it.add(slab([(-0.0155, -0.055), (0.0155, -0.055), (0.0155, -0.02), (-0.0155, -0.02)], 0.039, 0.003, 0.003).at(x, 0, 0), *STEELS)
    it.marker('pull', (0, 0, -0.06), (0, 0, -1))
    it.solid((-0.075, -0.017, -0.055), (-0.035, 0.017, 0.08))
    it.solid((0.035, -0.017, -0.055), (0.075, 0.017, 0.08))
    it.solid((-0.075, -0.017, 0.08), (0.075, 0.017, 0.135))
    it.grip((0, 0, 0.115), thumb=(0, 1, 0), forearm=(0, 0, -1))
    it.portrait(-20, 0, 0)
    it.save(wear=0.6)


def jack_in_the_box():
    """`part.jack` waits below `part.lid`."""
    it = Thing('JackInTheBox')
    half, high = 0.075, 0.14
    for i, paint in enumerate((RED, YELLOW, RED, YELLOW)):
        it.add(slab([(-half, 0), (half, 0), (half, high), (-half, high)], 0.008, 0.003, 0.003).at(half - 0.004, 0, 0).at(yaw=i * 90), *paint)
        it.add(slab([(x * 0.040, 0.07 + z * 0.040) for x, z in star()], 0.0012, 0, 0).at(half + 0.0006, 0, 0).at(yaw=i * 90), *WHITE)
    it.add(slab([(-half, 0), (half, 0), (half, 0.006), (-half, 0.006)], half * 2, 0.002, 0.002), *BLUE)
    lid = slab([(-half * 2, -0.004), (0, -0.004), (0, 0.004), (-half * 2, 0.004)], half * 2 + 0.006, 0.003, 0.003)
    it.part('part.lid', Mesh().add(lid, *BLUE), (0, half, high + 0.004))
    jack = Mesh()
    coil = [(0.022 * math.cos(a), 0.022 * math.sin(a), -0.045 + a * 0.0021) for a in np.linspace(0, 6 * math.pi, 40)]
    jack.add(bar(coil, 0.0028, 6, smooth=1), *STEELS)
    jack.add(ball(0.042, 22), PAINT, (0.86, 0.62, 0.46)).add(ball(0.012, 12).at(0, -0.043, 0), *RED)
    for x in (-0.016, 0.016):
        jack.add(ball(0.0065, 10).at(x, -0.036, 0.014), *INK).add(ball(0.022, 14).at(x * 2.6, 0, 0.012), POLISHED, (0.95, 0.28, 0.01))
    jack.add(bar([(-0.020, -0.037, -0.012), (0, -0.040, -0.022), (0.020, -0.037, -0.012)], 0.0035, 7), *RED)
    jack.add(lathe([(0, 0.034), (0.030, 0.028), (0, 0.10)], 0.002, 18), *BLUE).add(ball(0.010, 10).at(0, 0, 0.10), *YELLOW)
    it.part('part.jack', jack, (0, 0, 0.045))
    it.solid((-half, -half, 0), (half, half, high + 0.008))
    it.grip((0, -half + 0.01, 0.06))
    it.portrait(25, 0, 0)
    it.save(wear=0.4)


def rubber_duck():
    it = Thing('RubberDuck')
    it.add(bent(ball(0.060, 26), lambda p: p * (0.95, 1.25, 0.80)
                + np.column_stack((0 * p[:, 0], 0 * p[:, 0], 0.35 * np.maximum(-p[:, 1] - 0.02, 0)))).at(0, 0, 0.046), *YELLOW)
    it.add(ball(0.038, 22).at(0, 0.034, 0.110), *YELLOW)
    it.add(ball(0.019, 14, 0.4).scaled(1, 1.1, 1).at(0, 0.074, 0.105), POLISHED, (0.92, 0.20, 0.01))
    for x in (-0.019, 0.019):
        it.add(ball(0.0062, 10).at(x, 0.062, 0.122), *INK)
        it.add(slab([(-0.045, 0.045), (0.018, 0.030), (0.024, 0.058), (-0.02, 0.070), (-0.052, 0.072)], 0.012, 0.005, 0.012).at(x * 2.9, 0, 0),
               POLISHED, (0.90, 0.46, 0.01))
    it.solid((-0.040, -0.055, 0), (0.040, 0.045, 0.085))
    it.ball((0, 0.034, 0.110), 0.036)
    it.grip((0, -0.005, 0.05))
    it.portrait(-130)
    it.save(wear=0.1, dirt=0.5)


def robot():
    """Walks when it has been wound up; `part.key` turns."""
    it = Thing('TinRobot')
    it.add(slab([(-0.032, 0.055), (0.032, 0.055), (0.032, 0.140), (-0.032, 0.140)], 0.080, 0.006, 0.008), *TEAL)
    it.add(slab([(-0.026, 0.148), (0.026, 0.148), (0.026, 0.200), (-0.026, 0.200)], 0.058, 0.006, 0.008), *STEELS)
    it.add(rod((0, 0, 0.138), (0, 0, 0.150), 0.012) + rod((0, 0, 0.198), (0, 0, 0.222), 0.0025), *GILT)
    it.add(ball(0.007, 10).at(0, 0, 0.224), *RED)
    for x in (-0.014, 0.014):
        it.add(laid(lathe([(0, 0), (0.009, 0), (0.008, 0.005), (0, 0.006)], 0.001, 14), (x, 0.026, 0.180)),
               Material('eyes', emission=1.2, colour=(1, 0.55, 0.08)))
    for x in (-0.024, 0.024):
        it.add(slab([(-0.030, 0), (0.042, 0), (0.042, 0.018), (0.010, 0.024), (0.010, 0.058), (-0.020, 0.058), (-0.030, 0.02)], 0.034, 0.004, 0.004).at(x, 0, 0), *STEELS)
        it.add(bar([(x * 1.75, 0, 0.125), (x * 2.3, 0.006, 0.095), (x * 2.2, 0.032, 0.075)], 0.010, 10), *RED)
    it.add(letters('M-3', 0.022).at(yaw=180).at(0, 0.0326, 0.100), *WHITE)
    key = Mesh().add(rod((0, 0, 0), (0, -0.018, 0), 0.004), *GILT)
    key.add(hoop(0.012, 0.003, 16).at(roll=90).at(0, -0.022, 0.013), *GILT).add(hoop(0.012, 0.003, 16).at(roll=90).at(0, -0.022, -0.013), *GILT)
    it.part('part.key', key, (0, -0.032, 0.100))
    it.solid((-0.045, -0.034, 0), (0.045, 0.042, 0.14))
    it.solid((-0.030, -0.028, 0.14), (0.030, 0.028, 0.20))
    it.grip((0, 0, 0.095))
    it.falls_apart(9)
    it.portrait(150)
    it.save(wear=0.6)


def plunger():
    """For drains and foreheads."""
    it = Thing('Plunger')
    it.add(lathe([(0, 0.055), (0.0105, 0.055), (0.0115, 0.30), (0.0130, 0.42), (0, 0.425)], 0.003, 14), *BEECH)
    it.add(lathe([(0, 0.044), (0.048, 0.026), (0.058, 0), (0.064, 0), (0.062, 0.006), (0.050, 0.036), (0.024, 0.050), (0.020, 0.066), (0, 0.060)],
                 0.004, 28), RUBBER, (0.42, 0.015, 0.012))
    it.marker('tip', (0, 0, 0.0), (0, 0, -1))
    it.capsule((0, 0, 0.05), (0, 0, 0.425), 0.013)
    it.solid((-0.045, -0.045, 0), (0.045, 0.045, 0.05))
    it.grip((0, 0, 0.30), thumb=(0, 0, -1), forearm=(0, 1, 0))
    it.breaks(6, inside=(GRAIN, (0.95, 0.80, 0.58)), seed=4, stretch=(1, 1, 1))
    it.save(wear=0.5)


def cushion():
    """Sits there and waits."""
    it = Thing('WhoopeeCushion')
    it.add(lathe([(0, 0.004), (0.075, 0.006), (0.092, 0.018), (0.075, 0.034), (0, 0.040)], 0.008, 30, lambda a, z: 1 + 0.015 * math.sin(a * 9)),
           RUBBER, (0.62, 0.07, 0.10))
    it.add(slab([(0.082, 0.012), (0.130, 0.010), (0.135, 0.024), (0.082, 0.026)], 0.040, 0.006, 0.006), RUBBER, (0.62, 0.07, 0.10))
    it.add(letters('PFFT', 0.034).at(pitch=-90).at(0, -0.014, 0.0412), *INK)
    it.marker('mouth', (0, 0.138, 0.018))
    it.solid((-0.075, -0.075, 0), (0.075, 0.075, 0.036))
    it.grip((0, -0.085, 0.018), thumb=(-1, 0, 0), hands=('Right',))
    it.grip((0, -0.085, 0.018), thumb=(1, 0, 0), hands=('Left',))
    it.portrait(20, 0)
    it.save(wear=0.2)


def spider():
    """Of rubber. Nobody waits to find out."""
    it = Thing('Spider')
    it.add(ball(0.040, 20, 0.75).at(0, -0.030, 0.040) + ball(0.022, 16, 0.8).at(0, 0.020, 0.036), RUBBER, (0.035, 0.030, 0.045))
    it.add(slab([(x * 0.030, z * 0.034) for x, z in ((0, 1), (0.35, 0), (0, -1), (-0.35, 0))], 0.001, 0,
                0).at(yaw=-90).at(pitch=-70).at(0, -0.030, 0.0700), *RED)
    for s in (-1, 1):
        it.add(ball(0.0055, 10).at(s * 0.008, 0.038, 0.043), *RED)
        for i, y in enumerate((0.030, 0.016, 0.002, -0.012)):
            out = (i - 1.2) * -0.045
            it.add(bar([(s * 0.014, y, 0.036), (s * 0.055, y + out * 0.6, 0.072), (s * 0.085, y + out, 0.030), (s * 0.098, y + out * 1.2, 0.002)],
                       [0.006, 0.005, 0.004, 0.002], 7), RUBBER, (0.035, 0.030, 0.045))
    it.solid((-0.075, -0.065, 0), (0.075, 0.050, 0.060))
    it.grip((0, -0.01, 0.045))
    it.portrait(155)
    it.save(wear=0.1)


def cactus():
    """Everybody wants to touch it once."""
    it = Thing('Cactus')
    it.add(lathe([(0, 0), (0.040, 0), (0.052, 0.070), (0.058, 0.070), (0.058, 0.086), (0.050, 0.086), (0.048, 0.076), (0, 0.076)], 0.003, 24), PAINT,
           (0.50, 0.14, 0.06))
    ribs = lambda a, z: 0.90 + 0.10 * abs(math.cos(a * 6))
    it.add(lathe([(0, 0.074), (0.034, 0.080), (0.040, 0.14), (0.036, 0.21), (0.020, 0.238), (0, 0.243)], 0.004, 48, ribs), *GREEN)
    it.add(bar([(0.034, 0, 0.130), (0.072, 0, 0.135), (0.078, 0, 0.195)], [0.013, 0.016, 0.014], 12)
           + bar([(-0.034, 0, 0.155), (-0.064, 0, 0.160), (-0.068, 0, 0.205)], [0.012, 0.014, 0.012], 12), *GREEN)
    for i in range(54):
        a, z = i * 2.4, 0.09 + 0.13 * (i / 54)
        out = np.array((math.cos(a), math.sin(a), 0.25))
        it.add(rod(out * 0.036 * (1, 1, 0) + (0, 0, z), out * 0.048 * (1, 1, 0) + (0, 0, z + 0.003), 0.0007, 4), *WHITE)
    it.add(lathe([(0, 0.240), (0.012, 0.243), (0.020, 0.256), (0, 0.250)], 0.001, 20, lambda a, z: 0.8 + 0.2 * math.cos(a * 5)), *PINK)
    it.solid((-0.05, -0.05, 0), (0.05, 0.05, 0.08))
    it.capsule((0, 0, 0.08), (0, 0, 0.243), 0.04)
    it.grip((0, 0, 0.04))
    it.breaks(9, inside=(PAINT, (0.25, 0.12, 0.06)), seed=5)
    it.save(wear=0.2)


def candle():
    """Sets fire to what is held into it."""
    it = Thing('Candle')
    it.add(lathe([(0, 0), (0.050, 0), (0.056, 0.004), (0.056, 0.010), (0.022, 0.014), (0.020, 0.030), (0, 0.030)], 0.002, 26), *GILT)
    it.add(hoop(0.018, 0.0045, 18).at(roll=90).at(0, -0.068, 0.018), *GILT)
    it.add(lathe([(0, 0.026), (0.016, 0.026), (0.0165, 0.150), (0.013, 0.156), (0, 0.153)], 0.002, 20,
                 lambda a, z: 1 + (0.09 * max(0, math.sin(a * 3 + 1)) if z > 0.11 else 0)), POLISHED, (0.85, 0.72, 0.52))
    it.add(rod((0, 0, 0.150), (0.001, 0, 0.164), 0.0014, 6), *INK)
    it.marker('flame', (0.001, 0, 0.166), (0, 0, 1))
    it.capsule((0, 0, 0.01), (0, 0, 0.155), 0.018)
    it.solid((-0.045, -0.045, 0), (0.045, 0.045, 0.012))
    it.grip((0, -0.068, 0.03))
    it.save(wear=0.4)


def hole():
    """Black, round, and to be laid where it is needed."""
    it = Thing('PortableHole')
    it.add(lathe([(0, 0), (0.40, 0), (0.42, 0.004), (0.40, 0.008), (0, 0.008)], 0.002, 44, lambda a, z: 1 + 0.02 * math.sin(a * 5)), *INK)
    it.add(lathe([(0.385, 0.0079), (0.405, 0.0082), (0.405, 0.0095), (0.385, 0.0095)], 0.0005, 44, lambda a, z: 1 + 0.02 * math.sin(a * 5)), *WHITE)
    it.solid((-0.30, -0.30, 0), (0.30, 0.30, 0.009))
    it.grip((0, -0.40, 0.004), thumb=(1, 0, 0), hands=('Left',))
    it.grip((0, -0.40, 0.004), thumb=(-1, 0, 0), hands=('Right',))
    it.portrait(0, 60)
    it.save()


def cups():
    """Where is the pea? `part.cup.1` to `.3`, and `part.pea`."""
    it = Thing('ThreeCups')
    it.add(slab([(-0.060, 0), (0.060, 0), (0.060, 0.014), (-0.060, 0.014)], 0.34, 0.004, 0.012), *BEECH)
    it.add(slab([(-0.052, 0.0135), (0.052, 0.0135), (0.052, 0.0155), (-0.052, 0.0155)], 0.325, 0.0005, 0.01), RUBBER, (0.015, 0.13, 0.05))
    cup = lathe([(0.034, 0), (0.038, 0.001), (0.038, 0.006), (0.034, 0.010), (0.026, 0.072), (0, 0.074), (0, 0.070), (0.023, 0.068), (0.031, 0.004), (0.034, 0)], 0.002, 24)
    for i in range(3):
        it.part(f'part.cup.{i + 1}', Mesh().add(cup, *RED).add(lathe([(0.0318, 0.026), (0.0335, 0.027), (0.0320, 0.034), (0.0305, 0.034)], 0.0005,
            24), *GILT), ((i - 1) * 0.105, 0, 0.0155))
    it.part('part.pea', Mesh().add(ball(0.011, 14), *GREEN), (0, 0, 0.0270))
    it.solid((-0.17, -0.06, 0), (0.17, 0.06, 0.0155))
    it.solid((-0.14, -0.035, 0.0155), (0.14, 0.035, 0.085))
    it.grip((0, -0.055, 0.01), thumb=(1, 0, 0), hands=('Left',))
    it.grip((0, -0.055, 0.01), thumb=(-1, 0, 0), hands=('Right',))
    it.save(wear=0.4)


def sparkler():
    it = Thing('Sparkler')
    it.add(rod((0, 0, 0), (0, 0, 0.30), 0.0028, 9), *GILT)
    it.add(lathe([(0, 0.105), (0.0058, 0.110), (0.0066, 0.285), (0, 0.294)], 0.001, 14, lambda a, z: 1 + 0.14 * math.sin(z * 900 + a * 3)), PAINT,
           (0.035, 0.03, 0.04))
    random = np.random.default_rng(5)
    for i in range(70):
        a, z = i * 2.4, random.uniform(0.115, 0.284)
        it.add(ball(random.uniform(0.0007, 0.0014), 6).at(0.0064 * math.cos(a), 0.0064 * math.sin(a), z), *(WHITE if i % 3 else GILT))
    it.marker('flame', (0, 0, 0.29), (0, 0, 1))
    it.capsule((0, 0, 0), (0, 0, 0.30), 0.006)
    it.grip((0, 0, 0.035))
    it.save()


def laser():
    """`part.dot` lies where it points."""
    it = Thing('LaserPointer')
    it.add(laid(lathe([(0, 0), (0.0105, 0), (0.0125, 0.004), (0.0125, 0.125), (0.0095, 0.134), (0.0095, 0.142), (0.0045, 0.142), (0, 0.138)], 0.0015,
                      20), (0, -0.07, 0)), STEELY, (0.03, 0.03, 0.04))
    it.add(laid(lathe([(0.0122, 0.044), (0.0134, 0.045), (0.0134, 0.054), (0.0122, 0.055)], 0.001, 20), (0, -0.07, 0)), *GILT)
    it.add(rod((0, 0.020, 0.011), (0, 0.020, 0.0155), 0.0048), *RED)
    it.marker('muzzle', (0, 0.073, 0))
    it.part('part.dot', Mesh().add(ball(0.012, 12), Material('dot', emission=4.0, colour=(1, 0.02, 0.02))), (0, 0.075, 0))
    it.capsule((0, -0.07, 0), (0, 0.072, 0), 0.0125)
    it.grip((0, -0.042, -0.056))
    it.portrait(-65, 12)
    it.save(wear=0.5)


def horseshoe():
    """Flies to the target a little by itself."""
    it = Thing('Horseshoe')
    bow = [(math.cos(a) * 0.058, math.sin(a) * 0.066, 0.006) for a in np.linspace(-0.9, math.pi + 0.9, 19)]
    it.add(bar(bow, [(0.006, 0.0155)] * len(bow), 10, 4, smooth=2, ends=0.3), STEELY, (0.22, 0.21, 0.22))
    for a in (-0.3, 0.25, 0.8, math.pi - 0.8, math.pi - 0.25, math.pi + 0.3):
        it.add(lathe([(0, 0), (0.0042, 0), (0.0042, 0.0132), (0, 0.0136)], 0.0006, 10).at(math.cos(a) * 0.058, math.sin(a) * 0.066, 0), *INK)
    it.solid((-0.072, -0.055, 0), (-0.040, 0.05, 0.012))
    it.solid((0.040, -0.055, 0), (0.072, 0.05, 0.012))
    it.solid((-0.05, 0.045, 0), (0.05, 0.082, 0.012))
    it.grip((0, 0.066, 0.006))
    it.portrait(0, 60)
    it.save(wear=0.9)


def popper():
    """Pull, and there is a party."""
    it = Thing('PartyPopper')
    cone = [(0, -0.050), (0.010, -0.050), (0.0125, -0.020), (0.0135, 0.030), (0.044, 0.095), (0.047, 0.125), (0.041, 0.125), (0, 0.108)]
    it.add(laid(lathe(cone, 0.002, 28), (0, 0, 0)), *PINK)      # long enough to be seen before the fist
    for y, r in ((-0.02, 0.0134), (0.022, 0.0141), (0.120, 0.0475)):
        it.add(laid(lathe([(r - 0.002, 0), (r, 0.0005), (r, 0.005), (r - 0.002, 0.0055)], 0.0004, 28), (0, y, 0)), *GILT)
    it.add(bar([(0, -0.050, 0), (0.004, -0.070, -0.006), (-0.002, -0.092, -0.018)], 0.0014, 5), *WHITE)
    it.add(laid(lathe([(0.0270, 0.060), (0.0285, 0.060), (0.0369, 0.078), (0.0354, 0.078)], 0.0004, 28), (0, 0, 0)), *YELLOW)
    it.marker('muzzle', (0, 0.128, 0))
    it.capsule((0, -0.050, 0), (0, 0.120, 0), 0.022)
    it.grip((0, -0.015, 0))
    it.portrait(-60, 15)
    it.save(wear=0.2)


def puffer_fish():
    """Takes everything to heart."""
    it = Thing('PufferFish')
    it.add(ball(0.055, 28, 0.92), POLISHED, (0.90, 0.52, 0.08))
    it.add(bent(ball(0.0545, 24, 0.90), lambda p: np.column_stack((p[:, 0], p[:, 1], np.minimum(p[:, 2], -0.012)))).at(0, 0, -0.0012), *WHITE)
    for i in range(46):
        z = 0.9 - 1.8 * (i + 0.5) / 46
        r, a = math.sqrt(1 - z * z), i * 2.39996
        way = np.array((r * math.cos(a), r * math.sin(a), z * 0.92))
        if way[1] < 0.82:
            it.add(laid(lathe([(0, 0), (0.0042, 0), (0, 0.013)], 0, 6), way * 0.0545, way), POLISHED, (0.70, 0.28, 0.03))
    for s in (-1, 1):
        it.add(ball(0.015, 16).at(s * 0.026, 0.042, 0.020), *WHITE)
        it.add(ball(0.0075, 12).at(s * 0.028, 0.054, 0.022), *INK)
        it.add(slab([(-0.018, -0.010), (0.006, -0.016), (0.010, 0.012), (-0.022, 0.016)], 0.004, 0.0015, 0.008).at(s * 0.060, 0, 0, yaw=s * 50), *YELLOW)
    it.add(hoop(0.0085, 0.0045, 16).at(roll=90).at(yaw=90).at(0, 0.056, -0.006), *PINK)
    it.add(slab([(-0.050, 0), (-0.080, 0.026), (-0.074, 0), (-0.080, -0.026)], 0.005, 0.002, 0.005), *YELLOW)
    it.ball((0, 0, 0), 0.055)
    it.grip((0, -0.02, 0))
    it.portrait(150)
    it.falls_apart(8)
    it.save(wear=0.1, dirt=0.6)


def facets(heights, radii, around=9):
    """Panes of four colours in turn, each with an edge of its own."""
    shade, colours = Mesh(), ((0.95, 0.10, 0.28), (0.10, 0.42, 0.95), (0.16, 0.80, 0.25), (0.98, 0.58, 0.08))
    corner = lambda level, i: np.array((radii[level] * math.cos(i * math.tau / around), radii[level] * math.sin(i * math.tau / around), heights[level]))
    for level in range(len(heights) - 1):
        for i in range(around):
            pane = np.array([corner(level, i), corner(level, i + 1), corner(level + 1, i + 1), corner(level + 1, i)])
            out = unit(np.cross(pane[1] - pane[0], pane[3] - pane[0]))
            flat = Patch(pane, np.tile(out, (4, 1)), pane[:, (0, 2)], np.array([(0, 1, 2), (0, 2, 3)]))
            shade.add(Shape([flat]), Material('shade', roughness=0.15), colours[(i + level * 2) % 4])
    return shade


def party_lamp():
    """All of them do the same at the same time. The shade is of the material `shade`."""
    it = Thing('PartyLamp')
    it.add(lathe([(0, 0), (0.040, 0), (0.044, 0.006), (0.040, 0.018), (0.012, 0.026), (0.010, 0.05), (0, 0.05)], 0.002, 26), *GILT)
    it.part('part.shade', facets([0.046, 0.056, 0.078, 0.104, 0.130, 0.147], [0.010, 0.034, 0.046, 0.046, 0.034, 0.008]))
    it.add(ball(0.007, 10).at(0, 0, 0.152), *GILT)
    it.capsule((0, 0, 0), (0, 0, 0.15), 0.042)
    it.grip((0, 0, 0.03))
    it.breaks(8, seed=3)
    it.save(wear=0.3)


def buzzer():
    """For shaking hands with."""
    it = Thing('JoyBuzzer')
    it.add(lathe([(0, 0), (0.034, 0), (0.037, 0.004), (0.037, 0.016), (0.032, 0.021), (0, 0.022)], 0.002, 28), *STEELS)
    it.add(lathe([(0, 0.020), (0.011, 0.020), (0.011, 0.027), (0.008, 0.030), (0, 0.031)], 0.001, 18), *RED)
    it.add(slab([(x * 0.022, z * 0.022) for x, z in BOLT], 0.001, 0, 0).at(yaw=-90).at(pitch=-90).at(0.0215, 0, 0.0222), *YELLOW)
    it.add(hoop(0.013, 0.0028, 16).at(roll=90).at(0, 0, -0.012), *STEELS)
    it.marker('tip', (0, 0, 0.031), (0, 0, 1))
    it.capsule((0, 0, 0), (0, 0, 0.030), 0.037)
    it.grip((0, 0, 0), thumb=(0, 1, 0), forearm=(0, 0, -1))
    it.portrait(0, 45)
    it.save(wear=0.6)


def piggy_bank():
    """Gives back what was saved, if it is turned over and shaken; or all at once."""
    it = Thing('PiggyBank')
    it.add(ball(0.062, 28, 0.92).scaled(1, 1.25, 1).at(0, 0, 0.075), *PINK)
    it.add(laid(lathe([(0, 0), (0.021, 0), (0.023, 0.012), (0.019, 0.018), (0, 0.018)], 0.003, 20), (0, 0.068, 0.080)), *PINK)
    for s in (-1, 1):
        it.add(ball(0.0038, 8).at(s * 0.008, 0.0865, 0.080) + ball(0.0052, 10).at(s * 0.026, 0.060, 0.104), *INK)
        it.add(slab([(-0.006, 0), (0.020, 0), (0.010, 0.030)], 0.010, 0.003, 0.005).at(s * 0.030, 0.030, 0.122, roll=s * 25), *PINK)
        for y in (-0.038, 0.038):
            it.add(lathe([(0, 0), (0.015, 0), (0.016, 0.012), (0.022, 0.046), (0, 0.046)], 0.003, 18).at(s * 0.028, y * 0.86, 0), *PINK)
    it.add(bar([(0, -0.076, 0.085), (0.008, -0.088, 0.094), (-0.004, -0.092, 0.102), (0.003, -0.098, 0.096)], 0.0036, 8), *PINK)
    it.add(slab([(-0.020, 0.1290), (0.020, 0.1290), (0.020, 0.1335), (-0.020, 0.1335)], 0.005, 0, 0), *INK)
    it.marker('muzzle', (0, 0, 0.136), (0, 0, 1))
    it.solid((-0.050, -0.065, 0), (0.050, 0.070, 0.125))
    it.grip((0, -0.01, 0.07))
    it.breaks(12, seed=7)
    it.portrait(140)
    it.save(wear=0.1, dirt=0.6)


def coin():
    it = Thing('Coin')
    it.add(lathe([(0, 0), (0.015, 0), (0.0165, 0.0012), (0.0165, 0.0030), (0.015, 0.0042), (0, 0.0042)], 0.0006, 22), *GILT)
    it.add(letters('1', 0.018).at(0, 0, -0.009).at(pitch=-90).at(0, 0, 0.0045), *BRONZED)
    it.solid((-0.014, -0.014, 0), (0.014, 0.014, 0.0042))
    it.grip((0, -0.068, 0.006), thumb=(0, 1, 0), forearm=(0, 0, -1))  # on the thumb: heads or tails
    it.portrait(0, 68)
    it.save(wear=0.7)


def clown_nose():
    """Fits everybody."""
    it = Thing('ClownNose')
    it.add(ball(0.030, 24), POLISHED, (0.72, 0.012, 0.012))
    it.add(bar([(-0.028, -0.006, 0), (-0.05, -0.03, 0), (0, -0.055, 0), (0.05, -0.03, 0), (0.028, -0.006, 0)], 0.0012, 5), *WHITE)
    it.ball((0, 0, 0), 0.030)
    it.marker('wear', (0, -0.020, 0))
    it.grip((0, -0.012, -0.068))
    it.save(wear=0.0, dirt=0.3)


def pinata():
    """Beat it until it gives in. Hangs by `marker.string`."""
    it = Thing('Pinata')
    stripes = (PINK, YELLOW, TEAL, (POLISHED, (0.9, 0.22, 0.01)))
    frill = lambda a, z: 1 + 0.05 * math.sin(a * 26 + z * 700)
    for i in range(9):
        y0, y1 = -0.14 + i * 0.031, -0.14 + (i + 1) * 0.031
        r0, r1 = (0.070 * math.sqrt(max(1 - (y / 0.165) ** 2, 0.05)) for y in (y0, y1))
        it.add(laid(lathe([(0, y0), (r0 + 0.004, y0), (r1 + 0.010, y1), (0, y1)], 0.001, 40, frill), (0, 0, 0.19)), *stripes[i % 4])
    for i in range(3):
        it.add(lathe([(0, 0.20 + i * 0.028), (0.040 - i * 0.003, 0.20 + i * 0.028), (0.034 - i * 0.003, 0.232 + i * 0.028), (0, 0.232 + i * 0.028)],
                     0.001, 34, frill).at(0, 0.120, 0), *stripes[(i + 1) % 4])
    it.add(laid(lathe([(0, 0), (0.036, 0), (0.030, 0.075), (0, 0.080)], 0.004, 34, frill), (0, 0.110, 0.285)), *stripes[0])
    for s in (-1, 1):
        it.add(lathe([(0, 0), (0.010, 0.004), (0, 0.055)], 0.001, 10).at(s * 0.020, 0.105, 0.305, roll=s * 14), *TEAL)
        it.add(ball(0.0072, 10).at(s * 0.031, 0.150, 0.300), *INK)
        for k, y in enumerate((-0.085, 0.075)):
            for j in range(4):
                it.add(lathe([(0, j * 0.036), (0.023, j * 0.036), (0.017, (j + 1) * 0.036), (0, (j + 1) * 0.036)], 0.001, 22, frill).at(s * 0.036, y, 0), *stripes[(j + k) % 4])
    it.add(hoop(0.012, 0.003, 14).at(roll=90).at(0, 0, 0.272), *STEELS)
    it.marker('string', (0, 0, 0.284))
    it.solid((-0.070, -0.13, 0.12), (0.070, 0.13, 0.27))
    it.solid((-0.04, 0.08, 0.25), (0.04, 0.19, 0.32))
    for x in (-0.036, 0.036):
        for y in (-0.085, 0.075):
            it.capsule((x, y, 0), (x, y, 0.15), 0.02)
    it.grip((0, 0, 0.26), thumb=(0, 1, 0))
    it.falls_apart(12)
    it.portrait(120)
    it.save(wear=0.1, dirt=0.5)


def saucer():
    """From far away. `part.ring` turns."""
    it = Thing('Saucer')
    it.add(lathe([(0, 0), (0.030, 0), (0.050, 0.012), (0.115, 0.030), (0.118, 0.035), (0.060, 0.052), (0, 0.054)], 0.003, 40), *STEELS)
    it.add(lathe([(0, 0.052), (0.048, 0.053), (0.042, 0.080), (0.022, 0.096), (0, 0.100)], 0.003, 26),
           Material('dome', colour=(0.10, 0.45, 0.30), roughness=0.05, alpha=0.45))
    it.add(ball(0.020, 16, 1.2).at(0, 0, 0.066), POLISHED, (0.18, 0.55, 0.08))
    for s in (-1, 1):
        it.add(ball(0.0075, 10, 1.4).at(s * 0.008, 0.016, 0.070), *INK)
    ring = Mesh()
    for i in range(10):
        a = i * math.pi / 5
        ring.add(ball(0.0075, 10).at(0.096 * math.cos(a), 0.096 * math.sin(a), 0),
                 Material(f'light{i % 2}', emission=1.5, colour=((1, 0.5, 0.02), (0.05, 0.8, 0.9))[i % 2]))
    it.part('part.ring', ring, (0, 0, 0.040))
    it.solid((-0.085, -0.085, 0.008), (0.085, 0.085, 0.05))
    it.ball((0, 0, 0.055), 0.044)
    it.grip((0, -0.10, 0.034), thumb=(1, 0, 0), hands=('Left',))
    it.grip((0, -0.10, 0.034), thumb=(-1, 0, 0), hands=('Right',))
    it.falls_apart(8)
    it.portrait(0, 12)
    it.save(wear=0.5)


def bow():
    """Stands; shoots along y. The string goes from `marker.top` over `marker.nock` to `marker.bottom`."""
    it = Thing('ToyBow')
    line = [(0, -0.045, -0.470), (0, -0.130, -0.455), (0, -0.135, -0.385), (0, -0.030, -0.235), (0, 0.052, -0.110), (0, 0.046, 0), (0, 0.052, 0.110),
            (0, -0.030, 0.235), (0, -0.135, 0.385), (0, -0.130, 0.455), (0, -0.045, 0.470)]
    size = [(0.008, 0.008), (0.012, 0.011), (0.016, 0.014), (0.020, 0.017), (0.018, 0.020), (0.0165, 0.021), (0.018, 0.020), (0.020, 0.017),
            (0.016, 0.014), (0.012, 0.011), (0.008, 0.008)]
    for a, b, paint in ((0, 9, RED), (9, 11, WHITE), (11, 16, YELLOW), (16, 24, TEAL), (24, 29, YELLOW), (29, 31, WHITE), (31, 40, RED)):
        it.add(bar(line, size, 12, 2.8, part=(a / 40, b / 40), ends=0.8 if a == 0 or b == 40 else 0.01), *paint)
    it.add(lathe([(0.0175, -0.060), (0.0215, -0.058), (0.0215, 0.058), (0.0175, 0.060), (0.0175, -0.060)], 0.003, 16,
                 lambda a, z: 1 + 0.07 * math.sin(z * 420 + a)).scaled(1.1, 1.28, 1).at(0, 0.048, 0), *TEAL)
    for z in (-0.066, 0.066):
        it.add(lathe([(0.0175, -0.005), (0.0225, -0.004), (0.0225, 0.004), (0.0175, 0.005), (0.0175, -0.005)], 0.001,
                     16).scaled(1.15, 1.3, 1).at(0, 0.049, z), *GILT)
    it.add(rod((0.012, 0.052, 0.072), (0.034, 0.052, 0.072), 0.0045), *GILT)
    it.marker('top', (0, -0.118, 0.462))
    it.marker('bottom', (0, -0.118, -0.462))
    it.marker('nock', (0.018, -0.130, 0.078))
    it.marker('rest', (0.018, 0.052, 0.078))
    it.capsule((0, 0.040, -0.20), (0, 0.040, 0.20), 0.018)
    for s in (-1, 1):
        it.capsule((0, 0, s * 0.20), (0, -0.125, s * 0.44), 0.016)
    it.breaks(7, inside=(GRAIN, (0.95, 0.80, 0.58)), seed=4)
    it.grip((0, 0.048, 0), thumb=(0.45, 0, 0.9), hands=('Left',))
    it.grip((0, 0.048, 0), thumb=(-0.45, 0, 0.9), hands=('Right',))
    it.portrait(-78, 0, 0)
    it.save(wear=0.5)


def arrow():
    """Has a rubber cup instead of a point, which hurts feelings more."""
    it = Thing('ToyArrow')
    it.add(laid(lathe([(0, 0), *[(0.0066, y) for y in (0, 0.08, 0.12, 0.36, 0.40, 0.43)], (0, 0.430)], 0.001, 12), (0, -0.230, 0)), *WHITE)
    it.add(laid(lathe([(0, 0), (0.0085, 0), (0.0090, 0.016), (0.0130, 0.026), (0.0290, 0.044), (0.0305, 0.049), (0.0280, 0.049), (0.0120, 0.034),
                       (0, 0.031)], 0.002, 24), (0, 0.188, 0)), *RED)
    it.add(laid(lathe([(0, 0), (0.0080, 0.001), (0.0075, 0.020), (0, 0.020)], 0.001, 12), (0, -0.242, 0)), *RED)
    fin = [(-0.130, 0.004), (-0.150, 0.031), (-0.215, 0.034), (-0.224, 0.028), (-0.208, 0.004)]
    for i in range(3):
        it.add(slab(fin, 0.0026, 0.0007, 0.006).at(roll=i * 120), *(YELLOW if i == 0 else TEAL))
        for k in range(3):
            it.add(slab([(-0.158 - k * 0.016, 0.008), (-0.166 - k * 0.016, 0.029), (-0.170 - k * 0.016, 0.029), (-0.162 - k * 0.016, 0.008)], 0.0032,
                        0.0002, 0.001).at(roll=i * 120), *INK)
    it.marker('tip', (0, 0.236, 0))
    it.marker('nock', (0, -0.240, 0))
    it.capsule((0, -0.235, 0), (0, 0.225, 0), 0.012)
    it.grip((0, -0.232, 0))
    it.portrait(-58, 14, 30)
    it.save(wear=0.5)


def rim(it, radius, z):
    """Grips all round a tray: whoever takes it holds what is nearest to him, palm up, and needn't turn it."""
    for i in range(12):
        sin, cos = math.sin(i * math.pi / 6), math.cos(i * math.pi / 6)
        for hand, side in (('Left', 1), ('Right', -1)):
            it.grip((radius * sin, -radius * cos, z), thumb=(side * cos, side * sin, 0), forearm=(-sin, cos, 0), hands=(hand,), name=str(i))


def tray():
    """A waiter who is always there."""
    it = Thing('FloatingTray')
    it.add(lathe([(0, 0), (0.150, 0), (0.168, 0.012), (0.172, 0.012), (0.172, 0.016), (0.164, 0.016), (0.148, 0.006), (0, 0.006)], 0.002, 40), *STEELS)
    it.add(lathe([(0, 0.005), (0.142, 0.005), (0.143, 0.0078), (0, 0.0078)], 0.0008, 44), RUBBER, (0.035, 0.17, 0.12))
    it.add(lathe([(0.118, 0.0070), (0.119, 0.0084), (0.124, 0.0084), (0.125, 0.0070)], 0.0003, 44), *GILT)
    it.add(hoop(0.171, 0.0038, 48, 8).at(0, 0, 0.0145), *GILT)
    it.add(letters('LAST ORDERS', 0.026).at(0, 0, -0.013).at(pitch=-90).at(0, 0, 0.0083), *GILT)
    it.solid((-0.125, -0.125, 0), (0.125, 0.125, 0.008))
    it.solid((-0.165, -0.06, 0), (0.165, 0.06, 0.008))
    it.solid((-0.06, -0.165, 0), (0.06, 0.165, 0.008))
    rim(it, 0.160, 0.008)
    it.portrait(0, 30)
    it.save(wear=0.7)


def fools_gold():
    """A stone, until somebody takes it: then its material `stone` turns to gold."""
    it = Thing('FoolsGold')
    swell = lambda p: p * (1 + 0.16 * np.sin(p[:, :1] * 70 + 1) * np.sin(p[:, 1:2] * 60 + 2) + 0.10 * np.sin(p[:, 2:] * 110 + p[:, :1] * 40))
    it.add(bent(ball(0.045, 28, 0.8), swell), Material('stone', colour=(0.24, 0.225, 0.21), roughness=0.95))
    on = lambda a, b: swell(np.array([(0.045 * math.cos(b) * math.cos(a), 0.045 * math.cos(b) * math.sin(a), 0.036 * math.sin(b))]))[0]
    gold, random = Material('vein', colour=(1.0, 0.58, 0.08), roughness=0.12, emission=0.16), np.random.default_rng(9)
    for start, slope, rise in ((0.2, 0.5, -0.5), (2.3, -0.7, 0.5), (4.3, 0.6, -0.2), (5.4, -0.3, 0.7)):  # veins
        path = [on(start + t, rise + slope * t + 0.12 * math.sin(t * 9 + start)) for t in np.linspace(0, 1.5, 14)]
        it.add(bar(path, [0.0012 + 0.0016 * abs(math.sin(i * 1.7)) for i in range(14)], 7, smooth=1), gold)
    for _ in range(46):                                                                                  # and grains
        it.add(ball(random.uniform(0.0012, 0.0034), 7).at(*on(random.uniform(0, 6.3), math.asin(random.uniform(-0.95, 0.95)))), gold)
    it.ball((0, 0, 0), 0.040)
    it.grip((0, -0.012, -0.062))
    it.save(wear=0.2)


def sweet():
    it = Thing('Sweet')
    it.add(ball(0.016, 16), *PINK)
    for s in (-1, 1):
        it.add(laid(lathe([(0, 0), (0.004, 0), (0.015, 0.016), (0.013, 0.018), (0, 0.006)], 0.0008, 14, lambda a, z: 1 + 0.12 * math.cos(a * 7)),
                    (s * 0.014, 0, 0), X * s), *YELLOW)
    it.solid((-0.026, -0.013, -0.014), (0.026, 0.013, 0.014))  # its wrapping keeps it from rolling
    it.grip((0, -0.006, -0.066))
    it.save(wear=0.2)


ALL = (cap_gun, foam_ball, beer_crate, fortune_ball, moo_box, alarm_clock, magnet, jack_in_the_box, rubber_duck, robot, plunger, cushion, spider, cactus,
       candle, hole, cups, sparkler, laser, horseshoe, popper, puffer_fish, party_lamp, buzzer, piggy_bank, coin, clown_nose, pinata, saucer,
       bow, arrow, tray, fools_gold, sweet)
