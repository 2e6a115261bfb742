#pragma once

#include "game/rules/Conditions.hpp"

#include <cstdint>

/// Says which topics the party can ask about.
namespace Quillmere::KeywordAvailability {

/// What the rules need to know about the party.
struct Party {
    Conditions::GlobalReader Read; // the story's values
    int Chapter = 0;
    std::function<bool(int objectId)> CarriesItem;
    std::function<std::uint16_t(std::size_t word)> SpellsKnownWord; // bits of known spells; word 0 has the first 16
    std::function<bool()> HasDamagedArmour;
};

bool IsAvailable(int keyword, const Party& party);

} // namespace Quillmere::KeywordAvailability
