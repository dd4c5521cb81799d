import { rnd } from '../chance';
import { type FireState, fieldAt } from './field';
import type { Sheet } from './sheet';

export const PN = 240;
export const FLAME_BIT = 0;
export const SPARK = 1;
export const SMOKE = 2;
export const ASH = 3;

/** A ring of slots, made once: the newest takes the place of the oldest. A slot without life is free. */
export type ParticleBuffer = {
  x: number[];
  y: number[];
  vx: number[];
  vy: number[];
  /** Seconds left, and how many it was born with. */
  life: number[];
  max: number[];
  size: number[];
  kind: number[];
  next: number;
};

const zeros = () => new Array<number>(PN).fill(0);

export const makeParticles = (): ParticleBuffer => ({
  x: zeros(),
  y: zeros(),
  vx: zeros(),
  vy: zeros(),
  life: zeros(),
  max: zeros(),
  size: zeros(),
  kind: zeros(),
  next: 0,
});

/** By kind, each a least value and what chance adds: life in seconds, sideways spread, upward speed, size. */
const BIRTH = [
  { life: 0.45, moreLife: 0.5, spread: 18, rise: -40, moreRise: -60, size: 5, moreSize: 9 },
  { life: 1.4, moreLife: 1.4, spread: 40, rise: -30, moreRise: -70, size: 0.9, moreSize: 1.6 },
  { life: 2.2, moreLife: 1.6, spread: 18, rise: -18, moreRise: -22, size: 10, moreSize: 14 },
  { life: 2.6, moreLife: 2.4, spread: 30, rise: -14, moreRise: -26, size: 1.6, moreSize: 2.6 },
];

export function spawn(particles: ParticleBuffer, x: number, y: number, kind: number) {
  'worklet';
  const born = BIRTH[kind];
  const i = particles.next;
  particles.next = (i + 1) % PN;
  particles.x[i] = x + (rnd() - 0.5) * 6;
  particles.y[i] = y + (rnd() - 0.5) * 6;
  particles.vx[i] = (rnd() - 0.5) * born.spread;
  particles.vy[i] = born.rise + born.moreRise * rnd();
  particles.life[i] = born.life + born.moreLife * rnd();
  particles.max[i] = particles.life[i];
  particles.size[i] = born.size + born.moreSize * rnd();
  particles.kind[i] = kind;
}

/** Fire, sparks, smoke and ash come from where the paper's edge glows. */
export function emitFromEdge(particles: ParticleBuffer, fire: FireState, { x, y, w, h }: Sheet, tries: number) {
  'worklet';
  for (let i = 0; i < tries; i++) {
    const u = rnd();
    const v = rnd();
    const field = fieldAt(fire, u, v, w, h);
    if (field <= 0 || field >= 0.028) continue;
    const lot = rnd();
    spawn(particles, x + u * w, y + v * h, lot < 0.6 ? FLAME_BIT : lot < 0.82 ? SPARK : lot < 0.94 ? SMOKE : ASH);
  }
}

/** The flame that a finger holds. */
export function emitFromFinger(particles: ParticleBuffer, x: number, y: number) {
  'worklet';
  spawn(particles, x, y - 6, FLAME_BIT);
  if (rnd() < 0.3) spawn(particles, x, y - 10, SPARK);
}

const SWAY = [8, 30, 8, 22];
const LIFT = [-60, -12, -4, 3];

export function moveParticles(particles: ParticleBuffer, seconds: number, dt: number) {
  'worklet';
  const { x, y, vx, vy, life, size, kind } = particles;
  const drag = Math.exp(-1.2 * dt);
  for (let i = 0; i < PN; i++) {
    if (life[i] <= 0) continue;
    const sway = Math.sin(seconds * (kind[i] === ASH ? 2.2 : 6) + i) * SWAY[kind[i]];
    vx[i] = (vx[i] + sway * dt) * drag;
    vy[i] += LIFT[kind[i]] * dt;
    x[i] += vx[i] * dt;
    y[i] += vy[i] * dt;
    if (kind[i] === SMOKE) size[i] += 16 * dt;
    if (kind[i] === FLAME_BIT) size[i] *= Math.exp(-1.6 * dt);
    life[i] -= dt;
  }
}

export function anyAlive({ life }: ParticleBuffer) {
  'worklet';
  for (let i = 0; i < PN; i++) if (life[i] > 0) return true;
  return false;
}

/** The paper is gone: its last flakes fly up. */
export function burst(particles: ParticleBuffer, { x, y, w, h }: Sheet) {
  'worklet';
  for (let k = 0; k < 46; k++) {
    spawn(particles, x + rnd() * w, y + h * (0.15 + 0.85 * rnd()), k % 5 === 0 ? SPARK : ASH);
  }
}
