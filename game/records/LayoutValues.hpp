#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

enum class LayoutLengthUnit { Auto, Px, Percent };
BOOST_DESCRIBE_ENUM(LayoutLengthUnit, Auto, Px, Percent)

/// A length in the design of a screen: "12.5px", "50%" of the parent's length, or "auto".
struct LayoutLength {
    float Value = 0;
    LayoutLengthUnit Unit{};

    static constexpr LayoutLength Px(float value) { return {value, LayoutLengthUnit::Px}; }
    static constexpr LayoutLength Percent(float value) { return {value, LayoutLengthUnit::Percent}; }

    /// Throws Format when the text is no length.
    static LayoutLength Parse(std::string_view text);
    static std::optional<LayoutLength> TryParse(std::string_view text);
    std::string ToText() const; // with four decimals at most
    static LayoutLength FromJson(const Json&);
    Json ToJson() const { return ToText(); }

    bool operator==(const LayoutLength&) const = default;
};

/// A ratio such as "16:9".
class LayoutAspectRatio {
public:
    LayoutAspectRatio() = default;
    /// Throws ArgumentOutOfRange unless both are finite and positive.
    LayoutAspectRatio(float width, float height);

    float Width() const { return _width; }
    float Height() const { return _height; }
    /// Throws InvalidOperation for a default one, which has no ratio.
    float Ratio() const;

    /// Throws Format when the text is no ratio.
    static LayoutAspectRatio Parse(std::string_view text);
    static std::optional<LayoutAspectRatio> TryParse(std::string_view text);
    std::string ToText() const;
    static LayoutAspectRatio FromJson(const Json&);
    Json ToJson() const { return ToText(); }

    bool operator==(const LayoutAspectRatio&) const = default;

private:
    float _width = 0;
    float _height = 0;
};

/// The borders of a stretched background that keep their size, in pixels of its picture.
struct NineSlice {
    int Left = 0;
    int Top = 0;
    int Right = 0;
    int Bottom = 0;

    bool operator==(const NineSlice&) const = default;
};
BOOST_DESCRIBE_STRUCT(NineSlice, (), (Left, Top, Right, Bottom))

} // namespace Quillmere
