#pragma once

#include "engine/base/Stream.hpp"

#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Quillmere {

/// Finds files of languages and mods that replace those of the old game. Files that are added after the start are found
/// only in the developers' folder.
class OverrideFiles {
public:
    /// The first folder is the strongest: its files replace those of the others. `developers` may be one of `roots`.
    explicit OverrideFiles(std::vector<Path> roots, const Path& developers = {});

    bool HasRoots() const { return !_roots.empty(); }
    /// Finds a file with one of the names, in any letter case. The strongest folder wins, then the earliest name.
    std::optional<Path> Find(const std::vector<std::string>& names) const;
    /// The files of this name in all folders, that of the weakest folder first.
    std::vector<Path> FindAll(std::string_view name) const;
    /// Forgets a file that can't be used, so that the next one of its name is found. In the developers' folder it
    /// counts again once it has changed.
    void Skip(const Path& file);
    /// All names, in small letters: "scx/options0.png".
    std::vector<std::string> Names() const;

    /// When a file was changed last, and the document beside it that tells a picture's size.
    using Changes = std::array<std::filesystem::file_time_type, 2>;
    static Changes ChangesOf(Path file);

private:
    struct File {
        std::size_t Root = 0;
        Path Where;
    };

    void Add(std::size_t root);
    std::optional<Path> FindNew(const std::vector<std::string>& names) const;

    std::vector<Path> _roots;
    std::size_t _developers = 0; // the index of the developers' folder in _roots; _roots.size() for none
    std::unordered_map<std::string, std::vector<File>> _files; // keys in small letters; the strongest folder first
    std::map<Path, Changes> _skipped;                          // unusable files
};

} // namespace Quillmere
