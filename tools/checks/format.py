#!/usr/bin/env python3
"""Layout is the formatter's business. To mend what this finds: clang-format-19 -i FILE"""
import subprocess
import sys

import project


def passes(paths):
    formatter = ['clang-format-19', '--dry-run', '-Werror']
    return subprocess.run(['xargs', '-0', '-P8', '-n50', *formatter], input='\0'.join(paths), text=True,
                          cwd=project.ROOT).returncode == 0


if __name__ == '__main__':
    sys.exit(not passes(project.sources()) and __doc__)
