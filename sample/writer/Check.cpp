#include "sample/writer/Check.hpp"

#include "game/records/screens/UserInterface.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/GeneralResourceProvider.hpp"
#include "game/resources/ResourceProviderFactory.hpp"

#include <set>

namespace Quillmere::Sample {

namespace {

std::vector<Check>& AllChecks()
{
    static std::vector<Check> checks;
    return checks;
}

std::map<const TypeInfo*, Encoder>& Encoders()
{
    static std::map<const TypeInfo*, Encoder> encoders;
    return encoders;
}

/// Says where the bytes differ. Empty when they don't.
std::string Difference(std::string_view written, const Data& before, const Data& after)
{
    if (after == before)
        return {};
    const auto differs = std::mismatch(before.begin(), before.end(), after.begin(), after.end()).first;
    return fmt::format("{} it differs from byte {} on, with {} bytes instead of {}", written, differs - before.begin(),
                       after.size(), before.size());
}

/// Reads a file and writes it again. Returns what is wrong, or an empty text. The first file of each kind also goes
/// through its JSON document.
std::string FaultOf(const IResourceProvider& files, const std::string& name, std::set<const TypeInfo*>& kinds)
{
    const RecordType* type = ExtractorFactory::FindByFile(name);
    if (!type && name.ends_with(".DAT")) // templates of screens may have any name
        type = &ExtractorFactory::GetExtractor(TypeOf<UserInterface>());
    if (!type)
        return "the game knows no such file";
    const auto encoder = Encoders().find(&type->Record);
    if (encoder == Encoders().end())
        return fmt::format("nobody has said how a {} is written", type->Record.name);
    Stream stored = files.GetResourceStream(name);
    Data before(static_cast<std::size_t>(stored.Length()));
    stored.ReadExactly(before);
    const auto record = files.GetResource(type->Record, name);
    std::string fault = Difference("written again", before, encoder->second.encode(record.get()));
    if (fault.empty() && kinds.insert(&type->Record).second)
        fault = Difference("written from its document", before, encoder->second.encodeDocument(record.get()));
    return fault;
}

} // namespace

Findings CheckFolder(const Path& path)
{
    const CheckedFolder folder{path, ResourceProviderFactory::CreateResourceProvider(path)};
    Findings found;
    std::set<const TypeInfo*> kinds;
    for (const auto& [name, place] : folder.files->GetDictionary()) {
        std::string fault;
        try {
            fault = FaultOf(*folder.files, name, kinds);
        } catch (const std::exception& error) {
            fault = error.what();
        }
        if (!fault.empty())
            found.faults.push_back(name + ": " + fault);
    }
    for (const Check check : AllChecks()) {
        try {
            check(folder, found);
        } catch (const std::exception& error) { // such as a file that isn't there
            found.faults.push_back(error.what());
        }
    }
    std::sort(found.faults.begin(), found.faults.end());
    std::sort(found.plain.begin(), found.plain.end());
    return found;
}

bool IsMadeUp(const Path& folder)
{
    // The old game calls no template so. ./play looks for this name, too.
    constexpr std::string_view ourOwn = "REQ_SMP1.DAT";
    return GeneralResourceProvider(folder).CanProvideResource(ourOwn);
}

CheckAdded::CheckAdded(Check check)
{
    AllChecks().push_back(check);
}

EncoderAdded::EncoderAdded(const TypeInfo& record, Encoder encoder)
{
    Encoders().emplace(&record, std::move(encoder));
}

} // namespace Quillmere::Sample
