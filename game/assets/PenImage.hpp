#pragma once

#include "engine/graphics/Image.hpp"

#include <array>
#include <string>

namespace Quillmere {

struct BackgroundImage;
struct BmImage;
struct ImageResource;

/// The pixels of an old picture, each a pen: an index into the palette. The record must outlive this object.
class PenImage {
public:
    PenImage(const BackgroundImage&);
    PenImage(const BmImage&);

    const ImageResource& Record() const { return _record; }
    bool IsOfSet() const { return _isOfSet; } // true for a BmImage, false for a background
    int HighestPen() const;
    /// Paints the picture upside down, since textures begin at the bottom.
    Image Paint(const std::array<Pixel, 256>& colors) const;

private:
    PenImage(const ImageResource&, bool isOfSet, bool isByColumns);

    const ImageResource& _record;
    bool _isOfSet, _isByColumns;
};

} // namespace Quillmere
