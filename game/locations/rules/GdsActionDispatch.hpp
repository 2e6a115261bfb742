#pragma once

#include <boost/describe/enum.hpp>

/// What a hotspot of a town does.
namespace Quillmere::GdsActionDispatch {

enum class ActionKind {
    DialogOnly,
    SubScene, // to another room, or out
    Container,
    Inn,
    Barding,
    ShopScreen, // the mender's, too
    Teleport,
    ShopServices, // of a temple
    EndChapter,
    Unhandled
};
BOOST_DESCRIBE_ENUM(ActionKind, DialogOnly, SubScene, Container, Inn, Barding, ShopScreen, Teleport, ShopServices,
                    EndChapter, Unhandled)

inline constexpr int WayOutCode = 3;
inline constexpr int RepairActionCode = 16;

ActionKind KindOf(int actionCode);

/// Where a hotspot of the kind SubScene leads. The way out belongs to the whole room.
constexpr int TransitionLetter(int actionCode, int sceneNextLetter, int hotspotNextLetter)
{
    return actionCode == WayOutCode ? sceneNextLetter : hotspotNextLetter;
}
constexpr bool TransitionLeavesTheLocation(int letter)
{
    return letter < 1;
}
/// How often a hotspot was used, as far as dialogues count.
constexpr int NextVisitCount(int current)
{
    constexpr int most = 100;
    return current < most ? current + 1 : current;
}
/// A dialogue before the action may answer with another one, below 0.
int OutcomeFor(int dialogResult, int actionCode);
/// Whether the answer made the old game load its colours anew.
constexpr bool InvalidatesPalette(int dialogResult)
{
    constexpr int othersColors = -2;
    return dialogResult == othersColors;
}

} // namespace Quillmere::GdsActionDispatch
