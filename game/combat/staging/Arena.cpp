#include "game/combat/staging/Arena.hpp"

#include "engine/scene/Scene.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/combat/staging/ArenaSteps.hpp"
#include "game/combat/staging/BoardLines.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

Task<> Arena::ShowArenaAsync(std::shared_ptr<FightBoard> board)
{
    Leave();
    const auto world = _needs.World();
    const auto zone = world->Scene();
    if (!board || !zone)
        co_return;
    const auto start = co_await _needs.Resources->LoadAssetAsync<const StartData>("START.DAT");
    if (world->Scene() != zone)
        co_return;
    const ArenaSteps::Ground ground{world, _needs.Viewport, start ? *start : StartData{}, board->Placement()};
    _steps.push_back(world->HideEncounterActors());
    _steps.push_back(ArenaSteps::TakeCamera(ground));
    _steps.push_back(ArenaSteps::ClearView(ground));

    SceneObject& root = zone->Root->In().Create("CombatArena", zone->Root.Get());
    _root = &root;
    auto& figures = root.Add<BoardFigures>(board, _needs.Sprites);
    root.Add<BoardLines>(board, zone->Context->Palette(), BoardLines::Player{_needs.Keys, _needs.Touch, _wantsOutline});
    co_await figures.CatchUpAsync();
}

void Arena::Leave()
{
    if (_root)
        _root->In().Destroy(_root.Get());
    _root = nullptr;
    while (!_steps.empty()) {
        ReportErrors([this] { _steps.back().End(); });
        _steps.pop_back();
    }
}

void Arena::Redraw()
{
    if (_root)
        Forget(_root->Find<BoardFigures>()->CatchUpAsync(), _logger);
}

bool Arena::IsBusy() const
{
    return _root && _root->Find<BoardFigures>()->IsMoving();
}

} // namespace Quillmere
