#pragma once

#include "engine/base/Stream.hpp"

#include <functional>
#include <string>

namespace Quillmere {

struct FolderEntry {
    Path Place;
    std::string Name;
    bool IsFolder = false;

    bool IsHidden() const { return Name.starts_with('.'); }
};

namespace FolderEntries {

/// A path as readable text, even when its bytes are no valid text.
std::string TextOf(const Path& path);

/// Lists a folder: folders before files, in alphabetical order, hidden entries at the end. Throws AccessDenied or
/// InputOutput.
std::vector<FolderEntry> Read(const Path& folder, const std::function<bool(const FolderEntry&)>& filter = {});

} // namespace FolderEntries

} // namespace Quillmere
