import { swing } from '@/kit/numbers/motion';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { disturb, dogRests, isOnDog, SHAKES, stepDog, strokeDog, TOSSES } from './dog';
import { BONE, CHEWED } from './looks';
import { isOn } from './pile';
import { PLACES, type Table as Rules } from './rules';
import { bedOf, HICCUPS, homeOf, markCovered, newDog, type Table, type Tile, TOO_SOON } from './world';

const STEP = 1 / 120;
/** Seconds that three alike lean together, until they click and are gone over the back of the shelf. */
export const CLICKS = 0.34;
const GONE = 1.0;

/** What lies on a tile. */
function coversOf({ tiles, dog }: Table, tile: number) {
  'worklet';
  const below = tiles[tile];
  const held = dog.paw && dog.paw.tile === tile && dog.paw.off < 0.6;
  return { by: tiles.filter((other) => other.where === 'pile' && isOn(other, below)), held };
}

export function isFree(world: Table, tile: number) {
  'worklet';
  const { by, held } = coversOf(world, tile);
  return !by.length && !held;
}

function tileAt({ tiles, place }: Table, x: number, y: number) {
  'worklet';
  const half = 0.53 * place.side;
  for (let n = tiles.length - 1; n >= 0; n--) {
    const { where, px, py } = tiles[n];
    if ((where === 'pile' || where === 'shelf') && Math.abs(px.at - x) < half && Math.abs(py.at - y) < half + 3) return n;
  }
  return -1;
}

function touchTable(world: Table, finger: number, x: number, y: number) {
  'worklet';
  const { tiles, dog, place, events } = world;
  if (world.hand) return;
  dog.watched = Math.max(dog.watched, 25);
  if (dog.wakes !== undefined) {
    if (dog.wakes < SHAKES || !isOnDog(bedOf(world), x, y)) return;
    dog.pat.speed += x < place.x ? -6 : 6;
    world.hand = { finger, tile: -1, fromX: x, fromY: y, x, y, since: 0 };
    events.push({ what: 'pat' });
    return;
  }
  const tile = tileAt(world, x, y);
  const hand = { finger, tile, fromX: x, fromY: y, x, y, since: 0 };
  if (tile < 0) {
    if (isOnDog(bedOf(world), x, y)) world.hand = hand;
    return;
  }
  const { where, tilt } = tiles[tile];
  const { by, held } = coversOf(world, tile);
  if (where === 'pile' && (by.length || held || world.kicks.includes(tile))) {
    // it strains, and so do those that lie on it: they are the reason
    tilt.speed += x < tiles[tile].px.at ? -3 : 3;
    tiles[tile].up.speed += 1.2;
    for (const other of by) {
      other.up.speed += 3.4;
      other.tilt.speed += 4 * Math.sign(other.px.at - tiles[tile].px.at + 0.1);
      other.tells = 1;
    }
    if (held && dog.paw) dog.paw.presses.speed += 9;
    events.push({ what: held ? 'held' : 'covered' });
    disturb(world, held ? 1 : 0.6);
    return;
  }
  if (where === 'pile') tiles[tile].where = 'held';
  world.hand = hand;
  events.push({ what: 'lifted' });
}

function moveTable(world: Table, finger: number, x: number, y: number) {
  'worklet';
  const { hand, place } = world;
  if (hand?.finger !== finger) return;
  if (hand.tile < 0) strokeDog(world, Math.hypot(x - hand.x, y - hand.y), place.unit);
  hand.x = x;
  hand.y = y;
}

function fly(tile: Tile, to: NonNullable<Tile['flight']>['to'], seconds: number, high: number, spin: number) {
  'worklet';
  tile.flight = { x: tile.px.at, y: tile.py.at, far: 0, seconds, high, spin, to };
  tile.where = 'flies';
}

const isLeaving = ({ leaving, trio }: Table, tile: number) => {
  'worklet';
  return trio?.tiles.includes(tile) || leaving.some((three) => three.includes(tile));
};

