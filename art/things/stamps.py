"""What a rubber stamp leaves behind: its ink is the picture's alpha."""
from PIL import Image, ImageDraw, ImageFont

from kit.prints import POSTER
from kit.thing import ASSETS

SIDE, FRAME = 256, 12


def stamp():
    """Whoever wears it on his forehead drinks elsewhere. Printed twice as wide as high."""
    print_ = Image.new('L', (SIDE * 2, SIDE), 0)
    pen = ImageDraw.Draw(print_)
    pen.rounded_rectangle((FRAME, FRAME, 2 * SIDE - FRAME, SIDE - FRAME), 30, outline=255, width=FRAME)
    face = ImageFont.truetype(POSTER, 190)
    pen.text((SIDE, SIDE / 2 + 6), 'BARRED', 255, face, anchor='mm')
    ink = Image.new('RGBA', (SIDE, SIDE), (255, 255, 255, 0))
    ink.putalpha(print_.resize((SIDE, SIDE), Image.LANCZOS))
    ink.save(ASSETS / 'stamp.png', optimize=True)


ALL = (stamp,)
