import { approach, swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { carry, putDown, takeUp } from './errands';
import { COLUMNS, ROWS } from './looks';
import { beside, columnOf, promised, rowOf } from './rules';
import { type Garden, type Hand, isGrown, isTied, kindsIn, leftIn } from './world';

/** So few places are soon covered: seeds fly there, and after some idle seconds they shimmer for a while. */
export const FEW = 12;
export const SHIMMERS = { from: 3, until: 9 };

/** A finger as quick as this throws a stone over, in places a second. */
const FLICK = 4;

function inBed(x: number, y: number) {
  'worklet';
  return x >= 0 && x < COLUMNS && y >= 0 && y < ROWS ? Math.floor(y) * COLUMNS + Math.floor(x) : -1;
}

export function touchGarden(world: Garden, finger: number, px: number, py: number) {
  'worklet';
  const { place, stones, plants, hand, events } = world;
  if (hand || world.errand) return;
  world.idle = 0;
  world.shown = [];
  if (takeUp(world, finger, px, py)) return;
  const [x, y] = [(px - place.x) / place.cell, (py - place.y) / place.cell];
  const cell = inBed(x, y);
  if (cell < 0) return;
  const stone = stones[cell];
  const plant = plants[cell];
  if (plant && !stone) plant.open.speed -= 7;
  if (!stone || stone.falling || stone.rings !== undefined) return;
  if (isTied(world, cell)) {
    // the weed gives a little, and holds
    stone.tilt.speed += 16;
    events.push({ what: 'tied' });
    return;
  }
  // it rocks towards the side that is pressed
  stone.tilt.speed += 9 * (x - Math.floor(x) - 0.5) + 1.5;
  world.hand = { finger, cell, fromX: x, fromY: y, x, y, wasX: x, wasY: y, speedX: 0, speedY: 0, other: -1, far: 0, knocked: false };
  events.push({ what: 'touch' });
}

export function moveGarden(world: Garden, finger: number, px: number, py: number) {
  'worklet';
  const { hand, place } = world;
  if (world.errand?.finger === finger) return carry(world, px, py);
  if (hand?.finger !== finger) return;
  hand.x = (px - place.x) / place.cell;
  hand.y = (py - place.y) / place.cell;
}

export function swap(world: Garden, one: number, other: number) {
  'worklet';
  const { stones } = world;
  const [a, b] = [stones[one], stones[other]];
  if (!a || !b) return;
  const [dx, dy] = [columnOf(other) - columnOf(one), rowOf(other) - rowOf(one)];
  a.x.at -= dx;
  a.y.at -= dy;
  b.x.at += dx;
  b.y.at += dy;
  stones[one] = b;
  stones[other] = a;
}

/** All stones of a path go on by so many places; who leaves it comes in again at its other end. */
export function slide({ stones }: Garden, row: number, by: number) {
  'worklet';
  const before = stones.slice(row * COLUMNS, (row + 1) * COLUMNS);
  before.forEach((stone, column) => {
    if (stone) stone.x.at -= by;
    stones[row * COLUMNS + ((((column + by) % COLUMNS) + COLUMNS) % COLUMNS)] = stone;
  });
}

export function isPath({ paths }: Garden, cell: number) {
  'worklet';
  return paths.includes(rowOf(cell));
}

/** So many places lie between two stones: more than one, if there is water between them. */
function wayTo(one: number, other: number) {
  'worklet';
  return Math.max(Math.abs(columnOf(one) - columnOf(other)), Math.abs(rowOf(one) - rowOf(other)), 1);
}

/** Two stones change places, and go back if nothing comes of it. */
export function trySwap(world: Garden, one: number, other: number) {
  'worklet';
  const { stones } = world;
  if (isTied(world, one) || isTied(world, other) || isGrown(world)) return;
  // The last swap has still to show where it leads: this one waits for that.
  if (world.tried) {
    world.waiting = { one, other };
    return;
  }
  if (!stones[one] || !stones[other] || stones[one]?.rings !== undefined || stones[other]?.rings !== undefined) return;
  swap(world, one, other);
  world.tried = { one, other };
  world.unsure = true;
  world.shown = [];
}

export function leaveGarden(world: Garden, finger: number) {
  'worklet';
  const { hand } = world;
  if (world.errand?.finger === finger) return putDown(world);
  if (hand?.finger !== finger) return;
  world.hand = undefined;
  const { across, cell, other, far } = hand;
  const speed = across ? hand.speedX : hand.speedY;
  if (across && isPath(world, cell)) {
    const by = clamp(Math.round(far + 0.1 * speed), 1 - COLUMNS, COLUMNS - 1);
    if (!by || isGrown(world)) return;
    slide(world, rowOf(cell), by);
    world.tried = { row: rowOf(cell), by };
    world.unsure = true;
  } else if (other >= 0 && (Math.abs(far) > 0.5 * wayTo(cell, other) || (Math.abs(far) > 0.06 && speed * Math.sign(far) > FLICK))) {
    trySwap(world, cell, other);
  }
}

/** The held stone follows the finger along one line, and its neighbour makes room. */
export function follow(world: Garden, hand: Hand, dt: number) {
  'worklet';
  const { stones, events } = world;
  hand.speedX += ((hand.x - hand.wasX) / dt - hand.speedX) * Math.min(1, 18 * dt);
  hand.speedY += ((hand.y - hand.wasY) / dt - hand.speedY) * Math.min(1, 18 * dt);
  hand.wasX = hand.x;
  hand.wasY = hand.y;
  const [dx, dy] = [hand.x - hand.fromX, hand.y - hand.fromY];
  if (Math.abs(hand.far) < 0.12 && Math.max(Math.abs(dx), Math.abs(dy)) > 0.08) hand.across = Math.abs(dx) > Math.abs(dy);
  if (hand.across === undefined) return;
  hand.far = hand.across ? dx : dy;
  const column = columnOf(hand.cell);
  const row = rowOf(hand.cell);
  if (hand.across && isPath(world, hand.cell)) {
    // like a train: who is farther from the finger starts later
    for (let n = 0; n < COLUMNS; n++) {
      const stone = stones[row * COLUMNS + n];
      if (stone) swing(stone.x, hand.far, dt, 60 / (1 + 0.45 * Math.abs(n - column)), 0.9);
    }
    return;
  }
  const towards = Math.sign(hand.far);
  const next = towards ? beside(hand.cell, hand.across ? towards : 0, hand.across ? 0 : towards, world.pond) : -1;
  const neighbour = next >= 0 && next !== hand.cell ? stones[next] : undefined;
  const isFree = neighbour !== undefined && !neighbour.falling && neighbour.rings === undefined && !isTied(world, next);
  hand.other = isFree ? next : -1;
  const stone = stones[hand.cell];
  if (!stone) return;
  const pull = Math.abs(hand.far);
  // it goes no further than its neighbour's place, and hardly into the rim
  const most = isFree ? wayTo(hand.cell, next) : 1;
  const reach = isFree ? Math.min(pull, most) + 0.16 * (1 - Math.exp(-1.5 * Math.max(0, pull - most))) : 0.13 * (1 - Math.exp(-4 * pull));
  if (!isFree && pull > 0.35 && !hand.knocked) {
    hand.knocked = true;
    stone.tilt.speed += 9 * towards;
    events.push({ what: 'clink' });
  }
  const aside = 0.1 * clamp(hand.across ? dy : dx, -1, 1);
  swing(stone.x, hand.across ? reach * towards : aside, dt, 70, 0.9);
  swing(stone.y, hand.across ? aside : reach * towards, dt, 70, 0.9);
  if (!neighbour || !isFree) return;
  // they go round each other
  const round = 0.16 * Math.sin(Math.PI * Math.min(1, reach / most));
  swing(neighbour.x, hand.across ? -Math.min(most, reach) * towards : round, dt, 48, 0.9);
  swing(neighbour.y, hand.across ? round : -Math.min(most, reach) * towards, dt, 48, 0.9);
}

/** Those that would ring begin to shine while the finger still decides. */
export function promise(world: Garden, dt: number) {
  'worklet';
  const { hand, stones, shown, idle } = world;
  const shimmers = !hand && !shown.length && world.full === undefined && idle > SHIMMERS.from && idle < SHIMMERS.until;
  const left = shimmers ? leftIn(world) : [];
  // a hint breathes
  const bright = shown.length
    ? 0.75 + 0.25 * Math.sin(4 * world.seconds)
    : left.length
      ? 0.5 - 0.5 * Math.cos(2.1 * (idle - SHIMMERS.from))
      : 1;
  const tells =
    hand && hand.other >= 0 && Math.abs(hand.far) > 0.3
      ? promised(kindsIn(world), hand.cell, hand.other)
      : left.length && left.length <= FEW
        ? left
        : shown;
  stones.forEach((stone, cell) => {
    if (stone) stone.glow = approach(stone.glow, tells.includes(cell) ? bright : 0, dt, 0.09);
  });
}
