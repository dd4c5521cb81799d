import { useCallback, useEffect, useMemo, useState } from 'react';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { PuzzleRow } from '../../shared/puzzle/PuzzleRow';
import { usePainted } from '../../shared/puzzle/usePainted';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import type { Room } from '../../shared/stage/room';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving } from '../../shared/stage/useRounds';
import type { Toy } from '../../shared/stage/useToy';
import { SaidBy } from '../../shared/words/Said';
import { drawUnblock, freeUnblock, paintUnblock, type UnblockArt } from './art';
import { freePlace } from './drawer';
import { EMPTY, isThrough, MOST_KEPT, type Night, nailsOf, type Own, type Table, UNBLOCK } from './game';
import { nameOf } from './hint';
import { CELLS } from './looks';
import { layUnblock, type Places } from './places';
import { gridOf, type Move, pushesOf } from './rules';
import { drag, driveNail, follow, layNight, light, newUnblock, release, resting, stepUnblock, take, type Unblock } from './sim';
import { answer, UNBLOCK_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

const HANDS = { down: take, move: drag, up: release, resting };

/** The boxes of one night; where the blocks lie is the puzzle's. */
const toyOf = (_: Night, lying: () => { table: Table; own: Own }): Toy<object, Room, Unblock, UnblockArt> => ({
  sounds: UNBLOCK_SOUNDS,
  first: {},
  paint: paintUnblock,
  free: freeUnblock,
  make(_kept, room, still) {
    const { table, own } = lying();
    // There is room for one more.
    const drawer = isThrough(table) ? own.drawer : own.drawer.slice(1 - MOST_KEPT);
    return newUnblock(layUnblock(room), table, drawer, still);
  },
  step: stepUnblock,
  draw: drawUnblock,
  hands: HANDS,
});

/** Blocks in a box, and a red one that wants out: into the next box, where it is in the way again. After eight it drops into a drawer. */
export default function UnblockGame(game: OpenGame) {
  const puzzle = usePuzzle(game, UNBLOCK, EMPTY);
  const { table, done, kind, n, own, hints } = puzzle.use();
  const slides = {
    wood: useHandSound('beech-rub', game),
    glass: useHandSound('marble-clay', game),
    ice: useHandSound('mirror-hand', game),
  };
  /** Whether the red block has come to rest in the drawer. */
  const [stands, setStands] = useState(done);
  const { act, place, tell, stage, surface, before } = usePainted(
    game,
    puzzle,
    toyOf,
    (event) => {
      answer(event, tell, slides);
      // What the rules do not allow goes back.
      if (event.what === 'push' && !puzzle.move([event.n, event.to])) lay(puzzle.now().table);
      if (event.what === 'in') lay(puzzle.now().table);
      if (event.what !== 'stands') return;
      setStands(true);
      puzzle.remember({ drawer: event.drawer });
    },
    ({ table }) => {
      tell.play('back', { volume: 0.4 });
      lay(table);
    },
  );
  const lay = useCallback(
    (table: Table) => {
      if (!isThrough(table)) act(follow, table, layNight(table));
    },
    [act],
  );
  useEffect(
    () =>
      puzzle.listen(({ by, table, own }, { table: past }) => {
        setStands(false);
        if (by === 'open') return;
        act(driveNail, nailsOf(table));
        if (by !== 'move') return;
        act(follow, table, layNight(table));
        if (table.box === past.box) return;
        tell.complete();
        const nails = nailsOf(table);
        if (nails > nailsOf(past)) tell.best({ score: nails });
        if (!isThrough(table)) return;
        // Kept before it has fallen: a reload finds it there.
        const drawer = own.drawer.slice(1 - MOST_KEPT);
        puzzle.remember({ drawer: [...drawer, { ...freePlace(drawer), nails }] });
      }),
    [puzzle, act, tell],
  );
  const lit = hints[0]?.lit ?? -1;
  useEffect(() => {
    act(light, lit);
  }, [lit, act]);

  const places = useMemo(() => layUnblock(place), [place]);
  const onPush = useCallback((move: Move) => puzzle.move(move), [puzzle]);
  return (
    <Stage {...stage}>
      <Surface {...surface}>{stage.ready && !done && <Blocks table={table} places={places} onPush={onPush} />}</Surface>
      {stage.ready && (
        <PuzzleRow
          puzzle={puzzle}
          ink={INK[game.dark ? 'dark' : 'light']}
          top={places.toolsTop}
          another="Another night"
          kinds={KINDS}
          say={wordsFor(table, n === 0 && kind === 'easy', own)}
          follow="Push it"
          ended={stands}
        />
      )}
      {before && <Leaving image={before} still={place.still} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

type BlocksProps = { table: Table; places: Places; onPush: (move: Move) => void };

/** The box as a list: each block is pushed by one cell, ice as far as it slides, and what is stuck says so. */
function Blocks({ table: { boxes, box, at }, places: { x, y, cell }, onPush }: BlocksProps) {
  const { pieces } = boxes[box];
  const grid = gridOf(pieces, at);
  // biome-ignore-start lint/suspicious/noArrayIndexKey: a piece is its number
  return pieces.flatMap((piece, n) => {
    const name = nameOf(pieces, at, n);
    const [wide, high] = piece.upright ? [1, piece.long] : [piece.long, 1];
    const middle = { x: x + ((at[n] % CELLS) + wide / 2) * cell, y: y + (Math.floor(at[n] / CELLS) + high / 2) * cell };
    const ways = pushesOf(piece, at[n], grid);
    if (!ways.length) {
      const label = piece.kind === 'nail' ? `${name}: stands fast` : `${name}: stuck`;
      return [<Spot key={n} label={label} {...middle} width={wide * cell} height={high * cell} disabled onActivate={() => {}} />];
    }
    return ways.map(({ way, to }) => {
      // Each way has the half of the block that lies there.
      const aside = (way === 'up' || way === 'left' ? -1 : 1) * cell * 0.25;
      const upright = way === 'up' || way === 'down';
      return (
        <Spot
          key={`${n}${way}`}
          label={`${name}: push ${way}`}
          x={middle.x + (upright ? 0 : aside * wide)}
          y={middle.y + (upright ? aside * high : 0)}
          width={(upright ? wide : wide / 2) * cell}
          height={(upright ? high / 2 : high) * cell}
          onActivate={() => onPush([n, to])}
        />
      );
    });
  });
  // biome-ignore-end lint/suspicious/noArrayIndexKey: a piece is its number
}
