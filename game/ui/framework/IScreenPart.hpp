#pragma once

namespace Quillmere {

/// A component that builds a part of a screen, such as the background. Add it to the screen's SceneObject.
class IScreenPart {
public:
    virtual ~IScreenPart() = default;

    /// Called each time the screen shows, before it can be seen. After an error it doesn't appear.
    virtual void Build() = 0;
};

} // namespace Quillmere
