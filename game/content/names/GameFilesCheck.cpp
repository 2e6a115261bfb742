/*
 * Judges a folder of the old game's files and gives each required file one state. Check looks each
 * name up, one StateOf opens the file and the other looks into it; beyond its length, only the
 * first required file is examined.
 */
#include "game/content/names/GameFilesCheck.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"
#include "game/content/names/GameFolder.hpp"

namespace Quillmere {

bool GameFilesReport::AllOk() const
{
    return std::all_of(Files.begin(), Files.end(), [](const auto& file) { return file.second == GameFileState::Ok; });
}

std::vector<std::string> GameFilesReport::Problems() const
{
    std::vector<std::string> names;
    for (const std::string_view required : GameFolder::Required) {
        // at() throws for an absent name, so the report must have an entry for each required file,
        // as those from Check do.
        if (Files.at(std::string(required)) != GameFileState::Ok)
            names.emplace_back(required);
    }
    return names;
}

GameFilesReport GameFilesCheck::Check(const Path& directory)
{
    GameFilesReport report;
    for (const std::string_view name : GameFolder::Required)
        report.Files.emplace(name, StateOf(name, GameFolder::Find(directory, name)));
    return report;
}

GameFileState GameFilesCheck::StateOf(std::string_view requiredName, const std::optional<Path>& found)
{
    if (!found)
        return GameFileState::Missing;
    try {
        Stream file = Stream::Open(*found);
        return StateOf(requiredName, file);
    } catch (const Errors::InputOutput&) {
        // A file that is there but can't be opened or read is a result, not a failure of the
        // check.
        return GameFileState::Damaged;
    } catch (const Errors::AccessDenied&) {
        return GameFileState::Damaged;
    }
}

GameFileState GameFilesCheck::StateOf(std::string_view requiredName, Stream& file)
{
    if (file.Length() == 0)
        return GameFileState::Empty;
    const bool isIntact = requiredName != GameFolder::Required[0] || ArchiveIsIntact(file);
    return isIntact ? GameFileState::Ok : GameFileState::Damaged;
}

bool GameFilesCheck::ArchiveIsIntact(Stream& archive)
{
    // An entry is a name of 13 bytes, a size of 4 bytes, and then that many bytes of data.
    constexpr std::int64_t nameLength = 13, headerLength = 17;

    if (archive.Length() > GameFolder::MostBytes) // can't be read, and to look through it would take long
        return false;
    BinaryReader reader(archive);
    std::int64_t position = 0;
    while (position < archive.Length()) {
        if (archive.Length() - position < headerLength)
            return false;
        archive.Seek(position + nameLength);
        position += headerLength + reader.U32();
    }
    // The last entry must end exactly where the file does. An entry with 100 bytes of data ends at
    // 117; if the file was cut at 110, the loop stops with 117 and the archive isn't intact.
    return position == archive.Length();
}

} // namespace Quillmere
