#pragma once

#include "engine/base/Zip.hpp"
#include "game/content/names/GameFilesCheck.hpp"

#include <stop_token>

namespace Quillmere {

namespace Errors {
class InputOutput;
}

/// Tells what the destination holds after an import. When a damaged copy has not replaced a whole one, the report is
/// about the damaged one.
struct ImportResult {
    GameFilesReport Report;
    /// Why nothing was copied: corrupt-zip, corrupt (an installer), too-large, not-installer, space, closed (nobody may
    /// write into the destination) or io. Empty when all went well.
    std::string Error;

    bool operator==(const ImportResult&) const = default;
};
BOOST_DESCRIBE_STRUCT(ImportResult, (), (Report, Error))

/// Copies the player's copy of the old game into a folder of our own. What lay there stays, and is played on, unless
/// all files have come through and are sound.
///
/// For the worker: each import asks after every block whether to stop, and then throws Cancelled.
namespace GameFilesImport {

ImportResult FromFolder(const Path& source, const Path& destination, const std::stop_token& stop = {});
/// The files may lie in any folder of the zip. Of several copies the one nearest to its top counts.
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
