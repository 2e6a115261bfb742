#!/usr/bin/env python3
"""Loops over freed memory: in `for (auto& item : Load()->Items)` what Load() gives may be gone before the first turn."""
import re

import project


def faults(sources):
    """Sources: the text of each file by its path."""
    for path, text in sources.items():
        for number, line in enumerate(text.splitlines(), 1):
            if re.search(r'\bfor \(.* : .*\)->\w+\)( \{)?$', line):
                yield f'{path}:{number}: give the result of the call a name before the loop, so that it lives on'


if __name__ == '__main__':
    project.report(faults(project.texts()))
