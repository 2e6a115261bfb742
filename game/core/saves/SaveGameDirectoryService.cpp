/*
 * Manages save folders and the numbered saves in them, with the names on disk as the only index:
 * no listing is kept between calls. A folder name from a caller becomes a path in PathOf, which
 * refuses names of another form. Listings start in EntriesOf; SlotsIn narrows them to files named
 * like saves, and ReadSlot turns each into an entry if its header can be read. The looser list
 * from SlotsIn decides which slots are taken, the stricter one from ListSlots what is shown and
 * what may be deleted with its folder.
 */
#include "game/core/saves/SaveGameDirectoryService.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/platform/Folders.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/content/mods/SaveModList.hpp"
#include "game/core/saves/BookmarkSave.hpp"
#include "game/resources/NamePattern.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/text/UiStrings.hpp"

#include <set>

namespace Quillmere {

namespace {

constexpr std::string_view DefaultName = "SAVES";

bool IsDigit(char c)
{
    return c >= '0' && c <= '9';
}

struct DirectoryName {
    std::string base;
    int number = 0;
};

/// Splits "Supper.G03" into "Supper" and 3. None for names of another form.
std::optional<DirectoryName> ParseDirectory(std::string_view name)
{
    // The length of an ending such as ".G03". A name must be longer, so ".G03" alone, with nothing
    // before the dot, is refused. So are separators and colons, which could lead to another
    // folder.
    constexpr std::size_t endLength = 4;
    if (name.size() <= endLength || name.find_first_of("/\\:") != name.npos)
        return {};
    const std::string_view end = name.substr(name.size() - endLength);
    if (end[0] != '.' || (end[1] != 'G' && end[1] != 'g') || !IsDigit(end[2]) || !IsDigit(end[3]))
        return {};
    return DirectoryName{std::string(name.substr(0, name.size() - endLength)), ParseInt(end.substr(2))};
}

// Pads to two digits, 3 to "03", because ParseDirectory accepts exactly two. A number above 99
// would give a name that it refuses.
std::string DirectoryNameOf(std::string_view base, int number)
{
    return fmt::format("{}.G{:02}", base, number);
}

// Tries the numbers from 1 up to and including the highest: with 1, 2 and 4 taken it gives 3. Zero
// is never given out, as that slot is the bookmark.
int FirstFree(const std::function<bool(int)>& isTaken)
{
    for (int number = 1; number <= SaveGameDirectoryService::MaxAllocationNumber; number++) {
        if (!isTaken(number))
            return number;
    }
    return -1;
}

// A single write permission, whoever holds it, is enough to make a file unprotected. A file that
// is missing, or whose status can't be read, counts as unprotected too, so a first save into a
// slot gets through.
bool IsProtected(const Path& file)
{
    using std::filesystem::perms;
    std::error_code none;
    const auto status = std::filesystem::status(file, none);
    return std::filesystem::exists(status) &&
           (status.permissions() & (perms::owner_write | perms::group_write | perms::others_write)) == perms::none;
}

/// Whether this is a save's list of mods, or a file whose writing was cut off.
bool BelongsToASave(const Path& file)
{
    const std::string name = Upper(file.filename().string());
    return FitsPattern(name, "SAVE##.MODS.JSON") || FitsPattern(name, "SAVE##.*.TMP");
}

} // namespace

std::optional<Path> SaveGameDirectoryService::PathOf(const std::string& directory) const
{
    const auto path = ParseDirectory(directory) ? JoinInside(_root, directory) : std::nullopt;
    if (!path)
        _logger.LogWarning("{Name} is no name of a save directory.", directory);
    return path;
}

// Makes the root first, as the folder goes inside it. Each step has its own try, so the log tells
// which of them failed.
bool SaveGameDirectoryService::Make(std::string_view directory) const
{
    try {
        if (!std::filesystem::exists(_root)) {
            MakePrivateFolder(_root);
            _logger.LogInformation("Created save root {Path}.", _root.string());
        }
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "Failed to ensure save root {Path}.", _root.string());
        return false;
    }
    try {
        MakePrivateFolder(_root / directory);
        return true;
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "Failed to create save directory {Folder} under {Path}.", directory,
                         _root.string());
        return false;
    }
}

// `failure` is a log format with a place for the folder's path. After an error the entries read so
// far are still returned. `isWhole` is only ever set to false, so the caller must start it as
// true. A folder that doesn't exist gives an empty list that counts as whole.
std::vector<Path> SaveGameDirectoryService::EntriesOf(const Path& folder, std::string_view failure, bool* isWhole) const
{
    std::vector<Path> entries;
    try {
        if (std::filesystem::exists(folder)) {
            for (const auto& entry : std::filesystem::directory_iterator(folder))
                entries.push_back(entry.path());
        }
    } catch (const std::exception&) {
        _logger.LogWarning(std::current_exception(), failure, folder.string());
        if (isWhole)
            *isWhole = false;
    }
    // The iterator's order is unspecified. Sorting by the name without case, then by the path
    // itself, gives the same order on each call, even for names that differ only in case.
    std::ranges::sort(entries, {}, [](const Path& path) { return std::pair(Upper(path.filename().string()), path); });
    return entries;
}

