#!/usr/bin/env python3
"""The floors of the house: a file includes files of its own floor and of those below it, never above.

One way up: an interface header (IName.hpp) may be included from everywhere, as long as it includes only the engine,
records and other interface headers itself.
"""
import re

import project

# From the ground up. A folder that isn't named has its parent's floor, so a room with parts on several floors has a
# folder for each. A file may be named, too: each room declares its services in the one list that they share.
FLOORS = [
    ['engine/base', 'engine/tasks'],
    ['engine'],
    ['game/records', 'game/content/names', 'game/core/Composition.hpp'],
    ['game/resources', 'game/text', 'game/assets', 'game/options', 'game/log', 'game/content/mods', 'game/content/import',
     'game/audio/rules', 'sample'],
    ['game/rules', 'game/combat/rules', 'game/combat/view', 'game/world/model/rules', 'game/dialogue/rules',
     'game/locations/rules', 'sample/story'],
    ['game/core/session', 'game/core/saves'],
    ['game/dialogue', 'game/world', 'game/combat', 'game/audio', 'game/ui/framework'],
    ['game/ui', 'game/content', 'game/locations', 'game/cutscenes', 'game/combat/staging', 'game/combat/controls'],
    ['game', 'app'],
    ['tests', 'tools', 'bench'],
]
RECORDS = 3  # the highest floor that an interface header may include

# The game is built without these.
NOT_SHIPPED = ['sample', 'tests', 'tools', 'bench']

FLOOR_OF = {folder: number for number, folders in enumerate(FLOORS, 1) for folder in folders}


def floor(path):
    while path not in FLOOR_OF:
        path, slash, _ = path.rpartition('/')
        if not slash:
            return None
    return FLOOR_OF[path]


def is_interface(path):
    return re.search(r'(^|/)I[A-Z]\w*\.hpp$', path)


def includes(text):
    """Line and path of each of the project's own headers that a source includes."""
    for number, line in enumerate(text.splitlines(), 1):
        if found := re.match(r'\s*#\s*include\s+"([^"]+)"', line):
            yield number, found[1]


def fault(path, included, sources):
    """What is wrong with an include, if anything."""
    own, other = floor(path), floor(included)
    if other is None:
        return 'write its path from the project\'s folder'
    if included.split('/')[0] in NOT_SHIPPED and path.split('/')[0] not in NOT_SHIPPED:
        return 'which is no part of the game'
    if other <= own:
        return None
    if not is_interface(included):
        return f'floor {own} may not see floor {other}'
    heavy = [name for _, name in includes(sources.get(included, '')) if floor(name) > RECORDS and not is_interface(name)]
    return heavy and f'an interface header that floor {own} may see only without {", ".join(heavy)}'


def faults(sources):
    """Sources: the text of each file by its path."""
    for path, text in sources.items():
        if floor(path) is None:
            yield f'{path}:1: stands on no floor; name its folder in tools/checks/floors.py'
            continue
        for line, included in includes(text):
            if wrong := fault(path, included, sources):
                yield f'{path}:{line}: includes {included}: {wrong}'


if __name__ == '__main__':
    project.report(faults(project.texts()))
