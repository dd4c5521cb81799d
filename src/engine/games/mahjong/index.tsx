/*
 * Joins the rules, the moving table, its drawing and its sounds into one puzzle for the shared
 * game. Two tables run side by side: the one of the rules, here called Lying, says what has been
 * taken, and the world from the simulation is what is drawn and touched. A pair made by hand is
 * heard as an event and offered as a move; `show` then carries moves and undoing over into the
 * world.
 */
import type { OpenGame } from '../../open';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { drawDealt, drawMahjong, freeMahjong, type MahjongArt, paintMahjong } from './art';
import { freeTiles, seasonsGone } from './deal';
import { describe, isStuck, type Table as Lying, MAHJONG, MOST_BIRDS, NO_BIRDS, type Own } from './game';
import { LAYOUTS } from './layouts';
import { layTable, type Places, placeOf } from './places';
import { FACE } from './sheet';
import { dealOut, down, layBack, move, newTable, pointAt, resting, stepTable, type Table, takePair, tapTile, up } from './sim';
import { answer, MAHJONG_SOUNDS } from './sounds';
import { KINDS, wordsFor } from './words';

/**
 * From 0 to 4, as there are four pairs of seasons.
 */
const seasonOf = ({ kinds, lying }: Lying) => seasonsGone(kinds, lying);

/**
 * Handed to `act`, which puts the world in front of the other arguments.
 */
function settle(world: Table, birds: number) {
  'worklet';
  world.birds = birds;
}

/** Heavy tiles, two alike at a time, through four seasons; when the table is bare, somebody comes to look. */
const TILES: Puzzle<typeof MAHJONG, Places, Table, MahjongArt, Own> = {
  rules: MAHJONG,
  own: NO_BIRDS,
  sounds: MAHJONG_SOUNDS,
  place: (room, { layout }) => layTable(LAYOUTS[layout], room),
  paint: (places, { dark }, { layout, twist }) => paintMahjong(places, LAYOUTS[layout].length, dark, twist === 'snowed'),
  free: freeMahjong,
  make({ start: { layout, twist, frozen }, table, by, moves, own }, places, still) {
    const { kinds, lying } = table;
    // Snow covers the tiles only until the first move, so a table taken up again later starts
    // wiped; `snows` stays true for as long as the table has that twist.
    const how = { shy: twist === 'shy', frozen, snowed: twist === 'snowed' && !moves.length, snows: twist === 'snowed' };
    const world = newTable(LAYOUTS[layout], places, { kinds, lying, ...how, season: seasonOf(table), birds: own.birds }, still);
    // A table with moves behind it is not dealt out again.
    if (by === 'open' && !moves.length) dealOut(world);
    return world;
  },
  step: stepTable,
  draw: drawMahjong,
  drawKept: drawDealt,
  hands: { down, move, up, resting },
  hear(event, { tell, move, say, stands }, { table }) {
    answer(event, tell);
    if (event.what === 'pair') move([event.a, event.b]);
    if (event.what === 'pick') say(`${describe(table, event.tile)}. Taken up.`);
    if (event.what === 'over') stands();
  },
  show({ by, table, moves }, { act }) {
    // Has to come first, since after undoing there may be no last move to read. The world gets the
    // whole list of what lies, because a hint can put back several pairs at once.
    if (by === 'undo') return act(layBack, table.lying, seasonOf(table), table.frozen);
    const [a, b] = moves[moves.length - 1];
    act(takePair, a, b);
  },
  // One more robin for each table cleared, up to five. The number is remembered for later tables
  // and also given to the world that is still on show.
  finish({ own }, { act, remember }) {
    const birds = Math.min(MOST_BIRDS, own.birds + 1);
    remember({ birds });
    act(settle, birds);
  },
  // Without a hint the empty list takes the light away.
  light: (lit, { act }) => act(pointAt, lit?.tiles ?? []),

  // Those that can be taken.
  spots: ({ table }, places) =>
    freeTiles(table, table.lying).map((tile) => ({
      n: tile,
      label: describe(table, tile),
      ...placeOf(places, LAYOUTS[table.layout][tile]),
      width: places.unit,
      height: FACE.high * places.unit,
    })),
  press: (tile, { act }) => act(tapTile, tile),
  // In the end snow lies on the foot of the table too.
  ink: (dark, { table }) => (seasonOf(table) === 4 && !dark ? '#22344E' : '#F2FBF4'),
  // A past of one table means that nothing has been taken yet; small with n 0 is the very first
  // table.
  words: ({ table, done, past, kind, n, own }) => wordsFor(table, done, past.length === 1, kind === 'small' && n === 0, own.birds),
  helps: ({ table }) => isStuck(table),
  another: 'New table',
  kinds: KINDS,
  follow: 'Take them',
};

export default function Mahjong(game: OpenGame) {
  return <PuzzleGame game={game} puzzle={TILES} />;
}
