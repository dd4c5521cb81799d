/** Another number from 0 up to 1 each time, on either thread. */
export function rnd() {
  'worklet';
  return Math.random();
}

/** A factor around 1 for the speed of a sound, so that a repeated one is never quite the same. */
export const vary = (spread = 0.1) => 1 - spread / 2 + rnd() * spread;
