#pragma once

/// What the party earns by making music in an inn.
namespace Quillmere::Barding {

struct Performance {
    int Reward = 0; // in groats
    int Dialog = 0;
    int Experience = 0; // how many uses of the skill each member is credited with
    bool ThrownOut = false;

    bool operator==(const Performance&) const = default;
};

/// `fund` is what the inn has put aside for musicians, in crowns.
Performance Play(int fund, int difficulty, int partyBestBarding);

} // namespace Quillmere::Barding
