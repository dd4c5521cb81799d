/*
 * Puts a sudoku game on the screen and ties its state to a moving picture. Touches reach `hands`,
 * which is built upon `sudoku`; a change in the play store is gathered by `seen` into one view and
 * sent to the world through `change`, and the scene steps and draws that world. Its events come
 * back either to be answered or to say that the board rests, which pauses the scene until the next
 * turn. Beside the picture, `Spots` offers the same cells and keys as a list that calls `choose`
 * and `strike`.
 */
import { memo, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import { useArea } from '@/kit';
import { useArt, useScene } from '@/kit/canvas/scene';
import { T } from '@/kit/controls/T';
import type { PlayArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '..';
import { Spot, type SpotProps } from '../board/Spot';
import { useKept } from '../stage/kept';
import { Stage } from '../stage/Stage';
import { Surface } from '../stage/Surface';
import { useGame } from '../stage/useGame';
import { drawSudoku, freeArt, paintArt } from './art';
import { Below } from './Below';
import { INK } from './colours';
import { crooked, describe, isFull, NOTHING } from './game';
import { newHands } from './hands';
import { PENCIL, placesIn } from './places';
import { newPlay } from './play';
import { answer, answerMove, SUDOKU_SOUNDS } from './sounds';
import { cornersOf, hold, newWorld, type View as Seen, show, stepWorld, viewOf } from './world';

/** A board of wood with hollows for 81 tiles. What is whole sinks flush, and a smooth board is flat enough for tea. */
export default function Sudoku(game: OpenGame) {
  const area = useArea();
  const { paused, complete, ...tell } = useGame(game);
  const [kept, keep] = useKept(game, NOTHING);
  // The initialiser runs on the first render only, so places, play and hands keep their identity
  // while the screen is mounted, and later renders ignore a new `area` or `kept`. The hands come
  // last because they need both of the others.
  const [{ places, sudoku, hands }] = useState(() => {
    const places = placesIn(area, game.top, game.bottom); // in a window of another size a game opens anew
    const sudoku = newPlay(kept, keep, { onMove: (kind) => answerMove(kind, tell), onFull: () => complete() });
    return { places, sudoku, hands: newHands(places, sudoku) };
  });
  // Nothing is stopped on mount: `hands.stop` is given to React as the cleanup, and runs when the
  // screen goes.
  useEffect(() => hands.stop, [hands]);
  useSounds(SUDOKU_SOUNDS);

  const { dark } = game;
  const art = useArt(
    useCallback((_: PlayArea, pixelRatio: number) => paintArt(places, dark, pixelRatio), [places, dark]),
    freeArt,
  );
  // The board rests once all has settled that the last turn set in motion.
  const turn = useRef(0);
  const [rests, setRests] = useState(false);
  // The first world carries turn 0, which is also where the counter starts, so the board can come
  // to rest before any move is made.
  const make = () => newWorld(places, seen(sudoku, 0), game.host.reduce_motion);
  const { change, picture } = useScene(make, stepWorld, drawSudoku, {
    art,
    paused: paused || rests,
    // A rest event is heeded only if it carries the latest turn. When turn 4 begins while turn 3
    // is still settling, a rest marked 3 is dropped, and the board does not stop in the middle of
    // turn 4.
    onEvent: (event) => (event.what !== 'rest' ? answer(event, tell) : event.turn === turn.current && setRests(true)),
  });
  useEffect(
    () =>
      sudoku.play.subscribe(() => {
        // The counter goes up before the view is built, so that the view and the ref hold the same
        // number. With `turn.current++` the view would lag by one, and its rest would not be
        // recognised.
        change(show, seen(sudoku, ++turn.current));
        setRests(false);
      }),
    [change, sudoku],
  );
  // A change of the hand sends `held` alone and begins no new turn, so a rest that is still
  // awaited keeps its match.
  useEffect(() => sudoku.hand.subscribe(({ held }) => change(hold, held)), [change, sudoku]);

  // A tap wakes the board, which shall not cost a frame: what it does not change stays as it is.
  const ready = art !== undefined;
  const surface = useMemo(
    () => (
      <Surface gesture={hands.gesture} picture={picture}>
        {ready && <Spots sudoku={sudoku} hands={hands} places={places} />}
      </Surface>
    ),
    [hands, picture, ready, sudoku, places],
  );

  // The portrait draws a fresh world from the state at the moment it is called, with reduced
  // motion whatever the host says, so it does not depend on how far the running scene has come.
  return (
    <Stage
      game={game}
      ready={ready}
      portrait={art && ((canvas) => drawSudoku(canvas, newWorld(places, seen(sudoku, 0), true), undefined, art))}
    >
      {surface}
      {ready && <Below game={sudoku} ink={INK[dark ? 'dark' : 'light']} top={places.toolsTop} />}
      <Said sudoku={sudoku} />
    </Stage>
  );
}

/**
 * Reads both stores through `getState`, which subscribes to nothing. The result is a snapshot and
 * has to be taken again after a change.
 */
function seen({ play, hand }: Player, turn: number): Seen {
  const { board, chosen, writing, pressed, lit, hints, saved } = play.getState();
  // Only the first hint counts. Its `lit` goes before that of the play; without a hint there is no
  // thread and there are no points.
  const hint = hints[0];
  // Cups come only with a full board, and then at least one: no saved days give 1, three give 3,
  // and a board that is not full gives 0.
  return viewOf(board, {
    turn,
    chosen,
    writing,
    pressed,
    lit: hint?.lit ?? lit,
    held: hand.getState().held,
    thread: hint?.house === undefined ? undefined : cornersOf(hint.house),
    points: hint?.cells ?? [],
    cups: isFull(board) ? Math.max(1, saved.days.length) : 0,
  });
}

type Player = ReturnType<typeof newPlay>;
type SpotsProps = { sudoku: Player; hands: ReturnType<typeof newHands>; places: ReturnType<typeof placesIn> };

/** The board and the rack as a list. */
function Spots({ sudoku, hands, places: { table, rack } }: SpotsProps) {
  // The selector builds a new object on each call, which a plain comparison would take for a
  // change every time. Compared field by field, the list renders again only when one of these
  // three differs.
  const { board, chosen, writing } = sudoku.play(useShallow(({ board, chosen, writing }) => ({ board, chosen, writing })));
  const bent = crooked(board);
  return (
    <>
      {board.cells.map((_, cell) => (
        <NumberedSpot
          // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place
          key={cell}
          n={cell}
          label={describe(board, cell, bent[cell])}
          {...hands.spotOf(cell)}
          width={table.board.pitch}
          selected={cell === chosen}
          onChoose={sudoku.choose}
        />
      ))}
      {Array.from({ length: 9 }, (_, key) => (
        <NumberedSpot
          // biome-ignore lint/suspicious/noArrayIndexKey: a key is its digit
          key={key}
          n={key}
          label={writing ? `Note ${key + 1}` : `Lay ${key + 1}`}
          {...hands.keyOf(key)}
          width={rack.board.pitch}
          onChoose={sudoku.strike}
        />
      ))}
      <NumberedSpot
        n={PENCIL}
        label="Pencil, for notes"
        {...hands.keyOf(PENCIL)}
        width={rack.board.pitch}
        selected={writing}
        onChoose={sudoku.strike}
      />
    </>
  );
}

type NumberedSpotProps = Omit<SpotProps, 'onActivate'> & { n: number; onChoose: (n: number) => void };

/** Most of them are the same after a move. */
const NumberedSpot = memo(function NumberedSpot({ n, onChoose, ...spot }: NumberedSpotProps) {
  // The closure is made in here because one passed down from `Spots` would be new on each render
  // and defeat `memo`; `n` and the shared `onChoose` compare as equal.
  return <Spot {...spot} onActivate={() => onChoose(n)} />;
});

/** For screen readers. */
function Said({ sudoku }: { sudoku: Player }) {
  return (
    <T accessibilityLiveRegion="polite" style={styles.unseen}>
      {sudoku.play(({ says }) => says)}
    </T>
  );
}

const styles = StyleSheet.create({ unseen: { position: 'absolute', width: 1, height: 1, opacity: 0, overflow: 'hidden' } });
