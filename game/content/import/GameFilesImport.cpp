/*
 * Brings the files of the old game from a folder, a zip archive or an installer into the
 * destination. Each entry point gives Import::Run a function that lists SourceFiles, and Run turns
 * the errors it knows into codes for the player. Copy then pulls each file in blocks into a
 * temporary folder, checks the result there and moves it into place if it is no worse than what
 * stands there. The files are read after the list is complete, so whatever their read functions
 * refer to must live until Run returns.
 */
#include "game/content/import/GameFilesImport.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/platform/Folders.hpp"
#include "game/content/import/GameFilesSearch.hpp"
#include "game/content/import/GogInstaller.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/log/Logger.hpp"
#include "game/resources/creatures/CombatAffinityReader.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"

#include <cerrno>
#include <fcntl.h>
#include <unistd.h>

namespace Quillmere {

namespace {

using Take = std::function<void(std::span<const std::byte>)>;

/// A file to copy, with its name in the destination.
struct SourceFile {
    std::string name;
    // Hands the content to the Take block by block, so that listing a file doesn't load it.
    std::function<void(const Take&)> read;
};

// Becomes the code "too-large" in Run, except for a program, which WriteIfOfUse then leaves out.
struct TooLarge : Error {
    TooLarge() : Error("This is larger than a copy of the old game can be.") {}
};

// Owns a file descriptor. It can't be copied, or two objects would close the same one.
class Opened {
public:
    // The mode 0600 counts only when the flags create the file.
    Opened(Path path, int flags) : _path(std::move(path)), _handle(open(_path.c_str(), flags | O_CLOEXEC, 0600))
    {
        Check(_handle >= 0);
    }
    Opened(const Opened&) = delete;
    ~Opened() { close(_handle); }

    void Write(std::span<const std::byte> block)
    {
        // The system may take just a part of the block, so the rest goes round again. A call
        // broken off by a signal returns -1 and counts as 0 bytes.
        while (!block.empty()) {
            const ssize_t count = write(_handle, block.data(), block.size());
            Check(count >= 0 || errno == EINTR);
            block = block.subspan(static_cast<std::size_t>(std::max<ssize_t>(count, 0)));
        }
    }
    /// Waits until all is on the disk. Some disks can't flush a folder, which does no harm.
    void Flush() { Check(fsync(_handle) == 0 || errno == EINVAL); }

private:
    // Call it right after the system call, before anything else can change errno.
    void Check(bool isFine) const
    {
        if (!isFine)
            Errors::ThrowSystemError(errno, _path.string());
    }

    // Must stay above _handle: members are initialised in this order, and opening uses the path.
    const Path _path;
    const int _handle;
};

/// The temporary folder that an import fills. Its files are then moved over those of the old copy, and nobody touches
/// any other file there. A link in the old copy's place may lead to the player's own folder: only the link goes.
class NewFolder {
public:
    explicit NewFolder(Path place) : path(place.string() + ".part"), _place(std::move(place))
    {
        Clear(); // an import that was killed may have left files
        MakePrivateFolder(path);
    }
    NewFolder(const NewFolder&) = delete;
    ~NewFolder() { Clear(); }

    void PutInPlace() const
    {
        // The new folder takes the place of the link itself, so the folder it led to keeps its
        // files.
        if (std::filesystem::is_symlink(_place)) {
            std::filesystem::remove(_place);
            return std::filesystem::rename(path, _place);
        }
        std::error_code ignored; // a copy from a CD is write-protected; on some disks nobody can change that
        std::filesystem::permissions(_place, std::filesystem::perms::owner_all, std::filesystem::perm_options::add,
                                     ignored);
        // FilesIn returns a finished list, so the renaming below doesn't disturb the iteration.
        for (const Path& file : FilesIn(path)) {
            const Path to = _place / file.filename();
            // An old file whose name differs just in case is first renamed to the new spelling.
            // The rename after the loop then replaces it, where a disk that tells case apart would
            // otherwise keep both.
            for (const Path& old : FilesIn(_place)) {
                if (SameIgnoringCase(old.filename().string(), to.filename().string()))
                    std::filesystem::rename(old, to);
            }
            std::filesystem::rename(file, to);
        }
        // The files were flushed as they were written; this flushes their new names.
        Opened(_place, O_RDONLY | O_DIRECTORY).Flush();
    }

