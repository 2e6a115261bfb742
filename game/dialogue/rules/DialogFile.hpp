#pragma once

#include "game/records/dialogue/Dialog.hpp"

#include <unordered_map>

namespace Quillmere {

using DialogEntryPtr = std::shared_ptr<const DialogEntry>;

inline constexpr int DialogsInFile = 100000; // 2000023 is in the twentieth file

/// A file of dialogues in which entries are found at once. What it gives keeps the whole file.
class DialogFile {
public:
    explicit DialogFile(std::shared_ptr<const Dialog> dialog);

    const std::shared_ptr<const Dialog>& Records() const { return _dialog; }

    // Null when there is none.
    DialogEntryPtr ById(std::int64_t id) const;
    DialogEntryPtr ByKey(const std::string& key) const;
    DialogEntryPtr ByOffset(int offset) const;

    /// By a key, or by a number in the form of a key: "base:dialog:2000023".
    DialogEntryPtr ByAnyKey(const std::string& key) const;
    /// A dialogue's number in the file that such a key leads to.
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
