"""Who there is. Push two or three figures far and give each person one mark of his own: that tells people apart from across a room."""
from dataclasses import dataclass


@dataclass(frozen=True)
class Layer:
    """One piece of clothing for the upper body; `cut` is a name from clothes.TOPS."""
    cut: str
    colour: str
    accent: str = '#d8d2c4'
    weave: str = 'plain'
    prints: tuple = ()      # (text, ink, (x, height), size, on the back)
    trim: str = ''          # neckband, where it has a colour of its own
    tie: str = ''
    bow: str = ''


@dataclass(frozen=True)
class Person:
    """Figures without a unit are 1 for an ordinary face or body, and 0 for what most people don't have."""
    name: str
    wears: tuple                      # from the skin outwards
    player: bool = False              # has finer hands: they fill the screen
    woman: bool = False
    height: float = 1.80              # metres
    legs: float = 1                   # length against the trunk
    girth: float = .25                # 0 thin to 1 stout
    muscle: float = .5
    belly: float = 0
    shoulders: float = 0              # metres more on each side
    age: float = .3                   # 0 young to 1 old
    head: float = 1.27
    hands: float = 1.22
    feet: float = 1.12

    skin: str = '#d9a58a'
    jaw: float = 1
    chin: float = 1
    nose: float = 1
    nose_width: float = 1
    brow: float = 1
    eyes: float = 1.1
    lips: float = 1
    eye_colour: str = '#5a8cae'
    sleepy: float = 0
    stern: float = 0                  # negative looks friendly
    freckles: bool = False
    scar: bool = False
    lipstick: str = ''
    nails: str = ''
    tattoos: bool = False

    hair: str = 'side'
    hair_colour: str = '#553a28'
    brow_colour: str = ''
    beard: str = ''                   # stubble, moustache, full, long
    beard_colour: str = ''
    hat: str = ''
    hat_colour: str = '#50371f'
    hat_band: str = '#1d1512'
    hat_print: str = ''
    glasses: str = ''                 # round, cat
    glasses_colour: str = '#201418'
    pearls: bool = False
    towel: bool = False

    tucked: bool = False
    belt: str = '#2b1a10'
    collar_up: bool = False
    bottom: str = 'jeans'             # jeans, suit, shorts, skirt
    bottom_colour: str = '#3a5478'
    bottom_accent: str = '#c8b088'
    bottom_weave: str = 'plain'
    shoes: str = '#5c4230'
    soles: str = '#c9c2b4'
    laced: bool = True
    seed: int = 1


PLAYERS = (
    Person('Todd', (Layer('tee', '#c23a2e', prints=(('mug', '#f1d9a0', (0, 1.30), .15, False),)),), stern=-.3, player=True, muscle=.65,
           beard='stubble', hair_colour='#5a3a22', seed=1),
    Person('Kai', (Layer('tank', '#e6ddca', '#2d7f86', 'stripes'),), stern=.4, player=True, height=1.86, girth=.1, muscle=1.0, shoulders=.012,
           skin='#a56f4d', hair='mohawk', hair_colour='#17110e', eye_colour='#6b4526', jaw=1.12, chin=1.15, nose_width=1.15, beard='stubble',
           tattoos=True, bottom_colour='#2c2d33', shoes='#d8d2c6', seed=2),
    Person('Paloma', (Layer('tee', '#f0b23c', trim='#8f2d1f', prints=(('LAST|ORDERS', '#8f2d1f', (0, 1.30), .17, False),)),), stern=-.2, player=True,
           woman=True, height=1.70, girth=.15, muscle=.45, skin='#c08660', hair='long', hair_colour='#231410', eye_colour='#5f3b20', eyes=1.18,
           nose=.85, brow=.85, jaw=.9, lips=1.35, lipstick='#a8404a', nails='#b0303c', bottom_colour='#2d3f5c', shoes='#b23b32', seed=3),
    Person('Tracy', (Layer('tank', '#3a3f46', trim='#16181b'), Layer('jacket', '#4d6f93', weave='denim')), stern=.2, player=True, woman=True,
           height=1.77, girth=.2, muscle=.7, skin='#dcae94', freckles=True, hair='pony', hair_colour='#c98a3c', eye_colour='#5d8f6a', eyes=1.16,
           nose=.85, brow=.9, jaw=.95, lips=1.2, lipstick='#c0685c', bottom_colour='#23242a', shoes='#7a2f2a', seed=4))

