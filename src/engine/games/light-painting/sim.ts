import { clamp, lerp } from '@/kit/numbers/random';
import { partsOf } from '../../shared/hand/way';
import { hangVeils, lookForLadder, SEAT, stepCat, stepGhost, stepSwan, stepWorms, warmWood } from './company';
import { isShown } from './guide';
import { STANDS } from './looks';
import { moonIn } from './moon';
import { isFlying, LANTERN, shareAtHome, stepMoths } from './moths';
import { inAir, type Night, releaseAt, restOf, type Wonder, walkerAt } from './night';
import { stepTrain, stepWheel } from './rides';
import { starAt } from './stars';
import { isAwake, letGo, sendAll, shareLeft, stepWonder } from './wonders';

/** A film has so much room: later light replaces nothing, so long sweeps are counted in fewer flashes. */
const MOST_FLASHES = 3 * 1800;
/** Seconds of black after the shutter has closed, and until the photograph is there. */
const BLACK = 1;
export const COMES_UP = 5;
/** So much light lets a thing be seen, wakes a lighthouse, and makes a snowman sure that he was seen. */
const SEEN = 0.25;
const AWAKE = 2.5;
/** Light spreads: a thing gets some of what falls so many times its own reach away. */
const SPREADS = 2;
/** Points from him that count as not looking, and seconds of it after which he goes. */
const AWAY = 150;
const GOES = 1.1;
/** Seconds of a breath, and of a turn of the lighthouse; it turns as long as somebody was there. */
const BREATH = 5.2;
const TURN = 6.5;
const LIT_FOR = 24;

/** Light falls on a place, from there or from the lighthouse. */
function flash(night: Night, x: number, y: number, much: number) {
  'worklet';
  const { flashes, land, lights, found, events, place } = night;
  if (flashes.length < MOST_FLASHES) flashes.push(x, y, much);
  for (let n = 0; n < lights.length; n++) {
    const [name, left, top, reach, tall = 0] = land.things[n];
    const near = 1 - Math.hypot(left - x, clamp(y, top, top + tall) - y) / (SPREADS * reach);
    if (near <= 0) continue;
    lights[n] += much * near;
    if (found[n] || lights[n] < SEEN) continue;
    found[n] = true;
    events.push({ what: 'found', thing: n, name });
  }
  if (place.name === 'coast' && !night.woken && lights[0] > AWAKE) {
    night.woken = true;
    events.push({ what: 'wakes' });
  }
  if (place.name === 'snow') {
    const [left, foot, size] = STANDS[night.stands - 1];
    if (Math.hypot(left - x, foot - 90 * size - y) < 40 + 70 * size) night.stared += much;
  }
}

/** While nobody looks, the snowman goes somewhere else. The film has him already. */
function stepSnowman(night: Night, dt: number) {
  'worklet';
  if (night.stands >= STANDS.length || night.stared < 1) return;
  const [x, foot, size] = STANDS[night.stands - 1];
  const { torch } = night;
  const looks = torch.id >= 0 && Math.hypot(torch.x - x, torch.y - foot + 90 * size) < AWAY;
  night.unseen = looks ? 0 : night.unseen + dt;
  if (night.unseen < GOES) return;
  night.stared = 0;
  night.unseen = 0;
  night.stands++;
  night.events.push({ what: 'steps', stand: night.stands });
}

/** So near to its mouth a torch warms the balloon, which then rises so much in a second; left alone it sinks. */
const WARMS = 84;
const RISES = 0.17;
const SINKS = 0.05;

/** It rises as long as the torch stays below it, and whoever follows it to the top has let it go. */
function stepBalloon(night: Night, dt: number) {
  'worklet';
  if (night.gone === 1) return;
  const { torch, events } = night;
  const { x, y, size } = walkerAt(night);
  const warm = torch.id >= 0 && Math.hypot(torch.x - x, torch.y - y + 90 * size) < WARMS;
  if (warm && night.rises <= 0) events.push({ what: 'warms' });
  night.rises += ((warm ? RISES : night.gone > 0 ? -SINKS : 0) - night.rises) * (1 - Math.exp(-2.5 * dt));
  night.gone = clamp(night.gone + night.rises * dt, 0, 1);
  night.comes = night.gone;
  if (night.gone === 0 && !warm) night.rises = 0;
  if (night.gone < 1) return;
  night.unkept ||= 0.1;
  events.push({ what: 'flies' });
}

