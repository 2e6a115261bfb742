#pragma once

#include <string>

/// What stands above the keyword menu.
namespace Quillmere::KeywordPrompt {

std::string PromptFor(const std::string& speakerName);

} // namespace Quillmere::KeywordPrompt
