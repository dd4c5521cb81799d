import { approach } from '@/kit/numbers/motion';
import { rand } from '@/kit/numbers/random';
import { type Ice, thin } from '../ice';
import type { Way } from './way';

/** Where a finger goes round. */
export const ROUND = { x: 0, y: -96 };
/** Radians a second at which ice sings: not a hurry, and not a rest. */
const [SLOW, QUICK] = [2, 17];
const VERSES = 5;
/** Seconds of song until it bursts. */
const LASTS = 2.4;

/** What is outside cannot stand the note any longer. */
function burst(ice: Ice) {
  'worklet';
  ice.tension = 0;
  ice.marks[0]++;
  thin(ice, 0.26);
  for (let n = 0; n < 22; n++) {
    const turn = 6.28 * rand(ice);
    const [c, s] = [Math.cos(turn), Math.sin(turn)];
    const size = 0.25 + 0.55 * rand(ice);
    ice.shards.push({
      x: 95 * c,
      y: ROUND.y + 85 * s,
      vx: 170 * c,
      vy: 130 * s - 120,
      turn: 6 * rand(ice),
      spin: 12 * (rand(ice) - 0.5),
      size,
    });
  }
  ice.events.push({ what: 'verse', strength: ice.marks[0] / VERSES });
  ice.done = ice.marks[0] >= VERSES;
}

/** A wet finger that goes round and round makes it sing. */
export const song: Way = {
  move(ice, { x, y }, dx, dy) {
    'worklet';
    const [rx, ry] = [x - ROUND.x, y - ROUND.y];
    ice.turned += (rx * dy - ry * dx) / Math.max(900, rx * rx + ry * ry);
  },
  step(ice, dt) {
    'worklet';
    ice.whirl = approach(ice.whirl, ice.turned / dt, dt, 0.25);
    ice.turned = 0;
    const pace = Math.abs(ice.whirl);
    const sings = ice.fingers.length > 0 && pace > SLOW && pace < QUICK;
    ice.song = approach(ice.song, sings ? 1 : 0, dt, sings ? 0.7 : 0.3);
    if (ice.song < 0.02) return;
    ice.awake = 0.3;
    if (Math.floor(ice.time / 0.1) !== Math.floor((ice.time - dt) / 0.1)) ice.events.push({ what: 'sings', strength: ice.song });
    ice.tension += sings ? ice.song * dt : 0;
    if (ice.tension > LASTS) burst(ice);
  },
  show(ice) {
    'worklet';
    ice.song = 0.4;
  },
  help: burst,
};
