#pragma once

#include "game/records/party/ActorAttribute.hpp"
#include "game/records/saves/SaveGameActorData.hpp"

#include <array>

namespace Quillmere {

/// One ability of a character, in points.
struct ActorStat {
    std::uint8_t Base = 0;       // the value now, before all effects
    std::uint8_t Max = 0;        // the highest Base so far; 0: never learnt
    std::uint8_t Experience = 0; // 256ths of a point
    std::int8_t Modifier = 0;    // what carried goods add
    std::uint8_t Effective = 0;  // the value after all effects, as last read; up to 250

    static ActorStat FromSaveData(const SaveGameAttributeValuesData&);
    SaveGameAttributeValuesData ToSaveData() const;

    bool operator==(const ActorStat&) const = default;
};
BOOST_DESCRIBE_STRUCT(ActorStat, (), (Base, Max, Experience, Modifier, Effective))

/// All of a character's abilities. HealthStaminaCombo isn't among them, since it stands for two.
struct ActorStats {
    std::array<ActorStat, ActorAttributeValues::Count> All; // by ActorAttribute

    ActorStat& operator[](ActorAttribute attribute) { return All[static_cast<std::size_t>(attribute)]; }
    const ActorStat& operator[](ActorAttribute attribute) const { return All[static_cast<std::size_t>(attribute)]; }

    bool operator==(const ActorStats&) const = default;
};

} // namespace Quillmere
