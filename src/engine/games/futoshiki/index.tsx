import { useCallback, useEffect, useMemo, useState } from 'react';
import type { OpenGame } from '../../open';
import { crooked } from '../../shared/latin/table';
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
import { drawTown, freeTown, paintTown, type TownArt } from './art';
import { describe, FUTOSHIKI, NO_MARBLES, type Own, type Town } from './game';
import type { Puzzle } from './maker';
import { layTown, middleOf, type Places } from './places';
import { addFloor, cross, finish, leave, newWorld, point, pull, resting, setMarble, show, stepWorld, touch, type World } from './sim';
import { answer, TOWN_SOUNDS } from './sounds';
import { INK, KINDS, roofsOf, wordsFor } from './words';

const LINGERS_MS = 8000;
const HANDS = { down: touch, move: pull, up: leave, resting };

const toyOf = ({ side }: Puzzle, lying: () => { table: Town; done: boolean; own: Own }): Toy<object, Room, World, TownArt> => ({
  sounds: TOWN_SOUNDS,
  first: {},
  paint: (room, { dark }) => paintTown(layTown(room, side), dark),
  free: freeTown,
  make(_, room, still) {
    const { table, done, own } = lying();
    const world = newWorld(layTown(room, side), table, still);
    // This town's own waits for its next run.
    world.marbles = done && own.roofs ? own.marbles - 1 : own.marbles;
    if (done) finish(world, true);
    return world;
  },
  step: stepWorld,
  draw: drawTown,
  rehearses: 0.2,
  hands: HANDS,
});

/** Houses that are pulled up; an arrow that is obeyed lies down as a chute. When all stand, a marble finds its way over the roofs. */
export default function Futoshiki(game: OpenGame) {
  const puzzle = usePuzzle(game, FUTOSHIKI, NO_MARBLES);
  const { table, done, own, past, hints } = puzzle.use();
  const [rolling, setRolling] = useState(false);
  const { act, place, tell, stage, surface, before } = usePainted(
    game,
    puzzle,
    toyOf,
    (event) => {
      answer(event, tell);
      if (event.what === 'built') puzzle.move(['lay', event.cell, event.floors]);
      if (event.what === 'crossed') puzzle.move(['note', event.cell, event.floors]);
      if (event.what === 'tock') setRolling(true);
      if (event.what !== 'street') return;
      setRolling(event.rolling);
      const { marbles, roofs } = puzzle.now().own;
      puzzle.remember({ marbles: roofs ? marbles : marbles + 1, roofs: event.n, woke: event.woke });
      puzzle.say(`The marble is down: ${roofsOf(event.n).toLowerCase()}.${event.woke ? ' It woke a bird.' : ''}`);
      tell.best({ score: event.n });
      // Whoever lets more marbles roll has still finished one town.
      if (!roofs) tell.complete();
    },
    ({ table }) => {
      tell.play('back', { volume: 0.4 });
      act(show, table);
    },
  );
  useEffect(
    () =>
      puzzle.listen(({ by, done, table }) => {
        if (by === 'open') puzzle.remember({ roofs: 0 });
        if (by !== 'move') return;
        act(cross, table.notes);
        if (done) act(finish, false);
      }),
    [puzzle, act],
  );
  /** Whoever lets the marble lie is offered another town all the same. */
  const [lingers, setLingers] = useState(false);
  useEffect(() => {
    setLingers(false);
    if (!done) return;
    const timer = setTimeout(() => setLingers(true), LINGERS_MS);
    return () => clearTimeout(timer);
  }, [done]);
  const lit = hints[0]?.lit;
  useEffect(() => {
    act(point, lit?.cells ?? []);
  }, [lit, act]);

  const places = useMemo(() => layTown(place, table.side), [place, table.side]);
  const onChoose = useCallback(
    (cell: number) => {
      act(done ? setMarble : addFloor, cell);
    },
    [act, done],
  );
  const say = wordsFor(table, done, past.length === 1, own);
  return (
    <Stage {...stage}>
      <Surface {...surface}>{stage.ready && <Spots table={table} places={places} onChoose={onChoose} />}</Surface>
      {stage.ready && (
        <PuzzleRow
          puzzle={puzzle}
          ink={INK[game.dark ? 'dark' : 'light']}
          top={places.toolsTop}
          another="Another town"
          kinds={KINDS}
          say={say}
          helps
          ended={(own.roofs > 0 || lingers) && !rolling}
        />
      )}
      <Line>{done && !own.roofs && !lingers ? `The town stands. ${say}` : undefined}</Line>
      {before && <Leaving image={before} still={place.still} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

type SpotsProps = { table: Town; places: Places; onChoose: (cell: number) => void };

/** The town as a list: each press adds a floor. */
function Spots({ table, places, onChoose }: SpotsProps) {
  const bent = crooked(table);
  return table.cells.map((_, at) => (
    <NumberedSpot
      // biome-ignore lint/suspicious/noArrayIndexKey: a plot is its place
      key={at}
      n={at}
      label={describe(table, at, bent[at])}
      {...middleOf(places, at)}
      width={places.pitch}
      onChoose={onChoose}
    />
  ));
}
