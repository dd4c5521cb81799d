import { HURRIED_MS } from '@/kit/touch/gate';
import { cellUnder, middle, PENCIL, type Places } from './places';
import type { Player } from './play';

type Start = { cell?: number; key?: number; moved: boolean; done: boolean; hold?: ReturnType<typeof setTimeout> };

const HOLD_MS = 380;
/** A tile in the hand hangs so many cells above the finger, which would hide it. */
const ABOVE = 1.05;

/** All that fingers do: choose a cell, press a number, hold it for a note, drag a tile. Two thumbs may take turns. */
export function newHands(places: Places, game: Player) {
  const { now } = game.puzzle;
  const fingers = new Map<number, Start>();
  const { table, rack } = places;
  const lift = ABOVE * table.board.cell;
  let struck = { key: -1, at: 0 };

  const carryTo = (x: number, y: number, digit: number, from?: number) => {
    const under = cellUnder(table, x, y - lift * 0.6, 0);
    const over = under !== undefined && !now().table.given[under] ? under : -1;
    game.hold({ x: x - table.x, y: y - table.y - lift, digit, over, from });
  };

  const letGo = () => {
    for (const finger of fingers.values()) {
      finger.done = true;
      clearTimeout(finger.hold);
    }
    game.press(-1);
    game.hold();
  };

  const down = (id: number, x: number, y: number) => {
    const cell = cellUnder(table, x, y);
    const key = cell === undefined ? cellUnder(rack, x, y) : undefined;
    const start: Start = { cell, key, moved: false, done: false };
    fingers.set(id, start);
    if (fingers.size > 2) return letGo(); // a hand laid flat on the glass means nothing
    if (cell !== undefined) {
      game.choose(cell);
      struck.key = -1;
    }
    if (key === undefined) return;
    game.press(key);
    if (key === PENCIL) return;
    start.hold = setTimeout(() => {
      start.done = game.note(key + 1);
      if (start.done) game.press(-1);
    }, HOLD_MS);
  };

  const move = (id: number, x: number, y: number) => {
    const start = fingers.get(id);
    if (!start || start.done) return;
    const { cell, key } = start;
    const { table: board, done } = now();
    if (!start.moved) {
      // A thumb may slip as long as it stays on its key or cell.
      if (key === undefined ? cellUnder(table, x, y) === cell : cellUnder(rack, x, y) === key) return;
      start.moved = true;
      clearTimeout(start.hold);
    }
    if (done) return;
    const { held } = game.hand.getState();
    if (key !== undefined && key !== PENCIL) carryTo(x, y, key + 1);
    else if (cell !== undefined && (held?.from === cell || (board.cells[cell] && !board.given[cell])))
      carryTo(x, y, board.cells[cell], cell);
    else if (cell !== undefined) {
      const under = cellUnder(table, x, y);
      if (under !== undefined && under !== game.eye.getState().chosen) game.choose(under);
    }
  };

  const up = (id: number) => {
    const start = fingers.get(id);
    if (!start) return;
    fingers.delete(id);
    clearTimeout(start.hold);
    const { held } = game.hand.getState();
    if (start.key !== undefined) game.press(-1);
    if (start.moved && held) {
      const over = held.over >= 0 ? held.over : undefined;
      game.hold();
      if (over !== undefined) game.choose(over);
      if (held.from !== undefined) game.carry(held.from, over);
      else if (over !== undefined && now().table.cells[over] !== held.digit) game.put(held.digit, over);
      return;
    }
    if (start.done || start.key === undefined || start.moved) return;
    // The second tap of a hurried finger would take out what the first one laid.
    const at = performance.now();
    if (start.key === struck.key && at - struck.at < HURRIED_MS) return;
    struck = { key: start.key, at };
    game.strike(start.key);
  };

  /** The system takes a finger away: nothing of what it began is done. */
  const cancel = (id: number) => {
    const start = fingers.get(id);
    fingers.delete(id);
    clearTimeout(start?.hold);
    game.press(-1);
    game.hold();
  };

  return {
    fingers: { down, move, up, cancel },
    spotOf: (cell: number) => middle(table, cell),
    keyOf: (key: number) => middle(rack, key),
    stop: letGo,
  };
}
