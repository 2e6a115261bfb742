#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Generation.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/ui/inventory/PackTools.hpp"

namespace Quillmere {

/// Says lines of the old game. An argument chooses the wording, or the thing of which a line speaks.
///
/// A line goes with the screen, and flows that wait for it end as cancelled.
class PackMessages : public OwnsFlows {
public:
    PackMessages(PackTools tools, CancelToken life) : _tools(std::move(tools)), _life(std::move(life)) {}

    Task<> SayAsync(int dialog, int argument = 0);
    /// The page stays until the sound has fallen quiet. 0 is no sound.
    Task<> SayBeforeSoundAsync(int dialog, int argument, int sound, int repeat);
    /// Takes away a page that waits for its sound.
    void ClearPage();
    /// Plays the song meanwhile, and then goes on with the one before.
    Task<> SayOverSongAsync(int dialog, int argument, int song);

    /// Whether a line speaks of the selected item, which has to stay selected.
    bool NeedSelection() const { return _speaking > 0; }
    Signal<> Ended; // the last line

private:
    void StopSpeaking();

    const PackTools _tools;
    const CancelToken _life;
    int _speaking = 0;
    Generation _pages; // each waits for its sound
};

} // namespace Quillmere
