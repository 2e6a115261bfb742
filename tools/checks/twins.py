#!/usr/bin/env python3
"""Two types with one name. Linked into one program they share their functions, whichever the linker keeps, and neither
compiler nor linker minds."""
import re

import project

TYPE = re.compile(r'(?:struct|class|union|enum|enum class) (?:\[\[\w+\]\] )?(\w+)(?: final)?(?: : [^;{]*)?(?: \{.*)?$')


def faults(sources):
    """Sources: the text of each file by its path, laid out by the formatter."""
    places = {}
    for path, text in sources.items():
        spaces = []
        for number, line in enumerate(text.splitlines(), 1):
            if line.startswith('} // namespace'):
                spaces.pop()
            elif opened := re.match(r'(?:inline )?namespace ?([\w:]*) \{$', line):
                spaces.append(opened[1])
            elif (found := TYPE.match(line)) and '' not in spaces:  # one without a name is the source's own
                name = '::'.join([*spaces, found[1]])
                other = places.setdefault(name, path)
                if other != path:
                    yield f'{path}:{number}: {other} has a {name}, too; call one of them something else'


if __name__ == '__main__':
    project.report(faults(project.texts()))
