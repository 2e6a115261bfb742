#pragma once

#include "engine/base/Stream.hpp"
#include "game/content/names/GameFolder.hpp"

#include <boost/describe/enum.hpp>
#include <optional>
#include <span>
#include <stop_token>
#include <string>

namespace Quillmere {

enum class PickKind { GameFiles, Zip, GogInstaller, CdImage, Nothing };
BOOST_DESCRIBE_ENUM(PickKind, GameFiles, Zip, GogInstaller, CdImage, Nothing)

namespace GameFilesSearch {

/// How many levels below the folder that the player names his game may lie: packages have it in a folder of its own.
inline constexpr int UsualDepth = 2;

/// The nearest folder with all needed files, damaged or not: `root` itself, or one at most `maximumDepth` levels below
/// it. Doesn't follow links. `least`: so many of the files are enough.
std::optional<Path> FindGameFolder(const Path& root, int maximumDepth, const std::stop_token& stop = {},
                                   int least = std::ssize(GameFolder::Required));
/// How many of GameFolder::Required the folder has.
int CountFound(const Path& folder);
/// `names` are the files that were picked together.
PickKind Classify(std::span<const std::string> names);

} // namespace GameFilesSearch

} // namespace Quillmere
