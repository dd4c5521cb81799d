import type { Rival } from '../../shared/rival/rivals';
import type { Side } from '../../shared/rival/rules';
import { type Trial, WON } from '../../shared/rival/weigh';

/** Whose stone lies on each crossing, row by row from the far left: 0 is yours, 1 the other side's, -1 nobody's. */
export type Cells = readonly number[];
export const LINES = 11;
export const CROSSINGS = LINES * LINES;
const FIVE = 5;

/** All places where five may lie. */
export const ROWS: readonly (readonly number[])[] = Array.from({ length: CROSSINGS }, (_, cell) => {
  const [x, z] = [cell % LINES, Math.floor(cell / LINES)];
  const rows: number[][] = [];
  for (const [dx, dz] of [
    [1, 0],
    [0, 1],
    [1, 1],
    [-1, 1],
  ]) {
    const [endX, endZ] = [x + 4 * dx, z + 4 * dz];
    if (endX >= 0 && endX < LINES && endZ < LINES) rows.push(Array.from({ length: FIVE }, (_, n) => cell + n * (dx + LINES * dz)));
  }
  return rows;
}).flat();

/** The rows through each crossing, and its place in them. */
const THROUGH = Array.from({ length: CROSSINGS }, (): { row: number; bit: number }[] => []);
ROWS.forEach((row, at) => {
  row.forEach((cell, n) => {
    THROUGH[cell].push({ row: at, bit: 1 << n });
  });
});

const FULL = 31;
const WORTH = [0, 1, 9, 60, 420, 3000];
const countOf = (mask: number) => [1, 2, 4, 8, 16].filter((bit) => mask & bit).length;
/** Whether stones lie side by side, whatever is free around them. */
const isClosed = (mask: number) => {
  const solid = mask / (mask & -mask);
  return (solid & (solid + 1)) === 0;
};
const VALUES = Array.from({ length: FULL + 1 }, (_, mask) => WORTH[countOf(mask)]);
/** The dog forgets lines with a gap in them. */
const DOGS = Array.from({ length: FULL + 1 }, (_, mask) => WORTH[mask && !isClosed(mask) ? Math.min(1, countOf(mask)) : countOf(mask)]);
const [THREE, FOUR, FIVES] = [WORTH[3], WORTH[4], WORTH[5]];

/** So many crossings are thought of. */
const IDEAS = 9;

/** Whoever has a four and the turn has as good as won. */
const SURE = WON / 10;

