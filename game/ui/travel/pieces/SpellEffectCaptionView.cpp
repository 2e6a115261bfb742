/*
 * Shows a plaque with a row of signs, made from font glyphs, for the spells that are active.
 * Build() has to be called before anything appears: it loads the plaque, font and palette, places
 * the elements and starts the repeated refresh. Refresh() compares the session's spell mask with
 * the one last shown and makes the signs anew only when it has changed.
 */
#include "game/ui/travel/pieces/SpellEffectCaptionView.hpp"

#include "engine/ui/Inert.hpp"
#include "game/assets/FontGlyphConverter.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartySpells.hpp"
#include "game/log/Logger.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/resources/PaletteMapping.hpp"
#include "game/rules/spells/SpellEffectCaption.hpp"
#include "game/ui/framework/SpriteBackground.hpp"

namespace Quillmere {

using SpriteBackground::MakePicture;

SpellEffectCaptionView::~SpellEffectCaptionView()
{
    for (const Ui::ElementPtr& element : {_plaque, _signs}) {
        // Both are null if Build() was not called or gave up early.
        if (element)
            element->Remove();
    }
}

void SpellEffectCaptionView::Build(Ui::Element& stage)
{
    constexpr std::string_view picture = "CAST.BMX";
    constexpr float left = 640, top = 12, middle = 800, signsTop = 6;
    const auto plaque = _resources->Load<const Sprite>(fmt::format("{}#0", picture));
    _font = _resources->Load<const FontResource>("SPELL.FNT");
    if (const auto palette = PaletteMapping::GetPaletteFor(picture, -1))
        _palette = _resources->Load<const PaletteResource>(*palette);
    // Only the plaque and the font are required; the palette may stay null. If both are missing,
    // the warning names the plaque's file.
    if (!plaque || !_font) {
        Logger::For<SpellEffectCaptionView>().LogWarning(
            "SpellEffectCaptionView: {Image} did not load; the strip is skipped.", plaque ? "SPELL.FNT" : picture);
        return;
    }
    _plaque = MakePicture(*plaque);
    _plaque->SetName("OrvSpellEffectCaption");
    PlaceAt(*_plaque, left, top);
    _signs = Ui::Inert("OrvSpellEffectCaptionSymbols");
    // The row starts at 800 and is moved back by half its own width, so it stays centred for any
    // number of signs.
    PlaceAt(*_signs, middle, signsTop).FlexDirection(Ui::FlexDirection::Row).Translate(Ui::Percent(-50), Ui::Px(0));
    stage.Add(_plaque);
    stage.Add(_signs);
    Refresh();
    _signs->Every({}, [this] { Refresh(); }); // ends when the signs are removed
}

void SpellEffectCaptionView::Refresh()
{
    const int spells = _session->Spells.PaletteEventMask;
    if (std::exchange(_shown, spells) == spells)
        return;
    _signs->Clear();
    for (const int code : SpellEffectCaption::Glyphs(spells)) {
        const FontGlyph* const glyph = _font->GlyphFor(code);
        // A code without a glyph or sprite is left out, and the following signs move up in the
        // row.
        if (const auto sign =
                glyph ? FontGlyphConverter::ToSprite(*_font, *glyph, White, _palette.get()) : std::nullopt)
            _signs->Add(MakePicture(*sign));
    }
}

} // namespace Quillmere
