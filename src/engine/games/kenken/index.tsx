/*
 * Ties the rules, the drawing, the moving world and the sounds into one board for the shared
 * puzzle component. Touches change the world, whose events reach `hear` and become moves; the
 * tables that follow come back through `show`. A screen reader takes another path, through `spots`
 * and `press`, into the same world.
 */
import type { OpenGame } from '../../open';
import { TINTS } from '../../shared/birds/sheet';
import { crooked } from '../../shared/latin/table';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { drawKenken, freeKenken, type KenkenArt, paintKenken } from './art';
import { describe, KENKEN, NOBODY, type Own, stay } from './game';
import type { Puzzle as Cages } from './maker';
import { tintsOf } from './outline';
import { layBoard, middleOf, type Places } from './places';
import { choose, leave, newWorld, point, resting, rubOut, show, slide, startChoir, stepWorld, strike, touch, type World } from './sim';
import { answer, KENKEN_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

/**
 * The tints follow the order of the cages, so an index into one fits the other. `stay` relies on
 * this.
 */
const tintsFor = ({ cages, side }: Pick<Cages, 'cages' | 'side'>) =>
  tintsOf(
    cages.map(({ cells }) => cells),
    side,
    TINTS.length,
  );
/** Each lid in a colour that its neighbours do not have. */
function tinted(puzzle: Cages) {
  const tints = tintsFor(puzzle);
  return puzzle.cages.map((cage, n) => ({ ...cage, tint: tints[n] }));
}

/** Cages of enamel, a bird under each: it looks out when the sum is right. When all is right, they sing their numbers. */
const BOARD: Puzzle<typeof KENKEN, Places, World, KenkenArt, Own, { silent: boolean }> = {
  rules: KENKEN,
  own: NOBODY,
  seen: { silent: false },
  sounds: KENKEN_SOUNDS,
  place: (room, { side }) => layBoard(room, side),
  paint: (places, { dark }, start) => paintKenken(places, tinted(start), dark),
  free: freeKenken,
  // When the end is reached, `stay` has already added this board's bird to the guests. A finished
  // board that is made again leaves that last guest out, or the bird would be there twice.
  make({ start, table, done, own }, places, still) {
    const world = newWorld(places, tinted(start), table, still);
    // The newest guest still stands in the choir.
    world.guests = done ? own.guests.slice(0, -1) : own.guests;
    if (done) startChoir(world, true);
    return world;
  },
  step: stepWorld,
  draw: drawKenken,
  rehearses: 0.2,
  hands: { down: touch, move: slide, up: leave, resting },
  hear(event, { tell, move, say, see, stands }) {
    answer(event, tell);
    if (event.what === 'laid') move(['lay', event.cell, event.number]);
    if (event.what === 'noted') move(['note', event.cell, event.number]);
    if (event.what === 'lost') say('Choose a cell first.');
    // Whoever has heard enough can leave before the last bird has sung its last note.
    if (event.what === 'heard') stands();
    if (event.what === 'silence') see({ silent: true });
  },
  // An undo hands over the whole table. After another move on an unfinished board, the notes are
  // enough.
  show({ by, table, done }, { act }) {
    if (by === 'undo') act(show, table);
    else if (!done) act(rubOut, table.notes);
  },
  finish({ own, table }, { act, remember }) {
    act(startChoir, false);
    remember(stay(own, table, tintsFor(table)));
  },
  // With nothing to light, an empty list and -1 are passed on, so no cell is pointed at or chosen.
  light: (lit, { act }) => act(point, lit?.cells ?? [], lit?.choose ?? -1),

  // The board, and then the tray.
  spots({ table }, places) {
    const { side, tray, cell } = places;
    // Worked out once for the whole board; otherwise `describe` would do it again for each cell.
    const bent = crooked(table);
    return [
      ...table.cells.map((_, at) => ({ label: describe(table, at, bent[at]), ...middleOf(places, at), width: cell })),
      ...Array.from({ length: side }, (_, n) => ({
        label: `Put in ${n + 1}`,
        x: tray.x + (n + 0.5 - side / 2) * tray.pitch,
        y: tray.y,
        width: tray.pitch,
        height: Math.max(48, tray.size),
      })),
    ];
  },
  // Relies on the order of `spots`, cells first and then the tray. With side 4 there are 16 cells,
  // so spot 16 strikes 1 and spot 19 strikes 4.
  press(n, { act, say }, { table }) {
    const { length } = table.cells;
    if (n >= length) return act(strike, n - length + 1);
    act(choose, n);
    say(`${describe(table, n)}. Chosen.`);
  },
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  words: ({ table, done, past, kind, own, seen }) => wordsFor(table, done, past.length === 1, kind, own, seen.silent),
  another: 'New board',
  kinds: KINDS,
};

export default function Kenken(game: OpenGame) {
  return <PuzzleGame game={game} puzzle={BOARD} />;
}
