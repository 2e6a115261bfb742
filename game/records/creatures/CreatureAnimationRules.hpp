#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

namespace Quillmere {

enum class CreatureAnimationKind { Idle, Death, Swing, Thrust, Crossbow, Windup, Cast };
BOOST_DESCRIBE_ENUM(CreatureAnimationKind, Idle, Death, Swing, Thrust, Crossbow, Windup, Cast)

enum class PlayDirection { Forward, PingPong, Reverse };
BOOST_DESCRIBE_ENUM(PlayDirection, Forward, PingPong, Reverse)

/// How long each frame shows, in milliseconds: `Ms`, or a random time between `Min` and `Max`.
struct AnimationDuration {
    std::optional<int> Ms;
    std::optional<int> First; // the first frame's time, when it differs
    std::optional<int> Min;
    std::optional<int> Max;

    /// Whether either `Ms` or both `Min` and `Max` are set, and no time is below 1.
    bool IsValid() const;

    /// Throws Serialization, also for unknown members.
    static AnimationDuration FromJson(const Json&);
    Json ToJson() const;

    bool operator==(const AnimationDuration&) const = default;
};
BOOST_DESCRIBE_STRUCT(AnimationDuration, (), (Ms, First, Min, Max))

/// Where the frames of an animation lie in a creature's old data, and how they play.
struct AnimationRule {
    int Slot = 0; // place in the creature's model in COMBAT.TBL
    AnimationDuration Duration;
    PlayDirection Direction{};

    bool operator==(const AnimationRule&) const = default;
};
BOOST_DESCRIBE_STRUCT(AnimationRule, (), (Slot, Duration, Direction))

/// The animations that all creatures have. The rules are part of the program.
struct CreatureAnimationRules {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr std::string_view ResourceId = "CREATANI.DAT";
    static constexpr std::string_view EmbeddedName = "creature-animations.json";

    std::string Id{ResourceId};
    int Version = 0;
    std::map<CreatureAnimationKind, AnimationRule> Animations;

    static CreatureAnimationRules CreateShipped(std::string_view id = ResourceId);
    static CreatureAnimationRules FromJson(std::string_view json);

    bool operator==(const CreatureAnimationRules&) const = default;
};
BOOST_DESCRIBE_STRUCT(CreatureAnimationRules, (), (Id, Version, Animations))

} // namespace Quillmere
