/*
 * Makes records that don't come from a file of their own. A table of rows ties a resource name to
 * a record type and a function that builds it: RecordOf searches it by name, Makes and Build by
 * type. Screens are the exception, for they have many names and come from PlainTemplates instead
 * of a row.
 */
#include "game/resources/BuiltInResources.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/resources/CanonicalSpace.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/resources/creatures/CombatAffinityReader.hpp"
#include "game/resources/screens/PlainTemplates.hpp"
#include "game/resources/state/ChapterCatalogBuilder.hpp"

namespace Quillmere {

namespace {

// Serves records that need nothing but their shipped values. A specialization has to stand before
// Row, which uses it.
template <class Record>
Record Make(std::string_view id, const IResourceProvider&)
{
    return Record::CreateShipped(id);
}

template <>
ChapterCatalog Make(std::string_view id, const IResourceProvider& provider)
{
    return ChapterCatalogBuilder::Build(id, provider);
}

/// Copies provide the old game's program under this name, for it has the true numbers.
template <>
CombatAffinityTables Make(std::string_view id, const IResourceProvider& provider)
{
    // An Error from finding the program or from reading it leads to the shipped numbers. Other
    // exceptions pass through.
    try {
        Stream program = provider.GetResourceStream(CombatAffinityTables::ResourceId);
        return CombatAffinityExtractor::Extract(id, program);
    } catch (const Error&) {
        LeaveOut(id, "the old program's numbers", "the copy has no program, or one of another edition");
        return CombatAffinityTables::CreateShipped(id);
    }
}

// The shipped styles lack the frame, which Apply adds.
template <>
DialogStyleTable Make(std::string_view id, const IResourceProvider&)
{
    DialogStyleTable table = DialogStyleTable::CreateShipped(id);
    CanonicalSpace::Apply(table);
    return table;
}

// The pointer to void still destroys the record as its real type. Whoever gets it must cast it to
// the type in `record` and no other.
struct BuiltIn {
    std::string_view name;
    const TypeInfo& record;
    std::shared_ptr<void> (*build)(std::string_view id, const IResourceProvider&);
};

// The lambda captures nothing, so it turns into a plain function pointer, one for each record
// type.
template <class Record>
BuiltIn Row()
{
    return {Record::ResourceId, TypeOf<Record>(),
            [](std::string_view id, const IResourceProvider& provider) -> std::shared_ptr<void> {
                return std::make_shared<Record>(Make<Record>(id, provider));
            }};
}

// The rows are static, so the span stays valid after the return.
std::span<const BuiltIn> Rows()
{
    static const BuiltIn rows[] = {
        Row<ChapterCatalog>(),
        Row<CombatAffinityTables>(),
        Row<CreatureAnimationRules>(),
        Row<DialogStyleTable>(),
    };
    return rows;
}

} // namespace

const TypeInfo* BuiltInResources::RecordOf(std::string_view resourceId)
{
    for (const BuiltIn& row : Rows()) {
        if (SameIgnoringCase(resourceId, row.name))
            return &row.record;
    }
    return PlainTemplates::Find(resourceId) ? &TypeOf<UserInterface>() : nullptr;
}

// False for UserInterface, which has no row: whether Build can make a screen depends on its name.
bool BuiltInResources::Makes(const TypeInfo& record)
{
    return std::ranges::any_of(Rows(), [&](const BuiltIn& row) { return row.record == record; });
}

std::shared_ptr<void> BuiltInResources::Build(const TypeInfo& record, std::string_view resourceId,
                                              const IResourceProvider& provider)
{
    // The old game's program has these tables, too: any other name is that of its file.
    if (record == TypeOf<CombatAffinityTables>() && !SameIgnoringCase(resourceId, CombatAffinityTables::ResourceId))
        return nullptr;
    // Null for a name that isn't a template, so that the screen is read from its file.
    if (record == TypeOf<UserInterface>())
        return PlainTemplates::Find(resourceId);
    const auto rows = Rows();
    // Only the type decides here. The name is handed on to the record without a check.
    const auto row = std::ranges::find_if(rows, [&](const BuiltIn& r) { return r.record == record; });
    return row == rows.end() ? nullptr : row->build(resourceId, provider);
}

} // namespace Quillmere
