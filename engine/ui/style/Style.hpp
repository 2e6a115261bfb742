#pragma once

#include "engine/ui/drawing/Picture.hpp"

#include <optional>
#include <string>
#include <variant>
#include <vector>

/// Styles: what a property can hold, the values set on one element, and what comes out after the cascade.
namespace Quillmere::Ui {

class Element;

struct Length {
    enum class Unit : std::uint8_t { Auto, Px, Percent } unit = Unit::Auto;
    float value = 0;

    bool IsAuto() const { return unit == Unit::Auto; }
    /// The length in panel units; `whole` is what 100 percent are. Auto gives 0.
    float Of(float whole) const { return unit == Unit::Percent ? value * whole / 100 : value; }
    bool operator==(const Length&) const = default;
};

inline constexpr Length Auto{}; // stands for "none" and "normal", too
constexpr Length Px(float value)
{
    return {Length::Unit::Px, value};
}
constexpr Length Percent(float value)
{
    return {Length::Unit::Percent, value};
}

/// An inline value that isn't set: the sheets decide.
inline constexpr std::nullopt_t Unset = std::nullopt;

inline constexpr Rgba Transparent{0, 0, 0, 0};

// Enumerators stand in the order of the words in StyleProperties.def.
enum class Display : std::uint8_t { Flex, None };
enum class Visibility : std::uint8_t { Visible, Hidden };
enum class Position : std::uint8_t { Relative, Absolute };
enum class Overflow : std::uint8_t { Visible, Hidden };
enum class FlexDirection : std::uint8_t { Column, Row };
enum class FlexWrap : std::uint8_t { NoWrap, Wrap };
enum class Justify : std::uint8_t { FlexStart, Center, FlexEnd, SpaceBetween, SpaceAround };
enum class Align : std::uint8_t { Stretch, FlexStart, Center, FlexEnd, Auto };
enum class BackgroundRepeat : std::uint8_t { NoRepeat, Repeat };
enum class FontStyle : std::uint8_t { Normal, Italic };
enum class FontWeight : std::uint8_t { Normal, Bold };
enum class WhiteSpace : std::uint8_t { Normal, NoWrap, Pre, PreWrap };
/// EllipsisStart: a single line that is too long loses its front. WholeLines: lines that would be cut are left out.
enum class TextOverflow : std::uint8_t { Clip, EllipsisStart, WholeLines };

/// One length across and one down.
struct Lengths {
    Length x, y;

    bool operator==(const Lengths&) const = default;
};

/// Written in a sheet as `contain`, `cover`, or two lengths.
struct BackgroundSize {
    enum class Fit : std::uint8_t { Given, Contain, Cover };

    Length width = Percent(100), height = Percent(100);
    Fit fit = Fit::Given;

    static const BackgroundSize Contain, Cover;
    bool operator==(const BackgroundSize&) const = default;
};
inline constexpr BackgroundSize BackgroundSize::Contain{.fit = Fit::Contain};
inline constexpr BackgroundSize BackgroundSize::Cover{.fit = Fit::Cover};

/// Written in a sheet as two words: `middle center`.
struct TextAnchor {
    enum class Down : std::uint8_t { Top, Middle, Bottom } down = Down::Top;
    enum class Across : std::uint8_t { Left, Center, Right, Justify } across = Across::Left;

    bool operator==(const TextAnchor&) const = default;
};

/// Written in a sheet as `none`, or as x, y and blur in px and a colour.
struct TextShadow {
    Vec2 offset;
    float blur = 0;
    Rgba color; // transparent: no shadow

    bool operator==(const TextShadow&) const = default;
};

enum class Property : std::uint8_t {
#define PROPERTY(Accessor, ...) Accessor,
#include "engine/ui/style/StyleProperties.def"
};

/// A style after the cascade. Lengths stay as they were written, only the font size is always in px.
struct ResolvedStyle {
#define PROPERTY(Accessor, field, name, Type, initial, ...) Type field = initial;
#include "engine/ui/style/StyleProperties.def"
};

/// A value of any property; an enumerator as its number.
using StyleValue = std::variant<std::uint8_t, Length, Lengths, float, Vec2, Rgba, BackgroundSize, TextAnchor,
                                TextShadow, std::string, Picture>;

/// The values set on one element. They win over all sheets.
///
///     element->Style().Left(Px(5)).Width(Percent(50)).Translate(Px(0), Px(-4)); // sets
///     element->Style().Right(Unset);                                            // the sheets decide again
///     std::optional<Length> was = element->Style().Left();                      // reads; Left(was) restores it
///
/// Setting a value that is set already costs nothing, so the same style may be written every frame.
class InlineStyle {
public:
    explicit InlineStyle(Element& element);
    ~InlineStyle();
    InlineStyle(const InlineStyle&) = delete;
    InlineStyle& operator=(const InlineStyle&) = delete;

#define PROPERTY(Accessor, field, name, Type, initial, ...)                                                            \
    std::optional<Type> Accessor() const;                                                                              \
    InlineStyle& Accessor(std::optional<Type> value);                                                                  \
    template <class First, class Second, class... More>                                                                \
    InlineStyle& Accessor(First first, Second second, More... more)                                                    \
    {                                                                                                                  \
        return Accessor(Type(first, second, more...));                                                                 \
    }
#include "engine/ui/style/StyleProperties.def"

    // All four sides or corners at once.
    InlineStyle& Inset(std::optional<Length> v) { return Left(v).Top(v).Right(v).Bottom(v); }
    InlineStyle& Margin(std::optional<Length> v) { return MarginLeft(v).MarginTop(v).MarginRight(v).MarginBottom(v); }
    InlineStyle& Padding(std::optional<Length> v)
    {
        return PaddingLeft(v).PaddingTop(v).PaddingRight(v).PaddingBottom(v);
    }
    InlineStyle& BorderWidth(std::optional<Length> v)
    {
        return BorderLeftWidth(v).BorderTopWidth(v).BorderRightWidth(v).BorderBottomWidth(v);
    }
    InlineStyle& BorderColor(std::optional<Rgba> v)
    {
        return BorderLeftColor(v).BorderTopColor(v).BorderRightColor(v).BorderBottomColor(v);
    }
    InlineStyle& BorderRadius(std::optional<Length> v)
    {
        return BorderTopLeftRadius(v).BorderTopRightRadius(v).BorderBottomRightRadius(v).BorderBottomLeftRadius(v);
    }

    void Set(Property, std::optional<StyleValue>);

private:
    friend class Element;

    template <class T>
    std::optional<T> Get(Property property) const;
    template <class T>
    InlineStyle& Put(Property property, std::optional<T> value);
    const StyleValue* Find(Property) const;

    Element& _element;
    std::vector<std::pair<Property, StyleValue>> _values;
};

} // namespace Quillmere::Ui
