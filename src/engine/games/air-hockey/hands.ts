import { MALLET } from './place';
import type { Table } from './rounds';
import { SHORT } from './sheet';
import { resting } from './sim';
import type { World } from './world';

/** A finger that has been still for so long, such as the edge of a palm, may lose the mallet to another. */
const PALM = 0.6;
const TAP = 0.4;

const ends = ({ phase }: World) => {
  'worklet';
  return phase === 'over' || phase === 'stands' || phase === 'leaves';
};

/** The mallet is a little above the finger, where one sees it. */
function lead({ place, me }: World, x: number, y: number) {
  'worklet';
  me.toX = x / place.scale - place.x;
  me.toY = (y / place.scale - place.y) / SHORT - 14;
}

function take(world: World, finger: number, x: number, y: number) {
  'worklet';
  const { me } = world;
  world.finger = finger;
  world.idle = 0;
  me.habit = undefined;
  world.shot = undefined;
  lead(world, x, y);
}

function down(world: World, finger: number, x: number, y: number) {
  'worklet';
  if (world.phase === 'over') world.hurries = true;
  // A hand that is there before the next rival leads the mallet as soon as the match begins.
  if (world.phase === 'leaves' && world.finger === undefined) take(world, finger, x, y);
  if (ends(world)) return;
  if (world.finger !== undefined && world.idle < PALM) return;
  const { place, others } = world;
  const [atX, atY] = [x / place.scale - place.x, (y / place.scale - place.y) / SHORT];
  if (others.some((other) => !other.near && (other.x - atX) ** 2 + (other.y - 14 - atY) ** 2 < (MALLET + 8) ** 2)) {
    world.tap = { finger, x, y, age: 0 };
    return;
  }
  take(world, finger, x, y);
}

function move(world: World, finger: number, x: number, y: number) {
  'worklet';
  const { tap } = world;
  if (tap?.finger === finger) {
    if (Math.abs(x - tap.x) + Math.abs(y - tap.y) < 14) return;
    world.tap = undefined;
    take(world, finger, x, y);
  }
  if (world.finger !== finger || ends(world)) return;
  world.idle = 0;
  lead(world, x, y);
}

/** A rival that is tapped sits down in a corner, and you have the table for yourself; another tap, and it plays again. */
export function ask(world: World) {
  'worklet';
  if (ends(world)) return;
  world.alone = !world.alone;
  world.quiet = 0;
  world.events.push({ what: world.alone ? 'sits' : 'returns' });
}

function up(world: World, finger: number) {
  'worklet';
  const { tap } = world;
  if (tap?.finger === finger) {
    if (tap.age < TAP) ask(world);
    world.tap = undefined;
  }
  // The mallet still goes where the finger was: a quick flick ends before it is there.
  if (world.finger === finger) world.finger = undefined;
}

export const HANDS = { down, move, up, resting };

/** Shoots without a hand, to the left, straight or to the right. From then on the mallet guards its goal, and the puck waits with it. */
export function shoot(world: World, side: number) {
  'worklet';
  if (ends(world)) return;
  world.me.habit = 'guide';
  world.shot = side;
  world.away = 0;
}

/** Another match, against whoever comes next. */
export function begin(world: World, table: Table, practised: number) {
  'worklet';
  world.next = { table, practised };
  world.phase = 'leaves';
  world.since = 0;
  world.alone = false;
  world.shot = undefined;
  world.me.habit = undefined;
  world.finger = undefined;
}

/** Somebody has practised one of the corners since yesterday. */
export function practise(world: World, side: number) {
  'worklet';
  world.practised = side;
}
