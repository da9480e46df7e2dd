"""What goes in and stays there. It stands along z, grip at the foot: `marker.end` is the blade's root, `marker.tip` its point."""
import math

from kit.craft import *
from kit.fittings import round_letters
from kit.materials import *
from kit.thing import Thing

STEELS, BLADE, GILT = (STEELY, (0.36, 0.38, 0.42)), (STEELY, (0.27, 0.32, 0.41)), (STEELY, (0.85, 0.52, 0.13))
RED, DARK = (POLISHED, (0.50, 0.02, 0.02)), (RUBBER, (0.028, 0.028, 0.033))


def sword():
    """Short, broad and much too proud of its jewel."""
    it = Thing('Sword')
    edge = lambda z, w, t: [(0, -w, z), (t * 0.35, -w * 0.62, z), (t, -w * 0.30, z), (t * 0.55, 0, z), (t, w * 0.30, z), (t * 0.35, w * 0.62, z), (0, w, z),
                            (-t * 0.35, w * 0.62, z), (-t, w * 0.30, z), (-t * 0.55, 0, z), (-t, -w * 0.30, z), (-t * 0.35, -w * 0.62, z)]
    it.add(faceted([edge(0.16, 0.044, 0.010), edge(0.22, 0.038, 0.010), edge(0.50, 0.050, 0.009), edge(0.58, 0.043, 0.007), edge(0.69, 0.001, 0.001)]), *BLADE)
    it.add(slab([(-0.005, 0.15), (0.005, 0.15), (0.005, 0.40), (0, 0.43), (-0.005, 0.40)], 0.0152, 0.001, 0.001), *GILT)
    it.add(bar([(0, -0.115, 0.180), (0, -0.060, 0.158), (0, 0, 0.150), (0, 0.060, 0.158), (0, 0.115, 0.180)],
               [(0.016, 0.018), (0.013, 0.013), (0.021, 0.020), (0.013, 0.013), (0.016, 0.018)], 12, 2.5), *GILT)
    it.add(mirrored(laid(ball(0.0145, 12, 0.7), (0.020, 0, 0.150), X)), POLISHED, (0.02, 0.20, 0.55))
    it.add(lathe([(0, 0.01), (0.016, 0.01), (0.018, 0.07), (0.015, 0.145), (0, 0.145)], 0.002, 14, lambda a, z: 1 + 0.09 * math.sin(z * 520 + a)), *RED)
    it.add(lathe([(0, -0.030), (0.012, -0.028), (0.026, -0.010), (0.020, 0.010), (0.014, 0.014), (0, 0.014)], 0.005, 16), *GILT)
    it.marker('end', (0, 0, 0.18), towards=Z)
    it.marker('tip', (0, 0, 0.69), towards=Z)
    it.solid((-0.008, -0.045, 0.18), (0.008, 0.045, 0.50))  # the point is bare: it goes in before the blade strikes
    it.capsule((0, 0, -0.03), (0, 0, 0.16), 0.02)
    it.grip((0, 0, 0.075), **leaning(35))
    it.portrait(-70, 0, 0)
    it.save(wear=0.6)


def stick_bat():
    """Every nail is a `marker.tip`."""
    it = Thing('StickBat')
    it.add(lathe([(0, 0), (0.024, 0.001), (0.029, 0.009), (0.024, 0.020), (0.0170, 0.030), (0.0170, 0.130), (0.0230, 0.205), (0.0380, 0.290),
                  (0.0405, 0.330), (0.0405, 0.505), (0.035, 0.532), (0.018, 0.544), (0, 0.545)], 0.004, 20), GRAIN, (1.0, 0.74, 0.42))
    it.add(lathe([(0.0170, 0.032), (0.0204, 0.034), (0.0210, 0.150), (0.0185, 0.152)], 0.002, 16, lambda a, z: 1 + 0.07 * math.sin(z * 400 + a)), *RED)
    for z in (0.296, 0.404):
        it.add(lathe([(0.0376, z), (0.0416, z + 0.001), (0.0416, z + 0.009), (0.0400, z + 0.010)], 0.0004, 24), POLISHED, (0.015, 0.30, 0.32))
    it.add(round_letters('HUG ME', 0.030, 0.0410, 0.0, 0.0).at(pitch=90).at(0, 0, 0.356, yaw=90), *DARK)
    it.marker('end', (0, 0, 0.20), towards=Z)
    spike = lathe([(0, -0.020), (0.0046, -0.020), (0.0042, 0.020), (0, 0.044)], 0.0005, 7)
    random = np.random.default_rng(12)
    for i in range(13):
        a = i * 2.4
        out = unit(np.array((math.cos(a), math.sin(a), random.uniform(-0.30, 0.36))))
        at = out * (0.036, 0.036, 0) + (0, 0, 0.428 + i * 0.0072)
        it.add(laid(spike, tuple(at), tuple(out)), *STEELS)
        it.marker(f'tip.{i + 1}', tuple(at + out * 0.044), towards=tuple(out))
    it.breaks(7, inside=(GRAIN, (1.0, 0.85, 0.60)), seed=5, stretch=(0.5, 0.5, 1))
    it.capsule((0, 0, 0), (0, 0, 0.30), 0.020)
    it.capsule((0, 0, 0.25), (0, 0, 0.545), 0.042)
    it.grip((0, 0, 0.092))
    it.portrait(0)
    it.save(wear=0.5)


ALL = (sword, stick_bat)
