#include "shell/register.h"

#include "shell/events/TimerManager.h"
#include "shell/ui/UiButton.h"
#include "shell/utils/HyperlinkText.h"
#include "shell/utils/SortingLayerExposer.h"
#include "shell/utils/TextSizeSynchronizer.h"
#include "shell/utils/TopHitLayer.h"

namespace Tessaro {

void RegisterShell(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<HyperlinkText>("HyperlinkText");
    catalogue.Add<SortingLayerExposer>("SortingLayerExposer");
    catalogue.Add<TextSizeSynchronizer>("TextSizeSynchronizer");
    catalogue.Add<TimerManager>("TimerManager");
    catalogue.Add<TopHitLayer>("TopHitLayer");
    catalogue.Add<UiButton>("UiButton");
}

}  // namespace Tessaro