/** Beside those that are alike, or at the end. */
function takePlace(world: Table, tile: number) {
  'worklet';
  const { shelf, tiles } = world;
  let at = shelf.length;
  for (let n = 0; n < shelf.length; n++) if (tiles[shelf[n]].kind === tiles[tile].kind && !isLeaving(world, shelf[n])) at = n + 1;
  shelf.splice(at, 0, tile);
}

/** Three go together: they leave the shelf as soon as all of them lie there. */
export function clear(world: Table, three: readonly number[], kinds: readonly number[]) {
  'worklet';
  if (three.length) world.leaving.push(three);
  for (let n = 0; n < kinds.length; n++) world.tiles[n].kind = kinds[n];
}

/** As soon as the bones click he will run in his dream, and these lie on his legs. */
export function letKick(world: Table, kicked: readonly number[]) {
  'worklet';
  world.kicks = kicked;
}

function kickOff(world: Table) {
  'worklet';
  world.dog.runs = 1.8;
  world.kicks.forEach((at, n) => {
    const tile = world.tiles[at];
    if (tile.where === 'pile') fly(tile, 'away', 0.9 + 0.12 * n, 1.6, n % 2 ? 9 : -9);
  });
  world.kicks = [];
}

type Lying = Pick<Rules, 'homes' | 'at' | 'where' | 'shelf' | 'kinds'>;

/** Lets the tiles fly to where they lie after a step back, after a hint or a hiccup. `left` have just found each other. */
export function lay(world: Table, { homes, at, where, shelf, kinds }: Lying, left: readonly number[], kicked: readonly number[]) {
  'worklet';
  const { tiles } = world;
  world.hand = undefined;
  world.trio = undefined;
  world.leaving = [];
  world.kicks = kicked;
  world.shelf = [...shelf, ...left];
  for (let n = 0; n < where.length; n++) {
    const tile = tiles[n];
    const home = homes[at[n]];
    const moved = home.x !== tile.x || home.y !== tile.y || home.z !== tile.z;
    tile.x = home.x;
    tile.y = home.y;
    tile.z = home.z;
    tile.kind = kinds[n];
    const to = left.includes(n) ? 'shelf' : where[n];
    if (to === 'gone' && !kicked.includes(n)) tile.where = tile.flight?.to === 'away' ? tile.where : 'gone';
    else if (to !== 'gone' && (tile.where !== to || moved || tile.flight)) fly(tile, to, 0.45, 1.2, 0);
  }
  if (left.length) world.leaving.push(left);
}

function leaveTable(world: Table, finger: number) {
  'worklet';
  const { hand, tiles, shelf, place, events } = world;
  if (hand?.finger !== finger) return;
  world.hand = undefined;
  const tile = tiles[hand.tile];
  if (!tile) return;
  const far = Math.hypot(hand.x - hand.fromX, hand.y - hand.fromY);
  if (tile.where === 'shelf') {
    // it may go back to where it was
    if (far > place.side || isLeaving(world, hand.tile) || hand.tile === tiles.length - 1) return;
    shelf.splice(shelf.indexOf(hand.tile), 1);
    fly(tile, 'pile', 0.42, 1.3, 0);
    events.push({ what: 'back', tile: hand.tile });
    return;
  }
  if (tile.where !== 'held') return;
  // a slow hand lays it down, a quick one throws it
  const gentle = smoothstep(0.16, 0.5, hand.since);
  if (far > 0.4 * place.side && hand.y < place.shelf.y - 1.1 * place.side) {
    fly(tile, 'pile', 0.3, 0.4, 0);
    return;
  }
  const seconds = 0.36 + 0.3 * gentle;
  const spin = (1 - gentle) * (tile.px.at < place.x ? 1 : -1);
  if (shelf.filter((n) => !isLeaving(world, n)).length >= PLACES) {
    fly(tile, 'slips', seconds, 1.6, spin);
    return;
  }
  takePlace(world, hand.tile);
  fly(tile, 'shelf', seconds, 1.9 - 1.2 * gentle, spin);
  events.push({ what: 'takes', tile: hand.tile });
}

