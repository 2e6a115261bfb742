/*
 * Turns the text of a mod's manifest into a ModManifest, or into sentences about what is wrong
 * with it. Parse deals with text that is not JSON or not an object, then hands the root to a
 * Reader, which goes through the keys and carries on after a fault, so that one pass gathers
 * faults from several keys. The Reader appends to the caller's error list, and whether that list
 * is still empty at the end decides if the manifest is returned. Unknown kinds are only warnings,
 * which travel inside the manifest.
 */
#include "game/content/mods/ModManifest.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Json.hpp"

namespace Quillmere {

namespace {

// `IsId` does the checking, so a change to one needs the same change in the other: one first
// character and 1 to 47 more make the 2 to 48 that it accepts.
constexpr std::string_view IdPattern = "^[a-z0-9][a-z0-9-]{1,47}\\z"; // only for messages
constexpr std::string_view KnownKinds[] = {"sprites", "textures", "portraits", "sounds", "music",
                                           "rules",   "items",    "loot",      "text",   "language"};

// Empty text is blank too: nothing is found, and the search returns npos.
bool IsBlank(std::string_view text)
{
    return text.find_first_not_of(" \t\r\n\f\v") == text.npos;
}

class Reader {
public:
    // Keeps references to both arguments, so they must outlive the Reader.
    Reader(const Json& root, std::vector<std::string>& errors) : _root(root), _errors(errors) {}

    ModManifest Read()
    {
        ModManifest manifest;
        ReadSchema(manifest);
        if (const auto id = Text("id", true)) {
            if (ModManifest::IsId(*id))
                manifest.Id = *id;
            else
                Fault("id '{}' must match {}", *id, IdPattern);
        }
        if (const auto name = Text("name", true)) {
            manifest.Name = *name;
            if (IsBlank(*name))
                Fault("name must not be empty");
        }
        if (const auto version = Text("version", true)) {
            if (const auto parsed = SemVersion::TryParse(*version))
                manifest.Version = *parsed;
            else
                Fault("version '{}' is not a valid version", *version);
        }
        manifest.Author = Text("author").value_or("");
        manifest.Description = Text("description").value_or("");
        manifest.License = Text("license").value_or("");
        // Without the key, Game stays empty and the mod fits all versions. A range that can't be
        // read would leave it empty as well, hence the fault.
        if (const auto game = Text("game")) {
            manifest.Game = VersionRange::TryParse(*game);
            if (!manifest.Game)
                Fault("game '{}' is not a valid version range", *game);
        }
        ReadDependencies(manifest);
        manifest.Conflicts = Texts("conflicts");
        for (const std::string& other : manifest.Conflicts) {
            if (!ModManifest::IsId(other))
                Fault("conflicts entry '{}' must match {}", other, IdPattern);
        }
        manifest.Kinds = Texts("kinds");
        for (const std::string& kind : manifest.Kinds) {
            // An unknown kind stays in Kinds and doesn't keep the manifest from being returned.
            if (std::ranges::find(KnownKinds, kind) == std::end(KnownKinds))
                manifest.Warnings.push_back(fmt::format("unknown kind '{}'", kind));
        }
        ReadModes(manifest);
        return manifest;
    }

private:
    template <class... T>
    void Fault(fmt::format_string<T...> what, T&&... arguments)
    {
        _errors.push_back(fmt::format(what, std::forward<T>(arguments)...));
    }

    void ReadSchema(ModManifest& manifest)
    {
        const Json* const schema = _root.Find("schema");
        // INT64_MIN stands for a missing key or a value that isn't an integer. It lies outside the
        // range of the next test, so that test catches both, together with numbers that the cast
        // to int would change.
        const std::int64_t number = schema && schema->Is() == Json::Kind::Integer ? schema->AsInteger() : INT64_MIN;
        if (number < INT32_MIN || number > INT32_MAX) {
            Fault("schema is missing or not a number");
            return;
        }
        manifest.Schema = static_cast<int>(number);
        // With a current schema of 1, 2 is "newer", while 0 and -3 are "invalid".
        if (number > ModManifest::CurrentSchema)
            Fault("schema {} is newer than this game understands ({})", number, +ModManifest::CurrentSchema);
        else if (number != ModManifest::CurrentSchema)
            Fault("schema {} is invalid", number);
    }

    // A value of another type, even null, is a fault for optional keys too. `isRequired` matters
    // only when the key is absent.
    std::optional<std::string> Text(std::string_view key, bool isRequired = false)
    {
        const Json* const value = _root.Find(key);
        if (value && value->Is() == Json::Kind::String)
            return value->AsString();
        if (value)
            Fault("{} must be a string", key);
        else if (isRequired)
            Fault("{} is missing", key);
        return {};
    }

