/*
 * Ties the pyramid's rules, places, pictures, sounds and words together into one patience and
 * hands it to the shared card game, which draws and drives it. What little is decided here
 * concerns the three kinds: a deal's number carries its kind, so the rules can read from the
 * number alone how a deal is laid out and which deck it uses.
 */
import { artPictures } from '@/generated/pictures';
import type { OpenGame } from '../../open';
import { type Patience, PatienceGame } from '../../shared/cards/PatienceGame';
import { isCircling, puzzleOf } from '../../shared/cards/patience';
import { type ChamberArt, clothOf, paintPlaces } from './art';
import { CHAMBER, type Chamber } from './chamber';
import { nthDealOf } from './deals';
import type { Kings } from './king';
import { type Places, placesIn } from './places';
import { brought, DARK, FOURTEEN, fits, isFree, isStuck, isWon, PYRAMID, STOCK, TURNED, tapped, whyNot, whyNotThere } from './rules';
import { answer, PYRAMID_SOUNDS } from './sounds';
import { describe, ending, invites, newHints, roundsOf, tell } from './words';

const STOCK_RULE = 'Rest a finger on the stock,\nand it turns until something fits.';

type Kind = 'bright' | 'dark' | 'fourteen';
/**
 * Offsets that set the kinds apart within one number. Deal 7 of a day's list becomes 7, 100007 or
 * 200007, and since the rules shuffle by the number modulo `DARK`, all three would lie in the same
 * order. What `nthDealOf` gives must therefore stay below 100000, or it would run into the next
 * kind.
 */
const FROM = { bright: 0, dark: DARK, fourteen: FOURTEEN };
/** Fourteen is for those who choose it: whoever comes for thirteen gets thirteen. */
const NEXT = { bright: 'dark', dark: 'bright', fourteen: 'fourteen' } as const;

/** Slabs of stone, two of which make thirteen, and a very small king behind them. */
const PATIENCE: Patience<Kind, Places, Chamber, ChamberArt, Kings> = {
  play: PYRAMID.play,
  // A function, so that each call gets a hint finder of its own.
  newRules: () =>
    puzzleOf<Kind>(
      PYRAMID,
      {
        daily: true,
        make: (kind, n, day) => FROM[kind] + nthDealOf(kind, day, n),
        kindAfter: (kind) => NEXT[kind],
        isDone: isWon,
        hints: newHints(),
        tell,
      },
      ['bright', 'dark', 'fourteen'],
    ),
  place: placesIn,
  cloth: clothOf,
  sheet: artPictures['pyramid-slabs'],
  paint: paintPlaces,
  scenery: CHAMBER,
  sounds: PYRAMID_SOUNDS,
  answer,
  grips: (piles) => piles.map((pile) => pile.length), // stone is not lifted
  hosts: () => [],
  tapped,
  waits: (piles, pile) => pile !== STOCK && isFree(piles, pile),
  fits,
  brought,
  describe,
  lessons: [
    'Two that make 13 can go.\nTap one, then the other.',
    'A 13 goes alone. If nothing fits,\nturn one from the stock.',
    STOCK_RULE,
  ],
  whyNot,
  whyNotThere,
  isStuck,
  circles: (past) => isCircling(past, STOCK, TURNED),
  invites,
  ending,
  // Fewer rounds are better, hence `lower`.
  best: (past) => ({ score: roundsOf(past), lower: true }),
  kinds: {
    bright: { name: 'By day', about: 'All stones can be read. It can be won.' },
    fourteen: { name: 'Fourteen', about: 'Two make 14, and nobody goes alone. It can be won.' },
    dark: { name: 'By night', about: 'Only free stones show what they are. It can be won.' },
  },
};

export default function Pyramid(game: OpenGame) {
  return <PatienceGame game={game} patience={PATIENCE} />;
}
