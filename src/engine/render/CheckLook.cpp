/*
 * Gives the content check the names of the default atlas's sprites, and rules for models, effects,
 * pictures and atlases. The last rule looks beyond single files and follows each sprite to the
 * box, model or picture that it refers to.
 */
#include "engine/render/Atlas.h"
#include "engine/render/ModelLook.h"
#include "engine/render/ParticleEffect.h"
#include "engine/render/Texture.h"
#include "engine/render/Theme.h"
#include "engine/resources/CheckContent.h"
#include "engine/resources/Resources.h"

// What `rovane --check` asks of the files that only this room reads.
namespace rovane {

static const ContentCheck::Source sprites([](ContentCheck& check) {
    const Shared<Atlas> atlas = Atlas::GetDefault();
    // Stays silent here; `spriteSources` reports the missing atlas.
    if (!atlas) return;
    for (const Sprite2D& sprite : atlas->GetSprites()) check.Know(Names::Sprite, sprite.name);
});

static const ContentCheck::Rule models(CheckEach<ModelLook>);
static const ContentCheck::Rule effects(CheckEach<ParticleEffect>);
static const ContentCheck::Rule pictures(CheckEach<Texture>);
static const ContentCheck::Rule atlases(CheckEach<Atlas>);

static const ContentCheck::Rule spriteSources([](ContentCheck& check) {
    const Shared<Atlas> atlas = Atlas::GetDefault();
    if (!atlas) return check.Fault("atlases/GUI/Atlas/GUIAtlas.json", "missing");
    for (const Sprite2D& sprite : atlas->GetSprites()) {
        const std::string where = "atlases/GUI/Atlas/GUIAtlas.json: " + sprite.name;
        // An empty plate means no box, so there is nothing to look up. The checks don't stop at
        // the first fault: a sprite can lack both its box and its picture.
        if (!sprite.plate.empty() && !Theme::HasBox(sprite.plate))
            check.Fault(where, "the theme has no box '" + sprite.plate + "'");
        if (sprite.kind == Sprite2D::Kind::Model && !Resources::Load<ModelLook>(sprite.source))
            check.Fault(where, "no model '" + sprite.source + "'");
        if (sprite.kind == Sprite2D::Kind::Texture && !Resources::Load<Texture>(sprite.source))
            check.Fault(where, "no picture '" + sprite.source + "'");
    }
});

}  // namespace rovane