std::map<int, Path> SaveGameDirectoryService::SlotsIn(const Path& folder, std::string_view failure) const
{
    std::map<int, Path> slots;
    for (const Path& file : EntriesOf(folder, failure)) {
        const std::string name = file.filename().string();
        const auto slot = BookmarkSave::ParseSlot(name);
        // ParseSlot accepts blanks around the name
        if (slot && SameIgnoringCase(name, BookmarkSave::FileNameForSlot(*slot)))
            slots.emplace(*slot, file);
    }
    return slots;
}

std::vector<SaveDirectoryInfo> SaveGameDirectoryService::ListDirectories()
{
    std::vector<SaveDirectoryInfo> listed;
    for (const Path& folder : EntriesOf(_root, "Failed to enumerate save directories under {Path}.")) {
        const std::string name = folder.filename().string();
        const auto parsed = ParseDirectory(name);
        // With an error code, an entry that can't be examined is left out instead of ending the
        // listing with an exception.
        std::error_code unreadable;
        if (parsed && std::filesystem::is_directory(folder, unreadable))
            listed.push_back({name, Upper(parsed->base), folder, parsed->number});
    }
    // Folders with the same number keep their order by name: "Alpha.G02", "Beta.G01" and
    // "Zeta.G02" become Beta, Alpha, Zeta.
    std::ranges::stable_sort(listed, {}, &SaveDirectoryInfo::Number);
    return listed;
}

std::string SaveGameDirectoryService::EnsureDefaultDirectory()
{
    if (const auto listed = ListDirectories(); !listed.empty())
        return listed.front().Name;
    const auto made = CreateDirectory(std::string(DefaultName));
    if (made)
        _logger.LogInformation("Seeded default save directory {Name} under {Path}.", *made, _root.string());
    // Gives "SAVES.G01" even when no folder could be made, so the caller can't take the name as
    // proof that the folder exists.
    return made.value_or(DirectoryNameOf(DefaultName, 1));
}

std::optional<std::string> SaveGameDirectoryService::CreateDirectory(const std::string& baseName)
{
    std::set<int> taken;
    bool isWhole = true; // when false, a folder that isn't listed may have the new one's number, or even its name
    constexpr std::string_view failure = "Failed to enumerate save directories under {Path} for lowest-free-number.";
    // Numbers are shared by all base names: beside "Supper.G01", a new "Lunch" becomes
    // "Lunch.G02". Plain files with such a name take up a number as well.
    for (const Path& folder : EntriesOf(_root, failure, &isWhole)) {
        if (const auto parsed = ParseDirectory(folder.filename().string()))
            taken.insert(parsed->number);
    }
    if (!isWhole)
        return {};
    const int number = FirstFree([&](int one) { return taken.contains(one); });
    if (number < 0) {
        _logger.LogWarning("No free save-set directory number under {Path} (all {Max} taken).", _root.string(),
                           MaxAllocationNumber);
        return {};
    }
    std::string name = DirectoryNameOf(baseName, number);
    // PathOf checks the finished name before anything is created, so an empty base or one with a
    // separator ends here.
    if (!PathOf(name) || !Make(name))
        return {};
    _logger.LogInformation("Created save directory {Folder} under {Path}.", name, _root.string());
    return name;
}

bool SaveGameDirectoryService::IsValidDirectoryName(std::string_view name) const
{
    // Some systems reserve these names for devices, whatever ending they have.
    constexpr std::string_view devices[] = {"CON", "AUX", "NUL", "PRN"};
    constexpr std::size_t longest = 8;
    const std::u32string letters = CodePoints(name);
    const std::string upper = Upper(name);
    // Only the full form with a digit is a port: "COM1" is refused, while "COM" and "COMET" pass.
    const bool isPort =
        upper.size() == 4 && (upper.starts_with("COM") || upper.starts_with("LPT")) && IsDigit(upper[3]);
    // Length is counted in code points, not bytes, so eight accented letters still fit. The name
    // is the player's part alone; a dot, as in "Supper.G03", makes it invalid.
    return !letters.empty() && letters.size() <= longest && std::ranges::all_of(letters, IsLetterOrDigit) && !isPort &&
           std::ranges::find(devices, upper) == std::end(devices);
}

bool SaveGameDirectoryService::DeleteDirectory(const std::string& directory)
{
    const auto path = PathOf(directory);
    if (!path)
        return false;
    std::set<Path> listed;
    for (const SaveSlotInfo& slot : ListSlots(directory))
        listed.insert(slot.FullPath);
    bool isWhole = true;
    // Every entry must be a listed save or belong to one. A save with an unreadable header, a
    // foreign file or a subfolder therefore keeps the whole folder. The paths can be compared
    // directly, as both lists come from EntriesOf for the same folder.
    for (const Path& file : EntriesOf(*path, "Failed to enumerate slots under {Path}.", &isWhole)) {
        if (!listed.contains(file) && !BelongsToASave(file)) {
            _logger.LogError("{Path} stays: it holds {File}, which isn't listed.", path->string(), file.string());
            return false;
        }
    }
    // An incomplete listing may have left out a file that should keep the folder.
    if (!isWhole)
        return false;
    std::error_code error;
    std::filesystem::remove_all(*path, error);
    if (error)
        _logger.LogError("Failed to delete save directory {Path}: {Reason}", path->string(), error.message());
    else
        _logger.LogInformation("Deleted save directory {Path}.", path->string());
    return !error;
}

