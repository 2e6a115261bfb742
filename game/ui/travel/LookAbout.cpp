/*
 * Feeds the pointer to the drag driver each frame, turns the party by the result and keeps the
 * pointer hidden for as long as the drag lasts.
 */
#include "game/ui/travel/LookAbout.hpp"

#include "engine/ui/Panel.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"
#include "game/world/play/PartyMovement.hpp"

namespace Quillmere {

void LookAbout::Tick(PartyMovement& party, bool isAllowed, const Ui::Element& stage)
{
    const bool isOn = GameOptions::IsOn(EnhancedFeature::MouseLook);
    // The driver ticks even when looking isn't allowed, because that is how it drops a running
    // drag. HidePointer below then restores the pointer in the same frame.
    const Vec2 way =
        _driver.Tick(_needs.Pointer->Now(), isAllowed && isOn, [this](Vec2 place) { return IsWorld(place); });
    if (way != Vec2())
        party.ApplyLook(way.x, way.y, _driver.Feel.PitchMaxDegrees);
    HidePointer(stage);
    if (std::exchange(_isOn, isOn) && !isOn) // the player has switched the feature off
        party.StraightenLook();
}

bool LookAbout::IsWorld(Vec2 place) const
{
    const Ui::ElementPtr picked = _needs.Panel->Pick(_needs.Panel->FromScreen(place));
    if (picked && picked->Parent() == &_needs.Panel->Root()) // beside the old screen
        return true;
    // Climbs through the parents, so anything inside the ground element counts too.
    for (const Ui::Element* element = picked.get(); element; element = element->Parent()) {
        if (element->Name() == GroundName)
            return true;
    }
    return false;
}

void LookAbout::HidePointer(const Ui::Element& stage)
{
    // Nothing to do unless the drag has just begun or ended.
    if (_driver.IsDragging() == _pointerHidden.has_value())
        return;
    if (_driver.IsDragging()) {
        _pointerHidden = _needs.Cursor->Hide();
        return;
    }
    // Show first, then move. After a finger's drag no pointer may be present, and nothing is
    // moved.
    _pointerHidden.reset();
    if (_needs.Pointer->Now().IsPresent)
        _needs.Cursor->WarpTo(stage.ToLocal(_needs.Panel->FromScreen(_driver.DragStart())));
}

} // namespace Quillmere
