/*
 * Reserves memory for pixels and, on Linux, asks for huge pages, so that filling it causes far
 * fewer page faults.
 */
#include "engine/graphics/RoomForPixels.hpp"

#include <memory>

#ifdef __linux__
#include <sys/mman.h>
#endif

namespace Quillmere {

std::vector<Pixel> RoomForPixels(std::size_t count)
{
    std::vector<Pixel> pixels;
    pixels.reserve(count);
#ifdef __linux__
    constexpr std::size_t piece = std::size_t{2} << 20;
    void* first = pixels.data();
    std::size_t bytes = count * sizeof(Pixel);
    // Moves `first` up to a multiple of 2 MiB and shrinks `bytes` to match. Five MiB that start 1
    // MiB past a boundary leave two whole pieces; a list too small for one is left alone.
    if (std::align(piece, piece, first, bytes))
        madvise(first, bytes / piece * piece, MADV_HUGEPAGE); // may fail without harm
#endif
    return pixels;
}

} // namespace Quillmere
