"""Cuts the taka sign out of Noto Sans Bengali, as amounts stand on most pages and Bangla doesn't.

Run it from the root after a new version: python3 scripts/art/taka-font.py (needs fonttools and brotli).
"""
from fontTools.subset import Options, Subsetter
from fontTools.ttLib import TTFont

WHOLE = 'node_modules/@fontsource-variable/noto-sans-bengali/files/noto-sans-bengali-bengali-wght-normal.woff2'

font = TTFont(WHOLE)
subsetter = Subsetter(Options(layout_features=[], hinting=False, drop_tables=['GSUB', 'GPOS', 'GDEF']))
subsetter.populate(text='৳')
subsetter.subset(font)
font.flavor = 'woff2'
font.save('client/ui/taka.woff2')
