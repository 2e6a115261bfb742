#pragma once

#include "engine/base/Stream.hpp"

#include <functional>
#include <string>

namespace Quillmere {

/// A file or a folder that the player may choose.
struct FolderEntry {
    Path Place;
    std::string Name; // as text, whatever the bytes of the path are
    bool IsFolder = false;

    bool IsHidden() const { return Name.starts_with('.'); }
};

namespace FolderEntries {

/// A path for the screen, also when its bytes are no text.
std::string TextOf(const Path& path);

/// What a folder holds, as one looks for it: folders before files, names in their alphabet, hidden things at the end.
/// Pipes, devices and links that lead nowhere are left out. Throws AccessDenied or InputOutput.
std::vector<FolderEntry> Read(const Path& folder, const std::function<bool(const FolderEntry&)>& filter = {});

} // namespace FolderEntries

} // namespace Quillmere
