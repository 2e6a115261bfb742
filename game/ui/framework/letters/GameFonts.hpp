#pragma once

#include "engine/assets/Assets.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/drawing/Font.hpp"

namespace Quillmere {

struct FontResource;

/// The letters of the game: those of the old one, or drawn ones in their place.
///
/// They are made when they are first needed, and from then on all texts of the panel are set in them. The choice
/// between both stays for the whole run; an option that changes meanwhile counts from the next start. Everything throws
/// when the player's copy lacks its letters.
class GameFonts {
public:
    /// The font-family of the chapters' book.
    static constexpr std::string_view BookFamily = "book";

    GameFonts(std::shared_ptr<const Assets> assets, std::shared_ptr<Ui::Panel> panel)
        : _assets(std::move(assets)), _panel(std::move(panel))
    {
    }

    void Install() { Made(); }

    // The old letters, by which texts are measured whatever they are drawn in.
    const FontResource& GameFont() { return *Made().game; }
    const FontResource& BookFont() { return *Made().book; }

    /// Whether texts are set in drawn letters.
    bool IsBookFont() { return Made().drawn.regular != nullptr; }
    /// How far the next letter stands, for each character of a running game's text in drawn letters of a size. Emphasis
    /// and line feeds take no room.
    std::vector<float> BookAdvances(std::u32string_view text, float em);

private:
    struct Letters {
        std::shared_ptr<const FontResource> game, book;
        Ui::Font drawn;
    };

    const Letters& Made();

    const std::shared_ptr<const Assets> _assets;
    const std::shared_ptr<Ui::Panel> _panel;
    std::optional<Letters> _letters;
};

} // namespace Quillmere
