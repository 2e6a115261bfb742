#!/usr/bin/env python3
"""Memory that is freed too early: in `for (auto& item : Load()->Items)` what Load() gives may be gone before the first
turn, and in `const Task<> walk = [this]() -> Task<> { ... }();` the lambda is, with what it has captured, before the
first wait is over."""
import re

import project

LAMBDA = re.compile(r'(co_await )?\[[^][]+\](?: *\([^()]*\))?(?: mutable)? -> Task<[^;{]*>\s*\{')


def end_of_block(text, start):
    depth = 1
    while depth and start < len(text):
        depth += {'{': 1, '}': -1}.get(text[start], 0)
        start += 1
    return start


def faults(sources):
    """Sources: the text of each file by its path."""
    for path, text in sources.items():
        for number, line in enumerate(text.splitlines(), 1):
            if re.search(r'\bfor \(.* : .*\)->\w+\)( \{)?$', line):
                yield f'{path}:{number}: give the result of the call a name before the loop, so that it lives on'
        for call in LAMBDA.finditer(text):
            if not call[1] and text.startswith('(', end_of_block(text, call.end())) and not path.startswith('tests/'):
                number = text.count('\n', 0, call.start()) + 1
                yield f'{path}:{number}: give this lambda to Start, without the () behind it, so that it lives on'


if __name__ == '__main__':
    project.report(faults(project.texts()))
