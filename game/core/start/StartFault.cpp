#include "game/core/start/StartFault.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/content/names/GameFilesCheck.hpp"
#include "game/content/names/GameFolder.hpp"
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
        return refusal.code() == std::errc::resource_unavailable_try_again; // for a thread
    } catch (const Error& outer) {
        return IsMemoryFull(outer.Cause());
    } catch (...) {
        return false;
    }
}

/// The disk has refused, and by now gives the whole copy.
static bool WasDiskBusy(const std::exception_ptr& error)
{
    constexpr std::uint64_t most = 1 << 30;
    try {
        std::rethrow_exception(error);
    } catch (const Errors::InputOutput& refusal) {
        if (refusal.Code() == 0)
            return false;
    } catch (...) {
        return false;
    }
    try {
        for (const std::string_view name : GameFolder::Required)
            ReadFile(GameFolder::Find(OrvResourceSettings::GamePath(), name).value_or(""), most);
        return true;
    } catch (const Error&) {
        return false;
    }
}

std::exception_ptr StartFault::OfCopy(const std::exception_ptr& error)
{
    Logger("Quillmere.StartFault").LogError(error, "The game can't go on with {Copy}", OrvResourceSettings::GamePath());
    if (IsMemoryFull(error) || WasDiskBusy(error))
        return error;
    if (!GameFilesCheck::Check(OrvResourceSettings::GamePath()).AllOk()) // such as unplugged: the next start sees it
        return std::make_exception_ptr(Errors::NotFound(UiTemplates::Format(UiTemplates::GameStopped)));
    OrvResourceSettings::SetGamePath("");
    return std::make_exception_ptr(
        Errors::InvalidData(UiTemplates::Format(UiTemplates::BootCopyUnreadable, {{"reason", TextOf(error)}}), error));
}

} // namespace Quillmere
