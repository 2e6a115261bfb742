/*
 * Lets a camera draw into a target of the view's size and shows that target as the background of a
 * panel element. The constructor calls Fit, so PlaceOf has a target to measure by; later calls
 * replace it only when the size has changed.
 */
#include "game/developer/CameraView.hpp"

#include "engine/platform/IWindow.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere {

CameraView::CameraView(Needs needs, Handle<WorldCamera> camera)
    : _needs(std::move(needs)), _camera(camera), _view(_needs.Panel->Open("view", 0))
{
    _view->Style().Left(Ui::Percent(100 * _needs.Left));
    Fit();
}

CameraView::~CameraView()
{
    _view->Remove();
}

void CameraView::Fit()
{
    // With 800 pixels and a Left of 0.25, 200 stay free and 600 remain. The width never falls
    // below 1.
    const int width = std::max(1, _needs.Window->Width() - LeftPixels()), height = _needs.Window->Height();
    WorldCamera& camera = *_camera;
    if (camera.target && camera.target->Width() == width && camera.target->Height() == height)
        return;
    camera.target = std::make_shared<Target>("view", width, height, Target::For::World);
    _view->Style().BackgroundImage(Ui::Picture(camera.target));
    Quillmere::Camera lens = camera.Lens();
    // The lens must follow the target's shape, or the picture would look stretched.
    lens.aspect = static_cast<float>(width) / static_cast<float>(height);
    camera.SetLens(lens);
}

int CameraView::LeftPixels() const
{
    return static_cast<int>(static_cast<float>(_needs.Window->Width()) * _needs.Left);
}

std::optional<Vec2> CameraView::PlaceOf(Vec2 pointer) const
{
    // With 200 pixels free and a target 600 wide, a pointer at x 500 gives 0.5.
    const Vec2 place{(pointer.x - static_cast<float>(LeftPixels())) / static_cast<float>(_camera->target->Width()),
                     pointer.y / static_cast<float>(_camera->target->Height())};
    return Rect{0, 0, 1, 1}.Contains(place) ? std::optional(place) : std::nullopt;
}

} // namespace Quillmere
