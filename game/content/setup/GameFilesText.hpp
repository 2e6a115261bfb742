#pragma once

#include <string>

namespace Quillmere {

struct GameFilesReport;

namespace GameFilesText {

/// What is wrong with a folder, and what the player can do. `isInPlace`: the player keeps the files there, so copying
/// them again would not help.
std::string Problems(const GameFilesReport& report, bool isInPlace);

} // namespace GameFilesText

} // namespace Quillmere
