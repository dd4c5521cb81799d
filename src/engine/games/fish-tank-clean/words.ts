import { GUESTS, type Guest, type Kept, type TankEvent, THINGS, workOf } from './world';

const COMES: Readonly<Record<Guest, string>> = {
  snail: 'A snail has moved in. She has brought her own house.',
  shy: 'Somebody lives in the jar now. He comes out when you keep still.',
  young: 'A young fish has moved in. It does not trust sponges.',
  shrimp: 'A shrimp has moved in. She only ever leaves backwards.',
  school: 'Six small ones have moved in. They agree on everything.',
  tiny: 'The snail has a lodger.',
  crab: 'A crab has moved in. It walks aside for you.',
  black: 'A black fish has moved in. It says nothing.',
  frog: 'A frog. He is only here for the view.',
  cat: 'And somebody who would never dream of touching anything.',
};
const THING: readonly string[] = ['a marble', 'a coin', 'a button', 'a die', 'a ring', 'a key'];

/** Who came after so many cleanings. */
export const sayAfter = (cleaned: number) => {
  const guest = GUESTS[cleaned - 1];
  return guest ? COMES[guest] : 'They have all come to look at you.';
};

/** What this bowl asks for that the last one did not. */
export function beginsWith({ cleaned, coat, clear }: Kept) {
  if (clear || coat) return;
  if (cleaned === 0) return 'Rub the green off the glass.';
  if (cleaned === 1) return 'Some of it holds on. Rub to and fro, or set the snail on it.';
  if (cleaned === 2) return 'Something glints in the sand.';
  return {
    plain: undefined,
    drawn: 'The snail has left you something.',
    sandy: 'They have been digging.',
    cushions: 'Small cushions. Rub to and fro.',
  }[workOf(cleaned)];
}

export function lineFor(event: TankEvent) {
  if (event.what === 'left') return event.sand ? 'Now the sand. Use the pipe.' : 'What sparkles is not clean yet.';
  if (event.what === 'found') return `Out of the sand: ${THING[event.thing % THINGS]}.`;
  if (event.what === 'grazes') return 'She is hungry here.';
  if (event.what === 'clear') return '';
}

export const saidFor = (event: TankEvent) =>
  event.what === 'clear' ? `The glass is clear. ${sayAfter(event.kept.cleaned ?? 1)}` : undefined;

export const labelFor = ({ cleaned, clear, coat }: Kept) =>
  `${clear ? 'A clear bowl' : coat ? 'A half clean bowl' : 'A green bowl'} with ${cleaned ? `a goldfish and ${Math.min(cleaned, GUESTS.length)} more` : 'a goldfish'}`;
