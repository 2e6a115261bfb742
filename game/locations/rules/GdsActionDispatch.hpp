#pragma once

#include <boost/describe/enum.hpp>

/// What a hotspot of a town does.
namespace Quillmere::GdsActionDispatch {

enum class ActionKind {
    DialogOnly,
    SubScene, // leads to another room or out of the town
    Container,
    Inn,
    Barding,
    ShopScreen, // also repairs
    Teleport,
    ShopServices, // a temple's cures and blessings
    EndChapter,
    Unhandled
};
BOOST_DESCRIBE_ENUM(ActionKind, DialogOnly, SubScene, Container, Inn, Barding, ShopScreen, Teleport, ShopServices,
                    EndChapter, Unhandled)

inline constexpr int WayOutCode = 3;
inline constexpr int RepairActionCode = 16;

ActionKind KindOf(int actionCode);

/// The letter of the room to which a hotspot leads: the scene's for the way out, else the hotspot's own.
constexpr int TransitionLetter(int actionCode, int sceneNextLetter, int hotspotNextLetter)
{
    return actionCode == WayOutCode ? sceneNextLetter : hotspotNextLetter;
}
constexpr bool TransitionLeavesTheLocation(int letter)
{
    return letter < 1;
}
constexpr int NextVisitCount(int current)
{
    constexpr int most = 100;
    return current < most ? current + 1 : current;
}
/// The action after the hotspot's dialogue: `actionCode`, unless a result from -1 to -5 stands for another action.
int OutcomeFor(int dialogResult, int actionCode);
/// Whether the old game loaded its colours anew after this result. Unused.
constexpr bool InvalidatesPalette(int dialogResult)
{
    constexpr int othersColors = -2;
    return dialogResult == othersColors;
}

} // namespace Quillmere::GdsActionDispatch
