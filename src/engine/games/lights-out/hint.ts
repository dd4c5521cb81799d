/*
 * Turns a table into the next hint, as sentences of which the last carries the move. The shortest
 * way is worked out anew for each table, so hints also hold after careless taps. The blind is
 * dealt with first, since it decides what the taps around it do; after that the topmost floor with
 * a tap left comes next.
 */
import type { Hint } from '../../shared/puzzle/rules';
import { around, type House, wantsLight } from './house';
import { wayFor } from './maker';

export type Move = readonly ['tap' | 'blind', number];
export type Table = House & { /** Whether the blind is down. */ down: boolean; taps: number };
/** The windows that a sentence of a hint means. */
export type Lit = { windows: readonly number[] };

/** Where to look, then why, then what: floor by floor from the roof down, as it can be done without trying. */
export function hintsFor(table: Table): Hint<Move, Lit>[] {
  const { kind, columns, lit, blind, down } = table;
  const way = wayFor(table);
  if (!way?.taps.length) return [];
  const { taps } = way;
  const morning = wantsLight(kind);
  if (blind !== undefined) {
    // Taps still to come next to the blind; `slice(1)` leaves out the window itself.
    const changes = taps.filter((tap) => around(table, blind).slice(1).includes(tap)).length;
    // Whether it would stay lit if just its own tap, should there be one, were made.
    const wrong = lit[blind] !== taps.includes(blind);
    const lights = { windows: [blind] };
    if (changes && down && wrong) {
      return [
        { say: 'The window behind the blind still has to change.', lit: lights },
        { say: 'Its neighbours can do that once the blind is up.', lit: lights, move: ['blind', blind] },
      ];
    }
    // An odd number of changes would spoil a window that comes right without them: with three to
    // come, it would end up lit.
    if (!down && !wrong && changes % 2) {
      return [
        { say: 'Its neighbours would change this one once too often.', lit: lights },
        { say: 'Pull its blind down, and it stays as it is.', lit: lights, move: ['blind', blind] },
      ];
    }
  }
  // The taps are in ascending order, so the first lies on the highest floor.
  const floor = Math.floor(taps[0] / columns);
  const sameFloor = taps.filter((tap) => Math.floor(tap / columns) === floor);
  // Rather one whose window above has no blind, because the hint below points at that window.
  const tap = sameFloor.find((one) => one - columns !== blind) ?? sameFloor[0];
  const does = kind === 'candles' ? 'Blow this one out or alight' : 'Tap this one';
  if (floor === 0) {
    return [
      { say: 'Start at the top. All that comes below follows from it.', lit: { windows: lit.flatMap((_, n) => (n < columns ? [n] : [])) } },
      { say: `${does}: then the lowest floor works out too.`, lit: { windows: [tap] }, move: ['tap', tap] },
    ];
  }
  const above = tap - columns;
  // Behind a blind the window above may be right already, so nothing is said of its light.
  if (above === blind) return [{ say: `${does}: the floors above are settled.`, lit: { windows: [tap] }, move: ['tap', tap] }];
  return [
    { say: `Go down floor by floor. This is the first window still ${morning ? 'dark' : 'lit'}.`, lit: { windows: [above] } },
    { say: 'Only the one below can change it without waking the floors above.', lit: { windows: [tap] }, move: ['tap', tap] },
  ];
}
