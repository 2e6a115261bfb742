#pragma once

#include "engine/base/Stream.hpp"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Quillmere {

/// Finds files of languages and mods that replace those of the old game. All folders are listed once, at the beginning.
/// Only in the developers' own folder are later files found, too.
class OverrideFiles {
public:
    /// The strongest folder comes first: its files replace those of the others. `developers` may be one of them.
    explicit OverrideFiles(std::vector<Path> roots, const Path& developers = {});

    bool HasRoots() const { return !_roots.empty(); }
    /// Finds a file by possible names, in any letter case. The strongest folder counts before the order of names.
    std::optional<Path> Find(const std::vector<std::string>& names) const;
    /// The files of this name in all folders, that of the weakest folder first.
    std::vector<Path> FindAll(std::string_view name) const;
    /// Forgets a file that can't be used, so that the next one of its name is found.
    void Skip(const Path& file);
    /// All names, in small letters: "scx/options0.png".
    std::vector<std::string> Names() const;

private:
    struct File {
        std::size_t Root = 0; // the folder's index in _roots
        Path Where;
    };

    void Add(std::size_t root);
    std::optional<Path> FindNew(const std::vector<std::string>& names) const;

    std::vector<Path> _roots;
    std::size_t _developers = 0; // the place of the developers' folder in _roots; their number when it isn't there
    std::unordered_map<std::string, std::vector<File>> _files; // keys in small letters; the strongest folder first
    std::map<Path, std::filesystem::file_time_type> _skipped;  // unusable files, and when they were changed last
};

} // namespace Quillmere
