#pragma once

#include "engine/base/Stream.hpp"

#include <string>
#include <string_view>
#include <unordered_map>

namespace Quillmere {

/// What lies in the folders that are laid over the old game: a language, the developers' own, mods. They are listed
/// once, so that asking costs next to nothing.
class OverrideFiles {
public:
    /// The strongest folder first.
    explicit OverrideFiles(std::vector<Path> roots);

    bool HasRoots() const { return !_roots.empty(); }
    /// The strongest file of a name such as "SCX/OPTIONS0.png", in any letter case. Null when there is none.
    const Path* Find(std::string_view name) const;
    /// The same name in all folders, the weakest first.
    std::vector<Path> FindAll(std::string_view name) const;
    /// Forgets a file that can't be used, so that the next one of its name is found.
    void Skip(const Path& file);
    /// Names that begin so, in small letters.
    std::vector<std::string> NamesBelow(std::string_view folder) const;

private:
    void Add(const Path& root);

    std::vector<Path> _roots;
    std::unordered_map<std::string, std::vector<Path>> _files; // by their names in small letters; the strongest first
};

} // namespace Quillmere
