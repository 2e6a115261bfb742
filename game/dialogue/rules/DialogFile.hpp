#pragma once

#include "game/records/dialogue/Dialog.hpp"

#include <unordered_map>

namespace Quillmere {

using DialogEntryPtr = std::shared_ptr<const DialogEntry>;

inline constexpr int DialogsInFile = 100000; // dialogue 2000023 is in DIAL_Z20.DDX

/// A file of dialogues. An entry keeps the whole file in memory.
class DialogFile {
public:
    explicit DialogFile(std::shared_ptr<const Dialog> dialog);

    const std::shared_ptr<const Dialog>& Records() const { return _dialog; }

    // Each returns null when there is no such entry.
    DialogEntryPtr ById(std::int64_t id) const;
    DialogEntryPtr ByKey(const std::string& key) const;
    DialogEntryPtr ByOffset(int offset) const;

    /// The key may also contain the entry's number: "base:dialog:2000023".
    DialogEntryPtr ByAnyKey(const std::string& key) const;
    /// With this number, LoadDialog loads the key's file: 1300000 for "base:ddx:dial_z13:14835".
    static std::optional<int> NumberInFileOf(std::string_view key);

private:
    template <class Index, class Name>
    DialogEntryPtr Find(const Index& index, const Name& name) const;

    std::shared_ptr<const Dialog> _dialog;
    std::unordered_map<std::int64_t, const DialogEntry*> _byId;
    std::unordered_map<std::string_view, const DialogEntry*> _byKey;
    std::unordered_map<int, const DialogEntry*> _byOffset;
};
using DialogFilePtr = std::shared_ptr<const DialogFile>;

} // namespace Quillmere
