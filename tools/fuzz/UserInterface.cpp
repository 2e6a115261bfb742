/*
 * Feeds arbitrary text to the style sheet parser and the interface document reader, then uses the
 * result in a panel. Parsing alone would not reach the layout code, so both targets open a screen
 * with elements and update it.
 */
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "engine/ui/widgets/DocumentFile.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "tools/fuzz/Fuzz.hpp"

using namespace Quillmere;

static Data Seed(std::string_view text)
{
    const auto* bytes = reinterpret_cast<const std::byte*>(text.data());
    return {bytes, bytes + text.size()};
}

static std::string_view TextOf(std::span<const std::byte> data)
{
    // A view into the input without a copy, so it is valid only as long as those bytes are.
    return {reinterpret_cast<const char*>(data.data()), data.size()};
}

/// A sheet that can be read must also work in a layout.
FUZZ(StyleSheet, "style sheet",
     {Seed(".a, Label:hover { margin: 5px 10% 0; left: auto; color: #ff00aa80; translate: -5px 50% } /* note */\n"
           "#n { flex-direction: row; flex-wrap: wrap; aspect-ratio: 1.5; font-size: 50%; opacity: .5 }"),
      Seed("Element { max-width: none; text-shadow: 1px 2px 3px #000000; text-anchor: top left; scale: 1 -1; width: "
           "3px }")})
{
    const auto sheet = Ui::StyleSheet::Parse(TextOf(data), "fuzz.css");
    Ui::Panel panel;
    panel.AddSheet(sheet);
    // The name n, the class a and the Label type are what the seeds' selectors refer to, so their
    // rules have something to apply to.
    const auto outer = std::make_shared<Ui::Element>("n");
    const auto label = std::make_shared<Ui::Label>();
    label->SetClass("a");
    label->SetText("some words to wrap");
    outer->Add(std::make_shared<Ui::Element>());
    outer->Add(label);
    panel.Open("screen", 0)->Add(outer);
    panel.Update();
    // Comes after the update, so that the search for the element at this point works on a finished
    // layout.
    panel.Pick({100, 100});
}

FUZZ(UiDocument, "interface document",
     {Seed(R"({"name": "Top", "class": "a b", "picking": "ignore", "children": [{"type": "Label", "text": "x"}, {}]})"),
      Seed(R"({"type": "ScrollView", "children": [{"type": "Button", "text": "y", "children": []}]})")})
{
    const auto root = Ui::DocumentFile().Read(TextOf(data), "fuzz.json");
    Ui::Panel panel;
    panel.Open("screen", 0)->Add(root);
    panel.Update();
}
