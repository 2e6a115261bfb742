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
    bool CanBeDefaultTarget = false; // acts by itself when the scene opens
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

/// GDS2A.DAT: a street or a room of a town. Letters of scenes count from 1.
struct GdsScene {
    static constexpr ResourceType Type = ResourceType::GDS;

    std::string AnimationResource; // the name of an .ADS file, without the ending
    int Song = 0;                  // 0 or less keeps the music
    int SceneDialogId = 0;
    int EntryAnimationTag = 0; // scripts of the animation; 0 or less for none
    int IdleAnimationTag = 0;
    int TransitionAnimationTag = 0;
    int NextSceneLetter = 0; // where the way out leads; 0 or less leaves the town
    int EntryFlagWord = 0;   // 128 and the number of a temple whose visit is noted
    int Unknown13 = 0;
    std::vector<GdsHotspot> Hotspots;
    std::string Id;
};
BOOST_DESCRIBE_STRUCT(GdsScene, (),
                      (AnimationResource, Song, SceneDialogId, EntryAnimationTag, IdleAnimationTag,
                       TransitionAnimationTag, NextSceneLetter, EntryFlagWord, Unknown13, Hotspots, Id))
extern template const TypeInfo& TypeOf<GdsScene>();

} // namespace Quillmere
