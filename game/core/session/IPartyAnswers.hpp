#pragma once

#include <optional>

namespace Quillmere {

/// Answers the story's questions about the party and its goods.
class IPartyAnswers {
public:
    virtual ~IPartyAnswers() = default;

    /// One of the 13 checks of the old game, such as whether everyone starves. None for a check without an answer.
    virtual std::optional<int> PartyCheckValue(int check) = 0;
    /// How many of an object the active party carries. Sets MarchingParty::EventActor to the member who carries it.
    virtual int CountCarriedAcrossParty(int objectId) = 0;
    virtual bool PartyCarriesNote(int note) = 0;
};

} // namespace Quillmere
