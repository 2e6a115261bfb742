#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace Quillmere {

/// A command in the script of a cut-scene.
struct CutsceneCommand {
    std::uint16_t Token = 0;
    std::vector<std::uint16_t> Arguments;

    static int GetCommandArgCount(std::uint16_t token);
    /// Returns a line such as "IF CHAPTER <= 3".
    std::string ToText() const;
};

struct CutsceneScene {
    std::uint16_t SceneNumber = 0;
    std::vector<CutsceneCommand> Commands;

    /// One command a line, indented by blocks.
    std::string ToHumanReadableScript() const;
};

namespace AdsScriptBuilder {

/// Some values of CutsceneCommand::Token.
enum Token : std::uint16_t {
    IfNotPlayed = 0x1330,
    IfPlayed = 0x1350,
    IfChapterAtMost = 0x13A0,
    IfChapterAtLeast = 0x13B0,
    And = 0x1420,
    Else = 0x1500,
    EndIf = 0x1510,
    Continue = 0x2000,
    Start = 0x2005,
    Stop = 0x2010,
    EndOfScript = 0xFFFF,
};

/// Leaves out a last scene without an end mark. `id` is for the log.
std::vector<CutsceneScene> Parse(std::string_view id, std::span<const std::byte> script);

} // namespace AdsScriptBuilder

} // namespace Quillmere
