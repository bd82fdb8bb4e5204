#!/usr/bin/env python3
"""Writes templates as all of them are written: an object on one line where it fits, else its parts fill lines of their
own and its children stand below, one after the other.

Usage: tools/template_text.py FILE...
"""
import json, sys

WIDTH = 118


class Text:
    def __init__(self):
        self.lines = [""]

    def put(self, text):
        self.lines[-1] += text

    def break_line(self, indent):
        self.lines.append(" " * indent)

    def fits(self, text, room):
        return len(self.lines[-1]) + len(text) + room <= WIDTH

    def write(self, value, indent, room=0):
        """From here on, with further lines at the indent. So much room is needed behind it."""
        if not value or not isinstance(value, (dict, list)) or self.fits(flat(value), room):
            self.put(flat(value))
        elif isinstance(value, dict):
            self.write_parts([(json.dumps(key) + ": ", item) for key, item in value.items()], "{}", indent, room)
        elif has_rows(value):
            self.write_rows(value, indent)
        else:
            self.write_parts([("", item) for item in value], "[]", indent, room)

    def write_parts(self, parts, brackets, indent, room):
        self.put(brackets[0])
        count = len(self.lines)
        for i, (head, value) in enumerate(parts):
            behind = 1 if i + 1 < len(parts) else room + 1
            text = head + flat(value)
            if has_rows(value) and indent + 1 + len(text) + behind > WIDTH:
                text = head + "["  # rows may begin at a line's end
            if i and len(self.lines) == count and self.fits(" " + text, behind):
                self.put(" ")
            elif i:
                self.break_line(indent + 1)
            count = len(self.lines)
            self.put(head)
            self.write(value, indent if has_rows(value) else indent + 4, behind)
            if i + 1 < len(parts):
                self.put(",")
        self.put(brackets[1])

    def write_rows(self, rows, indent):
        # Those of a part that began on its object's first line stand no further in than the object's own.
        indent = min(indent, (len(self.lines[-1]) - len(self.lines[-1].lstrip())) // 4 * 4)
        self.put("[")
        for i, row in enumerate(rows):
            self.break_line(indent + 4)
            self.write(row, indent + 4, 1)
            if i + 1 < len(rows):
                self.put(",")
        self.break_line(indent)
        self.put("]")


def flat(value):
    return json.dumps(value, ensure_ascii=False)


def has_rows(value):
    """Whether it is a list of objects, or a table. Points and the keys of curves are neither."""
    if not isinstance(value, list) or not value:
        return False
    if any(isinstance(item, dict) for item in value):
        return True
    return all(isinstance(item, list) for item in value) and not all(is_point(item) for item in value)


def is_point(item):
    return len(item) <= 4 and all(isinstance(part, (int, float)) for part in item)


def tidy(value):
    """Children last, and no digits that nobody wrote."""
    if isinstance(value, list):
        return [tidy(item) for item in value]
    if isinstance(value, dict):
        return {key: tidy(value[key]) for key in sorted(value, key=lambda key: key == "Children")}
    if isinstance(value, float):
        value = round(value, 5)
        return int(value) if value == int(value) else value
    return value


def write(value):
    text = Text()
    text.write(tidy(value), 0)
    return "\n".join(text.lines)


if __name__ == "__main__":
    for name in sys.argv[1:]:
        with open(name) as file:
            value = json.load(file)
        with open(name, "w") as file:
            file.write(write(value) + "\n")
