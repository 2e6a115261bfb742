/*
 * Decodes one file of the game, in a folder or on its own, and prints it as text. TypeFor settles
 * the record type first, and the decoder follows from that. An Error on the way ends with a line
 * on stderr and status 1, but wrong use is thrown outside the try block and goes to the caller.
 */
#include "engine/base/Errors.hpp"
#include "game/resources/BuiltInResources.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tools/dev/Command.hpp"

#include <boost/core/demangle.hpp>

using namespace Quillmere;

namespace {
const TypeInfo& TypeFor(const std::string& file, std::span<const std::string> named)
{
    // A type named by the user goes before what the file name suggests, and an unknown one is an
    // error, not a reason to guess.
    if (!named.empty()) {
        if (const RecordType* type = ExtractorFactory::FindByName(named[0]))
            return type->Record;
        throw Errors::NotFound(fmt::format("No decoder makes a record called '{}'.", named[0]));
    }
    if (const TypeInfo* record = BuiltInResources::RecordOf(file))
        return *record;
    if (const RecordType* type = ExtractorFactory::FindByFile(file))
        return type->Record;
    throw Errors::NotFound(fmt::format("It isn't known what '{}' holds; name a record type.", file));
}

std::shared_ptr<void> Decode(const TypeInfo& record, const Path& file)
{
    Stream stream = Stream::Open(file);
    return ExtractorFactory::GetExtractor(record).Extract(file.filename().string(), stream);
}

/// "InvalidData", without its namespace.
std::string KindOf(const Error& error)
{
    const std::string name = boost::core::demangle(typeid(error).name());
    // Without a colon, rfind gives npos, and npos + 1 wraps round to 0, so the whole name is kept.
    return name.substr(name.rfind(':') + 1);
}
} // namespace

COMMAND(Dump, "dump", "(FOLDER NAME.EXT | FOLDER SOUND | FILE) [RecordType]",
        "prints an old file or sound as the record that it contains")
{
    const bool isInFolder = !arguments.empty() && std::filesystem::is_directory(arguments[0]);
    // Tells where the optional type stands: "FOLDER Z01.PAL" has two names, so subspan(2) is empty
    // and TypeFor must find the type by the file.
    const std::size_t names = isInFolder ? 2 : 1;
    if (arguments.size() < names || arguments.size() > names + 1)
        throw Tools::WrongUse();
    try {
        if (!std::filesystem::exists(arguments[0]))
            throw Errors::NotFound(fmt::format("There is no file or folder '{}'.", arguments[0]));
        const std::string file = Path(arguments[names - 1]).filename();
        const TypeInfo& type = TypeFor(file, arguments.subspan(names));
        const auto record = isInFolder
                                ? ResourceProviderFactory::CreateResourceProvider(arguments[0])->GetResource(type, file)
                                : Decode(type, arguments[0]);
        fmt::print("{}\n", type.Write(record.get()).Write());
        return 0;
    } catch (const Error& error) {
        fmt::print(stderr, "{}: {}\n", KindOf(error), error.what());
        return 1;
    }
}
