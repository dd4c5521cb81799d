import type { Guest } from '../../shared/rival/rivals';
import { cellOf, type Now, slipOf } from './game';
import { ROWS, SWEET } from './rules';
import type { Change, Turn } from './world';

const ARMS: readonly Guest[] = ['dog', 'cat', 'owl'];
/** Whose arm reaches for the discs opposite; a friend has their own. */
export const armOf = ({ seat }: Pick<Now, 'seat'>) => ARMS.indexOf(seat.guest);

/** Who has the next disc. */
export const turnIn = ({ turn, thinks }: Pick<Now, 'turn' | 'thinks'>): Turn => ({ side: turn ?? -1, paw: thinks });

/** What the board has to show of what was done. */
export function changeOf(now: Now, before: Now): Change {
  const { by, table, moves } = now;
  const [turn, slip, guest] = [turnIn(now), slipOf(now), armOf(now)];
  if (by === 'again') return { how: 'turn', turn, guest, sweets: table.cells.flatMap((side, cell) => (side === SWEET ? [cell] : [])) };
  if (by !== 'move') return { how: 'set', cells: table.cells, four: table.four, slip, turn, guest };
  const cell = cellOf(now, moves.length - 1);
  return {
    how: 'drop',
    drop: { side: before.table.next, column: Math.floor(cell / ROWS), row: cell % ROWS, four: table.four, slip },
    turn,
  };
}

/** Where a disc will fall that was heard, and waits. */
export const waitingIn = ({ waits, moves, on }: Now) => (waits === undefined ? -1 : cellOf({ moves: [...moves, waits], on }, moves.length));
