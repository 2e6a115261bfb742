#include "tools/fuzz/Fuzz.hpp"

namespace Quillmere::Fuzz {
std::vector<Target>& AllTargets()
{
    static std::vector<Target> targets;
    return targets;
}
} // namespace Quillmere::Fuzz

int main() {}
