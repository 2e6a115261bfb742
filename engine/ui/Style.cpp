/*
 * Keeps an element's own style values in a flat list of pairs that is searched from the front, and
 * tells the element after a change.
 */
#include "engine/ui/Style.hpp"

#include "engine/ui/Element.hpp"

namespace Quillmere::Ui {

const StyleValue* InlineStyle::Find(Property property) const
{
    for (const auto& [set, value] : _values) {
        if (set == property)
            return &value;
    }
    return nullptr;
}

void InlineStyle::Set(Property property, std::optional<StyleValue> value)
{
    const auto old =
        std::find_if(_values.begin(), _values.end(), [&](const auto& one) { return one.first == property; });
    if (old == _values.end()) {
        if (!value)
            return;
        _values.emplace_back(property, *std::move(value));
    } else if (!value) {
        _values.erase(old);
    } else if (old->second == *value) {
        return;
    } else {
        old->second = *std::move(value);
    }
    // Reached only when a value was added, removed or replaced by a different one.
    _element.StyleChanged();
}

} // namespace Quillmere::Ui
