#pragma once

#include "engine/base/Random.hpp"

#include <string>
#include <vector>

namespace Quillmere {

/// What a dialogue can name, as the game stood when it began. Characters are places in the roster.
struct DialogSlotContext {
    std::vector<int> PartyRoster;        // who is in the party, in its order
    std::vector<std::string> ActorNames; // of all characters
    int ChapterSpeakerId = 0;
    int CurrentActorId = 0; // whom the event is about; the name for "@" alone
    int PrimaryActorId = 0; // CurrentActorId, until another member of the party speaks
    int SecondaryActorId = 0;
    int TertiaryActorId = 0;
    int CreatureType = 0;
    int KeyObjectId = 0;
    bool IsRestEncounter = false; // the open shop is an inn

    // These follow the game while people talk
    int PartyMoneyInGroats = 0;
    int QuotedAmount = 0;
    int Global30015 = 0;
    int Global30018 = 0;

    // May be absent
    std::function<std::string(int type)> CreatureNameOf;
    std::function<std::string(int objectId)> ObjectNameOf;
    std::function<int(int attribute)> AttributeValueOf; // of the primary actor
    Dice Random;

    /// Empty for a number without a name.
    std::string NameOf(int actorId) const
    {
        return actorId >= 0 && actorId < std::ssize(ActorNames) ? ActorNames[actorId] : "";
    }
};

} // namespace Quillmere
