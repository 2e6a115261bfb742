/*
 * Reads and writes zip files through libzip and turns its error codes into exceptions. ZipReader
 * lists all entries when it is made, in the archive's order, so an index into that list is also
 * libzip's index when Read unpacks an entry. WriteZip first registers its files and writes the
 * archive at the closing call.
 */
#include "engine/base/Zip.hpp"

#include "engine/base/Errors.hpp"

#include <fmt/format.h>
#include <zip.h>

namespace Quillmere {

namespace {

std::string Reason(int code)
{
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    // Copied into a string, because the message may be freed with the error object.
    std::string text = zip_error_strerror(&error);
    zip_error_fini(&error);
    return text;
}

/// A drive that was unplugged makes no damaged archive.
[[noreturn]] void ThrowFault(int code, std::string text)
{
    if (code == ZIP_ER_READ)
        throw Errors::InputOutput(std::move(text));
    throw Errors::InvalidData(std::move(text));
}

struct Close {
    void operator()(zip_file_t* file) const { zip_fclose(file); }
};

} // namespace

ZipReader::ZipReader(const Path& file)
{
    int code = 0;
    _archive = zip_open(file.c_str(), ZIP_RDONLY, &code);
    if (!_archive)
        ThrowFault(code, Reason(code));
    const zip_int64_t count = zip_get_num_entries(_archive, 0);
    for (zip_uint64_t i = 0; i < static_cast<zip_uint64_t>(count); i++) {
        zip_stat_t stat;
        zip_stat_init(&stat);
        if (zip_stat_index(_archive, i, ZIP_FL_ENC_GUESS, &stat) != 0 || (stat.valid & ZIP_STAT_NAME) == 0) {
            // The text belongs to the archive and must be copied before that is discarded. The
            // discarding is done here because the destructor doesn't run when a constructor
            // throws.
            const std::string text = zip_strerror(_archive);
            zip_discard(_archive);
            throw Errors::InvalidData(text);
        }
        const auto changedAt = std::chrono::system_clock::from_time_t(stat.mtime); // 1970 when there is none
        _entries.push_back(
            {stat.name, static_cast<std::int64_t>(stat.size), std::chrono::file_clock::from_sys(changedAt)});
    }
}

ZipReader::~ZipReader()
{
    zip_discard(_archive);
}

void ZipReader::Read(std::size_t entry, const std::function<void(std::span<const std::byte>)>& take) const
{
    // Closes the entry on every way out, also when the caller's function throws.
    const std::unique_ptr<zip_file_t, Close> file(zip_fopen_index(_archive, entry, 0));
    const auto check = [&](bool isFine, zip_error_t* error) {
        if (!isFine)
            ThrowFault(zip_error_code_zip(error),
                       fmt::format("{}: {}", _entries.at(entry).Name, zip_error_strerror(error)));
    };
    // An error in opening is kept by the archive, an error in reading by the opened entry, so each
    // check asks a different owner.
    check(file != nullptr, zip_get_error(_archive));
    Data buffer(81920);
    while (true) {
        // libzip compares the checksum only at the end of the data, so damage may show after
        // pieces have already been handed out.
        const zip_int64_t count = zip_fread(file.get(), buffer.data(), buffer.size());
        check(count >= 0, zip_file_get_error(file.get()));
        if (count == 0)
            return;
        // The next round overwrites the buffer, so the receiver must copy what it wants to keep.
        take(std::span(buffer).first(static_cast<std::size_t>(count)));
    }
}

Data ZipReader::Read(std::size_t entry, std::int64_t most) const
{
    Data all;
    Read(entry, [&](std::span<const std::byte> piece) {
        // Counts the bytes really unpacked, before they are added: with a limit of 100 and 90
        // held, a piece of 20 throws.
        if (std::ssize(all) + std::ssize(piece) > most)
            throw Errors::InvalidData(fmt::format("{} is larger than {} bytes", _entries[entry].Name, most));
        all.insert(all.end(), piece.begin(), piece.end());
    });
    return all;
}

void WriteZip(const Path& file, const std::vector<std::pair<std::string, Path>>& entries)
{
    int code = 0;
    zip_t* const archive = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &code);
    if (!archive)
        throw Errors::InputOutput(fmt::format("{}: {}", file.string(), Reason(code)));
    const auto check = [archive, &file](bool isFine) {
        if (isFine)
            return;
        const std::string text = fmt::format("{}: {}", file.string(), zip_strerror(archive));
        zip_discard(archive);
        throw Errors::InputOutput(text);
    };
    for (const auto& [name, from] : entries) {
        // The 0 and -1 take the whole file. Its bytes are read at zip_close, so it must still be
        // there then.
        zip_source_t* const source = zip_source_file(archive, from.c_str(), 0, -1);
        check(source != nullptr);
        const bool isAdded = zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8) >= 0;
        // The archive owns the source only once it is added. Until then it must be freed here,
        // before the check throws.
        if (!isAdded)
            zip_source_free(source);
        check(isAdded);
    }
    // A failed close leaves the archive open, so the check can still read its error and discard
    // it.
    check(zip_close(archive) == 0); // writes beside the file, then renames
}

} // namespace Quillmere
