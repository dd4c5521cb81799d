import { pick, type Rand, shuffle } from '@/kit/numbers/random';
import type { Rival } from '../../shared/rival/rivals';
import { gridFor, type Paper } from './sheets';

/** A sheet on which lines are tried and rubbed out again. Lines and boxes count from 0. */
function newDraft(paper: Paper, drawn: readonly number[]) {
  const { sides, boxes } = gridFor(paper);
  const has = new Uint8Array(boxes.length);
  /** How many sides of each box are drawn. */
  const count = new Uint8Array(sides.length);
  const draw = (line: number) => {
    has[line] = 1;
    let full = 0;
    for (const box of boxes[line]) if (++count[box] === 4) full++;
    return full;
  };
  const rub = (line: number) => {
    has[line] = 0;
    for (const box of boxes[line]) count[box]--;
  };
  for (const line of drawn) draw(line - paper.from);
  const gains = (line: number) => boxes[line].some((box) => count[box] === 3);
  const gives = (line: number) => boxes[line].some((box) => count[box] === 2);
  const free = () => boxes.flatMap((_, line) => (has[line] ? [] : line));
  /** The free side of a box that lacks only one. */
  const lastSide = (box: number) => sides[box].find((line) => !has[line]) as number;

  /** Takes all that can be taken, and notes its lines; how many boxes those were. */
  const takeAll = (lines: number[]) => {
    let all = 0;
    for (let box = 0; box < count.length; box++) {
      if (count[box] !== 3) continue;
      const line = lastSide(box);
      all += draw(line);
      lines.push(line);
      box = -1; // the next one may lie before it
    }
    return all;
  };
  const rubAll = (lines: readonly number[]) => {
    for (const line of lines) rub(line);
  };
  /** How many boxes the other one gets for a line. */
  const giftOf = (line: number) => {
    const lines = [line];
    draw(line);
    const all = takeAll(lines);
    rubAll(lines);
    return all;
  };

  /**
   * What is left where each line gives something away, for the one who need not begin. Of a long row he takes all but the last two boxes,
   * so that the other one has to open the next row as well.
   */
  const leftOver = () => {
    const lines: number[] = [];
    const rows: number[] = [];
    for (let line = 0; line < has.length; line++) {
      if (has[line]) continue;
      draw(line);
      lines.push(line);
      rows.push(takeAll(lines));
    }
    rubAll(lines);
    rows.sort((a, b) => b - a);
    return rows.reduce((value, row) => (row > 2 ? row - 2 + Math.abs(value - 2) : row - value), 0);
  };
  /** Whether it parts two boxes that then have to be taken one by one. */
  const parts = (line: number) => boxes[line].length === 2 && boxes[line].every((box) => count[box] === 2);
  return { draw, rub, gains, gives, parts, free, takeAll, rubAll, giftOf, leftOver };
}
type Draft = ReturnType<typeof newDraft>;

/** A line that leaves the last two boxes of a row, if it is worth it: the other one takes them, and has to open the next row. */
function leaveTwo(draft: Draft, free: readonly number[]) {
  const lines: number[] = [];
  const left = draft.takeAll(lines);
  const rest = draft.leftOver();
  draft.rubAll(lines);
  if (left !== 2 || rest <= 2) return;
  return free.find((line) => {
    if (draft.gains(line)) return false;
    draft.draw(line);
    const both = free.some((other) => {
      if (other === line || !draft.gains(other)) return false;
      const full = draft.draw(other);
      draft.rub(other);
      return full === 2;
    });
    draft.rub(line);
    return both && draft.giftOf(line) === 2;
  });
}

/** So many harmless lines are too many to foresee anything. */
const FAR = 22;
/** So many ways to go on the owl thinks of, for all lines together. */
const WAYS = 140;

/** The harmless line after which the other one will most likely have to open the long rows. */
function* foresee(draft: Draft, harmless: readonly number[], random: Rand): Generator<undefined, number> {
  if (harmless.length > FAR) return pick(random, harmless);
  const each = Math.ceil(WAYS / harmless.length);
  let [best, most] = [harmless[0], Number.NEGATIVE_INFINITY];
  for (const first of harmless) {
    let sum = 0;
    for (let n = 0; n < each; n++) {
      const lines = [first];
      draft.draw(first);
      for (const line of shuffle(random, harmless)) {
        if (line === first || draft.gains(line) || draft.gives(line)) continue;
        draft.draw(line);
        lines.push(line);
      }
      sum += (lines.length % 2 ? 1 : -1) * draft.leftOver();
      draft.rubAll(lines);
      yield;
    }
    if (sum > most) [best, most] = [first, sum];
  }
  return best;
}

/** On an empty sheet the dog can't wait for an animal: after so many lines, and not after many more, he gives a box away, and you see who moves in. */
const [EAGER, PATIENT] = [5, 9];

/**
 * The dog closes whatever he sees, and draws what he likes. The cat gives nothing away before she has to, and then the least. The owl counts
 * who will have to, and leaves two boxes for the sake of the long row.
 */
export function* findMove(
  who: Rival,
  { paper, drawn }: { paper: Paper; drawn: readonly number[] },
  random: Rand,
): Generator<undefined, number> {
  const draft = newDraft(paper, drawn);
  const free = draft.free();
  const good = free.filter(draft.gains);
  const harmless = free.filter((line) => !draft.gains(line) && !draft.gives(line));
  const chosen = (line: number) => line + paper.from;
  yield;

  if (good.length) {
    const two = who === 'owl' && !harmless.length ? leaveTwo(draft, free) : undefined;
    return chosen(two ?? good[0]);
  }
  if (who === 'dog' && drawn.length >= EAGER && drawn.length < PATIENT) {
    const snails = free.filter((line) => draft.giftOf(line) === 1);
    if (snails.length) return chosen(pick(random, snails));
  }
  const hasty = who === 'dog' ? 0.22 : who === 'cat' ? 0.03 : 0;
  if (harmless.length && random() >= hasty) return chosen(who === 'owl' ? yield* foresee(draft, harmless, random) : pick(random, harmless));
  if (who === 'dog') return chosen(pick(random, free));

  const gifts = free.map((line) => ({ line, boxes: draft.giftOf(line) }));
  const least = Math.min(...gifts.map(({ boxes }) => boxes));
  const small = gifts.flatMap(({ line, boxes }) => (boxes === least ? line : []));
  const firm = who === 'owl' && least === 2 ? small.filter(draft.parts) : [];
  return chosen(pick(random, firm.length ? firm : small));
}
