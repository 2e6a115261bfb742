/*
 * Checks how large and how wide letters come out in the two looks of the game: the old pixel font
 * and the drawn book font. Which look applies is taken from GameOptions::Enhanced when the fonts
 * are installed, so the tests set the option before that call. The measures of the font services
 * are compared with what the text layout or a caption really yields, because line breaks and
 * shrinking captions depend on both agreeing. Later tests add letters from a translation or a mod,
 * whose files have to be in place before the fonts are built or installed.
 */
#include "engine/assets/Assets.hpp"
#include "engine/base/Files.hpp"
#include "engine/ui/drawing/TextLayout.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "game/assets/OrvFontData.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/overrides/OverrideFiles.hpp"
#include "game/assets/overrides/OverrideResourceLocator.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/FontResource.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
// The references and the screen are taken from `game`, so it has to stay the first member.
struct Letters : testing::Test {
    HeadlessGame game;
    GameFonts& fonts = game.services.Get<GameFonts>();
    GameFontText& text = game.services.Get<GameFontText>();
    const Ui::ElementPtr screen = game.panel.Open("screen", 0);

    /// A box of a width, with a caption.
    std::shared_ptr<Ui::Label> Caption(float width, std::string words)
    {
        const auto box = std::make_shared<Ui::Element>();
        box->Style().Width(Ui::Px(width)).Height(Ui::Px(90)).AlignSelf(Ui::Align::FlexStart);
        screen->Add(box);
        return text.Caption(*box, std::move(words));
    }
    // A share of the normal size: 1 is full size, 0.8 a caption shrunk to four fifths.
    float SizeOf(const Ui::Label& label) { return label.Resolved().fontSize.value / text.FontSizePx(); }
};
struct DrawnLetters : Letters {
    DrawnLetters()
    {
        GameOptions::Enhanced.Set(true);
        fonts.Install();
        GameOptions::Enhanced.Set(false); // counts from the next start
    }
};
} // namespace

TEST_F(Letters, AreThoseOfTheOldGame)
{
    EXPECT_FALSE(fonts.IsBookFont());
    const FontResource& font = fonts.GameFont();
    // A font pixel is 5 units, and a letter's size counts one row more than the font's height. The
    // line pitch takes 6 units for the same rows, so a height of 9 would give a size of 50 and a
    // pitch of 60.
    EXPECT_EQ(text.GameFntSizePx(), 5 * (font.Height + 1));
    EXPECT_EQ(text.FontSizePx(), text.GameFntSizePx());
    EXPECT_EQ(text.InDrawnFont(20), 20);
    EXPECT_EQ(text.LinePitchPx(1), 6 * (font.Height + 1));

    const auto caption = Caption(1000, "Soup");
    game.Frames(1);
    EXPECT_FLOAT_EQ(caption->Width("Soup"), 5 * OrvFontData::MeasureRaw(font, "Soup")) << "old pixels are 5 wide";
}

TEST_F(Letters, OfCaptionsGetSmallerTogether)
{
    const auto soup = Caption(1000, "Soup"), salt = Caption(1000, "Salt");
    game.Frames(1);
    EXPECT_EQ(SizeOf(*soup), 1);

    // Measured while the captions are at full size, so the factors below are directly the sizes to
    // expect.
    const float width = salt->Width("Salt");
    // A box hidden by visibility still takes part in the layout, and its caption still makes the
    // others smaller.
    salt->Parent()->Style().Width(Ui::Px(width * 0.8f)).Visibility(Ui::Visibility::Hidden); // as a page that opens
    game.Frames(1);
    EXPECT_NEAR(SizeOf(*salt), 0.8f, 0.01f);
    EXPECT_EQ(SizeOf(*soup), SizeOf(*salt));
    EXPECT_TRUE(TextOverflowReport::Entries().empty());

    // Half the room is less than captions shrink to together. Soup stops at 0.6, and Salt alone
    // goes on to 0.5 and is reported as an overflow.
    salt->Parent()->Style().Width(Ui::Px(width * 0.5f));
    game.Frames(1);
    EXPECT_NEAR(SizeOf(*soup), 0.6f, 0.01f) << "no smaller than that";
    EXPECT_NEAR(SizeOf(*salt), 0.5f, 0.01f) << "but for the one that needs it";
    ASSERT_EQ(TextOverflowReport::Entries().size(), 1u);
    EXPECT_EQ(TextOverflowReport::Entries()[0].Text, "Salt");

    // Without display the box has no part in the layout, so Soup returns to full size.
    salt->Parent()->Style().Display(Ui::Display::None);
    soup->Parent()->Style().Width(Ui::Px(900));
    game.Frames(1);
    EXPECT_EQ(SizeOf(*soup), 1) << "what is hidden doesn't count";
}

TEST_F(DrawnLetters, AreSetForTheWholeRun)
{
    // The fixture has already turned the option off again, so this shows that the look was settled
    // by Install.
    EXPECT_TRUE(fonts.IsBookFont());
    EXPECT_FLOAT_EQ(text.FontSizePx(), 0.757f * text.LinePitchPx(1));
    EXPECT_FLOAT_EQ(text.InDrawnFont(text.GameFntSizePx()), text.FontSizePx());

    const auto caption = Caption(1000, "salt");
    game.Frames(1);
    // One advance comes back for each code point: 0 to 3 are the first word, 4 the line break, 5
    // the mark for emphasis, and 6 the first letter after it. A hex escape swallows any hex digits
    // that follow, so the letter after the mark must not be one of a to f.
    const std::vector<float> advances = fonts.BookAdvances(U"salt\n\xE003salt", text.FontSizePx());
    EXPECT_NEAR(advances[0] + advances[1] + advances[2] + advances[3], caption->Width("salt"), 0.01f);
    EXPECT_EQ(advances[4], 0);
    EXPECT_EQ(advances[5], 0);
    EXPECT_NE(advances[6], advances[0]) << "in italics";
}

