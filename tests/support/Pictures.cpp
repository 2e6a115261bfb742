/*
 * Shrinks a picture to a quarter each way and compares it with the stored one by the share of
 * pixels that differ. Too large a share writes the new picture and fails the test.
 */
#include "tests/support/Pictures.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "tests/support/TestFile.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

/// The share of pixels that look different, from 0 to 1.
static double Difference(const Image& a, const Image& b)
{
    if (a.width != b.width || a.height != b.height)
        return 1;
    std::size_t different = 0;
    for (std::size_t i = 0; i < a.pixels.size(); i++) {
        const Pixel p = a.pixels[i];
        const Pixel q = b.pixels[i];
        // A pixel counts when its most different colour channel is more than 12 apart: 12 still
        // passes, 13 doesn't. Alpha isn't compared.
        different += std::max({std::abs(p.r - q.r), std::abs(p.g - q.g), std::abs(p.b - q.b)}) > 12;
    }
    return static_cast<double>(different) / static_cast<double>(a.pixels.size());
}

void ExpectPicture(const Image& picture, std::string_view name, double mostDifferent)
{
    const Image drawn = Scaled(picture, picture.width / 4, picture.height / 4);
    const std::string file = fmt::format("{}.png", name);
    // Stays 1, wholly different, when no picture is stored. At 400 by 300 pixels, a limit of 0.005
    // lets 600 differ.
    double difference = 1;
    try {
        const auto stored = DecodeImage(ReadFile(TestFile("support/pictures/" + file), 1 << 24));
        difference = stored ? Difference(drawn, *stored) : 1;
    } catch (const Errors::NotFound&) { // the picture isn't stored yet
    }
    if (difference <= mostDifferent)
        return;
    WriteFile(file, EncodePng(drawn));
    ADD_FAILURE() << fmt::format("{:.1f} % of {} look different. The new picture is {}", difference * 100, file,
                                 std::filesystem::absolute(file).string());
}

} // namespace Quillmere
