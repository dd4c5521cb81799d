/*
 * Records the background as a picture that is made again only when the size or the brightness of
 * the theme changes. The order of painting matters: the glows come first, then their top is
 * erased, and the grain goes last so that it covers the erased strip too.
 */
import { BlendMode, Picture } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { Backdrop as Behind } from '@/kit/canvas/Backdrop';
import { across, around, newPaint } from '@/kit/canvas/brush';
import { compile, HASH } from '@/kit/canvas/shader';
import { record } from '@/kit/canvas/still';

/** Two soft glows behind the whole screen, and a fine grain so that they show no steps. */
export function Backdrop({ width, height, dark }: { width: number; height: number; dark: boolean }) {
  // Hooks must run on every render, so this stands before the early return for an empty size.
  const picture = useMemo(() => paintGlows(width, height, dark), [width, height, dark]);
  if (width <= 0 || height <= 0) return null;
  return (
    <Behind>
      <Picture picture={picture} />
    </Behind>
  );
}

const paintGlows = (width: number, height: number, dark: boolean) =>
  record((canvas) => {
    // The second glow is a fifth weaker: 0.8 × 0.32 = 0.256 in light themes.
    const strength = dark ? 0.14 : 0.32;
    const glows = [
      { x: 0.18 * width, y: 0.22 * height, radius: 0.7 * width, colour: '#96BEA0', opacity: strength },
      { x: 0.9 * width, y: 0.78 * height, radius: 0.75 * width, colour: '#E2C496', opacity: 0.8 * strength },
    ];
    for (const { x, y, radius, colour, opacity } of glows) {
      const glow = around([x, y], radius, [
        [0, colour, opacity],
        [1, colour, 0],
      ]);
      canvas.drawCircle(x, y, radius, glow);
    }
    // The header above it has none of them: they begin softly.
    const begin = across(
      [0, 0],
      [0, 90],
      [
        [0, '#000000'],
        [1, '#000000', 0],
      ],
      BlendMode.DstOut,
    );
    // DstOut takes away what is already painted, by the opacity of the brush; its black never
    // shows. The glows are gone at the top edge and untouched from 90 down.
    canvas.drawRect({ x: 0, y: 0, width, height: 90 }, begin);
    const grain = newPaint();
    grain.setShader(GRAIN.makeShader([dark ? 0.04 : 0.05]));
    canvas.drawRect({ x: 0, y: 0, width, height }, grain);
  });

/**
 * The sign of the grain chooses white or black, and its distance from zero the opacity. A hash of
 * 0.9 at strength 0.05 gives white at 0.4 × 0.05 = 0.02. The colour equals the opacity because
 * Skia expects premultiplied colours.
 */
const GRAIN = compile(`
uniform float strength;
${HASH}
half4 main(float2 at) {
  float grain = hash(floor(at * 1.3)) - 0.5;
  float opacity = abs(grain) * strength;
  return half4(half3(grain > 0.0 ? opacity : 0.0), opacity);
}`);
