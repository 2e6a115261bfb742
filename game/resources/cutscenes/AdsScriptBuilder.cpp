/*
 * Parses the binary script of a cut-scene into scenes and writes a scene out as indented text. A
 * script is a run of 16-bit words: a scene number, then commands up to an end mark, then the next
 * scene. One table serves both directions, as it gives the number of arguments to read after a
 * token and the wording to print for it.
 */
#include "game/resources/cutscenes/AdsScriptBuilder.hpp"

#include "game/resources/LeaveOut.hpp"
#include "game/resources/UnfoldedSize.hpp"

#include <algorithm>
#include <fmt/ranges.h>

namespace Quillmere {

using namespace AdsScriptBuilder;

namespace {

struct TokenInfo {
    int token;
    int argumentCount;
    const char* text = nullptr; // null for an unknown command
    int shown = 0;              // index of the argument in the text
};
// A row without a text still matters: a wrong argument count would make the parser take arguments
// for commands from there on.
constexpr TokenInfo Tokens[] = {
    {0x1010, 2},
    {0x1020, 2},
    {0x1030, 2, "IF NOT PLAYED scene_{}", 1},
    {0x1040, 2},
    {0x1050, 2},
    {0x1060, 2},
    {0x1070, 2},
    {0x1080, 1},
    {0x1310, 2},
    {0x1320, 2},
    {IfNotPlayed, 2, "IF NOT PLAYED scene_{}", 1},
    {0x1340, 2},
    {IfPlayed, 2, "IF PLAYED scene_{}", 1},
    {0x1360, 2},
    {0x1370, 2},
    {0x1380, 1},
    {0x1390, 1},
    {IfChapterAtMost, 1, "IF CHAPTER <= {}"},
    {0x13A1, 1},
    {IfChapterAtLeast, 1, "IF CHAPTER >= {}"},
    {0x13B1, 1},
    {0x13C0, 1},
    {0x13C1, 1},
    {And, 0, "AND"},
    {Else, 0, "ELSE"},
    {EndIf, 0, "END IF"},
    {0x1520, 0, "END IF"},
    {Continue, 4, "CONTINUE scene_{}", 1},
    {Start, 4, "START scene_{}", 1},
    {Stop, 3, "STOP scene_{}", 1},
    {0x2015, 3},
    {0x2020, 3},
    {0x3020, 1},
    {0x4000, 3},
    {0x4010, 3},
    {0xF010, 1},
    {0xF200, 1},
    {0xF210, 1},
    {EndOfScript, 0, "END OF SCRIPT"},
};

TokenInfo InfoOf(int token)
{
    const auto* info = std::ranges::find(Tokens, token, &TokenInfo::token);
    // A token that isn't in the table counts as having no arguments, so the word after it is read
    // as the next command.
    return info == std::end(Tokens) ? TokenInfo{token, 0} : *info;
}

bool IsEndIf(int token)
{
    return token == EndIf || token == 0x1520;
}

bool OpensBlock(int token)
{
    // The high byte decides for most conditions: 0x1350 >> 8 is 0x13 and opens a block, while AND,
    // 0x1420, gives 0x14 and doesn't.
    return token == 0x1030 || token >> 8 == 0x13;
}

class Words {
public:
    explicit Words(std::span<const std::byte> bytes) : _bytes(bytes) {}

    bool AtEnd() const { return _bytes.empty(); }

    std::uint16_t Next()
    {
        if (_bytes.size() < 2)
            throw Errors::InvalidOperation("Unexpected end of data while reading UInt16");
        // The low byte comes first, so the bytes 30 13 make 0x1330.
        const int word = std::to_integer<int>(_bytes[0]) | std::to_integer<int>(_bytes[1]) << 8;
        _bytes = _bytes.subspan(2);
        return static_cast<std::uint16_t>(word);
    }

private:
    std::span<const std::byte> _bytes;
};

CutsceneCommand ReadCommand(Words& words)
{
    if (words.AtEnd())
        throw Errors::EndOfStream();
    CutsceneCommand command{.Token = words.Next()};
    for (int i = CutsceneCommand::GetCommandArgCount(command.Token); i > 0; i--)
        command.Arguments.push_back(words.Next());
    return command;
}

CutsceneScene ReadScene(Words& words)
{
    CutsceneScene scene{.SceneNumber = words.Next()};
    for (;;) {
        CutsceneCommand command = ReadCommand(words);
        // The end mark closes the scene and isn't stored among its commands.
        if (command.Token == EndOfScript)
            return scene;
        scene.Commands.push_back(std::move(command));
    }
}

} // namespace

int CutsceneCommand::GetCommandArgCount(std::uint16_t token)
{
    return InfoOf(token).argumentCount;
}

std::string CutsceneCommand::ToText() const
{
    const TokenInfo info = InfoOf(Token);
    if (!info.text)
        return fmt::format("UNKNOWN_COMMAND 0x{:04X}, {}", Token, fmt::join(Arguments, ", "));
    // Parsed commands have as many arguments as the table says, so the index is in range. A
    // command without arguments passes 0, which texts such as "ELSE" ignore because they have no
    // placeholder.
    const int shown = Arguments.empty() ? 0 : Arguments[info.shown];
    return fmt::format(fmt::runtime(info.text), shown);
}

std::string CutsceneScene::ToHumanReadableScript() const
{
    std::string text;
    UnfoldedSize size; // each line of a deep block is longer than the one before
    // Holds the level of the line that opened each block still open, so that ELSE and END IF can
    // line up with it.
    std::vector<std::size_t> outerLevels;
    std::size_t level = 0;
    for (auto command = Commands.begin(); command != Commands.end(); ++command) {
        const int token = command->Token;
        if (token == And) {
            if (!text.empty())
                text.pop_back(); // AND continues the line
            text += " AND";
            // The condition after AND is joined to the same line and skipped by the loop. It opens
            // no block of its own, so a single END IF closes the whole combined condition.
            if (const auto next = command + 1; next != Commands.end() && OpensBlock(next->Token)) {
                text += ' ' + next->ToText();
                command = next;
            }
            text += '\n';
            continue;
        }
        // ELSE returns to the level of its IF but keeps the block open, and only an END IF removes
        // it. For IF, START, ELSE, STOP, END IF the levels are 0, 1, 0, 1, 0. Without an open
        // block the level stays as it is.
        if (!outerLevels.empty() && (IsEndIf(token) || token == Else)) {
            level = outerLevels.back();
            if (IsEndIf(token))
                outerLevels.pop_back();
        }
        size.Add(4 * level);
        text.append(4 * level, ' ').append(command->ToText()) += '\n';
        if (OpensBlock(token))
            outerLevels.push_back(level);
        if (OpensBlock(token) || token == Else)
            level++;
    }
    return text + '\n';
}

std::vector<CutsceneScene> AdsScriptBuilder::Parse(std::string_view id, std::span<const std::byte> script)
{
    std::vector<CutsceneScene> scenes;
    ReadOrLeaveOut(id, "its last scene", [&] {
        // A scene is added only after its end mark has been read, so an unfinished one never gets
        // into the list.
        for (Words words(script); !words.AtEnd();)
            scenes.push_back(ReadScene(words));
    });
    return scenes;
}

} // namespace Quillmere
