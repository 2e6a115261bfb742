#pragma once

#include "game/records/FontResource.hpp"

#include "sample/art/Clay.hpp"

#include <string_view>

/// Things that people carry. The models are about 3 units wide and 2.5 high, and made to be seen from the front.
namespace Quillmere::Sample::Things {

struct Blade {
    float length = 1.9f;
    float width = 0.13f;
    float curve = 0; // the point bends upwards
    Glaze metal{Pens::Iron, 0.12f, 0.5f};
    Glaze guard{Pens::Straw, 0, 0.4f};
    Glaze grip{Pens::Wood};
};

Clay Sword(const Blade& = {});
Clay Staff(Glaze wood, Glaze head);
/// Twice as wide as other things.
Clay Crossbow(Glaze wood, Glaze metal, bool heavy);
Clay Quarrels(Glaze heads, Glaze feathers);
/// Twice as wide and twice as high.
Clay Armour(Glaze body, Glaze trim, bool plates);

Clay Ring(Glaze metal, Glaze stone);
Clay Jewel(Glaze stone);
Clay Coin(Glaze metal, float size);
Clay Key(Glaze metal, int teeth, bool round = true);
Clay Torch(bool lit);
Clay Lantern(Glaze light);
Clay Spyglass();
Clay Lute();
Clay Shield(Glaze rim, Glaze field, Glaze boss);

Clay Flask(Glaze liquid, bool round = true);
Clay Jar(Glaze clay, Glaze lid);
Clay Mug(Glaze clay, Glaze drink);
Clay Sack(Glaze cloth, Glaze content);
Clay Bread();
Clay Bowl(Glaze clay, Glaze food);

Clay Book(Glaze cover, Glaze sign);
Clay Scroll(Glaze seal);
Clay Note(Glaze ink);

/// A word of thick letters, from a font's pixels. Lines are 10 units high.
Clay Lettering(std::string_view text, const FontResource&, Glaze);

} // namespace Quillmere::Sample::Things
