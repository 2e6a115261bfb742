/*
 * Asks for an amount in a panel over the stage and returns the answer to the awaiting caller.
 * Clicks and keys meet in Press and Step: a step changes the model and the caption that shows it,
 * while giving or sharing stores the answer. AskAsync builds the panel, listens to the keys, waits
 * for an answer or a cancelled token and then takes both away. Places and captions come from the
 * game's data where it has them.
 */
#include "game/ui/inventory/hand/QuantityPicker.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"
#include "game/ui/inventory/hand/InventoryGestures.hpp"

namespace Quillmere {

namespace {

/// A button of the old dialog. Place and caption serve when the game's data lack the button.
struct PickerButton {
    // AddButton looks for these values among the ActionId fields of the authored entries, so they
    // must agree with the game's data.
    enum : int { Give = 34, Down5 = 81, Down1 = 74, Up1 = 78, Up5 = 73, Share = 31 };

    int Action = 0;
    Rect Place;
    const char* Caption = "";
};
// Places are relative to the panel. Give has no caption here because AddButton writes the model's
// label on it.
constexpr PickerButton Buttons[] = {
    {PickerButton::Give, {55, 96, 400, 78}},        {PickerButton::Down5, {55, 192, 80, 78}, "<<"},
    {PickerButton::Down1, {155, 192, 80, 78}, "<"}, {PickerButton::Up1, {275, 192, 80, 78}, ">"},
    {PickerButton::Up5, {375, 192, 80, 78}, ">>"},  {PickerButton::Share, {55, 288, 400, 78}, "Share with party"},
};

Rect RectOf(const auto& placed)
{
    return Rect(placed.XPosition, placed.YPosition, placed.Width, placed.Height);
}

// Must be owned by a shared_ptr, since the button and key handlers get their pointers from
// shared_from_this and weak_from_this.
class Picker : public std::enable_shared_from_this<Picker> {
public:
    Picker(PackTools tools, QuantityPicker::Question question)
        : _tools(std::move(tools)), _question(question), _model(question.Max)
    {
    }

    void Build(Ui::Element& stage, const UserInterface* authored);
    Connection ListenToKeys();
    void Remove()
    {
        _panel->Remove();
        _scrim->Remove();
    }

    std::optional<int> Answer; // the first one counts

private:
    void AddButton(const PickerButton& button, const UserInterface* authored);
    void Press(int action);
    void Step(bool up, bool five);
    // None is 0 and counts as an answer like any other, so only an empty optional means that the
    // player has not chosen yet.
    void Give(int answer)
    {
        if (!Answer)
            Answer = answer;
    }

