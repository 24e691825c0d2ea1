#include <array>

#include "dev_scenarios/samples/Samples.h"
#include "dev_scenarios/samples/TableSample.h"
#include "table/chat/ChatBubble.h"
#include "table/chat/IChat.h"
#include "table/chat/SpectatorListItem.h"
#include "table/screen/IBasicGame.h"
#include "table/screen/IBasicGameProfile.h"

namespace Tessaro {
namespace {

void Sit(engine::Node& seat, const TablePlayerPtr& player) {
    auto& view = *seat.Get<IBasicGameProfileView>();
    view.Show();
    view.FillUserData(*player);
    view.SetGift(nullptr);
}

void FillBottomSeat(engine::Node& seat) {
    Sit(seat, SamplePlayer(9, "Oğuz", 846'250, 23));
    auto& view = *seat.Get<IBasicGameProfileView>();
    view.SetTimerDuration(10);
    view.StartTimer();
}
void FillRightSeat(engine::Node& seat) {
    Sit(seat, SamplePlayer(2, "Çiğdem", 384'500, 17, LoyaltyType::Plus, "silver"));
    seat.Get<IBasicGameProfileView>()->GoToDouble(true);
}
void FillTopSeat(engine::Node& seat) {
    Sit(seat, SamplePlayer(4, "Şükran Abla", 11'700'000, 58, LoyaltyType::Vip, "diamond"));
    seat.Get<IBasicGameProfileView>()->ShowChatBubble(
        InEither("Hadi bakalım, sıra kimde?", "Come on, whose turn is it?"), /*callback=*/nullptr);
}
void FillLeftSeat(engine::Node& seat) {
    Sit(seat, SamplePlayer(5, "Kaptan Rıfat", 2'400'000, 41, LoyaltyType::Elite, "gold"));
    seat.Get<IBasicGameProfileView>()->SetDealerActive(true);
}

// A chat with sample messages and spectators.
struct ChatSample : engine::Component, IChatListener {
    std::vector<GameChatMessages::Message> messages;
    std::vector<TablePlayerPtr> spectators{SamplePlayer(8, "Nilüfer Aksoy", 1'250'000, 33),
                                           SamplePlayer(3, "Emre", 48'200, 9)};

    void Say(int position, const char* name, std::string text) {
        auto message = std::make_shared<ChatMessageModel>();
        message->SenderPosition = position;
        message->SenderName = name;
        message->Content = std::move(text);
        messages.push_back(message);
    }
    const std::vector<GameChatMessages::Message>& GetMessageList() const override { return messages; }
    const std::vector<TablePlayerPtr>& GetSpectators() const override { return spectators; }
    bool IsChatActive() const override { return true; }
    void SendChatMessage(const std::string& text) override {
        Say(0, "Oğuz", text);
        GetNode().GetInChildren<IChatView>()->OnMessageReceived(messages.back());
    }
    void OnCloseButtonPressed() override { GetNode().GetInChildren<IChatView>()->SetActive(false); }
};

}    // namespace

void AddSeatAndChatSamples(engine::ViewSamples& samples) {
    const std::array<std::pair<const char*, void (*)(engine::Node&)>, 4> seats{
        {{"BasicGameProfileViewBottom", FillBottomSeat},
         {"BasicGameProfileViewRight", FillRightSeat},
         {"BasicGameProfileViewTop", FillTopSeat},
         {"BasicGameProfileViewLeft", FillLeftSeat}}};
    for (const auto& [view, fill] : seats) samples.AddInWorld(view, fill);
    for (const auto& [name, theme] :
         {std::pair("GameSheet", ThemeType::Default), {"GameSheetWinter", ThemeType::WinterTheme}})
        samples.AddInWorld(name, [seats, theme = theme](engine::Node& sheet) {
            sheet.Parent()->Add<TableSample>()->Fill();
            for (const auto& [view, fill] : seats) fill(*sheet.Child(view)->Children().front());
            sheet.GetInChildren<IBasicGameUiView>()->SetGameData(25'000, 1'200'000, /*isPair=*/false,
                                                                 /*isSpectator=*/false);
            for (auto* view : sheet.GetAllInChildren<BaseView>()) view->ApplyTheme(theme);
        });
    for (const char* piece : {"Seat", "SideSeat", "SpeechBubble"}) samples.AddInWorld(piece);
    samples.AddInWorld("FreeSeat", [](engine::Node& seat) { seat.SetActive(true); });
    samples.AddInWorld("SpectatorBubble", [](engine::Node& bubble) {
        bubble.Get<ChatBubble>()->ShowBubble(InEither("Maç çok güzel gidiyor", "What a nice game"),
                                             /*onBubbleRemoved=*/nullptr);
    });
    samples.Add("ChatView", [](engine::Node& panel) {
        auto& chat = *panel.Parent()->Add<ChatSample>();
        chat.Say(1, "Çiğdem", InEither("Selam herkese, iyi oyunlar!", "Hello everybody, have a good game!"));
        chat.Say(2, "Şükran Abla", InEither("Sağ ol canım.", "Thank you, dear."));
        chat.Say(0, "Oğuz", InEither("Bol şans!", "Good luck!"));
        chat.Say(3, "Kaptan Rıfat",
                 InEither("Bugün hava <b>çok güzel</b>, çaylar da geldi. Kim dağıtıyor?",
                          "What <b>lovely</b> weather today, and here comes the tea. Who deals?"));
        chat.Say(-1, "Nilüfer Aksoy", InEither("Ben buradan izliyorum.", "I'm watching from here."));
        auto& view = *panel.Get<IChatView>();
        view.SetListener(&chat);
        view.SetActive(true);
    });
    samples.Add("SpectatorRow", [](engine::Node& row) {
        row.Get<SpectatorListItem>()->Setup(*SamplePlayer(8, "Nilüfer Aksoy", 1'250'000, 33), /*onSelected=*/nullptr,
                                            0);
    });
}

}    // namespace Tessaro
