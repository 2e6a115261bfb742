/*
 * Converts between the player's list of mods and a JSON array with an id, a version and an enabled
 * flag for each entry. The order of the array is the order of priority, and both directions keep
 * it. Reading is strict about ids, and one bad entry fails the whole file instead of being
 * skipped.
 */
#include "game/content/mods/ModStateFile.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Json.hpp"

namespace Quillmere {

constexpr std::uint64_t LongestList = 16 << 20;

std::vector<ModStateEntry> ModStateFile::Read(const Path& file)
{
    std::vector<ModStateEntry> entries;
    if (!std::filesystem::exists(file))
        return entries;
    const Json list = Json::Parse(ReadText(file, LongestList));
    // A file that holds just null counts as an empty list, like a missing file.
    if (list.Is() == Json::Kind::Null)
        return entries;
    for (const Json& item : list.Items()) {
        const Json* const id = item.FindIgnoringCase("id");
        const Json* const version = item.FindIgnoringCase("version");
        const Json* const enabled = item.FindIgnoringCase("enabled");
        // Only the id is required. Without a version the entry gets empty text, and without the
        // flag it is disabled.
        if (!id || id->Is() == Json::Kind::Null)
            throw Errors::Serialization("an entry has no id");
        entries.push_back({.Id = id->AsString(),
                           .Version = version && version->Is() != Json::Kind::Null ? version->AsString() : "",
                           .Enabled = enabled && enabled->AsBoolean()});
    }
    return entries;
}

void ModStateFile::Write(const Path& file, const std::vector<ModStateEntry>& entries)
{
    Json list = Json::Array();
    for (const ModStateEntry& entry : entries) {
        // Refers into the list, so it is used only until the next entry is added.
        Json& item = list.Items().emplace_back(Json::Object());
        item.Set("id", entry.Id);
        item.Set("version", entry.Version);
        item.Set("enabled", entry.Enabled);
    }
    // The folder may not be there yet when the list is first written.
    std::filesystem::create_directories(file.parent_path());
    ReplaceFile(file, list.Write());
}

} // namespace Quillmere
