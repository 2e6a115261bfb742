#pragma once

#include "game/records/IResource.hpp"
#include "game/records/state/Condition.hpp"

namespace Quillmere {

/// A place in a town's picture that can be clicked.
struct GdsHotspot {
    int XPosition = 0;
    int YPosition = 0;
    int Width = 0;
    int Height = 0;
    std::vector<int> HiddenInChapters;
    /// The last hotspot with this flag acts by itself when the party comes in. Those hidden in the chapter don't count.
    bool CanBeDefaultTarget = false;
    ConditionPtr VisibilityGate;
    int Cursor = 0; // one above the cursor's number
    int ActionCode = 0;
    int NextSceneLetter = 0; // 0 or less leaves the town
    int AnimationSceneId = 0;
    int ActionDialogId = 0;
    int ExamineDialogId = 0;
};
BOOST_DESCRIBE_STRUCT(GdsHotspot, (),
                      (XPosition, YPosition, Width, Height, HiddenInChapters, CanBeDefaultTarget, VisibilityGate,
                       Cursor, ActionCode, NextSceneLetter, AnimationSceneId, ActionDialogId, ExamineDialogId))

/// GDS2A.DAT: a street or a room of a town. Its letter is a number in other files: 1 for A.
struct GdsScene {
    static constexpr ResourceType Type = ResourceType::GDS;

    std::string AnimationResource; // the name of an .ADS file, without the ending
    int Song = 0;                  // 0 or less keeps the music
    int SceneDialogId = 0;
    int EntryAnimationTag = 0; // the three tags are scripts of the animation; 0 or less: none
    int IdleAnimationTag = 0;
    int TransitionAnimationTag = 0;
    int NextSceneLetter = 0; // where the way out leads; 0 or less leaves the town
    int EntryFlagWord = 0;   // in a temple: 128 plus the temple's number
    int Unknown13 = 0;
    std::vector<GdsHotspot> Hotspots;
    std::string Id;
};
BOOST_DESCRIBE_STRUCT(GdsScene, (),
                      (AnimationResource, Song, SceneDialogId, EntryAnimationTag, IdleAnimationTag,
                       TransitionAnimationTag, NextSceneLetter, EntryFlagWord, Unknown13, Hotspots, Id))
extern template const TypeInfo& TypeOf<GdsScene>();

} // namespace Quillmere
