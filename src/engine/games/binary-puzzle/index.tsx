import type { OpenGame } from '../../open';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { type BinaryArt, drawBinary, freeBinary, paintBinary } from './art';
import { BINARY, crooked, describe, NO_RIDES, type Own, weigh } from './game';
import { balanceOf, layBoard, middleOf, type Places } from './places';
import { leave, newWorld, paint, point, resting, rideAway, show, stepWorld, touch, turn, type World } from './sim';
import { answer, BINARY_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

/** Noughts and ones, and a balance for each row and column. When all are level, each one climbs onto a nought and rides away. */
const BOARD: Puzzle<typeof BINARY, Places, World, BinaryArt, Own> = {
  rules: BINARY,
  own: NO_RIDES,
  sounds: BINARY_SOUNDS,
  place: (room, { side }) => layBoard(room, side),
  paint: (places, { dark }) => paintBinary(places, dark),
  free: freeBinary,
  make({ table, done, own }, places, still) {
    const world = newWorld(places, table, still);
    world.empty = done;
    world.picture.at = done ? 1 : 0;
    // The newest has still to be developed.
    world.photos = done ? own.rides - 1 : own.rides;
    return world;
  },
  step: stepWorld,
  draw: drawBinary,
  hands: { down: touch, move: paint, up: leave, resting },
  hear(event, { tell, move, stands }) {
    answer(event, tell);
    if (event.what === 'laid') move([event.cells, event.is]);
    if (event.what === 'gone') stands();
  },
  show({ table }, { act }, byHand) {
    if (!byHand) act(show, table.cells);
  },
  finish({ own }, { act, remember }) {
    act(rideAway, own.rides);
    remember({ rides: own.rides + 1 });
  },
  light: (lit, { act }) => act(point, lit?.cells ?? []),

  // Each row, and then the balances.
  spots({ table, done }, places) {
    const { side, cells, given } = table;
    const bent = crooked(side, cells, given);
    const width = places.cell;
    if (done) return [];
    return [
      ...cells.map((_, at) => ({ label: describe(table, at, bent[at]), ...middleOf(places, at), width })),
      ...Array.from({ length: 2 * side }, (_, line) => ({ label: weigh(table, line), ...balanceOf(places, line), width, reads: true })),
    ];
  },
  press: (cell, { act }) => act(turn, cell),
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  words: ({ table, done, past, kind, own }) => wordsFor(table, done, past.length === 1, kind, own),
  another: 'New board',
  kinds: KINDS,
};

export default function BinaryPuzzle(game: OpenGame) {
  return <PuzzleGame game={game} puzzle={BOARD} />;
}
