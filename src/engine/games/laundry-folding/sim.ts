import { clamp, lerp } from '@/kit/numbers/random';
import { areaOf, clothIn, type Point } from '../../shared/folding/layers';
import {
  foldBy,
  leadSheet,
  leaveSheet,
  middleOf,
  newCloth,
  openFold,
  type Sheet,
  spanOf,
  stepSheet,
  takeSheet,
} from '../../shared/folding/sheet';
import { LOADS, type Piece, sheetOutline, shrunkIn } from './pieces';
import { allPaired, areRolling, laySock, newSocks, pairUp, rollSocks, takeSock, twinOf } from './socks';
import { CARRYING, CAT, COMING, GOING, type Kept, LYING, layOut, type News, PURR, type World } from './world';

/** A piece is done when it is no longer than this, in its own points, and so small a share of its cloth. */
const SMALL = 150;
const SHARE = { cloth: 0.285, shirt: 0.42, shrunk: 0.64 };
/** After so many tries nothing of the fitted sheet is left but a ball. */
const TRIES = 4;
/** A finger that moves a sock no further has only tapped it. */
const TAP = 7;

/** An edge that is lifted so far lets out what was in a cover. Seconds in which that finds its twin. */
const SLIPS = 50;
const FINDING = 1.3;

const isFinding = ({ found }: World) => {
  'worklet';
  return found > 0 && found < 1;
};

/** How many layers lie over each other, on the whole. */
function layersOf({ layers, band }: Sheet) {
  'worklet';
  const area = Math.abs(areaOf(band.flatMap(({ x, y }) => [x, y])));
  return clothIn(layers) / Math.max(1, area);
}

const pieceOf = ({ load, piece }: Pick<Kept, 'load' | 'piece'>): Piece | undefined => {
  'worklet';
  return LOADS[load][piece];
};

/** A piece is done when it is small and its edges lie together: then there is little air among its layers. */
function howFolded(sheet: Sheet, { weave, odd }: Piece & { what: 'cloth' }): 'large' | 'loose' | 'neat' {
  'worklet';
  const shirt = weave === 'shirt' || odd === 'shrunk';
  const long = Math.max(spanOf(sheet.band, 1, 0), spanOf(sheet.band, 0, 1));
  const layers = layersOf(sheet);
  if (long < SMALL && layers > 1 / SHARE[odd === 'shrunk' ? odd : shirt ? 'shirt' : 'cloth']) return 'neat';
  const airy = shirt ? long < SMALL : layers < 0.86 * sheet.layers.length;
  return airy && long < SMALL + 24 && layers > 2 ? 'loose' : 'large';
}

/** How the piece lies, to keep it and to tell it. */
export function newsOf(world: World): News {
  'worklet';
  const { basket, load, piece, stack, ball, sheet, socks, ready } = world;
  const creases = sheet.creases.map(({ nx, ny, far }): Kept['creases'][number] => [nx, ny, far]);
  const paired = socks.filter((sock) => sock.paired).map((sock) => sock.look);
  const one = pieceOf(world);
  return {
    kept: { basket, load, piece, stack: [...stack], creases, ball, paired: [...new Set(paired)] },
    layers: Math.round(layersOf(sheet)),
    done: ready !== undefined,
    loose: one?.what === 'cloth' && howFolded(sheet, one) === 'loose',
  };
}

function keep(world: World) {
  'worklet';
  world.events.push({ what: 'changed', ...newsOf(world) });
}

function judge(world: World) {
  'worklet';
  const { sheet, socks, ball } = world;
  const one = pieceOf(world);
  const done = !one ? false : one.what === 'socks' ? allPaired(socks) : one.what === 'sheet' ? ball >= 1 : howFolded(sheet, one) === 'neat';
  world.ready = done ? 0 : undefined;
}

function bringPiece(world: World) {
  'worklet';
  const one = pieceOf(world);
  world.phase = one ? 'comes' : 'cat';
  world.since = 0;
  world.ready = undefined;
  world.ball = 0;
  world.rounder = 0;
  world.sheet = layOut(world, 0, []);
  world.socks = one?.what === 'socks' ? newSocks(one) : [];
  world.shift = { x: 0, y: 0 };
  world.events.push({ what: one ? 'comes' : 'climb' });
}

/** The piece has arrived on the pile, or beside it. */
function pileUp(world: World) {
  'worklet';
  const one = pieceOf(world);
  const soft = one?.what !== 'cloth' || one.odd === 'shrunk'; // it lies beside the pile
  world.stack.push(soft ? 0 : Math.max(2, Math.round(layersOf(world.sheet))));
  world.pressed = soft ? 0 : 1;
  world.events.push({ what: 'piled', soft });
  world.piece++;
  bringPiece(world);
  keep(world);
}

