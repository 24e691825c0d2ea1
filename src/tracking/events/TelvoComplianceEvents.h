#pragma once
#include "tracking/events/TelvoRecord.h"

// Events about the age gate and the terms of service.
namespace Vantor::Orvik::Services::Track {

struct TelvoComplianceAgeGateError : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoComplianceAgeGateError, "count.compliance_age_gate_error", "1.0.0",
                {"counter", "compliance_age_gate_error"});
    TELVO_COPY(Action, Kingdom);
    TELVO_COPY(ClientId, ClientId);
    TELVO_COPY(PlayerId, PlayerId);
};

struct TelvoComplianceAgeGateProfile : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoComplianceAgeGateProfile, "count.compliance_age_gate_profile", "1.0.0",
                {"counter", "compliance_age_gate_profile"});
    enum class EComplianceSuccess { ComplianceSuccess_1, ComplianceSuccess_0 };
    friend std::int64_t WireValue(EComplianceSuccess member) {
        return member != EComplianceSuccess::ComplianceSuccess_0;
    }
    TELVO_ENUM(ComplianceSuccess, Value, EComplianceSuccess);
    TELVO_COPY(MaxDob, Class);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(ClientId, ClientId);
    TELVO_COPY(MinDob, Phylum);
    TELVO_COPY(PlayerId, PlayerId);
};

struct TelvoComplianceAgeGateSubmit : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoComplianceAgeGateSubmit, "count.compliance_age_gate_submit", "1.0.0",
                {"counter", "compliance_age_gate_submit"}, {"kingdom", "submit"});
    enum class EGateType { Hard, Soft };
    TELVO_TEXTS(EGateType, "hard", "soft");
    enum class EInputType { Age, Birthdate, Range, Binary };
    TELVO_TEXTS(EInputType, "age", "birthdate", "range", "binary");
    using EComplianceSuccess = TelvoComplianceAgeGateProfile::EComplianceSuccess;
    TELVO_ENUM(ComplianceSuccess, Value, EComplianceSuccess);
    TELVO_COPY(VaroVariant, Family);
    TELVO_ENUM(GateType, Phylum, EGateType);
    TELVO_ENUM(InputType, Class, EInputType);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(ClientId, ClientId);
    TELVO_COPY(PlayerId, PlayerId);
};

struct TelvoComplianceAgeGateView : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoComplianceAgeGateView, "count.compliance_age_gate_view", "1.0.0",
                {"counter", "compliance_age_gate_view"}, {"kingdom", "view"});
    using EGateType = TelvoComplianceAgeGateSubmit::EGateType;
    using EInputType = TelvoComplianceAgeGateSubmit::EInputType;
    TELVO_COPY(VaroVariant, Family);
    TELVO_ENUM(GateType, Phylum, EGateType);
    TELVO_ENUM(InputType, Class, EInputType);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(ClientId, ClientId);
    TELVO_COPY(PlayerId, PlayerId);
};

struct TelvoTermsOfService : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoTermsOfService, "count.terms_of_service", "1.0.0", {"counter", "TOS"});
    enum class EAction { View, Accept };
    TELVO_TEXTS(EAction, "view", "accept");
    TELVO_ENUM(Action, Kingdom, EAction);
    TELVO_COPY(PlayerId, PlayerId);
};

}    // namespace Vantor::Orvik::Services::Track
