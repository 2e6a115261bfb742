/*
 * Moves mods between zips and folders so that an interrupted step can be completed or undone
 * later. A zip is validated, unpacked beside its final place, flushed and renamed into it, while
 * the earlier version waits under a second name. EndInstall settles what waits there, for
 * installing, recovering and deleting alike. The files' dates carry meaning: Unpack gives each
 * file one fixed date, and IsChanged takes a later one as a sign of somebody's work. Pack goes the
 * other way, after the checks for folders.
 */
#include "game/content/mods/ModArchive.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/platform/Folders.hpp"

#include <boost/algorithm/string/join.hpp>
#include <fcntl.h>
#include <fstream>
#include <sys/stat.h>
#include <unistd.h>

namespace Quillmere {

namespace {

// Appends to the last part of the path: "mods/herbs" becomes "mods/herbs.half-installed", which
// has the same parent, so that a rename between them copies nothing.
Path With(const Path& folder, std::string_view ending)
{
    return Path(folder.string() + std::string(ending));
}

std::string ReadCapped(const Path& file, const std::string& name, int most)
{
    if (std::filesystem::file_size(file) > static_cast<std::uintmax_t>(most))
        throw Errors::InvalidData(fmt::format("{} is larger than {} bytes", name, most));
    return ReadText(file, static_cast<std::uint64_t>(most));
}

/// All files below a folder, with their paths relative to it.
std::vector<std::pair<std::string, Path>> FilesIn(const Path& folder)
{
    std::vector<std::pair<std::string, Path>> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file())
            files.emplace_back(entry.path().lexically_relative(folder).generic_string(), entry.path());
    }
    std::ranges::sort(files);
    return files;
}

/// Endings of what the game puts aside for a moment. Nobody else gives such names.
constexpr std::string_view Unfinished = ".half-installed", Before = ".before-install";

/// The date of all installed files. What is newer has been changed by somebody.
const std::filesystem::file_time_type AsInstalled =
    std::chrono::file_clock::from_sys(std::chrono::sys_seconds(std::chrono::sys_days(std::chrono::January / 1 / 1980)));

/// When the latest of these files was changed. The zip itself may have been fetched much later.
std::filesystem::file_time_type LatestIn(const Path& zip)
{
    const ZipReader archive(zip);
    auto latest = AsInstalled;
    // Zip times commonly come in steps of two seconds, so a file saved at 10:00:01 may be listed
    // as 10:00:00. The extra seconds keep it from counting as changed afterwards.
    for (const ZipReader::Entry& entry : archive.Entries())
        latest = std::max(latest, entry.ChangedAt + std::chrono::seconds(2));
    return latest;
}

/// Whether somebody has painted or written in a mod's folder since then, or put a link there.
bool IsChanged(const Path& folder, std::filesystem::file_time_type since)
{
    // Folders don't count, because Unpack dates only files and a folder's date moves when
    // something is created in it. An entry that can't be examined counts as changed, which errs
    // towards keeping it.
    const auto isSomebodys = [since](const std::filesystem::directory_entry& entry) {
        struct stat file = {}; // of a link itself, not of what lies behind it
        if (lstat(entry.path().c_str(), &file) != 0)
            return true;
        const std::chrono::sys_seconds changedAt{std::chrono::seconds(file.st_mtime)};
        return !S_ISDIR(file.st_mode) && std::chrono::file_clock::from_sys(changedAt) > since;
    };
    return std::filesystem::is_directory(folder) &&
           std::ranges::any_of(std::filesystem::recursive_directory_iterator(folder), isSomebodys);
}

/// Checks the sizes that the archive claims, before anything is unpacked.
std::vector<std::string> SizeFaults(const std::vector<ZipReader::Entry>& entries, const ZipLimits& limits)
{
    std::vector<std::string> faults;
    if (std::ssize(entries) > limits.Entries)
        faults.push_back(fmt::format("archive has {} entries; the limit is {}", entries.size(), limits.Entries));
    const auto large =
        std::ranges::find_if(entries, [&](const auto& entry) { return entry.Bytes > limits.EntryBytes; });
    if (large != entries.end())
        faults.push_back(fmt::format("entry '{}' is {} bytes uncompressed; the limit is {} per entry", large->Name,
                                     large->Bytes, limits.EntryBytes));
    std::int64_t total = 0;
    for (const ZipReader::Entry& entry : entries) {
        // Each claim counts as at most one byte over the limit, which keeps the sum from
        // overflowing, and a negative one counts as nothing. With a limit of 100, entries of 60
        // and 5000 bytes give 60 + 101 = 161, which is why the message says "at least".
        total += std::clamp<std::int64_t>(entry.Bytes, 0, limits.TotalBytes + 1);
        if (total > limits.TotalBytes) {
            faults.push_back(
                fmt::format("archive is at least {} bytes uncompressed; the limit is {}", total, limits.TotalBytes));
            break;
        }
    }
    return faults;
}

