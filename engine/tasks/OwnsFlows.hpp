#pragma once

#include <memory>

namespace Quillmere {

/// Base of classes whose member functions are flows, unless they know their std::shared_ptr already, as elements do.
/// Hold such an object by std::shared_ptr: its running flows keep it in memory to their end. After each wait they ask
/// whether it still counts.
class OwnsFlows : public std::enable_shared_from_this<OwnsFlows> {
protected:
    OwnsFlows() = default;
    OwnsFlows(const OwnsFlows&) = default;
    OwnsFlows& operator=(const OwnsFlows&) = default;
    ~OwnsFlows() = default;
};

} // namespace Quillmere
