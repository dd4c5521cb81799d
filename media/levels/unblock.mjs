/**
 * Looks for good boxes: `node media/levels/unblock.mjs`. Of those put together by chance one in twenty needs ten moves; the rest is dull
 * or impossible. So this walks through all that a box can become, begins it where the way out is longest, and keeps what is asked for.
 *
 * A box is six lines of six letters: R is the red block, o a marble, which rolls both ways, # a nail, which stands fast, and a small
 * letter is a block of ice, which slides until something stops it. `node media/levels/unblock.mjs ice` only freezes blocks of the boxes
 * that there are.
 */
import { readFileSync, writeFileSync } from 'node:fs';

const SIDE = 6;
const MOST = 24_000;
const NIGHTS = 10;
/** What a box needs, from the first to the eighth of a night. */
const MOVES = {
  easy: [4, 5, 6, 7, 8, 9, 10, 11],
  steady: [7, 8, 9, 10, 12, 13, 14, 15],
  knotty: [11, 13, 14, 17, 16, 18, 20, 25],
};
/** And what is in it besides blocks: each of the first three asks for something that the last one did not. */
const WITH = ['', 'o', '#', '', 'o#', 'o', '#', ''];

/** The boxes of a night in which one block is of ice. */
const FROZEN = [3, 5, 7];
const FILE = new URL('../../src/engine/games/unblock/boxes.json', import.meta.url);

let seed = 20270101;
const random = () => {
  seed = (seed + 0x6d2b79f5) | 0;
  let t = Math.imul(seed ^ (seed >>> 15), 1 | seed);
  t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
  return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
};
const below = (n) => Math.floor(random() * n);

const cellsOf = ({ long, upright }, at) => Array.from({ length: long }, (_, n) => at + n * (upright ? SIDE : 1));

function chance(things, crowd) {
  const taken = new Set();
  const pieces = [];
  const put = (piece, at) => {
    const cells = cellsOf(piece, at);
    if (cells.some((cell) => taken.has(cell))) return false;
    for (const cell of cells) taken.add(cell);
    pieces.push({ ...piece, at });
    return true;
  };
  put({ kind: 'R', long: 2, upright: false }, 2 * SIDE);
  for (const kind of things) while (!put({ kind, long: 1, upright: false }, below(36)));
  for (let tries = 0; tries < 60 && pieces.length < crowd; tries++) {
    const long = random() < 0.66 ? 2 : 3;
    const upright = random() < 0.55;
    const [x, y] = upright ? [below(SIDE), below(SIDE - long + 1)] : [below(SIDE - long + 1), below(SIDE)];
    // One that lies in the row of the red block can never leave it.
    if (!upright && y === 2) continue;
    put({ kind: 'A', long, upright }, SIDE * y + x);
  }
  return pieces;
}

/** All that a box can become, and how far each is from the way out. */
function walk(pieces) {
  const count = pieces.length;
  const places = [Uint8Array.from(pieces, ({ at }) => at)];
  const nameOf = (at) => {
    let name = 0;
    for (let n = 0; n < count; n++) {
      const { kind, upright } = pieces[n];
      if (kind === '#') continue;
      name = kind === 'o' ? name * 36 + at[n] : name * 6 + (upright ? Math.floor(at[n] / SIDE) : at[n] % SIDE);
    }
    return name;
  };
  const seen = new Map([[nameOf(places[0]), 0]]);
  const next = [];
  const grid = new Uint8Array(36);
  for (let i = 0; i < places.length; i++) {
    if (places.length > MOST) return;
    const at = places[i];
    grid.fill(0);
    for (let n = 0; n < count; n++) for (let k = 0; k < pieces[n].long; k++) grid[at[n] + k * (pieces[n].upright ? SIDE : 1)] = 1;
    const ways = [];
    for (let n = 0; n < count; n++) {
      const { kind, long, upright } = pieces[n];
      if (kind === '#') continue;
      for (const down of kind === 'o' ? [false, true] : [upright]) {
        const step = down ? SIDE : 1;
        const place = down ? Math.floor(at[n] / SIDE) : at[n] % SIDE;
        for (let k = 1; k <= place && !grid[at[n] - k * step]; k++) ways.push([n, at[n] - k * step]);
        for (let k = 1; place + long - 1 + k < SIDE && !grid[at[n] + (long - 1 + k) * step]; k++) ways.push([n, at[n] + k * step]);
      }
    }
    next.push(
      ways.map(([n, to]) => {
        const after = at.slice();
        after[n] = to;
        const name = nameOf(after);
        let found = seen.get(name);
        if (found === undefined) {
          found = places.length;
          seen.set(name, found);
          places.push(after);
        }
        return [found, n];
      }),
    );
  }
  const far = new Int16Array(places.length).fill(-1);
  const queue = places.flatMap((at, i) => (at[0] % SIDE === 4 ? [i] : []));
  for (const i of queue) far[i] = 0;
  for (const i of queue) {
    for (const [to] of next[i]) {
      if (far[to] >= 0) continue;
      far[to] = far[i] + 1;
      queue.push(to);
    }
  }
  return { places, far, next };
}

