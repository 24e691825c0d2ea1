#include "shell/register.h"

#include "shell/audio/AudioClipsData.h"
#include "shell/audio/AudioMixerService.h"
#include "shell/events/TimerManager.h"
#include "shell/logging/FpsLoggerBehaviour.h"
#include "shell/screens/BackgroundView.h"
#include "shell/screens/BasicPopupView.h"
#include "shell/screens/LoadingView.h"
#include "shell/screens/RamazanThemeApplier.h"
#include "shell/screens/RepublicDayApplierBackground.h"
#include "shell/screens/TileTransitionUiView.h"
#include "shell/screens/ViewGenerator.h"
#include "shell/screens/WinterThemeApplier.h"
#include "shell/ui/AnimCurve.h"
#include "shell/ui/BadgeView.h"
#include "shell/ui/CurvedText.h"
#include "shell/ui/DropDown.h"
#include "shell/ui/DropDownItem.h"
#include "shell/ui/FortuneWheelButtonPositioner.h"
#include "shell/ui/GameParentPositioner.h"
#include "shell/ui/IdleUiHandler.h"
#include "shell/ui/ImageCacheLoader.h"
#include "shell/ui/ImageSequenceAnimator.h"
#include "shell/ui/ImageTextView.h"
#include "shell/ui/InputFieldFormatter.h"
#include "shell/ui/MoveChipAnimation.h"
#include "shell/ui/NarrowAreaFitter.h"
#include "shell/ui/ObjectPositioner.h"
#include "shell/ui/OptimizedAspectFitter.h"
#include "shell/ui/RadialScreenFitter.h"
#include "shell/ui/RadialScrollView.h"
#include "shell/ui/RateUsStarsAnimation.h"
#include "shell/ui/RemoteSpriteImage.h"
#include "shell/ui/RemoteUiImage.h"
#include "shell/ui/RichTextLinkOpener.h"
#include "shell/ui/ScaleFitter.h"
#include "shell/ui/ScreenHandler.h"
#include "shell/ui/ScrollableView.h"
#include "shell/ui/SimpleImageIterator.h"
#include "shell/ui/SortingOverridableView.h"
#include "shell/ui/SpriteButton.h"
#include "shell/ui/SpriteSizer.h"
#include "shell/ui/SpriteToggleButton.h"
#include "shell/ui/TabView.h"
#include "shell/ui/TwoButtonField.h"
#include "shell/ui/UIComplementButton.h"
#include "shell/ui/UiButton.h"
#include "shell/ui/UiParticle.h"
#include "shell/ui/UiParticles.h"
#include "shell/ui/UiSafeAreaPositioner.h"
#include "shell/ui/UiSwitchButton.h"
#include "shell/ui/UiTabButton.h"
#include "shell/ui/UiToggleButton.h"
#include "shell/utils/HyperlinkText.h"
#include "shell/utils/SortingLayerExposer.h"
#include "shell/utils/TextSizeSynchronizer.h"
#include "shell/utils/TopHitLayer.h"

