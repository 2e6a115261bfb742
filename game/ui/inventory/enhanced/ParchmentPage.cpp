/*
 * Lays a parchment beside the picture of an examined item and fills it with the description and,
 * where there are any, the item's numbers. Build creates the elements, but their final size is
 * found later, in handlers for changes of geometry. The description reduces its font step by step,
 * while the numbers are scaled as one block. Nothing is kept here: the handlers live with the
 * elements they serve.
 */
#include "game/ui/inventory/enhanced/ParchmentPage.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/PlaceAt.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/ui/framework/letters/DialogTextFormatter.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/stone/EnhancedSheet.hpp"
#include "game/ui/inventory/PackView.hpp"
#include "game/ui/inventory/hand/ItemWords.hpp"

namespace Quillmere {

namespace {

/// The letters of a long text shrink until it fits into its part of the parchment, from 0 to 1.
void AddDescription(Ui::Element& body, const std::string& description, float part)
{
    const auto text = Ui::Inert<Ui::Label>();
    text->SetClass("enhanced-inv__description");
    text->SetRuns(DialogTextFormatter::Format(description, {}, 0));
    // The label holds this handler, so it captures a plain pointer; a shared one would make the
    // label keep itself alive.
    text->On<Ui::GeometryChanged>([text = text.get(), &body, part](Ui::GeometryChanged& event) {
        constexpr float least = 28, step = 4;
        const float size = text->Resolved().fontSize.value;
        // Each smaller font changes the height and so brings the next event, until the text fits
        // or the font is at 28. From 36 it goes to 32 and then 28; from 30 it goes straight to 28.
        if (size > least && event.after.height > part * body.Content().height)
            text->Style().FontSize(Ui::Px(std::max(size - step, +least)));
    });
    body.Add(text);
}

void FitNumbers(const Ui::Element& holder, Ui::Element& lines)
{
    constexpr float largest = 1.6f;
    Rect all;
    for (const Ui::ElementPtr& line : lines.Children()) {
        // Lines without a width, such as those not laid out yet, must not stretch the block.
        if (line->Layout().box.width > 0)
            all = EnhancedSheet::Union(all, line->Layout().box);
    }
    const Rect room = holder.Content();
    // Before the layout is done there is nothing to measure, and the divisions below need widths
    // and heights above 0. A later event tries again.
    if (!(all.width > 0 && room.width > 0 && room.height > 0))
        return;
    // Lines of 400 x 200 in a room of 500 x 400 allow 1.25 and 2, so the scale is 1.25. Small
    // blocks grow, but not beyond 1.6.
    const float scale = std::min({largest, room.width / all.width, room.height / all.height});
    lines.Style().Scale(Vec2{scale, scale}).Translate(Ui::Px(-all.x * scale), Ui::Px(-all.y * scale));
}

void AddNumbers(Ui::Element& body, const std::vector<ItemWords::Line>& numbers, const GameFontText& letters)
{
    const Ui::ElementPtr holder = Ui::Box("enhanced-inv__stats"), lines = Ui::Box("enhanced-inv__stat-lines");
    body.Add(holder);
    holder->Add(lines);
    // A copy, so that the change of Room doesn't touch the caller's list.
    for (ItemWords::Line line : numbers) {
        if (!line.IsLabel && !line.IsCentred)
            line.Room = 0; // needn't shrink: the parchment is wider than the old page
        const Ui::ElementPtr label = ItemWords::LabelOf(line, letters);
        label->SetClass(line.IsLabel ? "enhanced-inv__stat-name" : "enhanced-inv__stat");
        lines->Add(label);
    }
    const auto fit = [holder = holder.get(), lines = lines.get()](Ui::GeometryChanged&) {
        FitNumbers(*holder, *lines);
    };
    // Holder and lines may get their sizes in any order, so each of them starts the fitting anew.
    holder->On<Ui::GeometryChanged>(fit);
    for (const Ui::ElementPtr& line : lines->Children())
        line->On<Ui::GeometryChanged>(fit);
}

} // namespace

void ParchmentPage::Build(const PackView& pack, const RuntimeItem& item, const std::string& words, Ui::Element& on)
{
    constexpr float margin = 18;
    const Rect& page = pack.GoodsBox();
    // Mirrors the page's left edge at the icon's position: with the page at 50 and the icon at
    // 300, the parchment begins at 550, 250 pixels from the icon on either side.
    const float left = 2 * pack.Layout().InspectIcon.Left.Value - page.x; // the picture stands in the middle before it
    const Ui::ElementPtr body = Ui::Box("enhanced-inv__examine");
    body->Style().BackgroundImage(pack.Tools().Art->Find("parchment"));
    PlaceAt(*body, {left, page.y + margin, page.Right() - margin - left, page.height - 2 * margin});
    on.Add(body);
    const ObjectInfo& kind = pack.KindOf(item);
    const bool hasNumbers = !pack.Shown()->IsShop && ItemWords::HasNumbers(kind);
    const GameFontText& letters = *pack.Tools().Old.Text;
    // Without numbers the description may use the full height; otherwise it shrinks towards two
    // fifths of it.
    AddDescription(*body, letters.PageText(words), hasNumbers ? 0.4f : 1);
    if (hasNumbers)
        AddNumbers(
            *body,
            ItemWords::Numbers(item, *pack.Session().Containers.ObjectInfo(), pack.Shown()->IsPack(), pack.Layout()),
            letters);
}

} // namespace Quillmere