/** The ship waits so long whether more flashes come, and gives back as many, one after another; each time it comes nearer. */
const LISTENS = 0.9;
export const BLINKS = 0.44;
const NEARER = 1 / 3;
const SAILS = 0.1;

function stepShip(night: Night, dt: number) {
  'worklet';
  const { events, found } = night;
  if (night.gone < night.comes) {
    night.gone = Math.min(night.comes, night.gone + SAILS * dt);
    if (night.gone === 1) events.push({ what: 'lands' });
  }
  if (night.answers === 0) {
    if (night.counted === 0 || night.quiet < LISTENS) return;
    night.answers = Math.min(9, night.counted);
    night.counted = 0;
    night.blink = BLINKS;
  }
  night.blink += dt;
  if (night.blink < BLINKS) return;
  night.blink -= BLINKS;
  const { x, y, size } = walkerAt(night);
  flash(night, x + 18 * size, y - 40 * size, 0.3);
  events.push({ what: 'answers' });
  night.answers--;
  if (night.answers > 0) return;
  found[0] = true;
  night.comes = Math.min(1, night.comes + NEARER);
  if (night.comes > 0.99) night.comes = 1;
  night.unkept ||= 0.1;
}

function showFigure(night: Night) {
  'worklet';
  night.linked.fill(true);
  night.gone = 1;
  night.comes = 1;
  night.unkept ||= 0.1;
  night.events.push({ what: 'shows' });
}

/** All stars of a figure want to be joined in one go: when the torch goes out before, they fade again. */
function joinStars(night: Night, fromX: number, fromY: number) {
  'worklet';
  const { torch, stars, linked, events } = night;
  if (night.gone === 1) return;
  if (torch.id < 0) {
    linked.fill(false);
    return;
  }
  const parts = partsOf(torch.x - fromX, torch.y - fromY, 12);
  for (let part = 0; part <= parts; part++) {
    const n = starAt(stars, linked, lerp(fromX, torch.x, part / parts), lerp(fromY, torch.y, part / parts));
    if (n < 0) continue;
    linked[n] = true;
    events.push({ what: 'links', nth: linked.filter((one) => one).length });
  }
  if (linked.every((one) => one)) showFigure(night);
}

/** With each moth the lantern is brighter. */
function comeHome(night: Night) {
  'worklet';
  night.gone = shareAtHome(night.moths);
  night.comes = night.gone;
  night.unkept ||= 0.1;
  flash(night, LANTERN.x, LANTERN.y + 20, 0.3);
  night.events.push({ what: night.gone < 1 ? 'settles' : 'glows' });
  if (night.gone < 1) return;
  for (const [x, y] of [
    [110, 470],
    [200, 520],
    [300, 540],
    [240, 440],
  ])
    flash(night, x, y, 0.4);
}

/** A fire, a fair, or a sky full of light shows all that is below it. */
function lightAround(night: Night, what: Wonder) {
  'worklet';
  night.unkept ||= 0.1;
  for (let n = 0; n < 15; n++) flash(night, 26 + 90 * (n % 5), 470 + 82 * Math.floor(n / 5), 0.34);
  // what the place is about is seen up to its tip
  const [, x, y, , tall = 0] = night.land.things[0];
  if (!inAir(night.place.name, x, y)) for (let n = 0; n <= 3; n++) flash(night, x, y + tall * (n / 3) - 40, 0.3);
  // said last, after all that is found in its light
  night.events.push({ what });
}

/** Its light goes round, and slowly finds the whole coast. */
function stepBeam(night: Night, dt: number) {
  'worklet';
  if (night.quiet > LIT_FOR) return;
  night.beam = (night.beam + (2 * Math.PI * dt) / TURN) % (2 * Math.PI);
  night.beams += dt;
  if (night.beams < 0.22) return;
  night.beams = 0;
  const side = Math.cos(night.beam);
  if (Math.abs(side) < 0.25) return;
  const far = 60 + 190 * ((night.flashes.length * 0.618) % 1);
  flash(night, clamp(286 + side * far, 10, 402), 450 + 0.7 * far, 0.07);
}

