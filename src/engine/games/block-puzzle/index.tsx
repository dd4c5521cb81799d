/*
 * Joins the wax scene to the puzzle. Fingers change the world, whose events arrive in the `useToy`
 * callback and become puzzle moves; the puzzle's listener then turns each new state into a change
 * that `act` hands to the scene. The table in the puzzle is what counts, and a new world is built
 * from it. `Spots` offers the same laying, turning and melting through labelled places, without
 * going through the world's hand.
 */
import { useEffect, useMemo, useState } from 'react';
import { counted } from '@/kit/numbers/counted';
import type { OpenGame } from '../../open';
import { PuzzleRow } from '../../shared/puzzle/PuzzleRow';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import { NumberedSpot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { SaidBy } from '../../shared/words/Said';
import { drawWax, freeWax, paintWax, type WaxArt } from './art';
import { blockToMelt, describe, type Lit, nameOf, WAX } from './game';
import { HANDS, stepHand } from './hands';
import { LOW } from './looks';
import { type Place, placeBoard } from './place';
import type { WaxPuzzle } from './play';
import { canTurn, cellsOf, EMPTY, isStuck, laid, SIDE, seatFor, type Table } from './rules';
import { changeOf, mean, newWorld, take } from './show';
import { stepWax } from './sim';
import { answer, WAX_SOUNDS } from './sounds';
import { INK, wordsFor } from './words';
import { middleOf, type World } from './world';

/**
 * The hand goes first, so that `stepWax` works with this step's hold and warmth.
 */
function step(world: World, dt: number) {
  'worklet';
  stepHand(world, dt);
  stepWax(world, dt);
}

/** The board as a thing; what lies on it is the puzzle's. */
const waxOn = (puzzle: WaxPuzzle): Toy<object, Place, World, WaxArt> => ({
  sounds: WAX_SOUNDS,
  first: {},
  place: placeBoard,
  paint: paintWax,
  free: freeWax,
  // Asks the puzzle at the moment of making, so a world made later starts from the table as it is
  // then.
  make(_, place, still) {
    const { table, done } = puzzle.now();
    return newWorld(table, place, still, done);
  },
  step,
  draw: drawWax,
  hands: HANDS,
});

/** A piece sits with its corner on the first of its rows and columns. */
const cornerOf = (cells: readonly number[]) =>
  SIDE * Math.min(...cells.map((cell) => Math.floor(cell / SIDE))) + Math.min(...cells.map((cell) => cell % SIDE));

/** Blocks of wax: a full line melts, runs out of the frame, and grows a candle. A moth comes for the warmth. */
export default function BlockPuzzle(game: OpenGame) {
  const puzzle: WaxPuzzle = usePuzzle(game, WAX, {});
  // The initializer runs once, so later renders keep the same toy.
  const [wax] = useState(() => waxOn(puzzle));
  const now = puzzle.use();
  const { table, done, moves, canUndo, hints } = now;
  /** Whether the candle burns, and has been seen to. */
  const [burns, setBurns] = useState(done);

  // The world only reports; the rules decide here. For `laid`, the cells become a corner: 10, 17
  // and 18 lie in rows from 1 and columns from 1, which gives 8 * 1 + 1 = 9, a cell the piece
  // itself leaves free.
  const toy = useToy(game, wax, (event) => {
    answer(event, tell);
    if (event.what === 'laid') puzzle.move(['lay', event.which, cornerOf(event.cells)]);
    if (event.what === 'soft') puzzle.move(['melt', event.cell]);
    // A refused turn, as before pieces may be turned, becomes a reminder of what to do with the
    // piece.
    if (event.what === 'tapped' && !puzzle.move(['turn', event.which])) puzzle.say('Drag it onto the board.');
    if (event.what === 'lit') setBurns(true);
  });
  // The callback above uses `tell` from here, which works because it runs after this line and not
  // during the call of `useToy`.
  const { act, place, tell, stage, surface } = toy;

  useEffect(
    () =>
      puzzle.listen((now, before) => {
        // Compares both states, so laying, undoing and starting anew take the same way into the
        // scene.
        const change = changeOf(now, before, place);
        act(take, change);
        if (now.by === 'undo') tell.play('back', { volume: 0.4 });
        // After an undo or another change that is no move, the flame follows the table. After a
        // finishing move, `burns` waits for the `lit` event.
        if (now.by !== 'move') setBurns(now.done);
        if (change.how === 'lay' && change.lines.length) tell.best({ score: change.lines.length });
        // Only a move reports completion; a finished table that comes back in another way does
        // not.
        if (now.by === 'move' && now.done) tell.complete();
      }),
    [puzzle, act, place, tell],
  );
  // Worth keeping between renders: three pieces in four turns on 64 cells can take 768 tries.
  const stuck = useMemo(() => isStuck(table), [table]);
  // Where nothing fits, the moth sits down on the block that is in the way.
  const inTheWay = useMemo((): Lit | undefined => (stuck ? { cells: [blockToMelt(table).cell], wax: EMPTY } : undefined), [stuck, table]);
  // A hint that was asked for goes before the block in the way.
  const lit = hints[0]?.lit ?? inTheWay;
  useEffect(() => {
    act(mean, lit);
  }, [lit, act]);

  // A table taken up again may have an empty list of moves, so its round and candle count as a
  // beginning too.
  const begun = moves.length > 0 || canUndo || table.round > 0 || table.candle.length > 0;
  return (
    <Stage {...stage}>
      <Surface {...surface}>{stage.ready && !done && <Spots puzzle={puzzle} table={table} place={place} />}</Surface>
      {stage.ready && begun && (
        <PuzzleRow
          puzzle={puzzle}
          ink={INK[game.dark || done ? 'dark' : 'light']}
          top={place.toolsTop}
          another="New candle"
          say={wordsFor(now)}
          helps={!done}
          ended={burns}
        />
      )}
      <Line>{begun ? undefined : 'Drag a piece onto the board.'}</Line>
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

/** Board and tray as a list: choose a piece, then the cell for its upper left corner. */
function Spots({ puzzle, table, place }: { puzzle: WaxPuzzle; table: Table; place: Place }) {
  // -1 stands for no choice: the tray has nothing there, so `piece` is undefined.
  const [chosen, setChosen] = useState(-1);
  const piece = table.tray[chosen];
  const { cell } = place;
  const choose = (which: number) => {
    const one = table.tray[which];
    if (!one) return;
    // Choosing the chosen piece once more turns it, provided turns are allowed yet.
    if (which === chosen && canTurn(table)) puzzle.move(['turn', which]);
    setChosen(which);
    const places = table.board.filter((_, at) => seatFor(table.board, one, at)).length;
    puzzle.say(`The ${nameOf(one)} fits in ${places} places.`);
  };
  const lay = (at: number) => {
    // On a stuck board a filled cell melts, whether or not a piece is chosen. Otherwise the chosen
    // piece is tried here, and a refusal keeps the choice for another cell.
    if (table.board[at] !== EMPTY && isStuck(table)) puzzle.move(['melt', at]);
    else if (!piece) puzzle.say('Choose a piece first.');
    else if (!puzzle.move(['lay', chosen, at])) puzzle.say('It does not fit there.');
    else setChosen(-1);
  };
  return (
    <>
      {table.tray.map((one, which) => {
        // Tray places are in cells from the middle of the board, so they are scaled and shifted to
        // points below.
        const at = place.tray[which];
        return (
          one && (
            <NumberedSpot
              // biome-ignore lint/suspicious/noArrayIndexKey: a piece is its place in the tray
              key={which}
              n={which}
              label={`Piece ${which + 1}: ${nameOf(one)}, ${counted(cellsOf(one).length, 'block')}`}
              x={place.x + at.x * cell}
              y={place.y + at.z * LOW * cell}
              width={Math.max(48, at.room * cell * 0.9)}
              selected={which === chosen}
              onChoose={choose}
            />
          )
        );
      })}
      {table.board.map((_, at) => {
        const { x, z } = middleOf(at);
        const seat = piece && seatFor(table.board, piece, at);
        // A trial on a copy, which leaves the table alone. Thick cells can be left out, since they
        // change what remains after melting but not which lines are full.
        const melts = piece && seat && laid(table.board, seat, piece.wax).lines.length > 0;
        return (
          <NumberedSpot
            // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place
            key={at}
            n={at}
            label={`${describe(table, at)}${seat ? `, it fits${melts ? ' and melts a line' : ''}` : ''}`}
            x={place.x + x * cell}
            y={place.y + z * LOW * cell}
            width={cell}
            height={cell * LOW}
            onChoose={lay}
          />
        );
      })}
    </>
  );
}
