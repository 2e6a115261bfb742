#pragma once

#include "game/rules/Conditions.hpp"

#include <cstdint>

/// What the party can ask about.
namespace Quillmere::KeywordAvailability {

/// What the rules of single topics want to know.
struct Party {
    Conditions::GlobalReader Read; // the story's values
    int Chapter = 0;
    std::function<bool(int objectId)> CarriesItem;
    std::function<std::uint16_t(std::size_t word)> SpellsKnownWord; // of one character
    std::function<bool()> HasDamagedArmour;
};

/// Each topic has a flag that makes it known and one that takes it away again. A few have rules of their own.
bool IsAvailable(int keyword, const Party& party);

} // namespace Quillmere::KeywordAvailability
