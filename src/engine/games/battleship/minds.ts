import { pick, type Rand } from '@/kit/numbers/random';
import type { Rival } from '../../shared/rival/rivals';
import { type Side, sideOpposite } from '../../shared/rival/rules';
import { ALL, anyFleet, beside, cellsOf, chartOf, DUCK, type Fleet, isFound, SIDE, type Table } from './rules';
import { FLEET } from './sheet';

/** What somebody knows of the tub next door: nobody peeps. */
type Known = {
  closed: number[];
  open: readonly boolean[];
  /** Tin that was hit, of ships that are not found yet. */
  tin: number[];
  /** Where foam stayed beside a found ship: somebody else hides there. */
  told: number[];
  /** How long the ships are that still hide. */
  left: number[];
};

function knownBy(side: Side, { fleets, open }: Table): Known {
  const other = sideOpposite(side);
  const [fleet, seen] = [fleets[other] as Fleet, open[other]];
  const chart = chartOf(fleet) as number[];
  const hidden = FLEET.flatMap((_, ship) => (isFound(fleet, seen, ship) ? [] : [ship]));
  const cells = Array.from({ length: ALL }, (_, cell) => cell);
  return {
    closed: cells.filter((cell) => !seen[cell]),
    open: seen,
    tin: cells.filter((cell) => seen[cell] && hidden.includes(chart[cell])),
    told: cells.filter(
      (cell) =>
        !seen[cell] && beside(cell).some((one) => seen[one] && chart[one] >= 0 && chart[one] !== DUCK && !hidden.includes(chart[one])),
    ),
    left: hidden.map((ship) => FLEET[ship]),
  };
}

/** Looks all round tin, or anywhere. */
function sniff({ closed, tin }: Known, random: Rand) {
  const near = tin.flatMap(beside).filter((cell) => closed.includes(cell));
  return pick(random, near.length ? near : closed);
}

/** The cat follows a line once she has seen one, and else skips every other cell. */
function stalk(known: Known, random: Rand) {
  const { closed, tin } = known;
  const on = tin.flatMap((cell) => beside(cell).flatMap((next) => (tin.includes(next) ? [2 * cell - next, 2 * next - cell] : [])));
  const ends = on.filter((cell) => closed.includes(cell) && tin.some((one) => beside(one).includes(cell)));
  if (ends.length) return pick(random, ends);
  if (tin.length) return sniff(known, random);
  const even = closed.filter((cell) => ((cell >> 3) + cell) % 2);
  return pick(random, even.length ? even : closed);
}

/** The dog guesses, and sniffs round tin; now and then he has watched the cat. */
const guess = (known: Known, random: Rand) => (random() < 0.4 ? stalk(known, random) : sniff(known, random));

/** The owl counts all ways in which the ships that are left could lie. */
function count({ closed, open, tin, told, left }: Known, random: Rand) {
  if (!tin.length && told.length) return pick(random, told);
  const ways = new Array<number>(ALL).fill(0);
  for (const long of left) {
    for (let place = 0; place < 2 * ALL; place++) {
      const [bow, along] = [place >> 1, place & 1];
      if ((along ? bow >> 3 : bow % SIDE) + long > SIDE) continue;
      const cells = Array.from({ length: long }, (_, k) => bow + k * (along ? SIDE : 1));
      if (cells.some((cell) => open[cell] && !tin.includes(cell))) continue;
      const through = cells.filter((cell) => tin.includes(cell)).length;
      if (tin.length && !through) continue;
      for (const cell of cells) ways[cell] += 30 ** through;
    }
  }
  const most = Math.max(...closed.map((cell) => ways[cell]));
  return pick(
    random,
    closed.filter((cell) => ways[cell] === most),
  );
}

const HUNTS: Record<Rival, (known: Known, random: Rand) => number> = { dog: guess, cat: stalk, owl: count };

export const hunt = (who: Rival, table: Table, side: Side, random: Rand) => HUNTS[who](knownBy(side, table), random);

const isRim = (cell: number) => cell % SIDE === 0 || cell % SIDE === SIDE - 1 || cell < SIDE || cell >= ALL - SIDE;

/** How somebody hides: the dog stays near the rim, so that he can reach them again; the cat keeps hers apart; the owl has no habits. */
export function hide(who: Rival, random: Rand): Fleet {
  const some = Array.from({ length: who === 'owl' ? 1 : 8 }, () => anyFleet(random));
  const liking = (fleet: Fleet) => {
    const tin = FLEET.flatMap((_, ship) => cellsOf(fleet, ship));
    if (who === 'dog') return tin.filter(isRim).length;
    const chart = chartOf(fleet) as number[];
    return -tin.filter((cell) => beside(cell).some((one) => chart[one] >= 0 && chart[one] !== DUCK && chart[one] !== chart[cell])).length;
  };
  return some.reduce((best, fleet) => (liking(fleet) > liking(best) ? fleet : best));
}
