/*
 * Keeps a document as a tree of values and turns it into text and back. Parse lets the library's
 * parser report to a Builder, which grows the tree from a stack of open containers; Write walks
 * the tree recursively with a Writer. Each Json holds a variant in its own bytes, reached through
 * Held, and the typed readers go through As, which throws when the kind differs. Merge works on
 * finished trees through the public methods.
 */
#include "engine/base/Json.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

#include <charconv>
#include <nlohmann/json.hpp>
#include <unordered_map>

namespace Quillmere {

namespace {
/// Builds the tree from what the library's parser reports.
class Builder final : public nlohmann::json_sax<nlohmann::json> {
public:
    // A negative depth becomes 0 rather than a huge unsigned number. With 0, only a single value
    // that is no container can be parsed.
    explicit Builder(int maxDepth) : _maxDepth(static_cast<std::size_t>(std::max(maxDepth, 0))) {}

    Json TakeRoot() { return std::move(_root); }

    bool null() override { return Put({}); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(std::int64_t value) override { return Put(value); }
    // The parser reports whole numbers without a minus here. Those above the signed 64-bit range
    // become Floats in Json's constructor.
    bool number_unsigned(std::uint64_t value) override { return Put(value); }
    bool number_float(double value, const std::string&) override { return Put(value); }
    bool string(std::string& value) override { return Put(std::move(value)); }
    bool binary(nlohmann::json::binary_t&) override { return false; } // there is none in text
    bool start_object(std::size_t) override { return Open(Json::Object()); }
    bool end_object() override { return Close(); }
    bool start_array(std::size_t) override { return Open(Json::Array()); }
    bool end_array() override { return Close(); }
    bool key(std::string& name) override
    {
        // Kept until the value arrives: the next call of Place moves it into the new member.
        _name = std::move(name);
        return true;
    }
    bool parse_error(std::size_t, const std::string&, const nlohmann::json::exception& error) override
    {
        // The library says "[json.exception.parse_error.101] parse error at line 3, column 7: …"; the rest may be long
        // or broken.
        constexpr std::size_t longest = 300;
        const std::string_view text = error.what();
        throw Errors::Serialization(Utf8(CodePoints(text.substr(text.find("] ") + 2).substr(0, longest))));
    }

private:
    // Puts a value where the parser stands: as the root, as the next item of the innermost open
    // array, or as a member under the last key. Returns the stored value, so that Open can
    // remember its address.
    Json& Place(Json value)
    {
        if (_open.empty())
            return _root = std::move(value);
        Json& parent = *_open.back();
        if (parent.Is() == Json::Kind::Array)
            return parent.Items().emplace_back(std::move(value));
        return parent.Members().emplace_back(std::move(_name), std::move(value)).Value;
    }

    bool Put(Json value)
    {
        Place(std::move(value));
        return true;
    }

    bool Open(Json container)
    {
        // Checked before the container is added: with a limit of 64, the 65th level throws. This
        // also bounds the recursion of Write and of the destructor for parsed documents.
        if (_open.size() >= _maxDepth)
            throw Errors::Serialization(fmt::format("More than {} levels of nesting.", _maxDepth));
        _open.push_back(&Place(std::move(container))); // its address stays: the parent doesn't grow meanwhile
        return true;
    }

    bool Close()
    {
        _open.pop_back();
        return true;
    }

    std::size_t _maxDepth;
    Json _root;
    std::vector<Json*> _open;
    std::string _name;
};

class Writer {
public:
    explicit Writer(bool indented) : _indented(indented) {}

    std::string TakeText() { return std::move(_text); }

