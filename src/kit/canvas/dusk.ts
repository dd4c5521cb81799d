import { BlendMode, type SkPaint } from '@shopify/react-native-skia';
import { channels, type Ink, newPaint, onto } from './brush';

/** Darkens all that is drawn already, and opaque: as `Multiply` does, for which a phone must first copy the whole screen. */
export type Dusk = { paint: SkPaint; ink: number[] };

export const newDusk = (ink: Ink): Dusk => ({
  paint: onto(newPaint(), BlendMode.Modulate),
  ink: channels(ink).map((channel) => channel / 255),
});

/** The paint for a dusk that has come so far, from 0 to 1. */
export function duskAt({ paint, ink }: Dusk, deep: number) {
  'worklet';
  paint.setColor(Float32Array.of(1 - deep * (1 - ink[0]), 1 - deep * (1 - ink[1]), 1 - deep * (1 - ink[2]), 1));
  return paint;
}