/** As a tap does it, for whoever can't see it. */
export function choose(world: Table, n: number) {
  'worklet';
  const { px, py } = world.tiles[n];
  touchTable(world, -1, px.at, py.at);
  leaveTable(world, -1);
}

/** A warm hand, for whoever can't lay it on him. */
export function soothe(world: Table) {
  'worklet';
  if (world.how === 'paw') {
    world.dog.bliss = 1;
    world.events.push({ what: 'lets go' });
  }
  if (world.hiccup < 0) return;
  world.hiccup = -1;
  world.events.push({ what: 'calm' });
}

function land(world: Table, tile: Tile, n: number) {
  'worklet';
  const { events, shelf, tiles } = world;
  const { flight } = tile;
  if (!flight) return;
  const hard = clamp(flight.high / 1.9, 0.2, 1);
  tile.flight = undefined;
  tile.px.speed = 0;
  tile.py.speed = 0;
  if (flight.to === 'slips') {
    // no place is left: they all lean away, and it slips off again
    shelf.forEach((other, nth) => {
      tiles[other].tilt.speed += 5 * (hash01(nth) - 0.3);
    });
    events.push({ what: 'full' });
    fly(tile, 'pile', 0.5, 0.9, 0.5);
    return;
  }
  if (flight.to === 'away') {
    tile.where = 'gone';
    return;
  }
  tile.where = flight.to;
  tile.up.speed = -2.4 * hard;
  if (flight.to === 'pile') return;
  const at = shelf.indexOf(n);
  for (const beside of [at - 1, at + 1]) {
    const other = tiles[shelf[beside]];
    if (other?.where !== 'shelf') continue;
    other.up.speed += 2 * hard;
    other.tilt.speed += 3.4 * hard * (beside - at);
  }
  events.push({ what: 'lands', nth: at, hard });
  if (hard > 0.7) disturb(world, 0.45 * hard);
}

function stepFlight(world: Table, tile: Tile, n: number, dt: number) {
  'worklet';
  const { place, shelf } = world;
  const { flight } = tile;
  if (!flight) return;
  flight.far = Math.min(1, flight.far + dt / flight.seconds);
  const t = flight.far;
  const home = homeOf(place, tile);
  const slot = flight.to === 'slips' ? PLACES - 1 : shelf.indexOf(n);
  const away = flight.to === 'away';
  const toX = away
    ? (flight.x < place.x ? -1.5 : 1.5) * place.side + (flight.x < place.x ? 0 : place.width)
    : flight.to === 'pile'
      ? home.x
      : place.shelf.x + slot * place.shelf.pitch;
  const toY = away ? flight.y - place.side : flight.to === 'pile' ? home.y : place.shelf.y - (flight.to === 'slips' ? 0.3 * place.side : 0);
  const eased = t * (1.6 - 0.6 * t);
  tile.px.at = flight.x + (toX - flight.x) * eased;
  tile.py.at = flight.y + (toY - flight.y) * eased;
  tile.up.at = 4 * flight.high * t * (1 - t) + 0.34 * (1 - t);
  // a whole turn, if it comes out of somebody's fur
  tile.tilt.at = Math.abs(flight.spin) > 1 ? flight.spin * (1 - t) : 0.5 * flight.spin * Math.sin(Math.PI * t);
  if (t === 1) land(world, tile, n);
}

