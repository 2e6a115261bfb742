#pragma once

#include "tools/fuzzer/Fuzzer.hpp"

namespace Quillmere::Fuzz {

std::vector<Target>& AllTargets();

/// Targets are made when main begins: some need the made-up game, whose parts register themselves before that.
std::vector<Target (*)()>& TargetMakers();

struct TargetAdded {
    explicit TargetAdded(Target (*make)()) { TargetMakers().push_back(make); }
};

} // namespace Quillmere::Fuzz

/// Defines a target, in any source below tools/fuzz:
///
///     FUZZ(Json, "json", {Bytes("{\"a\": [1, 2.5, null]}")}) { Json::Parse(AsText(data)); }
#define FUZZ(Id, Name, ...)                                                                                            \
    static void Fuzz##Id(std::span<const std::byte> data);                                                             \
    static const Quillmere::Fuzz::TargetAdded fuzz##Id(                                                                \
        [] { return Quillmere::Fuzz::Target{Name, Fuzz##Id, __VA_ARGS__}; });                                          \
    static void Fuzz##Id(std::span<const std::byte> data)
