"""Generates the app's font files. They are committed, so run this only to change them.

    pip install fonttools && python3 scripts/fonts.py

Source Sans 3, renamed to the font families that the app's styles use, and subset to
Latin with Vietnamese, Greek, Cyrillic, punctuation, currencies and arrows.
"""

from fontTools import subset
from fontTools.ttLib import TTFont

PACKAGE = "node_modules/@expo-google-fonts/source-sans-3"
UNICODE_RANGES = "U+20-24F,U+2B0-36F,U+370-3FF,U+400-52F,U+1E00-1EFF,U+2000-206F,U+2070-209F,U+20A0-20CF,U+2100-2193,U+2212,U+2260-2265"

for weight in ["300Light", "400Regular", "600SemiBold", "700Bold"]:
    style = weight[3:]
    font = TTFont(f"{PACKAGE}/{weight}/SourceSans3_{weight}.ttf")
    options = subset.Options(layout_features=["ccmp", "locl", "mark", "mkmk", "kern"], name_IDs=[0, 1, 2, 3, 4, 5, 6, 13, 14])
    subsetter = subset.Subsetter(options)
    subsetter.populate(unicodes=subset.parse_unicodes(UNICODE_RANGES.replace("U+", "")))
    subsetter.subset(font)
    # Android and iOS look a font up by these name ids: 1 family, 4 full name, 6 PostScript name.
    for name_id, name in {1: f"VelkorSans-{style}", 2: "Regular", 3: f"VelkorSans-{style}", 4: f"VelkorSans-{style}", 6: f"VelkorSans-{style}"}.items():
        font["name"].setName(name, name_id, 3, 1, 0x409)
    font.save(f"src/assets/fonts/VelkorSans-{style}.ttf")
