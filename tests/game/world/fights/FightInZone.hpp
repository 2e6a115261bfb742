#pragma once

#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/rules/CombatCommands.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/world/fights/FightInView.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedArena.hpp"
#include "tests/support/ScriptedDialogs.hpp"
#include "tests/support/ScriptedFightMenus.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

/// The pack and the casting screen, for a test that knows what the player picks there.
class ScriptedPick final : public IPackVisits, public ISpellScreens {
public:
    Task<> OpenMemberAsync(int) override { return {}; }
    Task<> OpenContainerAsync(ContainerVisit visit) override
    {
        searched = visit.Container;
        return {};
    }
    Task<bool> OpenLockAsync(LockVisit) override
    {
        return Start([] { return false; });
    }
    Task<int> OpenInFightAsync(int, FightVisit) override
    {
        return Start([this] { return thing; });
    }
    Task<bool> OpenServiceAsync(PackService, std::shared_ptr<RuntimeContainer>) override
    {
        return Start([] { return false; });
    }
    Task<> CastInWorldAsync() override { return {}; }
    Task<std::optional<CastChoice>> ChooseInFightAsync(CastVisit) override
    {
        return Start([this] { return spell; });
    }
    Task<> LookThroughSpyglassAsync() override { return {}; }

    int thing = 0; // an object; 0: the pack is only looked through
    std::optional<CastChoice> spell;
    std::shared_ptr<RuntimeContainer> searched;
};

/// The party in the made-up land, where it meets monsters. The test has the stones of their fights in its hand.
struct FightInZone {
    const bool castsByHand; // on the real screen
    std::shared_ptr<ScriptedDialogs> dialogs = std::make_shared<ScriptedDialogs>();
    std::shared_ptr<ScriptedArena> arena = std::make_shared<ScriptedArena>();
    std::shared_ptr<ScriptedCombatMenu> menu = std::make_shared<ScriptedCombatMenu>();
    std::shared_ptr<ScriptedShootMenu> quarrels = std::make_shared<ScriptedShootMenu>();
    std::shared_ptr<ScriptedPick> pick = std::make_shared<ScriptedPick>();
    HeadlessGame game{[this](Services& s) {
                          s.Put<IDialogManager>(dialogs);
                          s.Put<IArena>(arena);
                          s.Put<ICombatMenu>(menu);
                          s.Put<IShootMenu>(quarrels);
                          s.Put<IPackVisits>(pick);
                          if (!castsByHand)
                              s.Put<ISpellScreens>(pick);
                      },
                      400, 300};
    GameSession& session = game.services.Get<GameSession>();
    WorldRuntime& world = game.services.Get<WorldRuntime>();
    FightInView& fights = game.services.Get<FightInView>();

    explicit FightInZone(bool castsByHand = false) : castsByHand(castsByHand) { BeginSampleGame(session); }

    void StandAt(std::string_view place) { Quillmere::StandAt(session, place); }
    void Enter(std::string_view place)
    {
        StandAt(place);
        game.Finish(world.BuildAsync());
    }
    /// The land answers the step. It may be the first of a fight.
    void StepTo(std::string_view place)
    {
        StandAt(place);
        game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
        world.Party()->SyncToCamera();
    }

    bool IsAsked() const { return fights.Current && fights.Current->Hand->Acting() != nullptr; }
    CombatRuntime& Fight() { return *fights.Current->Runtime; }
    CombatEncounter& Board() { return Fight().State.Encounter; }
    /// Until the player is asked, or the fight is over.
    void PlayToNextTurn()
    {
        game.PlayUntil([this] { return !fights.Current || IsAsked(); });
        game.Frames(1);
    }
    void Command(CombatCommand command)
    {
        menu->CommandIssued.Raise(command);
        game.Frames(2);
    }
    void Weaken(Combatant& who) // the next blow fells him
    {
        who.Health = 1;
        who.Stamina = 0;
    }
};

} // namespace Quillmere
