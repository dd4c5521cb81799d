import { newGrid } from '@/kit/canvas/wipe';
import { turnBetween } from '@/kit/numbers/motion';
import { lerp } from '@/kit/numbers/random';
import type { Pose } from '../../shared/heights/tracks';
import { type Bird, seated, visitor } from './bird';
import type { Kept } from './kept';
import { type Lanes, newLanes } from './lanes';
import type { Mark } from './marks';
import { firstStones, type Stone, settleStone, sizeOf } from './stones';
import { TOOL_NAMES, type Tool } from './tools';

export type Petal = {
  x: number;
  y: number;
  turn: number;
  kind: number;
  /** 1 high up, 0 on the sand. */
  fall: number;
};

export type Hand = { id: number; x: number; y: number } /** `behind` if there was no time to draw the rake all the way to the finger. */ & (
  | { does: 'rake'; behind: boolean }
  | { does: 'carry'; stone: number; fromX: number; fromY: number; moved: boolean }
  | { does: 'rest' }
);

export type GardenEvent =
  | { what: 'hiss'; pace: number; tool: Tool }
  | { what: 'take' | 'set'; tool: Tool }
  | { what: 'lifted' | 'laid'; size: number }
  | { what: 'half' | 'swept' | 'flies' | 'flock' }
  | { what: 'lit' | 'out'; kept: { candle: boolean } }
  /** A sparrow comes to its stone, or is touched there. */
  | { what: 'sits' | 'sings'; stone: number }
  | { what: 'says'; words?: string }
  /** `on` if it goes on where the last one ended. */
  | { what: 'mark'; mark: Mark; on: boolean }
  | { what: 'changed'; kept: { things: Things } }
  /** Something has happened since the last time. */
  | { what: 'found'; kept: Kept };

/** All but the sand: numbers for each stone and each petal, which cells have been raked lately, and on which stones sparrows sit. */
export type Things = { tool: Tool; stones: number[][]; petals: number[][]; raked: string; rests: number[]; birds?: number[] };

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
  birds: Bird[];
  /** Seconds since the light began to go over the garden. */
  shine?: number;
  /** Whether the candle burns, and how far its light has come: from 0 to 1. */
  burns: boolean;
  flame: number;
  tool: Tool;
  rake: Pose;
  /** How far from there it is still seen, after it was set down somewhere else. */
  off: { x: number; y: number };
  /** Where its pole points. */
  pole: number;
  /** From 0 to 1: let go, it returns to its place among the others. */
  home: number;
  /** Seconds without a hand. For somebody new the rake lies in the sand until the first one comes. */
  idle: number;
  offered: boolean;
  /** The other tools are there, from 0 to 1, and for how many more seconds words lie in their place. */
  laid: number;
  speaks: number;
  /** Whether a hand has been here. */
  met: boolean;
  hands: Hand[];
  /** Points that the rake went in this frame, and in a second. Lifted near the rim it runs on to it, `to` there. */
  went: number;
  pace: number;
  to?: { x: number; y: number };
  lanes: Lanes;
  /** How far beside the hand its neighbours draw it. */
  aside: number;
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
/** Seconds until a line of words has left. */
export const READING = 7.4;
/** Seconds until a tool that was let go returns to its place. */
export const LIES = 1.4;

const round = (value: number) => {
  'worklet';
  return Math.round(value * 1000) / 1000;
};

/** Places are kept as shares of the sand, so that they fit into another window. */
export function thingsOf({ tool, stones, petals, width, height, raked, rake, birds }: Garden): Things {
  'worklet';
  return {
    tool,
    stones: stones.map(({ x, y }) => [round(x / width), round(y / height)]),
    petals: petals.map(({ x, y, turn, kind }) => [round(x / width), round(y / height), round(turn), kind]),
    raked: raked.cells.join(''),
    rests: [round(rake.x / width), round(rake.y / height), round(rake.angle)],
    birds: birds.filter(({ stone, leaves }) => stone >= 0 && !leaves).map(({ stone }) => stone),
  };
}

/** The tool that is chosen lies a little higher than the others. */
export const RAISED = 12;

/** Where the tool is seen: in the sand, or on its way back to the others. */
export function placeOfTool({ rake, off, home, rack, tool, left, top }: Garden) {
  'worklet';
  const place = rack[TOOL_NAMES.indexOf(tool)];
  return {
    x: lerp(rake.x, place.x - left, home) + off.x,
    y: lerp(rake.y, place.y - top - RAISED, home) + off.y,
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
  const lean = turnBetween(side, wish);
  return side + 0.55 * lean;
}

type Opening = {
  burns?: boolean;
  /** Where a sparrow still hops. */
  hops?: Pose[];
  offered?: boolean;
  /** Whether words are said first. */
  says?: string;
};

export function newGarden(place: Place, things?: Things, { burns = false, hops, offered = false, says }: Opening = {}): Garden {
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
    birds: [
      ...(things?.birds ?? []).filter((stone) => stone in stones).map((stone) => seated(stones, stone)),
      ...(hops ? [visitor(hops)] : []),
    ],
    burns,
    flame: Number(burns),
    tool: TOOL_NAMES.find((name) => name === things?.tool) ?? 'rake',
    rake,
    off: { x: 0, y: 0 },
    pole: poleOf({ rake, hands: [] }),
    home: Number(!offered),
    idle: offered ? 0 : LIES,
    offered,
    laid: Number(!says),
    speaks: says ? READING : 0,
    met: false,
    hands: [],
    went: 0,
    pace: 0,
    lanes: newLanes(width, height),
    aside: 0,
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
