import { clamp, hash01, lerp } from '@/kit/numbers/random';
import { MOON } from './looks';
import { moonIn } from './moon';
import type { Night } from './night';

/** Where the cat sits on its roof, and where the wood lies, in points of the land. */
export const SEAT = { x: 225, y: 507 };
export const FIRE = { x: 204, y: 604 };

/** A line of light is a way to the moon if it passes so near to the cat and to the moon. */
const [STEPS_ON, STEPS_OFF] = [64, 56];
/** Points that a cat climbs in a second, and after which it takes its next step. */
const CLIMBS = 78;
const STRIDE = 13;

const nearest = (points: readonly number[], x: number, y: number, reach: number) => {
  'worklet';
  let [best, least] = [-1, reach];
  for (let i = 0; i < points.length; i += 2) {
    const far = Math.hypot(points[i] - x, points[i + 1] - y);
    if (far < least) [best, least] = [i, far];
  }
  return best;
};

/** The part of a line that leads from the cat to the moon, whichever way it was drawn; empty if none does. */
export function ladderIn(sweeps: readonly { points: number[] }[], high: number): number[] {
  'worklet';
  const moon = moonIn(high);
  for (const { points } of sweeps) {
    const from = nearest(points, SEAT.x, SEAT.y - 20, STEPS_ON);
    const to = nearest(points, moon.x, moon.y, STEPS_OFF);
    if (from < 0 || to < 0 || from === to) continue;
    if (from < to) return points.slice(from, to + 2);
    const back: number[] = [];
    for (let i = from; i >= to; i -= 2) back.push(points[i], points[i + 1]);
    return back;
  }
  return [];
}

const longIs = (points: readonly number[]) => {
  'worklet';
  let long = 0;
  for (let i = 2; i < points.length; i += 2) long += Math.hypot(points[i] - points[i - 2], points[i + 1] - points[i - 1]);
  return long;
};

/** Where the cat is, how large it seems, and which of its poses it has. */
export function catAt({ ladder, gone, place }: Pick<Night, 'ladder' | 'gone' | 'place'>) {
  'worklet';
  if (gone === 0) return { ...SEAT, size: 0.86, pose: 0 };
  const moon = moonIn(place.high);
  const size = lerp(0.86, 0.42, gone);
  if (gone === 1 || ladder.length < 4) return { x: moon.x + 3, y: moon.y - MOON.radius + 3, size, pose: 0 };
  const way = gone * longIs(ladder);
  let left = way;
  let i = 2;
  for (; i < ladder.length - 2; i += 2) {
    const part = Math.hypot(ladder[i] - ladder[i - 2], ladder[i + 1] - ladder[i - 1]);
    if (left <= part) break;
    left -= part;
  }
  const part = Math.hypot(ladder[i] - ladder[i - 2], ladder[i + 1] - ladder[i - 1]) || 1;
  const share = Math.min(1, left / part);
  return {
    x: lerp(ladder[i - 2], ladder[i], share),
    y: lerp(ladder[i - 1], ladder[i + 1], share) - 4 - 2 * Math.abs(Math.sin((Math.PI * way) / STRIDE)),
    size,
    pose: 1 + (Math.floor(way / STRIDE) % 2),
  };
}

/** The cat looks whether the light that hangs there leads to the moon. */
export function lookForLadder(night: Night) {
  'worklet';
  if (night.comes > 0) return;
  night.ladder = ladderIn(night.sweeps, night.place.high);
  if (!night.ladder.length) return;
  night.comes = 1;
  night.unkept ||= 0.1;
  night.events.push({ what: 'climbs' });
}

export function stepCat(night: Night, dt: number) {
  'worklet';
  if (night.gone >= night.comes) return;
  night.gone = Math.min(1, night.gone + (CLIMBS * dt) / Math.max(200, longIs(night.ladder)));
  if (night.gone === 1) night.events.push({ what: 'sits' });
}

/** So near to the wood a hand that is quicker than this many points a second warms it; four times as quick is the best. */
const RUBS = 74;
const QUICK = 150;
const WARMS = 1 / 800;
const COOLS = 0.05;

/** Rubbed with light, dry wood begins to smoke, and then it burns. Says when it does. */
export function warmWood(night: Night, way: number, dt: number) {
  'worklet';
  const { torch, gone, events } = night;
  if (gone === 1 || dt <= 0) return false;
  const rubs = torch.id >= 0 && Math.hypot(torch.x - FIRE.x, torch.y - FIRE.y) < RUBS;
  // a hand turns back at both ends
  night.rises += ((rubs ? way / dt : 0) - night.rises) * (1 - Math.exp(-5 * dt));
  const much = clamp(night.rises - QUICK, 0, 3 * QUICK) * WARMS;
  night.gone = clamp(gone + (much - COOLS) * dt, 0, 1);
  night.comes = night.gone;
  if (gone < 0.15 && night.gone >= 0.15) events.push({ what: 'smokes' });
  return night.gone === 1;
}

