#pragma once

#include "engine/base/Errors.hpp"
#include "engine/base/Json.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"

namespace Quillmere {

/// How far the layout of a tree is from what it should be.
struct LayoutDifference {
    std::string name;
    float units = 0;   // the largest error among all boxes
    std::string where; // the box with that error, and the expected one
};

inline Ui::ElementPtr ReadStyledTree(const Json& tree)
{
    const auto element = std::make_shared<Ui::Element>();
    if (const Json* style = tree.Find("style")) {
        for (const auto& [property, text] : style->Members())
            for (const auto& [part, value] : Ui::ReadStyle(property, text.AsString()))
                element->Style().Set(part, value);
    }
    if (const Json* children = tree.Find("children")) {
        for (const Json& child : children->Items())
            element->Add(ReadStyledTree(child));
    }
    return element;
}

/// Lays out the trees of a document: a list of {"name", "width", "height", "tree", "boxes"}. Each tree is the root of a
/// screen of that size. Its styles are written as in a sheet; its boxes are [x, y, width, height] in the tree's order,
/// null for what isn't displayed.
inline std::vector<LayoutDifference> CheckLayout(const Json& cases)
{
    std::vector<LayoutDifference> differences;
    for (const Json& one : cases.Items()) {
        const auto number = [](const Json& json) { return static_cast<float>(json.AsNumber()); };
        Ui::Panel panel;
        const auto screen = std::make_shared<Ui::Element>();
        screen->Style().Width(Ui::Px(number(*one.Find("width")))).Height(Ui::Px(number(*one.Find("height"))));
        screen->Style().FlexShrink(0).Position(Ui::Position::Absolute);
        const auto tree = ReadStyledTree(*one.Find("tree"));
        tree->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
        screen->Add(tree);
        panel.Root().Add(screen);
        panel.Update();

        LayoutDifference difference{one.Find("name")->AsString()};
        const auto elements = tree->FindAll([](const Ui::Element&) { return true; });
        const auto& boxes = one.Find("boxes")->Items();
        if (boxes.size() != elements.size())
            throw Errors::InvalidData(
                fmt::format("\"{}\" has {} elements and {} boxes", difference.name, elements.size(), boxes.size()));
        for (std::size_t i = 0; i < boxes.size(); ++i) {
            if (boxes[i].Is() == Json::Kind::Null)
                continue;
            const Rect box = elements[i]->Bound();
            const std::array<float, 4> is{box.x, box.y, box.width, box.height};
            for (std::size_t side = 0; side < is.size(); ++side) {
                const float away = std::abs(is[side] - number(boxes[i].Items().at(side)));
                const float units = std::isnan(away) ? std::numeric_limits<float>::infinity() : away; // not laid out
                if (units > difference.units) {
                    difference.units = units;
                    difference.where =
                        fmt::format("element {} is [{:.2f}], not {}", i, fmt::join(is, ", "), boxes[i].Write(false));
                }
            }
        }
        differences.push_back(std::move(difference));
    }
    return differences;
}

} // namespace Quillmere
