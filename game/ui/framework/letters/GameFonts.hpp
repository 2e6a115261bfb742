#pragma once

#include "engine/assets/Assets.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/drawing/Font.hpp"

namespace Quillmere {

struct FontResource;

/// The game's fonts: the old ones, or newly drawn ones if the player has chosen these before the start. The fonts load
/// when a function first needs them. Every function throws when the player's copy of the game lacks its fonts.
class GameFonts {
public:
    /// The font-family name for the book between chapters.
    static constexpr std::string_view BookFamily = "book";

    GameFonts(std::shared_ptr<const Assets> assets, std::shared_ptr<Ui::Panel> panel)
        : _assets(std::move(assets)), _panel(std::move(panel))
    {
    }

    void Install() { Made(); }

    // The old fonts, which also decide line heights and page breaks when drawn fonts are in use.
    const FontResource& GameFont() { return *Made().game; }
    const FontResource& BookFont() { return *Made().book; }
    /// A letter's width in pixels of one of these fonts, or of the font that draws it in its place.
    float OldWidth(const FontResource& font, char32_t letter);

    /// True when the drawn fonts are in use.
    bool IsBookFont() { return Made().areDrawn; }
    /// The width of each character at size `em`: 0 for line feeds and codes for emphasis.
    std::vector<float> BookAdvances(std::u32string_view text, float em);

private:
    struct Letters {
        std::shared_ptr<const FontResource> game, book;
        bool areDrawn = false;
    };

    const Letters& Made();

    const std::shared_ptr<const Assets> _assets;
    const std::shared_ptr<Ui::Panel> _panel;
    std::optional<Letters> _letters;
};

} // namespace Quillmere
