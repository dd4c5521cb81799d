/*
 * Puts a nonogram on the screen and keeps two states of it in step: the puzzle with its moves, and
 * the drawn world that the sim steps. Strokes come from the world as events and become puzzle
 * moves; changes from elsewhere, such as undo or a chosen spot, come back through the listener and
 * are handed to the world with act. A new start replaces what the world holds, and solving a board
 * adds its find to the saved list. Labels and buttons over the drawing make it readable for a
 * screen reader.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { OpenGame } from '../../open';
import { PuzzleRow } from '../../shared/puzzle/PuzzleRow';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import type { Room } from '../../shared/stage/room';
import { NumberedSpot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving, useLeaving } from '../../shared/stage/useRounds';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { SaidBy } from '../../shared/words/Said';
import { type BoardArt, drawBoard, freeBoard, paintBoard } from './art';
import { EMPTY, FULL, PIN } from './clues';
import { FINDS } from './finds';
import { type Board, describeLine, hintsFor, type Kind, type Move, NONOGRAM, type Start, startFor } from './game';
import { layBoard, type Places } from './places';
import { leaveBoard, light, moveOnBoard, newWorld, resting, type Setup, stepWorld, take, touchBoard, type World } from './sim';
import { answer, NONOGRAM_SOUNDS } from './sounds';
import { livingIn, settle } from './village';
import { KINDS, wordsFor } from './words';

/** Who lives in the long picture, in the order in which they came. */
type Own = { found: readonly number[] };
type Puzzle = ReturnType<typeof usePuzzle<Kind, Start, Move, Board, number, Own>>;

const HANDS = { down: touchBoard, move: moveOnBoard, up: leaveBoard, resting };

const placesFor = (room: Room, { side, clues }: Board) => layBoard(room, side, Math.max(...clues.map(({ length }) => length)));

function setupOf({ table, done, own }: ReturnType<Puzzle['now']>): Setup {
  const { side, clues, goal, cells, snails, wanders, find } = table;
  return { side, clues, goal, cells, snails, wanders, done, ...settle(own.found, find) };
}

/** Each find has a board of its own, and enamel that will melt into it. */
const boardOf = (puzzle: Puzzle, table: Board): Toy<object, Room, World, BoardArt> => ({
  sounds: NONOGRAM_SOUNDS,
  first: {},
  paint: (room, { dark, pixelRatio }) => paintBoard(placesFor(room, table), table.find, dark, pixelRatio),
  free: freeBoard,
  // Asks the puzzle anew instead of using table, which is the one from when the board was memoised
  // and may lack later moves.
  make: (_, room, still) => newWorld(setupOf(puzzle.now()), placesFor(room, puzzle.now().table), still),
  step: stepWorld,
  draw: drawBoard,
  hands: HANDS,
});

/**
 * Copies into the world that is already there, so whoever holds that object sees the new board.
 */
function lay(world: World, next: World) {
  'worklet';
  Object.assign(world, next);
}

