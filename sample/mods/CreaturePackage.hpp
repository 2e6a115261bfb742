#pragma once

#include "engine/base/Json.hpp"
#include "engine/base/Stream.hpp"

namespace Quillmere::Sample {

/// A creature as mods bring it: all pictures on one sheet, with a row for each action and side.
struct CreaturePackage {
    std::string name;         // "CRA"
    int finer = 1;            // how many pixels across and down stand for an old one
    bool byReference = false; // the sheet is empty, and the game fills it from its own pictures

    Json Creature() const; // creature.json
    Json Sheet() const;    // CRA.json
    Data Png() const;      // CRA.png
};

} // namespace Quillmere::Sample
