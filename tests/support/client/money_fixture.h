#pragma once
#include <string>
#include <vector>

#include "tests/support/client/sellers.h"
#include "tests/support/client/whole_client_fixture.h"

namespace tests {

inline constexpr char VerificationPath[] = "npe/mobile_callback.php";

class MoneyTest : public WholeClientTest {
public:
    standin::GooglePlay& PhoneStore() const { return client->Store(); }
    standin::FacebookSdk::State& PhoneFacebook() const { return client->Facebook(); }
    void OpenStore(const char* button = "HudView/SafeArea/Store");
    void SitDownToPlay();                // from the start of the client until the tiles are dealt
    void Reach(const Seller& seller);    // from the start of the client until the buy button can be pressed
    void OpenStoreAtTable();
    void SignInAgain();
    void SignInAsAnother();    // at the login, with Facebook
    void WaitUntilBack();      // in the menu, or at the table where a game went on
    void Pay();                // on the phone's sheet, once it is there

    std::vector<standin::LedgerEntry> Charges() const;    // of money, in the backend's book
    std::vector<std::string> Messages() const;            // of the popups that are open
    // Nothing covers the screen, the event queue runs, no credit is awaited, and the client has and shows the book's
    // balances. It knows the points in the club too.
    void ExpectAllSettled();

private:
    void SitDown();
};

}    // namespace tests
