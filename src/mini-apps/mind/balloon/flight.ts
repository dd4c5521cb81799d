import { clamp, lerp } from '@/kit/numbers/random';
import { CLIMB } from './skies';

/** How the air moves a balloon: points, and angles in degrees. It follows from the time alone. */
export function sway(seconds: number) {
  'worklet';
  return {
    x: 5 * Math.sin(seconds * 0.53) + 2.2 * Math.sin(seconds * 1.17 + 1),
    y: 4 * Math.sin(seconds * 0.71 + 0.5),
    tilt: 2.6 * Math.sin(seconds * 0.53 + 0.7) + 1.1 * Math.sin(seconds * 1.31),
    // The tag hangs behind: it answers later, and wider.
    swing: 3.4 * Math.sin(seconds * 0.53 - 0.5) + 1.8 * Math.sin(seconds * 1.9 + 2),
  };
}

export const FLIGHT_SECONDS = 26;

/** Where a balloon is, `seconds` after somebody let it go: `x` and `y` in parts of the screen, `climb` for the sky around it. */
export function flight(seconds: number) {
  'worklet';
  const t = clamp(seconds / FLIGHT_SECONDS, 0, 1);
  const soft = t * t * (3 - 2 * t);
  // The hand opens, the string gives a little, and only then does it rise.
  const dip = 0.012 * Math.sin(Math.PI * clamp(seconds / 0.9, 0, 1));
  // At first it rises faster than we can look up.
  const ahead = 0.1 * Math.sin(Math.PI * clamp(seconds / 9, 0, 1));
  const away = clamp((seconds - 3) / (FLIGHT_SECONDS - 3), 0, 1);
  return {
    climb: CLIMB * soft,
    x: 0.5 + 0.05 * Math.sin(seconds * 0.34) * Math.min(1, seconds / 4) + 0.16 * away * away,
    y: lerp(0.33, 0.2, soft) + dip - ahead,
    scale: (1 - away) ** 2 * 0.97 + 0.03,
  };
}
