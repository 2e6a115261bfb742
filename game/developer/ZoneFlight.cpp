#include "game/developer/ZoneFlight.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Ray.hpp"
#include "engine/platform/IWindow.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Panel.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/records/world/WorldPlacement.hpp"
#include "game/world/model/scene/WorldEntity.hpp"

namespace Quillmere {

ZoneFlight::ZoneFlight(Needs needs, Handle<WorldCamera> camera)
    : _needs(std::move(needs)), _view(_needs.View, camera), _explorer(camera->Lens())
{
    _frame = FrameLoop::Current().Each(FramePhase::Update, [this] { Frame(); });
}

void ZoneFlight::Enter(std::shared_ptr<ZoneScene> zone)
{
    _zone = std::move(zone);
    _explorer = WorldExplorer(_view.Camera().Lens());
    _name.clear();
    Named.Raise();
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
    const auto clicked = pointer.Primary.PressedThisFrame ? _view.PlaceOf(pointer.ScreenPosition) : std::nullopt;
    if (!clicked)
        return;
    _name = NameOfWhatIsAt(*clicked);
    Named.Raise();
}

std::string ZoneFlight::NameOfWhatIsAt(Vec2 place) const
{
    const WorldCamera& camera = _view.Camera();
    const Camera lens = camera.Lens();
    const Ray ray = lens.ThroughView(place);
    const WorldEntity* found = nullptr;
    float far = lens.farClip;
    for (const WorldEntity* const thing : WorldEntity::On(camera.Object().In())) {
        const auto* const shown = thing->Object().Find<MeshRenderer>();
        const auto hit =
            shown && shown->shown ? HitMesh(ray, thing->Object().World(), *shown->mesh, far) : std::nullopt;
        if (!hit)
            continue;
        found = thing;
        far = hit->distance;
    }
    if (!found)
        return {};
    const auto [x, y] = OrvCoordinateConverter::ToOrvXY(found->Object().World().place);
    using namespace WorldPlacement;
    return fmt::format("{}, {}, {}/{},{}:{},{}", found->Name(), ToText(found->Type()), _zone->Number, TileOf(x),
                       TileOf(y), SubCellOf(x), SubCellOf(y));
}

} // namespace Quillmere