/** A torch that is moved slower than this many points a second seems still, after so many seconds of it a swan has come all the way. */
const STILL = 46;
const TRUSTS = 6.5;
const SWIMS = 0.3;

/** Who lives on the lake comes to a light that keeps still over the water. */
export function stepSwan(night: Night, way: number, dt: number) {
  'worklet';
  const { torch, land } = night;
  if (dt <= 0 || night.gone === 1) return;
  night.rises += (way / dt - night.rises) * (1 - Math.exp(-5 * dt));
  const waits = torch.id >= 0 && torch.y > (land.mirror ?? 0) && night.rises < STILL;
  if (waits) night.comes = Math.min(1, night.comes + dt / TRUSTS);
  if (night.gone >= night.comes) return;
  night.gone = Math.min(night.comes, night.gone + SWIMS * dt);
  if (night.gone < 1) return;
  night.unkept ||= 0.1;
  night.events.push({ what: 'swims' });
}

const WORMS = 26;
/** Glow-worms sit in the crown of the oak, and a few in the grass: x and y. */
export const GLOWWORMS = Array.from({ length: WORMS }, (_, n) => {
  if (n % 5 === 4) return [30 + 350 * hash01(n + 3), 586 + 84 * hash01(n + 40)];
  const [turn, far] = [2.4 * n, Math.sqrt((n + 0.5) / WORMS)];
  return [292 + 108 * far * Math.cos(turn), 238 + 78 * far * Math.sin(turn)];
});
/** They see a light from so far away, and wait for so many seconds of darkness, one a little longer than the next. */
const SHY = 128;
const [DARES, EACH] = [0.9, 0.2];

/** They shine only where it is dark. */
export function stepWorms(night: Night, dt: number) {
  'worklet';
  const { glows, torch, quiet } = night;
  let there = 0;
  for (let n = 0; n < glows.length; n++) {
    const [x, y] = GLOWWORMS[n];
    const lit = torch.id >= 0 && Math.hypot(torch.x - x, torch.y - y) < SHY;
    if (lit) glows[n] = Math.max(0, glows[n] - 4 * dt);
    else if (glows[n] > 0 || quiet > DARES + EACH * ((n * 7) % WORMS)) glows[n] = Math.min(1, glows[n] + 1.6 * dt);
    if (glows[n] === 1) there++;
  }
  const share = there / glows.length;
  if (share === 1 && night.gone < 1) {
    night.unkept ||= 0.1;
    night.events.push({ what: 'dare' });
  }
  night.gone = share;
  night.comes = share;
}

export const newWorms = (share: number) => GLOWWORMS.map((_, n) => (n < Math.round(share * WORMS) ? 1 : 0));

/** A small ghost flits about its castle; where it ends up, so many seconds after somebody has looked at it for long enough. */
const STANDS = { x: 206, y: 606, size: 1.12 };
const [LOOKED_AT, FORGETS, COMES] = [3.6, 14, 1.8];
const BESIDE = 66;

export function ghostAt({ beam, gone, beams }: Pick<Night, 'beam' | 'gone' | 'beams'>) {
  'worklet';
  const x = 206 + 138 * Math.sin(beam) + 26 * Math.sin(2.7 * beam);
  const y = 452 + 84 * Math.sin(1.7 * beam + 1);
  if (gone < 1) return { x, y, size: 0.66 };
  const near = beams * beams * (3 - 2 * beams);
  return { x: lerp(x, STANDS.x, near), y: lerp(y, STANDS.y, near), size: lerp(0.66, STANDS.size, near) };
}

export function stepGhost(night: Night, dt: number) {
  'worklet';
  const { torch } = night;
  if (night.gone === 1) {
    night.beams = Math.min(1, night.beams + dt / COMES);
    return;
  }
  night.beams = 0;
  // the longer one looks, the more it shows off
  night.beam += dt * (0.5 + 0.45 * night.gone);
  const { x, y, size } = ghostAt(night);
  const seen = torch.id >= 0 && Math.hypot(torch.x - x, torch.y - y + 42 * size) < BESIDE;
  night.gone = clamp(night.gone + (seen ? dt / LOOKED_AT : -dt / FORGETS), 0, 1);
  night.comes = night.gone;
  if (night.gone < 1) return;
  night.unkept ||= 0.1;
  night.events.push({ what: 'waves' });
}

/** After so many points of light in the air the whole sky is hung with it. */
const HANGS = 1000;

/** Over the ice every line in the sky becomes a veil. Says when there are enough of them. */
export function hangVeils(night: Night, way: number, air: boolean) {
  'worklet';
  if (night.gone === 1 || night.torch.id < 0 || !air) return false;
  night.gone = Math.min(1, night.gone + way / HANGS);
  night.comes = night.gone;
  return night.gone === 1;
}
