import type { Move, Stack } from '../../shared/stacks/stacks';
import { DRINKING_FROM, gather, TURNED_AT } from './bloom';
import { aimOf, amountIn, type Flow, type Glass, glide, type Hand, isFull, newGlass, pourPose, type Shelf, waits } from './glasses';
import { levelsOfWater } from './level';
import type { Places } from './places';
import { ROOM } from './waters';

export type WaterEvent =
  | {
      what: 'gulp' | 'whole' | 'arrive';
      kind: number;
      /** How full the glass is. */
      full: number;
    }
  | { what: 'flower' | 'turning' | 'turned' };

/** What is drawn of a shelf that leaves. */
type Gone = { glasses: Glass[]; bloom: number; bouquet: readonly number[]; gathered: number };

export type World = Shelf & {
  /** For people who want no motion. */
  still: boolean;
  /** The shelf before, and how far it is on its way out, from 0 to 1. */
  leaving?: Gone & { ledges: readonly number[]; gone: number };
  /** The glass at which a hint points, or -1. */
  lit: number;
  seconds: number;
  /** Seconds since all was sorted, or -1. */
  bloom: number;
  /** The flowers of earlier shelves, by their water, and how many of them stand in the glass that was left over. */
  bouquet: readonly number[];
  gathered: number;
  /** Whether a touch has asked the flowers to drink faster. */
  hurried: boolean;
  /** How many of `REHEARSED_TURNS` have been drawn. */
  rehearsed: number;
  events: WaterEvent[];
};

/** How far glasses are turned that are drawn unseen as the game opens. The first one may come before the canvas does. */
export const REHEARSED_TURNS = [0, 0, 0.02, 0.3, 0.6, 0.8, 1.07, 1.5];

export function newWorld(places: Places, stacks: readonly Stack[], still: boolean, bouquet: readonly number[] = []): World {
  const glasses = stacks.map((stack, at) => newGlass(places, stack, at));
  const shelf = { levels: levelsOfWater(), places, glasses, flows: [], chosen: -1 };
  const world: World = {
    ...shelf,
    still,
    lit: -1,
    seconds: 0,
    bloom: -1,
    bouquet,
    gathered: 0,
    hurried: false,
    rehearsed: still ? REHEARSED_TURNS.length : 0,
    events: [],
  };
  if (allWhole(world)) {
    world.bloom = TURNED_AT;
    world.gathered = bouquet.length;
  }
  return world;
}

const allWhole = ({ glasses }: Shelf) => {
  'worklet';
  return glasses.every(({ waters }) => !waters.length || isFull(waters));
};

/** Another shelf comes in from the right, and pushes the old one out. */
export function bringIn(world: World, places: Places, stacks: readonly Stack[], bouquet: readonly number[]) {
  'worklet';
  const { still, glasses, bloom, gathered } = world;
  const { ledges } = world.places;
  world.leaving = still ? undefined : { ledges, glasses, bloom, bouquet: world.bouquet, gathered, gone: 0 };
  world.bouquet = bouquet;
  world.gathered = 0;
  world.hurried = false;
  world.places = places;
  world.glasses = stacks.map((stack, at) => newGlass(places, stack, at));
  if (!still) for (const glass of world.glasses) glass.x += 1.2 * places.width;
  world.flows = [];
  world.hand = undefined;
  world.chosen = -1;
  world.lit = -1;
  world.bloom = allWhole(world) ? TURNED_AT : -1;
}

export function point(world: World, chosen: number, lit: number) {
  'worklet';
  world.chosen = chosen;
  world.lit = lit;
}

export function hold(world: World, hand?: Hand) {
  'worklet';
  world.hand = hand;
}

/** Pours; `quiet` lets the water go over by itself. */
export function pour(world: World, [from, to, count]: Move, kind: number, quiet: boolean) {
  'worklet';
  const { x, y } = world.glasses[from];
  world.flows.push({ from, to, kind, left: count, quiet: quiet || world.still, head: 0, tail: 0, x, y, gulp: 0 });
}

/** What is in a glass that is touched sways. */
export function nudge(world: World, glass: number) {
  'worklet';
  if (!world.still) world.glasses[glass].leaning += glass % 2 ? 1.6 : -1.6;
  if (world.bloom >= 0) world.hurried = true;
}

const PORTIONS_A_SECOND = 3.6;
const FALL_SECONDS = 0.1;
const GULP_SECONDS = 0.125;

/** Whether a glass hangs where it can pour, and the water has come down. */
function reaches(world: World, flow: Flow, dt: number) {
  'worklet';
  const glass = world.glasses[flow.from];
  const pose = pourPose(world, flow.from, flow.to);
  const off = (Math.abs(glass.x - pose.x) + Math.abs(glass.y - pose.y)) / glass.radius + 3 * Math.abs(glass.turn - pose.turn);
  if (flow.head === 0 && off > 0.5) return false;
  const side = Math.sign(pose.turn);
  flow.x = glass.x + side * Math.cos(glass.turn) * glass.radius;
  flow.y = glass.y + side * Math.sin(glass.turn) * glass.radius;
  flow.head = Math.min(1, flow.head + dt / FALL_SECONDS);
  return flow.head === 1;
}

