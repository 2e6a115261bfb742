/*
 * Builds a box for each field of a form, with a selection mark, a text and a caret in it, and
 * keeps them in step with what the screen reports. BuildFields must run first, as the setters
 * reach a field by its place in `_fields`. Each setter goes through Change, which stores the new
 * value and then calls Recompute. That one method works out scrolling, marks and blinking from the
 * whole state of the field, so the setters can be called in any order.
 */
#include "game/ui/framework/templates/InputFormRenderer.hpp"

#include "engine/base/Text.hpp"
#include "engine/ui/PlaceAt.hpp"
#include "game/records/screens/InputForm.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"

namespace Quillmere {

namespace {
constexpr std::chrono::milliseconds CaretBlinkInterval(330);
constexpr float BoxHeight = 66, BorderWidth = 3;
constexpr float TextInsetX = 3, TextInsetY = 2;
constexpr float CaretWidth = 2, CaretHeight = 61;
constexpr float Margin = 8; // left and right together

Ui::Length Px(int value)
{
    return Ui::Px(static_cast<float>(value));
}

std::shared_ptr<Ui::Label> MakeText(const GameFontText& letters, std::string text)
{
    auto label = std::make_shared<Ui::Label>();
    label->SetText(std::move(text));
    label->SetClass("req-label");
    label->Style().WhiteSpace(Ui::WhiteSpace::Pre);
    letters.Apply(*label);
    return label;
}

// Both marks start undisplayed; Recompute shows at most one of them, and only in an active field.
Ui::ElementPtr MakeMark(std::string name, std::string_view cls, float width)
{
    auto mark = std::make_shared<Ui::Element>(std::move(name));
    mark->SetClass(cls);
    PlaceAt(*mark, {TextInsetX, TextInsetY, width, CaretHeight}).Display(Ui::Display::None);
    return mark;
}

void Show(Ui::Element& mark, bool isVisible)
{
    mark.Style().Display(isVisible ? Ui::Display::Flex : Ui::Display::None);
}
} // namespace

void InputFormRenderer::BuildFields(const InputForm& form, Ui::Element& stage)
{
    for (const InputField& described : form.Fields) {
        // The number goes on from the fields that are there already, so names stay distinct if a
        // second form is built without Clear.
        const std::string name = fmt::format("in-field-{}", _fields.size());
        if (!described.Label.empty()) {
            const auto label = MakeText(*_text, described.Label);
            label->Style().Left(Px(described.LabelX)).Top(Px(described.LabelY));
            stage.Add(label);
        }
        const auto field = std::make_shared<Field>();
        field->selection = MakeMark(name + "-selection", "menu-input-selection", 0);
        field->caret = MakeMark(name + "-caret", "menu-input-caret", CaretWidth);
        field->text = MakeText(*_text, {});
        field->text->SetClass("menu-input-text");
        PlaceAt(*field->text, TextInsetX, TextInsetY);
        // Texts can only be measured on the panel.
        field->text->On<Ui::GeometryChanged>([weak = std::weak_ptr(field)](Ui::GeometryChanged&) {
            // The label belongs to the field, so a shared pointer in its handler would keep both
            // alive for good. After Clear the lock fails and nothing is done.
            if (const auto field = weak.lock())
                Recompute(*field);
        });

        const auto box = std::make_shared<Ui::Element>(name);
        box->SetClass("menu-input-field");
        // A negative width in the form counts as 0.
        box->Style()
            .Position(Ui::Position::Absolute)
            .Left(Px(described.X))
            .Top(Px(described.Y))
            .Width(Px(std::max(described.Width, 0)))
            .Height(Ui::Px(BoxHeight))
            .BorderWidth(Ui::Px(BorderWidth));
        for (const Ui::ElementPtr& part : {field->selection, Ui::ElementPtr(field->text), field->caret})
            box->Add(part);
        stage.Add(box);
        _fields.push_back(field);
    }
}

void InputFormRenderer::Change(int index, const std::function<void(Field&)>& change)
{
    if (index < 0 || index >= std::ssize(_fields))
        return;
    Field& field = *_fields[index];
    change(field);
    Recompute(field);
}

void InputFormRenderer::SetText(int index, std::string text)
{
    Change(index, [&](Field& field) { field.text->SetText(std::move(text)); });
}

// `end` is the side that Recompute keeps in view when the text is too long for the box.
void InputFormRenderer::SetSelection(int index, int start, int end)
{
    Change(index, [&](Field& field) {
        field.start = start;
        field.end = end;
    });
}

void InputFormRenderer::SetActive(int index, bool isActive)
{
    Change(index, [&](Field& field) { field.isActive = isActive; });
}

void InputFormRenderer::Recompute(Field& field)
{
    // Positions count characters, not bytes: "é" is one code point but two bytes in UTF-8, and
    // cutting between them would break the text.
    const std::u32string text = CodePoints(field.text->Text());
    // The width of the text before a character. Positions outside the text are clamped, as when a
    // shorter text arrives before its new selection: in a text of 5, 9 counts as 5.
    const auto place = [&](int character) {
        const auto count = static_cast<std::size_t>(std::clamp<std::ptrdiff_t>(character, 0, std::ssize(text)));
        return field.text->Width(Utf8(std::u32string_view(text).substr(0, count)));
    };
    // Example for the scrolling below: with 100 of room, a text 250 wide and `end` at 180,
    // `hidden` must lie between 80 and 150, so 0 becomes 80 and the caret stands at the right
    // edge. If `end` then goes back to 50, the limits are 0 and 50, and `hidden` becomes 50. It
    // changes no more than needed, so the text rests while the caret moves within view.
    const float start = place(field.start), end = place(field.end), all = field.text->Width(field.text->Text());
    // While the player types, the text scrolls to the caret, and else to its beginning.
    if (const float room = field.text->Parent()->Content().width - Margin; field.isActive && room > 0)
        field.hidden = std::clamp(field.hidden, std::max(end - room, 0.f), std::min(end, std::max(all - room, 0.f)));
    else
        field.hidden = 0;

    // The marks shift with the text: if 80 is hidden, the text starts at 3 - 80 = -77, and a caret
    // at 180 is drawn at 103.
    const float left = TextInsetX - field.hidden, from = std::min(start, end), to = std::max(start, end);
    field.text->Style().Left(Ui::Px(left));
    field.selection->Style().Left(Ui::Px(left + from)).Width(Ui::Px(to - from));
    field.caret->Style().Left(Ui::Px(left + from));
    const bool isCaret = from == to;
    Show(*field.selection, field.isActive && !isCaret);
    Show(*field.caret, field.isActive && isCaret);
    // The old timer must go before a new one starts, or both would switch the caret. As it is made
    // visible too, the caret shows for a whole interval after each change.
    if (field.blinking)
        field.blinking->Cancel();
    field.caret->Style().Visibility(Ui::Visibility::Visible);
    // Blinking switches the visibility and leaves the display to Show, so the two don't disturb
    // each other.
    if (field.isActive && isCaret)
        field.blinking = field.caret->Every(CaretBlinkInterval, [&caret = *field.caret] {
            const bool wasHidden = caret.Style().Visibility() == Ui::Visibility::Hidden;
            caret.Style().Visibility(wasHidden ? Ui::Visibility::Visible : Ui::Visibility::Hidden);
        });
}

} // namespace Quillmere
