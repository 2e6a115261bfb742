#include "game/resources/GeneralResourceProvider.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"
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

std::map<std::string, ArchiveLocation> ReadIndex(const Path& file)
{
    std::map<std::string, ArchiveLocation> index;
    Stream archive = Stream::Open(file);
    BinaryReader reader(archive);
    while (!reader.AtEnd()) {
        const std::string name = ReadName(reader);
        const std::uint32_t size = reader.U32();
        if (!index.emplace(name, ArchiveLocation{archive.Position(), size}).second)
            throw Errors::DuplicateKey(fmt::format("{} holds '{}' twice.", file.string(), name));
        reader.Skip(size);
    }
    return index;
}
} // namespace

GeneralResourceProvider::GeneralResourceProvider(Path gameDirectory)
    : _gameDirectory(std::move(gameDirectory)),
      _resourceFilePath(GameFolder::Find(_gameDirectory, ResourceFileName).value_or(_gameDirectory / ResourceFileName)),
      _dictionary(ReadIndex(_resourceFilePath))
{
}

Stream GeneralResourceProvider::GetResourceStream(const Path& filePath, std::int64_t offset, std::uint32_t size)
{
    Stream archive = Stream::Open(filePath);
    archive.Seek(offset);
    return Stream(BinaryReader(archive).Bytes(size));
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
        return GetResourceStream(_resourceFilePath, entry->second.Offset, entry->second.Size);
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
