/*
 * Builds the sample game in memory and writes it to the folder; the extras come from the same
 * files and go to a place derived from that folder.
 */
#include "game/core/saves/TestSaves.hpp"
#include "sample/sold/Sold.hpp"
#include "sample/writer/GameFiles.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

COMMAND(Sample, "sample", "FOLDER [extras]",
        "writes the made-up copy of the old game; with 'extras' also saves, mods and the packages in which it "
        "is sold, beside it")
{
    // A second word other than 'extras' is refused, not ignored.
    const bool extras = arguments.size() == 2 && arguments[1] == "extras";
    if (arguments.size() != 1 && !extras)
        throw Tools::WrongUse();
    const auto files = Sample::MakeGame(Sample::SampleSources());
    files.WriteTo(arguments[0]);
    if (extras) {
        const Path beside = TestSaves::ExtrasOf(arguments[0]);
        files.WriteExtrasTo(beside);
        files.WriteModsTo(beside / "Mods");
        Sample::WriteSold(arguments[0], beside / "Sold");
    }
    return 0;
}
