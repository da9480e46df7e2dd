"""What gives a shock."""
import math

from kit.craft import *
from kit.materials import *
from kit.model import Mesh
from kit.thing import Thing
from guns import trigger_guard

STEELS, GILT, NICKEL = (STEELY, (0.50, 0.52, 0.56)), (STEELY, (0.85, 0.52, 0.13)), (STEELY, (0.40, 0.42, 0.46))
RED, WHITE, DARK = (POLISHED, (0.55, 0.022, 0.018)), (POLISHED, (0.62, 0.59, 0.52)), (RUBBER, (0.03, 0.03, 0.035))


def taser():
    it = Thing('Taser')
    yellow, black = (POLISHED, (0.95, 0.60, 0.02)), (RUBBER, (0.025, 0.025, 0.03))
    it.add(slab([(-0.075, 0.075), (0.10, 0.072), (0.165, 0.090), (0.165, 0.150), (0.02, 0.162), (-0.06, 0.150), (-0.088, 0.115)], 0.056, 0.012, 0.016), *yellow)
    it.add(slab([(0.145, 0.080), (0.185, 0.084), (0.185, 0.154), (0.145, 0.158)], 0.064, 0.008, 0.008), *black)
    for x in (-0.019, 0.019):
        it.add(laid(lathe([(0, 0), (0.007, 0), (0.007, 0.012), (0.004, 0.014), (0.003, 0.034), (0, 0.036)], 0.001, 10), (x, 0.182, 0.119)), *NICKEL)
    it.add(both_sides(sign([(x * 0.062, z * 0.062) for x, z in BOLT]), 0.0283, 0.085, 0.117), *black)
    it.add(both_sides(letters('ZAP!', 0.034), 0.0284, 0.015, 0.100), *black)
    for i in range(4):
        it.add(slab([(-0.056 + i * 0.013, 0.140), (-0.050 + i * 0.013, 0.140), (-0.046 + i * 0.013, 0.160), (-0.052 + i * 0.013, 0.160)], 0.058, 0.001, 0.001), *black)
    it.add(bar([(0, -0.035, 0.090), (0, -0.046, 0.050), (0, -0.056, 0.010), (0, -0.066, -0.025)],
               [(0.022, 0.028), (0.019, 0.024), (0.019, 0.025), (0.022, 0.029)], 14, 3), *black)
    trigger_guard(it, 0.015, 0.076, black)
    lamp = Mesh().add(bar([(0, -0.03, 0), (0, 0.03, 0)], [(0.009, 0.005)] * 2, 10, smooth=1), glowing('spark', (0.03, 0.42, 1.0), 1.5))
    it.part('part.lamp', lamp, (0, 0.085, 0.158))
    it.marker('muzzle', (0, 0.222, 0.119))
    it.solid((-0.03, -0.08, 0.07), (0.03, 0.185, 0.158))
    it.capsule((0, -0.062, -0.04), (0, -0.035, 0.08), 0.024)
    it.grip((0, -0.050, 0.040))
    it.falls_apart(7)
    it.portrait(-62, 4)
    it.save(wear=0.5)


