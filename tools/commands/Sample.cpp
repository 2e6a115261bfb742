#include "sample/writer/GameFiles.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

COMMAND(Sample, "sample", "FOLDER", "writes the made-up copy of the old game")
{
    if (arguments.size() != 1)
        throw Tools::WrongUse();
    Sample::MakeGame(Sample::SampleSources()).WriteTo(arguments[0]);
    return 0;
}
