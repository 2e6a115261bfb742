#include "game/ui/travel/WorldViewportView.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "game/assets/Canonical.hpp"
#include "game/ui/framework/CanonicalStage.hpp"

namespace Quillmere {

WorldViewportView::WorldViewportView(std::shared_ptr<IWorldViewport> viewport, Handle<WorldCamera> camera,
                                     const Ui::ElementPtr& documentRoot, std::optional<Rect> place)
    : _viewport(std::move(viewport)), _camera(std::move(camera)), _stage(CanonicalStage::GetOrCreate(documentRoot)),
      _place(place), _element(std::make_shared<Ui::Element>("WorldViewport"))
{
    _element->SetPicking(Ui::Picking::Ignore);
    const Area window = _viewport->CanonicalRect();
    const Rect at = _place.value_or(Rect{static_cast<float>(window.X), static_cast<float>(window.Y),
                                         static_cast<float>(window.Width), static_cast<float>(window.Height)});
    _element->Style()
        .Position(Ui::Position::Absolute)
        .Left(Ui::Px(at.x))
        .Top(Ui::Px(at.y))
        .Width(Ui::Px(at.width))
        .Height(Ui::Px(at.height));
    _stage->Insert(0, _element);            // below whatever is clicked
    _element->Every({}, [this] { Fit(); }); // not once it is removed
    _before = _camera ? _camera->target : nullptr;
}

WorldViewportView::~WorldViewportView()
{
    _element->Remove();
    if (_camera && _camera->target == _picture)
        _camera->target = _before;
}

Vec2 WorldViewportView::WantedSize() const
{
    const auto stage = CanonicalStage::ScreenRect(*_stage);
    if (!stage)
        return {};
    if (!_place)
        return _viewport->RenderTextureSize(*stage);
    const float scale = stage->width / Canonical::Width;
    return {static_cast<float>(std::max(1, RoundEven<int>(scale * _place->width))),
            static_cast<float>(std::max(1, RoundEven<int>(scale * _place->height)))};
}

void WorldViewportView::Fit()
{
    const Vec2 size = WantedSize();
    const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
    if (!_camera || width <= 0 || height <= 0)
        return;
    if (_picture && _picture->Width() == width && _picture->Height() == height)
        return;
    _picture = std::make_shared<Target>("WorldViewportRT", width, height, Target::For::World);
    _camera->target = _picture;
    _camera->enabled = true;
    _element->Style().BackgroundImage(Ui::Picture(_picture));
}

} // namespace Quillmere
