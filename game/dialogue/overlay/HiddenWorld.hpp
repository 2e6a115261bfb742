#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere {

class IWorldRuntime;

/// What reaches beyond the pages that lie over it, the view of the world and enhanced screens: out of sight until the
/// last page has gone.
class HiddenWorld {
public:
    static constexpr std::string_view ViewName = "WorldViewport";

    HiddenWorld(std::shared_ptr<Ui::Panel> panel, IWorldRuntime* world);
    HiddenWorld(const HiddenWorld&) = delete;
    ~HiddenWorld();

    /// Of the screen that shows the world now, if there is one. It is hidden, too.
    const Ui::ElementPtr& View();

private:
    const std::shared_ptr<Ui::Panel> _panel;
    const Connection _nearSprites;
    Ui::ElementPtr _view;
    const std::vector<Ui::ElementPtr> _screens;
};

} // namespace Quillmere
