#pragma once

#include "game/rules/items/InventoryUse.hpp"

/// What the player is told before and after a use.
namespace Quillmere::UseRules {

struct Line {
    int Dialog = 0;
    int Argument = 0;

    bool operator==(const Line&) const = default;
};
BOOST_DESCRIBE_STRUCT(Line, (), (Dialog, Argument))

/// Why the thing can't be used now; none when it can.
std::optional<Line> Refusal(const ObjectInfo& kind, const RuntimeItem& item, bool isCaster, bool inCombat);

/// What the player sees and hears of a use.
struct Echo {
    enum class Kind { Nothing, Words, WordsOverSong, Map, Spyglass };

    Kind Shows{};
    int Sound = 0; // 0: none
    int SoundRepeat = 0;
    bool SoundsFirst = true; // else after the words, which stay until it has fallen quiet
    bool ChangesGoods = false;

    bool operator==(const Echo&) const = default;
};

Echo EchoOf(const ItemUseResult& result, const ObjectInfo& kind);

} // namespace Quillmere::UseRules
