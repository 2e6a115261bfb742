/*
 * Lays the signs of spells on a layer of their own, as glyphs of the font in CastFiles. Show
 * rebuilds the layer on each call, and Add makes one element per sign for it.
 */
#include "game/ui/spells/SignsView.hpp"

#include "engine/ui/Inert.hpp"
#include "game/assets/FontGlyphConverter.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/spells/CastScreenLayout.hpp"

namespace Quillmere {

SignsView::SignsView(Ui::Element& ground, std::shared_ptr<const CastFiles> files) : _files(std::move(files))
{
    _layer->SetPicking(Ui::Picking::Ignore);
    _layer->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
    ground.Add(_layer);
}

void SignsView::Show(std::span<const SpellSymbolNode> signs, std::span<const SpellSymbolNode> dull)
{
    _layer->Clear();
    _places.clear();
    // The dull signs go in first and stay out of _places, so its indices follow `signs` alone.
    for (const SpellSymbolNode& node : dull)
        Add(node)->SetClass("enhanced-cast__holo--dull");
    for (const SpellSymbolNode& node : signs)
        _places.push_back(Add(node));
}

Ui::ElementPtr SignsView::Add(const SpellSymbolNode& node)
{
    const auto place = Ui::Inert(fmt::format("spell_symbol_{}", node.SpellId));
    place->SetClass("cast-spell-symbol");
    // The font and the glyph must exist, as both are used directly below. SpellChoice passes on
    // only nodes that meet this.
    const FontGlyph* const glyph = _files->Signs->GlyphFor(node.FontGlyph);
    if (const auto sprite = FontGlyphConverter::ToSprite(*_files->Signs, *glyph, White, _files->Palette.get())) {
        const Vec2 size = SpriteDisplay::DisplaySize(*sprite);
        const Vec2 corner = SpellSymbolDisplay::GlyphOrigin(node.X, node.Y, static_cast<int>(size.x));
        PlaceAt(*place, {corner.x, corner.y, size.x, size.y});
        SpriteBackground::SetNativeSizeTopLeft(*place, *sprite);
    }
    // Added even without a sprite, so that _places keeps one entry per sign.
    _layer->Add(place);
    return place;
}

} // namespace Quillmere
