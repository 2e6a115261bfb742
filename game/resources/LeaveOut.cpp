/*
 * Notes what is left out when a file is read, and logs a loss at most once per file.
 * ReadOrLeaveOut turns an error into such a loss and lets the caller go on. The notes are shared
 * by the whole process.
 */
#include "game/resources/LeaveOut.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/ProcessWide.hpp"

#include <fmt/format.h>

namespace Quillmere {

static constinit ProcessWide<std::map<std::string, std::set<std::string>>> _told;

const std::map<std::string, std::set<std::string>>& AllLeftOut()
{
    return *_told;
}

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
    std::string loss = fmt::format("is read without {}: {}", entry, why);
    if (told.size() > mostLines || told.contains(loss)) // the same file is read many times in an evening
        return;
    // The 21st loss of a file is replaced by this closing line, which makes the set larger than
    // mostLines and so silences the rest.
    if (told.size() == mostLines)
        loss = "is read without others, too.";
    Log("Copy").Write(LogLevel::Information, fmt::format("{} {}", file, loss));
    told.insert(std::move(loss));
}

} // namespace Quillmere