    const PackTools _tools;
    const QuantityPicker::Question _question;
    QuantityPickerModel _model;
    const Ui::ElementPtr _scrim = std::make_shared<Ui::Element>("qty_picker_scrim");
    const Ui::ElementPtr _panel = std::make_shared<Ui::Element>("quantity_picker");
    std::shared_ptr<Ui::Label> _amount;
};

void Picker::Build(Ui::Element& stage, const UserInterface* authored)
{
    constexpr Rect usual{530, 210, 530, 408};
    constexpr float withoutShare = 84; // the panel is lower by this
    Rect place = authored ? RectOf(*authored) : usual;
    if (!_question.AllowShare) {
        // Moving down by half the lost height keeps the panel's middle in place: the usual y of
        // 210 and height of 408 become 252 and 324, and both have their middle at 414.
        place.y += withoutShare / 2;
        place.height -= withoutShare;
    }
    _scrim->SetClass("qty-picker-scrim");
    // The scrim goes on first, so that the panel added after it lies above it.
    stage.Add(_scrim);
    _panel->SetClass("qty-picker-panel");
    PlaceAt(*_panel, place);
    _tools.Old.Plate->Lay(_panel);
    stage.Add(_panel);

    const auto title = Ui::Inert<Ui::Label>("qty_title");
    title->SetClass("qty-picker-title");
    // A missing or empty authored title falls back to the built-in one.
    title->SetText(authored && !authored->Title.value_or("").empty() ? *authored->Title : "Select amount:");
    title->Style().Top(Ui::Px(authored ? static_cast<float>(authored->YOffset) : 18));
    _tools.Old.Text->Apply(*title);
    _panel->Add(title);
    for (const PickerButton& button : Buttons) {
        if (button.Action != PickerButton::Share || _question.AllowShare)
            AddButton(button, authored);
    }
}

void Picker::AddButton(const PickerButton& usual, const UserInterface* authored)
{
    const UiElement* entry = nullptr;
    if (authored) {
        const auto found = std::ranges::find(authored->MenuEntries, usual.Action, &UiElement::ActionId);
        // A null entry is normal: the button then takes its place and caption from the table.
        entry = found == authored->MenuEntries.end() ? nullptr : &*found;
    }
    const auto button = std::make_shared<Ui::Button>(fmt::format("qty_btn_{}", usual.Action));
    for (const char* style : {"text-button", "req-element"})
        button->SetClass(style);
    PlaceAt(*button, entry ? RectOf(*entry) : usual.Place);
    _tools.Old.Plate->Lay(button);
    const bool isAmount = usual.Action == PickerButton::Give;
    std::string caption = entry ? entry->Label.value_or("") : "";
    // The amount wins even over an authored caption; the table's caption serves only when the
    // authored one is empty.
    if (isAmount)
        caption = _model.Label();
    else if (caption.empty())
        caption = usual.Caption;
    const auto label = _tools.Old.Text->Caption(*button, std::move(caption));
    // Step writes to this label, so Build has to run before any key or click can step.
    if (isAmount)
        _amount = label;
    const bool isStep = !isAmount && usual.Action != PickerButton::Share;
    // Only the four step buttons are disabled for a fixed amount; Give and Share still work.
    button->SetEnabled(!isStep || !_question.IsFixed);
    // The picker owns the panel and the panel owns the button, so a strong pointer here would
    // close a circle and keep all three alive.
    button->OnClick([weak = weak_from_this(), action = usual.Action](Ui::Click&) {
        if (const auto self = weak.lock())
            self->Press(action);
    });
    _panel->Add(button);
}

void Picker::Press(int action)
{
    // Shift turns a single step into a step of five. Arrow keys, comma and full stop come through
    // here too, so it works for them as well.
    const bool isShift = _tools.Keys->Shift();
    switch (action) {
    case PickerButton::Give:
        return Give(_model.Value);
    case PickerButton::Share:
        return Give(QuantityPicker::Share);
    case PickerButton::Down5:
        return Step(false, true);
    case PickerButton::Down1:
        return Step(false, isShift);
    case PickerButton::Up1:
        return Step(true, isShift);
    case PickerButton::Up5:
        return Step(true, true);
    }
}

void Picker::Step(bool up, bool five)
{
    // Keys do not pass through the disabled buttons, so a fixed amount has to be guarded here
    // again.
    if (_question.IsFixed)
        return;
    if (up)
        five ? _model.StepUp5() : _model.StepUp();
    else
        five ? _model.StepDown5() : _model.StepDown();
    _amount->SetText(_model.Label());
}

// The handlers hold the picker strongly, so the caller must end the returned connection when the
// question is over.
Connection Picker::ListenToKeys()
{
    const auto self = shared_from_this();
    return _tools.Layers->Push({
        .Id = "quantity-picker",
        .OnActivate = [self] { self->Press(PickerButton::Give); },
        .OnCancel = [self] { self->Give(QuantityPicker::None); },
        .OnMove =
            [self](NavDirection way) {
                using enum NavDirection;
                // Page keys always step by five. Of the other directions, Down and Left lower the
                // amount and the rest raise it.
                if (way == PageDown || way == PageUp)
                    self->Step(way == PageUp, true);
                else
                    self->Press(way == Down || way == Left ? PickerButton::Down1 : PickerButton::Up1);
            },
        .OnAccelerator =
            [self](char32_t letter) {
                const auto press = [&](int action) {
                    self->Press(action);
                    return true;
                };
                switch (letter) {
                case ' ':
                case 'g':
                case 'G':
                    return press(PickerButton::Give);
                case ',':
                    return press(PickerButton::Down1);
                case '.':
                    return press(PickerButton::Up1);
                case 's':
                case 'S':
                    // Without sharing this returns false, so the letter counts as not handled.
                    return self->_question.AllowShare && press(PickerButton::Share);
                default:
                    return false;
                }
            },
    });
}

} // namespace

Task<int> QuantityPicker::AskAsync(PackTools tools, Ui::ElementPtr stage, Question question, CancelToken token)
{
    // Loaded before tools is moved into the picker. The result may be null, and Build then uses
    // its own places and texts.
    const auto authored = tools.Old.Resources->Load<const UserInterface>("REQ_INV2.DAT");
    const auto picker = std::make_shared<Picker>(std::move(tools), question);
    picker->Build(*stage, authored.get());
    Connection keys = picker->ListenToKeys();
    // The cleanup is tied to the end of the wait, whether an answer or the token ended it. The
    // keys go before the elements, so that no key acts on a removed panel.
    co_await Finally([&] { return Until([&] { return picker->Answer || token.IsCancelled(); }); },
                     [&] {
                         keys.End();
                         picker->Remove();
                     });
    // An answer already given counts even if the token was cancelled as well.
    co_return picker->Answer.value_or(None);
}

} // namespace Quillmere
