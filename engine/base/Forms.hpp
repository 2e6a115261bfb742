/*
 * Makes one TypeInfo object for each type that TypeOf is asked about. On the first call TypeOf
 * runs Form<T>::Make, which chooses a class by the type's shape and gives it tables and functions
 * that take void pointers and cast them back to the real type. The classes themselves are thus no
 * templates and are compiled once. Types inside other types are mostly passed as the address of
 * their TypeOf, not as its result, so that a type that holds itself doesn't ask for its own object
 * while that is still being made. Tables are kept by span or reference and must outlive the
 * object, which is why they are static.
 */
#pragma once

#include "engine/base/Records.hpp"
#include "engine/base/Stream.hpp"

#include <array>
#include <optional>
#include <span>

/// What TypeOf is made of: one class for each way in which types print and turn into JSON. Keep the templates small,
/// since they are compiled for each record.
namespace Quillmere {

namespace Forms {

using Type = const TypeInfo& (*)(); // a function, because a type may hold itself

/// Boost describes up to 52 members and as many bases.
inline constexpr std::size_t MostMembers = 104;

// Works on names and numbers alone, so that one class serves enumerations of every underlying
// type. The number's TypeInfo is a plain reference, unlike the types in the other classes, because
// a number can't lead back to the enumeration.
class Enumeration final : public TypeInfo {
public:
    struct Member {
        const char* name;
        // Widened from the underlying type, whatever its size or sign.
        std::int64_t value;
    };

    Enumeration(const std::type_info& type, const TypeInfo& number, std::span<const Member> members, bool isFlags);

    void Print(std::string& to, const void* value) const override;
    Json Write(const void* value) const override;
    void ReadForm(void* value, const Json& from, const JsonReading& how) const override;

private:
    std::int64_t ValueOf(std::string_view name) const;

    const TypeInfo& _number;
    // Only a view: the array must live as long as this object. Form::Make keeps it in a static.
    std::span<const Member> _members;
    bool _isFlags;
};

/// A class. It may have a Boost description, and functions of its own such as ToText and FromJson.
class Record final : public TypeInfo {
public:
    // The null fields tell three kinds apart: a base has only a type, a field has a name and a
    // type, and a function has a name and print. The array's order must match the order in which
    // Locate fills its places.
    struct Member {
        const char* name;                                   // null for a base, whose members come first
        Type type;                                          // null for a function
        void (*print)(std::string& to, const void* record); // null for a field or a base
    };
    using Locate = void (*)(void* record, void** places); // finds each member that isn't a function
    // A class without the matching functions leaves these null. OwnForm sets write and read
    // together or not at all, so a form that can be written can also be read.
    struct Own {
        std::string (*print)(const void* record) = nullptr;
        Json (*write)(const void* record) = nullptr;
        void (*read)(void* record, const Json& from) = nullptr;
    };

    /// `locate` is null for a class without a description.
    Record(const std::type_info& type, std::span<const Member> members, Locate locate, const Own& own);

    void Print(std::string& to, const void* value) const override;
    Json Write(const void* value) const override;
    void ReadForm(void* value, const Json& from, const JsonReading& how) const override;

private:
    void PrintMembers(std::string& to, const void* record) const;
    void WriteMembers(Json& to, const void* record) const;
    void ReadMembers(void* record, const Json& from, const JsonReading& how) const;
    bool Has(std::string_view field) const;

    std::span<const Member> _members;
    Locate _locate;
    // A reference, so it needs an object that lasts, such as ownForm<T>; a temporary would be gone
    // after the constructor.
    const Own& _own;
};

/// A std::vector or std::array.
class List final : public TypeInfo {
public:
    struct Elements {
        // Valid only until the list is resized, since a vector may then move its elements. Get the
        // elements again after each Resize.
        void* first;
        std::size_t count;
    };
    using Get = Elements (*)(void* list);
    using Resize = void (*)(void* list, std::size_t count); // null for a list of fixed length

    List(const std::type_info& type, Type element, std::size_t size, Get get, Resize resize);

