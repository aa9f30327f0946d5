"""The block in which a camera notes when, where and which way up it took a photo."""

import struct

BYTE, TEXT, SHORT, LONG, FRACTION, UNDEFINED = 1, 2, 3, 4, 5, 7
PHOTO, POSITION = 0x8769, 0x8825  # the entries that lead to further directories


def _text(words):
    return TEXT, len(words) + 1, words.encode() + b"\0"


def _long(value):
    return LONG, 1, struct.pack("<I", value)


def _degrees(value):
    hundredths = round(abs(value) * 360000)
    return FRACTION, 3, struct.pack("<6I", hundredths // 360000, 1, hundredths // 6000 % 60, 1, hundredths % 6000, 100)


def _directory(entries, start):
    """Values of more than four bytes follow it."""
    table, values = struct.pack("<H", len(entries)), b""
    for tag, (kind, count, value) in sorted(entries.items()):
        if len(value) > 4:
            place = start + 6 + 12 * len(entries) + len(values)
            values += value + b"\0" * (len(value) % 2)
            value = struct.pack("<I", place)
        table += struct.pack("<HHI4s", tag, kind, count, value)
    return table + bytes(4) + values


def with_exif(jpeg, taken, place, orientation, software, changed):
    """Times are written as "2025:07:19 08:40:00"; `place` is degrees north and east."""
    main = {0x010F: _text("Velmora"), 0x0110: _text("Beispielkamera"), 0x0112: (SHORT, 1, struct.pack("<H", orientation)),
            0x0131: _text(software), 0x0132: _text(changed), PHOTO: _long(0), POSITION: _long(0)}
    start = 8 + len(_directory(main, 8))
    photo = _directory({0x9000: (UNDEFINED, 4, b"0230"), 0x9003: _text(taken), 0x9004: _text(taken),
                        0xA001: (SHORT, 1, struct.pack("<H", 1))}, start)
    position = _directory({0: (BYTE, 4, bytes([2, 3, 0, 0])), 1: _text("N"), 2: _degrees(place[0]), 3: _text("E"),
                           4: _degrees(place[1])}, start + len(photo))
    main |= {PHOTO: _long(start), POSITION: _long(start + len(photo))}
    block = b"Exif\0\0II*\0" + struct.pack("<I", 8) + _directory(main, 8) + photo + position
    after_jfif = 4 + struct.unpack(">H", jpeg[4:6])[0]
    return jpeg[:2] + b"\xff\xe1" + struct.pack(">H", len(block) + 2) + block + jpeg[after_jfif:]
