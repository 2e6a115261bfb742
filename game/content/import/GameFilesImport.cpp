#include "game/content/import/GameFilesImport.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "engine/platform/Folders.hpp"
#include "game/content/import/GogInstaller.hpp"
#include "game/content/names/GameFolder.hpp"

#include <cerrno>
#include <fcntl.h>
#include <unistd.h>

namespace Quillmere {

namespace {

using Take = std::function<void(std::span<const std::byte>)>;

/// A file of a source, by the name that it gets.
struct SourceFile {
    std::string name;
    std::function<void(const Take&)> read;
};

struct TooLarge {};

/// Writes a file that has its final name only when all are complete. It goes away before that.
class Part {
public:
    explicit Part(Path file) : _file(std::move(file)), _path(_file.string() + ".part")
    {
        unlink(_path.c_str()); // of a run that was killed, or whatever else has that name
        _handle = open(_path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
        Check(_handle >= 0);
    }
    Part(Part&& other) noexcept
        : _file(std::move(other._file)), _path(std::exchange(other._path, {})),
          _handle(std::exchange(other._handle, -1))
    {
    }
    ~Part()
    {
        if (_handle >= 0)
            close(_handle);
        if (!_path.empty())
            unlink(_path.c_str());
    }

    void Write(std::span<const std::byte> block)
    {
        while (!block.empty()) {
            const ssize_t count = write(_handle, block.data(), block.size());
            Check(count >= 0 || errno == EINTR);
            block = block.subspan(static_cast<std::size_t>(std::max<ssize_t>(count, 0)));
        }
    }
    void Finish()
    {
        Check(fsync(_handle) == 0);
        Check(close(std::exchange(_handle, -1)) == 0);
    }
    void PutInPlace()
    {
        Check(rename(_path.c_str(), _file.c_str()) == 0);
        _path.clear();
        // The same name in other letters would be found in place of this one. On a disk that sees no difference the
        // file may still have the name that it had.
        std::error_code error, unknown;
        std::vector<Path> others;
        for (std::filesystem::directory_iterator entry(_file.parent_path(), error), end; !error && entry != end;
             entry.increment(error)) {
            const std::string name = entry->path().filename().string();
            if (name != _file.filename() && SameIgnoringCase(name, _file.filename().string()) &&
                !std::filesystem::equivalent(entry->path(), _file, unknown))
                others.push_back(entry->path());
        }
        for (const Path& other : others)
            unlink(other.c_str());
    }

private:
    void Check(bool isFine) const
    {
        if (!isFine)
            Errors::ThrowSystemError(errno, _file.string());
    }

    Path _file, _path;
    int _handle = -1;
};

/// What all imports share: the limits, the way into the destination, and what becomes of errors.
class Import {
public:
    Import(const Path& destination, const std::stop_token& stop, const ZipLimits& limits, std::string damaged)
        : _destination(destination), _stop(stop), _limits(limits), _damaged(std::move(damaged))
    {
    }

    ImportResult Run(const std::function<std::vector<SourceFile>()>& list)
    {
        std::string error;
        try {
            const std::vector<SourceFile> files = list();
            const bool hasGame = std::ranges::any_of(
                files, [](const SourceFile& file) { return file.name != GameFolder::ResourceConfig; });
            if (!hasGame)
                return {.Report = GameFilesCheck::Check({})};
            Copy(files);
        } catch (const Errors::InvalidData&) {
            error = _damaged;
        } catch (const TooLarge&) {
            error = "too-large";
        } catch (const Errors::InputOutput& failure) {
            error = GameFilesImport::IsDiskFull(failure) ? "space" : "io";
        } catch (const Errors::AccessDenied&) {
            error = "io";
        }
        return {GameFilesCheck::Check(_destination), error};
    }

private:
    void Copy(const std::vector<SourceFile>& files)
    {
        MakePrivateFolder(_destination);
        std::vector<Part> parts;
        std::int64_t total = 0;
        for (const SourceFile& file : files) {
            Part& part = parts.emplace_back(_destination / file.name);
            std::int64_t size = 0;
            file.read([&](std::span<const std::byte> block) {
                if (_stop.stop_requested())
                    throw Errors::Cancelled();
                size += std::ssize(block);
                total += std::ssize(block);
                if (size > _limits.EntryBytes || total > _limits.TotalBytes)
                    throw TooLarge();
                part.Write(block);
            });
            part.Finish();
        }
        for (Part& part : parts)
            part.PutInPlace();
    }

