/*
 * Keeps one template entry's element in step with its state. The constructor makes and places the
 * element, GiveFace dresses it once it may be seen, and Refresh redraws it from the shared Change
 * and the pressed and on flags. Entries with words show their state through classes on a stone
 * plate, the others through icons picked by FaceIcon and set by Paint. The constructor doesn't
 * call Refresh, so the owner has to.
 */
#include "game/ui/framework/templates/TemplateEntry.hpp"

#include "engine/ui/widgets/Button.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"

namespace Quillmere {

namespace {
Ui::ElementPtr MakeElement(const UiElement& entry)
{
    const auto name = [&](std::string_view kind) { return fmt::format("{}_{}", kind, entry.ActionId); };
    switch (entry.ElementType) {
    case ElementType::ImageButton:
        return std::make_shared<Ui::Element>(name("imagebutton"));
    case ElementType::Toggle:
        return std::make_shared<Ui::Element>(name("toggle"));
    case ElementType::TextButton:
        return std::make_shared<Ui::Button>(name("button"));
    default:
        return std::make_shared<Ui::Element>(name("hotspot"));
    }
}
} // namespace

TemplateEntry::TemplateEntry(const UiElement& entry, Vec2 panel, std::shared_ptr<const Change> change,
                             const TemplateTools& tools, Faces faces)
    : Entry(entry), Element(MakeElement(entry)), _panel(panel), _change(std::move(change)), _tools(tools), _faces(faces)
{
    const bool isToggle = entry.ElementType == ElementType::Toggle;
    Element->SetClass("req-hitbox");
    Element->SetClass("req-hidden", isToggle && !entry.Visible);
    Element->SetFocusable(IsNavigable());
    PlaceAt(AuthoredRect());
    // A toggle gets its face even while hidden. Other entries that start hidden wait for their
    // first Show.
    if (entry.Visible || isToggle)
        GiveFace();
}

Rect TemplateEntry::AuthoredRect() const
{
    // The template counts from its panel: with the panel at x 400, an XPosition of 20 lies at 420
    // on the stage.
    return {_panel.x + static_cast<float>(Entry.XPosition), _panel.y + static_cast<float>(Entry.YPosition),
            static_cast<float>(Entry.Width), static_cast<float>(Entry.Height)};
}

void TemplateEntry::PlaceAt(const Rect& place)
{
    // Writes only the style. CurrentRect reads the Change, so whoever moves an entry for good must
    // set its Place too.
    Element->Style()
        .Left(Ui::Px(place.x))
        .Top(Ui::Px(place.y))
        .Width(Ui::Px(std::max(place.width, 0.f)))
        .Height(Ui::Px(std::max(place.height, 0.f)));
}

void TemplateEntry::Show(bool isVisible)
{
    Element->Style().Display(isVisible ? Ui::Display::Flex : Ui::Display::None);
    Element->SetClass("req-hidden", !isVisible);
    if (isVisible && !_hasFace) {
        GiveFace();
        // A late caption becomes the last child of its parent. Before the element has a parent
        // there is no order to change.
        if (HasWords() && Element->Parent())
            Element->MoveTo(Element->Parent()->Children().size() - 1);
    }
    Refresh();
}

/// A switch on a blank stone has words, and stays down while it is on.
bool TemplateEntry::HasWords() const
{
    return Entry.ElementType == ElementType::TextButton ||
           (Entry.ElementType == ElementType::Toggle && Entry.IconBase == UiElement::BlankStone);
}

void TemplateEntry::GiveFace()
{
    // Also set for entries without words, because Refresh paints an image button only once it has
    // a face.
    _hasFace = true;
    if (!HasWords())
        return;
    // UprightMenu tells plates from plain hitboxes by these classes, and sizes them differently.
    Element->SetClass("req-hitbox", false);
    Element->SetClass("req-element");
    Element->SetClass("text-button");
    _tools.Plate->Lay(Element);
    _tools.Text->Caption(*Element, Entry.Label.value_or(""));
}

void TemplateEntry::SetPressed(bool isPressed)
{
    // A gated or unused entry can't look pressed, but a release always gets through.
    _isPressed = isPressed && TakesClicks();
    Refresh();
}

void TemplateEntry::SetOn(bool isOn)
{
    _isOn = isOn;
    Refresh();
}

void TemplateEntry::Refresh()
{
    if (HasWords()) {
        Element->SetClass("text-button--pressed", _hasFace && (_isPressed || _isOn));
        Element->SetEnabled(TakesClicks());
        return;
    }
    // Click areas are never painted here, nor image buttons that the screen draws itself.
    if (Entry.ElementType == ElementType::Toggle ||
        (Entry.ElementType == ElementType::ImageButton && _hasFace && _faces == Faces::Drawn))
        Paint(FaceIcon());
}

void TemplateEntry::Paint(int icon)
{
    Element->SetClass("blank-stone", icon == UiElement::BlankStone);
    const std::string key = icon < 0 ? "" : UiElement::IconKeyForCombined(icon);
    if (key == _picture)
        return;
    // Remembered before loading, so a missing sprite is logged once and not at every Refresh. The
    // picture from before then stays.
    _picture = key;
    if (key.empty())
        Element->Style().BackgroundImage(Ui::Picture());
    else if (const auto sprite = _tools.Resources->Load<const Sprite>(key))
        SpriteBackground::SetNativeSizeTopLeft(*Element, *sprite);
    else
        Logger("UserInterfaceLoader").LogError("Failed to load menu icon sprite {Key}", key);
}

int TemplateEntry::FaceIcon() const
{
    if (_change->IsGated)
        return UiElement::BlankStone;
    // Four icons in a row: on, on and pressed, off, off and pressed. With base 20, a switch that
    // is off and pressed shows 20 + 2 + 1 = 23.
    if (Entry.ElementType == ElementType::Toggle && !_change->Icon)
        return Entry.IconBase + (_isOn ? 0 : 2) + _isPressed;
    // Once SetState puts the entry in use, or SetIcon gives it an icon, the blank stone goes.
    if (Entry.Disabled != 0 && !IsInUse() && !_change->Icon)
        return UiElement::BlankStone;
    // Without the check, a base of -1 would turn into icon 0 while pressed.
    return IconBase() < 0 ? -1 : IconBase() + _isPressed;
}

} // namespace Quillmere
