import type { OpenGame } from '../../open';
import { type Patience, PatienceGame } from '../../shared/cards/PatienceGame';
import { isCircling, puzzleOf } from '../../shared/cards/patience';
import { clothOf, paintPlaces } from './art';
import { nthDealOf } from './deals';
import { isStuck, newHints } from './hint';
import { type Places, placesIn } from './places';
import {
  brought,
  COLUMN_RULE,
  gripsOf,
  hostsOf,
  isOpen,
  isWon,
  KLONDIKE,
  STOCK,
  THREES,
  TURNED,
  tapped,
  whyNot,
  whyNotThere,
} from './rules';
import { answer, KLONDIKE_SOUNDS } from './sounds';
import { STARLINGS, type Starlings, type StarlingsArt } from './starlings';
import { describe, ending, movesOf, tell, tiredOf } from './words';

type Kind = 'one' | 'three';

/** Seven columns, and what hides in them. Once nobody is hidden, all cards fly home like starlings. */
const PATIENCE: Patience<Kind, Places, Starlings, StarlingsArt> = {
  play: KLONDIKE.play,
  newRules: () =>
    puzzleOf<Kind>(
      KLONDIKE,
      {
        daily: true,
        make: (kind, n, day) => (kind === 'three' ? THREES : 0) + nthDealOf(day, n),
        isDone: isWon,
        hints: newHints(),
        tell: (before, move, after) => tell(before, move, after),
      },
      ['one', 'three'],
    ),
  place: placesIn,
  cloth: clothOf,
  paint: paintPlaces,
  scenery: STARLINGS,
  sounds: KLONDIKE_SOUNDS,
  answer,
  grips: gripsOf,
  hosts: hostsOf,
  tapped,
  fits: (piles) => hostsOf(piles, TURNED, 1).length > 0,
  brought,
  tired: tiredOf,
  describe,
  lessons: [
    'All cards go home, the aces first.\nTap one, and it finds its place.',
    COLUMN_RULE,
    'Rest a finger on the stock,\nand it turns until something fits.',
  ],
  whyNot,
  whyNotThere,
  isStuck,
  circles: (past) => isCircling(past, STOCK, TURNED),
  invites: (piles, nth) =>
    isOpen(piles) ? (nth < 3 ? 'All cards are face up:\nstroke them home.' : 'Stroke them, then draw\nin the sky with them.') : undefined,
  ending,
  best: (past) => ({ score: movesOf(past), lower: true }),
  kinds: {
    one: { name: 'One card at a time', about: 'It can be won.' },
    three: { name: 'Three at a time', about: 'Harder. Not every deal can be won.' },
  },
};

export default function Klondike(game: OpenGame) {
  return <PatienceGame game={game} patience={PATIENCE} />;
}