/** No one can fold a fitted sheet: it springs open again, and is rounder than before. */
function springOpen(world: World) {
  'worklet';
  world.ball = Math.min(1, world.ball + 1 / TRIES);
  openFold(world.sheet);
  world.events.push({ what: 'spring' });
}

function roundOff(world: World, dt: number) {
  'worklet';
  const one = pieceOf(world);
  if (one?.what !== 'sheet' || Math.abs(world.ball - world.rounder) < 0.002) return;
  world.rounder = world.still ? world.ball : lerp(world.rounder, world.ball, 1 - Math.exp(-dt * 7));
  if (Math.abs(world.ball - world.rounder) < 0.004) world.rounder = world.ball;
  const { outline, layers, band } = newCloth(sheetOutline(one, world.rounder));
  Object.assign(world.sheet, { outline, layers, band });
}

/** The first fold sets free what the cover has swallowed. */
function findSock(world: World, dt: number) {
  'worklet';
  const { found, sheet, still } = world;
  if (found >= 1) return;
  const { fold } = sheet;
  const lifted = fold ? Math.hypot(fold.at.x - fold.from.x, fold.at.y - fold.from.y) > SLIPS : sheet.creases.length > 0;
  if (found === 0) {
    if (!lifted) return;
    world.events.push({ what: 'lost' });
  }
  world.found = still ? 1 : Math.min(1, found + dt / FINDING);
  if (world.found === 1) world.events.push({ what: 'pair' });
}

function stepPiece(world: World, dt: number) {
  'worklet';
  const { sheet, socks, still, shift } = world;
  const one = pieceOf(world);
  if (one?.what === 'cloth' && one.odd === 'full') findSock(world, dt);
  const came = stepSheet(sheet, dt, still);
  roundOff(world, dt);
  if (came === 'folded') {
    world.events.push({ what: 'flop', layers: layersOf(sheet) });
    if (pieceOf(world)?.what === 'sheet') springOpen(world);
  }
  const rolled = rollSocks(socks, dt, still) && !areRolling(socks);
  if (rolled || came) {
    judge(world);
    keep(world);
  }
  // What opens moves back to the middle while it opens: flat, it would reach over the rim of the window.
  if (!sheet.grip && (!sheet.fold || sheet.fold.opens)) {
    const middle = middleOf(sheet.band);
    const near = still ? 1 : 1 - Math.exp(-dt * 8);
    shift.x = lerp(shift.x, -middle.x, near);
    shift.y = lerp(shift.y, -middle.y, near);
    if (world.ready !== undefined) world.ready += dt;
  }
  if (world.ready !== undefined && world.ready > LYING && !isFinding(world) && Math.abs(world.ball - world.rounder) < 0.01) {
    world.phase = 'goes';
    world.since = 0;
  }
}

function stepCat(world: World, dt: number) {
  'worklet';
  const { since } = world;
  const passes = (moment: number) => {
    return since >= moment && since - dt < moment;
  };
  if (passes(CAT.climbs)) world.pressed = 1;
  if (passes(CAT.turns) || passes(lerp(CAT.turns, CAT.lies, 0.5))) world.events.push({ what: 'turn' });
  if (passes(CAT.lies)) {
    world.purrs = CAT.sleeps - CAT.lies;
    world.events.push({ what: 'asleep' });
  }
  if (passes(CAT.wears) && shrunkIn(world.load) >= 0) {
    world.pressed = 1;
    world.purrs = PURR;
    world.events.push({ what: 'worn' });
  }
  world.purrs = Math.max(0, world.purrs - dt);
}

export function stepLaundry(world: World, dt: number) {
  'worklet';
  world.since += dt;
  world.pressed = Math.max(0, world.pressed - 2.4 * dt);
  if (world.phase === 'comes' && (world.since > COMING || world.still)) {
    world.phase = 'lies';
    world.since = 0;
  }
  if (world.phase === 'lies') stepPiece(world, dt);
  else if (world.phase === 'goes' && (world.since > GOING || world.still)) pileUp(world);
  else if (world.phase === 'cat') stepCat(world, dt);
  else if (world.phase === 'away' && world.since - dt < CARRYING && world.since >= CARRYING) world.events.push({ what: 'gone' });
}

/** Nothing moves any more, not even under a resting finger. */
export function resting(world: World) {
  'worklet';
  const { phase, since, sheet, socks, shift, ready, ball, rounder, pressed, purrs } = world;
  if (pressed > 0) return false;
  if (phase === 'cat') return since > CAT.sleeps && purrs <= 0;
  if (phase === 'away') return since > CARRYING;
  if (phase !== 'lies' || ready !== undefined || Math.abs(ball - rounder) > 0.002) return false;
  if (areRolling(socks) || isFinding(world)) return false;
  const { fold } = sheet;
  if (fold) return fold.held && fold.lift > 0.99 && Math.hypot(fold.at.x - fold.aim.x, fold.at.y - fold.aim.y) < 0.3;
  const middle = middleOf(sheet.band);
  return sheet.grip !== undefined || Math.hypot(middle.x + shift.x, middle.y + shift.y) < 0.3;
}

