#pragma once

#include "engine/ui/style/Style.hpp"

#include <string_view>

namespace Quillmere::Ui {

using StyleValues = std::vector<std::pair<Property, StyleValue>>;

/// Reads one declaration of a sheet. A shorthand such as `margin: 0px 5px` gives several values. Throws InvalidData.
StyleValues ReadStyle(std::string_view property, std::string_view value);

enum class State : std::uint8_t { None, Hover, Pressed, Focus, Disabled };

/// A part of a selector: a kind, a class or a name, and maybe a state.
struct Named {
    std::string word; // "Label", ".text-button" or "#quit"
    State state = State::None;

    bool operator==(const Named&) const = default;
};

struct Selector {
    Named what;
    std::optional<Named> in; // a parent, at any depth
};

struct StyleRule {
    std::vector<Selector> selectors;
    StyleValues values;
};

/// Rules for the look of elements, in a small and strict part of CSS:
///
///     .text-button, Label:hover { color: #ffcc00; padding: 5px 10px; padding-top: 0 } /* 0 needs no unit */
///
/// A selector is a kind, a class or a name, maybe with one for a parent before it: `.row:hover .price`. Names win over
/// classes, classes over kinds. A state counts as one more class, and the parent's part counts, too. Among equals the
/// last rule of the last sheet wins.
///
/// The states are :hover, :pressed (from press to release, while the pointer is inside), :focus and :disabled.
class StyleSheet {
public:
    /// `name` is for errors: `menu.css:41: unknown property "hight"; did you mean "height"?` Throws InvalidData.
    static std::shared_ptr<const StyleSheet> Parse(std::string_view text, std::string_view name);
    /// Reads a sheet that is compiled in: Load("menu.css") reads data/styles/menu.css.
    static std::shared_ptr<const StyleSheet> Load(std::string_view name);

    const std::vector<StyleRule>& Rules() const { return _rules; }

private:
    std::vector<StyleRule> _rules;
};

} // namespace Quillmere::Ui