def defibrillator_case():
    """On a wall, behind glass that one has to break. It looks along +y; a paddle hangs at every `marker.paddle`."""
    it = Thing('DefibrillatorCase')
    frame_ = lambda w, h, r: [(-w, 0), (w, 0), (w, h), (-w, h)]
    front = lambda shape: shape.moved(((0, 1, 0), (1, 0, 0), (0, 0, 1)), (0, 0, 0))
    it.add(front(slab(frame_(0.20, 0.46, 0), 0.02, 0.006, 0.03)).at(0, -0.085, 0), *WHITE)
    for low, high in (((-0.20, 0), (-0.168, 0.46)), ((0.168, 0), (0.20, 0.46)), ((-0.20, 0), (0.20, 0.032)), ((-0.20, 0.37), (0.20, 0.46))):
        it.add(front(slab([low, (high[0], low[1]), high, (low[0], high[1])], 0.18, 0.008, 0.012)), *WHITE)
    it.add(letters('BREAK HEART', 0.044).at(0, 0.0905, 0.394, yaw=180), *RED)
    for x in (-0.150, 0.150):
        it.add(sign([(a * 0.045, b * 0.045) for a, b in HEART]).at(x, 0.0908, 0.415, yaw=180), *RED)
    green = (POLISHED, (0.03, 0.30, 0.10))
    it.add(front(slab([(-0.125, 0.035), (0.125, 0.035), (0.125, 0.24), (0.095, 0.275), (-0.095, 0.275), (-0.125, 0.24)], 0.075, 0.014, 0.02)).at(0, -0.0725, 0), *green)
    it.add(bar([(-0.07, -0.06, 0.27), (-0.06, -0.06, 0.32), (0, -0.06, 0.330), (0.06, -0.06, 0.32), (0.07, -0.06, 0.27)], 0.011, 10), *DARK)
    screen = Mesh().add(front(slab([(-0.045, -0.024), (0.045, -0.024), (0.045, 0.024), (-0.045, 0.024)], 0.006, 0.002, 0.006)), PAINT, (0.004, 0.012, 0.008))
    pulse = [(-0.040, 0), (-0.016, 0), (-0.008, 0.016), (0.002, -0.017), (0.010, 0.007), (0.016, 0), (0.040, 0)]
    screen.add(bar([(x, 0.0035, z) for x, z in pulse], 0.0013, 4, smooth=1), glowing('pulse', (0.15, 1.0, 0.35), 1.8))
    it.part('part.screen', screen, (0, -0.0345, 0.222))
    it.add(sign([(a * 0.052, b * 0.052) for a, b in HEART]).at(0, -0.0343, 0.060, yaw=180), *WHITE)
    it.add(sign([(a * 0.036, b * 0.036) for a, b in BOLT]).at(0, -0.0335, 0.060, yaw=180), *green)
    for side, name in ((-1, 'left'), (1, 'right')):
        it.add(front(slab([(-0.040, -0.050), (0.040, -0.050), (0.040, 0.050), (-0.040, 0.050)], 0.006, 0.002, 0.010)).at(side * 0.068, -0.0335, 0.135), *DARK)
        it.marker(f'paddle.{name}', (side * 0.068, 0.036, 0.135), towards=(0, -1, 0))
    glass = it.part('part.glass', Mesh().add(front(slab([(-0.17, 0.03), (0.17, 0.03), (0.17, 0.372), (-0.17, 0.372)], 0.004, 0.001, 0.001)),
                                             CLEAR_GLASS, (0.75, 0.90, 0.92)), (0, 0.078, 0))
    it.breaks(16, part=glass, seed=5, stretch=(1, 0.1, 1))
    for x, w in ((-0.055, 0.050), (0.030, 0.016)):  # a pane is seen by what it mirrors
        glass.mesh.add(sign([(x, 0.055), (x + w, 0.055), (x + w + 0.11, 0.345), (x + 0.11, 0.345)]).at(0, 0.0032, 0, yaw=180), SHEEN)
    it.solid((-0.20, -0.095, 0), (0.20, -0.080, 0.46))  # behind what hangs in it
    it.portrait(158)
    it.save(wear=0.4)


def bat_case():
    """For emergencies, on a wall and behind glass. It looks along +y; a bat stands at `marker.bat`."""
    it = Thing('BatCase')
    front = lambda shape: shape.moved(((0, 1, 0), (1, 0, 0), (0, 0, 1)), (0, 0, 0))
    plate = lambda low, high: [low, (high[0], low[1]), high, (low[0], high[1])]
    red, cream = (POLISHED, (0.50, 0.020, 0.016)), (PAINT, (0.72, 0.66, 0.52))
    it.add(front(slab(plate((-0.17, 0), (0.17, 1.10)), 0.02, 0.006, 0.02)).at(0, -0.075, 0), *cream)
    for low, high in (((-0.17, 0), (-0.135, 1.10)), ((0.135, 0), (0.17, 1.10)), ((-0.17, 0), (0.17, 0.035)), ((-0.17, 0.95), (0.17, 1.10))):
        it.add(front(slab(plate(low, high), 0.17, 0.008, 0.010)), *red)
    it.add(letters('IN CASE OF', 0.022).at(0, 0.0855, 1.062, yaw=180), *WHITE)
    it.add(letters('ARGUMENTS', 0.048).at(0, 0.0855, 1.005, yaw=180), *WHITE)
    it.add(letters('BREAK GLASS', 0.022).at(0, 0.0855, 0.972, yaw=180), *WHITE)
    for z in (0.22, 0.60):  # what holds it
        for x in (-0.034, 0.034):
            it.add(bar([(x, -0.060, z), (x, -0.010, z), (x * 0.9, 0.016, z + 0.012)], 0.0055, 8), *STEELS)
    it.marker('bat', (0, -0.012, 0.055))
    glass = it.part('part.glass', Mesh().add(front(slab(plate((-0.137, 0.033), (0.137, 0.952)), 0.004, 0.001, 0.001)), CLEAR_GLASS,
                                             (0.75, 0.90, 0.92)), (0, 0.074, 0))
    it.breaks(18, part=glass, seed=7, stretch=(1, 0.1, 1))
    for x, w in ((-0.090, 0.040), (-0.030, 0.014)):
        glass.mesh.add(sign([(x, 0.20), (x + w, 0.20), (x + w + 0.10, 0.78), (x + 0.10, 0.78)]).at(0, 0.0032, 0, yaw=180), SHEEN)
    it.solid((-0.17, -0.085, 0), (0.17, -0.070, 1.10))
    it.portrait(158)
    it.save(wear=0.5)