    void Print(std::string& to, const void* value) const override;
    Json Write(const void* value) const override;
    void ReadForm(void* value, const Json& from, const JsonReading& how) const override;

private:
    void* At(const Elements& elements, std::size_t index) const;

    Type _element;
    // The bytes from one element to the next, which a void pointer can't tell.
    std::size_t _size;
    Get _get;
    Resize _resize;
};

/// A std::map, in documents an object. Keys are text, numbers or enumerations.
class Map final : public TypeInfo {
public:
    // The map's own types are hidden behind these functions. The key and value pointers given to
    // visit point into the map itself, so they hold only while the entry exists.
    struct Access {
        void (*each)(const void* map, const std::function<void(const void* key, const void* value)>& visit);
        void (*clear)(void* map);
        void* (*add)(void* map, const std::function<void(void* key)>& readKey); // gives the new value's place
    };

    Map(const std::type_info& type, Type key, Type value, const Access& access);

    void Print(std::string& to, const void* value) const override;
    Json Write(const void* value) const override;
    void ReadForm(void* value, const Json& from, const JsonReading& how) const override;

private:
    Type _key;
    Type _value;
    Access _access;
};

/// A std::optional or std::shared_ptr. Without a value it is null in documents.
class Holder final : public TypeInfo {
public:
    // get gives null for an empty holder. make puts a fresh default value in place of whatever was
    // held, so nothing of the old value shows through when a document is read.
    struct Access {
        const void* (*get)(const void* holder);
        void* (*make)(void* holder); // gives the new value's place
        void (*clear)(void* holder);
    };

    Holder(const std::type_info& type, Type held, const Access& access);

    void Print(std::string& to, const void* value) const override;
    Json Write(const void* value) const override;
    void ReadForm(void* value, const Json& from, const JsonReading& how) const override;

private:
    Type _held;
    Access _access;
};

/// A shared pointer to the base of a family. Documents name the type that it holds in "$type".
class FamilyHolder final : public TypeInfo {
public:
    // One row for each concrete type of the family. make creates an object of that type, and the
    // place it returns is to be used with the TypeInfo of the same row.
    struct Member {
        Type type;
        void* (*make)(void* holder); // gives the new value's place
    };
    struct Held {
        // The start of the whole object, not of its base part, because the TypeInfo of the
        // concrete type expects that address.
        const void* value; // null when there is none
        const std::type_info* type;
    };
    struct Access {
        Held (*get)(const void* holder);
        void (*clear)(void* holder);
    };

    FamilyHolder(const std::type_info& type, std::span<const Member> members, const Access& access);

    void Print(std::string& to, const void* value) const override;
    Json Write(const void* value) const override;
    void ReadForm(void* value, const Json& from, const JsonReading& how) const override;

private:
    const TypeInfo* TypeOfHeld(const Held& held) const; // null when the type is no member of the family

