import { clamp } from '@/kit/numbers/random';
import { drawPaper } from '../../shared/cards/art';
import { rankOf, suitOf } from '../../shared/cards/deck';
import type { Scenery } from '../../shared/cards/scenery';
import type { World } from '../../shared/cards/world';
import { flyAlone } from './alone';
import { type Flock, isSettled, LIES, newFlock, stepFlock, sweepFlock } from './flock';
import { drawKings, GREETING, type Kings, newKings } from './kings';
import type { Places } from './places';
import { COLUMNS, HOMES, STOCK, TURNED } from './rules';
import { drawFlock, newWings, type Wings } from './wings';

/**
 * The end: once no card is hidden, all ruffle like starlings and wait for a finger. What it passes rises; they swing round the table once
 * and settle on their aces. Then the kings come forward.
 */
export type Starlings = {
  places: Places;
  still: boolean;
  flock?: Flock;
  /** Who is on the way home before. */
  alone?: Flock;
  /** The uppermost card of each home when they rose. */
  homes: number[];
  /** Seconds since nobody is hidden, and since the last card came home. */
  open: number;
  greeting?: number;
};
export type StarlingsArt = { wings: Wings; kings: Kings; deck: Parameters<typeof drawPaper>[1] };

/** The last card still has to lie down, and be seen. */
const BREATH = 0.5;
/** After so many wins one can draw with them before they go home. */
const ARTISTS = 3;
/** So long the kings are alone. */
const BOWS = 1.2;
/** For so many seconds they ruffle; then they lie still until somebody comes. */
const RUFFLES = 14;

const NOT_YET = 0;
const OPEN = 1;
const WON = 2;

function stateOf({ piles }: World) {
  'worklet';
  let home = 0;
  for (const pile of HOMES) home += piles[pile].length;
  if (home === 52) return WON;
  for (const column of COLUMNS) for (const card of piles[column]) if (card < 0) return NOT_YET;
  const rest = piles[STOCK].length + piles[TURNED].length;
  if (!rest) return OPEN;
  const first = piles[STOCK].length ? ~piles[STOCK][0] : piles[TURNED][0];
  return first < 52 ? OPEN : NOT_YET;
}

function gather(thing: Starlings, world: World) {
  'worklet';
  const { width, height, places, room, top, floor } = thing.places;
  const out: { card: number; x: number; y: number }[] = [];
  const homes = [-1, -1, -1, -1];
  for (const card of world.order) {
    const { x, y, pile, from, flight } = world.cards[card];
    if (pile < 0) continue;
    // Who is on the way home has not left yet; who lay there before stays.
    const lay = flight === undefined ? { x, y } : from;
    const home = places[suitOf(card)];
    if (pile < 4 && Math.abs(lay.x - home.x) < 2 && Math.abs(lay.y - home.y) < 2) {
      const suit = suitOf(card);
      if (homes[suit] < 0 || card > homes[suit]) homes[suit] = card;
    } else out.push({ card: card % 52, x: lay.x + width / 2, y: lay.y + height / 2 });
  }
  thing.homes = homes;
  thing.flock = newFlock(
    out,
    HOMES.map((pile) => ({ x: places[pile].x + width / 2, y: places[pile].y + height / 2 })),
    width,
    { width: room, top, floor },
  );
  thing.flock.draws = (world.nth ?? 0) >= ARTISTS;
  world.taken = true;
}

/** A wave of feathers that runs through those who wait. */
function ruffle({ birds, room }: Flock, seconds: number) {
  'worklet';
  for (const bird of birds) {
    if (bird.state !== LIES) continue;
    const wave = ((seconds * 0.62 - (bird.x / room.width) * 0.5 - (bird.y / room.floor) * 0.25) % 1.4) - 0.1;
    bird.wing = wave > 0 && wave < 0.36 ? 0.95 * Math.sin((Math.PI * wave) / 0.36) * Math.abs(Math.sin(wave * 40)) : 0;
  }
}

