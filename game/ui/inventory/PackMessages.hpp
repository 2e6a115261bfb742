#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Generation.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/ui/inventory/PackTools.hpp"

namespace Quillmere {

/// Shows the old game's messages on the inventory screen. `argument` chooses the wording, or the item in the text. When
/// the screen closes, its messages vanish and the tasks that wait for them are cancelled.
class PackMessages : public OwnsFlows {
public:
    PackMessages(PackTools tools, CancelToken life) : _tools(std::move(tools)), _life(std::move(life)) {}

    Task<> SayAsync(int dialog, int argument = 0);
    /// Shows a message, then plays a sound and keeps the message until the sound has ended. 0 is no sound. It begins at
    /// once where the text says that nobody waits for its page.
    Task<> SayBeforeSoundAsync(int dialog, int argument, int sound, int repeat);
    /// Removes a message that still waits for the end of its sound.
    void ClearPage();
    /// Plays a song during the message, and the earlier song again afterwards.
    Task<> SayOverSongAsync(int dialog, int argument, int song);

    /// Whether a message shows. It may speak of the selected item, which therefore stays selected meanwhile.
    bool NeedSelection() const { return _speaking > 0; }
    Signal<> Ended; // raised when no message shows any more

private:
    void StopSpeaking();

    const PackTools _tools;
    const CancelToken _life;
    int _speaking = 0;
    Generation _pages; // tells whether a newer message has replaced one that waits for its sound
};

} // namespace Quillmere
