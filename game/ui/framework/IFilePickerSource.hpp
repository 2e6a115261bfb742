#pragma once

#include "engine/base/Geometry.hpp"

#include <string>

namespace Quillmere {

/// Fills the lists of an old screen. They are known by the action ids of their places.
class IFilePickerSource {
public:
    virtual ~IFilePickerSource() = default;

    virtual Rect GetPickerRect(int actionId) = 0; // canonical
    virtual int GetVisibleRows(int actionId) = 0;
    virtual int GetItemCount(int actionId) = 0;
    virtual std::string GetItemLabel(int actionId, int index) = 0;
    /// Below 0 for none.
    virtual int GetSelectedIndex(int actionId) = 0;
    /// The item before which steps begin when they don't begin at the selected one. Below 0 when they do.
    virtual int GetGap(int) { return -1; }
    virtual void OnItemSelected(int actionId, int index) = 0;
    /// Called for a double click.
    virtual void OnItemActivated(int actionId, int index) = 0;
};

} // namespace Quillmere