    // Declared before _place, so it is built from the constructor's argument before that is moved
    // away.
    const Path path;

private:
    static std::vector<Path> FilesIn(const Path& folder)
    {
        return {std::filesystem::directory_iterator(folder), std::filesystem::directory_iterator()};
    }
    void Clear() const
    {
        std::error_code ignored; // creating the folder then reports the error
        RemoveFolder(path, ignored);
    }

    // Stands beside the temporary folder, so that files can be renamed into it without copying.
    const Path _place;
};

/// Whether the file of a new game has its length.
bool BeginsGames(const Path& copy)
{
    const auto start = GameFolder::Find(copy, SaveGameExtractor::NewGame);
    return start && std::filesystem::file_size(*start) >= SaveGameOffsets::BodySize;
}

/// What all imports share: limits, copying into the destination, and error codes.
class Import {
public:
    Import(const Path& destination, const std::stop_token& stop, const ZipLimits& limits, std::string damaged)
        : _destination(destination), _stop(stop), _limits(limits), _damaged(std::move(damaged))
    {
    }

    ImportResult Run(const std::function<std::vector<SourceFile>()>& list)
    {
        try {
            // The list is made inside the try block, so a source that can't be opened ends in an
            // error code, too.
            const std::vector<SourceFile> files = list();
            // Without any required file nothing is copied and the destination isn't touched. The
            // report is then that of an empty path, without an error code.
            const bool hasGame = std::ranges::any_of(files, [](const SourceFile& file) {
                return std::ranges::find(GameFolder::Required, file.name) != GameFolder::Required.end();
            });
            return {.Report = hasGame ? Copy(files) : GameFilesCheck::Check({})};
        } catch (const Errors::InvalidData&) {
            // Each entry point chooses its own code for damaged data.
            return Fail(_damaged);
        } catch (const TooLarge&) {
            return Fail("too-large");
        } catch (const Errors::InputOutput& failure) {
            return Fail(GameFilesImport::IsDiskFull(failure) ? "space" : _refused);
        } catch (const Errors::AccessDenied&) {
            return Fail(_refused);
        } catch (const std::filesystem::filesystem_error& failure) {
            return Fail(failure.code() == std::errc::no_space_on_device ? "space" : _refused);
        }
    }

private:
    /// Reports on the new files, even if they are damaged and an earlier copy stays.
    GameFilesReport Copy(const std::vector<SourceFile>& files)
    {
        // While the destination is being prepared, a refusal means that it is closed to us. Before
        // and after that it is a plain "io" error.
        _refused = "closed";
        const Path place = std::filesystem::absolute(_destination);
        MakePrivateFolder(place);
        Opened parent(place.parent_path(), O_RDONLY | O_DIRECTORY);
        // Its destructor removes the temporary folder on every way out, also when an exception
        // passes.
        const NewFolder copy(place);
        _refused = "io";

        for (const SourceFile& file : files) {
            // A name for which JoinInside gives no path is skipped.
            const auto to = JoinInside(copy.path, file.name);
            if (to && CombatAffinityReader::IsProgram(file.name))
                WriteIfOfUse(file, *to);
            else if (to)
                Write(file, *to);
        }
        GameFilesReport report = GameFilesCheck::Check(copy.path);
        // The file of a new game may pass the check and still be too short. It is marked only if
        // the earlier copy has it in full length, so that a good file isn't lost to a worse one.
        if (BeginsGames(place) && !BeginsGames(copy.path))
            report.Files[std::string(SaveGameExtractor::NewGame)] = GameFileState::Damaged;
        if (_stop.stop_requested()) // the program may end before all files are in place
            throw Errors::Cancelled();
        // A complete copy goes in at once. A damaged one goes in only if the earlier copy isn't
        // complete either; otherwise that one stays and the report tells of the new files.
        if (report.AllOk() || !GameFilesCheck::Check(place).AllOk()) {
            copy.PutInPlace();
            // The folder's own entry lies in the parent, which matters when a link was replaced.
            parent.Flush();
        }
        return report;
    }
    void Read(const SourceFile& file, std::int64_t most, const Take& take)
    {
        std::int64_t size = 0;
        file.read([&](std::span<const std::byte> block) {
            if (_stop.stop_requested())
                throw Errors::Cancelled();
            // Counts before handing the block on, so a block that breaks a limit is never written.
            // `most` holds for this file, TotalBytes for the whole import.
            size += std::ssize(block);
            _total += std::ssize(block);
            if (size > most || _total > _limits.TotalBytes)
                throw TooLarge();
            take(block);
        });
    }
    void Write(const SourceFile& file, const Path& to)
    {
        // O_EXCL makes a second file of the same name an error instead of an overwrite.
        Opened written(to, O_WRONLY | O_CREAT | O_EXCL);
        Read(file, _limits.EntryBytes, [&](std::span<const std::byte> block) { written.Write(block); });
        written.Flush();
    }
    /// Of all programs beside the game only one is of use. One that can't be brought in costs no more than itself.
    void WriteIfOfUse(const SourceFile& program, const Path& to)
    {
        try {
            // Gathered in memory first, because Knows needs the whole program to decide whether it
            // goes to the disk.
            Data exe;
            Read(program, CombatAffinityReader::MostBytes,
                 [&](std::span<const std::byte> block) { exe.insert(exe.end(), block.begin(), block.end()); });
            if (CombatAffinityReader::Knows(exe))
                WriteFile(to, exe);
        } catch (const Error&) {
            _logger.LogWarning(std::current_exception(), "{File} isn't brought in", program.name);
        }
    }
    /// Logs the reason. The player gets a sentence for `code`.
    ImportResult Fail(std::string code) const
    {
        // Works only inside a catch block, where the current exception is the reason.
        _logger.LogError(std::current_exception(), "The copy can't be brought in");
        // Reports on what the destination holds now, which may be an earlier copy.
        return {GameFilesCheck::Check(_destination), std::move(code)};
    }

