/*
 * Turns values into text and JSON and back, through one TypeInfo object per type that works on
 * untyped pointers. Print appends readable text, Write makes a document value, and Read fills an
 * existing value, by a form from JsonReading if one is set for the type and else by ReadForm.
 * Lists, maps, records and holders call the TypeInfo of their parts, so nested values are handled
 * by recursion. A Serialization error gains the path to the part that failed while it climbs back
 * through these calls.
 */
#include "engine/base/Records.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

#include <charconv>
#include <cstdlib>
#include <cxxabi.h>
#include <mutex>

namespace Quillmere {

namespace {
/// A type's name without namespaces and outer classes, also in template arguments.
std::string ShortName(const std::type_info& type)
{
    // The demangled name is allocated with malloc, hence std::free. It is null on failure, and
    // then the mangled name has to do.
    const std::unique_ptr<char, decltype(&std::free)> full(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                           &std::free);
    if (!full)
        return type.name();
    std::string name;
    std::vector<std::size_t> starts{0}; // where the name of the present type begins, and those of the types around it
    for (const char* next = full.get(); *next; next++) {
        if (next[0] == ':' && next[1] == ':') {
            // Cuts off the qualifier just copied. A::B<C::D, E::F> becomes B<D, F>: A is cut back
            // to position 0, C to 2, behind the '<', and E to 5, behind the comma and blank.
            name.resize(starts.back());
            next++;
            continue;
        }
        name += *next;
        // After a '>' the enclosing start counts again, so A<B>::C is cut back to 0 and leaves C.
        // The outermost start stays even when a '>' has no partner.
        if (*next == '<')
            starts.push_back(name.size());
        else if (*next == '>' && starts.size() > 1)
            starts.pop_back();
        else if (name.ends_with(", "))
            starts.back() = name.size();
    }
    return name;
}

/// Keeps a name as long as the program runs.
std::string_view Kept(std::string name)
{
    // Guards the set when two threads make the TypeInfo of different types at once. Elements of a
    // std::set don't move, so the views handed out stay valid while names are added, and equal
    // names share one entry.
    static std::mutex oneAtATime;
    static std::set<std::string> names;
    const std::scoped_lock lock(oneAtATime);
    return *names.insert(std::move(name)).first;
}

/// Reads a part of a document. Puts the part's name before the text of an error.
template <class Part, class Name>
void Within(Part part, Name name)
{
    // Each level puts its own name in front: "[3]: text" inside Save.Items becomes "Save.Items[3]:
    // text", because a text that begins with '[' gets no colon. The name is a function so that it
    // is only built on failure. The cause is handed on, or the new error would lose it.
    try {
        part();
    } catch (const Errors::Serialization& error) {
        const std::string_view text = error.what();
        throw Errors::Serialization(fmt::format("{}{}{}", name(), text.starts_with('[') ? "" : ": ", text),
                                    error.Cause());
    }
}

bool IsNull(const Json& value)
{
    return value.Is() == Json::Kind::Null;
}

// Integers and floating-point numbers. A document's Integer is a signed 64-bit number, so an
// unsigned value above that range is written as a string of digits, which ReadForm takes back for
// 8-byte unsigned types.
template <class T>
class Number final : public TypeInfo {
public:
    Number() : TypeInfo(typeid(T)) {}

