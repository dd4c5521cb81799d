import { isFull, isStuck, type Own, type Table } from './game';
import { type Made, madeAfter, PARTS, type Trick, trickOf } from './world';

export const INK = { light: '#FFFFFF', dark: '#D3DCEF' };

/** What the machine can do by now, for so many parts that run. */
const SO_FAR: Record<Made, readonly string[]> = {
  toaster: [
    '',
    'A wheel turns. For nothing, so far.',
    'A wheel and a belt. They lead nowhere, so far.',
    'Two wheels turn, and nobody knows what for.',
    'It can ring now. Nobody asked it to.',
    'It rings and waves an arm. At whom?',
    'Something in there is getting warm.',
    'There is toast. What is missing is a knife.',
  ],
  marbles: [
    '',
    'Another machine. It begins with a wheel, too.',
    'It carries nothing up, and brings nothing down.',
    'All goes up on one side. But what?',
    'A gutter, and a bell that waits for somebody.',
    'Two gutters. It has never rained in here.',
    'Three bells. Who is to ring them?',
    'What is missing is small and round.',
  ],
  balloon: [
    '',
    'This wheel is new. It keeps its plans to itself.',
    'The belt knows something. It says nothing.',
    'Two wheels and a crank. They are up to something.',
    'Now it breathes.',
    'It breathes out through a hose. Into what?',
    'Something pink is stirring.',
    'A needle. You may want to look away.',
  ],
  candle: [
    '',
    'Yet another wheel. You begin to feel at home.',
    'A belt that has nothing to carry.',
    'Two wheels, in good spirits.',
    'An arm that feels its way.',
    'Now it plays with fire.',
    'A candle stands up straight. It expects something.',
    'A horn. The candle has not seen it yet.',
  ],
  umbrella: [
    '',
    'A wheel. The wall was getting bored.',
    'The belt hums a little.',
    'Two wheels. It looks like weather.',
    'The can nods. Nobody has asked it anything.',
    'It drips. That may be on purpose.',
    'Somebody here has been thirsty for a while.',
    'An umbrella. Indoors.',
  ],
  box: [
    '',
    'The wheel goes round. So far, so good.',
    'The belt is looking forward to something.',
    'Two wheels, and a box that keeps quiet.',
    'A lamp. At last something useful.',
    'It flickers. Somebody ought to see to that.',
    'The box has moved. It says that it has not.',
    'A switch. Not yet.',
  ],
};

/** What one says of the next toasts. */
const SERVED: Record<Trick, string> = {
  stands: 'It landed upright. You get used to being lucky.',
  falls: 'Butter side down. It always knows. Tap to eat it all the same.',
  nut: 'It has buttered a nut. Tap it, if you have good teeth.',
  bitten: 'Somebody up there was quicker. The rest is yours.',
  dry: 'It has changed its mind about the butter. Tap for a dry bite.',
};

/** What a machine turns out to be for. */
const FOR: Record<Exclude<Made, 'toaster'>, string> = {
  marbles: 'Up, so that it can come down. Tap for another.',
  balloon: 'All that for a balloon. Tap it, and it is free.',
  candle: 'It lights a candle, and blows it out. Tap to light it.',
  umbrella: 'It waters a flower under its umbrella. Tap for more.',
  box: 'It switches itself off. That is all. Tap it.',
};

/** One line in the place of tools. */
export function wordsFor(table: Table, n: number, done: boolean, { parts, slices }: Own, lifted: boolean) {
  if (done) {
    const made = madeAfter({ slices });
    if (parts < PARTS) return SO_FAR[made][parts];
    if (made !== 'toaster') return FOR[made];
    return slices ? SERVED[trickOf({ slices })] : 'So that is what it is for. Tap the toast for a bite.';
  }
  if (isStuck(table)) return 'Nothing fits any more.';
  if (n > 1) return;
  const full = table.stacks.some((_, bolt) => isFull(table, bolt));
  if (n === 0 && full && !table.tight.includes(true)) return 'All one colour: now circle on it with your thumb.';
  const fresh = !table.tight.includes(true) && table.stacks.every(({ length }) => length === 0 || length === table.room);
  if (n === 1) return fresh ? 'Under the rust there are colours. Lift the uppermost to see the next.' : undefined;
  if (lifted) return 'Now drop it on its own colour, or on an empty bolt.';
  return fresh ? 'Flick a nut up.' : undefined;
}
