#pragma once

#include "engine/base/Stream.hpp"

#include <boost/describe.hpp>
#include <map>
#include <optional>
#include <string>

namespace Quillmere {

enum class GameFileState { Ok, Missing, Empty, Damaged };
BOOST_DESCRIBE_ENUM(GameFileState, Ok, Missing, Empty, Damaged)

/// The state of each file that the game needs, by its name in GameFolder::Required.
struct GameFilesReport {
    std::map<std::string, GameFileState> Files;

    bool AllOk() const;
    /// The files that aren't Ok, in the order of GameFolder::Required.
    std::vector<std::string> Problems() const;

    bool operator==(const GameFilesReport&) const = default;
};
BOOST_DESCRIBE_STRUCT(GameFilesReport, (), (Files, AllOk, Problems))

namespace GameFilesCheck {

/// When the folder doesn't exist, all files are missing.
GameFilesReport Check(const Path& directory);
GameFileState StateOf(std::string_view requiredName, const std::optional<Path>& found);
GameFileState StateOf(std::string_view requiredName, Stream& file);
/// Whether the main archive has its full length. Reads only the headers of its entries.
bool ArchiveIsIntact(Stream& archive);

} // namespace GameFilesCheck

} // namespace Quillmere
