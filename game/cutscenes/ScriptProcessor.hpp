#pragma once

#include "engine/base/Records.hpp"

#include <set>

namespace Quillmere {

enum class CutsceneAction { Continue, Start, Stop };
BOOST_DESCRIBE_ENUM(CutsceneAction, Continue, Start, Stop)

/// Reads the script of a cut-scene and returns one scene after the other:
///
///     IF CHAPTER <= 1 AND IF NOT PLAYED scene_2
///         START scene_1
///     ELSE
///         ...
///     END IF
///
/// A condition is checked only when `Next` reaches it, so it knows which scenes have played. A scene with a STOP
/// anywhere in the script isn't shown, and only counts as played.
class ScriptProcessor {
public:
    ScriptProcessor(std::string script, int chapter);

    /// None after the last scene.
    std::optional<int> Next(const std::set<int>& played);
    /// What the script does with the scene that Next returned last.
    CutsceneAction Action() const;
    bool IsShown(int scene) const { return !_stopped.contains(scene); }

private:
    struct Block {
        bool IsRun = true;
        bool IsAroundRun = true; // whether the block around this one runs
    };

    bool IsRunning() const { return _blocks.empty() || _blocks.back().IsRun; }
    void Open(bool holds);
    bool ReadConditions(const std::set<int>& played);
    bool Holds(std::string_view condition, const std::set<int>& played) const;

    const int _chapter;
    std::vector<std::string> _lines;
    std::set<int> _stopped;
    std::size_t _next = 0;
    std::vector<Block> _blocks;
};

} // namespace Quillmere
