#pragma once

#include "engine/base/Geometry.hpp"

#include <string>

namespace Quillmere {

/// Fills the lists of an old screen. An action id tells which list.
class IFilePickerSource {
public:
    virtual ~IFilePickerSource() = default;

    virtual Rect GetPickerRect(int actionId) = 0; // in pixels of 1600 x 1200
    virtual int GetVisibleRows(int actionId) = 0;
    virtual int GetItemCount(int actionId) = 0;
    virtual std::string GetItemLabel(int actionId, int index) = 0;
    /// Below 0 when no item is selected.
    virtual int GetSelectedIndex(int actionId) = 0;
    /// After the selected item was removed: its old index, where the next arrow key starts. Else below 0.
    virtual int GetGap(int) { return -1; }
    virtual void OnItemSelected(int actionId, int index) = 0;
    /// Called at a double click.
    virtual void OnItemActivated(int actionId, int index) = 0;
};

} // namespace Quillmere
