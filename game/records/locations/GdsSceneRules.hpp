#pragma once

#include <functional>
#include <optional>
#include <string>

namespace Quillmere {
struct AnimatorResource;
struct GdsHotspot;
struct GdsScene;
} // namespace Quillmere

namespace Quillmere::GdsSceneRules {

inline constexpr int MaxBardingReward = 250;

/// The money that an inn has for musicians when a chapter begins. `baseUnit` is the inn's BaseBardingReward.
int RestockedBardingFund(int baseUnit, int chapter);

/// A town, and one of its rooms: 1 is A.
struct Room {
    int Number = 0;
    int Letter = 0;

    bool operator==(const Room&) const = default;
};
/// Some files store both in `number`; then `letter` means nothing.
Room UnpackScene(int number, int letter);
/// Some rooms are replaced by others at night or later in the story.
Room ResolveSubScene(Room asked, const std::function<int(int key)>& readFlag);
/// The room's file: "GDS2A.DAT".
std::string ResourceName(Room room);

/// The index of the hotspot that acts by itself when the party comes in, even if its VisibilityGate hides it.
std::optional<int> ArrivalHotspot(const GdsScene& scene, int chapter);
bool IsHiddenIn(const GdsHotspot& hotspot, int chapter);
/// The name of a script. None for an unknown number.
std::optional<std::string> AnimationTagFor(const AnimatorResource& scripts, int id);

} // namespace Quillmere::GdsSceneRules
