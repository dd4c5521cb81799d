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
import { drawSearch, freeSearch, paintSearch, type SearchArt } from './art';
import { leftIn, linesOf, NOTHING_SAID, SEARCH, type Table } from './game';
import type { Grid, Hidden } from './maker';
import { MATTERS } from './matters';
import { middleOf, placeSearch } from './places';
import { COLUMNS } from './sheet';
import { leaveSearch, moveSearch, newSearch, point, resting, type Search, show, speak, stepSearch, touchSearch } from './sim';
import { answer, SEARCH_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

const HANDS = { down: touchSearch, move: moveSearch, up: leaveSearch, resting };
const NOWHERE: readonly number[] = [];

/** A board of clay with its slip, for one matter. */
function toyOf(grid: Grid, lying: () => { table: Table; done: boolean }): Toy<object, Room, Search, SearchArt> {
  const matter = MATTERS[grid.matter];
  return {
    sounds: SEARCH_SOUNDS,
    first: {},
    paint: (room, { dark }) =>
      paintSearch(
        placeSearch(room),
        matter,
        grid.letters,
        grid.words.map(({ word }) => word),
        grid.grade === 'riddle',
        dark,
      ),
    free: freeSearch,
    make(_, room, still) {
      const { table, done } = lying();
      const search = newSearch(placeSearch(room), grid.letters, grid.words, table.found, still);
      if (!done) return search;
      // It has spoken, and whoever came is still there.
      speak(search, leftIn(grid), linesOf(matter.says));
      search.speaks += 40;
      stepSearch(search, 0); // the letters stand where they speak, also in the picture of what slides away
      search.events = [];
      return search;
    },
    step: stepSearch,
    draw: drawSearch,
    rehearses: 0.8,
    hands: HANDS,
  };
}

/** Ten words of one small matter; the letters that are left over have something to say, and it is true. */
export default function WordSearch(game: OpenGame) {
  const puzzle = usePuzzle(game, SEARCH, NOTHING_SAID);
  const { table, done, own, hints } = puzzle.use();
  const { grid } = table;
  /** Whether it has been read, and somebody has come. */
  const [stands, setStands] = useState(done);
  const { act, place, tell, stage, surface, before } = usePainted(
    game,
    puzzle,
    toyOf,
    (event) => {
      answer(event, MATTERS[grid.matter].guest, tell);
      if (event.what === 'found') puzzle.move(event.word);
      if (event.what === 'choose') choose(event.cell);
      if (event.what === 'stands') setStands(true);
    },
    ({ table }) => {
      tell.play('paper-slips', { volume: 0.3, rate: 1.3 });
      act(show, table.found);
    },
  );
  useEffect(
    () =>
      puzzle.listen(({ by, done, table, own }) => {
        setStands(done && by !== 'move');
        setFrom(-1);
        if (by !== 'move') return;
        act(show, table.found);
        if (!done) return;
        act(speak, leftIn(table.grid), linesOf(MATTERS[table.grid.matter].says));
        puzzle.remember({ spoken: own.spoken + 1 });
        tell.complete();
      }),
    [puzzle, act, tell],
  );
  const places = useMemo(() => placeSearch(place), [place]);
  /** For who draws no line: the first letter of a word, and then its last one. */
  const [from, setFrom] = useState(-1);
  const choose = useCallback(
    (cell: number) => {
      const { words, letters } = puzzle.now().table.grid;
      setFrom(from < 0 ? cell : -1);
      if (from < 0) return puzzle.say(`From ${letters[cell].toUpperCase()}. Now the last letter.`);
      const ends = (one: Hidden) => (one.from === from && one.to === cell) || (one.from === cell && one.to === from);
      const word = words.findIndex(ends);
      if (word < 0 || !puzzle.move(word)) puzzle.say('That is none of them.');
    },
    [puzzle, from],
  );
  const lit = hints[0]?.lit ?? NOWHERE;
  useEffect(() => {
    act(point, from < 0 ? lit : [from]);
  }, [lit, from, act]);

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible={false}
        accessibilityLabel={`${MATTERS[grid.matter].title}: ${done ? MATTERS[grid.matter].says : slipOf(table)}`}
      >
        {stage.ready &&
          !done &&
          Array.from(grid.letters, (letter, cell) => (
            <NumberedSpot
              // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place
              key={cell}
              n={cell}
              label={`${letter.toUpperCase()}, row ${Math.floor(cell / COLUMNS) + 1}, column ${(cell % COLUMNS) + 1}`}
              {...middleOf(places, cell)}
              width={places.cell}
              selected={cell === from}
              onChoose={choose}
            />
          ))}
      </Surface>
      {stage.ready && (
        <PuzzleRow
          puzzle={puzzle}
          ink={INK[game.dark ? 'dark' : 'light']}
          top={places.toolsTop}
          another="Another matter"
          kinds={KINDS}
          say={wordsFor(table, own.spoken)}
          helps
          ended={stands}
        />
      )}
      {before && <Leaving image={before} still={place.still} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

/** What is still looked for, read aloud. */
function slipOf({ grid, found }: Table) {
  const left = grid.words.filter((_, n) => !found.includes(n));
  return left.map(({ word }) => (grid.grade === 'riddle' ? `${word[0].toUpperCase()}, ${word.length} letters` : word)).join(', ');
}
