/*
 * Brackets a run of the program: the constructor prepares process-wide state and the destructor
 * writes it out and clears it. The log opens first, so that the later steps can write to it.
 */
#include "game/core/ProgramRun.hpp"

#include "engine/base/ProcessWide.hpp"
#include "engine/platform/PreferenceStore.hpp"
#include "engine/platform/System.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/log/LogManager.hpp"

namespace Quillmere {

ProgramRun::ProgramRun(const Folders& folders) : _crashes(folders.data)
{
    const ProgramInfo program = ProgramInfo::Of(folders);
    LogManager::Initialize(program.logFile);
    _crashes.Initialize();
    DeviceSettings() = PreferenceStore(folders.settings / "options.json");
    OrvResourceSettings::ApplyPending();
    // Follows `ApplyPending`, so that the saves are seeded from the game folder now in force.
    if (program.development)
        TestSaves::Seed(OrvResourceSettings::GamePath(), folders.data);
}

ProgramRun::~ProgramRun()
{
    // Must precede `ResetProcess`, which clears the settings.
    DeviceSettings().Flush(); // tries again if the disk was full
    _crashes.Dispose();
    ResetProcess();
}

} // namespace Quillmere
