#pragma once

/// The ring round a portrait: an arc for stamina, and one for health that never runs into it.
namespace Quillmere::PortraitRing {

struct Shares {
    double Stamina = 0;
    double Health = 0;

    bool operator==(const Shares&) const = default;
};
Shares Fractions(int stamina, int health, int poolMax);

} // namespace Quillmere::PortraitRing