function stepBreath(night: Night, dt: number) {
  'worklet';
  const before = night.breath;
  night.breath = (before + dt) % BREATH;
  if (night.breath < before) night.events.push({ what: 'breathes in' });
  else if (before < 0.45 * BREATH && night.breath >= 0.45 * BREATH) night.events.push({ what: 'breathes out' });
}

function stepTorch(night: Night, dt: number) {
  'worklet';
  const { torch, sweeps, place, events } = night;
  const held = torch.id >= 0;
  if (!held) {
    const rest = restOf(place, night.stage !== 'waiting');
    torch.toX = rest.x;
    torch.toY = rest.y;
  }
  // a torch has some weight: a hasty hand still draws round curves
  const part = 1 - Math.exp(-(held ? 26 : 7) * dt);
  const [dx, dy] = [(torch.toX - torch.x) * part, (torch.toY - torch.y) * part];
  torch.x += dx;
  torch.y += dy;
  if (held && dt > 0) {
    const share = 1 - Math.exp(-18 * dt);
    torch.speedX += (dx / dt - torch.speedX) * share;
    torch.speedY += (dy / dt - torch.speedY) * share;
  }
  torch.light += ((held ? 1 : 0) - torch.light) * (1 - Math.exp(-16 * dt));
  if (!held) {
    if (torch.light < 0.01) torch.light = 0;
    return Math.abs(dx) + Math.abs(dy) > 0.03 || torch.light > 0;
  }
  const way = Math.hypot(dx, dy);
  const { points } = sweeps[sweeps.length - 1];
  const last = points.length - 2;
  if (Math.hypot(points[last] - torch.x, points[last + 1] - torch.y) > 4) points.push(torch.x, torch.y);
  // light for as long as it shines. Few strong flashes: many weak ones would be lost between two shades of the film
  torch.due += 6 * dt;
  torch.gone += way;
  if (torch.due <= 0.26 && torch.gone <= 18) return true;
  const steps = Math.max(1, Math.round(torch.gone / 18));
  const much = clamp(torch.due / steps, 0.05, 0.4);
  for (let i = 1; i <= steps; i++) flash(night, torch.x - dx * (1 - i / steps), torch.y - dy * (1 - i / steps), much);
  events.push({ what: 'shines', speed: torch.gone / Math.max(0.016, torch.due / 6), air: inAir(place.name, torch.x, torch.y) });
  torch.due = 0;
  torch.gone = 0;
  return true;
}

function expose({ sweeps, flashes, own, seconds, stands, woken, gone, comes, found, events }: Night) {
  'worklet';
  const film = {
    flashes: flashes.slice(),
    own: own.slice(),
    sweeps: sweeps.map(({ points, from, had }) => ({ points: points.slice(), from, had })),
  };
  events.push({ what: 'exposed', film, seconds, stands, woken, gone: Math.max(gone, comes), found: found.slice() });
}

/** Seconds between two times that a film is kept while somebody paints. */
const KEEPS = 1.2;

