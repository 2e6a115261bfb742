/*
 * Keeps line objects in the scene that match the board's rings and, if the player wants it, its
 * outline. Update turns requests into the shared WantsOutline setting, and LateUpdate compares the
 * resulting lines with those drawn last. When they differ, it destroys the old objects and makes
 * new ones through Add.
 */
#include "game/combat/staging/BoardLines.hpp"

#include "engine/graphics/LineRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/combat/staging/Telling.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"

namespace Quillmere {

static Rgba ColorOf(ArenaOverlayKind kind)
{
    using enum ArenaOverlayKind;
    switch (kind) {
    case Link:
        return {0.95f, 0.95f, 0.92f, 1};
    case ActingCell:
        return {0.45f, 1, 0.55f, 1};
    case TargetCell:
        return {1, 0.92f, 0.25f, 1};
    case MoveCell:
        return {0.8f, 1, 0.82f, 1};
    case NoneCell:
        return {0.75f, 0.75f, 0.72f, 1};
    case AimCell:
        return {0.3f, 0.95f, 1, 1};
    case PickCell:
        return {1, 1, 0.96f, 1};
    // Grid has no case of its own, so this is its colour when LateUpdate finds no pen for it in
    // the palette.
    default:
        return {0.35f, 0.85f, 0.35f, 1};
    }
}

void BoardLines::Update()
{
    // Both inputs are asked in each update, even when the first has already set the flag. Requests
    // made while the telling is busy are remembered as one, so asking twice then still toggles
    // once.
    _isToggled |= _player.Touch->TakeGridToggle();
    _isToggled |= _player.Keys->WentDown(GameAction::ToggleCombatOverlay);
    if (_isToggled && !Object().Find<Telling>()->IsBusy()) {
        *_player.WantsOutline = !*_player.WantsOutline;
        _isToggled = false;
    }
}

void BoardLines::LateUpdate()
{
    // Made at the first call and shared by later boards, so a change to a material shows on lines
    // already drawn with it.
    static const auto plain = std::make_shared<Material>(FindShader("Engine/Sprite"));
    static const auto lit = std::make_shared<Material>(FindShader("Quillmere/LitMark"));
    lit->Set(Name("_LightFollow"), EnhancedCombatLayout().MarkLightFollow);
    auto lines = _board->Rings();
    if (*_player.WantsOutline) {
        const auto outline = _board->Outline();
        lines.insert(lines.begin(), outline.begin(), outline.end());
    }
    // The look is compared as well because it decides the material: the same lines have to be made
    // again when the enhanced look is switched.
    if (lines == _drawn && _isLit == _board->IsEnhanced)
        return;
    _isLit = _board->IsEnhanced;
    _drawn = std::move(lines);
    for (const auto& line : _lines)
        Object().In().Destroy(line.Get());
    _lines.clear();
    constexpr float thin = 0; // draws a line of one pixel
    const auto pen = _board->OutlinePen();
    for (const FightBoard::Line& line : _drawn) {
        // The outline lies on the ground in the board's own colour. Without a pen, or with pen 16
        // in a palette of 16 colours, it is drawn like a ring, 6 units up and one pixel wide.
        if (line.Kind == ArenaOverlayKind::Grid && pen && std::cmp_less(*pen, _palette.size()))
            Add("GridOnGround", line, {0, thin, _palette[*pen], plain});
        Add(ToText(line.Kind), line, {6, 1, ColorOf(line.Kind), _isLit ? lit : plain});
    }
}

void BoardLines::Add(std::string_view name, const FightBoard::Line& line, Look look)
{
    // Drops fractions of a world unit, so ends at 10.2 and 10.9 meet in the same place.
    const auto place = [&](FightBoard::Point point) {
        return OrvCoordinateConverter::ConvertPosition(static_cast<int>(point.first), static_cast<int>(point.second),
                                                       look.Height);
    };
    SceneObject& object = Object().In().Create(std::string(name), &Object());
    auto& drawn = object.Add<LineRenderer>();
    drawn.points = {place(line.From), place(line.To)};
    drawn.inWorld = true;
    drawn.inPixels = true;
    drawn.width = look.Width;
    drawn.color = look.Color;
    drawn.material = look.Material;
    // Remembered so that the next change can remove the object.
    _lines.push_back(&object);
}

} // namespace Quillmere
