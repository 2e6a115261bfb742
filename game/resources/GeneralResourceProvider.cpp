/*
 * Finds the files of a game folder by name and hands them out raw or decoded. The constructor
 * lists the folder, loads the whole archive into memory and indexes it; after that the lists stay
 * as they are. Raw bytes come from the kept copies first, then from the loose files, then from the
 * archive. Decoding tries the built-in records and the parchment variants before it picks an
 * extractor and opens the stream.
 */
#include "game/resources/GeneralResourceProvider.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/BuiltInResources.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/resources/books/BookParchment.hpp"
#include "game/resources/creatures/CombatAffinityReader.hpp"

namespace Quillmere {

namespace {
// An entry is a name of 13 bytes, a size of 4 bytes and then the data. So the data of the first
// entry begin at 17, and if there are 100 bytes of them, the next name begins at 117.
std::map<std::string, ArchiveLocation> ReadIndex(const Data& data)
{
    std::map<std::string, ArchiveLocation> index;
    Stream archive = Stream::Over(data);
    BinaryReader reader(archive);
    while (!reader.AtEnd()) {
        const std::string name = Upper(ReadFixedString(reader, GeneralResourceProvider::FileNameLength));
        const std::uint32_t size = reader.U32();
        const bool isFilling = name.empty(); // of zeros, at the end
        // The position is that of the data, because name and size have already been read. emplace
        // doesn't replace, so the first entry of a name stays.
        if (!isFilling && !index.emplace(name, ArchiveLocation{archive.Position(), size}).second)
            LeaveOut(GeneralResourceProvider::ResourceFileName, "a second " + name, "the first one counts");
        reader.Skip(size);
    }
    return index;
}

std::map<std::string, Path> ListFiles(const Path& folder)
{
    std::map<std::string, Path> files;
    std::error_code error;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        // This error code is separate from the loop's: a file whose state can't be read is passed
        // over, while an error in the other one ends the list.
        std::error_code unknown;
        if (!entry->is_regular_file(unknown))
            continue;
        Path& known = files[Upper(entry->path().filename().string())];
        if (known.empty() || entry->path() < known) // if names differ only in case, prefers capitals
            known = entry->path();
    }
    return files;
}

/// The name in capitals, without folders.
std::string FileNameOf(std::string_view resourceId)
{
    return Upper(Path(resourceId).filename().string());
}
} // namespace

// The members are set up in the order in which the class declares them, so _archive is loaded
// before ReadIndex goes through it. When the archive isn't found, the plain path is passed on and
// reading it fails.
GeneralResourceProvider::GeneralResourceProvider(const Path& gameDirectory)
    : _looseFiles(ListFiles(gameDirectory)),
      _archive(
          ReadArchive(GameFolder::Find(gameDirectory, ResourceFileName).value_or(gameDirectory / ResourceFileName))),
      _dictionary(ReadIndex(_archive))
{
    constexpr std::string_view newGame = "STARTUP.GAM";
    if (const auto file = GameFolder::Find(gameDirectory, newGame))
        _kept.emplace(newGame, ReadArchive(*file));
    for (const auto& [name, file] : _looseFiles) {
        if (!CombatAffinityReader::IsProgram(name))
            continue;
        // The first program that loads wins, in the order of the file names, since emplace leaves
        // an existing entry alone.
        if (auto program = CombatAffinityReader::TryLoad(file))
            _kept.emplace(CombatAffinityTables::ResourceId, *std::move(program));
    }
}

Data GeneralResourceProvider::ReadArchive(const Path& filePath)
{
    return ReadFile(filePath, GameFolder::MostBytes);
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
    return _looseFiles.contains(FileNameOf(resourceId)) || _dictionary.contains(Upper(resourceId));
}

Stream GeneralResourceProvider::GetResourceStream(std::string_view resourceId) const
{
    // Folders are cut off only for the kept and the loose files; the archive is searched by the
    // whole id.
    const std::string name = FileNameOf(resourceId);
    if (const auto kept = _kept.find(name); kept != _kept.end())
        return Stream(Data(kept->second));
    if (const auto looseFile = _looseFiles.find(name); looseFile != _looseFiles.end())
        return Stream::Open(looseFile->second);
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
    // The extractor is looked up before the file is opened, so a type without one is reported even
    // if the file is missing as well.
    const RecordType& extractor = ExtractorFactory::GetExtractor(record);
    Stream stream = GetResourceStream(resourceId);
    return extractor.Extract(resourceId, stream);
}

} // namespace Quillmere
