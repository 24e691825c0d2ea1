/*
 * Ties the keys of the web login's answer to its fields and turns a refusal into a WebError.
 * WebLoginResponse takes in the common status, error and message and nests the account, GDPR and
 * daily bonus parts.
 */
#include "web_api/responses/WebLoginResponse.h"

namespace Tessaro {

std::optional<WebError> WebResponse::WebError() const {
    // A positive status wins even if error texts came with it. A refusal with just one of the
    // texts gives null too, so null doesn't prove success: check Status for that.
    if (Status || !Error || !Message) return std::nullopt;
    return Tessaro::WebError(*Error, *Message);
}

void WebResponse::Describe(engine::JsonFields& fields) {
    fields("status", Status);
    fields("error", Error);
    fields("message", Message);
}

void VantorInfo::Describe(engine::JsonFields& fields) {
    fields("app_id", AppId);
    fields("kesh", Kesh);
    fields("cs_site_url", GdprSupportUrl);
    fields("privacy_site_url", GdprPortalUrl);
    fields("pin_generate_url", GdprPinUrl);
    fields("keshtoken", KeshToken);
}

void GdprInfo::Describe(engine::JsonFields& fields) {
    fields("can_auth", CanAuth);
    fields("enabled", IsEnabled);
    fields("current_status", Status);
    fields("popup_url", PopupUrl);
}

void DailyBonusWebInfo::Describe(engine::JsonFields& fields) {
    // The base has to be called by name, since this method takes its place for DailyBonusWebInfo.
    // Its keys share one JSON object with those below.
    DailyBonusParts::Describe(fields);
    fields("total_bonus_everday", TotalBonusEverday);
    fields("bonus_rate", BonusRate);
    fields("total_bonus_admob", TotalBonusAdmob);
    fields("admob", Admob);
    fields("admob_min_level", AdmobMinLevel);
}

void WebLoginResponse::Describe(engine::JsonFields& fields) {
    WebResponse::Describe(fields);
    fields("hash", HashCode);
    fields("web_token", WebToken);
    fields("servers", GameServers);
    fields("welcome_bonus", WelcomeBonus);
    fields("user", UserInfo);
    fields("is_new_user", IsNewUser);
    fields("vantor", VantorInfo);
    fields("gdpr", GdprInfo);
    fields("daily_bonus", DailyBonusWebInfo);
    fields("rateUsActive", IsRateUsActive);
}

}    // namespace Tessaro
