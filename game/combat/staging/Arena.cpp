/*
 * Builds the battlefield over the current zone and takes it down again. ShowArenaAsync closes the
 * old arena, changes the zone through steps that can be undone, then creates one scene object and
 * adds the fight's components to it. Calls about the view, redrawing and spell effects find their
 * component under that object and do nothing without it. The chest explosion and the count of
 * floor cells depend on the world's scene instead, and work without an arena.
 */
#include "game/combat/staging/Arena.hpp"

#include "engine/scene/Scene.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/combat/controls/hud/PhoneHud.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/staging/BoardDeeds.hpp"
#include "game/combat/staging/BoardFlights.hpp"
#include "game/combat/staging/BoardLines.hpp"
#include "game/combat/staging/BoardMarkings.hpp"
#include "game/combat/staging/BoardThings.hpp"
#include "game/combat/staging/BoardView.hpp"
#include "game/combat/staging/ClearView.hpp"
#include "game/combat/staging/SeeThrough.hpp"
#include "game/combat/staging/TrapFrame.hpp"
#include "game/combat/staging/effects/ChestExplosion.hpp"
#include "game/combat/staging/effects/EffectQueue.hpp"
#include "game/combat/staging/effects/LastingLooks.hpp"
#include "game/combat/view/CombatArenaCamera.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

Task<> Arena::ShowArenaAsync(std::shared_ptr<FightBoard> board)
{
    // Comes before the test for a board, so a null board just closes the arena.
    Leave();
    if (!board)
        co_return;
    const auto world = _needs.World();
    const auto zone = world->Scene();
    if (!zone)
        co_return;
    // Without START.DAT the arena still opens, with default start data.
    const auto start = _needs.Resources->Load<const StartData>("START.DAT");
    std::shared_ptr<const Sprite> painting;
    // An empty name means that this encounter has no painting. One that fails to load is logged,
    // and the fight goes on without it.
    if (const auto name = CombatArenaCamera::BackdropFor(board->Fight->State.EncounterNumber); !name.empty()) {
        painting = _needs.Resources->Load<const Sprite>(std::string(name));
        if (!painting)
            _logger.LogWarning("Combat backdrop {Image} did not load.", name);
    }
    const ArenaSteps::Ground ground{world, _needs.Viewport, start ? *start : StartData{}, board->Placement()};
    // Each step is stored as soon as it is taken, so if a later one throws, Leave can still undo
    // those before it.
    _steps.push_back(world->HideEncounterActors());
    _steps.push_back(ArenaSteps::TakeCamera(ground));
    if (!world->Underground()) {
        _steps.push_back(ArenaSteps::LevelLand(zone));
        _steps.push_back(ArenaSteps::ShowNearSprites());
    }
    SceneObject& root = zone->Root->In().Create("CombatArena", zone->Root.Get());
    _root = &root;
    const Handle<WorldCamera> camera(world->Camera());
    // BoardView keeps this function for later pictures. It holds the world weakly so as not to
    // keep it alive, but shares the painting so that it lasts as long as the function. Above
    // ground without a painting there is no picture, and the zone itself stays in view.
    const auto photograph = [this, living = std::weak_ptr(world), viewport = ground.Viewport, start = ground.Start,
                             place = ground.Board, painting] {
        if (const auto alive = living.lock(); alive && (painting || alive->Underground()))
            TakePicture({alive, viewport, start, place}, painting.get());
    };
    // Without a camera pose there is no BoardView. View then gives null, and turning, zooming and
    // panning do nothing.
    if (CombatArenaCamera::PoseFor(ground.Start, world->Underground()))
        root.Add<BoardView>(BoardView::Needs{.Board = board,
                                             .Camera = camera,
                                             .Viewport = _needs.Viewport,
                                             .IsUnderground = world->Underground(),
                                             .IsPhone = PhoneHud::IsOn(*_needs.Pointer),
                                             .Reshaped = photograph});
    // _root must be set by now, because TakePicture switches it off and on again.
    photograph();
    if (!world->Underground())
        root.Add<ClearView>(ClearView::Needs{zone, camera, board});

    root.Add<Telling>();
    auto& figures = root.Add<BoardFigures>(board, _needs.Sprites);
    root.Add<BoardLines>(board, zone->Context->Palette(), BoardLines::Player{_needs.Keys, _needs.Touch, _wantsOutline});
    root.Add<BoardMarkings>(BoardMarkings::Needs{board, camera, _needs.Panel->LastFace()});
    root.Add<SeeThrough>(board, camera);
    root.Add<TrapFrame>(board, camera, world->Underground());
    const Handle<BoardDeeds> deeds(&root.Add<BoardDeeds>(board, _needs.Screen(), camera));
    root.Add<BoardFlights>(_needs.Sprites, _needs.Sounds);
    // EffectQueue and LastingLooks share this stage. Figures is a plain pointer to a component
    // under the same root, so it is good only as long as that root. PoseAsync goes through a
    // handle instead, and gives an empty task once the deeds are gone.
    const auto stage = std::make_shared<const SpellEffect::Stage>(SpellEffect::Stage{
        .Board = board,
        .Figures = &figures,
        .Sprites = _needs.Sprites,
        .Sounds = _needs.Sounds,
        .Palette = zone->Context->Palette(),
        .Hits = zone->Context->Hits(),
        .Viewer = camera,
        .PoseAsync = [deeds](CombatantPtr caster,
                             CombatantPtr foe) { return deeds ? deeds->PoseAsync(caster, foe) : Task<>(); },
    });
    root.Add<EffectQueue>(stage);
    root.Add<LastingLooks>(stage);
    const Handle<BoardThings> things(&root.Add<BoardThings>(board, _needs.Sprites));
    ReportErrors([&] { things->Show(); }); // the fighters come whatever fails here
    // The arena may be left during this wait, so `things` is tested again before it is used.
    co_await figures.CatchUpAsync();
    if (things)
        things->Reveal();
}

