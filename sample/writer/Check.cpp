#include "sample/writer/Check.hpp"

#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/ResourceProviderFactory.hpp"

namespace Quillmere::Sample {

namespace {

std::vector<Check>& AllChecks()
{
    static std::vector<Check> checks;
    return checks;
}

std::map<const TypeInfo*, std::function<Data(const void*)>>& Encoders()
{
    static std::map<const TypeInfo*, std::function<Data(const void*)>> encoders;
    return encoders;
}

/// Reads a file, writes it again, and says what is wrong with it. Empty when nothing is.
std::string FaultOf(const IResourceProvider& files, const std::string& name)
{
    const RecordType* type = ExtractorFactory::FindByFile(name);
    if (!type)
        return "the game knows no such file";
    const auto encoder = Encoders().find(&type->Record);
    if (encoder == Encoders().end())
        return fmt::format("nobody has said how a {} is written", type->Record.name);
    Stream stored = files.GetResourceStream(name);
    Data before(static_cast<std::size_t>(stored.Length()));
    stored.ReadExactly(before);
    const Data after = encoder->second(files.GetResource(type->Record, name).get());
    if (after == before)
        return {};
    const auto differs = std::mismatch(before.begin(), before.end(), after.begin(), after.end()).first;
    return fmt::format("written again it differs from byte {} on, with {} bytes instead of {}",
                       differs - before.begin(), after.size(), before.size());
}

} // namespace

Findings CheckFolder(const Path& path)
{
    const CheckedFolder folder{path, ResourceProviderFactory::CreateResourceProvider(path)};
    Findings found;
    for (const auto& [name, place] : folder.files->GetDictionary()) {
        std::string fault;
        try {
            fault = FaultOf(*folder.files, name);
        } catch (const std::exception& error) {
            fault = error.what();
        }
        if (!fault.empty())
            found.faults.push_back(name + ": " + fault);
    }
    for (const Check check : AllChecks())
        check(folder, found);
    std::sort(found.faults.begin(), found.faults.end());
    std::sort(found.plain.begin(), found.plain.end());
    return found;
}

CheckAdded::CheckAdded(Check check)
{
    AllChecks().push_back(check);
}

EncoderAdded::EncoderAdded(const TypeInfo& record, std::function<Data(const void*)> encode)
{
    Encoders().emplace(&record, std::move(encode));
}

} // namespace Quillmere::Sample
