import type { OpenGame } from '../../open';
import { type Patience, PatienceGame } from '../../shared/cards/PatienceGame';
import { puzzleOf } from '../../shared/cards/patience';
import { clothOf, paintPlaces } from './art';
import { nthDealOf } from './deals';
import { newHints } from './hint';
import { type Places, placesIn } from './places';
import { brought, COLUMN_RULE, FREECELL, gripsOf, HOMES, hostsOf, isStuck, isWon, tapped, whyNot, whyNotThere } from './rules';
import { answer, FREECELL_SOUNDS } from './sounds';
import { type News, VILLAGE, type Village, type VillageArt } from './village';
import { describe, ending, isBirthday, isFirst, mostWaiting, tell, tiredOf } from './words';

/** Eight columns that all lie open, and a red shelf where four may wait. Whoever waits for long falls asleep. */
const PATIENCE: Patience<'deal', Places, Village, VillageArt, News> = {
  play: FREECELL.play,
  newRules: () => puzzleOf(FREECELL, { daily: true, make: (_, n, day) => nthDealOf(day, n), isDone: isWon, hints: newHints(), tell }),
  place: placesIn,
  cloth: clothOf,
  paint: paintPlaces,
  scenery: VILLAGE,
  sounds: FREECELL_SOUNDS,
  answer,
  grips: gripsOf,
  hosts: hostsOf,
  tapped,
  brought,
  tired: tiredOf,
  describe,
  lessons: ['All cards go home, the aces first.\nTap one, and it finds its place.', COLUMN_RULE],
  whyNot,
  whyNotThere,
  isStuck,
  invites: (piles, nth) =>
    isBirthday(nth) && HOMES.every((home) => !piles[home].length)
      ? 'It is the 7 of hearts’ birthday.\nBring it home before the other 7s.'
      : undefined,
  fulfils: (past, nth) => isBirthday(nth) && isFirst(past),
  ending,
  best: (past) => ({ score: mostWaiting(past), lower: true }),
  kinds: { deal: { name: 'New deal', about: 'It can be won.' } },
};

export default function FreeCell(game: OpenGame) {
  return <PatienceGame game={game} patience={PATIENCE} />;
}