/** Blocks that have to be moved again: what makes a way hard to see. */
function detours({ far, next }, start) {
  const moved = new Set();
  let moves = 0;
  for (let i = start; far[i] > 0; moves++) {
    const [to, n] = next[i].find(([to]) => far[to] === far[i] - 1);
    moved.add(n);
    i = to;
  }
  return moves - moved.size;
}

const write = (pieces, at) => {
  const grid = Array(36).fill('.');
  let letter = 65;
  pieces.forEach((piece, n) => {
    const name = piece.kind === 'A' ? String.fromCharCode(letter++ + (letter > 82 ? 1 : 0)) : piece.kind;
    for (const cell of cellsOf(piece, at[n])) grid[cell] = name;
  });
  return grid.join('');
};

const WRITTEN = { R: 'R', o: 'o', '#': '#' };

/**
 * The fewest moves out of a box with ice, the last one through the gap, and what the ice does there: 1 if it is moved, 2 if another piece
 * has to stop it. Ice cannot always go back where it
 * came from: nothing if there is a place from which no way leads out any more.
 */
function wayWithIce(text) {
  const pieces = [...new Set(text.replaceAll('.', ''))].map((letter) => {
    const at = text.indexOf(letter);
    const cells = [...text].filter((other) => other === letter).length;
    const upright = cells > 1 && text[at + SIDE] === letter;
    return { kind: WRITTEN[letter] ?? (letter > 'Z' ? 'ice' : 'A'), long: cells, upright, at };
  });
  const red = pieces.findIndex(({ kind }) => kind === 'R');
  const ice = pieces.findIndex(({ kind }) => kind === 'ice');
  const found = [{ at: pieces.map(({ at }) => at), moves: 0, ice: 0, from: [] }];
  const seen = new Map([[String(found[0].at), 0]]);
  const outs = [];
  for (let i = 0; i < found.length; i++) {
    if (found.length > 2 * MOST) return;
    const { at, moves, ice: done } = found[i];
    const grid = new Uint8Array(36);
    pieces.forEach((piece, n) => {
      for (const cell of cellsOf(piece, at[n])) grid[cell] = 1;
    });
    let free = true;
    for (let x = (at[red] % SIDE) + 2; x < SIDE; x++) if (grid[2 * SIDE + x]) free = false;
    if (free) outs.push(i);
    pieces.forEach(({ kind, long, upright }, n) => {
      if (kind === '#') return;
      for (const down of kind === 'o' ? [false, true] : [upright]) {
        const step = down ? SIDE : 1;
        const place = down ? Math.floor(at[n] / SIDE) : at[n] % SIDE;
        let [before, behind] = [0, 0];
        while (before < place && !grid[at[n] - (before + 1) * step]) before++;
        while (place + long + behind < SIDE && !grid[at[n] + (long + behind) * step]) behind++;
        for (let by = -before; by <= behind; by++) {
          if (!by || (kind === 'ice' && by !== -before && by !== behind)) continue;
          const after = at.with(n, at[n] + by * step);
          const name = String(after);
          let to = seen.get(name);
          if (to === undefined) {
            to = found.length;
            seen.set(name, to);
            const wall = by < 0 ? place + by === 0 : place + long + by === SIDE;
            found.push({ at: after, moves: moves + 1, ice: n === ice ? Math.max(done, wall ? 1 : 2) : done, from: [] });
          }
          found[to].from.push(i);
        }
      }
    });
  }
  const open = new Set(outs);
  for (const i of open) for (const from of found[i].from) open.add(from);
  if (!outs.length || open.size < found.length) return;
  const { moves, ice: does } = found[outs[0]];
  return { moves: moves + 1, does };
}

