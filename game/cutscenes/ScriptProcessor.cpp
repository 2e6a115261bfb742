#include "game/cutscenes/ScriptProcessor.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

#include <ranges>

namespace Quillmere {

namespace {
constexpr std::string_view If = "IF ", And = " AND ";

std::string_view Trimmed(std::string_view text)
{
    constexpr std::string_view blanks = " \t\r\v\f";
    const std::size_t start = std::min(text.find_first_not_of(blanks), text.size());
    return text.substr(start, text.find_last_not_of(blanks) + 1 - start);
}

/// The number that follows these words. None when the line doesn't begin with them.
std::optional<int> NumberAfter(std::string_view words, std::string_view line)
{
    if (!line.starts_with(words))
        return std::nullopt;
    try {
        return ParseInt(line.substr(words.size()));
    } catch (const Error&) {
        return std::nullopt;
    }
}

std::optional<int> StoppedBy(std::string_view line)
{
    return NumberAfter("STOP scene_", line);
}

std::optional<int> SceneIn(std::string_view line)
{
    for (const std::string_view words : {"START scene_", "CONTINUE scene_"}) {
        if (const auto scene = NumberAfter(words, line))
            return scene;
    }
    return StoppedBy(line);
}
} // namespace

ScriptProcessor::ScriptProcessor(std::string script, int chapter) : _chapter(chapter)
{
    for (const auto part : std::views::split(script, '\n')) {
        const std::string_view line = Trimmed({part.begin(), part.end()});
        if (!line.empty())
            _lines.emplace_back(line);
        if (const auto scene = StoppedBy(line))
            _stopped.insert(*scene);
    }
}

std::optional<int> ScriptProcessor::Next(const std::set<int>& played)
{
    while (_next < _lines.size()) {
        const std::string& line = _lines[_next];
        if (line.starts_with(If)) {
            Open(ReadConditions(played));
            continue;
        }
        _next++;
        if (line == "END IF" && !_blocks.empty())
            _blocks.pop_back();
        else if (line == "ELSE" && !_blocks.empty())
            _blocks.back().IsRun = _blocks.back().IsAroundRun && !_blocks.back().IsRun;
        else if (const auto scene = SceneIn(line); scene && IsRunning())
            return scene;
    }
    return std::nullopt;
}

CutsceneAction ScriptProcessor::Action() const
{
    using enum CutsceneAction;
    const std::string& line = _lines[_next - 1];
    return line.starts_with("START") ? Start : line.starts_with("CONTINUE") ? Continue : Stop;
}

void ScriptProcessor::Open(bool holds)
{
    const bool isAroundRun = IsRunning();
    _blocks.push_back({isAroundRun && holds, isAroundRun});
}

bool ScriptProcessor::ReadConditions(const std::set<int>& played)
{
    bool hold = Holds(_lines[_next++], played);
    while (_next + 1 < _lines.size() && _lines[_next] == "AND" && _lines[_next + 1].starts_with(If)) {
        hold = Holds(_lines[_next + 1], played) && hold;
        _next += 2;
    }
    return hold;
}

bool ScriptProcessor::Holds(std::string_view condition, const std::set<int>& played) const
{
    if (const std::size_t joint = condition.find(And); joint != condition.npos)
        return Holds(condition.substr(0, joint), played) && Holds(condition.substr(joint + And.size()), played);
    condition = Trimmed(condition);
    if (const auto chapter = NumberAfter("IF CHAPTER >= ", condition))
        return _chapter >= *chapter;
    if (const auto chapter = NumberAfter("IF CHAPTER <= ", condition))
        return _chapter <= *chapter;
    if (const auto scene = NumberAfter("IF NOT PLAYED scene_", condition))
        return !played.contains(*scene);
    const auto scene = NumberAfter("IF PLAYED scene_", condition);
    return scene && played.contains(*scene);
}

} // namespace Quillmere
