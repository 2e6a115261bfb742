#pragma once

#include "engine/base/Stream.hpp"

#include <boost/describe/enum.hpp>
#include <optional>
#include <span>
#include <stop_token>
#include <string>

namespace Quillmere {

/// What the player has picked.
enum class PickKind { GameFiles, Zip, GogInstaller, CdImage, Nothing };
BOOST_DESCRIBE_ENUM(PickKind, GameFiles, Zip, GogInstaller, CdImage, Nothing)

/// Finds the old game, wherever the player has put it.
namespace GameFilesSearch {

/// The nearest folder that holds all files, damaged or not: `root` itself, or one that lies at most `maximumDepth`
/// levels below it. Links are not followed.
std::optional<Path> FindGameFolder(const Path& root, int maximumDepth, const std::stop_token& stop = {});
/// How many of the needed files a folder holds.
int CountFound(const Path& folder);
/// Goes by the names alone, of one file or of several that were picked together.
PickKind Classify(std::span<const std::string> names);

} // namespace GameFilesSearch

} // namespace Quillmere
