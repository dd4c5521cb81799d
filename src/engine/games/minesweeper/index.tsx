import { useEffect, useMemo, useState } from 'react';
import type { OpenGame } from '../../open';
import { PuzzleRow } from '../../shared/puzzle/PuzzleRow';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import { NumberedSpot, Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { SaidBy } from '../../shared/words/Said';
import { drawGarden, freeGarden, type GardenArt, paintGarden } from './art';
import { describe, type Garden, type Lit, MINES, type Move, opening, type Start, wokenIn } from './game';
import { type Kind, seenFrom } from './ground';
import { COLUMNS, HIVE_AT, layGarden, type Places } from './places';
import * as sim from './sim';
import { answer, MINES_SOUNDS } from './sounds';
import { endOf, KINDS, wordsFor } from './words';

/** How full each jar of honey is that was made so far. */
type Own = { jars: readonly number[] };
type Puzzle = ReturnType<typeof usePuzzle<Kind, Start, Move, Garden, Lit, Own>>;

const HANDS = { down: sim.touchGrass, move: sim.strokeGrass, up: sim.leaveGrass, resting: sim.resting };
/** As many jars as ever stand there. */
const MOST_JARS = 12;
const NO_LIGHT: Lit = { numbers: [], sods: [] };

const jarsOf = ({ jars }: Own) => (Array.isArray(jars) ? jars : []);

const viewOf = ({ table, done, own }: ReturnType<Puzzle['now']>): sim.View => {
  const { kind, numbers, open, flags, crosses } = table;
  return { kind, numbers, open, flags, crosses, done, jars: jarsOf(own) };
};

/** The garden as a thing; who sleeps where is the puzzle's. */
const gardenOf = (puzzle: Puzzle): Toy<object, Places, sim.Garden, GardenArt> => ({
  sounds: MINES_SOUNDS,
  first: {},
  place: layGarden,
  paint: (places, { dark }) => paintGarden(places, dark),
  free: freeGarden,
  make: (_, places, still) => sim.newGarden(viewOf(puzzle.now()), places, still),
  step: sim.stepGarden,
  draw: drawGarden,
  rehearses: 0.2,
  hands: HANDS,
});

/** Bees sleep under the grass, and numbers say where. When only they are left, it is morning: they fly home, and there is honey. */
export default function CalmMines(game: OpenGame) {
  const puzzle = usePuzzle(game, MINES, { jars: [] } as Own);
  const [garden] = useState(() => gardenOf(puzzle));
  const { table, done, own, hints, moves } = puzzle.use();
  const [ended, setEnded] = useState(done);
  const { act, place, tell, stage, surface } = useToy(game, garden, (event) => {
    answer(event, tell);
    const { what, cell } = event;
    if (what === 'open') openSod(cell);
    if (what === 'flag') puzzle.move(['flag', cell]);
    if (what === 'ask') ask(cell);
    if (what === 'honey') setEnded(true);
  });
  const [openSod] = useState(() => (cell: number) => puzzle.move(opening(puzzle.now().table, cell)));
  /** A number with all its flags opens the rest; before, what it counts bows to it. */
  const ask = (cell: number) => {
    const { table } = puzzle.now();
    // Whoever is asked while she sleeps only sighs.
    if (table.numbers[cell] < 0) return answer({ what: 'rest', cell }, tell);
    if (puzzle.move(['open', cell])) return;
    act(
      sim.rustle,
      seenFrom(table, cell).filter((other) => !table.open[other]),
      cell,
    );
  };

  useEffect(
    () =>
      puzzle.listen((now, before) => {
        if (now.by === 'undo') tell.play('back', { volume: 0.35 });
        if (now.by === 'open' || now.table.seed !== before.table.seed) {
          setEnded(now.done);
          act(sim.layOut, sim.newGarden(viewOf(now), place, place.still));
          return;
        }
        if (now.done && now.by === 'move') {
          const asleep = 1 - wokenIn(now.table).length / now.table.bees.length;
          puzzle.remember({ jars: [...jarsOf(now.own), asleep].slice(-MOST_JARS) });
          tell.complete();
        }
        act(sim.take, viewOf(puzzle.now()), now.moves.at(-1)?.[1] ?? 0);
      }),
    [puzzle, act, place, tell.play, tell.complete],
  );
  const lit = hints[0]?.lit ?? NO_LIGHT;
  useEffect(() => {
    act(sim.light, lit.numbers, lit.sods);
  }, [act, lit]);

  return (
    <Stage {...stage}>
      <Surface {...surface}>{stage.ready && !done && <Spots puzzle={puzzle} table={table} places={place} onOpen={openSod} />}</Surface>
      {stage.ready && (
        <PuzzleRow
          puzzle={puzzle}
          ink={game.dark ? '#EBDDCB' : '#5B3A1E'}
          top={place.toolsTop}
          another="Another garden"
          kinds={KINDS}
          say={done ? endOf(table, wokenIn(table).length) : wordsFor(table, jarsOf(own).length, moves.length)}
          helps
          ended={ended}
        />
      )}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

type SpotsProps = { puzzle: Puzzle; table: Garden; places: Places; onOpen: (cell: number) => void };

/** The garden as a list. Who can't hold a finger on a sod says first that it is about flags. */
function Spots({ puzzle, table, places: { x, y, cell, hive }, onOpen }: SpotsProps) {
  const [planting, setPlanting] = useState(false);
  const choose = useMemo(() => (n: number) => (planting ? puzzle.move(['flag', n]) : onOpen(n)), [planting, puzzle, onOpen]);
  return (
    <>
      <Spot
        label="Plant flags"
        x={x + HIVE_AT.x * cell}
        y={y - 0.5 * hive * cell}
        width={hive * cell}
        selected={planting}
        onActivate={() => setPlanting(!planting)}
      />
      {table.open.map((_, n) => (
        <NumberedSpot
          // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place
          key={n}
          n={n}
          label={describe(table, n)}
          x={x + ((n % COLUMNS) + 0.5) * cell}
          y={y + (Math.floor(n / COLUMNS) + 0.5) * cell}
          width={cell}
          onChoose={choose}
        />
      ))}
    </>
  );
}
