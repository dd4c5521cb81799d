import type { Still } from '@/kit/canvas/still';
import type { Scenery } from '../../shared/cards/scenery';
import { CARD_HEIGHT } from '../../shared/cards/sheet';
import { sortCards, spread, type World } from '../../shared/cards/world';
import { drawHollows, drawMorning, drawWeb, freeSpider, MORNING, newSpiderArt, type SpiderArt } from './art';
import { callsHer, drawFly, type Fly, newFly, paintFly, stepFly } from './fly';
import type { Places } from './places';
import { COLUMNS, clinging, isFresh, RUNS, STOCK, WEB } from './rules';
import { fetchRun, isCalm, newSpider, point, type Spider, stepSpider, visitRun } from './spider';

/** She fetches each run and weaves it into her web. After the eighth ring, morning comes. */
export type Weaver = {
  spider: Spider;
  places: Places;
  still: boolean;
  /** How many runs are hers, also those that she has not fetched yet. */
  runs: number;
  /** How many quarters of the next ring are hers already, for a run that grows. */
  quarters: number;
  /** A run whose last cards still lie down, and the seconds since. */
  lands?: { cards: readonly number[]; x: number; y: number; dy: number; since: number };
  /** What lay in the columns before. */
  before: readonly (readonly number[])[];
  /** Where the last hint pointed. */
  meant: number;
  fly: Fly;
  /** Seconds since the web is done. */
  end?: number;
};

const LANDING = 0.42;
const RUN = 13;
/** Over whatever turns over below them. */
const ABOVE = 10_000;

/** Where a complete run lay: all its cards get to their places in it, and wait there. */
function land(thing: Weaver, world: World, run: number) {
  'worklet';
  const { places, width } = thing.places;
  const cards = world.piles[WEB].slice(run * RUN, run * RUN + RUN);
  let column = thing.before.findIndex((pile) => pile.includes(cards[0]));
  if (column < 0 || column >= STOCK) column = 0;
  const pile = thing.before[column] ?? [];
  const place = places[column];
  const under = pile.slice(0, Math.max(0, pile.indexOf(cards[0])));
  const steps = spread(place, width, [...under, ...cards]);
  const dy = (place.dy ?? 0) * (steps[steps.length - 1] - steps[steps.length - 2]);
  const y = place.y + (place.dy ?? 0) * steps[under.length];
  cards.forEach((card, n) => {
    const lying = world.cards[card];
    const at = lying.flight === undefined ? lying : lying.from;
    lying.from = { x: at.x, y: at.y, turn: at.turn, tilt: at.tilt, lift: at.lift };
    lying.to = { x: place.x, y: y + n * dy, turn: 1 };
    lying.flight = 0.001; // on its way already: its place among the others stays
    lying.heard = false;
    lying.z = ABOVE + n;
  });
  sortCards(world);
  thing.lands = { cards, x: place.x, y, dy, since: 0 };
}

/** They stay to be seen until she comes for them. */
function wait(thing: Weaver, world: World, dt: number) {
  'worklet';
  const { lands, spider } = thing;
  if (!lands) return;
  lands.since += dt;
  const ready = lands.since > LANDING;
  for (const card of lands.cards) {
    const lying = world.cards[card];
    if (ready) Object.assign(lying, { x: thing.places.places[WEB].x, y: thing.places.places[WEB].y, flight: undefined, lift: 0, tilt: 0 });
    else if (lying.flight === undefined) {
      lying.from = { ...lying.from, x: lying.x, y: lying.y, turn: 1, tilt: 0, lift: 0 };
      lying.flight = 0.001;
      lying.z = ABOVE + lands.cards.indexOf(card);
      sortCards(world);
    }
  }
  if (!ready) return;
  fetchRun(spider, { ...lands, cards: lands.cards.map((card) => card % 52) });
  thing.lands = undefined;
}

/** Three cards that cling together are worth a quarter of a ring, six are worth two, nine three. */
const quartersOf = (pile: readonly number[]) => {
  'worklet';
  return Math.min(3, Math.floor(clinging(pile) / 3));
};

