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

/// Rolls which abilities the inspector finds out, at most six. Rolls again until there is one, up to 1000 times.
std::vector<Finding> Reveal(int assessment, bool targetShoots, bool targetCasts,
                            const std::function<int(ActorAttribute)>& valueOf, const Dice& rnd);

/// Puts the findings into two columns.
std::vector<HudPanelLine> Lines(const std::vector<Finding>& findings);

/// A line that has only spaces counts as blank. Unused.
std::string TrimTrailingBlankLines(std::string_view text);

} // namespace Quillmere::CombatAssessment
