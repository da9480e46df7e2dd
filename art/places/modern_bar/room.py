"""Walls, windows, doors and ceiling."""
from kit.materials import *
from kit.shapes import block

from fittings import glazed_leaf, panelling, pendant, pierced, window

from .plan import *


def shell(bar):
    bar.add(block((WEST, SOUTH, -0.1), (EAST, NORTH, 0), without='-z+x-x+y-y', grain='x'), PLANKS, (0.80, 0.71, 0.62))
    bar.add(block((WEST, NORTH, 0), (EAST, NORTH + 0.25, CEILING), grain='x', without='+y-x+x+z-z'), BRICK)
    bar.add(block((EAST, SOUTH, 0), (EAST + 0.25, NORTH, CEILING), grain='y', without='+x-y+y+z-z'), BRICK)
    bar.add(block((WEST, SOUTH - 0.25, 0), (EAST, SOUTH, CEILING), grain='x', without='-y-x+x+z-z'), PLASTER, TEAL)
    bar.ground('.boards', [(WEST - 0.3, SOUTH, 0), (EAST, SOUTH, 0), (EAST, NORTH, 0), (WEST - 0.3, NORTH, 0)], [(0, 1, 2, 3)])
    bar.solid('wall.north', (WEST, NORTH, 0), (EAST, NORTH + 0.4, CEILING))
    bar.solid('wall.south', (WEST, SOUTH - 0.4, 0), (EAST, SOUTH, CEILING))
    bar.solid('wall.back', (EAST, SOUTH - 0.4, 0), (EAST + 0.4, NORTH + 0.4, CEILING))
    bar.solid('ceiling', (WEST, SOUTH, CEILING), (EAST, NORTH, CEILING + 0.3))
    panelling(bar.corner(0, SOUTH, yaw=180), -STAGE[0], -WEST - 0.02)
    panelling(bar.corner(EAST, 0, yaw=90), -2.35, -STAGE[3])
    panelling(bar.corner(0, NORTH), 3.2, EAST)


def street_wall(bar):
    """Brick with a double door and two windows to the street."""
    wall = bar.corner(WEST, 0, yaw=-90)
    openings = [(-DOORWAY, DOORWAY, 0, DOOR_HEIGHT), *((low, high, SILL, LINTEL) for low, high in WINDOWS)]
    pierced(wall, SOUTH - 0.25, NORTH + 0.25, CEILING, 0.25, openings, BRICK, solid='wall.street')
    wall.add(block((-DOORWAY, 0, -0.1), (DOORWAY, 0.25, 0.004), without='-z'), WOOD, EBONY)
    proud = 0.009  # by which the frame covers the bricks' ends: in one plane both would show in shreds
    for side in (-1, 1):
        wall.add(block((side * (DOORWAY - proud), -0.03, 0), (side * (DOORWAY + 0.09 - proud), 0.28, DOOR_HEIGHT), 0.012), WOOD, MAHOGANY)
    wall.add(block((-DOORWAY - 0.09, -0.03, DOOR_HEIGHT - proud), (DOORWAY + 0.09, 0.28, DOOR_HEIGHT + 0.1 - proud), 0.012), WOOD, MAHOGANY)
    for low, high in WINDOWS:
        window(wall, low, high, SILL, LINTEL, 0.25)
        wall.lamp(((low + high) / 2, -0.12, 1.7), 190, (0.36, 0.56, 1.0), 'AREA', aim=((low + high) / 2, -3, 1.1), size=(high - low, 1.5),
                  spread=165)  # the night comes in: faces have a cool side
    panelling(wall, WINDOWS[0][0] - 0.5, -DOORWAY - 0.12, SILL - 0.03)
    panelling(wall, DOORWAY + 0.12, NORTH, SILL - 0.03)
    for side, name in ((1, 'left'), (-1, 'right')):
        bar.part(f'door.{name}', glazed_leaf(side, DOORWAY - 0.01, DOOR_HEIGHT - 0.02), (WEST - 0.12, side * DOORWAY, 0), yaw=180)
        bar.root.children[-1].solid('leaf', (-0.03, 0, 0), (0.03, side * DOORWAY, DOOR_HEIGHT))


def ceiling(bar):
    bar.add(block((WEST, SOUTH, CEILING), (EAST, NORTH, CEILING + 0.1), without='+z+x-x+y-y', grain='x'), TIN, (0.42, 0.36, 0.30), 0.5)
    for x in (-3.1, -1.1, 0.9, 2.9, 4.6):
        bar.add(block((x - 0.09, SOUTH, CEILING - 0.2), (x + 0.09, NORTH, CEILING), 0.01, without='+z'), WOOD, EBONY, 0.6)
    for y in (SOUTH + 0.09, NORTH - 0.09):
        bar.add(block((WEST, y - 0.09, CEILING - 0.12), (EAST, y + 0.09, CEILING), 0.02, without='+z'), WOOD, EBONY, 0.5)
    for x, y in ((-2.1, -0.6), (-0.1, 0.35), (1.8, -0.9), (-4.1, 2.7)):
        pendant(bar, x, y, 2.62, 0.23, 620, CEILING)
