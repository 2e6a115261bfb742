/*
 * Turns the text of cut-scene blocks into animation and script files for the archive. For an
 * animation, Lines first unfolds the named groups of steps, Animation cuts the result into frames
 * and works out changing values for each, and Command makes a line into a command with its values.
 * Scripts go a shorter way: their lines are collected as text under the script they follow.
 */
#include "engine/base/Text.hpp"
#include "game/resources/CanonicalSpace.hpp"
#include "game/resources/cutscenes/AnimationExtractors.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Scenes.hpp"

#include <ranges>

using namespace Quillmere;
using namespace Quillmere::Sample;

// Cut-scenes: frames, which are lists of commands, and scripts that say which of their scenes play.

namespace {

constexpr const char* Version = "1.0";

/// A command with its code, by its name.
std::shared_ptr<FrameCommand> MakeCommand(const Field& line)
{
    // Each code makes a trial command whose text is compared with the name. The bracket is part of
    // the comparison, so a name that merely begins another one doesn't match. The Id is the code
    // in four hex digits: 4113 becomes 1011.
    for (const TtmExtractor::CommandCode& code : TtmExtractor::CommandCodes()) {
        auto command = code.Make();
        if (command->ToText().starts_with(line.name + "(")) {
            command->Id = fmt::format("{:04X}", code.Code);
            return command;
        }
    }
    throw line.Unknown();
}

/// `DrawImage 20 130 4 0`: a command and its values, in old pixels.
FrameCommandPtr Command(const Field& line)
{
    const auto command = MakeCommand(line);
    std::size_t word = 0;
    // The values are pointers into the command, so writing through them fills it in. Words are
    // used up in the order of Values.
    for (const FrameCommand::Value& value : command->Values()) {
        if (auto* const* number = std::get_if<int*>(&value))
            **number = line.Number(word++);
        else if (auto* const* name = std::get_if<std::string*>(&value))
            **name = line.Word(word++);
        else if (auto* const* degrees = std::get_if<float*>(&value))
            **degrees = static_cast<float>(line.Number(word++));
        else if (auto* const* ranges = std::get_if<Ranges*>(&value))
            **ranges = static_cast<Ranges>(line.Number(word++));
    }
    // Words left over mean that the line doesn't fit the command.
    if (word != line.words.size())
        throw Errors::InvalidData(fmt::format("{}: {} takes {} values", line.place, line.name, word));
    // Must follow the loop, as it works on the values filled in there.
    CanonicalSpace::Apply(*command);
    return command;
}

void Fill(std::string& text, const std::string& word)
{
    // Only the first blank of a text is filled, and an empty word just removes it.
    if (const std::size_t blank = text.find('$'); blank != text.npos)
        text.replace(blank, 1, word);
}

/// The lines of a block. One that names a group, such as `card 8`, stands for its lines, with the word in place of "$".
std::vector<Field> Lines(const Sources& sources, const Block& block, const std::string& word = "")
{
    std::vector<Field> lines;
    // A copy, so the block keeps its blanks and can be used again with another word.
    for (Field line : block.fields) {
        Fill(line.name, word);
        for (std::string& part : line.words)
            Fill(part, word);
        // Looked up after filling, so a blank can be part of a group's name. Groups may contain
        // groups, but none may lead back to itself, or this wouldn't end.
        if (const Block* const steps = sources.Find("steps", line.name))
            std::ranges::move(Lines(sources, *steps, line.words.empty() ? "" : line.words[0]),
                              std::back_inserter(lines));
        else
            lines.push_back(std::move(line));
    }
    return lines;
}

/// A value in one of many frames: "8..134" changes evenly, "4,5,6" alternates, and "+" adds both.
int ValueAt(std::string_view text, int frame, int frames)
{
    // Split first, because each side may be a range or a list of its own: "8..134+0,2" in frame 1
    // of 24 gives 13 + 2 = 15.
    if (const std::size_t plus = text.find('+'); plus != text.npos)
        return ValueAt(text.substr(0, plus), frame, frames) + ValueAt(text.substr(plus + 1), frame, frames);
    if (const std::size_t dots = text.find(".."); dots != text.npos) {
        const int from = ParseInt(text.substr(0, dots));
        // Divides in whole numbers: over 24 frames, "8..134" starts at 8, goes on with 8 + 126 * 1
        // / 23 = 13 and reaches 134 in frame 23. The max keeps a single frame from dividing by
        // zero.
        return from + (ParseInt(text.substr(dots + 2)) - from) * frame / std::max(1, frames - 1);
    }
    std::vector<int> turns;
    for (const auto turn : std::views::split(text, ','))
        turns.push_back(ParseInt(std::string_view(turn.begin(), turn.end())));
    // Starts over when the list is used up: with "4,5,6", frame 4 gives 5. A lone number is a list
    // of one.
    return turns[static_cast<std::size_t>(frame) % turns.size()];
}

bool BeginsFrame(const Field& line)
{
    return line.name == "frame" || line.name == "frames" || line.name == "scene";
}

/// `scene 1 the square` begins a frame, too, and gives it a name. `frames 24` are many in a row.
AnimationResource Animation(const std::vector<Field>& lines)
{
    AnimationResource animation{.Version = Version};
    for (auto line = lines.begin(); line != lines.end();) {
        if (!BeginsFrame(*line))
            throw Errors::InvalidData(line->place + ": a frame or a scene comes first");
        const Field& head = *line++;
        const auto end = std::find_if(line, lines.end(), BeginsFrame);
        const int frames = head.name == "frames" ? head.Number(0) : 1;
        for (int frame = 0; frame < frames; frame++) {
            std::vector<FrameCommandPtr>& commands = animation.Frames.emplace_back().Commands;
            if (head.name == "scene") {
                // `scene 1 the square` is kept twice: as the name of tag 1, and as a TagFrame
                // command at the start of the frame.
                animation.Tags[head.Number(0)] = fmt::format("{}", fmt::join(std::span(head.words).subspan(1), " "));
                commands.push_back(Command({.name = "TagFrame", .words = {head.Word(0)}, .place = head.place}));
            }
            // A fresh copy for each frame, since ranges in its words are replaced by numbers and
            // the next frame needs them again.
            for (Field command : std::ranges::subrange(line, end)) {
                for (std::string& word : command.words)
                    if (word.find_first_of(",+") != word.npos || word.find("..") != word.npos)
                        word = std::to_string(ValueAt(word, frame, frames));
                commands.push_back(Command(command));
            }
        }
        line = end;
    }
    return animation;
}

/// Reads `script 1 square` and the lines of that script.
AnimatorResource Scripts(const Block& block)
{
    AnimatorResource animator{.Version = Version};
    for (const Field& line : block.fields) {
        // A line without a name is text of the latest script, so a `script` line has to come
        // before it.
        if (line.name == "plays")
            animator.ResourceFiles = {{1, line.Word(0)}};
        else if (line.name == "script")
            animator.Animations.push_back({.Id = line.Number(0), .Tag = line.Word(1)});
        else if (line.name.empty() && !animator.Animations.empty())
            animator.Animations.back().Script += line.text + "\n";
        else
            throw line.Unknown();
    }
    return animator;
}

} // namespace

MAKES(Animations, "animation", "scripts", "steps")
{
    // Blocks of steps give no file of their own; Lines draws them in by name.
    for (const Block* block : sources.Of("animation"))
        files.Archive(block->number + ".TTM", EncodeAnimation(Animation(Lines(sources, *block))));
    for (const Block* block : sources.Of("scripts"))
        files.Archive(block->number + ".ADS", EncodeScripts(Scripts(*block)));
}
