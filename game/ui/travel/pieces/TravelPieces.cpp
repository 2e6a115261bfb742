/*
 * Creates the views for parts of the travel screen and ties each one to the connection that is
 * returned. The heads, the rings and the world picture are set up by their constructors, while the
 * compass and the spell strip also need Build() with the canonical stage of the given root.
 */
#include "game/ui/travel/pieces/TravelPieces.hpp"

#include "engine/graphics/WorldCamera.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/travel/pieces/CompassView.hpp"
#include "game/ui/travel/pieces/PartyHeadsView.hpp"
#include "game/ui/travel/pieces/PortraitRingSet.hpp"
#include "game/ui/travel/pieces/SpellEffectCaptionView.hpp"
#include "game/ui/travel/pieces/WorldViewportView.hpp"
#include "game/world/play/IWorldRuntime.hpp"

namespace Quillmere {

/// The view lives as long as the connection.
template <class View>
static Connection Keep(std::shared_ptr<View> view)
{
    // The callback clears its own capture, hence mutable, so the view goes when the callback runs,
    // even if the callback object lives longer.
    return GiveBack([view = std::move(view)]() mutable { view = nullptr; });
}

WorldPicture TravelPieces::ShowWorld(Ui::ElementPtr documentRoot, std::optional<Rect> place)
{
    const auto view = std::make_shared<WorldViewportView>(_needs.Viewport, _needs.World->Camera(), documentRoot, place);
    // The element is taken off the screen when the connection ends, even if the caller still holds
    // it.
    return {view->Element(), Keep(view)};
}

Connection TravelPieces::ShowHeads(Ui::ElementPtr documentRoot, int firstActionId)
{
    return Keep(std::make_shared<PartyHeadsView>(_needs.Session, _needs.Resources, documentRoot, firstActionId));
}

Connection TravelPieces::ShowCompass(Ui::ElementPtr documentRoot, Rect place)
{
    const auto compass = std::make_shared<CompassView>(_needs.Session, _needs.Resources);
    ReportErrors([&] { compass->Build(*CanonicalStage::GetOrCreate(documentRoot), place); });
    return Keep(compass);
}

Connection TravelPieces::ShowSpellStrip(Ui::ElementPtr documentRoot)
{
    const auto strip = std::make_shared<SpellEffectCaptionView>(_needs.Session, _needs.Resources);
    ReportErrors([&] { strip->Build(*CanonicalStage::GetOrCreate(documentRoot)); });
    return Keep(strip);
}

Connection TravelPieces::ShowRings(std::vector<Ui::ElementPtr> heads)
{
    // Null heads are passed on as they are, since an index here is the member's place.
    return Keep(std::make_shared<PortraitRingSet>(_needs.Session, std::move(heads)));
}

} // namespace Quillmere
