#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere {

/// An empty folder for one test. It goes away with all that it holds.
class TestFolder {
public:
    TestFolder();
    TestFolder(const TestFolder&) = delete;
    ~TestFolder();

    operator const Path&() const { return _path; }
    Path operator/(const Path& name) const { return _path / name; }

private:
    Path _path;
    const int _maker; // the process that made the folder: its child processes don't delete it
};

} // namespace Quillmere
