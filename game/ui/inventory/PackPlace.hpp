#pragma once

/// The places of the inventory screen, by the action ids of the old game.
namespace Quillmere::PackPlace {

enum : int {
    Nowhere = 0,
    Exit = 1,
    FirstMember = 2,
    LastMember = 4,
    Use = 22,
    Window = 32, // the picture of the open container, or of the ground
    Purse = 34,
    MoreInfo = 57,
    Goods = 128, // the area of all goods, which takes no clicks itself
};
inline constexpr int Clickable[] = {FirstMember, FirstMember + 1, LastMember, Window, Use, Exit, Purse};

} // namespace Quillmere::PackPlace
