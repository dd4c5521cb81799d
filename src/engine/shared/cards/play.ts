import { create } from 'zustand';
import { dealing, type Move, type Piles, type Played, type Rules, replay } from './patience';

/** What a patience keeps. `left` is the game that was last given up for another, until it is taken back. */
export type Kept = Played & { left?: Played };

export type Play = {
  kept: Kept;
  /** What lay on the table after each move, the deal first. */
  past: readonly Piles[];
  /** How it came to what lies there now. */
  steps: readonly Piles[];
  by?: 'move' | 'undo' | 'deal';
};

export const tableOf = ({ past }: Pick<Play, 'past'>) => past[past.length - 1];

/** A patience under somebody's hands. */
export function newPlay(rules: Rules, first: Kept, keep: (kept: Kept) => void) {
  const open = (kept: Kept): Play => {
    const past = replay(rules, kept);
    return { kept: { ...kept, moves: kept.moves.slice(0, past.length - 1) }, past, steps: past.slice(-1) };
  };
  const play = create<Play>(() => open(first));
  const take = (next: Play) => {
    play.setState(next);
    keep(next.kept);
  };

  return {
    play,
    /** Whether the rules allow it. */
    move(move: Move) {
      const { kept, past } = play.getState();
      const steps = rules.play(past[past.length - 1], move);
      if (!steps) return false;
      take({ kept: { ...kept, moves: [...kept.moves, move] }, past: [...past, steps[steps.length - 1]], steps, by: 'move' });
      return true;
    },
    undo(count = 1) {
      const { kept, past } = play.getState();
      if (kept.moves.length) {
        const before = past.slice(0, Math.max(1, past.length - count));
        take({ kept: { ...kept, moves: kept.moves.slice(0, before.length - 1) }, past: before, steps: before.slice(-1), by: 'undo' });
      } else if (kept.left) take({ ...open(kept.left), by: 'undo' });
    },
    /** Deals anew: another game, or the same from its start. */
    deal(deal: number) {
      const { kept } = play.getState();
      const next = open({ deal, moves: [], left: kept.moves.length ? { deal: kept.deal, moves: kept.moves } : kept.left });
      take({ ...next, steps: dealing(next.past[0]), by: 'deal' });
    },
  };
}

export const canUndo = ({ kept }: Pick<Play, 'kept'>) => kept.moves.length > 0 || kept.left !== undefined;
