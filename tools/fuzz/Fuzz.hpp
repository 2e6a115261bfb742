#pragma once

#include "tools/fuzzer/Fuzzer.hpp"

namespace Quillmere::Fuzz {

std::vector<Target>& AllTargets();

struct TargetAdded {
    explicit TargetAdded(Target target) { AllTargets().push_back(std::move(target)); }
};

} // namespace Quillmere::Fuzz

/// Defines a target, in any source below tools/fuzz:
///
///     FUZZ(Json, "json", {Bytes("{\"a\": [1, 2.5, null]}")}) { Json::Parse(AsText(data)); }
#define FUZZ(Id, Name, ...)                                                                                            \
    static void Fuzz##Id(std::span<const std::byte> data);                                                             \
    static const Quillmere::Fuzz::TargetAdded fuzz##Id({Name, Fuzz##Id, __VA_ARGS__});                                 \
    static void Fuzz##Id(std::span<const std::byte> data)
