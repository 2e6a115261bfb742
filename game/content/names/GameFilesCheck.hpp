#pragma once

#include "engine/base/Stream.hpp"

#include <boost/describe.hpp>
#include <map>
#include <optional>
#include <string>

namespace Quillmere {

enum class GameFileState { Ok, Missing, Empty, Damaged };
BOOST_DESCRIBE_ENUM(GameFileState, Ok, Missing, Empty, Damaged)

/// What a folder holds of the files that the game needs, by the names of GameFolder::Required.
struct GameFilesReport {
    std::map<std::string, GameFileState> Files;

    bool AllOk() const;
    /// The files that aren't Ok, in the order of GameFolder::Required.
    std::vector<std::string> Problems() const;

    bool operator==(const GameFilesReport&) const = default;
};
BOOST_DESCRIBE_STRUCT(GameFilesReport, (), (Files, AllOk, Problems))

namespace GameFilesCheck {

/// A folder that doesn't exist misses all files.
GameFilesReport Check(const Path& directory);
GameFileState StateOf(std::string_view requiredName, const std::optional<Path>& found);
GameFileState StateOf(std::string_view requiredName, Stream& file);
/// Whether the entries of the main archive end just where the file does. Reads their heads only.
bool ArchiveIsIntact(Stream& archive);

} // namespace GameFilesCheck

} // namespace Quillmere
