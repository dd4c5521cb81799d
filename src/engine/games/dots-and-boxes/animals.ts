import { clamp } from '@/kit/numbers/random';
import type { DotsEvent } from './events';
import { restOf } from './lines';
import type { Place } from './sheets';

/** One box makes a snail, two a cat, and from three on it is a dachshund. */
export type Animal = {
  side: 0 | 1;
  /** Its boxes, from the tail on; then the way that it walks off. */
  way: Place[];
  boxes: number;
  /** Where tail and head are on its way: they run after it. */
  tail: number;
  head: number;
  speed: number;
  /** It springs up as a new one. */
  size: number;
  grows: number;
  glad: number;
  age: number;
  leaves: boolean;
  /** Where on its way it picks up the pencil: a stick is a stick. */
  stick: number;
};
export type Box = Place & {
  side: 0 | 1;
  /** How much of it is coloured in. */
  full: number;
};
export type Zoo = {
  animals: Animal[];
  boxes: Box[];
  /** Somebody can't wait for the pencil to be fetched. */
  hurries: boolean;
  still: boolean;
  events: DotsEvent[];
};

export const newZoo = (): Zoo => ({ animals: [], boxes: [], hurries: false, still: false, events: [] });

const beside = (a: Place, b: Place) => {
  'worklet';
  return Math.abs(a.x - b.x) + Math.abs(a.z - b.z) === 1;
};

/** A box is closed: with `goesOn`, in the same turn as the last one, its animal grows into it, if it lies next to its head or tail. */
export function closeBox(zoo: Zoo, side: 0 | 1, x: number, z: number, goesOn: boolean) {
  'worklet';
  const box = { x, z };
  zoo.boxes.push({ x, z, side, full: zoo.still ? 1 : 0 });
  const last = zoo.animals[zoo.animals.length - 1];
  if (goesOn && last?.side === side) {
    const ahead = beside(last.way[last.way.length - 1], box);
    if (ahead || beside(last.way[0], box)) {
      if (ahead) last.way.push(box);
      else {
        last.way.unshift(box);
        last.tail++;
        last.head++;
      }
      last.boxes++;
      last.glad = 1;
      if (last.boxes <= 3) [last.size, last.grows] = [0.5, 0];
      zoo.events.push({ what: last.boxes <= 3 ? 'animal' : 'longer', boxes: last.boxes, side });
      return last;
    }
  }
  const animal: Animal = {
    side,
    way: [box],
    boxes: 1,
    tail: 0,
    head: 0,
    speed: 0,
    size: zoo.still ? 1 : 0,
    grows: 0,
    glad: 1,
    age: 0,
    leaves: false,
    stick: -1,
  };
  zoo.animals.push(animal);
  zoo.events.push({ what: 'animal', boxes: 1, side });
  return animal;
}

/** The sheet is full: it gets up, fetches the pencil, which lies in front of the sheet, and trots off with it. */
export function walkOff(animal: Animal, columns: number, rows: number) {
  'worklet';
  if (animal.leaves) return;
  const { way, boxes } = animal;
  let { x, z } = way[way.length - 1];
  while (z < rows) way.push({ x, z: ++z });
  const to = Math.floor(restOf(columns, rows).x + 0.65);
  while (x !== to) {
    x += Math.sign(to - x);
    way.push({ x, z });
  }
  // Close to the sheet: below stand the words that tell who has won.
  z += 0.45;
  way.push({ x, z });
  if (boxes > 2) animal.stick = way.length - 1.6;
  for (let n = 0; n < boxes + columns + 3; n++) way.push({ x: --x, z });
  animal.leaves = true;
}

/** It lies in its boxes again. */
export function comeBack(animal: Animal) {
  'worklet';
  animal.way = animal.way.slice(0, animal.boxes);
  [animal.tail, animal.head, animal.speed, animal.size, animal.grows, animal.glad] = [0, animal.boxes - 1, 0, 0.3, 0, 1];
  [animal.leaves, animal.stick] = [false, -1];
}

/** Where it is after so many boxes of its way, round the corners; the third number is where it looks. */
export function spotAt(way: readonly Place[], s: number): readonly [number, number, number] {
  'worklet';
  const n = clamp(Math.round(s), 0, way.length - 1);
  const t = s - n + 0.5;
  const at = way[n];
  const before = way[n - 1] ?? (way[n + 1] ? { x: 2 * at.x - way[n + 1].x, z: 2 * at.z - way[n + 1].z } : { x: at.x - 1, z: at.z });
  const after = way[n + 1] ?? { x: 2 * at.x - before.x, z: 2 * at.z - before.z };
  const [x0, z0, x1, z1] = [(before.x + at.x) / 2, (before.z + at.z) / 2, (after.x + at.x) / 2, (after.z + at.z) / 2];
  const [a, b, c] = [(1 - t) * (1 - t), 2 * t * (1 - t), t * t];
  const turn = Math.atan2((1 - t) * (at.z - z0) + t * (z1 - at.z), (1 - t) * (at.x - x0) + t * (x1 - at.x));
  return [a * x0 + b * at.x + c * x1 + 0.5, a * z0 + b * at.z + c * z1 + 0.5, turn];
}

export function stepZoo(zoo: Zoo, dt: number) {
  'worklet';
  const time = Math.min(dt, 0.05);
  for (const box of zoo.boxes) box.full = Math.min(1, box.full + time / 0.45);
  for (const animal of zoo.animals) {
    animal.age += time;
    animal.glad = Math.max(animal.leaves ? 0.6 : 0, animal.glad - time / 2.4);
    animal.grows += (240 * (1 - animal.size) - 15 * animal.grows) * time;
    animal.size = Math.max(0, animal.size + animal.grows * time);
    const end = animal.way.length - 1;
    const from = animal.head;
    // The head runs ahead, and the long body comes after.
    const most = animal.leaves ? (zoo.hurries ? 14 : 7) : 7;
    animal.speed += (clamp(9 * (end - animal.head), 0, most) - animal.speed) * Math.min(1, 14 * time);
    animal.head = Math.min(end, animal.head + animal.speed * time);
    if (animal.leaves) {
      animal.tail = Math.max(animal.tail, animal.head - animal.boxes + 1);
      if (animal.head > end - 0.5 && from <= end - 0.5) zoo.events.push({ what: 'gone' });
    } else animal.tail += -animal.tail * Math.min(1, 9 * time);
    if (Math.floor(2 * animal.head) !== Math.floor(2 * from)) zoo.events.push({ what: 'step' });
  }
}