export function stepNight(night: Night, dt: number) {
  'worklet';
  night.since += dt;
  night.quiet = night.torch.id >= 0 ? 0 : night.quiet + dt;
  const { x: fromX, y: fromY } = night.torch;
  const moves = stepTorch(night, dt);
  if (night.stage === 'open') {
    if (night.torch.id >= 0) night.seconds += dt;
    if (night.place.name === 'snow') stepSnowman(night, dt);
    if (night.place.name === 'pasture') stepBalloon(night, dt);
    if (night.place.name === 'harbour') stepShip(night, dt);
    const way = Math.hypot(night.torch.x - fromX, night.torch.y - fromY);
    if (night.place.name === 'camp' && warmWood(night, way, dt)) lightAround(night, 'burns');
    if (night.place.name === 'fair' && stepWheel(night, fromX, fromY, dt)) lightAround(night, 'rounds');
    if (night.place.name === 'castle') stepGhost(night, dt);
    if (night.place.name === 'polar' && hangVeils(night, way, inAir('polar', night.torch.x, night.torch.y))) lightAround(night, 'veils');
    if (night.place.name === 'valley') stepTrain(night, fromX, fromY, dt);
    if (night.place.name === 'lake') stepSwan(night, way, dt);
    if (night.place.name === 'roofs') stepCat(night, dt);
    if (night.place.name === 'oak') stepWorms(night, dt);
    if (stepMoths(night.moths, night.torch, night.since, dt)) comeHome(night);
    if (night.stars.length > 0) joinStars(night, fromX, fromY);
    const wonder = stepWonder(night, fromX, fromY, dt);
    if (wonder) lightAround(night, wonder);
    if (night.woken) stepBeam(night, dt);
    if (night.place.name === 'bear' && (night.lights[0] > 0.2 || night.lights[2] > 0.2) && night.quiet < LIT_FOR) stepBreath(night, dt);
    if (moves) night.unkept ||= KEEPS;
  }
  if (night.stage === 'waiting') stepWonder(night, fromX, fromY, dt);
  if (night.unkept > 0) {
    night.unkept = Math.max(0, night.unkept - dt);
    if (night.unkept === 0) expose(night);
  }
  if (night.stage === 'black' && night.since > BLACK) {
    night.stage = 'photograph';
    night.since = 0;
    night.events.push({ what: 'printed' });
  }
}

export function resting(night: Night) {
  'worklet';
  const { torch, stage, since, quiet, unkept, woken, place, lights, stared, stands } = night;
  if (stage === 'photograph') return since > COMES_UP;
  if (stage !== 'black' && (isAwake(night) || isShown(night))) return false;
  const rest = restOf(place, stage !== 'waiting');
  const still = torch.id < 0 && torch.light === 0 && Math.abs(torch.x - rest.x) + Math.abs(torch.y - rest.y) < 0.5 && unkept === 0;
  if (stage !== 'open' || !still) return still && stage === 'waiting';
  if (night.gone > 0 && night.gone < 1 && (place.name === 'pasture' || place.name === 'camp')) return false;
  if (place.name === 'oak' && night.gone < 1) return false;
  if (place.name === 'fair' && night.rises !== 0) return false;
  if (place.name === 'castle' && night.gone === 1 && night.beams < 1) return false;
  if (night.counted > 0 || night.answers > 0 || night.gone < night.comes) return false;
  if (night.moths.some(isFlying)) return false;
  const busy =
    woken ||
    (place.name === 'camp' && night.gone === 1) ||
    (place.name === 'castle' && night.gone < 1) ||
    (place.name === 'bear' && (lights[0] > 0.2 || lights[2] > 0.2));
  return !(busy && quiet < LIT_FOR) && !(place.name === 'snow' && stared >= 1 && stands < STANDS.length);
}

/** After a second of black the photograph comes up. */
export function closeShutter(night: Night) {
  'worklet';
  if (night.stage !== 'open' || !night.flashes.length) return;
  night.torch.id = -1;
  night.stage = 'black';
  night.since = 0;
  night.unkept = 0;
  expose(night);
  night.events.push({ what: 'closes' });
}

function lift(night: Night, id: number, x: number, y: number) {
  'worklet';
  const { torch, sweeps, flashes, events } = night;
  torch.id = id;
  torch.x = torch.toX = x;
  torch.y = torch.toY = y;
  torch.speedX = 0;
  torch.speedY = 0;
  sweeps.push({ points: [x, y], from: flashes.length, had: night.own.length });
  if (night.place.name === 'harbour') night.counted++;
  events.push({ what: 'on' });
}

/** The first touch opens the shutter. */
export function touchNight(night: Night, id: number, windowX: number, windowY: number) {
  'worklet';
  const { torch, place, stage, events } = night;
  if (stage === 'photograph') {
    night.since = Math.max(night.since, COMES_UP - 1);
    return;
  }
  if (torch.id >= 0 || stage === 'black') return;
  const release = releaseAt(place);
  if (night.flashes.length && Math.hypot(windowX - release.x, windowY - release.y) < 34) {
    closeShutter(night);
    return;
  }
  if (stage === 'waiting') {
    night.stage = 'open';
    night.since = 0;
    events.push({ what: 'opens' });
  }
  lift(night, id, (windowX - place.left) / place.size, (windowY - place.corner) / place.size);
}

