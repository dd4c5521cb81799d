import { turnBetween } from '@/kit/numbers/motion';
import { clamp, lerp, rand } from '@/kit/numbers/random';
import { loosen, newSpan } from '../../shared/cord/cord';
import { partsOf } from '../../shared/hand/way';
import { buttonAt, type Connect, cellAt, cellsOf, hasEnded, isBlank, isInTheWay, isOnDog } from './world';

/** So far round a button, in radians, the cord holds, and its letter counts twice. Nobody draws a whole circle by chance. */
export const ROUND = 5.1;
/** So many cells one may look beyond the last word. */
const ROOM = 4;
/** A tap is no longer than this, in points. */
const TAP = 12;

function add(world: Connect, n: number, speed: number) {
  'worklet';
  const { path, spans, events, buttons, seed } = world;
  if (path.length) spans.push(newSpan((seed % 2 ? 1 : -1) * clamp(140 + 900 * speed, 140, 1500)));
  world.seed++;
  world.wound = 0;
  world.paid = 0;
  path.push(n);
  buttons[n].press = 1;
  events.push({ what: 'letter', button: n, place: path.length - 1 });
}

function choose(world: Connect, n: number, speed: number) {
  'worklet';
  const { path, spans, events } = world;
  const last = path[path.length - 1];
  if (n === last || (isBlank(world) && n === world.letters.length - 1)) return;
  // Back along the cord, it lets go of the last letter, however often that counts.
  const from = path.indexOf(last);
  if (from > 0 && n === path[from - 1]) {
    path.length = from;
    spans.length = from - 1;
    world.wound = 0;
    events.push({ what: 'back' });
  } else if (!path.includes(n)) add(world, n, speed);
}

function under(world: Connect, x: number, y: number, reach: number) {
  'worklet';
  for (let n = 0; n < world.buttons.length; n++) {
    const at = buttonAt(world, n);
    if (Math.hypot(x - at.x, y - at.y) < reach * world.places.button) return n;
  }
  return -1;
}

/** A finger that crosses a tight cord plucks it. */
function pluck(world: Connect, x0: number, y0: number, x1: number, y1: number) {
  'worklet';
  const { spans, path, events } = world;
  for (let n = 0; n < spans.length - 1; n++) {
    const [a, b] = [buttonAt(world, path[n]), buttonAt(world, path[n + 1])];
    const side = (x: number, y: number) => {
      'worklet';
      return (b.x - a.x) * (y - a.y) - (b.y - a.y) * (x - a.x);
    };
    const long = Math.hypot(b.x - a.x, b.y - a.y);
    if (long < 1) continue;
    const t = ((x1 - a.x) * (b.x - a.x) + (y1 - a.y) * (b.y - a.y)) / (long * long);
    const [from, to] = [side(x0, y0), side(x1, y1)];
    if (from * to >= 0 || t < 0.15 || t > 0.85) continue;
    spans[n].wave.speed += Math.sign(to - from) * clamp(0.9 * long, 60, 260);
    events.push({ what: 'plucked', long });
  }
}

/** Winds the cord round the last button. */
function wind(world: Connect, x0: number, y0: number, x1: number, y1: number) {
  'worklet';
  const { path, places } = world;
  const last = path[path.length - 1];
  if (world.rule !== 'twice' || last === undefined || path[path.length - 2] === last) return;
  const { x, y } = buttonAt(world, last);
  const far = Math.hypot(x1 - x, y1 - y) / places.button;
  if (far < 0.35 || far > 2.2) return;
  world.wound += turnBetween(Math.atan2(y0 - y, x0 - x), Math.atan2(y1 - y, x1 - x));
  if (Math.abs(world.wound) < ROUND) return;
  add(world, last, 0);
  world.events.push({ what: 'wound' });
}

/** The places that a cord is held by, and the finger. */
export function held(world: Connect) {
  'worklet';
  const places = world.path.map((n) => buttonAt(world, n));
  if (world.finger && places.length) places.push({ x: world.finger.x, y: world.finger.y });
  return places;
}

