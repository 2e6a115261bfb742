#include "engine/base/Text.hpp"
#include "game/resources/CanonicalSpace.hpp"
#include "game/resources/cutscenes/AnimationExtractors.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Scenes.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Cut-scenes: frames, which are lists of commands, and scripts that say which of their scenes play.

namespace {

constexpr const char* Version = "1.0";

/// A command with its code, by its name.
std::shared_ptr<FrameCommand> MakeCommand(const Field& line)
{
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
    if (word != line.words.size())
        throw Errors::InvalidData(fmt::format("{}: {} takes {} values", line.place, line.name, word));
    CanonicalSpace::Apply(*command);
    return command;
}

/// `scene 1 the square` begins a frame, too, and gives it a name.
AnimationResource Animation(const Block& block)
{
    AnimationResource animation{.Version = Version};
    for (const Field& line : block.fields) {
        if (line.name == "frame" || line.name == "scene")
            animation.Frames.emplace_back();
        if (animation.Frames.empty())
            throw Errors::InvalidData(line.place + ": a frame or a scene comes first");
        std::vector<FrameCommandPtr>& commands = animation.Frames.back().Commands;
        if (line.name == "scene") {
            std::string& name = animation.Tags[line.Number(0)];
            for (std::size_t i = 1; i < line.words.size(); i++)
                name += (i == 1 ? "" : " ") + line.words[i];
            commands.push_back(Command({.name = "TagFrame", .words = {line.Word(0)}, .place = line.place}));
        } else if (line.name != "frame") {
            commands.push_back(Command(line));
        }
    }
    return animation;
}

/// `script 1 square`, and what it says.
AnimatorResource Scripts(const Block& block)
{
    AnimatorResource animator{.Version = Version};
    for (const Field& line : block.fields) {
        if (line.name == "plays")
            animator.ResourceFiles[1] = line.Word(0);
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

MAKES(Animations, "animation", "scripts")
{
    for (const Block* block : sources.Of("animation"))
        files.Archive(block->number + ".TTM", EncodeAnimation(Animation(*block)));
    for (const Block* block : sources.Of("scripts"))
        files.Archive(block->number + ".ADS", EncodeScripts(Scripts(*block)));
}
