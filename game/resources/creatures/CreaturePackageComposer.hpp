#pragma once

#include "game/records/creatures/CreaturePackage.hpp"
#include "game/resources/creatures/CreatureColorSet.hpp"

#include <functional>

/// Adds the old game's pictures to packages that only refer to them.
namespace Quillmere::CreaturePackageComposer {

/// Finds the old game's pictures and colour sets. Both functions give null when there is none.
struct Originals {
    std::function<const ImageSet*(const std::string& set)> Images;
    std::function<const CreatureColorSet::Lut*(int number)> Colors;
};

/// The package's sheet with the old pictures in it. Throws InvalidData when one is missing or doesn't fit.
std::shared_ptr<const IndexedImage> Compose(const CreaturePackage& package, const Originals& originals);

} // namespace Quillmere::CreaturePackageComposer
