/*
 * Adds one target for every record type that the extractor factory knows, seeded with the made-up
 * game's files of that type. GameFiles writes that game to a folder and reads each recognized file
 * back through the resource provider; AddRecords then matches files to types by the address of the
 * type.
 */
#include "tools/fuzz/Records.hpp"

#include "engine/base/BinaryReader.hpp"
#include "game/records/cutscenes/AnimationResource.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "sample/writer/GameFiles.hpp"
#include "tests/support/TestFolder.hpp"
#include "tools/fuzz/Fuzz.hpp"

namespace Quillmere::Fuzz {

namespace {
/// The made-up game's files by the record that they hold, and by name.
std::map<const RecordType*, std::map<std::string, Data>> GameFiles()
{
    const TestFolder folder;
    Sample::MakeGame(Sample::SampleSources()).WriteTo(folder);
    const auto provider = ResourceProviderFactory::CreateResourceProvider(folder);
    std::vector<std::string> names;
    const auto archived = provider->GetDictionary();
    for (const auto& [name, location] : archived)
        names.push_back(name);
    // Files that lie loose in the folder count as well. A name that is also in the archive comes
    // up twice, but the map keeps one entry for it.
    for (const auto& file : std::filesystem::directory_iterator(folder))
        names.push_back(file.path().filename());

    std::map<const RecordType*, std::map<std::string, Data>> files;
    for (const std::string& name : names) {
        if (const RecordType* type = ExtractorFactory::FindByFile(name)) {
            Stream stream = provider->GetResourceStream(name);
            // Copies the whole content, because the folder is only needed while this function
            // runs.
            files[type][name] = BinaryReader(stream).Bytes(static_cast<std::uint64_t>(stream.Length()));
        }
    }
    return files;
}
} // namespace

void AddRecords()
{
    auto files = GameFiles();
    for (const RecordType& type : ExtractorFactory::RecordTypes()) {
        std::string name = "Z01.DAT"; // some decoders read the numbers in the name
        std::vector<Data> seeds;
        // Without files of this type, the default name stays and there are no seeds; with several,
        // the last name in sorted order is used for all inputs.
        for (auto& [file, data] : files[&type]) {
            name = file;
            seeds.push_back(std::move(data));
        }
        // Has to come before the seeds are moved into the target below; this call gets a copy.
        if (type.Record == TypeOf<AnimationResource>())
            AddCutScenes(seeds);
        AllTargets().push_back({
            .name = std::string(type.Record.name),
            .run =
                [&type, name](std::span<const std::byte> data) {
                    // The target holds a reference to the type, so the factory's list must outlive
                    // it.
                    Stream stream = Stream::Over(data);
                    type.Extract(name, stream);
                },
            .seeds = std::move(seeds),
        });
    }
}

} // namespace Quillmere::Fuzz
