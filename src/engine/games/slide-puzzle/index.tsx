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
import { drawSlide, freeSlide, paintSlide, type SlideArt } from './art';
import { describe, EMPTY_TRAIN, givesAway, loaded, type Mixed, type Own, SLIDE, type Table } from './game';
import { SCENES } from './pictures';
import { cardIn, layTray, middleOf } from './places';
import { BLIND, DARK, WAITS } from './scenes';
import { beWhole, letGo, newSlide, pointAt, pushCell, pushTo, resting, type Slide, stepSlide, take } from './sim';
import { answer, SLIDE_SOUNDS } from './sounds';
import { trackOf } from './track';
import { INK, KINDS, newsOf, ON_TIME, wordsFor } from './words';

type Now = { table: Table; done: boolean; by: string; moves: readonly number[]; own: Own };
const HANDS = { down: take, move: pushTo, up: letGo, resting };

/** The tray with one picture, cut into tiles. */
function toyOf({ size, scene, mix }: Mixed, lying: () => Now): Toy<object, Room, Slide, SlideArt> {
  const picture = SCENES[scene];
  const track = trackOf(picture.way);
  return {
    sounds: SLIDE_SOUNDS,
    first: {},
    paint: (room, { dark }) => paintSlide(layTray(room), size, track, picture, BLIND.includes(scene), dark),
    free: freeSlide,
    make(_, room, still) {
      const { table, done, moves, own } = lying();
      // Nobody has touched it yet: it is seen whole for a moment, and then mixes itself.
      const fresh = !moves.length && !still;
      const order = fresh ? table.order.map((_, cell) => cell) : table.order;
      const asks = { careful: WAITS.includes(scene), dark: DARK.includes(scene), blind: BLIND.includes(scene) };
      const begin = { size, order, loads: own.loads, pace: picture.turns.pace, ...asks };
      const world = newSlide(layTray(room), track, begin, still);
      if (fresh) world.mix = [...mix];
      if (done) beWhole(world);
      world.load = scene;
      world.gives = givesAway(own);
      return world;
    },
    step: stepSlide,
    draw: drawSlide,
    hands: HANDS,
  };
}

/** A picture in pieces, in which a small train goes round all the same. When it is whole, it sends something along. */
export default function SlidePuzzle(game: OpenGame) {
  const puzzle = usePuzzle(game, SLIDE, EMPTY_TRAIN);
  const { table, done, kind, n, past, hints } = puzzle.use();
  /** Whether the train has whistled. */
  const [over, setOver] = useState(done);
  const [news, setNews] = useState(ON_TIME);
  const { act, place, tell, stage, surface, before } = usePainted(
    game,
    puzzle,
    toyOf,
    (event) => {
      answer(event, tell);
      if (event.what === 'push') puzzle.move(event.cell);
      if (event.what === 'over') setOver(true);
    },
    ({ table }) => {
      tell.play('back', { volume: 0.4 });
      act(pushCell, table.order.indexOf(table.size ** 2 - 1), table.order);
    },
  );
  useEffect(
    () =>
      puzzle.listen(({ by, done, table, kind, moves, own }) => {
        setOver(false);
        if (by !== 'move') return;
        act(pushCell, moves[moves.length - 1], table.order);
        if (!done) return;
        setNews(newsOf(own, table.scene));
        puzzle.remember(loaded(own, table.scene));
        tell.complete();
        if (kind === 'four') tell.best({ score: moves.length, lower: true });
      }),
    [puzzle, act, tell],
  );
  const lit = hints[0]?.lit;
  useEffect(() => {
    act(pointAt, lit?.cells ?? []);
  }, [lit, act]);

  const tray = useMemo(() => layTray(place), [place]);
  const push = useCallback(
    (cell: number) => {
      if (!puzzle.move(cell)) puzzle.say(`${describe(puzzle.now().table, cell)}. It is not in line with the gap.`);
    },
    [puzzle],
  );
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready &&
          table.order.map((_, cell) => (
            <NumberedSpot
              // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place
              key={cell}
              n={cell}
              label={describe(table, cell)}
              {...middleOf(tray, table.size, cell)}
              width={(3 * tray.unit) / table.size}
              onChoose={push}
            />
          ))}
      </Surface>
      {stage.ready && (
        <PuzzleRow
          puzzle={puzzle}
          ink={INK[game.dark ? 'dark' : 'light']}
          top={tray.toolsTop}
          another="Another picture"
          kinds={KINDS}
          follow="Push it"
          say={wordsFor(table, done, past.length === 1, n, kind, news, cardIn(tray) !== undefined)}
          ended={over}
        />
      )}
      {before && <Leaving image={before} still={place.still} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}
