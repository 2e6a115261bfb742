/*
 * Shows a map picture with a dialogue over it and, on one particular map and zone, a mark at the
 * party's position. RunAsync stores the map number, pushes the screen, waits for the dialogue and
 * then closes the screen. BuildWhileHidden reads that number to decide about the mark, so it has
 * to be set before the push.
 */
#include "game/cutscenes/book/RiftMapScreen.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/ui/Inert.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/cutscenes/book/NoteMapView.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/resources/PaletteMapping.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"

namespace Quillmere {

Task<> RiftMapScreen::RunAsync(int map)
{
    constexpr int words = 1800050;
    _map = map;
    // Set before the dialogue starts, so that the current zone is already its subject.
    _needs.Session->Story.SetGlobalValue(GlobalKeys::DialogSubject, _needs.Session->Place.CurrentZone);
    co_await Finally(
        [this]() -> Task<> {
            co_await _needs.Navigator->Push(Self());
            co_await _needs.Dialogs->ShowById(words);
        },
        [this] { return _needs.Navigator->Close(*this); });
}

void RiftMapScreen::BuildWhileHidden()
{
    const Ui::ElementPtr stage = Stage();
    const auto picture = _needs.Resources->Load<const Sprite>(NoteMapView::MapBackground);
    // Without the picture there is neither backdrop nor background, but the mark may still be
    // added.
    if (picture) {
        _needs.Backdrop->Show({.Surface = stage});
        stage->Style().BackgroundImage(Ui::Picture(*picture)).BackgroundSize(Ui::Percent(100), Ui::Percent(100));
    }
    // Both must match: the marked map gets no mark while the party is in another zone.
    if (_map == NoteMapView::MarkedMap && _needs.Session->Place.CurrentZone == NoteMapView::MarkerZone)
        AddMark(*stage);
}

void RiftMapScreen::AddMark(Ui::Element& stage)
{
    constexpr float across = 320, down = 200; // old pixels
    constexpr Rgba noPalette{1, 0, 1, 1};
    const auto file = PaletteMapping::GetPaletteFor(NoteMapView::MapBackground, -1);
    const auto palette = file ? _needs.Resources->Load<const PaletteResource>(*file) : nullptr;
    const GameSession& party = *_needs.Session;
    const NoteMapView::Corner corner = NoteMapView::MarkerTopLeft(party.Place.PositionX, party.Place.PositionY);
    const auto mark = Ui::Inert("OrvRiftMapMarker");
    // Percentages keep the mark in place on the stretched picture at whatever size the stage has.
    // A corner at (80, 50) becomes 25% from the left and 25% from the top.
    mark->Style()
        .Position(Ui::Position::Absolute)
        .Left(Ui::Percent(static_cast<float>(corner.X) / across * 100))
        .Top(Ui::Percent(static_cast<float>(corner.Y) / down * 100))
        .Width(Ui::Percent(NoteMapView::MarkerWidth / across * 100))
        .Height(Ui::Percent(NoteMapView::MarkerHeight / down * 100))
        .BackgroundColor(PaletteColors::ResolvePen(palette.get(), NoteMapView::MarkerPen, noPalette));
    stage.Add(mark);
}

} // namespace Quillmere
