#pragma once

#include "engine/ui/widgets/Button.hpp"

namespace Quillmere {

/// Texts and buttons at the left of the window. Places are fractions of it, from its lower left corner.
class DeveloperPanel {
public:
    struct Place {
        float Left = 0, Bottom = 0, Right = 1, Top = 1;
    };
    static constexpr float Width = 0.3f;

    explicit DeveloperPanel(std::shared_ptr<Ui::Panel> panel);
    DeveloperPanel(const DeveloperPanel&) = delete;
    ~DeveloperPanel();

    std::shared_ptr<Ui::Label> AddText(const std::string& name, const Place& place, float size, std::string text = {});
    std::shared_ptr<Ui::Button> AddButton(const std::string& name, const Place& place, std::string text,
                                          std::function<void()> click);
    /// Adds a closed list of buttons. When open, it covers what was added before. A click on a button closes it again.
    Ui::ElementPtr AddList(const std::string& name, const Place& place, const std::vector<std::string>& entries,
                           std::function<void(const std::string& entry)> click);
    static void SetOpen(Ui::Element& list, bool isOpen);
    static bool IsOpen(const Ui::Element& list);

private:
    const std::shared_ptr<Ui::Panel> _panel; // must outlive _document
    const Ui::ElementPtr _document;
};

} // namespace Quillmere
