#pragma once

#include <string>

/// One button for each member of the party, and one to cancel.
namespace Quillmere::PartyMemberPicker {

constexpr int ButtonCount(int members) // unused
{
    return members + 1;
}
constexpr int CancelIndex(int members)
{
    return members;
}

std::string CancelLabel();

} // namespace Quillmere::PartyMemberPicker
