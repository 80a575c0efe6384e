#!/usr/bin/env python3
"""Makes the fonts for scripts that Quicksand lacks, out of the slices in which font packages ship them.

make.py FOLDER    where the packages lie, one folder each: nunito, baloo-2 …
"""
import shutil
import sys
import tempfile
from pathlib import Path

from fontTools.merge import Merger
from fontTools.subset import Options, Subsetter
from fontTools.ttLib import TTFont

FONTS = Path(__file__).parents[2] / "assets/fonts"

# file: package, the weight whose strokes are as thick as Quicksand's, slices (none: all numbered ones), and the usual
# letters, where there are more
WANTED = {
    "Nunito-Bold": ("nunito", 700, ["cyrillic"], None),
    "Baloo2-SemiBold": ("baloo-2", 600, ["devanagari"], None),
    "BalooDa2-SemiBold": ("baloo-da-2", 600, ["bengali"], None),
    "BalooPaaji2-SemiBold": ("baloo-paaji-2", 600, ["gurmukhi"], None),
    "BalooBhaijaan2-SemiBold": ("baloo-bhaijaan-2", 600, ["arabic"], None),
    "Mitr-Regular": ("mitr", 400, ["thai"], None),
    "Jua-Regular": ("jua", 400, None, ("euc_kr", [4, *range(16, 41)])),
    "MPLUSRounded1c-Bold": ("m-plus-rounded-1c", 700, None, ("euc_jp", [*range(1, 9), *range(16, 48)])),
    "NotoSansSC-Bold": ("noto-sans-sc", 700, None, ("gb2312", range(1, 88))),
}
# The game sets fonts so large that these are all alike. Some say the height of their Latin x, which isn't ours.
SMALL_LETTERS = {"Mitr-Regular": 0.46, "Jua-Regular": 0.45}
LICENCES = {"baloo-2": "Baloo", "jua": "Jua", "m-plus-rounded-1c": "MPLUSRounded1c", "mitr": "Mitr", "noto-sans-sc": "NotoSansSC", "nunito": "Nunito"}
SHAPING = ("GSUB", "GPOS", "GDEF", "STAT", "BASE", "vhea", "vmtx", "VORG", "DSIG")  # no two slices agree on these


def letters(codec, rows):
    codes = (bytes([row + 0xA0, column]) for row in rows for column in range(0xA1, 0xFF))
    return "".join(code.decode(codec, "ignore") for code in codes)


def joined(slices, folder):
    files = []
    for number, slice in enumerate(slices):
        font = TTFont(slice, recalcTimestamp=False)
        font.flavor = None
        for table in SHAPING if len(slices) > 1 else ():
            if table in font:
                del font[table]
        files.append(str(Path(folder) / f"{number}.ttf"))
        font.save(files[-1])
    first = TTFont(files[0], recalcTimestamp=False)
    if len(files) == 1:
        return first
    whole = Merger().merge(files)
    whole.recalcTimestamp = False
    whole["head"].created, whole["head"].modified = first["head"].created, first["head"].modified
    return whole


def main(packages):
    for name, (package, weight, slices, usual) in WANTED.items():
        files = packages / package / "files"
        parts = [files / f"{package}-{one}-{weight}-normal.woff2" for one in slices or ()] or sorted(files.glob(f"{package}-[0-9]*-{weight}-normal.woff2"))
        with tempfile.TemporaryDirectory() as folder:
            joined(parts, folder).save(FONTS / f"{name}.ttf")
        font = TTFont(FONTS / f"{name}.ttf", recalcTimestamp=False)
        if usual:
            options = Options(layout_features=["*"], notdef_outline=True, hinting=False, name_IDs=["*"])
            subsetter = Subsetter(options)
            subsetter.populate(text=letters(*usual))
            subsetter.subset(font)
        if name in SMALL_LETTERS:
            font["OS/2"].sxHeight = round(SMALL_LETTERS[name] * font["head"].unitsPerEm)
        font.save(FONTS / f"{name}.ttf")
        print(name, len(font.getBestCmap()), "letters,", (FONTS / f"{name}.ttf").stat().st_size // 1000, "kB")
    for package, name in LICENCES.items():
        shutil.copy(packages / package / "LICENSE", FONTS / f"LICENCE-{name}.txt")


if __name__ == "__main__":
    main(Path(sys.argv[1])) if len(sys.argv) == 2 else sys.exit(__doc__)