/** Turns the block to ice that changes the way most like what the box is asked for. */
function freeze(box, asked) {
  const text = box.slice(0, 36).replace(/[a-np-z]/g, (letter) => letter.toUpperCase());
  let best;
  for (const letter of new Set(text.replace(/[R.o#]/g, ''))) {
    const frozen = text.replaceAll(letter, letter.toLowerCase());
    const way = letter !== 'O' && wayWithIce(frozen);
    if (!way?.does) continue;
    // A stop that one has to build first is worth a move more or less.
    const off = Math.abs(way.moves - asked) - 2 * way.does;
    if (!best || off < best.off) best = { off, box: `${frozen}${way.moves}` };
  }
  return best?.box ?? box;
}

const freezeAll = (nights) =>
  Object.fromEntries(
    Object.entries(nights).map(([grade, boxes]) => [
      grade,
      boxes.map((night) => night.map((box, slot) => (FROZEN.includes(slot) ? freeze(box, MOVES[grade][slot]) : box))),
    ]),
  );
const keep = (nights) => writeFileSync(FILE, `${JSON.stringify(freezeAll(nights), undefined, 2)}\n`);

if (process.argv[2] === 'ice') {
  keep(JSON.parse(readFileSync(FILE, 'utf8')));
  process.exit();
}

/** What is still missing: by what is in it, and how many moves it needs. */
const wanted = new Map();
for (const moves of Object.values(MOVES)) {
  moves.forEach((count, slot) => {
    const key = `${WITH[slot]}:${count}`;
    wanted.set(key, { found: [], need: (wanted.get(key)?.need ?? 0) + NIGHTS });
  });
}
const long = [];
const KEEPS = 3; // so many times more than are needed, to choose from
const until = Date.now() + 1000 * Number(process.argv[2] ?? 150);
const isMissing = (slot) => [...wanted].some(([key, { found, need }]) => key.startsWith(`${slot}:`) && found.length < need);

while (Date.now() < until) {
  const slots = ['', 'o', '#', 'o#'].filter(isMissing);
  if (!slots.length) break;
  const things = slots[below(slots.length)];
  let best;
  let tired = 0;
  const change = (pieces, gone) => {
    const kept = pieces.filter(({ kind }) => kind !== 'A' || random() > gone);
    const taken = new Set(kept.flatMap((piece) => cellsOf(piece, piece.at)));
    const more = chance('', 7 + below(8)).filter(
      (piece) => piece.kind === 'A' && cellsOf(piece, piece.at).every((cell) => !taken.has(cell)),
    );
    return [...kept, ...more].slice(0, 14);
  };
  // It changes a box a little, as long as that makes the way longer. Half of a good one is often the beginning of another.
  const good = long.filter((one) => one.things === things);
  const begins = good.length > 4 && random() < 0.5 ? change(good[below(good.length)].pieces, 0.5) : chance(things, 5 + below(8));
  for (let pieces = begins; tired < 24; ) {
    const all = walk(pieces);
    let longest = 0;
    if (all) {
      const starts = new Map();
      all.far.forEach((moves, i) => {
        if (all.places[i][0] !== 2 * SIDE) return;
        longest = Math.max(longest, moves);
        if (!starts.has(moves)) starts.set(moves, i);
      });
      // The longest way of a box is the best one: the others begin in its middle.
      for (let moves = longest; moves > 3; moves--) {
        const slot = wanted.get(`${things}:${moves}`);
        const start = starts.get(moves);
        const enough = (slot?.need ?? 0) * (moves === longest ? KEEPS : 1);
        if (start === undefined || !(slot?.found.length < enough)) continue;
        const box = write(pieces, all.places[start]);
        if (!slot.found.some((other) => other.box === box)) slot.found.push({ box, detours: detours(all, start), blocks: pieces.length });
        break;
      }
    }
    if (!best || longest >= best.longest) {
      tired = longest > (best?.longest ?? 0) ? 0 : tired + 1;
      best = { pieces, longest };
    } else tired++;
    pieces = change(best.pieces, 0.16);
  }
  if (best.longest > 13) long.push({ things, pieces: best.pieces });
}

const missing = [...wanted]
  .filter(([, { found, need }]) => found.length < need)
  .map(([key, { found, need }]) => `${key} ${found.length}/${need}`);
if (missing.length && !process.env.PARTLY) {
  console.error(`Too few: ${missing.join(', ')}. Give it more seconds.`);
  process.exit(1);
}
// An easy night takes the boxes with the fewest detours, a knotty one those with the most.
const used = new Set();
const nights = Object.fromEntries(
  Object.entries(MOVES).map(([grade, moves]) => {
    const sorted = moves.map((count, slot) => {
      const free = wanted.get(`${WITH[slot]}:${count}`).found.filter(({ box }) => !used.has(box));
      free.sort((a, b) => (grade === 'easy' ? a.blocks - b.blocks || a.detours - b.detours : b.detours - a.detours));
      const chosen = free.slice(0, NIGHTS);
      for (const { box } of chosen) used.add(box);
      return chosen;
    });
    return [grade, Array.from({ length: NIGHTS }, (_, night) => sorted.map((boxes, slot) => `${boxes[night].box}${moves[slot]}`))];
  }),
);
keep(nights);
console.log('240 boxes.');
