/*
 * Sets up a sample game near the quarry's newts and drives it into a fight and from turn to turn.
 * The constructor registers scripted dialogs, begins the session, builds the zone and syncs the
 * party to the camera. A test then calls Meet, or StepTo followed by PlayToNextTurn, and reads the
 * fight through the references held here.
 */
#pragma once

#include "engine/scene/Scene.hpp"
#include "game/combat/controls/ICombatMenu.hpp"
#include "game/combat/creatures/CreatureFigure.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "tests/game/world/fights/FightInZone.hpp"

namespace Quillmere {

/// The newts of the quarry are fought on the real board, by the real stones.
struct NewtsAtTheQuarry {
    // Has to come before the game, whose set-up lambda reads it.
    std::shared_ptr<ScriptedDialogs> dialogs = std::make_shared<ScriptedDialogs>();
    HeadlessGame game;
    GameSession& session = game.services.Get<GameSession>();
    WorldRuntime& world = game.services.Get<WorldRuntime>();
    FightInView& fights = game.services.Get<FightInView>();
    IArena& arena = game.services.Get<IArena>();
    ICombatMenu& menu = game.services.Get<ICombatMenu>();

    explicit NewtsAtTheQuarry(const std::function<void(Services&)>& change = {}, int width = 400, int height = 300)
        : game(
              [&](Services& s) {
                  // Goes in first, so that a test's own change runs with the dialogs already
                  // registered.
                  s.Put<IDialogManager>(dialogs);
                  if (change)
                      change(s);
              },
              width, height)
    {
        BeginSampleGame(session);
        StandAt("1/12,15:20,20");
        game.Finish(world.BuildAsync());
        world.Party()->SyncToCamera();
    }
    // The qualified name is needed, since the member hides the free function of the same name.
    void StandAt(std::string_view place) { Quillmere::StandAt(session, place); }
    void StepTo(std::string_view place)
    {
        StandAt(place);
        // The party is put there without walking, so the hotspot has to be set off by hand.
        game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
    }
    bool IsAsked() const { return fights.Current && fights.Current->Hand->Acting() && menu.IsOpen(); }
    void PlayToNextTurn()
    {
        // Also stops when there is no fight, so look at Current before using it if the fight may
        // have ended.
        game.PlayUntil([this] { return !fights.Current || IsAsked(); });
    }
    void Meet()
    {
        StepTo("1/12,15:22,20");
        PlayToNextTurn();
        game.Play(0.3); // now the player can see it
    }
    void Weaken() const // the next blow fells them
    {
        for (const CombatantPtr& enemy : fights.Current->Encounter().Enemies) {
            enemy->Health = 1;
            enemy->Stamina = 0;
        }
    }
    std::vector<CreatureFigure*> Figures() const { return world.Scene()->Root->FindAll<CreatureFigure>(); }
    std::size_t Things() const { return WorldEntity::On(world.Scene()->Root->In()).size(); }
};

} // namespace Quillmere
