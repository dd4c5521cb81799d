import { approach } from '@/kit/numbers/motion';
import { clamp, rand } from '@/kit/numbers/random';
import { chip, type Ice, ripple, thin } from '../ice';
import { holding, letGo, onBlock, takeHold, type Way } from './way';

/** Bumps at full speed that it takes. */
const BUMPS = 18;

/** It knocks against the rim, and chips there. */
function bump(ice: Ice, hit: number, x: number) {
  'worklet';
  const strength = clamp(hit / 520, 0.12, 1);
  ice.marks[0] += strength;
  ice.tension = 0.16;
  ice.events.push({ what: 'bumps', strength });
  chip(
    ice,
    (x > 0 ? 1 : -1) * (60 + 30 * rand(ice)),
    -20 - 170 * rand(ice),
    6 + 5 * strength,
    0.16 + 0.24 * strength,
    Math.ceil(7 * strength),
  );
  thin(ice, 0.045 * strength);
  ripple(ice, 90 * x, 20, strength);
  ice.done = ice.marks[0] >= BUMPS;
  if (ice.done) ice.thing.x = ice.pose.x;
}

/** It lies on its own water, and nothing holds it. */
export const slide: Way = {
  down(ice, finger) {
    'worklet';
    if (onBlock(ice, finger)) takeHold(ice, finger, ice.pose.x, ice.pose.y);
  },
  up: letGo,
  step(ice, dt) {
    'worklet';
    const { pose, hold, lean, left } = ice;
    const finger = holding(ice);
    if (finger) {
      // it follows a little late, as heavy things do
      pose.vx = approach(pose.vx, clamp(11 * (finger.x - hold.x - pose.x), -900, 900), dt, 0.05);
      pose.vy = approach(pose.vy, clamp(11 * (finger.y - hold.y - pose.y), -300, 300), dt, 0.05);
    } else {
      pose.vx = approach(pose.vx, 0, dt, 1.5);
      pose.vy = approach(pose.vy, 0, dt, 1.1);
    }
    ice.tension -= dt;
    if (Math.hypot(pose.vx, pose.vy) < 3 && Math.abs(lean.at) < 0.002) return;
    ice.awake = 0.3;
    pose.x += pose.vx * dt;
    pose.y += pose.vy * dt;
    const [rx, ry] = [66 + 40 * (1 - left), 20 + 12 * (1 - left)];
    const far = Math.hypot(pose.x / rx, pose.y / ry);
    if (far > 1) {
      const [nx, ny] = [pose.x / rx / far, pose.y / ry / far];
      const hit = pose.vx * nx + pose.vy * ny;
      pose.x /= far;
      pose.y /= far;
      if (hit > 0) {
        pose.vx -= 1.72 * hit * nx;
        pose.vy -= 1.72 * hit * ny;
        if (hit > 60 && ice.tension <= 0) bump(ice, hit, nx);
      }
    }
    lean.at = approach(lean.at, clamp(-pose.vx * 0.0002, -0.1, 0.1), dt, 0.07);
  },
  show(ice) {
    'worklet';
    ice.pose.vx = ice.pose.x > 0 ? -170 : 170;
  },
  help(ice) {
    'worklet';
    ice.pose.vx = 700;
  },
};
