import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import type { Room } from '../../shared/stage/room';
import { drawUnblock, freeUnblock, paintUnblock, type UnblockArt } from './art';
import { freePlace } from './drawer';
import { EMPTY, isThrough, MOST_KEPT, nailsOf, type Own, type Table, UNBLOCK } from './game';
import { nameOf } from './hint';
import { CELLS } from './looks';
import { layUnblock, type Places } from './places';
import { gridOf, type Move, pushesOf } from './rules';
import { drag, driveNail, follow, layNight, light, newUnblock, release, resting, stepUnblock, take, type Unblock } from './sim';
import { answer, UNBLOCK_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

/** Blocks in a box, and a red one that wants out: into the next box, where it is in the way again. After eight it drops into a drawer. */
const BOXES: Puzzle<typeof UNBLOCK, Places & { room: Room }, Unblock, UnblockArt, Own> = {
  rules: UNBLOCK,
  own: EMPTY,
  sounds: UNBLOCK_SOUNDS,
  place: (room) => ({ ...layUnblock(room), room }),
  paint: ({ room }, looks) => paintUnblock(room, looks),
  free: freeUnblock,
  make({ table, own }, places, still) {
    // There is room for one more.
    const drawer = isThrough(table) ? own.drawer : own.drawer.slice(1 - MOST_KEPT);
    return newUnblock(places, table, drawer, still);
  },
  step: stepUnblock,
  draw: drawUnblock,
  hands: { down: take, move: drag, up: release, resting },
  hear(event, { move, layBack, stands, remember }) {
    if (event.what === 'push' && !move([event.n, event.to])) layBack();
    if (event.what === 'in') layBack();
    if (event.what !== 'stands') return;
    stands();
    remember({ drawer: event.drawer });
  },
  show({ by, table, done }, { act, tell }) {
    act(driveNail, nailsOf(table));
    if (by === 'move' || !done) act(follow, table, layNight(table));
    // It has just left a box.
    if (by !== 'move' || table.moves) return;
    if (!done) tell.complete();
    if (table.clean.at(-1)) tell.best({ score: nailsOf(table) });
  },
  finish({ table, own }, { remember }) {
    // Kept before it has fallen: a reload finds it there.
    const drawer = own.drawer.slice(1 - MOST_KEPT);
    remember({ drawer: [...drawer, { ...freePlace(drawer), nails: nailsOf(table) }] });
  },
  light: (lit, { act }) => act(light, lit ?? -1),

  spots: ({ table, done }, { x, y, cell }) =>
    done
      ? []
      : pushesIn(table).map(({ move, left, top, wide, high, label }) => ({
          label,
          x: x + (left + wide / 2) * cell,
          y: y + (top + high / 2) * cell,
          width: wide * cell,
          height: high * cell,
          reads: !move,
        })),
  press(n, { move }, { table }) {
    const push = pushesIn(table)[n].move;
    if (push) move(push);
  },
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  words: ({ table, n, kind, own }) => wordsFor(table, n === 0 && kind === 'easy', own),
  helps: () => false,
  another: 'New boxes',
  kinds: KINDS,
  follow: 'Push it',
};

export default function UnblockGame(game: OpenGame) {
  const slides = {
    wood: useHandSound('beech-rub', game),
    glass: useHandSound('marble-clay', game),
    ice: useHandSound('mirror-hand', game),
  };
  return <PuzzleGame game={game} puzzle={BOXES} onEvent={(event, { tell }) => answer(event, tell, slides)} />;
}

type Push = { label: string; left: number; top: number; wide: number; high: number; move?: Move };

/** The box as a list, in cells: each block is pushed by one, ice as far as it slides, and what is stuck says so. */
function pushesIn({ boxes, box, at }: Table): Push[] {
  const { pieces } = boxes[box];
  const grid = gridOf(pieces, at);
  return pieces.flatMap((piece, n): Push[] => {
    const name = nameOf(pieces, at, n);
    const [wide, high] = piece.upright ? [1, piece.long] : [piece.long, 1];
    const [left, top] = [at[n] % CELLS, Math.floor(at[n] / CELLS)];
    const ways = pushesOf(piece, at[n], grid);
    if (!ways.length) return [{ label: `${name}: ${piece.kind === 'nail' ? 'stands fast' : 'stuck'}`, left, top, wide, high }];
    return ways.map(({ way, to }) => {
      // Each way has the half of the block that lies there.
      const upright = way === 'up' || way === 'down';
      return {
        label: `${name}: push ${way}`,
        left: left + (way === 'right' ? wide / 2 : 0),
        top: top + (way === 'down' ? high / 2 : 0),
        wide: upright ? wide : wide / 2,
        high: upright ? high / 2 : high,
        move: [n, to],
      };
    });
  });
}
