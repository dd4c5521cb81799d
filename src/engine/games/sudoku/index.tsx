import { useCallback, useEffect, useMemo, useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { NumberedSpot } from '../../shared/board/Spot';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { SaidBy } from '../../shared/words/Said';
import { drawSudoku, freeArt, paintArt } from './art';
import { Below } from './Below';
import { INK } from './colours';
import { crooked, describe, isFull, NOTHING } from './game';
import { newHands } from './hands';
import { PENCIL, placesIn } from './places';
import { newPlay } from './play';
import { answer, answerMove, SUDOKU_SOUNDS } from './sounds';
import { cornersOf, hold, newWorld, resting, type View as Seen, show, stepWorld, viewOf } from './world';

/** A board of wood with hollows for 81 tiles. What is whole sinks flush, and a smooth board is flat enough for tea. */
export default function Sudoku(game: OpenGame) {
  const area = useArea();
  const { paused, complete, ...tell } = useGame(game);
  const [kept, keep] = useKept(game, NOTHING);
  const [{ places, sudoku, hands }] = useState(() => {
    const places = placesIn(area, game.top, game.bottom); // in a window of another size a game opens anew
    const sudoku = newPlay(kept, keep, { onMove: (kind) => answerMove(kind, tell), onFull: () => complete() });
    return { places, sudoku, hands: newHands(places, sudoku) };
  });
  useEffect(() => hands.stop, [hands]);
  useSounds(SUDOKU_SOUNDS);

  const { dark } = game;
  const art = useArt(
    useCallback((_: PlayArea, pixelRatio: number) => paintArt(places, dark, pixelRatio), [places, dark]),
    freeArt,
  );
  const make = () => newWorld(places, seen(sudoku), game.host.reduce_motion);
  const { change, act, picture } = useRestingScene(make, stepWorld, drawSudoku, HANDS, {
    art,
    paused,
    onEvent: (event) => answer(event, tell),
  });
  useEffect(
    () =>
      sudoku.play.subscribe(() => {
        act(show, seen(sudoku));
      }),
    [act, sudoku],
  );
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

  return (
    <Stage
      game={game}
      ready={ready}
      portrait={art && ((canvas) => drawSudoku(canvas, newWorld(places, seen(sudoku), true), undefined, art))}
    >
      {surface}
      {ready && <Below game={sudoku} ink={INK[dark ? 'dark' : 'light']} top={places.toolsTop} />}
      <SaidBy play={sudoku.play} />
    </Stage>
  );
}

const HANDS = { resting };

function seen({ play, hand }: Player): Seen {
  const { board, chosen, writing, pressed, lit, hints, saved } = play.getState();
  const hint = hints[0];
  return viewOf(board, {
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
