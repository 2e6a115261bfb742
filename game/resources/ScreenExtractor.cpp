/*
 * Unpacks a full-screen picture whose first two bytes tell which of two layouts it has. Each
 * layout sets its own size, brings the data to that size and then has its proportions corrected.
 */
#include "game/resources/ScreenExtractor.hpp"

#include "engine/base/Errors.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/Compression.hpp"

namespace Quillmere {

using namespace AspectCorrection;

BackgroundImage ScreenExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    constexpr int vgaMarker = 0x27B6; // if it is missing, these two bytes belong to the picture

    BinaryReader reader(resourceStream);
    const bool isVga = reader.U16() == vgaMarker;
    // The test has used up two bytes of the picture, so reading starts over.
    if (!isVga)
        resourceStream.Seek(0);

    BackgroundImage image;
    image.Id = id;
    image.BitMapData = CompressedBlock::Read(reader);
    if (isVga) {
        image.Width = VgaWidth;
        image.Height = VgaHeight;
        // Missing rows are filled with zeros and surplus bytes cut, so that the data match Width x
        // Height before the correction.
        image.BitMapData.resize(VgaWidth * VgaHeight); // some have fewer rows
        CorrectVga(image);
    } else {
        image.Width = EgaWidth;
        image.Height = EgaHeight;
        image.BitMapData = ExpandNibbles(image.BitMapData, EgaWidth * EgaHeight);
        CorrectEga(image);
    }
    return image;
}

template const TypeInfo& TypeOf<BackgroundImage>();

} // namespace Quillmere
