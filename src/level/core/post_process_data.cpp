/*
 * Registers the look of a board as a data asset and puts the state of its seven kinds of effects
 * into one line of text.
 */
#include "level/core/post_process_data.h"

#include "engine/core/log.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"

namespace Game {

DATA_ASSET(PostProcessDataSO)

std::string PostProcessDataSO::GetEnabledParams() const {
  return Engine::Format(
      "Blur: {0}, Bloom: {1}, LUT: {2}, ImageFiltering: {3}, ChromaticAberration: {4}, Distortion: {5}, Vignette: "
      "{6}",
      Blur, Bloom, LUT, ImageFiltering, ChromaticAberration, Distortion, Vignette);
}

}  // namespace Game