export function moveTorch({ torch, place }: Night, id: number, x: number, y: number) {
  'worklet';
  if (torch.id !== id) return;
  torch.toX = (x - place.left) / place.size;
  torch.toY = (y - place.corner) / place.size;
}

export function leaveTorch(night: Night, id: number) {
  'worklet';
  const { torch, events, place } = night;
  if (torch.id !== id) return;
  torch.id = -1;
  events.push({ what: 'off' });
  if (place.name === 'roofs') lookForLadder(night);
  const wonder = letGo(night);
  if (wonder) lightAround(night, wonder);
}

/** Takes the last sweep out of the exposure. */
export function undoSweep(night: Night) {
  'worklet';
  const sweep = night.stage === 'open' ? night.sweeps.pop() : undefined;
  if (!sweep) return;
  night.torch.id = -1;
  night.flashes.length = sweep.from;
  night.edition++;
  night.unkept = 0.1;
  night.events.push({ what: 'undone' });
  shareLeft(night, sweep.had);
  if (night.place.name !== 'roofs') return;
  // without a way it is back on its roof
  night.gone = 0;
  night.comes = 0;
  lookForLadder(night);
}

/** Shines on a thing without a finger, or draws a loop into the air. */
export function shineOn(night: Night, x: number, y: number) {
  'worklet';
  if (night.stage !== 'waiting' && night.stage !== 'open') return;
  if (night.stage === 'waiting') {
    night.stage = 'open';
    night.events.push({ what: 'opens' });
  }
  lift(night, -2, x, y);
  const { points } = night.sweeps[night.sweeps.length - 1];
  const air = inAir(night.place.name, x, y);
  for (let n = 1; n <= 24; n++) {
    const turn = (n / 24) * 2 * Math.PI;
    const far = air ? 44 : 16;
    const [left, top] = [x + far * Math.sin(turn), y + far * (1 - Math.cos(turn))];
    points.push(left, top);
    if (n % (air ? 1 : 3) === 0) flash(night, left, top, air ? 0.1 : 0.24);
  }
  // who can't lead them sends them all the way
  if (x === night.land.things[0][1]) {
    const wonder = night.gone < 1 && sendAll(night);
    if (wonder) lightAround(night, wonder);
    if (night.place.name === 'pasture') night.rises = 0.9;
    if (night.place.name === 'hilltop' && night.gone < 1) showFigure(night);
    if (night.place.name === 'camp' && night.gone < 1) {
      night.gone = 1;
      night.comes = 1;
      lightAround(night, 'burns');
    }
    if (night.place.name === 'fair' && night.gone < 1) {
      night.gone = 1;
      night.comes = 1;
      night.rises = 2;
      lightAround(night, 'rounds');
    }
    if (night.place.name === 'castle' && night.gone < 1) {
      night.gone = 1;
      night.comes = 1;
      night.events.push({ what: 'waves' });
    }
    if (night.place.name === 'polar' && night.gone < 1) {
      const { y: high } = moonIn(night.place.high);
      for (let n = 0; n <= 40; n++) points.push(16 + 9.5 * n, high + 70 + 26 * Math.sin(n / 5));
      night.gone = 1;
      night.comes = 1;
      lightAround(night, 'veils');
    }
    if (night.place.name === 'valley') night.linked.fill(true);
    if (night.place.name === 'lake') night.comes = 1;
    if (night.place.name === 'roofs' && night.comes === 0) {
      const moon = moonIn(night.place.high);
      for (let n = 0; n <= 30; n++) {
        const [left, top] = [lerp(SEAT.x, moon.x, n / 30), lerp(SEAT.y - 20, moon.y, n / 30)];
        points.push(left, top);
        flash(night, left, top, 0.1);
      }
      lookForLadder(night);
    }
    const moth = night.moths.find(({ home }) => !home);
    if (moth) {
      moth.home = true;
      comeHome(night);
    }
  }
  night.torch.id = -1;
  night.unkept = 0.1;
  night.quiet = 0;
}
