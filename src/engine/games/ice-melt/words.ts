import { blockOf } from './blocks';
import type { IceEvent, Kept } from './ice';
import type { Thing } from './looks';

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
  penguin: ['a penguin', 'He says it was his scarf first.'],
  butterfly: ['a butterfly', 'It would like to sit on a warm finger.'],
  snail: ['a snail', 'It has never been so fast.'],
  star: ['a small star', 'It had lost its way down here.'],
  dinosaur: ['a very old animal', 'It asks whether it has missed anything.'],
  chameleon: ['a chameleon', 'It liked the red best. No, the yellow.'],
  swan: ['a swan of ice', 'This one wants to stay cold.'],
  robin: ['a robin', 'It has had that tune in its head all winter.'],
  elephant: ['a small elephant', 'It thought this was a water fight.'],
};

const BROOD = ['three ducklings', 'They go everywhere together.'] as const;
/** What is in a block, and how it ends. */
const insideOf = (kept: Kept) => {
  const { thing, brood } = blockOf(kept);
  return brood ? BROOD : THINGS[thing];
};

/** Where resting is not enough, one is told. */
const WANTS: Partial<Record<Thing, string>> = {
  duck: 'Rest your fingers on the ice.',
  seal: 'Somebody in there likes to be stroked.',
  snowman: 'Somebody in there likes it cold. Warm the sides.',
  bottle: 'There is old air in this one.',
  penguin: 'A scarf sticks out. Pull it.',
  butterfly: 'A warm finger cuts ice, up and down.',
  snail: 'This one is slippery.',
  star: 'Something in there rolls. Tip it.',
  dinosaur: 'Every winter left a layer. Push.',
  chameleon: 'Somebody in there would like some sun.',
  swan: 'It broke. Ice freezes to ice.',
  robin: 'Go round and round, and it sings.',
  elephant: 'The water is warm. Throw some.',
};
const isNew = ({ round, freed }: Kept) => !freed?.length || freed.length >= round;
export const startOf = (kept: Kept) => {
  const { thing, brood } = blockOf(kept);
  return kept.ice || kept.free || brood || !isNew(kept) ? undefined : WANTS[thing];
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

export function endOf(kept: Kept) {
  return blockOf(kept).thing === 'bottle' ? `“${LETTERS[kept.round % LETTERS.length]}”` : insideOf(kept)[1];
}

export function labelFor(kept: Kept) {
  const [name] = insideOf(kept);
  if (kept.free)
    return name === THINGS.star[0] ? 'A dish of water. Over it shines a small star.' : `A dish of water. In it floats ${name}.`;
  if (blockOf(kept).thing === 'swan') return 'Pieces of ice in a dish. They were one once.';
  return kept.ice ? 'A block of ice, melting. Something is in it.' : 'A block of ice. Something is in it.';
}

const DEEDS: Partial<Record<Thing, string>> = {
  bottle: 'Loosen a bubble',
  penguin: 'Pull the scarf',
  butterfly: 'Cut it',
  snail: 'Push it',
  star: 'Tip it',
  dinosaur: 'Push a layer off',
  chameleon: 'Move the sun',
  swan: 'Join two pieces',
  robin: 'Make it sing',
  elephant: 'Throw water',
};
export const deedFor = (kept: Kept) => (kept.free ? 'Dip a hand in' : (DEEDS[blockOf(kept).thing] ?? 'Warm it'));

/** One dry line about what just happened; an empty one takes the last away. */
export function lineFor(event: IceEvent, kept: Kept) {
  const { what } = event;
  const { thing } = blockOf(kept);
  if (what === 'hatches') return event.out === 1 ? 'One.' : 'Two.';
  if (what === 'crack' && thing === 'frog' && !kept.cracks.length) return 'A crack. Knock on it.';
  if (what === 'kick') return 'Somebody in there is helping.';
  if (what === 'blows') return kept.free ? undefined : thing === 'elephant' ? 'It throws some back.' : 'It is coming up for air.';
  if (what === 'back') return 'Somebody wants it back.';
  if (what === 'clear' && thing === 'buoy') return 'Knock, and it answers.';
  if (what === 'clear' && thing === 'whale') return 'Knock, and it blows.';
  if (what === 'clear' && thing === 'fish') return 'It comes to a warm finger. Lead it about.';
  if (what === 'lights') return 'There is light in there. Knock.';
  if (what === 'does' && thing === 'lily') return 'It likes warm hands, too.';
  if (what === 'free' || what === 'breaks' || ENDS_LINES.includes(what)) return '';
}
const ENDS_LINES: readonly IceEvent['what'][] = ['bumps', 'chimes', 'cuts', 'layer', 'freezes', 'verse', 'pops'];

export function saidFor(event: IceEvent, kept: Kept) {
  const { what } = event;
  if (what === 'hatches') return 'A duckling slips out.';
  const [name] = insideOf(kept);
  if (what === 'clear') return `The ice is getting clear. In it is ${name}.`;
  if (what === 'crack') return 'The ice ticks. It has a crack.';
  if (what === 'breaks') return 'A piece breaks off.';
  if (what === 'tugs') return event.strength === 1 ? 'It gives way a little.' : undefined;
  if (what === 'back') return 'Somebody pulls the scarf back.';
  if (what === 'bumps') return 'It knocks against the rim.';
  if (what === 'chimes') return 'Something chimes against a wall.';
  if (what === 'layer') return 'A layer slides off.';
  if (what === 'freezes') return 'Two pieces freeze together.';
  if (what === 'pops') return 'A bubble is out.';
  if (what === 'verse') return 'It sings, and a skin of ice bursts.';
  if (what === 'does') return `Free: ${name}.`;
}
