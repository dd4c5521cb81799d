import { clamp, lerp } from '@/kit/numbers/random';
import { MOON, seenFrom } from './looks';
import { moonIn } from './moon';
import type { Night } from './night';

const PAD = seenFrom(0.62, 0.15, 4.6);
/** A fuse lies on the lawn, from its end to the rocket. */
export const FUSE = [
  [20, 558],
  [46, 580],
  [92, 590],
  [140, 589],
  [186, 593],
  [226, 594],
  [262, 592],
  [288, 584],
  [280, 573],
  [PAD.x + 2, PAD.y + 4],
] as const;
const PARTS = FUSE.slice(1).map(([x, y], n) => Math.hypot(x - FUSE[n][0], y - FUSE[n][1]));
const WHOLE = PARTS.reduce((sum, part) => sum + part, 0);

/** So much of all that happens is the fuse, and the trembling after it. */
export const [BURNT, TREMBLES] = [0.5, 0.62];
/** A spark runs so quickly, and so far ahead of a light. */
const [RUNS, AHEAD] = [150, 44];
const FLIES = 5;

export function sparkAt(gone: number) {
  'worklet';
  let left = clamp(gone / BURNT, 0, 1) * WHOLE;
  let n = 0;
  while (n < PARTS.length - 1 && left > PARTS[n]) left -= PARTS[n++];
  const share = Math.min(1, left / PARTS[n]);
  return { x: lerp(FUSE[n][0], FUSE[n + 1][0], share), y: lerp(FUSE[n][1], FUSE[n + 1][1], share) };
}

/** Where the rocket stands after a share of its flight, which way it points, and how large it seems. */
export function rocketAt(share: number, high: number) {
  'worklet';
  const moon = moonIn(high);
  const [topX, topY] = [PAD.x + 50, moon.y + 40];
  const [endX, endY] = [moon.x + 7, moon.y - MOON.radius + 5];
  const left = 1 - share;
  const at = (a: number, b: number, c: number) => left * left * a + 2 * left * share * b + share * share * c;
  const [dx, dy] = [left * (topX - PAD.x) + share * (endX - topX), left * (topY - PAD.y) + share * (endY - topY)];
  // it lands on its feet
  const lands = clamp((share - 0.86) / 0.14, 0, 1);
  return {
    x: at(PAD.x, topX, endX),
    y: at(PAD.y, topY, endY),
    turn: lerp((Math.atan2(dx, -dy) * 180) / Math.PI, 0, share === 0 ? 1 : lands),
    size: lerp(0.94, 0.22, Math.min(1, 1.15 * share)),
  };
}

export const flownIn = (gone: number) => {
  'worklet';
  const share = clamp((gone - TREMBLES) / (1 - TREMBLES), 0, 1);
  return share * share * (3 - 2 * share);
};

/** A spark follows a light along the fuse. Says when the rocket has landed. */
export function stepRocket(night: Night, dt: number) {
  'worklet';
  const { torch, events, gone } = night;
  if (gone === 1) return false;
  if (gone < BURNT) {
    const ahead = sparkAt(gone + (12 * BURNT) / WHOLE);
    if (torch.id < 0 || Math.hypot(torch.x - ahead.x, torch.y - ahead.y) > AHEAD) return false;
    if (night.blink <= 0) {
      events.push({ what: 'fizzes' });
      night.blink = 0.5;
    }
    night.blink -= dt;
    night.gone = Math.min(BURNT, gone + (RUNS * BURNT * dt) / WHOLE);
    night.comes = night.gone;
    if (night.gone === BURNT) events.push({ what: 'smokes' });
    return false;
  }
  night.comes = 1;
  night.unkept ||= 1;
  night.gone = Math.min(1, gone + (gone < TREMBLES ? (TREMBLES - BURNT) / 1.5 : (1 - TREMBLES) / FLIES) * dt);
  if (gone < TREMBLES && night.gone >= TREMBLES) events.push({ what: 'lifts' });
  return night.gone === 1;
}
