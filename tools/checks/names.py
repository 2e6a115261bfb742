#!/usr/bin/env python3
"""File names, and sources that no build would find. Takes the build's compile_commands.json."""
import json
import re
import sys
from pathlib import Path

import project


def faults(files, compiled):
    """Files and what the build compiles, as paths from the project's folder."""
    spelled = {}
    for path in files:
        name = path.split('/')[-1]
        other = spelled.setdefault(path.lower(), path)
        if other != path:
            yield f'{path}:1: differs from {other} only in case'
        if not re.fullmatch(r'[\w.+/-]+', path, re.ASCII):
            yield f'{path}:1: a name has letters, digits and . _ + - only'
        if re.search(r'\.(c|cc|cxx|h|hh|hxx|inl)$', name):
            yield f'{path}:1: sources end in .cpp, headers in .hpp'
        if name.endswith(('.cpp', '.hpp')) and name != 'main.cpp' and not re.fullmatch(r'[A-Z][A-Za-z0-9]*\.\w+', name):
            yield f'{path}:1: a source is named like its class: {name[0].upper() + name[1:]}'
        if name.endswith('.cpp') and path not in compiled:
            yield f'{path}:1: is never compiled; it lies outside the folders that CMake searches'


def sources(commands):
    """What a build compiles. A source that it has made itself may include several of the project's."""
    for source in (Path(command['file']) for command in commands):
        yield source
        if source.parent.name == 'Unity':
            yield from map(Path, re.findall('#include "(.+)"', source.read_text()))


if __name__ == '__main__':
    compiled = sources(json.loads(Path(sys.argv[1]).read_text()))
    project.report(faults(project.files(), {str(path.relative_to(project.ROOT)) for path in compiled}))
