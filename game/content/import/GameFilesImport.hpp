#pragma once

#include "engine/base/Zip.hpp"
#include "game/content/names/GameFilesCheck.hpp"

#include <stop_token>

namespace Quillmere {

namespace Errors {
class InputOutput;
}

/// How an import went. `Report` is about the imported files, damaged or not. After an `Error` it is about the copy that
/// was there before.
struct ImportResult {
    GameFilesReport Report;
    /// Why the import broke off: corrupt-zip, corrupt (an installer), too-large, not-installer, space, closed (the
    /// destination can't be written) or io. Empty when it didn't break off.
    std::string Error;

    bool operator==(const ImportResult&) const = default;
};
BOOST_DESCRIBE_STRUCT(ImportResult, (), (Report, Error))

/// Brings the player's copy of the old game into our own folder. An intact copy there is replaced only by another
/// intact one.
///
/// Call these on a worker thread. They throw Cancelled soon after `stop` is requested.
namespace GameFilesImport {

ImportResult FromFolder(const Path& source, const Path& destination, const std::stop_token& stop = {});
/// Of several copies in the zip, takes the one nearest to its top folder.
ImportResult FromZip(const Path& zip, const Path& destination, const std::stop_token& stop = {},
                     const ZipLimits& limits = {});
/// `progress` gets the part that is done, from 0 to 1.
ImportResult FromGogInstaller(const Path& installer, const Path& destination,
                              const std::function<void(double)>& progress = {}, const std::stop_token& stop = {},
                              std::int64_t mostFileBytes = 64 << 20);

bool SameFolder(const Path& a, const Path& b);
bool IsDiskFull(const Errors::InputOutput& error);

} // namespace GameFilesImport

} // namespace Quillmere
