/*
 * Joins the input layers' own description with a list of the panel's documents and their sorting
 * orders, kept in the order Panel::Layers gives, or a placeholder line if there are none.
 */
#include "game/ui/framework/UiDiagnostics.hpp"

#include "engine/ui/Panel.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"

namespace Quillmere {

std::string UiDiagnostics::Describe(const InputLayerStack& layers, const Ui::Panel& panel)
{
    std::string text = layers.Describe() + "DRAWING (topmost last)\n";
    const std::vector<Ui::Panel::Layer> documents = panel.Layers();
    if (documents.empty())
        text += "  (nothing enabled)\n";
    for (const auto& [name, order] : documents)
        text += fmt::format("  {:<11}{:<30} sort {}\n", "document", name, order);
    return text;
}

} // namespace Quillmere
