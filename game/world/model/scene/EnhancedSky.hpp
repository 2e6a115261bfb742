#pragma once

#include "engine/graphics/Sun.hpp"
#include "game/options/GameOptions.hpp"
#include "game/world/model/scene/ZoneEnvironment.hpp"

namespace Quillmere {

class Assets;

/// The enhanced sky of a zone: a dome with clouds, stars and moons, their light, and the colours of the hour.
class EnhancedSky final : public Component {
public:
    struct Place {
        Handle<WorldCamera> Camera;
        int Zone = 0;
        bool IsUnderground = false;
    };
    EnhancedSky(std::shared_ptr<const Assets> art, Place place) : _art(std::move(art)), _place(std::move(place)) {}

    struct Moment {
        std::int64_t Ticks = 0; // the game's time
        int Daylight = 64;      // see DaylightLevel
        bool HasSky = false, HasLight = false;
        ShadowMode Shadows{};

        bool operator==(const Moment&) const = default;
    };
    /// To be called each frame. Does nothing while the moment stays the same.
    void Apply(const Moment& moment);

    void OnDestroy() override;
    void LateUpdate() override;

private:
    struct Scenery {
        bool IsMap = false, IsOutside = false;
    };
    Scenery Now() const;
    void Show(const Moment& moment);
    void ShowDome(bool isOn);
    void ShowLamp(const Moment& moment, bool isOn);
    void PublishSky(std::int64_t ticks);
    void PublishDrift();
    SceneObject& MakeDome();

    const std::shared_ptr<const Assets> _art;
    const Place _place;
    std::optional<Moment> _shown;
    bool _shownMap = false, _isPublished = false;
    double _drift = 0; // the game time that clouds and stars show; follows Moment::Ticks smoothly
    float _cover = 0;
    // Made on first use
    Handle<SceneObject> _dome;
    Handle<Sun> _lamp;
};

} // namespace Quillmere
