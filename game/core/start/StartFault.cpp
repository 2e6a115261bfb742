/*
 * Sorts a failed start by its cause: memory or threads have run out, files of the copy are
 * missing, the disk refuses, or the data can't be read. Errors are told apart by throwing them
 * again and catching them by type. Only an error that passes all the earlier tests in OfCopy makes
 * the game forget the stored path.
 */
#include "game/core/start/StartFault.hpp"

#include "engine/base/Errors.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/content/names/GameFilesCheck.hpp"
#include "game/log/Logger.hpp"
#include "game/text/UiTemplates.hpp"

#include <new>
#include <system_error>

namespace Quillmere {

bool StartFault::IsMemoryFull(const std::exception_ptr& error)
{
    if (!error)
        return false;
    try {
        std::rethrow_exception(error);
    } catch (const std::bad_alloc&) {
        return true;
    } catch (const std::system_error& refusal) {
        return refusal.code() == std::errc::resource_unavailable_try_again; // no thread could be started
    } catch (const Error& outer) {
        // The true cause may lie inside other errors, so the search goes down until a cause is
        // null, which counts as false.
        return IsMemoryFull(outer.Cause());
    } catch (...) {
        return false;
    }
}

static bool IsOfDisk(const std::exception_ptr& error)
{
    try {
        std::rethrow_exception(error);
    } catch (const Errors::InputOutput& refusal) {
        // An input/output error with code 0 doesn't count, so OfCopy goes on and forgets the path.
        return refusal.Code() != 0;
    } catch (...) {
        return false;
    }
}

std::exception_ptr StartFault::OfCopy(const std::exception_ptr& error)
{
    Logger("Quillmere.StartFault").LogError(error, "The game can't go on with {Copy}", OrvResourceSettings::GamePath());
    if (IsMemoryFull(error))
        return error;
    if (!GameFilesCheck::Check(OrvResourceSettings::GamePath()).AllOk()) // the drive may be unplugged
        return std::make_exception_ptr(Errors::NotFound(UiTemplates::Format(UiTemplates::GameStopped)));
    if (IsOfDisk(error))
        return error;
    OrvResourceSettings::ForgetGamePath();
    return std::make_exception_ptr(
        Errors::InvalidData(UiTemplates::Format(UiTemplates::BootCopyUnreadable, {{"reason", TextOf(error)}}), error));
}

} // namespace Quillmere
