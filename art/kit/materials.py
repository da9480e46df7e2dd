"""The surfaces of the town. Few, because each costs a draw call: tints make them many."""
from .model import Material

PLANKS = Material('planks', texture='planks.jpg', tile=1.9, roughness=0.35, scattered=False)
WOOD = Material('wood', texture='wood.jpg', tile=1.3, roughness=0.4)
BRICK = Material('brick', texture='brick.jpg', tile=2.25, roughness=0.9, scattered=False)
PLASTER = Material('plaster', texture='plaster.jpg', tile=2.0, roughness=0.9, scattered=False)
TIN = Material('tin', texture='tin.jpg', tile=0.61, roughness=0.6, scattered=False)
LEATHER = Material('leather', texture='leather.jpg', tile=0.5, roughness=0.45)
PAVING = Material('paving', texture='paving.jpg', tile=2.2, roughness=0.36, scattered=False)
ASPHALT = Material('asphalt', colour=(0.42, 0.42, 0.44), texture='asphalt.jpg', tile=4.0, roughness=0.28, scattered=False)
PAINT = Material('paint', roughness=0.6)            # anything of one colour: the tint is the colour
POLISHED = Material('polished', roughness=0.2)      # glazed, lacquered, glass that nobody looks through
BRASS = Material('metal', roughness=0.25, metal=0.5)
GLASS = Material('glass', colour=(0.55, 0.68, 0.72), roughness=0.05, alpha=0.16)

SKY = Material('sky', texture='sky.jpg', roughness=1.0, shows_itself=True)

OAK, WALNUT, MAHOGANY, EBONY = (0.62, 0.46, 0.30), (0.30, 0.19, 0.12), (0.36, 0.13, 0.075), (0.10, 0.075, 0.06)
CHESTNUT = (0.40, 0.215, 0.125)  # where the light is warm: mahogany turns bright red in it
GOLD, STEEL, IRON = (0.78, 0.52, 0.20), (0.55, 0.56, 0.58), (0.06, 0.06, 0.065)
OXBLOOD, BOTTLE_GREEN, TEAL, CREAM = (0.33, 0.035, 0.03), (0.03, 0.13, 0.07), (0.05, 0.17, 0.17), (0.75, 0.64, 0.46)

WARM, CANDLE, MOON = (1.0, 0.62, 0.30), (1.0, 0.50, 0.18), (0.45, 0.62, 1.0)
PINK, BLUE, GREEN, AMBER, RED = (1.0, 0.10, 0.36), (0.10, 0.42, 1.0), (0.12, 1.0, 0.35), (1.0, 0.42, 0.06), (1.0, 0.07, 0.04)


def glowing(name, colour, strength):
    return Material(name, colour=tuple(colour), emission=strength, roughness=1.0)


BULB = glowing('bulb', (1.0, 0.74, 0.42), 5.0)
LAMPSHADE = glowing('lampshade', (1.0, 0.70, 0.40), 1.5)  # its inside
NEON = {name: glowing(f'neon.{name}', colour, 3.2)
        for name, colour in dict(pink=PINK, blue=BLUE, green=GREEN, amber=AMBER, red=RED).items()}

# Things that are held, drunk from and broken
BOTTLE_GLASS = Material('bottleGlass', roughness=0.08, alpha=0.72)
CLEAR_GLASS = Material('clearGlass', colour=(0.20, 0.25, 0.26), roughness=0.05, alpha=0.22)
LABEL = {name: Material(f'label.{name}', texture=f'label.{name}.jpg', roughness=0.6, scattered=False)
         for name in ('ClosedSign', 'BeerBottle', 'WineBottle', 'WhiskeyBottle', 'VodkaBottle', 'RumBottle')}
LIQUID = Material('liquid', roughness=0.1, alpha=0.9)
FOAM = Material('foam', roughness=0.9)

# Small things before the eye. A pair of a surface and its colour
GRAIN = Material('grain', texture='grain.jpg', tile=0.22, roughness=0.35)
STEELY = Material('steely', roughness=0.22, metal=0.75)
RUBBER = Material('rubber', roughness=0.95)
LEATHERY = Material('leathery', roughness=0.5)
SHEEN = Material('sheen', colour=(1.0, 0.97, 0.92), roughness=0.05, alpha=0.16)
