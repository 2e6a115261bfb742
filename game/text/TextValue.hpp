#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Quillmere {

/// What is put into a text. Nothing puts in nothing.
using TextValue = std::variant<std::monostate, int, double, std::string>;

struct TextArgument {
    std::string_view Name;
    TextValue Value;
};

/// Written on the spot: {{"name", hero.Name}, {"n", 3}}. Of two with one name the later counts.
using TextArguments = std::vector<TextArgument>;

} // namespace Quillmere
