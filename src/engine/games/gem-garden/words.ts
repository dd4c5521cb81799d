import { counted } from '@/kit/numbers/counted';
import { KINDS } from './looks';
import { type Garden, isEarth, type Kept, leftIn, type Rule, ruleOf } from './world';

export const INK = { light: '#F4FAF4', dark: '#DCEADF' };

/** Stones by their kind: their colour, and how they are cut, for whoever can't tell colours. */
export const STONES = ['purple diamond', 'turquoise ball', 'pink hexagon', 'yellow triangle', 'red square', 'blue drop'];
const FLOWERS = ['purple', 'turquoise', 'pink', 'yellow', 'red', 'blue'];

const NEW: Partial<Record<Rule, string>> = {
  path: 'The slabs are smooth: pull the whole row along.',
  dry: 'The earth is dry. Carry the can over the bed.',
  pond: 'Flick a stone at the pond. It skips across.',
  weed: 'Take the bindweed by its tip, and pull slowly.',
};
export const SLIPPED = 'Too quick: it slipped. Pull slowly.';
export const RECALLED = 'The bees remember your gardens.';
export const HUMS = 'Bees live in there. They come out for flowers.';
export const TIED = 'The bindweed holds it. Pull at the tip.';

/** With all of the bed planted, swapping leads no further: then it needs the can, or a pull at the weed. */
export function waitsFor(garden: Garden) {
  const left = leftIn(garden);
  if (left.some((cell) => !garden.plants[cell])) return;
  if (left.length) return { cells: left, say: 'All is planted, but this earth is dry. Carry the can over it.' };
  return garden.weed.length && !garden.thrown
    ? { cells: garden.weed, say: 'Only the bindweed is left. Pull it out by its tip.' }
    : undefined;
}

/** What is left to do, for whoever listens. */
export function leftToDo(garden: Garden) {
  const left = leftIn(garden);
  const bare = left.filter((cell) => !garden.plants[cell]).length;
  const dry = left.length - bare;
  return (
    [bare && counted(bare, 'bare place'), dry && `${counted(dry, 'dry place')} to water`].filter(Boolean).join(', ') || 'no bare places'
  );
}

/** What the hand does, where that is new. */
export function lineFor({ round, plants, seeds, wet, tied }: Kept, garden: Garden) {
  const rule = ruleOf(round);
  const begun = /[a-z]/.test(plants);
  const bare = leftIn(garden).length;
  if (seeds > 0) return `Yesterday’s flowers have gone to seed. Sweep over the bed.`;
  if (round === 0 && !begun) return 'Swap two neighbours to get three alike in a row.';
  if (tied) return NEW.weed;
  if ((rule === 'dry' || rule === 'terrace') && (!wet.length || waitsFor(garden))) return NEW.dry;
  if (round < 6 && !begun && (rule === 'path' || rule === 'pond')) return NEW[rule];
  if (round === 1 && bare < 40 && bare > 24) return 'Hold a finger on the hive. The bees remember.';
  if (round === 0 && bare < 20 && bare > 12) return 'When no earth is bare, the bees come.';
}

export const bareAmong = (garden: Garden, cells: readonly number[]) =>
  cells.filter((cell) => isEarth(garden, cell) && !garden.plants[cell]).length;

const NUMBERS = ['', '', '', 'Three', 'Four', 'Five', 'Six'];

/** Which stones can meet, and why that is worth it. */
export function promiseOf(garden: Garden, rings: readonly number[]) {
  const kind = garden.stones[rings[0]]?.kind ?? 0;
  const many = rings.filter((cell) => garden.stones[cell]?.kind === kind).length;
  const bare = bareAmong(garden, rings);
  return `${NUMBERS[many] ?? 'Many'} ${STONES[kind]}s can meet. ${bare ? `${counted(bare, 'bare place')} will flower.` : 'The rest rolls on.'}`;
}

/** One dry line about what has been planted. */
export function afterwards({ plants, round }: Pick<Kept, 'plants' | 'round'>) {
  const codes = Array.from(plants, (sign) => sign.charCodeAt(0) - 97).filter((code) => code >= 0);
  const many = FLOWERS.map((colour, kind) => ({ colour, many: codes.filter((code) => code % KINDS === kind).length })).sort(
    (a, b) => b.many - a.many,
  );
  const [first, second] = many;
  const trees = codes.filter((code) => code >= 2 * KINDS).length;
  const bushes = codes.filter((code) => code >= KINDS).length - trees;
  const colours = first.many > 1.4 * second.many ? `Mostly ${first.colour}` : `As much ${first.colour} as ${second.colour}`;
  const grown = [bushes && counted(bushes, 'bush', 'bushes'), trees && counted(trees, 'little tree')].filter(Boolean).join(' and ');
  return `${colours}${grown ? `, with ${grown}` : ''}.${round === 0 ? ' The bees agree.' : ''}`;
}
