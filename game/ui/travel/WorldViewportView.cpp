/*
 * Shows a camera's picture as an element at the bottom of the stage. The constructor remembers the
 * camera's former target and places the element roughly; Fit then runs with the frames, and
 * whenever the stage's rectangle on the screen has changed it makes a new target of whole pixels
 * and aligns the element with it. The destructor gives the former target back.
 */
#include "game/ui/travel/WorldViewportView.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "game/assets/Canonical.hpp"
#include "game/ui/framework/CanonicalStage.hpp"

namespace Quillmere {

static Rect PlaceOf(const IWorldViewport& viewport)
{
    const Area area = viewport.CanonicalRect();
    return {static_cast<float>(area.X), static_cast<float>(area.Y), static_cast<float>(area.Width),
            static_cast<float>(area.Height)};
}

WorldViewportView::WorldViewportView(const IWorldViewport& viewport, Handle<WorldCamera> camera,
                                     const Ui::ElementPtr& documentRoot, std::optional<Rect> place)
    : _camera(std::move(camera)), _stage(CanonicalStage::GetOrCreate(documentRoot)),
      _place(place.value_or(PlaceOf(viewport))), _element(std::make_shared<Ui::Element>("WorldViewport")),
      _before(_camera ? _camera->target : nullptr)
{
    _element->SetPicking(Ui::Picking::Ignore);
    _element->Style().Position(Ui::Position::Absolute);
    Place(_place);
    _stage->Insert(0, _element);            // below whatever is clicked
    _element->Every({}, [this] { Fit(); }); // not once it is removed
}

WorldViewportView::~WorldViewportView()
{
    _element->Remove();
    // If a later view has put its own target on the camera, that one must stay.
    if (_camera && _camera->target == _picture)
        _camera->target = _before;
}

void WorldViewportView::Place(const Rect& canonical)
{
    _element->Style()
        .Left(Ui::Px(canonical.x))
        .Top(Ui::Px(canonical.y))
        .Width(Ui::Px(canonical.width))
        .Height(Ui::Px(canonical.height));
}

/// Its edges lie between pixels: what is beneath would shine through a half of one.
void WorldViewportView::Fit()
{
    constexpr float hair = 0.01f; // of a pixel, lost in arithmetic
    const auto stage = CanonicalStage::ScreenRect(*_stage);
    // Without a width there would be no scale to divide by below. While the stage stays the same,
    // the target is kept.
    if (!_camera || !stage || !(stage->width > 0) || _fittedTo == stage)
        return;
    _fittedTo = stage;
    const float scale = stage->width / Canonical::Width;
    const float top = stage->Bottom(); // pixels count upwards
    // Edges round outwards. At a scale of 1.5 with the stage at 0, a place from 13 to 101 covers
    // 19.5 to 151.5 and becomes 19 to 152, which is 133 pixels. The hair keeps an exact 20 that
    // came out as 19.99999 from dropping to 19.
    const float left = std::floor(stage->x + _place.x * scale + hair);
    const float right = std::ceil(stage->x + _place.Right() * scale - hair);
    const float upper = std::ceil(top - _place.y * scale - hair);
    const float lower = std::floor(top - _place.Bottom() * scale + hair);
    // At least one pixel each way, so that the target is never empty.
    const Vec2 size{std::max(1.f, right - left), std::max(1.f, upper - lower)};
    // Back to canonical units, measured from the stage's top left corner, with y counting
    // downwards again.
    Place({(left - stage->x) / scale, (top - upper) / scale, size.x / scale, size.y / scale});
    _picture = std::make_shared<Target>("WorldViewportRT", Truncate(size.x), Truncate(size.y), Target::For::World);
    _camera->target = _picture;
    _camera->enabled = true;
    _element->Style().BackgroundImage(Ui::Picture(_picture));
}

} // namespace Quillmere
