#pragma once

#include "engine/tasks/Task.hpp"
#include "game/records/LayoutValues.hpp"

namespace Quillmere {

class IResourceProviderService;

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

    /// Main thread only.
    static CombatPanelLayout& Current();
    /// Puts the columns of `combatpanels.json` into force, or the usual ones without such a file.
    static Task<> InstallAsync(std::shared_ptr<IResourceProviderService> resources);
    /// A document that can't be read changes nothing; a column that isn't in pixels stays where it was.
    static CombatPanelLayout Read(std::string_view json);

    bool operator==(const CombatPanelLayout&) const = default;
};
BOOST_DESCRIBE_STRUCT(CombatPanelLayout, (),
                      (StatsLabelX, StatsValueX, TargetLabelX, TargetValueX, MeleeThrustX, MeleeRowLabelCentreX,
                       MeleeSwingRightX, MeleeSwingDamageCentreX, MeleeSwingAccuracyCentreX, AssessmentValueOffsetX))

} // namespace Quillmere
