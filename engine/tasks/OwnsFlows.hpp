#pragma once

#include "engine/base/Log.hpp"

#include <concepts>
#include <memory>

namespace Quillmere {

template <class T>
class Task;

namespace Flows {
template <class R>
struct ValueOf;
}

/// Base of classes whose member functions are flows, that is Tasks. Hold such an object by std::shared_ptr: its running
/// flows keep it in memory to their end. So a flow may go on when its screen has closed: give its waits a CancelToken.
class OwnsFlows : public std::enable_shared_from_this<OwnsFlows> {
protected:
    OwnsFlows() = default;
    OwnsFlows(const OwnsFlows&) = default;
    OwnsFlows& operator=(const OwnsFlows&) = default;
    ~OwnsFlows() = default;

    /// Use these in place of the functions of the same name outside the class: they keep this object in memory, so the
    /// lambda may capture `this`.
    template <std::invocable F>
    auto Start(F flow) const -> Task<typename Flows::ValueOf<std::invoke_result_t<F&>>::Type>;
    template <std::invocable F>
    void Forget(F flow, Log log = Log("")) const;
    template <class T>
    static void Forget(const Task<T>& task, Log log = Log(""));
};

} // namespace Quillmere
