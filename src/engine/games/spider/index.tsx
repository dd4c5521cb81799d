/*
 * Gathers the rules, layout, art, sounds and words of spider solitaire into one `PATIENCE` object,
 * which the component hands to the shared `PatienceGame` together with the opened game. The
 * entries that deal with a position get its piles as an argument, so the object itself keeps no
 * position.
 */
import type { OpenGame } from '../../open';
import { type Patience, PatienceGame } from '../../shared/cards/PatienceGame';
import { puzzleOf } from '../../shared/cards/patience';
import { clothOf } from './art';
import { fourSuits, nthDealOf } from './deals';
import { hasFly } from './fly';
import { newHints } from './hint';
import { type Places, placesIn } from './places';
import { brought, COLUMN_RULE, gripsOf, hostsOf, isFresh, isStuck, isWon, SPIDER, tapped, WEB, whyNot, whyNotThere } from './rules';
import { answer, SPIDER_SOUNDS } from './sounds';
import { WEAVER, type Weaver, type WeaverArt } from './weaver';
import { describe, ending, tell } from './words';

/**
 * The same three keys appear in the list given to `puzzleOf` and in `kinds` below.
 */
type Kind = 'one' | 'two' | 'four';

/** Ten columns, and a spider who weaves each complete run into her web. */
const PATIENCE: Patience<Kind, Places, Weaver, WeaverArt> = {
  play: SPIDER.play,
  // Being a function, it builds new hints with each call, so what they remember isn't shared
  // between calls.
  newRules: () =>
    puzzleOf<Kind>(
      SPIDER,
      {
        daily: true,
        // One and two suits, whose descriptions say that they can be won, come from `nthDealOf`.
        // Four suits come from `fourSuits` and are left to luck.
        make: (kind, n, day) => (kind === 'four' ? fourSuits(day, n) : nthDealOf(kind === 'one' ? 1 : 2, day, n)),
        // Whoever has woven a web of one suit is asked for two.
        kindAfter: (kind) => (kind === 'one' ? 'two' : kind),
        isDone: isWon,
        hints: newHints(),
        tell,
      },
      ['one', 'two', 'four'],
    ),
  place: placesIn,
  cloth: clothOf,
  paint: () => {}, // the hollows of the columns fade in the end
  scenery: WEAVER,
  sounds: SPIDER_SOUNDS,
  answer,
  grips: gripsOf,
  hosts: hostsOf,
  tapped,
  asked: (pile) => pile === WEB,
  brought,
  describe,
  lessons: ['The spider wants runs from king to ace.\nTap a card, and it finds the next higher one.', COLUMN_RULE],
  whyNot,
  whyNotThere,
  isStuck,
  // `isFresh` wants 50 cards in the stock and columns of six or five, so the first move or deal
  // ends the invitation.
  invites: (piles, nth) => (hasFly(nth) && isFresh(piles) ? 'A fly. Five in a row under it,\nand the spider comes.' : undefined),
  ending,
  // `past` starts with the deal itself: 121 positions are 120 moves.
  best: (past) => ({ score: past.length - 1, lower: true }),
  kinds: {
    one: { name: 'One suit', about: 'It can be won.' },
    two: { name: 'Two suits', about: 'Harder. It can be won.' },
    four: { name: 'Four suits', about: 'This one is left to luck.' },
  },
};

export default function SpiderSolitaire(game: OpenGame) {
  return <PatienceGame game={game} patience={PATIENCE} />;
}
