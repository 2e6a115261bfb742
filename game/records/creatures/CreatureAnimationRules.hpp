#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

namespace Quillmere {

enum class CreatureAnimationKind { Idle, Death, Swing, Thrust, Crossbow, Windup, Cast };
BOOST_DESCRIBE_ENUM(CreatureAnimationKind, Idle, Death, Swing, Thrust, Crossbow, Windup, Cast)

/// From how many sides an animation was drawn. The others are mirrored.
enum class FacingRule {
    Five,  // each eighth of a turn
    Three, // each quarter; what lies between shows the one before it
};
BOOST_DESCRIBE_ENUM(FacingRule, Five, Three)

enum class PlayDirection { Forward, PingPong, Reverse };
BOOST_DESCRIBE_ENUM(PlayDirection, Forward, PingPong, Reverse)

/// How long frames show, in milliseconds: all alike, or each for a time that is drawn anew. In documents the first form
/// is a bare number.
struct AnimationDuration {
    std::optional<int> Ms;
    std::optional<int> First; // of the first frame, when it differs
    std::optional<int> Min;
    std::optional<int> Max;

    /// One form or the other, and no time below 1.
    bool IsValid() const;

    /// Throws Serialization, also for members that it doesn't know.
    static AnimationDuration FromJson(const Json&);
    Json ToJson() const;

    bool operator==(const AnimationDuration&) const = default;
};
BOOST_DESCRIBE_STRUCT(AnimationDuration, (), (Ms, First, Min, Max))

/// Where the frames of an animation lie in a creature's old data, and how they play.
struct AnimationRule {
    int Slot = 0;   // of the creature's model in COMBAT.TBL
    int Bitmap = 0; // which of its sets of pictures
    int FramesPerFacing = 0;
    FacingRule Facings{};
    AnimationDuration Duration;
    PlayDirection Direction{};

    bool operator==(const AnimationRule&) const = default;
};
BOOST_DESCRIBE_STRUCT(AnimationRule, (), (Slot, Bitmap, FramesPerFacing, Facings, Duration, Direction))

/// The animations that all creatures have. The rules come with the game.
struct CreatureAnimationRules {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr std::string_view ResourceId = "CREATANI.DAT";
    static constexpr std::string_view EmbeddedName = "creature-animations.json";

    std::string Id{ResourceId};
    int Version = 0;
    std::map<CreatureAnimationKind, AnimationRule> Animations;

    static CreatureAnimationRules CreateShipped(std::string_view id = ResourceId);
    /// Throws InvalidData for a document that is null, and what the reader of documents throws.
    static CreatureAnimationRules FromJson(std::string_view json);

    bool operator==(const CreatureAnimationRules&) const = default;
};
BOOST_DESCRIBE_STRUCT(CreatureAnimationRules, (), (Id, Version, Animations))

} // namespace Quillmere
