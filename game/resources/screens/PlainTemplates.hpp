#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace Quillmere {
struct UserInterface;
}

/// Templates of our own, for screens whose template the player's copy lacks: data/templates.json.
namespace Quillmere::PlainTemplates {

/// "InGameMenu.PLAIN" for "InGameMenu". Empty when this screen has none.
std::string NameFor(const std::string& screen);

/// Null for any other name.
std::shared_ptr<UserInterface> Find(std::string_view resourceId);

} // namespace Quillmere::PlainTemplates
