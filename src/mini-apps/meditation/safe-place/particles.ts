import type { PlayArea } from '@/kit/frame/area';
import { clamp, rng } from '@/kit/numbers/random';
import type { ParticleKind } from './moods';

export const COUNTS: Record<ParticleKind, number> = {
  fireflies: 34,
  snow: 110,
  petals: 34,
  leaves: 22,
  bubbles: 32,
  rain: 110,
  motes: 54,
  mist: 12,
  stars: 70,
};

/** Where a particle begins, and how it differs from the others. */
export type ParticleSeed = { bx: number; by: number; v: number; s: number; ph: number; r: number };

/** The same at every visit. */
export function sow(kind: ParticleKind, { width, height }: PlayArea): ParticleSeed[] {
  const rand = rng(977 * kind.length + Math.round(width));
  return Array.from({ length: COUNTS[kind] }, () => ({
    bx: rand() * width,
    by: rand() * height,
    v: 0.5 + rand(),
    s: 0.6 + 0.8 * rand(),
    ph: 2 * Math.PI * rand(),
    r: rand(),
  }));
}

/**
 * `size` is its radius, or half its length; 0 hides it. `flat` is 1 for what is seen from the front, 0 from its edge, and -1 from
 * behind.
 */
export type Pose = { x: number; y: number; size: number; turn?: number; flat?: number };

function wrap(a: number, m: number) {
  'worklet';
  return ((a % m) + m) % m;
}

/** Grows in and out where a particle would jump from one end of its way to the other. */
function ends(at: number, way: number) {
  'worklet';
  return clamp(8 * Math.min(at / way, 1 - at / way), 0, 1);
}

/** Where a particle is after so many seconds. */
export function poseOf(kind: ParticleKind, { bx, by, v, s, ph, r }: ParticleSeed, t: number, { width: w, height: h }: PlayArea): Pose {
  'worklet';
  const sway = (rate: number, phase = ph) => Math.sin(rate * t + phase);
  switch (kind) {
    case 'fireflies': {
      const up = wrap(0.75 * by - 4 * v * t + 30 * Math.cos(0.23 * s * t + ph), 0.78 * h);
      const glow = sway(1.3 * s);
      const x = bx + 40 * sway(0.3 * s) + 24 * sway(0.11, 2 * ph);
      return { x, y: 0.25 * h + up, size: glow > 0.05 ? (1 + 2.6 * glow) * ends(up, 0.78 * h) : 0 };
    }
    case 'snow':
      return {
        x: wrap(bx + 18 * sway(0.7 * s) + 6 * t, w + 20) - 10,
        y: wrap(by + (18 + 26 * v) * t, h + 20) - 10,
        size: 0.9 + 2.4 * r,
      };
    case 'petals':
    case 'leaves':
      return {
        x: wrap(bx + (12 + 10 * v) * t + 26 * sway(0.9 * s), w + 40) - 20,
        y: wrap(by + ((kind === 'petals' ? 20 : 26) + 18 * v) * t, h + 40) - 20,
        size: (kind === 'petals' ? 4 : 6) + 4 * r,
        turn: 1.2 * s * t + ph,
        flat: sway(1.7 * s),
      };
    case 'bubbles':
      return { x: bx + 10 * sway(1.1 * s), y: h - wrap(by + (16 + 22 * v) * t, h + 30) + 15, size: 1.5 + 4.5 * r };
    case 'rain':
      return { x: wrap(bx - 60 * t, w + 20) - 10, y: wrap(by + (420 + 220 * v) * t, h + 40) - 20, size: 6 + 4 * r };
    case 'motes': {
      const y = wrap(by - (5 + 6 * v) * t, h);
      return { x: bx + 30 * sway(0.35 * s), y, size: (0.8 + 1.6 * r) * (0.6 + 0.4 * sway(s)) * ends(y, h) };
    }
    case 'mist': {
      const up = wrap(0.6 * by + (4 + 4 * v) * t, 0.9 * h);
      return { x: wrap(bx + 5 * s * t, w + 160) - 80, y: h - up, size: (40 + 50 * r) * ends(up, 0.9 * h) };
    }
    case 'stars': {
      const high = clamp((0.92 * h - by) / (0.2 * h), 0, 1); // lower down there may be mountains
      return { x: bx, y: 0.5 * by, size: (0.5 + 1.3 * r) * (0.35 + 0.65 * Math.abs(sway(0.8 * s))) * high };
    }
  }
}
