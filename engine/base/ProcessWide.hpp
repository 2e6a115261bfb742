#pragma once

#include <memory>

/// State of the whole process, all of it resettable: a test begins with ResetProcess, the program ends with it.
///
///     static constinit ProcessWide<SoundState> _state; // made at first use: _state->volume
namespace Quillmere {

/// Ends all waiting flows, then drops every process-wide value, the newest first.
void ResetProcess();

class ProcessWideBase {
public:
    ProcessWideBase(const ProcessWideBase&) = delete;
    ProcessWideBase& operator=(const ProcessWideBase&) = delete;

protected:
    constexpr ProcessWideBase() = default;
    constexpr ~ProcessWideBase() = default;

    void Remember();

private:
    friend void ResetProcess();
    virtual void Drop() = 0;

    ProcessWideBase* _older = nullptr;
};

/// One value for the process, made at first use and dropped by ResetProcess. Main thread only.
template <class T>
class ProcessWide final : ProcessWideBase {
public:
    constexpr ProcessWide() = default;
    constexpr ~ProcessWide() = default;

    T& operator*()
    {
        if (!_value) {
            auto made = std::make_unique<T>(); // may use other process-wide values: they are older than this one
            _value = std::move(made);
            Remember();
        }
        return *_value;
    }
    T* operator->() { return &**this; }
    /// Null before the first use.
    T* Find() { return _value.get(); }

private:
    void Drop() override { std::unique_ptr<T>(std::move(_value)).reset(); }

    std::unique_ptr<T> _value;
};

/// Sets the function by which ResetProcess ends all flows. It may be called several times in a reset.
void BeforeReset(void (*run)());

} // namespace Quillmere
