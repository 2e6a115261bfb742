#pragma once

#include "game/records/IResource.hpp"
#include "game/records/cutscenes/FrameCommands.hpp"

namespace Quillmere {

struct Frame {
    std::vector<FrameCommandPtr> Commands;
    std::optional<int> Tag; // a scene begins here, or a jump leads here
    std::string Key;        // for tagged frames: "base:ttm:intro:tag:3"

    bool operator==(const Frame&) const;
};
BOOST_DESCRIBE_STRUCT(Frame, (), (Commands, Tag, Key))

/// INTRO.TTM: the frames of a cut-scene.
struct AnimationResource {
    static constexpr ResourceType Type = ResourceType::TTM;

    std::string Id;
    std::string Version;
    std::map<int, std::string> Tags; // the scenes' names, by tag
    std::vector<Frame> Frames;

    bool operator==(const AnimationResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(AnimationResource, (), (Id, Version, Tags, Frames))

extern template const TypeInfo& TypeOf<AnimationResource>();

} // namespace Quillmere
