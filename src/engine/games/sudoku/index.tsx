import { useCallback, useEffect, useMemo, useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { NumberedSpot } from '../../shared/board/Spot';
import { Below } from '../../shared/puzzle/Below';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { SaidBy } from '../../shared/words/Said';
import { drawSudoku, freeArt, paintArt } from './art';
import { INK } from './colours';
import { crooked, describe, NO_TEA, SUDOKU } from './game';
import { newHands } from './hands';
import { PENCIL, placesIn } from './places';
import { newPlay, type Player } from './play';
import { answer, answerMove, SUDOKU_SOUNDS } from './sounds';
import { KINDS } from './words';
import { cornersOf, hold, newWorld, resting, type View as Seen, show, stepWorld, viewOf } from './world';

/** A board of wood with hollows for 81 tiles. What is whole sinks flush, and a smooth board is flat enough for tea. */
export default function Sudoku(game: OpenGame) {
  const area = useArea();
  const { paused, complete, ...tell } = useGame(game);
  const puzzle = usePuzzle(game, SUDOKU, NO_TEA);
  const [{ places, sudoku, hands }] = useState(() => {
    const places = placesIn(area, game.top, game.bottom); // in a window of another size a game opens anew
    const sudoku = newPlay(puzzle);
    return { places, sudoku, hands: newHands(places, sudoku) };
  });
  useEffect(() => hands.stop, [hands]);
  /** Whether the last cup stands. */
  const [served, setServed] = useState(() => puzzle.now().done);
  useSounds(SUDOKU_SOUNDS);

  const { dark } = game;
  const art = useArt(
    useCallback((_: PlayArea, pixelRatio: number) => paintArt(places, dark, pixelRatio), [places, dark]),
    freeArt,
  );
  const make = () => newWorld(places, seen(sudoku), game.host.reduce_motion);
  const { change, act, picture } = useRestingScene(make, stepWorld, drawSudoku, HANDS, {
    art,
    paused,
    onEvent(event) {
      answer(event, tell);
      if (event.what === 'cup') setServed(event.n + 1 === seen(sudoku).cups);
    },
  });
  useEffect(() => {
    const look = () => {
      act(show, seen(sudoku));
    };
    const stops = [sudoku.eye.subscribe(look), puzzle.use.subscribe(look)];
    return () => {
      for (const stop of stops) stop();
    };
  }, [act, sudoku, puzzle]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what it tells the app stays the same
  useEffect(
    () =>
      puzzle.listen((now) => {
        answerMove(now, tell);
        setServed(false);
        if (now.by === 'move' && now.done) complete();
      }),
    [puzzle],
  );
  const { chosen } = sudoku.eye();
  const newcomer = puzzle.use(({ past, own }) => past.length === 1 && own.days.length === 0);
  useEffect(() => sudoku.hand.subscribe(({ held }) => change(hold, held)), [change, sudoku]);

  // A tap wakes the board, which shall not cost a frame: what it does not change stays as it is.
  const ready = art !== undefined;
  const surface = useMemo(
    () => (
      <Surface gesture={hands.gesture} picture={picture}>
        {ready && <Spots sudoku={sudoku} hands={hands} places={places} />}
      </Surface>
    ),
    [hands, picture, ready, sudoku, places],
  );

  return (
    <Stage
      game={game}
      ready={ready}
      portrait={art && ((canvas) => drawSudoku(canvas, newWorld(places, seen(sudoku), true), undefined, art))}
    >
      {surface}
      {ready && (
        <Below
          puzzle={puzzle}
          ink={INK[dark ? 'dark' : 'light']}
          top={places.toolsTop}
          another="Another board"
          kinds={KINDS}
          say={newcomer && chosen < 0 ? 'Tap a cell, then a number.' : undefined}
          ended={served || game.host.reduce_motion}
        />
      )}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

const HANDS = { resting };

function seen({ puzzle, eye, hand }: Player): Seen {
  const { table: board, done, hints, own } = puzzle.now();
  const { chosen, writing, pressed, lit } = eye.getState();
  const hint = hints[0]?.lit;
  return viewOf(board, {
    chosen,
    writing,
    pressed,
    lit: hint?.shine ?? lit,
    held: hand.getState().held,
    thread: hint?.house === undefined ? undefined : cornersOf(hint.house),
    points: hint?.cells ?? [],
    cups: done ? Math.max(1, own.days.length) : 0,
  });
}

type SpotsProps = { sudoku: Player; hands: ReturnType<typeof newHands>; places: ReturnType<typeof placesIn> };

/** The board and the rack as a list. */
function Spots({ sudoku, hands, places: { table, rack } }: SpotsProps) {
  const board = sudoku.puzzle.use(({ table }) => table);
  const { chosen, writing } = sudoku.eye(useShallow(({ chosen, writing }) => ({ chosen, writing })));
  const bent = crooked(board);
  return (
    <>
      {board.cells.map((_, cell) => (
        <NumberedSpot
          // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place
          key={cell}
          n={cell}
          label={describe(board, cell, bent[cell])}
          {...hands.spotOf(cell)}
          width={table.board.pitch}
          selected={cell === chosen}
          onChoose={sudoku.choose}
        />
      ))}
      {Array.from({ length: 9 }, (_, key) => (
        <NumberedSpot
          // biome-ignore lint/suspicious/noArrayIndexKey: a key is its digit
          key={key}
          n={key}
          label={writing ? `Note ${key + 1}` : `Lay ${key + 1}`}
          {...hands.keyOf(key)}
          width={rack.board.pitch}
          onChoose={sudoku.strike}
        />
      ))}
      <NumberedSpot
        n={PENCIL}
        label="Pencil, for notes"
        {...hands.keyOf(PENCIL)}
        width={rack.board.pitch}
        selected={writing}
        onChoose={sudoku.strike}
      />
    </>
  );
}
