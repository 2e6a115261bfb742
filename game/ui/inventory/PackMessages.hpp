#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Generation.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/ui/inventory/PackTools.hpp"

namespace Quillmere {

/// Says a line of the old game. Its argument chooses the wording, or what it speaks of.
///
/// When the screen goes, the line goes with it, and whoever waits for it ends as cancelled.
class PackMessages : public OwnsFlows {
public:
    PackMessages(PackTools tools, CancelToken life) : _tools(std::move(tools)), _life(std::move(life)) {}

    Task<> SayAsync(int dialog, int argument = 0);
    /// The page stays until the sound has fallen quiet. 0 is no sound.
    Task<> SayBeforeSoundAsync(int dialog, int argument, int sound, int repeat);
    /// Takes away what such a line has left, for something else to stand there.
    void ClearPage();
    /// Then the song before goes on.
    Task<> SayOverSongAsync(int dialog, int argument, int song);

    /// A line still speaks of the selected item, which stays selected until it has ended.
    bool NeedSelection() const { return _speaking > 0; }
    Signal<> Ended; // the last of them

private:
    void StopSpeaking();

    const PackTools _tools;
    const CancelToken _life;
    int _speaking = 0;
    Generation _pages; // that wait for a sound
};

} // namespace Quillmere
