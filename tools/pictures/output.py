"""From drawings to files. The same drawing always gives the same bytes."""

import subprocess
from pathlib import Path

from svg import document, group

TOP = Path(__file__).resolve().parents[2]


def _run(*command, given):
    return subprocess.run(command, input=given, stdout=subprocess.PIPE, check=True).stdout


def rendered(drawing, scale):
    return _run("rsvg-convert", "--zoom", str(scale), given=drawing.encode())


def converted(picture, *options):
    return _run("convert", "-limit", "thread", "1", "-", *options, given=picture)


def jpeg(drawing, scale, *options, quality=86):
    return converted(rendered(drawing, scale), *options, "-strip", "-quality", str(quality), "jpg:-")


def with_few_colours(png):
    return _run("pngquant", "--strip", "--speed", "3", "-", given=png)


def as_png(width, height, draw, scale):
    """Like the next two, gives a function that makes the bytes of a file."""
    return lambda: with_few_colours(rendered(document(width, height, draw()), scale))


def as_jpeg(width, height, draw, scale, *options, quality=86):
    return lambda: jpeg(document(width, height, draw()), scale, *options, quality=quality)


def as_cut_out(draw, pixels):
    """What is drawn around the origin, up to 200 units away, without empty edges and that long on its longer side."""

    def make():
        drawing = draw()
        sketch = rendered(document(400, 400, group(drawing, x=200, y=200)), 1)
        box = converted(sketch, "-alpha", "extract", "-format", "%@", "info:").decode()
        width, height, left, top = map(int, box.replace("x", "+").split("+"))
        cut = document(width, height, group(drawing, x=200 - left, y=200 - top))
        return with_few_colours(rendered(cut, pixels / max(width, height)))

    return make