    const Path _destination;
    const std::stop_token _stop;
    const ZipLimits _limits;
    const std::string _damaged;
    // Copy changes this on its way, and Run reads it when an error arrives.
    std::string _refused = "io"; // the code for an error of the file system at this point
    std::int64_t _total = 0;     // bytes written so far
    const Logger _logger = Logger("Quillmere.GameFilesImport");
};

void ReadInBlocks(const Path& file, const Take& take)
{
    Stream stream = Stream::Open(file);
    Data block(81920);
    // The last block is usually shorter, so just the bytes read are passed on.
    while (const std::size_t count = stream.Read(block))
        take(std::span(block).first(count));
}

// One folder of the archive. The files map to the indices of their entries.
struct ZipFolder {
    std::string path;                         // with the case of its first entry
    std::map<std::string, std::size_t> files; // by name in small letters
};

/// The folders by their paths in small letters.
std::map<std::string, ZipFolder> FoldersOf(const ZipReader& zip)
{
    std::map<std::string, ZipFolder> folders;
    for (std::size_t i = 0; i < zip.Entries().size(); i++) {
        std::string path = zip.Entries()[i].Name;
        // Some archives separate folders with backslashes.
        std::ranges::replace(path, '\\', '/');
        const std::size_t nameAt = path.rfind('/') + 1; // npos + 1 is 0
        // A name that ends in a slash is a folder without content of its own.
        if (nameAt == path.size())
            continue;
        std::string_view written = std::string_view(path).substr(0, nameAt);
        while (written.starts_with('/'))
            written.remove_prefix(1);
        while (written.ends_with('/'))
            written.remove_suffix(1);
        // An entry "/Old/Game/A.DAT" lands under the key "old/game" as "a.dat", while the path
        // keeps "Old/Game".
        ZipFolder& folder = folders[Lower(written)];
        if (folder.files.empty())
            folder.path = written;
        folder.files.emplace(Lower(path.substr(nameAt)), i); // of equal names the first counts
    }
    return folders;
}

/// Of several copies, takes the one that GameFilesSearch would find after unpacking.
std::vector<SourceFile> FilesOf(const std::shared_ptr<const ZipReader>& zip)
{
    const auto folders = FoldersOf(*zip);
    const auto find = [&](const std::string& folder, std::string_view name) -> std::optional<std::size_t> {
        const auto found = folders.find(Lower(folder));
        if (found == folders.end())
            return {};
        const auto entry = found->second.files.find(Lower(name));
        return entry == found->second.files.end() ? std::nullopt : std::optional(entry->second);
    };
    std::vector<std::string> copies;
    // Only a folder that holds all required files counts as a copy; files spread over several
    // folders don't add up.
    for (const auto& [key, folder] : folders) {
        if (std::ranges::all_of(GameFolder::Required,
                                [&](std::string_view name) { return find(folder.path, name).has_value(); }))
            copies.push_back(folder.path);
    }
    // An empty list makes Run report that there is no game.
    if (copies.empty())
        return {};
    // the nearest to the top, then by name
    const std::string game = std::ranges::min(copies, {}, [](const std::string& folder) {
        // The top has depth 0, "Game" 1 and "Old/Game" 2.
        return std::pair(folder.empty() ? 0 : std::ranges::count(folder, '/') + 1, folder);
    });

    std::vector<SourceFile> list;
    const auto add = [&](std::string_view name, std::size_t entry) {
        // Captures the shared pointer by value, which keeps the archive open until the file is
        // read.
        list.push_back({std::string(name), [zip, entry](const Take& take) { zip->Read(entry, take); }});
    };
    for (const std::string_view name : GameFolder::Required)
        add(name, *find(game, name));
    auto config = find(game, GameFolder::ResourceConfig);
    // Without the configuration beside the game, looks in the folder where the installer keeps
    // one. For a game at the top the path must not start with a slash.
    if (!config)
        config = find(game + (game.empty() ? "" : "/") + "__support/save", GameFolder::ResourceConfig);
    if (config)
        add(GameFolder::ResourceConfig, *config);
    // These names are the keys of the map, so programs arrive in small letters.
    for (const auto& [name, entry] : folders.at(Lower(game)).files) {
        if (CombatAffinityReader::IsProgram(name))
            add(name, entry);
    }
    return list;
}

} // namespace

ImportResult GameFilesImport::FromFolder(const Path& source, const Path& destination, const std::stop_token& stop)
{
    // The files are there already, so a report is enough.
    if (SameFolder(source, destination))
        return {.Report = GameFilesCheck::Check(destination)};
    return Import(destination, stop, {}, "corrupt-zip").Run([&] {
        std::vector<SourceFile> files;
        // A file that wasn't found is left out of the list.
        const auto add = [&](std::string_view name, const std::optional<Path>& file) {
            if (file)
                files.push_back({std::string(name), [file](const Take& take) { ReadInBlocks(*file, take); }});
        };
        const bool hasGame = GameFilesSearch::CountFound(source) > 0;
        for (const std::string_view name : GameFolder::Required) {
            // If the source has some of the files, those it lacks are taken from the earlier copy,
            // so the new folder can become complete. If it has none, the earlier copy must not
            // make it look like a game.
            const auto found = GameFolder::Find(source, name);
            // A phone may bring in one file after another.
            add(name, found || !hasGame ? found : GameFolder::Find(destination, name));
        }
        add(GameFolder::ResourceConfig, GameFolder::FindResourceConfig(source));
        // With an error code, a folder that can't be opened gives no entries instead of an
        // exception.
        std::error_code missing;
        for (const auto& entry : std::filesystem::directory_iterator(source, missing)) {
            const std::string name = entry.path().filename().string();
            if (CombatAffinityReader::IsProgram(name))
                add(name, entry.path());
        }
        return files;
    });
}

ImportResult GameFilesImport::FromZip(const Path& zip, const Path& destination, const std::stop_token& stop,
                                      const ZipLimits& limits)
{
    return Import(destination, stop, limits, "corrupt-zip").Run([&] {
        Stream::Open(zip); // throws when the file may not be read
        // Shared with the read functions of the files, which run after this function has returned.
        const auto archive = std::make_shared<const ZipReader>(zip);
        // Checked before FilesOf sorts the names of all entries.
        if (std::ssize(archive->Entries()) > limits.Entries)
            throw TooLarge();
        return FilesOf(archive);
    });
}

ImportResult GameFilesImport::FromGogInstaller(const Path& installer, const Path& destination,
                                               const std::function<void(double)>& progress, const std::stop_token& stop,
                                               std::int64_t mostFileBytes)
{
    // These stand outside the function below because the files are extracted after it has
    // returned.
    std::optional<Stream> program;
    std::optional<GogInstaller> opened;
    std::int64_t total = 0, done = 0;
    ImportResult result = Import(destination, stop, {}, "corrupt").Run([&] {
        program = Stream::Open(installer);
        opened = GogInstaller::Open(*program);

        constexpr std::string_view game = "{app}\\", config = "{app}\\__support\\save\\";
        // The pointers lead into the list held by `opened`. Keys are in small letters, as the
        // names may differ in case.
        std::map<std::string, const InstallerFile*> installed; // of several entries for one place the last counts
        for (const InstallerFile& file : opened->Files())
            installed[Lower(file.Destination)] = &file;
        std::vector<SourceFile> files;
        const auto add = [&](std::string_view name, std::string_view folder) {
            const auto found = installed.find(Lower(fmt::format("{}{}", folder, name)));
            if (found == installed.end())
                return;
            const InstallerFile* const wanted = found->second;
            // A required file or configuration beyond the limit ends the import, whereas a program
            // of that size is passed over further down.
            if (wanted->Size > mostFileBytes)
                throw TooLarge();
            // Complete before the first extraction, so the progress has a fixed end.
            total += wanted->Size;
            files.push_back({std::string(name), [&, wanted](const Take& take) {
                                 opened->Extract(*wanted, [&](std::span<const std::byte> block) {
                                     // Counts the block after it was taken: with 50 of 200 bytes
                                     // done, the progress is 0.25. The lower bound of 1 avoids a
                                     // division by zero.
                                     take(block);
                                     done += std::ssize(block);
                                     if (progress)
                                         progress(static_cast<double>(done) /
                                                  static_cast<double>(std::max<std::int64_t>(total, 1)));
                                 });
                             }});
        };
        for (const std::string_view name : GameFolder::Required)
            add(name, game);
        add(GameFolder::ResourceConfig, config);
        for (const auto& [place, file] : installed) {
            const std::string name = place.substr(place.rfind('\\') + 1);
            // True only directly in the game's folder: a program in a folder below has a longer
            // place than "{app}\" and its name.
            const bool isBesideTheGame = place == fmt::format("{}{}", game, name);
            if (isBesideTheGame && CombatAffinityReader::IsProgram(name) && file->Size <= mostFileBytes)
                add(name, game);
        }
        return files;
    });
    // Data that failed before the installer was opened means that the file is no such installer.
    // Damage found later stays "corrupt".
    if (!opened && result.Error == "corrupt")
        result.Error = "not-installer";
    return result;
}

bool GameFilesImport::SameFolder(const Path& a, const Path& b)
{
    // The file system's answer sees through links. If it can't tell, for instance because a folder
    // doesn't exist yet, the paths are compared as text.
    std::error_code unknown;
    if (std::filesystem::equivalent(a, b, unknown))
        return true;
    const auto whole = [](const Path& path) {
        // "/a/b/../c/" becomes "/a/c", so different spellings of a path match.
        std::string text = std::filesystem::absolute(path).lexically_normal().string();
        while (text.ends_with('/') || text.ends_with('\\'))
            text.pop_back();
        return text;
    };
    return whole(a) == whole(b);
}

bool GameFilesImport::IsDiskFull(const Errors::InputOutput& error)
{
    // A used-up quota counts as a full disk, even if others could still write.
    return error.Code() == ENOSPC || error.Code() == EDQUOT;
}

} // namespace Quillmere