function stepTile(world: Table, tile: Tile, n: number, dt: number) {
  'worklet';
  const { place, hand, shelf } = world;
  tile.tells = Math.max(0, tile.tells - 1.4 * dt);
  if (tile.where === 'flies') stepFlight(world, tile, n, dt);
  else if (tile.where === 'held' && hand) {
    const far = Math.hypot(hand.x - hand.fromX, hand.y - hand.fromY);
    const home = homeOf(place, tile);
    const follows = smoothstep(3, 12, far);
    swing(tile.px, home.x + (hand.x - hand.fromX) * follows, dt, 40, 0.85);
    swing(tile.py, home.y + (hand.y - hand.fromY) * follows, dt, 40, 0.85);
    swing(tile.up, 0.34, dt, 24, 0.6);
    swing(tile.tilt, clamp(0.0009 * tile.px.speed, -0.3, 0.3), dt, 20, 0.6);
  } else if (tile.where === 'shelf') {
    swing(tile.px, place.shelf.x + shelf.indexOf(n) * place.shelf.pitch, dt, 20, 0.8);
    swing(tile.py, place.shelf.y, dt, 24, 0.8);
    swing(tile.up, 0, dt, 30, 0.34);
    swing(tile.tilt, 0, dt, 24, 0.25);
  } else if (tile.where === 'pile') {
    const home = homeOf(place, tile);
    tile.px.at = home.x;
    tile.py.at = home.y;
    if (tile.up.at || tile.up.speed) swing(tile.up, 0, dt, 26, 0.28);
    if (tile.tilt.at || tile.tilt.speed) swing(tile.tilt, 0, dt, 26, 0.2);
  }
}

/** Three alike lean together, click, and leap over the back of the shelf. */
function stepTrio(world: Table, dt: number) {
  'worklet';
  const { trio, tiles, shelf, place, events } = world;
  if (!trio) {
    const [three] = world.leaving;
    if (!three) return;
    const lie = three.every(
      (at) => tiles[at].where === 'shelf' && Math.abs(tiles[at].px.speed) < 0.5 * place.side && Math.abs(tiles[at].up.at) < 0.05,
    );
    if (!lie) return;
    const first = shelf.findIndex((at) => three.includes(at));
    if (!three.every((at) => shelf.indexOf(at) < first + 3)) {
      // They move together first.
      const others = shelf.filter((at) => !three.includes(at));
      world.shelf = [...others.slice(0, first), ...three, ...others.slice(first)];
      return;
    }
    world.trio = { tiles: shelf.slice(first, first + 3), since: 0 };
    world.leaving.shift();
    for (const at of three) tiles[at].where = 'leaves';
    return;
  }
  const before = trio.since;
  // Where others wait already, it has to be quick.
  trio.since += dt * (1 + 1.5 * world.leaving.length);
  const leans = smoothstep(0, CLICKS - 0.04, trio.since);
  const close = smoothstep(CLICKS - 0.05, CLICKS, trio.since);
  const leap = clamp((trio.since - CLICKS - 0.14) / (GONE - CLICKS - 0.14), 0, 1);
  const middle = place.shelf.x + (shelf.indexOf(trio.tiles[0]) + 1) * place.shelf.pitch;
  trio.tiles.forEach((at, n) => {
    const tile = tiles[at];
    const side = n - 1;
    const apart = place.shelf.pitch * (1 - 0.1 * leans) - 0.62 * place.side * close;
    tile.px.at += (middle + side * apart - tile.px.at) * Math.min(1, 40 * dt);
    tile.tilt.at = -0.13 * side * leans * (1 - close);
    // up, over the edge, and down behind it
    tile.up.at = 0.09 * close * (1 - leap) + 4.4 * leap * (0.62 - leap);
  });
  if (before < CLICKS && trio.since >= CLICKS) {
    const kind = tiles[trio.tiles.find((at) => tiles[at].kind !== CHEWED) ?? trio.tiles[0]].kind;
    events.push({ what: 'clicks', kind });
    if (world.how === 'dreams') {
      world.dream = [...world.dream.filter((one) => one !== kind), kind];
      world.dreamt = 0;
      if (kind === BONE) kickOff(world);
    }
  }
  if (trio.since < GONE) return;
  for (const at of trio.tiles) tiles[at].where = 'gone';
  world.shelf = shelf.filter((at) => !trio.tiles.includes(at));
  world.trio = undefined;
  if (world.dog.wakes !== undefined) events.push({ what: 'awake' });
}

