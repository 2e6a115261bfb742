/*
 * Builds and updates the small pieces of the fight's display: labels, log lines, dots, pictures
 * and coins. The constructors add their elements to a parent once, and Set or Show later changes
 * only their content and style. Sizes and looks are mostly left to the style sheet, which takes
 * over again wherever a style is set to Unset.
 */
#include "game/combat/controls/hud/HudKit.hpp"

#include "engine/base/Text.hpp"
#include "engine/ui/Panel.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"

namespace Quillmere {

void HudKit::ShowIf(Ui::Element& element, bool isShown)
{
    element.Style().Display(isShown ? Ui::Unset : std::optional(Ui::Display::None));
}

void HudKit::SetSize(Ui::Element& element, float width, float height)
{
    element.Style().Width(Ui::Px(width)).Height(Ui::Px(height));
}

void HudKit::SetOrHide(Ui::Label& label, std::string text)
{
    // The text must be tested before it is moved into the label.
    ShowIf(label, !text.empty());
    label.SetText(std::move(text));
}

void HudKit::OnOtherButton(Ui::Element& element, std::function<void()> run)
{
    element.On<Ui::PointerDown>([run = std::move(run)](Ui::PointerDown& press) {
        if (press.button == PointerButton::Secondary)
            run();
    });
}

HudKit::LogLine::LogLine(Ui::Element& parent, std::string_view classes) : Line(parent, classes)
{
    // The handler belongs to the element, so it takes a bare pointer. A shared one would make the
    // element keep itself alive.
    Root->On<Ui::GeometryChanged>([line = Root.get()](Ui::GeometryChanged& event) {
        // A line at -0.5 still shows, one at -20 is hidden. Visibility keeps the line's room, so
        // hiding it doesn't shift the others.
        const bool isCut = event.after.y < -1;
        line->Style().Visibility(isCut ? std::optional(Ui::Visibility::Hidden) : Ui::Unset);
    });
}

HudKit::Pair::Pair(Ui::Element& parent, std::string_view classes, const std::string& kind)
    : Root(Add(parent, classes)), Label(Add<Ui::Label>(*Root, kind + "__label")),
      Value(Add<Ui::Label>(*Root, kind + "__value"))
{
}

void HudKit::Pair::Set(std::string label, std::string value)
{
    Label->SetText(std::move(label));
    Value->SetText(std::move(value));
}

HudKit::Pips::Pips(Ui::Element& parent) : Root(Add(parent, "ec-pips"))
{
    for (int i = 0; i < 3; i++)
        Add(*Root, "ec-pip");
}

void HudKit::Pips::Show(int count)
{
    // With a count of 2 the tests are 2 > 0, 1 > 0 and 0 > 0, so two dots light up. Zero or less
    // lights none, and more than 3 lights all three.
    for (const Ui::ElementPtr& pip : Root->Children())
        pip->SetClass("ec-pip--on", count-- > 0);
}

void HudKit::SetArt(Ui::Element& element, EnhancedArt& art, const std::string& name)
{
    element.Style().BackgroundImage(Ui::Picture(art.Find(name)));
}

std::shared_ptr<ArchiveImage> HudKit::AddImage(Ui::Element& parent, std::string_view classes,
                                               std::shared_ptr<IResourceProviderService> resources, std::string name)
{
    const auto image = Ui::Inert<ArchiveImage>(std::move(resources), std::string(), ArchiveImage::Size::Own);
    image->SetName(std::move(name));
    image->SetClass(classes);
    image->Style().BackgroundSize(Ui::Unset).BackgroundPosition(Ui::Unset);
    parent.Add(image);
    return image;
}

Rect HudKit::CanonicalRectOf(const Ui::Element& element)
{
    // An element outside a display has no root to measure against, so the result is empty.
    if (!element.Host())
        return {};
    const Rect all = element.Host()->Root().Layout().box, place = element.Bound();
    const Rect stage = CanonicalStage::ContainedRect({all.width, all.height});
    // Only the offset of the stage is taken off: with the stage at x 160, an element at 200 gets
    // 40. Width and height stay as they are.
    return {place.x - stage.x, place.y - stage.y, place.width, place.height};
}

HudKit::Coin::Coin(Ui::Element& parent, const std::string& classes, std::shared_ptr<IResourceProviderService> resources,
                   std::string name)
    : Root(Add(parent, classes, std::move(name))),
      _head(AddImage(*Root, classes + "__head enhanced-hud__face", std::move(resources))),
      _letter(Add<Ui::Label>(*Root, classes + "__letter")), _ring(PortraitRingView::Coin(*Root))
{
}

void HudKit::Coin::Show(int headId, std::string letter)
{
    // A negative number means no face, and the letter takes its place.
    const bool hasFace = headId >= 0;
    ShowIf(*_head, hasFace);
    _head->SetAddress(hasFace ? fmt::format("HEADS.BMX#{}", headId) : std::string());
    _letter->SetText(hasFace ? std::string() : std::move(letter));
}

void HudKit::Coin::Show(const PartyCoinModel& member)
{
    // Cut by code points, so that a first letter of several bytes stays whole. An empty name gives
    // an empty letter.
    Show(member.HeadId, Upper(Utf8(CodePoints(member.Name).substr(0, 1))));
    PortraitRingView::SetCoin(*Root, SharesOf(member), member.State);
}

void HudKit::Coin::Show(const std::optional<HeroCardModel>& actor, RingVariant variant)
{
    // Without an actor the coin stays, with neither face nor letter and with empty shares in its
    // ring.
    Show(actor ? actor->HeadId : -1, actor && actor->IsFoe ? std::string(1, actor->Letter) : std::string());
    PortraitRingView::SetCoin(*Root, actor ? SharesOf(*actor) : PortraitRing::Shares(), variant);
}

} // namespace Quillmere
