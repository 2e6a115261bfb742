/*
 * Writes one text in two old bitmap fonts, each at three sizes, and saves the page as a picture.
 * Each font is completed, given letters it lacks and turned into a TrueType font, which the panel
 * then knows by its file name.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/assets/FntTrueType.hpp"
#include "game/assets/GlyphSynthesis.hpp"
#include "game/assets/RuntimeRecords.hpp"
#include "game/records/FontResource.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

// Factors for the font's height, so that its pixels grow by whole numbers.
constexpr int PixelSizes[] = {3, 5, 10};

/// Adds made-up letters where the text needs some that the font lacks.
static std::shared_ptr<const Ui::Font> MakeFont(FontResource& font, std::string_view text)
{
    // This changes the font itself, so it must come before Build. The letters it returns are those
    // it couldn't make; they are reported, and the font is built without them.
    for (const char32_t letter : GlyphSynthesis::AddComposed(font, CodePoints(text)))
        fmt::print("{} can't draw \"{}\".\n", font.Id, Utf8({&letter, 1}));
    return std::make_shared<Ui::Font>(
        Ui::Font{.regular = Ui::FontFace::Load(FntTrueType::Build(font, font.Id), font.Id)});
}

COMMAND(Letters, "letters", "FOLDER TEXT OUT.png", "writes a text in the old fonts, at three sizes")
{
    if (arguments.size() != 3)
        throw Tools::WrongUse();
    const auto files = ResourceProviderFactory::CreateResourceProvider(arguments[0]);
    const std::string& text = arguments[1];

    Ui::Panel panel;
    const Ui::ElementPtr page = panel.Open("page", 0);
    page->Style().BackgroundColor(Rgba{0.93f, 0.88f, 0.76f, 1}).Padding(Ui::Px(20));
    for (const std::string name : {"GAME.FNT", "BOOK.FNT"}) {
        const auto font = files->GetResource<FontResource>(name);
        // Comes first, because the height and the letters are read from the record afterwards.
        RuntimeRecords::Complete(font, name, *files);
        panel.AddFont(name, MakeFont(*font, text));
        for (const int pixels : PixelSizes) {
            // With a Height of 15 the sizes would be 16 times 3, 5 and 10: 48, 80 and 160.
            const auto size = static_cast<float>((font->Height + 1) * pixels);
            const auto line = std::make_shared<Ui::Label>();
            line->SetText(text);
            line->Style().Color(Rgba{0.15f, 0.1f, 0.1f, 1}).FontFamily(name).FontSize(Ui::Px(size));
            page->Add(line);
        }
    }
    panel.Update();
    Renderer renderer(1600, 1200);
    renderer.BeginFrame();
    panel.Draw(renderer);
    WriteFile(arguments[2], EncodePng(renderer.ReadScreen()));
    return 0;
}