/// A translation brings the letters that the old font lacks, and so do the drawn ones.
TEST_F(Letters, OfATranslationAreDrawnInBothLooks)
{
    const TestFolder mod;
    std::filesystem::create_directories(mod / "Lang/zh/fonts");
    WriteFile(mod / "Lang/zh/zh.po", "msgctxt \"base:req:REQ_OPT1:0\"\nmsgid \"New Game\"\nmsgstr \"龍\"\n");
    // 40845 is the code point of the letter in the translation above, and DWIDTH makes it 9 font
    // pixels wide.
    WriteFile(mod / "Lang/zh/fonts/GAME.bdf", "STARTFONT 2.1\nSTARTCHAR a\nENCODING 40845\nDWIDTH 9 0\n"
                                              "BBX 8 3 0 0\nBITMAP\n80\nC0\n40\nENDCHAR\n");
    // The folder has to be known and the language chosen before the packs are reloaded. The loop
    // then builds fonts of its own, since those of the fixture were made before the translation
    // existed.
    ModLayers::Current().Mods.Languages = {{.Folder = mod}};
    OrvResourceSettings::SetLanguage("zh");
    LanguagePacks::Reload();
    for (const bool areDrawn : {false, true}) {
        SCOPED_TRACE(areDrawn);
        GameOptions::Enhanced.Set(areDrawn);
        GameFonts own(game.services.Share<Assets>(), game.services.Share<Ui::Panel>());
        own.Install();
        const Ui::TextStyle style{.font = game.panel.FindFont(""), .size = 10};
        const auto letter = Ui::TextLayout::LetterOf(style, U'龍', {});
        ASSERT_TRUE(letter.face);
        // The 9 pixels are scaled from the font's Height + 1 rows to the size of 10; with a height
        // of 11 that would be 10 * 9 / 12 = 7.5.
        EXPECT_FLOAT_EQ(letter.advance, 10 * 9.f / static_cast<float>(own.GameFont().Height + 1));
        if (areDrawn)
            EXPECT_FLOAT_EQ(own.BookAdvances(U"龍", 10)[0], letter.advance) << "or lines would break too late";
    }
}

/// Without a font of its own, a translation is drawn in whatever font has its letters.
TEST_F(Letters, ThatTheOldFontsLackTakeRoomInBothLooks)
{
    for (const bool areDrawn : {false, true}) {
        SCOPED_TRACE(areDrawn);
        GameOptions::Enhanced.Set(areDrawn);
        GameFonts own(game.services.Share<Assets>(), game.services.Share<Ui::Panel>());
        for (const FontResource* font : {&own.GameFont(), &own.BookFont()}) {
            const auto family = font == &own.BookFont() ? GameFonts::BookFamily : "";
            // The size is the font's natural one, pixel width times rows, so that one font pixel
            // is PixelWidth units. LastFace supplies the letters that the font itself lacks.
            const Ui::TextStyle style{.font = game.panel.FindFont(family),
                                      .last = game.panel.LastFace(),
                                      .size = static_cast<float>(font->PixelWidth * (font->Height + 1))};
            EXPECT_GT(own.OldWidth(*font, U'λ'), 1);
            // OldWidth counts in font pixels and the layout in units, hence the factor: 6 pixels
            // of 5 units have to match an advance of 30.
            EXPECT_NEAR(own.OldWidth(*font, U'λ') * font->PixelWidth, Ui::TextLayout::LetterOf(style, U'λ', {}).advance,
                        0.01);
            EXPECT_EQ(own.OldWidth(*font, 'w'), OrvFontData::GetRawCharWidth(*font, 'w'));
            EXPECT_EQ(own.OldWidth(*font, U'\xE003'), 0) << "emphasis";
        }
    }
}

TEST_F(Letters, OfAModTakeThePlaceOfDrawnOnes)
{
    const TestFolder mod;
    const auto put = [&mod](std::string_view name, std::string_view file) {
        const Path path = mod / "Resources/Fonts/Alegreya" / name;
        std::filesystem::create_directories(path.parent_path());
        WriteFile(path, file);
    };
    // The other font is put under the name of the drawn one, so a different advance for w proves
    // that the file was used.
    put("Alegreya-Medium.ttf", FindEmbedded("DejaVuSans.ttf").value());
    const std::string_view whole = FindEmbedded("fonts/alegreya.ttf").value();
    put("Alegreya-MediumItalic.otf", whole.substr(0, whole.size() / 2)); // opens, but its letters were behind that
    const auto files = std::make_shared<OverrideFiles>(std::vector<Path>{mod / ""});
    auto& locators = game.services.Get<Assets>().locators;
    // Placed in front so that the mod is asked before the game's own files. This has to happen
    // before Install, which loads the fonts.
    locators.insert(locators.begin(), std::make_shared<OverrideResourceLocator>(files));

    const LogLines log;
    GameOptions::Enhanced.Set(true);
    fonts.Install();
    GameOptions::Enhanced.Set(false);
    const auto letters = std::as_bytes(std::span(FindEmbedded("DejaVuSans.ttf").value()));
    EXPECT_FLOAT_EQ(fonts.BookAdvances(U"w", 1)[0],
                    Ui::FontFace::Load({letters.begin(), letters.end()}, "default.ttf")->Advance('w'));
    // The broken italics are told and left out, and the upright replacement beside them still
    // counts.
    EXPECT_NE(log.Text().find("Alegreya-MediumItalic.otf skipped"), std::string::npos) << log.Text();
}
