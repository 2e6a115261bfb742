/*
 * Finds language packs on disk, loads the chosen one and fits fonts to it. The chosen pack is kept
 * in one process-wide place: `Current` fills it on first use and `Reload` empties it. Catalogues
 * are looked up by locale through the same list of root folders each time. Errors in reading a
 * pack or its font are logged, and the game goes on with English or without the drawn glyphs.
 */
#include "game/text/LanguagePacks.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/base/Text.hpp"
#include "game/assets/GlyphSynthesis.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/log/Logger.hpp"
#include "game/records/FontResource.hpp"
#include "game/text/BdfFont.hpp"
#include "game/text/PoLanguagePack.hpp"
#include "game/text/PseudoLocalization.hpp"

namespace Quillmere {

namespace {

// 64 MiB, the limit that `ReadText` gets for catalogues and for fonts.
constexpr std::uint64_t LongestFile = 64 << 20;
constexpr char32_t Unreadable = 0xFFFD; // stands for bytes that are no UTF-8

struct ChosenPack {
    std::shared_ptr<const LanguagePack> pack; // null until it is asked for
};
constinit ProcessWide<ChosenPack> _choice;

const Logger& OwnLog()
{
    static const Logger logger("LanguagePacks");
    return logger;
}

std::vector<Path> PackRoots()
{
    // The override folder comes first when it is set, so its pack wins over a mod's pack for the
    // same locale.
    std::vector<Path> roots = ModLayers::LanguageRoots();
    if (const Path own = OrvResourceSettings::OverridePath(); !own.empty())
        roots.insert(roots.begin(), own);
    return roots;
}

/// Whether a text can name a language's folder. Locales come from the settings, which players can edit.
bool IsLocale(std::string_view text)
{
    // `std::isalnum` needs a value that fits an unsigned char. Dots and slashes are refused, so a
    // name such as "../de" can't lead out of the Lang folder.
    const auto fits = [](unsigned char letter) { return std::isalnum(letter) || letter == '-' || letter == '_'; };
    return !text.empty() && std::ranges::all_of(text, fits);
}

bool IsFile(const Path& path)
{
    // With an error code the check doesn't throw; a path that can't be examined counts as no file.
    std::error_code unknown;
    return std::filesystem::is_regular_file(path, unknown);
}

Path FolderIn(const Path& root, const std::string& locale)
{
    return root / "Lang" / locale;
}

std::optional<Path> CatalogueOf(const std::string& locale)
{
    if (!IsLocale(locale))
        return {};
    for (const Path& root : PackRoots()) {
        if (const Path file = FolderIn(root, locale) / (locale + ".po"); IsFile(file))
            return file;
    }
    return {};
}

// Falls back to the shared English pack itself, not to a copy, because `ActiveFolder` and
// `MergeFont` compare pointers to see that there is nothing to do.
std::shared_ptr<const LanguagePack> Load(const std::string& locale)
{
    if (locale.empty() || locale == LanguagePack::English()->Locale())
        return LanguagePack::English();
    if (locale == PseudoLocalization::Locale)
        return LanguagePack::Pseudo();
    const auto file = CatalogueOf(locale);
    if (!file) {
        OwnLog().LogWarning("Language '{Locale}' selected but no pack in the override folder or a language mod; using "
                            "English.",
                            locale);
        return LanguagePack::English();
    }
    try {
        auto pack = PoLanguagePack::Read(ReadText(*file, LongestFile), locale);
        OwnLog().LogInformation("Language pack '{Locale}': {Count} translated strings from {Path}.", locale,
                                pack->Count(), file->string());
        if (pack->Adds(Unreadable))
            OwnLog().LogWarning("{Path} isn't UTF-8 throughout, so letters are missing. Save it as UTF-8.",
                                file->string());
        return pack;
    } catch (const Error& error) {
        OwnLog().LogWarning("Language pack at {Path} could not be read ({Reason}); using English.", file->string(),
                            error.what());
        return LanguagePack::English();
    }
}

void MergeDrawn(FontResource& font, const Path& file)
{
    try {
        const std::vector<int> clipped = BdfFont::MergeInto(font, ReadText(file, LongestFile));
        OwnLog().LogInformation("Language pack font {Path}: {Count} glyphs merged into {Font}.", file.string(),
                                font.ExtraGlyphs.size(), font.Id);
        // The separator carries the next "U+": 233 and 1046 become "U+00E9, U+0416".
        if (!clipped.empty())
            OwnLog().LogWarning("{Path}: ink outside {Font}'s {Rows}-row cell was clipped for {Letters}.",
                                file.string(), font.Id, font.Height,
                                fmt::format("U+{:04X}", fmt::join(clipped, ", U+")));
    } catch (const Error& error) {
        OwnLog().LogWarning("Language pack font {Path} could not be read ({Reason}).", file.string(), error.what());
    }
}

} // namespace

std::shared_ptr<const LanguagePack> LanguagePacks::Current()
{
    // A failed load is kept too, as English, so the file isn't tried again and the warning isn't
    // repeated until `Reload`.
    if (!_choice->pack)
        _choice->pack = Load(OrvResourceSettings::Language());
    return _choice->pack;
}

void LanguagePacks::Reload()
{
    // Those who still hold the old pack keep it alive through their own pointers.
    _choice->pack = nullptr;
}

std::vector<std::string> LanguagePacks::Installed()
{
    std::vector<std::string> locales;
    for (const Path& root : PackRoots()) {
        std::error_code failed;
        for (const auto& entry : std::filesystem::directory_iterator(root / "Lang", failed)) {
            std::string locale = entry.path().filename().string();
            // A folder counts only when it holds a catalogue of its own name: Lang/de needs de.po.
            // A locale found in several roots is listed once.
            if (IsLocale(locale) && IsFile(entry.path() / (locale + ".po")) &&
                std::ranges::find(locales, locale) == locales.end())
                locales.push_back(std::move(locale));
        }
        // A root without a Lang folder is normal and isn't logged.
        if (failed && failed != std::errc::no_such_file_or_directory)
            OwnLog().LogWarning("Could not list language packs in {Folder} ({Reason}).", (root / "Lang").string(),
                                failed.message());
    }
    return locales;
}

bool LanguagePacks::IsBeta(const std::string& locale)
{
    const auto file = CatalogueOf(locale);
    try {
        // Without a catalogue or without the field the answer is false. `file` is set whenever the
        // handler below runs, as nothing is read without it.
        return file && SameIgnoringCase(
                           PoLanguagePack::HeaderField(ReadText(*file, LongestFile), "X-Status").value_or(""), "beta");
    } catch (const Error& error) {
        OwnLog().LogWarning("Could not read the header of {Path} ({Reason}).", file->string(), error.what());
        return false;
    }
}

std::optional<Path> LanguagePacks::ActiveFolder()
{
    const auto pack = Current();
    if (pack == LanguagePack::English())
        return {};
    // The pseudo language has no catalogue to find, so its folder is taken from the override path,
    // whether or not it exists.
    if (const Path own = OrvResourceSettings::OverridePath(); pack == LanguagePack::Pseudo())
        return own.empty() ? std::nullopt : std::optional(FolderIn(own, pack->Locale()));
    const auto file = CatalogueOf(pack->Locale());
    return file ? std::optional(file->parent_path()) : std::nullopt;
}

void LanguagePacks::MergeFont(FontResource& font)
{
    const auto pack = Current();
    if (pack == LanguagePack::English() || font.PixelFormat() != FontPixelFormat::Monochrome)
        return;
    // The folder and the extension fall away: an Id of "a/big.fnt" leads to fonts/big.bdf.
    const std::string name = Path(font.Id).stem().string();
    if (const auto folder = ActiveFolder()) {
        if (const auto file = FindFile(*folder / "fonts", name + ".bdf"))
            MergeDrawn(font, *file);
    }
    // Counted after the drawn glyphs are in, so that the log below gives only the composed ones.
    const std::size_t before = font.ExtraGlyphs.size();
    const std::u32string missing = GlyphSynthesis::AddComposed(font, pack->Characters());
    OwnLog().LogInformation("{Font}: composed {Count} letters for '{Locale}'.", font.Id,
                            font.ExtraGlyphs.size() - before, pack->Locale());
    std::string letters;
    for (const char32_t letter : missing) {
        if (pack->Adds(letter) && letter >= U' ' && letter != Unreadable)
            letters += fmt::format(" '{}' U+{:04X}", Utf8({&letter, 1}), static_cast<std::uint32_t>(letter));
    }
    if (!letters.empty())
        OwnLog().LogWarning("{Font} cannot draw{Letters}; add them to the pack's fonts/{Name}.bdf.", font.Id, letters,
                            name);
}

} // namespace Quillmere
