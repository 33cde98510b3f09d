"""Joins Inter and Noto Sans Bengali into the fonts of our PDFs, so that one line may hold both scripts.

Run it from the root after a new version of either: python3 scripts/art/join-fonts.py (needs fonttools and brotli).
"""
from tempfile import TemporaryDirectory

from fontTools.merge import Merger
from fontTools.subset import Options, Subsetter
from fontTools.ttLib import TTFont
from fontTools.ttLib.scaleUpem import scale_upem
from fontTools.varLib.instancer import instantiateVariableFont

PACKAGES = 'node_modules/@fontsource-variable'
LATIN = [f'{PACKAGES}/inter/files/inter-{part}-wght-normal.woff2' for part in ('latin', 'latin-ext')]
BENGALI = f'{PACKAGES}/noto-sans-bengali/files/noto-sans-bengali-bengali-wght-normal.woff2'
BENGALI_CODES = {0x0964, 0x0965, *range(0x0980, 0x0A00), 0x200C, 0x200D, 0x25CC}
DIGITS = range(0x30, 0x3A)


def main():
    for name, weight in {'regular': 400, 'bold': 600}.items():
        with TemporaryDirectory() as folder:
            taken, parts = set(BENGALI_CODES), []
            for path in [*LATIN, BENGALI]:
                font = instantiateVariableFont(TTFont(path), {'wght': weight})
                scale_upem(font, 2048)
                line_up_figures(font)
                codes = BENGALI_CODES if path == BENGALI else set(font.getBestCmap()) - taken
                taken |= codes
                keep(font, codes)
                parts.append(f'{folder}/{len(parts)}.ttf')
                font.save(parts[-1])
            joined = Merger().merge(parts)
        rename(joined, f'VexoKX Document {name.title()}')
        joined.save(f'service/kernel/pdf/fonts/{name}.ttf')


def line_up_figures(font):
    """Gives every digit the same width without being asked, as our figures stand in columns."""
    gsub = font['GSUB'].table
    lookups = {
        index
        for record in gsub.FeatureList.FeatureRecord
        if record.FeatureTag == 'tnum'
        for index in record.Feature.LookupListIndex
    }
    for index in lookups:
        for table in gsub.LookupList.Lookup[index].SubTable:
            even = getattr(table, 'ExtSubTable', table).mapping
            for cmap in font['cmap'].tables:
                cmap.cmap |= {code: even[cmap.cmap[code]] for code in DIGITS if cmap.cmap.get(code) in even}


def keep(font, codes):
    options = Options(drop_tables=['STAT', 'MVAR', 'HVAR', 'avar', 'gasp', 'prep'], hinting=False)
    unwanted = {'calt', 'frac', 'numr', 'dnom', 'pnum', 'tnum'}
    options.layout_features = [feature for feature in options.layout_features if feature not in unwanted]
    subsetter = Subsetter(options)
    subsetter.populate(unicodes=codes)
    subsetter.subset(font)


def rename(font, name):
    for record in font['name'].names:
        if record.nameID in (1, 4, 16):
            record.string = name
        elif record.nameID in (3, 6):
            record.string = name.replace(' ', '')


main()
