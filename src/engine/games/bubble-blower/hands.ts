import { clamp, smoothstep } from '@/kit/numbers/random';
import { burst, pinch } from './bubbles';
import { CLOTHS } from './place';
import { isEvening, LAMPS, RING, type World } from './world';

/** A place on the glass in the garden's points. */
export function inGarden({ place, view }: World, x: number, y: number) {
  'worklet';
  return { x: x / place.scale + view, y: (y - place.ground) / place.scale };
}

/** Where yesterday's bubble stands, in points of the window. */
export function paleAt({ place }: Pick<World, 'place'>) {
  'worklet';
  return { x: 0.45 * place.width, y: place.ground - 0.86 * place.tall * place.scale, radius: 30 * place.scale };
}

/** A swipe is a breath: it takes along whatever floats near it. */
function breathe(world: World, x: number, y: number, dx: number, dy: number) {
  'worklet';
  const { bubbles, wisps, cloths, round } = world;
  const far = Math.hypot(dx, dy);
  if (far < 1) return;
  // In the evening air stands still, and a breath hardly reaches.
  const strong = isEvening(round) ? 0.5 : 1;
  for (const bubble of bubbles) {
    const way = Math.hypot(bubble.x - x, bubble.y - y);
    const near = smoothstep(210 + bubble.radius, 30, way);
    // big ones are lazy, and shiver
    const light = (strong * near * 1.5) / (0.6 + bubble.radius / 60);
    bubble.vx = clamp(bubble.vx + light * dx, -130, 130);
    bubble.vy = clamp(bubble.vy + light * dy, -110, 110);
    bubble.wobbling += 0.012 * near * far;
  }
  CLOTHS.forEach((cloth, n) => {
    if (Math.abs(cloth.x + cloth.wide / 2 - x) < 120 && y < -150) cloths[n].leaning += 0.02 * dx;
  });
  world.grass += 0.01 * dx;
  const last = wisps[wisps.length - 1];
  if (!last || Math.hypot(last.x - x, last.y - y) > 46) {
    if (wisps.length > 10) wisps.shift();
    wisps.push({ x, y, turn: Math.atan2(dy, dx), long: Math.min(1, far / 16), age: 0 });
  }
  world.events.push({ what: 'breath', speed: far });
}

export function touchDown(world: World, finger: number, px: number, py: number) {
  'worklet';
  if (world.finger >= 0 || world.moon > 0) return;
  world.helping = -1;
  const pale = paleAt(world);
  if (world.pale > 0 && Math.hypot(px - pale.x, py - pale.y) < pale.radius + 12) {
    world.pale = 0;
    const { x, y } = inGarden(world, pale.x, pale.y);
    for (let n = 0; n < 26; n++) {
      const [turn, far] = [2.4 * n, pale.radius * Math.sqrt(n / 26)];
      world.drops.push({
        x: x + far * Math.cos(turn),
        y: y + far * Math.sin(turn),
        vx: 16 * Math.cos(turn),
        vy: 16 * Math.sin(turn),
        age: -0.006 * n,
      });
    }
    world.events.push({ what: 'moonburst' });
    return;
  }
  const { x, y } = inGarden(world, px, py);
  world.finger = finger;
  world.fingerX = x;
  world.fingerY = y;
  world.glassX = px;
  world.glassY = py;
  world.gone = 0;
  world.idle = 0;
  const { wand, lamps, round } = world;
  const lamp = isEvening(round) ? LAMPS.findIndex((at) => Math.abs(at - x) < 40 && y > -110) : -1;
  if (lamp >= 0) {
    for (let n = 0; n < lamps.length; n++) lamps[n] = n === lamp && lamps[n] === 0 ? 1 : 0;
    world.events.push({ what: 'lamp' });
    return;
  }
  // A frozen one that lies in the grass is taken up again.
  const frozen = world.bubbles.find((one) => one.frost > 0.5 && Math.hypot(one.x - x, one.y - y) < one.radius + 34);
  if (frozen) {
    world.carried = frozen;
    wand.held = true;
    wand.x = frozen.x;
    wand.y = frozen.y + frozen.radius + 20;
  } else if (Math.abs(x - wand.x) < 62 && y > wand.y - 60 && y < wand.y + 130) {
    wand.held = true;
    wand.soap = 1;
  }
}

export function touchMove(world: World, finger: number, px: number, py: number) {
  'worklet';
  if (finger !== world.finger) return;
  const { x, y } = inGarden(world, px, py);
  if (!world.wand.held) breathe(world, x, y, x - world.fingerX, y - world.fingerY);
  world.gone += Math.hypot(x - world.fingerX, y - world.fingerY);
  world.glassX = px;
  world.glassY = py;
  world.fingerX = x;
  world.fingerY = y;
}

export function touchUp(world: World, finger: number) {
  'worklet';
  if (finger !== world.finger) return;
  world.finger = -1;
  const { wand, bubbles, fingerX, fingerY } = world;
  if (!wand.held && world.gone < 9) {
    const touched = bubbles.find(({ x, y, radius }) => Math.hypot(x - fingerX, y - fingerY) < Math.max(radius, 16));
    if (touched) burst(world, touched, fingerX, fingerY);
  }
  wand.held = false;
  if (world.carried) {
    world.carried = undefined;
    return;
  }
  if (wand.belly > 0.9 * RING) pinch(world, 0.62 * wand.belly);
}
