import { counted } from '@/kit/numbers/counted';
import { hashSeed, rng } from '@/kit/numbers/random';
import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';
import { back, beyond, distances, type Garden, growGarden, inSquare, KINDS, type Kind, routeTo, WAYS } from './garden';

/** Cells that were walked over; the fountain that was touched; a hedge that was planted or taken out, between a cell and the one beyond. */
export type Move = readonly ['walk', ...number[]] | readonly ['leap'] | readonly ['plant', cell: number, way: number];
/** `trail` is all that was walked, the entrance first. */
export type Table = Garden & {
  at: number;
  trail: readonly number[];
  /** The second hat, and whether one of both sits at the fountain already. */
  other: number;
  sits: boolean;
  leapt: boolean;
};
/** Where a hint points, by cells. */
export type Lit = readonly number[];

/** What is kept besides moves: shoes that the gnome has fished out, which dry at the gate. */
export type Own = { shoes: number };
export const NO_SHOES: Own = { shoes: 0 };

/** The second hat does whatever the first does, the other way round. */
export function mirrored(garden: Pick<Garden, 'columns' | 'rows' | 'ways'>, other: number, from: number, to: number) {
  'worklet';
  const step = to - from;
  const way = step === -garden.columns ? 4 : step === 1 ? 8 : step === garden.columns ? 1 : 2;
  return garden.ways[other] & way ? beyond(garden, other, way) : other;
}

export function isThin({ thin }: Pick<Garden, 'thin'>, from: number, to: number) {
  'worklet';
  return !!thin?.includes(from) && thin.includes(to);
}

const canGo = (garden: Garden, from: number, to: number) =>
  WAYS.some(([way]) => (garden.ways[from] & way) > 0 && beyond(garden, from, way) === to) || isThin(garden, from, to);

function walk(table: Table, cells: readonly number[]): Table | undefined {
  let { at, other, sits } = table;
  for (const cell of cells) {
    if (!canGo(table, at, cell)) return;
    if (table.gate !== undefined && !sits) other = mirrored(table, other, at, cell);
    at = cell;
    if (table.gate === undefined || sits) continue;
    if (inSquare(table, other)) sits = true;
    else if (inSquare(table, at)) {
      // The first to arrive sits down, and now the other one is led.
      [at, other, sits] = [other, at, true];
      break;
    }
  }
  return { ...table, at, other, sits, trail: [...table.trail, ...cells] };
}

/** Hedges between two cells, as long as there is still a way to the fountain. */
export function planted(garden: Garden, cell: number, way: number): Garden | undefined {
  const to = beyond(garden, cell, way);
  if (to < 0 || cell === garden.fountain || to === garden.fountain || (inSquare(garden, cell) && inSquare(garden, to))) return;
  const ways = garden.ways.map((open, n) => (n === cell ? open ^ way : n === to ? open ^ back(way) : open));
  const now = { ...garden, ways };
  return distances(now, garden.entrance)[besideFountain(garden)] < 0 ? undefined : now;
}

const besideFountain = ({ fountain, columns }: Garden) => fountain + columns;

export const foundIn = ({ finds, trail }: Table) => finds.filter(({ cell }) => trail.includes(cell)).length;

/** From a cell on, as far as there is only one way. */
export function corridor(garden: Garden, from: number, way: number) {
  const cells = [beyond(garden, from, way)];
  for (let came = from, at = cells[0]; !inSquare(garden, at) && cells.length < 200; ) {
    const on = WAYS.filter(([next]) => garden.ways[at] & next && beyond(garden, at, next) !== came);
    if (on.length !== 1 || garden.thin?.includes(at)) break;
    came = at;
    at = beyond(garden, at, on[0][0]);
    cells.push(at);
  }
  return cells;
}

const NAMES = ['Up', 'Right', 'Down', 'Left'];
const FOUND = { cat: 'the grey cat', gnome: 'a gnome who is fishing', dial: 'a sundial', fig: 'a fig' };

/** What is at the end of a path, as far as one knows: what waits in a dead end is only told once it was found. */
function placeAt(table: Table, cell: number) {
  const find = table.finds.find((one) => one.cell === cell);
  if (inSquare(table, cell)) return 'the fountain';
  if (table.thin?.includes(cell)) return 'a thin place in the hedge';
  if (cell === table.entrance) return 'the gate';
  if (!find) return 'a fork';
  return table.trail.includes(cell) ? FOUND[find.kind] : 'a dead end';
}

/** Where one can go from here, for whoever does not see it: the place it leads to, and what to do. */
export function choices(table: Table) {
  const { ways, at, thin, fountain, sits, gate } = table;
  const list: { cell: number; label: string; move: Move }[] = WAYS.flatMap(([way], n) => {
    if (!(ways[at] & way)) return [];
    const cells = corridor(table, at, way);
    const end = cells[cells.length - 1];
    const what = placeAt(table, end);
    return [
      {
        cell: end,
        label: `${NAMES[n]}: ${cells.length === 1 ? 'one step' : `${cells.length} steps`} to ${what}`,
        move: ['walk', ...cells] as const,
      },
    ];
  });
  const through = thin?.includes(at) ? thin.find((cell) => cell !== at) : undefined;
  if (through !== undefined) list.push({ cell: through, label: 'A thin hedge: squeeze through', move: ['walk', through] });
  if (inSquare(table, at) && (gate === undefined || sits)) list.push({ cell: fountain, label: 'Touch the fountain', move: ['leap'] });
  return list;
}

