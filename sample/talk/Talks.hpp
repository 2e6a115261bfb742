#pragma once

#include "game/records/dialogue/Dialog.hpp"
#include "game/resources/IResourceProvider.hpp"

#include <map>

namespace Quillmere::Sample {

/// All dialogues of a copy of the game.
class Talks {
public:
    explicit Talks(const IResourceProvider& files);

    /// Calls `see` with each entry, and its name for error texts.
    void ForEach(const std::function<void(const DialogEntry&, const std::string& name)>& see) const;

    /// Finds a dialogue by its number. Null when there is none.
    const DialogEntry* Find(int number) const;
    /// Finds an entry or a dialogue by its key, as branches and actions give it.
    const DialogEntry* Find(const std::string& key) const;

private:
    std::vector<std::shared_ptr<const Dialog>> _files;
    std::map<std::string, const DialogEntry*> _entries;
};

} // namespace Quillmere::Sample
