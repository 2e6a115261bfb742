/*
 * Measures pictures and models of a game copy and gives the figures back as one line of text per
 * question. One method looks for brightness steps in background pictures near the upper edges of
 * menu buttons, one follows the outline of a creature through a swing, and one counts pictures
 * that use pen 0 and faces without a picture. They share no state: each takes the file provider
 * and reads what it needs. PenAt serves them all and lets them look past a picture's border
 * without checks of their own.
 */
#include "engine/base/Text.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/records/fights/CombatAnimSlot.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/NamePattern.hpp"
#include "game/resources/creatures/CreatureColorSet.hpp"
#include "game/resources/creatures/OriginalPixels.hpp"
#include "game/resources/screens/ScreenFiles.hpp"
#include "game/resources/world/ZoneTableExtractor.hpp"
#include "tools/copy/CopySections.hpp"

#include <set>

namespace Quillmere::Tools {

namespace {

using Kind = IResourceProvider::Kind;

/// 0, which is clear in most pictures, also outside of the picture.
int PenAt(const OriginalPixels& picture, int x, int y)
{
    // EdgesBehind reads up to three rows below a button's top and ChangeBetween shifts by anchors,
    // so both may ask for places outside.
    if (x < 0 || y < 0 || x >= picture.Width || y >= picture.Height)
        return 0;
    return std::to_integer<int>(picture.Pens.at(static_cast<std::size_t>(y * picture.Width + x)));
}

/// How much the brightness changes, from 0 to 255, where the upper edges of a screen's buttons lie.
int EdgesBehind(const UserInterface& screen, const OriginalPixels& picture, const PaletteResource& palette)
{
    constexpr int around = 2; // rows in which a frame may lie
    int sum = 0;
    for (const UiElement& button : screen.MenuEntries) {
        // Buttons are placed relative to their screen, so the two are added before scaling down to
        // the picture's own pixels.
        const int left = (screen.XPosition + button.XPosition) / AspectCorrection::VgaScaleX;
        const int top = (screen.YPosition + button.YPosition) / AspectCorrection::VgaScaleY;
        // At least one pixel, because the row's sum is divided by this width.
        const int width = std::max(button.Width / AspectCorrection::VgaScaleX, 1);
        int most = 0;
        // Tries five rows, each against the one beneath it, and keeps the strongest, so a frame
        // may lie up to two rows off.
        for (int y = top - around; y <= top + around; y++) {
            int change = 0; // of the whole row, for stone is speckled
            // The signs stay in the sum, so that speckles cancel out: +30 and -30 give 0, while a
            // step of 40 along 20 pixels gives 800, and 800 / 20 = 40.
            for (int x = left; x < left + width; x++)
                change += palette.Colors[PenAt(picture, x, y)].G - palette.Colors[PenAt(picture, x, y + 1)].G;
            // The sign goes only now, when the row is summed, so that a step from dark to bright
            // counts like one from bright to dark.
            most = std::max(most, std::abs(change) / width);
        }
        sum += most;
    }
    // The mean over the buttons, rounded down. A screen without entries gives 0 / 1 = 0.
    return sum / std::max(static_cast<int>(screen.MenuEntries.size()), 1);
}

/// How many pixels of the outline change from one picture to the next: most where another side of a creature begins.
int ChangeBetween(const ImageSet& set, const SpriteBMeshFace& from, const SpriteBMeshFace& to)
{
    const auto before = OriginalPixels::Of(set.GetSubResource(from.BitmapIndex));
    const auto after = OriginalPixels::Of(set.GetSubResource(to.BitmapIndex));
    int change = 0;
    // Walks over the first picture only; what the second one shows beyond that rectangle isn't
    // counted.
    for (int y = 0; y < before.Height; y++) {
        // Both pictures are laid anchor on anchor. With anchors at 10 and 14, column 3 of the
        // first meets column 3 - 10 + 14 = 7 of the second. Only clear against not clear counts,
        // so a mere change of colour adds nothing.
        for (int x = 0; x < before.Width; x++)
            change += (PenAt(before, x, y) == 0) !=
                      (PenAt(after, x - from.AnchorX + to.AnchorX, y - from.AnchorY + to.AnchorY) == 0);
    }
    return change;
}

/// The faces of all models in the land.
struct FaceCount {
    // Keys such as "NAME#3". A picture that many faces use counts once, and the sorted order keeps
    // the pictures of one image set together, which Faces relies on to load each set once.
    std::set<std::string> Pictures;
    int Plain = 0;
    int Shining = 0; // plain ones that keep their colour by night

