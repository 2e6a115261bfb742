#pragma once

#include "engine/base/Stream.hpp"

#include <optional>
#include <string>
#include <string_view>

/// Small services that only the system has.
namespace Quillmere {

struct Folders;

/// Shows a web page in the player's browser. Only https: and http: addresses; false when it could not be done.
bool OpenAddress(std::string_view address);
/// Shows a folder in the player's file manager.
bool OpenFolder(const Path& folder);

void SetClipboard(std::string_view text);

/// A plain message, for when nothing else can be shown. Also printed. False when the system has no box for it.
bool ShowMessage(std::string_view title, std::string_view text);

bool IsPhone();

/// Keeps the memory that the program has had: what goes back to the system costs time when the next frame needs it
/// again.
void KeepFreedMemory();

/// The keyboard that a phone puts on its screen.
struct ScreenKeyboard {
    virtual ~ScreenKeyboard() = default;
    /// Begins with a text to change. False: there is no such keyboard.
    virtual bool Open(std::string text) = 0;
    /// The text as it stands; none when the player has closed the keyboard.
    virtual std::optional<std::string> Text() const = 0;
    virtual void Close() = 0;
};

struct ProgramInfo {
    std::string version;
    Path logFile;
    bool development = false; // more menus, more checks

    static ProgramInfo Of(const Folders& folders);
};

} // namespace Quillmere