/** From the window to the cloth's own points. */
function onCloth({ places: { cloth }, shift }: World, x: number, y: number): Point {
  'worklet';
  return { x: (x - cloth.x) / cloth.scale - shift.x, y: (y - cloth.y) / cloth.scale - shift.y };
}

function overPile({ places: { pile, back } }: World, x: number, y: number) {
  'worklet';
  return Math.abs(x - pile.x) < 86 * back && y < pile.y + 8 && y > pile.y - pile.high;
}

export function touchLaundry(world: World, id: number, x: number, y: number) {
  'worklet';
  const { phase, sheet, socks, events, hand } = world;
  if (phase === 'cat' && world.since > CAT.lies && overPile(world, x, y)) {
    world.purrs = PURR;
    events.push({ what: 'purr' });
  } else if (overPile(world, x, y) && world.stack.length) {
    world.pressed = 1;
    events.push({ what: 'pat' });
  }
  if (hand !== undefined || (phase !== 'lies' && phase !== 'comes')) return;
  world.phase = 'lies';
  const at = onCloth(world, x, y);
  if (socks.length) {
    const one = takeSock(socks, at.x, at.y);
    if (!one) return;
    world.hand = id;
    world.sock = { one, dx: one.x - at.x, dy: one.y - at.y, from: { x: one.x, y: one.y } };
    events.push({ what: 'sock' });
  } else if (takeSheet(sheet, at.x, at.y)) {
    world.hand = id;
    events.push({ what: 'take', layers: layersOf(sheet) });
  }
}

export function moveLaundry(world: World, id: number, x: number, y: number) {
  'worklet';
  if (id !== world.hand) return;
  const at = onCloth(world, x, y);
  const { sock } = world;
  const { grip } = world.sheet;
  // What is folded only waits to be taken away: a tap still opens it, and nothing folds it on.
  if (world.ready !== undefined && grip) {
    grip.far = Math.max(grip.far, Math.hypot(at.x - grip.x, at.y - grip.y));
    return;
  }
  if (sock) {
    sock.one.x = clamp(at.x + sock.dx, -150, 150);
    sock.one.y = clamp(at.y + sock.dy, -190, 170);
  } else if (leadSheet(world.sheet, at.x, at.y)) world.events.push({ what: 'meet' });
}

export function leaveLaundry(world: World, id: number) {
  'worklet';
  const { sock, sheet, socks, events } = world;
  if (id !== world.hand) return;
  world.hand = undefined;
  world.sock = undefined;
  if (sock) {
    const { one, from } = sock;
    const { chosen } = world;
    const tapped = Math.hypot(one.x - from.x, one.y - from.y) < TAP;
    const matches = tapped && chosen !== undefined && chosen === twinOf(socks, one);
    const paired = laySock(socks, one) || (matches && pairUp(one, chosen));
    world.chosen = tapped && !paired && chosen !== one ? one : undefined;
    events.push({ what: paired ? 'pair' : 'sock' });
    return;
  }
  const how = leaveSheet(sheet);
  if (how === 'tapped' && sheet.creases.length) {
    world.ready = undefined;
    openFold(sheet);
    events.push({ what: 'open' });
  } else if (how === 'back') events.push({ what: 'back' });
}

/** Does by itself what a hand would do next: for those who do not drag. */
export function help(world: World, how: 'fold' | 'open') {
  'worklet';
  const { phase, sheet, socks, events } = world;
  if (phase === 'cat') {
    world.purrs = PURR;
    events.push({ what: 'purr' });
  }
  if (phase !== 'lies') return;
  const sock = socks.find((one) => !one.paired && twinOf(socks, one));
  const twin = sock && twinOf(socks, sock);
  if (sock && twin) {
    pairUp(sock, twin);
    world.chosen = undefined;
    events.push({ what: 'pair' });
  } else if (how === 'open') {
    world.ready = undefined;
    if (openFold(sheet)) events.push({ what: 'open' });
  } else if (!socks.length && world.ready === undefined) {
    const tall = spanOf(sheet.band, 0, 1) > spanOf(sheet.band, 1, 0);
    foldBy(sheet, tall ? 0 : 1, tall ? 1 : 0);
  }
}

/** The pile is carried away, and the cat with it. */
export function carryAway(world: World) {
  'worklet';
  if (world.phase !== 'cat') return;
  world.phase = 'away';
  world.since = 0;
  world.events.push({ what: 'carry' });
}
