/*
 * Describes the cube to the shared puzzle screen as one object and adds a creaking sound of its
 * own. Events from the moving world come in through hear, which turns them into sounds, moves and
 * remembered values; changes go the other way through act, which names a function and its
 * arguments. What lasts from one cube to the next is own: finish adds a ball and sets stands, and
 * show hands that on at the next opening and clears it.
 */
import { useRef } from 'react';
import { hashSeed } from '@/kit/numbers/random';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { think } from '../../shared/thinking/think';
import { type CubeArt, drawCube, freeCube, paintCube } from './art';
import { ROW } from './ending';
import { awayOf, CUBES, FIRST, type Own, replyTo } from './game';
import { downCube, moveCube, upCube } from './hands';
import { type CubePlace, placeCube } from './places';
import { answerWith, arrive, beWhole, bring, type CubeWorld, hintAt, lookRound, newCube, resting, stepCube, turnSprout } from './sim';
import { answer, CUBE_SOUNDS, TURNING } from './sounds';
import { spotsOf } from './spots';
import { newSprout, sproutAt } from './sprout';
import { INK, KINDS, wordsFor } from './words';

/** The number of its spot. */
const GROWN = 1000;

/** The balls of other days: one of them is a small cube this morning. */
function sproutOf({ balls, day }: Own, standing: boolean) {
  // A finished cube is already counted in balls while it still stands, so of 3 balls with one
  // standing only 2 lie.
  const lie = balls - (standing ? 1 : 0);
  if (lie < 1 || day === dayKey()) return;
  // Day and number of balls alone pick the slot, so make and spots agree on it. The divisor is
  // never 0: ROW balls give ROW, one more gives 1.
  return newSprout(hashSeed(dayKey()) % (((lie - 1) % ROW) + 1));
}

/** A cube that is a turn from whole, and the next one two. Whole, it becomes a ball. */
const CUBE: Puzzle<typeof CUBES, CubePlace, CubeWorld, CubeArt, Own> = {
  rules: CUBES,
  own: FIRST,
  sounds: CUBE_SOUNDS,
  place: placeCube,
  busy: ({ y, size }) => ({ top: y - 1.7 * size, bottom: y + 1.8 * size }),
  artOf: () => 'cube',
  paint: (place, looks) => paintCube(place, looks),
  free: freeCube,
  make: ({ start: { count, turns, lives = false }, moves, own, done }, place) =>
    newCube(
      {
        count,
        turns,
        moves,
        done,
        lives,
        balls: own.balls - (done ? 1 : 0),
        view: own.view,
        sprout: sproutOf(own, done),
      },
      place,
    ),
  step: stepCube,
  draw: drawCube,
  rehearses: 0.1,
  hands: { down: downCube, move: moveCube, up: upCube, resting },
  hear(event, { tell, move, stands, remember, act }, { table, start, moves }) {
    answer(event, tell);
    if (event.what === 'stands') stands();
    if (event.what === 'looks') remember({ view: event.view });
    if (event.what === 'sprout') remember({ day: dayKey() });
    if (event.what !== 'turned') return;
    move(event.move);
    // Only a turn by hand is answered, or each reply would call for another.
    if (!start.plays || event.by !== 'hand') return;
    think(replyTo(table, event.move), (reply) => reply && act(answerWith, moves.length + 1, reply.move, reply.declines));
  },
  // A change made by hand already shows in the world, so bring is left for the others.
  show({ by, moves, own }, { act, remember }, byHand) {
    if (by === 'open') {
      act(arrive, own.stands);
      remember({ stands: false });
    } else if (!byHand) act(bring, moves);
  },
  // The first ball writes today's key, so it can't grow corners on the same day; later ones leave
  // the day as it was.
  finish({ own, kind, n }, { act, remember, tell }) {
    act(beWhole);
    // One that has grown corners waits until somebody turns it home.
    remember({ balls: own.balls + 1, stands: true, day: own.balls ? own.day : dayKey() });
    tell.best({ score: awayOf(kind, n), label: KINDS.words[kind].name });
  },
  light: (lit, { act }) => act(hintAt, lit?.turn, lit?.tiles),

  spots({ table, own, done }, place) {
    const sprout = sproutOf(own, done);
    const grown = { n: GROWN, label: 'One of the balls has grown corners. Turn it home', y: place.row.y, width: 0.5 * place.size };
    return [
      ...(done ? [] : spotsOf(place, own.view, table.cells, table.count).spots),
      ...(sprout ? [{ ...grown, x: sproutAt(place, sprout.slot) }] : []),
    ];
  },
  press(n, { act, move }, { table, own }) {
    if (n === GROWN) return act(turnSprout);
    // Only the doings are wanted, so the place may be empty. The other arguments must match those
    // in spots, or n would name another doing.
    const doing = spotsOf({} as CubePlace, own.view, table.cells, table.count).doings[n];
    if (!doing) return;
    if ('turn' in doing) move([doing.turn]);
    else act(lookRound, doing.look.axis, doing.look.quarters);
  },
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  lesson: 'Push a row of the cube, and it turns.',
  words: ({ kind, n, done, moves }) => wordsFor(kind, n, done, !moves.length, awayOf(kind, n)),
  another: 'Next cube',
  kinds: KINDS,
  follow: 'Do it for me',
};

export default function RubiksCube(game: OpenGame) {
  const turning = useHandSound(TURNING, game);
  const hard = useRef(0);
  return (
    <PuzzleGame
      game={game}
      puzzle={CUBE}
      onEvent={(event) => {
        if (event.what !== 'creaks') return;
        // Smoothed, so that single jerks don't crackle: from silence, a creak of 0.05 gives 0.4 *
        // 0.3 = 0.12, and is played at 0.042.
        hard.current = 0.6 * hard.current + 0.4 * Math.min(1, 6 * event.hard);
        turning(0.35 * hard.current);
      }}
    />
  );
}
