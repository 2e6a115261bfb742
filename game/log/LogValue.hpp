#pragma once

#include "engine/base/Records.hpp"

#include <ranges>

namespace Quillmere {

/// A value in a line of the log, as it was at the moment of logging.
struct LogValue {
    std::string text;             // a text as it is, other values as in JSON: 3, [1,2], "Opened"
    bool isText = false;          // texts have quotes only inside a list
    std::optional<double> number; // what a format such as {Price:0.00} writes; none for texts
    std::uint64_t bits = 0;       // what {Flags:X4} writes of a whole number

    std::string InList() const;
};

// Used by the template Capture
std::string Quoted(std::string_view text);
LogValue CaptureWhole(std::int64_t number, std::uint64_t bits);
LogValue CaptureWhole(std::uint64_t number);
LogValue CaptureReal(double number);
LogValue CaptureReal(float number); // 0.1f is "0.1", not "0.10000000149011612"
LogValue CaptureBytes(std::span<const std::byte>);
LogValue CaptureList(std::span<const std::string> items);
std::string Member(const LogValue& key, const LogValue& value);
LogValue CaptureMembers(std::span<const std::string> members);

/// The value as the log writes it: lists and maps as in JSON, an enumeration as its name in quotes, a null pointer or
/// an empty optional as "null".
template <class T>
LogValue Capture(const T& value)
{
    if constexpr (std::same_as<T, bool>) {
        return {.text = value ? "true" : "false"};
    } else if constexpr (std::same_as<T, char> || std::same_as<T, char32_t> || std::is_enum_v<T>) {
        return {.text = Quoted(ToText(value))};
    } else if constexpr (std::signed_integral<T>) {
        return CaptureWhole(std::int64_t{value}, static_cast<std::make_unsigned_t<T>>(value));
    } else if constexpr (std::unsigned_integral<T>) {
        return CaptureWhole(std::uint64_t{value});
    } else if constexpr (std::floating_point<T>) {
        return CaptureReal(value);
    } else if constexpr (std::same_as<T, const char*> || std::same_as<T, char*>) {
        return value ? LogValue{.text = value, .isText = true} : LogValue{.text = "null"};
    } else if constexpr (std::convertible_to<const T&, std::string_view>) {
        return {.text = std::string(std::string_view(value)), .isText = true};
    } else if constexpr (std::same_as<T, Path>) {
        return {.text = value.string(), .isText = true};
    } else if constexpr (std::convertible_to<const T&, std::span<const std::byte>>) {
        return CaptureBytes(value);
    } else if constexpr (requires { value ? *value : *value; }) {
        return value ? Capture(*value) : LogValue{.text = "null"};
    } else if constexpr (requires { typename T::mapped_type; }) {
        std::vector<std::string> members;
        for (const auto& [key, held] : value)
            members.push_back(Member(Capture(key), Capture(held)));
        return CaptureMembers(members);
    } else if constexpr (std::ranges::range<const T>) {
        std::vector<std::string> items;
        for (const auto& item : value)
            items.push_back(Capture(item).InList());
        return CaptureList(items);
    } else if constexpr (requires { std::tuple_size<T>::value; }) {
        return std::apply([](const auto&... part) { return CaptureList({{Capture(part).InList()...}}); }, value);
    } else {
        return {.text = ToText(value), .isText = true};
    }
}

} // namespace Quillmere
