import { useCallback, useEffect, useMemo, useState } from 'react';
import type { OpenGame } from '../../open';
import { TINTS } from '../../shared/birds/sheet';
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
import { SaidBy } from '../../shared/words/Said';
import { drawKenken, freeKenken, type KenkenArt, paintKenken } from './art';
import { describe, KENKEN, NOBODY, type Own, stay, type Table } from './game';
import type { Puzzle } from './maker';
import { tintsOf } from './outline';
import { layBoard, middleOf, type Places } from './places';
import { choose, leave, newWorld, point, resting, rubOut, show, slide, startChoir, stepWorld, strike, touch, type World } from './sim';
import { answer, KENKEN_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

/** Whoever has heard enough can leave before the last bird has sung its last note. */
type Song = 'new' | 'heard' | 'over';
type Now = { table: Table; done: boolean; own: Own };
const HANDS = { down: touch, move: slide, up: leave, resting };
const tintsFor = ({ cages, side }: Pick<Puzzle, 'cages' | 'side'>) =>
  tintsOf(
    cages.map(({ cells }) => cells),
    side,
    TINTS.length,
  );

/** Lids for one puzzle, and the birds under them. */
function toyOf(puzzle: Puzzle, lying: () => Now): Toy<object, Room, World, KenkenArt> {
  const tints = tintsFor(puzzle);
  const cages = puzzle.cages.map((cage, n) => ({ ...cage, tint: tints[n] }));
  return {
    sounds: KENKEN_SOUNDS,
    first: {},
    paint: (room, { dark }) => paintKenken(layBoard(room, puzzle.side), cages, dark),
    free: freeKenken,
    make(_, room, still) {
      const { table, done, own } = lying();
      const world = newWorld(layBoard(room, puzzle.side), cages, table, still);
      // The newest guest still stands in the choir.
      world.guests = done ? own.guests.slice(0, -1) : own.guests;
      if (done) startChoir(world, true);
      return world;
    },
    step: stepWorld,
    draw: drawKenken,
    rehearses: 0.2,
    hands: HANDS,
  };
}

/** Cages of enamel, a bird under each: it looks out when the sum is right. When all is right, they sing their numbers. */
export default function Kenken(game: OpenGame) {
  const puzzle = usePuzzle(game, KENKEN, NOBODY);
  const { table, done, kind, own, past, hints } = puzzle.use();
  const [song, setSong] = useState<Song>(done ? 'over' : 'new');
  const { act, place, tell, stage, surface, before } = usePainted(
    game,
    puzzle,
    toyOf,
    (event) => {
      answer(event, tell);
      if (event.what === 'laid') puzzle.move(['lay', event.cell, event.number]);
      if (event.what === 'noted') puzzle.move(['note', event.cell, event.number]);
      if (event.what === 'lost') puzzle.say('Choose a cell first.');
      if (event.what === 'heard') setSong('heard');
      if (event.what === 'silence') setSong('over');
    },
    ({ table }) => {
      tell.play('back', { volume: 0.4 });
      act(show, table);
    },
  );
  useEffect(
    () =>
      puzzle.listen(({ by, done, table, own }) => {
        setSong('new');
        if (by !== 'move') return;
        if (!done) return act(rubOut, table.notes);
        act(startChoir, false);
        puzzle.remember(stay(own, table, tintsFor(table)));
        tell.complete();
      }),
    [puzzle, act, tell],
  );
  const lit = hints[0]?.lit;
  useEffect(() => {
    act(point, lit?.cells ?? [], lit?.choose ?? -1);
  }, [lit, act]);

  const places = useMemo(() => layBoard(place, table.side), [place, table.side]);
  const onChoose = useCallback(
    (cell: number) => {
      act(choose, cell);
      puzzle.say(`${describe(puzzle.now().table, cell)}. Chosen.`);
    },
    [act, puzzle],
  );
  const onStrike = useCallback(
    (number: number) => {
      act(strike, number);
    },
    [act],
  );
  return (
    <Stage {...stage}>
      <Surface {...surface}>{stage.ready && <Spots table={table} places={places} onChoose={onChoose} onStrike={onStrike} />}</Surface>
      {stage.ready && (
        <PuzzleRow
          puzzle={puzzle}
          ink={INK[game.dark ? 'dark' : 'light']}
          top={places.toolsTop}
          another="Another board"
          kinds={KINDS}
          say={wordsFor(table, done, past.length === 1, kind, own, song === 'over')}
          helps
          ended={song !== 'new'}
        />
      )}
      {before && <Leaving image={before} still={place.still} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

type SpotsProps = { table: Table; places: Places; onChoose: (cell: number) => void; onStrike: (number: number) => void };

/** The board and the tray as a list. */
function Spots({ table, places, onChoose, onStrike }: SpotsProps) {
  const { side, tray, cell } = places;
  const bent = crooked(table);
  return (
    <>
      {table.cells.map((_, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place
        <NumberedSpot key={at} n={at} label={describe(table, at, bent[at])} {...middleOf(places, at)} width={cell} onChoose={onChoose} />
      ))}
      {Array.from({ length: side }, (_, n) => (
        <NumberedSpot
          // biome-ignore lint/suspicious/noArrayIndexKey: a key is its number
          key={n}
          n={n + 1}
          label={`Lay ${n + 1}`}
          x={tray.x + (n + 0.5 - side / 2) * tray.pitch}
          y={tray.y}
          width={tray.pitch}
          height={Math.max(48, tray.size)}
          onChoose={onStrike}
        />
      ))}
    </>
  );
}
