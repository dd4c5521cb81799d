/*
 * Joins two states that must agree: the puzzle, which holds the table and what is remembered
 * between boards, and the toy, which moves nuts and machine on the canvas. Events from the toy
 * become puzzle moves, and each change of the puzzle is sent back into the toy through act. The
 * puzzle decides what is true; the toy is matched to it or gets a new board. Spots with labels lie
 * over the drawing, for the bolts and for the finished machine.
 */
import { useCallback, useEffect, useMemo, useState } from 'react';
import type { OpenGame } from '../../open';
import { PuzzleRow } from '../../shared/puzzle/PuzzleRow';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import { useTurning } from '../../shared/ratchet/useTurning';
import { NumberedSpot, Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { SaidBy } from '../../shared/words/Said';
import { drawNuts, freeNuts, type NutsArt, paintNuts } from './art';
import { describe, isStuck, NOTHING, NUTS, type Own, type Table, tightOnes } from './game';
import { type Place, ROW, TOYS } from './looks';
import { placeNuts, standsOf } from './places';
import { bringIn, drag, light, match, newBoard, play, release, resting, stepNuts, tapBolt, touch } from './sim';
import { answer, NUTS_SOUNDS } from './sounds';
import { INK, wordsFor } from './words';
import { BITES, goneFrom, madeAfter, newWorld, PARTS, trickOf, type World } from './world';

type Lying = { now: () => { table: Table; own: Own; done: boolean } };

const HANDS = { down: touch, move: drag, up: release, resting };

/** Bolts, and the machine behind them; which nut is where is the puzzle's. */
const toyOf = (puzzle: Lying): Toy<object, Place, World, NutsArt> => ({
  sounds: NUTS_SOUNDS,
  first: {},
  place: placeNuts,
  paint: paintNuts,
  free: freeNuts,
  make(_, place, still) {
    // Read when a world is made, not when the component renders, so a world made later starts from
    // the table of that moment.
    const { table, own, done } = puzzle.now();
    return newWorld(place, standsOf(table.stacks.length, place), table, { ...own, done }, still);
  },
  step: stepNuts,
  draw: drawNuts,
  hands: HANDS,
});

/** What there is to do with each machine, besides eating. */
const PLAYS = {
  marbles: 'Let another marble roll',
  balloon: 'Let the balloon go',
  candle: 'Light the candle',
  umbrella: 'Water the flower',
  box: 'Switch it on',
};

/** Nuts are sorted by colour and turned tight. With each tight bolt one more part of a machine runs; with eight one sees what it is for. */
export default function NutsBolts(game: OpenGame) {
  const puzzle = usePuzzle(game, NUTS, NOTHING);
  // The initializer runs once, so the toy stays the same object through all renders.
  const [bolts] = useState(() => toyOf(puzzle));
  const { table, done, n, own, hints } = puzzle.use();
  const purr = useTurning('ratchet-purr', game);
  /** The bolt above which a nut waits. */
  const [lifted, setLifted] = useState(-1);
  /** Whether the machine has shown what it is for. With eight bolts tight that may be before the board is. */
  const [buttered, setButtered] = useState(own.parts + (done ? 0 : tightOnes(table)) >= PARTS);

  const { act, place, tell, stage, surface } = useToy(game, bolts, (event) => {
    answer(event, tell, purr);
    const { what } = event;
    if (what === 'off') setLifted(event.bolt);
    if (what === 'on') setLifted(-1);
    if (what === 'move') {
      setLifted(-1);
      puzzle.move([event.from, event.to]);
    }
    // Kept apart from the table, because a bolt that is half turned is no move yet.
    if (what === 'turned') puzzle.remember({ turned: [event.bolt, event.tight] });
    // A move from a bolt to itself is how the rules write turning it tight.
    if (what === 'tight') puzzle.move([event.bolt, event.bolt]);
    if (what === 'buttered') setButtered(true);
    // The count is read from the puzzle at that moment, not from the own of this render, so two
    // quick bites are both counted.
    if (what === 'bite' || what === 'another') puzzle.remember({ bites: puzzle.now().own.bites + 1 });
  });
  const still = game.host.reduce_motion;
  useEffect(
    () =>
      puzzle.listen((now, before) => {
        const { table, own, by } = now;
        if (by === 'undo') tell.play('back', { volume: 0.4 });
        // The same start means the same board after a move or an undo: the world only has to
        // follow the table. Another start brings in new bolts.
        if (now.start === before.start) act(match, table);
        else {
          // A machine that was whole on a finished board has served its turn. The next one begins
          // with no parts and no bites, and slices goes up by one.
          const eaten = before.done && own.parts >= PARTS;
          // What was tight on a board that was given up counts only if one goes back to it.
          const renewed = eaten || (!before.done && tightOnes(before.table) !== tightOnes(table));
          const running = eaten ? { parts: 0, slices: own.slices + 1, bites: 0 } : own;
          // A half turn belongs to a bolt of the old board and must not show up on the new one.
          puzzle.remember({ ...running, turned: undefined });
          setLifted(-1);
          // Tight bolts of the board that comes in run parts in the drawing, but they are not
          // remembered until that board is done. With 3 parts remembered and 2 bolts tight, 5 run.
          const parts = Math.min(PARTS, running.parts + tightOnes(table));
          const [next, room, machine] = newBoard(standsOf(table.stacks.length, place), table, { ...running, parts, done: false }, still);
          if (renewed) setButtered(parts >= PARTS);
          // Without a renewed machine, undefined goes along in its place.
          act(bringIn, next, room, renewed ? machine : undefined);
        }
        // Only the move that finishes a board adds its bolts to the remembered parts. An undo or a
        // new board must not add them again.
        if (by !== 'move' || !now.done) return;
        const parts = Math.min(PARTS, own.parts + tightOnes(table));
        puzzle.remember({ parts });
        tell.complete();
      }),
    [puzzle, act, place, tell, still],
  );
  const lit = hints[0]?.lit;
  useEffect(() => {
    act(light, lit);
  }, [lit, act]);

  const onTap = useCallback((bolt: number) => void act(tapBolt, bolt), [act]);
  const { ready } = stage;
  const stands = useMemo(() => standsOf(table.stacks.length, place), [table.stacks.length, place]);
  const { machine, unit } = place;
  const made = madeAfter(own);
  const toy = TOYS[made];
  // Bites count for all machines. On the toaster, what its trick has already taken off is added,
  // so fewer are left.
  const gone = own.bites + (made === 'toaster' ? goneFrom(trickOf(own)) : 0);
  // All four must hold: the board is done, the machine has shown what it does, all its parts are
  // remembered, and something is left to play with.
  const plays = done && buttered && own.parts >= PARTS && gone < BITES;
  const bites = trickOf(own) === 'nut' ? 'Bite into the nut' : 'Bite into the toast';
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {ready &&
          stands.map(({ x, y }, bolt) => (
            <NumberedSpot
              // biome-ignore lint/suspicious/noArrayIndexKey: a bolt is its place
              key={bolt}
              n={bolt}
              label={describe(table, bolt)}
              x={place.x + x * unit}
              y={place.y + (y - 0.42 * ROW) * unit}
              width={unit}
              height={0.9 * ROW * unit}
              selected={bolt === lifted}
              onChoose={onTap}
            />
          ))}
        {ready && plays && (
          <Spot
            label={made === 'toaster' ? bites : PLAYS[made]}
            x={machine.x + toy.x * machine.scale}
            y={machine.y + toy.y * machine.scale}
            width={toy.side * machine.scale}
            onActivate={() => void act(play)}
          />
        )}
      </Surface>
      {ready && (
        <PuzzleRow
          puzzle={puzzle}
          ink={INK[game.dark ? 'dark' : 'light']}
          top={place.toolsTop}
          another="New board"
          say={wordsFor(table, n, done, own, lifted >= 0)}
          helps={isStuck(table)}
          ended={own.parts < PARTS || buttered}
        />
      )}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}
