import { create } from 'zustand';
import { dayKey, midnight } from '@/kit/time/days';
import { conclude, isThought, think } from '../thinking/think';
import type { Hint, PuzzleRules } from './rules';

/** A puzzle as it was made, and all that was done since. */
type Begun<Kind, Start, Move> = { kind: Kind; n: number; day: string; start: Start; moves: readonly Move[] };

/** What is kept. Each kind has a puzzle of its own, so that one may look at another and come back. */
export type KeptPuzzle<Kind extends string, Start, Move, Own> = {
  kind: Kind;
  begun: Partial<Record<Kind, Begun<Kind, Start, Move>>>;
  /** The one that was last given up for another, until it is taken back. */
  left?: Begun<Kind, Start, Move>;
  /** Made while nobody waited. */
  ahead?: readonly Begun<Kind, Start, Move>[];
  /** What the game keeps besides. */
  own: Own;
};

export type PuzzleNow<Kind extends string, Start, Move, Table, Lit, Own> = Begun<Kind, Start, Move> & {
  table: Table;
  /** What lay there after each move, the beginning first and `table` last. */
  past: readonly Table[];
  done: boolean;
  /** How it came to what lies there now: `start` is as it was found when the game opened, `open` another one since. */
  by: 'start' | 'open' | 'move' | 'undo';
  /** What a hint has still to say; the first of it is to be seen. */
  hints: readonly Hint<Move, Lit>[];
  /** Whether there is anything to take back: a move, or even the whole puzzle, as long as nothing was done on it. */
  canUndo: boolean;
  own: Own;
  /** What a screen reader announces. */
  says: string;
};

/** Of a puzzle without an end, no more moves than this are kept. */
const LONGEST = 6000;
/** So long after another puzzle was opened, the next one is made. */
const QUIET_MS = 3000;
/** From one move to the next, where a hint makes several. */
const PACE_MS = 130;
const THINKING = [{ say: 'Let me see.', waits: true }];

const last = <Item>(list: readonly Item[]) => list[list.length - 1];

