/*
 * Joins the view from above, the map camera, the gesture surface and the party's arrow into one
 * picture element. In each Follow the session's place goes to the map camera, the pose that comes
 * out sets the world camera's lens, and the arrow is placed last, because it is projected through
 * that lens.
 */
#include "game/ui/travel/map/MapView.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/world/model/rules/MapRules.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

// Members are built in the order of their declaration: `_gestures` gets references to `_surface`
// and `_camera`, so both must be declared before it.
MapView::MapView(Needs needs, const Ui::ElementPtr& documentRoot, std::function<void(int step)> zoom)
    : _needs(std::move(needs)), _above(_needs.World, _needs.Viewport->Sight()), _camera({}),
      _picture(_needs.Pieces->ShowWorld(documentRoot, {})), _arrow(std::make_shared<ArchiveImage>(_needs.Resources)),
      _surface(std::make_shared<Ui::Element>("OrvMapGestures")), _gestures(*_surface, _camera, std::move(zoom))
{
    _arrow->SetName("OrvMapMarker");
    _arrow->SetPicking(Ui::Picking::Ignore);
    _arrow->Style().Position(Ui::Position::Absolute).Translate(Ui::Percent(-50), Ui::Percent(-50));
    _picture.Element->Add(_arrow);

    _surface->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
    _picture.Element->Add(_surface);
    if (const Ui::ElementPtr ground = documentRoot->Find(GroundName)) // lies over the map, and takes no clicks here
        ground->SetPicking(Ui::Picking::Ignore);
    // Sets lens and arrow at once, so that the map needn't wait for the first frame.
    Follow(0);
}

MapView::~MapView()
{
    _surface->Remove();
}

void MapView::Follow(double seconds)
{
    const auto zone = _needs.World->Zone();
    if (!zone)
        return;
    const Vec2 sight = _needs.Viewport->Sight();
    _above.Resize(sight);
    // Half the picture over the focal length is how far the view reaches to each side per unit of
    // height: 1200 pixels at a focal length of 600 give 1.
    _camera.SetSight(sight / 2 / static_cast<float>(zone->FocalLength));
    GameSession& game = *_needs.Session;
    // The clamped height goes back to the session, where zooming starts from it. std::clamp needs
    // an upper limit that isn't below the lower one, hence the std::max.
    game.Place.MapCameraZ =
        std::clamp<std::int64_t>(game.Place.MapCameraZ, zone->MapMinZ, std::max(zone->MapMinZ, zone->MapMaxZ));
    _camera.Follow(ViewFromAbove::OverParty(game.Place, game.Place.MapCameraZ),
                   static_cast<std::uint16_t>(game.Place.Rotation), seconds);
    const MapCamera::Pose pose = _camera.Now();
    _above.Look(pose);
    _above.ShowWhatWasSeen(game.AutomapVisits);
    ShowArrow(pose.Yaw);
}

void MapView::ShowArrow(std::uint16_t yaw)
{
    const GameSession& game = *_needs.Session;
    const auto place = _above.InPicture(_needs.World->Scene()->GroundAt(game.Place.PositionX, game.Place.PositionY));
    _arrow->Style().Display(place ? Ui::Display::Flex : Ui::Display::None);
    if (!place)
        return;
    // The arrow turns relative to the map: if the party's heading points up, the difference is 0;
    // with north up, `yaw` is 0 and the whole heading counts.
    _arrow->SetAddress(
        fmt::format("MAPICONS.BMX#{}", OverheadMapMarker::IconIndexFor(game.Place.Rotation - yaw, true)));
    _arrow->Style().Left(Ui::Percent(place->x * 100)).Top(Ui::Percent(place->y * 100));
}

} // namespace Quillmere
