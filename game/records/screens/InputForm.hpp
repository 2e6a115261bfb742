#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

namespace Quillmere {

/// A line to type into, and its label. Places are in pixels of 1600 x 1200.
struct InputField {
    int ItemCount = 0;
    int X = 0;
    int Y = 0;
    int Width = 0;
    int LabelX = 0;
    int LabelY = 0;
    int AllocateFlag = 0;
    std::string Label;

    bool operator==(const InputField&) const = default;
};
BOOST_DESCRIBE_STRUCT(InputField, (), (ItemCount, X, Y, Width, LabelX, LabelY, AllocateFlag, Label))

/// IN_*.DAT: what can be typed on a screen.
struct InputForm {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::string Id;
    std::vector<InputField> Fields;

    bool operator==(const InputForm&) const = default;
};
BOOST_DESCRIBE_STRUCT(InputForm, (), (Id, Fields))
extern template const TypeInfo& TypeOf<InputForm>();

} // namespace Quillmere
