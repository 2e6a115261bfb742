#pragma once

#include "sample/art/Clay.hpp"

namespace Quillmere::Sample {

enum class Hat { None, Hood, Cap, Helmet, CookHat, WitchHat, Mask };
enum class Tool { None, Sword, Crossbow, Staff, Pick, Hammer, Sling, Ladle };

/// A person's looks, as seen from afar.
struct Look {
    Ramp coat;
    Ramp legs;
    Ramp hair;
    Ramp skin = Pens::Sand;
    Ramp trim = Pens::Earth;
    Hat hat = Hat::None;
    Tool tool = Tool::None;
    bool beard = false;
    bool bald = false; // keeps hair at the sides, and a moustache
    bool longHair = false;
    bool braid = false;
    bool curls = false;
    bool robe = false;
    bool apron = false;
    float height = 1;
};

/// How a person stands. Each hand is given as seen from its shoulder; z is forward.
struct Pose {
    float stride = 0; // 1: the left leg is forward; -1: backward
    Vec3 leftHand{-0.18f, -1.0f, 0.12f};
    Vec3 rightHand{0.18f, -1.0f, 0.12f};
    Vec3 toolPoints{0.1f, 0.4f, 1}; // direction in which the tool points from the right hand
    float lean = 0;                 // degrees forward
    float fallen = 0;               // from 0, upright, to 1, flat on the back
    float glow = 0;                 // size of the light between the hands
    bool asleep = false;            // sitting, the head on the chest
};

/// A small person of about 4 units, standing on the origin and looking at us.
Clay Person(const Look&, const Pose& = {});

namespace People {
extern const Look Tansy, Borage, Sorrel, Anise, Teasel, Dill, Yarrow, Caraway, Pepper, Chervil, Mustard, Juniper;
extern const Look Miner, MothPriest, Slinger;
} // namespace People

} // namespace Quillmere::Sample
