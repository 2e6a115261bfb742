#include "sample/writer/GameFiles.hpp"

namespace Quillmere::Sample {

Path SourceFolder()
{
    return QUILLMERE_SAMPLE_FOLDER;
}

} // namespace Quillmere::Sample