function slip(world: Connect, by: number) {
  'worklet';
  const { path, places, finger } = world;
  const way = held(world);
  if (way.length > 1) {
    const far = clamp((finger?.speed ?? 0) * places.disc.radius, 60, 700);
    world.loose = loosen(way, far * (rand(world) - 0.5), far * (rand(world) - 0.5));
  }
  world.held = by;
  world.waits = 0;
  world.wound = 0;
  path.length = 0;
  world.spans.length = 0;
}

export function spelt({ path, letters }: Pick<Connect, 'path' | 'letters'>) {
  'worklet';
  let word = '';
  for (const n of path) word += letters[n];
  return word;
}

/** The cord is let go of: what it has spelt flies up, or it slips off. */
export function finish(world: Connect) {
  'worklet';
  const { path, words, found, rare, flights, tiles, events, crumbs, places } = world;
  if (!path.length) return;
  const word = spelt(world);
  const at = words.findIndex((laid) => laid.word === word);
  if (at >= 0 && found.includes(at)) {
    for (const { x, y } of cellsOf(words[at]))
      for (const tile of tiles) if (tile.x === x && tile.y === y) tile.hop.speed += 9 + 2 * (x + y - words[at].x - words[at].y);
    events.push({ what: 'there' });
  } else if (at >= 0) {
    if (isInTheWay(world, words[at])) {
      world.dog.ear.speed += 14;
      world.dog.tail.speed += 8;
      events.push({ what: 'snored' });
    } else {
      cellsOf(words[at]).forEach(({ letter, x, y }, n) => {
        flights.push({ letter, from: buttonAt(world, path[n]), x, y, wait: 0.075 * n, t: 0 });
      });
      found.push(at);
      world.hint = undefined;
      events.push({ what: 'laid', word, kept: { found: [...found] } });
      return slip(world, -1);
    }
  } else if (word.length > 2 && rare.includes(word)) {
    const { disc } = places;
    for (let n = 0; n < word.length; n++)
      crumbs.push({ x: 1.2 * rand(world), y: rand(world), fromX: disc.x + 40 * (rand(world) - 0.5), fromY: disc.y - 20, t: -0.09 * n });
    events.push({ what: 'crumb', word });
  } else if (path.length > 1) events.push({ what: 'slipped' });
  slip(world, path[0]);
}

export function touchConnect(world: Connect, id: number, x: number, y: number) {
  'worklet';
  if (world.finger) return;
  const { disc } = world.places;
  const there = world.away === 0 && Math.hypot(x - disc.x, y - disc.y) < disc.radius;
  const n = there ? under(world, x, y, 1.12) : -1;
  const does = n >= 0 ? 'draws' : there ? 'turns' : isOnDog(world, x, y) ? 'strokes' : 'strolls';
  world.finger = { id, x, y, lastX: x, lastY: y, speed: 0, went: 0, strokes: 0, does, typed: world.path.length };
  world.aim = undefined;
  if (n < 0) return;
  world.loose = undefined;
  world.waits = 0;
  choose(world, n, 0);
}

/** As far as there are words. */
export function stroll({ look, box }: Connect, dx: number, dy: number) {
  'worklet';
  look.x.at = clamp(look.x.at + dx, box.left - ROOM, box.right + ROOM);
  look.y.at = clamp(look.y.at + dy, box.top - ROOM, box.end + ROOM);
}

