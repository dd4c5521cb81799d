import { useEffect } from 'react';
import { clamp, lerp } from '@/kit/numbers/random';
import { onMotion } from '@/platform/motion';

const SAMPLE_MS = 70;
/** How soon the way in which the phone is held counts as level: a reader in bed holds it aslant. */
const GETS_USED = 0.012;
/** In units of gravity: a hand is never quite still. */
const STILL = 0.06;

/** While `wanted`, tells how far the phone leans from how it is usually held: across and down, from -1 to 1. */
export function useLean(wanted: boolean, tell: (x: number, y: number) => void) {
  useEffect(() => {
    if (!wanted) return;
    let level: { x: number; y: number } | undefined;
    let told = '0,0';
    const stop = onMotion(({ x, y }) => {
      level ??= { x, y };
      level.x = lerp(level.x, x, GETS_USED);
      level.y = lerp(level.y, y, GETS_USED);
      const [dx, dy] = [level.x - x, y - level.y]; // the sensor feels the hand that holds against gravity
      const far = Math.hypot(dx, dy);
      const strength = far > STILL ? (2.2 * (far - STILL)) / far : 0;
      const [leanX, leanY] = [dx, dy].map((way) => Math.round(20 * clamp(strength * way, -1, 1)) / 20);
      if (told === `${leanX},${leanY}`) return;
      told = `${leanX},${leanY}`;
      tell(leanX, leanY);
    }, SAMPLE_MS);
    return () => {
      stop();
      tell(0, 0);
    };
  }, [wanted, tell]);
}
