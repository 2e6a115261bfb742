#!/usr/bin/env python3
"""Proves that each check finds what it is there for."""
import tempfile
import unittest

import floors
import format
import loops
import names
import options
import twins


class Checks(unittest.TestCase):
    def test_floors(self):
        up = '#include "game/ui/Screen.hpp"\n'
        interface = '#include "game/ui/IScreen.hpp"\n'
        for what, sources, expected in [
            ('down is fine', {'game/ui/A.cpp': '#include "engine/base/Log.hpp"\n'}, []),
            ('up is not', {'game/rules/A.cpp': '\n' + up}, ['game/rules/A.cpp:2: ']),
            ('an unnamed folder has its parent\'s floor', {'game/ui/menus/A.cpp': up}, []),
            ('one way up', {'game/rules/A.cpp': interface, 'game/ui/IScreen.hpp': '#include "game/records/B.hpp"\n'}, []),
            ('but a light one', {'game/rules/A.cpp': interface, 'game/ui/IScreen.hpp': up}, ['game/rules/A.cpp:1: ']),
            ('the game is built without its tests', {'app/main.cpp': '#include "sample/A.hpp"\n'}, ['app/main.cpp:1: ']),
            ('a path counts from the project\'s folder', {'app/main.cpp': '#include "A.hpp"\n'}, ['app/main.cpp:1: ']),
            ('a new top folder needs a floor', {'lib/A.cpp': ''}, ['lib/A.cpp:1: ']),
        ]:
            with self.subTest(what):
                self.assert_faults(floors.faults(sources), expected)

    def test_names(self):
        for files, expected in [
            (['app/main.cpp', 'game/ui/Screen2.hpp', 'data/some-text.json'], []),
            (['data/Map.txt', 'data/map.txt'], ['data/map.txt:1: differs']),
            (['data/a b.txt'], ['data/a b.txt:1: a name']),
            (['game/Screen.h'], ['game/Screen.h:1: sources end']),
            (['game/screen.hpp'], ['game/screen.hpp:1: a source is named']),
            (['lost/Screen.cpp'], ['lost/Screen.cpp:1: is never compiled']),
        ]:
            with self.subTest(files):
                self.assert_faults(names.faults(files, {'app/main.cpp'}), expected)

    def test_loops(self):
        for line, expected in [
            ('for (const auto& item : Load("A")->Items) {', ['A.cpp:1: ']),
            ('for (const auto& item : loaded->Items) {', []),
            ('for (const auto& child : Root()->Children())', []),
            ('for (const auto& color : Bright(Load("A")->Colors))', []),
            ('walks.push_back([=, this](int at) -> Task<> { if (at) { co_await Go(at); } }(5));', ['A.cpp:1: ']),
            ('co_await [=]() -> Task<> { co_await Go(); }();', []),
            ('const Task<> walk = Start([=]() -> Task<> { co_await Go(); });', []),
        ]:
            with self.subTest(line):
                self.assert_faults(loops.faults({'A.cpp': line}), expected)

    def test_options(self):
        rows = 'Row("fog", GameOptions::Fog, T::Fog, T::HintFog)'
        for option, expected in [('Switch Fog', []), ('Choice<Pace> Pace', ['game/options/GameOptions.hpp:2: give Pace'])]:
            with self.subTest(option):
                header = f'\ninline constexpr {option}{{"key", 1}};'
                self.assert_faults(options.faults({options.OPTIONS: header, options.ROWS: rows}), expected)

    def test_twins(self):
        box = 'namespace Quillmere {\nstruct Box final : Thing {\n'
        for what, other, expected in [
            ('in two sources', box, ['B.cpp:2: A.cpp has a Quillmere::Box']),
            ('whatever it is', 'namespace Quillmere {\nenum class Box { Lid };\n', ['B.cpp:2: ']),
            ('elsewhere', 'namespace Quillmere::Ui {\nstruct Box {\n', []),
            ('the source\'s own', 'namespace Quillmere {\nnamespace {\nstruct Box {\n', []),
            ('only declared', 'namespace Quillmere {\nstruct Box;\nenum Box : int;\nstruct Box::Lid {\n', []),
        ]:
            with self.subTest(what):
                self.assert_faults(twins.faults({'A.cpp': box, 'B.cpp': other}), expected)

    def test_format(self):
        with tempfile.NamedTemporaryFile('w', suffix='.cpp') as source:
            for text, expected in [('int x;\n', True), ('int  x ;\n', False)]:
                source.seek(0)
                source.write(text)
                source.flush()
                self.assertEqual(format.passes([source.name]), expected)

    def assert_faults(self, found, expected):
        """Each fault begins as expected."""
        found = list(found)
        self.assertEqual([fault[:len(start)] for fault, start in zip(found, expected)], expected, found)
        self.assertEqual(len(found), len(expected), found)


if __name__ == '__main__':
    unittest.main()
