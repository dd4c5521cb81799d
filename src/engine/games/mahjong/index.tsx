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
import { SaidBy } from '../../shared/words/Said';
import { drawDealt, drawMahjong, freeMahjong, type MahjongArt, paintMahjong } from './art';
import { type Deal, freeTiles, seasonsGone } from './deal';
import { describe, isStuck, type Table as Lying, MAHJONG, MOST_BIRDS, NO_BIRDS, type Own } from './game';
import { LAYOUTS } from './layouts';
import { layTable, type Places, placeOf } from './places';
import { FACE } from './sheet';
import { dealOut, down, layBack, move, newTable, pointAt, resting, stepTable, type Table, takePair, tapTile, up } from './sim';
import { answer, MAHJONG_SOUNDS } from './sounds';
import { KINDS, wordsFor } from './words';

type Now = { table: Lying; by: string; moves: readonly unknown[]; own: Own };
const HANDS = { down, move, up, resting };

/** One layout of tiles on its table. */
function toyOf({ layout, twist, frozen }: Deal, lying: () => Now): Toy<object, Room, Table, MahjongArt> {
  const spots = LAYOUTS[layout];
  return {
    sounds: MAHJONG_SOUNDS,
    first: {},
    paint: (room, { dark }) => paintMahjong(layTable(spots, room), spots.length, dark, twist === 'snowed'),
    free: freeMahjong,
    make(_, room, still) {
      const { table, by, moves, own } = lying();
      const { kinds, lying: there } = table;
      const how = { shy: twist === 'shy', frozen, snowed: twist === 'snowed' && !moves.length, snows: twist === 'snowed' };
      const begin = { kinds, lying: there, ...how, season: seasonsGone(kinds, there), birds: own.birds };
      const world = newTable(spots, layTable(spots, room), begin, still);
      if (by === 'open' && !moves.length) dealOut(world);
      return world;
    },
    step: stepTable,
    draw: drawMahjong,
    drawKept: drawDealt,
    hands: HANDS,
  };
}

/** Heavy tiles, two alike at a time, through four seasons; when the table is bare, somebody comes to look. */
export default function Mahjong(game: OpenGame) {
  const puzzle = usePuzzle(game, MAHJONG, NO_BIRDS);
  const { table, done, kind, n, past, hints, own } = puzzle.use();
  /** Whether the robins have come. */
  const [over, setOver] = useState(done);
  /** The snow lies on the foot of the table too. */
  const [snows, setSnows] = useState(() => seasonsGone(table.kinds, table.lying) === 4);
  const { act, place, tell, stage, surface, before } = usePainted(
    game,
    puzzle,
    toyOf,
    (event) => {
      answer(event, tell);
      if (event.what === 'pair') puzzle.move([event.a, event.b]);
      if (event.what === 'pick') puzzle.say(`${describe(puzzle.now().table, event.tile)}. Taken up.`);
      if (event.what === 'over') setOver(true);
    },
    ({ table }) => {
      tell.play('back', { volume: 0.4 });
      act(layBack, table.lying, seasonsGone(table.kinds, table.lying), table.frozen);
    },
  );
  useEffect(
    () =>
      puzzle.listen(({ by, done, table, moves, own }) => {
        setOver(false);
        setSnows(seasonsGone(table.kinds, table.lying) === 4);
        if (by !== 'move') return;
        const [a, b] = moves[moves.length - 1];
        act(takePair, a, b);
        if (!done) return;
        const birds = Math.min(MOST_BIRDS, own.birds + 1);
        puzzle.remember({ birds });
        act((world: Table, count: number) => {
          'worklet';
          world.birds = count;
        }, birds);
        tell.complete();
      }),
    [puzzle, act, tell],
  );
  const lit = hints[0]?.lit;
  useEffect(() => {
    act(pointAt, lit?.tiles ?? []);
  }, [lit, act]);

  const places = useMemo(() => layTable(LAYOUTS[table.layout], place), [table.layout, place]);
  const onChoose = useCallback(
    (tile: number) => {
      act(tapTile, tile);
    },
    [act],
  );
  return (
    <Stage {...stage}>
      <Surface {...surface}>{stage.ready && <Spots table={table} places={places} onChoose={onChoose} />}</Surface>
      {stage.ready && (
        <PuzzleRow
          puzzle={puzzle}
          ink={snows && !game.dark ? '#22344E' : '#F2FBF4'}
          top={places.toolsTop}
          another="Another table"
          kinds={KINDS}
          follow="Take them"
          say={wordsFor(table, done, past.length === 1, kind === 'small' && n === 0, own.birds)}
          helps={isStuck(table)}
          ended={over}
        />
      )}
      {before && <Leaving image={before} still={place.still} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

type SpotsProps = { table: Lying; places: Places; onChoose: (tile: number) => void };

/** The tiles that can be taken, as a list. */
function Spots({ table, places, onChoose }: SpotsProps) {
  return freeTiles(table, table.lying).map((tile) => (
    <NumberedSpot
      key={tile}
      n={tile}
      label={describe(table, tile)}
      {...placeOf(places, LAYOUTS[table.layout][tile])}
      width={places.unit}
      height={FACE.high * places.unit}
      onChoose={onChoose}
    />
  ));
}
