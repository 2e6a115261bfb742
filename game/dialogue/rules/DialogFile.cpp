/*
 * Indexes the entries of one dialogue file by id, key and offset. The constructor first removes
 * gaps, then fills the three maps, which point into the records and borrow their key strings. This
 * works because `_dialog` keeps those records alive and unchanged.
 */
#include "game/dialogue/rules/DialogFile.hpp"

#include "game/content/names/ContentKey.hpp"

namespace Quillmere {

/// Takes out empty actions and branches, which files of mods may hold, so that nobody has to ask for them.
static std::shared_ptr<const Dialog> WithoutGaps(std::shared_ptr<const Dialog> dialog)
{
    const auto hasGap = [](const DialogEntry& entry) {
        return std::ranges::count(entry.Actions, nullptr) + std::ranges::count(entry.Branches, nullptr) > 0;
    };
    if (std::ranges::none_of(dialog->Entries, hasGap))
        return dialog;
    // The records are shared and constant, so the gaps are taken out of a copy. Files without gaps
    // skip that cost.
    const auto whole = std::make_shared<Dialog>(*dialog);
    for (DialogEntry& entry : whole->Entries) {
        std::erase(entry.Actions, nullptr);
        std::erase(entry.Branches, nullptr);
    }
    return whole;
}

DialogFile::DialogFile(std::shared_ptr<const Dialog> dialog) : _dialog(WithoutGaps(std::move(dialog)))
{
    // For ids and offsets the first entry counts, since emplace keeps what is there.
    for (const DialogEntry& entry : _dialog->Entries) {
        if (entry.Id)
            _byId.emplace(*entry.Id, &entry);
        if (!entry.Key.empty())
            _byKey[entry.Key] = &entry; // files of mods may have the same key twice: the later one counts
        _byOffset.emplace(entry.Offset, &entry);
    }
}

template <class Index, class Name>
DialogEntryPtr DialogFile::Find(const Index& index, const Name& name) const
{
    const auto found = index.find(name);
    // This pointer leads to the entry but shares ownership of the whole Dialog, so an entry may
    // outlive its DialogFile.
    return found == index.end() ? nullptr : DialogEntryPtr(_dialog, found->second);
}

DialogEntryPtr DialogFile::ById(std::int64_t id) const
{
    return Find(_byId, id);
}

DialogEntryPtr DialogFile::ByKey(const std::string& key) const
{
    return Find(_byKey, std::string_view(key));
}

DialogEntryPtr DialogFile::ByOffset(int offset) const
{
    return Find(_byOffset, offset);
}

DialogEntryPtr DialogFile::ByAnyKey(const std::string& key) const
{
    // A key with a number is looked up by id alone; ByKey isn't tried after a miss.
    const auto id = ContentKey::TryParseBase(key, "dialog");
    return id ? ById(*id) : ByKey(key);
}

std::optional<int> DialogFile::NumberInFileOf(std::string_view key)
{
    if (const auto id = ContentKey::TryParseBase(key, "dialog"))
        return id;
    // "base:ddx:dial_z13:14835"
    const std::size_t colon = key.rfind(':');
    const auto isDigit = [&](std::size_t place) { return key[place] >= '0' && key[place] <= '9'; };
    // The check for `colon < 2` comes first, as isDigit would otherwise read before the key's
    // start.
    if (colon == key.npos || colon < 2 || !isDigit(colon - 2) || !isDigit(colon - 1))
        return {};
    return ((key[colon - 2] - '0') * 10 + key[colon - 1] - '0') * DialogsInFile;
}

} // namespace Quillmere
