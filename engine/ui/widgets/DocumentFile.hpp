#pragma once

#include "engine/ui/Element.hpp"

#include <map>

namespace Quillmere {
class Json;
}

namespace Quillmere::Ui {

/// Reads trees of elements that are written as JSON:
///
///     {"name": "Top", "class": "band dark", "picking": "ignore", "children": [{"type": "Label", "text": "Welcome"}]}
///
/// All members may be left out; the default type is Element. What is unknown or of the wrong kind throws
/// InvalidData with file and place.
class DocumentFile {
public:
    using Attribute = std::function<void(Element&, const Json& value)>;

    /// Knows the kinds of engine/ui at first.
    DocumentFile();
    /// Attributes are set in the file's order. Every kind also has `name`, `class`, `picking` and `children`.
    void AddKind(std::string type, std::function<ElementPtr()> make, std::map<std::string, Attribute> attributes = {});

    /// `name` is for errors.
    ElementPtr Read(std::string_view json, std::string_view name) const;
    /// Reads a tree that is compiled in: Load("setup.json") reads data/ui/setup.json.
    ElementPtr Load(std::string_view name) const;

private:
    struct Kind {
        std::function<ElementPtr()> make;
        std::map<std::string, Attribute> attributes;
    };
    ElementPtr Make(const Json&, const std::string& place) const;
    void AddChildren(Element&, const Json& children, const std::string& place) const;
    void Set(Element&, const Kind&, const std::string& key, const Json&, const std::string& place) const;

    std::map<std::string, Kind, std::less<>> _kinds;
};

} // namespace Quillmere::Ui
