/*
 * Examines and changes resource keys purely as text, without looking for files.
 */
#include "game/assets/ResourceFilename.hpp"

#include "engine/base/Text.hpp"

namespace Quillmere {

std::string ResourceFilename::NormalizeImageExtension(std::string_view filename)
{
    std::string name(filename);
    constexpr std::size_t length = 4;
    if (name.size() < length)
        return name;
    const std::string_view extension = filename.substr(name.size() - length);
    // Only the last letter changes, and it keeps its case: "A.SCR" becomes "A.SCX". With a suffix
    // such as "#3" the extension isn't at the end, and the name stays as it is.
    if (SameIgnoringCase(extension, ".scr") || SameIgnoringCase(extension, ".bmp"))
        name.back() = name.back() >= 'a' ? 'x' : 'X';
    return name;
}

bool ResourceFilename::IsBuiltInAddress(std::string_view key)
{
    const std::size_t slash = key.rfind('/');
    if (slash == key.npos || key.find('#') != key.npos)
        return false;
    const std::string_view file = key.substr(slash + 1);
    const std::size_t dot = file.rfind('.');
    return dot == file.npos || dot + 1 == file.size();
}

} // namespace Quillmere
