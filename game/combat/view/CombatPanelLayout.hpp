#pragma once

#include "game/records/LayoutValues.hpp"

namespace Quillmere {

/// The columns of the panels that tell how a blow or a shot may go, in canonical pixels.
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
    LayoutLength AssessmentValueOffsetX = LayoutLength::Px(250); // from the label

    /// What the panels follow now. Main thread only.
    static CombatPanelLayout& Current();

    bool operator==(const CombatPanelLayout&) const = default;
};
BOOST_DESCRIBE_STRUCT(CombatPanelLayout, (),
                      (StatsLabelX, StatsValueX, TargetLabelX, TargetValueX, MeleeThrustX, MeleeRowLabelCentreX,
                       MeleeSwingRightX, MeleeSwingDamageCentreX, MeleeSwingAccuracyCentreX, AssessmentValueOffsetX))

} // namespace Quillmere
