#include "game/combat/staging/BoardLines.hpp"

#include "engine/graphics/LineRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"

namespace Quillmere {

Rgba BoardLines::ColorOf(ArenaOverlayKind kind) const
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
    default: {
        const auto pen = _board->OutlinePen();
        return pen && *pen >= 0 && static_cast<std::size_t>(*pen) < _palette.size()
                   ? _palette[static_cast<std::size_t>(*pen)]
                   : Rgba{0.35f, 0.85f, 0.35f, 1};
    }
    }
}

void BoardLines::Update()
{
    _isToggled |= _player.Touch->TakeGridToggle();
    _isToggled |= _player.Keys->WentDown(GameAction::ToggleCombatOverlay);
    if (_isToggled && !Object().Find<BoardFigures>()->IsMoving()) {
        *_player.WantsOutline = !*_player.WantsOutline;
        _isToggled = false;
    }
}

void BoardLines::LateUpdate()
{
    static const auto plain = std::make_shared<Material>(FindShader("Engine/Sprite"));
    static const auto lit = std::make_shared<Material>(FindShader("Quillmere/LitMark"));
    lit->Set(Name("_LightFollow"), EnhancedCombatLayout().MarkLightFollow);
    constexpr int aboveGround = 6; // world units
    auto lines = _board->Rings();
    if (*_player.WantsOutline) {
        const auto outline = _board->Outline();
        lines.insert(lines.begin(), outline.begin(), outline.end());
    }
    if (lines == _drawn && _isLit == _board->IsEnhanced)
        return;
    _isLit = _board->IsEnhanced;
    _drawn = std::move(lines);
    for (const auto& line : _lines)
        Object().In().Destroy(line.Get());
    _lines.clear();
    const auto over = [](FightBoard::Point point) {
        return OrvCoordinateConverter::ConvertPosition(static_cast<int>(point.first), static_cast<int>(point.second),
                                                       aboveGround);
    };
    for (const auto& [kind, from, to] : _drawn) {
        SceneObject& object = Object().In().Create(ToText(kind), &Object());
        auto& line = object.Add<LineRenderer>();
        line.points = {over(from), over(to)};
        line.inWorld = true;
        line.inPixels = true;
        line.color = ColorOf(kind);
        line.material = _isLit ? lit : plain;
        _lines.push_back(&object);
    }
}

} // namespace Quillmere
