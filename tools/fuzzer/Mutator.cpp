#include "tools/fuzzer/Mutator.hpp"

namespace Quillmere::Fuzz {

Mutator::Mutator(std::vector<Data> seeds, Random random) : _seeds(std::move(seeds)), _random(random)
{
    if (_seeds.empty())
        _seeds.emplace_back();
}

Data Mutator::Next()
{
    static constexpr Change changes[] = {&Mutator::FlipBit,  &Mutator::SetNumber, &Mutator::SetWrittenNumber,
                                         &Mutator::Cut,      &Mutator::Remove,    &Mutator::Repeat,
                                         &Mutator::CopyOver, &Mutator::Splice,    &Mutator::Insert};
    Data data = _seeds[Below(_seeds.size())];
    do {
        (this->*changes[Below(std::size(changes))])(data);
    } while (Below(3) > 0);
    data.resize(std::min(data.size(), MostBytes));
    return data;
}

void Mutator::FlipBit(Data& data)
{
    if (!data.empty())
        data[Below(data.size())] ^= std::byte{1} << Below(8);
}

/// Changes a number, which may be a length, a count or an offset, to an extreme value, in either order of bytes.
void Mutator::SetNumber(Data& data)
{
    const std::size_t width = std::size_t{1} << Below(4);
    if (data.size() < width)
        return;
    const std::uint64_t highest = ~std::uint64_t{0} >> (64 - 8 * width);
    const std::uint64_t edges[] = {0, 1, highest, highest - 1, highest / 2, highest / 2 + 1, data.size(), Below(256)};
    const std::uint64_t value = edges[Below(std::size(edges))];
    const std::size_t at = Below(data.size() - width + 1);
    const bool lowFirst = Below(2) == 0;
    for (std::size_t i = 0; i < width; i++)
        data[at + (lowFirst ? i : width - 1 - i)] = static_cast<std::byte>(value >> (8 * i));
}

/// Does what SetNumber does, for a number that is written as text.
void Mutator::SetWrittenNumber(Data& data)
{
    static constexpr std::string_view edges[] = {"0",      "-1", "2147483648", "99999999999999999999", "1e999",
                                                 "0.0001", ""};
    const auto isDigit = [](std::byte letter) { return letter >= std::byte{'0'} && letter <= std::byte{'9'}; };
    const auto from = data.begin() + static_cast<std::ptrdiff_t>(Below(data.size() + 1));
    const auto number = std::find_if(from, data.end(), isDigit);
    const auto end = std::find_if_not(number, data.end(), isDigit);
    if (number == end)
        return;
    const auto value = std::as_bytes(std::span(edges[Below(std::size(edges))]));
    data.insert(data.erase(number, end), value.begin(), value.end());
}

void Mutator::Cut(Data& data)
{
    data.resize(Below(data.size() + 1));
}

void Mutator::Remove(Data& data)
{
    const auto [from, length] = AnyBlock(data);
    const auto begin = data.begin() + static_cast<std::ptrdiff_t>(from);
    data.erase(begin, begin + static_cast<std::ptrdiff_t>(length));
}

/// Repeats a block once or very often: gives lists that are too long, and endless nesting.
void Mutator::Repeat(Data& data)
{
    const auto [from, length] = AnyBlock(data);
    if (length == 0)
        return;
    const std::size_t times = std::min(Below(4) == 0 ? 10'000 : 1 + Below(4), MostBytes / length);
    Data repeated;
    for (std::size_t i = 0; i < times; i++)
        repeated.insert(repeated.end(), data.data() + from, data.data() + from + length);
    data.insert(data.begin() + static_cast<std::ptrdiff_t>(from), repeated.begin(), repeated.end());
}

void Mutator::CopyOver(Data& data)
{
    const auto [from, length] = AnyBlock(data);
    const std::size_t to = Below(data.size() - length + 1);
    if (length > 0)
        std::memmove(data.data() + to, data.data() + from, length);
}

/// Replaces the end by that of another seed.
void Mutator::Splice(Data& data)
{
    const Data& other = _seeds[Below(_seeds.size())];
    data.resize(Below(data.size() + 1));
    data.insert(data.end(), other.begin() + static_cast<std::ptrdiff_t>(Below(other.size() + 1)), other.end());
}

void Mutator::Insert(Data& data)
{
    Data bytes(1 + Below(8));
    for (std::byte& byte : bytes)
        byte = static_cast<std::byte>(Below(256));
    data.insert(data.begin() + static_cast<std::ptrdiff_t>(Below(data.size() + 1)), bytes.begin(), bytes.end());
}

/// Picks a block, mostly a short one, since that is more likely to be one field of the format.
Mutator::Block Mutator::AnyBlock(const Data& data)
{
    const std::size_t from = Below(data.size() + 1);
    const std::size_t left = data.size() - from;
    return {from, Below(std::min(left, Below(4) == 0 ? left : 16) + 1)};
}

} // namespace Quillmere::Fuzz
