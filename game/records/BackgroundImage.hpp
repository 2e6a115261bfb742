#pragma once

#include "engine/base/Records.hpp"
#include "game/records/ImageResource.hpp"

namespace Quillmere {

/// A picture that fills the whole screen. ScaleX and ScaleY are always 1, so they aren't listed below.
struct BackgroundImage : ImageResource {
    static constexpr ResourceType Type = ResourceType::SCX;

    bool operator==(const BackgroundImage&) const = default;
};
BOOST_DESCRIBE_STRUCT(BackgroundImage, (), (Width, Height, PixelWidth, PixelHeight, Id, Filename, BitMapData))
extern template const TypeInfo& TypeOf<BackgroundImage>();

} // namespace Quillmere
