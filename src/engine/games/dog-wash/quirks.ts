import { clamp, lerp, rand, smoothstep } from '@/kit/numbers/random';
import { headFrame, MOST_RUNS, mudAt } from './hands';
import { DOGS, FOAM } from './looks';
import { keepDog, often } from './notes';
import type { World } from './world';

/** Where his nose is, and his mouth below it. */
const NOSE = { x: 0, y: 18 };

/** In their second bath each has learned from another. */
export function quirkOf({ dog, round }: World) {
  'worklet';
  return DOGS[(dog + 3 * Math.floor(round / DOGS.length)) % DOGS.length].quirk;
}

function begin({ own }: World) {
  'worklet';
  own.busy = true;
  own.since = 0;
  own.pulled = 0;
  own.times++;
}

/** Foam tickles his nose, and he blows it off. */
function sneezes(world: World) {
  'worklet';
  const { own, lumps, phase, events } = world;
  if (phase !== 'suds') return;
  if (!own.busy) {
    let near = 0;
    for (const { x, y, r } of lumps) if (Math.hypot(x, y - 40) < 56 + r) near++;
    if (own.times < 3 && (near > 8 + 7 * own.times || (own.times === 0 && lumps.length > 36))) {
      begin(world);
      events.push({ what: 'tickles' });
    }
    return;
  }
  const t = own.since;
  own.pitch = t < 0.9 ? -0.34 * smoothstep(0, 0.8, t) : 0.5 * smoothstep(1.5, 0.95, t);
  own.y = t < 0.9 ? -9 * smoothstep(0, 0.8, t) : 16 * smoothstep(1.5, 0.95, t);
  own.mouth = t > 0.4 && t < 0.9 ? 1 : 0;
  if (own.pulled === 0 && t > 0.9) {
    own.pulled = 1;
    events.push({ what: 'sneeze' });
    for (const lump of lumps) {
      const [dx, dy] = [lump.x - NOSE.x, lump.y - NOSE.y];
      const far = Math.hypot(dx, dy) || 1;
      if (far > 104 || lump.falling) continue;
      lump.falling = true;
      lump.vx = (520 * dx) / far + 160 * (rand(world) - 0.5);
      lump.vy = (240 * dy) / far - 190;
    }
  }
  if (t < 1.6) return;
  own.busy = false;
  keepDog(world);
}

/** He can't wait: he shakes with the shampoo on him. */
function hurries(world: World) {
  'worklet';
  const { own, lumps, phase, events } = world;
  if (phase !== 'suds') return;
  if (!own.busy) {
    if (own.times > 0 || lumps.length < 44) return;
    begin(world);
    events.push({ what: 'hurried' });
    return;
  }
  if (own.since > 0.5 && own.since < 1.2)
    for (const lump of lumps) {
      if (lump.falling || rand(world) > 0.012) continue;
      lump.falling = true;
      lump.vx = 700 * (rand(world) - 0.5);
      lump.vy = -340 * rand(world);
    }
  if (own.since > 1.7) own.busy = false;
}

/** He drinks from the shower, until there is a bubble in it. */
function drinks(world: World, dt: number) {
  'worklet';
  const { own, hand, phase, events } = world;
  const at = headFrame(world, hand.x, hand.y);
  const reached = phase === 'rinse' && hand.down && Math.abs(at.x) < 52 && at.y < 30;
  own.mouth = reached && own.times < 7 ? 1 : 0;
  own.pitch = lerp(own.pitch, own.mouth ? -0.26 : 0, 1 - Math.exp(-6 * dt));
  if (!own.mouth || own.since < 0.55) return;
  own.since = 0;
  own.times++;
  if (own.times < 7) {
    events.push({ what: 'gulp' });
    return;
  }
  events.push({ what: 'hic' });
  world.bubble = { x: NOSE.x, y: 44, r: 6, age: 0 };
}

/** Under the shower he sings; how high, says whoever holds it. */
function sings(world: World) {
  'worklet';
  const { own, hand, phase, events } = world;
  if (phase !== 'rinse') {
    own.mouth = 0;
    own.pitch = 0;
    return;
  }
  const song = smoothstep(0, 0.2, own.since) * smoothstep(1.25, 0.95, own.since);
  own.mouth = own.times > 0 && song > 0.4 ? 1 : 0;
  own.pitch = own.times > 0 ? -0.36 * song : 0;
  if (!hand.down || own.since < 1.7) return;
  own.since = 0;
  own.times++;
  events.push({ what: 'howl', high: hand.y < -96 ? 2 : hand.y < -36 ? 1 : 0 });
}

