#include "game/locations/RoomWords.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/dialogue/DialogPlay.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/dialogue/overlay/DialogPanelBuilder.hpp"
#include "game/locations/LocationScreen.hpp"
#include "game/locations/rules/GdsSceneInteraction.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

void RoomWords::Clear() const
{
    _tools->Dialogs->ClearDialog();
    TakeSignDown();
}

void RoomWords::TakeSignDown() const
{
    _tools->Screen->ShowSign(nullptr);
    _tools->Screen->ShowBackButton(false); // it would look like an answer
}

/// The entry needs no page of its own, for the room's picture has one. Where nobody sees its words open, they are there
/// at once.
static DialogPlayPtr OnTheRoomsPage(const DialogPlay& play, std::string text, const IScreenFade& cover)
{
    const auto entry = std::make_shared<DialogEntry>(play.Entry->WithText(std::move(text)));
    entry->Clear(DialogEntryFlags::IsolatePalette);
    if (cover.Hides())
        entry->Set(DialogEntryFlags::SkipOpenWipe);
    const auto words = std::make_shared<DialogPlay>(play);
    words->Entry = entry;
    return words;
}

Task<> RoomWords::DescribeAsync(int dialog)
{
    _tools->Screen->ShowBackButton(true);
    const DialogPlayPtr play =
        dialog == 0 ? nullptr : _tools->Dialogs->ResolveById(dialog, std::exchange(_isHeard, true));
    if (!play || !play->Entry)
        co_return;
    const auto [sign, text] = GdsSceneInteraction::SplitExamineText(play->Entry->Text);
    _tools->Screen->ShowSign(sign.empty() ? nullptr
                                          : _tools->Panels->BuildNamePill(sign, {}, _tools->Dialogs->ResolvePalette()));
    co_await _tools->Dialogs->DisplayEntry(OnTheRoomsPage(*play, text, *_tools->Fade));
    _left.ThrowIfCancelled();
    _tools->Dialogs->LetClicksThroughPanel();
}

Task<> RoomWords::LookCloserAsync(int dialog) const
{
    const int songBefore = _tools->Music->CurrentTrack();
    const DialogPlayPtr play = _tools->Dialogs->ResolveById(dialog);
    if (!play || !play->Entry)
        co_return;
    const int song = _tools->Music->CurrentTrack();
    const bool opensWindow = GdsSceneInteraction::ExamineOpensWindow(*play->Entry);
    if (opensWindow || play->Entry->ActorNumber != 0)
        TakeSignDown(); // it would stand out behind the page or the speaker's name
    if (opensWindow) {
        co_await _tools->Dialogs->ShowEntry(play, _left);
    } else {
        co_await _tools->Dialogs->DisplayEntry(OnTheRoomsPage(*play, play->Entry->Text, *_tools->Fade));
        _left.ThrowIfCancelled();
        if (!co_await _tools->Dialogs->ReadOnAsync(_left))
            co_await DismissAsync();
        _tools->Dialogs->ClearDialog();
    }
    if (song != songBefore)
        co_await FollowSongAsync(_tools->Music, song, songBefore);
}

/// Waits for a key or a click, or until the pointer moves away. The click does nothing else when it is let go.
Task<> RoomWords::DismissAsync() const
{
    bool isDismissed = false;
    const auto dismiss = [&] { isDismissed = true; };
    const Connection keys = _tools->Layers->Push({
        .Id = "location-description",
        .OnActivate = dismiss,
        .OnCancel = dismiss,
        .OnMove = [](NavDirection) {},
        .AnyIntentActivates = true,
        .SkipActivates = true,
        .EitherButtonSkips = true,
        .MustBeSeen = true,
    });
    const auto pointer = [this] { return _tools->Pointer->Now(); };
    const Vec2 start = pointer().ScreenPosition;
    const auto hasMovedAway = [&] { // a hand that rests on the mouse moves it a little, and a finger slips
        return Length(pointer().ScreenPosition - start) > 4 * pointer().FingerSlack;
    };
    co_await Until([&] { return isDismissed || hasMovedAway(); }, _left);
    co_await Until([&] { return !pointer().Primary.IsDown && !pointer().Secondary.IsDown; }, _left);
    co_await NextUpdate(_left);
}

} // namespace Quillmere