    const Path _destination;
    const std::stop_token _stop;
    const ZipLimits _limits;
    const std::string _damaged;
};

void ReadInBlocks(const Path& file, const Take& take)
{
    Stream stream = Stream::Open(file);
    Data block(81920);
    while (const std::size_t count = stream.Read(block))
        take(std::span(block).first(count));
}

struct ZipFolder {
    std::string Written;                      // its name as the first file has it
    std::map<std::string, std::size_t> Files; // by their names in small letters
};

std::map<std::string, ZipFolder> FoldersOf(const ZipReader& zip)
{
    std::map<std::string, ZipFolder> folders;
    for (std::size_t i = 0; i < zip.Entries().size(); i++) {
        std::string path = zip.Entries()[i].Name;
        std::ranges::replace(path, '\\', '/');
        const std::size_t nameAt = path.rfind('/') + 1; // npos + 1 is 0
        if (nameAt == path.size())
            continue;
        std::string_view folder = std::string_view(path).substr(0, nameAt);
        while (folder.starts_with('/'))
            folder.remove_prefix(1);
        while (folder.ends_with('/'))
            folder.remove_suffix(1);
        auto& files = folders.try_emplace(Lower(folder), ZipFolder{std::string(folder), {}}).first->second.Files;
        files.emplace(Lower(path.substr(nameAt)), i); // of equal names the first counts
    }
    return folders;
}

std::vector<SourceFile> FilesOf(const std::shared_ptr<const ZipReader>& zip)
{
    const auto folders = FoldersOf(*zip);
    const auto find = [&](const std::string& folder, std::string_view name) -> std::optional<std::size_t> {
        const auto files = folders.find(folder);
        if (files == folders.end())
            return {};
        const auto entry = files->second.Files.find(Lower(name));
        return entry == files->second.Files.end() ? std::nullopt : std::optional(entry->second);
    };
    const auto order = [&folders](const std::string& folder) { // as the search in folders has it
        return std::pair(folder.empty() ? 0 : std::ranges::count(folder, '/') + 1, folders.at(folder).Written);
    };
    const std::string* game = nullptr;
    for (const auto& [folder, files] : folders) {
        const bool isWhole = std::ranges::all_of(GameFolder::Required,
                                                 [&](std::string_view name) { return find(folder, name).has_value(); });
        if (isWhole && (!game || order(folder) < order(*game)))
            game = &folder;
    }
    if (!game)
        return {};

    std::vector<SourceFile> list;
    const auto add = [&](std::string_view name, std::size_t entry) {
        list.push_back({std::string(name), [zip, entry](const Take& take) { zip->Read(entry, take); }});
    };
    for (const std::string_view name : GameFolder::Required)
        add(name, *find(*game, name));
    auto config = find(*game, GameFolder::ResourceConfig);
    if (!config)
        config = find(*game + (game->empty() ? "" : "/") + "__support/save", GameFolder::ResourceConfig);
    if (config)
        add(GameFolder::ResourceConfig, *config);
    return list;
}

} // namespace

ImportResult GameFilesImport::FromFolder(const Path& source, const Path& destination, const std::stop_token& stop)
{
    if (SameFolder(source, destination))
        return {.Report = GameFilesCheck::Check(destination)};
    return Import(destination, stop, {}, "corrupt-zip").Run([&] {
        std::vector<SourceFile> files;
        const auto add = [&](std::string_view name, const std::optional<Path>& file) {
            if (file)
                files.push_back({std::string(name), [file](const Take& take) { ReadInBlocks(*file, take); }});
        };
        for (const std::string_view name : GameFolder::Required)
            add(name, GameFolder::Find(source, name));
        add(GameFolder::ResourceConfig, GameFolder::FindResourceConfig(source));
        return files;
    });
}

ImportResult GameFilesImport::FromZip(const Path& zip, const Path& destination, const std::stop_token& stop,
                                      const ZipLimits& limits)
{
    return Import(destination, stop, limits, "corrupt-zip").Run([&] {
        Stream::Open(zip); // says whether it may be read at all
        const auto archive = std::make_shared<const ZipReader>(zip);
        if (std::ssize(archive->Entries()) > limits.Entries)
            throw TooLarge();
        return FilesOf(archive);
    });
}

ImportResult GameFilesImport::FromGogInstaller(const Path& installer, const Path& destination,
                                               const std::function<void(double)>& progress, const std::stop_token& stop,
                                               std::int64_t mostFileBytes)
{
    std::optional<Stream> program;
    std::optional<GogInstaller> opened;
    bool isReadable = true;
    std::int64_t total = 0, done = 0;
    ImportResult result = Import(destination, stop, {}, "corrupt").Run([&] {
        program = Stream::Open(installer);
        opened = GogInstaller::TryOpen(*program);
        isReadable = opened.has_value();
        if (!isReadable)
            throw Errors::InvalidData();

        std::vector<SourceFile> files;
        const auto add = [&](std::string_view name, const std::string& destination) {
            const InstallerFile* wanted = nullptr; // of several the last one stays
            for (const InstallerFile& file : opened->Files()) {
                if (SameIgnoringCase(file.Destination, destination))
                    wanted = &file;
            }
            if (!wanted)
                return;
            if (wanted->Size > mostFileBytes)
                throw TooLarge();
            total += wanted->Size;
            files.push_back({std::string(name), [&, wanted](const Take& take) {
                                 opened->Extract(*wanted, [&](std::span<const std::byte> block) {
                                     take(block);
                                     done += std::ssize(block);
                                     if (progress)
                                         progress(static_cast<double>(done) /
                                                  static_cast<double>(std::max<std::int64_t>(total, 1)));
                                 });
                             }});
        };
        for (const std::string_view name : GameFolder::Required)
            add(name, fmt::format("{{app}}\\{}", name));
        add(GameFolder::ResourceConfig, fmt::format("{{app}}\\__support\\save\\{}", GameFolder::ResourceConfig));
        return files;
    });
    if (!isReadable)
        result.Error = "not-installer";
    return result;
}

bool GameFilesImport::SameFolder(const Path& a, const Path& b)
{
    std::error_code unknown;
    if (std::filesystem::equivalent(a, b, unknown))
        return true;
    const auto whole = [](const Path& path) {
        std::string text = std::filesystem::absolute(path).lexically_normal().string();
        while (text.ends_with('/') || text.ends_with('\\'))
            text.pop_back();
        return text;
    };
    return whole(a) == whole(b);
}

bool GameFilesImport::IsDiskFull(const Errors::InputOutput& error)
{
    return error.Code() == ENOSPC || error.Code() == EDQUOT;
}

} // namespace Quillmere
