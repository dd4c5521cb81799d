import { Easing, FadeIn, FadeOut, ReduceMotion } from 'react-native-reanimated';
import { rise } from '@/platform/rise';

export const EASE_OUT = Easing.bezier(0.23, 1, 0.32, 1);
export const EASE_IN_OUT = Easing.bezier(0.77, 0, 0.175, 1);
export const EASE_DRAWER = Easing.bezier(0.32, 0.72, 0, 1);
export const EASE_BREATH = Easing.inOut(Easing.sin);

/** Milliseconds. */
export const DUR = { press: 120, swap: 180, enter: 260, exit: 160, sheet: 340, calm: 700 } as const;

export const SPRING_SETTLE = { damping: 26, stiffness: 320, mass: 1 } as const;

/** An element that rises 8 px into its place while it appears. */
export const enterUp = (delay = 0) => rise().duration(DUR.enter).delay(delay).easing(EASE_OUT).reduceMotion(ReduceMotion.Never);

/** `enterUp` for the items of a list, one after another; from the seventh on they come together. */
export const stagger = (index: number, base = 0) => enterUp(base + Math.min(index, 6) * 50);

export const fadeIn = (duration: number = DUR.swap, delay = 0) =>
  FadeIn.duration(duration).delay(delay).easing(EASE_OUT).reduceMotion(ReduceMotion.Never);

export const fadeOut = (duration: number = DUR.exit) => FadeOut.duration(duration).easing(EASE_OUT).reduceMotion(ReduceMotion.Never);
