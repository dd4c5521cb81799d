import type { OpenGame } from '../../open';
import { type Patience, PatienceGame } from '../../shared/cards/PatienceGame';
import { type Piles, puzzleOf } from '../../shared/cards/patience';
import { clothOf, paintPlaces } from './art';
import { CLIMB, type Climb, type ClimbArt } from './climb';
import { nthDealOf } from './deals';
import { isFoggy } from './fog';
import { type Places, placesIn } from './places';
import {
  brought,
  climbed,
  gripsOf,
  hostsOf,
  isStuck,
  isWon,
  PACKED,
  rings,
  roomIn,
  SACK,
  SEEN,
  TRIPEAKS,
  tapped,
  waits,
  whyNot,
} from './rules';
import { answer, TRIPEAKS_SOUNDS } from './sounds';
import type { View } from './view';
import { climbsOf, describe, ending, newHints, tell } from './words';

type Kind = 'hidden' | 'seen' | 'packed';
const FROM = { hidden: 0, seen: SEEN, packed: PACKED };

function invites(piles: Piles, nth: number) {
  if (rings(climbed(piles)) && !isWon(piles)) return 'While the bell rings, any card fits.';
  if (isFoggy(nth) && !climbed(piles)) return 'Fog. The lantern shows\nthe cards around the last one.';
  if (roomIn(piles) && !climbed(piles)) return 'Two cards go\ninto his rucksack.';
}

/** Three hills of cards, and somebody who climbs them. */
const PATIENCE: Patience<Kind, Places, Climb, ClimbArt, View> = {
  play: TRIPEAKS.play,
  newRules: () =>
    puzzleOf<Kind>(
      TRIPEAKS,
      {
        daily: true,
        make: (kind, n, day) => FROM[kind] + nthDealOf(kind, day, n),
        // Whoever has been up there is shown all cards, and can think ahead; then he packs, and it is to be chosen what.
        kindAfter: (kind) => (kind === 'hidden' ? 'seen' : kind === 'seen' ? 'packed' : 'hidden'),
        isDone: isWon,
        hints: newHints(),
        tell,
      },
      ['hidden', 'seen', 'packed'],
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
  brought,
  waits,
  describe,
  lessons: ['Tap a card one higher or one lower\nthan the open one.', 'Each one is a step up.\nIf none fits, take one from the stock.'],
  whyNot,
  whyNotThere: (piles, [from, to]) => whyNot(piles, to === SACK ? SACK : from),
  isStuck,
  invites,
  ending,
  best: (past) => ({ score: climbsOf(past).longest }),
  kinds: {
    hidden: { name: 'Hidden cards', about: 'They turn over as you climb. It can be won.' },
    seen: { name: 'Open cards', about: 'See them all, and plan a long climb. It can be won.' },
    packed: { name: 'A rucksack', about: 'It takes two cards. The stock is short. It can be won.' },
  },
};

export default function TriPeaks(game: OpenGame) {
  return <PatienceGame game={game} patience={PATIENCE} />;
}
