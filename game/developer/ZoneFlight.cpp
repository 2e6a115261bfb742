/*
 * Each update frame fits the view and, while a zone is set, flies the camera by pointer and keys
 * and then passes its new place to the zone's residency.
 */
#include "game/developer/ZoneFlight.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Panel.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"

namespace Quillmere {

ZoneFlight::ZoneFlight(Needs needs, Handle<WorldCamera> camera)
    : _needs(std::move(needs)), _view(_needs.View, camera), _explorer(camera->Lens())
{
    _frame = FrameLoop::Current().Each(FramePhase::Update, [this] { Frame(); });
}

void ZoneFlight::Enter(std::shared_ptr<ZoneScene> zone)
{
    _zone = std::move(zone);
    // Built anew from the lens as it stands, so that the flight starts at the present place.
    _explorer = WorldExplorer(_view.Camera().Lens());
}

void ZoneFlight::Frame()
{
    _view.Fit();
    if (!_zone)
        return;
    const PointerState pointer = _needs.Pointer->Now();
    _explorer.Fly(_view.Camera(), pointer, *_needs.Keys, static_cast<float>(FrameLoop::Current().Now().step));
    const auto [x, y] = OrvCoordinateConverter::ToOrvXY(_view.Camera().Lens().position);
    _zone->Residency.Apply(x, y);
}

} // namespace Quillmere
