#include "engine/register.h"

#include "engine/audio/audio_source.h"
#include "engine/input/collider.h"
#include "engine/motion/animator.h"
#include "engine/render/particle_effect.h"
#include "engine/render/sprite_renderer.h"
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

void RegisterEngine(ComponentCatalogue& catalogue) {
    catalogue.Add<AudioSource>("AudioSource");
    catalogue.Add<BoxCollider>("BoxCollider");
    catalogue.Add<Animator>("Animator");
    catalogue.Add<SpriteRenderer>("SpriteRenderer");
    catalogue.Add<Ring>("Ring");
    catalogue.Add<ParticleEffect>("ParticleEffect");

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