    void Write(const Json& value)
    {
        switch (value.Is()) {
        case Json::Kind::Null:
            _text += "null";
            break;
        case Json::Kind::Boolean:
            _text += value.AsBoolean() ? "true" : "false";
            break;
        case Json::Kind::Integer:
            fmt::format_to(std::back_inserter(_text), "{}", value.AsInteger());
            break;
        case Json::Kind::Float:
            Write(value.AsNumber());
            break;
        case Json::Kind::String:
            Write(value.AsString());
            break;
        case Json::Kind::Array:
            WriteAll('[', value.Items(), ']', [this](const Json& item) { Write(item); });
            break;
        case Json::Kind::Object:
            WriteAll('{', value.Members(), '}', [this](const Json::Member& member) {
                Write(member.Name);
                _text += _indented ? ": " : ":";
                Write(member.Value);
            });
            break;
        }
    }

private:
    template <class T, class F>
    void WriteAll(char open, const std::vector<T>& parts, char close, F write)
    {
        _text += open;
        _level++;
        for (std::size_t i = 0; i < parts.size(); i++) {
            if (i > 0)
                _text += ',';
            BreakLine();
            write(parts[i]);
        }
        // Lowered before the last break, so that the closing bracket lines up with the line that
        // opened it. An empty container stays on one line, as [] or {}.
        _level--;
        if (!parts.empty())
            BreakLine();
        _text += close;
    }

    void BreakLine()
    {
        if (_indented)
            _text.append(1, '\n').append(2 * _level, ' ');
    }

    void Write(double number)
    {
        // JSON has no spelling for NaN or infinity.
        if (!std::isfinite(number))
            throw Errors::Serialization(fmt::format("{} has no form in a document.", number));
        char digits[32];
        // Without a precision, to_chars gives the shortest digits that read back as the same
        // double, at most 24 characters. 1.0 comes out as "1" and gets its ".0" below, while 1e+20
        // stays as it is.
        const char* end = std::to_chars(std::begin(digits), std::end(digits), number).ptr;
        const std::string_view shortest(digits, end);
        _text += shortest;
        if (shortest.find_first_of(".e") == shortest.npos)
            _text += ".0"; // so that it reads back as a Float
    }

    void Write(const std::string& text)
    {
        // Text of ASCII alone needs no trip through code points, which is there for text that may
        // not be valid UTF-8.
        const bool isPlain = std::all_of(text.begin(), text.end(), [](char c) { return (c & 0x80) == 0; });
        _text += '"';
        for (const char c : isPlain ? text : Utf8(CodePoints(text))) {
            constexpr std::string_view special = "\"\\\b\f\n\r\t";
            // The two strings match by position: a line feed is at 4 in `special`, and 4 in the
            // other is n.
            if (const std::size_t which = special.find(c); which != special.npos)
                _text.append(1, '\\').append(1, "\"\\bfnrt"[which]);
            else if (static_cast<unsigned char>(c) < ' ')
                fmt::format_to(std::back_inserter(_text), "\\u{:04x}", c);
            else
                _text += c;
        }
        _text += '"';
    }

