#pragma once

#include "engine/tasks/Task.hpp"
#include "game/records/cutscenes/FrameCommands.hpp"

#include <typeindex>
#include <unordered_map>

namespace Quillmere {

class CutsceneState;

/// Finds what a command does. Most commands are done at once; fades and wipes take their time.
///
/// Each family has a file, whose function adds its rows:
///
///     map.On<FrameCommands::SetColors>([](const auto& command, CutsceneState& state) { ... });
class AnimationCommandMap {
public:
    static const AnimationCommandMap& All();

    /// Throws what is wrong with a command, such as a slot that isn't there.
    Task<> Run(FrameCommandPtr command, CutsceneState& state) const;

    /// Says what one or several commands do. The function may be a flow.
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

// The families
void AddAreas(AnimationCommandMap& map);
void AddImages(AnimationCommandMap& map);
void AddFiles(AnimationCommandMap& map);
void AddColors(AnimationCommandMap& map);
void AddWipes(AnimationCommandMap& map);
void AddSounds(AnimationCommandMap& map);
void AddWords(AnimationCommandMap& map);

} // namespace Quillmere
