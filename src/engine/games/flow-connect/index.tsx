import { useCallback, useEffect, useMemo, useState } from 'react';
import type { OpenGame } from '../../open';
import { PuzzleRow } from '../../shared/puzzle/PuzzleRow';
import { usePainted } from '../../shared/puzzle/usePainted';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import type { Room } from '../../shared/stage/room';
import { NumberedSpot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving } from '../../shared/stage/useRounds';
import type { Toy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { SaidBy } from '../../shared/words/Said';
import { drawFlow, type FlowArt, freeFlow, layFlow, paintFlow } from './art';
import { ballsOf, describe, FLOW, isFull, type Table } from './game';
import { HANDS, step } from './hands';
import type { Board } from './maker';
import { neighbours } from './maker';
import type { FlowPuzzle, Now } from './play';
import { point, show, shownOf, worldOf } from './show';
import { type Flow, middle } from './sim';
import { answer, FLOW_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

/** A plate for one board, and the tubes on it. */
const toyOf = ({ size, holes }: Board, lying: () => Now): Toy<object, Room, Flow, FlowArt> => ({
  sounds: FLOW_SOUNDS,
  first: {},
  paint: (room, { dark }) => paintFlow(room, layFlow(room, size), size, holes, dark),
  free: freeFlow,
  make(_, room, still) {
    const { table, n } = lying();
    return worldOf(table, layFlow(room, size), room, still, n);
  },
  step,
  draw: drawFlow,
  hands: HANDS,
});

/** Rubber tubes are drawn from ball to ball until no cell is bare; then they are pulled off again. */
export default function FlowConnect(game: OpenGame) {
  const puzzle: FlowPuzzle = usePuzzle(game, FLOW, {});
  const now = puzzle.use();
  const { table, done, moves, canUndo, hints, kind, n } = now;
  /** Whether the tubes have got into line: only then another board is offered. */
  const [lined, setLined] = useState(done);
  const { act, place, tell, stage, surface, before } = usePainted(
    game,
    puzzle,
    toyOf,
    (event) => {
      answer(event, tell);
      if (event.what === 'lined') setLined(true);
      if (event.what === 'snap') puzzle.move({ off: event.colour });
      if (event.what !== 'drawn') return;
      const { tubes } = puzzle.now().table;
      const lies = tubes.map((_, colour) => event.tubes.find(([one]) => one === colour)?.[1] ?? []);
      const changed = lies.flatMap((path, colour) => (path.join() === tubes[colour].join() ? [] : [[colour, path] as const]));
      if (changed.length && !puzzle.move({ tubes: changed })) act(show, shownOf(puzzle.now().table));
    },
    ({ table }) => {
      tell.play('back', { volume: 0.4 });
      act(show, shownOf(table));
    },
  );
  useEffect(
    () =>
      puzzle.listen(({ by, table, done }) => {
        if (!done) setLined(false);
        if (by !== 'move') return;
        act(show, shownOf(table));
        if (done) tell.complete();
      }),
    [puzzle, act, tell],
  );
  const lit = hints[0]?.lit;
  useEffect(() => {
    if (lit) act(point, lit.colour);
  }, [lit, act]);

  const places = useMemo(() => layFlow(place, table.size), [place, table.size]);
  const begun = moves.length > 0 || canUndo || kind !== 'five' || n > 0;
  return (
    <Stage {...stage}>
      <Surface {...surface}>{stage.ready && !done && <Spots puzzle={puzzle} table={table} places={places} />}</Surface>
      {stage.ready && begun && (
        <PuzzleRow
          puzzle={puzzle}
          ink={INK[game.dark ? 'dark' : 'light']}
          top={places.toolsTop}
          another="Another board"
          kinds={KINDS}
          say={wordsFor(now)}
          helps={!isFull(table)}
          ended={done && lined}
        />
      )}
      <Line>{begun ? undefined : 'Draw from a ball to its twin.'}</Line>
      {before && <Leaving image={before} still={place.still} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

type SpotsProps = { puzzle: FlowPuzzle; table: Table; places: ReturnType<typeof layFlow> };

/** The board as a list: choose a ball, then one neighbour after the other. On a full board a ball is pulled off. */
function Spots({ puzzle, table, places }: SpotsProps) {
  const [chosen, setChosen] = useState(-1);
  const choose = useCallback(
    (cell: number) => {
      const { table } = puzzle.now();
      const ball = ballsOf(table).findIndex((pair) => pair.includes(cell));
      if (isFull(table)) {
        if (ball >= 0) puzzle.move({ off: ball });
        return;
      }
      const path = table.tubes[chosen] ?? [];
      if (chosen >= 0 && (ball < 0 || ball === chosen) && path.length && neighbours(table.size, path[path.length - 1]).includes(cell)) {
        const other = table.tubes.findIndex((one, colour) => colour !== chosen && one.includes(cell));
        const cut = other < 0 ? [] : [[other, table.tubes[other].slice(0, table.tubes[other].indexOf(cell))] as const];
        const own = path.indexOf(cell);
        if (puzzle.move({ tubes: [...cut, [chosen, own < 0 ? [...path, cell] : path.slice(0, own + 1)]] })) return;
      }
      if (ball < 0) return puzzle.say('Choose a ball first, then its neighbours.');
      setChosen(ball);
      puzzle.move({ tubes: [[ball, [cell]]] });
      puzzle.say(`${describe(table, cell)}. Chosen.`);
    },
    [puzzle, chosen],
  );
  const { size } = table;
  return Array.from({ length: size * size }, (_, cell) => {
    const { x, y } = middle(size, cell);
    return (
      <NumberedSpot
        // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place
        key={cell}
        n={cell}
        label={describe(table, cell)}
        x={places.x + x * places.cell}
        y={places.y + y * places.cell}
        width={places.cell}
        selected={chosen >= 0 && table.tubes[chosen]?.at(-1) === cell}
        onChoose={choose}
      />
    );
  });
}
