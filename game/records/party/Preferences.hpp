/*
 * Declares the player's options and the values they have when nothing else is set. The sizes and
 * the level of detail are more than labels: MovementData and FilterData turn them into positions
 * in their tables, and clamp those that are out of range.
 */
#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

namespace Quillmere {

// The order matters: Small is preset 0 of MovementData and Large is preset 2.
enum class StepSize { Small, Medium, Large };
BOOST_DESCRIBE_ENUM(StepSize, Small, Medium, Large)

enum class TurnSize { Small, Medium, Large };
BOOST_DESCRIBE_ENUM(TurnSize, Small, Medium, Large)

enum class DetailLevel { Minimum, Low, High, Maximum };
BOOST_DESCRIBE_ENUM(DetailLevel, Minimum, Low, High, Maximum)

enum class TextSpeed { Slow, Medium, Fast };
BOOST_DESCRIBE_ENUM(TextSpeed, Slow, Medium, Fast)

/// DEFAULT.DAT: the player's options of the old game. A file may hold numbers that these enums don't name.
struct Preferences {
    static constexpr ResourceType Type = ResourceType::DAT;

    // The full name is needed because the field has the same name as its type and hides it inside
    // the struct.
    Quillmere::StepSize StepSize = Quillmere::StepSize::Large;
    Quillmere::TurnSize TurnSize = Quillmere::TurnSize::Medium;
    Quillmere::DetailLevel DetailLevel = Quillmere::DetailLevel::High;
    Quillmere::TextSpeed TextSpeed = Quillmere::TextSpeed::Slow;
    bool Sound = true;
    bool GameMusic = true;
    bool CombatMusic = true;
    bool Introduction = true;
    bool CdMusic = false;
    std::string Id;

    bool operator==(const Preferences&) const = default;
};
BOOST_DESCRIBE_STRUCT(Preferences, (),
                      (StepSize, TurnSize, DetailLevel, TextSpeed, Sound, GameMusic, CombatMusic, Introduction, CdMusic,
                       Id))
extern template const TypeInfo& TypeOf<Preferences>();

} // namespace Quillmere
