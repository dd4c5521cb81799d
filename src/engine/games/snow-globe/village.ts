import type { Thing } from './looks';

/** A house looks to the viewer, turned on by so many of its 24 views. */
export type House = { x: number; z: number; turn: number; size: number; ink: 'red' | 'ochre' | 'blue' };
export const HOUSES: readonly House[] = [
  { x: 34, z: 16, turn: 1, size: 1, ink: 'red' },
  { x: -24, z: 70, turn: 22, size: 0.84, ink: 'ochre' },
  { x: -44, z: -70, turn: 14, size: 0.68, ink: 'blue' },
];

/** Who lives outside, and is somewhere else after each fall. */
export type Animal = 'hare' | 'fox';

/** What a fall of snow leaves behind, and one dry line about it. */
export type Change = { say: string } & (
  | {
      what: Thing | 'snowman' | 'sledge';
      x: number;
      z: number;
      up?: number;
      size?: number;
      /** In twelfths. */
      turn?: number;
    }
  | { what: 'house' | 'smoke'; house: number }
  /** Somebody comes home with a lantern, and lights one of the three lights of a house. */
  | { what: 'light'; house: number; group: number }
  | { what: Animal }
  /** The hare takes the snowman's nose. */
  | { what: 'theft' }
);

/** The first few are there from the start. The others come one by one, a fall each. */
export const AT_FIRST = 4;
export const CHANGES: readonly Change[] = [
  { what: 'house', house: 0, say: '' },
  { what: 'fir', x: -78, z: 4, say: '' },
  { what: 'small fir', x: 94, z: 46, say: '' },
  { what: 'light', house: 0, group: 0, say: '' },

  { what: 'hare', say: 'Somebody went round the back.' },
  { what: 'light', house: 0, group: 1, say: 'Somebody has come home.' },
  { what: 'sledge', x: 4, z: -42, turn: 4, say: 'A sledge came out of the snow.' },
  { what: 'smoke', house: 0, say: 'The stove is lit.' },
  { what: 'snowman', x: 66, z: -66, turn: 1, say: 'He was under there all the time.' },
  { what: 'theft', say: 'He had a nose a moment ago.' },
  { what: 'lantern', x: 2, z: -74, say: 'A lantern. It was already burning.' },
  { what: 'bird', x: 34, z: 16, up: 92, say: 'One bird on the ridge.' },
  { what: 'house', house: 1, say: 'A second house. It was a good fall.' },
  { what: 'light', house: 1, group: 0, say: 'They have moved in.' },
  { what: 'fox', say: 'That was no hare.' },
  { what: 'small fir', x: -94, z: 34, size: 0.9, say: 'One more small fir.' },
  { what: 'smoke', house: 1, say: 'They are cooking next door.' },
  { what: 'light', house: 0, group: 2, say: 'The attic is let.' },
  { what: 'post', x: 84, z: -16, say: 'A post. One more, and it is a fence.' },
  { what: 'post', x: 92, z: 4, say: 'A fence.' },
  { what: 'well', x: -8, z: 26, size: 0.8, say: 'They have dug a well.' },
  { what: 'fir', x: 20, z: 102, size: 0.8, say: 'A fir behind the houses.' },
  { what: 'light', house: 1, group: 1, say: 'Back from work.' },
  { what: 'house', house: 2, say: 'A third house, a small one.' },
  { what: 'light', house: 2, group: 0, say: 'Somebody who likes it small.' },
  { what: 'bird', x: -44, z: -70, up: 64, size: 0.9, say: 'The small house has a bird, too.' },
  { what: 'sledge', x: -84, z: -32, size: 0.8, turn: 9, say: 'Now there are two sledges.' },
  { what: 'small fir', x: 62, z: 88, say: 'A fir that nobody planted.' },
  { what: 'smoke', house: 2, say: 'Three stoves.' },
  { what: 'light', house: 1, group: 2, say: 'They have guests.' },
  { what: 'lantern', x: -76, z: 62, size: 0.85, say: 'A lantern for the path behind.' },
  { what: 'snowman', x: 88, z: -48, size: 0.55, turn: 0, say: 'He has a child.' },
  { what: 'light', house: 2, group: 1, say: 'Somebody found the way.' },
  { what: 'bird', x: 84, z: -16, up: 18, size: 0.8, say: 'A bird on the fence.' },
  { what: 'small fir', x: -112, z: -12, size: 0.7, say: 'The wood comes nearer.' },
  { what: 'post', x: 70, z: -34, say: 'The fence grows.' },
  { what: 'small fir', x: -70, z: 92, size: 0.8, say: 'Another fir. It is nearly a wood.' },
  { what: 'light', house: 2, group: 2, say: 'The last window is lit.' },
  { what: 'fir', x: 100, z: 20, size: 0.72, say: 'A fir by the fence.' },
  { what: 'bird', x: 2, z: -74, up: 64, size: 0.8, say: 'The lantern is warm to sit on.' },
  { what: 'post', x: 56, z: -46, say: 'The fence is done. It keeps nobody out.' },
  { what: 'small fir', x: 34, z: -112, size: 0.55, say: 'The smallest fir of all.' },
  { what: 'sledge', x: 104, z: -14, size: 0.7, turn: 1, say: 'Somebody left in a hurry.' },
  { what: 'bird', x: -24, z: 70, up: 78, size: 0.9, say: 'Every roof has its bird.' },
];
/** What is said once all of it has come: the animals still move on. */
export const AFTERWARDS = ['They have all moved on a little.', 'Nothing new. It is complete.', 'The hare found another place.'];

export type Standing = { thing: Thing | 'snowman' | 'sledge'; x: number; y: number; z: number; size: number; turn: number };
export type Village = { houses: { at: House; lights: number; smokes: boolean }[]; things: Standing[]; animals: Animal[] };

/** The village after so many changes; the last of its lights are out. The lights of a house are bits. */
export function villageOf(changes: number, out = 0): Village {
  'worklet';
  let burning = -out;
  for (let i = 0; i < changes; i++) if (CHANGES[i].what === 'light') burning++;
  const village: Village = { houses: [], things: [], animals: [] };
  for (let i = 0; i < changes; i++) {
    const change = CHANGES[i];
    if (change.what === 'house') village.houses.push({ at: HOUSES[change.house], lights: 0, smokes: false });
    else if (change.what === 'light') {
      if (burning-- > 0) village.houses[change.house].lights |= 1 << change.group;
    } else if (change.what === 'smoke') village.houses[change.house].smokes = true;
    else if (change.what === 'hare' || change.what === 'fox') village.animals.push(change.what);
    else if ('x' in change) {
      const { what: thing, x, z, up: y = 0, size = 1, turn = 0 } = change;
      village.things.push({ thing, x, y, z, size, turn: (turn * Math.PI) / 6 });
    }
  }
  return village;
}

/** How many lights burn in all houses together. */
export function lightsIn({ houses }: Village) {
  'worklet';
  let burning = 0;
  for (const { lights } of houses) burning += (lights & 1) + ((lights >> 1) & 1) + ((lights >> 2) & 1);
  return burning;
}
