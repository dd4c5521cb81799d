import type { OpenGame } from '../../open';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { drawTable, freeTable, paintTable, type TableArt } from './art';
import { describe, reachable, TILES } from './game';
import type { Move } from './rules';
import { choose, clear, hands, lay, letKick, soothe, stepTable } from './sim';
import { answer, TILE_SOUNDS } from './sounds';
import { INK, PILE_KINDS, wordsFor } from './words';
import { homeOf, newTable, type Place, placeTable, type Table } from './world';

/** He can be stroked without looking, too. */
const DOG = 1000;

/** A pile of tiles, three alike at a time; somebody is asleep under it. */
const PILE: Puzzle<typeof TILES, Place, Table, TableArt> = {
  rules: TILES,
  sounds: TILE_SOUNDS,
  place: placeTable,
  busy: ({ toolsTop, top }) => ({ top, bottom: toolsTop }),
  paint: paintTable,
  artOf: () => 'table',
  free: freeTable,
  make({ table, done }, place, still) {
    const world = newTable(table, place, still);
    // Whoever comes back finds him awake, with what was in his fur.
    if (done) Object.assign(world, { shelf: [] }).dog.wakes = 20;
    if (done) for (const tile of world.tiles) tile.where = 'gone';
    return world;
  },
  step: stepTable,
  draw: drawTable,
  hands,
  hear(event, { tell, move, layBack, stands, say }, { table, moves }) {
    answer(event, tell);
    const did = (what: Move) => move(what) || layBack();
    if (event.what === 'takes') did(['take', event.tile]);
    if (event.what === 'back') did(['back', event.tile]);
    if (event.what === 'held') say('His paw is on it. Stroke the dog, and he lets go.');
    if (event.what === 'calm') move(['calm']);
    if (event.what === 'hiccup') move(['toss', table.seed + moves.length]);
    if (event.what === 'awake') stands();
  },
  show({ table, by, moves }, { act }, byHand) {
    if (by === 'open') return;
    const last = moves[moves.length - 1]?.[0];
    const [left, kicked] = by === 'move' ? [table.left, table.kicked] : [[], []];
    if (!byHand || last === 'toss') return act(lay, table, left, kicked);
    act(clear, left, table.kinds);
    if (kicked.length) act(letKick, kicked);
  },

  spots({ table, done }, place) {
    if (done) return [];
    const width = 0.9 * place.side;
    const tiles = reachable(table).map((n) => {
      const nth = table.shelf.indexOf(n);
      const home = homeOf(place, table.homes[table.at[n]]);
      const at = nth < 0 ? home : { x: place.shelf.x + nth * place.shelf.pitch, y: place.shelf.y };
      return { n, label: describe(table, n), ...at, width };
    });
    const wants = table.how === 'paw' || (table.how === 'hiccups' && !table.calm);
    return wants ? [...tiles, { n: DOG, label: 'Stroke the dog', x: place.x, y: place.y, width: place.side }] : tiles;
  },
  press(n, { act }) {
    if (n === DOG) act(soothe);
    else act(choose, n);
  },
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  lesson: 'Tap three alike.',
  words: ({ table, done, past, n }) => wordsFor(table, done, past.length === 1, n),
  another: 'New pile',
  kinds: PILE_KINDS,
};

export default function TripleTile(game: OpenGame) {
  return <PuzzleGame game={game} puzzle={PILE} />;
}
