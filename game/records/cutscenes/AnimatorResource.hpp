#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

namespace Quillmere {

/// A parsed command of a script, for tools only.
struct AdsScriptCall {
    std::string Function;
    std::vector<std::string> Arguments;

    bool operator==(const AdsScriptCall&) const = default;
};
BOOST_DESCRIBE_STRUCT(AdsScriptCall, (), (Function, Arguments))

/// A script that says which scenes play:
///
///     IF CHAPTER >= 2
///         START scene_5
///     END IF
struct AnimatorScript {
    int Id = 0;
    std::string Tag; // the script's name
    std::string Script;
    std::vector<AdsScriptCall> CommandsDebug;

    bool operator==(const AnimatorScript&) const = default;
};
BOOST_DESCRIBE_STRUCT(AnimatorScript, (), (Id, Tag, Script, CommandsDebug))

struct FrameFile {
    int Number = 0;
    std::string Name;

    bool operator==(const FrameFile&) const = default;
};
/// The game plays only the first file. In JSON, the files stand under their numbers: {"1": "G2.TTM"}.
struct FrameFiles : std::vector<FrameFile> {
    using vector::vector;

    static FrameFiles FromJson(const Json&);
    Json ToJson() const;
    std::string ToText() const { return ToJson().Write(false); }
};

/// A file such as G2.ADS: the scripts of a cut-scene, and the names of the files that hold its frames.
struct AnimatorResource {
    static constexpr ResourceType Type = ResourceType::ADS;

    std::string Version;
    FrameFiles ResourceFiles;
    std::vector<AnimatorScript> Animations;
    std::string Id;

    bool operator==(const AnimatorResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(AnimatorResource, (), (Version, ResourceFiles, Animations, Id))
extern template const TypeInfo& TypeOf<AnimatorResource>();

} // namespace Quillmere
