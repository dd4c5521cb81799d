import { memo, useCallback, useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useArea } from '@/kit';
import { useArt, useScene } from '@/kit/canvas/scene';
import { T } from '@/kit/controls/T';
import type { PlayArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '..';
import { Spot } from '../board/Spot';
import { useKept } from '../stage/kept';
import { Stage } from '../stage/Stage';
import { Surface } from '../stage/Surface';
import { useGame } from '../stage/useGame';
import { drawSudoku, freeArt, paintArt } from './art';
import { Below } from './Below';
import { INK } from './colours';
import { describe, isFull, NOTHING } from './game';
import { newHands } from './hands';
import { PENCIL, placesIn } from './places';
import { newPlay, type Play } from './play';
import { answer, answerMove, SUDOKU_SOUNDS } from './sounds';
import { cornersOf, hold, newWorld, type View as Seen, show, stepWorld, viewOf } from './world';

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

  const now = sudoku.play();
  const [turn, setTurn] = useState({ of: now, n: 0 });
  if (turn.of !== now) setTurn({ of: now, n: turn.n + 1 });
  const [restedAt, setRestedAt] = useState(-1);
  const { dark } = game;
  const art = useArt(
    useCallback((_: PlayArea, pixelRatio: number) => paintArt(places, dark, pixelRatio), [places, dark]),
    freeArt,
  );
  const { change, picture } = useScene(() => newWorld(places, seen(now, sudoku, 0), game.host.reduce_motion), stepWorld, drawSudoku, {
    art,
    paused: paused || restedAt === turn.n,
    onEvent: (event) => (event.what === 'rest' ? setRestedAt(event.turn) : answer(event, tell)),
  });
  useEffect(() => change(show, seen(turn.of, sudoku, turn.n)), [change, sudoku, turn]);
  useEffect(() => sudoku.hand.subscribe(({ held }) => change(hold, held)), [change, sudoku]);

  return (
    <Stage
      game={game}
      ready={art !== undefined}
      portrait={art && ((canvas) => drawSudoku(canvas, newWorld(places, seen(sudoku.play.getState(), sudoku, 0), true), undefined, art))}
    >
      <Surface gesture={hands.gesture} picture={picture}>
        {art && <Spots board={now.board} chosen={now.chosen} writing={now.writing} sudoku={sudoku} hands={hands} places={places} />}
      </Surface>
      {art && <Below game={sudoku} now={now} ink={INK[dark ? 'dark' : 'light']} top={places.toolsTop} />}
      <T accessibilityLiveRegion="polite" style={styles.unseen}>
        {now.says}
      </T>
    </Stage>
  );
}

function seen({ board, chosen, writing, pressed, lit, hints, saved }: Play, { hand }: Player, turn: number): Seen {
  const hint = hints[0];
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
type SpotsProps = Pick<Play, 'board' | 'chosen' | 'writing'> & {
  sudoku: Player;
  hands: ReturnType<typeof newHands>;
  places: ReturnType<typeof placesIn>;
};

/** The board and the rack as a list. */
const Spots = memo(function Spots({ board, chosen, writing, sudoku, hands, places: { table, rack } }: SpotsProps) {
  return (
    <>
      {board.cells.map((_, cell) => (
        <Spot
          // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place
          key={cell}
          label={describe(board, cell)}
          {...hands.spotOf(cell)}
          width={table.board.pitch}
          selected={cell === chosen}
          onActivate={() => sudoku.choose(cell)}
        />
      ))}
      {Array.from({ length: 9 }, (_, key) => (
        <Spot
          // biome-ignore lint/suspicious/noArrayIndexKey: a key is its digit
          key={key}
          label={writing ? `Note ${key + 1}` : `Lay ${key + 1}`}
          {...hands.keyOf(key)}
          width={rack.board.pitch}
          onActivate={() => sudoku.strike(key)}
        />
      ))}
      <Spot
        label="Pencil, for notes"
        {...hands.keyOf(PENCIL)}
        width={rack.board.pitch}
        selected={writing}
        onActivate={() => sudoku.strike(PENCIL)}
      />
    </>
  );
});

const styles = StyleSheet.create({ unseen: { position: 'absolute', width: 1, height: 1, opacity: 0, overflow: 'hidden' } });
