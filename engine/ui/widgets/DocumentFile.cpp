/*
 * Builds a tree of elements from a JSON document. A table gives for each type name a function that
 * makes the element and the attributes it takes, each a function that applies one JSON value. Read
 * and Load end in Make, which calls itself through AddChildren for the levels below. The place is
 * handed down and grows on the way, so that an error names the document and the path to the
 * element.
 */
#include "engine/ui/widgets/DocumentFile.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Json.hpp"
#include "engine/ui/style/Suggestion.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "engine/ui/widgets/ScrollView.hpp"
#include "engine/ui/widgets/Slider.hpp"

#include <set>

namespace Quillmere::Ui {

namespace {

// Only spaces part the classes. For "row  big" with two spaces the words run from 0 to 3 and from
// 5 to 8; an empty text sets none.
void SetClasses(Element& element, const Json& value)
{
    const std::string& words = value.AsString();
    for (std::size_t start = 0, end; (start = words.find_first_not_of(' ', start)) != words.npos; start = end) {
        end = std::min(words.find(' ', start), words.size());
        element.SetClass(words.substr(start, end - start));
    }
}

void SetPicking(Element& element, const Json& value)
{
    const std::string& word = value.AsString();
    if (word != "position" && word != "ignore")
        throw Errors::InvalidData(fmt::format("it is \"position\" or \"ignore\", not \"{}\"", word));
    element.SetPicking(word == "ignore" ? Picking::Ignore : Picking::Position);
}

template <class T>
ElementPtr New()
{
    return std::make_shared<T>();
}

// The views point at the keys in the map, so they hold only as long as its entries do.
template <class Map>
std::vector<std::string_view> Keys(const Map& map)
{
    std::vector<std::string_view> keys;
    for (const auto& [key, value] : map)
        keys.push_back(key);
    return keys;
}

[[noreturn]] void Throw(const std::string& place, const std::string& what)
{
    throw Errors::InvalidData(fmt::format("{}: {}", place, what));
}

} // namespace

DocumentFile::DocumentFile()
{
    // The cast isn't checked at run time, so this attribute may go only to kinds whose elements
    // are Labels, as a Button is.
    const std::map<std::string, Attribute> text = {
        {"text", [](Element& element, const Json& value) { static_cast<Label&>(element).SetText(value.AsString()); }},
    };
    AddKind("Element", New<Element>);
    AddKind("Label", New<Label>, text);
    AddKind("Button", New<Button>, text);
    AddKind("Slider", New<Slider>);
    AddKind("ScrollView", New<ScrollView>);
}

void DocumentFile::AddKind(std::string type, std::function<ElementPtr()> make,
                           std::map<std::string, Attribute> attributes)
{
    // insert keeps what is there already, so a kind can bring its own "name", "class" or
    // "picking".
    attributes.insert({
        {"name", [](Element& element, const Json& value) { element.SetName(value.AsString()); }},
        {"class", SetClasses},
        {"picking", SetPicking},
    });
    // A type that is already known is replaced.
    _kinds[std::move(type)] = {std::move(make), std::move(attributes)};
}

ElementPtr DocumentFile::Read(std::string_view json, std::string_view name) const
{
    Json document;
    try {
        document = Json::Parse(json);
    } catch (const Errors::Serialization& error) {
        Throw(std::string(name), error.what());
    }
    return Make(document, std::string(name));
}

ElementPtr DocumentFile::Load(std::string_view name) const
{
    const auto text = FindEmbedded(fmt::format("ui/{}", name));
    if (!text)
        throw Errors::NotFound(fmt::format("There is no document \"{}\".", name));
    return Read(*text, name);
}

ElementPtr DocumentFile::Make(const Json& json, const std::string& place) const
{
    if (json.Is() != Json::Kind::Object)
        Throw(place, fmt::format("an element is an Object, not {}", NameOf(json.Is())));
    const Json* const type = json.Find("type");
    // Without a type it is a plain Element. A type that is no text is written out as JSON, so that
    // the error for an unknown type can show it.
    const std::string name = !type                              ? "Element"
                             : type->Is() == Json::Kind::String ? type->AsString()
                                                                : type->Write(false);
    const auto kind = _kinds.find(name);
    if (kind == _kinds.end())
        Throw(place, fmt::format("unknown type \"{}\"{}", name, Suggestion(name, Keys(_kinds))));

    const ElementPtr element = kind->second.make();
    std::set<std::string_view> seen{"type"};
    for (const auto& [key, value] : json.Members()) {
        // "type" is in the set from the start, so its insert always fails. The address lets the
        // one that Find gave pass, while a second "type" is an error like any other key that is
        // there twice.
        if (!seen.insert(key).second && &value != type)
            Throw(place, fmt::format("\"{}\" is there twice", key));
        if (key == "children")
            AddChildren(*element, value, place);
        else if (key != "type")
            Set(*element, kind->second, key, value, place);
    }
    return element;
}

void DocumentFile::AddChildren(Element& element, const Json& children, const std::string& place) const
{
    if (children.Is() != Json::Kind::Array)
        Throw(place, fmt::format("\"children\" is an Array, not {}", NameOf(children.Is())));
    // The path grows with each level, as in "menu.json, children[2], children[0]".
    for (std::size_t i = 0; i < children.Items().size(); ++i)
        element.Add(Make(children.Items()[i], fmt::format("{}, children[{}]", place, i)));
}

void DocumentFile::Set(Element& element, const Kind& kind, const std::string& key, const Json& value,
                       const std::string& place) const
{
    const auto attribute = kind.attributes.find(key);
    if (attribute == kind.attributes.end()) {
        // Make handles "type" and "children" itself, so they are no attributes, but a misspelt one
        // should still get its suggestion.
        auto known = Keys(kind.attributes);
        known.insert(known.end(), {"type", "children"});
        Throw(place, fmt::format("{} has no \"{}\"{}", element.Kind(), key, Suggestion(key, known)));
    }
    try {
        // The function knows neither the key nor the place, so its error is thrown again with
        // both. Children are made outside this block, so their errors don't collect the places of
        // their parents.
        attribute->second(element, value);
    } catch (const Error& error) {
        Throw(place, fmt::format("\"{}\": {}", key, error.what()));
    }
}

} // namespace Quillmere::Ui
