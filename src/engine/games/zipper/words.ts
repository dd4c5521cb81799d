import { SLEEPERS } from './sheet';
import { type Twist, twistOf } from './twists';

/** Who sleeps there, and one line about it once all is shut again; or, of those who wake up, what they make of the day. */
const WHO: Record<(typeof SLEEPERS)[number], readonly [name: string, line: string]> = {
  dormouse: ['a dormouse', 'The dormouse has until April.'],
  radish: ['a radish', 'The radish snores, but only a little, and in pink.'],
  moon: ['the moon', 'The moon has the night off. The stars are doing overtime.'],
  owl: ['an owl', 'The owl works nights. Today it is ill.'],
  egg: ['an egg', 'The egg would like four minutes more.'],
  cockerel: ['a cockerel', 'The cockerel has overslept. He would rather you told nobody.'],
  strawberry: ['a strawberry', 'The strawberry smells of June. It is dreaming.'],
  frog: ['a frog', 'The frog sleeps with its mouth shut. Most days.'],
  cloud: ['a cloud', 'The cloud has wet the bed. It happens.'],
  hedgehog: ['a hedgehog', 'The hedgehog needs a new blanket every year.'],
  lemon: ['a lemon', 'The lemon looks much sweeter like this.'],
  rabbit: ['a rabbit', 'One ear is up. The other one takes a while.'],
  cactus: ['a cactus', 'The cactus had hoped for a hug. Perhaps tomorrow.'],
  cat: ['a cat', 'The cat was asleep before you came. It had nothing to do with you.'],
  pumpkin: ['a pumpkin', 'The pumpkin was a coach until midnight.'],
  penguin: ['a penguin', 'The penguin sleeps in a suit, to save time.'],
  star: ['a star', 'The star fell last night. Into bed.'],
  bee: ['a bee', 'The bee is up, and already late for nine flowers.'],
  sheep: ['a sheep', 'The sheep got as far as two people.'],
  acorn: ['an acorn', 'The acorn will need a longer bed.'],
  mushroom: ['a mushroom', 'The mushroom sleeps in its hat.'],
  fox: ['a fox', 'The fox is asleep. The hens have been told.'],
  bun: ['a bun', 'The bun is rising. Not yet, though.'],
  sun: ['the sun', 'The sun is up. That explains a lot.'],
};

const whoOf = (round: number) => WHO[SLEEPERS[round % SLEEPERS.length]];
const nameOf = (round: number) => whoOf(round)[0];
export const afterwards = (round: number) => whoOf(round)[1];
/** What was finished, as people call it. */
export const finished = (round: number) =>
  `${nameOf(round)[0].toUpperCase()}${nameOf(round).slice(1)}, ${twistOf(round) === 'inside' ? 'woken' : 'tucked in'}`;

export const FOUND = 'Now shut them all again. Quietly.';
export const CAUGHT = 'The cloth is caught. Go back a little.';
/** When it is the turn of another slider. */
export const INNER = 'Shut the one inside first.';
export const OUTER = 'Open the outer one all the way first.';
export const CRUMBS = 'The jacket is open by a hand, and there are crumbs on the lining.';

/** What the hand does when a jacket wants something new; said when it is in the way. */
export const TWISTED: Record<Twist, string | undefined> = {
  plain: undefined,
  strap: 'Pull the strap off, to the side.',
  twins: 'Two sliders: pull them apart with two fingers.',
  halves: 'Lead the pin at the bottom into its box. Then it shuts.',
  stiff: 'Rub the rust off with a finger.',
  inside: undefined,
};

export const beginning = (round: number) =>
  round === 0
    ? 'Pull the slider down.'
    : twistOf(round) === 'inside'
      ? 'You are inside. Open them all, and let the morning in.'
      : undefined;

export const labelOf = (round: number, open: number, zips: number) => {
  const what = twistOf(round) === 'inside' ? 'Inside a jacket' : 'A jacket';
  const seen =
    open === zips
      ? `: all ${zips} zips open, and in there ${nameOf(round)}`
      : `: ${Math.max(open, twistOf(round) === 'halves' ? 1 : 0)} of ${zips} zips open`;
  return `${what}${seen}`;
};
