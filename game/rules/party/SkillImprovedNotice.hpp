#pragma once

#include "game/rules/party/SkillEmphasis.hpp"

#include <optional>
#include <span>

namespace Quillmere::SkillImprovedNotice {

inline constexpr int FirstAttribute = 2; // after health and stamina

struct Notice {
    int DialogId = 0;
    int Actor = 0;
    int Attribute = 0;

    bool operator==(const Notice&) const = default;
};
BOOST_DESCRIBE_STRUCT(Notice, (), (DialogId, Actor, Attribute))

/// Says that skills have grown since the player last saw the sheets. Names the last of these members and of the skills.
std::optional<Notice> For(std::span<const std::uint8_t> party, const ReadGlobal& changed);

} // namespace Quillmere::SkillImprovedNotice