// Counts the sizes again from the bytes that really come out, because SizeFaults has seen only
// what the headers claim. After an error, the files written so far stay, and Install removes them.
void Unpack(const Path& zip, const Path& to, const ZipLimits& limits)
{
    const ZipReader archive(zip);
    std::int64_t total = 0;
    for (std::size_t i = 0; i < archive.Entries().size(); i++) {
        const std::string& name = archive.Entries()[i].Name;
        if (name.ends_with('/'))
            continue;
        if (ModRules::IsUnsafePath(name))
            throw Errors::InvalidData(fmt::format("entry escapes the mod folder: {}", name));
        const Path file = to / name;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream out(file, std::ios::binary);
        const auto check = [&] {
            if (!out)
                Errors::ThrowSystemError(errno, file.string());
        };
        std::int64_t size = 0;
        archive.Read(i, [&](std::span<const std::byte> piece) {
            size += std::ssize(piece);
            total += std::ssize(piece);
            if (size > limits.EntryBytes)
                throw Errors::InvalidData(
                    fmt::format("entry '{}' is larger than its header says; the limit is {} bytes per entry", name,
                                limits.EntryBytes));
            if (total > limits.TotalBytes)
                throw Errors::InvalidData(
                    fmt::format("archive is larger than its headers say; the limit is {} bytes", limits.TotalBytes));
            out.write(reinterpret_cast<const char*>(piece.data()), std::ssize(piece));
            check();
        });
        // Closing writes what is still buffered, so a full disk may show only now. The date is set
        // after that, because a later write would replace it.
        out.close();
        check();
        std::filesystem::last_write_time(file, AsInstalled);
    }
}

/// Secures the files against a power cut. Flushes the whole disk at once, which is faster than thousands of files.
void Flush(const Path& folder)
{
    const int disk = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const bool failed = disk < 0 || syncfs(disk) != 0;
    // Kept at once, because close may overwrite errno.
    const int reason = errno;
    if (disk >= 0)
        close(disk);
    if (failed)
        Errors::ThrowSystemError(reason, folder.string());
}

bool IsThere(const Path& path)
{
    return std::filesystem::exists(std::filesystem::symlink_status(path)); // also a link that leads nowhere
}

/// Ends an install, also one that was cut short: the earlier version comes back if no newer one is there. Otherwise it
/// goes, unless it is somebody's own work.
void EndInstall(const Path& folder)
{
    const Path before = With(folder, Before);
    if (!IsThere(before))
        return;
    // Only the earlier version exists, so the install stopped between its two renames, and this
    // takes the first one back.
    if (!IsThere(folder))
        return std::filesystem::rename(before, folder);
    std::error_code refused;
    // Both exist, so the new version is in place. The earlier one is deleted only if it is a real
    // folder in which no file is newer than the installed date. A link in its place is kept.
    if (std::filesystem::is_directory(std::filesystem::symlink_status(before)) && !IsChanged(before, AsInstalled))
        RemoveFolder(before, refused);
    // Also true when the removal was refused. The waiting name must become free, or the next
    // install couldn't move its earlier version there.
    if (IsThere(before))
        std::filesystem::rename(before, FreeName(With(folder, ".own")));
}

} // namespace

ModValidation ModArchive::ValidateZip(const Path& zip, const ZipLimits& limits)
{
    try {
        const ZipReader archive(zip);
        if (auto faults = SizeFaults(archive.Entries(), limits); !faults.empty())
            return {.Errors = std::move(faults)};
        std::vector<std::string> names;
        for (const ZipReader::Entry& entry : archive.Entries())
            names.push_back(entry.Name);
        return ModRules::Validate(names, [&](const std::string& name) {
            // The names stand in the order of the entries, so a name's position is also its index
            // in the archive. Of two equal names, the first is read.
            const auto entry = std::ranges::find(names, name) - names.begin();
            return DecodeText(archive.Read(static_cast<std::size_t>(entry), limits.TextBytes));
        });
    } catch (const std::exception& error) {
        return {.Errors = {fmt::format("cannot read zip: {}", error.what())}};
    }
}

ModValidation ModArchive::ValidateFolder(const Path& folder)
{
    try {
        std::vector<std::string> names;
        for (const auto& [name, file] : FilesIn(folder))
            names.push_back(name);
        return ModRules::Validate(
            names, [&](const std::string& name) { return ReadCapped(folder / name, name, ZipLimits().TextBytes); });
    } catch (const std::exception& error) {
        return {.Errors = {fmt::format("cannot read folder: {}", error.what())}};
    }
}

