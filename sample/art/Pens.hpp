#pragma once

#include "sample/writer/Palettes.hpp"
#include "sample/writer/Picture.hpp"

namespace Quillmere::Sample {

/// Neighbouring pens from dark to light. Their numbers may run backwards.
struct Ramp {
    Pen dark = 0;
    Pen light = 0;

    constexpr int Steps() const { return dark < light ? light - dark : dark - light; }
    constexpr Pen At(int step) const { return static_cast<Pen>(dark < light ? dark + step : dark - step); }

    bool operator==(const Ramp&) const = default;
};

/// The pens of the palette that all pictures share. Creatures are drawn with Ink and the pens from Water on.
namespace Pens {
inline constexpr Pen Clear = 0; // shows nothing in sets of pictures; full screens use this pen as ink, which is black
inline constexpr Pen Ink = 0, Shadow = 1, DarkRule = 2, Rule = 3, PanelShadow = 4, RedInk = 5, Brown = 6, DarkGrey = 7,
                     Grey = 8, Cream = 10, Rust = 11, Gold = 12, Brass = 15;
inline constexpr Pen ValleySky = 14;     // only in the valley's own palette
inline constexpr Ramp BookPaper{8, 15};  // only in that of books
inline constexpr Ramp Flicker{239, 232}; // only in those of rooms and stories: its colours take turns
inline constexpr Pen Signature = 104;    // nearly black, a little different in each palette
inline constexpr Pen Outline = 176;
inline constexpr Ramp Portrait{16, 103}; // all that a portrait has for itself on other screens

inline constexpr Ramp Wood{16, 23}, Iron{24, 31}, Paper{32, 39}, Flame{40, 47}, LampLight{109, 110}, Skin{48, 55},
    Hair{56, 63};
inline constexpr Ramp Blue{71, 64}, Green{72, 79}, Red{80, 87}, Plum{88, 95}, Straw{96, 103}; // cloth of portraits
inline constexpr Ramp Water{112, 119}, Leaf{120, 127}, Magic{128, 137}, Moss{151, 144}, Linen{152, 159};
inline constexpr Ramp Ember{167, 160}, Slate{176, 183}, Earth{184, 191}, Sand{192, 199}, Newt{207, 200};
inline constexpr Ramp Fire{215, 208}, Sky{223, 216}, Spark{239, 232}, Cloud{240, 246};
inline constexpr Ramp FarGrass{224, 231}, FarHill{255, 247}; // far ground in zones: no house is drawn with them
} // namespace Pens

/// The colours of all pens. `signature` is the colour by which the palette is told from others.
Palette MakePalette(Color signature);

/// A zone's palette has colours of its own for the ground: in a valley green, in a mine slate.
enum class ZoneGround { Valley, Mine };
Palette MakeZonePalette(Color signature, ZoneGround);
/// In rooms and stories lights are alive.
Palette MakeLivingPalette(Color signature);

/// The pen whose colour is nearest, among those from `first` on.
Pen NearestPen(const Palette&, Color, int first = 0);

} // namespace Quillmere::Sample
