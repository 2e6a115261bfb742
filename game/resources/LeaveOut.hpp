#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>

namespace Quillmere {

/// Reads one of the many things in a file: an entry of a table, a picture of a set, a version of a sound. Editions of
/// the old game hold leftovers, so one that can't be read costs only itself, and a line in the log. False then, and
/// what `read` has filled so far may be half.
bool ReadOrLeaveOut(std::string_view file, std::string_view entry, const std::function<void()>& read);

/// Tells of something in a file that is left out. Each is told once, and of a damaged file only the first few. Main
/// thread only.
void LeaveOut(std::string_view file, std::string_view entry, std::string_view why);

/// All that was told, by file: "is read without page 1: It is torn."
const std::map<std::string, std::set<std::string>>& AllLeftOut();

} // namespace Quillmere
