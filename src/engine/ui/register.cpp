/*
 * Enters the interface's component types in the given catalogue, each under a string of its own.
 * The strings need not match the classes: ListView goes in as List, and RowLayout, ColumnLayout
 * and GridLayout as Row, Column and Grid. Renaming a class therefore leaves its entry as it was.
 */
#include "engine/ui/register.h"

#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/layout_groups.h"
#include "engine/ui/list_view.h"
#include "engine/ui/mask.h"
#include "engine/ui/raw_image.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"

namespace engine {

void RegisterUi(ComponentCatalogue& catalogue) {
    catalogue.Add<Canvas>("Canvas");
    catalogue.Add<Rectangle>("Rectangle");
    catalogue.Add<Image>("Image");
    catalogue.Add<RawImage>("RawImage");
    catalogue.Add<Text>("Text");
    catalogue.Add<Group>("Group");
    catalogue.Add<Mask>("Mask");
    catalogue.Add<ScrollArea>("ScrollArea");
    catalogue.Add<ListView>("List");
    catalogue.Add<InputField>("InputField");
    catalogue.Add<Slider>("Slider");
    catalogue.Add<RowLayout>("Row");
    catalogue.Add<ColumnLayout>("Column");
    catalogue.Add<GridLayout>("Grid");
}

}    // namespace engine