/** Left alone for a moment he helps himself, and comes up with a beard. */
function dips(world: World, dt: number) {
  'worklet';
  const { own, hand, lumps, phase, runs, events } = world;
  if (phase !== 'suds') return;
  if (!own.busy) {
    if (own.times > 1 || lumps.length < 16 + 22 * own.times || hand.down || hand.away < 0.7) return;
    begin(world);
    events.push({ what: 'dips' });
    return;
  }
  const t = own.since;
  own.y = 104 * smoothstep(0, 0.5, t) * smoothstep(1.9, 1.5, t);
  if (t > 0.5 && t < 1.4)
    for (let n = often(world, 16, dt); n > 0 && runs.length < MOST_RUNS; n--)
      runs.push({
        x: 70 * (rand(world) - 0.5),
        y: FOAM - 100,
        vx: 120 * (rand(world) - 0.5),
        vy: -120 * rand(world),
        r: 3,
        mud: 0,
        left: 0.5,
        flies: true,
      });
  if (own.pulled === 0 && t > 1.4) {
    own.pulled = 1;
    for (let n = 0; n < 19; n++) {
      const way = 0.25 + (2.65 * n) / 18;
      const [x, y] = [66 * Math.cos(way), 52 + 44 * Math.sin(way)];
      lumps.push({ x, y, r: 12 + 7 * rand(world), vx: 0, vy: 0, own: rand(world), mud: 0.4 * mudAt(world, x, y), falling: false });
    }
    events.push({ what: 'up' });
  }
  if (t < 2) return;
  own.busy = false;
  keepDog(world);
}

/** He helps to wipe the glass. */
function licks(world: World) {
  'worklet';
  const { own, drops, phase, events } = world;
  if (phase !== 'wipe') return;
  if (!own.busy) {
    if (own.since < 1.1) return;
    let best = 150;
    for (const { x, y } of drops) {
      const far = Math.hypot(x, y - 40);
      if (far >= best) continue;
      best = far;
      own.x = clamp(0.4 * x, -44, 44);
      own.y = clamp(0.4 * (y - 40), -40, 30);
    }
    if (best < 150) begin(world);
    return;
  }
  own.mouth = own.since > 0.2 ? 1 : 0;
  if (own.pulled === 0 && own.since > 0.35) {
    own.pulled = 1;
    events.push({ what: 'lick' });
    for (let i = drops.length - 1; i >= 0; i--)
      if (Math.hypot(drops[i].x - 2 * own.x, drops[i].y - 40 - 2 * own.y) < 46) drops.splice(i, 1);
  }
  if (own.since < 0.75) return;
  Object.assign(own, { busy: false, since: 0, x: 0, y: 0, mouth: 0 });
}

/** The towel is his. One can pull, and in the end he lets go. */
function tugs(world: World, dt: number) {
  'worklet';
  const { own, hand, phase, tool, events, tufts } = world;
  if (phase !== 'towel') return;
  if (!own.busy) {
    if (own.times > 0 || !hand.down || Math.hypot(tool.x, tool.y - 50) > 52 || world.since < 1.2) return;
    begin(world);
    events.push({ what: 'bites' });
    return;
  }
  const pull = hand.down ? Math.hypot(hand.x, hand.y - 60) : 0;
  own.x = hand.down ? clamp(0.24 * hand.x, -34, 34) : 12 * Math.sin(9 * own.since);
  own.y = hand.down ? clamp(0.2 * (hand.y - 60), -20, 26) : 4;
  own.pulled += Math.max(0, pull - 60) * dt;
  if (Math.floor(own.since / 0.9) !== Math.floor((own.since - dt) / 0.9)) events.push({ what: 'growl' });
  if (own.pulled < 150 && own.since < 6) return;
  Object.assign(own, { busy: false, x: 0, y: 0 });
  events.push({ what: 'gives' });
  // all that pulling has dried his chin
  for (const tuft of tufts) if (Math.hypot(tuft.sx, tuft.sy - 50) < 66) Object.assign(tuft, { wet: 0, fluff: 1 });
}

export function stepQuirk(world: World, dt: number) {
  'worklet';
  const { own, bubble, phase } = world;
  own.since += dt;
  const quirk = quirkOf(world);
  if (quirk === 'sneezes') sneezes(world);
  if (quirk === 'hurries') hurries(world);
  if (quirk === 'drinks') drinks(world, dt);
  if (quirk === 'sings') sings(world);
  if (quirk === 'dips') dips(world, dt);
  if (quirk === 'licks') licks(world);
  if (quirk === 'tugs') tugs(world, dt);
  if (!own.busy && quirk !== 'drinks' && quirk !== 'sings') Object.assign(own, { x: 0, y: 0, pitch: 0, mouth: 0 });
  if (phase === 'shake') Object.assign(own, { x: 0, y: 0, pitch: 0, mouth: 0 });
  if (!bubble) return;
  bubble.age += dt;
  bubble.r = 6 + 24 * smoothstep(0, 0.9, bubble.age);
  bubble.y -= (bubble.age > 0.8 ? 46 : 8) * dt;
  bubble.x += 14 * Math.sin(2 * bubble.age) * dt + 5 * dt;
  if (bubble.age > 6) world.bubble = undefined;
}
