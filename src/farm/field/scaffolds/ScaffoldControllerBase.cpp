/*
 * Ends a scaffold without delay: the callback runs first, then each element leaves its field and
 * is disposed, from a list emptied beforehand so that a repeated call finds nothing.
 */
#include "farm/field/scaffolds/ScaffoldControllerBase.h"

#include "farm/field/BuilderField.h"

namespace game::farm {

void ScaffoldControllerBase::playDestroyAnimation(const Delegate<void()>& onFinish) {
    onFinish();
    destroyScaffold();
}

void ScaffoldControllerBase::destroyScaffold() {
    for (const Ref<BuilderObjectBase>& element : std::exchange(_elements, {})) {
        if (BuilderField* const field = element->builderField()) {
            field->removeObject(*element);
        }
        element->dispose();
    }
}

}  // namespace game::farm