/** Long before a run is complete she comes to see how it grows. */
function watchRuns(thing: Weaver, world: World) {
  'worklet';
  const { piles, cards } = world;
  const { spider, before, still, places } = thing;
  if (isFresh(piles)) {
    // Another deal, or all taken back.
    thing.fly.left = false;
    thing.quarters = 0;
    spider.ring = 0;
    if (spider.run?.cards.length === 0) Object.assign(spider, { run: undefined, does: 'sits', since: 0 });
    return;
  }
  // She looks up when a column is cleared, or a hidden card has turned.
  const cleared = COLUMNS.find((column) => before[column].length > 0 && !piles[column].length);
  if (cleared !== undefined && !still) point(spider, places.places[cleared].x + places.width / 2, places.places[cleared].y + places.width);
  if (callsHer(thing.fly, world)) {
    thing.quarters = 3;
    if (still) spider.ring = 0.75;
    else visitRun(spider, thing.fly.x, Math.min(thing.fly.y + places.width, places.floor - places.width), 0.75);
  }
  for (const column of COLUMNS) {
    const pile = piles[column];
    const quarters = quartersOf(pile);
    if (quarters <= thing.quarters || clinging(pile) <= clinging(before[column])) continue;
    thing.quarters = quarters;
    if (still) spider.ring = quarters / 4;
    else {
      const { to } = cards[pile[pile.length - 1]];
      const below = to.y + places.width * (CARD_HEIGHT / 100 + 0.45);
      visitRun(spider, to.x, Math.min(below, places.floor - places.width), quarters / 4);
    }
  }
}

/** The hint's card, and where it goes: she shows it. */
function showWay({ spider, places, meant }: Weaver, { marked, cards, layout }: World) {
  'worklet';
  const card = marked.cards.length ? marked.cards[0] : marked.piles.length === 1 && marked.piles[0] === STOCK ? -2 : -1;
  if (card !== meant && card !== -1) {
    const at = card === -2 ? layout.places[STOCK] : cards[card];
    point(spider, at.x + places.width / 2, at.y + places.width / 2);
  }
  return card;
}

export type WeaverArt = SpiderArt & { fly: Still };

export const WEAVER: Scenery<Places, Weaver, WeaverArt> = {
  paint: async ({ width }, { dark, deck, pixelRatio }) => ({ ...(await newSpiderArt(deck, dark, pixelRatio)), fly: paintFly(1.8 * width) }),
  free(art) {
    'worklet';
    freeSpider(art);
    art.fly.image.dispose();
  },
  make(piles, places, still) {
    const runs = piles[WEB].length / RUN;
    const spider = newSpider(places, runs);
    const quarters = Math.max(...COLUMNS.map((column) => quartersOf(piles[column])));
    spider.ring = quarters / 4;
    return { spider, places, still, runs, quarters, before: piles, meant: -1, fly: newFly(), end: runs === RUNS ? MORNING : undefined };
  },
  step(thing, dt, world) {
    'worklet';
    const { spider, still } = thing;
    const { piles, events } = world;
    const runs = piles[WEB].length / RUN;
    if (runs < thing.runs || (still && runs !== thing.runs)) {
      // Taken back, or dealt anew: she unravels what is not hers. With reduced motion a ring is simply there.
      if (runs > thing.runs) events.push({ what: 'scene', does: 'ring', n: runs });
      Object.assign(spider, { rings: runs, ring: 0, run: undefined, waiting: [], does: 'sits', since: 0 });
      thing.runs = runs;
      thing.quarters = 0;
      thing.lands = undefined;
      thing.end = undefined;
    }
    if (thing.runs < runs && !thing.lands) {
      land(thing, world, thing.runs++);
      thing.quarters = 0;
    } else if (piles !== thing.before && thing.runs === runs) watchRuns(thing, world);
    if (piles !== thing.before && thing.runs === runs) thing.before = piles;
    wait(thing, world, dt);
    thing.meant = showWay(thing, world);

    if (thing.end === undefined && spider.rings === RUNS && spider.does === 'sits') thing.end = still ? MORNING - 0.001 : 0;
    if (thing.end !== undefined && thing.end < MORNING) {
      const before = thing.end;
      thing.end += world.held ? 5 * dt : dt; // a touch hurries the sun
      if (before < 1.8 && thing.end >= 1.8) events.push({ what: 'scene', does: 'dew', n: 0 });
      if (thing.end >= MORNING) events.push({ what: 'stands' });
    }
    const buzzes = stepFly(thing.fly, thing.places, world, dt, still);
    if (still && !spider.points) return buzzes;
    stepSpider(spider, dt);
    for (const { what, n } of spider.events) events.push({ what: 'scene', does: what, n });
    spider.events = [];
    return buzzes || !isCalm(spider) || thing.lands !== undefined || (thing.end !== undefined && thing.end < MORNING);
  },
  below(canvas, { spider, end, places }, art) {
    'worklet';
    drawHollows(canvas, places, art, end ?? 0);
    if (end !== undefined) drawMorning(canvas, spider, art, { width: places.room, top: places.top, floor: places.floor }, end);
    else if (spider.does === 'sits') drawWeb(canvas, spider, art);
  },
  above(canvas, { spider, end, fly }, art) {
    'worklet';
    if (end === undefined && spider.does !== 'sits') drawWeb(canvas, spider, art);
    if (end === undefined) drawFly(canvas, fly, art.fly, art.over);
  },
};
