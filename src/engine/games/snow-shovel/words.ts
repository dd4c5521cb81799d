import { type Kind, kindOf } from './houses';
import type { Kept, SnowEvent } from './yard';

const BEGINS: Readonly<Record<Kind, string>> = {
  powder: 'Push the shovel up the path, then flick the snow aside.',
  wet: 'Wet snow can’t be thrown. Roll three balls, one against the other.',
  crust: 'Tap to break the crust. Then push, and flick the plates aside.',
  plough: 'Dig your way to the door.',
  tracks: 'Where is the path? The cat went home on it.',
  flat: 'Don’t dig. Tap the path flat, all the way.',
};
export function beginsWith({ round, snow, done }: Kept, snowed: boolean) {
  if (done || snow !== '') return undefined;
  return snowed && kindOf(round) === 'powder' ? 'It has snowed again. Your old path is a soft dent.' : BEGINS[kindOf(round)];
}

export function lineFor(event: SnowEvent) {
  switch (event.what) {
    case 'heavy':
      return 'It is full. Flick it aside.';
    case 'holds':
      return 'The crust holds. Lift your finger, and tap.';
    case 'rattle':
      return 'The door is snowed in.';
    case 'apart':
      return 'Now roll one against another, by hand.';
    case 'hop':
      return 'One more for the head.';
    case 'plough':
      return 'The snow plough. It means well.';
    case 'block':
      return 'Hard snow comes out in blocks. They would make a house.';
    case 'igloo':
      return 'Somebody has moved in already.';
  }
}

const ENDS: Readonly<Record<Kind, string>> = {
  powder: 'Cocoa, for whoever did all that.',
  wet: 'He will look after the path from now on.',
  crust: 'Cocoa, and a plate for every guest.',
  plough: 'They had heard it as well.',
  tracks: 'The cat says you took your time.',
  flat: 'Not a drop spilled.',
};
export const endingOf = ({ round }: Kept) => ENDS[kindOf(round)];

const YARDS: Readonly<Record<Kind, string>> = {
  powder: 'A snowy path to a door',
  wet: 'A yard full of wet snow',
  crust: 'A path under a frozen crust',
  plough: 'A snowy path, and a road beside it',
  tracks: 'A yard with the tracks of a cat',
  flat: 'A snowy path for a sledge',
};
export const describe = ({ round, snow, done }: Kept) =>
  `${YARDS[kindOf(round)]}: ${done ? 'the door is open' : snow ? 'begun' : 'untouched'}`;

export const saidOf = (share: number) => `${Math.round(100 * share)} percent of the path is free.`;