    std::span<const Member> _members;
    Access _access;
};

// Looks for the function that Boost's describe macros declare. It is found through the argument's
// type, and since a Derived** doesn't convert to Base**, a class doesn't count as described merely
// because its base is.
template <class T>
concept Described = requires(T** type) { boost_public_member_descriptor_fn(type); };
template <class T>
concept HasText = requires(const T& value) { std::string(value.ToText()); };
// Parse counts only together with ToText, because OwnForm uses the pair for writing and reading.
template <class T>
concept HasParse = HasText<T> && requires(std::string_view text) { T(T::Parse(text)); };
// Both directions are required; a class with ToJson alone doesn't qualify.
template <class T>
concept HasJson = requires(const T& value, const Json& from) { Json(value.ToJson()), T(T::FromJson(from)); };

// Chooses how a class is written by the functions it has. ToJson with FromJson wins over ToText
// with Parse, so a class with all four prints as text but is stored as JSON. With ToText alone
// only print is set, and write and read stay null.
template <class T>
constexpr Record::Own OwnForm()
{
    Record::Own own;
    if constexpr (HasText<T>)
        own.print = [](const void* value) { return std::string(static_cast<const T*>(value)->ToText()); };
    if constexpr (HasJson<T>) {
        own.write = [](const void* value) { return Json(static_cast<const T*>(value)->ToJson()); };
        own.read = [](void* value, const Json& from) { *static_cast<T*>(value) = T::FromJson(from); };
    } else if constexpr (HasParse<T>) {
        own.write = [](const void* value) { return Json(static_cast<const T*>(value)->ToText()); };
        own.read = [](void* value, const Json& from) { *static_cast<T*>(value) = T::Parse(from.AsString()); };
    }
    return own;
}

template <class T, auto Function>
void PrintResult(std::string& to, const void* record)
{
    // The described function must be const, take no arguments and return a value. The result's
    // type is const here, which TypeOf strips.
    const auto result = (static_cast<const T*>(record)->*Function)();
    TypeOf<decltype(result)>().Print(to, &result);
}

// For a member function F is a function type, which gives null. For a field the address of
// TypeOf<F> is taken without calling it, so building the table creates no other TypeInfo.
template <class Owner, class F>
constexpr Type FieldType(F Owner::*) // `Owner` may be a base
{
    if constexpr (std::is_function_v<F>)
        return nullptr;
    else
        return &TypeOf<F>;
}

// The function is a template argument, so each one gets a PrintResult of its own that fits the
// plain pointer in Record::Member. For fields the result is nullptr, which that pointer accepts
// too.
template <class T, auto Pointer>
constexpr auto FunctionPrint()
{
    if constexpr (std::is_member_function_pointer_v<decltype(Pointer)>)
        return &PrintResult<T, Pointer>;
    else
        return nullptr;
}

// Gives null for a function, so that it still takes up a place and the later members keep their
// indexes.
template <class T, class Owner, class F>
void* PlaceOf(T& record, F Owner::* member)
{
    if constexpr (std::is_function_v<F>)
        return nullptr;
    else
        return &(record.*member);
}

/// The tables of one record, from the lists that its description gives.
template <class T, class Bases, class Members>
struct Table;

// Takes Boost's two lists apart into one array, bases first and then members, and pairs it with a
// function that finds the same entries in a given record.
template <class T, template <class...> class L, class... Base, class... Member>
struct Table<T, L<Base...>, L<Member...>> {
    static_assert((Described<typename Base::type> && ...), "Describe the bases too.");

    static constexpr std::array<Record::Member, sizeof...(Base) + sizeof...(Member)> members{
        {{nullptr, &TypeOf<typename Base::type>, nullptr}...,
         {Member::name, FieldType(Member::pointer), FunctionPrint<T, Member::pointer>()}...}};

