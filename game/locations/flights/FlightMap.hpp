#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/widgets/Label.hpp"

#include <array>
#include <map>

namespace Quillmere {

class GameFontText;
class IResourceProviderService;
struct PaletteResource;

/// What the map of flights is drawn with. Missing files are null.
struct FlightArt {
    std::shared_ptr<const PaletteResource> Pens;
    std::shared_ptr<const Sprite> Map;
    std::map<int, std::shared_ptr<const Sprite>> Icons; // portraits of temples, a title, pins and sparks

    static FlightArt Load(IResourceProviderService& files);
};

/// The map on which temples are pins, and the panel beside it: from where, to where, and the fare.
class FlightMap final : public OwnsFlows {
public:
    FlightMap(Ui::Element& stage, FlightArt art, std::shared_ptr<GameFontText> letters);

    /// Temples count from 1. Pins are in pixels of 1600 x 1200.
    struct Temple {
        int Number = 0;
        Rect Pin;
        std::string Name;
    };
    /// `to`: the temple that the player points at, with its fare; null for none.
    void Show(const Temple& from, const std::vector<Temple>& offered, const Temple* to, std::string_view fare);
    /// Lets a spark fly from pin to pin.
    Task<> FlyAsync(Rect from, Rect to, CancelToken token);

private:
    enum Ink { Caption = 0, Value = 10, ValueShadow = 1 };

    void AddMap(Ui::Element& stage) const;
    void AddPin(const Temple& temple, int icon);
    void AddTemple(const Temple& temple, float nameY, float portraitY);
    void AddCentred(int icon, float y);
    void Write(std::string text, float centreX, float y, Ink ink);
    std::shared_ptr<Ui::Label> MakeLabel(std::string text, Ink ink) const;
    Rgba ColorOf(Ink ink) const;

    const FlightArt _art;
    const std::shared_ptr<GameFontText> _letters;
    const Ui::ElementPtr _pieces;
    const Ui::ElementPtr _spark;
};

} // namespace Quillmere
