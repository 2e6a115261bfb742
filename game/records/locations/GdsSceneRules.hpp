#pragma once

#include <functional>
#include <optional>
#include <string>

namespace Quillmere {
struct AnimatorResource;
struct GdsHotspot;
struct GdsScene;
} // namespace Quillmere

/// Small rules of towns and buildings.
namespace Quillmere::GdsSceneRules {

inline constexpr int MaxBardingReward = 250;

/// What an inn has put aside for players when a chapter begins.
int RestockedBardingFund(int baseUnit, int chapter);

/// A town, and one of its rooms: 1 is A.
struct Room {
    int Number = 0;
    int Letter = 0;

    bool operator==(const Room&) const = default;
};
/// Some files have both in one number, and then the letter means nothing.
Room UnpackScene(int number, int letter);
/// Two rooms have another picture, one at night and one later in the story.
Room ResolveSubScene(Room asked, const std::function<int(int key)>& readFlag);
/// "GDS2A.DAT"
std::string ResourceName(Room room);

/// What happens by itself when one comes in: the last hotspot that can, whether it shows or not.
std::optional<int> ArrivalHotspot(const GdsScene& scene, int chapter);
bool IsHiddenIn(const GdsHotspot& hotspot, int chapter);
/// The name of a script. None for numbers below 1, and when there is no such script.
std::optional<std::string> AnimationTagFor(const AnimatorResource& scripts, int id);

} // namespace Quillmere::GdsSceneRules