    void Print(std::string& to, const void* value) const override
    {
        fmt::format_to(std::back_inserter(to), "{}", *static_cast<const T*>(value));
    }
    Json Write(const void* value) const override
    {
        const T number = *static_cast<const T*>(value);
        if constexpr (std::is_integral_v<T>) {
            if (!std::in_range<std::int64_t>(number))
                return fmt::to_string(number); // too large for an Integer of a document
        }
        return number;
    }
    void ReadForm(void* value, const Json& from, const JsonReading&) const override
    {
        if constexpr (std::is_unsigned_v<T> && sizeof(T) == 8) {
            if (from.Is() == Json::Kind::String) {
                const std::string& digits = from.AsString();
                const char* const end = digits.data() + digits.size();
                // Compares both the end and the error code: the whole string must be used up
                // without an error. "12x", "-1", the empty string and a number too large for the
                // type are all refused.
                if (std::from_chars(digits.data(), end, *static_cast<T*>(value)) != std::from_chars_result{end, {}})
                    throw Errors::Serialization(fmt::format("'{}' is no number.", digits));
                return;
            }
        }
        if constexpr (std::is_integral_v<T>) {
            const std::int64_t number = from.AsInteger();
            // std::in_range compares by value, so -1 isn't mistaken for a large unsigned number.
            // The check must come before the cast, which would silently wrap: 300 would become 44
            // in an unsigned char.
            if (!std::in_range<T>(number))
                throw Errors::Serialization(fmt::format("{} is not between {} and {}.", number,
                                                        std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
            *static_cast<T*>(value) = static_cast<T>(number);
        } else {
            const double number = from.AsNumber();
            // Checked before the cast, which is undefined for a double beyond the range of float:
            // 1e39 is refused for a float, and infinity for both types.
            if (std::abs(number) > std::numeric_limits<T>::max())
                throw Errors::Serialization(fmt::format("{} is too large.", number));
            *static_cast<T*>(value) = static_cast<T>(number);
        }
    }
};

class Boolean final : public TypeInfo {
public:
    Boolean() : TypeInfo(typeid(bool)) {}

    void Print(std::string& to, const void* value) const override
    {
        to += *static_cast<const bool*>(value) ? "True" : "False";
    }
    Json Write(const void* value) const override { return *static_cast<const bool*>(value); }
    void ReadForm(void* value, const Json& from, const JsonReading&) const override
    {
        *static_cast<bool*>(value) = from.AsBoolean();
    }
};

// One code point, which documents hold as a string of one letter.
template <class T>
class Letter final : public TypeInfo {
public:
    Letter() : TypeInfo(typeid(T)) {}

    void Print(std::string& to, const void* value) const override
    {
        AppendUtf8(to, static_cast<char32_t>(*static_cast<const T*>(value)));
    }
    // Text is the method of TypeInfo here, which calls Print, so the document gets the same UTF-8
    // as the printed form.
    Json Write(const void* value) const override { return Text(value); }
    void ReadForm(void* value, const Json& from, const JsonReading&) const override
    {
        // A char is one byte, and in UTF-8 only letters up to 0x7F fit into one.
        constexpr char32_t highest = sizeof(T) == 1 ? 0x7F : 0x10FFFF;
        // Counts code points rather than bytes, so a letter of several bytes is still one letter.
        // Both the empty string and a longer one are refused.
        const std::u32string letters = CodePoints(from.AsString());
        if (letters.size() != 1 || letters[0] > highest)
            throw Errors::Serialization(fmt::format("'{}' is not one letter.", from.AsString()));
        *static_cast<T*>(value) = static_cast<T>(letters[0]);
    }
};

class Text final : public TypeInfo {
public:
    Text() : TypeInfo(typeid(std::string)) {}

    void Print(std::string& to, const void* value) const override { to += *static_cast<const std::string*>(value); }
    Json Write(const void* value) const override { return *static_cast<const std::string*>(value); }
    // Null reads as the empty string, so an old text doesn't survive it.
    void ReadForm(void* value, const Json& from, const JsonReading&) const override
    {
        *static_cast<std::string*>(value) = IsNull(from) ? std::string() : from.AsString();
    }
};

// The most bytes, or elements of a list or map, that Print shows before an ellipsis. Write isn't
// bound by it, so documents stay complete.
constexpr std::size_t MostPrinted = 64;

// Raw bytes, as two hexadecimal digits each, the high half first.
class Bytes final : public TypeInfo {
public:
    Bytes() : TypeInfo(typeid(Data)) {}

    void Print(std::string& to, const void* value) const override
    {
        const std::span<const std::byte> bytes = *static_cast<const Data*>(value);
        to += Hexadecimal(bytes.first(std::min(bytes.size(), MostPrinted)));
        if (bytes.size() > MostPrinted)
            to += "…";
    }
    Json Write(const void* value) const override { return Hexadecimal(*static_cast<const Data*>(value)); }
    void ReadForm(void* value, const Json& from, const JsonReading&) const override
    {
        const std::string_view digits = IsNull(from) ? std::string_view() : from.AsString();
        // Built aside and moved into the value at the end, so wrong digits leave the old bytes as
        // they were. The division rounds down, which keeps the loop from reading past an odd last
        // digit.
        Data bytes(digits.size() / 2);
        for (std::size_t i = 0; i < bytes.size(); i++) {
            const char* const pair = digits.data() + 2 * i;
            std::uint8_t byte = 0;
            // from_chars stops at the first letter that is no hexadecimal digit, so only two good
            // digits bring it to the end of the pair. For "4G" it stops behind the 4.
            if (std::from_chars(pair, pair + 2, byte, 16).ptr != pair + 2)
                throw Errors::Serialization("Expected hexadecimal digits.");
            bytes[i] = std::byte(byte);
        }
        // For "ABC" the loop has read AB only, and the C left over is refused here.
        if (digits.size() % 2 != 0)
            throw Errors::Serialization("Expected an even number of hexadecimal digits.");
        *static_cast<Data*>(value) = std::move(bytes);
    }

private:
    static std::string Hexadecimal(std::span<const std::byte> bytes)
    {
        std::string text;
        text.reserve(2 * bytes.size());
        for (const std::byte byte : bytes)
            text.append({"0123456789ABCDEF"[std::to_integer<int>(byte >> 4)],
                         "0123456789ABCDEF"[std::to_integer<int>(byte & std::byte(15))]});
        return text;
    }
};

/// Adds the comma between two elements of a printed list. False when no more are printed.
bool Separate(std::string& to, std::size_t index)
{
    // At index 64 both the comma and the ellipsis are added, so a longer list ends in ", …", and
    // the result tells the caller to stop.
    if (index > 0)
        to += ", ";
    if (index >= MostPrinted)
        to += "…";
    return index < MostPrinted;
}

/// std::vector<bool>, the one list whose elements have no address.
class Booleans final : public TypeInfo {
public:
    Booleans() : TypeInfo(typeid(std::vector<bool>)) {}

    void Print(std::string& to, const void* value) const override
    {
        to += '[';
        const auto& list = *static_cast<const std::vector<bool>*>(value);
        // The count is tested first, so a list of exactly 64 elements gets no ellipsis.
        for (std::size_t i = 0; i < list.size() && Separate(to, i); i++)
            to += list[i] ? "True" : "False";
        to += ']';
    }
    Json Write(const void* value) const override
    {
        Json array = Json::Array();
        for (const bool element : *static_cast<const std::vector<bool>*>(value))
            array.Items().push_back(element);
        return array;
    }
    void ReadForm(void* value, const Json& from, const JsonReading&) const override
    {
        // Filled aside, so an error midway leaves the old list untouched.
        std::vector<bool> list;
        if (!IsNull(from)) {
            for (const Json& element : from.Items())
                list.push_back(element.AsBoolean());
        }
        *static_cast<std::vector<bool>*>(value) = std::move(list);
    }
};

template <class Form>
const TypeInfo& Only()
{
    // One object for each form, made at first use; C++ lets only one thread make it. Its address
    // stands for the type: TypeInfo::Read looks up forms by it.
    static const Form info;
    return info;
}
} // namespace

// clang-format off
template <> const TypeInfo& TypeOf<bool>() { return Only<Boolean>(); }
template <> const TypeInfo& TypeOf<signed char>() { return Only<Number<signed char>>(); }
template <> const TypeInfo& TypeOf<unsigned char>() { return Only<Number<unsigned char>>(); }
template <> const TypeInfo& TypeOf<short>() { return Only<Number<short>>(); }
template <> const TypeInfo& TypeOf<unsigned short>() { return Only<Number<unsigned short>>(); }
template <> const TypeInfo& TypeOf<int>() { return Only<Number<int>>(); }
template <> const TypeInfo& TypeOf<unsigned>() { return Only<Number<unsigned>>(); }
// long and long long are different types even where their widths agree, so each needs its own
// entry.
template <> const TypeInfo& TypeOf<long>() { return Only<Number<long>>(); }
template <> const TypeInfo& TypeOf<unsigned long>() { return Only<Number<unsigned long>>(); }
template <> const TypeInfo& TypeOf<long long>() { return Only<Number<long long>>(); }
template <> const TypeInfo& TypeOf<unsigned long long>() { return Only<Number<unsigned long long>>(); }
template <> const TypeInfo& TypeOf<float>() { return Only<Number<float>>(); }
template <> const TypeInfo& TypeOf<double>() { return Only<Number<double>>(); }
// Plain char is a letter, while signed char and unsigned char above are numbers.
template <> const TypeInfo& TypeOf<char>() { return Only<Letter<char>>(); }
template <> const TypeInfo& TypeOf<char32_t>() { return Only<Letter<char32_t>>(); }
template <> const TypeInfo& TypeOf<std::string>() { return Only<Text>(); }
template <> const TypeInfo& TypeOf<Data>() { return Only<Bytes>(); }
template <> const TypeInfo& TypeOf<std::vector<bool>>() { return Only<Booleans>(); }
// clang-format on

TypeInfo::TypeInfo(const std::type_info& type) : name(Kept(ShortName(type))), index(type) {}

// Print into a fresh string. Letters and the keys of maps are written to documents by it.
std::string TypeInfo::Text(const void* value) const
{
    std::string text;
    Print(text, value);
    return text;
}

// The fallback for types that don't say how to print: just the type's name.
void TypeInfo::Print(std::string& to, const void*) const
{
    to += name;
}

// The fallback for types without a document form. Record also calls it when it has neither a write
// function nor members to locate.
Json TypeInfo::Write(const void*) const
{
    throw Errors::NotSupported(fmt::format("{} has no form in documents.", name));
}

// Parents must read their parts through this method rather than ReadForm, or a form set for the
// part's type in JsonReading would be passed over.
void TypeInfo::Read(void* value, const Json& from, const JsonReading& how) const
{
    if (const auto form = how.forms.find(this); form != how.forms.end())
        form->second(value, from);
    else
        ReadForm(value, from, how);
}

void TypeInfo::ReadForm(void*, const Json&, const JsonReading&) const
{
    throw Errors::NotSupported(fmt::format("{} has no form in documents.", name));
}

namespace Forms {

Enumeration::Enumeration(const std::type_info& type, const TypeInfo& number, std::span<const Member> members,
                         bool isFlags)
    : TypeInfo(type), _number(number), _members(members), _isFlags(isFlags)
{
}

// Prints the name of an exact match, else the named parts of a set of flags, else the plain
// number. Of two members with the same value, the first gives the name.
void Enumeration::Print(std::string& to, const void* value) const
{
    const std::int64_t number = _number.Write(value).AsInteger();
    if (const auto member = std::ranges::find(_members, number, &Member::value); member != _members.end()) {
        to += member->name;
        return;
    }
    // Whether bits holds all of part. Zero is left out, as it would be a part of every number.
    const auto has = [](std::int64_t bits, std::int64_t part) { return part != 0 && (part & ~bits) == 0; };
    std::string names;
    std::int64_t rest = number;
    for (const Member& member : _members) {
        // Finds a larger named member within the number that covers this one, which then isn't
        // listed. With A = 1, B = 2, AB = 3 and C = 4, the number 7 prints as "AB, C": A and B are
        // covered by AB.
        const auto isMore = [&](const Member& other) {
            return other.value != member.value && has(number, other.value) && has(other.value, member.value);
        };
        if (_isFlags && has(number, member.value) && std::ranges::none_of(_members, isMore)) {
            names.append(names.empty() ? "" : ", ").append(member.name);
            rest &= ~member.value;
        }
    }
    // What is left in rest has no name. With A = 1 and no member for 8, the number 9 prints as 9,
    // since A alone would hide a bit. Without flags no names are gathered, so this prints the
    // number too.
    if (names.empty() || rest != 0)
        _number.Print(to, value);
    else
        to += names;
}

Json Enumeration::Write(const void* value) const
{
    return _number.Write(value);
}

// A string is looked up as names. A number goes on to _number, which checks its range but asks for
// no name, so combinations that Write put out as numbers can be read back.
void Enumeration::ReadForm(void* value, const Json& from, const JsonReading& how) const
{
    _number.Read(value, from.Is() == Json::Kind::String ? Json(ValueOf(from.AsString())) : from, how);
}

// Reads one name or, for flags, names divided by commas, whose values are joined: with A = 1 and C
// = 4, "A, c" gives 5. One unknown name refuses the whole text.
std::int64_t Enumeration::ValueOf(std::string_view names) const
{
    std::int64_t value = 0;
    while (true) {
        const std::size_t comma = _isFlags ? names.find(',') : names.npos;
        std::string_view one = names.substr(0, comma);
        // Trims blanks on both sides. For nothing but blanks the first search gives npos, which
        // min limits to the length; the second gives npos as well, and npos + 1 wraps to 0, which
        // leaves an empty name.
        one.remove_prefix(std::min(one.find_first_not_of(' '), one.size()));
        one = one.substr(0, one.find_last_not_of(' ') + 1);
        const auto member =
            std::ranges::find_if(_members, [&](const Member& m) { return SameIgnoringCase(m.name, one); });
        if (member == _members.end())
            throw Errors::Serialization(fmt::format("'{}' is no {}.", one, name));
        value |= member->value;
        if (comma == names.npos)
            return value;
        names.remove_prefix(comma + 1);
    }
}

// A type with named members, or one that brings its own functions. The locate function fills in
// the address of each member by index; when it is null, the members can't be reached, and only the
// type's own functions or the fallbacks are left.
Record::Record(const std::type_info& type, std::span<const Member> members, Locate locate, const Own& own)
    : TypeInfo(type), _members(members), _locate(locate), _own(own)
{
}

// The type's own function comes first. With members, the result looks like "Point { X = 1, Y = 2
// }".
void Record::Print(std::string& to, const void* value) const
{
    if (_own.print) {
        to += _own.print(value);
    } else if (!_locate) {
        to += name;
    } else {
        to.append(name).append(" {");
        // Tells whether members were added. Without any, there is no comma to cut, and the brace
        // must stay: "Empty { }".
        const std::size_t start = to.size();
        PrintMembers(to, value);
        if (to.size() > start)
            to.pop_back(); // the last comma
        to += " }";
    }
}

// Adds " Name = value," for each member and leaves the last comma to Print, because a nested call
// can't know whether more members follow.
void Record::PrintMembers(std::string& to, const void* record) const
{
    // The locate function isn't told the size of this array, so a record must not have more than
    // MostMembers members.
    std::array<void*, MostMembers> places;
    _locate(const_cast<void*>(record), places.data());
    // Two passes: members read from their place come first, then those with a print function,
    // whatever their order in the list. The function gets the whole record, not a place.
    for (const bool functions : {false, true}) {
        for (std::size_t i = 0; i < _members.size(); i++) {
            const Member& member = _members[i];
            if (functions != (member.print != nullptr))
                continue;
            // A member without a name is a record whose members count as this one's own, so they
            // are added without a name or braces around them. The cast needs its type to be a
            // Record.
            if (!member.name) {
                static_cast<const Record&>(member.type()).PrintMembers(to, places[i]);
                continue;
            }
            to.append(" ").append(member.name).append(" = ");
            if (member.print)
                member.print(to, record);
            else
                member.type().Print(to, places[i]);
            to += ',';
        }
    }
}

Json Record::Write(const void* value) const
{
    if (_own.write)
        return _own.write(value);
    if (!_locate)
        return TypeInfo::Write(value);
    Json object = Json::Object();
    WriteMembers(object, value);
    return object;
}

void Record::WriteMembers(Json& to, const void* record) const
{
    std::array<void*, MostMembers> places;
    _locate(const_cast<void*>(record), places.data());
    for (std::size_t i = 0; i < _members.size(); i++) {
        const Member& member = _members[i];
        // Members of a nameless record land in the same object. A named member without a type is
        // left out: it exists for printing only, and reading skips it too.
        if (!member.name)
            static_cast<const Record&>(member.type()).WriteMembers(to, places[i]);
        else if (member.type)
            to.Members().push_back({member.name, member.type().Write(places[i])});
    }
}

void Record::ReadForm(void* value, const Json& from, const JsonReading& how) const
{
    if (_own.read) {
        try {
            _own.read(value, from);
        } catch (const Errors::Serialization&) {
            // Already an error about the document; the clause below would wrap it a second time.
            throw;
        } catch (const Error& error) { // thrown by a type's own Parse, which knows nothing of documents
            throw Errors::Serialization(error.what(), std::current_exception());
        }
        return;
    }
    if (!_locate)
        return TypeInfo::ReadForm(value, from, how);
    for (const Json::Member& member : from.Members()) { // throws when it is no object
        // Checked once here for the whole object and not in ReadMembers: a nameless record reads
        // from the same object and would refuse the names of the record around it. "$type" is let
        // through because FamilyHolder writes it among the members.
        if (how.refuseUnknownMembers && member.Name != "$type" && !Has(member.Name))
            throw Errors::Serialization(fmt::format("{} has no '{}'.", name, member.Name));
    }
    ReadMembers(value, from, how);
}

// Looks up each member in the document, ignoring case, so the order there doesn't matter. A member
// the document lacks keeps the value it had before.
void Record::ReadMembers(void* record, const Json& from, const JsonReading& how) const
{
    std::array<void*, MostMembers> places;
    _locate(record, places.data());
    for (std::size_t i = 0; i < _members.size(); i++) {
        const Member& member = _members[i];
        if (!member.name)
            static_cast<const Record&>(member.type()).ReadMembers(places[i], from, how);
        else if (const Json* found = member.type ? from.FindIgnoringCase(member.name) : nullptr)
            Within([&] { member.type().Read(places[i], *found, how); },
                   [&] { return fmt::format("{}.{}", name, member.name); });
    }
}

// Follows the same rules as ReadMembers: nameless records are searched too, and a member without a
// type counts as unknown because it can't be read.
bool Record::Has(std::string_view field) const
{
    return std::ranges::any_of(_members, [&](const Member& member) {
        return member.name ? member.type && SameIgnoringCase(member.name, field)
                           : static_cast<const Record&>(member.type()).Has(field);
    });
}

// Any sequence whose elements lie one behind the other. The get function tells where the first is
// and how many there are; without a resize function the length is fixed.
List::List(const std::type_info& type, Type element, std::size_t size, Get get, Resize resize)
    : TypeInfo(type), _element(element), _size(size), _get(get), _resize(resize)
{
}

// The element type is unknown here, so the step is counted in bytes: with elements of 12 bytes,
// index 2 lies 24 bytes behind the first.
void* List::At(const Elements& elements, std::size_t index) const
{
    return static_cast<std::byte*>(elements.first) + index * _size;
}

void List::Print(std::string& to, const void* value) const
{
    const Elements elements = _get(const_cast<void*>(value));
    to += '[';
    for (std::size_t i = 0; i < elements.count && Separate(to, i); i++)
        _element().Print(to, At(elements, i));
    to += ']';
}

Json List::Write(const void* value) const
{
    const Elements elements = _get(const_cast<void*>(value));
    Json array = Json::Array();
    array.Items().reserve(elements.count);
    for (std::size_t i = 0; i < elements.count; i++)
        array.Items().push_back(_element().Write(At(elements, i)));
    return array;
}

void List::ReadForm(void* value, const Json& from, const JsonReading& how) const
{
    static const std::vector<Json> none;
    const std::vector<Json>& items = IsNull(from) ? none : from.Items();
    // Drops the old elements, also for null. An array of fixed length can't be emptied and keeps
    // the elements that the document doesn't reach. Items are read in place, so after an error
    // those before it remain.
    if (_resize)
        _resize(value, 0);
    for (std::size_t i = 0; i < items.size(); i++) {
        if (_resize)
            _resize(value, i + 1); // one by one: a small document may ask for more memory than there is
        // Asked anew for each item, as growing the list may have moved its elements.
        const Elements elements = _get(value);
        if (i == elements.count)
            return; // items beyond the end of an array are ignored
        Within([&] { _element().Read(At(elements, i), items[i], how); }, [&] { return fmt::format("[{}]", i); });
    }
}

Map::Map(const std::type_info& type, Type key, Type value, const Access& access)
    : TypeInfo(type), _key(key), _value(value), _access(access)
{
}

void Map::Print(std::string& to, const void* value) const
{
    std::size_t index = 0;
    to += '{';
    // The callback can't end the walk, so later entries are only counted. Index 64 is still let
    // through to Separate, which adds the ellipsis once; from 65 on nothing is added.
    _access.each(value, [&](const void* key, const void* held) {
        if (index <= MostPrinted && Separate(to, index)) {
            _key().Print(to, key);
            to += " = ";
            _value().Print(to, held);
        }
        index++;
    });
    to += '}';
}

Json Map::Write(const void* value) const
{
    Json object = Json::Object();
    // A document's member names are text, so keys go through Text: the number 5 becomes "5", and
    // an enumeration's key its name.
    _access.each(value, [&](const void* key, const void* held) {
        object.Members().push_back({_key().Text(key), _value().Write(held)});
    });
    return object;
}

void Map::ReadForm(void* value, const Json& from, const JsonReading& how) const
{
    // Cleared before the test for null, so null gives an empty map and old entries don't mix with
    // those read.
    _access.clear(value);
    if (IsNull(from))
        return;
    for (const Json::Member& member : from.Members()) {
        const auto readKey = [&](void* key) {
            std::int64_t number = 0;
            const char* const end = member.Name.data() + member.Name.size();
            const auto [stop, error] = std::from_chars(member.Name.data(), end, number);
            // Writing the key as it stands shows whether its type takes integers. So "12" becomes
            // a number for an int key but stays text for a string key. An enumeration's name and
            // an unsigned number beyond the signed range fail from_chars and go on as strings,
            // which their types can read.
            const bool isNumber = stop == end && error == std::errc() && _key().Write(key).Is() == Json::Kind::Integer;
            _key().Read(key, isNumber ? Json(number) : Json(member.Name), how);
        };
        // The key is read within add, inside this call, so an error in the key also gets the path.
        Within([&] { _value().Read(_access.add(value, readKey), member.Value, how); },
               [&] { return fmt::format("[{}]", member.Name); });
    }
}

// A value that may be absent. Absence is null in a document and prints as nothing.
Holder::Holder(const std::type_info& type, Type held, const Access& access)
    : TypeInfo(type), _held(held), _access(access)
{
}

void Holder::Print(std::string& to, const void* value) const
{
    if (const void* held = _access.get(value))
        _held().Print(to, held);
}

Json Holder::Write(const void* value) const
{
    const void* const held = _access.get(value);
    return held ? _held().Write(held) : Json();
}

void Holder::ReadForm(void* value, const Json& from, const JsonReading& how) const
{
    // Null empties the holder. Otherwise make supplies the place, which the held type then fills.
    if (IsNull(from))
        _access.clear(value);
    else
        _held().Read(_access.make(value), from, how);
}

// Holds a value of one of several listed types, or none. In a document "$type" names the one that
// is held.
FamilyHolder::FamilyHolder(const std::type_info& type, std::span<const Member> members, const Access& access)
    : TypeInfo(type), _members(members), _access(access)
{
}

// Compares types for equality only, so one derived from a listed member isn't found and gives
// null.
const TypeInfo* FamilyHolder::TypeOfHeld(const Held& held) const
{
    const auto member = std::ranges::find_if(_members, [&](const Member& m) { return m.type().index == *held.type; });
    return member != _members.end() ? &member->type() : nullptr;
}

void FamilyHolder::Print(std::string& to, const void* value) const
{
    const Held held = _access.get(value);
    if (!held.value)
        return;
    if (const TypeInfo* type = TypeOfHeld(held))
        type->Print(to, held.value);
    else
        to += ShortName(*held.type);
}

Json FamilyHolder::Write(const void* value) const
{
    const Held held = _access.get(value);
    if (!held.value)
        return {};
    const TypeInfo* const type = TypeOfHeld(held);
    // Print makes do with the bare name, but a document naming a type outside the list would find
    // no member in ReadForm.
    if (!type)
        throw Errors::NotSupported(fmt::format("{} is not in the family.", ShortName(*held.type)));
    Json object = type->Write(held.value);
    // Put in front of the members, so the type is the first thing in the object. The listed types
    // must therefore write objects.
    object.Members().insert(object.Members().begin(), {"$type", type->name});
    return object;
}

void FamilyHolder::ReadForm(void* value, const Json& from, const JsonReading& how) const
{
    if (IsNull(from))
        return _access.clear(value);
    const Json* const type = from.Find("$type");
    if (!type)
        throw Errors::Serialization("'$type' is missing.");
    const std::string_view written = type->AsString();
    // Only what stands before the first comma counts: "Circle, Shapes" asks for Circle. Without a
    // comma, find gives npos and the whole text is taken.
    const std::string_view wanted = written.substr(0, written.find(','));
    // Compares short names without namespaces, so they must differ within a family: of two equal
    // ones, the first would be taken.
    const auto member = std::ranges::find_if(_members, [&](const Member& m) { return m.type().name == wanted; });
    if (member == _members.end())
        throw Errors::NotImplemented(fmt::format("Type binding not implemented for {}", wanted));
    // The value is made first, then filled from the same object that holds "$type".
    member->type().Read(member->make(value), from, how);
}

} // namespace Forms
} // namespace Quillmere
