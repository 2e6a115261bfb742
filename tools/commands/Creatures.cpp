/*
 * Exports one creature, a set or all of them as packages, and prints for each folder whether it is
 * new or was there already.
 */
#include "engine/base/Errors.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/creatures/CreatureExporter.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

COMMAND(Creatures, "creatures", "FOLDER (NUMBER | SET | all) OUT [--rgba | --by-reference]",
        "writes creatures as packages, ready to be repainted")
{
    using enum CreatureExporter::Pixels;
    if (arguments.size() < 3)
        throw Tools::WrongUse();
    auto pixels = Indexed;
    for (const std::string& option : arguments.subspan(3)) {
        // Tested before the spelling, so anything after the first option ends here, even the same
        // option again. This relies on no option setting Indexed.
        if (pixels != Indexed)
            throw Errors::Argument("pixels",
                                   "A by-reference package is indexed: --rgba and --by-reference do not combine.");
        if (option != "--rgba" && option != "--by-reference")
            throw Tools::WrongUse();
        pixels = option == "--rgba" ? Rgba : ByReference;
    }
    const auto files = ResourceProviderFactory::CreateResourceProvider(arguments[0]);
    for (const auto& [folder, isNew] : CreatureExporter::Export(*files, arguments[1], arguments[2], pixels))
        fmt::print("{}{}\n", folder.string(), isNew ? "" : " is there already, and stays as it is");
    return 0;
}
