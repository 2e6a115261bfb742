#pragma once

#include <algorithm>

/// A shop shows its shelf page by page.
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
/// The page itself, or the last one with goods.
constexpr int WithGoods(int page, int itemCount)
{
    return std::clamp((itemCount - 1) / PageSize, 0, page);
}
/// After the last page comes the first one; before the first one comes none.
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
