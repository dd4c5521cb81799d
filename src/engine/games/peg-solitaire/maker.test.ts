import { conclude } from '../../shared/thinking/think';
import { MARBLES } from './game';
import { HOLLOWS, NEAR_CUP } from './hollows';
import { after, isDone, KINDS, type Kind, type Move, type Table } from './rules';
import { luckOf, solve } from './solver';

const made = (kind: Kind, n: number) => conclude(MARBLES.make(kind, n, '') as Iterator<undefined, Table>);
const follow = (table: Table, way: readonly Move[]) => way.reduce<Table | undefined>((now, move) => now && after(now, move), table);

test.each(KINDS)('two hundred boards of the kind "%s" can be played to their end', (kind) => {
  for (let n = 0; n < 200; n++) {
    const table = made(kind, n);
    expect(MARBLES.begin(table)).toEqual(table);
    const way = conclude(solve(table)) as Move[];
    const end = follow(table, way);
    expect(end && isDone(end)).toBe(true);
    // What is new on a board is needed.
    if (kind === 'gate') expect(way).toContainEqual(['throw']);
    if (kind === 'disc') expect(way.some(([what]) => what === 'turn')).toBe(true);
    if (kind === 'tea') expect(way[way.length - 1]).toEqual(['drop']);
    if (kind === 'cross') break; // there is only one
  }
});

test('small boards forgive less and less', () => {
  const luck = [0, 1, 2, 3, 4].map((n) => conclude(luckOf(made('few', n))));
  expect(luck[0]).toBeGreaterThan(0.4);
  expect(luck).toEqual([...luck].sort((a, b) => b - a));
});

test.each([
  { what: 'over a neighbour', kind: 'few', on: [15, 16], move: ['hop', 15, 17], left: [17] },
  { what: 'over nobody', kind: 'few', on: [15], move: ['hop', 15, 17], left: undefined },
  { what: 'onto somebody', kind: 'few', on: [15, 16, 17], move: ['hop', 15, 17], left: undefined },
  { what: 'backwards', kind: 'back', on: [15], move: ['hop', 15, 17], left: [16, 17] },
  { what: 'through the gate', kind: 'gate', on: [15], move: ['throw'], left: [1, 15] },
  { what: 'with the disc', kind: 'disc', on: [0, 4], move: ['turn', 1], left: [0, 18] },
  { what: 'into the tea', kind: 'tea', on: [NEAR_CUP], move: ['drop'], left: [] },
  { what: 'into the tea, from afar', kind: 'tea', on: [15], move: ['drop'], left: undefined },
] as const)('a move $what', ({ kind, on, move, left }) => {
  expect(after({ kind, on, rosy: -1, waiting: 12 }, move)?.on).toEqual(left);
});

test('whoever follows the hints ends with one; after a wrong hop they lead back', () => {
  const past = [made('few', 3)];
  for (let n = 0; n < 40 && !isDone(past[past.length - 1]); n++) {
    const hints = conclude(MARBLES.hints?.(past) as Iterator<undefined, readonly { move?: Move }[]>);
    past.push(after(past[past.length - 1], hints[hints.length - 1].move as Move) as Table);
  }
  expect(past[past.length - 1].on).toHaveLength(1);
  const lost = { ...past[0], on: [0, HOLLOWS.length - 1] };
  expect(conclude(MARBLES.hints?.([past[0], lost]) as Iterator<undefined, readonly object[]>)).toEqual([
    expect.objectContaining({ back: 1 }),
  ]);
});
