#pragma once

/// How much of the ring around a portrait is filled: an arc for stamina, followed by one for health.
namespace Quillmere::PortraitRing {

struct Shares {
    double Stamina = 0;
    double Health = 0;

    bool operator==(const Shares&) const = default;
};
Shares Fractions(int stamina, int health, int poolMax);

} // namespace Quillmere::PortraitRing