/** A board on which moves are tried. */
export function newBoard(from: Cells, turn: Side, who: Rival): Trial<number> {
  const values = who === 'dog' ? DOGS : VALUES;
  const cells = new Int8Array(CROSSINGS).fill(-1);
  /** Which of its five crossings each row holds, for either side. */
  const masks = [new Uint8Array(ROWS.length), new Uint8Array(ROWS.length)];
  const goods = new Int32Array(CROSSINGS);
  const done: number[] = [];
  let own: Side = turn;
  let score = 0;
  let fives = 0;

  /** How many rows of each side want one stone more, and how many two. */
  const open4 = [0, 0];
  const open3 = [0, 0];
  /** Counts a row in or out. */
  const tally = (row: number, sign: number) => {
    const [yours, theirs] = [masks[0][row], masks[1][row]];
    if (yours && theirs) return;
    const side = theirs ? 1 : 0;
    const value = values[side ? theirs : yours];
    score += side ? -sign * value : sign * value;
    if (value === FOUR) open4[side] += sign;
    else if (value === THREE) open3[side] += sign;
    else if (value === FIVES) fives += sign;
  };
  const flip = (cell: number, side: number) => {
    const through = THROUGH[cell];
    const own = masks[side];
    for (let n = 0; n < through.length; n++) {
      const { row, bit } = through[n];
      tally(row, -1);
      own[row] ^= bit;
      tally(row, 1);
    }
  };
  /** The free crossings that make a five for a side. */
  const lasts = (side: number) => {
    const found: number[] = [];
    let left = open4[side];
    const [mine, others] = [masks[side], masks[1 - side]];
    for (let row = 0; left > 0; row++) {
      if (others[row] || values[mine[row]] !== FOUR) continue;
      left--;
      const cell = ROWS[row].find((one) => cells[one] < 0);
      if (cell !== undefined && !found.includes(cell)) found.push(cell);
    }
    return found;
  };
  const fours = () => {
    const forced = lasts(own);
    if (!forced.length) forced.push(...lasts(1 - own));
    if (forced.length) return forced.slice(0, 1);
    let left = open3[own];
    const [mine, others] = [masks[own], masks[1 - own]];
    for (let row = 0; left > 0; row++) {
      if (others[row] || values[mine[row]] !== THREE) continue;
      left--;
      for (const cell of ROWS[row]) if (cells[cell] < 0 && !forced.includes(cell)) forced.push(cell);
    }
    return forced;
  };
  from.forEach((side, cell) => {
    if (side < 0) return;
    cells[cell] = side;
    done.push(cell);
    flip(cell, side);
  });

  return {
    moves() {
      const wins = lasts(own);
      if (wins.length) return wins;
      const threats = lasts(1 - own);
      if (threats.length) return threats;
      const [mine, others] = [masks[own], masks[1 - own]];
      goods.fill(0);
      for (let row = 0; row < ROWS.length; row++) {
        const [a, b] = [mine[row], others[row]];
        if (a && b) continue;
        const good = b ? 2 * values[b] : 2 + 3 * values[a];
        const cells = ROWS[row];
        for (let n = 0; n < FIVE; n++) goods[cells[n]] += good;
      }
      const best: number[] = [];
      for (let cell = 0; cell < CROSSINGS; cell++) {
        if (cells[cell] >= 0) continue;
        let at = best.length;
        while (at > 0 && goods[best[at - 1]] < goods[cell]) at--;
        if (at < IDEAS) best.splice(at, 0, cell);
        if (best.length > IDEAS) best.pop();
      }
      return best;
    },
    play(cell) {
      cells[cell] = own;
      done.push(cell);
      flip(cell, own);
      own = own ? 0 : 1;
    },
    back() {
      const cell = done.pop();
      if (cell === undefined) return;
      own = own ? 0 : 1;
      flip(cell, own);
      cells[cell] = -1;
    },
    isOver: () => fives > 0 || done.length === CROSSINGS,
    worth() {
      if (fives) return -WON;
      if (lasts(own).length) return SURE;
      if (lasts(1 - own).length > 1) return -SURE;
      return own ? -score : score;
    },
    slight: 12,
    // The owl follows a chain of fours to its end: each has to be answered.
    urgent: who === 'owl' ? fours : undefined,
  };
}

/** What lies five or more in a line through a crossing. */
export function fiveAt(cells: Cells, cell: number) {
  const side = cells[cell];
  const found = new Set<number>();
  for (const { row } of THROUGH[cell]) if (ROWS[row].every((one) => cells[one] === side)) for (const one of ROWS[row]) found.add(one);
  return [...found].sort((a, b) => a - b);
}

/** Free crossings that matter now: where a four becomes five, or else at both ends of three stones that lie open. */
export function keysOf(cells: Cells) {
  const fours: number[] = [];
  const threes: number[] = [];
  for (const row of ROWS) {
    let [own, free] = [-1, 0];
    let last = -1;
    let mixed = false;
    for (const cell of row) {
      const side = cells[cell];
      if (side < 0) {
        free++;
        last = cell;
      } else if (own >= 0 && side !== own) mixed = true;
      else own = side;
      if (mixed || free > 2) break;
    }
    if (mixed || free > 2) continue;
    if (free === 1) fours.push(last);
    else if (free === 2 && last === row[4] && cells[row[0]] < 0 && hasRoom(cells, row)) threes.push(row[0], last);
  }
  return [...new Set(fours.length ? fours : threes)];
}

/** Whether a crossing behind either end of a row is free, too: else nobody has to fear it. */
function hasRoom(cells: Cells, row: readonly number[]) {
  const step = row[1] - row[0];
  const dx = (row[1] % LINES) - (row[0] % LINES);
  return [
    [row[0], -1],
    [row[4], 1],
  ].some(([end, way]) => {
    const column = (end % LINES) + way * dx;
    return column >= 0 && column < LINES && cells[end + way * step] === -1;
  });
}
