#include "tests/support/SampleGame.hpp"

#include "sample/writer/GameFiles.hpp"
#include "tests/support/TestFolder.hpp"

namespace Quillmere {

const Path& SampleGame()
{
    struct Written : TestFolder {
        Written() { Sample::MakeGame(Sample::SampleSources()).WriteTo(*this); }
    };
    static const Written folder;
    return folder;
}

} // namespace Quillmere
