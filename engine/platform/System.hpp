#pragma once

#include "engine/base/Stream.hpp"

#include <optional>
#include <string>
#include <string_view>

/// Small services of the operating system.
namespace Quillmere {

struct Folders;

/// Shows a web page in the player's browser. Only https: and http: addresses; false when it could not be done.
bool OpenAddress(std::string_view address);
bool OpenFolder(const Path& folder);

void SetClipboard(std::string_view text);

/// Shows a message box, for when the game can show nothing. Also prints it. False when the system has no such box.
bool ShowMessage(std::string_view title, std::string_view text);

bool IsPhone();

/// Keeps freed memory for the program: to return it to the system and ask for it again would slow down frames.
void KeepFreedMemory();

/// The keyboard that a phone puts on its screen.
struct ScreenKeyboard {
    virtual ~ScreenKeyboard() = default;
    /// Opens the keyboard with a text to edit. False when the system has no such keyboard.
    virtual bool Open(std::string text) = 0;
    /// The present text; none when the player has closed the keyboard.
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