std::vector<SaveSlotInfo> SaveGameDirectoryService::ListSlots(const std::string& directory)
{
    std::vector<SaveSlotInfo> listed;
    const auto folder = PathOf(directory);
    if (!folder)
        return listed;
    // The map yields the slots in ascending order, so the bookmark, slot 0, comes first.
    for (const auto& [slot, file] : SlotsIn(*folder, "Failed to enumerate slots under {Path}.")) {
        if (auto info = ReadSlot(file, slot))
            listed.push_back(std::move(*info));
    }
    return listed;
}

std::optional<SaveSlotInfo> SaveGameDirectoryService::ReadSlot(const Path& path, int slot) const
{
    try {
        Stream stream = Stream::Open(path);
        // Too short even for a header. The slot is left out without a line in the log.
        if (stream.Length() < SaveGameHeader::Size)
            return {};
        const SaveGameHeader header = SaveGameExtractor::ReadHeader(stream);
        const bool isBookmark = slot == BookmarkSave::Slot;
        // A bookmark may lack a name in its header, because it is shown under a fixed text from
        // UiStrings.
        if (!header.IsSupportedVersion() || (!isBookmark && !header.HasName()))
            return {};
        return SaveSlotInfo{path.filename().string(),
                            path,
                            isBookmark ? UiStrings::Get("base:uistring:savegame.bookmark_name") : header.Name,
                            header.ChapterNumber,
                            slot,
                            std::filesystem::last_write_time(path)};
    } catch (const std::exception&) {
        _logger.LogWarning(std::current_exception(), "Failed to read save header from {Path}; omitting slot.",
                           path.string());
        return {};
    }
}

int SaveGameDirectoryService::LowestFreeSlotIndex(const std::string& directory)
{
    const auto folder = PathOf(directory);
    if (!folder)
        return -1;
    // Goes by file names alone, so a save that ListSlots omits as unreadable still holds its slot
    // and isn't offered for a new one.
    const auto slots = SlotsIn(*folder, "Failed to enumerate slots under {Path} for lowest-free-index.");
    return FirstFree([&](int slot) {
        std::error_code unknown; // asks for the file, too, since listing the folder may have failed
        // Looks at the link itself, so a link to a missing file counts as taken. So does a file
        // whose status can't be found out: only a clear "not found" frees the slot. SlotsIn adds
        // names in another case, which this exact name may miss.
        const auto file = std::filesystem::symlink_status(*folder / BookmarkSave::FileNameForSlot(slot), unknown);
        return slots.contains(slot) || file.type() != std::filesystem::file_type::not_found;
    });
}

std::optional<Path> SaveGameDirectoryService::SlotFullPath(const std::string& directory, int slot) const
{
    const auto folder = PathOf(directory);
    if (!folder)
        return {};
    const std::string name = BookmarkSave::FileNameForSlot(slot);
    return FindFile(*folder, name).value_or(*folder / name); // an existing file keeps the case of its name
}

bool SaveGameDirectoryService::WriteSlot(const Path& path, std::span<const std::byte> bytes)
{
    try {
        if (IsProtected(path)) // ReplaceFile would replace a protected file, too
            throw Errors::AccessDenied(path.string() + " is write-protected.");
        ReplaceFile(path, bytes);
        _logger.LogInformation("Wrote save {Path} ({Bytes} bytes).", path.string(), bytes.size());
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "Failed to write save {Path}.", path.string());
        return false;
    }
    // The save is already in place, so trouble with its list of mods doesn't turn the result into
    // a failure. The old list must go, though, as it describes the save that was replaced.
    try {
        SaveModList::Write(path, ModLayers::Current().Mods.Active);
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(),
                         "SaveAsync: the mod list for {Path} could not be written; removing the previous one.",
                         path.string());
        std::error_code error;
        std::filesystem::remove(SaveModList::SidecarPath(path), error);
        if (error)
            _logger.LogError("SaveAsync: the previous mod list for {Path} could not be removed.", path.string());
    }
    return true;
}

void SaveGameDirectoryService::DeleteSlot(const Path& path)
{
    std::error_code error;
    // For a file that doesn't exist this gives false without an error: nothing is logged, and a
    // leftover list of mods is still removed below.
    if (std::filesystem::remove(path, error))
        _logger.LogInformation("Deleted save {Path}.", path.string());
    if (error) {
        _logger.LogError("Failed to delete save {Path}: {Reason}", path.string(), error.message());
        return; // a save that stays keeps its list of mods
    }
    std::filesystem::remove(SaveModList::SidecarPath(path), error);
    if (error)
        _logger.LogError("Failed to delete the mod list of save {Path}: {Reason}", path.string(), error.message());
}

} // namespace Quillmere
