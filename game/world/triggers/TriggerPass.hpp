#pragma once

#include "game/world/triggers/EncounterApproach.hpp"
#include "game/world/triggers/WaysOut.hpp"

namespace Quillmere {

class IEncounters;
class TriggerSpeech;

/// Lets the triggers of a cell act: `Wake` finds those that can act now, and `Run` carries them out in order.
class TriggerPass {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IEncounters> Encounters;
        std::shared_ptr<WaysOut> Ways;
        Quillmere::Dice Dice;
    };
    explicit TriggerPass(Needs needs);

    /// The zone whose triggers act from now on.
    void Enter(std::shared_ptr<const ZoneTriggers> triggers, std::shared_ptr<TriggerSpeech> speech);

    struct Awake {
        std::vector<PlacedTrigger> Waiting; // triggers that `Run` should get
        int Matched = 0;                    // how many triggers lie on the cell
        bool MeetsAmbush = false;
        bool StepStands = true; // false: the party has to take back its step
    };
    /// Asks the triggers on a cell that `counts` picks. Those that block the way act at once. A gate keeps the party
    /// out, but never in: `from` is the cell where the step began, if it lies on the same tile.
    Awake Wake(const std::shared_ptr<const TileTriggers>& tile, GridPlace cell,
               const std::function<bool(const TileEventTrigger&)>& counts, std::optional<GridPlace> from = {});

    struct Result {
        int Fired = 0;
        int Refused = 0;     // fights that don't begin with this step, or have no room
        int SlippedPast = 0; // fights that the party has sneaked past; Fired counts them, too
        int Unhandled = 0;
        std::vector<TileEventType> UnhandledKinds;
        bool Halted = false;
    };
    /// A small step is part of a glide. It leaves chances, and words that are repeated, to the whole step.
    enum class Cause { Step, SmallStep, Click };
    /// After a click the party can't sneak past a fight.
    Result Run(std::span<const PlacedTrigger> waiting, Cause cause = Cause::Step);
    /// Triggers that waited for the end of a fight.
    std::vector<PlacedTrigger> TakeWaiting() { return std::exchange(_afterFight, {}); }

private:
    bool IsBeaten(const PlacedTrigger& trigger) const;
    bool SeesFight(const PlacedTrigger& trigger, Awake& awake);
    bool Blocks(const PlacedTrigger& trigger);
    void Act(const PlacedTrigger& trigger, Cause cause, Result& result);
    void Fight(const PlacedTrigger& trigger, bool wasClicked, Result& result);
    void Speak(const PlacedTrigger& trigger, Result& result);
    void WriteFlag(const PlacedTrigger& trigger, Result& result);

    const Needs _needs;
    const TriggerFlags _flags{_needs.Session};
    const EncounterApproach _approach{_needs.Session, _needs.Dice};
    std::shared_ptr<const ZoneTriggers> _triggers;
    std::shared_ptr<TriggerSpeech> _speech;
    std::vector<PlacedTrigger> _afterFight;
};

} // namespace Quillmere
