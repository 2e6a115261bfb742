#pragma once

#include <algorithm>

/// The pages of a shop's shelf, counted from 0.
namespace Quillmere::ShopPaging {

enum class Turn { Next, Previous, First };

inline constexpr int PageSize = 6;

constexpr bool Pages(int itemCount)
{
    return itemCount > PageSize;
}
constexpr int FirstItem(int page)
{
    return page * PageSize;
}
/// The page, or the last one with goods when the page is empty.
constexpr int WithGoods(int page, int itemCount)
{
    return std::clamp((itemCount - 1) / PageSize, 0, page);
}
/// The page after a turn. The last page is followed by the first one; from the first one there is no way back.
constexpr int Turned(int page, int itemCount, Turn turn)
{
    int turned = page + 1;
    if (turn == Turn::First)
        turned = 0;
    else if (turn == Turn::Previous)
        turned = page == 0 ? 0 : page - 1;
    return FirstItem(turned) >= itemCount ? 0 : turned;
}

} // namespace Quillmere::ShopPaging