    // Goes down through the children of each mesh as well. Faces that aren't polygons are passed
    // over.
    void Add(std::span<const MeshRecord> meshes)
    {
        for (const MeshRecord& mesh : meshes) {
            for (const auto& shown : mesh.MeshFaces) {
                if (const auto* const polygons = dynamic_cast<const PolygonMeshFace*>(shown.get()))
                    std::ranges::for_each(polygons->Faces, [this](const PolygonFace& face) { Add(face); });
            }
            Add(mesh.Children);
        }
    }

private:
    void Add(const PolygonFace& face)
    {
        // The upper bound is exclusive, so pens 10 to 111 count. The text that Faces returns names
        // the same range and has to change along with it.
        constexpr int firstColor = 10, firstLit = 112; // pens below are strips of the landscape
        if (face.TextureBitmap)
            Pictures.insert(*face.TextureBitmap);
        else
            Plain++;
        Shining += !face.TextureBitmap && face.VgaColor >= firstColor && face.VgaColor < firstLit;
    }
};

} // namespace

// Lists each readable background with five figures behind its name, one per menu in the order of
// the loop below, and commas between the pictures. A higher figure means a stronger edge near the
// buttons.
std::string CopySections::EdgesBehindMenus(const IResourceProvider& files)
{
    // One palette serves all the backgrounds, as the pictures bring only pens.
    const auto palette = files.GetResource<PaletteResource>("OPTIONS.PAL");
    const auto screens = FindScreenFiles(files);
    std::string text;
    for (const auto& [name, place] : files.GetDictionary(Kind::General)) {
        const auto file = FitsPattern(name, "OPTIONS*.SCX") ? TryRead<BackgroundImage>(files, name) : nullptr;
        if (!file)
            continue;
        const OriginalPixels picture{file->Columns(), file->Rows(), file->BitMapData};
        text += fmt::format("{}{}", text.empty() ? "" : ", ", name);
        for (const char* const menu : {"MainMenu", "InGameMenu", "PreferencesMenu", "LoadGameMenu", "SaveGameMenu"}) {
            const auto screen = files.GetResource<UserInterface>(screens.at(menu).Template);
            text += fmt::format(" {}", EdgesBehind(*screen, picture, *palette));
        }
    }
    return text;
}

// Looks for the swing with the most faces among all creatures and gives the name of its image set,
// then the pixels changed at each step. A high number among low ones hints at where another side
// begins.
std::string CopySections::ChangesInABlow(const IResourceProvider& files)
{
    const auto models = files.GetResource<ZoneTable>("COMBAT.TBL");
    const auto bitmaps = files.GetResource<CreatureBitmaps>("BNAMES.DAT");
    std::vector<std::shared_ptr<const MeshFaceRecord>> most;
    std::string set;
    for (const CreatureSprite& creature : bitmaps->Creatures) {
        const auto model = std::ranges::find(models->Entries, creature.CreatureId, &ZoneTableEntry::Index);
        if (model == models->Entries.end() || model->Dat.Lods.empty())
            continue;
        for (const MeshRecord& mesh : model->Dat.Lods.front().Meshes) {
            // Only a longer swing replaces the one found, so the first of equals stays, and a mesh
            // without faces is never taken.
            if (mesh.RuntimeFlagsIndex != CombatAnimSlot::Swing || mesh.MeshFaces.size() <= most.size())
                continue;
            // Faces and set must change together, since the bitmap indices of the faces count
            // within this set.
            most = mesh.MeshFaces;
            set = CreatureColorSet::ParseVariantKey(creature.KeyFor(CombatAnimSlot::Swing, model->Dat)).first + ".BMX";
        }
    }
    const auto pictures = files.GetResource<ImageSet>(set);
    std::string text = set;
    // Starts at 1 to pair each face with the one before it: five faces give four numbers. The cast
    // to a reference throws if a face is of another type.
    for (std::size_t i = 1; i < most.size(); i++)
        text += fmt::format(" {}", ChangeBetween(*pictures, dynamic_cast<const SpriteBMeshFace&>(*most[i - 1]),
                                                 dynamic_cast<const SpriteBMeshFace&>(*most[i])));
    return text;
}

std::string CopySections::Faces(const IResourceProvider& files)
{
    FaceCount faces;
    for (const auto& [name, place] : files.GetDictionary(Kind::General)) {
        const auto table = FitsPattern(name, "Z##*.TBL") ? TryRead<ZoneTable>(files, name) : nullptr;
        if (!table)
            continue;
        // Comes before the counting, which sorts faces by whether they have a texture key.
        ZoneTableExtractor::StampTextureKeys(*table, name, files);
        for (const ZoneTableEntry& entry : table->Entries) {
            for (const LodLevel& level : entry.Dat.Lods)
                faces.Add(level.Meshes);
        }
    }
    int inside = 0, atCorners = 0;
    std::shared_ptr<const ImageSet> set;
    for (const std::string& key : faces.Pictures) {
        // The key is split at the mark: "NAME#12" gives the set NAME and the picture 12.
        const std::size_t end = key.find('#');
        if (const std::string name = key.substr(0, end); !set || set->Id != name)
            set = files.GetResource<ImageSet>(name);
        const auto picture = OriginalPixels::Of(set->GetSubResource(ParseInt(key.substr(end + 1))));
        const int right = picture.Width - 1, bottom = picture.Height - 1;
        // A clear corner suggests a shape with clear surroundings. Such a picture goes into
        // atCorners alone, even if it has holes too, so the two counts never overlap.
        const bool hasClearCorner = PenAt(picture, 0, 0) == 0 || PenAt(picture, right, 0) == 0 ||
                                    PenAt(picture, 0, bottom) == 0 || PenAt(picture, right, bottom) == 0;
        atCorners += hasClearCorner;
        inside += !hasClearCorner && std::ranges::count(picture.Pens, std::byte{}) > 0;
    }
    return fmt::format(
        "{} of {} pictures have pen 0 inside, {} also where they end; {} of {} plain faces have pens 10 to 111", inside,
        faces.Pictures.size(), atCorners, faces.Shining, faces.Plain);
}

} // namespace Quillmere::Tools
