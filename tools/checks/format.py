#!/usr/bin/env python3
"""Layout is the formatter's business. To mend what this finds: clang-format-19 -i FILE"""
import shutil
import subprocess
import sys

import project


def passes(paths):
    formatter = shutil.which('clang-format-19') or 'clang-format'  # Debian 14 has only later ones
    return subprocess.run(['xargs', '-0', '-P8', '-n50', formatter, '--dry-run', '-Werror'], input='\0'.join(paths),
                          text=True, cwd=project.ROOT).returncode == 0


if __name__ == '__main__':
    sys.exit(not passes(project.sources()) and __doc__)
