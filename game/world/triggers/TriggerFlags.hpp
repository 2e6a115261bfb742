#pragma once

#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/world/triggers/ZoneTriggers.hpp"

namespace Quillmere {

/// Reads and writes the story's flags for triggers. Reading some values draws random numbers, so don't change how often
/// and in which order they are read.
class TriggerFlags {
public:
    explicit TriggerFlags(std::shared_ptr<GameSession> session) : _session(std::move(session)) {}

    /// Whether a trigger isn't done, hasn't acted since the party came to this tile, and has its conditions met.
    bool IsAvailable(const PlacedTrigger& trigger) const;
    bool IsClosed(const PlacedTrigger& trigger) const { return IsDone(trigger) || !ConditionsHold(trigger); }
    bool ConditionsHold(const PlacedTrigger& trigger) const;
    /// Also true for an unknown number.
    bool WasFought(std::int64_t encounter) const;
    void MarkFought(int encounter, bool fought) const;

    void ApplyEffect(const PlacedTrigger& trigger) const;
    /// Does nothing for triggers that may act again.
    void MarkDone(const PlacedTrigger& trigger) const;
    void SetDone(const PlacedTrigger& trigger, bool done) const { Write(DoneKey(trigger), done); }

    // These flags last until the party leaves the tile
    bool WasTried(const PlacedTrigger& trigger) const { return Read(TriedKey + trigger.Index) != 0; }
    bool WasScouted(const PlacedTrigger& trigger) const { return Read(ScoutedKey + trigger.Index) != 0; }
    void MarkTried(const PlacedTrigger& trigger) const { Write(TriedKey + trigger.Index, 1); }
    void MarkScouted(const PlacedTrigger& trigger) const { Write(ScoutedKey + trigger.Index, 1); }
    void ForgetTry(const PlacedTrigger& trigger) const;
    /// Monsters who were beaten, and come back, rest until then. (No other trigger is scouted without a try.)
    bool IsResting(const PlacedTrigger& trigger) const { return WasScouted(trigger) && !WasTried(trigger); }
    void LetRest(const PlacedTrigger& trigger) const;
    void ForgetTile() const;

    void Write(int key, int value) const { _session->Story.SetGlobalValue(key, value); }

private:
    static constexpr int TriedKey = 5200, ScoutedKey = 5210;

    int Read(int key) const { return _session->Story.GetGlobalValue(key).value_or(0); }
    bool IsDone(const PlacedTrigger& trigger) const { return Read(DoneKey(trigger)) != 0; }
    static int DoneKey(const PlacedTrigger& trigger);

    const std::shared_ptr<GameSession> _session;
};

} // namespace Quillmere
