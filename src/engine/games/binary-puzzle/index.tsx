import { useCallback, useEffect, useMemo, useState } from 'react';
import { View } from 'react-native';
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
import { SaidBy } from '../../shared/words/Said';
import { type BinaryArt, drawBinary, freeBinary, paintBinary } from './art';
import { BINARY, crooked, describe, NO_RIDES, type Own, type Table, weigh } from './game';
import type { Puzzle } from './maker';
import { balanceOf, layBoard, middleOf, type Places } from './places';
import { leave, newWorld, paint, point, resting, rideAway, show, stepWorld, touch, turn, type World } from './sim';
import { answer, BINARY_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

const HANDS = { down: touch, move: paint, up: leave, resting };

const toyOf = ({ side }: Puzzle, lying: () => { table: Table; done: boolean; own: Own }): Toy<object, Room, World, BinaryArt> => ({
  sounds: BINARY_SOUNDS,
  first: {},
  paint: (room, { dark }) => paintBinary(layBoard(room, side), dark),
  free: freeBinary,
  make(_, room, still) {
    const { table, done, own } = lying();
    const world = newWorld(layBoard(room, side), table, still);
    world.empty = done;
    world.picture.at = done ? 1 : 0;
    // The newest has still to be developed.
    world.photos = done ? own.rides - 1 : own.rides;
    return world;
  },
  step: stepWorld,
  draw: drawBinary,
  hands: HANDS,
});

/** Noughts and ones, and a balance for each row and column. When all are level, each one climbs onto a nought and rides away. */
export default function BinaryPuzzle(game: OpenGame) {
  const puzzle = usePuzzle(game, BINARY, NO_RIDES);
  const { table, done, kind, own, past, hints } = puzzle.use();
  const [gone, setGone] = useState(done);
  const { act, place, tell, stage, surface, before } = usePainted(
    game,
    puzzle,
    toyOf,
    (event) => {
      answer(event, tell);
      if (event.what === 'laid') puzzle.move([event.cells, event.is]);
      if (event.what === 'gone') setGone(true);
    },
    ({ table }) => {
      tell.play('back', { volume: 0.4 });
      act(show, table.cells);
    },
  );
  useEffect(
    () =>
      puzzle.listen(({ by, done, own }) => {
        setGone(false);
        if (by !== 'move' || !done) return;
        act(rideAway, own.rides);
        puzzle.remember({ rides: own.rides + 1 });
        tell.complete();
      }),
    [puzzle, act, tell],
  );
  const lit = hints[0]?.lit;
  useEffect(() => {
    act(point, lit?.cells ?? []);
  }, [lit, act]);

  const places = useMemo(() => layBoard(place, table.side), [place, table.side]);
  const onChoose = useCallback(
    (cell: number) => {
      act(turn, cell);
    },
    [act],
  );
  return (
    <Stage {...stage}>
      <Surface {...surface}>{stage.ready && !done && <Spots table={table} places={places} onChoose={onChoose} />}</Surface>
      {stage.ready && (
        <PuzzleRow
          puzzle={puzzle}
          ink={INK[game.dark ? 'dark' : 'light']}
          top={places.toolsTop}
          another="Another board"
          kinds={KINDS}
          say={wordsFor(table, done, past.length === 1, kind, own)}
          helps
          ended={gone}
        />
      )}
      {before && <Leaving image={before} still={place.still} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

type SpotsProps = { table: Table; places: Places; onChoose: (cell: number) => void };

/** The board as a list, each row and then the balances. */
function Spots({ table, places, onChoose }: SpotsProps) {
  const { side, cells, given } = table;
  const { cell } = places;
  const bent = crooked(side, cells, given);
  return (
    <>
      {cells.map((_, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place
        <NumberedSpot key={at} n={at} label={describe(table, at, bent[at])} {...middleOf(places, at)} width={cell} onChoose={onChoose} />
      ))}
      {Array.from({ length: 2 * side }, (_, line) => {
        const { x, y } = balanceOf(places, line);
        const style = {
          position: 'absolute',
          left: x - cell / 2,
          top: y - cell / 2,
          width: cell,
          height: cell,
          pointerEvents: 'none',
        } as const;
        // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place
        return <View key={line} accessible role="img" accessibilityLabel={weigh(table, line)} style={style} />;
      })}
    </>
  );
}
