/*
 * Shows what a member finds out about an enemy as one dialogue page. ShowAsync gets the lines of
 * findings, sets the session values for the inspector and the creature, and only then resolves the
 * opening and closing dialogues. MakePage joins the two entries, and a callback adds the lines to
 * the panel and lets MoveButton shift the button. Without an opening entry nothing is shown or
 * logged; without a closing one the opening keeps its own branches.
 */
#include "game/world/fights/InspectionPage.hpp"

#include "game/combat/view/CombatAssessment.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/DialogPlay.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/dialogue/rules/DialogButtonRow.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "game/world/fights/HudLineLabel.hpp"

namespace Quillmere {

namespace {

/// Joins two dialogues: the text of the first, and the button of the second. The findings come between them.
DialogEntry MakePage(const DialogPlay& opening, const DialogEntry* closing)
{
    DialogEntry page = opening.Entry->WithText(opening.Words());
    page.Clear(DialogEntryFlags::TextWithChoice | DialogEntryFlags::SkipWait); // left to the button
    if (closing && !closing->Branches.empty())
        page.Branches = closing->Branches;
    return page;
}

/// Moves the button from the bottom of the panel to the bottom of `box`.
void MoveButton(const Ui::Element& panel, const LayoutHint& area, const LayoutHint& box)
{
    const Ui::ElementPtr row = panel.Find("OrvDialogConfirmRow");
    // The sizes are taken as pixels below, so an area whose height has another unit leaves the
    // button where it is.
    if (!row || row->Children().empty() || area.Height.Unit != LayoutLengthUnit::Px)
        return;
    const auto bottom = [](const LayoutHint& hint) {
        const Area button = DialogButtonRow::ButtonRectOnCanonicalPanel(0, static_cast<int>(hint.Width.Value),
                                                                        static_cast<int>(hint.Height.Value), 1, 0, 0);
        return Vec2{hint.Left.Value + static_cast<float>(button.X), hint.Top.Value + static_cast<float>(button.Y)};
    };
    // Both places come from the same calculation, so only their difference counts: (100, 150) in
    // the area and (120, 180) in the box move the button by (20, 30).
    const Vec2 way = bottom(box) - bottom(area);
    row->Children().front()->Style().Translate(Ui::Px(way.x), Ui::Px(way.y));
}

} // namespace

Task<> InspectionPage::ShowAsync(Fight& fight, CombatantPtr inspector, CombatantPtr target)
{
    GameSession& session = *fight.Game->Session;
    const auto lines = fight.Runtime->Panels.Inspect(*inspector, *target);
    session.Marching.EventActor = inspector->Character;
    session.Story.SetDialogCreatureType(target->Creature);

    IDialogManager& dialogs = *fight.Game->Dialogs;
    const DialogPlayPtr opening = dialogs.ResolveById(CombatAssessment::OpeningDialog);
    if (!opening || !opening->Entry)
        co_return;
    fight.Log(*opening);
    const DialogPlayPtr closing = dialogs.ResolveById(CombatAssessment::ClosingDialog);
    const DialogEntryPtr last = closing ? closing->Entry : nullptr;
    // Captures by value, so the callback doesn't refer to locals of this coroutine.
    const auto decorate = [letters = fight.Game->Letters, lines, last](Ui::ElementPtr panel, const LayoutHint& area) {
        for (const HudPanelLine& line : lines) {
            // Lines use the same coordinates as the area, but the panel wants its own: X 50 in an
            // area whose left is 13 becomes 37.
            const Vec2 place{static_cast<float>(line.X) - area.Left.Value, static_cast<float>(line.Y) - area.Top.Value};
            panel->Add(HudLineLabel(line, place, *letters));
        }
        TextOverflowReport::CheckRows(panel, false);
        if (const auto* const box = last ? last->TryGetResizeAction() : nullptr)
            MoveButton(*panel, area, box->ToLayoutHint());
    };
    const auto page = std::make_shared<const DialogEntry>(MakePage(*opening, last.get()));
    co_await dialogs.ShowEntry(page, decorate, fight.Left);
    // Ends the flow with Cancelled when the zone went away while the page was open.
    fight.Left.ThrowIfCancelled();
}

} // namespace Quillmere
