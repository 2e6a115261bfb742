#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/view/CombatPanelContent.hpp"
#include "game/records/party/ActorAttribute.hpp"

/// What a close look at an enemy tells.
namespace Quillmere::CombatAssessment {

inline constexpr int OpeningDialog = 132;
inline constexpr int ClosingDialog = 133;

struct Finding {
    ActorAttribute Attribute{};
    int Value = 0;

    bool operator==(const Finding&) const = default;
};

/// Six findings at most. Draws a roll of 100 for each ability, again and again until something is found; an inspector
/// without skill gives up in the end.
std::vector<Finding> Reveal(int assessment, bool targetShoots, bool targetCasts,
                            const std::function<int(ActorAttribute)>& valueOf, const Dice& rnd);

/// In two columns.
std::vector<HudPanelLine> Lines(const std::vector<Finding>& findings);

/// Drops empty lines at the end, and those of white space alone.
std::string TrimTrailingBlankLines(std::string_view text);

} // namespace Quillmere::CombatAssessment
