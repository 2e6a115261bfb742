/*
 * Lists the files of a game folder by name, both those in its archives and those lying loose
 * beside them. One map holds the sizes, which sorts the list and keeps each name once.
 */
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

COMMAND(Ls, "ls", "FOLDER", "lists the old files and sounds of a game folder: size, name, record")
{
    if (arguments.size() != 1)
        throw Tools::WrongUse();
    const Path folder = arguments[0];

    std::map<std::string, std::uint64_t> sizes;
    const auto archived = ResourceProviderFactory::CreateResourceProvider(folder)->GetDictionary();
    for (const auto& [name, location] : archived)
        sizes[name] = location.Size;
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        const std::string name = file.path().filename();
        if (file.is_regular_file() && ExtractorFactory::FindByFile(name))
            sizes[name] = file.file_size(); // a loose file takes the place of an archived one
    }
    for (const auto& [name, size] : sizes) {
        // Archived files are listed even if no record type is known for them, with a dash; loose
        // ones without a type were left out above.
        const RecordType* type = ExtractorFactory::FindByFile(name);
        fmt::print("{:>9}  {:<13} {}\n", size, name, type ? type->Record.name : "-");
    }
    return 0;
}
