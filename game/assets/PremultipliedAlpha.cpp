/*
 * Turns a picture into premultiplied mipmaps whose drawn area stays about the same. Smooth first
 * multiplies the colours by their opacity, then halves the picture down to a single pixel, and
 * finally corrects the opacity of each smaller level against the first. All arithmetic on colours
 * goes through the tables in Light, because bytes in a curved encoding can't be averaged directly.
 */
#include "game/assets/PremultipliedAlpha.hpp"

#include <array>

namespace Quillmere {

namespace {

constexpr int Threshold = 128; // what is less opaque isn't drawn
constexpr std::uint8_t Pixel::* Parts[] = {&Pixel::r, &Pixel::g, &Pixel::b};

/// Converts bytes of colours to linear light and back.
struct Light {
    std::array<float, 256> Linear;
    // Indexed by light in steps of 1/65535. Dark tones need steps this fine: with 256 entries, the
    // first step above black would already jump to byte 13.
    std::vector<std::uint8_t> Encoded = std::vector<std::uint8_t>(65536);

    Light()
    {
        for (std::size_t i = 0; i < Linear.size(); i++) {
            const double value = static_cast<double>(i) / 255;
            // The sRGB curve: byte 128 is about 0.216 in linear light, not 0.5.
            Linear[i] = static_cast<float>(value <= 0.04045 ? value / 12.92 : std::pow((value + 0.055) / 1.055, 2.4));
        }
        for (std::size_t i = 0; i < Encoded.size(); i++) {
            const double value = static_cast<double>(i) / 65535;
            const double encoded = value <= 0.0031308 ? value * 12.92 : 1.055 * std::pow(value, 1 / 2.4) - 0.055;
            Encoded[i] = static_cast<std::uint8_t>(encoded * 255 + 0.5);
        }
    }

    std::uint8_t Encode(float light) const
    {
        // Cover can brighten a colour beyond 1, which would index past the table without the
        // limit.
        return Encoded[static_cast<std::size_t>(std::min(1.f, light) * 65535 + 0.5f)];
    }

    static const Light& Table()
    {
        static const Light table;
        return table;
    }
};

// Leaves the opacity alone, so a caller that changes it must set it too. A factor of 0.5 turns
// byte 255 into 188, which is half the light.
void Scale(Pixel& pixel, float factor)
{
    const Light& light = Light::Table();
    for (const auto part : Parts)
        pixel.*part = light.Encode(light.Linear[pixel.*part] * factor);
}

Pixel Mean(const std::array<const Pixel*, 4>& pixels)
{
    int opacity = 0;
    for (const Pixel* const pixel : pixels)
        opacity += pixel->a;
    if (opacity == 0)
        return {};
    const Light& light = Light::Table();
    // Adding 2 rounds to the nearest: two opaque and two clear pixels give 512 / 4 = 128, which is
    // just still drawn.
    Pixel mean{.a = static_cast<std::uint8_t>((opacity + 2) / 4)};
    for (const auto part : Parts) {
        float sum = 0;
        for (const Pixel* const pixel : pixels)
            sum += light.Linear[pixel->*part];
        // Divided by 4 and not by the opacity, as the colours are premultiplied: a clear pixel
        // adds neither light nor weight of its own.
        mean.*part = light.Encode(sum / 4);
    }
    return mean;
}

Image HalvedInLight(const Image& larger)
{
    Image smaller{.width = std::max(1, larger.width / 2), .height = std::max(1, larger.height / 2)};
    smaller.pixels.reserve(static_cast<std::size_t>(smaller.width) * static_cast<std::size_t>(smaller.height));
    const auto at = [&larger](int x, int y) {
        return &larger.pixels[static_cast<std::size_t>(y) * static_cast<std::size_t>(larger.width) +
                              static_cast<std::size_t>(x)];
    };
    for (int y = 0; y < smaller.height; y++) {
        // A side of length 1 has no second row or column, so its only one counts twice. When a
        // longer side is odd, its last row or column is left out.
        const int upper = std::min(2 * y + 1, larger.height - 1);
        for (int x = 0; x < smaller.width; x++) {
            const int right = std::min(2 * x + 1, larger.width - 1);
            smaller.pixels.push_back(Mean({at(2 * x, 2 * y), at(right, 2 * y), at(2 * x, upper), at(right, upper)}));
        }
    }
    return smaller;
}

double CoverageOf(const Image& image)
{
    const auto covered = std::ranges::count_if(image.pixels, [](Pixel pixel) { return pixel.a >= Threshold; });
    return static_cast<double>(covered) / static_cast<double>(image.pixels.size());
}

/// Scales the opacity until the pixels that are drawn cover this share of the picture.
void Cover(Image& image, double coverage)
{
    std::array<std::size_t, 256> counts = {};
    for (const Pixel pixel : image.pixels)
        counts[pixel.a]++;
    const double wanted = coverage * static_cast<double>(image.pixels.size());
    std::size_t reference = counts.size();
    // Walks down from opacity 255 until enough pixels are counted; the last opacity reached should
    // land on the threshold. For opacities 200, 100, 60 and 0 with half to be covered, it stops at
    // 100. The factor 1.28 then gives 255, 128, 77 and 0, so two of four are drawn. Stopping at 1
    // avoids a division by zero.
    for (double sum = 0; sum < wanted && reference > 1;)
        sum += static_cast<double>(counts[--reference]);
    // The limit of 8 keeps faint pixels faint: an opacity below 16 can't reach the threshold.
    const float factor = std::clamp(static_cast<float>(Threshold) / static_cast<float>(reference), 0.5f, 8.f);
    for (Pixel& pixel : image.pixels) {
        const auto opacity = static_cast<std::uint8_t>(std::min(255.f, factor * static_cast<float>(pixel.a) + 0.5f));
        // Also skips opacity 0, which stays 0 and would be a divisor below.
        if (opacity == pixel.a)
            continue;
        Scale(pixel, static_cast<float>(opacity) / static_cast<float>(pixel.a));
        pixel.a = opacity;
    }
}

} // namespace

void PremultipliedAlpha::Apply(Image& image)
{
    // Mustn't run twice on the same picture, or the colours are multiplied by their opacity again.
    for (Pixel& pixel : image.pixels) {
        if (pixel.a == 0)
            pixel = {};
        else if (pixel.a < 255)
            Scale(pixel, static_cast<float>(pixel.a) / 255);
    }
}

std::vector<Image> PremultipliedAlpha::Smooth(Image image)
{
    if (image.pixels.empty())
        return {std::move(image)};
    Apply(image);
    std::vector<Image> levels{std::move(image)};
    while (levels.back().width > 1 || levels.back().height > 1)
        levels.push_back(HalvedInLight(levels.back()));
    const double coverage = CoverageOf(levels.front());
    // Only after all levels exist, since each is averaged from the one before and would otherwise
    // inherit its correction.
    for (Image& smaller : std::span(levels).subspan(1))
        Cover(smaller, coverage);
    return levels;
}

} // namespace Quillmere
