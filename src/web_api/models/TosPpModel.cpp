/*
 * Updates what is known about the terms, from a status name, an experiment's assignment or a
 * passed age gate, and tells listeners when to show them.
 */
#include "web_api/models/TosPpModel.h"

#include "engine/base/enum_names.h"
#include "engine/base/errors.h"
#include "engine/base/number_text.h"

namespace Tessaro {

void TosPpModel::SetLegalStatus(std::string_view name) {
    static const auto names = engine::MakeEnumNames<LegalStatus>(
        {{LegalStatus::Optional, "Optional"}, {LegalStatus::Mandatory, "Mandatory"}, {LegalStatus::None, "None"}});
    if (const auto value = names.ValueOf(name)) Status = static_cast<LegalStatus>(*value);
}

void TosPpModel::SetExperiment(const Vantor::Orvik::Services::Varo::VaroAssignmentResult& assignment) {
    if (assignment.Variant != "Feb2024") return;
    const auto isActive = assignment.Variables.find("isActive");
    // The flag is only ever switched on here: a missing, false or unreadable "isActive" leaves it
    // as it was.
    if (isActive != assignment.Variables.end()) try {
            if (engine::ParseBool(isActive->second)) IsCorvanePpExperimentActive = true;
        } catch (const engine::FormatError&) {}
}

void TosPpModel::InvokeTossPpAfterAgeGate() {
    // Set before the event is raised, so that listeners already find the terms mandatory.
    Status = LegalStatus::Mandatory;
    OnTossPpAfterAgeGate.Raise();
}

}    // namespace Tessaro