function layHome(thing: Starlings, world: World) {
  'worklet';
  for (const lying of world.cards) {
    if (lying.pile < 0) continue;
    Object.assign(lying, { ...lying.to, tilt: 0, lift: 0, flight: undefined, aloft: false, z: rankOf(lying.card) - 1 });
  }
  world.order.sort((a, b) => world.cards[a].z - world.cards[b].z);
  world.taken = false;
  thing.flock = undefined;
  thing.greeting = 0;
}

export const STARLINGS: Scenery<Places, Starlings, StarlingsArt> = {
  async paint(places, { dark, deck }) {
    return { wings: newWings(deck, dark), kings: await newKings(places, dark), deck };
  },
  free({ wings, kings }) {
    'worklet';
    wings.shadows.image.dispose();
    kings.shadow.image.dispose();
    kings.image.dispose();
  },
  make(piles, places, still) {
    const won = HOMES.every((home) => piles[home].length === 13);
    return { places, still, homes: [], open: 0, greeting: won ? GREETING : undefined };
  },
  step(thing, dt, world) {
    'worklet';
    thing.alone = thing.flock ? undefined : flyAlone(thing.places, world);
    const state = stateOf(world);
    if (state === NOT_YET || (state === OPEN && thing.greeting !== undefined)) {
      // Also after another deal, or a step back.
      thing.flock = undefined;
      thing.greeting = undefined;
      thing.open = 0;
      world.taken = false;
      if (state === NOT_YET) return false;
    }
    if (thing.greeting !== undefined) {
      if (thing.greeting >= GREETING) return false;
      const before = thing.greeting;
      thing.greeting = Math.min(GREETING, before + (world.held ? 5 * dt : dt)); // a touch hurries them
      // While they still bow, the next deal is offered.
      if (before < BOWS && thing.greeting >= BOWS) world.events.push({ what: 'stands' });
      return thing.greeting < GREETING;
    }
    if (thing.still) {
      if (state === WON) thing.greeting = BOWS - 0.01;
      return state === WON;
    }
    thing.open += dt;
    if (!thing.flock) {
      let ready = thing.open > BREATH;
      for (const lying of world.cards) {
        if (lying.pile < 0) continue;
        if (lying.flight !== undefined) ready = false;
        else if (lying.turn < 1) {
          lying.turn = Math.min(1, lying.turn + 3.4 * dt); // also who is left in the stock
          ready = false;
        }
      }
      if (!ready && state === OPEN) return true;
      gather(thing, world);
    }
    const { flock } = thing;
    if (!flock) return false;
    if (world.held) sweepFlock(flock, world.held.x, world.held.y);
    else if (state === WON && !flock.up && flock.birds.every((bird) => bird.wait < 0)) {
      const [first] = flock.birds;
      if (first) sweepFlock(flock, first.x, first.y);
    }
    if (!flock.up) ruffle(flock, thing.open);
    const waits = !flock.up && !world.held && state === OPEN;
    if (!waits || flock.birds.some((bird) => bird.wait >= 0)) stepFlock(flock, dt);
    for (const { what, card } of flock.events) {
      if (what === 'home') world.events.push({ what: 'land', card, pile: suitOf(card) });
      else world.events.push({ what: 'scene', does: 'rise', n: clamp(flock.up, 0, 52) });
    }
    flock.events = [];
    if (state === WON && isSettled(flock)) layHome(thing, world);
    return !waits || thing.open < RUFFLES;
  },
  above(canvas, { flock, alone, homes, greeting, places: { places } }, { wings, kings, deck }) {
    'worklet';
    if (alone && !flock) drawFlock(canvas, alone, wings);
    if (flock) {
      for (let suit = 0; suit < 4; suit++) if (homes[suit] >= 0) drawPaper(canvas, deck, homes[suit] % 52, places[suit].x, places[suit].y);
      drawFlock(canvas, flock, wings);
    }
    if (greeting === undefined) return;
    for (let suit = 0; suit < 4; suit++) drawPaper(canvas, deck, suit * 13 + 11, places[suit].x, places[suit].y);
    drawKings(canvas, kings, greeting);
  },
};
