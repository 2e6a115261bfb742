#pragma once

#include "engine/base/Json.hpp"

#include <boost/describe.hpp>
#include <functional>
#include <map>
#include <memory>
#include <typeindex>

/// Records are structs that print and turn into JSON, because one line describes them.
///
///     struct Placed {
///         int RosterSlot = 0;
///         bool Downed = false;
///         std::vector<int> Path;
///
///         bool operator==(const Placed&) const = default;
///     };
///     BOOST_DESCRIBE_STRUCT(Placed, (), (RosterSlot, Downed, Path))
///
/// The line stands in the header of the struct. Fields may be numbers, text, Data (hexadecimal text in documents),
/// enumerations (BOOST_DESCRIBE_ENUM gives them names), records, and std::vector, array, map, optional and shared_ptr
/// of those. Others print as the name of their type and have no form in documents. A const function in the list is
/// printed after the fields and not stored.
///
/// A type can say itself how it looks: printed by `std::string ToText() const`, and in JSON by `Json ToJson() const`
/// and `static T FromJson(const Json&)`. With `static T Parse(std::string_view)`, its text stands in JSON, too.
namespace Quillmere {

struct JsonReading;

/// Describes a type at run time. Each type has one such object in the whole program: compare by address.
class TypeInfo {
public:
    const std::string_view name; // without namespaces and outer classes: "Placed", "DefFamilyFile<DefCombEntry>"
    const std::type_index index;

    TypeInfo(const TypeInfo&) = delete;
    bool operator==(const TypeInfo& other) const { return this == &other; }

    // These do what the functions below do, for values whose type is known only at run time.
    std::string Text(const void* value) const;
    virtual void Print(std::string& to, const void* value) const;
    virtual Json Write(const void* value) const;
    void Read(void* value, const Json& from, const JsonReading& how) const;

protected:
    explicit TypeInfo(const std::type_info& type);
    ~TypeInfo() = default;

    virtual void ReadForm(void* value, const Json& from, const JsonReading& how) const;
};

/// The TypeInfo of any type; `const` is overlooked.
///
/// A large record that many sources print or read adds `extern template const TypeInfo& TypeOf<ZoneTable>();` to its
/// header, and the same line without `extern` to one source.
template <class T>
const TypeInfo& TypeOf();

/// Returns "Placed { RosterSlot = 3, Downed = True, Path = [1, 2] }". A list prints its first 64 elements.
template <class T>
std::string ToText(const T& value)
{
    return TypeOf<T>().Text(&value);
}

/// Writes enumerations as numbers.
template <class T>
Json ToJson(const T& value)
{
    return TypeOf<T>().Write(&value);
}

/// Options for reading a document into a record.
struct JsonReading {
    bool refuseUnknownMembers = false;
    /// Readers for types that this document writes in its own way. `Form` adds one.
    std::map<const TypeInfo*, std::function<void(void* value, const Json&)>> forms;

    template <class T>
    JsonReading& Form(std::function<T(const Json&)> read)
    {
        forms[&TypeOf<T>()] = [read = std::move(read)](void* value, const Json& from) {
            *static_cast<T*>(value) = read(from);
        };
        return *this;
    }
};

/// Members are found ignoring case, absent ones leave their field as it is, and a null list or text reads as empty.
/// Enumerations read as names or numbers. What doesn't fit throws Serialization with the way to it:
/// "Entry.Path: Point.X: Expected Integer, found Float."
template <class T>
void ReadInto(T& value, const Json& from, const JsonReading& how = {})
{
    TypeOf<T>().Read(&value, from, how);
}

template <class T>
T FromJson(const Json& from, const JsonReading& how = {})
{
    T value{};
    ReadInto(value, from, how);
    return value;
}

/// True for an enumeration of bits, which prints as "Range1, Range3" and takes |, &, ~ and Has.
///
///     template <> inline constexpr bool IsFlags<Ranges> = true;
template <class E>
inline constexpr bool IsFlags = false;

template <class E>
concept Flags = std::is_enum_v<E> && IsFlags<E>;

template <Flags E>
constexpr E operator|(E a, E b)
{
    return static_cast<E>(static_cast<int>(a) | static_cast<int>(b));
}
template <Flags E>
constexpr E operator&(E a, E b)
{
    return static_cast<E>(static_cast<int>(a) & static_cast<int>(b));
}
template <Flags E>
constexpr E operator~(E flags)
{
    return static_cast<E>(~static_cast<int>(flags));
}
template <Flags E>
constexpr bool Has(E flags, E flag)
{
    return (flags & flag) != E{};
}

/// The types that a shared pointer to Base may hold in a document: {"$type": "DrawImage", …}.
///
///     template <> struct FamilyOf<FrameCommand> : Family<FrameCommand, DrawImage, FillArea> {};
template <class Base>
struct FamilyOf;

template <class Base, class... Members>
struct Family;

} // namespace Quillmere

#include "engine/base/Forms.hpp"
