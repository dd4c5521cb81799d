import { useEffect, useMemo, useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { fingersOnScript } from '@/kit/canvas/touches';
import type { OpenGame } from '../../open';
import { PuzzleRow } from '../../shared/puzzle/PuzzleRow';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import { NumberedSpot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { SaidBy } from '../../shared/words/Said';
import { drawSudoku, freeArt, paintArt, type SudokuArt } from './art';
import { INK } from './colours';
import { crooked, describe, NO_TEA, SUDOKU } from './game';
import { newHands } from './hands';
import { PENCIL, type Places, placesIn } from './places';
import { newPlay, type Player } from './play';
import { answer, answerMove, SUDOKU_SOUNDS } from './sounds';
import { KINDS, wordsFor } from './words';
import { cornersOf, hold, newWorld, resting, type View as Seen, show, stepWorld, viewOf, type World } from './world';

/** The board as a thing; what lies on it is the player's. */
const boardOf = (sudoku: Player): Toy<object, Places, World, SudokuArt> => ({
  sounds: SUDOKU_SOUNDS,
  first: {},
  place: placesIn,
  paint: (places, { dark, pixelRatio }) => paintArt(places, dark, pixelRatio),
  free: freeArt,
  make: (_, places, still) => newWorld(places, seen(sudoku), still),
  step: stepWorld,
  draw: drawSudoku,
  hands: { resting },
});

/** A board of wood with hollows for 81 tiles. What is whole sinks flush, and a smooth board is flat enough for tea. */
export default function Sudoku(game: OpenGame) {
  const puzzle = usePuzzle(game, SUDOKU, NO_TEA);
  const [{ sudoku, board }] = useState(() => {
    const sudoku = newPlay(puzzle);
    return { sudoku, board: boardOf(sudoku) };
  });
  /** Whether the last cup stands. */
  const [served, setServed] = useState(() => puzzle.now().done);
  const {
    act,
    change,
    place: places,
    tell,
    stage,
    surface,
  } = useToy(game, board, (event) => {
    answer(event, tell);
    if (event.what === 'cup') setServed(event.n + 1 === seen(sudoku).cups);
  });
  const [{ hands, gesture }] = useState(() => {
    const hands = newHands(places, sudoku);
    return { hands, gesture: fingersOnScript(hands.fingers) };
  });
  useEffect(() => hands.stop, [hands]);

  useEffect(() => {
    const look = () => {
      act(show, seen(sudoku));
    };
    const stops = [sudoku.eye.subscribe(look), puzzle.use.subscribe(look), sudoku.hand.subscribe(({ held }) => change(hold, held))];
    return () => {
      for (const stop of stops) stop();
    };
  }, [act, change, sudoku, puzzle]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what it tells the app stays the same
  useEffect(
    () =>
      puzzle.listen((now) => {
        answerMove(now, tell);
        setServed(false);
        if (now.by === 'move' && now.done) tell.complete();
      }),
    [puzzle],
  );
  const { chosen } = sudoku.eye();
  const newcomer = puzzle.use(({ past, own }) => past.length === 1 && own.days.length === 0);
  const bent = puzzle.use(({ table, done }) => !done && !table.cells.includes(0));

  // A tap wakes the board, which shall not cost a frame: what it does not change stays as it is.
  const { ready } = stage;
  const { picture } = surface;
  const tiles = useMemo(
    () => (
      <Surface gesture={gesture} picture={picture}>
        {ready && <Spots sudoku={sudoku} hands={hands} places={places} />}
      </Surface>
    ),
    [gesture, hands, picture, ready, sudoku, places],
  );
  return (
    <Stage {...stage}>
      {tiles}
      {ready && (
        <PuzzleRow
          puzzle={puzzle}
          ink={INK[game.dark ? 'dark' : 'light']}
          top={places.toolsTop}
          another="New board"
          kinds={KINDS}
          say={wordsFor(newcomer && chosen < 0, bent)}
          helps={bent}
          ended={served || game.host.reduce_motion}
        />
      )}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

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
          label={writing ? `Note ${key + 1}` : `Put in ${key + 1}`}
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