export function moveConnect(world: Connect, id: number, x: number, y: number) {
  'worklet';
  const { finger, look, dog, places, path, spans } = world;
  if (finger?.id !== id) return;
  const [fromX, fromY] = [finger.x, finger.y];
  finger.x = x;
  finger.y = y;
  finger.went += Math.hypot(x - fromX, y - fromY);
  if (finger.does === 'draws') {
    const parts = partsOf(x - fromX, y - fromY, 8);
    let [lastX, lastY] = [fromX, fromY];
    for (let n = 1; n <= parts; n++) {
      const [px, py] = [lerp(fromX, x, n / parts), lerp(fromY, y, n / parts)];
      pluck(world, lastX, lastY, px, py);
      const button = under(world, px, py, 0.92);
      if (button >= 0 && button !== path[path.length - 1] && finger.typed) {
        // Whoever draws now does not mean what was only tapped before.
        const before = path.length - 1;
        path.splice(0, before);
        spans.splice(0, before);
        finger.typed = 0;
      }
      if (button >= 0) choose(world, button, finger.speed);
      wind(world, lastX, lastY, px, py);
      [lastX, lastY] = [px, py];
    }
  } else if (finger.does === 'turns') {
    const { disc } = places;
    world.turn.at += turnBetween(Math.atan2(fromY - disc.y, fromX - disc.x), Math.atan2(y - disc.y, x - disc.x));
  } else if (finger.does === 'strolls') {
    stroll(world, (fromX - x) / look.cell.at, (fromY - y) / look.cell.at);
  } else {
    // Slowly stroked, he runs a little in his sleep, and so out of the way.
    const far = Math.hypot(x - fromX, y - fromY) / look.cell.at;
    if (finger.speed < 2.6) {
      finger.strokes += far;
      dog.fur = Math.min(1, dog.fur + 0.35 * far);
      dog.toX -= 0.42 * far;
      dog.runs = Math.min(1, dog.runs + 0.3 * far);
    } else dog.tail.speed += 3 * far;
  }
}

/** The dog runs in his sleep until no word has to wait for him. */
export function wakeNobody(world: Connect) {
  'worklet';
  const { dog, words, found, events } = world;
  const wasX = dog.toX;
  for (let n = 0; n < 30 && words.some((word, at) => !found.includes(at) && isInTheWay(world, word)); n++) dog.toX -= 0.5;
  // and his tail with him
  if (dog.toX < wasX) dog.toX -= 0.7;
  dog.runs = 1;
  events.push({ what: 'moved', kept: { dog: [dog.toX, dog.toY] } });
  world.moves = true;
}

export function leaveConnect(world: Connect, id: number) {
  'worklet';
  const { finger, dog, look, places, all, home, away, events } = world;
  if (finger?.id !== id) return;
  const tapped = finger.went < TAP;
  // Letters can also be tapped, one by one: then the word waits for the next one.
  if (finger.does === 'draws' && !tapped) finish(world);
  if (finger.does === 'turns') {
    if (tapped && world.path.length) finish(world);
    else events.push({ what: 'turned' });
  }
  if (finger.does === 'strokes') {
    // Once he runs, he runs far enough.
    if (dog.runs > 0.5 || finger.strokes > 1.5) wakeNobody(world);
    else events.push({ what: 'wagged' });
    if (tapped) dog.ear.speed += 9;
  }
  if (finger.does === 'strolls' && tapped) {
    if (away === 0) events.push({ what: 'tapped', ...cellAt(world, finger.x, finger.y) });
    else if (hasEnded(world)) {
      // A tap brings a place near, another one shows all.
      const close = look.cell.at > 1.2 * all.cell;
      const middle = (places.top + places.bottom) / 2;
      const [x, y] = [look.x.at + (finger.x - places.view.x) / look.cell.at, look.y.at + (finger.y - middle) / look.cell.at];
      world.aim = close ? all : { x, y, cell: home.cell };
    }
  }
  world.finger = undefined;
}

/** For whoever plays without a finger: one letter more; the same one again counts twice. */
export function typeLetter(world: Connect, n: number) {
  'worklet';
  const { path } = world;
  world.patient = true;
  if (world.rule === 'twice' && path[path.length - 1] === n && path[path.length - 2] !== n) add(world, n, 0);
  else choose(world, n, 0);
  world.moves = true;
}

/** Lays a word by itself. */
export function spell(world: Connect, word: string) {
  'worklet';
  const { path, letters } = world;
  slip(world, -1);
  for (const letter of word) {
    let n = 0;
    while (n < letters.length && (letters[n] !== letter || path.includes(n))) n++;
    add(world, n < letters.length ? n : letters.indexOf(letter), 0);
  }
  finish(world);
  world.moves = true;
}