namespace Tessaro {

void RegisterShell(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<AnimCurve>("AnimCurve");
    catalogue.Add<AudioClipsData>("AudioClipsData");
    catalogue.Add<AudioMixerService>("AudioMixerService");
    catalogue.Add<BackgroundView>("BackgroundView");
    catalogue.Add<BadgeView>("BadgeView");
    catalogue.Add<BasicPopupView>("BasicPopupView");
    catalogue.Add<CurvedText>("CurvedText");
    catalogue.Add<DropDown>("DropDown");
    catalogue.Add<DropDownItem>("DropDownItem");
    catalogue.Add<FortuneWheelButtonPositioner>("FortuneWheelButtonPositioner");
    catalogue.Add<FpsLoggerBehaviour>("FpsLoggerBehaviour");
    catalogue.Add<GameParentPositioner>("GameParentPositioner");
    catalogue.Add<HyperlinkText>("HyperlinkText");
    catalogue.Add<IdleUiHandler>("IdleUiHandler");
    catalogue.Add<ImageCacheLoader>("ImageCacheLoader");
    catalogue.Add<ImageSequenceAnimator>("ImageSequenceAnimator");
    catalogue.Add<ImageTextView>("ImageTextView");
    catalogue.Add<InputFieldFormatter>("InputFieldFormatter");
    catalogue.Add<LoadingView>("LoadingView");
    catalogue.Add<MoveChipAnimation>("MoveChipAnimation");
    catalogue.Add<ObjectPositioner>("ObjectPositioner");
    catalogue.Add<NarrowAreaFitter>("NarrowAreaFitter");
    catalogue.Add<OptimizedAspectFitter>("OptimizedAspectFitter");
    catalogue.Add<RadialScreenFitter>("RadialScreenFitter");
    catalogue.Add<RadialScrollView>("RadialScrollView");
    catalogue.Add<RamazanThemeApplier>("RamazanThemeApplier");
    catalogue.Add<RamazanThemeApplierBackground>("RamazanThemeApplierBackground");
    catalogue.Add<RamazanThemeApplierLogin>("RamazanThemeApplierLogin");
    catalogue.Add<RateUsStarsAnimation>("RateUsStarsAnimation");
    catalogue.Add<RemoteSpriteImage>("RemoteSpriteImage");
    catalogue.Add<RemoteUiImage>("RemoteUiImage");
    catalogue.Add<RepublicDayApplierBackground>("RepublicDayApplierBackground");
    catalogue.Add<RichTextLinkOpener>("RichTextLinkOpener");
    catalogue.Add<ScaleFitter>("ScaleFitter");
    catalogue.Add<ScreenHandler>("ScreenHandler");
    catalogue.Add<ScrollableView>("ScrollableView");
    catalogue.Add<SimpleImageIterator>("SimpleImageIterator");
    catalogue.Add<SortingLayerExposer>("SortingLayerExposer");
    catalogue.Add<SortingOverridableView>("SortingOverridableView");
    catalogue.Add<SpriteButton>("SpriteButton");
    catalogue.Add<SpriteSizer>("SpriteSizer");
    catalogue.Add<SpriteToggleButton>("SpriteToggleButton");
    catalogue.Add<TabView>("TabView");
    catalogue.Add<TextSizeSynchronizer>("TextSizeSynchronizer");
    catalogue.Add<TileTransitionUiView>("TileTransitionUiView");
    catalogue.Add<TimerManager>("TimerManager");
    catalogue.Add<TopHitLayer>("TopHitLayer");
    catalogue.Add<TwoButtonField>("TwoButtonField");
    catalogue.Add<UIComplementButton>("UIComplementButton");
    catalogue.Add<UiButton>("UiButton");
    catalogue.Add<UiParticle>("UiParticle");
    catalogue.Add<UiParticles>("UiParticles");
    catalogue.Add<UiSafeAreaPositioner>("UiSafeAreaPositioner");
    catalogue.Add<UiSwitchButton>("UiSwitchButton");
    catalogue.Add<UiTabButton>("UiTabButton");
    catalogue.Add<UiToggleButton>("UiToggleButton");
    catalogue.Add<ViewGenerator>("ViewGenerator");
    catalogue.Add<WinterThemeApplierBackground>("WinterThemeApplierBackground");
    catalogue.Add<WinterThemeApplierButton>("WinterThemeApplierButton");
    catalogue.Add<WinterThemeApplierButtonBackground>("WinterThemeApplierButtonBackground");
    catalogue.Add<WinterThemeApplierHud>("WinterThemeApplierHud");
    catalogue.Add<WinterThemeApplierIngameProfile>("WinterThemeApplierIngameProfile");
    catalogue.Add<WinterThemeApplierLobby>("WinterThemeApplierLobby");
    catalogue.Add<WinterThemeApplierMenuCard>("WinterThemeApplierMenuCard");
    catalogue.Add<WinterThemeApplierRack>("WinterThemeApplierRack");
    catalogue.Add<WinterThemeApplierTableView>("WinterThemeApplierTableView");
    catalogue.Add<WinterThemeApplierTournamentJoin>("WinterThemeApplierTournamentJoin");
    catalogue.Add<WinterThemeApplierTournamentMain>("WinterThemeApplierTournamentMain");
}

}    // namespace Tessaro
