import { counted } from '@/kit/numbers/counted';
import { type CarpetEvent, HALF, type Kept, MOST, PER_CRUMB } from './world';

type Clean = Extract<CarpetEvent, { what: 'clean' }>;

const NTH = ['none', 'first', 'second', 'third', 'fourth', 'fifth', 'sixth', 'seventh', 'eighth', 'ninth', 'tenth'];
const NUMBERS = ['No', 'One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven', 'Eight', 'Nine', 'Ten'];

/** What she makes of it. */
export function endingFor({ seen, toy, carried, sealed }: Clean) {
  const { pattern, straight, across, stripes, which } = seen;
  if (toy && !carried) return toy === 'sock' ? 'She has found the sock herself.' : 'She has found the wool herself.';
  if (sealed) return 'Just like the card. She has put her seal on it.';
  if (toy) return toy === 'sock' ? 'One sock of two. She will not give it back.' : 'The wool is hers. So is the carpet.';
  if (pattern === 'lanes' && which > 0 && stripes <= 10) return `${NUMBERS[stripes]} lanes. She takes the ${NTH[which]}.`;
  if (pattern === 'rays') return 'All lanes lead to the door. She stays.';
  if (pattern === 'diamonds') return 'Diamonds. She lies on the biggest.';
  if (pattern === 'chessboard') return 'A chessboard. Cat to the middle.';
  if (across) return 'All lines go across. She lies along them.';
  return straight ? 'One wide plain, and nobody else on it.' : 'Not one line is straight. She sleeps all the same.';
}

/** A line for what happens the first time, or never by itself. */
export function lineFor(event: CarpetEvent) {
  if (event.what === 'stuck') return 'A sock. The cat at the edge would like it.';
  if (event.what === 'hair') return 'Cat hair clings. Go over it once more.';
  if (event.what === 'rolls') return 'A ball of wool. The cat at the edge wants it.';
  if (event.what === 'took') return 'Hers.';
  if (event.what === 'shy') return 'Not now. She sleeps.';
  if (event.what === 'left') return event.crumbs ? `${counted(event.crumbs, 'bit')} to go.` : 'Some of the pile is still ruffled.';
}

/** What a screen reader hears of the whole carpet. */
export const stateOf = (crumbs: Kept['crumbs'], asleep: boolean) =>
  asleep ? 'clean, with a cat asleep on it' : counted(crumbs ? crumbs.length / PER_CRUMB : MOST, 'crumb');

/** And of one of its four lanes. */
export function inLane(crumbs: Kept['crumbs'], lane: number) {
  if (!crumbs) return 'many crumbs';
  const left = crumbs.filter((x, i) => i % PER_CRUMB === 0 && Math.min(3, Math.floor((x + HALF.width) / 85)) === lane).length;
  return left ? counted(left, 'crumb') : 'no crumbs';
}