/** Numbers say which squares of enamel are full. The last one melts them into what they are, and it moves into one long picture. */
export default function Nonogram(game: OpenGame) {
  const found = useRef<readonly number[]>([]);
  const [rules] = useState(() => ({
    ...NONOGRAM,
    // The rules are made once, so the list is read through a ref at each call; NONOGRAM's own make
    // would count nothing as found.
    make: (kind: Kind, n: number, day: string) => startFor(kind, n, day, found.current),
  }));
  const puzzle = usePuzzle(game, rules, { found: [] } as Own);
  const { table, done, own, hints, moves, n, kind } = puzzle.use();
  useEffect(() => {
    found.current = livingIn(own.found);
  }, [own]);
  const { find, side } = table;
  // True at once for a board that is opened finished; otherwise it waits for the world's 'home'
  // event.
  const [ended, setEnded] = useState(done);
  /** A stroke on the board is seen already. */
  const byHand = useRef(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another find brings another board
  const board = useMemo(() => boardOf(puzzle, table), [puzzle, find, side]);
  const {
    act,
    place: room,
    tell,
    stage,
    surface,
  } = useToy(game, board, (event) => {
    answer(event, tell);
    if (event.what === 'home') setEnded(true);
    if (event.what !== 'stroke') return;
    // The listener below must not send these squares back to the world that drew them. The flag
    // covers just this call, so it relies on listeners running before move returns.
    byHand.current = true;
    puzzle.move([event.is, ...event.squares]);
    byHand.current = false;
  });
  const [before, takeLeave] = useLeaving(stage);
  const leave = useRef(takeLeave);
  useEffect(() => {
    leave.current = takeLeave;
  });

  useEffect(
    () =>
      puzzle.listen((now, before) => {
        if (now.by === 'undo') tell.play('back', { volume: 0.35 });
        // Undoing or reopening a finished board doesn't count as finding it. The Set keeps a find
        // that is solved twice from being listed twice.
        if (now.done && now.by === 'move') {
          puzzle.remember({ found: [...new Set([...livingIn(now.own.found), now.table.find])] });
          tell.complete();
        }
        // The same start object means the same board, so only its cells need to go over. 'open'
        // goes on to the full rebuild.
        if (now.start === before.start && now.by !== 'open') {
          if (!byHand.current) act(take, now.table.cells);
          return;
        }
        // Reads the puzzle again, since begin may run later, when takeLeave calls it.
        const begin = () => {
          const { done, table } = puzzle.now();
          setEnded(done);
          act(lay, newWorld(setupOf(puzzle.now()), placesFor(room, table), room.still));
        };
        if (now.table.find === before.table.find) begin();
        else leave.current(begin);
      }),
    [puzzle, act, room, tell.play, tell.complete],
  );

  const untouched = !moves.length && !done;
  // A hint on show comes first, then the best opening line of an untouched board, else -1. With ??
  // the first row, 0, still counts as a line.
  const lit = hints[0]?.lit ?? (untouched ? (hintsFor(table)[0]?.lit ?? -1) : -1);
  useEffect(() => {
    act(light, lit);
  }, [act, lit]);

  const places = useMemo(() => placesFor(room, table), [room, table]);
  // livingIn holds 0 even with nothing saved, so one entry means no other find yet.
  const newcomer = livingIn(own.found).length === 1;
  return (
    <Stage {...stage}>
      <Surface {...surface}>{stage.ready && !done && <Spots puzzle={puzzle} board={table} places={places} />}</Surface>
      {(stage.ready || before) && (
        <PuzzleRow
          puzzle={puzzle}
          ink="#F4FBFF"
          top={places.toolsTop}
          another="New find"
          kinds={KINDS}
          say={done ? FINDS[find].says : wordsFor(newcomer, moves, n === 0 ? kind : 'plain')}
          helps={!newcomer}
          ended={ended}
        />
      )}
      <SaidBy play={puzzle.use} />
      {before && <Leaving image={before} still={room.still} />}
    </Stage>
  );
}

const STATES = { [EMPTY]: 'free', [FULL]: 'full', [PIN]: 'pin' };
const NEXT = { [EMPTY]: FULL, [FULL]: PIN, [PIN]: EMPTY };

/** The numbers, to be read, and the squares as buttons. */
function Spots({ puzzle, board, places: { x, y, cell, board: slab } }: { puzzle: Puzzle; board: Board; places: Places }) {
  const { side, cells, clues } = board;
  // One function for all squares and renders; it looks up the square when chosen, so it doesn't
  // act on old cells.
  const [choose] = useState(() => (square: number) => {
    const is = puzzle.now().table.cells[square] as keyof typeof NEXT;
    puzzle.move([NEXT[is], square]);
  });
  return (
    <>
      {clues.map((_, line) => {
        const across = line < side;
        const place = across
          ? { left: slab.x, top: y + line * cell, width: x - slab.x, height: cell }
          : { left: x + (line - side) * cell, top: slab.y, width: cell, height: y - slab.y };
        return (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place
            key={line}
            accessible
            role="img"
            accessibilityLabel={describeLine(board, line)}
            style={[styles.line, place]}
          />
        );
      })}
      {cells.map((is, square) => (
        <NumberedSpot
          // biome-ignore lint/suspicious/noArrayIndexKey: a square is its place
          key={square}
          n={square}
          label={`Row ${Math.floor(square / side) + 1}, column ${(square % side) + 1}: ${STATES[is as keyof typeof STATES]}`}
          x={x + ((square % side) + 0.5) * cell}
          y={y + (Math.floor(square / side) + 0.5) * cell}
          width={cell}
          onChoose={choose}
        />
      ))}
    </>
  );
}

/**
 * Touches go through the labels to what lies beneath.
 */
const styles = StyleSheet.create({ line: { position: 'absolute', pointerEvents: 'none' } });
