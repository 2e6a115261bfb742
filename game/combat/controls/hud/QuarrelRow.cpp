/*
 * Builds an overlay with a button for each kind of quarrel in stock and one to cancel, and passes
 * presses, questions and hovering on to the callbacks in _needs by action id. The buttons are made
 * once, in the constructor, so other counts need a new row. Mark and Buttons work later from the
 * list that Add filled.
 */
#include "game/combat/controls/hud/QuarrelRow.hpp"

#include "game/combat/rules/CombatCommands.hpp"
#include "game/ui/framework/ArchiveImage.hpp"

namespace Quillmere {

using namespace HudKit;

QuarrelRow::QuarrelRow(Ui::Element& document, const CombatMenuSlots::QuarrelCounts& counts, Needs needs)
    : _needs(std::move(needs)), _overlay(HudKit::Add(document, Name, std::string(Name)))
{
    _overlay->On<Ui::GeometryChanged>([overlay = _overlay.get()](Ui::GeometryChanged&) {
        const Rect window = overlay->Layout().box;
        overlay->SetClass("ec-shoot--upright", window.height > window.width);
    });
    const auto row = HudKit::Add(*_overlay, "ec-shoot__row");
    // The order here is the order on screen. Each id must have a quarrel kind, because the
    // optional is dereferenced unchecked.
    for (int id : {2, 3, 4, 5, 6, 8, 9, 7}) { // the action ids of the eight kinds
        if (const int count = counts[*CombatMenuSlots::QuarrelKindFor(id)]; count > 0)
            Add(*row, id, std::to_string(count));
    }
    // The empty count leaves out the number label.
    Add(*row, CombatCommands::BackOrRetreatId, {});
}

void QuarrelRow::Add(Ui::Element& row, int actionId, std::string count)
{
    const auto button = HudKit::Add(row, "ec-shoot__button", fmt::format("ec-shoot-{}", actionId));
    button->SetPicking(Ui::Picking::Position);
    AddImage(*button, "ec-shoot__disc", _needs.Resources)->SetAddress(_needs.PictureOf(actionId));
    if (!count.empty())
        HudKit::Add<Ui::Label>(*button, "ec-shoot__count")->SetText(std::move(count));
    button->OnClick([this, actionId](Ui::Click&) { _needs.Press(actionId); });
    OnOtherButton(*button, [this, actionId] { _needs.Describe(actionId); });
    button->On<Ui::PointerEnter>([this, actionId](Ui::PointerEnter&) { _needs.Hover(actionId); });
    button->On<Ui::PointerLeave>([this](Ui::PointerLeave&) { _needs.Hover(-1); });
    _buttons.push_back({actionId, button});
}

void QuarrelRow::Mark(int kind)
{
    // This compares an optional with a number, so a button whose id has no quarrel kind is never
    // marked.
    for (const Button& button : _buttons)
        button.Root->SetClass("ec-shoot__button--chosen", CombatMenuSlots::QuarrelKindFor(button.ActionId) == kind);
}

std::vector<NavWidget> QuarrelRow::Buttons() const
{
    std::vector<NavWidget> places;
    // Each entry shares the element and copies the callback, so pressing it doesn't go through
    // this object.
    for (const Button& button : _buttons)
        places.push_back({.Element = button.Root,
                          .Label = button.Root->Name(),
                          .CanonicalRect = [element = button.Root] { return CanonicalRectOf(*element); },
                          .Primary = [press = _needs.Press, id = button.ActionId] { press(id); },
                          .ActionId = button.ActionId});
    return places;
}

} // namespace Quillmere
