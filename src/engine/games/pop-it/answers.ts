import { approach, swing } from '@/kit/numbers/motion';
import { hash01 } from '@/kit/numbers/random';
import type { Toy } from './sim';

// Every board but the first answers in a way of its own: the fish blows bubbles, it drips from the cloud and rains when all is in, a second
// rainbow comes up beyond the first, a bee visits the flower, and the ring plays a round.

/** Something that a board has let go, in points of the window. */
export type Bit = {
  kind: 'bubble' | 'drop' | 'splash';
  x: number;
  y: number;
  speed: number;
  /** Half its width. */
  size: number;
  age: number;
  lasts: number;
  seed: number;
};

/** It sits on the dome that snapped last, until another one does. */
export type Bee = {
  x: { at: number; speed: number };
  y: { at: number; speed: number };
  toX: number;
  toY: number;
  /** Whether it still flies, and has to be drawn anew. */
  flies: boolean;
  /** It has been sent off, and goes. */
  leaves: boolean;
};

const MOST = 40;
const GRAVITY = 1100;

function letGo(toy: Toy, bit: Omit<Bit, 'age' | 'seed'>) {
  'worklet';
  if (toy.bits.length >= MOST) toy.bits.shift();
  toy.bits.push({ ...bit, age: 0, seed: hash01(++toy.count) });
}

/** A bubble from the mouth: the lower the note, the larger it is. */
function blow(toy: Toy, note: number) {
  'worklet';
  const { places, board, kept } = toy;
  const mouth = board.domes[0];
  const way = kept.boards[kept.at].turned ? 1 : -1;
  const [x, y] = [places.x + mouth.x + way * 1.2 * mouth.radius, places.y + mouth.y - 0.4 * mouth.radius];
  const size = 5 + 0.7 * (16 - note) + 3 * hash01(toy.count);
  letGo(toy, { kind: 'bubble', x, y, speed: 62 + 500 / size, size, lasts: 2.2 + 1.6 * hash01(toy.count + 0.5) });
}

/** A drop from below the cloud. */
function drip(toy: Toy, x: number, size: number) {
  'worklet';
  const { places, board } = toy;
  letGo(toy, { kind: 'drop', x: places.x + x, y: places.y + board.height / 2 - 0.06 * board.width, speed: 0, size, lasts: 9 });
}

/** Seconds for which it rains when all is in, and drops in each of them. */
const RAINS = 1.8;
const DROPS = 13;

/** A dome of the board in hand has snapped, one way or the other. */
export function answerTo(toy: Toy, n: number) {
  'worklet';
  const { places, board, still } = toy;
  const { x, y, radius, note } = board.domes[n];
  if (still) return;
  if (board.name === 'fish') blow(toy, note);
  else if (board.name === 'cloud') {
    drip(toy, x, 0.26 * radius);
    if (board.domes.every((_, one) => toy.domes[one].pushed)) toy.rain = RAINS;
  } else if (board.name === 'flower') {
    const [toX, toY] = [places.x + x + 0.3 * radius, places.y + y - 0.5 * radius];
    const from = { x: places.x + 0.8 * board.width, y: places.y - 0.8 * board.height };
    toy.bee ??= { x: { at: from.x, speed: 0 }, y: { at: from.y, speed: 0 }, toX, toY, flies: true, leaves: false };
    Object.assign(toy.bee, { toX, toY, flies: true, leaves: false });
  }
}

/** Whoever was there on account of a board leaves with it. */
export function sendOff({ bee, places }: Toy) {
  'worklet';
  if (bee) Object.assign(bee, { toX: 2 * places.x + 60, toY: places.y - 300, flies: true, leaves: true });
}

export function stepAnswers(toy: Toy, dt: number) {
  'worklet';
  const { bits, bee, places, board, domes, events } = toy;
  if (toy.rain > 0) {
    const drops = Math.ceil(toy.rain * DROPS);
    toy.rain = board.name === 'cloud' ? Math.max(0, toy.rain - dt) : 0;
    if (Math.ceil(toy.rain * DROPS) < drops) drip(toy, 0.86 * (hash01(toy.count + 0.3) - 0.5) * board.width, 3.4);
  }
  for (let band = 0; band < toy.bow.length; band++) {
    let [all, pushed] = [0, 0];
    for (let n = 0; board.name === 'rainbow' && n < domes.length; n++) {
      if (board.domes[n].colour !== band) continue;
      all++;
      if (domes[n].pushed) pushed++;
    }
    toy.bow[band] = approach(toy.bow[band], all && (pushed / all) ** 0.6, dt, 0.3);
  }
  const floor = places.row.y - places.row.height / 2 + 7;
  for (const bit of bits) {
    bit.age += dt;
    if (bit.kind === 'bubble') {
      bit.y -= bit.speed * Math.min(1, 3 * bit.age) * dt;
      bit.x += (16 * Math.sin(2.6 * bit.age + 6 * bit.seed) + (bit.x < places.x ? 9 : -9)) * dt;
      if (bit.age >= bit.lasts) events.push({ what: 'burst', size: bit.size });
    } else if (bit.kind === 'drop') {
      bit.speed += GRAVITY * dt;
      bit.y += bit.speed * dt;
      if (bit.y < floor) continue;
      Object.assign(bit, { kind: 'splash', y: floor, age: 0, lasts: 0.5 });
      events.push({ what: 'drip', size: bit.size });
    }
  }
  if (bits.some(({ age, lasts }) => age >= lasts)) toy.bits = bits.filter(({ age, lasts }) => age < lasts);
  if (!bee?.flies) return;
  const across = swing(bee.x, bee.toX, dt, 6.5, 0.85);
  const down = swing(bee.y, bee.toY, dt, 6.5, 0.7);
  bee.flies = across || down;
  if (!bee.flies && bee.leaves) toy.bee = undefined;
}
