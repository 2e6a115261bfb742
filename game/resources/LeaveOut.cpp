#include "game/resources/LeaveOut.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/ProcessWide.hpp"

#include <fmt/format.h>
#include <map>
#include <set>

namespace Quillmere {

/// The lines about each file. The same file is read many times in an evening.
static constinit ProcessWide<std::map<std::string, std::set<std::string>>> _told;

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
    constexpr std::size_t mostLines = 20;
    auto& told = (*_told)[std::string(file)];
    std::string line = fmt::format("{} goes without {}: {}", file, entry, why);
    if (told.size() > mostLines || !told.insert(line).second)
        return;
    if (told.size() > mostLines)
        line = fmt::format("{} goes without more than these.", file);
    Log(LeftOutCategory).Write(LogLevel::Warning, line);
}

} // namespace Quillmere
