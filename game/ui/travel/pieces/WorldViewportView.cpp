/*
 * Lets a camera draw into a texture and shows that texture as the background of an element on the
 * canonical stage. The constructor gives the element a first place; Fit() then aligns it to whole
 * pixels and makes a new texture whenever the stage or the wanted rectangle has changed. The
 * camera's target is remembered at construction, replaced in Fit() and put back by the destructor.
 */
#include "game/ui/travel/pieces/WorldViewportView.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/ui/Inert.hpp"
#include "game/assets/Canonical.hpp"
#include "game/ui/framework/CanonicalStage.hpp"

namespace Quillmere {

WorldViewportView::WorldViewportView(std::shared_ptr<const WorldViewport> viewport, Handle<WorldCamera> camera,
                                     const Ui::ElementPtr& documentRoot, std::optional<Rect> place)
    : _viewport(std::move(viewport)), _camera(std::move(camera)), _stage(CanonicalStage::GetOrCreate(documentRoot)),
      _place(place), _element(Ui::Inert("WorldViewport")), _before(_camera ? _camera->target : nullptr)
{
    Place(place.value_or(_viewport->CanonicalRect()));
    _stage->Insert(0, _element); // below all that takes clicks
    // Both handlers end when the element is removed.
    _element->On<Ui::GeometryChanged>([this](Ui::GeometryChanged&) { Fit(); }); // before the first frame
    _element->Every({}, [this] { Fit(); });
}

WorldViewportView::~WorldViewportView()
{
    _element->Remove();
    // If a newer view has taken the camera, its target must not be touched here.
    if (_camera && _camera->target == _picture)
        _camera->target = _before;
}

void WorldViewportView::Place(const Rect& canonical)
{
    PlaceAt(*_element, canonical);
}

Rect WorldViewportView::Wanted(const Rect& stage) const
{
    if (!_place)
        return _viewport->ToScreenRect(stage);
    const float scale = stage.width / Canonical::Width;
    // Flips the vertical axis: on a stage of 800 x 600 at 0, 0 the place 100, 200 with size 400 x
    // 300 becomes 50, 350 with size 200 x 150.
    return {stage.x + _place->x * scale, stage.Bottom() - _place->Bottom() * scale, _place->width * scale,
            _place->height * scale};
}

/// The picture's edges lie between pixels: a half-covered pixel would let the screen shine through.
void WorldViewportView::Fit()
{
    constexpr float hair = 0.01f; // rounding errors, in pixels
    const auto stage = CanonicalStage::ScreenRect(*_stage);
    const bool isLent = _picture && _camera && _camera->target != _picture; // another view has it, and gives it back
    if (!_camera || isLent || !stage || !(stage->width > 0))
        return;
    const Rect wanted = Wanted(*stage);
    // Comes after the checks above, so a change that happens while the camera is lent is still
    // noticed once it is back.
    if (const std::pair now(*stage, wanted); std::exchange(_fittedTo, now) == now)
        return;
    const float scale = stage->width / Canonical::Width;
    const float top = stage->Bottom(); // pixels count upwards
    // Edges go outwards to whole pixels, 10.4 to 10 and 50.2 to 51, but hair keeps 50.005 from
    // becoming 51.
    const float left = std::floor(wanted.x + hair), right = std::ceil(wanted.Right() - hair);
    const float lower = std::floor(wanted.y + hair), upper = std::ceil(wanted.Bottom() - hair);
    // At least one pixel each way, so the texture is never empty.
    const Vec2 size{std::max(1.f, right - left), std::max(1.f, upper - lower)};
    Place({(left - stage->x) / scale, (top - upper) / scale, size.x / scale, size.y / scale});
    _picture = std::make_shared<Target>("WorldViewportRT", Truncate(size.x), Truncate(size.y), Target::For::World);
    _camera->target = _picture;
    _camera->enabled = true;
    _element->Style().BackgroundImage(Ui::Picture(_picture));
}

} // namespace Quillmere
