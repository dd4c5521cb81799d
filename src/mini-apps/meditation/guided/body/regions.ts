import { useEffect } from 'react';
import { Easing, ReduceMotion, type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated';

// The figure stands in units of its own: 100 wide and 242 high, its middle line at x 50, y from the top of the head down.
export const BODY_W = 100;
export const BODY_H = 242;

/** The height of a region, how far its two middles lie from the middle line (0 for a single one), and its radius. */
export type BodyRegion = { y: number; dx: number; r: number };

export const REGIONS = {
  whole: { y: 120, dx: 0, r: 120 },
  crown: { y: 6, dx: 0, r: 9 },
  forehead: { y: 11, dx: 0, r: 9 },
  face: { y: 18, dx: 0, r: 10 },
  jaw: { y: 26, dx: 0, r: 9 },
  neck: { y: 37, dx: 0, r: 8 },
  shoulders: { y: 49, dx: 17, r: 10 },
  upperArms: { y: 74, dx: 25, r: 10 },
  arms: { y: 100, dx: 28, r: 14 },
  hands: { y: 146, dx: 34, r: 9 },
  chest: { y: 70, dx: 0, r: 16 },
  back: { y: 82, dx: 0, r: 19 },
  belly: { y: 101, dx: 0, r: 14 },
  hips: { y: 124, dx: 0, r: 17 },
  thighs: { y: 153, dx: 11, r: 12 },
  knees: { y: 176, dx: 10, r: 9 },
  calves: { y: 199, dx: 10, r: 10 },
  feet: { y: 231, dx: 8, r: 9 },
  legs: { y: 190, dx: 10, r: 26 },
  lowerLegs: { y: 214, dx: 9, r: 15 },
} satisfies Record<string, BodyRegion>;

export type RegionId = keyof typeof REGIONS;

export const isRegion = (key?: string | null): key is RegionId => !!key && Object.hasOwn(REGIONS, key);

/** Where the attention rests, in the figure's units. */
export type BodyFocus = { cy: SharedValue<number>; dx: SharedValue<number>; r: SharedValue<number> };

/** A focus that glides to a region, or to the whole body. */
export function useFocus(region?: string | null, duration = 2200): BodyFocus {
  const { y, dx, r } = REGIONS[isRegion(region) ? region : 'whole'];
  const focus = { cy: useSharedValue<number>(y), dx: useSharedValue<number>(dx), r: useSharedValue<number>(r) };
  // biome-ignore lint/correctness/useExhaustiveDependencies: shared values stay the same
  useEffect(() => {
    const glide = { duration, easing: Easing.inOut(Easing.cubic), reduceMotion: ReduceMotion.Never };
    focus.cy.value = withTiming(y, glide);
    focus.dx.value = withTiming(dx, glide);
    focus.r.value = withTiming(r, glide);
  }, [y, dx, r, duration]);
  return focus;
}