void Arena::TakePicture(const ArenaSteps::Ground& ground, const Sprite* painting)
{
    _picture.End();          // the new picture must show what the old one hides
    _root->SetActive(false); // but no fighters
    _picture =
        painting ? ArenaSteps::HangPainting(ground, *painting) : ArenaSteps::TakePicture(ground, _needs.Renderer());
    _root->SetActive(true);
}

void Arena::Leave()
{
    // The components go first, while the zone is still changed in the way they were built for.
    if (_root)
        _root->In().Destroy(_root.Get());
    _root = nullptr;
    // Each undoing is guarded by itself, so one that fails doesn't keep the others from running.
    ReportErrors([this] { _picture.End(); });
    while (!_steps.empty()) {
        ReportErrors([this] { _steps.back().End(); });
        // Stands outside the guard, so a step that failed is dropped too and the loop comes to an
        // end.
        _steps.pop_back();
    }
}

int Arena::UndergroundFloorCells() const
{
    const auto world = _needs.World();
    const GameSession& game = *_needs.Session;
    // Unlike ShowArenaAsync, this can't go on with default data, since it needs the size of a
    // cell. The place comes from the session rather than from a board, so no fight has to be
    // shown.
    const auto start = _needs.Resources->Load<const StartData>("START.DAT");
    if (!world->Scene() || !start)
        return IArena::UndergroundFloorCells();
    return ArenaSteps::FloorCells(
        {world,
         _needs.Viewport,
         *start,
         {game.Place.PositionX, game.Place.PositionY, game.Place.Rotation, start->CombatGridCellSize}});
}

BoardView* Arena::View() const
{
    // Looked up anew for each call, so no pointer is left over from an arena that was closed.
    return _root ? _root->Find<BoardView>() : nullptr;
}

Task<> Arena::LookAtAsync(CombatantPtr who)
{
    BoardView* const view = View();
    // Without a view the caller gets an empty task.
    return view ? view->LookAtAsync(std::move(who)) : Task<>();
}

void Arena::Turn(Vec2 pixels)
{
    if (BoardView* const view = View())
        view->Turn(pixels);
}

void Arena::Zoom(float factor, Vec2 place)
{
    if (BoardView* const view = View())
        view->Zoom(factor, place);
}

void Arena::Pan(Vec2 by, double seconds)
{
    if (BoardView* const view = View())
        view->Pan(by, seconds);
}

bool Arena::CanPan() const
{
    const BoardView* const view = View();
    return view && view->CanPan();
}

void Arena::ResetView()
{
    if (BoardView* const view = View())
        view->Reset();
}

void Arena::Redraw()
{
    if (!_root)
        return;
    // Redraw waits for neither of the two. Both lookups are used untested because ShowArenaAsync
    // adds these components without a wait after it sets _root.
    Forget(_root->Find<BoardThings>()->CatchUpAsync(), _logger);
    Forget(_root->Find<BoardFigures>()->CatchUpAsync(), _logger);
}

void Arena::PlaySpellVisual(const SpellVisual& visual, CombatantPtr from, CombatantPtr to)
{
    // The effect is only put in the queue here, so this returns without waiting for it to play.
    if (_root)
        _root->Find<EffectQueue>()->Enqueue(visual, std::move(from), std::move(to));
}

Task<> Arena::PlayChestExplosionAsync(int x, int y)
{
    const auto zone = _needs.World()->Scene();
    return zone ? ChestExplosion::PlayAsync(zone, _needs.Resources, zone->GroundAt(x, y)) : Task<>();
}

bool Arena::IsBusy() const
{
    // Telling is the one component asked; without an arena the answer is false.
    return _root && _root->Find<Telling>()->IsBusy();
}

} // namespace Quillmere
