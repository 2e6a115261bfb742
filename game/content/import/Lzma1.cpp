/*
 * Decodes raw LZMA1 and LZMA2 data with liblzma and hands it to a callback block by block. The
 * three Decode functions check the dictionary size, set up a Decoder and call its Next until they
 * have the wanted size or, in DecodeToEnd, until the data ends. Corrupt or shortened input throws
 * InvalidData, possibly after some blocks were already handed on.
 */
#include "game/content/import/Lzma1.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"

#include <lzma.h>

namespace Quillmere {

namespace {

/// Decodes raw LZMA data, block by block.
class Decoder {
public:
    Decoder(Stream& input, lzma_vli kind, void* options) : _input(input)
    {
        const lzma_filter filters[] = {{kind, options}, {LZMA_VLI_UNKNOWN, nullptr}};
        Check(lzma_raw_decoder(&_state, filters));
    }
    // The destructor frees what `_state` points to, so a copy would free it twice.
    Decoder(const Decoder&) = delete;
    ~Decoder() { lzma_end(&_state); }

    /// The next bytes, at most `most`. Empty at the end.
    std::span<const std::byte> Next(std::int64_t most)
    {
        // The returned span looks into `_out`, which the next call overwrites. Whoever receives a
        // block must use or copy it before returning.
        _state.next_out = reinterpret_cast<std::uint8_t*>(_out.data());
        const std::size_t room = std::min<std::size_t>(_out.size(), static_cast<std::size_t>(most));
        _state.avail_out = room;
        while (_state.avail_out > 0 && !_isAtEnd) {
            if (_state.avail_in == 0 && !_inputEnded) {
                _state.next_in = reinterpret_cast<const std::uint8_t*>(_in.data());
                // Reads up to 64 KiB ahead, so afterwards the input may stand well behind the end
                // of the packed data. Seek before reading anything else from it.
                _state.avail_in = _input.Read(_in);
                _inputEnded = _state.avail_in == 0;
            }
            // LZMA_FINISH says that no more input will come. If the data stops midway, liblzma
            // then reports an error, and the loop doesn't run forever.
            const lzma_ret result = lzma_code(&_state, _inputEnded ? LZMA_FINISH : LZMA_RUN);
            _isAtEnd = result == LZMA_STREAM_END;
            if (!_isAtEnd)
                Check(result);
        }
        return std::span(_out).first(room - _state.avail_out);
    }

private:
    static void Check(lzma_ret result)
    {
        if (result == LZMA_MEM_ERROR)
            throw std::bad_alloc();
        if (result != LZMA_OK)
            throw Errors::InvalidData("Corrupt LZMA stream.");
    }

    Stream& _input;
    lzma_stream _state = LZMA_STREAM_INIT;
    bool _inputEnded = false, _isAtEnd = false;
    Data _in = Data(1 << 16), _out = Data(1 << 16);
};

void CheckDictionary(std::uint32_t bytes)
{
    if (bytes > Lzma1::MaxDictionary)
        throw Errors::InvalidData("LZMA dictionary too large.");
}

lzma_options_lzma OptionsOf(std::span<const std::byte> props)
{
    Lzma1::CheckProps(props);
    // The byte packs three numbers as (pb * 5 + lp) * 9 + lc. The highest are 4, 4 and 8, which
    // makes 224; a byte of 93 gives lc 3, lp 0 and pb 2.
    constexpr int highestBits = 224;
    const int bits = std::to_integer<int>(props[0]);
    if (bits > highestBits)
        throw Errors::InvalidData("Corrupt LZMA stream.");
    lzma_options_lzma options = {};
    Stream stream = Stream::Over(props.subspan(1));
    options.dict_size = BinaryReader(stream).U32();
    options.lc = static_cast<std::uint32_t>(bits % 9);
    options.lp = static_cast<std::uint32_t>(bits / 9 % 5);
    options.pb = static_cast<std::uint32_t>(bits / 45);
    return options;
}

void CheckSize(std::int64_t size)
{
    if (size < 0)
        throw Errors::ArgumentOutOfRange("outSize");
}

void DecodeExactly(Decoder&& decoder, const Lzma1::Take& take, std::int64_t size, const char* endedEarly)
{
    // Stops as soon as `size` bytes are out, even if the stream has more. A size of 0 decodes
    // nothing.
    while (size > 0) {
        const auto block = decoder.Next(size);
        if (block.empty())
            throw Errors::InvalidData(endedEarly);
        size -= std::ssize(block);
        take(block);
    }
}

} // namespace

void Lzma1::CheckProps(std::span<const std::byte> props)
{
    if (props.size() != PropertyBytes)
        throw Errors::InvalidData("LZMA properties must be 5 bytes.");
    Stream stream = Stream::Over(props);
    BinaryReader reader(stream);
    reader.Skip(1);
    CheckDictionary(reader.U32());
}

void Lzma1::Decode(Stream& input, const Take& take, std::span<const std::byte> props, std::int64_t size)
{
    CheckSize(size);
    lzma_options_lzma options = OptionsOf(props);
    DecodeExactly(Decoder(input, LZMA_FILTER_LZMA1, &options), take, size, "LZMA stream ended early.");
}

void Lzma1::DecodeToEnd(Stream& input, const Take& take, std::span<const std::byte> props, std::int64_t most)
{
    lzma_options_lzma options = OptionsOf(props);
    Decoder decoder(input, LZMA_FILTER_LZMA1, &options);
    std::int64_t size = 0;
    while (true) {
        // Asks for one byte more than is allowed. At exactly `most` bytes, one more byte proves
        // the data too long, and an empty block proves that it ended. The block that goes over
        // isn't handed on.
        const auto block = decoder.Next(most - size + 1);
        if (block.empty())
            return;
        size += std::ssize(block);
        if (size > most)
            throw Errors::InvalidData("LZMA stream decodes past its claimed size.");
        take(block);
    }
}

void Lzma1::DecodeLzma2(Stream& input, const Take& take, std::uint32_t dictionary, std::int64_t size)
{
    CheckSize(size);
    CheckDictionary(dictionary);
    lzma_options_lzma options = {};
    // A dictionary larger than the data would only waste memory.
    options.dict_size = static_cast<std::uint32_t>(std::clamp<std::int64_t>(size, 1, dictionary));
    DecodeExactly(Decoder(input, LZMA_FILTER_LZMA2, &options), take, size, "LZMA2 stream ended early.");
}

} // namespace Quillmere
