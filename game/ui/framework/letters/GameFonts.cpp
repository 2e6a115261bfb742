/*
 * Loads the old fonts once, on first use, and gives the panel either faces built from them or the
 * drawn ones. Almost everything goes through Made, which chooses by the option for the book font
 * and keeps the result. The old fonts are loaded in both cases, because their measures stay in use
 * and their faces serve as fallback for the drawn ones. The width functions then ask the panel for
 * the fonts that were installed there.
 */
#include "game/ui/framework/letters/GameFonts.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/ui/drawing/TextLayout.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/assets/FntTrueType.hpp"
#include "game/assets/OrvFontData.hpp"
#include "game/assets/overrides/BuiltInFiles.hpp"
#include "game/log/Logger.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"

namespace Quillmere {

namespace {
using Face = std::shared_ptr<Ui::FontFace>;

std::shared_ptr<const FontResource> Load(const Assets& assets, std::string_view key)
{
    const auto font = assets.Load<const FontResource>(key);
    if (font.Error())
        std::rethrow_exception(font.Error());
    return font.Result();
}

Face OldFace(const FontResource& font, const std::string& name)
{
    return Ui::FontFace::Load(FntTrueType::Build(font, name), name);
}

/// A font that comes with the game, or the one that a mod has in its place.
Face DrawnFace(const Assets& assets, std::string_view address, const std::string& name, float scale = 1)
{
    constexpr std::uint64_t largest = 64 << 20;
    // A mod's file is tried first. If it can't be read or gives no picture of an "a", the log says
    // so and the font that comes with the game is used.
    if (const auto own = assets.Locate(address, &TypeOf<FontFile>())) {
        try {
            const Face face = Ui::FontFace::Load(ReadFile(own->id, largest), own->id, scale);
            if (face && !face->Rasterize('a', {.pixelsPerEm = 32}).coverage.empty()) // some files have no letters
                return face;
            // Caught just below, so that this case is logged and replaced like a file that can't
            // be read.
            throw Errors::InvalidData("no letters can be drawn from it");
        } catch (const std::exception& error) {
            Logger::For<GameFonts>().LogError("Override {Path} skipped: {Reason}", own->id, error.what());
        }
    }
    const auto file = std::as_bytes(std::span(FindEmbedded("fonts/" + name).value()));
    return Ui::FontFace::Load({file.begin(), file.end()}, name, scale);
}

/// The handwriting for the book, in the size and with the spacing of the old font: so lines break at the same words.
Ui::Font BookHand(const Assets& assets, const FontResource& oldBook)
{
    const auto drawn = [&assets](float scale) {
        return DrawnFace(assets, "Fonts/BookHand/BookHand-Regular", "book-hand.ttf", scale);
    };
    // The hand is loaded twice: at scale 1 to measure it, then at the scale that makes a to z as
    // wide as in the old font. If the old letters add up to 130 and the usual ones to 104, the
    // scale is 1.25.
    const Face old = OldFace(oldBook, "Book"), usual = drawn(1);
    float oldWidth = 0, usualWidth = 0;
    for (char32_t letter = 'a'; letter <= 'z'; letter++) {
        oldWidth += old->Advance(letter);
        usualWidth += usual->Advance(letter);
    }
    const Face hand = drawn(oldWidth / usualWidth);
    hand->LieLike(*old);
    // The scale fits only the sum of the letters, so each character also takes its own advance
    // from the old font. Those below the blank are left alone, and those that the hand lacks come
    // from the fallback.
    for (const auto& [character, glyph] : oldBook.AllGlyphs()) {
        const auto letter = static_cast<char32_t>(character);
        if (letter >= ' ' && hand->Has(letter))
            hand->SetAdvance(letter, old->Advance(letter));
    }
    return {.regular = hand, .fallback = {old}};
}
} // namespace

// _letters is filled last. If loading throws, it stays empty and the next call starts anew.
auto GameFonts::Made() -> const Letters&
{
    if (_letters)
        return *_letters;
    Letters letters{.game = Load(*_assets, "GAME.FNT"), .book = Load(*_assets, "BOOK.FNT")};
    Ui::Font game, book;
    if (GameOptions::IsOn(EnhancedFeature::BookFont)) {
        letters.areDrawn = true;
        game = {.regular = DrawnFace(*_assets, "Fonts/Alegreya/Alegreya-Medium", "alegreya.ttf"),
                .italic = DrawnFace(*_assets, "Fonts/Alegreya/Alegreya-MediumItalic", "alegreya-italic.ttf"),
                .fallback = {OldFace(*letters.game, "Game")}}; // has the letters that a translation brings
        book = BookHand(*_assets, *letters.book);
        _panel->AddSheet(Ui::StyleSheet::Load("drawn-letters.css"));
    } else {
        game = {.regular = OldFace(*letters.game, "Game")};
        book = {.regular = OldFace(*letters.book, "Book")};
    }
    _panel->SetDefaultFont(std::make_shared<const Ui::Font>(std::move(game)));
    _panel->AddFont(std::string(BookFamily), std::make_shared<const Ui::Font>(std::move(book)));
    return _letters.emplace(std::move(letters));
}

// A character that the font has, or a control code, gets the old width. Others are measured in the
// panel's font at Height + 1, the em at which one unit is one pixel of the old font.
float GameFonts::OldWidth(const FontResource& font, char32_t letter)
{
    if (font.GlyphFor(static_cast<int>(letter)) || letter < ' ' || DialogTextRuns::IsControlCode(letter))
        return static_cast<float>(OrvFontData::GetRawCharWidth(font, letter));
    // Compares addresses, not contents: a copy of the book font would be measured as the game
    // font.
    const std::string_view family = &font == &BookFont() ? BookFamily : "";
    const Ui::TextStyle style{
        .font = _panel->FindFont(family), .last = _panel->LastFace(), .size = static_cast<float>(font.Height + 1)};
    return Ui::TextLayout::LetterOf(style, letter, {}).advance;
}

std::vector<float> GameFonts::BookAdvances(std::u32string_view text, float em)
{
    // The panel must have the game's fonts before FindFont is asked for one.
    Install();
    const Ui::TextStyle style{.font = _panel->FindFont(""), .last = _panel->LastFace(), .size = em};
    // All widths start at 0, and only characters within a run get another. Codes and line feeds
    // outside the runs thus keep 0, and the indices match those of the text.
    std::vector<float> advances(text.size());
    for (const DialogTextRuns::Run& run : DialogTextRuns::Decode(text, 0, static_cast<int>(text.size()), 0)) {
        for (int i = run.Start; i < run.Start + run.Length; i++)
            advances[i] = Ui::TextLayout::LetterOf(style, text[i], {.italic = run.Italic}).advance;
    }
    return advances;
}

} // namespace Quillmere
