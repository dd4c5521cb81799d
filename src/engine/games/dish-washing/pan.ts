import { lerp, smoothstep } from '@/kit/numbers/random';
import { FLOOR } from './looks';

/**
 * What has burnt into a pan. Dry, it holds; soaked, it comes off in one sheet: where the finger takes hold of its edge it folds over,
 * and the fold runs after the finger. All in points from the middle of the pan, as if seen from straight above.
 */
export type Pan = {
  /** From dry at 0 to soaked at 1: let it grow while other dishes are washed. */
  soaked: number;
  /** Where the sheet was taken, and where that place has been brought. */
  edge: { x: number; y: number };
  to: { x: number; y: number };
  hand?: { id: number; x: number; y: number };
  /** Seconds since it came off; nothing before. */
  off: number;
  torn: number;
  /** Seconds of pulling in vain. */
  tried: number;
  events: ('crackle' | 'off' | 'holds')[];
};

const R = FLOOR.radius;

/** Soaked, its edge stands up a little by itself. */
const curlOf = (soaked: number) => {
  'worklet';
  return 1 - 0.16 * smoothstep(0.7, 1, soaked);
};

export const newPan = (soaked: number): Pan => {
  'worklet';
  const curl = curlOf(soaked);
  return {
    soaked,
    edge: { x: 0.8 * R, y: 0.6 * R },
    to: { x: 0.8 * R * curl, y: 0.6 * R * curl },
    off: 0,
    torn: 0,
    tried: 0,
    events: [],
  };
};

export function touchPan(pan: Pan, id: number, x: number, y: number) {
  'worklet';
  if (pan.hand || pan.off > 0) return;
  const lifted = Math.hypot(pan.to.x - pan.edge.x, pan.to.y - pan.edge.y) > 30;
  if (!lifted) {
    // from wherever it is touched, it comes up at the nearest edge
    const far = Math.hypot(x, y) || 1;
    pan.edge.x = (R * x) / far;
    pan.edge.y = (R * y) / far;
    pan.to.x = pan.edge.x;
    pan.to.y = pan.edge.y;
  }
  pan.hand = { id, x, y };
  if (pan.soaked < 1) pan.events.push('holds');
}

export function movePan({ hand }: Pan, id: number, x: number, y: number) {
  'worklet';
  if (hand?.id !== id) return;
  hand.x = x;
  hand.y = y;
}

export function leavePan(pan: Pan, id: number) {
  'worklet';
  if (pan.hand?.id === id) pan.hand = undefined;
}

/** Pulled outwards or along its edge, it comes up at the far side and rolls after the finger: a sheet can fold only towards its middle. */
function regrip({ edge, to }: Pan, { x, y }: { x: number; y: number }) {
  'worklet';
  const [dx, dy] = [x - to.x, y - to.y];
  const far = Math.hypot(dx, dy);
  if (far < 12 || edge.x * dx + edge.y * dy < -0.45 * R * far) return;
  edge.x = to.x = (-R * dx) / far;
  edge.y = to.y = (-R * dy) / far;
}

export function stepPan(pan: Pan, dt: number) {
  'worklet';
  const { hand, edge, to, soaked } = pan;
  if (pan.off > 0) {
    pan.off += dt;
    return;
  }
  const curl = curlOf(soaked);
  const rest = { x: edge.x * curl, y: edge.y * curl };
  const opened = Math.hypot(to.x - edge.x, to.y - edge.y);
  if (!hand) {
    // what is loose stays loose; it only sinks back a little
    const back = opened < 40 ? 1 - Math.exp(-4 * dt) : 0;
    to.x = lerp(to.x, rest.x, back);
    to.y = lerp(to.y, rest.y, back);
    return;
  }
  if (soaked < 1) pan.tried += dt;
  else if (opened < 34) regrip(pan, hand);
  const dx = hand.x - to.x;
  const dy = hand.y - to.y;
  const far = Math.hypot(dx, dy);
  // it sticks, gives way with a crack, and sticks again
  const hold = 0.5 + 0.5 * Math.sin(0.2 * opened) ** 2;
  const pace = soaked < 1 ? 0 : Math.max(0, far - 9) * 13 * hold;
  const step = Math.min(pace * dt, 15);
  if (far > 0.1) {
    to.x += (dx / far) * step;
    to.y += (dy / far) * step;
  }
  const now = Math.hypot(to.x - edge.x, to.y - edge.y);
  if (now > pan.torn + 13) {
    pan.torn = now;
    pan.events.push('crackle');
  }
  // half of it is loose, whichever way it was pulled
  const fold = (edge.x * (to.x - edge.x) + edge.y * (to.y - edge.y)) / Math.max(1, now) + now / 2;
  if (now > 40 && fold > -0.14 * R) {
    pan.off = dt;
    pan.events.push('off');
  }
}
