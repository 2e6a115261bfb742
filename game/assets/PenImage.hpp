#pragma once

#include "engine/graphics/Image.hpp"

#include <array>
#include <string>

namespace Quillmere {

struct BackgroundImage;
struct BmImage;
struct ImageResource;

/// Any old picture, of a whole screen or one of a set, on its way to a texture. Borrows the record.
class PenImage {
public:
    PenImage(const BackgroundImage&);
    PenImage(const BmImage&);

    const ImageResource& Record() const { return _record; }
    bool IsOfSet() const { return _isOfSet; }
    /// The highest pen in it.
    int HighestPen() const;
    /// Gives each pen its colour. The picture is turned over, since textures begin at the bottom.
    Image Paint(const std::array<Pixel, 256>& colors) const;

private:
    PenImage(const ImageResource&, bool isOfSet, bool isByColumns);

    const ImageResource& _record;
    bool _isOfSet, _isByColumns;
};

} // namespace Quillmere
