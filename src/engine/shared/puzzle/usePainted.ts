import { useEffect, useMemo, useRef } from 'react';
import type { OpenGame } from '../../open';
import type { Room } from '../stage/room';
import { useLeaving } from '../stage/useRounds';
import { type Toy, useToy } from '../stage/useToy';
import type { usePuzzle } from './usePuzzle';

type Puzzle<Kind extends string, Start, Move, Table, Lit, Own extends object> = ReturnType<
  typeof usePuzzle<Kind, Start, Move, Table, Lit, Own>
>;
type Now<Kind extends string, Start, Move, Table, Lit, Own extends object> = ReturnType<Puzzle<Kind, Start, Move, Table, Lit, Own>['now']>;

const itself = (start: unknown) => start;

/** Gives a scene the world of another puzzle. */
function enter<World extends object>(world: World, next: World) {
  'worklet';
  for (const name of Object.keys(world)) if (!(name in next)) delete world[name as keyof World]; // what a hand or an ending has left
  Object.assign(world, next);
}

/**
 * A toy for puzzles of which each has art of its own, such as another number of cells. `toyOf` makes it for one of them, and `lying`
 * tells how that one lies there; the one before stays in sight until the next is painted (`before`, for `Leaving`).
 * Hands lay things in the world itself, whose events then move the puzzle; `onBack` is for what comes the other way: a move taken back.
 * Where `artOf` says the same of two puzzles, the art stays, and only the world is made anew.
 */
export function usePainted<
  Kind extends string,
  Start,
  Move,
  Table,
  Lit,
  Own extends object,
  World extends { events: object[] },
  Art extends object,
>(
  game: OpenGame,
  puzzle: Puzzle<Kind, Start, Move, Table, Lit, Own>,
  toyOf: (start: Start, lying: () => Now<Kind, Start, Move, Table, Lit, Own>) => Toy<object, Room, World, Art>,
  onEvent: Parameters<typeof useToy<object, Room, World, Art>>[2],
  onBack: (now: Now<Kind, Start, Move, Table, Lit, Own>, act: ReturnType<typeof useToy<object, Room, World, Art>>['act']) => void,
  artOf: (start: Start) => unknown = itself,
) {
  const look = puzzle.use(({ start }) => artOf(start));
  const lying = useRef(puzzle.now());
  // biome-ignore lint/correctness/useExhaustiveDependencies: another look is another toy
  const toy = useMemo(
    // What a game keeps of its own changes without a move, as at an ending.
    () => toyOf(puzzle.now().start, () => ({ ...lying.current, own: puzzle.now().own })),
    [look, toyOf, puzzle],
  );
  const { act, ...rest } = useToy(game, toy, onEvent);
  const { place: room, stage } = rest;
  const [before, takeLeave] = useLeaving(stage);

  const newest = useRef({ takeLeave, onBack, toy, artOf });
  useEffect(() => {
    newest.current = { takeLeave, onBack, toy, artOf };
  });
  useEffect(
    () =>
      puzzle.listen((now) => {
        const { takeLeave, onBack, toy, artOf } = newest.current;
        const another = now.start !== lying.current.start;
        const repainted = artOf(now.start) !== artOf(lying.current.start);
        if (repainted) takeLeave(); // as it still lies there
        lying.current = now;
        if (repainted) return;
        // The same one from its start has the same art, too.
        if (another || now.by === 'open') act(enter<World>, toy.make({}, room, room.still));
        else if (now.by === 'undo') onBack(now, act);
      }),
    [puzzle, act, room],
  );
  const entered = useRef(toy);
  useEffect(() => {
    if (entered.current === toy) return;
    entered.current = toy;
    act(enter<World>, toy.make({}, room, room.still));
  }, [toy, act, room]);
  return { ...rest, act, before };
}
