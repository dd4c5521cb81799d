import type { TablePlace } from './places';

/** What a plate brings, from the first on; later they come round again. */
const ROUNDS = ['line', 'gap', 'fork', 'grow', 'bell', 'rise'] as const;
export type Kind = (typeof ROUNDS)[number];

export const kindOf = (round: number): Kind => {
  'worklet';
  return ROUNDS[round < ROUNDS.length ? round : 1 + ((round - 1) % (ROUNDS.length - 1))];
};

/** Whether it comes round for the second time, the fourth and so on: then it is the other way round. */
const isOther = (round: number) => {
  'worklet';
  return Math.floor((round - 1) / (ROUNDS.length - 1)) % 2 === 1;
};

/** Each is a little taller than the one before it, until one is as large as a door; or it begins with the door. */
export function sizeNext(round: number, before?: number) {
  'worklet';
  if (kindOf(round) !== 'grow') return 1;
  if (isOther(round)) return before === undefined ? 3.3 : Math.max(0.6, before / 1.085);
  return before === undefined ? 0.75 : Math.min(3.6, 1.075 * before);
}

export const bellOn = ({ left, right, far, near }: TablePlace, round: number) => {
  'worklet';
  const [x, y] = isOther(round) ? [0.28, 0.68] : [0.72, 0.27];
  return { x: left + x * (right - left), y: far + y * (near - far), rung: 0 };
};

type Way = readonly (readonly [x: number, y: number])[];

/** What stands there already, as lines of places on the plate: somebody has begun. The first of a later line is linked with that one of the first. */
export function begun(round: number, { left, right, far, near }: TablePlace): { way: Way; from: number }[] {
  'worklet';
  const kind = kindOf(round);
  const [wide, tall] = [right - left, near - far];
  const at = (x: number, y: number) => [left + x * wide, far + y * tall] as const;
  if (kind === 'gap') {
    const other = isOther(round);
    const arc = (n: number) => {
      const [along, aside] = [14 * (n - 10), 17 * Math.cos(0.32 * (n - 10))];
      return other ? at(0.5 + aside / wide, 0.5 + (0.83 * along) / tall) : at(0.5 + along / wide, 0.5 + aside / tall);
    };
    const way = (from: number, to: number) => Array.from({ length: to - from }, (_, n) => arc(from + n));
    // two are missing, one too many for the wave to leap over
    return [
      { way: way(0, 10), from: -1 },
      { way: way(13, 21), from: -1 },
    ];
  }
  if (kind === 'fork') {
    const up = isOther(round) ? -1 : 1;
    const stem = Array.from({ length: 8 }, (_, n) => at(0.5, 0.5 + up * (0.18 - (13 * n) / tall)));
    const arm = (side: number) =>
      Array.from({ length: 7 }, (_, n) => {
        const [x, y] = stem[stem.length - 1];
        const turn = 0.5 + 0.09 * n;
        return [x + side * (6 + 12 * (n + 0.4) * Math.sin(turn)), y - up * 11 * (n + 1) * Math.cos(turn)] as const;
      });
    return [
      { way: stem, from: -1 },
      { way: arm(-1), from: 7 },
      { way: arm(1), from: 7 },
    ];
  }
  return [];
}
