#include "game/resources/LeaveOut.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"

#include <fmt/format.h>

namespace Quillmere {

bool ReadOrLeaveOut(std::string_view file, std::string_view entry, const std::function<void()>& read)
{
    try {
        read();
        return true;
    } catch (const Errors::Error& error) {
        LeaveOut(file, entry, error.what());
        return false;
    }
}

void LeaveOut(std::string_view file, std::string_view entry, std::string_view why)
{
    Log(LeftOutCategory).Write(LogLevel::Warning, fmt::format("{} goes without {}: {}", file, entry, why));
}

} // namespace Quillmere
