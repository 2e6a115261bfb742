/*
 * Keeps the values set directly on one element as a plain list of property and value pairs. The
 * typed accessors, stamped out from the property table, read through Get and write through Put,
 * which convert between a property's own type and the variant. Writes end in Set, which tells the
 * element only when the list really changed.
 */
#include "engine/ui/style/Style.hpp"

#include "engine/ui/Element.hpp"

namespace Quillmere::Ui {

InlineStyle::InlineStyle(Element& element) : _element(element) {}
InlineStyle::~InlineStyle() = default;

// An enum is kept as its number, since the variant has a single std::uint8_t alternative for enums
// of every type.
template <class T>
using Stored = std::conditional_t<std::is_enum_v<T>, std::uint8_t, T>;

template <class T>
std::optional<T> InlineStyle::Get(Property property) const
{
    const StyleValue* value = Find(property);
    // The alternative must be the one for T, or std::get throws. Put sees to that; a direct caller
    // of Set has to do it alone.
    return value ? std::optional(static_cast<T>(std::get<Stored<T>>(*value))) : Unset;
}

template <class T>
InlineStyle& InlineStyle::Put(Property property, std::optional<T> value)
{
    if (value)
        Set(property, StyleValue(std::in_place_type<Stored<T>>, static_cast<Stored<T>>(*std::move(value))));
    else
        Set(property, Unset);
    return *this;
}

#define PROPERTY(Accessor, field, name, Type, initial, ...)                                                            \
    std::optional<Type> InlineStyle::Accessor() const                                                                  \
    {                                                                                                                  \
        return Get<Type>(Property::Accessor);                                                                          \
    }                                                                                                                  \
    InlineStyle& InlineStyle::Accessor(std::optional<Type> value)                                                      \
    {                                                                                                                  \
        return Put(Property::Accessor, std::move(value));                                                              \
    }
#include "engine/ui/style/StyleProperties.def"

// The pointer goes into _values, so it holds only until the next Set.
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
        // Unset is stored as no entry at all, which is what Get reports as Unset.
        _values.erase(old);
    } else if (old->second == *value) {
        return;
    } else {
        old->second = *std::move(value);
    }
    _element.StyleChanged();
}

} // namespace Quillmere::Ui
