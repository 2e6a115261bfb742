/*
 * Lays the lower part of the fight picture over the travel screen's buttons and keeps the
 * parchment and portrait up to date. The constructor builds everything once, with the frame
 * hidden; Refresh then shows or hides it and asks the fight what to write. The place described
 * comes from the touch cursor if there is one, or else from the pointer.
 */
#include "game/ui/travel/fight/OldFightFrame.hpp"

#include "engine/ui/Inert.hpp"
#include "game/assets/Canonical.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/triggers/objects/WorldInteractionController.hpp"

namespace Quillmere {

OldFightFrame::OldFightFrame(Needs needs, Ui::ElementPtr stage, float split)
    : _needs(std::move(needs)), _stage(std::move(stage)), _frame(std::make_shared<Ui::Element>("combat_frame")),
      _panel(_needs.Resources, _needs.Letters)
{
    _frame->SetPicking(Ui::Picking::Position); // the buttons beneath take no clicks
    // The strip starts at the split, and the full-size picture inside is shifted up by as much.
    // With a split of 1000, row 1000 of the picture lies at the strip's top, and the rows above
    // are cut off.
    PlaceAt(*_frame, {0, split, Canonical::Width, Canonical::Height - split})
        .Overflow(Ui::Overflow::Hidden)
        .Display(Ui::Display::None);
    const auto whole = Ui::Inert<ArchiveImage>(_needs.Resources, "CFRAME.SCX", ArchiveImage::Size::Own);
    whole->WhenMissing =
        fmt::format("InGameScreen: {} did not load; a fight keeps the travel frame.", whole->Address());
    PlaceAt(*whole, {0, -split, Canonical::Width, Canonical::Height})
        .BackgroundSize(Ui::Px(Canonical::Width), Ui::Px(Canonical::Height));
    _frame->Add(whole);
    _stage->Add(_frame);
    // The choice is made at the time of the click, so the same face cancels a pending pick or
    // sends the key.
    const auto clickFace = [fight = _needs.Fight, keys = _needs.Keys] {
        keys->Dispatch(fight->PickPending() ? UiIntent{UiIntent::Cancel} : UiIntent{UiIntent::Accelerator, {}, U'u'});
    };
    ReportErrors([&] { _panel.Build(_stage, clickFace); });
}

void OldFightFrame::Refresh(bool isAway, std::optional<BoardCell> cursor)
{
    IFightInView& fight = *_needs.Fight;
    const bool isSeen = fight.ArenaShown() && !isAway;
    if (std::exchange(_isShown, isSeen) != isSeen)
        _frame->Style().Display(isSeen ? Ui::Display::Flex : Ui::Display::None);
    if (isAway) {
        _panel.Show(nullptr);
        _panel.ShowPortrait(-1);
        return;
    }
    const auto pointedAt = !isSeen  ? std::nullopt
                           : cursor ? std::optional(fight.PlaceOf(*cursor))
                                    : _needs.Pointer->GroundUnderPointer(*_stage);
    // With a cursor given, the fight's cursor cell stays as it is; writing the pointer's cell here
    // would overwrite the one that OldFightTouch sets.
    if (!cursor)
        fight.SetCursorCell(pointedAt ? fight.CellAtPoint(*pointedAt) : std::nullopt);
    if (pointedAt)
        fight.FaceActingCombatantAt(*pointedAt);
    const auto content =
        isSeen ? fight.PanelContent(pointedAt ? fight.CombatantAtPoint(*pointedAt) : std::nullopt) : nullptr;
    if (isSeen && !content)
        return; // the parchment keeps its words
    _panel.Show(content);
    _panel.ShowPortrait(isSeen ? fight.ActingHeadId() : -1);
}

} // namespace Quillmere
