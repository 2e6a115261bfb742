#pragma once

#include <filesystem>

namespace Quillmere::Sample {

/// Where the made-up game's readable sources lie: the folder sample/ that this program was built from.
std::filesystem::path SourceFolder();

} // namespace Quillmere::Sample
