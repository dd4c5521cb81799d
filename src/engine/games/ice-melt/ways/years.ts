import { approach } from '@/kit/numbers/motion';
import { type Ice, ripple } from '../ice';
import { holding, letGo, onBlock, takeHold, type Way } from './way';

export const LAYERS = 6;
/** How high a layer is. */
export const LAYER = 23;
/** The upper edge of the block falls to its front corner, and rises again. */
export const edgeAt = (x: number) => (x < 56 ? -151 + 0.137 * (x - 56) : -151 - 0.649 * (x - 56));
/** It sticks until a hand has pushed so far, and so far out it falls by itself. */
const STICKS = 12;
const FALLS = 84;

function pushOff(ice: Ice, way: number, speed: number) {
  'worklet';
  const { top, marks } = ice;
  ice.slabs.push({ x: top.x, y: 0, vx: way * Math.max(230, Math.abs(speed)), vy: -30, turn: 0, layer: marks[0] });
  marks[0]++;
  top.x = 0;
  top.vx = 0;
  ice.hold.id = -1;
  ice.events.push({ what: 'layer', strength: marks[0] / LAYERS });
  ice.done = marks[0] >= LAYERS;
}

/** Each winter has left a layer, and they come off as one pushes them aside: `top` is the topmost. */
export const years: Way = {
  down(ice, finger) {
    'worklet';
    if (onBlock(ice, finger)) takeHold(ice, finger, ice.top.x);
  },
  up(ice, finger) {
    'worklet';
    const { top, hold } = ice;
    if (hold.id !== finger.id) return;
    if (Math.abs(top.x) > 40 || (Math.abs(top.vx) > 260 && Math.abs(top.x) > 8)) pushOff(ice, Math.sign(top.x), top.vx);
    letGo(ice, finger);
  },
  step(ice, dt) {
    'worklet';
    const { top, hold, slabs } = ice;
    const finger = holding(ice);
    if (finger) {
      const far = finger.x - hold.x;
      const to = Math.sign(far) * Math.max(0, Math.abs(far) - STICKS);
      const before = top.x;
      top.x = approach(top.x, to, dt, 0.035);
      top.vx = approach(top.vx, (top.x - before) / dt, dt, 0.04);
      if (Math.abs(before) < 1 && Math.abs(top.x) >= 1) ice.events.push({ what: 'tick', strength: 1 });
      if (Math.abs(top.x) > FALLS) pushOff(ice, Math.sign(top.x), top.vx);
      ice.awake = 0.3;
    } else if (top.x !== 0 || top.vx !== 0) {
      top.vx = approach(top.vx, 0, dt, 0.1);
      top.x = approach(top.x + top.vx * dt, 0, dt, 0.4);
      ice.awake = 0.3;
    }
    for (let n = slabs.length - 1; n >= 0; n--) {
      const slab = slabs[n];
      ice.awake = 0.3;
      slab.x += slab.vx * dt;
      if (Math.abs(slab.x) > 70) slab.vx = approach(slab.vx, 40 * Math.sign(slab.vx), dt, 0.15);
      // it slides as far as there is something below it
      if (Math.abs(slab.x) > 70) {
        slab.vy += 900 * dt;
        slab.turn += Math.sign(slab.vx) * 1.1 * dt;
      }
      slab.y += slab.vy * dt;
      if (slab.y < 170 - LAYER * slab.layer) continue;
      const x = Math.max(-130, Math.min(130, slab.x));
      ripple(ice, x, 30, 1.5);
      ice.events.push({ what: 'splash', strength: 0.8 });
      ice.water = Math.max(ice.water, 0.2 + 0.15 * (slab.layer + 1));
      slabs.splice(n, 1);
    }
  },
  show(ice) {
    'worklet';
    ice.top.vx = 260;
  },
  help(ice) {
    'worklet';
    pushOff(ice, ice.marks[0] % 2 ? -1 : 1, 260);
  },
};
