import type { OpenGame } from '../../open';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { drawMaze, freeMaze, type MazeArt, paintMaze } from './art';
import { choices, foundIn, gateOf, MAZE, NO_SHOES, type Own } from './game';
import { middleOf, type Place, placeMaze } from './places';
import { down, move as drag, end, grow, lead, newWorld, play, resting, send, stepWorld, up, type World } from './sim';
import { answer, MAZE_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

/** So many shoes have room at the gate. */
const SHOES = 6;

/** Hedges, and a straw hat that follows the finger. Every dead end has something in it, so the long way is the better one. */
const GARDEN: Puzzle<typeof MAZE, Place, World, MazeArt, Own> = {
  rules: MAZE,
  own: NO_SHOES,
  sounds: MAZE_SOUNDS,
  place: (room, garden) => placeMaze(room, garden),
  busy: ({ y, unit, rows }) => ({ top: y - unit / 2, bottom: y + (rows + 0.4) * unit }),
  paint: (place, looks, garden) => paintMaze(place, looks, garden),
  free: freeMaze,
  make: ({ table, own }, place, still) => newWorld(place, table, own.shoes, still),
  step: stepWorld,
  draw: drawMaze,
  end,
  rehearses: 0.2,
  hands: { down, move: drag, up, resting },
  hear(event, { tell, move, stands, act }, { table }) {
    answer(event, tell);
    if (event.what === 'walked') move(['walk', ...event.cells]);
    else if (event.what === 'leaps' || event.what === 'sent') move(['leap']);
    else if (event.what === 'plants' && !move(['plant', event.cell, event.way])) act(grow, table.ways, event.cell, event.way, true);
    else if (event.what === 'stands') stands();
  },
  show({ table, moves, by }, { act }, byHand) {
    const { at, other, sits, trail, ways, kind, leapt } = table;
    const [how, cell, way] = moves[moves.length - 1] ?? [];
    if (kind === 'bare') {
      if (leapt) act(send, at);
      else act(grow, ways, how === 'plant' ? (cell ?? 0) : table.entrance, how === 'plant' ? (way ?? 1) : 1, false);
    } else if (byHand) return;
    else if (by === 'undo') act(lead, at, other, sits, trail);
    else if (leapt) act(play);
    else act(lead, at, other, sits);
  },
  finish({ table, own }, { stands, tell, remember }) {
    stands(false);
    const found = foundIn(table);
    if (found) tell.best({ score: found });
    const gnome = table.finds.find(({ kind }) => kind === 'gnome');
    if (gnome && table.trail.includes(gnome.cell)) remember({ shoes: Math.min(SHOES, own.shoes + 1) });
  },

  spots({ table, done }, place) {
    if (done) return [];
    if (table.kind !== 'bare') {
      const ways = choices(table).map(({ cell, label }) => ({ n: cell, label, ...middleOf(place, cell), width: place.unit }));
      const gate = gateOf(table);
      if (ways.some(({ n }) => n === gate)) return ways;
      return [...ways, { n: gate, label: 'The way in to the fountain', ...middleOf(place, gate), width: place.unit, reads: true }];
    }
    const spots = table.ways.map((open, cell) => ({
      label: `Row ${Math.floor(cell / table.columns) + 1}, column ${(cell % table.columns) + 1}: ${open & 4 ? 'no hedge' : 'a hedge'} below`,
      ...{ n: cell, ...middleOf(place, cell), width: place.unit },
    }));
    spots[table.entrance].label = 'The hat: send it to the fountain';
    return spots;
  },
  press(cell, { move, say }, { table }) {
    if (table.kind === 'bare') {
      if (!move(cell === table.entrance ? ['leap'] : ['plant', cell, 4])) say('No hedge can grow there.');
      return;
    }
    const choice = choices(table).find((one) => one.cell === cell);
    if (choice) move(choice.move);
  },
  ink: (dark, { kind, done }) => INK[dark || (kind === 'dusk' && !done) ? 'dark' : 'light'],
  lesson: 'Draw along the gravel, to the fountain.',
  words: ({ table, done, past, n, own }) => wordsFor(table, done, past.length === 1, n, own.shoes),
  another: 'New garden',
  kinds: KINDS,
};

export default function Maze(game: OpenGame) {
  return <PuzzleGame game={game} puzzle={GARDEN} />;
}
