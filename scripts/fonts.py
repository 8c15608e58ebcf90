"""Makes the app's font files, which are kept in the repository: run it again only to change them.

    pip install fonttools && python3 scripts/fonts.py

Source Sans 3, under the names that the app's styles use, cut down to what names and texts are written in:
Latin with Vietnamese, Greek, Cyrillic, punctuation, currencies and arrows.
"""

from fontTools import subset
from fontTools.ttLib import TTFont

PACKAGE = "node_modules/@expo-google-fonts/source-sans-3"
KEPT = "U+20-24F,U+2B0-36F,U+370-3FF,U+400-52F,U+1E00-1EFF,U+2000-206F,U+2070-209F,U+20A0-20CF,U+2100-2193,U+2212,U+2260-2265"

for weight in ["300Light", "400Regular", "600SemiBold", "700Bold"]:
    face = weight[3:]
    font = TTFont(f"{PACKAGE}/{weight}/SourceSans3_{weight}.ttf")
    options = subset.Options(layout_features=["ccmp", "locl", "mark", "mkmk", "kern"], name_IDs=[0, 1, 2, 3, 4, 5, 6, 13, 14])
    subsetter = subset.Subsetter(options)
    subsetter.populate(unicodes=subset.parse_unicodes(KEPT.replace("U+", "")))
    subsetter.subset(font)
    # Phones find a face by these names: 1 family, 4 full name, 6 PostScript name.
    for name_id, name in {1: f"VelkorSans-{face}", 2: "Regular", 3: f"VelkorSans-{face}", 4: f"VelkorSans-{face}", 6: f"VelkorSans-{face}"}.items():
        font["name"].setName(name, name_id, 3, 1, 0x409)
    font.save(f"src/assets/fonts/VelkorSans-{face}.ttf")
