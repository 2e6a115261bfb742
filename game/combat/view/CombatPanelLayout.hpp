#pragma once

#include "game/records/LayoutValues.hpp"

namespace Quillmere {

class IResourceProviderService;

/// Where columns of text stand on the parchment below a fight, in pixels of 1600 x 1200.
struct CombatPanelLayout {
    LayoutLength StatsLabelX = LayoutLength::Px(390);
    LayoutLength StatsValueX = LayoutLength::Px(665);
    LayoutLength TargetLabelX = LayoutLength::Px(390);
    LayoutLength TargetValueX = LayoutLength::Px(765);
    LayoutLength MeleeThrustX = LayoutLength::Px(415);
    LayoutLength MeleeRowLabelCentreX = LayoutLength::Px(650);
    LayoutLength MeleeSwingRightX = LayoutLength::Px(890);
    LayoutLength MeleeSwingDamageCentreX = LayoutLength::Px(865);
    LayoutLength MeleeSwingAccuracyCentreX = LayoutLength::Px(825);
    LayoutLength AssessmentValueOffsetX = LayoutLength::Px(250); // counted from the label

    /// Main thread only.
    static CombatPanelLayout& Current();
    /// Takes the columns from `combatpanels.json`, or the usual ones without such a file.
    static void Install(std::shared_ptr<IResourceProviderService> resources);
    /// Returns the usual columns when the text can't be read. A column that isn't in pixels is replaced by the usual
    /// one.
    static CombatPanelLayout Read(std::string_view json);

    bool operator==(const CombatPanelLayout&) const = default;
};
BOOST_DESCRIBE_STRUCT(CombatPanelLayout, (),
                      (StatsLabelX, StatsValueX, TargetLabelX, TargetValueX, MeleeThrustX, MeleeRowLabelCentreX,
                       MeleeSwingRightX, MeleeSwingDamageCentreX, MeleeSwingAccuracyCentreX, AssessmentValueOffsetX))

} // namespace Quillmere
