/*
 * Decodes PNG and JPEG into pixels, encodes PNG and resizes pictures. DecodeImage picks a decoder
 * by the first bytes; each one checks the size before it makes room for the pixels, stores the
 * bottom row first and returns a reason when it fails, which ends up in the log. libjpeg's errors
 * leave by longjmp, so its calls sit in RunJpeg, while the state that must outlive a jump belongs
 * to DecodeJpeg. Resizing runs one pass for each direction, on floats weighted by alpha.
 */
#include "engine/graphics/Image.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Geometry.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/graphics/RoomForPixels.hpp"

#include <csetjmp>
#include <cstdio> // jpeglib.h needs it
#include <jerror.h>
#include <jpeglib.h>
#include <png.h>

namespace Quillmere {

namespace {
// As much as 4096 by 4096, which takes 64 MiB at four bytes a pixel.
constexpr std::uint64_t MostPixels = 16'777'216;

/// The reason why a picture can't be read. Empty when it can.
using Reason = std::string;

Reason CheckSize(std::uint64_t width, std::uint64_t height)
{
    // Callers pass 32-bit sizes widened to 64 bits, so the product can't overflow.
    if (width == 0 || height == 0 || width * height > MostPixels)
        return fmt::format("it is {} by {} pixels, at most {} are allowed", width, height, MostPixels);
    return {};
}

Image OfSize(std::uint64_t width, std::uint64_t height)
{
    Image image{static_cast<int>(width), static_cast<int>(height), RoomForPixels(width * height)};
    image.pixels.resize(width * height);
    return image;
}

Reason DecodePng(std::span<const std::byte> data, Image& image)
{
    png_image png{.version = PNG_IMAGE_VERSION};
    if (png_image_begin_read_from_memory(&png, data.data(), data.size())) {
        png.format = PNG_FORMAT_RGBA;
        // So far only the header has been read, so a huge picture is refused before it costs
        // memory. Leaving here skips png_image_finish_read, which would have freed libpng's state,
        // hence the explicit free.
        if (Reason reason = CheckSize(png.width, png.height); !reason.empty()) {
            png_image_free(&png);
            return reason;
        }
        image = OfSize(png.width, png.height);
        // A negative stride makes libpng put the file's top row at the end of the buffer, as Image
        // wants the bottom row first. The pointer passed is still the buffer's start.
        const auto upwards = -static_cast<png_int_32>(PNG_IMAGE_ROW_STRIDE(png));
        if (png_image_finish_read(&png, nullptr, image.pixels.data(), upwards, nullptr))
            return {};
    }
    return png.message;
}

/// libjpeg reports by callbacks that must not return.
struct JpegErrors : jpeg_error_mgr {
    std::jmp_buf leave;
    std::array<char, JMSG_LENGTH_MAX> text;
};

// The cast holds because DecodeJpeg points err at a JpegErrors. The text is written before the
// jump and lies in DecodeJpeg's frame, so it can still be read afterwards.
[[noreturn]] void LeaveJpeg(j_common_ptr jpeg)
{
    auto& errors = *static_cast<JpegErrors*>(jpeg->err);
    errors.format_message(jpeg, errors.text.data());
    std::longjmp(errors.leave, 1);
}

// libjpeg passes -1 for warnings and 0 or more for mere traces. Without the jump it would go on
// after the end of a cut file and report success.
void WarnOfJpeg(j_common_ptr jpeg, int level)
{
    if (level < 0 && jpeg->err->msg_code == JWRN_JPEG_EOF) // the file is cut short; other warnings are harmless
        LeaveJpeg(jpeg);
}

/// A small file may ask for thousands of passes over a large picture.
void LimitPasses(j_common_ptr jpeg)
{
    // The hundredth pass is still read; the next one ends in LeaveJpeg by way of error_exit.
    if (reinterpret_cast<j_decompress_ptr>(jpeg)->input_scan_number > 100)
        ERREXIT(jpeg, JERR_BAD_PROGRESSION);
}

/// Has no objects with destructors, for an error leaves it by longjmp.
bool RunJpeg(jpeg_decompress_struct& jpeg, JpegErrors& errors, jpeg_progress_mgr& progress,
             std::span<const std::byte> data, Image& image)
{
    // Must come before the first libjpeg call, as each of them may fail. It gives 0 when set and 1
    // when LeaveJpeg jumps back.
    if (setjmp(errors.leave) != 0) // NOLINT: the library's way of leaving
        return false;
    jpeg_create_decompress(&jpeg);
    // Set only now, because jpeg_create_decompress clears the struct and keeps little more than
    // err.
    jpeg.progress = &progress;
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(data.data()), data.size());
    jpeg_read_header(&jpeg, TRUE);
    // Comes before jpeg_start_decompress, which allocates working memory by the picture's size.
    // Pictures without width or height are refused by libjpeg itself.
    if (std::uint64_t{jpeg.image_width} * jpeg.image_height > MostPixels)
        ERREXIT1(&jpeg, JERR_IMAGE_TOO_BIG, JPEG_MAX_DIMENSION);
    // Gives four bytes a pixel with alpha 255, which matches the layout of Pixel.
    jpeg.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&jpeg);
    image = OfSize(jpeg.output_width, jpeg.output_height);
    while (jpeg.output_scanline < jpeg.output_height) {
        auto* row = reinterpret_cast<JSAMPROW>(
            &image.pixels[std::size_t{jpeg.output_height - 1 - jpeg.output_scanline} * jpeg.output_width]);
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    return true;
}

Reason DecodeJpeg(std::span<const std::byte> data, Image& image)
{
    JpegErrors errors{};
    jpeg_decompress_struct jpeg{};
    jpeg_progress_mgr progress{.progress_monitor = LimitPasses};
    // jpeg_std_error fills in all the callbacks, so the two replacements must follow it.
    jpeg.err = jpeg_std_error(&errors);
    errors.error_exit = LeaveJpeg;
    errors.emit_message = WarnOfJpeg;
    const bool decoded = RunJpeg(jpeg, errors, progress, data, image);
    // Runs after success and after a jump alike. As the struct starts out zeroed, this also works
    // when jpeg_create_decompress itself failed.
    jpeg_destroy_decompress(&jpeg);
    return decoded ? Reason() : errors.text.data();
}

/// Scales along the rows, and swaps rows and columns. Each new pixel is the mean of what it covers.
std::vector<Vec4> ScaledAcross(const std::vector<Vec4>& pixels, int width, int newWidth)
{
    const std::size_t height = pixels.size() / static_cast<std::size_t>(width);
    // The number of old pixels that one new pixel covers. From 3 to 2 it is 1.5: new pixel 0 takes
    // all of old pixel 0 and half of pixel 1, and the sum is divided by 1.5.
    const float step = static_cast<float>(width) / static_cast<float>(newWidth);
    std::vector<Vec4> scaled(height * static_cast<std::size_t>(newWidth));
    for (int x = 0; x < newWidth; x++) {
        const float from = static_cast<float>(x) * step;
        // The limit keeps a rounding error in from + step from reaching past the row's last pixel.
        const float to = std::min(from + step, static_cast<float>(width));
        for (int source = static_cast<int>(from); static_cast<float>(source) < to; source++) {
            const float share =
                std::min(to, static_cast<float>(source + 1)) - std::max(from, static_cast<float>(source));
            for (std::size_t y = 0; y < height; y++) {
                const Vec4& pixel = pixels[y * static_cast<std::size_t>(width) + static_cast<std::size_t>(source)];
                Vec4& sum = scaled[static_cast<std::size_t>(x) * height + y];
                sum = {sum.x + pixel.x * share, sum.y + pixel.y * share, sum.z + pixel.z * share,
                       sum.w + pixel.w * share};
            }
        }
    }
    for (Vec4& sum : scaled)
        sum = {sum.x / step, sum.y / step, sum.z / step, sum.w / step};
    return scaled;
}
} // namespace

