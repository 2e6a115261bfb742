#pragma once

#include "engine/tasks/Task.hpp"
#include "game/records/cutscenes/FrameCommands.hpp"

#include <typeindex>
#include <unordered_map>

namespace Quillmere {

class CutsceneState;

/// Runs the commands of animation frames. Most are done at once; fades and wipes take their time.
///
/// Each file of this folder adds one family of commands:
///
///     map.On<FrameCommands::SetColors>([](const auto& command, CutsceneState& state) { ... });
class AnimationCommandMap {
public:
    static const AnimationCommandMap& All();

    /// Throws when something is wrong with a command.
    Task<> Run(FrameCommandPtr command, CutsceneState& state) const;

    /// Sets the function that runs one or several kinds of commands. The function may return a Task.
    template <std::derived_from<FrameCommand>... C, class F>
    void On(F run)
    {
        const auto add = [&]<class T>(std::type_identity<T>) {
            _rows[typeid(T)] = [run](const FrameCommand& command, CutsceneState& state) -> Task<> {
                if constexpr (std::is_void_v<std::invoke_result_t<F, const T&, CutsceneState&>>) {
                    run(static_cast<const T&>(command), state);
                    return {};
                } else {
                    return run(static_cast<const T&>(command), state);
                }
            };
        };
        (add(std::type_identity<C>()), ...);
    }

private:
    std::unordered_map<std::type_index, std::function<Task<>(const FrameCommand&, CutsceneState&)>> _rows;
};

void AddAreas(AnimationCommandMap& map);
void AddImages(AnimationCommandMap& map);
void AddFiles(AnimationCommandMap& map);
void AddColors(AnimationCommandMap& map);
void AddWipes(AnimationCommandMap& map);
void AddSounds(AnimationCommandMap& map);
void AddWords(AnimationCommandMap& map);

} // namespace Quillmere