    /// The list of texts under `key`, without duplicates.
    std::vector<std::string> Texts(std::string_view key)
    {
        std::vector<std::string> texts;
        const Json* const value = _root.Find(key);
        if (value && value->Is() != Json::Kind::Array)
            Fault("{} must be an array of strings", key);
        else if (value) {
            for (const Json& item : value->Items()) {
                // Each item of a wrong type adds a fault, so two of them give the same sentence
                // twice. A repeated text is dropped without one, and its first place in the list
                // counts.
                if (item.Is() != Json::Kind::String)
                    Fault("{} must be an array of strings", key);
                else if (std::ranges::find(texts, item.AsString()) == texts.end())
                    texts.push_back(item.AsString());
            }
        }
        return texts;
    }

    void ReadDependencies(ModManifest& manifest)
    {
        const Json* const value = _root.Find("dependencies");
        if (!value)
            return;
        if (value->Is() != Json::Kind::Object) {
            Fault("dependencies must be an object");
            return;
        }
        for (const auto& [id, versions] : value->Members()) {
            const auto range =
                versions.Is() == Json::Kind::String ? VersionRange::TryParse(versions.AsString()) : std::nullopt;
            // Both checks run before the entry is skipped, so an entry with a bad id and a bad
            // range gets two faults.
            if (!ModManifest::IsId(id))
                Fault("dependency id '{}' must match {}", id, IdPattern);
            if (!range)
                Fault("dependency '{}' has an invalid version range", id);
            if (!range || !ModManifest::IsId(id))
                continue;
            // If an id comes up again, the later range replaces the earlier one but keeps its
            // place, so each id is in the list once.
            const auto known = std::ranges::find(manifest.Dependencies, id, [](const auto& one) { return one.first; });
            if (known != manifest.Dependencies.end())
                known->second = *range;
            else
                manifest.Dependencies.emplace_back(id, *range);
        }
    }

    void ReadModes(ModManifest& manifest)
    {
        // Without the key, the default of the struct stays: Enhanced alone.
        if (!_root.Find("modes"))
            return;
        const std::size_t before = _errors.size();
        manifest.Modes.clear();
        for (const std::string& name : Texts("modes")) {
            if (const auto mode = ParseModMode(name))
                manifest.Modes.push_back(*mode);
            else
                Fault("unknown mode '{}'", name);
        }
        // Complains about an empty list only if nothing else was said about the modes. For
        // "modes": "classic", `Texts` has already reported that it isn't an array, and a second
        // sentence would mislead.
        if (manifest.Modes.empty() && _errors.size() == before)
            Fault("modes must not be empty");
    }

    const Json& _root;
    std::vector<std::string>& _errors;
};

} // namespace

std::string_view NameOf(ModMode mode)
{
    return mode == ModMode::Classic ? "classic" : "enhanced";
}

std::optional<ModMode> ParseModMode(std::string_view name)
{
    // Compares with `NameOf`, so the two can't disagree about a name. Case matters: "Classic"
    // gives none. A new mode must be added to this list and get its own name in `NameOf`, which
    // calls everything but Classic "enhanced".
    for (const ModMode mode : {ModMode::Enhanced, ModMode::Classic}) {
        if (NameOf(mode) == name)
            return mode;
    }
    return {};
}

bool ModManifest::IsLanguage() const
{
    return std::ranges::find(Kinds, "language") != Kinds.end();
}

bool ModManifest::Supports(ModMode mode) const
{
    return std::ranges::find(Modes, mode) != Modes.end();
}

bool ModManifest::IsId(std::string_view text)
{
    constexpr std::size_t longest = 48;
    const auto fits = [](char c) { return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '-'; };
    // The length is tested before text[0] is read, so empty text is refused without touching it.
    // "a" is too short, "-ab" starts with a hyphen, and "a-" passes.
    return text.size() >= 2 && text.size() <= longest && text[0] != '-' && std::ranges::all_of(text, fits);
}

std::optional<ModManifest> ModManifest::Parse(std::string_view json, std::vector<std::string>& errors)
{
    // What the caller left in the list must go, as any entry in it makes the last line return
    // none.
    errors.clear();
    Json root;
    try {
        root = Json::Parse(json);
    } catch (const Errors::Serialization& error) {
        errors.push_back(fmt::format("not valid JSON: {}", error.what()));
        return {};
    }
    if (root.Is() != Json::Kind::Object) {
        errors.emplace_back("mod.json must be a JSON object");
        return {};
    }
    ModManifest manifest = Reader(root, errors).Read();
    return errors.empty() ? std::optional(std::move(manifest)) : std::nullopt;
}

} // namespace Quillmere
