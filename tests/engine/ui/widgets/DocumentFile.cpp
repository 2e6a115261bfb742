/*
 * Reads trees of elements from JSON and checks the result through the panel's description, then
 * the messages for mistakes. A kind is added with a function that makes the element and one setter
 * for each extra key, and must be known before Read meets its type.
 */
#include "engine/ui/widgets/DocumentFile.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Json.hpp"
#include "engine/ui/Panel.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Ui;

TEST(UiDocumentFile, BuildsItsTree)
{
    /// Writes down in which order it is told things.
    struct Image : Element {
        std::string_view Kind() const override { return "Image"; }
    };
    DocumentFile file;
    std::string told;
    // The name is taken at the moment of the call, so the record also tells whether it had been
    // set by then.
    const auto tell = [&](Element& element, const Json& value) { told += element.Name() + "=" + value.Write() + " "; };
    file.AddKind("Image", [] { return std::make_shared<Image>(); }, {{"address", tell}, {"size-to-image", tell}});

    const auto root = file.Read(R"({
        "name": "Top", "class": "band  dark", "picking": "ignore",
        "children": [
            {"type": "Image", "size-to-image": false, "name": "logo", "address": "CAST.SCX"},
            {"text": "Wéll <b>come</b>", "type": "Label"}
        ]
    })",
                                "setup.json");
    Panel panel;
    panel.Open("screen", 0)->Add(root);
    EXPECT_EQ(panel.Describe(root.get()), "Element #Top .band .dark\n"
                                          "  Image #logo\n"
                                          "  Label \"Wéll <b>come</b>\"\n");
    EXPECT_EQ(root->PickMode(), Picking::Ignore);
    // Keys are applied in the order they are written: "size-to-image" comes before "name" and so
    // finds the name still empty, "address" comes after it.
    EXPECT_EQ(told, "=false logo=\"CAST.SCX\" ");
}

TEST(UiDocumentFile, SaysWhereAMistakeIs)
{
    const struct {
        const char* json;
        const char* error;
    } cases[] = {
        {R"({"children": [{}, {"nmae": "x"}]})", R"(, children[1]: Element has no "nmae"; did you mean "name"?)"},
        {R"({"text": "x"})", R"(: Element has no "text")"},
        {R"({"type": "Lable"})", R"(: unknown type "Lable"; did you mean "Label"?)"},
        {R"({"type": 7})", R"(: unknown type "7")"},
        {R"({"name": 7})", R"(: "name": Expected String, found Integer.)"},
        {R"({"picking": "none"})", R"(: "picking": it is "position" or "ignore", not "none")"},
        {R"({"children": {}})", R"(: "children" is an Array, not Object)"},
        {R"({"children": [[]]})", R"(, children[0]: an element is an Object, not Array)"},
        {R"({"name": "a", "name": "b"})", R"(: "name" is there twice)"},
    };
    // The message gives the path from the root down to the faulty element; for the root itself it
    // is empty.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.json);
        try {
            DocumentFile().Read(c.json, "setup.json");
            ADD_FAILURE() << "was read";
        } catch (const Errors::InvalidData& error) {
            EXPECT_EQ(error.what(), std::string("setup.json") + c.error);
        }
    }
    // Broken JSON ends in the same kind of error, so callers need to catch only one.
    EXPECT_THROW(DocumentFile().Read("{", "setup.json"), Errors::InvalidData);
}
