#pragma once

#include "engine/platform/Folders.hpp"
#include "game/log/GlobalDiagnosticService.hpp"

namespace Quillmere {

/// Opens the log, the record of crashes and the player's settings. Its destructor clears all process-wide state.
class ProgramRun {
public:
    explicit ProgramRun(const Folders& folders);
    ProgramRun(const ProgramRun&) = delete;
    ~ProgramRun();

private:
    GlobalDiagnosticService _crashes;
};

} // namespace Quillmere
