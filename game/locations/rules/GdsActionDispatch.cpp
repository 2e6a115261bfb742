/*
 * Translates action codes and dialogue results through two small tables.
 */
#include "game/locations/rules/GdsActionDispatch.hpp"

namespace Quillmere {

auto GdsActionDispatch::KindOf(int actionCode) -> ActionKind
{
    using enum ActionKind;
    // The index is the action code, so the order matters. Codes outside 0 to 16 are Unhandled.
    constexpr ActionKind kinds[] = {Unhandled, Unhandled,    DialogOnly, SubScene,   SubScene,  Container,
                                    Container, Inn,          Container,  Barding,    Unhandled, Teleport,
                                    Unhandled, ShopServices, Unhandled,  EndChapter, ShopScreen};
    return actionCode >= 0 && actionCode < static_cast<int>(std::size(kinds)) ? kinds[actionCode] : Unhandled;
}

int GdsActionDispatch::OutcomeFor(int dialogResult, int actionCode)
{
    constexpr int codes[] = {0, 5, 7, 3, 10}; // for the answers -1, -2 and so on
    const bool isAnother = dialogResult < 0 && dialogResult >= -static_cast<int>(std::size(codes));
    // A result of -3 reads index 2 and gives code 7, an Inn. Zero, positive results and those
    // below -5 keep actionCode.
    return isAnother ? codes[-dialogResult - 1] : actionCode;
}

} // namespace Quillmere
