#pragma once

#include "game/log/Logger.hpp"
#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere {

class GameSession;
class IEncounters;

/// Special actions that only a few dialogues use, such as the blessing of swords or a game of dice.
class DialogSubActions {
public:
    /// Returns the encounters of the current zone; null while no world is running.
    using FindEncounters = std::function<IEncounters*()>;

    DialogSubActions(std::shared_ptr<GameSession> session, FindEncounters encounters)
        : _session(std::move(session)), _encounters(std::move(encounters))
    {
    }

    void ApplySubAction(const SubAction& sub);

private:
    struct Place {
        int Zone = 0;
        int X = 0;
        int Y = 0;
    };

    int Read(int key);
    IEncounters* World() const;
    void SettleWager(const SubAction& sub);
    void RepairPartyArmour();
    void ReArmEncounter(int encounterNumber);
    void ResolveEncounter(int encounterNumber);
    void CopyContainer(Place from, Place to);
    void EmptyContainer(Place place);
    std::string_view StateOf(Place place) const;
    void BoostEventActorSkill();
    void ShareMagiciansSpellbooks();

    std::shared_ptr<GameSession> _session;
    FindEncounters _encounters;
    Logger _logger = Logger::For<DialogSubActions>();
};

} // namespace Quillmere
