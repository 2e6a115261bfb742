#pragma once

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
