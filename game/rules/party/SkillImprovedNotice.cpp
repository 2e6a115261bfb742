/*
 * Gathers the flags of grown skills across the party and picks one dialog by how many members and
 * skills they cover.
 */
#include "game/rules/party/SkillImprovedNotice.hpp"

#include "game/rules/party/ChangedAttributes.hpp"

#include <set>

namespace Quillmere {

auto SkillImprovedNotice::For(std::span<const std::uint8_t> party, const ReadGlobal& changed) -> std::optional<Notice>
{
    std::set<int> members;
    std::set<int> attributes;
    Notice notice;
    for (const int member : party) {
        for (int attribute = FirstAttribute; attribute < StatEngine::TableSize; attribute++) {
            if (changed(ChangedAttributes::FlagFor(member, attribute)) == 0)
                continue;
            // Only a member's first flag counts here, so Actor ends as the last such member in
            // party order.
            if (members.insert(member).second)
                notice.Actor = member;
            // A skill already seen doesn't replace a later one: after 5 and 9, another member's 5
            // leaves 9.
            if (attributes.insert(attribute).second)
                notice.Attribute = attribute;
        }
    }
    if (attributes.empty())
        return {};
    const bool severalSkills = attributes.size() > 1;
    // Barding alone gets the dialog for several members, even if one member improved.
    const bool onlyBarding = attributes == std::set{static_cast<int>(ActorAttribute::Barding)};
    if (onlyBarding || members.size() > 1)
        notice.DialogId = severalSkills ? 2100017 : 2100016;
    else
        notice.DialogId = severalSkills ? 2100019 : 2100018;
    return notice;
}

} // namespace Quillmere