# The regulars of the first bar; a patron's place here is his number in the game. Number 4 keeps the bar.
MODERN_BAR = (
    Person('Otis', (Layer('rolled', '#b23a2c', '#e9c9a0', 'plaid'),), stern=.5, height=1.86, legs=.92, girth=1.0, muscle=.8, belly=.8, age=.6,
           skin='#dba184', jaw=1.12, nose=1.3, nose_width=1.35, hair='bald', hair_colour='#8a4520', beard='full', brow=1.3, tattoos=True, seed=5),
    Person('Rico', (Layer('tee', '#e8e4da'), Layer('jacket', '#1f1d20', weave='leather')), stern=.3, height=1.74, girth=.05, muscle=.4,
           skin='#b98058', hair='quiff', hair_colour='#16100f', beard='moustache', eye_colour='#6a4422', nose=1.2, chin=1.25, jaw=.92, sleepy=.5,
           collar_up=True, bottom_colour='#2a3650', shoes='#171314', laced=False, seed=6),
    Person('Mia', (Layer('tank', '#e8a91f', trim='#c9431f'),), stern=-.4, woman=True, height=1.62, girth=.3, muscle=.35, skin='#8a5a3f', hair='afro',
           hair_colour='#1d120e', eye_colour='#4f2f18', eyes=1.2, nose=.78, nose_width=1.25, lips=1.5, lipstick='#a33a4c', jaw=.9, brow=.85,
           nails='#e8a91f', bottom_colour='#3f6c7d', shoes='#f0ead8', seed=7),
    Person('Hank', (Layer('shirt', '#6f93b8', '#f0ead8', 'denim'),), stern=.6, height=1.95, legs=1.05, girth=.12, muscle=.45, age=.85, skin='#c98e6c',
           hair='side', hair_colour='#b9b1a4', beard='moustache', hat='cowboy', hat_colour='#7a5030', hat_band='#2a1a10', jaw=1.08, chin=1.3,
           nose=1.3, sleepy=.6, tucked=True, belt='#5a3018', bottom_colour='#2b2c33', shoes='#4f2c18', laced=False, seed=8),
    Person('Walt', (Layer('rolled', '#efeae0', '#2b2626', bow='#8e2323'), Layer('waistcoat', '#28242a', '#b8903c')), stern=-.2, height=1.80, girth=.5,
           muscle=.4, belly=.25, age=.95, skin='#d49c82', hair='fringe', hair_colour='#d8d2c8', beard='moustache', nose=1.35, nose_width=1.2,
           brow=1.4, towel=True, tucked=True, bottom='suit', bottom_colour='#1d1b20', shoes='#141213', laced=False, seed=9),
    Person('Gus', (Layer('tank', '#2c3138', '#c7c0b0', prints=(('bolt', '#d9b23a', (0, 1.24), .16, False),)),), stern=1.1, height=1.98, legs=.94,
           girth=.3, muscle=1.6, shoulders=.034, head=1.14, hands=1.32, feet=1.14, skin='#d4a086', hair='mohawk', hair_colour='#b02a1c',
           beard='stubble', jaw=1.3, chin=1.35, brow=1.7, nose=1.05, nose_width=1.35, eyes=.98, scar=True, tattoos=True, bottom_colour='#3b4a3a',
           shoes='#201c1a', seed=10),
    Person('Lou', (Layer('hawaii', '#1f8a8c', '#f2d9c8', 'flowers'),), stern=-.9, height=1.66, legs=.93, girth=.75, muscle=.3, belly=.5,
           skin='#d39a76', hair='curly', hair_colour='#7d4a20', beard='stubble', jaw=.95, chin=.8, nose=1.15, nose_width=1.3, eyes=1.2,
           bottom='shorts', bottom_colour='#c8b48c', shoes='#8a5b38', seed=11),
    Person('Dolores', (Layer('tee', '#7d2f57', trim='#d9b8c4'),), stern=.4, woman=True, height=1.60, legs=.93, girth=.85, muscle=.25, age=.95,
           skin='#dcae98', hair='beehive', hair_colour='#b8a6b4', eyes=1.15, nose=1.15, lips=1.3, lipstick='#b02f4a', glasses='cat',
           glasses_colour='#2a8f8a', pearls=True, nails='#b02f4a', bottom='skirt', bottom_colour='#3c2440', shoes='#2c1a30', laced=False, seed=12),
    Person('Vince', (Layer('shirt', '#e6e8ea', '#c9ccd0', tie='#8a2030'), Layer('suit', '#39435a', '#20242e', 'pinstripes')), stern=.7, height=1.90,
           legs=1.04, girth=0, muscle=.25, skin='#d6a68c', hair='slick', hair_colour='#1b1716', jaw=.82, chin=1.3, nose=1.45, nose_width=.85,
           brow=1.1, eyes=1.02, sleepy=.4, tucked=True, bottom='suit', bottom_colour='#39435a', shoes='#17110f', laced=False, seed=13),
    Person('Benny', (Layer('hoodie', '#5b8a4c', prints=(('STOUT', '#f0e6c8', (0, 1.24), .20, False),)),), stern=-.7, height=1.64, girth=.0,
           muscle=.25, age=.05, skin='#daa688', freckles=True, hair='crop', hair_colour='#a8622c', hat='beanie', hat_colour='#d9772a', eyes=1.28,
           nose=.9, chin=.8, jaw=.88, bottom_colour='#5a5146', shoes='#d9d4c8', head=1.32, seed=14),
    Person('Earl', (Layer('tee', '#e2dccb', '#9a9486', prints=(('50 %', '#4b6b8a', (0, 1.22), .17, False),)), Layer('vest', '#6a5a36', weave='knit')),
           stern=.2, height=1.74, legs=.92, girth=.9, muscle=.5, belly=1.1, age=.8, skin='#dd9b82', hair='crop', hair_colour='#8f8578',
           beard='moustache', hat='cap', hat_colour='#b03427', hat_band='#efe6d2', hat_print='EARL', nose=1.35, nose_width=1.45, sleepy=.3,
           bottom_colour='#47597a', seed=15),
    Person('Axel', (Layer('tee', '#35353a', prints=(('bolt', '#b9b4a8', (0, 1.28), .18, False),)),
                    Layer('vest', '#201d1e', weave='leather', prints=(('LAST|ORDERS', '#c9a24a', (0, 1.27), .24, True),))), stern=.8, height=1.92,
                    girth=.55, muscle=1.0, shoulders=.015, belly=.3, age=.55, skin='#d8a284', hair='long', hair_colour='#4a3020', beard='long',
                    hat='bandana', hat_colour='#8e2620', hat_band='#e8dcc8', brow=1.4, jaw=1.15, nose=1.2, tattoos=True, bottom_colour='#26262b',
                    shoes='#191615', laced=False, seed=16),
    Person('Roxy', (Layer('tee', '#d94f7e', '#1d1a1e', 'stripes'), Layer('jacket', '#211d22', weave='leather')), stern=.5, woman=True, height=1.80,
           legs=1.04, girth=.05, muscle=.5, skin='#e0b8a2', hair='bob', hair_colour='#e0508c', brow_colour='#3a2024', eye_colour='#6aa090', eyes=1.2,
           nose=.8, brow=1.0, lips=1.4, lipstick='#5a1d38', nails='#1a1418', collar_up=True, bottom_colour='#26242b', shoes='#15121a', seed=17))

EVERYBODY = PLAYERS + MODERN_BAR
