"""Shapes of the player's hands: index to little finger and the thumb, 0 stretched to 1 closed, then how far the fingers are apart in degrees.

`HOLDING` in place of the thumb lays it around a thing. A bottle is 7 cm thick, and its middle lies 5 cm below the knuckles.
"""
from clips import add, both

HOLDING = None

SHAPES = {
    'Flat': ((0, 0, 0, 0), .05, None),
    'Spread': ((-.04, -.06, -.05, -.04), -.1, (12, 4, -5, -14)),
    'Grab': ((.40, .42, .43, .46), HOLDING, None),
    'Fist': ((1, 1, 1, 1), 1, None),
    'Point': ((0, 1, 1, 1), .9, None),
    'Finger': ((1, 0, 1, 1), .9, None),
    'OK': ((.45, .10, .07, .03), .48, None),
    'Victory': ((0, 0, 1, 1), 1, (9, -7, 0, 0)),
    'Rock and roll': ((0, 1, 1, 0), .95, None),
    'Live long and prosper': ((0, 0, 0, 0), 0, (9, 9, -10, -10)),
    'thumbs_up': ((1, 1, 1, 1), -.15, None),
    'Dart': ((.46, .54, .63, .75), .45, None),
    # Around a controller's grip: what is pressed is closed.
    'trigger_pull': ((.62, .20, .20, .20), .3, None),
    'trigger_tap': ((.30, .20, .20, .20), .3, None),
    'grip_pull': ((.20, .80, .82, .84), .3, None),
    'grip_tap': ((.20, .45, .45, .45), .3, None),
    'joystick_tap': ((.20, .20, .20, .20), .62, None),
    'Joystick_and_Trigger_pull': ((.62, .20, .20, .20), .62, None),
    'Joystick_and_Trigger_tap': ((.30, .20, .20, .20), .62, None),
}


def shape(fingers, thumb, spread):
    grip = dict(thumb=1, holds=1) if thumb is HOLDING else dict(thumb=thumb)
    pose = both(hand=(.20, -.38, 1.45), on_torso=0, elbow=(.7, .3, -1), aimed=1, fingers_to=(0, 0, 1), palm_to=(0, -1, 0), foot=(.1, 0, 0), **grip)
    apart = spread or (0, 0, 0, 0)
    pose.update(gaze=(0, 0, 0), l_fingers=fingers, r_fingers=fingers, l_spread=apart, r_spread=apart)
    return lambda frame: pose


for name, (fingers, thumb, spread) in SHAPES.items():
    add(name, shape(fingers, thumb, spread), 1, fingers=True)
