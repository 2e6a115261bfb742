/*
 * Draws the flight map, the pins on it and the panel beside it, and lets a spark fly between two
 * pins. The map is put at the bottom of the stage once, when the object is made. Above it lie two
 * layers with their own lifetimes: Show empties and refills one on each call, and FlyAsync redraws
 * the other at each step. A picture that is null is left out, and the rest is still drawn.
 */
#include "game/locations/flights/FlightMap.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Inert.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/locations/CaptionedLine.hpp"
#include "game/locations/rules/TeleportMenu.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/text/UiStrings.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/letters/FitLine.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"

namespace Quillmere {

using AspectCorrection::VgaScaleX;
using AspectCorrection::VgaScaleY;

// The values are numbers of pictures in one file and count on from 12: the pins are 13 to 15 and
// the sparks 16 to 20. The numbers below the title belong to the portraits, so temple 1 has
// picture 0 and temple 12 has picture 11.
enum Icon { Title = 12, HerePin, TargetPin, OfferedPin, FirstSpark, AfterSparks = 21 };

FlightArt FlightArt::Load(IResourceProviderService& files)
{
    FlightArt art{
        .Pens = files.Load<const PaletteResource>("TELEPORT.PAL"),
        .Map = files.Load<const Sprite>("C42.SCX"),
    };
    // Each number from 0 to 20 gets a key, even if its picture is null. AddPin and FlyAsync count
    // on this, for they look pictures up with `at`, which throws when there is no key.
    for (int icon = 0; icon < AfterSparks; icon++)
        art.Icons[icon] = files.Load<const Sprite>(fmt::format("TELEPORT.BMX#{}", icon));
    return art;
}

static Ui::ElementPtr MakePiece(const Rect& place)
{
    const auto piece = Ui::Inert();
    PlaceAt(*piece, place);
    return piece;
}

FlightMap::FlightMap(Ui::Element& stage, FlightArt art, std::shared_ptr<GameFontText> letters)
    : _art(std::move(art)), _letters(std::move(letters)), _pieces(Ui::Layer("flight_panel")),
      _spark(Ui::Layer("flight_spark"))
{
    AddMap(stage);
    stage.Add(_pieces);
    stage.Add(_spark);
}

/// The map's frame: one pixel for each old one, with the lowest row first. The map covers most of the line across.
static Image FrameOf(const PaletteResource& pens)
{
    constexpr int width = 177, height = 165;
    Image frame{width, height, std::vector<Pixel>(static_cast<std::size_t>(width) * height)};
    const auto set = [&](int x, int y, int pen) {
        const Color& color = pens.Colors[pen];
        // Callers of `set` count rows from the top, so y is turned round here: the corner (0, 0)
        // goes to index 164 * 177 = 29028, where the last row begins.
        frame.pixels[(height - 1 - y) * width + x] = {color.R, color.G, color.B, 255};
    };
    // The order matters, for each outline paints over parts of those before it. The first keeps
    // only its left column and its bottom row, since the second covers its top from x = 1 and its
    // right side down to y = 162. In the same way, the third leaves the second its top and its
    // right side.
    constexpr struct {
        int left, top, width, height, pen;
    } outlines[] = {{0, 0, 176, 164, 73}, {1, 0, 175, 163, 54}, {1, 1, 174, 162, 61}, {2, 1, 173, 161, 216}};
    for (const auto& line : outlines) {
        for (int x = 0; x < line.width; x++)
            for (const int y : {0, line.height - 1})
                set(line.left + x, line.top + y, line.pen);
        for (int y = 0; y < line.height; y++)
            for (const int x : {0, line.width - 1})
                set(line.left + x, line.top + y, line.pen);
    }
    constexpr int across = 15;
    // Draws a line from the top left corner to the bottom right one. Adding half of 176 before the
    // division rounds to the nearest row: x = 1 gives 252 / 176 = 1, and x = 176 gives 164, which
    // is the last row.
    for (int x = 0; x < width; x++)
        set(x, (width / 2 + (height - 1) * x) / (width - 1), across);
    return frame;
}

void FlightMap::AddMap(Ui::Element& stage) const
{
    // In old pixels, the window begins 2 to the right of the frame and 2 below it, and ends 3
    // before it on the other sides. That much of the rim stays visible around the map.
    constexpr Rect frame{124 * VgaScaleX, 12 * VgaScaleY, 177 * VgaScaleX, 165 * VgaScaleY};
    constexpr Rect window{126 * VgaScaleX, 14 * VgaScaleY, 172 * VgaScaleX, 160 * VgaScaleY};
    constexpr Vec2 seenFrom{-100 * VgaScaleX, -10 * VgaScaleY};
    if (!_art.Map)
        return;
    if (_art.Pens) {
        const Ui::ElementPtr rim = MakePiece(frame);
        rim->Style().BackgroundImage(std::make_shared<Texture>("frame of the flight map", FrameOf(*_art.Pens)));
        stage.Insert(0, rim);
    }
    const Ui::ElementPtr map = MakePiece(window);
    map->SetName("flight_map");
    SpriteBackground::SetOldScreen(*map, *_art.Map, seenFrom);
    // The map must come after the rim, or the rim's picture would lie over it. Without pens there
    // is no rim, and the map takes the lowest place itself.
    stage.Insert(_art.Pens ? 1 : 0, map);
}

void FlightMap::AddPin(const Temple& temple, int icon)
{
    const auto& picture = _art.Icons.at(icon);
    if (!picture)
        return;
    const Vec2 size = SpriteDisplay::DisplaySize(*picture);
    // Shares the difference in size between both sides. A picture 60 wide on a place that is 40
    // wide and begins at 100 starts at 90, and so juts out by 10 on either side.
    const Ui::ElementPtr pin = MakePiece({temple.Pin.x + (temple.Pin.width - size.x) / 2,
                                          temple.Pin.y + (temple.Pin.height - size.y) / 2, size.x, size.y});
    pin->SetName(fmt::format("flight_pin_{}", temple.Number));
    SpriteBackground::SetNativeSizeTopLeft(*pin, *picture);
    _pieces->Add(pin);
}

constexpr float PanelCentre = 300;

void FlightMap::Show(const Temple& from, const std::vector<Temple>& offered, const Temple* to, std::string_view fare)
{
    constexpr float titleY = 60, fromY = 210, toY = 642, fareY = 1080, fareCaptionX = 60, fareX = 190;
    constexpr float toName = 54, toPortrait = 120; // distances below a caption
    // Nothing is kept from the last call, so the caller passes the whole state each time. The
    // spark has its own layer and isn't touched.
    _pieces->Clear();
    AddPin(from, HerePin);
    for (const Temple& temple : offered)
        AddPin(temple, to && temple.Number == to->Number ? TargetPin : OfferedPin);

    AddCentred(Title, titleY);
    Write(UiStrings::Get("base:uistring:money.teleport_from_label"), PanelCentre, fromY, Caption);
    AddTemple(from, fromY + toName, fromY + toPortrait);
    Write(UiStrings::Get("base:uistring:money.teleport_to_label"), PanelCentre, toY, Caption);
    const auto caption = MakeLabel(UiStrings::Get("base:uistring:money.teleport_cost_label"), Caption);
    caption->Style().TextAnchor(Ui::TextAnchor::Down::Top, Ui::TextAnchor::Across::Center);
    _pieces->Add(CaptionedLine({fareCaptionX, fareY}, fareX, caption, MakeLabel(std::string(fare), Value)));
    if (to)
        AddTemple(*to, toY + toName, toY + toPortrait);
}

void FlightMap::AddTemple(const Temple& temple, float nameY, float portraitY)
{
    Write(temple.Name, PanelCentre, nameY, Value);
    AddCentred(temple.Number - 1, portraitY);
}

void FlightMap::AddCentred(int icon, float y)
{
    // Unlike the pins, a portrait's number comes from a temple, so it may have no key. Then only
    // the portrait is missing, and the name is still written.
    const auto found = _art.Icons.find(icon);
    if (found == _art.Icons.end() || !found->second)
        return;
    const Vec2 size = SpriteDisplay::DisplaySize(*found->second);
    const Ui::ElementPtr picture = MakePiece({PanelCentre - size.x / 2, y, size.x, size.y});
    SpriteBackground::SetNativeSizeTopLeft(*picture, *found->second);
    _pieces->Add(picture);
}

void FlightMap::Write(std::string text, float centreX, float y, Ink ink)
{
    constexpr float widest = 560;
    // Keeps the label centred without letting it begin left of the screen. Around 300 it could be
    // 600 wide, but gets 560 and reaches from 20 to 580; around 200 it would get 400 and begin at
    // 0.
    const float width = std::min(2 * centreX, widest);
    const auto label = MakeLabel(std::move(text), ink);
    PlaceAt(*label, centreX - width / 2, y)
        .Width(Ui::Px(width))
        .TextAnchor(Ui::TextAnchor::Down::Middle, Ui::TextAnchor::Across::Center);
    FitLine(*label);
    _pieces->Add(label);
}

std::shared_ptr<Ui::Label> FlightMap::MakeLabel(std::string text, Ink ink) const
{
    const auto label = _letters->Write(std::move(text));
    label->Style().Color(ColorOf(ink));
    // Only values have a shadow, one old pixel to the right and one down.
    if (ink == Value)
        label->Style().TextShadow(Ui::TextShadow{{VgaScaleX, VgaScaleY}, 0, ColorOf(ValueShadow)});
    return label;
}

Rgba FlightMap::ColorOf(Ink ink) const
{
    // The values of Ink are themselves the numbers of pens, so changing one changes the colour.
    return PaletteColors::ResolvePen(_art.Pens.get(), ink, Black);
}

Task<> FlightMap::FlyAsync(Rect from, Rect to, CancelToken token)
{
    constexpr double rest = 120 / 70.0;
    constexpr int sparks = AfterSparks - FirstSpark;
    constexpr Vec2 beside{3 * VgaScaleX, VgaScaleY}; // where the spark is, from a pin's corner
    const Vec2 way{to.x - from.x, to.y - from.y};
    const bool isAcross = std::abs(way.x) > std::abs(way.y);
    const int steps = TeleportMenu::FlightSteps(way.x, way.y);
    // Without a step there is nothing to show, and the division by `steps` below needs more than
    // 0.
    if (steps <= 0)
        co_return;
    co_await Finally(
        [&]() -> Task<> {
            // The last step is included, so that the spark arrives. With 4 steps it stands at 0,
            // 1/4, 1/2, 3/4 and the whole of the way, with pictures 16 to 20; a longer flight
            // begins again with 16.
            for (int step = 0; step <= steps; step++) {
                const auto& picture = _art.Icons.at(FirstSpark + step % sparks);
                if (!picture)
                    break;
                const Vec2 size = SpriteDisplay::DisplaySize(*picture);
                const Vec2 at = Vec2{from.x, from.y} + way * (static_cast<float>(step) / static_cast<float>(steps)) +
                                TeleportMenu::FlightBow(step, steps, isAcross) + beside;
                const Ui::ElementPtr spark = MakePiece({at.x, at.y, size.x, size.y});
                SpriteBackground::SetNativeSizeTopLeft(*spark, *picture);
                _spark->Clear();
                _spark->Add(spark);
                co_await NextUpdate(token);
            }
            // The last spark stays for about 1.7 seconds before the layer is emptied. A missing
            // picture ends the flight early but not this wait.
            co_await Delay(rest, Clock::Frame, token);
        },
        [this] { _spark->Clear(); });
}

} // namespace Quillmere
