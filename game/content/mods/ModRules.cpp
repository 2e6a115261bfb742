/*
 * Judges whether a set of file names, together with the manifest and aliases read through a
 * callback, makes up a mod that may be installed. A Judge first sorts the names into usable files,
 * and its later checks work on that list: where files lie, whether lit pictures have their plain
 * one, and whether aliases lead to pictures of the mod. The manifest is read midway, as the checks
 * after it ask for its modes and kinds. Faults are collected rather than thrown, and only a
 * missing mod.json ends the work early.
 */
#include "game/content/mods/ModRules.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/content/mods/ModAliases.hpp"

#include <map>
#include <set>

namespace Quillmere {

namespace {

constexpr std::string_view FixedFolders[] = {"SCX", "BMX", "Lang", "Resources", "ObjectInfo", "Creatures"};
constexpr std::string_view AllowedExtensions[] = {".png", ".jpg", ".json", ".po", ".ttf", ".otf", ".bdf", ".sf2"};
constexpr std::string_view Sides[] = {"front", "left", "right", "back"};

template <class List>
bool Holds(const List& list, std::string_view text)
{
    return std::ranges::find(list, text) != std::end(list);
}

bool IsDigit(char letter)
{
    return letter >= '0' && letter <= '9';
}

/// Whether a folder has the name of an old file type, such as "DDX".
bool IsDataFolder(std::string_view folder)
{
    // True for an empty name as well, but names with empty parts are sorted out as unsafe before
    // this is asked.
    return std::ranges::all_of(folder, [](char c) { return IsDigit(c) || (c >= 'A' && c <= 'Z'); });
}

// The parts are views into `name`, which must outlive them.
std::vector<std::string_view> Parts(std::string_view name)
{
    std::vector<std::string_view> parts;
    // `<=` lets a slash at the end yield a last, empty part: "a/" gives "a" and "", and empty text
    // gives one empty part. `IsUnsafePath` relies on this to find empty parts.
    for (std::size_t from = 0; from <= name.size();) {
        const std::size_t to = std::min(name.find('/', from), name.size());
        parts.push_back(name.substr(from, to - from));
        from = to + 1;
    }
    return parts;
}

/// "BMX/OAK/3.left.png" is picture 3 of a set, lit from the left.
struct SunVariant {
    std::string Number;
    std::string Plain; // the path of picture 3 itself

    static std::optional<SunVariant> Of(std::string_view name)
    {
        const auto parts = Parts(name);
        if (parts.size() != 3 || parts[0] != "BMX" || parts[1].empty() || !parts[2].ends_with(".png"))
            return {};
        // Cuts off the 4 characters of ".png". "3.left.png" becomes "3.left", with the dot at 1,
        // so the number is "3", the side "left" and the plain path "BMX/OAK/3.png".
        const std::string_view stem = parts[2].substr(0, parts[2].size() - 4);
        const std::size_t dot = stem.find('.');
        // The test for 0 is needed because `all_of` is true for no digits at all, which would let
        // ".left.png" through.
        if (dot == stem.npos || dot == 0 || !std::ranges::all_of(stem.substr(0, dot), IsDigit) ||
            !Holds(Sides, stem.substr(dot + 1)))
            return {};
        const std::string_view number = stem.substr(0, dot);
        return SunVariant{std::string(number), fmt::format("BMX/{}/{}.png", parts[1], number)};
    }
};

class Judge {
public:
    // Both arguments are kept by reference and must outlive the Judge.
    Judge(const std::vector<std::string>& names, const std::function<std::string(const std::string&)>& readText)
        : _names(names), _readText(readText)
    {
    }

    // Moves the result out, so it can be called only once on a Judge.
    ModValidation Validate()
    {
        if (!Holds(_names, ModManifest::FileName)) { // what else is wrong mostly comes of it, as in a zip of a folder
            Fault("mod.json is missing at the root");
            return std::move(_result);
        }
        // Must come first, as it fills `_files` and `_known`, which the other checks read.
        CheckNames();
        for (const std::string& file : _files)
            CheckPlace(file);
        ReadManifest();
        CheckSunVariants();
        CheckAliases();
        const auto isText = [](const std::string& file) { return file.starts_with("Lang/"); };
        if (_result.Manifest && _result.Manifest->IsLanguage() && std::ranges::none_of(_files, isText))
            Fault("a language mod needs a Lang/ folder");
        return std::move(_result);
    }

private:
    template <class... T>
    void Fault(fmt::format_string<T...> what, T&&... arguments)
    {
        _result.Errors.push_back(fmt::format(what, std::forward<T>(arguments)...));
    }

    void CheckNames()
    {
        std::map<std::string, int> seen;
        for (const std::string& name : _names) {
            // Unsafe names and folders don't get into `_files`, yet they are counted below, so
            // they can still be reported as duplicates.
            if (ModRules::IsUnsafePath(name))
                Fault("unsafe path: {}", name);
            else if (!name.ends_with('/') && _known.insert(name).second)
                _files.push_back(name);
            seen[Lower(name)]++;
        }
        // Names that differ only in case count as the same. "BMX/A/1.png" and "bmx/a/1.png" give a
        // count of 2 and one fault, which names the first. Setting the count to 0 keeps the second
        // quiet.
        for (const std::string& name : _names) {
            if (int& count = seen[Lower(name)]; count > 1) {
                Fault("duplicate entry: {}", name);
                count = 0;
            }
        }
    }

