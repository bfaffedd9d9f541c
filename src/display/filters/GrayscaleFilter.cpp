/*
 * Switches a material to the filter's shader and turns on its grey variant.
 */
#include "display/filters/GrayscaleFilter.h"

namespace game::display {

void GrayscaleFilter::applyMaterialProperties(engine::Material& material) {
    material.setShader(shader());
    material.setKeyword("GRAYSCALE", true);
}

}  // namespace game::display