/** When he lies free he wakes up, and out of his fur flies the tile that was missing. */
function wake(world: Table, before: number | undefined) {
  'worklet';
  const { tiles, dog, place, events, shelf } = world;
  if (dog.wakes === undefined) {
    if (world.trio || world.leaving.length || tiles.some(({ where }) => where === 'pile' || where === 'held' || where === 'flies')) return;
    dog.wakes = 0;
    dog.ears.speed += 12;
    events.push({ what: 'wakes' });
    return;
  }
  if (before === undefined) return;
  if (before < SHAKES && dog.wakes >= SHAKES) events.push({ what: 'shakes' });
  if (before >= TOSSES || dog.wakes < TOSSES) return;
  const last = tiles.length - 1;
  const tile = tiles[last];
  if (tile.where !== 'fur') return;
  tile.px.at = place.x + 0.5 * place.unit;
  tile.py.at = place.y - 0.5 * place.unit;
  takePlace(world, last);
  world.leaving.push([...shelf]);
  fly(tile, 'shelf', 0.95, 2.4, -12.566);
  events.push({ what: 'tossed' });
}

/** Each hiccup tosses some tiles about, until a warm hand lies on him. */
function hiccups(world: Table, dt: number) {
  'worklet';
  const { hand, dog, events, tiles } = world;
  if (world.hiccup < 0 || dog.wakes !== undefined || !dog.watched) return;
  const warm = hand && hand.tile < 0;
  world.warm = warm ? world.warm + dt : 0;
  if (world.warm > 1.6) return soothe(world);
  if (warm || hand || world.trio || tiles.some(({ where }) => where === 'flies')) return;
  world.hiccup -= dt;
  if (world.hiccup > 0) return;
  world.hiccup = HICCUPS;
  dog.kick.speed += 9;
  dog.ears.speed += 12;
  events.push({ what: 'hiccup' });
}

/** With half of the pile gone one gets up, and goes to his bowl. What is left goes on breathing. */
function getUp(world: Table, dt: number) {
  'worklet';
  const { first, tiles, how, events } = world;
  if (first) {
    first.wakes = (first.wakes ?? 0) + dt;
    swing(first.ears, 0.5, dt, 17, 0.3);
    return;
  }
  if (how !== 'two' || world.trio || world.leaving.length || world.hand) return;
  const left = tiles.filter(({ where }) => where === 'pile').length;
  if (!left || left > TOO_SOON * (tiles.length - 1)) return;
  world.first = { ...newDog(), wakes: 0 };
  events.push({ what: 'leaves' });
}

export function stepTable(world: Table, dt: number) {
  'worklet';
  world.seconds += dt;
  world.due = Math.min(world.due + dt, 0.1);
  for (; world.due > STEP - 1e-6; world.due -= STEP) {
    const { hand, tiles, dog } = world;
    if (hand) hand.since += STEP;
    const before = dog.wakes;
    stepDog(world, STEP);
    hiccups(world, STEP);
    getUp(world, STEP);
    world.dreamt = Math.min(9, world.dreamt + STEP);
    for (let n = 0; n < tiles.length; n++) stepTile(world, tiles[n], n, STEP);
    stepTrio(world, STEP);
    wake(world, before);
  }
  markCovered(world);
}

function resting(world: Table) {
  'worklet';
  const { hand, trio, tiles, first, dreamt } = world;
  const calm = ({ where, up, tilt, px, tells }: Tile) =>
    where === 'gone' ||
    where === 'fur' ||
    (where !== 'flies' && where !== 'held' && up.speed === 0 && tilt.speed === 0 && px.speed === 0 && tells === 0);
  const isUp = !first || ((first.wakes ?? 0) > 12 && !first.ears.speed);
  return (
    isUp &&
    (world.hiccup < 0 || !world.dog.watched) &&
    dreamt === 9 &&
    !world.leaving.length &&
    !hand &&
    !trio &&
    dogRests(world) &&
    tiles.every(calm)
  );
}

export const hands = { down: touchTable, move: moveTable, up: leaveTable, resting };
