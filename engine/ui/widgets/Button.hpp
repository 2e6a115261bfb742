#pragma once

#include "engine/ui/widgets/Label.hpp"

namespace Quillmere::Ui {

/// Something to click, with a text or with children in its place.
class Button : public Label {
public:
    explicit Button(std::string name = {}) : Label(std::move(name)) { SetFocusable(true); }
    std::string_view Kind() const override { return "Button"; }
};

} // namespace Quillmere::Ui
