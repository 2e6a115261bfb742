#include "game/combat/creatures/CreatureFigure.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "game/combat/rules/ArenaFacing.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/model/rules/EncounterActors.hpp"

namespace Quillmere {

int CreatureFigure::Octant() const
{
    if (!_viewer)
        return 0;
    const Vec3 way = (_viewer->Object().World().place - Object().World().place) * OrvCoordinateConverter::WorldScale;
    const int heading = ArenaFacing::HeadingTo(Truncate<std::int64_t>(way.x), Truncate<std::int64_t>(way.z));
    return EncounterActorPose::Octant(static_cast<std::uint16_t>(heading), Heading);
}

void CreatureFigure::Step()
{
    constexpr int perCell = 3;
    for (_walked += Look->StepsPerCell(Octant()); _walked >= perCell; _walked -= perCell)
        Advance();
}

CreatureLook::Frame CreatureFigure::Wanted() const
{
    CreatureLook::Frame frame = Look->FrameFor(IsDown, Octant(), Gait);
    frame.Rung = HitRung;
    return frame;
}

void CreatureFigure::Show(const CreatureLook::Picture& picture)
{
    auto& shown = *Object().Find<MeshRenderer>();
    shown.mesh = picture.Quad;
    shown.materials = {picture.Face};
    Object().SetScale(picture.Size);
    if (auto* const click = Object().Find<ClickBox>())
        click->box = picture.Quad->bounds;
}

void CreatureFigure::LateUpdate()
{
    const CreatureLook::Frame wanted = Wanted();
    if (_shown == wanted)
        return;
    if (const auto* const picture = Look->Find(wanted)) {
        Show(*picture);
        _shown = wanted;
    }
}

} // namespace Quillmere
