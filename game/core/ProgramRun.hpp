#pragma once

#include "engine/platform/Folders.hpp"
#include "game/log/GlobalDiagnosticService.hpp"

namespace Quillmere {

/// What the program keeps while it runs, whether or not a game comes up: its log, the record of crashes, the player's
/// settings. Its end is the end of all process-wide state.
class ProgramRun {
public:
    explicit ProgramRun(const Folders& folders);
    ProgramRun(const ProgramRun&) = delete;
    ~ProgramRun();

private:
    GlobalDiagnosticService _crashes;
};

} // namespace Quillmere
