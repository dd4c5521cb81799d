import { type Kind, kindOf, shapeOf } from './pots';
import type { Name } from './shapes';
import type { HedgeEvent, Kept } from './world';

const BEGINS: Readonly<Record<Kind, string>> = {
  string: 'Run the shears along the bush.',
  nest: 'Cut along the string, and mind who lives in there.',
  lathe: 'Hold the shears to it. The pot turns by itself.',
  young: 'Too young to cut. Lead its shoots along the string.',
  blind: 'No string this time. Cut, and find out what it is.',
  fledgling: 'Cut along the string. Somebody is watching.',
};
const SHAPE: Readonly<Record<Name, string>> = {
  balls: 'two balls',
  hare: 'a hare',
  tower: 'a tower',
  heart: 'a heart',
  teapot: 'a teapot',
  duck: 'a duck',
  mushroom: 'a mushroom',
  cat: 'a cat',
};

export function beginsWith({ round, phase, cut }: Kept, sprouted: boolean) {
  if (phase === 'done') return undefined;
  if (sprouted && round > 0 && kindOf(round) !== 'young') return 'The finished ones have sprouted. Tap them on their shelf.';
  if (cut !== '' || phase !== 'front') return undefined;
  return BEGINS[kindOf(round)];
}

export function lineFor(event: HedgeEvent) {
  switch (event.what) {
    case 'turns':
      return 'Now its other side.';
    case 'bite':
      return 'Too deep. It grows back.';
    case 'nest':
      return 'She lives here. The shears can wait.';
    case 'lands':
      return 'His first flight. Hold still until he has his breath back.';
    case 'flees':
      return 'He comes back. There is nowhere else to sit.';
    case 'home':
      return 'He made it to the shelf.';
  }
}

export const endingOf = ({ round }: Kept) =>
  ({
    string: 'Round, twice.',
    nest: 'The rent stays the same.',
    lathe: 'It is still a little dizzy.',
    young: 'It held on all the way round.',
    blind: `It was ${SHAPE[shapeOf(round)]} all along.`,
    fledgling: 'He watched all of it from the shelf.',
  })[kindOf(round)];

export function describe({ round, phase, cut }: Kept) {
  const kind = kindOf(round);
  const what = kind === 'blind' && phase !== 'done' ? 'something' : SHAPE[shapeOf(round)];
  if (phase === 'done') return `A bush in a pot: ${what}, finished`;
  if (phase === 'back') return `A bush in a pot, on its way to ${what}: one side is done`;
  return `A bush in a pot, on its way to ${what}: ${cut.includes('1') ? 'begun' : 'untouched'}`;
}
