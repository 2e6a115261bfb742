#pragma once

#include "engine/base/Random.hpp"
#include "game/world/triggers/TriggerFlags.hpp"

namespace Quillmere {

class TriggerSpeech;

/// Whether the party sees a fight coming, and whether it sneaks past.
class EncounterApproach {
public:
    EncounterApproach(std::shared_ptr<GameSession> session, Dice dice)
        : _session(std::move(session)), _dice(std::move(dice))
    {
    }

    /// Whether the party's best scout notices the monsters, and then says so.
    bool Notices(const ZoneTriggers::Encounter& encounter, TriggerSpeech& speech) const;
    /// Whether this step can start the fight. If the party may sneak past, only one step per cell can.
    bool IsDue(const ZoneTriggers::Encounter& encounter, bool wasScouted) const;
    bool SlipsPast(const ZoneTriggers::Encounter& encounter, bool wasScouted) const;

private:
    bool MaySlipPast(const ZoneTriggers::Encounter& encounter, bool wasScouted) const;
    bool HasWyrmlight() const;

    const std::shared_ptr<GameSession> _session;
    const Dice _dice;
};

} // namespace Quillmere
