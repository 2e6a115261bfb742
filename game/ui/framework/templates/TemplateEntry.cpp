#include "game/ui/framework/templates/TemplateEntry.hpp"

#include "engine/ui/widgets/Button.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"

namespace Quillmere {

namespace {
constexpr int BlankStone = 50;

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
                             const TemplateTools& tools)
    : Entry(entry), Element(MakeElement(entry)), _panel(panel), _change(std::move(change)), _tools(tools)
{
    const bool isToggle = entry.ElementType == ElementType::Toggle;
    const Rect place = CurrentRect();
    Element->SetClass("req-hitbox");
    Element->SetClass("req-switch", isToggle);
    Element->SetClass("req-hidden", isToggle && !entry.Visible);
    Element->SetFocusable(IsNavigable());
    Element->Style().Width(Ui::Px(std::max(place.width, 0.f))).Height(Ui::Px(std::max(place.height, 0.f)));
    PlaceAt({place.x, place.y});
    if (!IsInUse() && entry.ElementType != ElementType::TextButton)
        Element->SetPicking(Ui::Picking::Ignore); // a blank stone leaves its room to fingers that mean its neighbours
    if (entry.Visible || isToggle)
        GiveFace();
}

Rect TemplateEntry::AuthoredRect() const
{
    return {_panel.x + static_cast<float>(Entry.XPosition), _panel.y + static_cast<float>(Entry.YPosition),
            static_cast<float>(Entry.Width), static_cast<float>(Entry.Height)};
}

Rect TemplateEntry::CurrentRect() const
{
    Rect rect = AuthoredRect();
    if (_change->Corner) {
        rect.x = _change->Corner->x;
        rect.y = _change->Corner->y;
    }
    return rect;
}

Rect TemplateEntry::ShownRect() const
{
    Rect rect = CurrentRect();
    const Ui::Element* const around = Element->Parent();
    const Ui::Element* stage = around;
    while (stage && stage->Name() != CanonicalStage::StageName)
        stage = stage->Parent();
    const auto onStage = [&](Vec2 panelCorner, Vec2 panelEnd) {
        const Vec2 corner = stage->ToLocal(panelCorner), end = stage->ToLocal(panelEnd);
        return Rect{corner.x, corner.y, end.x - corner.x, end.y - corner.y};
    };
    if (!stage) { // the enhanced look has taken it elsewhere in the document
        for (const Ui::Element* above = around; above && !stage; above = above->Parent())
            stage = above->Find(CanonicalStage::StageName).get();
        const Rect bound = Element->Bound();
        return stage ? onStage({bound.x, bound.y}, {bound.Right(), bound.Bottom()}) : rect;
    }
    const auto top = Element->Style().Top(), height = Element->Style().Height();
    if (!top || !height)
        return rect;
    rect.y = top->value;
    rect.height = height->value;
    return around == stage ? rect
                           : onStage(around->ToPanel({rect.x, rect.y}), around->ToPanel({rect.Right(), rect.Bottom()}));
}

void TemplateEntry::PlaceAt(Vec2 corner)
{
    Element->Style().Left(Ui::Px(corner.x)).Top(Ui::Px(corner.y));
}

void TemplateEntry::Show(bool isVisible)
{
    Element->Style().Display(isVisible ? Ui::Display::Flex : Ui::Display::None);
    Element->SetClass("req-hidden", !isVisible);
    if (isVisible && !_hasFace) {
        GiveFace();
        if (Entry.ElementType == ElementType::TextButton && Element->Parent())
            Element->MoveTo(Element->Parent()->Children().size() - 1);
    }
    Refresh();
}

void TemplateEntry::GiveFace()
{
    _hasFace = true;
    if (Entry.ElementType != ElementType::TextButton)
        return;
    Element->SetClass("req-hitbox", false);
    Element->SetClass("req-element");
    Element->SetClass("text-button");
    _tools.Plate->Lay(Element);
    _tools.Text->Caption(*Element, Entry.Label.value_or(""));
}

void TemplateEntry::SetPressed(bool isPressed)
{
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
    if (Entry.ElementType == ElementType::TextButton) {
        Element->SetClass("text-button--pressed", _hasFace && _isPressed);
        Element->SetEnabled(TakesClicks());
        return;
    }
    const bool isPicture =
        Entry.ElementType == ElementType::Toggle || (Entry.ElementType == ElementType::ImageButton && _hasFace);
    const int icon = isPicture ? FaceIcon() : -1;
    Element->SetClass("blank-stone", icon == BlankStone);
    std::string key = icon < 0 ? "" : UiElement::IconKeyForCombined(icon);
    if (key == _picture)
        return;
    _picture = key;
    if (key.empty())
        Element->Style().BackgroundImage(Ui::Picture());
    else
        Forget(PaintAsync(std::move(key)));
}

int TemplateEntry::FaceIcon() const
{
    if (_change->IsGated)
        return BlankStone;
    if (_change->Icon)
        return *_change->Icon < 0 ? -1 : *_change->Icon + _isPressed;
    if (Entry.ElementType == ElementType::Toggle)
        return Entry.IconBase + (_isOn ? 0 : 2) + _isPressed;
    return Entry.Disabled != 0 && !IsInUse() ? BlankStone : Entry.IconBase + _isPressed;
}

Task<> TemplateEntry::PaintAsync(std::string key)
{
    const auto sprite = co_await _tools.Resources->LoadAssetAsync<const Sprite>(key);
    if (key != _picture)
        co_return;
    if (sprite)
        SpriteBackground::SetNativeSizeTopLeft(*Element, *sprite);
    else
        Logger("UserInterfaceLoader").LogError("Failed to load menu icon sprite {Key}", key);
}

} // namespace Quillmere
