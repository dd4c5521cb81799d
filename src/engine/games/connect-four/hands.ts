import { clamp } from '@/kit/numbers/random';
import { isOffered, meetPaw, WAVES } from './paw';
import { columnAt, knobAt, SLOPE } from './places';
import { SWEET } from './rules';
import { eat, openTo, type World, waiting } from './world';

function down(world: World, id: number, x: number, y: number) {
  'worklet';
  const { places, bar, hand, discs, turn, drops } = world;
  const knob = knobAt(places, bar.at);
  const over = turn.side < 0 && !world.drops.length;
  const onBar = y > knob.y - 0.45 * places.pitch && y < knob.y + 0.75 * places.pitch && x < knob.x + (over ? 2 : 1) * places.pitch;
  if (bar.id < 0 && bar.does === 'rest' && onBar) {
    world.bar = { at: bar.at, id, from: x, opened: 0, does: 'held' };
    world.events.push({ what: 'click' });
    return;
  }
  if (y > knob.y) {
    // Whoever taps the table makes what lies there hop.
    for (const disc of discs) {
      if (disc.how !== 'lies' && disc.how !== 'loose') continue;
      const [right, below] = [disc.x - x, (places.ground + SLOPE * disc.z - y) / SLOPE];
      const far = Math.sqrt(right * right + below * below);
      if (far > 2 * places.radius) continue;
      if (disc.side === SWEET && far < 1.2 * places.radius) {
        eat(world, disc);
        return;
      }
      const push = (5 * places.pitch * (1.3 - far / (2 * places.radius))) / Math.max(1, far);
      disc.how = 'loose';
      disc.vx = right * push;
      disc.vz = below * push;
      disc.vh = 9 * places.pitch;
      world.hail = 0;
      world.events.push({ what: 'clatter', speed: 6 });
    }
    return;
  }
  // While a paw only carries its disc to where it has decided, yours may be chosen already.
  if (hand.id >= 0 || (turn.paw && !drops.length) || bar.does !== 'rest') return;
  if (turn.side < 0) {
    if (isOffered(world) && y < places.board.y + 0.3 * places.pitch && Math.abs(x - world.paw.x) < places.pitch) {
      meetPaw(world);
    } else if (over) bar.does = 'nudged'; // it shows where to go on
    return;
  }
  world.hand = { id, x, y };
  world.column = columnAt(places, x);
  if (waiting(world)) world.events.push({ what: 'slide' });
}

function move(world: World, id: number, x: number, y: number) {
  'worklet';
  const { places, bar, hand } = world;
  if (bar.id === id && bar.does === 'held') {
    const { x: from } = knobAt(places, 0);
    const { x: to } = knobAt(places, 1);
    const at = clamp((x - Math.min(bar.from, from + 0.5 * places.pitch)) / (to - from), 0, 1);
    if (at > 0.06 || bar.opened) openTo(world, at);
    else bar.at = at;
    return;
  }
  if (hand.id !== id) return;
  world.hand = { id, x, y };
  const column = columnAt(places, x);
  if (column !== world.column) world.events.push({ what: 'slide' });
  world.column = column;
}

function up(world: World, id: number, _x: number, y: number) {
  'worklet';
  const { places, bar, hand, turn, drops } = world;
  if (bar.id === id) {
    bar.id = -1;
    if (bar.opened || (bar.at < 0.03 && turn.side < 0)) bar.does = 'runs';
    else {
      bar.does = bar.at < 0.03 ? 'nudged' : 'returns';
      world.events.push({ what: 'nudge' });
    }
    return;
  }
  if (hand.id !== id) return;
  world.hand = { id: -1, x: 0, y: 0 };
  // Whoever changes their mind takes the finger off the board.
  if (y > places.board.y + places.board.height + 0.3 * places.pitch || (turn.paw && !drops.length) || turn.side < 0) return;
  world.events.push({ what: 'drop', column: world.column });
}

function resting(world: World) {
  'worklet';
  const { discs, drops, turn, paw, bar, four, hand } = world;
  if (drops.length || bar.does !== 'rest' || hand.id >= 0) return false;
  const held = isOffered(world) && paw.up === 1 && paw.offered > WAVES;
  if (turn.paw || paw.bored >= 0 || (paw.up > 0 && !held) || (four.cells.length > 0 && four.age < 90)) return false;
  let waits = turn.side < 0;
  for (const { how } of discs) {
    if (how === 'hovers') waits = true;
    else if (how !== 'lies' && how !== 'stands') return false;
  }
  return waits;
}

export const HANDS = { down, move, up, resting };
