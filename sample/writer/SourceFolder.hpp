#pragma once

#include <filesystem>

namespace Quillmere::Sample {

/// The folder sample/ from which this program was built, with the readable sources of the made-up game.
std::filesystem::path SourceFolder();

} // namespace Quillmere::Sample
