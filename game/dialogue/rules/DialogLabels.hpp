#pragma once

#include <string>

/// What dialogues say around the old game's own texts, in the current language.
namespace Quillmere {

namespace KeywordMenu {
/// The button that ends the asking.
std::string FarewellLabel();
} // namespace KeywordMenu

namespace KeywordPrompt {
/// Stands above the topics that a speaker can be asked about.
std::string PromptFor(const std::string& speakerName);
} // namespace KeywordPrompt

namespace PartyMemberPicker {
/// The button beside the members that picks none of them.
std::string CancelLabel();
} // namespace PartyMemberPicker

} // namespace Quillmere
