import { hash01, lerp } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { SPOTS, type Spot } from './looks';

/** One unit of the forest is `scale` points; 0, 0 is the middle of its upper edge, and `y` grows downwards. */
export type Place = Room & { scale: number; view: { width: number; height: number; top: number; bottom: number } };

export function placeOf(room: Room): Place {
  const scale = Math.min(1.3, Math.max(0.7, Math.min(room.width / 412, (room.bottom - room.top) / 640)));
  const view = { width: room.width / scale, height: room.height / scale, top: room.top / scale, bottom: room.bottom / scale };
  return { ...room, scale, view };
}

/** Words stand on the ground, and over the lowest trunks. */
export const busyOf = ({ top, bottom }: Place) => ({ top, bottom: bottom - 84 });

/** `far` is 1 for those among which the leaf falls, and less for those behind. */
export type Trunk = { x: number; radius: number; far: number; from: number };
/** `way` is 1 to the right. */
export type Twig = { x: number; y: number; way: number; long: number };
export type Web = { x: number; y: number; radius: number };
export type Forest = {
  seed: number;
  /** The ground. */
  deep: number;
  trunks: readonly Trunk[];
  twigs: readonly Twig[];
  webs: readonly Web[];
  /** Places of their own: those on the ground, and a window on the way. */
  spots: readonly { kind: Spot; x: number; y: number }[];
};

/** From one end of the forest to the other. */
export const WIDE = 1120;
const STEP = 224;

/**
 * A forest from a seed: 6800 deep, it takes a little more than a minute to fall through. `count` spiders have been at work. Below
 * is what is `wanted`, and then what was not found yet.
 */
export function newForest(seed: number, deep = 6800, count = 0, wanted: readonly Spot[] = [], found: readonly Spot[] = []): Forest {
  const chance = (n: number) => hash01(seed + 17.3 * n);
  const near = Array.from({ length: 5 }, (_, n) => ({
    x: (n - 2) * STEP + 40 * (chance(n) - 0.5),
    radius: 27 + 13 * chance(n + 9),
    far: 1,
    from: chance(n + 20),
  }));
  const behind = Array.from({ length: 11 }, (_, n) => {
    const far = n < 6 ? 0.45 : 0.7;
    return {
      x: ((n % 6) - 2.5) * 170 + 90 * (chance(n + 30) - 0.5),
      radius: lerp(12, 20, (far - 0.45) * 4) + 5 * chance(n + 50),
      far,
      from: chance(n + 40),
    };
  });
  const twigs: Twig[] = [{ x: near[2].x + near[2].radius - 6, y: 170, way: 1, long: 118 }];
  for (let n = 0, y = 620; y < deep - 500; n++, y += 170 + 140 * chance(n + 60)) {
    const { x, radius } = near[Math.floor(5 * chance(n + 70))];
    const way = x < -300 ? 1 : x > 300 ? -1 : chance(n + 80) < 0.5 ? 1 : -1;
    twigs.push({ x: x + way * (radius - 6), y, way, long: 84 + 40 * chance(n + 90) });
  }
  const webs = Array.from({ length: count }, (_, n) => {
    // the first one is where the leaf comes down
    const gap = n ? (1 + n) % 4 : 2;
    const [a, b] = [near[gap], near[gap + 1]];
    return { x: (a.x + b.x) / 2, y: n ? (deep * (n + 0.45)) / count : 1300, radius: (b.x - a.x) / 2 - 8 };
  });
  const house = { kind: 'window' as const, x: near[1 + Math.floor(3 * chance(7))].x, y: Math.round((0.5 + 0.2 * chance(8)) * deep) };
  // over the window and before a web nothing is in the way
  const isOpen = ({ x, y }: Twig) =>
    (Math.abs(x - house.x) > 150 || Math.abs(y - house.y + 200) > 260) &&
    webs.every((web) => Math.abs(y - web.y) > web.radius + 40 || Math.abs(x - web.x) > web.radius + 50);
  const all = Object.keys(SPOTS) as Spot[];
  const rank = (kind: Spot) => (wanted.includes(kind) ? -1 : found.includes(kind) ? 1 : 0) + 0.9 * chance(300 + all.indexOf(kind));
  const kinds = all.filter((kind) => kind !== 'window').sort((a, b) => rank(a) - rank(b));
  const first = Math.floor(4 * chance(5));
  return {
    seed,
    deep,
    trunks: [...behind, ...near],
    twigs: twigs.filter((twig, n) => n === 0 || isOpen(twig)),
    webs,
    spots: [
      house,
      // between the trunks, so that each can be reached and seen
      ...[-1.9, -0.55, 0.5, 1.62].map((at, n) => {
        const x = at * STEP + 14 * (chance(n + 99) - 0.5);
        return { kind: kinds[(first + n) % 4], x, y: deep };
      }),
    ],
  };
}
