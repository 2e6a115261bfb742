/*
 * Loads every DDX file of the folder and indexes its entries by key, and dialogues also by a key
 * made from their number. Both ways of searching end in the same map.
 */
#include "sample/talk/Talks.hpp"

#include "game/content/names/ContentKey.hpp"

namespace Quillmere::Sample {

namespace {

std::string KeyOf(int number)
{
    return ContentKey::ForBase("dialog", number);
}

} // namespace

Talks::Talks(const IResourceProvider& files)
{
    for (const auto& [name, place] : files.GetDictionary()) {
        if (!name.ends_with(".DDX"))
            continue;
        // Keeping the file in `_files` keeps its entries alive, as the map holds only plain
        // pointers to them.
        const auto& file = _files.emplace_back(files.GetResource<Dialog>(name));
        for (const DialogEntry& entry : file->Entries) {
            // A later entry with the same key replaces the earlier one in the map, though
            // `ForEach` still visits both.
            _entries[entry.Key] = &entry;
            if (entry.Id)
                _entries[KeyOf(static_cast<int>(*entry.Id))] = &entry;
        }
    }
}

void Talks::ForEach(const std::function<void(const DialogEntry&, const std::string& name)>& see) const
{
    for (const auto& file : _files)
        for (const DialogEntry& entry : file->Entries)
            see(entry, entry.Id ? fmt::format("dialogue {}", *entry.Id)
                                : fmt::format("{}: the entry at {}", file->Id, entry.Offset));
}

const DialogEntry* Talks::Find(int number) const
{
    return Find(KeyOf(number));
}

const DialogEntry* Talks::Find(const std::string& key) const
{
    const auto found = _entries.find(key);
    return found == _entries.end() ? nullptr : found->second;
}

} // namespace Quillmere::Sample
