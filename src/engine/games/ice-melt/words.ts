import { BLOCKS, blockAt } from './blocks';
import type { Thing } from './looks';
import type { IceEvent, Kept } from './sim';

const THINGS: Record<Thing, readonly [name: string, does: string]> = {
  duck: ['a duck', 'It has been waiting for this pond.'],
  frog: ['a frog', 'It would like to complain about the winter.'],
  lantern: ['a lantern', 'It was never out.'],
  bottle: ['a letter in a bottle', ''],
  lily: ['a water lily', 'It has slept long enough.'],
  whale: ['a small whale', 'It had been holding its breath.'],
  buoy: ['a bell on a buoy', 'Somewhere a boat turns for home.'],
  fish: ['a goldfish', 'It knew the way. It only needed company.'],
  seal: ['a seal', 'He asks whether that was all the stroking.'],
  snowman: ['a snowman', 'He thanks you for not hugging him.'],
};

const BROOD = ['three ducklings', 'They go everywhere together.'] as const;
/** What is in a block, and how it ends. */
const insideOf = (round: number) => {
  const { thing, brood } = blockAt(round);
  return brood ? BROOD : THINGS[thing];
};

/** Where resting is not enough, one is told. */
const WANTS: Partial<Record<Thing, string>> = {
  duck: 'Rest your fingers on the ice.',
  seal: 'Somebody in there likes to be stroked.',
  snowman: 'Somebody in there likes it cold. Warm the sides.',
};
export const startOf = ({ round, ice, free }: Kept) => {
  const { thing, brood } = blockAt(round);
  return ice || free || brood || round >= BLOCKS.length ? undefined : WANTS[thing];
};

/** What stands in the letters. */
const LETTERS = [
  'You are doing better than you think.',
  'You don’t have to earn your rest.',
  'Somebody thought of you today.',
  'It is all right to do one thing less.',
  'You have come through every hard day so far.',
  'Be as kind to yourself as to a friend.',
];

export function endOf({ round }: Kept) {
  const { thing } = blockAt(round);
  return thing === 'bottle' ? `“${LETTERS[Math.floor(round / BLOCKS.length) % LETTERS.length]}”` : insideOf(round)[1];
}

export function labelFor({ round, ice, free }: Kept) {
  const [name] = insideOf(round);
  if (free) return `A dish of water. In it floats ${name}.`;
  return ice ? 'A block of ice, melting. Something is in it.' : 'A block of ice. Something is in it.';
}
export const deedFor = ({ free }: Kept) => (free ? 'Dip a hand in' : 'Warm it');

/** One dry line about what just happened; an empty one takes the last away. */
export function lineFor(event: IceEvent, { round, free }: Kept) {
  const { what } = event;
  if (what === 'hatches') return event.out === 1 ? 'One.' : 'Two.';
  if (what === 'crack' && round === 1) return 'A crack. Knock on it.';
  if (what === 'kick' && round === 1) return 'Somebody in there is helping.';
  if (what === 'blows') return free ? undefined : 'It is coming up for air.';
  if (what === 'clear' && blockAt(round).thing === 'buoy') return 'Knock, and it answers.';
  if (what === 'clear' && blockAt(round).thing === 'fish') return 'It comes to a warm finger. Lead it about.';
  if (what === 'lights') return 'There is light in there.';
  if (what === 'does' && blockAt(round).thing === 'lily') return 'It likes warm hands, too.';
  if (what === 'free' || what === 'breaks') return '';
}

export function saidFor({ what }: IceEvent, { round }: Kept) {
  if (what === 'hatches') return 'A duckling slips out.';
  const [name] = insideOf(round);
  if (what === 'clear') return `The ice is getting clear. In it is ${name}.`;
  if (what === 'crack') return 'The ice ticks. It has a crack.';
  if (what === 'breaks') return 'A piece breaks off.';
  if (what === 'does') return `Free: ${name}, on the water.`;
}
