#pragma once

#include "engine/ui/Panel.hpp"

namespace Quillmere {

/// The text on the latest page of a dialogue, without its line ends. Empty without a page.
inline std::string DialogWords(const Ui::Panel& panel)
{
    const auto texts =
        panel.Root().FindAll([](const Ui::Element& element) { return element.Name() == "OrvDialogBody"; });
    std::string words;
    if (texts.empty())
        return words;
    for (const Ui::ElementPtr& line : texts.back()->Children())
        words += (words.empty() ? "" : " ") + line->Text();
    return words;
}

} // namespace Quillmere
