import { COUNT, type Kept, kindOf, LOOKS, type PopcornEvent } from './world';

/** What an evening asks for, until the hand has begun. */
export function firstLine({ round, done, grains }: Kept) {
  if (done || /[1-4]/.test(grains)) return undefined;
  switch (kindOf(round)) {
    case 'pot':
      return 'Slide the pot over the flame, a thumb on its lid.';
    case 'sugar':
      return 'There is sugar in it tonight. It will stick together.';
    case 'catch':
      return 'The lid is missing. Catch them with the box.';
    case 'cob':
      return 'Rub the kernels off the cob, row by row.';
    case 'fog':
      return 'The glass will fog up. Listen instead.';
    case 'giant':
      return 'Only one left, but what a one. Roll it until it is golden.';
  }
}

export function lineFor(event: PopcornEvent, { round }: Kept) {
  switch (event.what) {
    case 'rare':
      return kindOf(round) === 'catch' ? undefined : 'Hear how rare they get? Pull the pot up, and pour.';
    case 'back':
      return 'Keep holding the pot up. It tips by itself.';
    case 'found':
      return event.kept.star === LOOKS.duck ? 'A duck. It gets the lead tonight.' : 'A rabbit. It gets the lead tonight.';
  }
}

/** How many fell beside the box, how many in it, or left in the pot, are hard, and how many burst but stayed there. */
export function leftOf(grains: string) {
  const count = (signs: string) => [...grains].filter((sign) => signs.includes(sign)).length;
  return { beside: count('4'), hard: count('03'), stayed: count('1') };
}

const counted = (n: number, one: string, many: string) => (n === 1 ? one : `${n} ${many}`);

/** A dry line for the cinema. */
export function endOf({ round, grains }: Kept) {
  if (kindOf(round) === 'giant') return 'One for everybody. The lid has found it, too.';
  if (kindOf(round) === 'sugar') return 'Pull one out of the box. It does not go alone.';
  const { beside, hard, stayed } = leftOf(grains);
  if (stayed > 0.4 * COUNT) return 'Most of it stayed in the pot. It is warm there.';
  if (hard > 0.4 * COUNT) return 'Mostly hard. It will be a loud film.';
  if (beside > 0.4 * COUNT) return 'Mostly beside the box. One guest is very happy.';
  if (hard > 0 && beside > 0)
    return `${counted(hard, 'One hard one', 'hard ones')}, and ${counted(beside, 'one', '')} beside the box.`.replace('  ', ' ');
  if (hard > 0) return `${counted(hard, 'One hard one', 'hard ones')}. The dark will find ${hard === 1 ? 'it' : 'them'}.`;
  if (beside > 0) return `${counted(beside, 'One', '')} beside the box. Not for long.`.replace('  ', ' ');
  return 'Not one lost, not one hard. Hush now, it begins.';
}

/** For those who can't see it. */
export function labelFor({ round, done, grains }: Kept) {
  const kind = kindOf(round);
  if (done) {
    const { beside, stayed } = leftOf(grains);
    const box = kind === 'giant' || beside + stayed < 0.5 * COUNT ? 'A full box of popcorn' : 'Popcorn all around its box';
    return `${box}, and a film on the kitchen wall`;
  }
  if (kind === 'giant') return 'A pot over a flame, with a single kernel as large as a fist';
  const open = [...grains].filter((sign) => '124'.includes(sign)).length;
  if (kind === 'cob' && (grains === '' || grains.includes('5'))) return 'A cob of corn above an empty pot';
  if (open === 0) return `A pot of hard kernels over a flame${kind === 'catch' ? ', without a lid' : ''}`;
  return `Popcorn: ${open} of ${COUNT} have burst`;
}

export function saidFor(event: PopcornEvent) {
  switch (event.what) {
    case 'rare':
      return 'The pops grow rare.';
    case 'boom':
      return 'The large one has burst.';
    case 'hat':
      return 'The lid comes down, and sits on it like a hat.';
    case 'crunch':
      return 'Somebody has bitten on a hard one.';
  }
}
