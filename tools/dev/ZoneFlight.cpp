/*
 * Lets a person fly through a visited zone in a window and names the thing they click. The
 * constructor puts a label on the view and has Frame called in the loop's update phase; Run then
 * drives that loop until the exit is wanted or Escape goes down. A frame fits the picture to the
 * window, moves the camera, tells the scene's residency where the camera now is, and last answers
 * a click by sending a ray through the pointer. These steps share the camera and its target.
 */
#include "tools/dev/ZoneFlight.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Ray.hpp"
#include "engine/input/Controls.hpp"
#include "engine/input/Devices.hpp"
#include "engine/platform/IWindow.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Panel.hpp"
#include "game/core/GameExit.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/records/world/WorldPlacement.hpp"

namespace Quillmere::Tools {

ZoneFlight::ZoneFlight(ZoneVisit& visit) : _visit(visit), _view(visit.Needs().Get<Ui::Panel>().Open("view", 0))
{
    _name->Style().Position(Ui::Position::Absolute).Left(Ui::Px(20)).Top(Ui::Px(20)).FontSize(Ui::Px(32)).Color(White);
    _view->Add(_name);
    _frame = FrameLoop::Current().Each(FramePhase::Update, [this] { Frame(); });
}

void ZoneFlight::Run()
{
    const auto& devices = _visit.Needs().Get<Devices>();
    const auto& exit = _visit.Needs().Get<GameExit>();
    FrameLoop::Current().Run(
        [&] { return !exit.IsWanted && !devices.WentDown({Device::Keyboard, Controls::EscapeKey}); });
}

void ZoneFlight::Frame()
{
    // Comes first, since NameWhatIsAt divides by the size of the target made here.
    ShowWholeWindow();
    const PointerState pointer = _visit.Needs().Get<IPointer>().Now();
    const auto seconds = static_cast<float>(FrameLoop::Current().Now().step);
    _explorer.Fly(_camera, pointer, _visit.Needs().Get<IGameplayInput>().Now(), seconds);
    const auto [x, y] = OrvCoordinateConverter::ToOrvXY(_camera.Lens().position);
    _visit.World().Scene()->Residency.Apply(x, y);
    if (pointer.Primary.PressedThisFrame)
        NameWhatIsAt(pointer.ScreenPosition);
}

void ZoneFlight::ShowWholeWindow()
{
    const auto& window = _visit.Needs().Get<IWindow>();
    const int width = window.Width(), height = window.Height();
    if (_camera.target && _camera.target->Width() == width && _camera.target->Height() == height)
        return;
    _camera.target = std::make_shared<Target>("view", width, height, Target::For::World);
    _view->Style().BackgroundImage(Ui::Picture(_camera.target));
    // The aspect must follow the window, or the world would look stretched: 1600 by 800 gives 2.
    Camera lens = _camera.Lens();
    lens.aspect = static_cast<float>(width) / static_cast<float>(height);
    _camera.SetLens(lens);
}

void ZoneFlight::NameWhatIsAt(Vec2 pointer)
{
    const Camera lens = _camera.Lens();
    const Ray ray = lens.ThroughView({pointer.x / static_cast<float>(_camera.target->Width()),
                                      pointer.y / static_cast<float>(_camera.target->Height())});
    const WorldEntity* found = nullptr;
    // Shrinks to the distance of each hit and is handed to HitMesh for the next thing, so the
    // nearest one is left in found.
    float far = lens.farClip;
    for (const WorldEntity* const thing : WorldEntity::On(_camera.Object().In())) {
        const auto* const shown = thing->Object().Find<MeshRenderer>();
        const auto hit =
            shown && shown->shown ? HitMesh(ray, thing->Object().World(), *shown->mesh, far) : std::nullopt;
        if (!hit)
            continue;
        found = thing;
        far = hit->distance;
    }
    // A click that hits nothing clears the earlier name.
    if (!found)
        return _name->SetText("");
    const auto [x, y] = OrvCoordinateConverter::ToOrvXY(found->Object().World().place);
    using namespace WorldPlacement;
    _name->SetText(fmt::format("{}, {}, {}/{},{}:{},{}", found->Name(), ToText(found->Type()),
                               _visit.World().Scene()->Number, TileOf(x), TileOf(y), SubCellOf(x), SubCellOf(y)));
}

} // namespace Quillmere::Tools