InstalledMod ModArchive::Install(const Path& zip, const Path& modsRoot, const ZipLimits& limits)
{
    const ModValidation validation = ValidateZip(zip, limits);
    if (!validation.Ok())
        throw Errors::InvalidData(boost::algorithm::join(validation.Errors, "; "));
    const std::string& id = validation.Manifest->Id;
    const Path folder = modsRoot / id, unpacked = With(folder, Unfinished);
    // Settles an install that was cut short, so that the check below sees the version that counts
    // and the waiting name is free.
    EndInstall(folder);
    // Work newer than the zip stops the install; older work is put aside by EndInstall. If the
    // zip's latest entry is from March, a file edited in April means refusal, while one edited in
    // February ends up in a folder such as "herbs.own1".
    if (IsChanged(folder, LatestIn(zip)))
        throw Errors::InvalidData(fmt::format("{} was changed by hand: take it away first", folder.string()));
    RemoveFolder(unpacked);
    std::filesystem::create_directories(unpacked);
    try {
        Unpack(zip, unpacked, limits);
        const auto mod = ReadInstalled(unpacked);
        if (!mod || mod->Manifest.Id != id)
            throw Errors::InvalidData("extracted mod.json does not match the validated manifest");
        // The contents must reach the disk before the renames do, or a power cut could leave the
        // final name on files that are empty or cut off.
        Flush(unpacked);
        if (IsThere(folder))
            std::filesystem::rename(folder, With(folder, Before));
        std::filesystem::rename(unpacked, folder);
    } catch (...) {
        std::error_code ignored; // the next install tries again
        RemoveFolder(unpacked, ignored);
        // If the second rename failed, the earlier version is already away, and this brings it
        // back. After a failure before that, nothing is waiting and this does nothing.
        EndInstall(folder);
        throw;
    }
    // The new name must be on the disk before EndInstall deletes the earlier version, or a power
    // cut could lose both.
    Flush(modsRoot);
    EndInstall(folder);
    return {*validation.Manifest, folder};
}

std::optional<InstalledMod> ModArchive::ReadInstalled(const Path& folder)
{
    const Path file = folder / ModManifest::FileName;
    if (!std::filesystem::exists(file))
        return {};
    std::vector<std::string> errors;
    auto manifest = ModManifest::Parse(ReadText(file, ZipLimits().TextBytes), errors);
    return manifest ? std::optional(InstalledMod{std::move(*manifest), folder}) : std::nullopt;
}

std::vector<std::string> ModArchive::RecoverStrandedInstalls(const Path& modsRoot)
{
    std::vector<std::string> failures;
    // Collected first, because EndInstall renames and deletes entries of the very folder that the
    // iterator walks through.
    std::vector<Path> stranded;
    if (std::filesystem::exists(modsRoot)) {
        for (const auto& entry : std::filesystem::directory_iterator(modsRoot)) {
            if (entry.path().extension() == Before)
                stranded.push_back(entry.path());
        }
    }
    for (const Path& before : stranded) {
        Path folder = before;
        // Removes the last ending: "herbs.before-install" becomes "herbs". What is then no mod id
        // is left alone.
        folder.replace_extension();
        if (!ModManifest::IsId(folder.filename().string()))
            continue;
        try {
            EndInstall(folder);
        } catch (const std::filesystem::filesystem_error& error) {
            failures.push_back(fmt::format("{} could not be restored: {}", before.string(), error.what()));
        }
    }
    return failures;
}

void ModArchive::DeleteInstalled(const Path& folder)
{
    const Path going = With(folder, Unfinished); // renamed first, so that an interrupted deletion leaves no half mod
    // A waiting earlier version is settled first, or the next RecoverStrandedInstalls would bring
    // it back in place of the deleted mod.
    EndInstall(folder);
    RemoveFolder(going);
    if (IsThere(folder))
        std::filesystem::rename(folder, going);
    RemoveFolder(going);
}

Path ModArchive::Pack(const Path& folder, const Path& outDir)
{
    const ModValidation validation = ValidateFolder(folder);
    if (!validation.Ok())
        throw Errors::InvalidData(boost::algorithm::join(validation.Errors, "; "));
    const Path out = std::filesystem::weakly_canonical(outDir), in = std::filesystem::canonical(folder);
    // Paths are compared part by part, so the parts of the mod folder are used up only if the
    // output folder is the same or lies below. For "/mods/herbs", "/mods/herbs/zips" is refused,
    // while "/mods/herbs2" differs in its last part.
    if (std::ranges::mismatch(in, out).in1 == in.end())
        throw Errors::InvalidData(fmt::format(
            "output folder '{}' is inside the mod folder; the zip would be packed into itself", outDir.string()));
    if (out == in.parent_path())
        throw Errors::InvalidData(
            fmt::format("output folder '{}' holds the mod folder; among the mods, the zip would be installed over it",
                        outDir.string()));
    const auto files = FilesIn(folder);
    std::filesystem::create_directories(outDir);
    const ModManifest& manifest = *validation.Manifest;
    const Path zip = outDir / fmt::format("{}-{}.zip", manifest.Id, manifest.Version.ToText());
    WriteZip(zip, files);
    return zip;
}

} // namespace Quillmere
