/*
 * Shows a room's hotspots and sign and passes clicks on to the answers the room has supplied.
 * ShowRoomAsync swaps one room for the next, and both kinds of click do nothing while there are no
 * answers.
 */
#include "game/locations/LocationScreen.hpp"

#include "engine/scene/SceneObject.hpp"
#include "game/locations/rules/GdsSceneInteraction.hpp"
#include "game/ui/framework/input/LayerHost.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

void LocationScreen::OnCreate()
{
    auto& keys = *Object().Find<MenuLayerHost>();
    keys.MustBeSeen = [this] { return _isNew; };
    keys.DoubleClick = [] { return LayerHost::UsualDoubleClick; };
}

Task<> LocationScreen::ShowRoomAsync(std::shared_ptr<const GdsScene> scene, std::vector<int> hotspots,
                                     bool hasBackButton, Answers answers)
{
    // Emptied before the await, so a click while the screen is being shown can't reach the
    // previous room.
    _answers = {};
    _isNew = true;
    ShowSign(nullptr);
    co_await ShowAsync(false);
    auto& places = OldTemplate();
    places.SetTouchLongPressIsSecondary(true);
    // Has to come before the answers are moved into _answers below, which would leave this
    // function empty.
    places.SetTouchAsksFirst(answers.IsTheWayOut);
    std::vector<UiElement> elements;
    for (const int hotspot : hotspots)
        elements.push_back(GdsSceneInteraction::ElementFor(hotspot, scene->Hotspots[hotspot], places.Template()));
    if (hasBackButton)
        elements.push_back(GdsSceneInteraction::BackButton(places.Template()));
    _answers = std::move(answers);
    places.SetMenuEntries(std::move(elements));
}

void LocationScreen::CloseRoom()
{
    for (const int place : OldTemplate().AuthoredActionIds())
        OldTemplate().SetEntryState(place, false, false);
}

void LocationScreen::ShowSign(const Ui::ElementPtr& sign)
{
    if (const auto old = std::exchange(_sign, sign))
        old->Remove();
    if (!sign || !IsActiveAndEnabled())
        return;
    constexpr float top = 630;
    sign->SetName("OrvLocationSign");
    // The left edge goes to the middle, then the sign moves back by half its own width: one 200
    // wide shifts 100 to the left and so is centred.
    sign->Style()
        .Position(Ui::Position::Absolute)
        .Left(Ui::Percent(50))
        .Top(Ui::Px(top))
        .Translate(Ui::Percent(-50), Ui::Px(0));
    Stage()->Add(sign);
}

void LocationScreen::ShowBackButton(bool isShown)
{
    OldTemplate().SetEntryState(GdsSceneInteraction::LeaveActionId, isShown, isShown);
}

void LocationScreen::PrimaryAction(int actionId)
{
    _isNew = false;
    if (_answers.Use)
        _answers.Use(actionId);
}

Task<> LocationScreen::SecondaryAction(int actionId)
{
    _isNew = false;
    return _answers.LookAt ? _answers.LookAt(actionId) : Task<>();
}

void LocationScreen::OnDisable()
{
    // The answers share ownership of the room, so dropping them lets it go.
    _answers = {};
    _sign = nullptr;
}

} // namespace Quillmere
