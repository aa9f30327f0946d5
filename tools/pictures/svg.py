"""A small way to write vector drawings: every function returns a piece of SVG as text.

What shapes refer to (gradients, clips, blurs) is kept on the side, and `document` takes in what it needs."""

import math
import re
from zlib import crc32

_REFERENCE = re.compile(r"url\(#(\w+)\)")
_definitions = {}


def _refer(markup):
    name = f"d{crc32(markup.encode()):08x}"
    assert _definitions.setdefault(name, markup) == markup
    return f"url(#{name})"


def number(value):
    return f"{value:.2f}".rstrip("0").rstrip(".") if isinstance(value, float) else str(value)


def tag(name, *content, **attributes):
    written = "".join(
        f' {key.rstrip("_").replace("_", "-")}="{number(value)}"'
        for key, value in attributes.items()
        if value is not None
    )
    return f"<{name}{written}>{''.join(content)}</{name}>" if content else f"<{name}{written}/>"


def _referred_to(content):
    """All that the content needs, also by way of others."""
    found, names = {}, set(_REFERENCE.findall(content))
    while names:
        name = names.pop()
        found[name] = _definitions[name]
        names |= set(_REFERENCE.findall(found[name])) - found.keys()
    return found


def document(width, height, *content):
    """The whole drawing. Units are the pixels of the picture at its usual size."""
    drawing = "".join(content)
    definitions = "".join(
        markup.replace(" ", f' id="{name}" ', 1) for name, markup in sorted(_referred_to(drawing).items())
    )
    return (
        f'<svg xmlns="http://www.w3.org/2000/svg" width="{number(width)}" height="{number(height)}" '
        f'viewBox="0 0 {number(width)} {number(height)}"><defs>{definitions}</defs>{drawing}</svg>'
    )


# Colours -------------------------------------------------------------------------------------------------------


def _stops(colours):
    last = max(1, len(colours) - 1)
    for index, stop in enumerate(colours):
        at, colour, opacity = (index / last, stop, 1) if isinstance(stop, str) else (*stop, 1)[:3]
        yield tag("stop", offset=float(at), stop_color=colour, stop_opacity=None if opacity == 1 else float(opacity))


def linear(*colours, angle=90):
    """A run of colours, from top to bottom unless turned. A stop is a colour or (place, colour, opacity)."""
    x, y = math.cos(math.radians(angle)) / 2, math.sin(math.radians(angle)) / 2
    return _refer(tag("linearGradient", *_stops(colours), x1=0.5 - x, y1=0.5 - y, x2=0.5 + x, y2=0.5 + y))


def radial(*colours, x=0.5, y=0.5, radius=0.5):
    return _refer(tag("radialGradient", *_stops(colours), cx=float(x), cy=float(y), r=float(radius)))


def mix(first, second, share):
    """The colour that lies `share` of the way from the first to the second."""

    def part(colour, index):
        return int(colour[1 + 2 * index : 3 + 2 * index], 16)

    return "#" + "".join(f"{round(part(first, i) + (part(second, i) - part(first, i)) * share):02x}" for i in range(3))


def of_window(colour):
    """As the portal's data has it: $00BBGGRR."""
    return f"#{colour[7:9]}{colour[5:7]}{colour[3:5]}"


def lighter(colour, share=0.3):
    return mix(colour, "#fff6e8", share)


def darker(colour, share=0.3):
    return mix(colour, "#1d3034", share)


# Shapes --------------------------------------------------------------------------------------------------------


def path(commands, fill="none", **style):
    return tag("path", d=commands, fill=fill, **style)


def rect(x, y, width, height, fill, radius=0, **style):
    return tag("rect", x=x, y=y, width=width, height=height, fill=fill, rx=radius or None, **style)


def circle(x, y, radius, fill, **style):
    return tag("circle", cx=x, cy=y, r=radius, fill=fill, **style)


def ellipse(x, y, width, height, fill, turned=0, **style):
    """`width` and `height` are half of the ellipse's own, as a radius is."""
    return tag(
        "ellipse",
        cx=x,
        cy=y,
        rx=width,
        ry=height,
        fill=fill,
        transform=f"rotate({number(turned)} {number(x)} {number(y)})" if turned else None,
        **style,
    )


def polygon(points, fill, **style):
    return tag(
        "polygon", points=" ".join(f"{number(float(x))},{number(float(y))}" for x, y in points), fill=fill, **style
    )


def line(points, colour, width, **style):
    """A soft stroke through the points."""
    return path(
        curve(points), stroke=colour, stroke_width=width, stroke_linecap="round", stroke_linejoin="round", **style
    )


def curve(points, closed=False):
    """Path commands of a smooth line through all points."""
    count = len(points)

    def at(index):
        return points[index % count] if closed else points[max(0, min(count - 1, index))]

    commands = "M{:.2f} {:.2f}".format(*points[0])
    for index in range(count if closed else count - 1):
        (ax, ay), (bx, by), (cx, cy), (dx, dy) = (at(index + step) for step in (-1, 0, 1, 2))
        commands += "C{:.2f} {:.2f} {:.2f} {:.2f} {:.2f} {:.2f}".format(
            bx + (cx - ax) / 6, by + (cy - ay) / 6, cx - (dx - bx) / 6, cy - (dy - by) / 6, cx, cy
        )
    return commands + ("Z" if closed else "")


def text(x, y, words, size, fill, font="Carlito", **style):
    return tag("text", words.replace("&", "&amp;"), x=x, y=y, font_size=size, fill=fill, font_family=font, **style)


# Arrangement ---------------------------------------------------------------------------------------------------


def group(*content, x=0, y=0, turned=0, scale=1, mirrored=False, **style):
    steps = [f"translate({number(float(x))} {number(float(y))})"] if x or y else []
    steps += [f"rotate({number(float(turned))})"] if turned else []
    steps += (
        [f"scale({number(float(-scale if mirrored else scale))} {number(float(scale))})"]
        if scale != 1 or mirrored
        else []
    )
    return tag("g", "", *content, transform=" ".join(steps) or None, **style)


def placed(matrix, *content):
    """On a slanted surface: `matrix` are the six numbers a to f of an SVG transform."""
    return tag("g", "", *content, transform="matrix({})".format(" ".join(f"{value:.4f}" for value in matrix)))


def clipped(shape, *content):
    return tag("g", "", *content, clip_path=_refer(tag("clipPath", shape, clipPathUnits="userSpaceOnUse")))


def blurred(radius, *content, **style):
    blur = tag("filter", tag("feGaussianBlur", stdDeviation=float(radius)), x=-0.5, y=-0.5, width=2, height=2)
    return tag("g", "", *content, filter=_refer(blur), **style)


def frayed(fineness, depth, *content, seed=1):
    """With edges that wander by up to `depth`, as those of paint and torn paper do."""
    noise = tag("feTurbulence", type="fractalNoise", baseFrequency=str(fineness), numOctaves=4, seed=seed)
    shift = tag("feDisplacementMap", in_="SourceGraphic", scale=depth, xChannelSelector="R", yChannelSelector="G")
    return tag("g", "", *content, filter=_refer(tag("filter", noise, shift, color_interpolation_filters="sRGB")))


def masked(mask, *content):
    """Shows where the mask is light."""
    return tag("g", "", *content, mask=_refer(tag("mask", mask, maskContentUnits="userSpaceOnUse")))
