import { clamp } from '@/kit/numbers/random';
import { maybeShimmers } from '../../shared/rest/shimmer';
import { feed } from './feed';
import { isOut, stepMouse } from './mouse';
import { hang } from './strips';
import { FULL, isFull, LIFTED, SHEET, STANDS, TRAVEL, type World } from './world';

/** Paper moves in steps of this length, however many frames there are. */
const STEP = 1 / 60;
/** Seconds between two words about the motor. */
const HUSH = 0.08;

function recycle(world: World, dt: number) {
  'worklet';
  const { hand, making } = world;
  if (making > 0) {
    world.making += dt;
    world.press += ((making < 0.7 ? 1 : 0) - world.press) * Math.min(1, (making < 0.7 ? 20 : 7) * dt);
    if (making < 0.7 && world.making >= 0.7) {
      world.sheets = 0;
      world.pile = 0;
      world.boxes++;
      world.down = SHEET.high - 4;
      world.events.push({ what: 'kept', kept: { sheets: 0, boxes: world.boxes } });
    }
    // the new sheet rises out of the slot
    if (world.making > 1.1) world.down += (STANDS - world.down) * Math.min(1, 3.2 * dt);
    if (world.making < 3) return;
    world.making = 0;
    world.press = 0;
    world.down = STANDS;
    world.events.push({ what: 'new' });
    return;
  }
  const pushed = hand?.on === 'head' ? (hand.y - hand.fromY) / TRAVEL : world.alone ? 1 : 0;
  const wanted = clamp(pushed, 0, isOut(world) ? 1 : 0.16);
  // the strips push back
  world.press += (wanted - world.press) * Math.min(1, (hand ? 16 : 9) * dt);
  if (!hand && !world.alone && world.press < 0.002) world.press = 0;
  if (world.press < 0.93) return;
  world.making = 0.01;
  world.hand = undefined;
  world.alone = false;
  world.events.push({ what: 'pressed' });
}

/** The strips have come free: they sink into the heap, and the next sheet comes down into the slot. */
function sink(world: World, dt: number) {
  'worklet';
  world.loose += dt;
  world.motor = Math.max(0, world.motor - 90 * dt);
  world.strain = Math.max(0, world.strain - dt);
  if (world.loose > 0.9) world.pile = Math.min(world.sheets + 1, world.pile + 1.6 * dt);
  if (world.loose <= 1.6) return;
  world.page?.dispose();
  world.page = null;
  world.sheets++;
  world.pile = world.sheets;
  world.loose = -1;
  world.cut = 0;
  world.knots = 0;
  world.motor = 0;
  world.choked = 'no';
  world.idle = 0;
  if (world.mouse.does === 'away') world.mouse.since = 0;
  world.down = world.sheets < FULL ? (world.still ? STANDS : -70) : SHEET.high;
  if (world.sheets >= FULL) {
    world.alone = false;
    world.hand = undefined;
  } else if (world.asked) world.events.push({ what: 'tapped' });
  world.asked = false;
}

function live(world: World, dt: number) {
  'worklet';
  world.time += dt;
  world.idle += dt;
  if (world.hand) world.hand.since += dt;
  if (world.loose < 0 && world.making === 0 && world.sheets < FULL) feed(world, dt);
  if (world.cut > 0 && !world.still) hang(world, dt);
  if (world.loose >= 0) sink(world, dt);
  if (world.sheets >= FULL || world.making > 0) recycle(world, dt);
  stepMouse(world, dt);
  world.hush -= dt;
  const runs = world.gripped || (world.loose >= 0 && world.motor > 0) || (world.making > 0.05 && world.making < 0.7);
  if (!runs || world.hush > 0) return;
  world.hush = HUSH;
  world.events.push({ what: 'runs', pace: world.making > 0 ? 40 : Math.abs(world.motor), strain: world.making > 0 ? 1 : world.strain });
}

export function stepShredder(world: World, dt: number) {
  'worklet';
  const { loose } = world;
  world.over += dt;
  for (; world.over > 0.5 * STEP; world.over -= STEP) live(world, STEP);
  // counted as soon as it is through: it must not come back
  if (loose < 0 && world.loose >= 0) world.events.push({ what: 'kept', kept: { sheets: world.sheets + 1, boxes: world.boxes } });
}

export function resting(world: World) {
  'worklet';
  const { gripped, hand, loose, making, press, lean, leanPace, down, mouse, writing, alone } = world;
  if (gripped || alone || loose >= 0 || making > 0 || press > 0 || (hand && hand.on !== 'pen')) return false;
  if (isFull(world)) return !maybeShimmers(world.idle) && (mouse.does === 'sleeps' || mouse.does === 'watches');
  const stands = Math.abs(lean) < 0.001 && Math.abs(leanPace) < 0.01 && down === (writing ? LIFTED : STANDS);
  const waits = mouse.does === 'sleeps' || (mouse.does === 'away' && (world.sheets !== 2 || mouse.since > 3));
  return stands && waits;
}
