#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere {

class IWorldRuntime;

/// The view of the world while pages lie over it: out of sight until the last of them has gone.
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
};

} // namespace Quillmere
