/*
 * Prints one record of a game folder as readable text. The file name picks the record type, a
 * fixed table maps that type to a View overload, and the loaded record is handed over as an
 * untyped pointer. The table is searched before the folder is opened, so a kind without a view
 * fails before anything is loaded.
 */
#include "engine/base/Errors.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tools/commands/show/Views.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

namespace {
struct ViewOf {
    const TypeInfo& record;
    std::string (*view)(const void* record, const Tools::GameWords&);
};

// The cast holds only because the type and the function come from the same Record, so table rows
// should be built through this and not by hand.
template <class Record>
ViewOf Shows()
{
    return {TypeOf<Record>(), [](const void* record, const Tools::GameWords& words) {
                return Tools::View(*static_cast<const Record*>(record), words);
            }};
}

const ViewOf* FindView(const RecordType* type)
{
    static const ViewOf views[] = {
        Shows<Dialog>(),      Shows<BookResource>(),     Shows<AnimationResource>(), Shows<GdsScene>(),
        Shows<CreditsData>(), Shows<AnimatorResource>(), Shows<LabelSet>(),          Shows<UserInterface>(),
        Shows<InputForm>(),   Shows<KeywordList>(),      Shows<AudioResource>(),
    };
    const auto* view = std::ranges::find_if(views, [&](const ViewOf& v) { return type && v.record == type->Record; });
    return view == std::end(views) ? nullptr : view;
}
} // namespace

COMMAND(Show, "show", "FOLDER (NAME.EXT | SOUND)",
        "prints dialogues, books, cut-scenes, songs and the like in readable form")
{
    if (arguments.size() != 2)
        throw Tools::WrongUse();
    const RecordType* type = ExtractorFactory::FindByFile(arguments[1]);
    const ViewOf* view = FindView(type);
    // Also covers a name without a record type, since FindView gives null for a null type; the use
    // of type->Record below relies on that.
    if (!view)
        throw Errors::NotSupported(fmt::format("There is no view of '{}'; 'dump' prints its record.", arguments[1]));
    const auto files = ResourceProviderFactory::CreateResourceProvider(arguments[0]);
    const auto record = files->GetResource(type->Record, arguments[1]);
    fmt::print("{}", view->view(record.get(), Tools::GameWords(*files)));
    return 0;
}
