#pragma once

/// Playing in inns.
namespace Quillmere::Barding {

struct Performance {
    int Reward = 0; // in groats
    int Dialog = 0;
    int Experience = 0; // uses of the skill, for each member
    bool ThrownOut = false;

    bool operator==(const Performance&) const = default;
};

/// The fund is in crowns; the skill is that of the best in the party.
Performance Play(int fund, int difficulty, int partyBestBarding);

} // namespace Quillmere::Barding
