#pragma once

#include "engine/base/Random.hpp"

#include <string>
#include <vector>

namespace Quillmere {

/// What the texts of a dialogue can name. Actor ids are places in ActorNames.
struct DialogSlotContext {
    std::vector<int> PartyRoster;        // the party's members, in marching order
    std::vector<std::string> ActorNames; // all characters, also those outside the party
    int ChapterSpeakerId = 0;
    int CurrentActorId = 0; // the character whom the dialogue is about, called "@" in texts
    int PrimaryActorId = 0; // the party member who spoke or was noted last
    int SecondaryActorId = 0;
    int TertiaryActorId = 0;
    int CreatureType = 0;
    int KeyObjectId = 0;
    bool IsRestEncounter = false; // the open shop is an inn

    int PartyMoneyInGroats = 0;
    int QuotedAmount = 0;
    int Global30015 = 0;
    int Global30018 = 0;

    // These functions may be null.
    std::function<std::string(int type)> CreatureNameOf;
    std::function<std::string(int objectId)> ObjectNameOf;
    std::function<int(int actorId, int attribute)> AttributeValueOf;
    Dice Random;

    std::string NameOf(int actorId) const
    {
        return actorId >= 0 && actorId < std::ssize(ActorNames) ? ActorNames[actorId] : "";
    }
};

} // namespace Quillmere
