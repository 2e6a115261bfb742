#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

enum class LayoutLengthUnit { Auto, Px, Percent };
BOOST_DESCRIBE_ENUM(LayoutLengthUnit, Auto, Px, Percent)

/// A length as screens are designed with it: "12.5px", "50%" of the parent's, or "auto", when the layout decides.
struct LayoutLength {
    float Value = 0;
    LayoutLengthUnit Unit{};

    static constexpr LayoutLength Px(float value) { return {value, LayoutLengthUnit::Px}; }
    static constexpr LayoutLength Percent(float value) { return {value, LayoutLengthUnit::Percent}; }

    /// Throws Format.
    static LayoutLength Parse(std::string_view text);
    static std::optional<LayoutLength> TryParse(std::string_view text);
    std::string ToText() const; // with four decimals at most
    static LayoutLength FromJson(const Json&);
    Json ToJson() const { return ToText(); }

    bool operator==(const LayoutLength&) const = default;
};

/// "16:9". A new one has no ratio yet.
class LayoutAspectRatio {
public:
    LayoutAspectRatio() = default;
    /// Throws ArgumentOutOfRange unless both are finite and positive.
    LayoutAspectRatio(float width, float height);

    float Width() const { return _width; }
    float Height() const { return _height; }
    /// Throws InvalidOperation when there is none.
    float Ratio() const;

    /// Throws Format.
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

/// The borders of a background whose corners keep their size, in its own pixels.
struct NineSlice {
    int Left = 0;
    int Top = 0;
    int Right = 0;
    int Bottom = 0;

    bool operator==(const NineSlice&) const = default;
};
BOOST_DESCRIBE_STRUCT(NineSlice, (), (Left, Top, Right, Bottom))

} // namespace Quillmere
