#pragma once

#include "engine/base/Stream.hpp"

#include <chrono>
#include <functional>
#include <optional>
#include <string>

namespace Quillmere::Fuzz {

/// A decoder of outside data. It may throw any Quillmere::Error; everything else is a fault.
struct Target {
    std::string name;
    std::function<void(std::span<const std::byte>)> run;
    std::vector<Data> seeds;       // good input to start from
    std::function<void()> prepare; // prepares what all runs share, before their time begins; may be empty
};

struct Fault {
    std::string what; // "takes longer than 10 s"
    Data input;
};

/// The most that one input may take, far above what any needs.
struct Limits {
    std::chrono::duration<double> time = std::chrono::seconds(10);
    std::size_t memory = 1 << 30;
};

/// Feeds broken data to a target and gives the first fault. The inputs are the same in every run.
///
/// The target runs in a process of its own: a crash is a fault, and so is an input that passes the limits.
std::optional<Fault> FindFault(const Target& target, std::chrono::duration<double> time, const Limits& limits = {});

/// Limits how much more memory this process may take. Sanitizers have limits of their own instead.
void LimitMemory(std::size_t more);

/// Feeds one input to a target in this process. Throws only what counts as a fault.
void RunOnce(const Target& target, std::span<const std::byte> input);

} // namespace Quillmere::Fuzz