    void CheckPlace(const std::string& file)
    {
        const auto parts = Parts(file);
        // At the root only the two known files may lie. Deeper down just the first folder is
        // judged, and its case matters.
        const bool isAllowed = parts.size() == 1 ? file == ModManifest::FileName || file == ModAliases::FileName
                                                 : Holds(FixedFolders, parts[0]) || IsDataFolder(parts[0]);
        const std::size_t dot = parts.back().rfind('.');
        // The extension includes its dot and is put in small letters, so ".PNG" is allowed. A name
        // without a dot gives empty text, which isn't in the list.
        const std::string extension = dot == std::string_view::npos ? "" : Lower(parts.back().substr(dot));
        if (!isAllowed)
            Fault("not allowed at this location: {}", file);
        else if (!Holds(AllowedExtensions, extension))
            Fault("file type not allowed: {}", file);
    }

    std::optional<std::string> ReadText(std::string_view name)
    {
        // Only InvalidData becomes a fault of the mod. Other exceptions pass through to the caller
        // of `Validate`.
        try {
            return _readText(std::string(name));
        } catch (const Errors::InvalidData& error) {
            Fault("{}", error.what());
            return {};
        }
    }

    void ReadManifest()
    {
        const auto text = ReadText(ModManifest::FileName);
        if (!text)
            return;
        std::vector<std::string> errors;
        // Stays empty when there are errors, so later checks have to test it before use.
        _result.Manifest = ModManifest::Parse(*text, errors);
        for (const std::string& error : errors)
            Fault("mod.json: {}", error);
        if (_result.Manifest) {
            for (const std::string& warning : _result.Manifest->Warnings)
                _result.Warnings.push_back(fmt::format("mod.json: {}", warning));
        }
    }

    void CheckSunVariants()
    {
        bool hasSome = false;
        for (const std::string& file : _files) {
            const auto variant = SunVariant::Of(file);
            hasSome |= variant.has_value();
            if (variant && !_known.contains(variant->Plain))
                Fault("sun variant has no {}.png next to it: {}", variant->Number, file);
        }
        // Comes after the loop, so many variants give one warning. It is left out when the
        // manifest couldn't be read.
        if (hasSome && _result.Manifest && _result.Manifest->Supports(ModMode::Classic))
            _result.Warnings.emplace_back("sun variants only apply in Enhanced; this mod also lists classic");
    }

    void CheckAliases()
    {
        if (!_known.contains(ModAliases::FileName))
            return;
        const auto text = ReadText(ModAliases::FileName);
        if (!text)
            return;
        const auto aliases = ModAliases::Parse(*text);
        if (!aliases) {
            Fault("aliases.json must be an object of strings");
            return;
        }
        std::set<std::string> pictures;
        for (const std::string& file : _files) {
            const bool isPicture = (file.starts_with("SCX/") || file.starts_with("BMX/")) &&
                                   (file.ends_with(".png") || file.ends_with(".jpg"));
            // Kept without the extension, 4 characters for both kinds, so an alias must name its
            // target as "BMX/OAK/3". Sun variants are left out, which makes "BMX/OAK/3.left" no
            // valid target.
            if (isPicture && !SunVariant::Of(file))
                pictures.insert(file.substr(0, file.size() - 4));
        }
        for (const auto& [alias, target] : *aliases) {
            if (ModRules::IsUnsafePath(alias) || ModRules::IsUnsafePath(target))
                Fault("alias '{}' has an unsafe path", alias);
            else if (!pictures.contains(target))
                Fault("alias '{}' target is not an SCX/ or BMX/ image of this mod: {}", alias, target);
        }
    }

    const std::vector<std::string>& _names;
    const std::function<std::string(const std::string&)>& _readText;
    std::vector<std::string> _files; // without folders, and without unsafe paths
    // `std::less<>` allows lookups with a string_view, such as the file names above.
    std::set<std::string, std::less<>> _known;
    ModValidation _result;
};

} // namespace

ModValidation ModRules::Validate(const std::vector<std::string>& names,
                                 const std::function<std::string(const std::string& name)>& readText)
{
    return Judge(names, readText).Validate();
}

bool ModRules::IsUnsafePath(std::string_view name)
{
    // The cast matters, as `isalpha` is undefined for negative values, which a plain char can
    // have.
    const bool hasDrive = name.size() > 1 && name[1] == ':' && std::isalpha(static_cast<unsigned char>(name[0]));
    if (name.find('\\') != name.npos || name.find('\0') != name.npos || name.starts_with('/') || hasDrive)
        return true;
    // Removes one slash, so that the folder "BMX/" passes. "BMX//" still has an empty part and is
    // unsafe, as is an empty name.
    if (name.ends_with('/'))
        name.remove_suffix(1);
    return std::ranges::any_of(Parts(name), [](auto part) { return part.empty() || part == "." || part == ".."; });
}

} // namespace Quillmere
