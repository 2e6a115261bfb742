#include "game/assets/RuntimeRecords.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "game/resources/IResourceProvider.hpp"
#include "game/resources/world/ZoneTableExtractor.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/text/TextSlots.hpp"

namespace Quillmere {

/// Old fonts have their letters in the order of code page 437, but texts use Unicode, and so do letters that a mod adds
/// from 256 on. Empty letters above ASCII are only placeholders.
static void NameLetters(FontResource& font)
{
    constexpr int plain = 128, codePageEnd = 256;
    const auto isBlank = [](const FontGlyph& glyph) {
        return std::ranges::all_of(glyph.Rows, [](const Data& row) {
            return std::ranges::all_of(row, [](std::byte pixels) { return pixels == std::byte{}; });
        });
    };
    const auto first = static_cast<std::size_t>(std::max(plain - font.FirstCharacter, 0));
    for (std::size_t i = first; i < font.Glyphs.size(); i++) {
        int letter = font.FirstCharacter + static_cast<int>(i);
        if (letter < codePageEnd)
            letter = static_cast<int>(Cp437Encoding::CharacterOf(static_cast<std::byte>(letter)));
        if (!isBlank(font.Glyphs[i]))
            font.ExtraGlyphs.emplace(letter, std::move(font.Glyphs[i]));
    }
    font.Glyphs.resize(std::min(first, font.Glyphs.size()));
}

/// The texts of the old file by their keys. None when there is no such file.
static LanguagePack::Texts OldTexts(const TypeInfo& record, std::string_view id, const IResourceProvider& files)
{
    LanguagePack::Texts texts;
    try {
        if (files.CanProvideResource(id))
            TextSlots::ForEach({record, files.GetResource(record, id)}, id, {},
                               [&texts](const TextSlot& slot) { texts.emplace(slot.Key, slot.Text); });
    } catch (const Error&) { // a mod may replace a damaged file
    }
    return texts;
}

/// Call this when the record's texts have been translated.
static void CompleteRest(const Asset& record, std::string_view id, const IResourceProvider& files)
{
    if (const auto table = record.As<ZoneTable>())
        ZoneTableExtractor::StampTextureKeys(*table, id, files);
    constexpr std::string_view signs = "SPELL.FNT"; // its letters are asked for by number
    if (const auto font = record.As<FontResource>(); font && !SameIgnoringCase(id, signs)) {
        NameLetters(*font);
        LanguagePacks::MergeFont(*font);
    }
    if (const auto dialog = record.As<Dialog>())
        DialogTextRuns::ToRuntime(*dialog);
}

void RuntimeRecords::Complete(const Asset& record, std::string_view id, const IResourceProvider& files)
{
    LanguagePacks::Current()->Apply(record, id);
    CompleteRest(record, id, files);
}

void RuntimeRecords::CompleteDocument(const Asset& record, std::string_view id, const IResourceProvider& files)
{
    if (const auto language = LanguagePacks::Current(); language != LanguagePack::English())
        language->Apply(record, id, OldTexts(*record.Type(), id, files));
    CompleteRest(record, id, files);
}

} // namespace Quillmere
