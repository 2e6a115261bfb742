#pragma once

#include "game/rules/items/InventoryUse.hpp"

/// What the player is told before and after he uses an item.
namespace Quillmere::UseRules {

struct Line {
    int Dialog = 0;
    int Argument = 0;

    bool operator==(const Line&) const = default;
};
BOOST_DESCRIBE_STRUCT(Line, (), (Dialog, Argument))

/// The message that says why the item can't be used now. Unset when it can.
std::optional<Line> Refusal(const ObjectInfo& kind, const RuntimeItem& item, bool isCaster, bool inCombat);

/// What the player sees and hears after he has used an item.
struct Echo {
    enum class Kind { Nothing, Words, WordsOverSong, Map, Spyglass };

    Kind Shows{};
    int Sound = 0; // 0 for none
    int SoundRepeat = 0;
    bool SoundsFirst = true; // false: the sound follows the message, which stays until the sound has ended
    bool ChangesGoods = false;

    bool operator==(const Echo&) const = default;
};

Echo EchoOf(const ItemUseResult& result, const ObjectInfo& kind);

} // namespace Quillmere::UseRules
