/*
 * Gives the folder named by the macro QUILLMERE_SAMPLE_FOLDER, fixed at compile time.
 */
#include "sample/writer/SourceFolder.hpp"

namespace Quillmere::Sample {

std::filesystem::path SourceFolder()
{
    return QUILLMERE_SAMPLE_FOLDER;
}

} // namespace Quillmere::Sample
