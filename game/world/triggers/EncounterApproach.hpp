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

    /// The party's best scout looks out, and tells what there is to see.
    bool Notices(const ZoneTriggers::Encounter& encounter, TriggerSpeech& speech) const;
    /// Fights that the party may sneak past come up once a cell, all others with each step.
    bool IsDue(const ZoneTriggers::Encounter& encounter, bool wasScouted) const;
    bool SlipsPast(const ZoneTriggers::Encounter& encounter, bool wasScouted) const;

private:
    bool MaySlipPast(const ZoneTriggers::Encounter& encounter, bool wasScouted) const;
    bool HasWyrmlight() const;

    const std::shared_ptr<GameSession> _session;
    const Dice _dice;
};

} // namespace Quillmere