Pixel ToPixel(const Rgba& color)
{
    return {RoundEven<std::uint8_t>(color.r * 255), RoundEven<std::uint8_t>(color.g * 255),
            RoundEven<std::uint8_t>(color.b * 255), RoundEven<std::uint8_t>(color.a * 255)};
}

std::optional<Image> DecodeImage(std::span<const std::byte> data)
{
    Image image;
    // JPEG files start with FF D8. Everything else goes to libpng, which gives the reason if it
    // isn't a PNG.
    const bool isJpeg = data.size() > 2 && data[0] == std::byte{0xFF} && data[1] == std::byte{0xD8};
    const Reason reason = isJpeg ? DecodeJpeg(data, image) : DecodePng(data, image);
    if (reason.empty())
        return image;
    Log("").Write(LogLevel::Warning, fmt::format("A picture of {} bytes doesn't decode: {}", data.size(), reason));
    return {};
}

std::vector<std::byte> EncodePng(const Image& image)
{
    png_image png{.version = PNG_IMAGE_VERSION,
                  .width = static_cast<png_uint_32>(image.width),
                  .height = static_cast<png_uint_32>(image.height),
                  .format = PNG_FORMAT_RGBA};
    const auto upwards = -static_cast<png_int_32>(PNG_IMAGE_ROW_STRIDE(png));
    // The macro gives an upper bound, so one write is enough; it sets size to the bytes really
    // used, and the rest is cut off.
    std::vector<std::byte> data(PNG_IMAGE_PNG_SIZE_MAX(png));
    png_alloc_size_t size = data.size();
    if (!png_image_write_to_memory(&png, data.data(), &size, 0, image.pixels.data(), upwards, nullptr))
        throw Errors::InvalidData(png.message);
    data.resize(size);
    return data;
}

Image Scaled(const Image& image, int width, int height)
{
    // Without this, a width of 0 would be a divisor in ScaledAcross.
    if (image.pixels.empty())
        return OfSize(static_cast<std::uint64_t>(width), static_cast<std::uint64_t>(height));
    std::vector<Vec4> pixels;
    pixels.reserve(image.pixels.size());
    for (const Pixel p : image.pixels) { // weighs colours by alpha, so that clear pixels don't count
        const float a = p.a;
        pixels.push_back({p.r * a, p.g * a, p.b * a, a});
    }
    // The inner call scales the width and returns columns as rows, so the outer one scales the
    // height in the same way and turns the picture back.
    pixels = ScaledAcross(ScaledAcross(pixels, image.width, width), image.height, height);
    Image scaled = OfSize(static_cast<std::uint64_t>(width), static_cast<std::uint64_t>(height));
    std::transform(pixels.begin(), pixels.end(), scaled.pixels.begin(), [](const Vec4& p) {
        // Undoes the weighting. Opaque red next to a clear pixel gives pure red at half alpha, not
        // a darker red. Where all is clear, the factor 0 avoids a division by zero.
        const float by = p.w > 0 ? 1 / p.w : 0;
        return Pixel{RoundEven<std::uint8_t>(p.x * by), RoundEven<std::uint8_t>(p.y * by),
                     RoundEven<std::uint8_t>(p.z * by), RoundEven<std::uint8_t>(p.w)};
    });
    return scaled;
}

} // namespace Quillmere
