import { clamp, smoothstep } from '@/kit/numbers/random';

/** She lies on the last piece. `bliss` grows while she is scratched behind the ear. */
export type Cat = {
  x: number;
  y: number;
  size: number;
  bliss: number;
  /** Where on her head the finger is, from -1 to 1; undefined when there is none. */
  finger?: number;
  breath: number;
  purr: number;
  lean: number;
  /** Seconds since she has made up her mind. */
  up: number;
  /** Seconds since she came back, to lie below the whole picture. */
  back: number;
  age: number;
};

export type CatEvent = { what: 'purr' | 'ear' | 'yawn' | 'gone' | 'sits' | 'left' | 'pat' };

/** When she looks up, stands, has stretched, and is out of the picture. */
export const RISES = { looks: 0.7, stands: 1.7, stretched: 3.2, gone: 7.4 };
const ENOUGH = 1.6;

export function newCat(x: number, y: number, size: number): Cat {
  'worklet';
  return { x, y, size, bliss: 0, breath: 0, purr: 0, lean: 0, up: -1, back: -1, age: 0 };
}

/** She comes in from the right, and lies down where she stands. */
export function comeBack(cat: Cat, x: number, y: number) {
  'worklet';
  cat.x = x;
  cat.y = y;
  cat.up = -1;
  cat.bliss = 0;
  cat.back = 0;
}
const ARRIVES = 2.8;

/** A finger on her head, or on her back. It does not matter how fast; she needs her time. */
export function scratch(cat: Cat, x: number, y: number) {
  'worklet';
  const [dx, dy] = [(x - cat.x) / cat.size + 50, (y - cat.y) / cat.size + 34];
  if (Math.hypot(dx, dy) > 40 && Math.hypot((dx - 50) / 1.7, dy - 8) > 38) {
    cat.finger = undefined;
    return false;
  }
  cat.finger = clamp(dx / 20, -1, 1);
  return true;
}

export function leave(cat: Cat) {
  'worklet';
  cat.finger = undefined;
}

export function stepCat(cat: Cat, dt: number, events: Pick<CatEvent[], 'push'>) {
  'worklet';
  cat.age += dt;
  cat.breath += dt * (cat.up > 0 ? 2.6 : 1.7);
  const touched = cat.finger !== undefined;
  if (touched && cat.purr <= 0) events.push({ what: 'purr' });
  cat.purr = touched ? 1.4 : Math.max(0, cat.purr - dt);
  // She leans into the hand.
  cat.lean += ((touched ? (cat.finger ?? 0) : 0) - cat.lean) * (1 - Math.exp(-5 * dt));
  if (cat.back >= 0) {
    cat.back += dt;
    return;
  }
  if (cat.up < 0) {
    cat.bliss = clamp(cat.bliss + (touched ? dt : -0.12 * dt), 0, ENOUGH);
    if (cat.bliss >= ENOUGH) cat.up = 0;
    return;
  }
  const before = cat.up;
  cat.up += dt;
  const passes = (t: number) => before < t && cat.up >= t;
  if (passes(RISES.looks)) events.push({ what: 'ear' });
  if (passes(RISES.stands)) events.push({ what: 'yawn' });
  if (passes(RISES.gone)) events.push({ what: 'gone' });
}

/** How she holds herself, for whoever draws her. */
export function poseOf({ up, back, size }: Cat) {
  'worklet';
  if (back >= 0) {
    const left = Math.max(0, ARRIVES - back);
    return {
      eyes: smoothstep(ARRIVES + 2, ARRIVES + 1.4, back),
      stand: smoothstep(ARRIVES + 1.1, ARRIVES + 0.2, back),
      stretch: 0,
      step: 6.2 * back,
      walks: smoothstep(0, 0.3, left),
      gone: -size * 92 * left,
    };
  }
  const { looks, stands, stretched } = RISES;
  const stand = smoothstep(looks + 0.1, stands, up);
  const walk = Math.max(0, up - stretched);
  return {
    eyes: smoothstep(0.2, 0.5, up),
    stand,
    /** Front down, tail up. */
    stretch: smoothstep(stands - 0.1, stands + 0.5, up) * smoothstep(stretched, stretched - 0.45, up),
    step: walk * 6.2,
    walks: smoothstep(0, 0.4, walk),
    gone: size * 92 * Math.max(0, walk - 0.15) * smoothstep(0, 0.6, walk),
  };
}
