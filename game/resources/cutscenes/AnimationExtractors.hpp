#pragma once

#include "engine/base/BinaryReader.hpp"
#include "game/records/cutscenes/AnimationResource.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"

/// Cut-scenes: the scripts that say which scenes play, and the frames of these scenes.
namespace Quillmere {

namespace AdsExtractor {
AnimatorResource Extract(std::string_view id, Stream& resourceStream);
}

namespace TtmExtractor {

inline constexpr int DialogIdBase = 1600000; // the dialogues of cut-scenes are numbered from here

AnimationResource Extract(std::string_view id, Stream& resourceStream);

/// A kind of command and its code. Some kinds have two.
struct CommandCode {
    int Code;
    std::shared_ptr<FrameCommand> (*Make)();
};
std::span<const CommandCode> CommandCodes();

} // namespace TtmExtractor

} // namespace Quillmere
