"""Where things are in the alley: it runs from the street (x = 3.4) towards smaller x, for patrons follow by x alone."""
MOUTH, END, SIDE = 3.4, -30.0, 2.2               # the street, the red door's wall, half its width
YARD = (-14.5, -8.0, 4.8)                        # a niche on the right as one walks: from x to x, and how deep
COURT = (-25.5, -19.0, -4.8)                     # and one on the left
HIGH = 6.6
DOOR, DOOR_HIGH = 0.62, 2.3                      # half the red door
ROOM = (-34.6, 2.0, 2.7)                         # behind it: how far, half its width, height
WAY_IN = (-13.6, 4.8)                            # a kitchen's back door, where newcomers come from
VENT = (-5.0, -1.45)
STALL = (-16.7, 1.35)
DRUM = (-23.6, -3.3)
TAPE = -17.9

SODIUM, TEALISH, COLDWHITE = (1.0, 0.52, 0.16), (0.22, 0.78, 0.72), (0.65, 0.85, 1.0)
BRICKS = ((0.80, 0.92, 0.94), (0.94, 0.86, 0.80), (0.74, 0.86, 0.96), (0.90, 0.90, 0.84))
