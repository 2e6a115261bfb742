#include "tests/support/TestFolder.hpp"

#include "engine/base/Errors.hpp"

#include <cerrno>
#include <cstdlib>
#include <unistd.h>

namespace Quillmere {

TestFolder::TestFolder() : _maker(getpid())
{
    std::string name = std::filesystem::temp_directory_path() / "quillmere-XXXXXX";
    if (!mkdtemp(name.data()))
        Errors::ThrowSystemError(errno, name);
    _path = name;
}

TestFolder::~TestFolder()
{
    if (getpid() != _maker)
        return;
    std::error_code ignored; // the folder lies among the temporary files, so the system removes the rest
    std::filesystem::remove_all(_path, ignored);
}

} // namespace Quillmere
