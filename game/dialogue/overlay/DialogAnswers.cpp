/*
 * Builds the buttons for the choices of a page and waits for one to be picked. LayGrid or LayRow
 * makes the buttons, and Listen then ties them to the mouse and to an input layer. All the
 * handlers write to one shared optional, which the page polls through Picked; the first answer
 * written there stands.
 */
#include "game/dialogue/overlay/DialogAnswers.hpp"

#include "engine/base/Text.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/PlaceAt.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "game/assets/Canonical.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/dialogue/overlay/StageWindow.hpp"
#include "game/dialogue/rules/DialogButtonRow.hpp"
#include "game/dialogue/rules/KeywordMenu.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/LayoutHint.hpp"
#include "game/records/sounds/SoundIds.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/framework/input/NavigableLayer.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view RowName = "OrvDialogConfirmRow";

void PlaceButton(Ui::Element& button, const Area& place)
{
    PlaceAt(button, Rect(place.X, place.Y, place.Width, place.Height));
}

} // namespace

DialogAnswers::DialogAnswers(Needs needs, std::vector<DialogChoice> choices)
    : _needs(std::move(needs)), _choices(std::move(choices)), _box(std::make_shared<Ui::Element>())
{
    // The box covers its whole parent, so it must ignore the pointer, or clicks between the
    // buttons would not reach what lies beneath.
    _box->SetPicking(Ui::Picking::Ignore);
    _box->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
}

std::function<void()> DialogAnswers::Press(int value) const
{
    // The handler holds the answer weakly, so it does nothing once this object is gone. After the
    // first pick, further presses change nothing and make no sound.
    return [value, picked = std::weak_ptr(_picked), sounds = _needs.Sounds] {
        const auto answer = picked.lock();
        if (!answer || *answer)
            return;
        sounds->Cue(SoundIds::Press);
        *answer = value;
    };
}

Ui::ElementPtr DialogAnswers::AddButton(const DialogChoice& choice)
{
    const auto button = std::make_shared<Ui::Button>();
    button->SetClass("text-button");
    button->SetClass("keyword-asked", choice.WasAsked);
    _needs.Stone->Lay(button);
    _needs.Letters->Caption(*button, choice.Caption);
    _box->Add(button);
    _buttons.push_back(button);
    return button;
}

void DialogAnswers::LayGrid(Ui::Element& page)
{
    _box->SetName("OrvKeywordGrid");
    // The last choice is taken as the farewell and isn't counted as a topic. Five choices give 4
    // topics in slots 0 to 3, and the fifth goes where FarewellSlot(4) says. The list must not be
    // empty.
    const int topics = static_cast<int>(_choices.size()) - 1;
    for (int slot = 0; const DialogChoice& choice : _choices) {
        // Compared by address, so a topic with the same value or caption as the farewell isn't
        // mistaken for it.
        const bool isFarewell = &choice == &_choices.back();
        PlaceButton(*AddButton(choice),
                    KeywordMenu::SlotRect(isFarewell ? KeywordMenu::FarewellSlot(topics) : slot++, topics));
    }
    page.Add(_box);
}

void DialogAnswers::LayRow(Ui::Element& panel, const LayoutHint& area, GameFonts& fonts)
{
    const FontResource& letters = fonts.GameFont();
    _box->SetName(std::string(RowName));
    // Button places can be worked out only from a size in pixels. With other units the class marks
    // the row as in flow, and no button gets a rectangle here.
    const bool isMeasured = area.Width.Unit == LayoutLengthUnit::Px && area.Height.Unit == LayoutLengthUnit::Px;
    _box->SetClass("dialog-answers--in-flow", !isMeasured);
    int widest = 0;
    for (const DialogChoice& choice : _choices) {
        float width = 0;
        for (const char32_t letter : CodePoints(choice.Caption))
            width += fonts.OldWidth(letters, letter);
        // One width serves the whole row: that of the longest caption, rounded up so that no part
        // of a letter is lost.
        widest = std::max(widest, static_cast<int>(std::ceil(width)));
    }
    if (isMeasured) { // buttons get narrower where there are many
        constexpr int padding = 12;
        // If the panel is 200 wide after the division by VgaScaleX, 3 choices give a distance of
        // 200 / 4 = 50, and no button is wider than 50 - 12 = 38. The lower bound of 0 keeps a
        // crowded row from getting negative widths.
        const int distance =
            static_cast<int>(area.Width.Value) / AspectCorrection::VgaScaleX / (static_cast<int>(_choices.size()) + 1);
        widest = std::min(widest, std::max(distance - padding, 0));
        _box->Style().Top(Ui::Unset).Height(Ui::Px(area.Height.Value)); // stays at the bottom of a panel that grows
    }
    for (int i = 0; const DialogChoice& choice : _choices) {
        const Ui::ElementPtr button = AddButton(choice);
        if (isMeasured)
            PlaceButton(*button, DialogButtonRow::ButtonRectOnCanonicalPanel(
                                     i, static_cast<int>(area.Width.Value), static_cast<int>(area.Height.Value),
                                     static_cast<int>(_choices.size()), widest, letters.Height));
        i++;
    }
    panel.Add(_box);
}

void DialogAnswers::SetVisible(bool isVisible) const
{
    _box->Style().Visibility(isVisible ? Ui::Unset : std::optional(Ui::Visibility::Hidden)); // a closed page hides them
}

Connection DialogAnswers::Listen(const Ui::ElementPtr& stage)
{
    // The name is set by LayGrid or LayRow, so one of them has to run before Listen.
    const bool isRow = _box->Name() == RowName; // topics have no letters
    std::vector<NavWidget> widgets;
    for (std::size_t i = 0; i < _buttons.size(); i++) {
        _buttons[i]->OnClick([press = Press(_choices[i].Value)](Ui::Click&) { press(); });
        widgets.push_back({
            .Element = _buttons[i],
            .Label = _choices[i].Caption,
            .CanonicalRect =
                [button = std::weak_ptr(_buttons[i]), stage = std::weak_ptr(stage)] {
                    // Worked out at each call, so it follows a panel that moves or grows. The
                    // corner is converted to the stage's coordinates; a button or stage that is
                    // gone gives an empty rectangle.
                    const auto shown = button.lock(), on = stage.lock();
                    if (!shown || !on)
                        return Rect();
                    const Rect bound = shown->Bound();
                    const Vec2 corner = on->ToLocal({bound.x, bound.y});
                    return Rect{corner.x, corner.y, bound.width, bound.height};
                },
            .Primary = Press(_choices[i].Value),
        });
    }
    const auto no = std::ranges::find(_choices, true, &DialogChoice::SaysNo);
    // Cancelling picks the first choice that says no, or else the last one, which in a grid is the
    // farewell. This needs at least one choice; ShowEntryCore sends pages without any to ReadAsync
    // instead.
    const int wayBack = (no != _choices.end() ? *no : _choices.back()).Value;
    const auto leave = [picked = std::weak_ptr(_picked), wayBack] {
        if (const auto answer = picked.lock(); answer && !*answer)
            *answer = wayBack;
    };
    const auto layer = std::make_shared<NavigableLayer>(
        NavigableLayer::Habits{
            .Id = isRow ? "dialog-choice" : "dialog-keywords", .OnCancel = leave, .LettersSelectByLabel = isRow},
        std::move(widgets), _needs.Cursor);
    layer->MustBeSeen = [] { return true; };
    Connection pushed = _needs.Keys->Push(layer);
    layer->FocusIndex(0);
    // The caller has to keep the connection for as long as the player may answer.
    return pushed;
}

} // namespace Quillmere
