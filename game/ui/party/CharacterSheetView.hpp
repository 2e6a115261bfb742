#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/records/PaletteResource.hpp"

#include <map>

namespace Quillmere {

class GameFontText;
class GameSession;
class IResourceProviderService;
class SheetWriter;

/// Draws a character sheet on a stage, in place of the one before.
class CharacterSheetView {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Pictures;
        std::shared_ptr<GameFontText> Letters;
    };
    enum class Size { Compact, Full }; // without and with the skills

    explicit CharacterSheetView(Needs needs) : _needs(std::move(needs)) {}

    void Draw(Ui::Element& stage, int character, Size size);
    void Clear();
    /// Values that have changed since the player last saw them stay marked until this is called.
    void ForgetMarks() { _marks.clear(); }

private:
    struct Art {
        std::shared_ptr<const PaletteResource> Palette;
        std::map<int, std::shared_ptr<const Sprite>> Parts;
    };

    Art Load(Size size) const;
    static void DrawFrame(const SheetWriter& on, const Art& art, Size size);
    void DrawRatings(const SheetWriter& on, int character);
    void DrawConditions(const SheetWriter& on, int character) const;
    void DrawSkill(const SheetWriter& on, const Art& art, int character, int attribute);
    static void DrawBar(const SheetWriter& on, const Art& art, int attribute, int percentage, bool isEmphasised);

    struct Rating {
        int Value = 0;
        int Maximum = 0;
        bool HasChanged = false; // since the player last saw it
    };
    Rating Read(int character, int attribute);
    bool TakeMark(int flag);

    const Needs _needs;
    Ui::ElementPtr _sheet;
    std::map<int, bool> _marks; // by flags of ChangedAttributes
};

} // namespace Quillmere
