/*
 * Finds an installed font with outlines for one letter at a time, through fontconfig. The fonts
 * are sorted by preference once, and each new letter walks that list until a font has it. Answers
 * are kept by letter and faces by font, so asking again costs one lookup. Faces are never dropped,
 * which keeps the plain pointers that are handed out valid.
 */
#include "engine/ui/drawing/SystemFonts.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/ProcessWide.hpp"

#include <fontconfig/fontconfig.h>

namespace Quillmere::Ui {

namespace {
template <auto Free>
struct Freed {
    void operator()(auto* held) const { Free(held); }
};

class Installed {
public:
    Installed()
    {
        // The empty pattern asks for no family, so the two substitutions alone decide the order.
        // They have to run before the sort.
        const std::unique_ptr<FcPattern, Freed<FcPatternDestroy>> plain(FcPatternCreate());
        FcConfigSubstitute(_config.get(), plain.get(), FcMatchPattern);
        FcDefaultSubstitute(plain.get()); // prefers the player's language: Chinese and Japanese share letters
        FcResult result{};
        // FcFalse keeps fonts that add no new letters to those before them. One of them may have
        // outlines where an earlier one is refused for lacking them.
        _fonts.reset(FcFontSort(_config.get(), plain.get(), FcFalse, nullptr, &result));
    }

    const FontFace* FindFace(char32_t letter)
    {
        const auto [known, isNew] = _byLetter.try_emplace(letter);
        // If no font has the letter, the null from try_emplace stays as the answer, and the list
        // isn't walked for it again.
        for (int i = 0; isNew && !known->second && _fonts && i < _fonts->nfont; i++)
            known->second = FaceWith(letter, _fonts->fonts[i]);
        return known->second;
    }

private:
    const FontFace* FaceWith(char32_t letter, FcPattern* font)
    {
        FcCharSet* letters = nullptr;
        // fontconfig already knows the letters of each font, so no file is read for a font without
        // this one. The set belongs to the pattern and isn't freed here.
        if (FcPatternGetCharSet(font, FC_CHARSET, 0, &letters) != FcResultMatch || !FcCharSetHasChar(letters, letter))
            return nullptr;
        const auto [face, isNew] = _faces.try_emplace(font);
        // A font without usable outlines, or one that fails to load, keeps its null entry. It is
        // tried only once, and its warning is written once.
        if (isNew && HasOutlines(font))
            face->second = Load(font);
        return face->second && face->second->Has(letter) ? face->second.get() : nullptr;
    }

    /// Small pictures in place of letters can't be drawn at any size. A variable font is listed once more for each of
    /// its styles.
    static bool HasOutlines(const FcPattern* font)
    {
        // A property that the pattern lacks counts as false.
        const auto is = [font](const char* what) {
            FcBool value = FcFalse;
            return FcPatternGetBool(font, what, 0, &value) == FcResultMatch && value == FcTrue;
        };
        return is(FC_SCALABLE) && !is(FC_COLOR) && !is(FC_VARIABLE);
    }

    static std::shared_ptr<const FontFace> Load(const FcPattern* font)
    {
        constexpr std::uint64_t largest = 256 << 20;
        FcChar8* file = nullptr;
        int index = 0;
        FcPatternGetString(font, FC_FILE, 0, &file);
        FcPatternGetInteger(font, FC_INDEX, 0, &index);
        const std::string path = file ? reinterpret_cast<const char*>(file) : "";
        try {
            return FontFace::Load(ReadFile(path, largest), path, 1, index);
        } catch (const Errors::Error& error) {
            Log("").Write(LogLevel::Warning, fmt::format("The font {} can't be read: {}", path, error.what()));
            return nullptr;
        }
    }

    // Declared before the fonts: the sort needs it, and it is destroyed after them.
    const std::unique_ptr<FcConfig, Freed<FcConfigDestroy>> _config{FcInitLoadConfigAndFonts()};
    std::unique_ptr<FcFontSet, Freed<FcFontSetDestroy>> _fonts;         // the preferred ones first
    std::map<const FcPattern*, std::shared_ptr<const FontFace>> _faces; // those that a letter was needed from
    std::unordered_map<char32_t, const FontFace*> _byLetter;
};
constinit ProcessWide<Installed> _installed;
} // namespace

const FontFace* SystemFonts::FindFace(char32_t letter)
{
    return _installed->FindFace(letter);
}

} // namespace Quillmere::Ui
