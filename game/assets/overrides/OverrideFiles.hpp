#pragma once

#include "engine/base/Stream.hpp"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Quillmere {

/// The files in folders that are laid over the old game: a language, the developers' own, mods. They are listed once,
/// so that asking costs next to nothing. Only in the developers' own a file may appear later.
class OverrideFiles {
public:
    /// The strongest folder comes first. `developers` is their own one, if it is among them.
    explicit OverrideFiles(std::vector<Path> roots, const Path& developers = {});

    bool HasRoots() const { return !_roots.empty(); }
    /// The strongest folder's file of names such as "SCX/OPTIONS0.png", in any letter case. Where it has several, the
    /// first name counts.
    std::optional<Path> Find(const std::vector<std::string>& names) const;
    /// All folders' files of that name, the weakest first.
    std::vector<Path> FindAll(std::string_view name) const;
    /// Forgets a file that can't be used, so that the next one of its name is found.
    void Skip(const Path& file);
    /// All names, in small letters.
    std::vector<std::string> Names() const;

private:
    struct File {
        std::size_t Root = 0; // the folder's place among them
        Path Where;
    };

    void Add(std::size_t root);
    std::optional<Path> FindNew(const std::vector<std::string>& names) const;

    std::vector<Path> _roots;
    std::size_t _developers = 0; // the place of their folder; behind all when there is none
    std::unordered_map<std::string, std::vector<File>> _files; // by their names in small letters; the strongest first
    std::map<Path, std::filesystem::file_time_type> _skipped;  // until they are changed
};

} // namespace Quillmere
