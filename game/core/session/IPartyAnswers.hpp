#pragma once

#include <optional>

namespace Quillmere {

/// Answers the story's questions about the party and its goods.
class IPartyAnswers {
public:
    virtual ~IPartyAnswers() = default;

    /// Answers a check of the old game, from 1 to 13. GameSession.cpp has the list. None for 7 and 8, whose answers are
    /// in the save.
    virtual std::optional<int> PartyCheckValue(int check) = 0;
    /// How many of an object the active party carries. Sets MarchingParty::EventActor to the member who carries it.
    virtual int CountCarriedAcrossParty(int objectId) = 0;
    virtual bool PartyCarriesNote(int note) = 0;
};

} // namespace Quillmere
