#pragma once

#include "engine/ui/Panel.hpp"

namespace Quillmere {

/// What a finger hits without looking, in the panel's units: 44 points, of which ten are a slip.
inline float FingerSize(const Ui::Panel& panel)
{
    return 4.4f * panel.FingerSlack();
}

} // namespace Quillmere
