import { Easing, type EasingFunction, ReduceMotion } from 'react-native-reanimated';

/** The figures move for everyone who breathes with them, also for those who asked for less motion. */
export const glide = (ms: number, easing?: EasingFunction) => {
  'worklet';
  return { duration: ms, easing: easing ?? Easing.inOut(Easing.sin), reduceMotion: ReduceMotion.Never };
};
