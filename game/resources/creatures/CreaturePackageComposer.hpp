#pragma once

#include "game/records/creatures/CreaturePackage.hpp"
#include "game/resources/creatures/CreatureColorSet.hpp"

#include <functional>

/// Fills in the frames that a package takes from the player's own copy of the old game.
namespace Quillmere::CreaturePackageComposer {

/// What the game has, by name or number. Null for what is missing.
struct Originals {
    std::function<const ImageSet*(const std::string& set)> Images;
    std::function<const CreatureColorSet::Lut*(int number)> Colors;
};

/// The package's sheet with those frames in it. Throws InvalidData.
std::shared_ptr<const IndexedImage> Compose(const CreaturePackage& package, const Originals& originals);

} // namespace Quillmere::CreaturePackageComposer
