/*
 * Describes the texts of a screen as a list of labels, each with its position and attributes
 * beside a role and a LayoutHint.
 */
#pragma once

#include "game/records/IResource.hpp"
#include "game/records/LayoutHint.hpp"

namespace Quillmere {

// The values are bits that can be combined: 3 is both Shadowed and Centered, and a further
// attribute would have to be 4. The IsFlags specialisation below marks the enum as such a set.
enum class LabelAttributes { None = 0, Shadowed = 1, Centered = 2 };
BOOST_DESCRIBE_ENUM(LabelAttributes, None, Shadowed, Centered)
template <>
inline constexpr bool IsFlags<LabelAttributes> = true;

enum class LabelRole { Caption, Title };
BOOST_DESCRIBE_ENUM(LabelRole, Caption, Title)

struct Label {
    int Offset = 0; // where the text lies in the file
    int XPosition = 0;
    int YPosition = 0;
    LabelAttributes Attributes{};
    LabelRole Role{};
    std::string Text;
    LayoutHint Layout;

    bool operator==(const Label&) const = default;
};
BOOST_DESCRIBE_STRUCT(Label, (), (Offset, XPosition, YPosition, Attributes, Role, Text, Layout))

/// LBL_*.DAT: the titles and captions of a screen.
struct LabelSet {
    static constexpr ResourceType Type = ResourceType::LBL;

    std::string Id;
    std::vector<Label> Labels;

    bool operator==(const LabelSet&) const = default;
};
BOOST_DESCRIBE_STRUCT(LabelSet, (), (Id, Labels))
extern template const TypeInfo& TypeOf<LabelSet>();

} // namespace Quillmere
