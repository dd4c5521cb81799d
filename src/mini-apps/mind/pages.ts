import { FadeInRight, FadeOutLeft, ReduceMotion } from 'react-native-reanimated';
import { DUR, EASE_OUT } from '@/kit';

/** How long a page waits for the one before, or their words would lie over each other. */
const AFTER_MS = 70;

/** One page of questions comes from the right as soon as the one before has almost left to the left. */
export const pageIn = FadeInRight.delay(AFTER_MS).duration(DUR.enter).easing(EASE_OUT).reduceMotion(ReduceMotion.Never);
export const pageOut = FadeOutLeft.duration(DUR.exit).easing(EASE_OUT).reduceMotion(ReduceMotion.Never);
