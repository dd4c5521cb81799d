import type { OpenGame } from '../../open';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { useThought } from '../../shared/thinking/useThought';
import { drawTangram, freeTangram, paintTangram, type TangramArt } from './art';
import { FIGURES } from './figures';
import { canBeFilled } from './fitting';
import { KINDS as PIECES } from './pieces';
import { type Place, placeTangram } from './places';
import { figureOf, NAMES, NO_FIGURE, TANGRAM, type Table } from './rules';
import { beThere, hands, lay, newTangram, show, stepTangram, type Tangram } from './sim';
import { answer, TANGRAM_SOUNDS } from './sounds';
import { FIGURE_KINDS, INK, wordsFor } from './words';

/** So many others can be seen on the water. */
const FLEET = 5;
/** `fleet`: what was laid before, the newest last. */
type Own = { fleet: readonly number[] };
type Seen = { stuck: boolean };

/** Seven pieces and a shadow, which wakes when they fill it. */
const SEVEN: Puzzle<typeof TANGRAM, Place, Tangram, TangramArt, Own, Seen> = {
  rules: TANGRAM,
  own: { fleet: [] },
  seen: { stuck: false },
  sounds: TANGRAM_SOUNDS,
  place: (room, start) => placeTangram(room, figureOf(start) ?? FIGURES[0]),
  busy: ({ top, pool }) => ({ top, bottom: pool.y + pool.height }),
  paint: (place, looks, start) => paintTangram(place, looks, figureOf(start), start.seams),
  free: freeTangram,
  make({ table, done, own }, place) {
    const world = newTangram(place, { ...table, figure: figureOf(table) });
    world.fleet = own.fleet.slice(0, done && table.figure !== NO_FIGURE ? -1 : undefined);
    if (done) beThere(world);
    return world;
  },
  step: stepTangram,
  draw: drawTangram,
  hands,
  hear(event, { tell, move, stands }) {
    answer(event, tell);
    if (event.what === 'laid') move(['lay', event.kind, event.lying]);
    if (event.what === 'taken') move(['take', event.kind]);
    if (event.what === 'floats' || event.what === 'poured') stands();
  },
  show({ table }, { act }, byHand) {
    if (!byHand) act(lay, table.laid);
  },
  finish({ table, own }, { remember }) {
    if (table.figure !== NO_FIGURE) remember({ fleet: [...own.fleet.filter((one) => one !== table.figure), table.figure].slice(-FLEET) });
  },
  light: (lit, { act }) => act(show, lit),

  spots({ table, done }, { pool }) {
    if (done) return [];
    const width = pool.width / PIECES.length;
    return PIECES.map((_, kind) => ({
      label: `${NAMES[kind]}: ${table.laid[kind] ? 'in its place' : 'in the basin. Put it in place'}`,
      x: pool.x + (kind + 0.5) * width,
      y: pool.y + pool.height / 2,
      width,
      height: 48,
    }));
  },
  /** Whoever can't see the shadow is shown its own way. */
  press(kind, { move, say }, { table }) {
    const figure = figureOf(table) ?? FIGURES[0];
    if (table.laid[kind]) move(['take', kind]);
    else if (!move(['lay', kind, figure.lying[kind]])) say('There is no room for it.');
  },
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  lesson: 'Fill the shadow. A tap turns a piece.',
  words: ({ table, done, past, n, seen }) => wordsFor(table, done, past.length === 1, n, seen.stuck),
  another: 'New figure',
  kinds: FIGURE_KINDS,
};

/** Notices when what is left does not fit any more. */
function Fits({ table, tell }: { table: Table; tell: (stuck: boolean) => void }) {
  useThought(
    table,
    () => canBeFilled(table),
    (can) => tell(can === false),
  );
  return null;
}

export default function TangramGame(game: OpenGame) {
  return (
    <PuzzleGame game={game} puzzle={SEVEN}>
      {({ see }, { table }) => <Fits table={table} tell={(stuck) => see({ stuck })} />}
    </PuzzleGame>
  );
}
