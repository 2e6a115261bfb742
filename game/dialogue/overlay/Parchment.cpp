/*
 * Lays the picture behind a dialogue page, either as one sheet or as four strips around a hole,
 * and adds vines on top. Both ways start from Backdrop and return its frame, so the caller can
 * treat them alike. In the hole stands a picture of the world's view, which is placed again and
 * again to stay in line with the real one.
 */
#include "game/dialogue/overlay/Parchment.hpp"

#include "engine/graphics/Texture.hpp"
#include "engine/ui/Inert.hpp"
#include "game/assets/SpriteDisplay.hpp"
#include "game/dialogue/overlay/StageWindow.hpp"
#include "game/dialogue/rules/DialogPanelMarks.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

namespace {

constexpr float EdgeX = 5, EdgeY = 6; // an old pixel

StageWindow Backdrop(Ui::Element& page, Vec2 stage)
{
    return {page, stage, "OrvDialogBackdrop"};
}

void AddPart(const StageWindow& backdrop, const Sprite& parchment, Vec2 stage, const Rect& part)
{
    // Each strip is a window onto the whole picture at stage size, so the strips fit together as
    // if the sheet were in one piece.
    StageWindow window(*backdrop.Inside(), stage);
    window.Show(part);
    window.Inside()->Style().BackgroundImage(Ui::Picture(parchment));
}

void ShowWorld(const StageWindow& backdrop, Vec2 stage, const std::shared_ptr<const WorldViewport>& viewport,
               const Ui::ElementPtr& worldView)
{
    const Rect hole = viewport->CanonicalRect();
    StageWindow window(*backdrop.Inside(), stage, "OrvDialogWorldWindow");
    window.Show(hole);
    const auto view = Ui::Inert();
    view->Style().BackgroundImage(Ui::Picture::Of(worldView)).BackgroundPosition(Ui::Percent(50), Ui::Percent(50));
    window.Inside()->Add(view);
    // The handlers belong to the new element, so they hold it as a bare pointer to avoid a circle
    // of ownership. The world's view is held weakly, and once it is gone nothing more is moved.
    const auto follow = [=, view = view.get(), world = std::weak_ptr(worldView)] {
        const auto shown = world.lock();
        if (!shown || !view->Parent())
            return;
        if (viewport->FillsWindow()) { // the middle of that large view is what the old one shows
            PlaceAt(*view, hole).BackgroundSize(Ui::BackgroundSize::Cover);
            return;
        }
        const Rect bound = shown->Bound();
        // Both corners are converted, not just the position, because the two spaces can differ in
        // scale. Local corners at x = 100 and x = 900 give a width of 800.
        const Vec2 from = view->Parent()->ToLocal({bound.x, bound.y});
        const Vec2 to = view->Parent()->ToLocal({bound.Right(), bound.Bottom()});
        PlaceAt(*view, {from.x, from.y, to.x - from.x, to.y - from.y}).BackgroundSize(Ui::Unset);
    };
    view->On<Ui::GeometryChanged>([follow](Ui::GeometryChanged&) { follow(); }); // before it is first drawn
    // The world's view can move without any change to this element's geometry, so the event alone
    // is not enough.
    view->Every(std::chrono::milliseconds(0), follow);
}

} // namespace

Ui::ElementPtr Parchment::Lay(Ui::Element& page, const Sprite& parchment, Vec2 stage)
{
    const StageWindow backdrop = Backdrop(page, stage);
    backdrop.Inside()->Style().BackgroundImage(Ui::Picture(parchment));
    return backdrop.Frame();
}

Ui::ElementPtr Parchment::LayAround(Ui::Element& page, const Sprite& parchment, Vec2 stage,
                                    const std::shared_ptr<const WorldViewport>& viewport, const Rgba& edge,
                                    const Ui::ElementPtr& worldView)
{
    const Rect hole = viewport->CanonicalRect();
    const StageWindow backdrop = Backdrop(page, stage);
    // Added first, so that the strips and the outline lie over it. Without a view the hole stays
    // empty.
    if (worldView)
        ShowWorld(backdrop, stage, viewport, worldView);
    // Top and bottom take the full width and the sides only the hole's height, so no two strips
    // overlap. On a stage of 1600 x 1200, a hole of 1000 x 800 at (100, 50) leaves 1600 x 50, 1600
    // x 350, 100 x 800 and 500 x 800.
    const Rect parts[] = {
        {0, 0, stage.x, hole.y},
        {0, hole.Bottom(), stage.x, stage.y - hole.Bottom()},
        {0, hole.y, hole.x, hole.height},
        {hole.Right(), hole.y, stage.x - hole.Right(), hole.height},
    };
    for (const Rect& part : parts)
        AddPart(backdrop, parchment, stage, part);

    const auto outline = Ui::Inert("OrvDialogViewportOutline");
    // The outline is larger than the hole by its own border, so that it frames the view without
    // covering it. That same hole gives 1010 x 812 at (95, 44).
    PlaceAt(*outline, {hole.x - EdgeX, hole.y - EdgeY, hole.width + 2 * EdgeX, hole.height + 2 * EdgeY});
    outline->Style()
        .BorderLeftWidth(Ui::Px(EdgeX))
        .BorderRightWidth(Ui::Px(EdgeX))
        .BorderTopWidth(Ui::Px(EdgeY))
        .BorderBottomWidth(Ui::Px(EdgeY))
        .BorderColor(edge);
    backdrop.Inside()->Add(outline);
    return backdrop.Frame();
}

void Parchment::AddVines(Ui::Element& page, const Sprite& vine)
{
    const Vec2 size = SpriteDisplay::DisplaySize(vine);
    const auto corners = Ui::Layer("OrvDialogVines");
    for (const DialogVineCorners::Placement& place : DialogVineCorners::Placements) {
        const auto corner = Ui::Inert();
        PlaceAt(*corner, {static_cast<float>(place.X), static_cast<float>(place.Y), size.x, size.y});
        // One sprite serves all the corners, with a half turn where the placement asks for it.
        corner->Style().BackgroundImage(Ui::Picture(vine)).Rotate(place.Rotated ? 180.f : 0.f);
        corners->Add(corner);
    }
    page.Add(corners);
}

} // namespace Quillmere
