/*
 * Looks for a file in the tests folder of the working directory, then of each folder above it, and
 * takes the nearest.
 */
#include "tests/support/TestFile.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

Path TestFile(std::string_view name)
{
    for (Path folder = std::filesystem::current_path();; folder = folder.parent_path()) {
        if (const Path file = folder / "tests" / name; std::filesystem::exists(file))
            return file;
        // The root is its own parent, so the search ends there.
        if (folder == folder.parent_path())
            throw Errors::NotFound(fmt::format("There is no tests/{} here or above.", name));
    }
}

} // namespace Quillmere
