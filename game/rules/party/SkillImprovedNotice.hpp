#pragma once

#include "game/rules/party/SkillEmphasis.hpp"

#include <optional>
#include <span>

namespace Quillmere::SkillImprovedNotice {

inline constexpr int FirstAttribute = 2; // after health and stamina

struct Notice {
    int DialogId = 0;
    int Actor = 0;     // the last member with a grown skill
    int Attribute = 0; // the last skill that has grown

    bool operator==(const Notice&) const = default;
};
BOOST_DESCRIBE_STRUCT(Notice, (), (DialogId, Actor, Attribute))

/// Says that skills have grown since the player last saw the character sheets. None when no skill has.
std::optional<Notice> For(std::span<const std::uint8_t> party, const ReadGlobal& changed);

} // namespace Quillmere::SkillImprovedNotice
