import type { OpenGame } from '../../open';
import { type Patience, PatienceGame } from '../../shared/cards/PatienceGame';
import { puzzleOf } from '../../shared/cards/patience';
import { clothOf, paintPlaces } from './art';
import { CLIMB, type Climb, type ClimbArt } from './climb';
import { nthDealOf } from './deals';
import { type Places, placesIn } from './places';
import { climbed, gripsOf, hostsOf, isStuck, isWon, OPEN, rings, SEEN, TRIPEAKS, tapped, whyNot } from './rules';
import { answer, TRIPEAKS_SOUNDS } from './sounds';
import type { View } from './view';
import { climbsOf, describe, ending, newHints, tell } from './words';

type Kind = 'hidden' | 'seen';

/** Three hills of cards, and somebody who climbs them. */
const PATIENCE: Patience<Kind, Places, Climb, ClimbArt, View> = {
  play: TRIPEAKS.play,
  newRules: () =>
    puzzleOf<Kind>(
      TRIPEAKS,
      {
        daily: true,
        make: (kind, n, day) => (kind === 'seen' ? SEEN : 0) + nthDealOf(kind, day, n),
        // Whoever has been up there is shown all cards, and can think ahead.
        kindAfter: (kind) => (kind === 'hidden' ? 'seen' : 'hidden'),
        isDone: isWon,
        hints: newHints(),
        tell,
      },
      ['hidden', 'seen'],
    ),
  place: placesIn,
  cloth: clothOf,
  paint: paintPlaces,
  scenery: CLIMB,
  sounds: TRIPEAKS_SOUNDS,
  answer,
  grips: gripsOf,
  hosts: hostsOf,
  tapped,
  brought: (piles, from, to) => (to === OPEN ? tapped(piles, from) : undefined),
  describe,
  lessons: ['Tap a card one higher or one lower\nthan the open one.', 'Each one is a step up.\nIf none fits, take one from the stock.'],
  whyNot,
  isStuck,
  invites: (piles) => (rings(climbed(piles)) && !isWon(piles) ? 'While the bell rings, any card fits.' : undefined),
  ending,
  best: (past) => ({ score: climbsOf(past).longest }),
  kinds: {
    hidden: { name: 'Hidden cards', about: 'They turn over as you climb. It can be won.' },
    seen: { name: 'Open cards', about: 'See them all, and plan a long climb. It can be won.' },
  },
};

export default function TriPeaks(game: OpenGame) {
  return <PatienceGame game={game} patience={PATIENCE} />;
}
