import { clamp, lerp } from '@/kit/numbers/random';
import { LAND } from './looks';
import type { Night } from './night';

/** The big wheel, in points of the fair, and how many bulbs its rim has. */
export const HUB = { x: 237, y: 300, radius: 104 };
export const BULBS = 24;
/** Whoever leads a light round the hub, so near and so far, turns it. It is heavy, and runs on. */
const [INNER, OUTER] = [24, 200];
const FASTEST = 4.5;
const [FOLLOWS, RUNS_ON] = [2.4, 0.32];
/** Turns until all bulbs shine. */
const TURNS = 2;

/** Says when its last bulb begins to shine. */
export function stepWheel(night: Night, fromX: number, fromY: number, dt: number) {
  'worklet';
  const { torch } = night;
  if (dt <= 0) return false;
  const [dx, dy] = [torch.x - HUB.x, torch.y - HUB.y];
  const far = Math.hypot(dx, dy);
  if (torch.id >= 0 && far > INNER && far < OUTER) {
    const turn = Math.atan2(dy, dx) - Math.atan2(fromY - HUB.y, fromX - HUB.x);
    const speed = (turn - 2 * Math.PI * Math.round(turn / (2 * Math.PI))) / dt;
    night.rises += (clamp(speed, -FASTEST, FASTEST) - night.rises) * (1 - Math.exp(-FOLLOWS * dt));
  } else night.rises *= Math.exp(-RUNS_ON * dt);
  if (Math.abs(night.rises) < 0.015 && torch.id < 0) night.rises = 0;
  night.beam = (night.beam + night.rises * dt) % (2 * Math.PI);
  if (night.gone === 1) return false;
  night.gone = Math.min(1, night.gone + (Math.abs(night.rises) * dt) / (2 * Math.PI * TURNS));
  night.comes = night.gone;
  return night.gone === 1;
}

/** The rails over the valley, in parts, and where the engine stops. */
export const RAILS = { y: 411, parts: 16, stop: 332 };
const REACHES = 34;
const RUNS = 0.17;

export const railsTo = (share: number) =>
  Array.from({ length: RAILS.parts }, (_, n) => share > 0 && (n * LAND.width) / RAILS.parts < share * RAILS.stop);

/** A train goes as far as it sees its rails. */
export function stepTrain(night: Night, fromX: number, fromY: number, dt: number) {
  'worklet';
  const { torch, linked, events } = night;
  if (torch.id >= 0) {
    const steps = Math.ceil(Math.hypot(torch.x - fromX, torch.y - fromY) / 12);
    for (let step = 0; step <= steps; step++) {
      const share = steps ? step / steps : 1;
      if (Math.abs(lerp(fromY, torch.y, share) - RAILS.y) > REACHES) continue;
      const n = Math.floor((lerp(fromX, torch.x, share) * RAILS.parts) / LAND.width);
      if (linked[n] !== false) continue;
      linked[n] = true;
      events.push({ what: 'links', nth: n % 8 });
    }
  }
  const dark = linked.indexOf(false);
  const seen = dark < 0 ? LAND.width : (dark * LAND.width) / RAILS.parts;
  const comes = Math.min(1, seen / RAILS.stop);
  if (comes > night.comes) {
    night.comes = comes;
    night.unkept ||= 0.1;
  }
  if (night.gone >= night.comes) return;
  night.gone = Math.min(night.comes, night.gone + RUNS * dt);
  if (night.gone === 1) events.push({ what: 'arrives' });
}