def defibrillator():
    """One paddle: a plate before the fist. It gives its shock along +y."""
    it = Thing('Defibrillator')
    front = lambda shape: shape.moved(((0, 1, 0), (1, 0, 0), (0, 0, 1)), (0, 0, 0))
    plate = lambda w, h: [(-w, -h), (w, -h), (w, h), (-w, h)]
    it.add(front(slab(plate(0.046, 0.056), 0.024, 0.008, 0.018)).at(0, 0.050, 0), POLISHED, (0.95, 0.42, 0.02))
    it.add(front(slab(plate(0.038, 0.048), 0.006, 0.002, 0.014)).at(0, 0.064, 0), *STEELS)
    it.add(sign([(a * 0.060, b * 0.060) for a, b in BOLT]).at(0, 0.0675, 0, yaw=180), *RED)
    it.add(bar([(0, 0.042, -0.044), (0, 0.004, -0.042), (0, -0.004, -0.020), (0, -0.004, 0.020), (0, 0.004, 0.042), (0, 0.042, 0.044)], 0.0125, 12), *DARK)
    it.part('part.lamp', Mesh().add(ball(0.007, 10), glowing('charged', (0.10, 1.0, 0.25), 1.4)), (0, 0.044, 0.060))
    curl = [(0.009 * math.cos(t * 44), 0.046 + 0.009 * math.sin(t * 44), -0.056 - 0.060 * t) for t in np.linspace(0, 1, 40)]
    it.add(bar(curl, 0.0030, 5, smooth=1), *DARK)
    it.marker('muzzle', (0, 0.070, 0))
    it.solid((-0.046, 0.036, -0.056), (0.046, 0.068, 0.056))
    it.capsule((0, -0.004, -0.045), (0, -0.004, 0.045), 0.014)
    it.grip((0, -0.004, 0))
    it.portrait(150, 8)
    it.save(wear=0.5)


def live_wire():
    """The end of a torn cable: rubber and tape below, copper above. The rest of it hangs on `marker.cable`."""
    it = Thing('LiveWire')
    copper, yellow = (STEELY, (0.85, 0.34, 0.10)), (POLISHED, (0.95, 0.60, 0.02))
    it.add(lathe([(0, -0.080), (0.011, -0.080), (0.0165, -0.066), (0.0180, 0.080), (0.0130, 0.100), (0, 0.100)], 0.003, 16,
                 lambda a, z: 1 + 0.05 * math.sin(z * 330)), *DARK)
    for z in (-0.058, 0.072):
        it.add(lathe([(0.0170, z), (0.0196, z + 0.001), (0.0196, z + 0.013), (0.0170, z + 0.014)], 0.001, 16), *yellow)
    for i, tint in enumerate((RED, (POLISHED, (0.02, 0.14, 0.50)), (POLISHED, (0.05, 0.36, 0.06)))):
        a = i * math.tau / 3
        out = np.array((math.cos(a), math.sin(a), 0))
        core = [tuple(out * r + (0, 0, z)) for r, z in ((0.006, 0.092), (0.010, 0.118), (0.020, 0.140))]
        it.add(bar(core, 0.0052, 8), *tint)
        for k in range(3):
            lean = out * (0.020 + 0.005 * k) + np.array((-out[1], out[0], 0)) * 0.006 * (k - 1)
            it.add(bar([core[-1], tuple(lean + (0, 0, 0.158)), tuple(lean * 1.5 + (0, 0, 0.176 - 0.004 * k))], 0.0018, 5), *copper)
    it.marker('muzzle', (0, 0, 0.165), towards=Z)
    it.marker('cable', (0, 0, -0.080), towards=(0, 0, -1))
    it.capsule((0, 0, -0.080), (0, 0, 0.170), 0.019)
    it.grip((0, 0, 0), **leaning(50))
    it.portrait(20)
    it.save(wear=0.6)


