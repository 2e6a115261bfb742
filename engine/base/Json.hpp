#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Quillmere {

/// A document, or a value in one. Copying copies the tree.
///
/// Reading a value as another kind than it has throws Serialization: "Expected Integer, found Float."
class Json {
public:
    enum class Kind { Null, Boolean, Integer, Float, String, Array, Object };
    struct Member; // Name, Value

    /// Strict: no comments, no trailing commas, valid UTF-8, nothing after the end. Throws Serialization.
    static Json Parse(std::string_view text, int maxDepth = 64);
    /// Indents by two spaces a level, without a line break at the end. Throws Serialization for numbers that aren't
    /// finite.
    std::string Write(bool indented = true) const;

    static Json Array(std::vector<Json> items = {});
    static Json Object();

    Json(); // null
    Json(std::nullptr_t) : Json() {}
    Json(bool value);
    Json(float value); // as short as the float is: 0.1f is 0.1
    Json(double value);
    template <std::integral T>
        requires(!std::same_as<T, bool>)
    Json(T value) : Json(std::in_place, std::conditional_t<std::signed_integral<T>, std::int64_t, std::uint64_t>(value))
    {
    }
    Json(char letter) = delete; // it isn't clear whether text or number is meant
    template <class T>
        requires(!std::same_as<std::remove_const_t<T>, char>)
    Json(T* pointer) = delete; // would turn into true
    Json(const char* text);
    Json(std::string_view text);
    Json(std::string text);

    Json(const Json&);
    Json(Json&&) noexcept;
    Json& operator=(const Json&);
    Json& operator=(Json&&) noexcept;
    ~Json();

    Kind Is() const;
    bool AsBoolean() const;
    /// Only numbers without fraction and exponent are Integers: 1.0 is a Float, and so is what passes 64 bits.
    std::int64_t AsInteger() const;
    double AsNumber() const; // an Integer or a Float
    const std::string& AsString() const&;
    std::string AsString() &&;

    std::vector<Json>& Items() &;
    const std::vector<Json>& Items() const&;
    std::vector<Json> Items() &&;
    /// The members in the document's order, repeated names kept.
    std::vector<Member>& Members() &;
    const std::vector<Member>& Members() const&;
    std::vector<Member> Members() &&;

    /// The last member of that name. Null when there is none, also when this is no object.
    const Json* Find(std::string_view name) const&;
    Json* Find(std::string_view name) &;
    const Json* Find(std::string_view name) && = delete; // the result would outlive the document
    /// The exact name wins, else the last that differs only in case.
    const Json* FindIgnoringCase(std::string_view name) const&;
    const Json* FindIgnoringCase(std::string_view name) && = delete;
    /// Replaces the last member of that name, or adds one. Returns the value where it now stands.
    Json& Set(std::string_view name, Json value);

    bool operator==(const Json&) const;

private:
    Json(std::in_place_t, std::int64_t value);
    Json(std::in_place_t, std::uint64_t value);
    template <class T>
    const T& As(Kind expected) const;

    struct Value;
    Value& Held();
    const Value& Held() const;

    // Holds a Value, which is defined in the source so that this header compiles quickly.
    alignas(8) std::byte _place[40];
};

struct Json::Member {
    std::string Name;
    Json Value;

    bool operator==(const Member&) const = default;
};

std::string_view NameOf(Json::Kind);

/// Lays `overlay` over `target`: objects by member, arrays by index; new members and items are added. Nulls in
/// `overlay` change nothing, and nulls in `target` are replaced. Where an object or array meets another kind of value,
/// `target` keeps its own, except in members named `replacedWhole`.
void Merge(Json& target, const Json& overlay, std::string_view replacedWhole = {});

} // namespace Quillmere
