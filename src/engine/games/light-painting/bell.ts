import { clamp } from '@/kit/numbers/random';
import { seenFrom } from './looks';
import type { Night } from './night';

/** From here the bell hangs, in points; `size`: of its picture. */
const YOKE = seenFrom(-0.32, 2.2, 4.6);
export const BELL_AT = { x: YOKE.x, y: YOKE.y, size: 0.86 };
export const LONG = 96;

/** Seconds for a swing to and fro, and how quickly it comes to rest. */
const [SWING, RESTS] = [2, 0.16];
/** It leans so much towards a light so far to its side. */
const [LEANS, SIDE, REACH] = [2.5, 70, 210];
/** Further out than this its clapper strikes. */
const STRIKES = 0.36;
const TOLLS = 8;
const FURTHEST = 0.85;

/** A bell follows a light; whoever swings with it makes it ring. Says when it has rung for the last time that was missing. */
export function stepBell(night: Night, dt: number) {
  'worklet';
  const { torch, flights } = night;
  for (const wave of flights) wave.since += dt;
  while (flights.length && flights[0].since > 2.6) flights.shift();
  const steps = Math.max(1, Math.ceil(dt / 0.012));
  let last = false;
  for (let n = 0; n < steps; n++) {
    const part = dt / steps;
    const near = torch.id >= 0 && Math.hypot(torch.x - BELL_AT.x, torch.y - BELL_AT.y - LONG) < REACH;
    // to the left is a turn to the right
    const pull = near ? -LEANS * clamp((torch.x - BELL_AT.x) / SIDE, -1, 1) : 0;
    const before = night.rises;
    night.rises += (pull - ((2 * Math.PI) / SWING) ** 2 * Math.sin(night.beam) - RESTS * night.rises) * part;
    night.beam = clamp(night.beam + night.rises * part, -FURTHEST, FURTHEST);
    if (before * night.rises >= 0 || Math.abs(night.beam) < STRIKES) continue;
    const loud = clamp((Math.abs(night.beam) - 0.2) / 0.6, 0.2, 1);
    night.events.push({ what: 'tolls', loud });
    flights.push({
      x: BELL_AT.x - LONG * Math.sin(night.beam),
      y: BELL_AT.y + LONG * Math.cos(night.beam),
      speedX: 0,
      speedY: 0,
      size: loud,
      since: 0,
    });
    if (night.gone === 1) continue;
    night.gone = Math.min(1, night.gone + 1 / TOLLS);
    night.comes = night.gone;
    night.unkept ||= 0.1;
    last ||= night.gone === 1;
  }
  if (torch.id < 0 && Math.abs(night.beam) < 0.012 && Math.abs(night.rises) < 0.03) {
    night.beam = 0;
    night.rises = 0;
  }
  return last;
}