/** A puzzle under somebody's hands. `own` is what the game keeps besides, as it is in the beginning. */
export function newPuzzle<Kind extends string, Start, Move, Table, Lit, Own extends object>(
  rules: PuzzleRules<Kind, Start, Move, Table, Lit>,
  kept: Partial<KeptPuzzle<Kind, Start, Move, Own>>,
  keep: (kept: KeptPuzzle<Kind, Start, Move, Own>) => void,
  own: Own,
) {
  type One = Begun<Kind, Start, Move>;
  type Which = Pick<One, 'kind' | 'n' | 'day'>;
  type Laid = { one: One; past: readonly Table[] };
  type Now = PuzzleNow<Kind, Start, Move, Table, Lit, Own>;
  const { kinds, daily, isDone } = rules;

  /** What was kept, played as far as the rules go along. Nothing if it was never one. */
  const read = (one: One | undefined): Laid | undefined => {
    try {
      const first = one && rules.begin(one.start);
      if (!one || first === undefined || !Number.isInteger(one.n) || !kinds.includes(one.kind)) return;
      const past = [first];
      for (const move of one.moves) {
        const after = rules.after(last(past), move);
        if (after === undefined) break;
        past.push(after);
      }
      return { one: { ...one, moves: one.moves.slice(0, past.length - 1) }, past };
    } catch {}
  };

  let saved: KeptPuzzle<Kind, Start, Move, Own> = {
    kind: kinds.find((kind) => kind === kept.kind) ?? kinds[0],
    begun: { ...kept.begun },
    left: read(kept.left) && kept.left,
    ahead: Array.isArray(kept.ahead) ? kept.ahead.filter(read) : [],
    own: { ...own, ...kept.own },
  };
  const current = () => saved.begun[saved.kind] as One;

  const same = (one: Which, other: Which) => one.kind === other.kind && one.n === other.n && one.day === other.day;
  const whichAfter = (kind: Kind): Which => {
    const before = saved.begun[kind];
    const day = dayKey();
    const laid = rules.stays ? read(before) : undefined;
    const next = laid && !isDone(last(laid.past)) ? 0 : 1;
    return { kind, day, n: before && Number.isInteger(before.n) && (!daily || before.day === day) ? before.n + next : 0 };
  };
  const kindAfter = ({ kind, n }: One) => rules.kindAfter?.(kind, n) ?? kind;
  const another = (kind: Kind): Laid => {
    const which = whichAfter(kind);
    const ready = saved.ahead?.find((one) => same(one, which));
    const start = ready?.start ?? rules.make(kind, which.n, which.day);
    return fromStart({ ...which, start: isThought(start) ? conclude(start) : start, moves: [] });
  };
  const fromStart = (one: One): Laid => ({ one, past: [rules.begin(one.start) as Table] });
  /** The one of a kind that was kept. A new day brings its own, unless one is in the middle of another. */
  const standing = (kind: Kind) => {
    const laid = read(saved.begun[kind]);
    if (laid && (!daily || laid.one.day === dayKey() || (laid.one.moves.length > 0 && !isDone(last(laid.past))))) return laid;
  };

  const show = ({ one, past }: Laid, by: Now['by'], says: string): Now => {
    const table = last(past);
    const done = isDone(table);
    const canUndo = !done && (one.moves.length > 0 || saved.left?.kind === one.kind);
    return { ...one, table, past, done, by, hints: [], canUndo, own: saved.own, says };
  };
  const keepOne = ({ one }: Laid, left: One | undefined) => {
    saved = { ...saved, kind: one.kind, begun: { ...saved.begun, [one.kind]: one }, left };
    keep(saved);
  };

  const stood = standing(saved.kind);
  const first = stood ?? another(saved.kind);
  if (!stood) keepOne(first, saved.left);
  const use = create<Now>(() => show(first, 'start', ''));
  const now = use.getState;

  let stopThinking = () => {};
  const put = (laid: Laid, by: Now['by'], says: string, left?: One) => {
    stopThinking();
    keepOne(laid, left);
    use.setState(show(laid, by, says));
  };

  let stopMaking = () => {};
  /** Makes the one that comes next, tomorrow's, and those that one may turn to. */
  const workAhead = () => {
    stopMaking();
    if (!rules.slow) return;
    const { kind } = current();
    const next = kindAfter(current());
    const others = kinds.filter((other) => other !== kind && other !== next && !standing(other));
    const wanted = [whichAfter(next), ...(daily ? [{ kind, n: 0, day: dayKey(midnight(new Date(), 1)) }] : []), ...others.map(whichAfter)];
    const ready = saved.ahead?.filter((one) => wanted.some((which) => same(one, which))) ?? [];
    const missing = wanted.find((which) => !ready.some((one) => same(one, which)));
    if (!missing) return;
    const timer = setTimeout(() => {
      const start = rules.make(missing.kind, missing.n, missing.day);
      if (!isThought(start)) return;
      stopMaking = think(start, (made) => {
        saved = { ...saved, ahead: [...ready, { ...missing, start: made, moves: [] }] };
        keep(saved);
        workAhead();
      });
    }, QUIET_MS);
    stopMaking = () => clearTimeout(timer);
  };

  const open = (laid: Laid) => {
    const { done } = now();
    const before = current();
    const replaced = laid.one.kind === before.kind;
    // A finished one has not been given up.
    const left = replaced && done ? undefined : replaced && before.moves.length ? before : saved.left;
    put(laid, 'open', rules.fresh, left);
    workAhead();
  };

  const openWith = (start: Start) => open(fromStart({ ...current(), day: dayKey(), start, moves: [] }));
  const ofToday = () => {
    const start = rules.make(saved.kind, 0, dayKey());
    return isThought(start) ? conclude(start) : start;
  };

  const turnTo = (kind: Kind) => {
    const laid = kind === saved.kind ? undefined : standing(kind);
    open(laid && !isDone(last(laid.past)) ? laid : another(kind));
  };

  const undo = (count = 1) => {
    const { past, canUndo } = now();
    const one = current();
    if (!canUndo) return;
    const left = one.moves.length ? undefined : read(saved.left);
    if (left) return put(left, 'undo', 'The one before is back.');
    const before = past.slice(0, Math.max(1, past.length - count));
    put({ one: { ...one, moves: one.moves.slice(0, before.length - 1) }, past: before }, 'undo', 'Taken back.', saved.left);
  };

  const move = (what: Move) => {
    const { table, past, done } = now();
    const after = done ? undefined : rules.after(table, what);
    if (after === undefined || after === table) return false;
    const { moves, ...one } = current();
    const spare = rules.startAt && moves.length >= LONGEST ? LONGEST / 2 : 0;
    if (rules.startAt && spare) one.start = rules.startAt(past[spare]);
    const laid = { one: { ...one, moves: [...moves.slice(spare), what] }, past: [...past.slice(spare), after] };
    put(laid, 'move', rules.tell(table, what, after), saved.left);
    return true;
  };

  const endHint = () => {
    stopThinking();
    if (now().hints.length) use.setState({ hints: [] });
  };

  return {
    kinds,
    hasHints: rules.hints !== undefined,
    /** Follows it in a component. */
    use,
    now,
    /** Tells of every other table that lies there, before anything is drawn. Gives the way to stop. */
    listen: (onChange: (now: Now, before: Now) => void) =>
      use.subscribe((now, before) => now.past !== before.past && onChange(now, before)),
    /** Whether the rules allow it, and it changed anything. */
    move,
    /** Takes back so many moves; after the last of them the puzzle that was given up for this one. */
    undo,
    /** The next sentence of a hint; the first one, if there is none yet; after the last one, nothing. */
    hint() {
      const { hints, past } = now();
      if (hints.length) return use.setState({ hints: hints.slice(1) });
      stopThinking(); // what an earlier hint still does would wipe the next one away
      const found = rules.hints?.(past) ?? [];
      if (!isThought(found)) return use.setState({ hints: found });
      use.setState({ hints: THINKING });
      stopThinking = think(found, (hints) => use.setState({ hints }));
    },
    endHint,
    /** Does what the hint says. */
    follow() {
      const { move: what, further = [], back } = now().hints[0] ?? {};
      endHint();
      const go = ([next, ...rest]: readonly Move[]) => {
        if (next === undefined || !move(next)) return;
        const timer = setTimeout(() => go(rest), PACE_MS);
        stopThinking = () => clearTimeout(timer); // whatever else is done ends it
      };
      if (what !== undefined) go([what, ...further]);
      else if (back) undo(back);
    },
    /** What comes after this one. */
    next: () => turnTo(kindAfter(current())),
    /** Another of this kind; the one of another kind, as it was left. */
    turnTo,
    /** The same one from its start. */
    again: () => openWith(current().start),
    /** The first one of today, which is the same for everybody; and whether it lies there. For those that are quickly made. */
    today: () => openWith(ofToday()),
    isToday: () => JSON.stringify(current().start) === JSON.stringify(ofToday()),
    /** How the one of a kind was left in the middle. Nothing if it is not begun. */
    leftAt(kind: Kind) {
      const { one, past } = standing(kind) ?? {};
      return past && one?.moves.length && !isDone(last(past)) ? last(past) : undefined;
    },
    /** Keeps something of the game's own. */
    remember(own: Partial<Own>) {
      saved = { ...saved, own: { ...saved.own, ...own } };
      use.setState({ own: saved.own });
      keep(saved);
    },
    /** Lets a screen reader announce something. */
    say: (says: string) => use.setState({ says }),
    workAhead,
    /** Ends all that is still thought out. */
    stop() {
      stopThinking();
      stopMaking();
    },
  };
}
