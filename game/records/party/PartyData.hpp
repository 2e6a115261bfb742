#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"
#include "game/records/saves/SaveGameActorData.hpp"

#include <string>
#include <vector>

namespace Quillmere {

struct PartyMember {
    std::string Name; // may be empty
    SaveGameActorData Actor;

    bool operator==(const PartyMember&) const = default;
};
BOOST_DESCRIBE_STRUCT(PartyMember, (), (Name, Actor))

/// The characters who can join the party, as they are in a new game.
struct PartyData {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int MemberCount = 6;

    std::string Id;
    std::vector<PartyMember> Members;

    bool operator==(const PartyData&) const = default;
};
BOOST_DESCRIBE_STRUCT(PartyData, (), (Id, Members))
extern template const TypeInfo& TypeOf<PartyData>();

} // namespace Quillmere