/** Moves water from one glass to the other; true when all of it has arrived. */
function run(world: World, flow: Flow, dt: number) {
  'worklet';
  const from = world.glasses[flow.from];
  const to = world.glasses[flow.to];
  const { kind, quiet } = flow;
  if (flow.left > 0) {
    if (!quiet && !reaches(world, flow, dt)) return false;
    const amount = Math.min(flow.left, PORTIONS_A_SECOND * (quiet ? 2 : 1) * dt);
    flow.left = flow.left - amount < 0.001 ? 0 : flow.left - amount;
    const top = from.waters[from.waters.length - 1];
    top.amount -= amount;
    const last = to.waters[to.waters.length - 1];
    const onto = last?.kind === kind ? last : { kind, amount: 0 };
    if (onto !== last) to.waters.push(onto);
    onto.amount += amount;
    flow.gulp -= dt;
    if (flow.gulp <= 0 && (!quiet || world.still)) {
      flow.gulp = GULP_SECONDS;
      world.events.push({ what: 'gulp', kind, full: amountIn(to) / ROOM });
      if (!world.still) to.leaning += 0.7 * Math.sin(9 * world.seconds);
    }
    if (flow.left > 0) return false;
    top.amount = Math.round(top.amount);
    if (!top.amount) from.waters.pop();
    onto.amount = Math.round(onto.amount);
  }
  flow.tail = quiet ? 1 : Math.min(1, flow.tail + dt / FALL_SECONDS);
  if (flow.tail < 1) return false;
  const whole = isFull(to.waters);
  if (whole && !world.still) to.leaning += 2.4;
  world.events.push({ what: whole ? 'whole' : 'arrive', kind, full: amountIn(to) / ROOM });
  return true;
}

function stepBloom(world: World, dt: number) {
  'worklet';
  if (!allWhole(world)) {
    world.bloom = -1;
    world.gathered = 0;
    world.hurried = false;
    return;
  }
  if (world.bloom < 0 && world.flows.length) return;
  const before = Math.max(0, world.bloom);
  const now = Math.min(TURNED_AT, before + (world.hurried ? 4 : 1) * dt);
  world.bloom = now;
  if (before < DRINKING_FROM && now >= DRINKING_FROM) world.events.push({ what: 'turning' });
  if (now < TURNED_AT) return;
  // Then those of earlier evenings come to see them.
  const stood = world.gathered;
  const { length } = world.bouquet;
  world.gathered = world.still ? length : gather(stood, length, dt);
  if (Math.floor(world.gathered) > Math.floor(stood)) world.events.push({ what: 'flower' });
  if (world.gathered === length && (before < TURNED_AT || stood < length)) world.events.push({ what: 'turned' });
}

const SETTING_SECONDS = 0.5;
/** The moment at which a stem touches the water. */
const TOUCHES = 0.6;

/** Somebody sets a flower into a glass that is whole, and takes it out again when the last pour is taken back. */
function setFlower(world: World, glass: Glass, dt: number) {
  'worklet';
  const aim = isFull(glass.waters) ? 1 : 0;
  if (glass.flower === aim) return;
  const before = glass.flower;
  const step = world.still ? 1 : dt / SETTING_SECONDS;
  glass.flower = aim ? Math.min(1, before + step) : Math.max(0, before - 2 * step);
  if (before >= TOUCHES || glass.flower < TOUCHES) return;
  world.events.push({ what: 'flower' });
  if (!world.still) glass.leaning += 1.2;
}

const LEAVING_SECONDS = 0.55;

export function stepWorld(world: World, dt: number) {
  'worklet';
  world.seconds += dt;
  if (world.rehearsed < REHEARSED_TURNS.length) world.rehearsed++;
  // Somebody who is ahead of the water does not have to wait for it.
  const pace = world.flows.length > 1 ? 1.8 * dt : dt;
  const waiting = world.flows.map((_, at) => waits(world.flows, at));
  world.flows = world.flows.filter((flow, at) => waiting[at] || !run(world, flow, pace));
  // Others come in when there is room for them.
  const here = !world.leaving || world.leaving.gone > 0.55;
  for (let at = 0; here && at < world.glasses.length; at++) glide(world.glasses[at], aimOf(world, at), world.still, pace);
  for (const glass of world.glasses) setFlower(world, glass, dt);
  const { leaving } = world;
  if (leaving) leaving.gone += dt / LEAVING_SECONDS;
  if (leaving && leaving.gone >= 1) world.leaving = undefined;
  stepBloom(world, dt);
}

export function resting(world: World) {
  'worklet';
  const { flows, leaving, hand, bloom, glasses, rehearsed, gathered, bouquet } = world;
  if (
    rehearsed < REHEARSED_TURNS.length ||
    flows.length ||
    leaving ||
    hand ||
    (bloom >= 0 && (bloom < TURNED_AT || gathered < bouquet.length))
  )
    return false;
  return glasses.every((glass, at) => {
    const { x, y, turn } = aimOf(world, at);
    const flowered = glass.flower === (isFull(glass.waters) ? 1 : 0);
    return glass.x === x && glass.y === y && glass.turn === turn && glass.lean === 0 && flowered;
  });
}
