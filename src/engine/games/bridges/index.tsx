/*
 * Joins the rules, the moving world, the drawing and the sounds into one puzzle for the shared
 * `PuzzleGame`. Strokes by hand reach the world, whose events come back through `hear` and become
 * moves; `spots` and `press` offer the same moves as labelled places to choose. `seen` holds what
 * is passing, such as the chosen isle or the open letter, while `own` keeps the mail. `finish`
 * writes that mail, and it can be opened once the day has changed.
 */
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { type Puzzle, PuzzleGame, type PuzzleSpot } from '../../shared/puzzle/PuzzleGame';
import { type BridgesArt, drawBridges, freeBridges, paintBridges } from './art';
import { layPool, type Places } from './board';
import { BRIDGES, describe, NO_MAIL, type Own } from './game';
import { FOR_YOU, LETTERS } from './letters';
import { end, leave, newWorld, open, resting, rimOf, show, stepWorld, stroke, touch, type World } from './sim';
import { answer, BRIDGES_SOUNDS } from './sounds';
import { INK, KINDS, SEALED, WAITS, wordsFor } from './words';

/** A letter stays sealed until another day. */
const mailFor = ({ mail }: Own) => (mail && mail.day !== dayKey() ? mail : undefined);
/**
 * Isles of one pool get letters that follow each other, and the next pool starts 7 further on.
 * Isle 3 of pool 2 gets number 17, counted round the list.
 */
const letterFor = (isle: number, n: number) => LETTERS[(7 * n + isle) % LETTERS.length];

/** Isles that want so many planks. When all are joined, the postwoman comes, and the last letter is for whoever plays. */
const POOL: Puzzle<typeof BRIDGES, Places, World, BridgesArt, Own, { from?: number; letter?: string; waits?: boolean; rides?: boolean }> = {
  rules: BRIDGES,
  own: NO_MAIL,
  seen: {},
  sounds: BRIDGES_SOUNDS,
  place: (room, pool) => layPool(room, pool),
  busy: ({ pool, rim }) => ({ top: pool.y - rim, bottom: pool.y + pool.height + rim }),
  paint: (places, looks, pool) => paintBridges(places, pool, looks),
  free: freeBridges,
  make: ({ table, done, own }, places, still) => newWorld(places, table, done, mailFor(own), still),
  step: stepWorld,
  draw: drawBridges,
  end,
  rehearses: 0.2,
  hands: { down: touch, move: stroke, up: leave, resting },
  hear(event, { tell, move, stands, see, remember, say }, { own, n, seen }) {
    answer(event, tell);
    const { what } = event;
    if (what === 'laid') {
      // A new stroke puts away the letter that was being read.
      if (seen.letter) see({ letter: undefined });
      move(['lay', event.from, event.to]);
    } else if (what === 'moored') move(['moor']);
    else if (what === 'all lit') {
      stands(false);
      // From here until 'for you' comes, `spots` leaves out the sealed letter, since `rides` stays
      // set through 'waits' too.
      see({ rides: true });
    } else if (what === 'stands') stands();
    else if (what === 'waits' || what === 'for you') see({ waits: what === 'waits', rides: what === 'waits' });
    else if (what === 'reads') see({ letter: letterFor(event.isle, n) });
    else if (what === 'sealed') see({ letter: SEALED });
    else if (what === 'opened' && own.mail) {
      // Goes by the number of the letter, so the texts come in order and start again after the
      // last.
      const letter = FOR_YOU[own.mail.n % FOR_YOU.length];
      see({ letter });
      say(letter);
      // Once read, the letter is gone, and the isles can be chosen again.
      remember({ mail: undefined });
    }
  },
  show({ table: { ways, planks, moored, loose } }, { act }, byHand) {
    if (!byHand) act(show, ways, planks, moored, loose);
  },
  finish({ own, table: { isles, ways, planks } }, { remember }) {
    // Bare ways are left out. Isles 0 and 1 with two planks between them become [0, 1, 2].
    const bridges = ways.flatMap(({ a, b }, n) => (planks[n] ? [[a, b, planks[n]] as const] : []));
    // `n` takes the count from before this letter. Today's key keeps it sealed until the day
    // differs, and a second pool joined on the same day puts its own letter in this one's place.
    remember({ written: own.written + 1, mail: { day: dayKey(), n: own.written, isles: isles.map(([x, y]) => [x, y] as const), bridges } });
  },

  spots({ table, own, done, seen }, places) {
    const { x, y, cell, pool } = places;
    const mail = mailFor(own);
    if (mail) {
      const middle = { x: pool.x + pool.width / 2, y: pool.y + pool.height / 2 };
      return [{ label: 'A letter for you. On its stamp: your bridges', ...middle, width: 0.6 * pool.width }];
    }
    // Spots stand in the order of the isles, because `press` takes the index of a spot as that of
    // an isle. The sealed letter is therefore added at the end.
    const isles: PuzzleSpot[] = table.isles.map(([column, row], n) => ({
      label: done ? `Row ${row + 1}, column ${column + 1}: read the letter` : describe(table, n),
      ...{ x: x + column * cell, y: y + row * cell, width: 1.1 * cell, selected: seen.from === n },
    }));
    return done && own.mail && !seen.rides ? [...isles, { label: SEALED, ...rimOf(places), width: 48, reads: true }] : isles;
  },
  press(isle, { act, move, see, say }, { own, done, n, seen, table }) {
    // Must come first: while mail lies on the pool it is the only spot, and its index 0 would
    // otherwise pass for the first isle.
    if (mailFor(own)) return act(open);
    if (done) {
      const letter = letterFor(isle, n);
      see({ letter });
      return say(letter);
    }
    // Choosing the loose isle moors it at once, as no bridge can be laid to it before.
    if (table.loose?.[0] === isle && !table.moored) {
      move(['moor']);
      return;
    }
    if (seen.from === undefined) {
      see({ from: isle });
      return say('Now choose an isle in the same row or column.');
    }
    // The choice is dropped before the move is tried, so a refused bridge also starts afresh.
    // Choosing the same isle twice merely lets go of it.
    see({ from: undefined });
    if (seen.from !== isle && !move(['lay', seen.from, isle])) say('No bridge can go there.');
  },
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  lesson: 'Draw from isle to isle.',
  words: ({ table, done, past, n, seen }) => wordsFor(table, done, past.length - 1, n, seen.letter),
  helps: ({ seen }) => !seen.letter,
  asks: ({ seen }) => (seen.waits ? WAITS : undefined),
  another: 'New pool',
  kinds: KINDS,
};

export default function Bridges(game: OpenGame) {
  return <PuzzleGame game={game} puzzle={POOL} />;
}
