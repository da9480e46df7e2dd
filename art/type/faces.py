"""Puts the game's typefaces together from open fonts: only the glyphs that its texts use, as TrueType outlines."""
import textwrap
from pathlib import Path

from fontTools.fontBuilder import FontBuilder
from fontTools.pens.cu2quPen import Cu2QuPen
from fontTools.pens.recordingPen import DecomposingRecordingPen
from fontTools.pens.transformPen import TransformPen
from fontTools.pens.ttGlyphPen import TTGlyphPen
from fontTools.ttLib import TTFont

from icons import ICONS, contours

ASSETS = Path(__file__).resolve().parents[2] / 'assets'
FONTS = Path('/usr/share/fonts')
NOTICE = Path('/usr/share/doc/fonts-bebas-neue/copyright')

BEBAS, LATO = FONTS / 'opentype/bebas-neue/BebasNeue-Bold.otf', FONTS / 'truetype/lato/Lato-Medium.ttf'
DOSIS = FONTS / 'opentype/dosis/Dosis-Bold.otf'
NOTO, NOTO_BOLD = FONTS / 'opentype/noto/NotoSansCJK-Regular.ttc', FONTS / 'opentype/noto/NotoSansCJK-Bold.ttc'
UNITS = 1000  # to the em
BIRTHDAY = 3_850_000_000  # fixed, so that the same texts give the same file

# Name -> where its glyphs come from; the first font that has a character gives it.
FACES = dict(Display=(BEBAS, NOTO_BOLD), Text=(LATO, NOTO), Phone=(DOSIS, NOTO_BOLD))
FIRST_ICON = 0xE000

LATIN = range(0x20, 0x180)
SIGNS = '–—‘’‚“”„†•…‰‹›€™←↑→↓−×÷≤≥■□▲△▶▷▼▽◀◁○●★☆✓♥♪、。「」『』・ー〜！？：（）％＋'
KANA = range(0x3041, 0x3100)


def said():
    """The characters of all text tables."""
    tables = sorted((ASSETS / 'texts').glob('*.tsv'))
    return {ord(c) for table in tables for c in table.read_text('utf-8') if c.isprintable()}


def build(name, sources):
    fonts = [TTFont(source, fontNumber=0) for source in sources]
    glyphs, widths, codes = {}, {}, {}

    def take(font, glyph, new):
        scale, pen = UNITS / font['head'].unitsPerEm, TTGlyphPen(None)
        outline = Cu2QuPen(pen, max_err=1, reverse_direction='CFF ' in font)
        drawing = DecomposingRecordingPen(font.getGlyphSet())  # accented letters come in pieces
        font.getGlyphSet()[glyph].draw(drawing)
        drawing.replay(TransformPen(outline, (scale, 0, 0, scale, 0, 0)))
        glyphs[new] = pen.glyph()
        widths[new] = round(font['hmtx'][glyph][0] * scale)

    take(fonts[-1], '.notdef', '.notdef')
    texts = said()
    for code in sorted(texts | {*LATIN, *KANA, *map(ord, SIGNS)}):
        font = next((font for font in fonts if code in font.getBestCmap()), None)
        if font is None:
            if code in texts:
                raise SystemExit(f'art/type: assets/texts uses {chr(code)!r} (U+{code:04X}), which no font of {name} has. Add one to FACES.')
            continue
        codes[code] = f'uni{code:04X}'
        take(font, font.getBestCmap()[code], codes[code])

    if name == 'Phone':
        for code, icon in enumerate(ICONS.values(), FIRST_ICON):
            codes[code] = f'uni{code:04X}'
            glyphs[codes[code]], widths[codes[code]] = draw(icon), 1000

    ascent, descent = 900, -200  # the first font's lines, with room for accented capitals and the tails of kanji
    face = FontBuilder(UNITS, isTTF=True)
    face.updateHead(created=BIRTHDAY, modified=BIRTHDAY)
    face.setupGlyphOrder(list(glyphs))
    face.setupCharacterMap(codes)
    face.setupGlyf(glyphs)
    face.setupHorizontalMetrics({glyph: (width, getattr(glyphs[glyph], 'xMin', 0)) for glyph, width in widths.items()})
    face.setupHorizontalHeader(ascent=ascent, descent=descent)
    face.setupNameTable(dict(familyName=f'Last Orders {name}', styleName='Regular', licenseDescription='SIL Open Font License 1.1'))
    face.setupOS2(sTypoAscender=ascent, sTypoDescender=descent, usWinAscent=ascent, usWinDescent=-descent)
    face.setupPost(keepGlyphNames=False)
    target = ASSETS / f'type/{name}.ttf'
    target.parent.mkdir(parents=True, exist_ok=True)
    face.save(target)
    print(f'{target.name}: {len(codes)} characters, {target.stat().st_size // 1024} KB')


def draw(icon):
    pen = TTGlyphPen(None)
    for outline in contours(icon):
        pen.moveTo(outline[0])
        for point in outline[1:]:
            pen.lineTo(point)
        pen.closePath()
    return pen.glyph()


def write_icon_names():
    """The program names icons as icons.py does."""
    names = textwrap.fill(', '.join(['None', *ICONS]) + ',', 136, initial_indent='    ', subsequent_indent='    ')
    (ASSETS.parent / 'src/Game/Ui/Phone/Icon.cs').write_text(f'''namespace LastOrders;

/// <summary>The drawings among the phone's letters, in the order in which art/type/icons.py draws them: it writes this file.</summary>
public enum Icon
{{
{names}
}}
''', 'utf-8')


def write_licence():
    text = NOTICE.read_text('utf-8')
    licence = text[text.rindex('License: OFL-1.1\n'):].splitlines()[1:]
    lines = [line[1:] if line.strip() != '.' else '' for line in licence]
    (ASSETS / 'type/LICENSE.txt').write_text(
        'Display.ttf, Text.ttf and Phone.ttf are put together from parts of these fonts, under their licence, which follows:\n'
        '  Bebas Neue, copyright 2010 Ryoichi Tsunekawa\n'
        '  Dosis, copyright 2011 Edgar Tolentino, Pablo Impallari and Igino Marini, with Reserved Font Name "Dosis"\n'
        '  Lato, copyright 2010-2015 Lukasz Dziedzic (http://www.latofonts.com/), with Reserved Font Name "Lato"\n'
        '  Noto Sans CJK, copyright 2014-2021 Adobe (http://www.adobe.com/), with Reserved Font Name "Source"\n\n'
        + '\n'.join(lines).strip() + '\n', 'utf-8')


if __name__ == '__main__':
    for name, sources in FACES.items():
        build(name, sources)
    write_icon_names()
    write_licence()
