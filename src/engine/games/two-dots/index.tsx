/*
 * Joins the puzzle, which keeps tables, moves and hints, to the drawn slab, which keeps only what
 * is seen. A stroke drawn by hand comes back as an event and is offered to the puzzle; if it is
 * accepted, the listener sends the change to the slab, and if not, the thread is laid down empty.
 * Undo reaches the slab through the same listener. Spots offers the same strokes as a list of
 * choices, for whoever does not draw, and ends in the same puzzle.move.
 */
import { useCallback, useEffect, useState } from 'react';
import type { OpenGame } from '../../open';
import { Pointer } from '../../shared/puzzle/Pointer';
import { PuzzleRow } from '../../shared/puzzle/PuzzleRow';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import { NumberedSpot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { SaidBy } from '../../shared/words/Said';
import { type DotsArt, drawDots, freeDots, paintDots } from './art';
import { DOTS, describe } from './game';
import { HANDS, step } from './hands';
import { LOW } from './looks';
import { type Place, placeDots } from './place';
import type { DotsPuzzle, Now } from './play';
import { aLoop, beside, colourOf, goesWith, isLoop, taken } from './rules';
import { changeOf, lay, lying, point, take } from './show';
import { answer, DOTS_SOUNDS } from './sounds';
import { INK, whoCame, wordsFor } from './words';
import { type World, xOf, yOf } from './world';

/** What shows itself to an idle hand: the colour that somebody waits for, and a loop until one was closed. */
function shown({ table: { dots, likes }, own, done }: Now) {
  if (likes !== undefined) return dots.flatMap((kind, cell) => (kind === likes ? [cell] : []));
  // Once a loop was closed the puzzle remembers it, and no other loop is shown.
  return own.looped || done ? undefined : aLoop(dots);
}

/** The middle of a dot, and the room around it. */
const middleOf = ({ x, y, pitch }: Place, cell: number) => ({
  x: x + xOf(cell) * pitch,
  y: y + yOf(cell) * LOW * pitch,
  width: pitch,
  height: LOW * pitch,
});

/** The slab as a thing; what lies on it is the puzzle's. */
const slabOf = (puzzle: DotsPuzzle): Toy<object, Place, World, DotsArt> => ({
  sounds: DOTS_SOUNDS,
  first: {},
  place: placeDots,
  // The toy is made once and outlives many tables, so the round is asked for at each painting and
  // not kept.
  paint: (place, looks) => paintDots(place, looks, puzzle.now().table.round),
  free: freeDots,
  make(_, place, still) {
    const now = puzzle.now();
    return lying(now.table, place, still, now.done, shown(now));
  },
  step,
  draw: drawDots,
  hands: HANDS,
});

/** Dots of one colour are strung on a thread, and each thread is knitted into a scarf for somebody with a cold neck. */
export default function DotLink(game: OpenGame) {
  const puzzle: DotsPuzzle = usePuzzle(game, DOTS, { looped: false });
  const [slab] = useState(() => slabOf(puzzle));
  const now = puzzle.use();
  const { table, done, moves, canUndo, hints } = now;
  /** Whether somebody wears it. */
  const [worn, setWorn] = useState(done);

  const { act, place, tell, stage, surface } = useToy(game, slab, (event) => {
    answer(event, puzzle.now().table.round, tell);
    // A refused stroke changes no table, so the listener would not clear it: the thread has to be
    // let go here.
    if (event.what === 'drawn' && !puzzle.move(event.cells)) act(lay, []);
    if (event.what === 'comes') puzzle.say(whoCame(table.round));
    if (event.what === 'wrapped') setWorn(true);
  });
  useEffect(
    () =>
      puzzle.listen((now, before) => {
        // The last move is the stroke just made only if a move brought the change; after an undo
        // it is an older one.
        const cells = now.moves.at(-1);
        if (now.by === 'move' && cells) {
          // Counted on the table before the stroke, since afterwards other dots lie in those
          // cells. A loop counts its whole colour, not just its own cells.
          tell.best({ score: taken(before.table, cells).length });
          if (isLoop(cells) && !now.own.looped) puzzle.remember({ looped: true });
          if (now.done) tell.complete();
        } else setWorn(now.done);
        if (now.by === 'undo') tell.play('back', { volume: 0.4 });
        act(take, changeOf(now, before, shown(puzzle.now())));
      }),
    [puzzle, act, tell],
  );
  const lit = hints[0]?.lit;
  useEffect(() => {
    if (lit) act(point, lit);
  }, [lit, act]);

  // A fresh first slab shows only the line that tells how to draw; the tools come with the first
  // stroke, and stay for later scarves.
  const begun = moves.length > 0 || canUndo || table.round > 0 || table.rows.length > 0;
  return (
    <Stage {...stage}>
      <Surface {...surface}>{stage.ready && !done && <Spots puzzle={puzzle} now={now} place={place} act={act} />}</Surface>
      {stage.ready && lit && <Pointer at={[...new Set(lit)].map((cell) => middleOf(place, cell))} />}
      {stage.ready && begun && (
        <PuzzleRow
          puzzle={puzzle}
          ink={INK[game.dark ? 'dark' : 'light']}
          top={place.toolsTop}
          another="New scarf"
          say={wordsFor(now)}
          helps={!done}
          ended={worn}
        />
      )}
      <Line>{begun ? undefined : 'Draw from dot to dot.'}</Line>
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

type SpotsProps = { puzzle: DotsPuzzle; now: Now; place: Place; act: ReturnType<typeof useToy<object, Place, World, DotsArt>>['act'] };

/** The slab as a list: choose neighbours one after the other, and the last one again to let go. */
function Spots({ puzzle, now: { table }, place, act }: SpotsProps) {
  const { dots } = table;
  // The chain remembers the dots it was chosen on. A move or an undo brings another array, and the
  // old chain then counts as empty without being cleared.
  const [chain, setChain] = useState<{ on: readonly number[]; cells: readonly number[] }>({ on: dots, cells: [] });
  const cells = chain.on === dots ? chain.cells : [];
  const choose = useCallback(
    (cell: number) => {
      const { dots } = puzzle.now().table;
      setChain((before) => {
        const line = before.on === dots ? before.cells : [];
        const last = line[line.length - 1];
        // The colour is that of the whole line, so after an undyed dot any dye may follow, but
        // after a dyed one only that dye or undyed wool.
        const goesOn = last !== undefined && beside(last, cell) && goesWith(dots[cell], colourOf(dots, line));
        const next = cell === last ? [] : goesOn ? [...line, cell] : [cell];
        // Choosing 0, 1 and 1 again plays [0, 1]. A ring such as 0, 1, 7, 6, 0 is played as soon
        // as it closes. One dot chosen twice gives a stroke of one cell, which the rules refuse,
        // and so it is let go.
        const ready = cell === last ? line : isLoop(next) ? next : undefined;
        // An updater should only work out the next state, so the move, the drawing and the words
        // wait until it has returned.
        queueMicrotask(() => {
          if (ready && puzzle.move(ready)) return;
          act(lay, next);
          puzzle.say(next.length ? `${next.length} on the thread. Choose the last one again to let go.` : 'Let go.');
        });
        return { on: dots, cells: next };
      });
    },
    [puzzle, act],
  );
  return dots.map((_, cell) => (
    <NumberedSpot
      // biome-ignore lint/suspicious/noArrayIndexKey: a hollow is its place
      key={cell}
      n={cell}
      label={describe(table, cell)}
      {...middleOf(place, cell)}
      selected={cells.includes(cell)}
      onChoose={choose}
    />
  ));
}
