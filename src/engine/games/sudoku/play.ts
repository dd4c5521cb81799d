import { create } from 'zustand';
import { dayKey } from '@/kit/time/days';
import {
  type Board,
  carry,
  isFull,
  lay,
  NOTHING,
  nameOf,
  newBoard,
  newlyWhole,
  nextOf,
  note,
  readBoard,
  type Saved,
  serveTea,
  undo,
} from './game';
import { type Hint, hintsFor } from './hint';
import { PENCIL } from './places';
import { GRADES, type Grade } from './puzzle';

export type Held = { x: number; y: number; digit: number; over: number /** Where it was taken up, on the board. */; from?: number };

export type Play = {
  saved: Saved;
  board: Board;
  chosen: number;
  /** Whether numbers are noted instead of laid. */
  writing: boolean;
  pressed: number;
  /** The number whose tiles shine, when there is no cell to lay it into. */
  lit: number;
  hints: readonly Hint[];
  /** What a screen reader announces. */
  says: string;
  /** How many moves were made at this visit. */
  moves: number;
};

type Outcome = { onMove?: (kind: 'lay' | 'take' | 'note' | 'undo') => void; onFull: () => void };

/** A board under somebody's hands. */
export function newPlay(kept: Saved, keep: (saved: Saved) => void, { onMove, onFull }: Outcome) {
  const saved = withBoard(kept);
  const play = create<Play>(() => ({
    saved,
    board: saved.boards[saved.grade] as Board,
    chosen: -1,
    writing: false,
    pressed: -1,
    lit: 0,
    hints: [],
    says: '',
    moves: 0,
  }));
  if (saved !== kept) keep(saved);
  /** What hangs at the finger; apart, because it changes with every frame. */
  const hand = create<{ held?: Held }>(() => ({}));

  const take = (next: Board, says: string) => {
    const { board, saved: before, moves } = play.getState();
    if (next === board) return false;
    const whole = newlyWhole(board, next).map(nameOf);
    const full = isFull(next);
    const boards = { ...before.boards, [next.grade]: next };
    const after = full ? serveTea({ ...before, boards }, dayKey()) : { ...before, boards };
    const done = whole.length ? ` ${whole.join(' and ')} done.` : '';
    const news = next.cells.includes(0) ? done : ' The board is full, but not smooth: a tile belongs elsewhere.';
    play.setState({
      board: next,
      saved: after,
      says: says + (full ? ' The board is full and smooth. Tea is served.' : news),
      hints: [],
      moves: moves + 1,
    });
    keep(after);
    if (full) onFull();
    return true;
  };

  const open = (grade: Grade, after: Saved) => {
    const next = { ...after, grade };
    play.setState({ saved: next, board: next.boards[grade] as Board, chosen: -1, hints: [], writing: false, says: 'A new board.', lit: 0 });
    keep(next);
  };

  const write = () => play.setState(({ writing }) => ({ writing: !writing, says: writing ? 'Numbers are laid.' : 'Numbers are noted.' }));
  /** Lays a digit into a cell; the same once more takes it out. */
  const put = (digit: number, cell = play.getState().chosen) => {
    const { board } = play.getState();
    if (cell < 0 || board.given[cell]) return;
    const out = board.cells[cell] === digit;
    if (take(lay(board, cell, out ? 0 : digit), out ? `${digit} taken out.` : `${digit} laid.`)) onMove?.(out ? 'take' : 'lay');
  };
  const noteDown = (digit: number) => {
    const { board, chosen } = play.getState();
    if (chosen < 0 || !take(note(board, chosen, digit), `Note ${digit}.`)) return false;
    onMove?.('note');
    return true;
  };

  return {
    play,
    hand,
    choose: (chosen: number) => play.setState({ chosen, hints: [], lit: 0 }),
    press: (pressed: number) => play.setState({ pressed }),
    hold: (held?: Held) => hand.setState({ held }),
    put,
    note: noteDown,
    /** A key of the rack. */
    strike(key: number) {
      if (key === PENCIL) return write();
      const { writing, board, chosen } = play.getState();
      if (chosen < 0 || board.given[chosen]) play.setState({ chosen: -1, lit: key + 1 });
      else if (writing) noteDown(key + 1);
      else put(key + 1);
    },
    carry(from: number, to: number | undefined) {
      if (take(carry(play.getState().board, from, to), to === undefined ? 'Taken out.' : 'Moved.'))
        onMove?.(to === undefined ? 'take' : 'lay');
    },
    undo() {
      const { board, saved: now } = play.getState();
      if (take(undo(board), 'Taken back.')) return onMove?.('undo');
      const { left } = now;
      if (left && canGoBack(play.getState())) open(left.grade, { ...now, left: undefined, boards: { ...now.boards, [left.grade]: left } });
    },
    hint() {
      const { hints, board } = play.getState();
      const next = hints.length ? hints.slice(1) : hintsFor(board);
      play.setState(next[0]?.choose === undefined ? { hints: next, chosen: -1 } : { hints: next, chosen: next[0].choose });
    },
    endHint: () => play.setState({ hints: [] }),
    /** Another board of a grade; one that was begun is gone on with. */
    turnTo(grade: Grade) {
      const { saved: now } = play.getState();
      const begun = readBoard(now.boards[grade]);
      if (begun && !isFull(begun) && grade !== now.grade) return open(grade, now);
      const { board } = play.getState();
      const given = board.grade === grade && board.past.length > 0 && !isFull(board);
      open(grade, { ...withNew(now, grade), left: given ? board : now.left });
    },
  };
}

/** Even a new board can be taken back, as long as nothing lies on it. */
export const canGoBack = ({ board, saved: { left } }: Pick<Play, 'board' | 'saved'>) =>
  board.past.length > 0 || readBoard(left)?.grade === board.grade;

function withNew(saved: Saved, grade: Grade): Saved {
  const next = nextOf(saved, grade, dayKey());
  return { ...saved, boards: { ...saved.boards, [grade]: newBoard(next, grade) }, made: { ...saved.made, [grade]: next } };
}

/** What was kept, with a board to play on. */
function withBoard(kept: Saved): Saved {
  if (!GRADES.includes(kept.grade)) return withNew(NOTHING, NOTHING.grade);
  return readBoard(kept.boards[kept.grade]) ? kept : withNew(kept, kept.grade);
}
