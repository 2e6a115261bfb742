#include "game/assets/RuntimeRecords.hpp"

#include "engine/base/Text.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "game/resources/world/ZoneTableExtractor.hpp"
#include "game/text/LanguagePacks.hpp"

namespace Quillmere {

/// Old files count letters by code page 437, texts ask for what they are. A blank above ASCII only holds a place.
static void NameLetters(FontResource& font)
{
    constexpr int plain = 128;
    const auto isBlank = [](const FontGlyph& glyph) {
        return std::ranges::all_of(glyph.Rows, [](const Data& row) {
            return std::ranges::all_of(row, [](std::byte pixels) { return pixels == std::byte{}; });
        });
    };
    const auto first = static_cast<std::size_t>(std::max(plain - font.FirstCharacter, 0));
    for (std::size_t i = first; i < font.Glyphs.size(); i++) {
        const auto code = static_cast<std::byte>(font.FirstCharacter + static_cast<int>(i));
        if (!isBlank(font.Glyphs[i]))
            font.ExtraGlyphs.emplace(static_cast<int>(Cp437Encoding::CharacterOf(code)), std::move(font.Glyphs[i]));
    }
    font.Glyphs.resize(std::min(first, font.Glyphs.size()));
}

void RuntimeRecords::Complete(const Asset& record, std::string_view id, const IResourceProvider& files)
{
    LanguagePacks::Current()->Apply(record, id); // before texts change their form
    if (const auto table = record.As<ZoneTable>())
        ZoneTableExtractor::StampTextureKeys(*table, id, files);
    constexpr std::string_view signs = "SPELL.FNT"; // asked for by number
    if (const auto font = record.As<FontResource>(); font && !SameIgnoringCase(id, signs)) {
        NameLetters(*font);
        LanguagePacks::MergeFont(*font);
    }
    if (const auto dialog = record.As<Dialog>())
        DialogTextRuns::ToRuntime(*dialog);
}

} // namespace Quillmere
