"""What is printed for the first bar alone."""
from kit.prints import PRINTS, Print


def rug():
    """It really tied the room together, until somebody was rolled up in it."""
    red, dark, sand, blue = '#541a16', '#2c1210', '#86704a', '#22343c'
    p = Print(450, 300, sand)
    p.box(6, 0, 444, 300, dark)
    p.box(20, 14, 430, 286, red, sand, 3)
    p.box(44, 38, 406, 262, blue, sand, 3)
    p.box(54, 48, 396, 252, red)
    for x in range(32, 430, 21):
        for y in (26, 274):
            p.shape([(x - 7, y), (x, y - 7), (x + 7, y), (x, y + 7)], sand)
    for y in range(48, 262, 21):
        for x in (32, 418):
            p.shape([(x - 7, y), (x, y - 7), (x + 7, y), (x, y + 7)], sand)
    for reach, colour in ((1.0, dark), (0.8, sand), (0.72, blue), (0.45, red), (0.2, sand)):
        p.shape([(225 - 150 * reach, 150), (225, 150 - 88 * reach), (225 + 150 * reach, 150), (225, 150 + 88 * reach)], colour)
    for x, y in ((78, 70), (372, 70), (78, 230), (372, 230)):
        p.disc(x, y, 13, sand)
        p.disc(x, y, 8, blue)
    return p.finished(0.55, 90)


PRINTS |= dict(rug=rug)
