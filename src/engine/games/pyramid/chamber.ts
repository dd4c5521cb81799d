import type { Scenery } from '../../shared/cards/scenery';
import type { World } from '../../shared/cards/world';
import { type ChamberArt, drawGrating, drawProcession, drawWall, freeChamber, newChamberArt, PROCESSION } from './art';
import { type Grating, grateSlab, isQuiet, newGrating, stepGrating, touchSlab } from './grate';
import { areTwo, drawKings, type Kings, kingOf, newKingArt, OPENING } from './king';
import { drawPeer, HEARS, newPeer, type Peer, stepPeer } from './peer';
import type { Places } from './places';
import { SLABS, STOCK, TURNED } from './rules';

/** Slabs that grate aside, and who sits behind them. */
export type Chamber = {
  grating: Grating;
  places: Places;
  still: boolean;
  /** What lay there when it last looked. */
  piles: World['piles'];
  /** Whether a finger has already been noticed. */
  touched: boolean;
  /** Rows whose last slab is gone, and the seconds since: what is painted there moves on once. */
  wakes: { row: number; since: number }[];
  /** Who looks out of the uppermost row that is bare. */
  peer: Peer;
  /** Seconds since the last slab fell. */
  open?: number;
  /** Whether two of them sit in there. */
  two: boolean;
};

const ROWS = 7;
/** A row wakes once its last slab has fallen. */
const FALLING = 0.9;

/** So long he looks about. */
const AWAKE = 9;

const isOpen = (piles: World['piles']) => {
  'worklet';
  for (let slab = 0; slab < SLABS; slab++) if (piles[slab].length) return false;
  return true;
};

/** Whether all slabs of a row are gone. */
function isBare(piles: World['piles'], row: number) {
  'worklet';
  const first = (row * (row + 1)) / 2;
  for (let slab = first; slab <= first + row; slab++) if (piles[slab].length) return false;
  return true;
}

/** Out of which row somebody looks: 0 is none. */
function peersFrom(piles: World['piles']) {
  'worklet';
  for (let row = 1; row <= HEARS; row++) if (isBare(piles, row)) return row;
  return 0;
}

/** What is gone since then grates aside: the left one to the left, the right one to the right. */
function follow(thing: Chamber, world: World) {
  'worklet';
  const { places, grating, still } = thing;
  const before = thing.piles;
  thing.piles = world.piles;
  const gone: { card: number; x: number; y: number }[] = [];
  for (let pile = 0; pile < before.length; pile++) {
    const value = before[pile][before[pile].length - 1];
    if (pile === STOCK || value === undefined || value < 0) continue;
    const lying = world.cards[value];
    if (lying.pile >= 0) continue;
    gone.push({ card: value, x: places.places[pile].x, y: places.places[pile].y });
    Object.assign(lying, { ...places.deck, turn: 0, lift: 0, tilt: 0, flight: undefined });
  }
  thing.wakes = thing.wakes.filter(({ row }) => {
    'worklet';
    return isBare(world.piles, row);
  });
  if (gone.length > 2 || still) return; // dealt anew
  for (let row = 1; row < ROWS; row++) {
    if (!isBare(world.piles, row) || isBare(before, row)) continue;
    thing.wakes.push({ row, since: -FALLING });
  }
  gone.sort((one, other) => one.x - other.x);
  gone.forEach(({ card, x, y }, n) => {
    const way = gone.length === 2 ? (n ? 1 : -1) : x + places.width / 2 < places.room / 2 ? -1 : 1;
    grateSlab(grating, card, x, y, way);
  });
}

export const CHAMBER: Scenery<Places, Chamber, ChamberArt, Kings> = {
  paint: (places, looks) => newChamberArt(places, looks),
  free: freeChamber,
  later: {
    paint: (places, { dark }, deal) => Promise.all([newKingArt(places, kingOf(deal), dark), newKingArt(places, kingOf(deal + 2), dark)]),
    free(kings) {
      'worklet';
      for (const { still, shadow } of kings) {
        still.image.dispose();
        shadow.image.dispose();
      }
    },
  },
  make: (piles, places, still) => ({
    grating: newGrating(places.width, places.deck.y),
    places,
    still,
    piles,
    touched: false,
    wakes: [],
    peer: newPeer(peersFrom(piles)),
    open: isOpen(piles) ? AWAKE : undefined,
    two: false,
  }),
  step(thing, dt, world) {
    'worklet';
    const { grating, still } = thing;
    thing.two = areTwo(world.nth ?? 0);
    if (world.piles !== thing.piles) {
      follow(thing, world);
      if (!isOpen(world.piles)) thing.open = undefined;
    }
    const { held } = world;
    if (held && !thing.touched && held.index >= 0 && held.pile < SLABS && !still) {
      const { x, y } = thing.places.places[held.pile];
      touchSlab(grating, x, y);
    }
    thing.touched = held !== undefined;
    stepGrating(grating, dt);
    for (const { what, strength } of grating.events) world.events.push({ what: 'scene', does: what, n: strength });
    grating.events = [];
    for (const wake of thing.wakes) {
      if (wake.since < 0 && wake.since + dt >= 0) world.events.push({ what: 'scene', does: 'wake', n: ROWS - wake.row });
      wake.since += dt;
    }
    if (thing.wakes.length && thing.wakes[0].since > PROCESSION) thing.wakes.shift();
    if (thing.open === undefined && isQuiet(grating) && isOpen(world.piles)) {
      thing.open = still ? OPENING - 0.01 : 0;
      world.events.push({ what: 'scene', does: 'open', n: 1 });
    }
    const { places, width } = thing.places;
    const looks = places[held?.pile ?? TURNED];
    const hid = thing.peer.since < 0;
    const peers = stepPeer(thing.peer, thing.places, peersFrom(world.piles), { x: looks.x + width / 2, y: looks.y + width / 2 }, dt, still);
    if (hid && thing.peer.since >= 0) world.events.push({ what: 'scene', does: 'peer', n: 1 });
    if (thing.open === undefined || thing.open >= AWAKE) return !isQuiet(grating) || thing.wakes.length > 0 || peers;
    const before = thing.open;
    thing.open += held && before < OPENING ? 4 * dt : dt; // a touch hurries it
    if (before < OPENING && thing.open >= OPENING) {
      world.events.push({ what: 'stands' });
      if (still) thing.open = AWAKE;
    }
    return thing.open < AWAKE;
  },
  below(canvas, { wakes, places, peer, open }, art) {
    'worklet';
    drawWall(canvas, art);
    for (const { row, since } of wakes) if (since > 0) drawProcession(canvas, places, art, row, since);
    if (open === undefined) drawPeer(canvas, places, peer, art.peer);
  },
  above(canvas, { grating, open, two }, art, kings) {
    'worklet';
    drawGrating(canvas, grating, art);
    if (open !== undefined && kings) drawKings(canvas, kings, two, open);
  },
};
