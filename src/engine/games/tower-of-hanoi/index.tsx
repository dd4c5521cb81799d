import { useEffect, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { type Playing, type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { drawHanoi, freeHanoi, type HanoiArt, paintHanoi } from './art';
import { countOf, describe, HANOI, MOST_RINGLETS, NOTHING_YET, type Own, togetherOn } from './game';
import type { Grip } from './grips';
import { PEG, SPACE, THICK, UPRIGHT } from './looks';
import { type Place, pegX, placeHanoi } from './places';
import { arrive, choose, hands, lay, nudge, SHELF, stepHanoi, wear } from './sim';
import { answer, HANOI_SOUNDS } from './sounds';
import { INK, TOWERS, wordsFor } from './words';
import { type Hanoi, newHanoi, RINGLET_LIES } from './world';

/** What was chosen by a tap, and whether a finger has stood where the peg is missing. */
type Seen = { from?: number; rings?: number; stoodIn: boolean };

const hasRinglet = ({ day, ringlets }: Own) => day !== undefined && day !== dayKey() && ringlets < MOST_RINGLETS;

/** A tower that wants to go over to the last peg. Once it has, it knows the way. */
const TOWER: Puzzle<typeof HANOI, Place, Hanoi, HanoiArt, Own, Seen> = {
  rules: HANOI,
  own: NOTHING_YET,
  seen: { stoodIn: false },
  sounds: HANOI_SOUNDS,
  place: placeHanoi,
  paint: (place, { dark }, { gap }) => paintHanoi(place, dark, gap),
  artOf: ({ gap }) => (gap ? 'finger' : 'pegs'),
  free: freeHanoi,
  make({ table, done, own, by, moves }, place, still) {
    const world = newHanoi(place, table);
    world.stood = done;
    world.shelf = [...own.towers];
    world.worn = own.ringlets;
    if (hasRinglet(own)) world.ringlet = { finger: -1, ...RINGLET_LIES };
    if (!moves.length && !still) {
      world.greets = table.knows > 1 && togetherOn(table, 0) > 1;
      if (by === 'open') arrive(world);
      if (world.gap) world.gap.glimmers = 4.8;
    }
    return world;
  },
  step: stepHanoi,
  draw: drawHanoi,
  hands,
  hear(event, { tell, move, stands, see, remember, say }, { done, table, own }) {
    answer(event, tell);
    const grip = (): Grip => ('from' in event && 'to' in event ? [event.from, event.to, event.rings] : [0, 0, 0]);
    // A tower on its way counts as there, so that a step back calls it home; but the last way has to be seen to its end.
    if (event.what === 'sets-out' && table.pegs[2].length + event.rings < countOf(table)) move(grip());
    if (event.what === 'moved' && !done) move(grip());
    if (event.what === 'refused') say(event.bare ? 'No peg there. It comes back.' : 'There is a smaller ring. It comes back.');
    if (event.what === 'picked') see({ from: event.from, rings: event.rings });
    if (event.what === 'finger') see({ stoodIn: true });
    if (event.what === 'ringlet') remember({ ringlets: own.ringlets + 1, day: dayKey() });
    if (event.what === 'over') stands();
  },
  show({ table, by }, { act }, byHand) {
    if (!byHand && by !== 'open') act(lay, table.pegs);
  },
  finish({ table, own }, { remember, tell }) {
    const rings = countOf(table);
    remember({ towers: [...own.towers, rings].slice(-SHELF), day: own.day ?? dayKey() });
    tell.best({ score: rings + own.ringlets });
  },

  spots({ table, done, seen, own }, { x, y, size }) {
    if (done) return [];
    const high = PEG.high * UPRIGHT * size;
    const wide = SPACE * size;
    const put = seen.from !== undefined;
    const pegs = table.pegs.map((_, peg) => ({
      n: peg,
      label: `${describe(table, peg)}${put && peg !== seen.from ? '. Put it here' : ''}`,
      selected: seen.from === peg,
      x: x + size * pegX(peg),
      y: y - high / 2,
      width: wide,
      height: high,
    }));
    const towers = table.pegs.flatMap((_, peg) => {
      const rings = put ? 0 : togetherOn(table, peg);
      const middle = (table.pegs[peg].length - rings / 2) * THICK * UPRIGHT * size;
      return rings
        ? [{ n: 3 + peg, label: `The upper ${rings} together`, x: x + size * pegX(peg), y: y - middle, width: wide, height: 44 }]
        : [];
    });
    const ringlet = { n: 6, label: 'A small brass ring. Put it on top', x: x + size * RINGLET_LIES.x, width: 44 };
    return [...pegs, ...towers, ...(hasRinglet(own) ? [{ ...ringlet, y: y - size * UPRIGHT * RINGLET_LIES.high }] : [])];
  },
  press(n, { act }, { table }) {
    if (n === 6) act(wear);
    else act(choose, n % 3, n < 3 ? 1 : togetherOn(table, n - 3));
  },
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  lesson: '',
  words: ({ table, done, kind, moves, seen }) => wordsFor(table, done, kind, seen.stoodIn || moves.length > 0),
  another: 'New tower',
  kinds: TOWERS,
};

/** After so many seconds without a touch one sees what could go next: soon in the first tower, late in all others. */
const NUDGES = [5, 13, 25];

function Waiting({ act, touched }: Pick<Playing<Grip, Hanoi>, 'act'> & { touched: number }) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: each touch begins it anew
  useEffect(() => {
    const timers = NUDGES.map((seconds, n) => setTimeout(() => act(nudge, n === NUDGES.length - 1), 1000 * seconds));
    return () => timers.forEach(clearTimeout);
  }, [act, touched]);
  return null;
}

export default function TowerOfHanoi(game: OpenGame) {
  const [touched, setTouched] = useState(0);
  return (
    <PuzzleGame
      game={game}
      puzzle={TOWER}
      onEvent={({ what }) => {
        if (what === 'moved' || what === 'lifted' || what === 'finger') setTouched((n) => n + 1);
      }}
    >
      {({ act }) => <Waiting act={act} touched={touched} />}
    </PuzzleGame>
  );
}
