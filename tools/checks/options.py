#!/usr/bin/env python3
"""Options that players can't change, since no row of the settings book names them."""
import re

import project

OPTIONS = 'game/options/GameOptions.hpp'
ROWS = 'game/ui/menus/settings/EnhancedSettingsPages.cpp'


def faults(sources):
    """Sources: the text of each file by its path."""
    for number, line in enumerate(sources[OPTIONS].splitlines(), 1):
        option = re.match(r'inline constexpr [\w<>]+ (\w+)\{', line)
        if option and not re.search(rf'::{option[1]}\b', sources[ROWS]):
            yield f'{OPTIONS}:{number}: give {option[1]} a row in {ROWS}'


if __name__ == '__main__':
    project.report(faults(project.texts()))
