#pragma once

#include <string>

namespace Quillmere {

struct GameFilesReport;

namespace GameFilesText {

/// Tells the player what is wrong with his files, and what he can do. `isInPlace`: they are played where they lie, so
/// copying them again wouldn't help.
std::string Problems(const GameFilesReport& report, bool isInPlace);

} // namespace GameFilesText

} // namespace Quillmere
