/*
 * Finds the sounds of the old game's archive and decodes them on request. The constructor reads
 * the archive into memory, builds an index from sound number to place and size, and then looks for
 * a table of names. Both dictionaries use the number in decimal digits as their key, which is also
 * the resource id that callers pass. GetResource cuts the sound's bytes out of the archive, has
 * AudioExtractor decode them anew on each call, and adds the name if there is one.
 */
#include "game/resources/sounds/AudioResourceProvider.hpp"

#include "engine/base/Errors.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/GeneralResourceProvider.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/resources/sounds/AudioExtractor.hpp"

namespace Quillmere {

namespace {

void ExpectTag(BinaryReader& reader, std::string_view expected)
{
    // The position in the message is the one after the tag, which has been read by then.
    if (const std::string tag = ReadTag(reader); tag != expected)
        throw Errors::InvalidData(
            fmt::format("Expected {} tag, got {} at position {:08X}", expected, tag, reader.Source().Position()));
}

/// The size of a sound, including its tag and size field.
std::uint32_t ReadSize(BinaryReader& reader, std::int64_t place)
{
    constexpr std::uint64_t tagAndSize = 8;
    reader.Source().Seek(place);
    if (const std::string tag = ReadTag(reader); tag != "DAT")
        throw Errors::InvalidData(fmt::format("Expected DAT tag at offset {}, got {}", place, tag));
    constexpr std::uint64_t most = std::numeric_limits<std::uint32_t>::max();
    // The sum is made in 64 bits and capped: a size field of 100 gives 108, while 0xFFFFFFFF would
    // wrap around to 7 in 32 bits.
    return static_cast<std::uint32_t>(std::min(reader.U32() + tagAndSize, most));
}

std::map<std::string, ArchiveLocation> ReadIndex(Stream& archive)
{
    BinaryReader reader(archive);
    ExpectTag(reader, "SND");
    reader.U32();
    ExpectTag(reader, "INF");
    reader.U32();
    reader.U16();
    const int count = reader.U16();
    reader.U8();
    // The whole table is read before the sounds, since ReadSize moves the reader away from it.
    // Sorting by place makes those visits run forward through the archive, and a multimap keeps
    // several sounds that share a place.
    std::multimap<std::int64_t, int> soundsByPlace;
    for (int i = 0; i < count; i++) {
        // Read in a statement of its own, because the order in which the arguments of a call are
        // evaluated isn't fixed.
        const int sound = reader.U16();
        soundsByPlace.emplace(reader.I32(), sound);
    }
    std::map<std::string, ArchiveLocation> index; // of two records for one sound the later one stays
    for (const auto& [place, sound] : soundsByPlace) {
        const std::string id = std::to_string(sound);
        ReadOrLeaveOut(AudioResourceProvider::ResourceFileName, "sound " + id, [&] {
            // If this throws, the index isn't touched, so a broken record adds no entry.
            const std::uint32_t size = ReadSize(reader, place);
            index[id] = {place, size};
        });
    }
    return index;
}

/// Reads the table of names near the end of the archive: the first one in the smallest piece that has one. Sounds may
/// contain its mark by chance, so only marks count that a whole table follows.
std::map<int, std::string> ReadNames(std::span<const std::byte> archive)
{
    constexpr std::string_view mark = "TAG:";
    std::size_t piece = 4096; // a smaller archive has no names
    std::string_view rest(reinterpret_cast<const char*>(archive.data()), archive.size() < piece ? 0 : archive.size());
    std::optional<std::map<int, std::string>> names;
    // Goes through the marks from the back. Each round cuts rest off at the mark just tried, so a
    // table is read only up to the mark behind it.
    for (std::size_t place; (place = rest.rfind(mark)) != rest.npos; rest = rest.substr(0, place)) {
        const std::size_t fromEnd = archive.size() - place;
        // With whole tables 1000, 3000 and 5000 bytes from the end, the second replaces the first,
        // as both lie in the last 4096 bytes; the third lies outside, so the search ends with the
        // second. If no table has been found yet, the piece doubles until it holds the mark.
        if (names && fromEnd > piece)
            break;
        while (fromEnd > piece)
            piece *= 2;
        Stream table = Stream::Over(std::as_bytes(std::span(rest.substr(place + mark.size()))));
        BinaryReader reader(table);
        try {
            names = ReadTags(reader);
        } catch (const Errors::EndOfStream&) {
            // Too few bytes follow for a table, so this mark is there by chance. An earlier result
            // in names stays, since the assignment never took place.
            continue;
        }
    }
    if (!names)
        throw Errors::InvalidData("There is no table of them.");
    return *std::move(names);
}

} // namespace

AudioResourceProvider::AudioResourceProvider(const Path& gameDirectory)
{
    const auto file = GameFolder::Find(gameDirectory, ResourceFileName);
    // Without the file both dictionaries stay empty, and CanProvideResource answers false for
    // every id.
    if (!file)
        return;
    _archive = GeneralResourceProvider::ReadArchive(*file);
    ReadOrLeaveOut(ResourceFileName, "all sounds", [this] {
        Stream archive = Stream::Over(_archive);
        _audioDictionary = ReadIndex(archive);
        // Sounds work without names, so these are read in a step of their own, after the index has
        // been stored.
        ReadOrLeaveOut(ResourceFileName, "the names of sounds", [this] {
            for (const auto& [sound, name] : ReadNames(_archive))
                _namesDictionary[std::to_string(sound)] = name;
        });
    });
}

bool AudioResourceProvider::CanProvideResource(std::string_view resourceId) const
{
    // The map compares std::string keys only, hence the copy of the view.
    return _audioDictionary.contains(std::string(resourceId));
}

Stream AudioResourceProvider::GetResourceStream(std::string_view resourceId) const
{
    const auto entry = _audioDictionary.find(std::string(resourceId));
    if (entry == _audioDictionary.end())
        throw Errors::NotFound(fmt::format("Audio resource {} not found.", resourceId));
    // The place in the index is that of the DAT tag, which AudioExtractor::Extract expects first.
    return GeneralResourceProvider::GetResourceStream(_archive, entry->second);
}

std::map<std::string, ArchiveLocation> AudioResourceProvider::GetDictionary(std::optional<Kind> type) const
{
    // No type at all is as good as Kind::Audio. Other kinds are an error rather than an empty
    // result.
    if (type && *type != Kind::Audio)
        throw Errors::Argument(
            "type", fmt::format("Invalid resource type: {}. Expected: {}", ToText(*type), ToText(Kind::Audio)));
    return _audioDictionary;
}

std::shared_ptr<void> AudioResourceProvider::GetResource(const TypeInfo& record, std::string_view resourceId) const
{
    // The result is a void pointer, which the caller has to cast back, so a request for another
    // record must fail here. The shared pointer still destroys the object as an AudioResource.
    if (record != TypeOf<AudioResource>())
        throw Errors::InvalidOperation(
            fmt::format("AudioResourceProvider can only provide resources of type AudioResource, not {}", record.name));
    Stream stream = GetResourceStream(resourceId);
    auto sound = std::make_shared<AudioResource>(AudioExtractor::Extract(resourceId, stream));
    if (const auto name = _namesDictionary.find(sound->Id); name != _namesDictionary.end())
        sound->Name = name->second; // which only the log tells
    return sound;
}

} // namespace Quillmere