    bool _indented;
    std::size_t _level = 0;
    std::string _text;
};

bool IsContainer(const Json& value)
{
    return value.Is() == Json::Kind::Array || value.Is() == Json::Kind::Object;
}
} // namespace

Json Json::Parse(std::string_view text, int maxDepth)
{
    if (text.find('\0') != text.npos) // the library takes it for the end
        throw Errors::Serialization("A zero byte in the text.");
    Builder builder(maxDepth);
    // The result can be ignored: parse_error throws instead of returning false, and the other
    // callbacks used for text return true.
    nlohmann::json::sax_parse(text, &builder);
    return builder.TakeRoot();
}

std::string Json::Write(bool indented) const
{
    Writer writer(indented);
    writer.Write(*this);
    return writer.TakeText();
}

/// The types stand in the order of Kind.
struct Json::Value
    : std::variant<std::monostate, bool, std::int64_t, double, std::string, std::vector<Json>, std::vector<Member>> {
    using variant::variant;
    using variant::operator=;
};

Json::Value& Json::Held()
{
    // The bytes hold a Value from each constructor until the destructor. launder is needed because
    // a pointer to the bytes isn't by itself a pointer to the object made in them.
    return *std::launder(reinterpret_cast<Value*>(_place));
}

const Json::Value& Json::Held() const
{
    return *std::launder(reinterpret_cast<const Value*>(_place));
}

Json::Kind Json::Is() const
{
    // Works only while the variant's types and Kind have the same order; a new kind must go to the
    // same position in both, and in NameOf.
    return static_cast<Kind>(Held().index());
}

Json Json::Array(std::vector<Json> items)
{
    Json array;
    array.Held() = std::move(items);
    return array;
}

Json Json::Object()
{
    Json object;
    object.Held() = std::vector<Member>();
    return object;
}

Json::Json()
{
    // The header reserves the bytes without knowing Value. Where a standard library's variant has
    // another size, compiling stops here, and _place in the header has to change.
    static_assert(sizeof(Value) == sizeof _place && alignof(Value) <= alignof(Json));
    new (_place) Value;
}

Json::~Json()
{
    Held().~Value();
}

Json::Json(const Json& other)
{
    new (_place) Value(other.Held());
}

Json::Json(Json&& other) noexcept
{
    // The source keeps its kind and a moved-from value, so it can still be destroyed or assigned
    // to.
    new (_place) Value(std::move(other.Held()));
}

Json& Json::operator=(const Json& other)
{
    Held() = Value(other.Held()); // `other` may be a part of this document
    return *this;
}

Json& Json::operator=(Json&& other) noexcept
{
    // Taken out first, because `other` may lie inside this tree, as in document =
    // std::move(document.Items()[0]). Assigning directly would destroy the source along with the
    // old items.
    Held() = Value(std::move(other.Held()));
    return *this;
}

bool Json::operator==(const Json& other) const
{
    return Held() == other.Held();
}

Json::Json(bool value) : Json()
{
    Held() = value;
}

Json::Json(double value) : Json()
{
    Held() = value;
}

Json::Json(std::in_place_t, std::int64_t value) : Json()
{
    Held() = value;
}

Json::Json(std::in_place_t, std::uint64_t value) : Json()
{
    // 9223372036854775807 is the largest that stays an Integer. One more becomes a Float, which
    // may round.
    if (std::in_range<std::int64_t>(value))
        Held() = static_cast<std::int64_t>(value);
    else
        Held() = static_cast<double>(value);
}

Json::Json(const char* text) : Json(std::string(text)) {}
Json::Json(std::string_view text) : Json(std::string(text)) {}

Json::Json(std::string text) : Json()
{
    Held() = std::move(text);
}

Json::Json(float value) : Json(static_cast<double>(value))
{
    // Widening 0.1f gives 0.10000000149011612. Its shortest float digits are "0.1", and reading
    // those as a double gives 0.1. The result is taken only if it narrows to the same float, so a
    // NaN keeps the widened value.
    char digits[32];
    const char* end = std::to_chars(std::begin(digits), std::end(digits), value).ptr;
    double shortest = 0;
    if (std::from_chars(digits, end, shortest).ec == std::errc() && static_cast<float>(shortest) == value)
        Held() = shortest;
}

template <class T>
const T& Json::As(Kind expected) const
{
    // get_if gives null for another kind, so a mismatch ends in Serialization rather than in
    // std::bad_variant_access.
    if (const T* value = std::get_if<T>(&Held()))
        return *value;
    throw Errors::Serialization(fmt::format("Expected {}, found {}.", NameOf(expected), NameOf(Is())));
}

bool Json::AsBoolean() const
{
    return As<bool>(Kind::Boolean);
}

std::int64_t Json::AsInteger() const
{
    return As<std::int64_t>(Kind::Integer);
}

double Json::AsNumber() const
{
    // Integers beyond 2 to the power of 53 may be rounded. For other kinds the error names Float
    // as what was expected.
    return Is() == Kind::Integer ? static_cast<double>(AsInteger()) : As<double>(Kind::Float);
}

const std::string& Json::AsString() const&
{
    return As<std::string>(Kind::String);
}

std::string Json::AsString() &&
{
    // The cast is allowed because this overload runs only on values that aren't const. Moving
    // saves a copy and leaves this value a String.
    return std::move(const_cast<std::string&>(As<std::string>(Kind::String)));
}

const std::vector<Json>& Json::Items() const&
{
    return As<std::vector<Json>>(Kind::Array);
}

std::vector<Json>& Json::Items() &
{
    // as_const picks the const overload, which checks the kind; without it this method would call
    // itself forever.
    return const_cast<std::vector<Json>&>(std::as_const(*this).Items());
}

std::vector<Json> Json::Items() &&
{
    // Inside the method *this is an lvalue, so this calls the & overload and moves the items out
    // of it.
    return std::move(Items());
}

const std::vector<Json::Member>& Json::Members() const&
{
    return As<std::vector<Member>>(Kind::Object);
}

std::vector<Json::Member>& Json::Members() &
{
    return const_cast<std::vector<Member>&>(std::as_const(*this).Members());
}

std::vector<Json::Member> Json::Members() &&
{
    return std::move(Members());
}

const Json* Json::Find(std::string_view name) const&
{
    if (Is() != Kind::Object)
        return nullptr;
    const auto& members = Members();
    // Searched from the end, so that {"a": 1, "a": 2} answers 2.
    const auto last = std::find_if(members.rbegin(), members.rend(), [&](const Member& m) { return m.Name == name; });
    return last != members.rend() ? &last->Value : nullptr;
}

Json* Json::Find(std::string_view name) &
{
    return const_cast<Json*>(std::as_const(*this).Find(name));
}

const Json* Json::FindIgnoringCase(std::string_view name) const&
{
    const Json* found = Find(name);
    if (!found && Is() == Kind::Object) {
        for (const Member& member : Members()) {
            // No stop at the first match, so the last wins: among "Size" and "SIZE", "size" finds
            // "SIZE".
            if (SameIgnoringCase(member.Name, name))
                found = &member.Value;
        }
    }
    return found;
}

Json& Json::Set(std::string_view name, Json value)
{
    if (Json* found = Find(name))
        return *found = std::move(value);
    // Throws when this isn't an object, even when it is Null. The returned reference holds until
    // the members grow or are removed.
    return Members().emplace_back(std::string(name), std::move(value)).Value;
}

std::string_view NameOf(Json::Kind kind)
{
    // Indexed by Kind, so the names must keep its order.
    constexpr std::string_view names[] = {"Null", "Boolean", "Integer", "Float", "String", "Array", "Object"};
    return names[static_cast<std::size_t>(kind)];
}

void Merge(Json& target, const Json& overlay, std::string_view replacedWhole)
{
    if (overlay.Is() == Json::Kind::Null)
        return;
    // Two plain values need not be of the same kind: "a" replaces 1.
    if (target.Is() == Json::Kind::Null || (!IsContainer(target) && !IsContainer(overlay))) {
        target = overlay;
    } else if (target.Is() != overlay.Is()) {
        // A container meets a plain value, or an array an object: the target stays.
        return;
    } else if (target.Is() == Json::Kind::Array) {
        auto& items = target.Items();
        // [9, null] over [1, 2, 3] gives [9, 2, 3]. Items past the target's end are appended as
        // they are, nulls too.
        for (std::size_t i = 0; i < overlay.Items().size(); i++) {
            if (i < items.size())
                Merge(items[i], overlay.Items()[i], replacedWhole);
            else
                items.push_back(overlay.Items()[i]);
        }
    } else {
        auto& members = target.Members();
        // Holds indexes rather than pointers, because push_back below may move the members. The
        // map also saves searching the whole object for each overlay member.
        std::unordered_map<std::string, std::size_t> places; // of the last member of each name
        for (std::size_t i = 0; i < members.size(); i++)
            places[members[i].Name] = i;
        for (const auto& [name, value] : overlay.Members()) {
            // members.size() is the index a new member is about to get. A name repeated in the
            // overlay thus finds the member just added and merges into it.
            const auto [place, isNew] = places.try_emplace(name, members.size());
            if (isNew) {
                members.push_back({name, value});
                continue;
            }
            Json* const old = &members[place->second].Value;
            // With `replacedWhole` "size", [1, 2] replaces a "size" of 5, while under another name
            // the 5 would stay. Equal kinds still merge piece by piece. The check for an empty
            // name keeps the default argument from matching a member with an empty name.
            const bool isReplaced = name == replacedWhole && !name.empty() && old->Is() != value.Is();
            if (isReplaced && value.Is() != Json::Kind::Null)
                *old = value;
            else
                Merge(*old, value, replacedWhole);
        }
    }
}

} // namespace Quillmere
