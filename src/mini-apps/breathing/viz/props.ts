import type { AnimatedProp, Transforms3d } from '@shopify/react-native-skia';
import type { SharedValue } from 'react-native-reanimated';
import type { BreathStep } from '../breath/plan';
import type { BreathValues } from '../breath/values';
import type { SceneLayout } from '../host/layout';

/** What the screen of a pattern gives to its scene. */
export type VizProps = {
  width: number;
  height: number;
  /** Where the figure stands. */
  layout: SceneLayout;
  /** Takes a figure drawn around the origin, at its full size, to its place. */
  hero: AnimatedProp<Transforms3d>;
  /** How large that is: 1 is its full size. */
  shown: SharedValue<number>;
  values: BreathValues;
  /** The first cycle. */
  pattern: readonly BreathStep[];
  /** The second of the phase, counted from 1. */
  count: number;
  /** Not in the intro. */
  active: boolean;
};
