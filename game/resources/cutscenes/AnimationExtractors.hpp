#pragma once

#include "engine/base/BinaryReader.hpp"
#include "game/records/cutscenes/AnimationResource.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"

/// Cut-scenes: .ADS files say which scenes play, and .TTM files have their frames.
namespace Quillmere {

namespace AdsExtractor {
AnimatorResource Extract(std::string_view id, Stream& resourceStream);
}

namespace TtmExtractor {

inline constexpr int DialogIdBase = 1600000; // added to the dialogue numbers in cut-scenes

AnimationResource Extract(std::string_view id, Stream& resourceStream);

/// The code of a command in old files. Some commands have two.
struct CommandCode {
    int Code;
    std::shared_ptr<FrameCommand> (*Make)();
};
std::span<const CommandCode> CommandCodes();

} // namespace TtmExtractor

} // namespace Quillmere
