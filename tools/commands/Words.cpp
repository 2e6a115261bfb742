/*
 * Collects the texts of the game, its grammar and its interface into one translation template,
 * with a function that measures a text in the game's font.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/records/FontResource.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/text/PotTemplate.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/NewFile.hpp"

using namespace Quillmere;

COMMAND(Words, "words", "FOLDER OUT.pot", "writes all texts for translators, ready to be filled in")
{
    if (arguments.size() != 2)
        throw Tools::WrongUse();
    // Checked before the folder is read, so an unsuitable output name stops the command before the
    // long work.
    Tools::CheckIsNew(arguments[1]);
    const auto files = ResourceProviderFactory::CreateResourceProvider(arguments[0]);
    const auto font = files->GetResource<FontResource>("GAME.FNT");
    auto entries = TextInventory::OfGame(*files);
    // Both lists are built before the loop adds anything, so OfGrammar sees the game's entries
    // without those of the interface.
    for (auto& others : {TextInventory::OfGrammar(entries), TextInventory::OfInterface(*files)})
        entries.insert(entries.end(), others.begin(), others.end());
    WriteFile(arguments[1], PotTemplate::Write(entries, [&font](const std::string& text) {
                  int width = 0;
                  for (const char32_t letter : CodePoints(text)) {
                      // A letter that the font lacks adds nothing to the width.
                      if (const FontGlyph* const glyph = font->GlyphFor(static_cast<int>(letter)))
                          width += glyph->Width;
                  }
                  return width;
              }));
    fmt::print("{} texts\n", entries.size());
    return 0;
}