    // The caller must provide one place for each entry of `members`. The comma folds run from left
    // to right, so places[i] belongs to members[i]. The cast to a base adjusts the address where
    // needed: a second base usually doesn't start where the record does.
    static void Locate(void* at, void** places)
    {
        T& record = *static_cast<T*>(at);
        ((*places++ = static_cast<typename Base::type*>(&record)), ...);
        ((*places++ = PlaceOf(record, Member::pointer)), ...);
    }
};

template <class E, template <class...> class L, class... Member>
constexpr std::array<Enumeration::Member, sizeof...(Member)> MembersOf(L<Member...>)
{
    return {{{Member::name, static_cast<std::int64_t>(Member::value)}...}};
}

// A variable with static storage, because Record keeps only a reference to it.
template <class T>
inline constexpr Record::Own ownForm = OwnForm<T>();

// The general case: enumerations, described classes and all types without a specialization below.
// A std::map with a comparator of its own, for example, doesn't match the specialization for maps
// and ends up here.
template <class T>
struct Form {
    static auto Make()
    {
        if constexpr (std::is_enum_v<T>) {
            static_assert(boost::describe::has_describe_enumerators<T>::value,
                          "Include the header that describes the enumeration: else it has no names.");
            // Static, so that the array outlives this call; Enumeration keeps just a span of it.
            static constexpr auto members = MembersOf<T>(boost::describe::describe_enumerators<T>());
            return Enumeration(typeid(T), TypeOf<std::underlying_type_t<T>>(), members, IsFlags<T>);
        } else if constexpr (Described<T>) {
            // Boost's describe_members gives the same list, but takes much longer to compile.
            using Tables = Table<T, decltype(boost_base_descriptor_fn(static_cast<T**>(nullptr))),
                                 decltype(boost_public_member_descriptor_fn(static_cast<T**>(nullptr)))>;
            return Record(typeid(T), Tables::members, &Tables::Locate, ownForm<T>);
        } else {
            // No members and no way to locate any: such a type has only the functions that OwnForm
            // found, and possibly none.
            return Record(typeid(T), {}, nullptr, ownForm<T>);
        }
    }
};

template <class L>
List::Elements ElementsOf(void* list)
{
    return {static_cast<L*>(list)->data(), static_cast<L*>(list)->size()};
}

template <class L>
void ResizeList(void* list, std::size_t count)
{
    // Keeps the elements that still fit and adds default ones, so growing from 3 to 5 leaves three
    // old values in place. Elements need a default constructor.
    static_cast<L*>(list)->resize(count);
}

template <class E>
struct Form<std::vector<E>> {
    using L = std::vector<E>;
    static List Make() { return {typeid(L), &TypeOf<E>, sizeof(E), &ElementsOf<L>, &ResizeList<L>}; }
};

template <class E, std::size_t Size>
struct Form<std::array<E, Size>> {
    using L = std::array<E, Size>;
    // The type fixes the length, so there is no resize function.
    static List Make() { return {typeid(L), &TypeOf<E>, sizeof(E), &ElementsOf<L>, nullptr}; }
};

template <class K, class V>
struct Form<std::map<K, V>> {
    using M = std::map<K, V>;
    static Map Make()
    {
        return {typeid(M),
                &TypeOf<K>,
                &TypeOf<V>,
                {[](const void* map, const std::function<void(const void*, const void*)>& visit) {
                     // Visits in the order of the keys, so the same map gives the same sequence
                     // each time.
                     for (const auto& [key, value] : *static_cast<const M*>(map))
                         visit(&key, &value);
                 },
                 [](void* map) { static_cast<M*>(map)->clear(); },
                 [](void* map, const std::function<void(void*)>& readKey) -> void* {
                     // The key is made empty, filled by the caller and only then inserted, because
                     // a key inside a map can't be changed. If readKey throws, the map stays as it
                     // was.
                     K key{};
                     readKey(&key);
                     // A key that is there already gives the place of its present value, not a new
                     // one. The place stays valid while other entries are added, since a map
                     // doesn't move its values.
                     return &(*static_cast<M*>(map))[std::move(key)];
                 }}};
    }
};

template <class T>
struct Form<std::optional<T>> {
    using H = std::optional<T>;
    static Holder Make()
    {
        return {typeid(H),
                &TypeOf<T>,
                {[](const void* holder) -> const void* {
                     const H& held = *static_cast<const H*>(holder);
                     // Null stands for an empty optional; otherwise this is the address of the
                     // value inside the optional itself.
                     return held ? &*held : nullptr;
                 },
                 [](void* holder) -> void* { return &static_cast<H*>(holder)->emplace(); },
                 [](void* holder) { static_cast<H*>(holder)->reset(); }}};
    }
};

// Pointers to const are handled too: the object is made as a plain Value, can be filled through
// the returned place, and is only seen as const through the holder.
template <class T>
struct Form<std::shared_ptr<T>> {
    using H = std::shared_ptr<T>;
    using Value = std::remove_const_t<T>;

    static void Clear(void* holder) { static_cast<H*>(holder)->reset(); }

