#pragma once

#include "engine/base/Json.hpp"
#include "engine/base/Stream.hpp"

namespace Quillmere::Sample {

/// All pictures of a creature on one sheet, as mods bring them: a row for each action and side.
struct CreaturePackage {
    std::string name;         // "CRA"
    int finer = 1;            // pixels for each old one, both ways
    bool byReference = false; // the sheet is empty, and the game fills it from its own pictures

    Json Creature() const; // creature.json
    Json Sheet() const;    // CRA.json
    Data Png() const;      // CRA.png
};

} // namespace Quillmere::Sample
