/*
 * Joins the rules, the picture, the moving world and the sounds into one puzzle for `PuzzleGame`.
 * A touch goes to the world, which answers with events; `hear` turns these into moves for the
 * rules. Moves that were not made by hand go the other way, from the table to the world.
 */
import { hashSeed } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { drawHouse, freeHouse, type HouseArt, paintHouseArt } from './art';
import { after, describe, EMPTY_STREET, HOUSES, type Own } from './game';
import { layHouse, type Places } from './house';
import { face, leave, middleOf, newWorld, point, resting, show, stepWorld, stroke, touch, type World } from './sim';
import { answer, HOUSE_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

/** Windows that have to go dark. When all are, one goes on again: somebody wants to finish the chapter. */
const HOUSE: Puzzle<typeof HOUSES, Places, World, HouseArt, Own> = {
  rules: HOUSES,
  own: EMPTY_STREET,
  sounds: HOUSE_SOUNDS,
  place: (room, house) => layHouse(room, house),
  busy: ({ y, cell, foot }) => ({ top: y - cell, bottom: foot + 6 }),
  paint: (places, looks, house) => paintHouseArt(places, house, looks),
  free: freeHouse,
  // Once the house is done, `finish` has already put it at the end of the street; without the
  // `slice` it would stand there twice.
  make: ({ table, done, own, kind, n }, places, still) =>
    newWorld(places, table, done ? own.street.slice(0, -1) : own.street, hashSeed(`${kind}:${n}`) % 997, done, still),
  step: stepWorld,
  draw: drawHouse,
  rehearses: 0.2,
  hands: { down: touch, move: stroke, up: leave, resting },
  hear(event, { tell, move, stands }) {
    answer(event, tell);
    if (event.what === 'tapped') move(['tap', event.window]);
    if (event.what === 'pulled') move(['blind', event.window]);
    if (event.what === 'stands') stands();
  },
  show({ table }, { act }, byHand) {
    // Within this call `show` is the one from the world, not this method. After a move by hand it
    // is not called.
    if (!byHand) act(show, table.lit, table.down);
  },
  finish({ table, own }, { remember, tell }) {
    const now = after(own, table);
    remember(now);
    // `exact` grows just when no tap was too many, so other houses are remembered without a new
    // best.
    if (now.exact > own.exact) tell.best({ score: now.exact });
  },
  // No hint gives an empty list, so that nothing stays pointed at.
  light: (lit, { act }) => act(point, lit?.windows ?? []),

  spots: ({ table, done }, places) =>
    done
      ? []
      : table.lit.map((_, n) => ({
          label: describe(table, n),
          ...middleOf({ place: places, columns: table.columns }, n),
          width: places.cell,
        })),
  // A press is a tap on the window; it does not pull the blind.
  press(window, { act, move }) {
    act(face, window);
    move(['tap', window]);
  },
  ink: () => INK,
  lesson: 'Tap a window. Put out every light.',
  // `past` also holds the table at the start, so the steps are one fewer.
  words: ({ table, done, past, n, own }) => wordsFor(table, done, past.length - 1, n, own),
  another: 'New house',
  kinds: KINDS,
};

export default function LightsOut(game: OpenGame) {
  return <PuzzleGame game={game} puzzle={HOUSE} />;
}
