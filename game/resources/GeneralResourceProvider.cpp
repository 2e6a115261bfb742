#include "game/resources/GeneralResourceProvider.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/resources/BuiltInResources.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/books/BookParchment.hpp"

namespace Quillmere {

namespace {
/// Names are filled up with zeros. Blanks belong to them.
std::string ReadName(BinaryReader& reader)
{
    std::string name = Cp437Encoding::Decode(reader.Bytes(GeneralResourceProvider::FileNameLength));
    name.erase(0, name.find_first_not_of('\0'));
    name.erase(name.find_last_not_of('\0') + 1);
    return Upper(name);
}

std::map<std::string, ArchiveLocation> ReadIndex(const Data& data)
{
    std::map<std::string, ArchiveLocation> index;
    Stream archive = Stream::Over(data);
    BinaryReader reader(archive);
    while (!reader.AtEnd()) {
        const std::string name = ReadName(reader);
        const std::uint32_t size = reader.U32();
        if (!index.emplace(name, ArchiveLocation{archive.Position(), size}).second)
            throw Errors::DuplicateKey(
                fmt::format("{} holds '{}' twice.", GeneralResourceProvider::ResourceFileName, name));
        reader.Skip(size);
    }
    return index;
}
} // namespace

GeneralResourceProvider::GeneralResourceProvider(Path gameDirectory)
    : _gameDirectory(std::move(gameDirectory)),
      _archive(
          ReadArchive(GameFolder::Find(_gameDirectory, ResourceFileName).value_or(_gameDirectory / ResourceFileName))),
      _dictionary(ReadIndex(_archive))
{
}

Data GeneralResourceProvider::ReadArchive(const Path& filePath)
{
    constexpr std::uint64_t most = 1 << 30;
    return ReadFile(filePath, most);
}

Stream GeneralResourceProvider::GetResourceStream(const Data& archive, const ArchiveLocation& entry)
{
    Stream all = Stream::Over(archive);
    all.Seek(entry.Offset);
    return Stream(BinaryReader(all).Bytes(entry.Size));
}

bool GeneralResourceProvider::CanProvideResource(std::string_view resourceId) const
{
    if (BuiltInResources::RecordOf(resourceId))
        return true;
    if (BookParchment::IsVariant(resourceId))
        return CanProvideResource(BookParchment::Source);
    return GameFolder::Find(_gameDirectory, resourceId) || _dictionary.contains(Upper(resourceId));
}

Stream GeneralResourceProvider::GetResourceStream(std::string_view resourceId) const
{
    if (const auto looseFile = GameFolder::Find(_gameDirectory, resourceId))
        return Stream::Open(*looseFile);
    if (const auto entry = _dictionary.find(Upper(resourceId)); entry != _dictionary.end())
        return GetResourceStream(_archive, entry->second);
    throw Errors::NotFound(fmt::format("Resource {} not found.", resourceId));
}

std::map<std::string, ArchiveLocation> GeneralResourceProvider::GetDictionary(std::optional<Kind> type) const
{
    if (type && *type != Kind::General)
        throw Errors::Argument(
            "type", fmt::format("Invalid resource type: {}. Expected: {}", ToText(*type), ToText(Kind::General)));
    return _dictionary;
}

std::shared_ptr<void> GeneralResourceProvider::GetResource(const TypeInfo& record, std::string_view resourceId) const
{
    if (auto builtIn = BuiltInResources::Build(record, resourceId, *this))
        return builtIn;
    if (BookParchment::IsVariant(resourceId)) {
        if (record != TypeOf<BackgroundImage>())
            throw Errors::TypeMismatch(fmt::format("{} is no {}.", resourceId, record.name));
        const auto source = GetResource<BackgroundImage>(BookParchment::Source);
        return std::make_shared<BackgroundImage>(BookParchment::Build(resourceId, *source));
    }
    const RecordType& extractor = ExtractorFactory::GetExtractor(record);
    Stream stream = GetResourceStream(resourceId);
    return extractor.Extract(resourceId, stream);
}

} // namespace Quillmere
