#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/geometry.h"
#include "engine/graphics/sprite.h"

namespace Engine {

/// How a finished picture is changed before it is shown. As they are made, they change nothing.
struct PostProcessSettings {
  bool Blur = false;
  /// Up to 1 it mixes in, beyond that it gets wider.
  float BlurAmount = 1;
  /// Stretched over the picture: only where it is opaque is there blur. None is everywhere.
  SpriteRef BlurMask = nullptr;

  /// Bright parts shine over what is beside them.
  bool Bloom = false;
  Engine::Color BloomColor;
  float BloomAmount = 1;
  /// How far it reaches.
  float BloomDiffuse = 1;
  /// What counts as bright, from 0 to 1, and how gently that begins.
  float BloomThreshold = 0, BloomSoftness = 0;

  /// A table of colours: squares in a row, as many as they are high. Red runs to the right, green down, blue from
  /// square to square.
  bool LUT = false;
  float LutAmount = 0;
  SpriteRef SourceLut = nullptr;

  bool ImageFiltering = false;
  Engine::Color Color;
  /// From -1 (grey, black, without colours) over 0 (as it is) up.
  float Contrast = 0, Brightness = 0, Saturation = 0;
  /// 1 doubles the light.
  float Exposure = 0;
  /// Above 0 brightens the middle tones, below it darkens them.
  float Gamma = 0;
  float Sharpness = 0;

  /// Colours part towards the edges, by this share of the way to the middle.
  bool ChromaticAberration = false;
  float Offset = 0;
  /// From 0 to 1: the middle bulges.
  float FishEyeDistortion = 0;
  /// Rows slip sideways, by a share of the width, in waves that run down the picture.
  float GlitchAmount = 0;
  float GlitchBaseFrequency = 6;
  float GlitchFrequencyMultiplier1 = 16, GlitchFrequencyMultiplier2 = 19, GlitchFrequencyMultiplier3 = 27;
  float GlitchAmplitudeMultiplier = 1;
  /// Above 0 the edges bend inwards, below it outwards.
  bool Distortion = false;
  float LensDistortion = 0;

  /// Coloured corners. The amount says how far they reach, 1 being up to the middle.
  bool Vignette = false;
  Engine::Color VignetteColor{0, 0, 0, 1};
  float VignetteAmount = 0, VignetteSoftness = 0.0001f;
  /// Where its middle lies, from the picture's own; up and right, as shares of its size.
  float VignetteVerticalShift = 0.169f, VignetteHorizontalShift = 0;
  /// Round, and not as long as the picture.
  bool VignetteAspectCorrection = true;

  bool operator==(const PostProcessSettings&) const = default;
  BOOST_DESCRIBE_CLASS(PostProcessSettings, (),
                       (Blur, BlurAmount, BlurMask, Bloom, BloomColor, BloomAmount, BloomDiffuse, BloomThreshold,
                        BloomSoftness, LUT, LutAmount, SourceLut, ImageFiltering, Color, Contrast, Brightness,
                        Saturation, Exposure, Gamma, Sharpness, ChromaticAberration, Offset, FishEyeDistortion,
                        GlitchAmount, GlitchBaseFrequency, GlitchFrequencyMultiplier1, GlitchFrequencyMultiplier2,
                        GlitchFrequencyMultiplier3, GlitchAmplitudeMultiplier, Distortion, LensDistortion, Vignette,
                        VignetteColor, VignetteAmount, VignetteSoftness, VignetteVerticalShift,
                        VignetteHorizontalShift, VignetteAspectCorrection),
                       (), ())
};

}  // namespace Engine
