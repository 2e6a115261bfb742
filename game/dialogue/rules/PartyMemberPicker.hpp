#pragma once

#include <string>

/// One button for each member of the party, and one to cancel.
namespace Quillmere::PartyMemberPicker {

/// The button that picks none of them.
std::string CancelLabel();

} // namespace Quillmere::PartyMemberPicker