    static auto Make()
    {
        // sizeof works only on a complete type, so this asks whether FamilyOf is defined for
        // Value. That definition must be visible wherever this template is used, else the pointer
        // is treated as a plain Holder.
        if constexpr (requires { sizeof(FamilyOf<Value>); }) {
            static constexpr auto members = FamilyOf<Value>::template MembersIn<H>();
            return FamilyHolder(typeid(H), members,
                                {[](const void* holder) -> FamilyHolder::Held {
                                     const H& held = *static_cast<const H*>(holder);
                                     // Must come first, since typeid of an object behind a null
                                     // pointer throws.
                                     if (!held)
                                         return {nullptr, nullptr};
                                     // Both operators look at the real object behind the base
                                     // pointer, which needs a base with a virtual function. The
                                     // cast to void gives the start of that object, as
                                     // FamilyHolder::Held needs it.
                                     return {dynamic_cast<const void*>(held.get()), &typeid(*held)};
                                 },
                                 &Clear});
        } else {
            return Holder(typeid(H), &TypeOf<T>,
                          {[](const void* holder) -> const void* { return static_cast<const H*>(holder)->get(); },
                           [](void* holder) -> void* {
                               // A new object replaces the pointer instead of changing the old
                               // object, so other owners of the old one don't see what is read.
                               auto made = std::make_shared<Value>();
                               // Taken before the move, which leaves `made` empty.
                               void* const place = made.get();
                               *static_cast<H*>(holder) = std::move(made);
                               return place;
                           },
                           &Clear});
        }
    }
};

} // namespace Forms

// Lists the concrete types of one base. Each needs a default constructor, and MembersIn makes a
// row for each in the order given here.
template <class Base, class... Members>
struct Family {
    template <class H>
    static constexpr std::array<Forms::FamilyHolder::Member, sizeof...(Members)> MembersIn()
    {
        return {{{&TypeOf<Members>, [](void* holder) -> void* {
                      auto made = std::make_unique<Members>();
                      // Taken while the pointer still has the concrete type; after the conversion
                      // to Base the address may differ.
                      void* const place = made.get();
                      *static_cast<H*>(holder) = std::unique_ptr<Base>(std::move(made));
                      return place;
                  }}...}};
    }
};

template <class T>
const TypeInfo& TypeOf()
{
    // A const type shares the object of the plain one, so there is one TypeInfo for both.
    if constexpr (std::is_const_v<T>) {
        return TypeOf<std::remove_const_t<T>>();
    } else {
        // Made on the first call and kept to the program's end, so references to it stay valid.
        // The language makes this safe when several threads call at once.
        static const auto info = Forms::Form<T>::Make();
        return info;
    }
}

// All other types are made of these.
// clang-format off
template <> const TypeInfo& TypeOf<bool>();
// Explicit specializations must be declared before their first use; otherwise the template above
// would try to make a Form for a plain number.
template <> const TypeInfo& TypeOf<signed char>();
template <> const TypeInfo& TypeOf<unsigned char>();
template <> const TypeInfo& TypeOf<short>();
template <> const TypeInfo& TypeOf<unsigned short>();
template <> const TypeInfo& TypeOf<int>();
template <> const TypeInfo& TypeOf<unsigned>();
template <> const TypeInfo& TypeOf<long>();
template <> const TypeInfo& TypeOf<unsigned long>();
// long and long long are separate types even where they have the same size. Listing both lets
// std::int64_t and std::size_t work whichever type the platform uses for them.
template <> const TypeInfo& TypeOf<long long>();
template <> const TypeInfo& TypeOf<unsigned long long>();
template <> const TypeInfo& TypeOf<float>();
template <> const TypeInfo& TypeOf<double>();
// char is a type apart from signed char and unsigned char, so it needs its own line.
template <> const TypeInfo& TypeOf<char>();
template <> const TypeInfo& TypeOf<char32_t>();
template <> const TypeInfo& TypeOf<std::string>();
template <> const TypeInfo& TypeOf<Data>();
// This vector packs its values as bits and has no data(), so ElementsOf can't serve it.
template <> const TypeInfo& TypeOf<std::vector<bool>>();
// clang-format on

} // namespace Quillmere
