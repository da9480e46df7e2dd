"""Where things are at the fair: x runs to the right and y away from whoever comes in through the gate."""
EAST, WEST = 90, -90                              # which way one looks at a stall there
SIDE, NORTH = 7.4, 4.2                            # the fronts of the stalls
GATE, GATE_HALF = -10.4, 1.5
STREET = GATE - 4.6                               # as far as one may walk outside
PILE = (0.0, -1.3)                                # the prizes, in the middle of everything
WHEEL = (-SIDE, -7.6)
PIT = (6.3, -7.7, 0.75, 0.90)                     # x, y, half its width and depth
BACKSTAGE = (-SIDE - 0.5, -5.4)                   # newcomers come from between the tents
BEER = (-4.7, -9.75, 1.35)                        # x, y, half its length
SUGAR = (4.2, -9.7)
ZORA = (6.75, -5.3)

WARM_BULB = (1.0, 0.56, 0.22)
GOLD, OX, NIGHT = (0.46, 0.27, 0.085), (0.13, 0.02, 0.03), (0.030, 0.034, 0.085)  # gold darker than on a bottle: here it is everywhere
YELLOW = (0.85, 0.50, 0.04)
RED, CREAM = (0.40, 0.022, 0.022), (0.66, 0.56, 0.40)
TEAL, NAVY, GREEN, PLUM, ORANGE = (0.02, 0.19, 0.20), (0.03, 0.06, 0.22), (0.04, 0.20, 0.07), (0.20, 0.03, 0.17), (0.72, 0.22, 0.02)
