import type { OpenGame } from '../../open';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { drawSlide, freeSlide, paintSlide, type SlideArt } from './art';
import { describe, EMPTY_TRAIN, givesAway, loaded, type Own, SLIDE } from './game';
import { SCENES } from './pictures';
import { cardIn, layTray, middleOf, type Place } from './places';
import { BLIND, DARK, WAITS } from './scenes';
import { beWhole, letGo, newSlide, pointAt, pushCell, pushTo, resting, type Slide, stepSlide, take } from './sim';
import { answer, SLIDE_SOUNDS } from './sounds';
import { trackOf } from './track';
import { INK, KINDS, newsOf, ON_TIME, wordsFor } from './words';

/** A picture in pieces, in which a small train goes round all the same. When it is whole, it sends something along. */
const PICTURE: Puzzle<typeof SLIDE, Place, Slide, SlideArt, Own, { news: string }> = {
  rules: SLIDE,
  own: EMPTY_TRAIN,
  seen: { news: ON_TIME },
  sounds: SLIDE_SOUNDS,
  place: layTray,
  paint: (tray, { dark }, { size, scene }) => {
    const picture = SCENES[scene];
    return paintSlide(tray, size, trackOf(picture.way), picture, BLIND.includes(scene), dark);
  },
  free: freeSlide,
  make({ start: { size, scene, mix }, table, done, moves, own }, tray, still) {
    // Nobody has touched it yet: it is seen whole for a moment, and then mixes itself.
    const fresh = !moves.length && !still;
    const order = fresh ? table.order.map((_, cell) => cell) : table.order;
    const asks = { careful: WAITS.includes(scene), dark: DARK.includes(scene), blind: BLIND.includes(scene) };
    const { way, turns } = SCENES[scene];
    const world = newSlide(tray, trackOf(way), { size, order, loads: own.loads, pace: turns.pace, ...asks }, still);
    if (fresh) world.mix = [...mix];
    if (done) beWhole(world);
    world.load = scene;
    world.gives = givesAway(own);
    return world;
  },
  step: stepSlide,
  draw: drawSlide,
  hands: { down: take, move: pushTo, up: letGo, resting },
  hear(event, { tell, move, stands }) {
    answer(event, tell);
    if (event.what === 'push') move(event.cell);
    if (event.what === 'over') stands();
  },
  // The gap lies where the last push was.
  show: ({ table: { order, size } }, { act }) => act(pushCell, order.indexOf(size ** 2 - 1), order),
  finish({ table: { scene }, kind, moves, own }, { tell, see, remember }) {
    see({ news: newsOf(own, scene) });
    remember(loaded(own, scene));
    if (kind === 'four') tell.best({ score: moves.length, lower: true });
  },
  light: (lit, { act }) => act(pointAt, lit?.cells ?? []),

  spots: ({ table }, tray) =>
    table.order.map((_, cell) => ({
      label: describe(table, cell),
      ...middleOf(tray, table.size, cell),
      width: (3 * tray.unit) / table.size,
    })),
  press(cell, { move, say }, { table }) {
    if (!move(cell)) say(`${describe(table, cell)}. It is not in line with the gap.`);
  },
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  words: ({ table, done, past, n, kind, seen }, tray) =>
    wordsFor(table, done, past.length === 1, n, kind, seen.news, cardIn(tray) !== undefined),
  helps: () => false,
  another: 'New picture',
  kinds: KINDS,
  follow: 'Push it',
};

export default function SlidePuzzle(game: OpenGame) {
  return <PuzzleGame game={game} puzzle={PICTURE} />;
}
