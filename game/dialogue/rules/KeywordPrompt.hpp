#pragma once

#include <string>

/// The question above the menu of topics.
namespace Quillmere::KeywordPrompt {

std::string PromptFor(const std::string& speakerName);

} // namespace Quillmere::KeywordPrompt
