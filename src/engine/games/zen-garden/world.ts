import { newGrid } from '@/kit/canvas/wipe';
import type { Pose } from '../../shared/heights/tracks';
import type { Bird } from './bird';
import type { Mark } from './marks';
import { firstStones, type Stone, settleStone, sizeOf } from './stones';
import { TOOL_NAMES, type Tool } from './tools';

export type Petal = { x: number; y: number; turn: number; kind: number /** 1 high up, 0 on the sand. */; fall: number };

export type Hand = { id: number; x: number; y: number } & (
  | { does: 'rake' }
  | { does: 'carry'; stone: number; fromX: number; fromY: number; moved: boolean }
  | { does: 'rest' }
);

export type GardenEvent =
  | { what: 'hiss'; pace: number; tool: Tool }
  | { what: 'take' | 'set'; tool: Tool }
  | { what: 'lifted' | 'laid'; size: number }
  | { what: 'half' | 'swept' | 'flies' | 'lit' | 'out' }
  /** `on` if it goes on where the last one ended. */
  | { what: 'mark'; mark: Mark; on: boolean }
  | { what: 'changed'; things: Things };

/** All but the sand: numbers for each stone and each petal, and which cells have been raked lately. */
export type Things = { tool: Tool; stones: number[][]; petals: number[][]; raked: string; rests: number[] };

export type Garden = {
  /** Where the sand lies in the window. */
  left: number;
  top: number;
  width: number;
  height: number;
  /** Where the tools lie: the middle of their heads. */
  rack: { x: number; y: number }[];
  still: boolean;
  stones: Stone[];
  petals: Petal[];
  bird?: Bird;
  /** Whether the candle burns, and how far its light has come: from 0 to 1. */
  burns: boolean;
  flame: number;
  tool: Tool;
  rake: Pose;
  /** How far from there it is still seen, after it was set down somewhere else. */
  off: { x: number; y: number };
  /** Where its pole points. */
  pole: number;
  hands: Hand[];
  raked: ReturnType<typeof newGrid>;
  done: number;
  /** Points that the rake went since the last sound, and for how many seconds. */
  travel: number;
  since: number;
  /** What is not yet drawn into the sand, and what is not yet kept. */
  fresh: Mark[];
  way?: Mark;
  on: boolean;
  /** How often a screen reader has asked for help. */
  helped: number;
  seed: number;
  events: GardenEvent[];
};

export type Place = Pick<Garden, 'left' | 'top' | 'width' | 'height' | 'rack' | 'still'>;

const COLS = 22;

const round = (value: number) => {
  'worklet';
  return Math.round(value * 1000) / 1000;
};

/** Places are kept as shares of the sand, so that they fit into another window. */
export function thingsOf({ tool, stones, petals, width, height, raked, rake }: Garden): Things {
  'worklet';
  return {
    tool,
    stones: stones.map(({ x, y }) => [round(x / width), round(y / height)]),
    petals: petals.map(({ x, y, turn, kind }) => [round(x / width), round(y / height), round(turn), kind]),
    raked: raked.cells.join(''),
    rests: [round(rake.x / width), round(rake.y / height), round(rake.angle)],
  };
}

/** Something was pressed into the sand. */
export function print(garden: Garden, mark: Mark) {
  'worklet';
  garden.fresh.push(mark);
  garden.events.push({ what: 'mark', mark, on: false });
}

/** The pole points across the head, on the side where the hand is, and leans towards the hand. */
export function poleOf({ rake, hands }: Pick<Garden, 'rake' | 'hands'>) {
  'worklet';
  const hand = hands.find(({ does }) => does === 'rake');
  const wish = hand ? Math.atan2(Math.max(50, hand.y + 40 - rake.y), hand.x + 24 - rake.x) : 1.1;
  const side = Math.cos(wish - rake.angle) < 0 ? rake.angle + Math.PI : rake.angle;
  const lean = Math.atan2(Math.sin(wish - side), Math.cos(wish - side));
  return side + 0.55 * lean;
}

export function newGarden(place: Place, things?: Things, burns = false): Garden {
  const { width, height } = place;
  const kept = things?.stones.length === 5 ? things.stones : undefined;
  const stones = kept
    ? kept.map(([x, y], n) => ({ x: x * width, y: y * height, radius: sizeOf(n, width), lift: 0 }))
    : firstStones(width, height);
  if (kept) for (let n = 0; n < stones.length; n++) settleStone(stones, n, width, height);
  const raked = newGrid(width, height, COLS);
  if (things?.raked.length === raked.cells.length) raked.cells = [...things.raked].map(Number);
  const [x, y, angle] = things?.rests ?? [0.6, 0.5, 0.9];
  const rake = { x: x * width, y: y * height, angle, along: 0 };
  return {
    ...place,
    stones,
    petals: (things?.petals ?? []).map(([x, y, turn, kind]) => ({ x: x * width, y: y * height, turn, kind, fall: 0 })),
    burns,
    flame: Number(burns),
    tool: TOOL_NAMES.find((name) => name === things?.tool) ?? 'rake',
    rake,
    off: { x: 0, y: 0 },
    pole: poleOf({ rake, hands: [] }),
    hands: [],
    raked,
    done: raked.cells.filter((cell) => cell === 1).length,
    travel: 0,
    since: 0,
    fresh: [],
    on: false,
    helped: 0,
    seed: 11,
    events: [],
  };
}
