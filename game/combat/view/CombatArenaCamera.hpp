#pragma once

#include "game/records/rules/FightTables.hpp"

#include <optional>

/// The old game's camera in fights.
namespace Quillmere::CombatArenaCamera {

struct Pose {
    int Height = 0; // world units above the world's height 0
    int Pitch = 0;  // 65536 is a full turn

    bool operator==(const Pose&) const = default;
};
/// None when the record has no pose.
std::optional<Pose> PoseFor(const StartData& start, bool underground);

/// The painting behind the one fight that has no zone around it. Empty for all others.
constexpr std::string_view BackdropFor(int encounter)
{
    return encounter == 545 ? "FCOMBAT.SCX" : "";
}

} // namespace Quillmere::CombatArenaCamera
