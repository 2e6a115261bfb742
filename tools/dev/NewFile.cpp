/*
 * Stops a command before it writes over a regular file; a missing path or a folder passes.
 */
#include "tools/dev/NewFile.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

void Tools::CheckIsNew(const std::string& file)
{
    if (std::filesystem::is_regular_file(file))
        throw Errors::InvalidOperation(
            fmt::format("{} is there already, and may hold somebody's work. Choose another name.", file));
}

} // namespace Quillmere
