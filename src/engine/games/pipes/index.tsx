/*
 * Ties the rules, the layout, the drawing and the moving world together for the shared puzzle
 * screen. What the world reports is answered with sound and, where it matters, becomes a move or a
 * stored value, while changes not made by hand are passed back to the world. The fill of the
 * gutter is kept beside the moves and counts only on its own day.
 */
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { drawPipes, freePipes, type PipesArt, paintPipes } from './art';
import { flow } from './board';
import { DRY, describe, type Own, PIPES } from './game';
import { layPipes, middleOf, type Places } from './places';
import { drag, end, letGo, newWorld, play, resting, show, stepWorld, touch, type World } from './sim';
import { answer, PIPES_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

/**
 * An amount from another day counts as 0, though it stays stored until it is overwritten.
 */
const spiltOf = ({ spilt, day }: Own) => (day === dayKey() ? spilt : 0);
/** Whether a night has passed since the gutter was full. */
const isDry = (own: Own) => own.day !== '' && own.day !== dayKey();

/** Pipes that are turned until nothing drips. Only then does one notice how long it had been dripping. */
const WALL: Puzzle<typeof PIPES, Places, World, PipesArt, Own> = {
  rules: PIPES,
  own: DRY,
  sounds: PIPES_SOUNDS,
  place: (room, wall) => layPipes(room, wall),
  busy: ({ y, gutter }) => ({ top: y, bottom: gutter.y + gutter.height }),
  paint: (places, looks) => paintPipes(places, looks),
  free: freePipes,
  make: ({ table, done, own }, places, still) => newWorld(table, places, spiltOf(own), done, still),
  step: stepWorld,
  draw: drawPipes,
  end,
  rehearses: 0.2,
  hands: { down: touch, move: drag, up: letGo, resting },
  // The world only reports; the table changes through `move`. When it floats, at least 0.3 is
  // remembered: 0 becomes 0.3, while 0.5 from today stays 0.5.
  hear(event, { tell, move, stands, remember }, { own }) {
    answer(event, tell);
    if (event.what === 'turned') move(['turn', event.pipe, event.quarters]);
    else if (event.what === 'freed') move(['free', event.pipe]);
    else if (event.what === 'quiet') stands();
    else if (event.what === 'floats') remember({ spilt: Math.max(0.3, spiltOf(own)), day: dayKey() });
  },
  // A turn by hand began in the world itself, so only other changes are handed to it.
  show({ table: { sides, stuck } }, { act }, byHand) {
    if (!byHand) act(show, sides, stuck);
  },
  finish: (_, { stands }) => stands(false),

  // The flow is worked out once for the whole table and shared by all labels.
  spots({ table, done }, places) {
    const { reached } = flow(table);
    return table.sides.map((_, cell) => ({
      label: describe(table, cell, reached),
      ...{ ...middleOf(places, table.columns, cell), width: places.cell, reads: done && table.kind !== 'air' },
    }));
  },
  // Without a drag, a press is always one quarter to the right, or frees a stuck pipe at once. On
  // a finished wall it plays the pipe instead.
  press(cell, { act, move }, { done, table }) {
    if (done) act(play, cell);
    else move(table.stuck.includes(cell) ? ['free', cell] : ['turn', cell, 1]);
  },
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  lesson: 'Tap a pipe to turn it.',
  // `past` holds boards and not moves, hence one less.
  words: ({ table, done, past, n, own }) => wordsFor(table, done, past.length - 1, n, isDry(own)),
  another: 'New wall',
  kinds: KINDS,
};

export default function Pipes(game: OpenGame) {
  return <PuzzleGame game={game} puzzle={WALL} />;
}
