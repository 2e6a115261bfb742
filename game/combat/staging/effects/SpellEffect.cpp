/*
 * Gives the effects their common tools: figures, scene positions, colours, tints and waits. Frames
 * and Ticks turn their counts into seconds and pass through Seconds, so a single pace corrects for
 * late waits and a single token cancels them. Tints go to the figure itself, not to objects below
 * Root, which is why held ones are recorded and let go in End.
 */
#include "game/combat/staging/effects/SpellEffect.hpp"

#include "engine/scene/Scene.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/combat/staging/effects/WorldFlash.hpp"
#include "game/combat/view/SpellTints.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"

namespace Quillmere {

// Accepts a null fighter, so callers can pass From or To without testing them.
CreatureFigure* SpellEffect::Stage::FigureOf(const CombatantPtr& who) const
{
    return who && Figures ? Figures->FigureOf(*who) : nullptr;
}

Handle<SceneObject> SpellEffect::AddPicture(int shape) const
{
    return Use->Sprites->AddThing(shape, *Root);
}

static std::vector<Vec3> Places(const std::vector<FightBoard::Point>& points, const CreatureFigure* beside)
{
    std::vector<Vec3> places;
    for (const auto& [x, y] : points) {
        // Converted at height 0. The height is then taken from the figure, if there is one.
        places.push_back(OrvCoordinateConverter::ConvertPosition(static_cast<int>(x), static_cast<int>(y), 0));
        if (beside)
            places.back().y = beside->Place().y;
    }
    return places;
}

std::vector<Vec3> SpellEffect::PlacesOf(const std::vector<BoardCell>& cells, const CombatantPtr& who) const
{
    std::vector<FightBoard::Point> points;
    for (const BoardCell cell : cells)
        points.push_back(Use->Board->Placement().CentreOf(cell));
    return Places(points, FigureOf(who));
}

std::vector<Vec3> SpellEffect::CrystalsThroughStruck() const
{
    // Without a target there is no struck fighter, so the list is empty.
    return To ? Places(Use->Board->CrystalRunThrough(Struck), FigureOf(To)) : std::vector<Vec3>();
}

Rgba SpellEffect::Stage::Pen(int index) const
{
    return index >= 0 && std::cmp_less(index, Palette.size()) ? Palette[index] : White;
}

Rgba SpellEffect::Stage::TintFor(int tint) const
{
    return SpellTints::For(tint, Palette, Hits);
}

void SpellEffect::Tint(const CombatantPtr& who, Rgba color, double frames) const
{
    if (CreatureFigure* const figure = FigureOf(who))
        figure->Tint(color, frames * SpellVisuals::FrameSeconds);
}

void SpellEffect::HoldTint(const CombatantPtr& who, Rgba color, double framesMore)
{
    Tint(who, color, std::numeric_limits<double>::infinity());
    // The endless tint is later replaced by one of `framesMore`, and 0 ends it at once. The
    // fighter and colour are copied into the function, which runs long after this call has
    // returned.
    _tintsHeld.push_back([=, this] { Tint(who, color, framesMore); });
}

Wait SpellEffect::Frames(double count)
{
    return Seconds(count * SpellVisuals::FrameSeconds);
}

Wait SpellEffect::Ticks(int count)
{
    return Seconds(count * SpellVisuals::IrqSeconds);
}

Wait SpellEffect::Seconds(double seconds)
{
    return _pace.Hold(seconds, _life);
}

void SpellEffect::End()
{
    WorldFlash::End();
    for (const auto& letGo : _tintsHeld)
        letGo();
    // A flow may be stopped in the middle of a shake, before its own reset, so both figures are
    // put back here.
    for (const CombatantPtr& who : {From, To}) {
        if (CreatureFigure* const figure = FigureOf(who))
            figure->Shake({});
    }
    if (Root)
        Root->In().Destroy(Root.Get());
}

} // namespace Quillmere