/** The only way in to the fountain, or the thin place where there should be one. */
export const gateOf = (garden: Garden) =>
  garden.thin?.[0] ??
  garden.ways.findIndex(
    (open, cell) => !inSquare(garden, cell) && WAYS.some(([way]) => open & way && inSquare(garden, beyond(garden, cell, way))),
  );

function hintsFor(table: Table): Hint<Move, Lit>[] {
  const { kind, at, fountain, columns, thin, entrance } = table;
  if (kind === 'bare') {
    const straight = routeTo(table, entrance, besideFountain(table));
    const cut = straight.find((cell, n) => n > 0 && planted(table, straight[n - 1], wayBetween(table, straight[n - 1], cell)));
    if (cut === undefined) return [{ say: 'It can’t get much longer. Tap the hat.', lit: [entrance] }];
    const from = straight[straight.indexOf(cut) - 1];
    return [
      { say: 'The hat would simply walk here.', lit: [from, cut] },
      { say: 'A hedge between these two, and it has to go round.', lit: [from, cut], move: ['plant', from, wayBetween(table, from, cut)] },
    ];
  }
  if (inSquare(table, at)) return [{ say: 'Here it is. Touch the fountain.', lit: [fountain], move: ['leap'] }];
  const gate = gateOf(table);
  if (thin && at === gate) {
    return [
      { say: 'The hedge is thin here. Lean on it.', lit: [thin[1]] },
      { say: 'Slowly, and the hat squeezes through.', lit: [thin[1]], move: ['walk', thin[1]] },
    ];
  }
  const route = routeTo(table, at, thin ? gate : fountain + columns);
  const choice = choices(table).find(({ move }) => move[1] === route[0]);
  if (!choice) return [];
  // With two hats one step at a time would not help: the way is the way.
  return [
    {
      say: thin ? 'There is no way in, but a thin place in the hedge here.' : 'Think from the fountain: this is the only way in.',
      lit: [gate],
    },
    { say: 'From where the hat is, that way leads there.', lit: [choice.cell], move: choice.move },
  ];
}

const wayBetween = (garden: Garden, from: number, to: number) => WAYS.find(([way]) => beyond(garden, from, way) === to)?.[0] ?? 0;

export const MAZE: PuzzleRules<Kind, Garden, Move, Table, Lit> = {
  kinds: KINDS,
  kindAfter: (kind) => KINDS[(KINDS.indexOf(kind) + 1) % KINDS.length],
  make: (kind, n) => growGarden(rng(hashSeed(`garden:${kind}:${n}`)), kind, n),
  begin(garden) {
    const { columns, rows, ways, entrance, fountain, gate = -1, thin } = garden;
    if (!KINDS.includes(garden.kind) || ways.length !== columns * rows || fountain !== (ways.length - 1) / 2) return;
    const far = distances(garden, entrance);
    if (!thin && far[besideFountain(garden)] < 0) return;
    return { ...garden, at: entrance, trail: [entrance], other: gate, sits: false, leapt: false };
  },
  after(table, move) {
    if (move[0] === 'plant') {
      const now = table.kind === 'bare' ? planted(table, move[1], move[2]) : undefined;
      return now && { ...table, ways: now.ways };
    }
    if (move[0] === 'walk') return walk(table, move.slice(1) as number[]);
    if (table.kind === 'bare') {
      const route = routeTo(table, table.at, besideFountain(table));
      return { ...table, at: besideFountain(table), trail: [table.entrance, ...route], leapt: true };
    }
    return inSquare(table, table.at) && (table.gate === undefined || table.sits) ? { ...table, leapt: true } : undefined;
  },
  isDone: ({ leapt }) => leapt,
  hints: (past) => hintsFor(past[past.length - 1]),
  tell(before, move, now) {
    if (move[0] === 'plant') return now.ways[move[1]] & move[2] ? 'Hedge taken out.' : 'Hedge planted.';
    if (now.leapt) return `The fountain leaps. ${now.trail.length - 1} steps, ${counted(foundIn(now), 'find')}.`;
    if (now.sits && !before.sits) return 'One hat is there, and sits down. Now lead the other.';
    const find = now.finds.find(({ cell }) => cell === now.at);
    if (find && !before.trail.includes(now.at)) return `Here is ${FOUND[find.kind]}.`;
    return inSquare(now, now.at) ? 'Here is the fountain.' : find ? 'A dead end.' : 'A fork.';
  },
  fresh: 'A new garden.',
};