def fuse_box():
    """On a wall, looking along +y, its door ajar. Water doesn't agree with it."""
    it = Thing('FuseBox')
    grey, yellow = (POLISHED, (0.24, 0.27, 0.28)), (POLISHED, (0.95, 0.60, 0.02))
    front = lambda shape: shape.moved(((0, 1, 0), (1, 0, 0), (0, 0, 1)), (0, 0, 0))
    box = lambda w, low, high: [(-w, low), (w, low), (w, high), (-w, high)]
    it.add(front(slab(box(0.150, 0, 0.420), 0.020, 0.004, 0.010)).at(0, 0.010, 0), *grey)
    for at, size in (((-0.143, 0.060, 0.210), (0.014, 0.110, 0.420)), ((0.143, 0.060, 0.210), (0.014, 0.110, 0.420)),
                     ((0, 0.060, 0.007), (0.300, 0.110, 0.014)), ((0, 0.060, 0.413), (0.300, 0.110, 0.014))):
        half = size[0] / 2
        it.add(slab([(-size[1] / 2, -size[2] / 2), (size[1] / 2, -size[2] / 2), (size[1] / 2, size[2] / 2), (-size[1] / 2, size[2] / 2)], half * 2,
                    0.003, 0.004).at(*at), *grey)
    for row in range(3):
        for column in range(4):
            x, z = -0.088 + column * 0.058, 0.320 - row * 0.105
            it.add(front(slab([(-0.020, -0.034), (0.020, -0.034), (0.020, 0.034), (-0.020, 0.034)], 0.036, 0.004, 0.006)).at(x, 0.036, z),
                   *(DARK if (row, column) != (1, 2) else RED))
            it.add(front(slab([(-0.007, -0.012), (0.007, -0.012), (0.007, 0.012), (-0.007, 0.012)], 0.018, 0.002, 0.003)).at(x, 0.058,
                z + (0.012 if (row, column) != (1, 2) else -0.012)), *WHITE)
    it.add(front(slab(box(0.146, -0.206, 0.206), 0.012, 0.004, 0.010)).at(-0.146, 0, 0).at(yaw=-112).at(0.150, 0.118, 0.210), *yellow)
    for side in (0.0068, -0.0068):
        it.add(sign([(a * 0.180, b * 0.180) for a, b in BOLT]).at(0, side, 0, yaw=180 if side > 0 else 0).at(-0.146, 0, 0).at(yaw=-112).at(0.150, 0.118, 0.210), *DARK)
    for x in (-0.080, 0.0, 0.080):
        it.add(bar([(x, 0.045, 0.410), (x, 0.045, 0.520), (x, 0.045, 0.640)], 0.013, 10, smooth=1), *STEELS)
    it.marker('muzzle', (0, 0.120, 0.210))
    it.solid((-0.150, 0, 0), (0.150, 0.115, 0.420))
    it.falls_apart(9)
    it.portrait(150, 6)
    it.save(wear=0.6, dirt=0.8)


def plasma_lamp():
    """Lightning under glass; the game draws it from `marker.core`."""
    it = Thing('PlasmaLamp')
    it.add(lathe([(0, 0), (0.074, 0), (0.080, 0.010), (0.066, 0.034), (0.046, 0.060), (0.044, 0.074), (0, 0.076)], 0.005, 40), *DARK)
    it.add(lathe([(0.0795, 0.004), (0.0835, 0.005), (0.0835, 0.013), (0.0790, 0.014)], 0.001, 40), *GILT)
    it.add(bar([(0, 0, 0.070), (0, 0, 0.120), (0, 0, 0.150)], 0.006, 10), *STEELS)
    it.part('part.core', Mesh().add(ball(0.020, 16), glowing('plasma', (0.55, 0.10, 1.0), 1.5)), (0, 0, 0.165))
    glass = lathe([(0, 0.072), (0.038, 0.074), (0.070, 0.098), (0.096, 0.140), (0.100, 0.170), (0.092, 0.212), (0.066, 0.246), (0.030, 0.262), (0, 0.264)], 0.012, 36)
    it.add(glass, CLEAR_GLASS, (0.80, 0.72, 0.95))
    it.marker('core', (0, 0, 0.165))
    it.breaks(14, seed=4)
    it.capsule((0, 0, 0), (0, 0, 0.262), 0.088)
    it.grip((0, 0, 0.040))
    it.portrait(20, 4)
    it.save(dirt=0.3)


ALL = (plasma_lamp, taser, defibrillator_case, defibrillator, live_wire, fuse_box, bat_case)
